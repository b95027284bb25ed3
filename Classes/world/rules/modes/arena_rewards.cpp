/*
 * Turns the reward tables of the arena and the ladder into groups of goods, and tells a fighter
 * which goal is next and how many points it takes. Lists are empty when their table is missing. To
 * compare fighters of different grades, grade and points are first merged into a single total.
 */
#include "Classes/world/rules/modes/arena_rewards.h"

#include <algorithm>
#include <map>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"
#include "ga/math/util.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Text {
    kGoodsColumn = 10829,
    kCountColumn = 10830,
    kMoneyKey = 10831,
    kHonourKey = 10849,
    kToNextGrade = 10860,
    kToTheFirst = 10861,
    kIntoTheList = 10862,
    kIsFirst = 10863,
    kFirstTier = 20283,
};

constexpr int kGoodsColumns = 8;
constexpr int kPointsOfGrade = 120;
constexpr int kLastListed = 100;

// Entries that ask for none of a thing would otherwise be listed as rewards.
void dropUncounted(std::vector<Goods>& goods)
{
    std::erase_if(goods, [](const Goods& each) { return each.count == 0; });
}

int gradeOf(int grade)
{
    return std::clamp(grade, 1, kHighestGrade);
}

// Each grade below his own is worth 120 points: grade 3 with 50 points makes 50 + 2 * 120 = 290.
// Grades are clamped first, so grade 0 counts as grade 1 and adds nothing.
int64_t pointsOf(int grade, int points)
{
    return int64_t{points} + (gradeOf(grade) - 1) * kPointsOfGrade;
}

}  // namespace

std::vector<RewardGroup> GetRankTiers()
{
    const zConfigTable* table = GetArenaRewardsTable();
    if (!table)
        return {};
    std::vector<RewardGroup> tiers;
    // The position in this list, not the row, numbers and names a tier: row 4 comes third, so it
    // gets id 3 and text 20285.
    for (const int row : {1, 2, 4, 11, 21, 51, 101}) {
        const int place = static_cast<int>(tiers.size());
        RewardGroup& tier = tiers.emplace_back(RewardGroup{place + 1, kFirstTier + place, {}});
        const auto add = [&](const char* column, Text key) {
            if (const int count = table->cellToInt32(row, column))
                tier.goods.emplace_back(GetStringByID(key), count);
        };
        add("HONNERREWARD", kHonourKey);
        add("MONEYREWARD", kMoneyKey);
        for (int k = 1; k <= kGoodsColumns; ++k) {
            // The columns fill up from 1, so the first empty one ends the row and later ones are
            // not read.
            const char* key = table->cell(row, formatText(kGoodsColumn, k));
            if (!*key)
                break;
            tier.goods.emplace_back(key, table->cellToInt32(row, formatText(kCountColumn, k)));
        }
    }
    return tiers;
}

std::vector<RewardGroup> GetArenaRewards(ArenaReward kind)
{
    const zConfigTable* table = GetTheArenaWeekRewarTable();
    if (!table)
        return {};
    std::vector<RewardGroup> groups;
    for (const zConfigTable::Row row : table->rows()) {
        if (table->cellToInt32(row.key(), "Type") != static_cast<int>(kind))
            continue;
        RewardGroup& group = groups.emplace_back(
            RewardGroup{ga::math::str2int32(row.key()), table->cellToInt32(row.key(), "NameID"),
                        ParseGoods(table->cell(row.key(), "RewarGoods"), {.fields = "kn", .isExact = true})});
        dropUncounted(group.goods);
    }
    // Sorted by number, so that callers need not depend on the order of the table's rows.
    std::ranges::sort(groups, {}, &RewardGroup::id);
    return groups;
}

std::vector<RewardGroup> GetLadderTiers()
{
    const zConfigTable* table = GetHighLadderRewardTable();
    if (!table)
        return {};
    // Ranks that bring the same are one tier, under the number of the last.
    std::map<std::string, int> last;
    for (const zConfigTable::Row row : table->rows()) {
        const int rank = ga::math::str2int32(row.key());
        // try_emplace adds the rank only for a reward not met before, and otherwise returns the
        // entry that is there. If ranks 4 and 5 bring the same, the entry ends up as 5 in
        // whichever order the rows come.
        int& id = last.try_emplace(table->cell(row.key(), "Reward"), rank).first->second;
        id = std::max(id, rank);
    }
    std::vector<RewardGroup> tiers;
    for (const auto& [reward, id] : last) {
        tiers.push_back(
            {id, table->cellToInt32(id, "NameID"), ParseGoods(reward, {.fields = "kn", .isExact = true})});
        dropUncounted(tiers.back().goods);
    }
    // The map was ordered by the text of the reward, which says nothing about rank.
    std::ranges::sort(tiers, {}, &RewardGroup::id);
    return tiers;
}

int GetLadderTier(int rank)
{
    const zConfigTable* table = GetHighLadderRewardTable();
    for (int row = 1; table; ++row) {
        const int first = table->cellToInt32(row, "BeginPaiMing"),
                  last = table->cellToInt32(row, "EndPaiMing");
        // A row without either end lies behind the last tier, so the rank falls into the tier
        // before it; if that is already row 1, the answer is 0.
        if (first < 1 && last < 1)
            return row - 1;
        // A row with just one end set takes any rank that gets this far. With rows 1 to 1, 2 to 10
        // and 11 to 0, rank 500 passes the first two and gets 3.
        if ((first <= rank && rank <= last) || first <= 0 || last <= 0)
            return row;
    }
    return 0;
}

int GetGrade(const CPlayer& player)
{
    return gradeOf(player.GetFightLevel());
}

std::string DescribeStanding(const CPlayer& player)
{
    const auto listed = [&](const char* grade, const char* points) {
        return pointsOf(player.GetVarInt(grade), player.GetVarInt(points));
    };
    const auto tell = [](Text text, int64_t points) {
        return formatText(text, ga::math::saturate<int>(points));
    };
    const int64_t total = pointsOf(player.GetFightLevel(), player.m_arena.point);
    const int64_t step = cellNumber(GetAdvanceTable(), GetGrade(player), "advancepoint");
    // The next grade goes before any goal in the list. A total of 0, or a grade for which the
    // table gives no step, skips it.
    if (total != 0 && step != 0 && total < step)
        return tell(kToNextGrade, step - total);
    const int64_t first = listed("fx_offline_arena_first_dan", "fx_offline_arena_first_point");
    const int64_t last = listed("fx_offline_arena_last_dan", "fx_offline_arena_last_point");
    const int rank = player.m_arena.rank;
    // Rank 0 is treated like a rank beyond 100: the fighter is not in the list.
    if (total < last && (rank == 0 || rank > kLastListed))
        return tell(kIntoTheList, last - total);
    if (first > total && rank != 1)
        return tell(kToTheFirst, first - total);
    return GetStringByID(kIsFirst);
}
