// How a scene comes alive once it is loaded.
#include "Classes/data/user_options.h"
#include "Classes/net/records/scene.h"
#include "Classes/net/records/scene_entry.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/tasks/activity_scenes.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/send_request.h"
#include "Classes/world/view/view.h"
#include "Classes/world/world_ui.h"
#include "ga/console/console.h"
#include "ga/time/time.h"

using ga::console::OutputEx;

namespace {

// The answer lists what the monsters of a fight that this client runs will drop.
void requestLoot()
{
    Cmd::tagSingleSceneRequest request{};
    SendMsgToServer(Repeatable(request));
}

}  // namespace

// The player may be missing; the steps that need one are then skipped and the rest still run. The
// player is prepared before the script, and the script runs before the loading is reported.
void CScene::OnLoadingFinished()
{
    CPlayer* player = GetMainPlayer();
    ShowGo(0);
    m_activeState = 1;
    EnableOperation(true);
    if (player)
        PreparePlayer(*player);
    PlayBgMusic();

    // A duel has a camera of its own.
    const bool isDuel = m_sceneId == scene_id::kDuel;
    if (!isDuel)
        GetGameView().EnableCameraFollowPlayer(true);
    GetGameView().StopAutoMove();
    GetWorldUi().OnSceneLoaded(*this);
    if (!isDuel)
        CameraLockPlayerPos();

    ExcuteScriptFunction("OnLoadFinish");
    if (player)
        ReportLoaded(*player);
    if (player && m_isFightMap == 1)
        player->SetIsWinInCopy(false);
    // Set only now, after the script and the report, so neither of them can rely on it.
    m_isSceneLoadFinish = true;
    // Queued dialogs wait until the player has left a trial.
    if (!IsTrial(m_sceneId))
        GetRoleState().m_bEnteringScene = false;
    GetWorldUi().OnSceneBegun(*this);
    OutputEx(10, "------------LoadScene Finish !----------\n");

    // In a scene that isn't reported, this client makes the monsters itself. The counter goes back
    // to 0 before the first of them are made.
    if (!IsReported()) {
        m_waves.m_curRefreshNum = 0;
        CreateMonsterByStage();
        requestLoot();
    }
    if (player)
        player->InitSpritePos();
    // Assigns a whole new record, so every figure other than the time returns to its default.
    m_figures = {.loadFinishedTime = ga::time::GetCurTime()};
}

void CScene::PreparePlayer(CPlayer& player)
{
    if (m_sceneId != scene_id::kArena && !IsMeInActivityScene(kOverlordActivity, m_sceneId))
        player.SetNq(player.GetMaxNq());
    // Coming back into the same scene keeps what was gathered.
    if (GetRoleState().m_nPreSceneID != m_sceneId)
        player.m_nTowerExp = 0;
    // Comes after the general refill and overrides it: with a maximum of 100, the player starts
    // with 50 if T_ENTER_COUNT isn't 0, else with 100.
    if (m_sceneId == scene_id::kEndlessTower)
        player.SetNq(player.GetVarInt("T_ENTER_COUNT") != 0 ? player.GetMaxNq() / 2 : player.GetMaxNq());
    player.SetFloating(false);
    player.DeleteAllBuffer();
    player.ClearSkillCooldown();
}

void CScene::ReportLoaded(CPlayer& player)
{
    OutputEx(14, "通知服务器场景加载完毕 tagPlayerLoadingFinished\n");
    Cmd::tagPlayerLoadingFinished loaded{};
    loaded.sceneid = m_sceneId;
    loaded.maxplayersync = options::shownPlayers();
    loaded.id = player.GetID();
    Cmd::setText(loaded.name, player.GetName());
    SendRequest(Repeatable(loaded), " ,sceneid:%d ,id:%d ,maxplayersync:%d ,name:%s", loaded.sceneid,
                loaded.id, loaded.maxplayersync, loaded.name);
    loaded.serial = 0;  // the link has numbered it
    // The record is captured by value, so the callback has its own copy, with the serial already
    // cleared.
    AskAsPlayer([loaded](CPlayer&) { sendMsgAround(loaded); });
    if (IsReported())
        SysMainPlayerPos();
    player.GetIsNewEnterIn();
    ExcuteScriptFunction("s_savecurvarforever", "lastregion", m_sceneId);
    player.CheckAutoCommands();
    player.CheckTasksAndSetCurTaskName();
    // Both counters start again from 0, so they cover this scene alone.
    player.SetCurSceneGotExp(0);
    player.SetCurSceneGotMoney(0);
}
