#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "host/server/task_answers.h"
#include "tests/support/played_track.h"

namespace {

TEST_F(PlayedTrack, AnArrowLeadsANewPlayerThroughHerFirstTasks)
{
    ASSERT_TRUE(playFile("first_tasks.track"));
    const CPlayer& player = *GetMainPlayer();
    EXPECT_EQ(player.GetLevel(), 2);
    EXPECT_EQ(player.GetMoney(), 600u);
    EXPECT_EQ(player.GetGoodsAmountInBags("red_powder"), 8) << "with the 5 of a beginner";
    // Now she has to win a stage.
    EXPECT_EQ(player.m_tasks.main.id, 1001);
    EXPECT_EQ(player.m_tasks.main.state, taskItem::kAccepted);
    server().forPlayers([](host::Player& player) { host::finishTaskOf(player, kFirstStage); });
    play("wait 300");
    EXPECT_EQ(player.m_tasks.main.state, taskItem::kFinished);

    // The stage of a later one has been won before. Each talk hands a task in or begins one.
    realm().player()->scores[1002] = 1;
    play(
        "press sceneselectpage.xml 1003\npress customsselectpage.xml 1001\ngone customsselectpage.xml\n"
        "server set exp 900\nwait 3500");
    for (int talk = 0; talk < 4; ++talk)
        play(
            "press minimappage.xml 4000\nuntil npctalkboxpage.xml\nwait 400\n"
            "press npctalkboxpage.xml 2000\ngone npctalkboxpage.xml\nwait 3500");
    EXPECT_EQ(player.m_tasks.main.id, 1003);
    EXPECT_EQ(player.m_tasks.main.state, taskItem::kFinished);
}

}  // namespace
