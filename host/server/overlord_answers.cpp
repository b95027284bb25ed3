// The overlord's fight: made-up players take part, whoever fells the overlord is the next one, and the scene
// goes on from fight to fight. The client shows their blows; what these do is reckoned here.
#include <algorithm>
#include <map>
#include <memory>
#include <string>

#include "Classes/data/json.h"
#include "Classes/net/records/actor.h"
#include "Classes/net/records/combat.h"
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
constexpr int kInArenas = 2;                           // its row
constexpr int kFirstBlow = 4, kEnd = 60;               // seconds
constexpr int kTable = 65, kNext = 75;                 // after the notices of the end
constexpr uint32_t kBlow = 70, kBlowOfOverlord = 100;  // in health, each second
// The health of each is worth so many points, shared by those who take it; the last blow brings more.
constexpr double kWorth = 40, kWorthOfOverlord = 150;
constexpr int kPointsOfKill = 20, kMostToday = 300;
constexpr uint32_t kKeepsMP = 0xFFFFFFFF;

constexpr Room kRooms[] = {{{}, 6, 3, 60, Room::kGathers},
                           {{}, 6, 6, 47, Room::kFights},
                           {{}, 6, 6, 52, Room::kFights},
                           {{}, 6, 1, 21, Room::kGathers}};

// The first one begins as the overlord.
constexpr struct {
    const char* name;
    float x, y;
} kRivals[] = {{"陆青崖", 9, -2.4f}, {"顾长明", 12, -1.8f}, {"江晚晴", 13.5f, -3.2f}};

struct Fighter {
    uint32_t most = 0;  // health; 0 until the client has told it
    uint32_t health = 0;
    int kills = 0;
    double points = 0;
    bool isNear = false;  // to the overlord

    bool stands() const { return health > 0; }
    bool hasFallen() const { return most > 0 && health == 0; }
};

