#include "Classes/world/rules/rules.h"

#include "Classes/lua/lua_script.h"
#include "Classes/world/game.h"
#include "Classes/world/rules/gear/horcrux.h"
#include "Classes/world/rules/gear/set_bonuses.h"
#include "Classes/world/rules/goods/gift_bags.h"
#include "Classes/world/rules/goods/goods_info.h"
#include "Classes/world/rules/modes/scene_route.h"
#include "Classes/world/rules/role/titles.h"
#include "Classes/world/rules/role/wings.h"
#include "Classes/world/rules/tasks/activity_scenes.h"
#include "Classes/world/rules/tasks/task_chains.h"

namespace {

int scriptedNumber(const char* function)
{
    CToLuaScript* script = GetPublicScript();
    return script ? script->call(function) : 0;
}

}  // namespace

void LoadRules()
{
    initAllGoodsSimpInfo();
    ReadTitleCsvData();
    GetSetBonuses().LoadAllEquipUpgradeOrStarAddProTable();
    GetWingBook().Load(scriptedNumber("GetWingMaxNum"), scriptedNumber("GetWingAdvanceMaxNum"));
    SetMaxHorcruxRow(scriptedNumber("GetMaxHorcruxLevel"));
    LoadActivityScenes();
    GetTaskChains().ReadAllTaskSimpleInfo();
    ReadGiftBagData();
    GetSceneRoute().LoadWordTrainRoadFile();
    GetSceneRoute().LoadSceneIdSimpleInfo();
}
