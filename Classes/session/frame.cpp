// A frame of the game, step by step.
#include <thread>

#include "Classes/net/records/session.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/common/promptpage.h"
#include "Classes/screens/interface.h"
#include "Classes/screens/startup/versionupdatepage.h"
#include "Classes/session/game.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/login/reconnect.h"
#include "Classes/session/login/return_roads.h"
#include "Classes/session/lua/lua_callbacks.h"
#include "Classes/session/lua/lua_waits.h"
#include "Classes/session/view/view.h"
#include "ga/console/console.h"
#include "ga/graphics/graphics.h"
#include "ga/input/input.h"
#include "ga/model/manager.h"
#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"
#include "platform/loop.h"
#include "platform/shell.h"

namespace {

constexpr std::chrono::milliseconds kBackgroundFrame{50};

void clearScreen()
{
    ga::graphics::ClearColor(0, 0, 0, 0);
    ga::graphics::ClearDepth(1);
}

}  // namespace

void GameManager::visit()
{
    // Slows a paused game to 20 frames a second at most, but doesn't return: the connection below
    // is still served.
    if (platform::isPaused())
        std::this_thread::sleep_for(kBackgroundFrame);
    ga::input::Manager::GetInstance().Update();
    m_pClientConnect->Update();
    WatchReconnection();

    clearScreen();
    Use2DMatrices();
    // During an update its page alone is drawn; the scene, the dialogs, the ping and the scripts'
    // loops are left out.
    if (m_eGameState == E_VERSIONUPDATE) {
        versionupdate::CVersionUpdatePage::GetInstance()->Render();
        return;
    }

    ga::model::Manager& models = *ga::model::Manager::GetInstance();
    CMainCamera& camera = m_pView->camera();
    models.Update(camera.GetBillboardZ(), camera.GetBillboardY(), 0);
    if (isInScene()) {
        openQueuedDialog();
        reportDevice();
        m_pView->Update({});
    }
    models.RenderPass0();
    models.RenderPass1();

    Use2DMatrices();
    // The depth that the models left is wiped, or the dialogs could vanish behind them.
    ga::graphics::ClearDepth(1);
    ga::ui::Manager::GetInstance()->Render();
    showPrompts();
    pingServer();
    CToLuaScriptMgr::GetInstance()->Loop();
    LuaCallbackManage::GetInstance()->Loop();
    // In other states the music isn't moved, so a fall or rise that was cut off goes on at the
    // next fight loop.
    if (m_eGameState == E_FIGHTLOOP)
        m_battleMusic.Update();
}

bool GameManager::isInScene() const
{
    // E_WAITINGENTERSCENE is left out, so meanwhile no queued dialog opens and the view isn't
    // updated.
    return m_eGameState == E_MAINLOOP || m_eGameState == E_FIGHTLOOP || m_eGameState == E_JINGJICHANG ||
           m_eGameState == E_SPIDERCAVE;
}

void GameManager::openQueuedDialog()
{
    if (m_listPopDialog.empty() || ga::ui::Manager::GetInstance()->GetPopUpDialog())
        return;
    ga::ui::Dialog* dialog = m_listPopDialog.front();
    // Taken off the list before it opens, so that whatever Open does to the list can't disturb
    // this step. The next one waits until no popup is up.
    m_listPopDialog.erase(m_listPopDialog.begin());
    dialog->Open();
}

void GameManager::showPrompts()
{
    if (CPromptPage* notices = GetPage<CPromptPage>()) {
        // Clearing comes before drawing, so old notices don't show while a scene is awaited.
        if (m_eGameState == E_WAITINGENTERSCENE)
            notices->Addpromptclear();
        notices->DrawPrompt();
    }
    CGamePromptPage* cards = GetPage<CGamePromptPage>();
    // The cards are looked after only while their page is hidden, no touch guide is awaited and
    // there is a player.
    if (cards && !cards->IsVisible() && !m_bIsDoingWaitTouchGuide && m_pMainPlayer)
        cards->CheckPromptIsEmpty();
}

void GameManager::reportDevice()
{
    // Sets the flag and tests its old value in one step, so calls after the first send nothing
    // while it stays set.
    if (std::exchange(m_bDeviceReported, true))
        return;
    Cmd::tagClientId report{};
    Cmd::setText(report.clientId, platform::shell().call(platform::kAskClientId, ""));
    SendMsgToServer(report);
    ga::console::OutputEx(14, "SendMsgToServer[byCmd:%d ,byParam:%d ,deveicetype:%d ,res:%d ,clientid:%s]\n",
                          report.byCmd, report.byParam, report.deviceType, report.result, report.clientId);
}

void GameManager::pingServer()
{
    if (!m_serverClock.isPingDue())
        return;
    Cmd::tagPing ping{};
    ping.serverClock = m_serverClock.now();
    SendMsgToServer(ping);
    m_serverClock.pingSent();
    ga::console::OutputEx(14, "SendMsgToServer[byCmd:%d ,byParam:%d ,time:%u]\n", ping.byCmd, ping.byParam,
                          ping.serverClock);
    SendSynServerTime();
    // Looked at after sending, so here a broken link is noticed at the pace of the pings.
    if (!m_pClientConnect->isConnected())
        NetworkDisconnection();
}
