// The game's modes: their lists, the pages that lead into them, and the bosses.
#include "Classes/screens/modes/fightbosspage.h"
#include "Classes/screens/modes/fightstagepage.h"
#include "Classes/screens/modes/summonbosspage.h"
#include "Classes/screens/modes/worldbossrankpage.h"
#include "Classes/screens/openers/modes.h"
#include "Classes/script/binding.h"

using namespace lua;

namespace {

constexpr Row kLists[] = {
    {"OpenNewHuoDongPage", call<OpenNewHuoDongPage>, {-1}},
};

constexpr Row kPages[] = {
    {"OpenSpiderCavesPage", call<OpenSpiderCavesPage>}, {"OpenLimitKillPage", call<OpenLimitKillPage>},
    {"OpenTestPlacePage", call<OpenTestPlacePage>},     {"OpenYundartPage", call<OpenYundartPage>},
    {"OpenPlunderdartPage", call<OpenPlunderdartPage>}, {"ShowXunBaoPage", call<ShowXunBaoPage>},
};

constexpr Row kBosses[] = {
    {"InitFightBossData", call<InitFightBossData>},
    {"OpenSummonBossPage", call<OpenSummonBossPage>},
    {"OpenWorldBossPage", call<OpenWorldBossPage>},
    {"AddBossHurtList", call<AddBossHurtList>},
};

}  // namespace

void bindModes(Package& package)
{
    package.addGlobals(kLists);
    package.addGlobals(kPages);
    package.addGlobals(kBosses);
}
