/*
 * Tries what the equipment pages do to swords and boots: enhancing, starring, inheriting,
 * inlaying, composing and breaking up. Pieces are given by the server and found again by uuid,
 * then worked on through pages or directly through CPlayer, and the results are read from the
 * client's goods after a wait. Several tests put their own handler in place of a server function,
 * which leaves a request open and shows how a page behaves while it waits. Costs follow the goods
 * tables, with fractions rounded down at each step.
 */
#include <gmock/gmock.h>

#include "Classes/data/data_tables.h"
#include "Classes/openers/equipment.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/bag/gooddesc2page.h"
#include "Classes/screens/bag/goodssellinfopage.h"
#include "Classes/screens/equipment/chongxingpage.h"
#include "Classes/screens/equipment/equipcombinpage.h"
#include "Classes/screens/equipment/equipgooddescpage.h"
#include "Classes/screens/equipment/equipinheritpage.h"
#include "Classes/screens/equipment/qianghuapage.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/goods/goods_kinds.h"
#include "ga/ui/manager.h"
#include "tests/support/played_track.h"

// Both are just named as template arguments here, so a declaration is enough.
class CMsgBoxPage;
class CPackagePage;

namespace {

// Positions in what the player wears, as GetGoodsByPosInEquip counts them.
constexpr int kBootsSlot = 4, kWeaponSlot = 8;

// Finds the pieces the tests work on. Nothing is kept between calls, since a piece may change or
// go whenever the server says so.
class EquipmentTrack : public PlayedTrack {
protected:
    // Needs a weapon in the hand, as the pointer is not checked. The reference should not be held
    // over a script that may take the weapon away.
    static const CGoods& weapon() { return *GetMainPlayer()->GetGoodsByPosInEquip(kWeaponSlot); }
    // Takes the offer that pops up for a better piece, and returns when that offer is gone.
    // Afterwards weapon() is the moon sword.
    void wearMoonSword()
    {
        play(
            "server give moon_sword 1\nuntil quickchangeequip.xml\npress quickchangeequip.xml 1001\n"
            "gone quickchangeequip.xml");
    }
    static std::string uuidOf(const char* key)
    {
        // Worn pieces are found as well as those in the bag, and of several with one name the
        // first is taken. A name the player doesn't have gives the fallback below and no access
        // through a null pointer.
        const CGoods* item = GetMainPlayer()->GetGoodsByOriName(key);
        return item ? item->GetUUID() : "";
    }
};

// By the tables: the first level of this sword takes 3 x 1.1 x 1.5 x 1.2 runes, of which one costs 20 in
// gold. Its first star takes 2 x 1.5 x 1.2 stones, and 132 x 1.5 x 1.2 in money.
TEST_F(EquipmentTrack, ASwordIsEnhancedAndStarredAndABetterOneInheritsIt)
{
    ASSERT_TRUE(playFile("equipment.track"));
    const CPlayer& player = *GetMainPlayer();
    // 3 x 1.1 x 1.5 x 1.2 is 5.94, so 5 runes are used, and one of them had to be bought for 20.
    EXPECT_EQ(player.GetGold(), 50'000u - 20);
    // 132 x 1.5 x 1.2 is 237.6, of which 237 are paid.
    EXPECT_EQ(player.GetMoney(), 2'000'000u - 237);
    EXPECT_EQ(player.GetGoodsAmountInBags("qianghuafuwen"), 0);
    EXPECT_EQ(player.GetGoodsAmountInBags("xingshi"), 0);
    // The level and the star now sit on the dawn sword in the hand, and the moon sword is back at
    // level 0.
    EXPECT_STREQ(weapon().GetOrigName(), "dawn_sword");
    EXPECT_EQ(weapon().GetGoodsLevel(), 1u);
    EXPECT_EQ(weapon().getEGP(EGP_EUIP_STAR), 1u);
    EXPECT_EQ(GetMainPlayer()->GetGoodsByOriName("moon_sword")->GetGoodsLevel(), 0u);
}

TEST_F(EquipmentTrack, StarsRaiseEveryPiece)
{
    ASSERT_TRUE(playFile("login.track"));
    // Goes through the whole goods table, so a new row is checked without a change here. An item
    // must have a main property exactly if its type is equipment: a piece without one fails, and
    // so does a potion with one.
    for (const zConfigTable::Row row : GetGoodsTable()->rows()) {
        const host::Item item = realm().makeItem(row.key(), 1);
        EXPECT_EQ(item.properties.contains(EGP_MAIN_BASEPRO_1),
                  IsEquipment(item.properties.at(EGP_GOODSTYPE)))
            << row.key();
    }
}

TEST_F(EquipmentTrack, TheTwentiethLevelOpensAHoleThatGoesWithIt)
{
    ASSERT_TRUE(playFile("veteran.track"));
    CPlayer& player = *GetMainPlayer();
    const std::string boots = player.GetGoodsByPosInEquip(kBootsSlot)->GetUUID();
    // Sets the level in the server's role, one short of the twentieth, which spares nineteen
    // enhancements and their luck.
    findItem(*realm().player(), boots)->properties[EGP_GOODSLEVEL] = 19;
    play("server give qianghuafuwen 900\nserver give night_boots 1\nwait 300");
    // The boots were the last thing given, so they are the last of the items. Their uuid is needed
    // because the bag and the feet now hold boots at once.
    const std::string others = realm().player()->items.back().uuid;
    // Waits for the server's news before reading, and gives the holes of the worn boots first,
    // then those of the others.
    const auto holes = [&] {
        play("wait 300");
        return std::pair(player.GetGoodsByID(boots)->getEGP(EGP_HOLE_NUM),
                         player.GetGoodsByID(others)->getEGP(EGP_HOLE_NUM));
    };
    EXPECT_EQ(holes(), std::pair(4u, 4u));
    // Passing level 20 adds the fifth hole to the worn boots alone.
    player.UpgradeGoods(boots, 0, 0, 0, 10);
    EXPECT_EQ(holes(), std::pair(5u, 4u));
    // Inheriting moves the hole along with the level, and the second call with the two exchanged
    // brings everything back. No hole may be lost or doubled on the way.
    player.InheritPage(boots.c_str(), others.c_str());
    EXPECT_EQ(holes(), std::pair(4u, 5u));
    player.InheritPage(others.c_str(), boots.c_str());
    EXPECT_EQ(holes(), std::pair(5u, 4u));
}

TEST_F(EquipmentTrack, APieceTakenApartGivesBackWhatWasPutIntoIt)
{
    ASSERT_TRUE(playFile("veteran.track"));
    CPlayer& player = *GetMainPlayer();
    // Runes, star stones and red stones, in this order, once the server has had time to answer.
    const auto inBag = [&] {
        play("wait 500");
        return std::array{player.GetGoodsAmountInBags("qianghuafuwen"),
                          player.GetGoodsAmountInBags("xingshi"), player.GetGoodsAmountInBags("red_stone")};
    };
    play("server give night_boots 1\nserver give qianghuafuwen 9\nserver give xingshi 9\nwait 4500");
    const std::string boots = uuidOf("night_boots");
    // The gem, the level and the star all go into one piece, and the next check waits for the
    // three together.
    player.InlayGem(boots, uuidOf("red_stone"), 1);
    player.UpgradeGoods(boots, 0, 0, 0, 1);
    player.StarGoods(boots);
    // Proves that something was spent. Without it the refund below would also be right for boots
    // that never changed.
    EXPECT_THAT(inBag(), testing::ElementsAre(testing::Lt(9), testing::Lt(9), 0));
    OpenPage<CEquipGoodDescPage>(boots, GOODDESCPAGETYPE_BAG);
    play(
        "press equipgooddescpage.xml 5005\nuntil msgboxpage.xml\nwait 300\n"
        "shot build/tracks/equipment/taken_apart.png\npress msgboxpage.xml 1002");
    // All 9 runes, all 9 star stones and the gem come back. The 2 more are what the piece itself
    // is worth.
    EXPECT_THAT(inBag(), testing::ElementsAre(9, 9 + 2, 1)) << "and what every such piece brings";
}

TEST_F(EquipmentTrack, AFullBagBuysNoRunes)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // Enough hats to leave no place in the bag.
    play("server give straw_hat 54\nwait 2000");
    CPlayer& player = *GetMainPlayer();
    // A negative position means that none is free. The rest of the test makes no sense otherwise.
    ASSERT_LT(player.GetOneEmptyPosInBag(), 0);
    OpenPage<CQianghuaPage>(player.GetGoodsByPosInEquip(kBootsSlot)->GetUUID(), 1);
    // Agrees to the purchase, which must then fail before any gold is taken.
    play("wait 300\npress qianghuapage.xml 3001\npress msgboxpage.xml 1001\nwait 500");
    EXPECT_EQ(player.GetGold(), 50'000u);
}

TEST_F(EquipmentTrack, TenTriesBuyWhatTheyLack)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("server give moon_sword 1\nwait 300");
    // 3 to 12 x 1.98 runes, each rounded down by itself: 5 + 7 + 9 + ... + 23 = 140.
    const unsigned gold = GetMainPlayer()->GetGold();
    OpenPage<CQianghuaPage>(uuidOf("moon_sword"), 0);
    // Leaves the offer by its other button, which costs nothing.
    play("wait 300\npress qianghuapage.xml 3001\npress msgboxpage.xml 4001\ngone msgboxpage.xml\nwait 200");
    EXPECT_EQ(GetMainPlayer()->GetGold(), gold);
    // He taps there again before they come.
    server().setScenario({.delayMs = 300});
    play("press qianghuapage.xml 3001\npress msgboxpage.xml 1001\nwait 100\ntap 1024 120\nwait 1500");
    EXPECT_FALSE(IsPageOpen<CMsgBoxPage>()) << "it would sell them twice";
    // One purchase of 140 runes at 20 each, 2800 gold in all. A second one would show here as
    // 5600.
    EXPECT_EQ(GetMainPlayer()->GetGold(), gold - 140 * 20);
    // Only the first five levels are certain.
    EXPECT_THAT(GetMainPlayer()->GetGoodsByOriName("moon_sword")->GetGoodsLevel(),
                testing::AllOf(testing::Ge(5u), testing::Le(10u)));
}

TEST_F(EquipmentTrack, WhatWasBoughtForOnePieceIsNotSpentOnAnother)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("server give moon_sword 1\nserver give dawn_sword 1\nwait 300");
    // Takes the place of the server's shop, so the purchase for the moon sword stays open until
    // the script answers it below.
    server().setFunction("simplebuymore", [](host::GameLink&, const std::string&) { return ""; });
    OpenPage<CQianghuaPage>(uuidOf("moon_sword"), 0);
    play(
        "wait 300\npress qianghuapage.xml 3001\nuntil msgboxpage.xml\npress msgboxpage.xml 1001\n"
        "gone msgboxpage.xml");
    // Turns to another sword while the first purchase is still on its way.
    OpenPage<CQianghuaPage>(uuidOf("dawn_sword"), 0);
    play("wait 300\npress qianghuapage.xml 3001\nwait 300");
    EXPECT_FALSE(IsPageOpen<CMsgBoxPage>()) << "nobody would know for which one the first runes are";
    // The runes arrive and the answer for ten tries with them, but the page now shows a sword they
    // weren't bought for. They must stay in the bag.
    play("server give qianghuafuwen 300\nserver call CBuyWin 10\nwait 500");
    EXPECT_EQ(GetMainPlayer()->GetGoodsAmountInBags("qianghuafuwen"), 300);
    EXPECT_EQ(GetMainPlayer()->GetGoodsByOriName("dawn_sword")->GetGoodsLevel(), 0u);
    // The first purchase is settled by now, so this answer belongs to the sword on the page and
    // enhances it once.
    play("server call CBuyWin 1\nwait 500");
    EXPECT_EQ(GetMainPlayer()->GetGoodsByOriName("dawn_sword")->GetGoodsLevel(), 1u) << "bought by a script";
}

