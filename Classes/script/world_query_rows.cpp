// Questions about the ground, scenes and tasks that need no object.
#include "Classes/script/binding.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player_records.h"
#include "Classes/world/rules/tasks/npc_names.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/scene/scene_config.h"

using namespace lua;

namespace {

// A scene without a configuration gives 1000, so a script gets a number for an unknown id too.
int fightBeginScene(int scene)
{
    constexpr int kFirstTown = 1000;
    // The lookup is made for the easy level whatever level is being played.
    const SceneConfig* config =
        SceneConfigMgr::GetInstance()->getSceneConfig(static_cast<unsigned>(scene), kLevelEasy);
    return config ? config->fightbeginscene : kFirstTown;
}

// Gives null both when no scene runs and when the scene doesn't find the id.
CMonster* monsterById(unsigned id)
{
    const CScene* scene = GetCurrentScene();
    return scene ? scene->GetMonsterByID(id) : nullptr;
}

// comp orders two task items by their third extra value, smaller first: 3 before 5 is true, 5
// before 5 is false, as a sort needs.
constexpr Row kGlobals[] = {
    {"positionInBlock", call<PathAStar::IsBlock>},
    {"GetFightBeginScene", call<fightBeginScene>},
    {"GetMonsterByID", call<monsterById>},
    {"IsSameTaskNpc", call<IsSameTaskNpc>},
    {"comp", call<[](const taskItem& a, const taskItem& b) { return a.extra[2] < b.extra[2]; }>},
};

}  // namespace

void bindWorldQueries(Package& package)
{
    package.addGlobals(kGlobals);
}
