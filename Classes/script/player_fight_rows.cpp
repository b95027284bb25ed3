// The fights between players: the page that lists them, the overlord's, and how they end.
#include "Classes/openers/duels.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/modes.h"
#include "Classes/openers/stages.h"
#include "Classes/screens/modes/arena/bout.h"
#include "Classes/screens/modes/arena/exercisebrowsepage.h"
#include "Classes/screens/modes/arena/highladderchallengepage.h"
#include "Classes/screens/modes/arena/jingjichangrewardpage.h"
#include "Classes/screens/modes/arena/onlinepkoverpage.h"
#include "Classes/script/page_binding.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/modes/overlord.h"
#include "Classes/world/rules/tasks/activity_scenes.h"

using namespace lua;

namespace {

using Browser = CExerciseBrowsePage;

constexpr int kLadder = 0, kArena = 2;  // places in its list

// Also without a result.
void openBoutResult(const char* json)
{
    // Unlike the fillAndOpen rows, this hands the parsed text on even when it is empty and leaves
    // the verdict to InitData: the page opens only if that returns true. It doesn't ask
    // IsStillWanted either.
    COnlinePkOverPage* page = GetPage<COnlinePkOverPage>();
    if (page && page->InitData(Json::parse(json)))
        page->Open();
}

void startLadder()
{
    // GetPage gives null when there is no such page, and then the call does nothing. The same goes
    // for startArena.
    if (Browser* page = GetPage<Browser>())
        page->TianTi(kLadder, false);
}

void startArena()
{
    if (Browser* page = GetPage<Browser>())
        page->OffLineVs(kArena, true);
}

void fightOnLadder(int place)
{
    // A script that names no place sends -1, the default in kBouts.
    CallPage(&CHighLadderChallengePage::EnterChallengeScene, place);
}

void openTrialResult(bool isWon, int kind, int value)
{
    CallPage(&CJingJiChangRewardPage::OpenBasicExericseReward, isWon, kind, value);
}

// Scripts pass bare numbers, and second comes before first. The named fields below show which
// number goes where, so two of them can't be swapped unseen. Designated initializers have to
// follow the order in which the struct declares its fields, so reordering those means reordering
// these.
void openBossResult(bool isWon, int value, int rank, int second, int first, int goods1, int goods2,
                    int goods3, int goods4)
{
    if (CJingJiChangRewardPage* page = GetPage<CJingJiChangRewardPage>())
        page->Open(isWon, {.value = value,
                           .rank = rank,
                           .second = second,
                           .first = first,
                           .goods = {goods1, goods2, goods3, goods4}});
}

// OpenJingJiChangRewardPage has the same defaults, true, 1000 and 10, in kManager. A change has to
// be made in both tables, or the global and the member will differ.
constexpr Row kBouts[] = {
    {"FightLadderPlayerByIndex", call<fightOnLadder>, {-1}},
    {"ShowJingJiChangHpPage", call<ShowJingJiChangHpPage>, {0}},
    {"Settlement", call<Settlement>},
    {"AddBossRewardList", call<openBossResult>},
    {"OpenBasicExerciseRewardPage", call<openTrialResult>},
    {"OpenJingJiChangRewardPage", call<OpenJingJiChangRewardPage>, {true, 1000, 10}},
};

// Some keys and their functions differ in name: OpenTianTiPage starts the ladder, and OpenRankPage
// the arena. For OpenDetalExerciseBrowsPage, 1 and true are the last two arguments when a script
// leaves them out.
constexpr Row kBrowser[] = {
    {"OpeneExerciseBrows", call<[] { OpenPage<CExerciseBrowsePage>(false); }>},
    {"OpenDetalExerciseBrowsPage", onPage<&CExerciseBrowsePage::TouchVsByIndex>, {1, true}},
    {"OpenTianTiPage", call<startLadder>},
    {"OpenRankPage", call<startArena>},
    {"GetExerciseBrowsPageControlRectfById", onPage<&Browser::GetButtonRectF>},
    {"IsMyRequestSceneType", call<IsMeInActivityScene>},
};

constexpr Row kEnd[] = {
    {"OpenBawangCaculatePage", call<OpenBawangCaculatePage>},
    {"OpenOnlinePkOverPage", call<openBoutResult>},
};

// These are bound with staticCall because they take no GameManager. GetIsBaWangFightting reads a
// field of the role's state, so it needs a lambda to make a function of it.
constexpr Row kManager[] = {
    {"SetBaWangState", staticCall<SetBaWangState>},
    {"ClearBawangState", staticCall<ClearBawangState>},
    {"OpenJingJiChangRewardPage", staticCall<OpenJingJiChangRewardPage>, {true, 1000, 10}},
    {"OpenBasicExerciseRewardPage", staticCall<openTrialResult>},
    {"GetIsBaWangFightting", staticCall<[] { return GetRoleState().m_bOnlineBaWang; }>},
};

}  // namespace

void bindPlayerFights(Package& package)
{
    package.addGlobals(kBrowser);
    package.addGlobals(kEnd);
    package.addGlobals(kBouts);
}

void bindManagerPlayerFights(Package& package)
{
    package.addMembers<GameManager>(kManager);
}
