// Midnight: what a day allows, asks for and gives begins anew.
#include "host/server/day_answers.h"

#include <algorithm>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "host/server/daily_answers.h"
#include "host/server/game_server.h"
#include "host/server/offer_answers.h"
#include "host/server/salary_answers.h"

namespace host {

namespace {

constexpr const char* kDaysInARow = "DW_CONTINUE_ONLINE_NUM";

// Variables that count by the day, or how their names begin.
constexpr std::string_view kOfDay[] = {
    // Signing in, stamina, gifts
    "SIGN_DAY", "FC_SIGN_DAY", "VIT_TAKE_FALGE_", "TODAY_BUY", "FM_ACTIVE_POINT", "FM_ACITVE_REWARD_",
    "DW_GET_MONTHCARD_REWARD", "FM_PLAYER_CHARGE_TODAY",
    // Work for others, bounties, the salary, blessings, draws, donations
    "HELPED_", "HUNAT_TASK_COUNT", "HUNTTASK_BUY", "DAY_ADD_SALARY", "PAY_BLESS_COUT",
    "DW_FREE_MONEY_PRAY_NUM", "SPRITE_LOTTO_ONE_PRICE", "UNION_DONATE_NUM", "HORCRUX_LASTTIME",
    "DW_BLACK_SHOPPING_REFRESH_NUM",
    // Trials, caves, the tower, the treasure hunt, escorts
    "DW_MUTONG_TODAY_NUM", "ProvingGround_num", "DW_TESTPLACE_", "Day_Buy_SLZD_NUM", "ENTER_ZZD", "BUY_ZZD",
    "ENTER_SLAYBEAST", "EternalGuard_num", "DAOSHI_SHILIAN_NUM", "T_RESET_NUM", "VIT_ON_HOOK_TIME",
    "dj_already", "zp_day_", "zp_buy_",
    // Bosses and arenas
    "BOSS_FIGHT_", "DW_WORLDBOSSENTERNUM", "FM_LADDER_", "FM_PAY_COUNT", "TODAYSCORES", "ARENA_FIGHTS_TODAY",
    "ARENA_HONOUR_TODAY"};

bool isOfDay(std::string_view variable)
{
    return std::ranges::any_of(kOfDay, [&](std::string_view start) { return variable.starts_with(start); });
}

// What the shops count, such as "DW_SCORE_WEEK_moonlight".
auto isSoldBy(std::string_view period)
{
    return [=](std::string_view variable) {
        return variable.starts_with("DW_") && variable.find(period) != variable.npos;
    };
}

void forget(Role& role, const auto& isMeant, std::vector<std::string>& changed)
{
    for (auto& [name, value] : role.variables) {
        if (!isMeant(name) || value == Role::Variable(0))
            continue;
        value = 0;
        changed.push_back(name);
    }
}

// Yesterday's salary, in tenths, with its share of what all have had and how many have had less, both in
// hundredths of a percent. The others are made up.
void closeSalary(Role& role, std::vector<std::string>& changed)
{
    const int salary = numberOf(role, "DAY_ADD_SALARY");
    const std::pair<const char*, int> figures[] = {{"YESTERDAY_SALARY", salary},
                                                   {"YESTERDAY_SALARY_PER", salary / 50},
                                                   {"DAY_SALARY_OVER_PER", std::min(salary * 48, 9900)}};
    for (const auto& [name, value] : figures) {
        role.variables[name] = value;
        changed.push_back(name);
    }
}

bool wasHereYesterday(const Role& role, uint32_t now)
{
    const auto day = role.periods.find("day");
    return day != role.periods.end() && midnightOf(day->second) == midnightOf(now, -1);
}

// Whoever comes on a second day in a row is a VIP of level 1 from then on, and on a third one of level 2.
void rewardComing(Player& player)
{
    for (const int level : {1, 2}) {
        const std::string isGiven = "DW_IS_ONLINE_GET_VIP" + std::to_string(level);
        if (player.number(kDaysInARow) <= level || player.number(isGiven) != 0)
            continue;
        player.set(isGiven, 1);
        const int needed = player.realm.vips().cellToInt32(level, "vipvalue");
        player.give("vipexp", needed - static_cast<int>(player.role.purse.vipExp));
    }
}

void watchClock(Player& player)
{
    rewardComing(player);
    const std::vector<std::string> changed = renewDay(player.realm, player.role, player.now());
    for (const std::string& name : changed)
        player.set(name, Role::Variable(player.role.variables[name]));
    if (changed.empty())
        return;
    sendDailyTasks(player);
    sendSalaryTasks(player);
    tellSevenDays(player);
}

}  // namespace

std::vector<std::string> renewDay(const Realm& realm, Role& role, uint32_t now)
{
    const int daysBefore = wasHereYesterday(role, now) ? numberOf(role, kDaysInARow) : 0;
    const bool isNewWeek = beginsPeriod(role, "week", mondayOf(now));
    const bool isNewMonth = beginsPeriod(role, "month", monthOf(now));
    if (!beginsPeriod(role, "day", midnightOf(now)))
        return {};
    std::vector<std::string> changed = {kDaysInARow, kThrows, kThrowsOfDay};
    role.variables[kDaysInARow] = daysBefore + 1;
    closeSalary(role, changed);
    forget(role, isOfDay, changed);
    forget(role, isSoldBy("_DAY_"), changed);
    if (isNewWeek)
        forget(role, isSoldBy("_WEEK_"), changed);
    if (isNewMonth)
        forget(role, isSoldBy("_MONTH_"), changed);
    realm.beginDay(role);
    return changed;
}

void addDayAnswers(GameServer& server)
{
    server.every(1000, watchClock);
}

}  // namespace host
