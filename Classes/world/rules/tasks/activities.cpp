/*
 * Holds the one shared record of announced activities, and answers whether an activity is on and
 * whether the main player's VIP level reaches a function. The two VIP checks differ only in the
 * column they hand to reachesVipLevel.
 */
#include "Classes/world/rules/tasks/activities.h"

#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"

namespace {

// The only one that asks for a level.
constexpr int kLevelledActivity = 200010;

// Leaves `level` untouched when the player or the table is missing, so callers should set it
// beforehand.
bool reachesVipLevel(int id, const char* column, int& level)
{
    const CPlayer* player = GetMainPlayer();
    const zConfigTable* functions = GetVipFunctionTable();
    if (!player || !functions)
        return false;
    level = functions->cellToInt32(id, column);
    return player->GetVipLevel() >= level;
}

}  // namespace

Activities& GetActivities()
{
    static Activities activities;
    return activities;
}

bool IsActivityEnabled(int id)
{
    const auto& [enabled, known] = GetActivities();
    if (!enabled.contains(id))
        return false;
    const auto activity = known.find(id);
    // Until its details are known, even the levelled activity counts as enabled by its sign alone.
    if (id != kLevelledActivity || activity == known.end())
        return true;
    return GetMainPlayer() && GetMainPlayer()->GetRoleLevel() >= activity->second.minLevel;
}

bool CheckVipFunction(int id, int& level)
{
    return reachesVipLevel(id, "vip_level", level);
}

bool CheckVipShowFunction(int id, int& level)
{
    return reachesVipLevel(id, "show_vip_lev", level);
}
