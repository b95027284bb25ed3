/*
 * Checks the two lists of daily tasks: ListDailyTasks, the plain one, and ListActivityTasks, the
 * one beside the points. Both join task.csv with the tasks the player holds, his saved variables
 * and the server clock. Stamina depends on the hour, the month card on its time limit, and the
 * other rows on the states set with hold(). Each test gets a new fixture, and within a test later
 * settings add to the earlier ones. In the expected values, 1 is a task under way, 2 one that can
 * be collected and 4 one already collected.
 */
#include "Classes/world/rules/tasks/daily_tasks.h"

#include <ctime>

#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/server_clock.h"
#include "tests/support/test_world.h"

namespace {

const std::vector<TestWorld::File> kFiles = {
    {"data/task.csv", table("ID,TTYPE,TASKALLTIME,ADDORDER,TNAME,TDESTDESC,ISDELETE,COMPAREAANDSHOWORDER\n"
                            "1,4,3,5,1,2,0,1-2-3@1:2:3\n"
                            "2,4,3,5,1,2,0,1-2-3@1:2:3\n"
                            "3,4,3,5,1,2,0,1-2-3@1:2:3\n"
                            "7,4,1,1,1,2,0\n"
                            "8,4,1,5,99,2,0\n"
                            "9,4,1,5,1,2,1\n"
                            "300017,4,1,6,1,2,0\n"
                            "300018,4,1,7,1,2,0\n"
                            "300019,4,1,8,1,2,0\n"
                            "300040,4,1,9,1,2,0")},
    {TestWorld::kTexts,
     "1,Lamp\n2,Light it\n10167,Nameless\n30672,No card\n30673,%d days\n30674,Only %d days\n"},
};

class DailyTasksTest : public testing::Test {
protected:
    using List = std::vector<DailyTask>(const CPlayer&);

    // At 11 neither stamina is open, so tests that don't care about the hour see a steady 9 for
    // both.
    DailyTasksTest() { setHour(11); }

    // In the device's time zone, as the player sees it.
    static void setHour(int hour)
    {
        // The fields not set stay 0. A tm_isdst of -1 lets mktime find out about summer time
        // itself, so that the hour is right in whatever zone the test runs.
        tm day{};
        day.tm_year = 126;
        day.tm_mday = 26;
        day.tm_hour = hour;
        day.tm_isdst = -1;
        GetServerClock().setCalendar(static_cast<uint32_t>(mktime(&day)));
    }
    // The default progress of 3 reaches the TASKALLTIME of tasks 1 to 3. Holding an id again
    // replaces its earlier entry.
    void hold(int id, int state, int progress = 3)
    {
        player.m_tasks.daily[id] = {.id = id, .progress = progress, .state = state};
    }
    // Writes under the hashed name, straight into the player's numbers.
    void set(const char* name, int value) { player.m_vars.numbers[PlayerVars::hash(name)] = value; }
    // "id:state" of each.
    std::string listed(List list) const
    {
        std::string text;
        for (const DailyTask& task : list(player))
            text += (text.empty() ? "" : " ") + std::to_string(task.id) + ":" + std::to_string(task.state);
        return text;
    }

