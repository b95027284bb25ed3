/*
 * Decides whether a player may go to a scene with a team, and which text explains a refusal. Both
 * public functions ask levelForUnionActivity first: a scene it knows is judged by role level
 * alone, and the others by whether the player has reached them.
 */
#include "Classes/world/rules/social/team_invites.h"

#include <iterator>
#include <optional>

#include "Classes/data/config_db.h"
#include "Classes/data/data_tables.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/social/team_rooms.h"
#include "Classes/world/scene/scene_config.h"

namespace {

constexpr int kSceneIsClosed = 30623, kLevelIsTooLow = 30628;

// Empty for a scene that is no activity of the unions.
std::optional<int> levelForUnionActivity(int sceneId, ESCENELEVEL level)
{
    // The scene level is the index, so the order here has to follow ESCENELEVEL.
    constexpr const char* kColumns[] = {"normal_level", "hard_level", "dream_level"};
    const zConfigTable* table = GetSociatyActivityTable();
    if (!table)
        return std::nullopt;
    for (const zConfigTable::Row row : table->rows()) {
        // A level without a column gives 0 rather than nothing, so the scene still counts as a
        // union activity.
        if (table->cellToInt32(row.key(), "mapid") == sceneId)
            return level >= 0 && level < std::ssize(kColumns) ? table->cellToInt32(row.key(), kColumns[level])
                                                              : 0;
    }
    return std::nullopt;
}

}  // namespace

int GetTeamInviteRefusal(const CPlayer& player, int sceneId, ESCENELEVEL level)
{
    if (const std::optional<int> needed = levelForUnionActivity(sceneId, level))
        return player.GetRoleLevel() >= *needed ? 0 : kLevelIsTooLow;
    const SceneConfig* scene = SceneConfigMgr::GetInstance()->getSceneConfig(sceneId, level);
    // The null test has to come before HasReached, which takes the scene by reference.
    const bool isOpen = scene && player.GetVarInt("mainbar_hicon_0") > 0 && HasReached(player, *scene);
    return isOpen ? 0 : kSceneIsClosed;
}

bool MayJoinTeamFor(const CPlayer& player, int sceneId)
{
    const std::optional<int> needed = levelForUnionActivity(sceneId, kLevelEasy);
    return needed ? player.GetRoleLevel() >= *needed : IsTeamRoomOpen(player, sceneId);
}
