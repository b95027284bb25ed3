/*
 * Decides whether a player may go to a scene with a team. A scene in the table of union activities
 * asks for a role level alone; any other asks how far the player has come through the stages. The
 * public functions try the first rule and fall back on the second, except IsTeamRoomOpen, which
 * knows just the stages.
 */
#include "Classes/world/rules/team_invites.h"

#include <iterator>
#include <optional>

#include "Classes/session/data/config_db.h"
#include "Classes/session/data/data_tables.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene_config.h"

namespace {

constexpr int kSceneIsClosed = 30623, kLevelIsTooLow = 30628;

// Empty for a scene that is no activity of the unions.
std::optional<int> levelForUnionActivity(int sceneId, ESCENELEVEL level)
{
    // Indexed by the level, so the order must follow the values of ESCENELEVEL.
    constexpr const char* kColumns[] = {"normal_level", "hard_level", "dream_level"};
    const zConfigTable* table = GetSociatyActivityTable();
    if (!table)
        return std::nullopt;
    for (const zConfigTable::Row row : table->rows()) {
        // The first row with this scene decides. A level without a column gives 0, which still
        // marks the scene as an activity but asks for no role level.
        if (table->cellToInt32(row.key(), "mapid") == sceneId)
            return level >= 0 && level < std::ssize(kColumns) ? table->cellToInt32(row.key(), kColumns[level])
                                                              : 0;
    }
    return std::nullopt;
}

// He has been through it, or has scored in the scene before it.
bool hasReached(const CPlayer& player, const SceneConfig* scene)
{
    if (!scene || player.GetVarInt("mainbar_hicon_0") < 1)
        return false;
    // For the scene itself a score of 0 is enough, while the one before it needs more than 0.
    if (player.GetMapScrore(scene->mapid, scene->id) >= 0)
        return true;
    const zConfigTable* stages = GetCustomsPassInformationTable();
    // Without the table the id is 0, and the answer rests on whether a scene has that id.
    const int previousId = stages ? stages->cellToInt32(scene->id, "PRESCENEID") : 0;
    const SceneConfig* previous = SceneConfigMgr::GetInstance()->getSceneConfig(previousId);
    return previous && player.GetMapScrore(previous->mapid, previousId) > 0;
}

}  // namespace

int GetTeamInviteRefusal(const CPlayer& player, int sceneId, ESCENELEVEL level)
{
    // Tests whether there is a value, not the value: a needed level of 0 still ends the matter
    // here.
    if (const std::optional<int> needed = levelForUnionActivity(sceneId, level))
        return player.GetRoleLevel() >= *needed ? 0 : kLevelIsTooLow;
    return hasReached(player, SceneConfigMgr::GetInstance()->getSceneConfig(sceneId, level)) ? 0
                                                                                             : kSceneIsClosed;
}

bool IsTeamRoomOpen(const CPlayer& player, int sceneId)
{
    constexpr int kForTeams = 1;
    const zConfigTable* stages = GetCustomsPassInformationTable();
    return stages && stages->cellToInt32(sceneId, "SCENEDIFFICULTY") == kForTeams &&
           hasReached(player, SceneConfigMgr::GetInstance()->getSceneConfig(sceneId));
}

bool MayJoinTeamFor(const CPlayer& player, int sceneId)
{
    // No difficulty is passed in, so the level for the easy one decides.
    const std::optional<int> needed = levelForUnionActivity(sceneId, kLevelEasy);
    return needed ? player.GetRoleLevel() >= *needed : IsTeamRoomOpen(player, sceneId);
}
