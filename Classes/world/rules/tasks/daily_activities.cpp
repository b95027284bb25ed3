/*
 * Turns table rows and the player's variables into two lists: guide entries with a verdict on
 * whether he can do them now, and daily activities with their tries. For the guide, each row is
 * judged by CheckHelpEntry, then the available and the refused ones are sorted apart and joined.
 * For the daily list, countTries completes each row once it is in the list, and two stable sorts
 * give the order. Both find their fixed rules by the activity's name through IsTableName, so a
 * rule applies only if the names agree.
 */
#include "Classes/world/rules/tasks/daily_activities.h"

#include <algorithm>
#include <iterator>
#include <tuple>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/activities.h"
#include "ga/language/encoding.h"
#include "ga/language/format_text.h"
#include "ga/math/util.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Text {
    kEnchantedStages = 2681,  // an entry's name
    kCount = 11332,
    kNoCount = 11331,
    kNotYet = 11503,
    kNeedsLevel = 11505,
    kOpenAt = 11506,
    kUsedUp = 11507,
    kNeedsStamina = 11508,
    kIsLocked = 11514,
};

// The entry is used up once `used` reaches `granted` and so many more. The names are variables of the player.
constexpr struct {
    std::string_view activity;
    const char* used;
    const char* granted;
    int free;
    Text status;
} kHelpLimits[] = {
    {"试炼之地", "ProvingGround_num", "", 2, kUsedUp},
    {"寻龙夺宝", "dj_alreadyhunttimes", "dj_totalhunttimes", 0, kUsedUp},
    {"蜘蛛洞穴", "ENTER_ZZD", "BUY_ZZD", 2, kUsedUp},
    {"机关城", "DW_MUTONG_TODAY_NUM", "", 3, kUsedUp},
    {"导师试练", "DAOSHI_SHILIAN_NUM", "", 1, kUsedUp},
    {"赏金任务", "HUNAT_TASK_COUNT", "HUNTTASK_BUY", 10, kUsedUp},
    {"离线竞技", "", "ARENA_CHANCE", 0, kUsedUp},
    {"护送物资", "zp_day_use_protect_count", "zp_buy_protect_count", 2, kUsedUp},
    {"抢劫物资", "zp_day_use_rob_count", "zp_buy_rob_count", 5, kUsedUp},
    {"抽奖", "", "function_choujiang", 0, kNotYet},
    {"魔兽入侵", "DW_WORLDBOSSENTERNUM", "", 2, kNotYet},
};

// Functions that the player has to open first, by the names of their entries.
constexpr struct {
    int name;
    // Below 1 the function is still locked.
    const char* variable;
} kHelpLocks[] = {
    {2659, "function_reward_task"}, {2662, "function_inlay"},  {2663, "function_qianghua"},
    {2664, "function_upstar"},      {2665, "function_xilian"}, {2676, "function_offlinevs"},
    {2672, "mainbar_hicon_1"},
};

// Types of other entries aren't listed, unless there is but one entry.
constexpr int kFirstType = 7, kLastType = 19;

// How often he has done a daily activity. Bought tries count for the mark, and for the spider caves also in
// the name.
constexpr struct DailyCount {
    std::string_view activity;
    // The figure shown can be another variable than the one that uses up tries, as TOWER_CONTINUE
    // and TOWER_ENTER_DAY are.
    const char* shown;
    const char* used;
    const char* bought;
} kDailyCounts[] = {
    {"蜘蛛洞穴", "ENTER_ZZD", "ENTER_ZZD", "BUY_ZZD"},
    {"无尽试练", "TOWER_CONTINUE", "TOWER_ENTER_DAY", ""},
    {"试炼之地", "ProvingGround_num", "ProvingGround_num", ""},
    {"护送物资", "zp_day_use_protect_count", "zp_day_use_protect_count", "zp_buy_protect_count"},
    {"劫掠物资", "zp_day_use_rob_count", "zp_day_use_rob_count", "zp_buy_rob_count"},
    {"机关城", "DW_MUTONG_TODAY_NUM", "DW_MUTONG_TODAY_NUM", ""},
    {"导师试炼", "DAOSHI_SHILIAN_NUM", "DAOSHI_SHILIAN_NUM", ""},
    {"寻龙夺宝", "dj_alreadyhunttimes", "dj_alreadyhunttimes", ""},
    {"极限杀戮", "ENTER_SLAYBEAST", "ENTER_SLAYBEAST", ""},
};
constexpr std::string_view kSpiderCaves = "蜘蛛洞穴", kTreasureHunt = "寻龙夺宝", kSlaughter = "极限杀戮",
                           kMine = "迷之矿洞";
// While one of these is on, the caves have more tries.
constexpr int kCaveActivities[] = {10240, 10242};
constexpr int kMoreCaves = 3;

