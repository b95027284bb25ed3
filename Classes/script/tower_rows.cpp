// The endless tower and the master's test.
#include "Classes/openers/interface.h"
#include "Classes/screens/modes/trials/endlesstrialpage.h"
#include "Classes/screens/modes/trials/mastertestpage.h"
#include "Classes/screens/modes/trials/wujinshilianwaitingpage.h"
#include "Classes/screens/stages/panel/essentialinformation.h"
#include "Classes/script/page_binding.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"

using namespace lua;

namespace {

using Tower = CEndlessTrialPage;

// The figure is chosen by a pointer to a member at compile time, so each row gets a function of
// its own: figure<&MasterFigures::attack> reads attack.
template <int MasterFigures::*Figure>
int figure()
{
    const CMasterTestPage* page = GetPage<CMasterTestPage>();
    // Without the page the figure is 0, which a script cannot tell from a real 0.
    return page ? page->GetMaster().*Figure : 0;
}

void setKillGoal(int kind, int goal, int kills)
{
    // The goal is kept by the panel, so without the panel the call has no effect.
    if (CEssentialInformation* panel = GetPage<CEssentialInformation>())
        panel->GetMaster().SetNeedKillNum(kind, goal, kills);
}

void preloadChosenSkills()
{
    CPlayer* player = GetMainPlayer();
    // The player is tested in the loop's condition, so without one no slot is looked at. The slots
    // run from 0 to kSlots - 1.
    for (int slot = 0; player && slot < CMasterTestPage::kSlots; ++slot) {
        // -1 stands for a slot without a skill. Any other number is preloaded, 0 included.
        if (const int skill = CallPage(&CMasterTestPage::GetSkillByIndex, slot).skill; skill != -1)
            player->PreLoadSkill(skill);
    }
}

void winMasterTest()
{
    // Comes before the page is looked up, so that no pointer to it is held while the game changes
    // over.
    ReturnToMainLoopGame();
    CMasterTestPage* page = GetPage<CMasterTestPage>();
    if (!page)
        return;
    // The result is set first, so that the page already knows of the victory when it is handed
    // over as a dialog.
    page->SetWon(true);
    GameManager::GetInstance()->AddPopDialog(page);
}

// A bare Tower_OnceChallenge() passes true, the value in braces.
constexpr Row kTower[] = {
    {"Tower_ResetChallenge", onPage<&Tower::ResetChallenge>},
    {"Tower_OnceChallenge", onPage<&Tower::OnceChallenge>, {true}},
    {"ResetEndlessTrialEnter", onPage<&Tower::ResetEnterScene>},
    {"IsEndlessTrialEnter", onPage<&Tower::IsEnterScene>},
    {"GetEndlessTrialEnterNumber", onPage<&Tower::GetEndlessTrialEnterNumber>},
    {"OpenWujinshilianPage", openPage<Tower>},
    {"OpneWujinshilianwaiting", openPage<CWujinshilianwaitingPage>},
};

// The six figures can be asked for at any time, as figure() copes with a missing page.
constexpr Row kMaster[] = {
    {"OpenMasterTestPage", openPage<CMasterTestPage>},
    {"GetMasterAtk", call<figure<&MasterFigures::attack>>},
    {"GetMasterHP", call<figure<&MasterFigures::health>>},
    {"GetMasterPower", call<figure<&MasterFigures::power>>},
    {"GetMasterDefense", call<figure<&MasterFigures::defence>>},
    {"GetMasterShanBi", call<figure<&MasterFigures::dodge>>},
    {"GetMasterBaoji", call<figure<&MasterFigures::critical>>},
    {"PreSkillInMasterTest", call<preloadChosenSkills>},
    {"SetMasterNeedKillNum", call<setKillGoal>},
    {"MasterTestWin", call<winMasterTest>},
};

}  // namespace

// Both tables become globals, so their names must not clash with each other.
void bindTower(Package& package)
{
    package.addGlobals(kTower);
    package.addGlobals(kMaster);
}