TEST_F(EquipmentTrack, APageStaysUntilTheServerAnswersAndThenLeadsBackToTheBag)
{
    ASSERT_TRUE(playFile("veteran.track"));
    wearMoonSword();
    // The bag is opened first, as it is the page to come back to.
    play("server give qianghuafuwen 9\nwait 4500\npress mainbarpage.xml 7008\nuntil packagepage.xml");
    // Leaves the enhancement without the server's usual answer, so the page has something to wait
    // for.
    server().setFunction("upgradegoods", [](host::GameLink&, const std::string&) { return ""; });
    OpenPage<CQianghuaPage>(weapon().GetUUID(), 1);
    // The same press is used twice: 300 ms after the request it is ignored, and after ten seconds
    // more the page has given up waiting and closes.
    const std::string close = "press qianghuapage.xml 10000\nwait 300";
    play("wait 300\npress qianghuapage.xml 3000\nwait 300\n" + close);
    EXPECT_TRUE(IsPageOpen<CQianghuaPage>());
    play("wait 10000\n" + close);
    EXPECT_FALSE(IsPageOpen<CQianghuaPage>());
    // The bag must be in front again, not merely open somewhere behind.
    EXPECT_EQ(ga::ui::Manager::GetInstance()->GetPopUpDialog(), GetPageDialog<CPackagePage>());
}