// Gives a pointer into the table itself, so the table has to outlive it; null when no row has the
// name.
template <class Table>
const auto* findByName(const Table& table, std::string_view cell)
{
    const auto row = std::ranges::find_if(
        table, [cell](const auto& listed) { return IsTableName(cell, listed.activity); });
    return row == std::end(table) ? nullptr : &*row;
}

// The stages that open once two others are won; `stage` is the one to mark then.
bool reachesEnchantedStages(const CPlayer& player, int& stage)
{
    const zConfigTable* table = GetCustomsOpenTable();
    // Captures the table before it is known to be there. That is fine only because the null test
    // below comes first in its chain, before any cell is read. Keep it first.
    const auto number = [table](const char* column) { return cellNumber(table, 1, column); };
    if (!table || player.GetRoleLevel() < number("level") ||
        player.GetMapScrore(number("depmapid1"), number("depid1")) < 1 ||
        player.GetMapScrore(number("depmapid2"), number("depid2")) < 1)
        return false;
    // Written on success only, so that otherwise the caller's -1 stays and no stage is marked.
    stage = number("objid");
    return true;
}

// Runs once for the available entries and once for the others, so a lone entry in either of them
// is kept whatever its type is.
void groupHelpEntries(std::vector<HelpEntry>& entries)
{
    if (entries.size() < 2)
        return;
    std::erase_if(entries,
                  [](const HelpEntry& entry) { return entry.type < kFirstType || entry.type > kLastType; });
    // The stars are negated to put more of them first within a type: type 7 with 5 stars, type 7
    // with 3, then type 8 with 5. Equal entries keep the order of the table.
    std::ranges::stable_sort(entries, {}, [](const HelpEntry& entry) {
        return std::tuple(entry.type, -entry.stars, -entry.extraStars);
    });
}

// A day's tries, and what follows the name.
void countTries(DailyActivity& activity, const CPlayer& player)
{
    // The mine has no row in kDailyCounts, so this text is all it gets: the function returns
    // below, and hasTriesLeft stays false.
    if (IsTableName(activity.activity, kMine))
        activity.name += GetStringByID(kNoCount);
    const DailyCount* count = findByName(kDailyCounts, activity.activity);
    if (!count)
        return;
    const bool isCaves = count->activity == kSpiderCaves;
    // The limit came from the table's "activitynum". Three activities replace it: the caves only
    // while one of their events is on, the treasure hunt by a variable of the player, the
    // slaughter by his VIP level.
    if (isCaves && std::ranges::any_of(kCaveActivities, IsActivityEnabled))
        activity.limit = kMoreCaves;
    else if (count->activity == kTreasureHunt)
        activity.limit = player.GetVarInt("dj_totalhunttimes");
    else if (const zConfigTable* vip = GetVipListTable(); count->activity == kSlaughter)
        activity.limit = cellNumber(vip, player.GetVipLevel(), "crazykillcount");
    // In 64 bits, so that the sums below can't overflow. Caves with limit 3, 2 bought and 4 used
    // have 3 + 2 - 4 = 1 try left, and the name gets 4 and 3. For other activities the bought
    // tries don't raise the figure in the name, which stops at the limit.
    const int64_t limit = activity.limit, bought = player.GetVarInt(count->bought);
    activity.hasTriesLeft = limit + bought - player.GetVarInt(count->used) >= 1;
    // These two show their count even with a limit of 0; for the others 0 or less means that no
    // count is shown.
    if (limit > 0 || count->activity == kTreasureHunt || count->activity == kSlaughter)
        activity.name += formatText(
            kCount, std::min<int64_t>(player.GetVarInt(count->shown), limit + (isCaves ? bought : 0)), limit);
}

}  // namespace

// Compares the bytes as they are first, and converts the name only if they differ. A conversion
// that fails is no match. The copy into a std::string is needed because a string_view need not end
// in a zero byte.
bool IsTableName(std::string_view cell, std::string_view name)
{
    char gbk[64];
    unsigned room = sizeof gbk;
    return cell == name || (ga::language::utf8_to_gbk(std::string(name).c_str(), gbk, &room) && cell == gbk);
}

// The daily guide

