/*
 * Builds the lists of game modes and bosses for the hubs by joining table rows with the player's
 * level, guild, VIP level and variables. The tables often hold the name of a variable or of a
 * column, which is then looked up in the player or in the VIP table. The results are copies of the
 * moment, so they must be fetched again after the player has changed.
 */
#include "Classes/world/rules/modes/game_modes.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/data/text_tools.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/modes/mode_levels.h"
#include "Classes/world/rules/tasks/reward_days.h"
#include "ga/math/saturate.h"

using ga::math::saturate;

namespace {

constexpr int kCaves = 144001;  // their name

constexpr int kFormalUnion = 2;  // of m_nUnionNameFormat

// The caves add bought entries to the free ones. For other modes "vipparam" may name a column of
// the VIP table, and a number above 0 there replaces "playnum" rather than adding to it: 5 from
// the VIP table and 3 from the mode make 5.
int playsADay(const CPlayer& player, const zConfigTable& modes, int key)
{
    if (modes.cellToInt32(key, "nameid") == kCaves)
        return saturate<int>(int64_t{player.GetVarInt("BUY_ZZD")} + GetFreeCaveEntries());
    const char* right = modes.cell(key, "vipparam");
    const zConfigTable* vips = GetVipListTable();
    const int granted = vips && *right ? vips->cellToInt32(player.GetVipLevel(), right) : 0;
    return granted > 0 ? granted : modes.cellToInt32(key, "playnum");
}

// The difference is taken in 64 bits so that it cannot overflow. 5 a day with 7 used give 0, not
// -2.
int leftOf(int aDay, int used)
{
    return saturate<int>(std::max<int64_t>(int64_t{aDay} - used, 0));
}

GameMode readMode(const CPlayer& player, const zConfigTable& table, int key)
{
    const auto number = [&](const char* column) { return table.cellToInt32(key, column); };
    GameMode mode;
    mode.key = key;
    mode.name = number("nameid");
    mode.nameIcon = static_cast<unsigned>(number("ICONID"));
    mode.picture = table.cell(key, "picpath");
    mode.level = number("openlev");
    mode.lacksGuild = number("bunion") > 0 && player.m_union.m_nUnionNameFormat < kFormalUnion;
    mode.isOpen = !mode.lacksGuild && player.GetRoleLevel() >= mode.level;
    mode.limit = number("blimitnum");
    // The limit decides which one of three fields is filled; the others keep 0. For plays, "var"
    // names the variable that counts those used. For other limits "playnum" holds the id of a text
    // and not a number of plays.
    if (mode.limit == GameMode::kPlays)
        mode.playsLeft = leftOf(playsADay(player, table, key), player.GetVarInt(table.cell(key, "var")));
    else if (mode.limit == GameMode::kIdleTime)
        mode.idleTimeLeft = GetIdleTimeLeft(player);
    else
        mode.limitText = number("playnum");
    mode.hasVipBadge = number("bvip") > 0;
    mode.costKind = number("costtype");
    mode.cost = number("costnum");
    mode.rewardDay = NextRewardDay(table.cell(key, "double"));
    mode.function = table.cell(key, "playfunc");
    mode.rewards = ParseGoods(table.cell(key, "reward"), kKeysByHash);
    return mode;
}

// The caller names the column of the rewards, since some bosses have one for each band of levels.
Boss readBoss(const zConfigTable& table, int id, const std::string& rewards)
{
    return {.id = id,
            .sceneId = table.cellToInt32(id, "sceneid"),
            .level = table.cellToInt32(id, "level"),
            .model = table.cellToUInt32(id, "modelid"),
            .headSet = table.cellToUInt32(id, "headicon1"),
            .headIcon = table.cellToUInt32(id, "headicon2"),
            .rewards = ParseGoods(table.cell(id, rewards), kKeysByHash)};
}

}  // namespace

std::vector<GameMode> ListGameModes(const CPlayer& player, int type)
{
    std::vector<GameMode> modes;
    const zConfigTable* table = GetFightStageInfoTable();
    // Rows are found by the keys 1 to the row count, so the table's keys must run without gaps.
    for (int key = 1; table && key <= table->rowcount(); ++key) {
        // Rows with 0 in "isshow" are the ones listed.
        if (table->cellToInt32(key, "isshow") == 0 && table->cellToInt32(key, "type") == type)
            modes.push_back(readMode(player, *table, key));
    }
    return modes;
}

unsigned GetIdleTimeLeft(const CPlayer& player)
{
    const zConfigTable* vips = GetVipListTable();
    const unsigned allowed = vips ? vips->cellToUInt32(player.GetVipLevel(), "vitonhookalltime") : 0;
    const auto used = static_cast<unsigned>(player.GetVarInt("VIT_ON_HOOK_TIME"));
    // Both are unsigned, so subtracting without this test would wrap round to a huge time.
    return used < allowed ? allowed - used : 0;
}

std::vector<BossMode> ListBossModes(const CPlayer& player)
{
    std::vector<BossMode> modes;
    const zConfigTable* table = GetFightBossListTable();
    for (int kind = 1; table && kind <= table->rowcount(); ++kind) {
        const auto number = [&](const char* column) { return table->cellToInt32(kind, column); };
        BossMode mode;
        mode.kind = kind;
        mode.picture = table->cell(kind, "image");
        mode.pictureColour = table->cellToUInt32(kind, "piccolor");
        mode.level = number("level");
        mode.isLimited = number("fightnum") > 0;
        // Without a limit fightsLeft stays 0, which does not mean that the fights are used up;
        // isLimited tells the two apart.
        if (mode.isLimited)
            mode.fightsLeft = leftOf(number("fightnum"), player.GetVarInt(table->cell(kind, "varname")));
        mode.hours = number("timedesc");
        mode.rewardDay = NextRewardDay(table->cell(kind, "double"));
        mode.rewards = ParseGoods(table->cell(kind, "reward"), kKeysByHash);
        modes.push_back(std::move(mode));
    }
    return modes;
}

std::string GetBossHelp(BossMode::Kind kind)
{
    return cellText(GetFightBossListTable(), kind, "desc");
}

EliteBoss GetEliteBoss(int id)
{
    const zConfigTable* table = GetEliteBossListTable();
    if (!table)
        return {};
    return {readBoss(*table, id, "reward"), table->cellToInt32(id, "nameid"),
            table->cellToInt32(id, "hateid")};
}

CalledBoss GetCalledBoss(int id, int band)
{
    const zConfigTable* table = GetWorldBossListTable();
    if (!table)
        return {};
    // Band 3, for the levels 31 to 40, reads the column "reward3".
    return {readBoss(*table, id, "reward" + std::to_string(band)), table->cellToInt32(id, "title"),
            table->cellToUInt32(id, "titlecolor"), table->cellToInt32(id, "timedesc")};
}

// The day's limit is the number inside a displayed text, so changing that text can change the
// limit.
int GetBossRewardsLeft(const CPlayer& player, int textId, const char* variable)
{
    return leftOf(NumberInText(textId), player.GetVarInt(variable));
}
