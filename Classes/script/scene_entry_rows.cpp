// Where the player is, and how scripts take him elsewhere.
#include "Classes/lua/lua_script.h"
#include "Classes/lua/packages.h"
#include "Classes/script/binding.h"
#include "Classes/session/entry/fight_exit.h"
#include "Classes/session/entry/scene_entry.h"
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
        EnterSceneUnasked(scene);
}

// A scene, its monsters and their skills know when a fight is over. What the player taps runs in his own
// script or in those of the screens.
bool belongsToScene(const ScriptState& script)
{
    const CPlayer* player = GetMainPlayer();
    const CToLuaScript* own = player ? player->GetScript() : nullptr;
    return script.package() == tolua_LuaScene_open && !(own && own->GetFileName() == script.file());
}

int enterScene(const Call& call)
{
    // Whoever leads on from the beginning is meant to.
    const bool isAsked = !IsBeginning(GetCurrentSceneID()) && !belongsToScene(ScriptState::of(call.L));
    (isAsked ? EnterScene : EnterSceneUnasked)(toNumber<int>(call.arguments[0].number),
                                               toNumber<int>(call.arguments[1].number));
    return 0;
}
constexpr Function kEnterScene = {enterScene, nullptr, call<EnterScene>.parameters};

int CurSceneRewardTime()
{
    return GetCurrentScene() ? GetSceneRewardFactor(GetCurrentSceneID()) : 1;
}

constexpr Row kGlobals[] = {
    {"GetMainPlayer", call<GetMainPlayer>},
    {"GetCurrentScene", call<GetCurrentScene>},
    {"EnterScene", kEnterScene, {0}},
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
