// The other players: what they are like, who is near, and who is the player's friend.
#include "host/server/people_answers.h"

#include <istream>
#include <string>

#include "Classes/net/records/session.h"
#include "Classes/net/records/social.h"
#include "host/server/game_server.h"

namespace host {

namespace {

constexpr int kNobody = 199785;  // a text

constexpr std::string_view kShy = "白芷";  // she wants no friends
// Twenty-five hours, so a friend who is away was last seen more than a day ago.
constexpr uint32_t kAwayFor = 90'000;      // seconds

// Neighbours are tried first, then the roles, then the strangers. In the last two lists a nonzero
// id decides alone, and the name counts only when the id is 0. The result points into the realm's
// own data or is null.
const Role* find(const Realm& realm, uint32_t id, std::string_view name)
{
    if (const Neighbour* neighbour = realm.findNeighbour(id, name))
        return &neighbour->role;
    for (const auto* known : {&realm.roles, &realm.strangers})
        for (const Role& role : *known)
            if (id != 0 ? role.id == id : role.name == name)
                return &role;
    return nullptr;
}

// The request comes by value and is sent back as the answer, so whatever isn't overwritten here
// returns as it was asked. For a player who isn't found, the result carries the number of a text
// instead of kFound.
void describePlayer(Player& player, Cmd::tagSearchPlayer answer)
{
    const Role* role = find(player.realm, answer.id, Cmd::text(answer.name));
    answer.result = role ? static_cast<uint32_t>(Cmd::tagSearchPlayer::kFound) : kNobody;
    answer.fightPower = role ? powerOf(*role) : 0;
    const std::string text = role ? describe(*role).dumpCompact() : "";
    // One more than the text, for its closing zero: an empty text still has length 1.
    answer.length = static_cast<int32_t>(text.size() + 1);
    player.send(RecordWriter(answer).addText(text, text.size() + 1));
}

void tellOfFriend(Player& player, const Neighbour& neighbour, uint32_t kind)
{
    Cmd::tagUpdateFriend update{};
    introduce(neighbour.role, update);
    update.kind = kind;
    update.occLevel = neighbour.role.occupationLevel;
    // Scene 0 means that he is away.
    update.isOnline = neighbour.scene != 0;
    player.send(update);
}

void sendFriends(Player& player)
{
    std::vector<Cmd::tagFriendUpdateMsg::Friend> friends;
    for (const uint32_t id : player.role.friends) {
        const Neighbour* neighbour = player.realm.findNeighbour(id);
        // An id that no longer leads to a neighbour stays among the friends but is left out of the
        // list.
        if (!neighbour)
            continue;
        Cmd::tagFriendUpdateMsg::Friend& known = friends.emplace_back();
        known.playerId = id;
        known.isOnline = neighbour->scene != 0;
        known.sceneId = neighbour->scene;
        known.level = neighbour->role.level;
        known.occLevel = neighbour->role.occupationLevel;
        // A moment, not a span: at 1,000,000 the friend was last here at 910,000.
        known.offlineTime = known.isOnline ? 0 : player.now() - kAwayFor;
    }
    Cmd::tagFriendUpdateMsg update{};
    update.result = update.kValid;
    player.sendList(update, friends);
}

// Serves both the player's own wish and his yes to somebody else's. An unknown neighbour gets no
// answer at all.
void befriend(Player& player, const Neighbour* neighbour)
{
    if (!neighbour)
        return;
    // Must come before the insertion below, or she would be a friend in spite of her refusal.
    if (neighbour->role.name == kShy) {
        Cmd::tagMsgRespondAddFriend answer{};
        Cmd::setText(answer.name, neighbour->role.name);
        answer.respond = answer.kRefused;
        return player.send(answer);
    }
    // The insertion fails for somebody who is a friend already, and then nothing is sent a second
    // time.
    if (!player.role.friends.insert(neighbour->role.id).second)
        return;
    tellOfFriend(player, *neighbour, Cmd::tagUpdateFriend::kAdded);
    sendFriends(player);
}

void endFriendship(Player& player, Cmd::tagDeleteFriend request)
{
    const Neighbour* neighbour = player.realm.findNeighbour(request.playerId);
    // Erasing gives the number removed, so the client hears of an end only where there was a
    // friendship.
    if (neighbour && player.role.friends.erase(neighbour->role.id))
        tellOfFriend(player, *neighbour, Cmd::tagUpdateFriend::kRemoved);
}

void sendNearby(Player& player)
{
    std::vector<Cmd::tagQuestNearby::Player> near;
    for (const Neighbour& neighbour : player.realm.neighbours) {
        // Both must match: a neighbour on another line of the same scene isn't near. The entry is
        // added only after the test, so the list has no blank ones.
        if (neighbour.scene == player.visit.scene && neighbour.line == player.visit.line)
            introduce(neighbour.role, near.emplace_back());
    }
    player.sendList(Cmd::tagQuestNearby{}, near);
}

// "befriend 柳如烟" has her ask the player for his friendship.
bool obeyBefriend(Player& player, std::istream& words)
{
    std::string name;
    words >> name;
    const Neighbour* neighbour = player.realm.findNeighbour(0, name);
    if (!neighbour)
        return false;
    // This only asks. The friendship begins when the client's yes comes back as
    // tagMsgRespondAddFriend, which leads to befriend.
    Cmd::tagAddFriend request{};
    Cmd::setText(request.name, name);
    request.playerId = neighbour->role.id;
    request.occupation = neighbour->role.occupation;
    player.send(request);
    return true;
}

}  // namespace

Json describeFriends(const Player& player)
{
    Json friends = Json::array();
    for (const uint32_t id : player.role.friends)
        if (const Neighbour* neighbour = player.realm.findNeighbour(id))
            friends.append(Json::object({{"roleid", id},
                                         {"name", neighbour->role.name},
                                         {"level", neighbour->role.level},
                                         {"bonline", neighbour->scene != 0},
                                         {"occ", neighbour->role.occupation},
                                         {"npower", powerOf(neighbour->role)}}));
    // The blocked names share the array with the friends; such an entry has only "blackname" and
    // no "roleid", which tells the two apart.
    for (const std::string& name : player.role.blockedNames)
        friends.append(Json::object({{"blackname", name}}));
    return friends;
}

void addPeopleAnswers(GameServer& server)
{
    server.on<Cmd::tagSearchPlayer>(describePlayer);
    server.onRelayed<Cmd::tagQuestNearby>(sendNearby);
    server.on<Cmd::tagFriendUpdateMsg>(sendFriends);
    server.on<Cmd::tagAddFriend>([](Player& player, Cmd::tagAddFriend wish) {
        // The wish may name somebody by id or by the text that was typed, so both are passed on.
        befriend(player, player.realm.findNeighbour(wish.playerId, Cmd::text(wish.text)));
    });
    server.on<Cmd::tagMsgRespondAddFriend>([](Player& player, Cmd::tagMsgRespondAddFriend answer) {
        // A refusal changes nothing and needs no reply.
        if (answer.respond == answer.kAccepted)
            befriend(player, player.realm.findNeighbour(answer.inviterId));
    });
    server.on<Cmd::tagDeleteFriend>(endFriendship);
    server.onOrder("befriend", obeyBefriend);
}

}  // namespace host
