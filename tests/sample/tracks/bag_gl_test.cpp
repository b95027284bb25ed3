/*
 * Checks the bag page, its locked pages and the titles of a player, on the client and partly
 * against the server's role. Tracks and commands bring the player into a state; then the tests
 * open the page or send a record and compare counts, gold and the rectangles that guides ask for.
 * Changes made on the server need a wait before the client's player shows them.
 */
#include "Classes/lua/lua_script.h"
#include "Classes/net/records/player.h"
#include "Classes/openers/equipment.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/bag/packagepage.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/server_clock.h"
#include "tests/support/played_track.h"

namespace {

class BagTrack : public PlayedTrack {
protected:
    static const CGoods* at(unsigned position) { return GetMainPlayer()->GetGoodsByPosInBags(position); }
};

TEST_F(BagTrack, APageIsBoughtAllIsTidiedAndATitleGoesOn)
{
    ASSERT_TRUE(playFile("bag.track"));
    CPlayer& player = *GetMainPlayer();
    EXPECT_EQ(player.GetVarInt("BAG_COUNT"), 3);
    EXPECT_EQ(player.GetGold(), 50'000u - 60);
    // The price is taken on both sides, and the two sums have to be the same.
    EXPECT_EQ(realm().player()->purse.gold, player.GetGold());

    // A position may be empty, so this stops the test before the pointer is used.
    ASSERT_TRUE(at(0));
    EXPECT_STREQ(at(0)->GetOrigName(), "iron_sword") << "equipment comes first";
    EXPECT_EQ(player.GetGoodsAmountInBags("green_lantern"), 1);
    EXPECT_TRUE(player.GetShowTitleByName("lamp_keeper"));
    EXPECT_FALSE(player.GetShowTitleByName("night_walker")) << "of the same type";
    EXPECT_TRUE(realm().player()->titles.at("lamp_keeper"));
}

TEST_F(BagTrack, GuidesFindItemsAndTitles)
{
    ASSERT_TRUE(playFile("veteran.track"));
    CPackagePage& bag = *GetPage<CPackagePage>();
    const unsigned last =
        GetMainPlayer()->GetGoodsPosInBags(GetMainPlayer()->GetGoodsByOriName("treasure_map")->GetUUID());
    // Asking for the rectangle also opens the bag: nothing else has opened it before IsVisible()
    // is checked.
    const RECTF cell = bag.GetGoodsRectByOrgName("treasure_map");
    EXPECT_TRUE(bag.IsVisible());
    EXPECT_EQ(cell, GetBagCellRect(static_cast<int>(last)));
    // Four cells stand in a row, 100 apart, and rows go down by 98. Position 5 is column 1 of row
    // 1: left is 702 and top is 294. The division by 4 is one of whole numbers, so it gives the
    // row.
    EXPECT_EQ(cell.left, 602 + 100 * static_cast<float>(last % 4));
    EXPECT_EQ(cell.top, 392 - 98 * static_cast<float>(last / 4));
    // What isn't there gives an empty rectangle instead of a failure.
    EXPECT_EQ(bag.GetGoodsRectByUuid("nobody's"), RECTF());
    GetMainPlayer()->DelGoodsInBags(GetMainPlayer()->GetGoodsByOriName("treasure_map"));
    EXPECT_EQ(bag.GetGoodsRectByOrgName("treasure_map"), RECTF()) << "it looks at what he has now";

    OpenPackagePage(2, 0);
    play("wait 100");
    // The numbers come to 418 and 254, with 56 for both sides. With 1 or 7 as the second argument
    // the same title has no rectangle.
    EXPECT_EQ(bag.GetTitleRectByName("lamp_keeper", 0), RectAt(974 - 556, 402 - 36 - 112, 56, 56));
    EXPECT_EQ(bag.GetTitleRectByName("lamp_keeper", 1), RECTF());
    EXPECT_EQ(bag.GetTitleRectByName("lamp_keeper", 7), RECTF());

    OpenPackagePage(0, 7);
    play("wait 100");
    EXPECT_FALSE(IsEmpty(GetBagCellRect(0)));
    // A failing assert, or a function that Lua doesn't know, is an error of the script, and then
    // the result isn't 0.
    EXPECT_TRUE(GetPublicScript()->ExecuteString(
                    "assert(GetControlIDInPackage('dew') == -1 and not TouchEquipByEquipPos(5)) "
                    "TurnToGoodPageInPackpage('dew') PlayUnlockBagEffect()") == 0);
}

TEST_F(BagTrack, TitlesComeAndGo)
{
    using Update = Cmd::tagUpdateUsingTitle;
    ASSERT_TRUE(playFile("veteran.track"));
    CPlayer& player = *GetMainPlayer();
    // Sends one title behind a count of 1000, so the client has to stop where the record ends and
    // not where the count says.
    const auto tell = [&](uint32_t operation, const char* name, int32_t obtainedAt) {
        Update update;
        update.operation = operation;
        update.playerId = player.GetID();
        update.count = 1000;  // more than there are
        stUseTitle title;
        title.time = obtainedAt;
        std::ranges::copy(std::string(name), title.title);
        server().forPlayers([&](host::GameLink& link) { link.send(RecordWriter(update).add(title)); });
        play("wait 300");
    };
    // This one lasts a week, of which 90000 s are left.
    constexpr int kWeek = 604'800;
    const auto now = static_cast<int32_t>(GetServerClock().calendar());
    // The title was obtained 604800 - 90000 = 514800 s ago by the server's clock, so it is still
    // valid.
    tell(Update::kSet, "ghost_market", now - kWeek + 90'000);
    EXPECT_TRUE(player.GetTitle("ghost_market"));
    // kSet adds to the titles he has and leaves the others alone.
    EXPECT_TRUE(player.GetTitle("night_walker"));
    OpenPackagePage(2, 1);
    play("wait 300\nshot build/tracks/bag/new_title.png");

    tell(Update::kDelete, "ghost_market", 0);
    EXPECT_FALSE(player.GetTitle("ghost_market"));
    tell(Update::kReplaceAll, "moon_chaser", 0);
    // Several titles were there before; after kReplaceAll the one just sent is left.
    EXPECT_EQ(player.m_titles.owned.size(), 1u);
}

// A page that nobody can pay for stays locked.
TEST_F(BagTrack, WithoutGoldThePageStaysLocked)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("server set gold 199\nwait 100");
    OpenPackagePage(0, 0);
    // Called directly, without a tap on the page. The message box must come up while the count
    // stays at 4 and the gold at 199.
    GetPage<CPackagePage>()->UnlockPackage();
    play("until msgboxpage.xml\nwait 300");
    EXPECT_EQ(GetMainPlayer()->GetVarInt("BAG_COUNT"), 4);
    EXPECT_EQ(GetMainPlayer()->GetGold(), 199u);
}

// Who was asked about one page doesn't buy another, at its price.
TEST_F(BagTrack, APageThatHasOpenedMeanwhileIsNotBought)
{
    ASSERT_TRUE(playFile("veteran.track"));
    const unsigned gold = GetMainPlayer()->GetGold();
    play("server set BAG_COUNT 0\nwait 100");
    OpenPackagePage(0, 0);
    // The tap asks about the first page, and the server opens that page while the question stands.
    // Pressing 1002 then must change nothing: a count of 2 or less gold would mean that the next
    // page was bought.
    play(
        "wait 300\ntap 648 438\nuntil msgboxpage.xml\nwait 200\nserver set BAG_COUNT 1\nwait 100\n"
        "press msgboxpage.xml 1002\nwait 500");
    EXPECT_EQ(GetMainPlayer()->GetVarInt("BAG_COUNT"), 1);
    EXPECT_EQ(GetMainPlayer()->GetGold(), gold);
}

}  // namespace
