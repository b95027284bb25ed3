// A frame of the game, step by step.
#include <thread>

#include "Classes/lua/lua_callbacks.h"
#include "Classes/lua/lua_waits.h"
#include "Classes/net/records/session.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/social.h"
#include "Classes/openers/stages.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/common/promptpage.h"
#include "Classes/screens/common/waitingenterscenepage.h"
#include "Classes/screens/hud/guide_pages.h"
#include "Classes/screens/interface.h"
#include "Classes/screens/startup/versionupdatepage.h"
#include "Classes/session/entry/scene_entry.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/input/steering.h"
#include "Classes/session/login/reconnect.h"
#include "Classes/session/login/return_roads.h"
#include "Classes/session/overlays/overlays.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/request_log.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/view/fight_effects.h"
#include "Classes/world/view/view.h"
#include "Classes/world/view/world_marks.h"
#include "ga/graphics/graphics.h"
#include "ga/graphics/quad_merge.h"
#include "ga/input/input.h"
#include "ga/model/manager.h"
#include "ga/time/time.h"
#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"
#include "ga/ui/type_font.h"
#include "platform/loop.h"
#include "platform/shell.h"

class CShoppingMallPage;

namespace {

constexpr std::chrono::milliseconds kBackgroundFrame{50};

void clearScreen()
{
    ga::graphics::ClearColor(0, 0, 0, 0);
    ga::graphics::ClearDepth(1);
}

void finishLoading()
{
    CWaitingEnterScenePage* page = GetPage<CWaitingEnterScenePage>();
    if (!page || !page->IsDone())
        return;
    page->Close();
    StartLoadedScene();
}

void countDownPunishments(std::vector<PunishData>& punishments)
{
    const float seconds = static_cast<float>(ga::time::GetTimeElapse()) / 1000;
    std::erase_if(punishments, [&](const PunishData& entry) { return entry.seconds <= seconds; });
    for (PunishData& entry : punishments)
        entry.seconds -= seconds;
}

void drawScreens()
{
    if (PathAStar::IsEditMode())
        return;
    ga::ui::Manager::GetInstance()->Render();
    RenderTeamInvite();
    UpdateMiningData();
    UpdateChatVoice();
}

void drawNotices()
{
    CPromptPage* notices = GetPage<CPromptPage>();
    if (!notices)
        return;
    if (GetGameState() == E_WAITINGENTERSCENE)
        notices->Addpromptclear();
    else
        notices->DrawPrompt();
}

void markMonsters()
{
    const CScene* scene = GetCurrentScene();
    ga::ui::TypeFont* font = ga::ui::Manager::GetInstance()->GetTypeFont(0);
    if (!scene || !font || !GetMainPlayer())
        return;
    font->BeginRenderText();
    for (CMonster* monster : scene->Monsters())
        monster->CheckVisible();
    font->EndRenderText();
}

}  // namespace

void GameManager::visit()
{
    if (platform::isPaused())
        std::this_thread::sleep_for(kBackgroundFrame);
    {
        const WorldPass scriptsRun;
        ga::input::Manager::GetInstance().Update();
    }
    m_pClientConnect->Update();
    WatchReconnection();

    clearScreen();
    Use2DMatrices();
    if (m_eGameState == E_VERSIONUPDATE) {
        leaveWorld();
        versionupdate::CVersionUpdatePage::GetInstance()->Render();
        return;
    }
    runGame();
    enterDeferredScene();
}

