/*
 * Checks the list of tasks a player sees, with their titles, goals and progress, and the rewards
 * shown for each. ListTasks gathers the main task, the circle tasks, the union task and the hunts
 * from the player, and looks each up in task.csv. Hunts and union tasks take part of their rewards
 * from tables of their own, and the money of a hunt is worked out by a Lua function. The tests
 * fill in the player's tasks by hand and compare whole lines of text.
 */
#include "Classes/world/rules/tasks/task_list.h"

#include "Classes/world/player/player.h"
#include "Classes/world/rules/goods/goods_info.h"
#include "Classes/world/rules/tasks/task_chains.h"
#include "tests/support/test_world.h"

using enum taskItem::State;

namespace {

const std::vector<TestWorld::File> kFiles = {
    {"data/task.csv",
     table("ID,TTYPE,TLEVEL,NEXTTASKID,TASKALLTIME,ADDORDER,ISLIBAOTASK,COMPELETENEEDGOLD,TNAME,TDESTDESC,"
           "TAYMONEY,TSUBMONEY,TSUBSPRITE,TASKTYPENUM,REWARDGOODS,REWARDGOODS_OCC\n"
           "1,1,1,2,1,0,0,0,1,2,50,0,0,0,dew:2:1:60:29@ash:1:0:60:1@short:1,2:cap:1:1:60:4@1:hat:1:1:60:5\n"
           "2,1,30,0,3,9,0,0,1,2\n"
           "10,2,1,0,4,5,0,0,3,2\n"
           "11,2,1,0,4,1,0,0,3,2\n"
           "12,2,1,0,1,7,1,80,3,2\n"
           "20,3,1,0,1,3,0,0,3,4,999,1,1,10000,dew:1:1:60:29\n"
           "30,4,1,0,1\n"
           "40,6,1,0,6,2,0,0,3,2,0,0,0,0,dew:9:1:60:29\n"
           "50,2,1,0,1,5,0,0,99,2")},
    {"data/goods.csv", table("name,nameid,pinzhi\ndew,5,1\nmoney,5,0\njinglingkouliang2,5,2")},
    {"data/huntertaskaddon.csv", table("STAR,money,jinglingkouliang,reward\n4,1.5,2.6,dew:3@dew:0")},
    {"data/unioncircletask.csv", table("ID,REWARD\n3,money:100:1:60:48")},
    {TestWorld::kTexts,
     "1,Lamp\n2,Light it\n3,Owl\n4,%d of %d\n5,Dew\n10164,Main %s\n10165,Side %s\n10167,Nameless\n11003,Gift "
     "%s\n11100,Hunt %s\n11700,Union %s\n30709,Level %d\n31425,Rise to level %d\n"},
    {"public_lua/publicfunction.lua",
     "function hunttask_getmoneynum(level, addon, share) return level * addon * share / 10000 end"},
};

class TaskListTest : public testing::Test {
protected:
    // Level 20 is below the 30 that task 2 asks for, and the expected amounts of money are worked
    // out from it too. The body runs when the members, and so the tables, are already in place.
    TaskListTest()
    {
        player.GetPlayerProperty()->m_nOcc = 1;
        player.SetLevel(20);
        initAllGoodsSimpInfo();
    }

    // Circle tasks are kept by id, apart from the main task, the union task and the hunts, so one
    // id can be held in several places.
    void hold(int id, int state, int progress = 0)
    {
        player.m_tasks.circle[id] = {.id = id, .progress = progress, .state = state};
    }
    // "state:title goal progress/total" of each.
    std::vector<std::string> listed() const
    {
        std::vector<std::string> lines;
        for (const ListedTask& task : ListTasks(player))
            lines.push_back(std::to_string(task.state) + ":" + task.title + ", " + task.goal + " " +
                            std::to_string(task.progress) + "/" + std::to_string(task.total));
        return lines;
    }

