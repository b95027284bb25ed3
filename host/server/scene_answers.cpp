// Scenes and their lines, and the made-up players in the towns.
#include "host/server/scene_answers.h"

#include <algorithm>
#include <istream>
#include <numbers>
#include <utility>

#include "Classes/net/records/quests.h"
#include "Classes/net/records/requests.h"
#include "Classes/net/records/role.h"
#include "Classes/net/records/scene_entry.h"
#include "Classes/net/records/shapes.h"
#include "Classes/world/world_types.h"
#include "host/server/fight_answers.h"
#include "host/server/game_server.h"
#include "host/server/mercenary_answers.h"
#include "host/server/scenes.h"
#include "host/server/team_answers.h"
#include "host/server/tower_answers.h"

namespace host {

namespace {

// Their number also sets which lines admit() lets in: 1 to 4.
constexpr Cmd::tagLineList::Line kLines[] = {{1, 2}, {2, 1}, {3, 0}, {4, 0}};

constexpr uint32_t kBeatMs = 250;
// At 250 ms a beat, a rest lasts two seconds.
constexpr int kBeatsOfRest = 8;
constexpr float kSpeed = 4;  // of every player, in units a second

bool isAround(const Neighbour& neighbour, const Visit& visit)
{
    return neighbour.scene == visit.scene && neighbour.line == visit.line;
}

// The request serves as its own answer, with result, level, object id and scene type filled in. A
// line that doesn't exist is sent back with a false result, and the player's visit stays as it
// was.
void admit(Player& player, Cmd::tagRequestGoToCopyRoom request)
{
    request.result = request.line >= 1 && std::cmp_less_equal(request.line, std::size(kLines));
    if (!request.result)
        return player.send(request);
    // An order to go somewhere names no level, and the client then asks for the lowest.
    const auto wish = std::exchange(player.stay<Cmd::tagRequestScene>(), {});
    // The level of the team comes first, if the team is bound for this scene. Otherwise the level
    // noted by follow() counts, but only for the same scene; failing that, the request keeps its
    // own. The wish was emptied when it was read, so it serves one entry only.
    if (request.sceneid == player.realm.team.scene && player.realm.team.level > 0)
        request.level = player.realm.team.level;
    else if (std::cmp_equal(request.sceneid, uint32_t{wish.sceneid}))
        request.level = static_cast<int>(wish.level);
    leaveTower(player);
    // Cleared on arrival, or leadOn() would send him there again when he returns.
    player.realm.destination = 0;
    // Members not named here go back to their defaults. The object id is read from the old visit
    // before it is replaced, so each visit gets the next number.
    player.visit = {.scene = request.sceneid,
                    .line = request.line,
                    .since = player.now(),
                    .objectId = player.visit.objectId + 1};
    request.sceneobjectid = player.visit.objectId;
    const bool isTown = factsOf(request.sceneid).isTown;
    request.sceneType = isTown;
    player.send(request);
    forgetWares(player);
    // Remembered for escape(), which leads back to the town visited last.
    if (isTown)
        player.set(kTown, player.visit.scene);
}

// He rests, walks to the right, rests and walks back; his keys are told as his own client would tell them.
void stroll(Player& player, const Neighbour& walker, int beat)
{
    // For a stroll of 6 units the way takes 6 / 4 * 1000 / 250 = 6 beats, with the rest 14. He
    // sets out at beat 8, stops at 14, sets out back at 22 and is home at 28. Nothing is sent on
    // the beats between.
    const int beatsOfWay = kBeatsOfRest + static_cast<int>(walker.stroll / kSpeed * 1000 / kBeatMs);
    // The 1 is taken off so that beat 14, on which he stops, still belongs to the way out and not
    // to the way back.
    const bool isOutward = (beat - 1) / beatsOfWay % 2 == 0;
    const bool setsOut = beat % beatsOfWay == kBeatsOfRest;
    if (!setsOut && beat % beatsOfWay != 0)
        return;
    Cmd::tagSyncKeyMoveState state{};
    state.playerId = walker.role.id;
    // He is at home when he sets out outward or stops after the way back, and at the far end in
    // the two other cases.
    state.x = walker.x + (isOutward == setsOut ? 0 : walker.stroll);
    state.y = walker.y;
    state.dir = std::numbers::pi_v<float> / (isOutward ? 2 : -2);
    state.xSpeed = kSpeed;
    // Key 1 leads outward and key 0 back; it is pressed on setting out and released on stopping.
    state.keys[isOutward ? 1 : 0] = setsOut;
    player.send(state);
}

// They come along into the scene of their team.
void showMates(Player& player)
{
    if (player.visit.scene != player.realm.team.scene)
        return;
    float x = 1;
    // Each mate is a copy, so placing him in the row at x = 1, 2, 3 and so on leaves his own place
    // in the realm untouched.
    for (Neighbour mate : player.realm.neighbours) {
        if (std::ranges::count(player.realm.team.members, mate.role.id) == 0)
            continue;
        mate.x = x++;
        mate.y = -3;
        showFighter(player, mate);
    }
}

void follow(Player& player, Cmd::tagRequestScene wish)
{
    // Kept before the journey starts, because admit() takes the level from it.
    player.stay<Cmd::tagRequestScene>() = wish;
    joinAnyTeam(player, static_cast<int>(wish.sceneid));
    player.goTo(static_cast<int>(wish.sceneid));
}

void arrive(Player& player)
{
    // From here on letWalk() moves the neighbours. Those who belong to this scene and line are
    // shown first, then the mates and the partner.
    player.visit.isLoaded = true;
    for (const Neighbour& neighbour : player.realm.neighbours)
        if (isAround(neighbour, player.visit))
            showNeighbour(player, neighbour);
    showMates(player);
    bringPartner(player);
}

void escape(Player& player)
{
    const int town = player.number(kTown);
    // Without a remembered town he goes to the one with the lowest id.
    player.goTo(town != 0 ? town : townAt(0));
}

bool announce(GameLink& link, std::istream& words)
{
    std::string text;
    std::getline(words >> std::ws, text);
    Cmd::tagSysNotify notice{};
    // The length is in bytes, not characters, and must match the text that follows the record.
    notice.length = static_cast<int32_t>(text.size());
    link.send(RecordWriter(notice).addBytes(text));
    return !text.empty();
}

// "scene 2000" sends the player there.
bool obeyScene(Player& player, std::istream& words)
{
    int scene = 0;
    if (!(words >> scene))
        return false;
    player.goTo(scene);
    return true;
}

void letWalk(Player& player)
{
    if (!player.visit.isLoaded)
        return;
    // Counted before use, so the first beat is 1 and stroll() may take 1 off.
    ++player.visit.beats;
    for (const Neighbour& neighbour : player.realm.neighbours)
        if (neighbour.stroll > 0 && isAround(neighbour, player.visit))
            stroll(player, neighbour, player.visit.beats);
}

}  // namespace

void showNeighbour(Player& player, const Neighbour& neighbour)
{
    const std::string body = describeToOthers(neighbour.role);
    Cmd::tagShapeAdd shape{};
    shape.sceneobjectid = player.visit.objectId;
    shape.value = true;
    shape.type = kTypePlayer;
    shape.id = neighbour.role.id;
    Cmd::setText(shape.name, neighbour.role.name);
    shape.x = neighbour.x;
    shape.y = neighbour.y;
    // The description follows the fixed record, and this length tells where it ends.
    shape.length = static_cast<uint32_t>(body.size());
    player.send(RecordWriter(shape).addBytes(body));
}

void showFighter(Player& player, const Neighbour& neighbour)
{
    // The shape goes out first, so that the id handed to the script belongs to a player the client
    // has already been sent.
    showNeighbour(player, neighbour);
    player.callScene("fight_along", std::to_string(neighbour.role.id));
}

void addSceneAnswers(GameServer& server)
{
    server.on<Cmd::tagRequestGoToCopyRoom>(admit);
    server.on<Cmd::tagRequestScene>(follow);
    server.on<Cmd::tagPlayerLoadingFinished>(arrive);
    server.on<Cmd::tagLineList>([](GameLink& link) { link.sendList(Cmd::tagLineList{}, kLines); });
    server.onCall("SceneEscape", escape);
    server.onOrder("announce", announce);
    server.onOrder("scene", obeyScene);
    server.every(kBeatMs, letWalk);
}

}  // namespace host
