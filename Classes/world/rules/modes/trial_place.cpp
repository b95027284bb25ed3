/*
 * Works out from the player's counters which track and stage of the trial place come next, whether
 * he may start or reset, and what that costs. GetTrialPlace settles the state and reads the
 * matching row; the place it returns then tells the cost functions which row to use. The day's
 * resets drive the costs, the price of another reset and the end of the day.
 */
#include "Classes/world/rules/modes/trial_place.h"

#include <algorithm>
#include <string>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/data/text_tools.h"
#include "Classes/world/player/player.h"
#include "ga/math/saturate.h"
#include "ga/math/util.h"

using ga::math::str2int32;

namespace {

constexpr int kLevel = 185043;  // a text that holds a number
constexpr int kHardRows = 20;   // lie so much further down the table
constexpr int kRowWhenOver = 0;
constexpr int kResetsUntilOver = 1;

// The next one of a track, at most the one after the last.
int nextStage(const CPlayer& player, const char* cleared)
{
    // Clamped before 1 is added, so it lies between 1 and 11, where 11 means that all ten stages
    // are cleared.
    return std::clamp(player.GetVarInt(cleared), 0, TrialPlace::kStages) + 1;
}

int rowOf(const TrialPlace& place)
{
    // The third easy stage is row 3, the third hard one row 23.
    return place.stage + (place.isHard ? kHardRows : 0);
}

int resetsToday(const CPlayer& player)
{
    return std::max(player.GetVarInt("Day_Buy_SLZD_NUM"), 0);
}

int costOf(const CPlayer& player, int row, const char* column)
{
    // The column's name ends in the number of the run: "moneycost1" before any reset, "moneycost3"
    // after two.
    const int64_t run = int64_t{resetsToday(player)} + 1;
    return cellNumber(GetTestPlaceInfoTable(), row, column + std::to_string(run));
}

void readRow(TrialPlace& place, const zConfigTable& table, int row)
{
    place.name = table.cellToInt32(row, "curstage");
    place.description = table.cellToInt32(row, "curdesc");
    place.power = table.cellToInt32(row, "power");
    place.rewards = ParseGoods(table.cell(row, "reward"), kKeysByHash);
}

}  // namespace

std::optional<TrialPlace> GetTrialPlace(const CPlayer& player, bool wantsHard)
{
    const zConfigTable* table = GetTestPlaceInfoTable();
    if (!table)
        return std::nullopt;
    const int easy = nextStage(player, "DW_TESTPLACE_EASY_STAGE");
    const int hard = nextStage(player, "DW_TESTPLACE_DIFF_STAGE");
    TrialPlace place;
    place.isOldEnough = player.GetRoleLevel() >= NumberInText(kLevel);
    place.isHardOpen = player.GetVarInt("PROVING_GROUND_DIFFICULTY") > 0;
    place.isEasyDone = easy > TrialPlace::kStages;
    place.isHardDone = hard > TrialPlace::kStages;
    // A run holds him on its track.
    place.isHard = easy <= 1 && (hard > 1 || (wantsHard && place.isHardOpen));

    const int next = place.isHard ? hard : easy;
    const bool isOtherDone = place.isHard ? place.isEasyDone : place.isHardDone;
    // A finished track has 11 as its next stage; capped at 10, so that it still has a row to show.
    place.stage = std::min(next, TrialPlace::kStages);
    // There is something to reset once a stage of this track is cleared or the other track is
    // finished.
    place.canReset = next > 1 || isOtherDone;
    // From the second reset on, finishing either track ends the day.
    place.isOver = resetsToday(player) > kResetsUntilOver && (place.isEasyDone || place.isHardDone);
    // A finished track, this or the other, bars a new start until a reset.
    place.canStart = !place.isOver && !isOtherDone && next <= TrialPlace::kStages;
    readRow(place, *table, place.isOver ? kRowWhenOver : rowOf(place));
    return place;
}

int GetTrialMoney(const CPlayer& player, const TrialPlace& place)
{
    return costOf(player, rowOf(place), "moneycost");
}

// It is the same for all stages of a track.
int GetTrialStamina(const CPlayer& player, const TrialPlace& place)
{
    // Row 1 or 21, the first of the track, whatever the stage.
    return costOf(player, 1 + (place.isHard ? kHardRows : 0), "vitcost");
}

std::optional<int> GetTrialResetPrice(const CPlayer& player)
{
    const zConfigTable* vips = GetVipListTable();
    const int resets = resetsToday(player);
    if (!vips || resets >= vips->cellToInt32(player.GetVipLevel(), "resetNum"))
        return std::nullopt;
    const auto prices = split_only(vips->cell(player.GetVipLevel(), "resetGold"), "@");
    // Prices stand in the order of the resets: with "50@100" and one reset made, the next costs
    // 100. If the list is shorter than the limit allows, there is no price and so no reset.
    return resets < std::ssize(prices) ? std::optional(str2int32(prices[resets].c_str())) : std::nullopt;
}
