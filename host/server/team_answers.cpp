// The player's team, which made-up players join when they are asked, and the teams that others gather.
#include <algorithm>

#include "Classes/net/records/chat.h"
#include "Classes/net/records/requests.h"
#include "Classes/net/records/social.h"
#include "Classes/net/records/teams.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"

namespace host {

namespace {

constexpr size_t kMostMembers = 3;
constexpr uint32_t kOwnTeam = 1, kFirstOther = 100;  // others are numbered by their captain's place
constexpr uint32_t kIAmReady = 30701;                // a text
constexpr int kSecondsToStart = 3;

const Role* findMember(Realm& realm, uint32_t id)
{
    if (const Role* role = realm.findRole(id))
        return role;
    const Neighbour* neighbour = findNeighbour(realm, id);
    return neighbour ? &neighbour->role : nullptr;
}

void listMembers(GameLink& link, Realm& realm)
{
    Cmd::tagTeamMemberList list{};
    list.teamId = realm.team.id;
    list.sceneId = static_cast<uint32_t>(realm.team.scene);
    list.level = static_cast<uint32_t>(realm.team.level);
    list.count = static_cast<uint32_t>(realm.team.members.size());
    RecordWriter answer(list);
    for (const uint32_t id : realm.team.members) {
        const Role* role = findMember(realm, id);
        Cmd::tagTeamMemberList::Member member{};
        Cmd::setText(member.name, role->name);
        member.occupation = static_cast<uint32_t>(role->occupation);
        member.id = id;
        member.isLeader = id == realm.team.members.front();
        member.level = static_cast<uint32_t>(role->level);
        answer.add(member);
    }
    link.send(answer);
}

void tellWhetherHeLeads(GameLink& link, const Realm& realm)
{
    Cmd::tagTeamLeaderFlag flag{};
    flag.playerId = realm.playerId;
    if (!realm.team.members.empty() && realm.team.members.front() == realm.playerId)
        flag.mark = realm.playerId;
    link.send(flag);
}

void create(GameLink& link, Realm& realm, Cmd::tagCreateTeam request)
{
    const bool isFree = realm.player() && realm.team.members.empty();
    request.result = isFree ? request.kCreated : request.kFailed;
    if (isFree) {
        realm.team = {.id = kOwnTeam,
                      .scene = static_cast<int>(request.sceneId),
                      .level = static_cast<int>(request.level),
                      .members = {realm.playerId}};
        tellWhetherHeLeads(link, realm);
        listMembers(link, realm);
    }
    link.send(request);
}

void quit(GameLink& link, Realm& realm)
{
    realm.team = {};
    tellWhetherHeLeads(link, realm);
    link.send(Cmd::tagMsgQuitTeam{});
}

// Each of the made-up players who are there leads one; those in another town have set out already. The others
// are full, or there is only their captain.
void listTeams(GameLink& link, const Realm& realm, Cmd::tagVisibleTeamList list)
{
    std::vector<Cmd::tagVisibleTeam> teams;
    for (size_t i = 0; i < realm.neighbours.size(); ++i) {
        const Neighbour& captain = realm.neighbours[i];
        if (captain.scene == 0)
            continue;
        Cmd::tagVisibleTeam& team = teams.emplace_back();
        Cmd::setText(team.captain, captain.role.name);
        team.sceneId = list.sceneid;
        team.level = 1;
        team.id = kFirstOther + static_cast<uint32_t>(i);
        team.memberCount = i % kMostMembers == 2 ? int32_t{kMostMembers} : 1;
        team.power = static_cast<uint32_t>(powerOf(captain.role));
        team.state = captain.scene == realm.visit.scene ? team.kGathers : team.kFights;
    }
    link.sendList(list, teams);
}

void join(GameLink& link, Realm& realm, uint32_t id)
{
    if (!realm.player() || !realm.team.members.empty() || id < kFirstOther ||
        id - kFirstOther >= realm.neighbours.size())
        return;
    constexpr int kFirstEliteStage = 1301;
    realm.team = {.id = id,
                  .scene = kFirstEliteStage,
                  .level = 1,
                  .members = {realm.neighbours[id - kFirstOther].role.id, realm.playerId}};
    tellWhetherHeLeads(link, realm);
    listMembers(link, realm);
}

void sayReady(GameLink& link, uint32_t id)
{
    Cmd::tagTeamChat talk{};
    talk.textId = kIAmReady;
    talk.playerId = id;
    link.send(talk);
}

// Whoever leads the team has only waited for the player.
void getReady(GameLink& link, Realm& realm)
{
    sayReady(link, realm.playerId);
    if (realm.team.members.empty() || realm.team.members.front() == realm.playerId)
        return;
    sayReady(link, realm.team.members.front());
    realm.team.startsIn = kSecondsToStart;
}

void setOut(GameLink& link, Realm& realm)
{
    if (realm.team.startsIn > 0 && --realm.team.startsIn == 0)
        sendToScene(link, realm.team.scene);
}

}  // namespace

void addTeamAnswers(GameServer& server, Realm& realm)
{
    server.setAnswer(Request::Relayed, 80, [&](GameLink& link, const RecordReader& request) {
        create(link, realm, request.as<Cmd::tagCreateTeam>());
    });
    server.setAnswer(Request::Relayed, 81, [&](GameLink& link, const RecordReader& request) {
        join(link, realm, request.as<Cmd::tagQuickInTeam>().teamId);
    });
    server.setAnswer(Request::Relayed, 82, [&](GameLink& link, const RecordReader& request) {
        const uint32_t id = request.as<Cmd::tagInviteJoinTeam>().inviterId;  // whom he invites
        auto& members = realm.team.members;
        if (members.empty() || members.size() >= kMostMembers || !findMember(realm, id) ||
            std::ranges::count(members, id) > 0)
            return;
        members.push_back(id);
        listMembers(link, realm);
    });
    server.setAnswer(Request::Relayed, 84, [&](GameLink& link, const RecordReader& request) {
        const uint32_t id = request.as<Cmd::tagRemoveMember>().playerId;
        if (id != realm.playerId && std::erase(realm.team.members, id) > 0)
            listMembers(link, realm);
    });
    server.setAnswer(Request::Relayed, 85, [&](GameLink& link, const RecordReader&) { quit(link, realm); });
    server.setAnswer(Request::Relayed, 88, [&](GameLink& link, const RecordReader& request) {
        listTeams(link, realm, request.as<Cmd::tagVisibleTeamList>());
    });
    server.setAnswer(Request::Extended, 91,
                     [&](GameLink& link, const RecordReader&) { getReady(link, realm); });
    server.every(1000, [&](GameLink& link) { setOut(link, realm); });
    server.setAnswer(Request::Extended, 420, [&](GameLink& link, const RecordReader& request) {
        const auto change = request.as<Cmd::tagChangeTeamScene>();
        realm.team.scene = static_cast<int>(change.sceneId);
        realm.team.level = static_cast<int>(change.level);
        link.send(change);
        listMembers(link, realm);
        for (const uint32_t id : realm.team.members) {
            if (id != realm.playerId)
                sayReady(link, id);
        }
    });
}

}  // namespace host
