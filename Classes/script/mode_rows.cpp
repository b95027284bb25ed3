// The game's modes: their lists, the pages that lead into them, and the bosses.
#include "Classes/openers/interface.h"
#include "Classes/screens/modes/bosses/beatingmasterplannerpage.h"
#include "Classes/screens/modes/bosses/elitebosspage.h"
#include "Classes/screens/modes/bosses/fightbosspage.h"
#include "Classes/screens/modes/bosses/summonbosspage.h"
#include "Classes/screens/modes/bosses/worldbossrankpage.h"
#include "Classes/screens/modes/events/foreverguardpage.h"
#include "Classes/screens/modes/fightstagepage.h"
#include "Classes/screens/modes/trials/testplacepage.h"
#include "Classes/screens/page_classes.h"
#include "Classes/screens/stages/map/worldmappage.h"
#include "Classes/screens/stages/panel/daojishipage.h"
#include "Classes/screens/stages/results/yonghengshouweiscorepage.h"
#include "Classes/script/page_binding.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/format_text.h"

using namespace lua;
using ga::language::cutText;
using ga::language::formatText;

namespace {

// Without an argument, OpenNewHuoDongPage receives -1.
constexpr Row kLists[] = {
    {"OpenNewHuoDongPage", call<OpenNewHuoDongPage>, {-1}},
};

// Opening these takes no preparation, so the page's class is all a row has to name.
constexpr Row kPages[] = {
    {"OpenSpiderCavesPage", openPage<CSpiderCavesPage>},
    {"OpenLimitKillPage", openPage<CLimitKill>},
    {"OpenTestPlacePage", openPage<CTestPlacePage>},
    {"OpenYundartPage", openPage<CSuppliesToEscortPage>},
    {"OpenPlunderdartPage", openPage<CSuppliesPlunderedPage>},
    {"ShowXunBaoPage", openPage<CXunBaoMainPage>},
};

// The world boss page is opened directly by its class; the other pages here have opening functions
// of their own, which a change to how they open must go through.
constexpr Row kBosses[] = {
    {"InitFightBossData", call<InitFightBossData>},
    {"OpenSummonBossPage", call<OpenSummonBossPage>},
    {"OpenWorldBossPage", openPage<CWorldBossPage>},
    {"AddBossHurtList", call<AddBossHurtList>},
    {"OpenEliteBossPage", call<OpenEliteBossPage>},
    {"OpenBeatingMasterPlannerPage", call<OpenBeatingMasterPlannerPage>},
    {"GetBzzchBossTime", call<GetBzzchBossTime>},
    {"SetBeatingMasterPlannerData", call<SetBeatingMasterPlannerData>},
};

// What somebody in an eternal guard has done.
void tellOfGuard(unsigned id, int kind)
{
    // The position in this list is the kind that scripts send: 0 gives 130114, 1 gives 130115 and
    // 2 gives 130119. The numbers have a gap, so they can't be computed from the kind. A line
    // added at the end widens the accepted range by itself.
    constexpr int kLines[] = {130114, 130115, 130119};
    // Applies to the finished line with the name filled in, so a long name costs the end of the
    // sentence.
    constexpr size_t kLongestLine = 50;  // bytes
    const CScene* scene = GetCurrentScene();
    // Players are found through the same lookup as monsters. Without a scene there is no player
    // either, and nothing is shown.
    const CPlayer* player = scene ? scene->FindMonsterById(id) : nullptr;
    // The kind is checked before it is used as an index, so -1 or 3 shows nothing. A line is also
    // dropped while the game waits to enter a scene.
    if (player && GetGameState() != E_WAITINGENTERSCENE && kind >= 0 && kind < std::ssize(kLines))
        OpenDaoshu(std::string(cutText(formatText(kLines[kind], player->GetName()), kLongestLine)), 3, false);
}

// ShowForeverGuardPage does nothing while there is no interface. It resets unless a script passes
// false, and the score page receives 5 when its argument is left out.
constexpr Row kGuard[] = {
    {"ShowForeverGuardPage",
     call<[](bool reset) {
         if (CInterface* screens = GetInterface())
             screens->ShowForeverGuardPage(reset);
     }>,
     {true}},
    {"SetForeverGuardWaveTips", onPage<&CForeverGuardPage::SetWaveTipsText>},
    {"SetCurLevelReward", onPage<&CForeverGuardPage::SetCurReward>},
    {"ShowForeverGuardPlayerTips", call<tellOfGuard>},
    {"OpenYonghengshouweiscorepage", call<OpenYonghengshouweiscorepage>, {5}},
};

// IsWorldMapOpen only asks after the page and doesn't open it.
constexpr Row kPlaces[] = {
    {"GetPlaceDiffState", call<GetPlaceDiffState>},
    {"OPenWorldMap", call<OPenWorldMap>},
    {"GetMapInWorldMapPos", call<GetMapInWorldMapPos>},
    {"IsWorldMapOpen", call<IsPageOpen<CWorldMapPage>>},
};

}  // namespace

void bindModes(Package& package)
{
    package.addGlobals(kLists);
    package.addGlobals(kPages);
    package.addGlobals(kBosses);
    package.addGlobals(kGuard);
    package.addGlobals(kPlaces);
}
