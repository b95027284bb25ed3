#include "Classes/screens/scene_screens.h"

#include "Classes/data/data_tables.h"
#include "Classes/openers/duels.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/modes.h"
#include "Classes/openers/social.h"
#include "Classes/openers/stages.h"
#include "Classes/openers/talk.h"
#include "Classes/openers/tasks.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"

class ActivityPage;
class CGameActivityNotice;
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
        OpenDuelHpBar();
    } else if (caves && caves->cellToInt32(sceneId, "Energy") > 0) {
        openTimedTarget(kCaveTitle, kCaveTarget);
    } else if ((sceneId >= 905 && sceneId <= 908) || (sceneId >= 984 && sceneId <= 986)) {
        openTimedTarget(kTrialTitle, kTrialTarget);
    } else if (sceneId == scene_id::kWorldBoss) {
        OpenWorldBossRank();
    }
}

}  // namespace

void OpenScreensForScene(const CScene& scene)
{
    if (!scene.GetIsFightMap()) {
        LoadActivityPageFile();
        InitDailyChargeActivity();
    }
    ResetFightChatMusic();
    EndTalk();
    QueueHelpAfterFailure();
    if (CPlayer* player = GetMainPlayer(); player && GetGameState() == E_MAINLOOP)
        queueGreetings(*player);
    if (!scene.GetIsFightMap()) {
        DetectionActivitiesOpenTipShow();
        OpenMainbarCotrol(false);
    }
    if (scene.GetSceneID() != scene_id::kArena)
        ForgetStarOpponent();
    openMode(scene.GetSceneID());
}

void TellScreensSceneBegun(const CScene& scene)
{
    if (GetMainPlayer())
        CheckShowFightAgainBt();
    if (scene.GetIsFightMap() == 1) {
        SetEscapeState(true);
        ClearRewards();
    }
    if (scene.GetSceneType() == kTeamFight)
        SetSceneShowTime(false);
    NoteUnionBattleScene(scene.GetSceneID() == scene_id::kUnionBattle);
}
