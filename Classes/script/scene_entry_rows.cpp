// Where the player is, and how scripts take him elsewhere.
#include "Classes/script/binding.h"
#include "Classes/session/game.h"
#include "Classes/session/scene_entry.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"

using namespace lua;

namespace {

constexpr Row kGlobals[] = {
    {"GetMainPlayer", call<GetMainPlayer>},
    {"GetCurrentScene", call<GetCurrentScene>},
    {"EnterScene", call<EnterScene>, {0}},
    {"EnterLine", call<EnterLine>, {0, 1}},
    {"ReturnToMainLoopGame", call<ReturnToMainLoopGame>},
};

}  // namespace

void bindSceneEntry(Package& package)
{
    package.addGlobals(kGlobals);
}
