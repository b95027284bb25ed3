/*
 * Lists the stages made for teams and tells how far the player has come with them. The stage table
 * says which scenes are for teams, the scene config gives their map, and the player's variables
 * and map scores give his tries and progress. HasReached is the shared test of progress;
 * IsTeamRoomOpen also asks for the variable of the stage map's icon.
 */
#include "Classes/world/rules/social/team_rooms.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene_config.h"
#include "ga/language/format_text.h"
#include "ga/math/util.h"

namespace {

constexpr int kForTeams = 1;  // a difficulty

int triesLeft(const CPlayer& player, int sceneId, int aDay)
{
    const int used = player.GetVarInt(ga::language::formatText("%d_reward", sceneId).c_str());
    // With 3 tries a day, 1 used leaves 2. A negative count, or one of 3 and more, leaves 0.
    return used >= 0 && used < aDay ? aDay - used : 0;
}

}  // namespace

std::vector<TeamRoom> ListTeamRooms(const CPlayer& player)
{
    std::vector<TeamRoom> rooms;
    const zConfigTable* stages = GetCustomsPassInformationTable();
    if (!stages)
        return rooms;
    for (const zConfigTable::Row row : stages->rows()) {
        const auto number = [&](const char* column) { return stages->cellToInt32(row.key(), column); };
        const int sceneId = ga::math::str2int32(row.key());
        // Null stands for both a stage of another difficulty and one without a config, so the
        // single test below skips either.
        const SceneConfig* scene = number("SCENEDIFFICULTY") == kForTeams
                                       ? SceneConfigMgr::GetInstance()->getSceneConfig(sceneId)
                                       : nullptr;
        if (!scene || sceneId == 0)
            continue;
        const int aDay = number("CANCHANGGETIME");
        // A map score below 0 means that he hasn't been through the stage, as HasReached reads it,
        // so it is raised to 0 for the list.
        rooms.push_back({.sceneId = sceneId,
                         .mapId = scene->mapid,
                         .name = number("SCENENAMEID"),
                         .headSet = static_cast<unsigned>(number("BOSSHEADPICINDEX")),
                         .headIcon = static_cast<unsigned>(number("BOSSHEADICON")),
                         .triesLeft = triesLeft(player, sceneId, aDay),
                         .triesADay = aDay,
                         .score = std::max(player.GetMapScrore(scene->mapid, sceneId), 0),
                         .isOpen = HasReached(player, *scene)});
    }
    std::ranges::sort(rooms, {}, &TeamRoom::sceneId);
    return rooms;
}

bool HasReached(const CPlayer& player, const SceneConfig& scene)
{
    // A score of 0 is enough for the scene itself, while the stage before it must have more than
    // 0.
    if (player.GetMapScrore(scene.mapid, scene.id) >= 0)
        return true;
    const int previousId = cellNumber(GetCustomsPassInformationTable(), scene.id, "PRESCENEID");
    const SceneConfig* previous = SceneConfigMgr::GetInstance()->getSceneConfig(previousId);
    return previous && player.GetMapScrore(previous->mapid, previousId) > 0;
}

bool IsTeamRoomOpen(const CPlayer& player, int sceneId)
{
    const zConfigTable* stages = GetCustomsPassInformationTable();
    const SceneConfig* scene = SceneConfigMgr::GetInstance()->getSceneConfig(sceneId);
    return stages && stages->cellToInt32(sceneId, "SCENEDIFFICULTY") == kForTeams && scene &&
           player.GetVarInt("mainbar_hicon_0") > 0 && HasReached(player, *scene);
}
