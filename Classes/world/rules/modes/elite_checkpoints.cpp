/*
 * Collects the stages of the team level from the table of stages, joined with the scene
 * configuration, and decides for each whether the player may enter. A stage opens through his own
 * score in it or through a win in the stage before, and in both cases only from a certain level
 * on.
 */
#include "Classes/world/rules/modes/elite_checkpoints.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene_config.h"
#include "ga/language/format_text.h"

namespace {

constexpr int kWinFirst = 31429;

}  // namespace

EliteCheckpoints GetEliteCheckpoints(const CPlayer& player)
{
    EliteCheckpoints checkpoints;
    const SceneConfigMgr& scenes = *SceneConfigMgr::GetInstance();
    const zConfigTable* table = GetCustomsPassInformationTable();
    if (!table)
        return checkpoints;
    for (const zConfigTable::Row row : table->rows()) {
        const auto number = [&](const char* column) { return table->cellToInt32(row.key(), column); };
        if (number("SCENEDIFFICULTY") != EliteCheckpoint::kLevel)
            continue;
        EliteCheckpoint checkpoint;
        checkpoint.sceneId = number("SCENEID");
        const SceneConfig* config = scenes.getSceneConfig(checkpoint.sceneId);
        // The map comes from the configuration, and the score cannot be looked up without it.
        if (!config)
            continue;
        checkpoint.mapId = config->mapid;
        checkpoint.name = number("SCENENAMEID");
        checkpoint.triesADay = number("CANCHANGGETIME");
        // The variable is the same for every stage, so a try in one counts against all of them.
        // With 3 a day and 4 used, 0 are left.
        checkpoint.triesLeft = std::max(checkpoint.triesADay - player.GetVarInt("FM_TEAM_SCENE_NUM"), 0);
        checkpoint.headSet = static_cast<unsigned>(number("BOSSHEADPICINDEX"));
        checkpoint.headIcon = static_cast<unsigned>(number("BOSSHEADICON"));
        checkpoint.power = number("RECOMMENDEDFORCE");
        checkpoint.drops = ParseGoods(table->cell(row.key(), "SCENEDROPGOODSNAME1"), kKeys);
        if (const auto prizes = ParseGoods(table->cell(row.key(), "SCENEDROPGOODSNAME3"), kKeys);
            !prizes.empty())
            checkpoint.prize = prizes.front();

        const bool isOldEnough = player.GetRoleLevel() >= number("OPENLEVEL");
        checkpoint.isOpen = isOldEnough && player.GetMapScrore(config->mapid, checkpoint.sceneId) >= 0;
        // No score of his own yet: a score of at least 1 in the previous stage opens this one. The
        // lock text is set whenever that stage is known, even if it turns out to be won, so isOpen
        // has to be asked before the text is shown.
        if (!checkpoint.isOpen) {
            const int previousId = number("PRESCENEID");
            if (const SceneConfig* previous = scenes.getSceneConfig(previousId)) {
                checkpoint.lock =
                    ga::language::formatText(kWinFirst, ga::language::GetStringByID(previous->scenenameid));
                checkpoint.isOpen = isOldEnough && player.GetMapScrore(previous->mapid, previousId) >= 1;
            }
        }
        // If two rows name the same scene, the first one stays.
        checkpoints.emplace(checkpoint.sceneId, std::move(checkpoint));
    }
    return checkpoints;
}
