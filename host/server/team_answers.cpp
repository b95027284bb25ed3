// The player's team, which made-up players join when they are asked, and the teams that others gather.
#include "host/server/team_answers.h"

#include <algorithm>
#include <ranges>

#include "Classes/net/records/chat.h"
#include "Classes/net/records/requests.h"
#include "Classes/net/records/social.h"
#include "Classes/net/records/teams.h"
#include "Classes/world/rules/modes/elite_checkpoints.h"
#include "host/server/game_server.h"

namespace host {

namespace {

// The captain is counted too.
constexpr size_t kMostMembers = 3;
// The neighbour at place 4 leads team 104. The player's own team stays below 100 and can't be
// mistaken for one of these.
constexpr uint32_t kOwnTeam = 1, kFirstOther = 100;  // others are numbered by their captain's place
constexpr uint32_t kIAmReady = 30701;                // a text
constexpr int kSecondsToStart = 3;

// Looks among the roles first and then among the made-up players. Null when the number belongs to
// neither.
const Role* findMember(Realm& realm, uint32_t id)
{
    if (const Role* role = realm.findRole(id))
        return role;
    const Neighbour* neighbour = realm.findNeighbour(id);
    return neighbour ? &neighbour->role : nullptr;
}

void listMembers(Player& player)
{
    const Team& team = player.realm.team;
    Cmd::tagTeamMemberList list{};
    list.teamId = team.id;
    list.sceneId = static_cast<uint32_t>(team.scene);
    list.level = static_cast<uint32_t>(team.level);
    const auto describeMember = [&](uint32_t id) {
        Cmd::tagTeamMemberList::Member member{};
        // Every number in the team must belong to someone, as the result isn't checked here.
        // invite makes sure of that before it adds one.
        introduce(*findMember(player.realm, id), member);
        // Whoever stands first leads. The order of members is the only place where this is kept.
        member.isLeader = id == team.members.front();
        return member;
    };
    player.sendList(list, std::views::transform(team.members, describeMember));
}

void tellWhetherHeLeads(Player& player)
{
    Cmd::tagTeamLeaderFlag flag{};
    flag.playerId = player.role.id;
    // The mark stays 0 for one who doesn't lead. An empty team has no first member, so that is
    // tested before.
    if (!player.realm.team.members.empty() && player.realm.team.members.front() == player.role.id)
        flag.mark = player.role.id;
    player.send(flag);
}

void create(Player& player, Cmd::tagCreateTeam request)
{
    // He has to leave his team before he can create another. The request goes back as the answer
    // in both cases, with the result in it.
    const bool isFree = player.realm.team.members.empty();
    request.result = isFree ? request.kCreated : request.kFailed;
    if (isFree) {
        player.realm.team = {.id = kOwnTeam,
                             .scene = static_cast<int>(request.sceneId),
                             .level = static_cast<int>(request.level),
                             .members = {player.role.id}};
        tellWhetherHeLeads(player);
        listMembers(player);
    }
    player.send(request);
}

void quit(Player& player)
{
    // Clears the countdown along with the members, so he isn't sent off after he has left.
    player.realm.team = {};
    tellWhetherHeLeads(player);
    player.send(Cmd::tagMsgQuitTeam{});
}

// Each of the made-up players who are there leads one; those in another town have set out already. The others
// are full, or there is only their captain.
std::vector<Cmd::tagVisibleTeam> teamsFor(const Player& player, uint32_t scene)
{
    std::vector<Cmd::tagVisibleTeam> teams;
    for (size_t i = 0; i < player.realm.neighbours.size(); ++i) {
        const Neighbour& captain = player.realm.neighbours[i];
        // Passed over without renumbering: the number of a team comes from the place among all
        // neighbours, and joinTeam counts back from it.
        if (captain.scene == 0)
            continue;
        Cmd::tagVisibleTeam& team = teams.emplace_back();
        Cmd::setText(team.captain, captain.role.name);
        team.sceneId = scene;
        team.level = 1;
        team.id = kFirstOther + static_cast<uint32_t>(i);
        // Places 2, 5, 8 and so on are full with 3; the others have only their captain.
        team.memberCount = i % kMostMembers == 2 ? int32_t{kMostMembers} : 1;
        team.power = static_cast<uint32_t>(powerOf(captain.role));
        // A captain in the player's own scene still gathers, while one elsewhere counts as
        // fighting.
        team.state = captain.scene == player.visit.scene ? team.kGathers : team.kFights;
    }
    return teams;
}

void listTeams(Player& player, Cmd::tagVisibleTeamList list)
{
    // Kept because a request to join names only the team, and join takes the scene from here.
    player.stay<Cmd::tagVisibleTeamList>() = list;
    player.sendList(list, teamsFor(player, list.sceneid));
}

void joinTeam(Player& player, uint32_t id, int scene)
{
    // The test against 100 has to come before the subtraction, which has no sign and would wrap
    // round to a huge number. With 3 neighbours, 102 is the last that is valid and 103 is refused.
    if (!player.realm.team.members.empty() || id < kFirstOther ||
        id - kFirstOther >= player.realm.neighbours.size())
        return;
    // The captain goes in first and so leads. The countdown starts at nothing until the player is
    // ready.
    player.realm.team = {.id = id,
                         .scene = scene,
                         .level = EliteCheckpoint::kLevel,
                         .members = {player.realm.neighbours[id - kFirstOther].role.id, player.role.id}};
    tellWhetherHeLeads(player);
    listMembers(player);
}

// It is one of those that he was shown last.
void join(Player& player, Cmd::tagQuickInTeam request)
{
    joinTeam(player, request.teamId, static_cast<int>(player.stay<Cmd::tagVisibleTeamList>().sceneid));
}

void invite(Player& player, Cmd::tagInviteJoinTeam invitation)
{
    const uint32_t id = invitation.inviterId;  // whom he invites
    auto& members = player.realm.team.members;
    // Needs a team with room and someone who can be found, or listMembers would have nobody to
    // introduce. Asking the same one twice changes nothing.
    if (members.empty() || members.size() >= kMostMembers || !findMember(player.realm, id) ||
        std::ranges::count(members, id) > 0)
        return;
    members.push_back(id);
    listMembers(player);
}

void dismiss(Player& player, Cmd::tagRemoveMember request)
{
    // He can't remove himself this way; leaving goes through quit. The list is only sent when
    // someone was really removed.
    if (request.playerId != player.role.id && std::erase(player.realm.team.members, request.playerId) > 0)
        listMembers(player);
}

void sayReady(Player& player, uint32_t id)
{
    Cmd::tagTeamChat talk{};
    talk.textId = kIAmReady;
    talk.playerId = id;
    player.send(talk);
}

// Whoever leads the team has only waited for the player.
void getReady(Player& player)
{
    sayReady(player, player.role.id);
    // Without a team, or when he leads it himself, his own word is all that is sent and no
    // countdown begins.
    if (player.realm.team.members.empty() || player.realm.team.members.front() == player.role.id)
        return;
    sayReady(player, player.realm.team.members.front());
    // Saying it again while it runs starts the three seconds anew.
    player.realm.team.startsIn = kSecondsToStart;
}

void setOut(Player& player)
{
    // Called once a second: 3 becomes 2, then 1, then 0, and on that third call he goes. The first
    // test keeps it from counting below 0, so he is sent only once.
    if (player.realm.team.startsIn > 0 && --player.realm.team.startsIn == 0)
        player.goTo(player.realm.team.scene);
}

void changeScene(Player& player, Cmd::tagChangeTeamScene change)
{
    player.realm.team.scene = static_cast<int>(change.sceneId);
    player.realm.team.level = static_cast<int>(change.level);
    player.send(change);
    listMembers(player);
    // The others agree to the new scene at once; the player has to say so himself.
    for (const uint32_t id : player.realm.team.members) {
        if (id != player.role.id)
            sayReady(player, id);
    }
}

}  // namespace

void joinAnyTeam(Player& player, int scene)
{
    // Other stages have no teams to join, so nothing happens for them.
    if (player.realm.stages().cellToInt32(scene, "SCENEDIFFICULTY") != EliteCheckpoint::kLevel)
        return;
    std::vector<Cmd::tagVisibleTeam> teams = teamsFor(player, static_cast<uint32_t>(scene));
    // Leaves those that still gather and have a place free, which here means a captain who is
    // alone.
    std::erase_if(teams, [](const Cmd::tagVisibleTeam& team) {
        return team.state != team.kGathers || team.memberCount == int32_t{kMostMembers};
    });
    // Of equals the first is taken. The number stands in the record itself, so it still fits after
    // others were erased.
    const auto strongest = std::ranges::max_element(
        teams, {}, [](const Cmd::tagVisibleTeam& team) { return uint32_t{team.power}; });
    if (strongest != teams.end())
        joinTeam(player, strongest->id, scene);
}

void addTeamAnswers(GameServer& server)
{
    server.onRelayed<Cmd::tagCreateTeam>(create);
    server.onRelayed<Cmd::tagQuickInTeam>(join);
    server.onRelayed<Cmd::tagInviteJoinTeam>(invite);
    server.onRelayed<Cmd::tagRemoveMember>(dismiss);
    server.onRelayed<Cmd::tagMsgQuitTeam>(quit);
    server.onRelayed<Cmd::tagVisibleTeamList>(listTeams);
    server.on<Cmd::tagTeamChat>(getReady);
    // The time is in milliseconds, which makes each step of the countdown one second.
    server.every(1000, setOut);
    server.on<Cmd::tagChangeTeamScene>(changeScene);
}

}  // namespace host