void GameManager::runGame()
{
    // Scripts and screens may end any object, or the scene: all of them last until this is over.
    const WorldPass pass;
    UpdateFightEffects();
    watchLink();
    PlayerKeyMove();
    if (m_eGameState == E_WAITINGENTERSCENE)
        finishLoading();

    ga::model::Manager& models = *ga::model::Manager::GetInstance();
    CMainCamera& camera = m_pView->camera();
    models.Update(camera.GetBillboardZ(), camera.GetBillboardY(), 0);
    if (isInScene()) {
        openQueuedDialog();
        countDownPunishments(m_role.m_vecPunishData);
        reportDevice();
        runScene();
    }
    DrawRoadGrid();
    models.RenderPass0();
    models.RenderPass1();
    PathAStar::AI();

    Use2DMatrices();
    ga::graphics::ClearDepth(1);
    drawWorldOverlays();
    UpdateJoystick(m_input);
    DrawWorldMarks();
    drawScreens();
    drawNotices();
    markMonsters();
    Overlays& overlays = GetOverlays();
    overlays.DrawGuides();
    overlays.DrawRewards();
    showPrompts();
    overlays.DrawCelebrations();
    pingServer();
    overlays.DrawTips();
    overlays.DrawFullScreen();
    RenderPublicNotify();
    if (CLaddyGuidePage* lady = GetPage<CLaddyGuidePage>())
        lady->MyRender();
    CToLuaScriptMgr::GetInstance()->Loop();
    LuaCallbackManage::GetInstance()->Loop();
    if (m_eGameState == E_FIGHTLOOP) {
        CheckMercenaryState();
        m_battleMusic.Update();
    }
}

void GameManager::watchLink()
{
    if (!m_pCurScene)
        return;
    if (m_pCurScene->GetConnect())
        CheckAndConnnectLogin();
    const bool isChoosingRole = m_eGameState == E_CREATEROLE || m_eGameState == E_SELECTROLE;
    // In the mall a purchase may keep the player in another app.
    if (m_pCurScene->IsReported() && m_serverClock.isLinkDead() && m_pClientConnect->isConnected() &&
        !isChoosingRole && !IsPageOpen<CShoppingMallPage>())
        m_pClientConnect->Disconnect();
}

void GameManager::runScene()
{
    if (const auto next = std::exchange(m_role.m_nNextSceneID, std::nullopt))
        return EnterScene(*next, 0);
    if (m_pMainPlayer) {
        m_pMainPlayer->PlayerMove();
        m_pMainPlayer->AutoMoveAI();
    }
    FollowMainPlayer();
    if (!m_pCurScene)
        return;
    if (m_pClientConnect->isConnected())
        m_pCurScene->AI(&m_pView->camera(), &m_pView->frustum());
    m_pCurScene->Display(&m_pView->camera(), &m_pView->frustum());
}

void GameManager::drawWorldOverlays()
{
    if (!isInScene() || !m_pCurScene)
        return;
    if (m_pCurScene->GetIsFightMap())
        RenderBattleNum();
    const ga::graphics::MergeQuads merge;
    m_pCurScene->Display2DContent();
    m_pCurScene->DisplayBloodText();
    m_pCurScene->DisplayShapeTip();
}

bool GameManager::isInScene() const
{
    return IsInScene(m_eGameState);
}

void GameManager::openQueuedDialog()
{
    if (m_role.m_bEnteringScene || m_listPopDialog.empty() ||
        ga::ui::Manager::GetInstance()->GetPopUpDialog())
        return;
    ga::ui::Dialog* dialog = m_listPopDialog.front();
    m_listPopDialog.erase(m_listPopDialog.begin());
    dialog->Open();
}

void GameManager::showPrompts()
{
    CGamePromptPage* cards = GetPage<CGamePromptPage>();
    if (cards && !cards->IsVisible() && !m_bIsDoingWaitTouchGuide && m_pMainPlayer)
        cards->CheckPromptIsEmpty();
}

void GameManager::reportDevice()
{
    if (std::exchange(m_bDeviceReported, true))
        return;
    Cmd::tagClientId report{};
    Cmd::setText(report.clientId, platform::shell().call(platform::kAskClientId, ""));
    SendMsgToServer(report);
    LogRequest(report, " ,deveicetype:%d ,res:%d ,clientid:%s", report.deviceType, report.result,
               report.clientId);
}

void GameManager::pingServer()
{
    if (!m_serverClock.isPingDue())
        return;
    Cmd::tagPing ping{};
    ping.serverClock = m_serverClock.now();
    SendMsgToServer(ping);
    m_serverClock.pingSent();
    LogRequest(ping, " ,time:%u", ping.serverClock);
    SendSynServerTime();
    if (!m_pClientConnect->isConnected())
        NetworkDisconnection();
}
