/*
 * Checks the rules of the ladder and the arena: the fights left and their price, the news of a
 * fight, the tiers of rewards, and what a winner is told about his standing. The tests set the
 * player's variables or the arena's record and compare what the rules make of them and of small
 * tables.
 */
#include "Classes/world/rules/modes/ladder.h"

#include <gmock/gmock.h>

#include <climits>

#include "Classes/world/player/player.h"
#include "Classes/world/rules/modes/arena_rewards.h"
#include "tests/support/test_world.h"

using testing::EndsWith;

namespace {

TEST(Ladder, FightsAreFreeThenBoughtAtARisingPrice)
{
    TestWorld world(
        {{"data/viplist.csv", table("LEVEL,LADDERFREE,LADDERPAY,LADDERPRICE,LADDERADDPRICE\n0,3,5,20,10")}});
    CPlayer& player = world.player();
    // While a free fight remains, only the free ones count: 3 - 2 = 1, whatever was bought. After
    // that it is 3 + 2 - 3 = 2. The price is 20 plus 10 for each purchase made, so two make it 40.
    // With INT_MAX purchases it needs 64 bits, and the numbers left stop at 0.
    const struct {
        int used, bought, purchases;
        int left;
        bool isAnyFree;
        int purchasesLeft;
        int64_t price;
    } kCases[] = {{2, 9, 0, 1, true, 5, 20},
                  {3, 2, 2, 2, false, 3, 40},
                  {5, 2, 5, 0, false, 0, 70},
                  {INT_MAX, 0, INT_MAX, 0, false, 0, 20 + 10 * int64_t{INT_MAX}}};
    for (const auto& each : kCases) {
        player.SaveVarInt("FM_LADDER_COUNT", each.used);
        player.SaveVarInt("FM_LADDER_PAY_COUNT", each.bought);
        player.SaveVarInt("FM_PAY_COUNT", each.purchases);
        const LadderFights fights = CountLadderFights(player);
        EXPECT_EQ(fights.left, each.left) << each.used;
        EXPECT_EQ(fights.isAnyFree, each.isAnyFree) << each.used;
        EXPECT_EQ(fights.purchasesLeft, each.purchasesLeft) << each.used;
        EXPECT_EQ(fights.price, each.price) << each.used;
    }
}

TEST(Ladder, NewsDependOnWhoRose)
{
    TestWorld world({{TestWorld::kTexts,
                      "30816,beat %s\n30817,rose over %s to %d\n30818,lost to %s\n30819,fell by %s to %d\n"
                      "30820,held %s\n30821,beaten by %s\n31341,first lost to %s %s\n31320,--\n"}});
    CPlayer& player = world.player();
    const struct {
        bool isRanked, isChallenger, hasWon;
        int before, rank;
        const char* text;
    } kCases[] = {
        {true, true, true, 5, 3, " rose over Li to 3"},
        {true, true, true, 3, 3, " beat Li"},
        {false, true, true, 3, 3, " rose over Li to 3"},
        {true, true, false, 3, 3, " lost to Li"},
        {false, true, false, 3, 3, " first lost to Li --"},
        {true, false, true, 3, 5, " beaten by Li"},
        {true, false, false, 3, 3, " held Li"},
        {true, false, false, 3, 5, " fell by Li to 5"},
    };
    for (const auto& each : kCases) {
        player.SaveVarInt("LADDER_FIGHT_WINONETIME", each.isRanked);
        // Only the end is compared: a time of 300 seconds gives the minute 05, and the hour before
        // it is left open.
        EXPECT_THAT(DescribeLadderNews({.isChallenger = each.isChallenger,
                                        .hasChallengerWon = each.hasWon,
                                        .rankBefore = each.before,
                                        .rank = each.rank,
                                        .other = "Li",
                                        .time = 300},
                                       player),
                    EndsWith(std::string(":05") + each.text));
    }
}

TEST(Ladder, RanksThatBringTheSameAreOneTier)
{
    // Rows 2 and 10 bring the same once b:0 is dropped, as a count of 0 is no reward, so they
    // merge into one tier.
    TestWorld world(
        {{"data/goods.csv", table("ID,index\na,1\nb,2")},
         {"data/ladderreward.csv", table("ID,Reward,NameID,BeginPaiMing,EndPaiMing\n1,a:3@b,7,1,1\n"
                                         "2,a:2@b:0,8,2,10\n10,a:2@b:0,9,,\n1001,a:1,6,,")}});
    const std::vector<RewardGroup> tiers = GetLadderTiers();
    ASSERT_EQ(tiers.size(), 3u);
    // The merged tier has the ID and the name of its last row.
    EXPECT_EQ(tiers[1].id, 10);
    EXPECT_EQ(tiers[1].name, 9);
    EXPECT_EQ(tiers[1].goods.size(), 1u);
    EXPECT_EQ(GetLadderTier(1), 1);
    EXPECT_EQ(GetLadderTier(9), 2);
    EXPECT_EQ(GetLadderTier(500), 2) << "the last one that is bounded";
    // It comes from row 1001, which gives one a.
    EXPECT_EQ(GetLadderReward(5000).front().count, 1);
    EXPECT_TRUE(GetLadderReward(0).empty());
}

TEST(Arena, AWinnerHearsHowFarHeHasToGo)
{
    TestWorld world({{"data/advance.csv", table("ID,advancepoint\n1,100\n2,200")},
                     {TestWorld::kTexts,
                      "10860,%d to the grade\n10861,%d to the top\n10862,%d into the list\n10863,first\n"}});
    CPlayer& player = world.player();
    // The last place in the list is held at grade 2 with 30 points and the first at grade 3 with
    // none.
    player.SaveVarInt("fx_offline_arena_last_dan", 2);
    player.SaveVarInt("fx_offline_arena_last_point", 30);
    player.SaveVarInt("fx_offline_arena_first_dan", 3);
    const struct {
        int grade, points, rank;
        // In these distances a grade is worth 120 points. From grade 1 with 110 points it is 120 +
        // 30 - 110 = 40 to the last place and 240 - 110 = 130 to the first. A rank of 0 or above
        // 100 counts as outside the list, unless the points already pass the last place, as with
        // 100 at grade 2. Below the 100 of his grade a player hears of that first: 100 - 40 = 60.
        const char* text;
    } kCases[] = {{1, 40, 0, "60 to the grade"},
                  {1, 110, 0, "40 into the list"},
                  {1, 110, 101, "40 into the list"},
                  {1, 110, 100, "130 to the top"},
                  {2, 100, 0, "20 to the top"},
                  {2, 100, 1, "first"},
                  {3, 0, 7, "first"}};
    for (const auto& each : kCases) {
        player.m_arena.fightLev = each.grade;
        player.m_arena.point = each.points;
        player.m_arena.rank = each.rank;
        EXPECT_EQ(DescribeStanding(player), each.text);
    }
}

}  // namespace
