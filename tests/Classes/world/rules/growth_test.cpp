// The rules by which a role grows.
#include "Classes/world/rules/gear/gem_values.h"
#include "Classes/world/rules/gear/horcrux.h"
#include "Classes/world/rules/gear/set_bonuses.h"
#include "Classes/world/rules/role/titles.h"
#include "Classes/world/rules/role/wings.h"
#include "Classes/world/rules/tasks/activity_scenes.h"
#include "tests/Classes/world/player/items.h"
#include "tests/support/test_world.h"

using testing::ElementsAre;
using testing::EndsWith;
using testing::Key;

namespace {

// No tier becomes 0, which no table here has as an ID, so a missing tier can be compared like the
// others.
int keyOf(const SetTier* tier)
{
    return tier ? tier->key : 0;
}

TEST(SetBonuses, PlaceAPlayerAmongTheTiersOfEnhancement)
{
    // Role level 19 is below the first row's limit of 20 and keeps the bonuses closed. Tier 15 is
    // reached at role level 20 although its own limit is 99.
    TestWorld world(
        {{"data/extraupgrade.csv", table("ID,upgradelevel,levellimit\n5,5,20\n10,10,0\n15,15,99\nx,0,0")}});
    CPlayer& player = world.player();
    player.SetRoleLevel(19);
    EXPECT_FALSE(GetSetBonuses().GetAllEquipUpgradeAddProByLevel(player, 10).isOpen);
    EXPECT_TRUE(GetSetBonuses().GetAllEquipStarAddProByLevel(player, 10).isOpen) << "there are no such tiers";

    player.SetRoleLevel(20);
    // Below the first tier, as at 4, that tier is given as the current one but marked as not
    // reached. Beyond the last, as at 16, there is no next one and keyOf gives 0.
    const std::tuple<int, bool, int, int> kCases[] = {
        {4, false, 5, 10}, {10, true, 10, 15}, {16, true, 15, 0}};
    for (const auto& [level, isReached, current, next] : kCases) {
        const SetProgress progress = GetSetBonuses().GetAllEquipUpgradeAddProByLevel(player, level);
        EXPECT_EQ(std::tuple(progress.isReached, keyOf(progress.current), keyOf(progress.next)),
                  std::tuple(isReached, current, next));
    }
}

TEST(SetBonuses, CountThePiecesAndGemsOfNineSlots)
{
    TestWorld world({
        {"data/extraquality.csv", table("ID,prolevel,color,quality\n1,1,2,4\n2,2,2,3\n3,3,2,3")},
        {"data/extraxiangqian.csv", table("ID,prolevel,baoshilev,baoshinum\n1,1,9,1\n2,2,1,99")},
        {"data/goods.csv",
         table("ID,index,randomproperty\nruby,901,EGP_GEM_LEVEL:0:0:1@EGP_GEM_LEVEL:0:0:1")},
    });
    CPlayer& player = world.player();
    // Slot 9 lies outside the nine slots, 0 to 8, so six of these seven pieces count, which is too
    // few for a tier.
    for (const unsigned slot : {0, 1, 2, 3, 4, 5, 9})
        wear(player, slot, {{EGP_PINZHI, 2}, {EGP_QUALITY, 3}});
    EXPECT_EQ(keyOf(GetSetBonuses().GetQualityPro(player)), 0);
    EXPECT_EQ(keyOf(GetSetBonuses().GetXiangQianPro(player)), 0) << "a level without a row still takes gems";

    wear(player, 8, {{EGP_PINZHI, 2}, {EGP_QUALITY, 3}, {EGP_HOLE_GEM_2, 901}});
    // The piece in slot 8 is the seventh that counts. Its quality of 3 misses the 4 of row 1, and
    // of rows 2 and 3, which ask for the same, the first is taken.
    EXPECT_EQ(keyOf(GetSetBonuses().GetQualityPro(player)), 2);
    // The ruby lists its level twice but is one gem.
    EXPECT_EQ(SetBonuses::CheckXiangQianBaoShi(player.GetWeapon(), 1), 1);
    // The gem has level 1, so row 1 gives the number needed, which is 1. The tier is then the row
    // whose baoshilev is 1, and the 99 in that row isn't asked for.
    EXPECT_EQ(keyOf(GetSetBonuses().GetXiangQianPro(player)), 2)
        << "by the count in the row of the gems' level";
}

TEST(GemValues, AreSummedBeforeTheyBecomeLines)
{
    TestWorld world({
        {TestWorld::kTexts, "30050,attack\n30335,thunder %d at %d for %d\n30778,piercing\n30911,!\n"},
        {"data/goods.csv", table("ID,index\nruby,1\nspark,2")},
        {"data/inlayequipinfo.csv",
         table("ID,gongji,light,jilvvalue,lasttime,pofang\nruby,50,0,0,0,7\nspark,70,200,3050,4999,0")},
    });
    // Besides the spark and the ruby there are an empty socket, 0, and an index that no goods
    // have, 77. Those two add nothing.
    const CGoods* item = give(world.player(), "coat", "c", {{231, 1}, {232, 0}, {233, 77}, {230, 2}});
    // Attack is 50 + 70 = 120. The 3050 is divided by 100 and the 4999 by 1000, both rounded down,
    // to 30 and 4, and the 7 is shown as 0.70%.
    EXPECT_THAT(GemLines(GemValuesOf(*item)),
                ElementsAre("attack+120", "thunder 200 at 30 for 4", "piercing+0.70%"));
    EXPECT_THAT(CalculateStoneDetailInfo("spark", nullptr),
                ElementsAre("attack+70", "thunder 200 at 30 for 4!"));
}

TEST(WingBook, SaysWhatTheNextLevelTakes)
{
    // A row's ID is the wing's number times 10000 plus its level, so wing 3 at level 1 is 30001.
    TestWorld world({
        {TestWorld::kTexts, "5,feather\n121140,bring %s x%d\n121134,step %d is done\n121089,complete\n"},
        {"public_lua/publicfunction.lua",
         "function GetWingMaxNum() return 3 end function GetWingAdvanceMaxNum() return 2 end"},
        {"data/goods.csv", table("ID,nameid\nfeather,5")},
        {"data/newwinglevel.csv", table("ID,OPPENCONDITION,OPENLEVEL,GOODSNAME,GOODSNUM,NEXTID,HP,HP_AD\n"
                                        "30000,GOODS,0,feather,2,30001,0,0\n"
                                        "30001,HORCRUX,2,,0,30002,0,0\n"
                                        "30005,,0,,0,0,100,50")},
        {"data/wingaddtion.csv", table("ID,WINGID_1,WINGID_2,WINGID_3\n1,30004,0,50002\n2,0,0,0")},
        {"data/powerconfig.csv", table("ID,x_HP\n1,2.5")},
    });
    const WingBook& book = GetWingBook();
    CPlayer& player = world.player();
    tagAllWingInfo& wings = *player.GetAllWingInfo();
    // The result tells what is lacking: 5 stands for the goods here, 4 further down for the step.
    EXPECT_EQ(book.IsMeet(player, 3), 5);
    EXPECT_EQ(book.ConditionLine(player, 3), "bring feather x2");
    give(player, "feather", "f", {{EGP_CURRENTACCOUNT, 2}});
    EXPECT_TRUE(book.HasWingMeet(player));

    wings.wingMap[3] = {3, 1};
    EXPECT_EQ(book.IsMeet(player, 3), 4);
    player.GetWingInfo()->curStep = 1;
    EXPECT_EQ(book.ConditionLine(player, 3), "step 2 is done");

    // Row 30005 has no NEXTID, so nothing is left to ask for.
    wings.wingMap[3].level = 5;
    EXPECT_FALSE(book.HasWingMeet(player));
    EXPECT_EQ(book.ConditionLine(player, 3), "complete");
    // HP and HP_AD share the weight 2.5: (100 + 50) * 2.5 = 375.
    EXPECT_EQ(book.CompPower(30005), 375u);
    // Row 1 still lacks wing 5 at level 2. Its 30004 is met by wing 3 at level 5, and its 0 asks
    // for nothing. Row 2, all zeros, isn't active either.
    EXPECT_TRUE(book.CalculateExAttributeActive(wings).empty());
    wings.wingMap[5] = {5, 2};
    EXPECT_THAT(book.CalculateExAttributeActive(wings), ElementsAre(Key(1)));
}

TEST(Horcrux, CanBeUpgradedWhenNothingLacks)
{
    TestWorld world(
        {{"data/horcrux.csv", table("ID,ISSTEP,UPEXP,METERIAL_ICE1,COSTMONEY1,UPDATESTARLIMIT,UPDATENUM\n"
                                    "3007,1,50,1,10,4,5")},
         {"data/viplist.csv", table("ID,extnum\n0,2")}});
    // Each entry spoils one condition of a player who only just meets them all, so a limit that is
    // off by one shows.
    void (*const kLacks[])(CPlayer&) = {
        [](CPlayer& player) { player.DelGoodsInBags(player.GetGoodsByID("ice")); },
        [](CPlayer& player) { player.SetMoney(9); },
        [](CPlayer& player) { player.SetRoleLevel(3); },
        [](CPlayer& player) { player.SaveVarInt("HORCRUX_LASTTIME", 7); },
        [](CPlayer& player) { player.GetWingInfo()->curExp = 50; },
    };
    for (const auto lack : kLacks) {
        // A new player for each turn keeps what the last one lacked from being carried over.
        CPlayer player;
        *player.GetWingInfo() = {2, 7, 49, 0, 0, {}};
        give(player, "hunqicailiao_bingshuang", "ice", {{EGP_CURRENTACCOUNT, 1}});
        player.SetMoney(10);
        player.SetRoleLevel(4);
        // The limit is 5 from the table and 2 more from the VIP row, so 6 uses leave one and 7
        // leave none.
        player.SaveVarInt("HORCRUX_LASTTIME", 6);
        EXPECT_TRUE(GetIsCanUptade(player));
        lack(player);
        EXPECT_FALSE(GetIsCanUptade(player));
    }
}

TEST(Titles, ListTheBonusesThatTheyKnow)
{
    // EGP_EXTRA_MP is dropped for its 0 and LUCK as an unknown name. EGP_EXTRA_HP comes twice: the
    // later 100 is kept under the key, but its entry has three fields and makes no line, so the
    // line still says 5.
    TestWorld world(
        {{"data/title.csv",
          table("ID,origtitle,property\n"
                "1,hero,EGP_EXTRA_HP:5@EGP_EXTRA_PENETRATE:250@EGP_EXTRA_MP:0@LUCK:3@EGP_EXTRA_HP:100:1\n"
                "2,,EGP_EXTRA_HP:1")}});
    EXPECT_EQ(GetTitleInfoByTitleOriname(""), nullptr);
    const tagTitleInfo& title = *GetTitleInfoByTitleOriname("hero");
    const auto& bonuses = title.bonuses;
    ASSERT_THAT(bonuses, ElementsAre(Key(EGP_EXTRA_HP), Key(EGP_EXTRA_PENETRATE)));
    EXPECT_EQ(bonuses.at(EGP_EXTRA_HP).valueText, "100");
    EXPECT_EQ(bonuses.at(EGP_EXTRA_PENETRATE).valueText, "2.50%");
    EXPECT_THAT(title.bonusLines, ElementsAre(EndsWith("+5"), EndsWith("+2.50%"))) << "of two fields each";
}

TEST(ActivityScenes, AreThoseOfTheActivitysRow)
{
    TestWorld world({{"data/activityinfo.csv", table("ID,sceneid\n2,1101:1102:\n3,")}});
    EXPECT_TRUE(IsMeInActivityScene(2, 1102) && IsMeInActivityScene(2, 0));
    // Scene 0 passes for row 2, whose list ends with a colon, but not for row 3, whose list is
    // empty.
    EXPECT_FALSE(IsMeInActivityScene(2, 1103) || IsMeInActivityScene(3, 0));
}

}  // namespace
