#include "Classes/screens/scene_screens.h"

#include "Classes/data/data_tables.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/modes.h"
#include "Classes/openers/stages.h"
#include "Classes/openers/talk.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/screens/hud/namebarpage.h"
#include "Classes/screens/modes/arena/jingjichangmyhppage.h"
#include "Classes/screens/modes/bosses/worldbossrankpage.h"
#include "Classes/screens/social/partners/mercenarypage2.h"
#include "Classes/screens/social/unions/unionbattlepage.h"
#include "Classes/screens/stages/panel/essentialinformation.h"
#include "Classes/screens/stages/panel/limit_kill_part.h"
#include "Classes/screens/stages/results/failpage.h"
#include "Classes/screens/stages/results/scorepage.h"
#include "Classes/screens/tasks/activitypage.h"
#include "Classes/screens/tasks/dailychargeactivitypage.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/voice/voice.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"

class CGameActivityNotice;
class CHelpSystemPage;
class CSignInRewardPage;

namespace {

enum Text { kCaveTitle = 11358, kCaveTarget = 11359, kTrialTitle = 40081, kTrialTarget = 40082 };

constexpr int kTeamFight = 4;

// False without the page.
template <class Page>
bool queue()
{
    ga::ui::Dialog* page = GetPageDialog<Page>();
    GameManager::GetInstance()->AddPopDialog(page);
    return page;
}

void queueGreetings(CPlayer& player)
{
    bool& isFirstLoad = GetRoleState().m_bFirstLoad;
    if (isFirstLoad && player.GetVarInt("function_everyday_sign") > 0 && player.GetVarInt("SIGN_DAY") == 0)
        isFirstLoad = !queue<CSignInRewardPage>();
    if (player.GetVarInt("GAME_NOTICE") < 1 && player.GetVarInt("function_gameactivitynotice") > 0) {
        queue<CGameActivityNotice>();
        queue<ActivityPage>();
        player.StorageVariable("GAME_NOTICE", 1, 1);
    }
}

void openTimedTarget(Text title, Text target)
{
    SetGameState(E_SPIDERCAVE);
    OpenMaovingTargetPage(title, target, 0);
}

void openMode(int sceneId)
{
    const zConfigTable* caves = GetSpiderCavesTable();
    if (sceneId == scene_id::kArena) {
        SetGameState(E_JINGJICHANG);
        ShowJingJiChangHpPage(0);
    } else if (sceneId == scene_id::kDuel) {
        SetGameState(E_JINGJICHANG);
        CallPage(&CJingJiChangeMyHpPage::SetShowBar, true);
        OpenPage<CJingJiChangeMyHpPage>();
    } else if (caves && caves->cellToInt32(sceneId, "Energy") > 0) {
        openTimedTarget(kCaveTitle, kCaveTarget);
    } else if (IsLimitKillScene(sceneId)) {
        openTimedTarget(kTrialTitle, kTrialTarget);
    } else if (sceneId == scene_id::kWorldBoss) {
        CallPage(&CWorldBossRankPage::ClearData);
        OpenPage<CWorldBossRankPage>();
    }
}

}  // namespace

void OpenScreensForScene(const CScene& scene)
{
    if (!scene.GetIsFightMap()) {
        CallPage(&ActivityPage::loadFile);
        CallPage(&CDailyChargeActivityPage::InitData);
    }
    ResetMusic();
    EndTalk();
    if (CallPage(&CFailPage::TakeHelpRequest))
        queue<CHelpSystemPage>();
    if (CPlayer* player = GetMainPlayer(); player && GetGameState() == E_MAINLOOP)
        queueGreetings(*player);
    if (!scene.GetIsFightMap()) {
        DetectionActivitiesOpenTipShow();
        CallPage(&CMainBarPage::OpenControl, false);
    }
    if (scene.GetSceneID() != scene_id::kArena)
        CMercenaryPage2::SetTiaoZhanMingXingPlayer(nullptr);
    openMode(scene.GetSceneID());
}

void TellScreensSceneBegun(const CScene& scene)
{
    if (GetMainPlayer())
        CallPage(&CSorcePage::CheckShowFightAgainBt);
    if (scene.GetIsFightMap() == 1)
        CallPage(&CNameBarPage::SetEscapeState, true);
    if (scene.GetSceneType() == kTeamFight)
        CallPage(&CEssentialInformation::SetSceneShowTime, false);
    CallPage(&CUnionBattlePage::NoteScene, scene.GetSceneID() == scene_id::kUnionBattle);
}
