/*
 * Checks how salary tasks are sorted and which of them are shown. SortSalaryTasks works in place,
 * taking the order from task.csv, and keeps hidden tasks in the list with isShown off.
 */
#include "Classes/world/rules/tasks/salary.h"

#include <gmock/gmock.h>

#include "tests/support/test_world.h"

using testing::ElementsAre;

namespace {

std::vector<std::pair<int, bool>> sorted(std::vector<SalaryTask> tasks)
{
    SortSalaryTasks(tasks);
    std::vector<std::pair<int, bool>> result;
    for (const SalaryTask& task : tasks)
        result.emplace_back(task.id, task.isShown);
    return result;
}

TEST(SalaryTasks, ShowWhatCanBeClaimedFirstAndOneOfThoseThatFollowEachOther)
{
    // Tasks 4 and 5 form a chain through COMPAREAANDSHOWORDER, where 5 comes first with 1.
    TestWorld world(
        {{"data/task.csv", table("ID,ADDORDER,COMPAREAANDSHOWORDER\n1,1,0\n2,2,0\n3,3,0\n4,0,2\n5,0,1")}});
    // State 2 goes first and 4 last, whatever ADDORDER says.
    EXPECT_THAT(sorted({{.id = 1, .state = 4}, {.id = 2, .state = 1}, {.id = 3, .state = 2}}),
                ElementsAre(std::pair(3, true), std::pair(2, true), std::pair(1, true)));
    EXPECT_THAT(
        sorted({{.id = 1, .state = 4}, {.id = 2, .state = 1}, {.id = 4, .state = 1}, {.id = 5, .state = 2}}),
        ElementsAre(std::pair(5, true), std::pair(4, false), std::pair(2, true), std::pair(1, true)));
    // One alone is shown as the server has sent it.
    EXPECT_THAT(sorted({{.id = 4, .state = 1, .order = 7}}), ElementsAre(std::pair(4, true)));
}

}  // namespace
