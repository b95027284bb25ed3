/*
 * Checks signing in, achievements, opened gifts and the small notices that announce them. After a
 * track has brought the player into the world, tests either change him on the server and wait for
 * the client to follow, or call the pages directly and control their timing with waits and taps.
 * The pages hold goods and visibility between calls, so the steps within a test depend on their
 * order.
 */
#include "Classes/lua/lua_script.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/screens/tasks/achievementguidepage.h"
#include "Classes/screens/tasks/giftbaglistpage.h"
#include "Classes/screens/tasks/libaoopenpage.h"
#include "Classes/screens/tasks/signnotifypage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "tests/support/played_track.h"

namespace {

class RewardsTrack : public PlayedTrack {};

TEST_F(RewardsTrack, SigningInIsAnAchievementAndAGiftIsOpened)
{
    ASSERT_TRUE(playFile("rewards.track"));
    CPlayer& player = *GetMainPlayer();
    EXPECT_EQ(player.GetVarInt("SIGN_DAY"), 1);
    EXPECT_EQ(player.GetVarInt("S_DAY"), 7);

    // at() throws if the achievement is missing, so its absence also fails the test.
    const stAchieveInfo& achievement = player.GetAchMap()->at(102);
    EXPECT_EQ(achievement.state, stAchieveInfo::kReached);
    EXPECT_EQ(achievement.rewardTaken, 1);
    EXPECT_EQ(player.GetAchpoint(), 40);
    EXPECT_EQ(player.GetGold(), 50'000u + 50) << "of the achievement";
    EXPECT_EQ(player.GetMoney(), 2'000'000u + 800) << "out of the box";

    EXPECT_EQ(player.GetVarInt("GIFT_2_NUM"), 1);
    EXPECT_EQ(player.GetGoodsAmountInBags("market_box"), 0);
    EXPECT_EQ(player.GetGoodsAmountInBags("ember"), 33);
}

TEST_F(RewardsTrack, AchievementsFollowWhatHeHas)
{
    ASSERT_TRUE(playFile("veteran.track"));
    constexpr int kSixtyLevels = 104, kGear = 301, kFriends = 401;
    auto& achievements = *GetMainPlayer()->GetAchMap();
    EXPECT_EQ(achievements.at(kGear).steps.at(1).curStep, 4);
    EXPECT_EQ(achievements.at(kFriends).steps.at(1).curStep, 2);
    // Both changes are made on the server's side only. What the client's achievements show
    // afterwards has to have been sent to it.
    server().forPlayers([](host::Player& player) {
        player.role.friends.insert(player.realm.neighbours.front().role.id);
        player.give("exp", 1'000'000);
    });
    play("wait 1500");
    // One neighbour more takes the count from 2 to 3, which needs him not to be a friend already.
    EXPECT_EQ(achievements.at(kFriends).steps.at(1).curStep, 3);
    EXPECT_EQ(achievements.at(kSixtyLevels).state, stAchieveInfo::kReached);
}

TEST_F(RewardsTrack, MoreThanTenGoodsTurnUpInRounds)
{
    ASSERT_TRUE(playFile("veteran.track"));
    CLiBaoOpenPage& page = *GetPage<CLiBaoOpenPage>();
    EXPECT_FALSE(page.Open(1)) << "nothing to show";
    // A count of zero is refused, so it adds nothing to the rounds below.
    EXPECT_FALSE(page.addGoods("dew", 0));
    // Eleven goods, one more than fits into a round, so the last is left for a second.
    for (int i = 0; i < 11; ++i)
        EXPECT_TRUE(page.addGoods("dew", i + 1));
    EXPECT_TRUE(page.Open(1));
    // This tap comes too early and mustn't skip anything.
    play("wait 1500\ntap 568 100\nwait 400");
    EXPECT_TRUE(page.IsVisible()) << "they haven't settled";
    // Now the first ten have settled and the tap brings the second round instead of closing the
    // page.
    play("wait 1700\ntap 568 100\nwait 500");
    EXPECT_TRUE(page.IsVisible()) << "the eleventh";
    play("wait 8000");
    EXPECT_TRUE(page.IsVisible()) << "it waits for a touch";
    play("tap 568 100\nwait 600");
    // The last tap closes the page and leaves no goods waiting.
    EXPECT_FALSE(page.IsVisible());
    EXPECT_FALSE(CallPage(&CLiBaoOpenPage::HasGoods));
}

TEST_F(RewardsTrack, AHiddenShowOfGoodsHoldsNothingBack)
{
    ASSERT_TRUE(playFile("veteran.track"));
    CLiBaoOpenPage& page = *GetPage<CLiBaoOpenPage>();
    for (int i = 0; i < 11; ++i)
        page.addGoods("dew", 1);
    EXPECT_TRUE(page.Open(1));
    // Hides the page from outside, without the taps that would normally finish its rounds.
    GetInterface()->HideAll();
    EXPECT_FALSE(CallPage(&CLiBaoOpenPage::HasGoods)) << "notices would wait for it";
    // The goods were dropped on hiding, so there is nothing to open again.
    EXPECT_FALSE(page.Open(1));
}

TEST_F(RewardsTrack, AnnouncementsKeepToTheRules)
{
    ASSERT_TRUE(playFile("veteran.track"));
    CAchievementGuidePage& popup = *GetPage<CAchievementGuidePage>();
    EXPECT_FALSE(popup.Open(-1, true));
    // Opened first, so that the announcement lies above another page.
    OpenPage<CGiftBagListPage>();
    OpenAchGuidePage(102);
    play("wait 500");
    EXPECT_TRUE(popup.IsVisible());
    // Together with the 500 before, three seconds pass without a touch, and the announcement has
    // to leave by itself.
    play("wait 2500");
    EXPECT_FALSE(popup.IsVisible());
    // The page below must be on top again once the announcement has gone.
    EXPECT_EQ(ga::ui::Manager::GetInstance()->GetPopUpDialog(), GetPage<CGiftBagListPage>());
    OpenAchGuidePage(102);
    play("wait 500\ntap 1084 602\nwait 100");
    EXPECT_FALSE(IsPageOpen<CGiftBagListPage>()) << "a tap beside it reaches what lies below";

    play("server set mainbar_hicon_1 0\nwait 100");
    EXPECT_FALSE(popup.Open(102, true)) << "the bar doesn't show achievements yet";

    EXPECT_EQ(GetPublicScript()->ExecuteString("OpenSignNotifyPage(2, nil)"), 0);
    play("wait 500\nshot build/tracks/rewards/vip.png");
    EXPECT_TRUE(IsPageOpen<CSignNotifyPage>());
    EXPECT_EQ(GetPublicScript()->ExecuteString("OpenNotifyPage('ember', 180417, 180418, 160019, nil)"), 0);
    play(
        "wait 500\nshot build/tracks/rewards/notice.png\npress signnotifypage.xml 2000\ngone "
        "signnotifypage.xml");
    // Zeros take the place of the two numbers given before, and the notice must open all the same.
    EXPECT_EQ(GetPublicScript()->ExecuteString("OpenNotifyPage('ember', 180417, 0, 0, nil)"), 0);
    EXPECT_TRUE(IsPageOpen<CSignNotifyPage>()) << "it needs no lines";
}

}  // namespace
