// The overlord's fight: made-up players take part, whoever fells the overlord is the next one, and the scene
// goes on from fight to fight.
#include <algorithm>
#include <map>
#include <memory>
#include <string>

#include "Classes/data/json.h"
#include "Classes/net/records/actor.h"
#include "Classes/net/records/fight.h"
#include "Classes/net/records/overlord.h"
#include "Classes/net/records/requests.h"
#include "Classes/net/records/scene.h"
#include "Classes/world/world_types.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/script_answers.h"

namespace host {

namespace {

using Fight = Cmd::tagOnLineBaWang;
using Room = Cmd::tagBaWangRooms::Room;

constexpr int kScene = 1116;
constexpr int kSparring = 8, kRecovered = 14, kEnd = 60, kNext = 75;  // seconds
constexpr int kPointsOfKill = 20, kPointsOfOverlord = 60, kMostToday = 300;
constexpr uint32_t kKeepsMP = 0xFFFFFFFF;

constexpr Room kRooms[] = {{{}, 6, 3, 60, Room::kGathers},
                           {{}, 6, 6, 47, Room::kFights},
                           {{}, 6, 6, 52, Room::kFights},
                           {{}, 6, 1, 21, Room::kGathers}};

// The first one begins as the overlord, and beats the second.
constexpr struct {
    const char* name;
    float x, y;
} kRivals[] = {{"陆青崖", 9, -2.4f}, {"顾长明", 12, -1.8f}, {"江晚晴", 13.5f, -3.2f}};

struct Fighter {
    uint32_t health = 0;  // 0 before the first hit, and when he has fallen
    bool isDown = false;
    int kills = 0;
    int points = 0;
};

struct Battle {
    int visit = 0;  // the scene that it is held in
    int second = 0;
    uint32_t overlord = 0;
    std::map<uint32_t, Fighter> fighters;
};

void tellScene(GameLink& link, const char* function, std::initializer_list<Json> values)
{
    notifyClient(link, Script::Scene, function, Json::array(values).dumpCompact());
}

void gather(GameLink& link, Realm& realm, Battle& battle)
{
    battle = {.visit = realm.visit.objectId, .second = 0, .overlord = 0, .fighters = {{realm.playerId, {}}}};
    for (const auto& rival : kRivals) {
        const auto known = std::ranges::find(realm.neighbours, rival.name,
                                             [](const Neighbour& other) { return other.role.name; });
        if (known == realm.neighbours.end())
            continue;
        Neighbour fighter = *known;
        fighter.x = rival.x;
        fighter.y = rival.y;
        showNeighbour(link, fighter, realm.visit);
        battle.fighters[fighter.role.id] = {};
        if (battle.overlord == 0)
            battle.overlord = fighter.role.id;
    }
}

void raise(GameLink& link, const Battle& battle, uint32_t id)
{
    Cmd::tagPlayerRelived back{};
    back.id = id;
    back.sceneobjectid = static_cast<uint32_t>(battle.visit);
    back.x = 8;
    back.y = -2.5f;
    link.send(back);
}

void begin(GameLink& link, Battle& battle)
{
    for (auto& [id, fighter] : battle.fighters) {
        if (fighter.isDown)
            raise(link, battle, id);
        fighter = {};
    }
    Fight state{};
    state.overlordId = battle.overlord;
    state.state = Fight::kFights;
    state.attack = 0.5f;
    state.size = 0.1f;
    state.duration = state.timeLimit = kEnd * 1000;
    state.result = Fight::kForAll;
    state.ghost = 1;
    link.send(state);
}

int scoreOf(const Fighter& fighter)
{
    return fighter.points / 2;
}

void end(GameLink& link, Realm& realm, Battle& battle, bool hasOverlordFallen)
{
    battle.second = kEnd + 1;
    Fight state{};
    state.state = Fight::kIsOver;
    state.result = hasOverlordFallen ? 1 : -1;
    link.send(state);
    const int today = numberOf(*realm.player(), "TODAYSCORES");
    const int earned =
        std::clamp(scoreOf(battle.fighters[realm.playerId]), 0, std::max(kMostToday - today, 0));
    setVariable(link, realm, "TODAYSCORES", today + earned);
    addToVariable(link, realm, "TOTALSCORES", earned);
    Json table = Json::array();
    for (const auto& [id, fighter] : battle.fighters)
        table.append(Json::object({{"id", id},
                                   {"curkillnum", fighter.kills},
                                   {"curfightpoint", fighter.points},
                                   {"curScore", scoreOf(fighter)}}));
    notifyClient(link, Script::Scene, "over", table.dumpCompact());
}

// Those of the player's side, and the others.
void tellKills(GameLink& link, const Realm& realm, const Battle& battle)
{
    int overlords = 0, others = 0;
    for (const auto& [id, fighter] : battle.fighters)
        (id == battle.overlord ? overlords : others) += fighter.kills;
    if (battle.overlord == realm.playerId)
        std::swap(overlords, others);
    tellScene(link, "count", {others, overlords});
}

void fell(GameLink& link, Realm& realm, Battle& battle, uint32_t victimId, uint32_t killerId)
{
    Fighter& killer = battle.fighters[killerId];
    const bool isOverlord = victimId == battle.overlord;
    battle.fighters[victimId].isDown = true;
    ++killer.kills;
    killer.points += isOverlord ? kPointsOfOverlord : kPointsOfKill;
    Cmd::tagShapeDied death{};
    death.sceneid = static_cast<uint32_t>(battle.visit);
    death.bekillid = victimId;
    death.killerid = killerId;
    death.bekilltype = death.killertype = kTypePlayer;
    link.send(death);
    tellScene(link, "fell", {killerId, victimId, battle.overlord, killer.kills});
    tellKills(link, realm, battle);
    if (!isOverlord)
        return;
    battle.overlord = killerId;
    end(link, realm, battle, true);
}

// Clients report the hits; the server keeps the health.
void hit(GameLink& link, Realm& realm, Battle& battle, const Cmd::tagShapeLoseHP& loss)
{
    const auto victim = battle.fighters.find(loss.id);
    if (realm.visit.scene != kScene || battle.second > kEnd || loss.type != kTypePlayer ||
        victim == battle.fighters.end() || victim->second.isDown ||
        !battle.fighters.contains(loss.attackerId))
        return;
    uint32_t& health = victim->second.health;
    if (health == 0)
        health = loss.hp;
    health -= std::min<uint32_t>(health, loss.lost);
    if (health == 0)
        return fell(link, realm, battle, loss.id, loss.attackerId);
    Cmd::tagSyncPlayerHP rest{};
    rest.type = kTypePlayer;
    rest.id = loss.id;
    rest.hp = health;
    rest.mp = kKeepsMP;
    link.send(rest);
}

void tick(GameLink& link, Realm& realm, Battle& battle)
{
    if (!realm.player() || realm.visit.scene != kScene || !realm.visit.isLoaded)
        return;
    if (battle.visit != realm.visit.objectId)
        gather(link, realm, battle);
    const int second = battle.second++;
    const auto weakest = std::ranges::find_if(battle.fighters, [&](const auto& fighter) {
        return fighter.first != realm.playerId && fighter.first != battle.overlord;
    });
    if (second == 0)
        begin(link, battle);
    else if (second == kSparring && weakest != battle.fighters.end() && battle.overlord != realm.playerId)
        fell(link, realm, battle, weakest->first, battle.overlord);
    else if (second == kRecovered && weakest != battle.fighters.end() &&
             std::exchange(weakest->second.isDown, false))
        raise(link, battle, weakest->first);
    else if (second == kEnd)
        end(link, realm, battle, false);
    else if (second == kNext)
        battle.second = 0;
}

}  // namespace

void addOverlordAnswers(GameServer& server, Realm& realm)
{
    const auto battle = std::make_shared<Battle>();
    server.setAnswer(Request::Extended, 305, [](GameLink& link, const RecordReader&) {
        Cmd::tagBaWangRooms list;
        link.sendList(list, kRooms);
    });
    server.setAnswer(Request::Game, 206,
                     [](GameLink& link, const RecordReader&) { sendToScene(link, kScene); });
    server.setAnswer(Request::Game, 122, [&realm, battle](GameLink& link, const RecordReader& report) {
        hit(link, realm, *battle, report.as<Cmd::tagShapeLoseHP>());
    });
    server.every(1000, [&realm, battle](GameLink& link) { tick(link, realm, *battle); });
}

}  // namespace host
