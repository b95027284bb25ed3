/*
 * Checks what a sweep of a stage costs and brings, and which goods it can drop. The two texts are
 * patterns that turn a stage and its difficulty into a row of scenerewrd.csv: stage 7 becomes M7
 * for difficulty 0 and E7 for 1.
 */
#include <gmock/gmock.h>

#include "Classes/world/player/player.h"
#include "Classes/world/rules/modes/stages.h"
#include "tests/support/test_world.h"

using testing::ElementsAre;

namespace {

TEST(Sweeps, BringAndCostWhatTheStageSays)
{
    using enum SweepTerms::Currency;
    TestWorld world({{TestWorld::kTexts, "10949,E%d\n10951,M%d\n"},
                     {"data/scenerewrd.csv", table("ID,expadd,exppassadd,moneyadd,crittersadd,paytype,price\n"
                                                   "M7,10,20,30,4,gold,2\nE7,0,5,0,0,money,300")},
                     {"data/goods.csv", table("ID,index\na,1\nb,2\nc,3\nd,4\ne,5")},
                     {"data/customspassinformation.csv", table("ID,SCENEDROPGOODSNAME1,SCENEDROPGOODSNAME2\n"
                                                               "7,a:0@b:1@c@d:0:1,2:c:0@2:d:1@3:e:0")}});
    world.player().GetPlayerProperty()->m_nOcc = 2;
    const SweepTerms main = GetSweepTerms(7, 0), elite = GetSweepTerms(7, 1);
    // The experience is 10 + 20, from expadd and exppassadd.
    EXPECT_EQ(std::tuple(main.currency, main.price, main.exp, main.money, main.critters),
              std::tuple(Gold, 2, 30, 30, 4));
    // With an expadd of 0, the 5 in exppassadd isn't given either.
    EXPECT_EQ(std::tuple(elite.currency, elite.price, elite.exp), std::tuple(Money, 300, 0));
    // Difficulty 2 finds no row, which gives no currency and a price of 0.
    EXPECT_EQ(std::tuple(GetSweepTerms(7, 2).currency, GetSweepTerms(7, 2).price), std::tuple(None, 0));

    std::vector<std::string> drops;
    for (const Goods& goods : GetSweepDrops(7))
        drops.push_back(goods.key);
    // c is named in both columns but comes once. e is marked for occupation 3, while the player
    // has 2.
    EXPECT_THAT(drops, ElementsAre("a", "b", "c"));
}

}  // namespace
