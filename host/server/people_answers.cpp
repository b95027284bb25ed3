// The other players: what they are like, who is near, and who is the player's friend.
#include <istream>
#include <string>

#include "Classes/data/json.h"
#include "Classes/net/records/session.h"
#include "Classes/net/records/social.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"

namespace host {

namespace {

constexpr int kNobody = 199785;  // a text

constexpr std::string_view kShy = "白芷";  // she wants no friends
constexpr uint32_t kAwayFor = 90'000;      // seconds

bool isMeant(const Role& role, uint32_t id, std::string_view name)
{
    return id != 0 ? role.id == id : role.name == name;
}

const Role* find(const Realm& realm, uint32_t id, std::string_view name)
{
    if (const Neighbour* neighbour = findNeighbour(realm, id, name))
        return &neighbour->role;
    for (const auto* known : {&realm.roles, &realm.strangers})
        for (const Role& role : *known)
            if (isMeant(role, id, name))
                return &role;
    return nullptr;
}

void tellOfFriend(GameLink& link, const Neighbour& neighbour, uint32_t kind)
{
    const Role& role = neighbour.role;
    Cmd::tagUpdateFriend update{};
    update.playerId = role.id;
    update.kind = kind;
    update.level = role.level;
    update.occupation = role.occupation;
    update.occLevel = role.occupationLevel;
    update.isOnline = neighbour.scene != 0;
    update.power = powerOf(role);
    Cmd::setText(update.name, role.name);
    link.send(update);
}

void sendFriends(GameLink& link, const Realm& realm, const Role& role)
{
    std::vector<Cmd::tagFriendUpdateMsg::Friend> friends;
    for (const uint32_t id : role.friends) {
        const Neighbour* neighbour = findNeighbour(realm, id);
        if (!neighbour)
            continue;
        Cmd::tagFriendUpdateMsg::Friend& known = friends.emplace_back();
        known.playerId = id;
        known.isOnline = neighbour->scene != 0;
        known.sceneId = neighbour->scene;
        known.level = neighbour->role.level;
        known.occLevel = neighbour->role.occupationLevel;
        known.offlineTime = known.isOnline ? 0 : link.time().calendar() - kAwayFor;
    }
    Cmd::tagFriendUpdateMsg update{};
    update.result = update.kValid;
    link.sendList(update, friends);
}

void befriend(GameLink& link, Realm& realm, const Neighbour* neighbour)
{
    Role* role = realm.player();
    if (!role || !neighbour)
        return;
    if (neighbour->role.name == kShy) {
        Cmd::tagMsgRespondAddFriend answer{};
        Cmd::setText(answer.name, neighbour->role.name);
        answer.respond = answer.kRefused;
        return link.send(answer);
    }
    role->friends.insert(neighbour->role.id);
    tellOfFriend(link, *neighbour, Cmd::tagUpdateFriend::kAdded);
    sendFriends(link, realm, *role);
}

void endFriendship(GameLink& link, Realm& realm, uint32_t id)
{
    Role* role = realm.player();
    const Neighbour* neighbour = findNeighbour(realm, id);
    if (role && neighbour && role->friends.erase(id))
        tellOfFriend(link, *neighbour, Cmd::tagUpdateFriend::kRemoved);
}

void sendNearby(GameLink& link, const Realm& realm)
{
    std::vector<Cmd::tagQuestNearby::Player> players;
    for (const Neighbour& neighbour : realm.neighbours) {
        if (neighbour.scene != realm.visit.scene || neighbour.line != realm.visit.line)
            continue;
        Cmd::tagQuestNearby::Player& player = players.emplace_back();
        player.id = neighbour.role.id;
        player.level = neighbour.role.level;
        player.occupation = neighbour.role.occupation;
        Cmd::setText(player.name, neighbour.role.name);
    }
    link.sendList(Cmd::tagQuestNearby{}, players);
}

// "befriend 柳如烟" has her ask the player for his friendship.
bool obeyBefriend(GameLink& link, const Realm& realm, std::istream& words)
{
    std::string name;
    words >> name;
    const Neighbour* neighbour = findNeighbour(realm, 0, name);
    if (!neighbour)
        return false;
    Cmd::tagAddFriend request{};
    Cmd::setText(request.name, name);
    request.playerId = neighbour->role.id;
    request.occupation = neighbour->role.occupation;
    link.send(request);
    return true;
}

}  // namespace

int powerOf(const Role& role)
{
    return numberOf(role, "PLAYER_POWER");
}

const Neighbour* findNeighbour(const Realm& realm, uint32_t id, std::string_view name)
{
    for (const Neighbour& neighbour : realm.neighbours)
        if (isMeant(neighbour.role, id, name))
            return &neighbour;
    return nullptr;
}

Json describeFriends(const Realm& realm, const Role& role)
{
    Json friends = Json::array();
    for (const uint32_t id : role.friends)
        if (const Neighbour* neighbour = findNeighbour(realm, id))
            friends.append(Json::object({{"roleid", id},
                                         {"name", neighbour->role.name},
                                         {"level", neighbour->role.level},
                                         {"bonline", neighbour->scene != 0},
                                         {"occ", neighbour->role.occupation},
                                         {"npower", powerOf(neighbour->role)}}));
    for (const std::string& name : role.blockedNames)
        friends.append(Json::object({{"blackname", name}}));
    return friends;
}

void addPeopleAnswers(GameServer& server, Realm& realm)
{
    server.setAnswer(Request::Game, 101, [&](GameLink& link, const RecordReader& request) {
        auto answer = request.as<Cmd::tagSearchPlayer>();
        const Role* role = find(realm, answer.id, Cmd::text(answer.name));
        answer.result = role ? static_cast<uint32_t>(Cmd::tagSearchPlayer::kFound) : kNobody;
        answer.fightPower = role ? powerOf(*role) : 0;
        const std::string text = role ? describe(*role).dumpCompact() : "";
        answer.length = static_cast<int32_t>(text.size() + 1);
        link.send(RecordWriter(answer).addText(text, text.size() + 1));
    });
    server.setAnswer(Request::Relayed, 90,
                     [&](GameLink& link, const RecordReader&) { sendNearby(link, realm); });
    server.setAnswer(Request::Extended, 54, [&](GameLink& link, const RecordReader&) {
        if (const Role* role = realm.player())
            sendFriends(link, realm, *role);
    });
    server.setAnswer(Request::Game, 31, [&](GameLink& link, const RecordReader& request) {
        const auto wish = request.as<Cmd::tagAddFriend>();
        befriend(link, realm, findNeighbour(realm, wish.playerId, Cmd::text(wish.text)));
    });
    server.setAnswer(Request::Game, 32, [&](GameLink& link, const RecordReader& request) {
        const auto answer = request.as<Cmd::tagMsgRespondAddFriend>();
        if (answer.respond == answer.kAccepted)
            befriend(link, realm, findNeighbour(realm, answer.inviterId));
    });
    server.setAnswer(Request::Game, 33, [&](GameLink& link, const RecordReader& request) {
        endFriendship(link, realm, request.as<Cmd::tagDeleteFriend>().playerId);
    });
    server.setOrder("befriend",
                    [&](GameLink& link, std::istream& words) { return obeyBefriend(link, realm, words); });
}

}  // namespace host
