// How the link to the game server is kept, and why it ends.
#include "Classes/net/records/session.h"

#include "Classes/messages/dispatch.h"
#include "Classes/net/client_connect.h"
#include "Classes/net/records/login.h"
#include "Classes/openers/notices.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/session/login/reconnect.h"
#include "Classes/session/login/return_roads.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/server_clock.h"

namespace {

// Keeps the link's state in step with the server and ends the session when told to. The answer to
// a reconnection first releases the wait and then resumes the session or sends the player back.
// Answers to pings and time requests go to the shared server clock. An offline notice halts player
// and scene behind a message that is given SERVERUPKEEP, whereas a cheat report calls it directly.
constexpr int kClientOffline = 11527;

constexpr int32_t kAccepted = 1;
constexpr int32_t kRefused = -1;

void HandleTokenReconnection(const Cmd::tagTokenReconnection& answer)
{
    // Reset before the result is looked at, so any answer ends the wait, even one that is neither
    // accepted nor refused.
    ga::net::g_waitReconnectReponseState = false;
    GetServerClock().forgetTimesDue();
    if (answer.result == kAccepted)
        OnReconnected(answer.serverTime);
    else if (answer.result == kRefused)
        OnReturnVerstionUpdate();
}

void HandleClientOffline(const Cmd::GameMsg<250>&, CInterface&)
{
    ClearAllSceneGuide();
    // Player and scene are checked separately, since the notice may come when either is absent.
    if (CPlayer* player = GetMainPlayer()) {
        player->SetCamp(kCampPeaceful);
        player->BeginCannotMove(-1);
    }
    if (CScene* scene = GetCurrentScene())
        scene->Sleep(-1);
    ShowMessage(kClientOffline, SERVERUPKEEP);
}

void HandleCheatReport(const Cmd::tagCheatReport& report)
{
    // Other verdicts have no effect.
    if (report.verdict == 1)
        SERVERUPKEEP();
}

void HandlePingServer(const Cmd::GameMsg<125>&)
{
    GetServerClock().pingAnswered();
}

void HandleGetServerTime(const Cmd::tagServerTime& time)
{
    // The clock gets the new time before it is told that the answer has come.
    GetServerClock().setCalendar(time.seconds);
    GetServerClock().timeTold();
}

}  // namespace

void addSessionMessages(MessageTables& tables)
{
    tables.on(HandleTokenReconnection, "MSG_CG_TOKEN_RECONNECTION", &Cmd::tagTokenReconnection::serverTime);
    tables.on(HandleClientOffline, "MSG_GC_CLIENT_OFFLINE");
    tables.on(HandleCheatReport, "MSG_CG_CHEAT_REPORT", &Cmd::tagCheatReport::verdict);
    tables.on(HandlePingServer, "MSG_PING_SERVER");
    tables.on(HandleGetServerTime, "MSG_GET_SERVER_TIME");
}
