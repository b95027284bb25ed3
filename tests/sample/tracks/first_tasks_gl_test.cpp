#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "host/server/areas.h"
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
    server().forPlayers([&](host::GameLink& link) { host::finishTaskOf(link, realm(), host::kFirstStage); });
    play("wait 300");
    EXPECT_EQ(player.m_tasks.main.state, taskItem::kFinished);
}

}  // namespace
