// A frame of the game, step by step.
#include <thread>

#include "Classes/kit/taps.h"
#include "Classes/net/records/session.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/common/promptpage.h"
#include "Classes/screens/common/waitingenterscenepage.h"
#include "Classes/screens/hud/guide_pages.h"
#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/screens/hud/mainscenepage.h"
#include "Classes/screens/hud/publicnotifypage.h"
#include "Classes/screens/modes/events/miningpage1.h"
#include "Classes/screens/social/chat/chatroompage.h"
#include "Classes/screens/social/partners/mercenarynamebarpage.h"
#include "Classes/screens/startup/createrolepage.h"
#include "Classes/screens/startup/selectrolepage.h"
#include "Classes/screens/startup/versionupdatepage.h"
#include "Classes/session/entry/scene_entry.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/guide/guide_waits.h"
#include "Classes/session/input/steering.h"
#include "Classes/session/login/login_requests.h"
#include "Classes/session/login/reconnect.h"
#include "Classes/session/login/return_roads.h"
#include "Classes/session/overlays/overlays.h"
#include "Classes/session/overlays/world_marks.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/object_pool.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/send_request.h"
#include "Classes/world/view/fight_effects.h"
#include "Classes/world/view/view.h"
#include "ga/graphics/graphics.h"
#include "ga/graphics/quad_merge.h"
#include "ga/input/input.h"
#include "ga/model/manager.h"
#include "ga/time/time.h"
#include "ga/ui/cover.h"
#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"
#include "platform/loop.h"

// The name is enough here: the page is only asked for by type.
class CShoppingMallPage;