std::vector<HelpEntry> ListHelpEntries(const CPlayer& player, const tm* now)
{
    std::vector<HelpEntry> available, others;
    const zConfigTable* table = GetHelpFunctionTable();
    if (!table)
        return {};
    for (const zConfigTable::Row& row : table->rows()) {
        const auto number = [&](const char* column) { return table->cellToInt32(row.key(), column); };
        // The first item holds the stars and the second the extra ones; an item that is absent
        // counts as 0.
        const auto stars = cellItems(table->cell(row.key(), "star"), 1);
        const auto starsAt = [&](size_t i) { return i < stars.size() ? std::atoi(stars[i][0].c_str()) : 0; };
        HelpEntry entry{
            .chapter = number("category") - 1,
            .nameId = number("helpname"),
            .type = number("typeicon"),
            .isTimed = number("activitytime") != 0,
            .hours = {table->cell(row.key(), "begintime"), table->cell(row.key(), "endtime")},
            .openLevel = number("openlevel"),
            .stars = starsAt(0),
            .extraStars = starsAt(1),
            .stamina = number("power"),
            .activity = table->cell(row.key(), "howmaynumber"),
            .goFunction = table->cell(row.key(), "teleporter"),
        };
        // Has to come before the entry is moved: it sets the flag that picks the list.
        CheckHelpEntry(entry, player, now);
        (entry.isAvailable ? available : others).push_back(std::move(entry));
    }
    // Sorted before they are joined; one sort over both would mix refused entries among the
    // available ones.
    groupHelpEntries(available);
    groupHelpEntries(others);
    std::ranges::move(others, std::back_inserter(available));
    return available;
}

// The tests run in a fixed order, and the status is that of the last refusal. Level and hours come
// first, of which only one can refuse; used up tries replace their text. Stamina, locks and the
// enchanted stages are looked at only while nothing has refused yet.
void CheckHelpEntry(HelpEntry& entry, const CPlayer& player, const tm* now)
{
    const auto refuse = [&entry](std::string why) {
        entry.isAvailable = false;
        entry.status = std::move(why);
    };
    // The old status isn't cleared here, so it means something only while isAvailable is false.
    entry.isAvailable = true;
    entry.stage = -1;
    if (player.GetRoleLevel() < entry.openLevel) {
        refuse(formatText(kNeedsLevel, entry.openLevel));
    } else if (entry.isTimed && now) {
        // Minutes since midnight, as the spans count them: 19:30 is 1170. Without a known time a
        // timed entry passes this test.
        const int minute = now->tm_hour * 60 + now->tm_min;
        const OpeningHours::Span& span = entry.hours.GetSpan(minute);
        if (!entry.hours.IsOpenAt(minute))
            refuse(formatText(kOpenAt, span.begin, span.end));
    }
    // With BUY_ZZD at 1 and 2 free tries, the caves are used up once ENTER_ZZD is 3. The sum is
    // made in 64 bits, so a huge granted value can't overflow it.
    if (const auto* limit = findByName(kHelpLimits, entry.activity);
        limit && player.GetVarInt(limit->used) >= int64_t{player.GetVarInt(limit->granted)} + limit->free)
        refuse(GetStringByID(limit->status));
    if (entry.isAvailable && entry.stamina > 0 && player.GetVarInt("VIT_POINT") < entry.stamina)
        refuse(GetStringByID(kNeedsStamina));

    const std::string_view name = GetStringByID(entry.nameId);
    // An empty name must not go on: it would equal any lock's text that is empty too, and take on
    // that lock.
    if (!entry.isAvailable || name.empty())
        return;
    // Compares the texts and not the ids, so an entry under another id that reads the same has the
    // same lock.
    const auto lock =
        std::ranges::find_if(kHelpLocks, [name](const auto& row) { return name == GetStringByID(row.name); });
    if (lock != std::end(kHelpLocks) && player.GetVarInt(lock->variable) < 1)
        refuse(GetStringByID(kIsLocked));
    if (name == GetStringByID(kEnchantedStages) && !reachesEnchantedStages(player, entry.stage))
        refuse(GetStringByID(kNotYet));
}

// The list of daily activities

std::vector<DailyActivity> ListDailyActivities(const CPlayer& player)
{
    std::vector<DailyActivity> list;
    const zConfigTable* table = GetHuodongTable();
    if (!table)
        return list;
    for (const zConfigTable::Row& row : table->rows()) {
        const char* key = row.key();
        const auto number = [&](const char* column) { return table->cellToInt32(key, column); };
        const int id = ga::math::str2int32(key);
        // Skips rows whose key yields 0 as well as those above his level.
        if (id == 0 || player.GetRoleLevel() < number("level"))
            continue;
        list.push_back({.id = id,
                        .imageSet = table->cellToUInt32(key, "imagesetid"),
                        .icon = table->cellToUInt32(key, "iconid"),
                        .description = number("miaoshu"),
                        .rewards = ParseGoods(table->cell(key, "jiangli"), kKeys),
                        .limit = number("activitynum"),
                        .stamina = number("energyconsumption"),
                        .name = GetStringByID(number("name")),
                        .level = number("level"),
                        .map = number("mapid"),
                        .npc = table->cell(key, "goalnpc"),
                        .activity = table->cell(key, "activityname"),
                        .order = number("sort")});
        // Needs the name and the limit from the row, since it extends the one and may replace the
        // other.
        countTries(list.back(), player);
    }
    // The later sort decides: by order first, and by level within the same order. Swapping the two
    // lines would make the level the main key.
    std::ranges::stable_sort(list, {}, &DailyActivity::level);
    std::ranges::stable_sort(list, {}, &DailyActivity::order);
    return list;
}
