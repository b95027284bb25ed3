/*
 * Works out what a task pays, from fixed columns of the task table and, for bounties, from scripts
 * and a table of additions by stars. GetTaskRewards covers the fixed part, GetBountyRewards the
 * part that depends on stars and level, and ListBountyGoods turns the latter into a flat list.
 * They share reckon() for amounts that scripts decide and addedGoods() for the extras. Both
 * helpers use the table of additions unchecked, so their callers test it first.
 */
#include "Classes/world/rules/tasks/task_rewards.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "Classes/data/data_tables.h"
#include "Classes/lua/lua_script.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/task_chains.h"
#include "ga/math/saturate.h"

namespace {

constexpr int kMoneyPerLevel = 300;
// No item has room in a text of this length.
constexpr size_t kTooShort = 8;
constexpr size_t kTooShortByOccupation = 10;

// Better food counts for more.
struct Food {
    int fromStars;
    const char* key;
    int worth;
};
// From the most stars down, because the search takes the first that fits: 4 stars miss the 5 and
// get the food from 3.
constexpr Food kFoods[] = {
    {5, "jinglingkouliang3", 25},
    {3, "jinglingkouliang2", 5},
    {0, "jinglingkouliang1", 1},
};

Goods foodOf(int stars, double amount)
{
    const Food* food =
        std::ranges::find_if(kFoods, [&](const Food& kind) { return stars >= kind.fromStars; });
    // Stars below 0 fit no entry and get the plainest food.
    if (food == std::end(kFoods))
        food = std::end(kFoods) - 1;
    // The amount loses its fraction before the division, and the count is rounded up after it.
    // With 5 stars 60.7 becomes 60, then 60 / 25 = 2.4, so 3 pieces. An amount of 0.9 becomes 0
    // and gives empty Goods.
    const double count = std::ceil(std::trunc(amount) / food->worth);
    return count > 0 ? Goods(food->key, ga::math::saturate<int>(count)) : Goods();
}

// What a script reckons by level, stars and the task's share; 0 unless the task wants it.
int reckon(TaskRow task, int level, int stars, const char* wanted, const char* function, const char* addon)
{
    CToLuaScript* script = GetPublicScript();
    if (!script || task.number(wanted) != 1)
        return 0;
    const float value = GetHuntertaskaddonTable()->cellToFloat(stars, addon);
    // A script's negative answer counts as nothing.
    return std::max(script->call(function, level, value, task.number("TASKTYPENUM")), 0);
}

std::vector<Goods> addedGoods(int stars)
{
    std::vector<Goods> goods = ParseGoods(GetHuntertaskaddonTable()->cell(stars, "reward"));
    std::erase_if(goods, [](const Goods& entry) { return entry.count <= 0; });
    return goods;
}

int foodFactor(int level)
{
    // Each bound belongs to the upper step: level 29 gives 5, level 30 gives 8, level 50 gives 14.
    return level < 30 ? 5 : level < 40 ? 8 : level < 50 ? 11 : 14;
}

}  // namespace

std::vector<Goods> ParseRewards(std::string_view cell, bool growsMoney)
{
    if (cell.size() <= kTooShort)
        return {};
    std::vector<Goods> rewards = ParseGoods(cell, kTaskRewards);
    if (const CPlayer* player = GetMainPlayer(); player && growsMoney) {
        for (Goods& goods : rewards) {
            // A count of 100 at level 10 becomes 100 + 9 * 300 = 2800; level 1 adds nothing. The
            // sum is made in 64 bits and then cut to the range of int, so it can't wrap.
            if (std::string_view(goods.key) == "money")
                goods.count = ga::math::saturate<int>(int64_t{goods.count} +
                                                      int64_t{player->GetRoleLevel() - 1} * kMoneyPerLevel);
        }
    }
    return rewards;
}

TaskRewards GetTaskRewards(int task)
{
    const TaskRow row{task};
    TaskRewards rewards{.money = row.number("TAYMONEY"),
                        .gold = row.number("TAYGOLD"),
                        .exp = row.number("TPAYEXP"),
                        .essence = row.number("TAYMLJH"),
                        .honour = row.number("TAYRYZ"),
                        .stamina = row.number("TAYTL"),
                        .food = {},
                        .goods = ParseRewards(row.text("REWARDGOODS"))};
    // These goods are added to the common ones and don't replace them.
    if (const std::string_view own = row.text("REWARDGOODS_OCC"); own.size() > kTooShortByOccupation)
        std::ranges::copy(ParseGoods(own, kTaskRewardsByOccupation), std::back_inserter(rewards.goods));
    return rewards;
}

TaskRewards GetBountyRewards(int task, int stars)
{
    const CPlayer* player = GetMainPlayer();
    const zConfigTable* addons = GetHuntertaskaddonTable();
    if (!player || !addons)
        return {};
    const TaskRow row{task};
    // Money, essence and food below all use this raised level: a player of level 5 is reckoned as
    // 17.
    const int level = std::max(player->GetRoleLevel(), kLowestBountyLevel);

    TaskRewards rewards;
    rewards.money = reckon(row, level, stars, "TSUBMONEY", "hunttask_getmoneynum", "money");
    rewards.essence = reckon(row, level, stars, "TSUBMLI", "hunttask_getmohunnum", "mohun");
    // Food is reckoned here without a script. The cell is made a double first, so the whole
    // product is free of integer overflow and keeps its fraction for foodOf. A cell of 5000 at
    // level 35 with a TASKTYPENUM of 10 gives 5000 * 8 * 10 / 10000 = 40, which is 2 pieces with 5
    // stars.
    if (row.number("TSUBSPRITE") == 1)
        rewards.food = foodOf(stars, double{addons->cellToFloat(stars, "jinglingkouliang")} *
                                         foodFactor(level) * row.number("TASKTYPENUM") / 10000);
    rewards.goods = addedGoods(stars);
    return rewards;
}

std::vector<Goods> ListBountyGoods(int task, int stars)
{
    const CPlayer* player = GetMainPlayer();
    if (!player || !GetHuntertaskaddonTable())
        return {};
    const TaskRow row{task};
    const int level = player->GetRoleLevel();
    // The order is that of display: money, essence, food, then the extras.
    std::vector<Goods> goods = {
        Goods("money", reckon(row, level, stars, "TSUBMONEY", "hunttask_getmoneynum", "money")),
        Goods("molijinghua", reckon(row, level, stars, "TSUBMLI", "hunttask_getmohunnum", "mohun")),
        foodOf(stars, reckon(row, level, stars, "TSUBSPRITE", "hunttask_getjinglingkouliangnum",
                             "jinglingkouliang"))};
    // Drops what the task doesn't want or what came to 0, so that no empty cell is shown.
    std::erase_if(goods, [](const Goods& entry) { return entry.count <= 0; });
    std::ranges::move(addedGoods(stars), std::back_inserter(goods));
    return goods;
}
