/*
 * Plays tracks against a server inside the test and checks how activities and payments reach the
 * player. Commands given to play(), or calls on server(), change the role on the server's side;
 * after a wait the tests read the client's player, its pages and its map of activities, or the
 * server's role itself. Without that wait they could look before the client has heard of the
 * change.
 */
#include "Classes/openers/interface.h"
#include "Classes/screens/tasks/activitypage.h"
#include "Classes/screens/tasks/dailychargeactivitypage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/activities.h"
#include "host/server/activity_answers.h"
#include "tests/support/played_track.h"

namespace {

using Activities = PlayedTrack;

TEST_F(Activities, AreClaimedAnnouncedAndLedTo)
{
    ASSERT_TRUE(playFile("activities.track"));
    const CPlayer& player = *GetMainPlayer();
    EXPECT_EQ(player.GetVarInt("ACTIVITY_9002_1_REWARDS"), 2);
    EXPECT_EQ(player.GetGoodsAmountInBags("red_powder"), 30 + 5 + 10 + 20);
    EXPECT_EQ(player.GetVarInt("tip_daily"), 1);
    EXPECT_EQ(player.GetGold(), 50'000u + 60 + 300) << "with what the first payment brings";
    EXPECT_EQ(player.GetMoney(), 2'000'000u + 5000 + 50'000);
    EXPECT_TRUE(GetPage<CDailyChargeActivityPage>()->CheckCanGetReward()) << "60 are enough for two";

    ActivityPage& activities = *GetPage<ActivityPage>();
    // The track has claimed what there was, so a reward can appear only through the step that the
    // server makes next.
    EXPECT_FALSE(activities.HaveRewardCanRecieve());
    server().forPlayers([](host::Player& player) { host::advanceActivity(player, host::kStageActivity, 1); });
    play("wait 200");
    EXPECT_TRUE(activities.HaveRewardCanRecieve()) << "for the first stage";
    EXPECT_EQ(activities.GetActivityTime(9001, 0).first.size(), 10u);
    EXPECT_EQ(activities.GetActivityTime(9001, 1).first.size(), 7u);
    EXPECT_EQ(activities.GetActivityTime(5, 0).second, "0");
}

TEST_F(Activities, AreAnnouncedOnTheNextLink)
{
    ASSERT_TRUE(playFile("new_role.track"));
    const auto& known = GetActivities().m_mapActivity;
    // `known` is a reference and sees the map emptied and filled again, so the size has to be kept
    // before clear().
    const size_t announced = known.size();
    GetActivities().m_mapActivity.clear();
    // The announcement is made while the server is mute and the link is cut afterwards, so the map
    // is to be filled by way of the link that follows.
    play("server mute");
    server().forPlayers([](host::Player& player) { host::announceActivities(player); });
    play("wait 300\nserver cut\nuntil msgboxpage.xml\npress msgboxpage.xml 1002\nwait 1500");
    EXPECT_EQ(known.size(), announced);
}

// Each gift comes once, with the first payment that is large enough.
TEST_F(Activities, GiftsFollowPayments)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // The reference shows the server's role as it changes, while gold and rank below are copies to
    // compare with.
    const host::Role& role = *realm().player();
    const auto swords = [&] { return std::ranges::count(role.items, "first_r", &host::Item::key); };
    const uint32_t gold = role.purse.gold, rank = role.purse.vipExp;
    play("server charge 50\nwait 200");
    EXPECT_EQ(swords(), 0);
    play("server charge 10\nwait 200\nserver charge 60\nwait 200");
    EXPECT_EQ(swords(), 1);
    // 50 + 10 + 60 makes 120 of gold, and the gift adds 300 once. The rank below grows by the 120
    // paid and not by the gift.
    EXPECT_EQ(role.purse.gold, gold + 120 + 300);
    EXPECT_EQ(role.purse.vipExp, rank + 120);

    play("server charge 3000\nwait 500");
    const auto pill = std::ranges::find(role.items, "zunxiangjinling", &host::Item::key);
    ASSERT_NE(pill, role.items.end());
    // The uuid is copied into a string first, since using the item may take it out of role.items
    // and leave `pill` pointing nowhere.
    GetMainPlayer()->UseGoods(std::string(pill->uuid), 1);
    play("wait 500");
    const auto unicorn = std::ranges::find(role.sprites, 16, &host::Role::Sprite::type);
    ASSERT_NE(unicorn, role.sprites.end());
    EXPECT_EQ(unicorn->star, 5);
}

}  // namespace
