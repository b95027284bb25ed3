// What scripts do with the screen that lies over a fight.
#include "Classes/screens/hud/mainscenepage.h"
#include "Classes/script/page_binding.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"

using namespace lua;

namespace {

// Lets scripts steer the main screen of a fight, mostly by calling CMainScenePage methods directly
// through the rows. Starting the progress bar touches two objects: the page gets the duration, and
// the main player, if there is one, has XULI set.
void BeginXUProgressBar(unsigned ms)
{
    CallPage(&CMainScenePage::BeginXuli, ms);
    if (CPlayer* player = GetMainPlayer())
        player->SetXULI(true);
}

void ShowBossTip()
{
    if (CMainScenePage* page = GetPage<CMainScenePage>())
        page->ShowBossTip();
}

// BlinkSkill and BlinkSkillIndex reach the same method, so a change to it affects scripts using
// either name. IsCanUseThisSkill is a static member, which is why its row uses call and needs no
// page. Some script names differ from the method behind them, as SetShowByHP does from
// SetShowBuyHP, so search for both.
constexpr Row kRows[] = {
    {"IsMainPlayerCanUseSkill", call<CMainScenePage::IsCanUseThisSkill>},
    {"SetNuState", onPage<&CMainScenePage::SetNuState>},
    {"ReastSkillShowNoTouch", onPage<&CMainScenePage::ReastSkillShowNoTouch>},
    {"SetClickAngerState", onPage<&CMainScenePage::SetClickAngerState>},
    {"BlinkSkill", onPage<&CMainScenePage::BlinkSkill>},
    {"BlinkSkillIndex", onPage<&CMainScenePage::BlinkSkill>},
    {"NoticeUseNewSkill", onPage<&CMainScenePage::SetRenderOpenNewSkillAnim>, {0, 45}},
    {"BeginXUProgressBar", call<BeginXUProgressBar>},
    {"EndXUProgressBar", call<EndXUProgressBar>},
    {"GetIsAutoFight", call<IsAutoFight>},
    {"SetIsAutoFight", onPage<&CMainScenePage::SetIsAutoFight>},
    {"SetShowAutoFightBt", onPage<&CMainScenePage::ShowAutoFightBt>, {true}},
    {"SetShowByHP", onPage<&CMainScenePage::SetShowBuyHP>},
    {"SetRenderAddHPMP", onPage<&CMainScenePage::SetRenderAddHp>},
    {"ShowBossTip", call<ShowBossTip>},
    {"ShowTalkEnd", onPage<&CMainScenePage::ShowTalkEnd>},
    {"SetTimeShow", onPage<&CMainScenePage::SetTimeShow>},
};

}  // namespace

void bindFightScreen(Package& package)
{
    package.addGlobals(kRows);
}
