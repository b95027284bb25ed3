// What scripts tell the screens of a fight: its time, its goals, the player's death and the settlement.
#include <array>
#include <utility>

#include "Classes/screens/stages/panel/daojishipage.h"
#include "Classes/screens/stages/panel/essentialinformation.h"
#include "Classes/screens/stages/results/failpage.h"
#include "Classes/screens/stages/results/scorepage.h"
#include "Classes/script/page_binding.h"
#include "Classes/session/entry/fight_exit.h"
#include "Classes/session/game_manager.h"

using namespace lua;

namespace {

// Passes what scripts report about a fight to the information panel, the countdown and the result
// pages. The helpers look their page up on each call and do nothing when GetPage returns null, so
// scores sent before the score page exists are lost and not kept for later. Most rows become
// globals through bindFightEnd, while bindManagerFightEnd adds two to GameManager.
template <class... Numbers>
void setScore(Numbers... numbers)
{
    if (CSorcePage* page = GetPage<CSorcePage>())
        page->GetSheet().SetSorce(std::array{numbers...});
}

void setTrialStage(int stage, int count)
{
    if (CEssentialInformation* panel = GetPage<CEssentialInformation>())
        panel->GetTrial().SetCurStage(stage, count);
}

int trialStage()
{
    // A script gets 0 when there is no panel, so it should not take 0 as proof that a trial is
    // running.
    CEssentialInformation* panel = GetPage<CEssentialInformation>();
    return panel ? panel->GetTrial().GetGrade() : 0;
}

// Builds the type of setScore from a count. Each index only supplies an int, so three indexes give
// setScore<int, int, int>, and the 23 in kEnd gives a function of 23 ints and an array of 23 for
// SetSorce.
template <size_t... I>
constexpr auto scoreSetter(std::index_sequence<I...>)
{
    return &setScore<decltype(static_cast<int>(I))...>;
}

constexpr Row kInformation[] = {
    {"SetSceneShowTime", onPage<&CEssentialInformation::SetSceneShowTime>, {true}},
    {"GetSceneShowTime", onPage<&CEssentialInformation::GetSceneShowTime>},
    {"SetBasicExerciseTime", call<SetBasicExerciseTime>},
    {"SetGameBeginTime", call<SetGameBeginTime>},
    {"SetFlashScreen", onPage<&CEssentialInformation::SetFlashScreen>},
    {"SetTongTianTaTimeDaoShu", onPage<&CEssentialInformation::SetTongTianTaTimeDaoShu>, {0, 0}},
    {"GetIsEndDaoShu", onPage<&CEssentialInformation::GetIsEndDaoShu>},
    {"SetNotifyStr", onPage<&CEssentialInformation::SetNotice>},
    {"SetTestFinishStage", call<setTrialStage>},
    {"GetShiLianStage", call<trialStage>},
};

constexpr Row kCountdown[] = {
    {"OpenDaoshu", call<OpenDaoshu>, {false}},
    {"OpenDaoshuOver", call<OpenDaoshuOver>, {8, 180168, true}},
    {"CloseDaoshu", call<CloseDaoshu>},
};

// OpenBossChouJiang opens the same CSorcePage that SetFightScore fills, with true fixed by the
// lambda, so the script passes no argument.
constexpr Row kEnd[] = {
    {"SetFightScore", call<scoreSetter(std::make_index_sequence<23>())>},
    {"OpenBossChouJiang", call<[] { OpenPage<CSorcePage>(true); }>},
    {"IsOpenPtCard", onPage<&CSorcePage::IsOpenPtCard>},
    {"IsOpenGoldCard", onPage<&CSorcePage::IsOpenGoldCard>},
    {"FailedForTimeOut", call<FailedForTimeOut>},
    {"SetFailPageNotOpen", onPage<&CFailPage::SetFailPageNotOpen>},
    {"GetIsGiveUpRelive", onPage<&CFailPage::GetIsGiveUpRelive>},
    {"ReliveByFightFail", call<ReliveByFightFail>},
    {"CheckPunish", call<CheckPunish>},
};

// Neither lambda takes a GameManager, hence staticCall. Opening goes through OpenFightResultPage
// with FIGHT_WIN, whereas closing acts on CSorcePage directly.
constexpr Row kManager[] = {
    {"OpenScorePage", staticCall<[] { OpenFightResultPage(FIGHT_WIN); }>},
    {"CloseScorePage", staticCall<[] { ClosePage<CSorcePage>(); }>},
};

}  // namespace

void bindManagerFightEnd(Package& package)
{
    package.addMembers<GameManager>(kManager);
}

void bindFightEnd(Package& package)
{
    package.addGlobals(kInformation);
    package.addGlobals(kCountdown);
    package.addGlobals(kEnd);
}
