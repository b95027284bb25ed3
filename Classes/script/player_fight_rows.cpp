// The fights between players: the page that lists them, the overlord's, and how they end.
#include "Classes/screens/openers/stages.h"
#include "Classes/screens/stages/exercisebrowsepage.h"
#include "Classes/screens/stages/onlinepkoverpage.h"
#include "Classes/script/page_binding.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/role_state.h"
#include "Classes/world/rules/activity_scenes.h"
#include "Classes/world/rules/overlord.h"

using namespace lua;

namespace {

using Browser = CExerciseBrowsePage;

constexpr int kLadder = 0, kArena = 2;  // places in its list

// Also without a result.
void openBoutResult(const char* json)
{
    COnlinePkOverPage* page = GetPage<COnlinePkOverPage>();
    if (page && page->InitData(Json::parse(json)))
        page->Open();
}

void startLadder()
{
    if (Browser* page = GetPage<Browser>())
        page->TianTi(kLadder, false);
}

void startArena()
{
    if (Browser* page = GetPage<Browser>())
        page->OffLineVs(kArena, true);
}

constexpr Row kBrowser[] = {
    {"OpeneExerciseBrows", call<[] { OpenExerciseBrowsePage(false); }>},
    {"OpenDetalExerciseBrowsPage", call<OpenDetalExerciseBrowsPage>, {1, true}},
    {"OpenTianTiPage", call<startLadder>},
    {"OpenRankPage", call<startArena>},
    {"GetExerciseBrowsPageControlRectfById", onPage<&Browser::GetButtonRectF>},
    {"IsMyRequestSceneType", call<IsMeInActivityScene>},
};

constexpr Row kEnd[] = {
    {"OpenBawangCaculatePage", call<OpenBawangCaculatePage>},
    {"OpenOnlinePkOverPage", call<openBoutResult>},
};

constexpr Row kManager[] = {
    {"SetBaWangState", staticCall<SetBaWangState>},
    {"ClearBawangState", staticCall<ClearBawangState>},
    {"GetIsBaWangFightting", staticCall<[] { return GetRoleState().m_bOnlineBaWang; }>},
};

}  // namespace

void bindPlayerFights(Package& package)
{
    package.addGlobals(kBrowser);
    package.addGlobals(kEnd);
}

void bindManagerPlayerFights(Package& package)
{
    package.addMembers<GameManager>(kManager);
}
