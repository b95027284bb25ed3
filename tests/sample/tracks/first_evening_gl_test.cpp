// A new player's first evening, from the login to the second stage.
#include <gmock/gmock.h>

#include "Classes/session/game.h"
#include "Classes/world/player/player.h"
#include "tests/support/played_track.h"

using testing::HasSubstr;
using testing::Not;

namespace {

constexpr int kFirstStage = 1001, kSecondStage = 1002;

class FirstEvening : public PlayedTrack {
protected:
    // What she and the server have when all went well.
    void expectHappyEnd()
    {
        const CPlayer& player = *GetMainPlayer();
        const host::Role& role = *realm().player();
        EXPECT_EQ(GetCurrentSceneID(), 1000);
        EXPECT_EQ(player.GetLevel(), 3);
        EXPECT_EQ(role.level, 3);
        EXPECT_EQ(player.GetMoney(), role.purse.money);
        EXPECT_EQ(player.GetGoodsAmountInBags("plum_wine"), 1) << "for the first win";
        EXPECT_EQ(role.mainTask.id, 1001);
        EXPECT_EQ(role.mainTask.state, taskItem::kHandedIn);
        EXPECT_GT(role.scores.at(kFirstStage), 0);
        EXPECT_EQ(role.scores.at(kSecondStage), 0) << "open, but not won";
        EXPECT_THAT(log_, Not(HasSubstr("[LuaScriptModule]")));
    }
};

TEST_F(FirstEvening, LeadsANewPlayerToTheSecondStage)
{
    ASSERT_TRUE(playFile("first_evening.track"));
    expectHappyEnd();
    EXPECT_EQ(std::get<int>(realm().player()->variables.at("DW_MONEY_RELIVE_NUM")), 1);
}

}  // namespace
