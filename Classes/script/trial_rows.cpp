// Trials: how one is entered, what it wants, what its panel tells, and how it ends.
#include "Classes/openers/interface.h"
#include "Classes/openers/stages.h"
#include "Classes/screens/modes/trials/basicexercisepage.h"
#include "Classes/screens/stages/panel/essentialinformation.h"
#include "Classes/screens/stages/panel/movingtargetpage1.h"
#include "Classes/screens/stages/results/copyactivitytallypage.h"
#include "Classes/screens/stages/results/exercisefailpage.h"
#include "Classes/screens/stages/results/exercisescorepage.h"
#include "Classes/script/page_binding.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/format_text.h"

using namespace lua;

namespace {

// A part of the information panel.
template <auto Part, auto Method, class... Values>
void tell(Values... values)
{
    // A call that comes while the panel isn't there is dropped; nothing is kept to be shown once
    // it opens. Part picks the section of the panel and Method what is done to it, so one body
    // serves the rows of kPanel that write there.
    if (CEssentialInformation* panel = GetPage<CEssentialInformation>())
        ((panel->*Part)().*Method)(values...);
}

// A player has come into the overlord's scene, or left it.
template <int Text>
void tellOfPlayer(unsigned id)
{
    const CScene* scene = GetCurrentScene();
    // The name is read from the player in the scene, so a leave message must come before the
    // player is taken out of it. With no scene or no such id, no text is added.
    if (const CPlayer* player = scene ? scene->FindMonsterById(id) : nullptr)
        tell<&CEssentialInformation::GetOverlord, &OverlordPart::AddOtherInfo>(
            ga::language::formatText(Text, player->GetName()));
}

// Any number but 0 counts as a win.
void openResult(int hasWon)
{
    // Without an interface the whole ending is skipped, the revival included.
    if (!GetInterface())
        return;
    // Hiding comes first; after the result page had opened, it would take that page away too.
    GetInterface()->HideAll();
    // Only a player with exactly 0 HP is revived; one who ended the trial alive keeps HP and
    // place.
    if (CPlayer* player = GetMainPlayer(); player && player->GetHP() == 0)
        player->Relive(0, 0, 0);
    if (hasWon)
        OpenPage<CExerciseScorePage>();
    else
        OpenPage<CExerciseFailPage>();
}

// Two script names lead here, SetSlayBeastNum and SetKillNum of the manager, and both overwrite
// the same two counts. After SetKillNum(3, 10), GetKillTNum gives 3 and GetKillENum gives 10.
// Despite the name of its field, the second number isn't used here to limit the first.
void setKills(int total, int others)
{
    GetRoleState().m_nKilledMonsters = total;
    GetRoleState().m_nKilledMonstersMax = others;
}

// The values in braces stand in for arguments that a script leaves off at the end.
// OpenMaovingTargetPage1 takes six and has five such values, so its first must be given.
constexpr Row kEntry[] = {
    {"OpenBasicExercise", call<[](int activity) { OpenPage<CBasicExercisePage>(activity, false); }>, {0}},
    {"GetSettleAccountsType", call<GetSettleAccountsType>},
    {"ResetSettleAccountsType", call<ResetSettleAccountsType>},
    {"OpenMaovingTargetPage", call<OpenMaovingTargetPage>, {0, 0, 0}},
    {"OpenMaovingTargetPage1",
     onPage<pick<int, int, int, bool, int, int>(&CMovingTargetPage1::Open)>,
     {0, 0, false, 0, 0}},
};

// The types after each method are those of the script's arguments and must fit its parameters.
// SetSlayBeastNum goes to the role state instead and so works without the panel.
constexpr Row kPanel[] = {
    {"SetSpiderCavesCompleteness",
     call<tell<&CEssentialInformation::GetCave, &CavePart::SetCompleteness, unsigned>>},
    {"SetTheSpiderHoleStringShow",
     call<tell<&CEssentialInformation::GetCave, &CavePart::ShowMessage, int, unsigned>>},
    {"SetSlayBeastNum", call<setKills>},
    {"AddBaWangScoreInfo",
     call<tell<&CEssentialInformation::GetOverlord, &OverlordPart::AddScoresInfo, int, int>>},
    {"AddBaWangKillInfo",
     call<tell<&CEssentialInformation::GetOverlord, &OverlordPart::AddPlayerKillInfo, int, int>>},
    {"AddBaWangKillerInfo", call<tell<&CEssentialInformation::GetOverlord, &OverlordPart::AddKillerInfo,
                                      unsigned, unsigned, unsigned, int>>},
    {"AddBaWangEnterInfo", call<tellOfPlayer<180142>>},
    {"AddBaWangLeaveInfo", call<tellOfPlayer<180144>>},
};

constexpr Row kEnd[] = {
    {"OpenExerciseOverPage", call<openResult>},
    {"RewardObtain", call<RewardObtain>},
    {"OpenTally", call<OpenTally>, {0, 0, "", ""}},
};

constexpr Row kManager[] = {
    {"SetKillNum", staticCall<setKills>},
    {"GetKillTNum", staticCall<[] { return GetRoleState().m_nKilledMonsters; }>},
    {"GetKillENum", staticCall<[] { return GetRoleState().m_nKilledMonstersMax; }>},
};

}  // namespace

void bindManagerTrials(Package& package)
{
    package.addMembers<GameManager>(kManager);
}

void bindTrials(Package& package)
{
    package.addGlobals(kEntry);
    package.addGlobals(kPanel);
    package.addGlobals(kEnd);
}
