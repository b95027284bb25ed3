/*
 * Turns what the team pages want into records for the server and sends them through the main
 * player. Without a main player the creating and joining requests are dropped silently; the list
 * request goes through AskAsPlayer first. ShowOwnTeam is the test for a page to make before it
 * opens, since it may put another page in its place.
 */
#include "Classes/screens/social/teams/teams.h"

#include "Classes/net/records/chat.h"
#include "Classes/net/records/requests.h"
#include "Classes/net/records/teams.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/social/teams/myteampage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/send_request.h"

namespace {

constexpr int kInTeam = 10197;

template <class Request>
void send(const Request& request)
{
    if (CPlayer* player = GetMainPlayer())
        player->SendCmdToMe(RecordWriter(request).bytes());
}

}  // namespace

void RequestTeams(int sceneId)
{
    Cmd::tagVisibleTeamList request;
    request.sceneid = static_cast<uint32_t>(sceneId);
    // The record is captured by value, so it doesn't depend on this function still running when
    // the callback is called.
    AskAsPlayer([request](CPlayer&) { send(request); });
}

void CreateTeam(int sceneId, int level, std::string_view name)
{
    Cmd::tagCreateTeam request{};
    request.sceneId = static_cast<uint32_t>(sceneId);
    request.level = static_cast<uint32_t>(level);
    Cmd::setText(request.name, name);
    send(request);
}

void JoinTeam(uint32_t teamId)
{
    Cmd::tagQuickInTeam request{};
    request.teamId = teamId;
    send(request);
}

bool ShowOwnTeam()
{
    const CPlayer* player = GetMainPlayer();
    // A missing main player counts as being in no team, so the caller goes on with its own page.
    if (!player || !player->IsMeInTeam())
        return false;
    TNoastL(kInTeam);
    OpenPage<CMyTeamPage>();
    return true;
}
