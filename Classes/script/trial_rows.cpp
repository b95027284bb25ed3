// Trials: how one is entered, what it wants, what its panel tells, and how it ends.
#include "Classes/screens/openers/stages.h"
#include "Classes/screens/stages/basicexercisepage.h"
#include "Classes/screens/stages/copyactivitytallypage.h"
#include "Classes/screens/stages/essentialinformation.h"
#include "Classes/screens/stages/exercisefailpage.h"
#include "Classes/screens/stages/exercisescorepage.h"
#include "Classes/screens/stages/movingtargetpage1.h"
#include "Classes/script/page_binding.h"
#include "Classes/session/game.h"
#include "Classes/world/player/player.h"

using namespace lua;

namespace {

// A part of the information panel.
template <auto Part, auto Method, class... Values>
void tell(Values... values)
{
    if (CEssentialInformation* panel = GetPage<CEssentialInformation>())
        ((panel->*Part)().*Method)(values...);
}

void openResult(int hasWon)
{
    if (!GetInterface())
        return;
    GetInterface()->HideAll();
    if (CPlayer* player = GetMainPlayer(); player && player->GetHP() == 0)
        player->Relive(0, 0, 0);
    if (hasWon)
        OpenPage<CExerciseScorePage>();
    else
        OpenPage<CExerciseFailPage>();
}

constexpr Row kEntry[] = {
    {"OpenBasicExercise", call<[](int activity) { OpenBasicExercisePage(activity, false); }>, {0}},
    {"GetSettleAccountsType", call<GetSettleAccountsType>},
    {"ResetSettleAccountsType", call<ResetSettleAccountsType>},
    {"OpenMaovingTargetPage", call<OpenMaovingTargetPage>, {0, 0, 0}},
    {"OpenMaovingTargetPage1", onPage<&CMovingTargetPage1::Open>, {0, 0, false, 0, 0}},
};

constexpr Row kPanel[] = {
    {"SetSpiderCavesCompleteness",
     call<tell<&CEssentialInformation::GetCave, &CavePart::SetCompleteness, unsigned>>},
    {"SetTheSpiderHoleStringShow",
     call<tell<&CEssentialInformation::GetCave, &CavePart::ShowMessage, int, unsigned>>},
    {"SetSlayBeastNum",
     call<tell<&CEssentialInformation::GetLimitKill, &LimitKillPart::SetSlayBeastNum, int, int>>},
};

constexpr Row kEnd[] = {
    {"OpenExerciseOverPage", call<openResult>},
    {"RewardObtain", call<RewardObtain>},
    {"OpenTally", call<OpenTally>, {0, 0, "", ""}},
};

}  // namespace

void bindTrials(Package& package)
{
    package.addGlobals(kEntry);
    package.addGlobals(kPanel);
    package.addGlobals(kEnd);
}
