/*
 * Plays scripted tracks and checks what becomes of a player's goods: opened from a box, replaced
 * by a better piece, taken apart, combined, used, sold, worn and taken off. A track file brings
 * the player into the world first, and the short scripts after it press buttons and let the server
 * give or remove goods. The checks then read the player's bags, slots, money and open pages. Uuids
 * are looked up afresh from the main player, so no lookup makes sense before a track has run. The
 * last test needs no screen: it builds items from bare properties and compares their descriptions
 * as plain text.
 */
#include "Classes/kit/questions.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/bag/gooddesc2page.h"
#include "Classes/screens/equipment/compareequipgoodpage.h"
#include "Classes/screens/equipment/equipgooddescpage.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "tests/support/played_track.h"

// Only the name is needed, as the argument of IsPageOpen.
class CPackagePage;

namespace {

// Flattens a description so that one string comparison covers it: each line ends in a newline, and
// a piece without text becomes ">". Two newlines at the end of an expected text therefore mean
// that an empty line follows.
std::string textOf(const DescLines& lines)
{
    std::string all;
    for (const DescLine& line : lines) {
        for (const DescPiece& piece : line.pieces)
            all += piece.text.empty() ? ">" : piece.text;
        all += '\n';
    }
    return all;
}

class GoodsTrack : public PlayedTrack {
protected:
    static const CGoods* find(const char* key) { return GetMainPlayer()->GetGoodsByOriName(key); }
    // Gives "" for goods that he does not hold, so a page opened with it gets no usable uuid
    // instead of the test reading through a null pointer.
    static std::string uuidOf(const char* key) { return find(key) ? find(key)->GetUUID() : ""; }
};

TEST_F(GoodsTrack, AGiftBringsABetterSwordAndTheOldOneIsTakenApart)
{
    ASSERT_TRUE(playFile("goods.track"));
    const CPlayer& player = *GetMainPlayer();
    const unsigned kWeaponSlot = 8;
    ASSERT_TRUE(player.GetGoodsByPosInEquip(kWeaponSlot));
    EXPECT_STREQ(player.GetGoodsByPosInEquip(kWeaponSlot)->GetOrigName(), "moon_sword");
    // The sword brings 1,240 and the one before it takes 120 away, so 19,720 is expected.
    EXPECT_EQ(player.GetVarInt("PLAYER_POWER"), 18'600 + 1240 - 120);
    EXPECT_EQ(player.GetGoodsAmountInBags("gift_box"), 0);
    EXPECT_EQ(player.GetGoodsAmountInBags("moon_sword"), 0) << "the second box held something else";
    EXPECT_EQ(player.GetMoney(), 2'004'060u);
    EXPECT_TRUE(GetIsLibaoOpen()) << "scripts may show what was in the box";

    // The old one is gone, for its price and a rune.
    EXPECT_FALSE(player.GetGoodsByPosInBags(11));
    EXPECT_EQ(player.GetGoodsAmountInBags("qianghuafuwen"), 2);
    EXPECT_TRUE(IsPageOpen<CPackagePage>());
}

TEST_F(GoodsTrack, WhatIsShownMayBeTakenAway)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("server give moon_sword 1\nserver give xingshi 7\nserver give red_stone 1\nwait 5000");

    // What is worn, with its better ones; the first of them beside it.
    OpenPage<CEquipGoodDescPage>(GetMainPlayer()->GetGoodsByPosInEquip(8)->GetUUID(), GOODDESCPAGETYPE_WORN);
    // The tap brings up the better sword beside the worn one, so the removal comes while both are
    // shown.
    play(
        "wait 300\nshot build/tracks/goods/recommended.png\ntap 510 440\nwait 300\n"
        "shot build/tracks/goods/recommended_beside.png\nserver remove iron_sword\nwait 300");
    // The page was opened for the piece in slot 8, which the server has just taken, so it must not
    // stay.
    EXPECT_FALSE(IsPageOpen<CEquipGoodDescPage>());

    // In the midst of being taken apart.
    OpenPage<CEquipGoodDescPage>(uuidOf("moon_sword"), GOODDESCPAGETYPE_BAG);
    // The sword vanishes while the question is open, and the answer is given only afterwards, for
    // a piece that is no longer there.
    play(
        "press equipgooddescpage.xml 5005\nuntil msgboxpage.xml\nserver remove moon_sword\nwait 300\n"
        "press msgboxpage.xml 1002\nwait 300");
    EXPECT_FALSE(IsPageOpen<CEquipGoodDescPage>());
    // Saying yes has brought nothing: the money is what it was before.
    EXPECT_EQ(GetMainPlayer()->GetMoney(), 2'000'000u);

    // This page comes up by itself when the box arrives, and the last command waits until it has
    // left with the box.
    play("server give gift_box 1\nuntil quickgetgift.xml\nserver remove gift_box\ngone quickgetgift.xml");

    CallPage(&CGoodDesc2Page::ShowGoodDesc, uuidOf("red_stone"), GOODDESCPAGETYPE_BAG);
    play("wait 300\nshot build/tracks/goods/gem.png\nserver remove red_stone\nwait 300");
    EXPECT_FALSE(IsPageOpen<CGoodDesc2Page>());

    // Seven star stones make two better ones, and one is left.
    CallPage(&CGoodDesc2Page::ShowGoodDesc, uuidOf("xingshi"), GOODDESCPAGETYPE_BAG);
    // The number page is confirmed with the number that it offers. Seven stones give two of the
    // next kind with one left over, so three go into each.
    play(
        "wait 300\nshot build/tracks/goods/star_stone.png\npress gooddesc2page.xml 5002\n"
        "until inputnumortextpage.xml\nwait 300\nshot build/tracks/goods/how_many.png");
    play("press inputnumortextpage.xml 1000\nwait 500");
    EXPECT_EQ(GetMainPlayer()->GetGoodsAmountInBags("xingshi"), 1);
    EXPECT_EQ(GetMainPlayer()->GetGoodsAmountInBags("xingshi1"), 2);

    play("server give night_boots 1\nwait 300");
    // Here the page gets the name of a kind instead of the uuid of a piece.
    OpenPage<CCompareEquipGoodPage>("night_boots", 0);
    play("wait 300\nshot build/tracks/goods/kind.png\nserver remove night_boots\nwait 300");
    EXPECT_FALSE(IsPageOpen<CCompareEquipGoodPage>());

    // The script has removed the moon_sword long before, so this shows a kind that he does not
    // hold.
    OpenPage<CCompareEquipGoodPage>("moon_sword", 1);
    play(
        "wait 300\nshot build/tracks/goods/perfect_kind.png\npress compareequipgoodpage.xml 10000\n"
        "gone compareequipgoodpage.xml");

    // Somebody else's piece outlives him.
    {
        // The object ends with this block, before the next play draws the page. The page must hold
        // its own data by then, or it would read a destroyed item.
        CGoods theirs;
        theirs.json_decode(R"({"origname":"cinnabar_charm","uuid":"theirs"})");
        // The first pair is spelled out because the list takes its element type from it; the
        // braces after it are converted to that type.
        for (const auto& [property, value] : {std::pair(EGP_DISPLAYNAME, 60032),
                                              {EGP_EQUIPPOS, 2},
                                              {EGP_OCC, 2},
                                              {EGP_PINZHI, 2},
                                              {EGP_GOODS_POWER, 900},
                                              {EGP_GOODSLEVEL, 12},
                                              {EGP_EUIP_STAR, 13},
                                              {EGP_HOLE_GEM_2, 18},
                                              {EGP_HOLE_NUM, 3}})
            theirs.setEGP(property, value);
        GetPage<CCompareEquipGoodPage>()->Open(theirs, 2);
    }
    play("wait 300\nshot build/tracks/goods/theirs.png\npress compareequipgoodpage.xml 10000\nwait 300");
    EXPECT_FALSE(IsPageOpen<CCompareEquipGoodPage>());
}

TEST_F(GoodsTrack, AreUsedSoldWornAndTakenOff)
{
    ASSERT_TRUE(playFile("veteran.track"));
    const CPlayer& player = *GetMainPlayer();
    play("server give dew 30\nserver give xingshi 4\nserver give cinnabar_charm 1\nwait 300");
    // Counted after the gift, since he may have had some before; the checks below are relative to
    // it.
    const int drinks = player.GetGoodsAmountInBags("dew");

    CallPage(&CGoodDesc2Page::ShowGoodDesc, uuidOf("dew"), GOODDESCPAGETYPE_BAG);
    play("press gooddesc2page.xml 5001\ngone gooddesc2page.xml\nwait 300");
    EXPECT_EQ(player.GetGoodsAmountInBags("dew"), drinks - 1);
    CallPage(&CGoodDesc2Page::ShowGoodDesc, uuidOf("dew"), GOODDESCPAGETYPE_BAG);
    // The number page is confirmed as it stands, and that uses up all that are left.
    play("press gooddesc2page.xml 5002\npress inputnumortextpage.xml 1000\ngone gooddesc2page.xml\nwait 300");
    EXPECT_EQ(player.GetGoodsAmountInBags("dew"), 0);

    CallPage(&CGoodDesc2Page::ShowGoodDesc, uuidOf("xingshi"), GOODDESCPAGETYPE_BAG);
    play("press gooddesc2page.xml 5000\npress msgboxpage.xml 1002\ngone gooddesc2page.xml\nwait 300");
    EXPECT_EQ(player.GetGoodsAmountInBags("xingshi"), 0);
    // Four stones bring 80, so 20 each, on top of 2,000,000.
    EXPECT_EQ(player.GetMoney(), 2'000'080u);

    // Another calling's piece stays in the bag.
    OpenPage<CEquipGoodDescPage>(uuidOf("cinnabar_charm"), GOODDESCPAGETYPE_BAG);
    play("press equipgooddescpage.xml 5000\ngone equipgooddescpage.xml\nwait 300");
    EXPECT_GE(player.GetGoodsPosInBags(uuidOf("cinnabar_charm")), 0);

    // Keeps the uuid as a string of its own, because the same piece is followed from the slot to
    // the bag and back.
    const std::string hat = player.GetGoodsByPosInEquip(1)->GetUUID();
    OpenPage<CEquipGoodDescPage>(hat, GOODDESCPAGETYPE_WORN);
    play("press equipgooddescpage.xml 5000\ngone equipgooddescpage.xml\nwait 300");
    EXPECT_FALSE(player.GetGoodsByPosInEquip(1));
    EXPECT_GE(player.GetGoodsPosInBags(hat), 0);
    // The same button 5000 took the hat off when the page was opened as worn; opened from the bag,
    // it puts it on.
    OpenPage<CEquipGoodDescPage>(hat, GOODDESCPAGETYPE_BAG);
    play("press equipgooddescpage.xml 5000\ngone equipgooddescpage.xml\nwait 300");
    EXPECT_EQ(player.GetGoodsPosInEquip(hat), 1);
}

TEST_F(GoodsTrack, AreDescribedByTheirProperties)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // Describes a fresh item that has just the given properties, and asks for a single section, so
    // that nothing from the others gets into the expected text.
    const auto describe = [](std::initializer_list<std::pair<EGoodProperty, unsigned>> properties,
                             DescSection section, const DescStyle& style) {
        CGoods item;
        item.json_decode(R"({"origname":"moon_sword","uuid":"x"})");
        for (const auto& [property, value] : properties)
            item.setEGP(property, value);
        return textOf(DescribeItem(item, {section}, style, 400));
    };
    using enum DescSection;
    const auto penetration = std::pair(EGP_EXTRA_PENETRATE, 25u);
    EXPECT_EQ(describe({penetration}, Base, kGoodsDesc), "基础属性\n穿透: +2.50%\n\n");
    // This style leaves penetration out of the base section, and with no line left the heading
    // goes too.
    EXPECT_EQ(describe({penetration}, Base, kEquipDesc), "");
    EXPECT_EQ(describe({{EGP_BASEATTACKADD, 12}}, Base, kEquipDesc), "基础属性\n攻击     12\n");
    // The scale differs from the base section: there 25 is shown as 2.50%, in tenths of a percent,
    // while here 350 is shown as 3.50%, in hundredths.
    EXPECT_EQ(describe({{EGP_EXTRA_1, EGP_EXTRA_PENETRATE}, {EGP_EXTRA_VALUE_1, 350}}, Extra, kEquipDesc),
              "附加属性\n穿透     +3.50%\n");
    // 999 stands for no property that can be described, so neither a line nor a heading appears.
    EXPECT_EQ(describe({{EGP_EXTRA_1, 999}, {EGP_EXTRA_VALUE_1, 350}}, Extra, kGoodsDesc), "");
    // Two gems add up; the crystal has a section of its own.
    EXPECT_EQ(
        describe({{EGP_HOLE_GEM_1, 19}, {EGP_HOLE_GEM_7, 19}, {EGP_HOLE_WEAPEAN, 17}}, Gems, kGoodsDesc),
        "宝石\n气血: +120\n\n");
    EXPECT_EQ(describe({{EGP_HOLE_GEM_1, 19}, {EGP_HOLE_WEAPEAN, 17}}, Crystal, kEquipDesc),
              "晶石\n火伤+12，10%几率再灼伤30点\n");
}

}  // namespace
