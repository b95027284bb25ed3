/*
 * Plays purchases, draws and gifts from the screen and compares the outcome with the player's
 * money, gold and goods, and with the requests the server received. Prices also depend on the
 * running activities, a global state that tests set directly and the fixture clears. Two further
 * tests look at what a page leaves behind: textures after a change of scene, and a page that stays
 * open when given odd days.
 */
#include <algorithm>
#include <string_view>

#include "Classes/openers/interface.h"
#include "Classes/screens/tasks/luckydrawpage.h"
#include "Classes/screens/tasks/sevendaysgiftpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/activities.h"
#include "ga/graphics/texture.h"
#include "tests/support/played_track.h"

namespace {

class OffersTrack : public PlayedTrack {
protected:
    // The activities are global, so one test's discount would otherwise change the prices in the
    // next.
    ~OffersTrack() override { GetActivities() = {}; }

    std::ptrdiff_t countRequests(std::string_view name)
    {
        // Looks for the name as a run of bytes anywhere in a request. A request counts once
        // however often the name occurs, and an empty name matches none.
        return std::ranges::count_if(server().requests(), [&](const std::vector<uint8_t>& request) {
            return !std::ranges::search(request, name).empty();
        });
    }
};

TEST_F(OffersTrack, WhatIsTakenCostsAndArrives)
{
    ASSERT_TRUE(playFile("offers.track"));
    CPlayer& player = *GetMainPlayer();
    EXPECT_EQ(countRequests("prayreward"), 2) << "one for free, ten for money, and none without gold";
    EXPECT_EQ(player.GetMoney(), 2'000'000u - 18'000);
    EXPECT_EQ(player.GetVarInt("growupplan_0"), 1);
    EXPECT_EQ(player.GetVarInt("growupplan_1"), 1);
    EXPECT_EQ(player.GetVarInt("LVGIFTGOODS_3"), 1);
    EXPECT_EQ(player.GetChargeBoxInfo()->status, 3);
    // Comes to 48,766: the one gain of 188 lies between the payments.
    EXPECT_EQ(player.GetGold(), 50'000u - 888 + 188 - 58 - 288 - 188);
    EXPECT_EQ(player.GetGoodsAmountInBags("xingshi2"), 3);
}

TEST_F(OffersTrack, DrawsAreLockedByLevelAndReducedByActivities)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // With this activity running, a single small gold draw costs 80. Once the activities are
    // cleared below it costs 100.
    GetActivities().m_setActivitySign = {20070};
    GetMainPlayer()->SetLevel(22);
    CLuckyDrawPage& page = *GetPage<CLuckyDrawPage>();
    page.Open(false);
    EXPECT_EQ(page.GetPrice({DrawKind::Money, false}), 2000u);
    EXPECT_EQ(page.GetPrice({DrawKind::SmallGold, false}), 80u);
    EXPECT_EQ(page.GetPrice({DrawKind::BigGold, true}), 2016u);
    play("wait 300\nshot build/tracks/offers/locked.png\ntap 922 108\nwait 800\ntap 922 108\nwait 300");
    EXPECT_EQ(countRequests("prayreward"), 0) << "its card doesn't turn";

    page.Close();
    GetActivities() = {};
    page.Open(false);
    EXPECT_EQ(page.GetPrice({DrawKind::SmallGold, false}), 100u);
}

TEST_F(OffersTrack, DrawsTakeTheirPicturesWithThemToNoOtherScene)
{
    ASSERT_TRUE(playFile("veteran.track"));
    const auto texturesAfterTrip = [&](bool closes) {
        GetPage<CLuckyDrawPage>()->Open(false);
        play("until luckydrawpage.xml\nwait 300");
        if (closes)
            GetPage<CLuckyDrawPage>()->Close();
        play("server scene 1000\narrive\nwait 500");
        return ga::graphics::GetTotalTextureNum();
    };
    // The first trip's count is thrown away, because textures that stay loaded from then on would
    // make it differ from later ones.
    texturesAfterTrip(true);  // loads what stays
    const int closed = texturesAfterTrip(true);
    // Leaving with the page still open must end with as many textures as closing it first.
    EXPECT_EQ(texturesAfterTrip(false), closed);
}

TEST_F(OffersTrack, DaysThatAreNoneAreLeftOut)
{
    ASSERT_TRUE(playFile("veteran.track"));
    CSevenDaysGiftPage& page = *GetPage<CSevenDaysGiftPage>();
    // Days 8 and 0 lie outside the seven, and day 1 is an ordinary one beside them.
    page.SetAllTasks(
        {{.row = 1, .day = 8, .kind = 1}, {.row = 1, .day = 0, .kind = 4}, {.row = 1, .day = 1, .kind = 5}});
    play("server set TEMP_ROLE_CREATE_TIME 5\nwait 200");
    page.Open();
    play("wait 300\ntap 794 395\nwait 300\nshot build/tracks/offers/no_days.png");
    EXPECT_TRUE(page.IsVisible());
}

}  // namespace
