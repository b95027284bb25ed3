/*
 * Mends a broken link to the game server while the player stays where he is. CheckAndConnnectLogin
 * notices the break and either asks or goes straight to OnReconnectGameLogic, which connects in
 * the background and ends in ReconnectServerSuc or ReconnectServerFailed. A connect alone isn't
 * success yet: the token is shown, WatchReconnection times the answer, and OnReconnected finishes
 * the matter. Failed connects and missing answers share one count, which is cleared when the
 * server takes the player back or the start-up begins anew.
 */
#include "Classes/session/login/reconnect.h"

#include "Classes/net/records/login.h"
#include "Classes/net/records/session.h"
#include "Classes/net/session_cipher.h"
#include "Classes/openers/common.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/message_box.h"
#include "Classes/openers/social.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/session/login/device_texts.h"
#include "Classes/session/login/login_info.h"
#include "Classes/session/login/login_requests.h"
#include "Classes/session/login/return_roads.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/send_request.h"
#include "ga/language/language.h"
#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"
#include "platform/clock.h"

class CChatRoomPage;
class CMsgBoxPage;
class CWaitingPage;

namespace {

enum Text {
    kLinkBroke = 64,
    kNotReconnected = 68,
    kReconnect = 70,
    kGiveUp = 71,
    kReconnecting = 180070,
};

constexpr uint32_t kGraceSeconds = 10;
constexpr uint32_t kFailures = 3;
constexpr uint32_t kAnswerMs = 8000;

// Until then, by the server's calendar, nobody is asked whether to reconnect.
uint32_t g_connectLast = 0;
uint32_t g_connectCount = 0;  // failures in a row
uint32_t g_tokenShownAt = 0;

// The waiting page is up while a connect is running, so closing it here tells a failed try from a
// fresh break. After a missing answer it's already closed, and the question is kLinkBroke again.
void askWhetherToReconnect()
{
    const int question = ClosePage<CWaitingPage>() ? kNotReconnected : kLinkBroke;
    ShowMsgBox(ga::language::GetStringByID(question), EMSG_YESNO,
               {.yes = OnReconnectGameLogic, .no = OnReturnVerstionUpdate}, {kReconnect, kGiveUp});
}

// Whatever opens by itself meanwhile waits below it.
void keepQuestionInFront()
{
    ga::ui::Dialog* question = GetPageDialog<CMsgBoxPage>();
    if (ga::ui::Manager::GetInstance()->GetPopUpDialog() != question)
        question->BeginPopup();
}

// Without a scene, result and sceneid stay zero. The token is the one that the login server gave
// for the first entry, so GetLogicServerInfo must keep it for as long as the game runs.
Cmd::tagTokenReconnection reconnection(const GameManager& manager)
{
    Cmd::tagTokenReconnection request{};
    request.accid = manager.m_unAccountID;
    if (const CScene* scene = GetCurrentScene()) {
        request.result = !scene->IsRelayed();
        request.sceneid = scene->GetSceneID();
    }
    Cmd::setText(request.token, versionupdate::GetLogicServerInfo().token);
    setDeviceTexts(request);
    return request;
}

// Runs when the connect has worked. It leaves g_connectCount alone, because a server that accepts
// connections but never answers must still reach the third failure.
void ReconnectServerSuc()
{
    GameManager& manager = *GameManager::GetInstance();
    auto request = reconnection(manager);
    SendRequest(request, " ,accid:%u", request.accid);
    ga::net::g_waitReconnectReponseState = true;
    g_tokenShownAt = platform::gameClock().realMs();
    // Has to come after the sending, as in EnterGameServer: the record with the token goes out
    // before the new key applies.
    installSessionKey(Cmd::text(request.token));
    manager.m_serverClock.restartWatch();
    ClosePage<CWaitingPage>();
}

// The first and second failure in a row ask the player again; the third goes back to the start-up
// without asking.
void ReconnectServerFailed()
{
    if (++g_connectCount == kFailures)
        OnReturnVerstionUpdate();
    else
        askWhetherToReconnect();
}

}  // namespace

void CheckAndConnnectLogin()
{
    const E_GAMESTATE state = GetGameState();
    // In these states there is no scene to get back to. For the two role pages
    // NetworkDisconnection offers the login instead.
    const bool isBeforeGame = state == E_VERSIONUPDATE || state == E_CREATEROLE || state == E_SELECTROLE;
    const ga::net::ClientConnect& link = *GameManager::GetInstance()->m_pClientConnect;
    if (isBeforeGame || link.isConnected() || link.isConnecting())
        return;
    if (IsPageOpen<CMsgBoxPage>())
        return keepQuestionInFront();
    ClearAllSceneGuide();
    ClosePage<CChatRoomPage>();
    ClearChatMessages();
    // Shortly after a mended link the player isn't bothered again, and the game connects by
    // itself.
    if (GetServerClock().calendar() > g_connectLast)
        askWhetherToReconnect();
    else
        OnReconnectGameLogic();
}

void OnReconnectGameLogic()
{
    ShowWaiting(kReconnecting);
    const auto& server = versionupdate::GetLogicServerInfo();
    ga::net::ClientConnect& link = *GameManager::GetInstance()->m_pClientConnect;
    link.SetServerAddr(server.address, server.port, false);
    link.ConnectServerNoBlock(ReconnectServerSuc, ReconnectServerFailed);
}

// With the token shown at 50000 ms, the server has until 58000 ms; from then on the silence is a
// failure.
void WatchReconnection()
{
    ga::net::ClientConnect& link = *GameManager::GetInstance()->m_pClientConnect;
    const bool isAnswerDue = ga::net::g_waitReconnectReponseState && link.isConnected();
    if (!isAnswerDue || platform::gameClock().realMs() - g_tokenShownAt < kAnswerMs)
        return;
    // Also keeps the next frame from counting the same silence again, since isConnected no longer
    // holds.
    link.Disconnect();
    ReconnectServerFailed();
}

void OnReturnVerstionUpdate()
{
    // Cleared first, so that the next broken link has its three tries again.
    g_connectCount = 0;
    SERVERUPKEEP();
}

void OnReconnected(uint32_t serverTime)
{
    GameManager& manager = *GameManager::GetInstance();
    OnEnteredGameServer(serverTime);
    // How a fight has ended counts only before he leaves it.
    if (CScene* scene = GetCurrentScene())
        scene->ExcuteScriptFunction("OnReconnected");
    manager.m_role.m_awaited.onNextLink();
    SendSynServerTime();  // whoever waits for an answer to the last link learns that none comes any more
    g_connectCount = 0;
    // The time isn't extended while it runs. Taken back at 1000, the player isn't asked until
    // 1010; a second return at 1006 leaves 1010 as it is, so a link that keeps breaking soon leads
    // to the question.
    if (g_connectLast < manager.GetServiceTimeUN())
        g_connectLast = manager.GetServiceTimeUN() + kGraceSeconds;
}
