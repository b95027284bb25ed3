/*
 * Works on a player's gear through its pages: gems are joined and set, boots are washed and raised
 * a level, titles are worn. The tests press buttons by track lines and then compare the client's
 * goods, the purse and at times the server's own role or the raw requests. Most of them start from
 * veteran.track and the boots worn there, so the prices are checked against a known sum. The last
 * one takes goods away while a page still shows them.
 */
#include <gmock/gmock.h>

#include "Classes/net/records/requests.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/equipment/equipleveluppage.h"
#include "Classes/screens/equipment/stonecompose.h"
#include "Classes/screens/equipment/titlepage.h"
#include "Classes/screens/equipment/washrefinepage.h"
#include "Classes/screens/equipment/xiangqianpage.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/set_bonuses.h"
#include "tests/support/played_track.h"

namespace {

using testing::ElementsAre;
using testing::Pair;

// Tells a page where the piece with the given uuid lies.
constexpr int kInBag = 0, kWorn = 1;
constexpr unsigned kBootsSlot = 4;
constexpr unsigned kBetterStone = 72;  // its number in the table

class GemTrack : public PlayedTrack {
protected:
    // The slot is read at each call, so this follows a change of boots. It needs a worn pair,
    // since an empty slot leaves nothing to refer to.
    static const CGoods& boots() { return *GetMainPlayer()->GetGoodsByPosInEquip(kBootsSlot); }
    // Finds a piece by its key in the table, worn or not, and gives an empty text when he has
    // none.
    static std::string uuidOf(const char* key)
    {
        const CGoods* item = GetMainPlayer()->GetGoodsByOriName(key);
        return item ? item->GetUUID() : "";
    }
    // Kind and value.
    static std::pair<unsigned, unsigned> line(int number)
    {
        const auto at = [&](EGoodProperty first) { return static_cast<EGoodProperty>(first + number - 1); };
        return {boots().getEGP(at(EGP_EXTRA_1)), boots().getEGP(at(EGP_EXTRA_VALUE_1))};
    }
};

TEST_F(GemTrack, FourGemsBecomeOneThatRaisesTheAttackAndBootsAreWashed)
{
    ASSERT_TRUE(playFile("gems.track"));
    CPlayer& player = *GetMainPlayer();
    EXPECT_EQ(player.GetGoodsAmountInBags("sun_stone1"), 0);
    EXPECT_EQ(boots().getEGP(EGP_HOLE_GEM_1), kBetterStone);

    // The locked first line must stay as it was, while the other two must differ from the values
    // they had before the wash.
    EXPECT_THAT(line(1), Pair(EGP_EXTRA_DEFFENCE, 6));
    EXPECT_THAT(line(2), testing::Not(Pair(EGP_EXTRA_HP, 60)));
    EXPECT_THAT(line(3), testing::Not(Pair(EGP_EXTRA_DODGE, 4)));
    EXPECT_EQ(player.GetGold(), 50'000u - 45) << "30 for purple boots, half as much again for a lock";

    const SetTier* tier = GetSetBonuses().GetXiangQianPro(player);
    ASSERT_TRUE(tier);
    EXPECT_EQ(tier->key, 2);

    // Without the gem the attack falls by what it and its tier gave, and it is in the bag again.
    const unsigned attack = player.GetFinalAttack();
    OpenPage<CXiangQianPage>(boots().GetUUID(), kWorn);
    play(
        "wait 300\npress xiangqianpage.xml 2002\nwait 200\nshot build/tracks/gems/with_gem.png\n"
        "press xiangqianpage.xml 5001\nwait 500");
    EXPECT_EQ(boots().getEGP(EGP_HOLE_GEM_1), 0u);
    EXPECT_EQ(player.GetGoodsAmountInBags("sun_stone2"), 1);
    // Both shares go together, 75 in all, because the tier is lost with the gem.
    EXPECT_EQ(player.GetFinalAttack(), attack - 45 - 30);
}

TEST_F(GemTrack, AWashNamesTheLockedLines)
{
    ASSERT_TRUE(playFile("veteran.track"));
    OpenPage<CWashRefinePage>(boots().GetUUID(), kWorn);
    play(
        "server give wash_stone 30\nwait 300\npress washrefinepage.xml 3004\nwait 100\npress "
        "washrefinepage.xml 3006\nwait 100\n"
        "press washrefinepage.xml 3015\nwait 300");
    // Kept in a variable, since wash points into it until the end of the test.
    const auto requests = server().requests();
    const auto wash = std::ranges::find_if(requests, [](const std::vector<uint8_t>& record) {
        constexpr size_t kInner = sizeof(Cmd::tagCmdToMe);
        // The request lies behind a tagCmdToMe, and byte 1 of either record is its byParam. The
        // size is compared first, so a short record is never read past its end.
        return record[1] == Cmd::tagCmdToMe{}.byParam && record.size() > kInner + 1 &&
               record[kInner + 1] == Cmd::tagEquipReFresh{}.byParam;
    });
    ASSERT_NE(wash, requests.end());
    const RecordReader record(std::span<const uint8_t>(*wash).subspan(sizeof(Cmd::tagCmdToMe)));
    const auto request = record.as<Cmd::tagEquipReFresh>();
    EXPECT_EQ(Cmd::text(request.uuid), boots().GetUUID());
    EXPECT_EQ(request.kind, 1);
    EXPECT_EQ(request.payment, 1);
    // The locked lines follow the fixed part of the record, as many as lockedCount says. Two were
    // locked, by 3004 and 3006.
    EXPECT_THAT(record.entries<int32_t>(sizeof request, request.lockedCount), ElementsAre(281, 283));
    EXPECT_EQ(GetMainPlayer()->GetGoodsAmountInBags("wash_stone"), 30 - 6);

    // With all of them locked there is nothing to pay for.
    play(
        "press washrefinepage.xml 3005\nwait 100\npress washrefinepage.xml 3001\nuntil msgboxpage.xml\n"
        "wait 300\nshot build/tracks/gems/all_locked.png");
    // The whole sum is still there: the first wash was paid with 6 stones, and the second never
    // came to a payment.
    EXPECT_EQ(GetMainPlayer()->GetGold(), 50'000u);
}

TEST_F(GemTrack, TheDearestWashBringsNoPlainLines)
{
    ASSERT_TRUE(playFile("veteran.track"));
    OpenPage<CWashRefinePage>(boots().GetUUID(), kWorn);
    // A single wash could bring coloured lines by luck, so eight are made. At 120 gold each they
    // leave 50'000 - 960 = 49'040.
    for (int wash = 0; wash < 8; ++wash) {
        play("wait 400\npress washrefinepage.xml 3003\nwait 300");
        for (const EGoodProperty colour : {EGP_EXTRA_COLOR_1, EGP_EXTRA_COLOR_2, EGP_EXTRA_COLOR_3})
            EXPECT_GT(boots().getEGP(colour), 0u);
    }
    EXPECT_EQ(GetMainPlayer()->GetGold(), 50'000u - 8 * 120);
}

TEST_F(GemTrack, BootsOfTheNextLevelKeepWhatWasDoneToThem)
{
    ASSERT_TRUE(playFile("veteran.track"));
    CPlayer& player = *GetMainPlayer();
    play("server give night_boots 1\nwait 500");
    const std::string uuid = uuidOf("night_boots");
    host::Item& piece = *findItem(*realm().player(), uuid);
    piece.properties[EGP_GOODSLEVEL] = 3;
    piece.properties[EGP_HOLE_GEM_1] = kBetterStone;
    // Computed only after the level and the gem are set, so that it fits the piece as it is now;
    // the comparisons below start from this number.
    const int power = piece.properties[EGP_GOODS_POWER] = realm().powerOf(piece);
    host::Role& role = *realm().player();
    const int own = numberOf(role, "PLAYER_POWER");
    role.equipment[kBootsSlot] = uuid;  // their power counts for his
    GetPage<CEquipLevelUpPage>()->Open(uuid);
    play("wait 300\npress equipleveluppage.xml 3003\nwait 300");
    // The same button is pressed without and then with the stones, and the first try must cost
    // nothing.
    EXPECT_EQ(player.GetMoney(), 2'000'000u) << "the star stones are missing";
    play(
        "server give xingshi 2\nwait 300\nshot build/tracks/gems/level.png\n"
        "press equipleveluppage.xml 3003\nwait 500\nshot build/tracks/gems/level_up.png\n"
        "press equipleveluppage.xml 10000\nwait 3000\nshot build/tracks/gems/next_level.png");
    EXPECT_TRUE(IsPageOpen<CEquipLevelUpPage>()) << "while it celebrates";
    // One success costs 5'000 money and 20 gold.
    EXPECT_EQ(player.GetMoney(), 1'995'000u);
    EXPECT_EQ(player.GetGold(), 49'980u);
    // His own power must grow by exactly what the piece gained. The piece is looked up anew, as
    // the level may have changed it.
    EXPECT_EQ(numberOf(role, "PLAYER_POWER") - own, numberOf(*findItem(role, uuid), EGP_GOODS_POWER) - power);
    // Only the server was told that he wears them. The slot is emptied again so that the next
    // press puts them on in earnest.
    role.equipment[kBootsSlot].clear();
    play("press equipleveluppage.xml 3003\nwait 500");
    EXPECT_EQ(boots().GetUUID(), uuid);
    EXPECT_EQ(boots().getEGP(EGP_LEVELLIMIT), 20u);
    EXPECT_EQ(boots().GetGoodsLevel(), 3u);
    EXPECT_EQ(boots().getEGP(EGP_HOLE_GEM_1), kBetterStone);
    EXPECT_THAT(line(1), Pair(EGP_EXTRA_DEFFENCE, 6));
    // 26 more defence at 25 each make 650 and 197 more health at 1 each make 197, so the power
    // rises by 847.
    EXPECT_EQ(boots().GetGoodsPower(), power + (51 - 25) * 25 + (333 - 136))
        << "by defence and health, with what three levels add";
}

TEST_F(GemTrack, AnotherTitleIsWorn)
{
    ASSERT_TRUE(playFile("veteran.track"));
    GetPage<CTitlePage>()->Open(true);
    play(
        "wait 300\ntap 363 490\nwait 300\nshot build/tracks/gems/titles.png\npress titlepage.xml 6000\n"
        "wait 500");
    // The tap picks the title, 6000 puts it on, and 6001 takes it off again.
    EXPECT_TRUE(GetMainPlayer()->GetShowTitleByName("lamp_keeper"));
    play("shot build/tracks/gems/title_worn.png\npress titlepage.xml 6001\nwait 500");
    EXPECT_FALSE(GetMainPlayer()->GetShowTitleByName("lamp_keeper"));
}

TEST_F(GemTrack, WhatIsShownMayBeTakenAway)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // A pair of the same kind comes back at once, but it is another piece. A page that was opened
    // for the old uuid has to close all the same.
    const auto loseBoots = [this] {
        play("wait 200\nserver remove night_boots\nwait 200\nserver give night_boots 1\nwait 300");
    };
    OpenPage<CXiangQianPage>(boots().GetUUID(), kWorn);
    play("wait 200\npress xiangqianpage.xml 2002");
    loseBoots();
    EXPECT_FALSE(IsPageOpen<CXiangQianPage>());

    // The new pair lies in the bag and the slot is empty, so from here on the boots are found by
    // their key and not by boots().
    OpenPage<CWashRefinePage>(uuidOf("night_boots"), kInBag);
    loseBoots();
    EXPECT_FALSE(IsPageOpen<CWashRefinePage>());

    GetPage<CEquipLevelUpPage>()->Open(uuidOf("night_boots"));
    loseBoots();
    EXPECT_FALSE(IsPageOpen<CEquipLevelUpPage>());

    // A gem that lies in a slot counts no more, and one of the list is gone from it.
    GetPage<CStoneCompose>()->Open();
    play(
        "wait 200\npress stonecompose.xml 3001\nwait 200\ntap 792 480\nwait 200\n"
        "server remove red_stone\npress stonecompose.xml 3002\nwait 200\nserver remove water_stone\n"
        "wait 200\nshot build/tracks/gems/taken.png\npress stonecompose.xml 20003\ngone stonecompose.xml");

    // Nothing becomes of the best ones, so they aren't taken.
    play("server give sun_stone3 2\nwait 200");
    CPlayer& player = *GetMainPlayer();
    // The script is called directly and not through the page, so the refusal can't come from a
    // button that the page keeps shut.
    player.ExcuteScriptFunction("s_compundgem", "sun_stone3", "sun_stone3", nullptr, nullptr);
    play("wait 500");
    EXPECT_EQ(player.GetGoodsAmountInBags("sun_stone3"), 2);
}

}  // namespace
