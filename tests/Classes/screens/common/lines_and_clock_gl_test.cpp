// The chooser of lines and the clock of a scene, in the town.
#include "Classes/net/records/role.h"
#include "Classes/openers/common.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/common/gamepointlinepage.h"
#include "Classes/screens/common/timcountdownpage.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "tests/support/played_track.h"

namespace {

class LinesTest : public PlayedTrack {
protected:
    // Writes count lines behind a head that says claimed, so the two can disagree. The second
    // field of a line runs through 1, 2, 0. The bytes go straight to msgParse, with no server
    // between.
    static void receiveLines(uint32_t result, int count, int claimed)
    {
        Cmd::tagLineList list{};
        list.result = result;
        list.count = claimed;
        RecordWriter record(list);
        for (int line = 1; line <= count; ++line)
            record.add(Cmd::tagLineList::Line{line, line % 3});
        GameManager::GetInstance()->msgParse(record.bytes());
    }
};

TEST_F(LinesTest, MovesThePlayerToTheLineThatHeTaps)
{
    ASSERT_TRUE(playFile("lines.track"));
    EXPECT_EQ(GetMainPlayer()->GetLineId(), 2);
    EXPECT_EQ(GetCurrentSceneID(), 1000);

    // A wrong line is set by hand; the answer with result 1 and no lines puts 2 back.
    GetMainPlayer()->SetLineId(9);
    receiveLines(1, 0, 0);
    EXPECT_EQ(GetMainPlayer()->GetLineId(), 2);
    EXPECT_FALSE(IsPageOpen<CGamePointLinePage>());

    // Fifteen lines are two rows more than are seen, whatever the record claims; a drag chooses none.
    receiveLines(0, 15, 1 << 30);
    play("wait 100\nshot build/tracks/lines/many.png\ndrag 400 150 400 480 300\nwait 1000");
    ASSERT_TRUE(IsPageOpen<CGamePointLinePage>());
    play("tap 400 464\ngone gamepointlinepage.xml");
    EXPECT_EQ(GetMainPlayer()->GetLineId(), 5);
}

TEST_F(PlayedTrack, TheClockOfASceneRunsDownToZero)
{
    ASSERT_TRUE(playFile("veteran.track"));
    SetTimeCountDown(3);
    OpenTimeCountDownPage();
    play("wait 1200\nshot build/tracks/veteran/clock.png");
    // Of three seconds some 1200 ms are gone, and the rest of 1.8 reads as 1.
    EXPECT_EQ(GetTimeCountDown(), 1);
    play("wait 2000");
    EXPECT_STREQ(GetPage<CTimeCountDownPage>()->GetControl(5000)->GetWindowText(), "00:00:00:00");
    // Closing the page drops a countdown that still had a minute to run.
    SetTimeCountDown(60);
    CloseTimeCountDownPage();
    EXPECT_EQ(GetTimeCountDown(), 0);

    std::string text;
    // 3723400 ms are 3600000 + 120000 + 3000 + 400; the last field counts tenths of a second, so
    // 400 gives "04".
    CTimeCountDownPage::ChangeUint2TimeStr(3723400, text);
    EXPECT_EQ(text, "01:02:03:04");
}

}  // namespace