struct Battle {
    int visit = 0;  // the scene that it is held in
    int second = 0;
    uint32_t overlord = 0;
    std::map<uint32_t, Fighter> fighters;
    std::string table = {};  // how the last fight has ended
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
        showFighter(link, fighter, realm.visit);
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

void begin(GameLink& link, const Realm& realm, Battle& battle)
{
    Json ids = Json::array();
    for (auto& [id, fighter] : battle.fighters) {
        if (fighter.hasFallen())
            raise(link, battle, id);
        fighter = {};
        ids.append(id);
    }
    Fight state{};
    state.overlordId = battle.overlord;
    state.state = Fight::kFights;
    state.attack = 0.25f;
    state.size = 0.1f;
    state.duration = state.timeLimit = kEnd * 1000;
    state.result = Fight::kForAll;
    state.ghost = 1;
    link.send(state);
    notifyClient(link, Script::Scene, "begin", ids.dumpCompact());
    tellKills(link, realm, battle);
}

// The client reckons how much health everybody has, and tells it as [id, health] each.
void noteHealth(Battle& battle, const Json& healths)
{
    for (const Json& each : healths.items()) {
        const auto fighter = battle.fighters.find(each.at(0).number<uint32_t>());
        if (fighter != battle.fighters.end())
            fighter->second.most = fighter->second.health = each.at(1).number<uint32_t>();
    }
}

// It also moves everybody, and tells who stands within reach of the overlord.
void notePlaces(Battle& battle, const Json& near)
{
    for (auto& [id, fighter] : battle.fighters)
        fighter.isNear = std::ranges::any_of(near.items(),
                                             [&](const Json& each) { return each.number<uint32_t>() == id; });
}

// The player has come back to life, or is healed.
void noteRecovery(Fighter& player, const Cmd::tagPlayerStateReport& report)
{
    if (report.kind == report.kMaximumChanged)
        return;
    const int64_t left = report.kind == report.kReset ? report.maxHP : int64_t{player.health} - report.hpLost;
    player.most = report.maxHP;
    player.health = static_cast<uint32_t>(std::clamp<int64_t>(left, 0, report.maxHP));
}

int scoreOf(const Fighter& fighter)
{
    return static_cast<int>(fighter.points) / 2;
}

void end(GameLink& link, Realm& realm, Battle& battle, bool hasOverlordFallen)
{
    battle.second = kEnd + 1;
    Fight state{};
    state.state = Fight::kIsOver;
    state.result = hasOverlordFallen ? 1 : -1;
    link.send(state);
    const int factor = rewardFactor(link, kArenas, kInArenas);
    const int today = numberOf(*realm.player(), "TODAYSCORES");
    const int earned =
        std::clamp(scoreOf(battle.fighters[realm.playerId]) * factor, 0, std::max(kMostToday - today, 0));
    setVariable(link, realm, "TODAYSCORES", today + earned);
    addToVariable(link, realm, "TOTALSCORES", earned);
    Json table = Json::array();
    for (const auto& [id, fighter] : battle.fighters)
        table.append(Json::object({{"id", id},
                                   {"curkillnum", fighter.kills},
                                   {"curfightpoint", static_cast<int>(fighter.points)},
                                   {"curScore", scoreOf(fighter) * factor}}));
    battle.table = table.dumpCompact();
}

bool isAnyRivalLeft(const Battle& battle)
{
    return std::ranges::any_of(battle.fighters, [&](const auto& entry) {
        return entry.first != battle.overlord && entry.second.stands();
    });
}

void fell(GameLink& link, Realm& realm, Battle& battle, uint32_t victimId, uint32_t killerId)
{
    Fighter& killer = battle.fighters[killerId];
    ++killer.kills;
    killer.points += kPointsOfKill;
    Cmd::tagShapeDied death{};
    death.sceneid = static_cast<uint32_t>(battle.visit);
    death.bekillid = victimId;
    death.killerid = killerId;
    death.bekilltype = death.killertype = kTypePlayer;
    link.send(death);
    tellScene(link, "fell", {killerId, victimId, battle.overlord, killer.kills});
    tellKills(link, realm, battle);
    const bool hasOverlordFallen = victimId == battle.overlord;
    if (!hasOverlordFallen && isAnyRivalLeft(battle))
        return;
    if (hasOverlordFallen)
        battle.overlord = killerId;
    end(link, realm, battle, hasOverlordFallen);
}

void strike(GameLink& link, Realm& realm, Battle& battle, uint32_t victimId, uint32_t attackerId,
            uint32_t amount)
{
    Fighter& victim = battle.fighters[victimId];
    if (battle.second > kEnd || !victim.stands())
        return;
    const uint32_t lost = std::min(victim.health, amount);
    const double worth = victimId == battle.overlord ? kWorthOfOverlord : kWorth;
    victim.health -= lost;
    battle.fighters[attackerId].points += worth * lost / victim.most;
    if (victim.health == 0)
        return fell(link, realm, battle, victimId, attackerId);
    Cmd::tagSyncPlayerHP rest{};
    rest.type = kTypePlayer;
    rest.id = victimId;
    rest.hp = victim.health;
    rest.mp = kKeepsMP;
    link.send(rest);
}

// Clients report the hits of their own player.
void hit(GameLink& link, Realm& realm, Battle& battle, const Cmd::tagShapeLoseHP& loss)
{
    if (realm.visit.scene == kScene && loss.type == kTypePlayer && battle.fighters.contains(loss.id) &&
        battle.fighters.contains(loss.attackerId))
        strike(link, realm, battle, loss.id, loss.attackerId, loss.lost);
}

// The overlord strikes all who are near, and they strike him.
void exchangeBlows(GameLink& link, Realm& realm, Battle& battle)
{
    const uint32_t overlord = battle.overlord;
    for (const auto& [id, fighter] : battle.fighters) {
        if (id == overlord || !fighter.isNear)
            continue;
        if (id != realm.playerId && fighter.stands())
            strike(link, realm, battle, overlord, id, kBlow);
        if (overlord != realm.playerId && battle.fighters[overlord].stands())
            strike(link, realm, battle, id, overlord, kBlowOfOverlord);
    }
}

void tick(GameLink& link, Realm& realm, Battle& battle)
{
    if (!realm.player() || realm.visit.scene != kScene || !realm.visit.isLoaded)
        return;
    if (battle.visit != realm.visit.objectId)
        gather(link, realm, battle);
    const int second = battle.second++;
    if (second == 0)
        begin(link, realm, battle);
    else if (second == kEnd)
        end(link, realm, battle, false);
    else if (second == kTable)
        notifyClient(link, Script::Scene, "over", battle.table);
    else if (second == kNext)
        battle.second = 0;
    else if (second == kFirstBlow && battle.fighters[realm.playerId].most == 0)
        battle.second = 0;  // the client hasn't heard that the fight begins
    else if (second >= kFirstBlow && second < kEnd)
        exchangeBlows(link, realm, battle);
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
    server.setAnswer(Request::Extended, 95, [&realm, battle](GameLink&, const RecordReader& report) {
        if (realm.visit.scene == kScene)
            noteRecovery(battle->fighters[realm.playerId], report.as<Cmd::tagPlayerStateReport>());
    });
    server.setFunction("overlord_healths", [battle](GameLink&, const std::string& text) {
        noteHealth(*battle, Json::parse(text));
        return "";
    });
    server.setFunction("overlord_near", [battle](GameLink&, const std::string& text) {
        notePlaces(*battle, Json::parse(text));
        return "";
    });
    server.every(1000, [&realm, battle](GameLink& link) { tick(link, realm, *battle); });
}

}  // namespace host
