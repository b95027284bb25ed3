/*
 * Checks the prices of upgrading gear by level and by star, what a new piece inherits from an old
 * one, and the parsing of goods lists. The fixture supplies small cost tables, so that each
 * expected number can be worked out by hand from a base cost and a factor.
 */
#include "Classes/world/rules/gear/upgrade_cost.h"

#include <gtest/gtest.h>

#include "Classes/world/objects/goods.h"
#include "Classes/world/rules/goods/goods_info.h"
#include "tests/support/test_world.h"

namespace {

class UpgradeCostTest : public testing::Test {
protected:
    TestWorld m_world{{
        {"data/goods.csv", "-\nname,nameid,imagesetid,iconid\nrune,77,60,3\n"},
        {"data/upgradexpand.csv",
         "-\nlevel,cmoney,cgold,odds,propery,basepropery,fuwenoriname,fuwen,cgoldtomoney\n"
         "1,100,2,9950,2500,3,rune,0,50\n2,0,0,0,0,0,rune,10,0\n3,0,0,0,0,0,rune,10,0\n20,7,0,0,0,0,rune,1,"
         "0\n"},
        {"data/consumeparam.csv",
         "-\ncap,upgrade,mountpos_1,white,blue,purple\n15,1,1,1,2,0.25\n35,1.1,1,1,1,1\n"},
        {"data/upstarexpand.csv",
         "-\nstar,cm,cmnum,cmoney,sucodds,cmtomoney\n1,dust,2,3,5000,10\n2,dust,2,3,0,10\n"},
        {"data/consumeparamstar.csv", "-\ncap\n15\n"},
    }};
};

TEST_F(UpgradeCostTest, PricesALevelAndAStar)
{
    const UpgradeCost first = GetUpgradeExpend({1, 15, 1}, 1, true);
    // The blue factor 2 makes 200 money and 4 gold. Paying the gold in money at 50 each adds 200,
    // hence 400. 9950 is cut to 99, no rune becomes 1, and a gain on 10 is 2.5 + 3, cut to 5.
    EXPECT_EQ(
        std::tuple(first.money, first.gold, first.odds, first.runeNameId, first.runeCount, first.gain.Of(10)),
        std::tuple(400, 4, 99, 77, 1, 5));
    EXPECT_EQ(GetUpgradeExpend({0, 35, 1}, 2).runeCount, 11);
    // A level beyond the table uses its last row, 20.
    EXPECT_EQ(GetUpgradeExpend({0, 15, 1}, 99).money, 7);
    EXPECT_EQ(GetUpgradeExpend({9, 15, 1}, 1).money, 0);
    // 3 x 2 money, plus 2 x 2 dust at 10 each, makes 46. For purple, 2 x 0.25 is cut to 0.
    EXPECT_EQ(CalCulateUpStarInfo({1, 15, 1}, 1, true).money, 46);
    EXPECT_EQ(CalCulateUpStarInfo({2, 15, 1}, 1).materialCount, 0);
    EXPECT_EQ(CalCulateUpStarInfo({1, 15, 1}, 0).material, "");
}

TEST_F(UpgradeCostTest, ADearerPieceInheritsLess)
{
    CGoods plain, blue;
    for (CGoods* piece : {&plain, &blue}) {
        for (const auto& [property, value] :
             {std::pair{EGP_LEVELLIMIT, 15u}, {EGP_EQUIPPOS, 1}, {EGP_GOODSLEVEL, 3}, {EGP_EUIP_STAR, 2}})
            piece->setEGP(property, value);
    }
    blue.setEGP(EGP_PINZHI, 1);
    // In runes, three levels cost the plain piece 1 + 10 + 10 = 21, which pays for two levels of
    // the blue one, 1 + 20.
    const auto [levels, stars] = CalculateLastUp(plain, blue);
    EXPECT_EQ(std::pair(levels, stars), std::pair(2, 1));
    EXPECT_EQ(CalculateLastUp(blue, plain).levels, 3);
}

TEST_F(UpgradeCostTest, ListsOfGoodsLeaveOutWhatIsMalformed)
{
    // A count of 0, too few fields and the empty end after the last separator are each dropped.
    const std::vector<Goods> rewards = ParseGoods("rune:2:1:3:4@rune:2:0:3:4@rune:2@", kTaskRewards);
    ASSERT_EQ(rewards.size(), 1u);
    EXPECT_EQ(std::tuple(rewards[0].nameId, rewards[0].count, rewards[0].imageSet, rewards[0].icon),
              std::tuple(77, 2, 3u, 4u));
    EXPECT_TRUE(ParseGoods("", kKeys).empty());
}

}  // namespace
