/*
 * Refreshes what the rules for goods, titles, sets, wings, the horcrux, activity scenes, tasks,
 * gift bags and routes keep, by calling one loader after another.
 */
#include "Classes/world/rules/rules.h"

#include "Classes/world/rules/gear/horcrux.h"
#include "Classes/world/rules/gear/set_bonuses.h"
#include "Classes/world/rules/goods/gift_bags.h"
#include "Classes/world/rules/goods/goods_info.h"
#include "Classes/world/rules/modes/scene_route.h"
#include "Classes/world/rules/role/titles.h"
#include "Classes/world/rules/role/wings.h"
#include "Classes/world/rules/tasks/activity_scenes.h"
#include "Classes/world/rules/tasks/task_chains.h"
#include "Classes/world/shared_scripts.h"

void LoadRules()
{
    initAllGoodsSimpInfo();
    ReadTitleCsvData();
    GetSetBonuses().LoadAllEquipUpgradeOrStarAddProTable();
    // These counts come from script functions found by name, so renaming one in the scripts means
    // changing it here too.
    GetWingBook().Load(ScriptedNumber("GetWingMaxNum"), ScriptedNumber("GetWingAdvanceMaxNum"));
    SetMaxHorcruxRow(ScriptedNumber("GetMaxHorcruxLevel"));
    LoadActivityScenes();
    GetTaskChains().ReadAllTaskSimpleInfo();
    ReadGiftBagData();
    GetSceneRoute().LoadWordTrainRoadFile();
    GetSceneRoute().LoadSceneIdSimpleInfo();
}
