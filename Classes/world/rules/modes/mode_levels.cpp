/*
 * Turns the tables of the spider caves and of the slaughter into sorted lists of levels, and works
 * out from a player's counters how many runs he has left and what the next one costs. Both lists
 * go through one reader for the columns they share, to which each mode hands a callback for its
 * own. The lists don't depend on a player; only the counts and prices do.
 */
#include "Classes/world/rules/modes/mode_levels.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/text_tools.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/activities.h"
#include "ga/math/saturate.h"
#include "ga/math/util.h"

using ga::math::saturate;

namespace {

// While one of these runs, the caves are open once more.
constexpr int kCaveActivities[] = {10240, 10242};

constexpr GoodsForm kOutput = {"kn", '@', '#', true};

// The tables name some columns alike.
template <class Read>
std::vector<ModeLevel> listLevels(const zConfigTable* table, Read read)
{
    std::vector<ModeLevel> levels;
    if (!table)
        return levels;
    for (const zConfigTable::Row row : table->rows()) {
        const auto number = [&](const char* column) { return table->cellToInt32(row.key(), column); };
        ModeLevel& level = levels.emplace_back();
        level.name = number("NameID");
        level.openLevel = number("OpenLevel");
        level.power = number("RecommendedForce");
        level.picture = table->cell(row.key(), "BackdropPath");
        level.output = ParseGoods(table->cell(row.key(), "Output"), kOutput);
        read(level, row.key(), number);
    }
    // Sorted only here, since the callback has to set each place first. Stable, so levels with the
    // same place keep the table's order.
    std::ranges::stable_sort(levels, {}, &ModeLevel::place);
    return levels;
}

}  // namespace

std::vector<ModeLevel> ListSpiderCaves()
{
    return listLevels(GetSpiderCavesTable(), [](ModeLevel& cave, const char* key, auto number) {
        cave.place = number("CavesID");
        cave.sceneId = ga::math::str2int32(key);
        cave.grade = number("Star");
        cave.stamina = number("Energy");
    });
}

std::vector<ModeLevel> ListSlaughters()
{
    return listLevels(GetLimitKillGold(), [](ModeLevel& level, const char*, auto number) {
        level.place = level.grade = number("killstar");
        level.sceneId = number("sceneid");
        level.stamina = number("PayEnergy");
        level.gold = number("paygold");
    });
}

int GetFreeCaveEntries()
{
    return std::ranges::any_of(kCaveActivities, IsActivityEnabled) ? 3 : 2;
}

CaveEntries GetCaveEntries(const CPlayer& player)
{
    const int bought = player.GetVarInt("BUY_ZZD");
    // Below zero once he has used bought entries: with 2 free, 3 made and 2 bought it is -1, which
    // leaves 1 in all. 64 bits keep the sums from overflowing.
    const int64_t freeLeft = int64_t{GetFreeCaveEntries()} - player.GetVarInt("ENTER_ZZD");
    CaveEntries entries;
    entries.freeLeft = saturate<int>(freeLeft);
    entries.left = saturate<int>(freeLeft + bought);
    if (const zConfigTable* vips = GetVipListTable(); vips && freeLeft < 1 && bought >= 0) {
        // The prices stand in the order of purchase: with "10#20" and one bought, the next costs
        // 20; with two bought there is no price.
        const auto prices = split_only(vips->cell(player.GetVipLevel(), "zzdnumcost"), "#");
        if (bought < std::ssize(prices))
            entries.price = ga::math::str2int32(prices[bought].c_str());
    }
    return entries;
}

int SlaughterRuns::GetPrice(const ModeLevel& level) const
{
    // Grows after every second run: with 50 gold, the first two cost 50 each, the third and fourth
    // 100.
    return saturate<int>((int64_t{done} / 2 + 1) * level.gold);
}

SlaughterRuns GetSlaughterRuns(const CPlayer& player)
{
    const zConfigTable* vips = GetVipListTable();
    // A negative counter counts as no run, and without the table one run a day is left to him.
    return {std::max(player.GetVarInt("ENTER_SLAYBEAST"), 0),
            vips ? vips->cellToInt32(player.GetVipLevel(), "crazykillcount") : 1};
}
