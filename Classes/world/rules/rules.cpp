#include "Classes/world/rules/rules.h"

#include "Classes/session/game.h"
#include "Classes/session/lua/lua_script.h"
#include "Classes/world/rules/activity_scenes.h"
#include "Classes/world/rules/gift_bags.h"
#include "Classes/world/rules/goods_info.h"
#include "Classes/world/rules/horcrux.h"
#include "Classes/world/rules/scene_route.h"
#include "Classes/world/rules/set_bonuses.h"
#include "Classes/world/rules/task_chains.h"
#include "Classes/world/rules/titles.h"
#include "Classes/world/rules/wings.h"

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
