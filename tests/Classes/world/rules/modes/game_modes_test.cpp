/*
 * Checks the list of game modes for a player: which rows are listed, whether level and union open
 * them, and how many plays or how much idle time is left. One player is kept throughout, and the
 * list is built anew after each change to the union, the activities or a variable.
 */
#include "Classes/world/rules/modes/game_modes.h"

#include <gmock/gmock.h>

#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/activities.h"
#include "tests/support/test_world.h"

using testing::ElementsAre;

namespace {

TEST(GameModes, OpenByLevelAndUnionAndCountWhatIsLeft)
{
    TestWorld world({{"data/viplist.csv", table("ID,more,none,vitonhookalltime\n0,0,0,0\n1,5,0,7200")},
                     {"data/fightstagelist.csv",
                      table("ID,isshow,type,nameid,openlev,bunion,blimitnum,playnum,vipparam,var\n"
                            "1,0,0,7,20,0,1,3,more,USED\n2,1,0,7,1,0,1,3,,\n3,0,1,7,1,0,1,3,,\n"
                            "4,0,0,7,21,0,1,3,none,USED\n5,0,0,7,1,1,0,62,,\n6,0,0,7,21,1,2,0,,\n"
                            "7,0,0,144001,1,0,1,9,more,USED")}});
    CPlayer& player = world.player();
    player.SetLevel(20);
    player.GetPlayerProperty()->m_nVipLevel = 1;
    player.SaveVarInt("USED", 1);
    player.SaveVarInt("BUY_ZZD", 1);
    player.SaveVarInt("VIT_ON_HOOK_TIME", 200);
    const auto list = [&](auto field) {
        std::vector<int> values;
        for (const GameMode& mode : ListGameModes(player, 0))
            values.push_back(static_cast<int>(mode.*field));
        return values;
    };

    // Row 2 is left out for its isshow of 1 and row 3 for its type of 1.
    EXPECT_THAT(list(&GameMode::key), ElementsAre(1, 4, 5, 6, 7));
    // A VIP value replaces playnum: 5 - 1 = 4 for mode 1. Where it is 0, playnum counts: 3 - 1 = 2
    // for mode 4. Mode 7 follows neither sum.
    EXPECT_THAT(list(&GameMode::playsLeft), ElementsAre(4, 2, 0, 0, 2));
    // Mode 5 has no limit, and its playnum is the number of a text instead.
    EXPECT_THAT(list(&GameMode::limitText), ElementsAre(0, 0, 62, 0, 0));
    EXPECT_THAT(list(&GameMode::idleTimeLeft), ElementsAre(0, 0, 0, 7000, 0));
    // A union for training counts as none.
    player.SetUnionMyInfo({.m_nUnionID = 1, .m_nUnionNameFormat = 1});
    EXPECT_THAT(list(&GameMode::isOpen), ElementsAre(true, false, false, false, true));
    EXPECT_THAT(list(&GameMode::lacksGuild), ElementsAre(false, false, true, true, false));
    player.SetUnionMyInfo({.m_nUnionID = 1, .m_nUnionNameFormat = 2});
    EXPECT_THAT(list(&GameMode::isOpen), ElementsAre(true, false, true, false, true));

    GetActivities().m_setActivitySign = {10242};
    player.SaveVarInt("VIT_ON_HOOK_TIME", -1);
    EXPECT_EQ(list(&GameMode::playsLeft).back(), 3);
    // A negative time used counts as nothing left, not as 7201.
    EXPECT_EQ(list(&GameMode::idleTimeLeft)[3], 0);
    GetActivities() = {};
}

}  // namespace
