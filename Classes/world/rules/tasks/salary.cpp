/*
 * Builds the commodities of the salary from its table and puts its tasks in order by the task
 * table. SortSalaryTasks works in place and goes by the states, so these must be filled in before
 * it runs. Without a table or the script the lists come back empty or as they were.
 */
#include "Classes/world/rules/tasks/salary.h"

#include <algorithm>
#include <tuple>

#include "Classes/data/data_tables.h"
#include "Classes/lua/lua_script.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player_records.h"
#include "ga/language/language.h"

std::vector<Commodity> ListCommodities()
{
    std::vector<Commodity> commodities;
    CToLuaScript* script = GetPublicScript();
    const zConfigTable* table = GetSalaryTable();
    if (!script || !table)
        return commodities;
    // The smaller count wins, so that no id runs past the table's rows; ids start at 1.
    const int count = std::min(script->call("GetCommodityMaxNum"), table->rowcount());
    for (int id = 1; id <= count; ++id)
        commodities.push_back(GetCommodity(id));
    return commodities;
}

Commodity GetCommodity(int id)
{
    const zConfigTable* table = GetSalaryTable();
    if (!table)
        return {.id = id};
    return {.id = id,
            .type = table->cellToInt32(id, "type"),
            .price = table->cellToUInt32(id, "salary"),
            .imageSet = table->cellToUInt32(id, "imageSet"),
            .icon = table->cellToUInt32(id, "imageID"),
            .name = ga::language::GetStringByID(table->cellToInt32(id, "nameID")),
            .isFeatured = table->cellToInt32(id, "isShow") > 0};
}

void SortSalaryTasks(std::vector<SalaryTask>& tasks)
{
    const zConfigTable* table = GetTaskTable();
    if (tasks.size() < 2 || !table)
        return;
    // An id that isn't in the list counts as handed in, so a task whose forerunner is absent stays
    // shown.
    const auto isUnfinished = [&](int id) {
        return std::ranges::any_of(tasks, [=](const SalaryTask& task) {
            return task.id == id && task.state != taskItem::kHandedIn;
        });
    };
    for (SalaryTask& task : tasks) {
        const int previous = table->cellToInt32(task.id, "COMPAREAANDSHOWORDER");
        if (previous > 0 && isUnfinished(previous))
            task.isShown = false;
        task.order = table->cellToInt32(task.id, "ADDORDER");
    }
    std::ranges::stable_sort(tasks, {}, [](const SalaryTask& task) {
        // false sorts before true: a finished task gives (false, false, order), a running one
        // (false, true, order), one handed in (true, true, order).
        return std::tuple(task.state == taskItem::kHandedIn, task.state != taskItem::kFinished, task.order);
    });
}

bool Salary::HasTaskToClaim() const
{
    return std::ranges::count(tasks, int{taskItem::kFinished}, &SalaryTask::state) > 0;
}

Salary::Stock Salary::StockOf(int commodity) const
{
    const auto found = stock.find(commodity);
    // A commodity without an entry reads as 0 exchanged and 0 left.
    return found == stock.end() ? Stock() : found->second;
}

Salary& GetSalary()
{
    static Salary salary;
    return salary;
}