// Its help opens it anew when it closes. A second try would be paid for, too.
TEST_F(EquipmentTrack, ReadingTheHelpDoesNotEndTheWaitForAStar)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("server give moon_sword 1\nserver give xingshi 9\nwait 300");
    int tries = 0;
    // Counts the requests and leaves them unsettled. The comma adds to tries before the answer is
    // given back.
    server().setFunction("equipupstar", [&](host::GameLink&, const std::string&) { return ++tries, ""; });
    OpenPage<CChongXingPage>(uuidOf("moon_sword"), 0);
    const CChongXingPage& page = *GetPage<CChongXingPage>();
    // Asks for a star, opens the help and closes it, which opens the page anew, and then tries to
    // leave. Had the page forgotten its wait, it would close here or let him press 3003 again.
    play(
        "wait 300\npress chongxingpage.xml 3003\nwait 300\npress chongxingpage.xml 5002\n"
        "press bossdescpage.xml 1001\ngone bossdescpage.xml\npress chongxingpage.xml 10000\nwait 300");
    EXPECT_TRUE(page.IsVisible());
    EXPECT_FALSE(page.GetControl(3003)->IsEnable());
    EXPECT_EQ(tries, 1);
    // The server's word ends the wait, and the button comes back without another page being
    // opened.
    play("server call starred stop\nwait 300");
    EXPECT_TRUE(page.GetControl(3003)->IsEnable());
}

