// Where the player is, and how scripts take him elsewhere.
#include "Classes/script/binding.h"
#include "Classes/session/entry/fight_exit.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/modes/stages.h"
#include "Classes/world/scene/scene.h"

using namespace lua;

namespace {

// Fights in a place of trials again.
void TestPlaceConFight()
{
    if (const int scene = GetCurrentSceneID(); IsTestPlace(scene))
        EnterScene(scene, 0);
}

int CurSceneRewardTime()
{
    return GetCurrentScene() ? GetSceneRewardFactor(GetCurrentSceneID()) : 1;
}

constexpr Row kGlobals[] = {
    {"GetMainPlayer", call<GetMainPlayer>},
    {"GetCurrentScene", call<GetCurrentScene>},
    {"EnterScene", call<EnterScene>, {0}},
    {"EnterLine", call<EnterLine>, {0, 1}},
    {"ReturnToMainLoopGame", call<ReturnToMainLoopGame>},
    {"TestPlaceConFight", call<TestPlaceConFight>},
    {"CurSceneRewardTime", call<CurSceneRewardTime>},
    {"OpenWorldMsgBox", call<[](const char* text, bool /*flag*/) { WinWorldBoss(text); }>},
};

}  // namespace

void bindSceneEntry(Package& package)
{
    package.addGlobals(kGlobals);
}