    // Declared before player, which refers into it; members are built in this order.
    TestWorld world{kFiles};
    CPlayer& player = world.player();
};

TEST_F(DailyTasksTest, StaminaWaitsAtNoonAndInTheEvening)
{
    // Noon is open from 12 up to 16 and the evening from 18 up to 22, so 15 and 21 still count
    // while 16 and 22 don't. The plain list has one row for both times, under the id of noon.
    constexpr struct {
        int hour;
        int plain;  // of the one row of the plain list
        int noon;   // of the two rows beside the points
        int evening;
    } kHours[] = {{0, 9, 9, 9},  {11, 9, 9, 9}, {12, 2, 2, 9}, {15, 2, 2, 9}, {16, 9, 9, 9},
                  {17, 9, 9, 9}, {18, 2, 9, 2}, {21, 2, 9, 2}, {22, 9, 9, 9}};
    const auto stateOf = [&](List list, int id) {
        for (const DailyTask& task : list(player))
            if (task.id == id)
                return task.state;
        // No expected state is 0, so a row missing from the list fails the test.
        return 0;
    };
    for (const auto& [hour, plain, noon, evening] : kHours) {
        SCOPED_TRACE(hour);
        setHour(hour);
        EXPECT_EQ(stateOf(ListDailyTasks, DailyTask::kNoonStamina), plain);
        EXPECT_EQ(stateOf(ListActivityTasks, DailyTask::kNoonStamina), noon);
        EXPECT_EQ(stateOf(ListActivityTasks, DailyTask::kEveningStamina), evening);
    }
    // At 18 it is the evening's stamina that has been taken, and the plain list shows this in its
    // single row.
    setHour(18);
    set("VIT_TAKE_FALGE_2", 1);
    EXPECT_EQ(stateOf(ListDailyTasks, DailyTask::kNoonStamina), 4);
    EXPECT_EQ(stateOf(ListActivityTasks, DailyTask::kEveningStamina), 4);
}

TEST_F(DailyTasksTest, TheMonthCardTellsItsDays)
{
    // Joins the texts of all rows with this id, so a second row would show up as well.
    const auto card = [&] {
        std::string text;
        for (const DailyTask& task : ListDailyTasks(player))
            if (task.id == DailyTask::kMonthCard)
                text += std::to_string(task.state) + " " + task.goal;
        return text;
    };
    const auto now = static_cast<int>(GetServerClock().calendar());
    EXPECT_EQ(card(), "7 No card");
    set("DW_MONTHCARD", 1);
    set("DW_MONTHCARD_LIMITETIME", now + 86'400 * 4);
    EXPECT_EQ(card(), "2 4 days");
    set("DW_GET_MONTHCARD_REWARD", 1);
    EXPECT_EQ(card(), "4 4 days");
    set("DW_MONTHCARD_LIMITETIME", now + 86'400 * 4 - 1);
    // One second less than four days counts as 3, since part of a day is dropped. Under four days
    // the state is 8, even though today's reward has been taken.
    EXPECT_EQ(card(), "8 Only 3 days");
    set("DW_MONTHCARD_LIMITETIME", now - 10);
    // The count of days doesn't fall below 1.
    EXPECT_EQ(card(), "8 Only 1 days") << "it has run out, and the server hasn't said so yet";
}

TEST_F(DailyTasksTest, WhatCanBeCollectedComesFirst)
{
    hold(8, 1, 0);
    hold(7, 1, 0);
    hold(9, 2);
    hold(3, 4);
    // 9 leads because it can be collected, although 7 has the lower ADDORDER; the rest follow that
    // column. 9 is listed here in spite of its ISDELETE.
    EXPECT_EQ(listed(ListDailyTasks), "9:2 7:1 8:1 300017:7 300018:9");
    // Task 8 names text 99, which doesn't exist, so text 10167 steps in.
    EXPECT_EQ(ListDailyTasks(player)[2].name, "Nameless");
    EXPECT_EQ(listed(ListActivityTasks), "7:1 8:1 300017:7 300018:9 300040:9 3:4")
        << "a withdrawn one isn't listed there";
    set("DW_MONTHCARD", 1);
    set("DW_MONTHCARD_LIMITETIME", static_cast<int>(GetServerClock().calendar()) + 86'400 * 9);
    set("DW_GET_MONTHCARD_REWARD", 1);
    EXPECT_EQ(listed(ListDailyTasks), "9:2 7:1 8:1 300017:4 300018:9") << "by their order alone";
    // Here collected tasks go to the end, so the card moves behind task 3, again by ADDORDER: 5,
    // then 6.
    EXPECT_EQ(listed(ListActivityTasks), "7:1 8:1 300018:9 300040:9 3:4 300017:4");
}

TEST_F(DailyTasksTest, OfTasksThatFollowEachOtherOneIsShown)
{
    // The first task of the chain that isn't yet collected is shown, or the last when all are. In
    // {1, 2, 1} task 2 could be collected but has to wait for task 1.
    constexpr struct {
        int states[3];
        const char* shown;
    } kCases[] = {
        {{1, 1, 1}, "1:1"}, {{2, 1, 1}, "1:2"}, {{4, 1, 1}, "2:1"}, {{4, 2, 1}, "2:2"},
        {{4, 4, 2}, "3:2"}, {{4, 4, 4}, "3:4"}, {{1, 2, 1}, "1:1"},
    };
    for (const auto& [states, shown] : kCases) {
        SCOPED_TRACE(shown);
        for (int i = 0; i < 3; ++i)
            hold(i + 1, states[i]);
        std::string own;
        for (const DailyTask& task : ListActivityTasks(player))
            if (task.id <= 3)
                own += (own.empty() ? "" : " ") + std::to_string(task.id) + ":" + std::to_string(task.state);
        EXPECT_EQ(own, shown);
    }
    // With 2 of 3 done, a state of 2 from the server is shown as 1.
    hold(1, 2, 2);
    EXPECT_TRUE(listed(ListActivityTasks).starts_with("1:1")) << "its goal isn't reached";
}

}  // namespace