// The server takes away what each page shows.
TEST_F(EquipmentTrack, APageClosesWithItsPiece)
{
    ASSERT_TRUE(playFile("veteran.track"));
    wearMoonSword();
    play("server give sword_blueprint 1\nserver give moon_sword 1\nserver give dawn_sword 1\nwait 300");
    // Checks that the page is open before the piece goes, so that a page that never opened can't
    // pass for one that closed. isOpen is a template parameter, so the page's own IsPageOpen can
    // be handed over as it is.
    const auto closesWithout = [&](const char* key, auto isOpen) {
        EXPECT_TRUE(isOpen()) << key;
        play("wait 300\nserver remove " + std::string(key) + "\nwait 300");
        EXPECT_FALSE(isOpen()) << key;
    };
    OpenPage<CEquipCombinPage>(uuidOf("sword_blueprint"));
    closesWithout("sword_blueprint", IsPageOpen<CEquipCombinPage>);

    OpenPage<CQianghuaPage>(weapon().GetUUID(), 1);
    // Uses the page once and closes it, so the inheriting page opens after an enhancement that has
    // been done.
    play(
        "server give qianghuafuwen 5\nwait 300\npress qianghuapage.xml 3000\nwait 300\npress "
        "qianghuapage.xml 10000");
    EXPECT_TRUE(GetPage<CEquipInheritPage>()->Open(uuidOf("dawn_sword")));
    closesWithout("dawn_sword", IsPageOpen<CEquipInheritPage>);

    // The sword in the hand is the first with this name. Its material is on offer.
    OpenPage<CQianghuaPage>(weapon().GetUUID(), 1);
    // The five runes from above went into the first level (3 x 1.98, rounded down), so this press
    // opens the box that offers more. The page has to close with that box on it.
    play("wait 300\npress qianghuapage.xml 3000\nuntil qianghuamsgbox.xml");
    closesWithout("moon_sword", IsPageOpen<CQianghuaPage>);
    // The sword in the hand is gone by now, so the name leads to the one in the bag.
    OpenPage<CChongXingPage>(uuidOf("moon_sword"), 0);
    closesWithout("moon_sword", IsPageOpen<CChongXingPage>);
}

