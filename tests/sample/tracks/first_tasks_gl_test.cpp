#include "Classes/screens/tasks/taskpage.h"
#include "Classes/session/game.h"
#include "Classes/world/player/player.h"
#include "tests/support/played_track.h"

namespace {

TEST_F(PlayedTrack, AnArrowLeadsANewPlayerThroughHerFirstTask)
{
    ASSERT_TRUE(playFile("first_tasks.track"));
    const CPlayer& player = *GetMainPlayer();
    EXPECT_EQ(player.GetLevel(), 2);
    EXPECT_EQ(player.GetMoney(), 600u);
    EXPECT_EQ(player.GetGoodsAmountInBags("red_powder"), 8) << "with the 5 of a beginner";
    EXPECT_EQ(realm().player()->mainTask.state, taskItem::kHandedIn);
}

}  // namespace
