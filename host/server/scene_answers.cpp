// Scenes and their lines, and the made-up players in the towns.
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
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/scenes.h"
#include "host/server/script_answers.h"

namespace host {

namespace {

constexpr Cmd::tagLineList::Line kLines[] = {{1, 2}, {2, 1}, {3, 0}, {4, 0}};

constexpr const char* kTown = "SAVE_SCENE_ID";  // where he was last, and where his next login begins

constexpr uint32_t kBeatMs = 250;
constexpr int kBeatsOfRest = 8;
constexpr float kSpeed = 4;  // of every player, in units a second

bool isAround(const Neighbour& neighbour, const Visit& visit)
{
    return neighbour.scene == visit.scene && neighbour.line == visit.line;
}

void admit(GameLink& link, Realm& realm, Cmd::tagRequestGoToCopyRoom request)
{
    request.result =
        realm.player() && request.line >= 1 && std::cmp_less_equal(request.line, std::size(kLines));
    if (!request.result)
        return link.send(request);
    if (request.sceneid == realm.team.scene && realm.team.level > 0)
        request.level = realm.team.level;  // the order to follow its leader has none
    leaveTower(link, realm);
    realm.visit = {.scene = request.sceneid, .line = request.line, .objectId = realm.visit.objectId + 1};
    request.sceneobjectid = realm.visit.objectId;
    const bool isTown = factsOf(request.sceneid).isTown;
    request.sceneType = isTown;
    link.send(request);
    forgetWares(link, realm);
    if (isTown)
        setVariable(link, realm, kTown, realm.visit.scene);
}

// He rests, walks to the right, rests and walks back; his keys are told as his own client would tell them.
void stroll(GameLink& link, const Neighbour& walker, int beat)
{
    const int beatsOfWay = kBeatsOfRest + static_cast<int>(walker.stroll / kSpeed * 1000 / kBeatMs);
    const bool isOutward = (beat - 1) / beatsOfWay % 2 == 0;
    const bool setsOut = beat % beatsOfWay == kBeatsOfRest;
    if (!setsOut && beat % beatsOfWay != 0)
        return;
    Cmd::tagSyncKeyMoveState state{};
    state.playerId = walker.role.id;
    state.x = walker.x + (isOutward == setsOut ? 0 : walker.stroll);
    state.y = walker.y;
    state.dir = std::numbers::pi_v<float> / (isOutward ? 2 : -2);
    state.xSpeed = kSpeed;
    state.keys[isOutward ? 1 : 0] = setsOut;
    link.send(state);
}

// They come along into the scene of their team.
void showMates(GameLink& link, const Realm& realm)
{
    if (realm.visit.scene != realm.team.scene)
        return;
    float x = 1;
    for (Neighbour mate : realm.neighbours) {
        if (std::ranges::count(realm.team.members, mate.role.id) == 0)
            continue;
        mate.x = x++;
        mate.y = -3;
        showFighter(link, mate, realm.visit);
    }
}

void listLines(GameLink& link)
{
    Cmd::tagLineList list{};
    link.sendList(list, kLines);
}

}  // namespace

void sendToScene(GameLink& link, int scene)
{
    Cmd::tagChangeScene change{};
    change.sceneid = scene;
    link.send(change);
}

void showNeighbour(GameLink& link, const Neighbour& neighbour, const Visit& visit)
{
    const std::string body = describeToOthers(neighbour.role);
    Cmd::tagShapeAdd shape{};
    shape.sceneobjectid = visit.objectId;
    shape.value = true;
    shape.type = kTypePlayer;
    shape.id = neighbour.role.id;
    Cmd::setText(shape.name, neighbour.role.name);
    shape.x = neighbour.x;
    shape.y = neighbour.y;
    shape.length = static_cast<uint32_t>(body.size());
    link.send(RecordWriter(shape).addBytes(body));
}

void showFighter(GameLink& link, const Neighbour& neighbour, const Visit& visit)
{
    showNeighbour(link, neighbour, visit);
    notifyClient(link, Script::Scene, "fight_along", std::to_string(neighbour.role.id));
}

void addSceneAnswers(GameServer& server, Realm& realm)
{
    server.setAnswer(Request::Game, 63, [&](GameLink& link, const RecordReader& request) {
        admit(link, realm, request.as<Cmd::tagRequestGoToCopyRoom>());
    });
    server.setAnswer(Request::Extended, 39, [&](GameLink& link, const RecordReader& request) {
        if (realm.player())
            sendToScene(link, static_cast<int>(request.as<Cmd::tagRequestScene>().sceneid));
    });
    server.setAnswer(Request::Game, 23, [&](GameLink& link, const RecordReader&) {
        realm.visit.isLoaded = true;
        for (const Neighbour& neighbour : realm.neighbours)
            if (isAround(neighbour, realm.visit))
                showNeighbour(link, neighbour, realm.visit);
        showMates(link, realm);
        bringPartner(link, realm);
    });
    server.setAnswer(Request::Game, 249, [](GameLink& link, const RecordReader&) { listLines(link); });
    server.setFunction("SceneEscape", [&](GameLink& link, const std::string&) {
        const int town = realm.player() ? numberOf(*realm.player(), kTown) : 0;
        sendToScene(link, town != 0 ? town : townAt(0));
        return "";
    });
    server.setOrder("announce", [](GameLink& link, std::istream& words) {
        std::string text;
        std::getline(words >> std::ws, text);
        Cmd::tagSysNotify notice{};
        notice.length = static_cast<int32_t>(text.size());
        link.send(RecordWriter(notice).addBytes(text));
        return !text.empty();
    });
    // "scene 2000" sends the player there.
    server.setOrder("scene", [&](GameLink& link, std::istream& words) {
        int scene = 0;
        if (!realm.player() || !(words >> scene))
            return false;
        sendToScene(link, scene);
        return true;
    });
    server.every(kBeatMs, [&](GameLink& link) {
        if (!realm.visit.isLoaded)
            return;
        ++realm.visit.beats;
        for (const Neighbour& neighbour : realm.neighbours)
            if (neighbour.stroll > 0 && isAround(neighbour, realm.visit))
                stroll(link, neighbour, realm.visit.beats);
    });
}

}  // namespace host