TEST_F(EquipmentTrack, BlueprintsAndOldPiecesAreUsedUp)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("server give sword_blueprint 1\nserver give iron_sword 1\nwait 4500");
    OpenPage<CEquipCombinPage>(uuidOf("sword_blueprint"));
    // Composes the sword. The page stays open to show it, though its blueprint has been used up.
    play(
        "wait 300\nshot build/tracks/equipment/blueprint.png\npress equipcombinpage.xml 2009\nwait 500\n"
        "shot build/tracks/equipment/composed.png");
    EXPECT_TRUE(IsPageOpen<CEquipCombinPage>());
    EXPECT_EQ(GetMainPlayer()->GetGoodsAmountInBags("moonlight"), 25);
    EXPECT_EQ(GetMainPlayer()->GetGoodsAmountInBags("dawn_sword"), 1);
    // Now its button leads to the bag.
    play("press equipcombinpage.xml 2009\ngone equipcombinpage.xml\npress packagepage.xml 1001\nwait 300");

    // White and blue ones: two swords, for their price and a rune each.
    const unsigned money = GetMainPlayer()->GetMoney();
    // A list without goods, and one whose entry has a name but no amount behind the sign. Neither
    // may open the page.
    OpenGoodsSellInfoPage(R"({"num":1})");
    OpenGoodsSellInfoPage(R"({"num":1,"goods":"money@"})");
    EXPECT_FALSE(IsPageOpen<CGoodsSellInfoPage>());
    OpenGoodsSelectSellPage(nullptr);
    play(
        "wait 4500\nshot build/tracks/equipment/qualities.png\npress goodsselectsellpage.xml 2001\n"
        "until goodssellinfopage.xml\nwait 4500\nshot build/tracks/equipment/broken_up.png\n"
        "press goodssellinfopage.xml 2001\ngone goodssellinfopage.xml");
    // The iron sword has been sold, while the dawn sword, made just now, must not be among what is
    // broken up.
    EXPECT_EQ(GetMainPlayer()->GetMoney(), money + 120);
    EXPECT_EQ(GetMainPlayer()->GetGoodsAmountInBags("qianghuafuwen"), 2);
    EXPECT_EQ(GetMainPlayer()->GetGoodsAmountInBags("iron_sword"), 0);
    EXPECT_EQ(GetMainPlayer()->GetGoodsAmountInBags("dawn_sword"), 1);
}

}  // namespace