    TestWorld world{kFiles};
    CPlayer& player = world.player();
};

using Lines = std::vector<std::string>;

TEST_F(TaskListTest, TheMainTaskGivesWayToTheNextWhichMayNeedAHigherLevel)
{
    // A player without tasks gets an empty list.
    EXPECT_EQ(listed(), Lines{});
    taskItem& main = player.m_tasks.main;
    main = {.id = 1, .progress = 1, .state = kFinished};
    EXPECT_EQ(listed(), Lines{"2:Main Lamp, Light it 1/1"});
    // Task 1 names 2 as its NEXTTASKID, so the list goes over to row 2. While the player is below
    // its level, the goal is that level and the progress is 0/1.
    main.state = kHandedIn;
    EXPECT_EQ(listed(), Lines{"3:Main Lamp, Level 30 0/1"});
    // Having a task of TTYPE 4 in hand changes the wording of the main task's goal, from text
    // 30709 to 31425.
    hold(30, kAccepted);
    EXPECT_EQ(listed(), Lines{"3:Main Lamp, Rise to level 30 0/1"}) << "a task of another type isn't listed";
    // Now the level is enough, and the goal and the total of 3 come from row 2 itself.
    player.SetLevel(30);
    EXPECT_EQ(listed(), Lines{"3:Main Lamp, Light it 0/3"});
}

TEST_F(TaskListTest, FinishedOnesComeFirstThenTheTablesOrder)
{
    player.m_tasks.main = {.id = 10, .progress = 2, .state = kAccepted};
    // The main task's entry wins: id 10 is listed once, under way with 2/4, not finished with 4/4.
    hold(10, kFinished, 4);  // the same task twice
    hold(11, kAccepted, 3);
    hold(12, kUnavailable);
    hold(50, kFinished, 1);
    player.m_tasks.unionTask = {.id = 40, .progress = 1, .state = kFinished, .maxProgress = 5};
    player.m_tasks.hunt[0] = {.id = 20, .progress = 1, .state = kAccepted, .star = 4, .maxProgress = 7};
    // This hunt, in state 5, doesn't appear in the list.
    player.m_tasks.hunt[1] = {.id = 11, .state = 5};
    // The finished 40 and 50 come first, then 11, 20, 10 and 12 by their ADDORDER of 1, 3, 5 and
    // 7. The hunt takes its total of 7 from maxProgress, not from the 1 in its row. Task 50 has no
    // text for its name, and then its goal reads Nameless as well, although text 2 exists.
    EXPECT_EQ(listed(),
              (Lines{"2:Union Owl, Light it 5/6", "2:Side Nameless, Nameless 1/1", "1:Side Owl, Light it 3/4",
                     "1:Hunt Owl, %d of %d 1/7", "1:Side Owl, Light it 2/4", "1:Gift Owl, Light it 1/1"}));
    // 80 is the COMPELETENEEDGOLD of the gift, task 12. Having it makes the gift finished, so it
    // moves up behind the other two.
    player.SetGold(80);
    EXPECT_EQ(listed()[2], "2:Gift Owl, Light it 1/1");
}

TEST_F(TaskListTest, RewardsAreThoseOfTheOccupationAndOfTheStars)
{
    const auto goodsOf = [](const TaskRewards& rewards) {
        std::string text;
        for (const Goods& goods : rewards.goods)
            text += goods.GetName() + std::to_string(goods.count) + " " + std::to_string(goods.icon) + ";";
        return text;
    };
    EXPECT_EQ(GetTaskRewards(1).money, 50);
    // ash has quality 0, short has too few fields, and cap is for occupation 2. hat has no row in
    // goods.csv, so its name is empty and only its count and icon are printed.
    EXPECT_EQ(goodsOf(GetTaskRewards(1)), "Dew2 29;1 5;") << "those without quality or fields are left out";

    player.m_tasks.hunt[0] = {.id = 20, .state = kAccepted, .star = 4};
    player.m_tasks.unionTask = {.id = 40, .state = kAccepted};
    // Selects row 3 of unioncircletask.csv, whose reward is shown in place of the 9 dew in the
    // task's own row.
    player.SaveVarInt("UNIONCRICLE_TIME", 3);
    const auto tasks = ListTasks(player);
    // Both tasks are under way, so the union's ADDORDER of 2 puts it before the hunt's 3. The size
    // is asserted because the lines below index into the list.
    ASSERT_EQ(tasks.size(), 2u);
    // 100 + 300 * (20 - 1) = 5800.
    EXPECT_EQ(goodsOf(tasks[0].rewards), "Dew5800 48;") << "money grows by 300 a level";
    // 20 * 1.5 * 10000 / 10000 = 30, from the level, the addon for four stars and TASKTYPENUM. The
    // 999 in TAYMONEY isn't used for a hunt.
    EXPECT_EQ(tasks[1].rewards.money, 30);
    EXPECT_STREQ(tasks[1].rewards.food.key, "jinglingkouliang2");
    EXPECT_EQ(tasks[1].rewards.food.count, 3) << "2.6 times 5, in fifths";
    // The row's own goods come first, then those for the stars; dew:0 is left out for its count.
    EXPECT_EQ(goodsOf(tasks[1].rewards), "Dew1 29;Dew3 0;");
}

}  // namespace
