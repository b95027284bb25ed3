// The salary, and a mine, played from the screen.
#include <gmock/gmock.h>

#include <algorithm>

#include "Classes/net/records/mining.h"
#include "Classes/net/records/salary.h"
#include "Classes/openers/equipment.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/modes/events/miningpage1.h"
#include "Classes/screens/salary/salarymsg.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/ui/edit_box.h"
#include "host/server/game_link.h"
#include "tests/support/played_track.h"

using testing::HasSubstr;
using testing::Not;

// The two pages are only named in IsPageOpen below, so a declaration is enough.
class CMainBarPage;
class CPackagePage;

namespace {

using Mining = PlayedTrack;

TEST_F(Mining, PaysForTasksAndKeepsWhatThePlayerTypesToItself)
{
    ASSERT_TRUE(playFile("mining.track"));
    const auto exchanges = sent<Cmd::tagMsgSalaryGetCDKey>();
    ASSERT_EQ(exchanges.size(), 1u);
    EXPECT_EQ(exchanges[0].commodity, 6);
    EXPECT_EQ(Cmd::text(exchanges[0].phone), "13800138007");
    EXPECT_EQ(Cmd::text(exchanges[0].name), "沈归舟");
    // 8000 + 50 - 1500 leaves 6550. The next line makes sure that the game shows the same sum as
    // the server keeps.
    EXPECT_EQ(realm().player()->purse.salary, 8000u + 50 - 1500);
    EXPECT_EQ(GetMainPlayer()->GetSalary(), realm().player()->purse.salary);
    for (const unsigned field : {3001, 4001, 5001})
        EXPECT_EQ(GetPage<CSalaryMsg>()->Get<ga::ui::EditBox>(field).GetLength(), 0);
    // The phone number is looked for without its last digit, so that a log of the half-typed field
    // would be found as well.
    for (const char* secret : {"1380013800", "310101", "LANTERN"})
        EXPECT_THAT(log_, Not(HasSubstr(secret)));

    EXPECT_EQ(GetCurrentSceneID(), 2000);
    EXPECT_FALSE(GetMainPlayer()->GetIsMining());
}

// Whatever else has been shown, he can stop.
TEST_F(Mining, GoesOnAfterOtherScreens)
{
    ASSERT_TRUE(playFile("veteran.track"));
    Cmd::tagBeginMinedNow begun;
    for (CShape* shape : GetCurrentScene()->Shapes()) {
        // If there are several monsters, the last one is taken as the mine.
        if (shape->AsMonster())
            begun.mineId = shape->GetID();
    }
    begun.secondsLeft = 60;
    server().forPlayers([&](host::GameLink& link) { link.send(begun); });
    play("until miningpage1.xml\nwait 200");
    // Setting the state it already has makes the game choose its pages anew. The mining page must
    // come back, and the main bar must not cover it.
    SetGameState(GetGameState());  // as when a touch takes away the news of a function
    play("wait 200\nshot build/tracks/mining/back.png");
    EXPECT_TRUE(IsPageOpen<CMiningPage1>());
    EXPECT_FALSE(IsPageOpen<CMainBarPage>());

    // Opened while he is still mining, to see that the end of it brings back the main bar without
    // closing the bag.
    OpenPackagePage(0, 0);
    Cmd::tagStopMining stopped;
    stopped.mineId = begun.mineId;
    server().forPlayers([&](host::GameLink& link) { link.send(stopped); });
    play("gone miningpage1.xml\nwait 200\nshot build/tracks/mining/ended.png");
    EXPECT_TRUE(IsPageOpen<CMainBarPage>());
    EXPECT_TRUE(IsPageOpen<CPackagePage>()) << "what he looks at stays";
}

// So does fighting by oneself.
TEST_F(Mining, GoesOnWhileHeIsOutOfTheGame)
{
    // Each entry begins a kind of work and names the least it must bring. The second one is 180 *
    // 5 = 900, for the 180 seconds (180000 ms) spent on the login page; the first must bring 600.
    const struct {
        std::string begins;
        unsigned least;  // experience
    } kWork[] = {{"down 156 156\nmove 230 156\nwait 2400\nup\nwait 300\ntap 505 245\npress msgboxpage.xml "
                  "1002\nuntil miningpage1.xml\n",
                  5 * 120},
                 {"server call play_idle\nuntil guajipage.xml\n", 180 * 5}};
    ASSERT_TRUE(playFile("veteran.track"));
    play("server scene 2000\narrive\nwait 500");
    for (const auto& work : kWork) {
        SCOPED_TRACE(work.begins);
        const unsigned before = realm().player()->purse.exp;
        play(work.begins +
             "server cut\npress msgboxpage.xml 1003\nuntil loginpage.xml\nwait 180000\n"
             "press loginpage.xml 8000\nuntil selectrolepage.xml\nwait 1500\n"
             "press selectrolepage.xml 2001\narrive\nwait 500\nuntil comresultpage.xml\nwait 300\n"
             "shot build/tracks/mining/away.png\n"
             "press comresultpage.xml 5000\ngone comresultpage.xml\nwait 10000");
        const unsigned after = realm().player()->purse.exp;
        // Only a lower bound, since the work also goes on for a while before the cut and during
        // the new login.
        EXPECT_GE(after, before + work.least);
        play("wait 20000");
        // Another 20 seconds bring nothing more, so the work didn't go on after his return.
        EXPECT_EQ(realm().player()->purse.exp, after) << "he has stopped";
    }
}

}  // namespace
