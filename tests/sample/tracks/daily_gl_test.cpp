/*
 * Plays days in the sample world through scripted input and checks what they leave on both sides:
 * the client's CPlayer and pages, and the role the test server keeps in realm(). Tests begin with
 * a track that brings the player into the game, go on with short scripts through play, and then
 * compare points, gold, goods and task states. The track has to succeed before GetMainPlayer is
 * used, which is why it is asserted. Changes made on the server need a wait in the script before
 * the client can show them.
 */
#include "Classes/openers/interface.h"
#include "Classes/screens/tasks/bountymissionpage.h"
#include "Classes/screens/tasks/dailyactivitypointpage.h"
#include "Classes/screens/tasks/dailytaskpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/task_rewards.h"
#include "tests/support/played_track.h"

namespace {

class DailyTrack : public PlayedTrack {};

TEST_F(DailyTrack, ADayBringsPointsAGiftAndABounty)
{
    ASSERT_TRUE(playFile("daily.track"));
    const CPlayer& player = *GetMainPlayer();
    EXPECT_EQ(player.GetCurActivityPoint(), 30);
    EXPECT_EQ(player.GetVarInt("FM_ACITVE_REWARD_1"), 1);
    EXPECT_EQ(player.GetGoodsAmountInBags("plum_wine"), 1);
    EXPECT_EQ(player.m_tasks.daily.at(300002).state, taskItem::kHandedIn);
    // The bounty is looked up twice, in the client's copy here and in the server's role on the
    // next line, so the two can't drift apart unnoticed.
    EXPECT_EQ(player.m_tasks.hunt.at(2).state, taskItem::kAccepted);
    EXPECT_EQ(realm().player()->bounties[2].state, taskItem::kAccepted);
    EXPECT_EQ(player.GetGold(), 50'000u - 50);

    // The next day brings the same again; bounties go on.
    play(
        "server set BOSS_FIGHT_CALL_NUM_1 3\nserver set SPRITE_LOTTO_ONE_PRICE 280\n"
        "server set DW_UNION_WEEK_dew 1\nserver later 24\nwait 1500");
    EXPECT_EQ(player.GetCurActivityPoint(), 0);
    EXPECT_EQ(player.GetVarInt("FM_ACITVE_REWARD_1"), 0);
    EXPECT_EQ(player.GetVarInt("BOSS_FIGHT_CALL_NUM_1"), 0);
    EXPECT_EQ(player.GetVarInt("SPRITE_LOTTO_ONE_PRICE"), 0);
    EXPECT_EQ(player.GetVarInt("DW_UNION_WEEK_dew"), 1);
    // The daily task was handed in yesterday and is finished again today, ready for another
    // reward, while the bounty keeps its state.
    EXPECT_EQ(player.m_tasks.daily.at(300002).state, taskItem::kFinished);
    EXPECT_EQ(player.m_tasks.hunt.at(2).state, taskItem::kAccepted);
    // With the 24 hours above this makes 120, five days after the start.
    play("server later 96\nwait 1500");
    EXPECT_EQ(player.GetVarInt("DW_UNION_WEEK_dew"), 0) << "it is Monday";
}

TEST_F(DailyTrack, WhoComesOnALaterDayFindsItNew)
{
    ASSERT_TRUE(playFile("login.track"));
    // The day turns while the player still looks at his roles, so the new day has to be noticed on
    // entering and not by a running game.
    play(
        "until selectrolepage.xml\nserver later 24\nwait 1500\npress selectrolepage.xml 2001\narrive\n"
        "wait 1500");
    EXPECT_EQ(GetMainPlayer()->GetVarInt("SIGN_DAY"), 0);
    EXPECT_EQ(realm().player()->mails.back().title, "千杀之夜");
}

TEST_F(DailyTrack, AFerrymanWhoHasBeenHelpedTakesHerAcrossAtOnce)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("server scene 2000\narrive\nwait 500");
    GetMainPlayer()->AutoGotoNpc("ferry_boatman");
    // The first visit opens a talk that must be answered. The second, below, presses nothing and
    // still has to end in scene 1000.
    play("until npctalkboxpage.xml\npress npctalkboxpage.xml 1000\ngone npctalkboxpage.xml");
    SendNotifyToServer("help", "ferry_boatman");
    play("wait 500");
    GetMainPlayer()->AutoGotoNpc("ferry_boatman");
    play("arrive");
    EXPECT_EQ(GetCurrentSceneID(), 1000);
}

TEST_F(DailyTrack, ABountyPaysWhatTheBoardHasTold)
{
    ASSERT_TRUE(playFile("veteran.track"));
    CPlayer& player = *GetMainPlayer();
    // A reference into the server's own role: setting the state here finishes the bounty without a
    // hunt, and the client has no part in it.
    host::Role::Errand& bounty = realm().player()->bounties[3];
    ASSERT_EQ(bounty.stars, 4);
    bounty.state = taskItem::kFinished;
    // Money and molijinghua are counters of the player, not goods in a bag, so they need their own
    // getters. Any other key is counted in the bags.
    const auto amountOf = [&](const std::string& key) {
        return key == "money"         ? static_cast<int>(player.GetMoney())
               : key == "molijinghua" ? static_cast<int>(player.GetCritters())
                                      : player.GetGoodsAmountInBags(key);
    };
    std::map<std::string, int> promised;
    // Amounts are taken before the reward is asked for: with 7 pieces in the bag and 2 promised, 9
    // are expected afterwards. A key listed twice would overwrite its first entry, and the size
    // check below would then miss one of the four.
    for (const Goods& goods : ListBountyGoods(bounty.id, bounty.stars))
        promised[goods.key] = amountOf(goods.key) + goods.count;
    ASSERT_EQ(promised.size(), 4u);
    player.ExcuteScriptFunction("s_shelloutquest", bounty.id);
    play("wait 300");
    for (const auto& [key, amount] : promised)
        EXPECT_EQ(amountOf(key), amount) << key;
}

TEST_F(DailyTrack, WhoHasHadTheFreeBountiesHearsThePriceOfTheNextOne)
{
    ASSERT_TRUE(playFile("veteran.track"));
    const CPlayer& player = *GetMainPlayer();
    GetPage<CBountyMissionPage>()->Open(false);
    // The press brings up a question instead of a bounty, and as long as it stands the gold must
    // be untouched.
    play(
        "server set HUNAT_TASK_COUNT 5\nwait 300\npress bountymissionpage.xml 4002\nuntil msgboxpage.xml\n"
        "wait 300\nshot build/tracks/daily/price.png");
    EXPECT_EQ(player.GetGold(), 50'000u);
    // Agreeing pays the 20 gold; the bounty itself is taken by the second press on 4002.
    play(
        "press msgboxpage.xml 1002\ngone msgboxpage.xml\nwait 300\nshot build/tracks/daily/paid.png\n"
        "press bountymissionpage.xml 4002\nwait 300");
    EXPECT_EQ(player.GetGold(), 50'000u - 20);
    EXPECT_EQ(player.m_tasks.hunt.at(0).state, taskItem::kAccepted);
}

TEST_F(DailyTrack, TheDaysTasksAreListedWithWhatTheyBring)
{
    ASSERT_TRUE(playFile("veteran.track"));
    CDailyTaskPage& page = *GetPage<CDailyTaskPage>();
    page.Open(false);
    play("wait 300\nshot build/tracks/daily/plain_day.png");
    const RECTF button = page.GetCurCanFinishTaskRectf();
    EXPECT_EQ(button.Width(), 150);
    // The task that can be finished now is 300002, so both ways of asking must give the same
    // rectangle. A task that isn't listed gives an empty one.
    EXPECT_EQ(button, page.GetTaskRenderRect(300002));
    EXPECT_EQ(page.GetTaskRenderRect(1), RECTF());
}

TEST_F(DailyTrack, AGiftForPointsWaitsAsSoonAsTheyAreReached)
{
    ASSERT_TRUE(playFile("veteran.track"));
    GetMainPlayer()->ClearDailyTask();
    const auto isAnyWaiting = [] { return GetPage<CDailyActivityPointPage>()->GetIsHavaTaskCanShellout(); };
    // Everything but the points is settled here. Between the two checks just FM_ACTIVE_POINT
    // changes, from 0 to 1000, so the different answer is due to the points alone.
    play(
        "server set DW_GET_MONTHCARD_REWARD 1\nserver set VIT_TAKE_FALGE_1 1\n"
        "server set VIT_TAKE_FALGE_2 1\nserver set FM_ACTIVE_POINT 0\nwait 200");
    EXPECT_FALSE(isAnyWaiting());
    play("server set FM_ACTIVE_POINT 1000\nwait 200");
    EXPECT_TRUE(isAnyWaiting());
}

}  // namespace
