// The leaderboards and the events that rank players.
#include "Classes/openers/hud.h"
#include "Classes/openers/modes.h"
#include "Classes/screens/modes/arena/thearenadirectpage.h"
#include "Classes/script/page_binding.h"
#include "Classes/world/game.h"
#include "Classes/world/scene/scene_types.h"

using namespace lua;

namespace {

void enterArena()
{
    if (!IsKeptHere(enterArena))
        RequestEnterScene(scene_id::kArena, 0, 0, 1);
}

// Leads into the arena, unless the player is there.
void openRankedArena(const char* json)
{
    CTheArenaDirectPage* page = GetPage<CTheArenaDirectPage>();
    if (page && page->Init(Json::parse(json)) && GetCurrentScene() &&
        GetCurrentSceneID() != scene_id::kArena && IsStillWanted(*page))
        enterArena();
}

constexpr Row kRankings[] = {
    {"OpenOnlinePkPage", call<openRankedArena>},
    {"OpenThousandKillPage", call<OpenThousandKillPage>},
};

}  // namespace

void bindRankings(Package& package)
{
    package.addGlobals(kRankings);
}
