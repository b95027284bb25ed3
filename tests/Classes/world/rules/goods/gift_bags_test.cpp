/*
 * Checks how rows of a gift table become pages, chapters and gifts, which of them are listed at a
 * given time, and when a player can take one. The fixture loads the tables into a test world,
 * reads them and sets the clock and the role's level. The tests then move one condition after
 * another, such as a player variable, a map score or the clock, and ask again.
 */
#include "Classes/world/rules/goods/gift_bags.h"

#include "Classes/data/text_tools.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/activities.h"
#include "Classes/world/server_clock.h"
#include "tests/support/test_world.h"

namespace {

// Rows 1 and 2 name the same page, chapter and gift and so make one gift. Row 1 closes at the very
// second to which the fixture sets the clock.
const std::vector<TestWorld::File> kFiles = {
    {"data/giftbaglist.csv",
     table("INDEX,PAGETYPE,CHAPTERTYPE,GIFTINDEX,MAXGETTIME,REQUIREMAXPROGRESS,MINLADDER,NEEDPLAYERLEVEL,"
           "BCHECKROLELEVEL,BCHECKLADDER,BCHECKMAPSCORE,ACTIVITYID,RIGHTTIMEBEGIN,RIGHTTIMEEND,MAPCHECK,"
           "GOODSNAMEANDNUM\n"
           "0,1,1,9,1\n"
           "1,1,1,1,2,0,0,30,1,0,0,0,2026:1:1:0:0:0,2026:12:26:18:0:0,,dew:1@ash\n"
           "2,1,1,1,5,0,0,99,0,0,0,0,2026:1:1:0:0:0,2027:1:1:0:0:0,x:y@1:2:3:4,money:5\n"
           "4,2,4,1,1,5,5,0,0,1,0,0,2026:1:1:0:0:0,2027:1:1:0:0:0\n"
           "5,2,3,1,1,2,0,0,0,0,1,77,2026:1:1:0:0:0,2027:1:1:0:0:0,1:1001:3@1:1002:3\n"
           "6,3,6,1,1,0,0,0,0,0,0,0,2026:1:1:0:0:0,2027:1:1:0:0:0\n"
           "7,3,7,1,1,9,0,0,0,0,0,0,2026:1:1:0:0:0,2027:1:1:0:0:0")},
    {"data/goods.csv", table("name,nameid\ndew,5\nmoney,5")},
};

class GiftBagsTest : public testing::Test {
protected:
    GiftBagsTest()
    {
        initAllGoodsSimpInfo();
        ReadGiftBagData();
        GetServerClock().setCalendar(Time2StandardTime(2026, 12, 26, 18, 0, 0));
        player.SetLevel(30);
    }
    // The activities outlive a test, so a sign that one has set, such as 77, must not reach the
    // next.
    ~GiftBagsTest() override { GetActivities() = {}; }

    void set(const char* name, int value) { player.m_vars.numbers[PlayerVars::hash(name)] = value; }
    // "take", "used", "take used" or "".
    std::string state(int row) const
    {
        const GiftState state = GetGiftState(GiftBagDataMgr::GetInstance()->GetAllGiftList().at(row), player);
        return std::string(state.canTake ? "take" : "") + (state.canTake && state.isUsedUp ? " " : "") +
               (state.isUsedUp ? "used" : "");
    }

    // It stands before the reference below, whose initialiser calls it, as members are built in
    // the order of their declaration.
    TestWorld world{kFiles};
    CPlayer& player = world.player();
};

TEST_F(GiftBagsTest, RowsOfOnePlaceMakeOneGiftAndWhatIsOverLeavesNoEmptyPage)
{
    const GiftBagDataMgr& gifts = *GiftBagDataMgr::GetInstance();
    EXPECT_EQ(gifts.GetAllGiftList().size(), 6u) << "a row 0 is none";
    const GiftBag gift = gifts.GetPageGiftList(false).at(1).chapters.at(1).gifts.at(1);
    // The first row gives the number and the limit of 2, and row 2 adds its 5 money and its map.
    // In the map list x:y is dropped, and 1:2:3:4 gives stage 2.
    EXPECT_EQ(gift.row, 1);
    EXPECT_EQ(gift.mostTimes, 2);
    ASSERT_EQ(gift.goods.size(), 2u);
    EXPECT_EQ(gift.goods[1].count, 5);
    ASSERT_EQ(gift.maps.size(), 1u);
    EXPECT_EQ(gift.maps[0].stage, 2);

    EXPECT_TRUE(gifts.GetPageGiftList(true).contains(1)) << "its last second";
    // Page 2 itself remains, since its chapter 4 needs no activity.
    EXPECT_FALSE(gifts.GetPageGiftList(true).at(2).chapters.contains(3)) << "its activity isn't on";
    GetActivities().m_setActivitySign.insert(77);
    EXPECT_TRUE(gifts.GetPageGiftList(true).at(2).chapters.contains(3));
    GetServerClock().setCalendar(GetServerClock().calendar() + 1);
    EXPECT_FALSE(gifts.GetPageGiftList(true).contains(1));
}

TEST_F(GiftBagsTest, WhatCanBeTakenFollowsTheChapter)
{
    EXPECT_EQ(state(1), "take");
    player.SetLevel(29);
    EXPECT_EQ(state(1), "");
    player.SetLevel(30);
    set("GIFT_1_NUM", 2);
    // The variable is named after the row, and 2 reaches the gift's limit.
    EXPECT_EQ(state(1), "used");

    EXPECT_EQ(state(4), "") << "without a rank";
    // MINLADDER is 5 and a lower rank is better, so 5 still passes and 6 doesn't.
    for (const auto& [rank, expected] : {std::pair(3, "take"), {5, "take"}, {6, ""}}) {
        set("FM_MAX_LADDER", rank);
        EXPECT_EQ(state(4), expected) << rank;
    }

    player.SaveMapScore(1, 1001, 3);
    EXPECT_EQ(state(5), "");
    player.SaveMapScore(1, 1002, 3);
    EXPECT_EQ(state(5), "take");

    EXPECT_EQ(state(6), "") << "without a card";
    set("DW_MONTHCARD", 1);
    const auto now = static_cast<int>(GetServerClock().calendar());
    set("DW_MONTHCARD_LIMITETIME", now + 10 * 86'400);
    EXPECT_EQ(state(6), "take");
    set("DW_GET_MONTHCARD_REWARD", 1);
    EXPECT_EQ(state(6), "take used");
    set("DW_MONTHCARD_LIMITETIME", now + 2 * 86'400);
    EXPECT_EQ(state(6), "used") << "it can be renewed";

    EXPECT_EQ(state(7), "");
    set("evaluategame", 1);
    EXPECT_EQ(state(7), "take") << "whatever its progress";
    set("GIFT_7_NUM", 1);
    EXPECT_EQ(state(7), "used");
}

TEST_F(GiftBagsTest, TheRedDotNeedsOneThatCanBeTaken)
{
    EXPECT_TRUE(HasGiftToTake(player));
    set("GIFT_1_NUM", 2);
    // Gift 1 is used up and the others each lack something, until a rank of 5 opens row 4.
    EXPECT_FALSE(HasGiftToTake(player));
    set("FM_MAX_LADDER", 5);
    EXPECT_TRUE(HasGiftToTake(player));
}

}  // namespace
