// What coming back to life costs.
#include "Classes/world/rules/role/relive_offer.h"

#include "Classes/world/player/player.h"
#include "tests/support/test_world.h"

namespace {

using Offer = std::tuple<bool, int, int, int, int>;

Offer offerIn(CPlayer& player, int scene)
{
    // A missing wait becomes -1, so that it can't be mistaken for a wait of 0.
    const ReliveOffer offer = GetReliveOffer(player, scene);
    return {offer.isAllowed, offer.kind, offer.cost, offer.replaced, offer.wait.value_or(-1)};
}

TEST(ReliveOffer, FollowsTheSceneAndWhatWasTakenBefore)
{
    TestWorld world(
        {{"data/relivecost.csv",
          table("ID,resetvartype,varid,istime,basetime,addtime,maxtime,relivenum,freenum,moneynum,"
                "basemoney,addmoney,maxmoney,basegold,addgold,maxgold\n"
                "1,0,0,0,0,0,0,-1,1,2,900,50,920,10,5,0\n"
                "2,0,0,1,10,5,20,3,-1,0,0,0,0,0,0,0\n"
                "3,1,7,0,0,0,0,2,0,0,0,0,0,80,0,0")}});
    CPlayer& player = world.player();
    EXPECT_EQ(offerIn(player, 9), Offer(false, 1, 0, 0, -1)) << "no row, no relive";

    EXPECT_EQ(offerIn(player, 1), Offer(true, 1, 0, 0, -1)) << "the first is free";
    player.SaveVarInt("DW_FREE_RELIVE_NUM", 1);
    EXPECT_EQ(offerIn(player, 1), Offer(true, 2, 900, 0, -1));
    // 900 + 1 * 50 would be 950, which maxmoney cuts to 920.
    player.SaveVarInt("DW_MONEY_RELIVE_NUM", 1);
    EXPECT_EQ(offerIn(player, 1), Offer(true, 2, 920, 0, -1)) << "no more than the maximum";
    // Both relives for money are used up, so gold follows: 10 + 100 * 5 = 510.
    player.SaveVarInt("DW_MONEY_RELIVE_NUM", 2);
    player.SaveVarInt("DW_GOLD_RELIVE_NUM", 100);
    EXPECT_EQ(offerIn(player, 1), Offer(true, 3, 510, 0, -1)) << "0 is no maximum";

    // 10 + 3 * 5 = 25 is cut to maxtime, 20. A freenum of -1 keeps this scene free although one
    // free relive is already saved.
    player.SaveVarInt("DW_TIME_RELIVE_NUM", 3);
    EXPECT_EQ(offerIn(player, 2), Offer(true, 1, 0, 0, 20));
    // Three relives reach relivenum, so the offer is refused, yet its wait is still filled in.
    player.SaveVarInt("DW_COST_RELIVE_NUM", 3);
    EXPECT_EQ(offerIn(player, 2), Offer(false, 1, 0, 0, 20));

    // Row 3 has varid 7, so the 3 saved in DW_COST_RELIVE_NUM doesn't count against its limit of
    // 2; the variable with 7 in its name does.
    EXPECT_EQ(offerIn(player, 3), Offer(true, 3, 80, 0, -1)) << "its group counts by itself";
    player.SaveVarInt("DW_7_COST_RELIVE_NUM", 2);
    EXPECT_EQ(offerIn(player, 3), Offer(false, 1, 0, 0, -1));
}

}  // namespace