namespace {

// The pause between frames while the app is in the background, which keeps them to 20 a second at
// most.
constexpr std::chrono::milliseconds kBackgroundFrame{50};

void clearScreen()
{
    ga::graphics::ClearColor(0, 0, 0, 0);
    ga::graphics::ClearDepth(1);
}

void finishLoading()
{
    CWaitingEnterScenePage* page = GetPage<CWaitingEnterScenePage>();
    // Until the page is done nothing changes, and the next frame asks again.
    if (!page || !page->IsDone())
        return;
    page->Close();
    StartLoadedScene();
}

void countDownPunishments(std::vector<PunishData>& punishments)
{
    const float seconds = static_cast<float>(ga::time::GetTimeElapse()) / 1000;
    // Entries that would reach zero in this frame go first, so what remains stays above zero after
    // the subtraction. With half a second gone, an entry of 0.5 is erased and one of 2 becomes
    // 1.5.
    std::erase_if(punishments, [&](const PunishData& entry) { return entry.seconds <= seconds; });
    for (PunishData& entry : punishments)
        entry.seconds -= seconds;
}

void drawScreens()
{
    if (PathAStar::IsEditMode())
        return;
    ga::ui::Manager::GetInstance()->Render();
    CallPage(&CMainBarPage::RenderTeamInvite);
    CallPage(&CMiningPage1::UpdateData);
    CallPage(&CChatRoomPage::UpdateVoice);
}

// A role may be chosen at leisure, but then it waits for the server, also for one that has answered no ping
// yet.
bool isKeptAtTheGate(const ServerClock& clock)
{
    const auto isWaiting = [](const RoleDialog* page) {
        return page && page->IsVisible() && page->IsWaiting();
    };
    return clock.isSilent() &&
           (isWaiting(GetPage<CSelectRolePage>()) || isWaiting(GetPage<CCreateRolePage>()));
}

void watchLink(GameManager& game)
{
    // This comes before the scene check because a role is chosen without needing a scene. It uses
    // isSilent, whereas the check further down uses isLinkDead and leaves the role states out.
    if (game.m_pClientConnect->isConnected() && isKeptAtTheGate(game.m_serverClock))
        game.m_pClientConnect->Disconnect();
    if (!game.m_pCurScene)
        return;
    if (game.m_pCurScene->GetConnect())
        CheckAndConnnectLogin();
    // A fight that this client runs needs no server before its end, unless something is asked.
    const bool needsServer = game.m_pCurScene->IsReported() || !game.m_role.m_awaited.isEmpty();
    // Someone choosing a role owes the server nothing yet; once the page waits for an answer, the
    // check at the top takes over.
    const bool isChoosingRole = game.GetGameState() == E_CREATEROLE || game.GetGameState() == E_SELECTROLE;
    // In the mall a purchase may keep the player in another app.
    if (game.m_serverClock.isLinkDead() && game.m_pClientConnect->isConnected() && !isChoosingRole &&
        !IsPageOpen<CShoppingMallPage>() && needsServer)
        game.m_pClientConnect->Disconnect();
}

void runScene(GameManager& game)
{
    if (game.m_pMainPlayer) {
        // Moves come before FollowMainPlayer, so the view follows where the player is in this
        // frame and not in the last.
        game.m_pMainPlayer->PlayerMove();
        game.m_pMainPlayer->AutoMoveAI();
    }
    FollowMainPlayer();
    if (!game.m_pCurScene)
        return;
    // Without a connection the scene's AI stands still, though the player's own movement above
    // goes on.
    if (game.m_pClientConnect->isConnected())
        game.m_pCurScene->AI(&game.m_pView->camera(), &game.m_pView->frustum());
}

// What they do, all of the frame shows.
void runScreens()
{
    if (!PathAStar::IsEditMode())
        ga::ui::Manager::GetInstance()->HandleInput();
}

void drawScene(GameManager& game)
{
    if (!PathAStar::IsEditMode())
        ga::ui::LeaveOutCovered();
    if (IsInScene(game.GetGameState()) && game.m_pCurScene)
        game.m_pCurScene->Display(&game.m_pView->camera(), &game.m_pView->frustum());
}

void drawWorldOverlays(GameManager& game)
{
    if (!IsInScene(game.GetGameState()) || !game.m_pCurScene)
        return;
    if (game.m_pCurScene->GetIsFightMap())
        CallPage(&CMainScenePage::RenderBattleNum);
    // Works until the end of the function, so it covers the three calls below but not the battle
    // numbers, which are drawn before it exists.
    const ga::graphics::MergeQuads merge;
    game.m_pCurScene->Display2DContent();
    game.m_pCurScene->DisplayBloodText();
    game.m_pCurScene->DisplayShapeTip();
}

void showPrompts(GameManager& game)
{
    CGamePromptPage* cards = GetPage<CGamePromptPage>();
    // The waiting cards are looked at only while their page is hidden, no guide waits for a touch
    // and there is a player.
    if (cards && !cards->IsVisible() && !game.m_bIsDoingWaitTouchGuide && game.m_pMainPlayer)
        cards->CheckPromptIsEmpty();
}

void pingServer(GameManager& game)
{
    // Done in every frame, also when no ping is due.
    game.m_role.m_awaited.confirm();
    if (!game.m_serverClock.isPingDue())
        return;
    Cmd::tagPing ping{};
    ping.serverClock = game.m_serverClock.now();
    SendRequest(ping, " ,time:%u", ping.serverClock);
    game.m_serverClock.pingSent();
    SendSynServerTime();
    // Asked after the sending and only when a ping was due, so a lost link is reported here at the
    // pace of the pings, not in each frame.
    if (!game.m_pClientConnect->isConnected())
        NetworkDisconnection();
}

// The order is the picture: the 3D world first, then flat layers, each over the ones before. The
// game state is asked for anew at each step, so a change made by an earlier step already counts in
// the same frame.
void runGame(GameManager& game)
{
    UpdateFightEffects();
    watchLink(game);
    PlayerKeyMove();
    if (game.GetGameState() == E_WAITINGENTERSCENE)
        finishLoading();

    ga::model::Manager& models = *ga::model::Manager::GetInstance();
    CMainCamera& camera = game.m_pView->camera();
    // The models get the camera's directions as they are before runScene moves the player.
    models.Update(camera.GetBillboardZ(), camera.GetBillboardY(), 0);
    if (IsInScene(game.GetGameState())) {
        game.OpenPopDialog();
        countDownPunishments(game.m_role.m_vecPunishData);
        ReportClientId();
        runScene(game);
    }
    // Input is handled after the scene has moved and before anything is drawn, so a page opened or
    // closed by a tap shows that in this frame.
    runScreens();
    drawScene(game);
    DrawRoadGrid();
    models.RenderPass0();
    models.RenderPass1();
    PathAStar::AI();

    Use2DMatrices();
    // The world has left its depths behind. Without clearing them, flat content could be hidden by
    // models that are nearer.
    ga::graphics::ClearDepth(1);
    drawWorldOverlays(game);
    UpdateJoystick(game.m_input);
    DrawWorldMarks();
    drawScreens();
    CallPage(&CPromptPage::DrawPrompt);
    Overlays& overlays = GetOverlays();
    overlays.DrawGuides();
    overlays.DrawRewards();
    showPrompts(game);
    overlays.DrawCelebrations();
    pingServer(game);
    overlays.DrawTips();
    overlays.DrawFullScreen();
    CallPage(&CPublicNotifyPage::RenderNotify);
    CallPage(&CLaddyGuidePage::MyRender);
    // Scripts go on after the pages and overlays are drawn, so what they change there shows in the
    // next frame.
    ContinueScripts();
    if (game.GetGameState() == E_FIGHTLOOP) {
        CallPage(&CMercenaryNameBarPage::CheckState);
        game.m_battleMusic.Update();
    }
}

}  // namespace

void GameManager::visit()
{
    // The frame still runs after the sleep, so the connection is served in the background too.
    if (platform::isPaused())
        std::this_thread::sleep_for(kBackgroundFrame);
    NotePicture();
    ga::input::Manager::GetInstance().Update();
    // The network comes before the state check, so it is served on the version update page as
    // well.
    m_pClientConnect->Update();
    WatchReconnection();

    clearScreen();
    Use2DMatrices();
    if (m_eGameState == E_VERSIONUPDATE) {
        // Runs in every frame of this state, so it has to bear being called when the world is
        // already left. The return skips the game's steps, the removal of objects and the change
        // of scene.
        leaveWorld();
        versionupdate::CVersionUpdatePage::GetInstance()->Render();
        return;
    }
    runGame(*this);
    // Removed objects and the change of scene wait until all steps of the frame are over, so no
    // step loses its scene halfway.
    DestroyRemoved();
    enterNextScene();
}
