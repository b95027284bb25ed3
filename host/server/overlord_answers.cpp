// The overlord's fight: made-up players take part, whoever fells the overlord is the next one, and the scene
// goes on from fight to fight. The client shows their blows; what these do is reckoned here.
#include <algorithm>
#include <map>
#include <string>

#include "Classes/net/records/actor.h"
#include "Classes/net/records/combat.h"
#include "Classes/net/records/fight.h"
#include "Classes/net/records/overlord.h"
#include "Classes/net/records/requests.h"
#include "Classes/net/records/scene.h"
#include "Classes/world/world_types.h"
#include "host/server/game_server.h"
#include "host/server/reward_answers.h"
#include "host/server/scene_answers.h"

namespace host {

namespace {

using Fight = Cmd::tagOnLineBaWang;
using Room = Cmd::tagBaWangRooms::Room;

// Runs a fight of the player and up to three rivals around an overlord, one tick a second. The
// battle is kept with the player's stay, and its second decides what a tick does: begin, exchange
// blows, end, show the table, begin again. The client reports healths, who is near and the hits of
// its own player; blows of the others are made here. Both kinds go through strike, which shares
// out points and calls fell for the last blow, and fell ends the fight when a side is beaten.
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

// While most is 0 the health is unknown, and the fighter neither stands nor has fallen. He can't
// be struck then, and begin doesn't raise him.
struct Fighter {
    uint32_t most = 0;  // health; 0 until the client has told it
    uint32_t health = 0;
    int kills = 0;
    double points = 0;
    bool isNear = false;  // to the overlord

    bool stands() const { return health > 0; }
    bool hasFallen() const { return most > 0 && health == 0; }
};

// Lasts through all fights of one visit; tick has it gathered anew when the scene object is
// another.
struct Battle {
    int visit = 0;  // the scene that it is held in
    int second = 0;
    uint32_t overlord = 0;
    std::map<uint32_t, Fighter> fighters;
    std::string table = {};  // how the last fight has ended
};

void tellScene(Player& player, const char* function, std::initializer_list<Json> values)
{
    player.callScene(function, Json::array(values));
}

void gather(Player& player, Battle& battle)
{
    // Written as a whole, so nothing of an earlier scene remains. The player's health is unknown
    // until his client tells it.
    battle = {.visit = player.visit.objectId, .second = 0, .overlord = 0, .fighters = {{player.role.id, {}}}};
    for (const auto& rival : kRivals) {
        const auto known = std::ranges::find(player.realm.neighbours, rival.name,
                                             [](const Neighbour& other) { return other.role.name; });
        // A rival who isn't among the realm's neighbours is left out of the battle.
        if (known == player.realm.neighbours.end())
            continue;
        Neighbour fighter = *known;
        fighter.x = rival.x;
        fighter.y = rival.y;
        showFighter(player, fighter);
        battle.fighters[fighter.role.id] = {};
        // The first rival found begins as the overlord; if none is found, the id stays 0.
        if (battle.overlord == 0)
            battle.overlord = fighter.role.id;
    }
}

void raise(Player& player, const Battle& battle, uint32_t id)
{
    Cmd::tagPlayerRelived back{};
    back.id = id;
    back.sceneobjectid = static_cast<uint32_t>(battle.visit);
    back.x = 8;
    back.y = -2.5f;
    player.send(back);
}

// Those of the player's side, and the others.
void tellKills(Player& player, const Battle& battle)
{
    int overlords = 0, others = 0;
    for (const auto& [id, fighter] : battle.fighters)
        (id == battle.overlord ? overlords : others) += fighter.kills;
    // With 2 kills by the overlord and 3 by the others, the client is told 3, 2, or 2, 3 when the
    // player is the overlord.
    if (battle.overlord == player.role.id)
        std::swap(overlords, others);
    tellScene(player, "count", {others, overlords});
}

void begin(Player& player, Battle& battle)
{
    Json ids = Json::array();
    for (auto& [id, fighter] : battle.fighters) {
        // Must come before the reset below, which wipes out the sign that he has fallen.
        if (fighter.hasFallen())
            raise(player, battle, id);
        // Clears kills and points, and makes the health unknown again, so no blow counts until the
        // client has told it anew.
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
    player.send(state);
    player.callScene("begin", ids);
    tellKills(player, battle);
}

// The client reckons how much health everybody has, and tells it as [id, health] each.
void noteHealth(Player& player, const Json& healths)
{
    Battle& battle = player.stay<Battle>();
    for (const Json& each : healths.items()) {
        const auto fighter = battle.fighters.find(each.at(0).number<uint32_t>());
        // Ids that don't take part are passed over; find, unlike the brackets, adds no fighter for
        // them.
        if (fighter != battle.fighters.end())
            fighter->second.most = fighter->second.health = each.at(1).number<uint32_t>();
    }
}

// It also moves everybody, and tells who stands within reach of the overlord.
void notePlaces(Player& player, const Json& near)
{
    Battle& battle = player.stay<Battle>();
    // Goes through the fighters rather than the list, so that whoever is no longer named stops
    // being near.
    for (auto& [id, fighter] : battle.fighters)
        fighter.isNear = std::ranges::any_of(near.items(),
                                             [&](const Json& each) { return each.number<uint32_t>() == id; });
}

// The player has come back to life, or is healed.
void noteRecovery(Player& player, Cmd::tagPlayerStateReport report)
{
    if (player.visit.scene != kScene || report.kind == report.kMaximumChanged)
        return;
    Fighter& own = player.stay<Battle>().fighters[player.role.id];
    // Reckoned in 64 bits with a sign, so that a loss of 80 from a health of 50 gives -30, which
    // the clamp below turns into 0, and doesn't wrap.
    const int64_t left = report.kind == report.kReset ? report.maxHP : int64_t{own.health} - report.hpLost;
    own.most = report.maxHP;
    own.health = static_cast<uint32_t>(std::clamp<int64_t>(left, 0, report.maxHP));
}

int scoreOf(const Fighter& fighter)
{
    // Cut to whole points before halving: 47.9 points become 47 and then 23.
    return static_cast<int>(fighter.points) / 2;
}

void end(Player& player, Battle& battle, bool hasOverlordFallen)
{
    // From here on strike refuses blows. A fight decided early jumps ahead, too, so the table
    // follows on the fifth tick after any end.
    battle.second = kEnd + 1;
    Fight state{};
    state.state = Fight::kIsOver;
    state.result = hasOverlordFallen ? 1 : -1;
    player.send(state);
    const int factor = rewardFactor(player, kArenas, kInArenas);
    const int today = player.number("TODAYSCORES");
    // Only what is left of the day's 300 is paid: with 290 earned, a score of 23 at factor 1
    // brings 10. The inner max keeps the upper limit from falling below 0, as clamp needs its
    // limits in order.
    const int earned =
        std::clamp(scoreOf(battle.fighters[player.role.id]) * factor, 0, std::max(kMostToday - today, 0));
    player.set("TODAYSCORES", today + earned);
    player.add("TOTALSCORES", earned);
    // The scores shown here are not cut by the daily limit, so the player's row can be higher than
    // what he was paid.
    Json table = Json::array();
    for (const auto& [id, fighter] : battle.fighters)
        table.append(Json::object({{"id", id},
                                   {"curkillnum", fighter.kills},
                                   {"curfightpoint", static_cast<int>(fighter.points)},
                                   {"curScore", scoreOf(fighter) * factor}}));
    // Kept as text until tick shows it at second 65.
    battle.table = table.dumpCompact();
}

bool isAnyRivalLeft(const Battle& battle)
{
    return std::ranges::any_of(battle.fighters, [&](const auto& entry) {
        return entry.first != battle.overlord && entry.second.stands();
    });
}

void fell(Player& player, Battle& battle, uint32_t victimId, uint32_t killerId)
{
    Fighter& killer = battle.fighters[killerId];
    ++killer.kills;
    killer.points += kPointsOfKill;
    Cmd::tagShapeDied death{};
    death.sceneid = static_cast<uint32_t>(battle.visit);
    death.bekillid = victimId;
    death.killerid = killerId;
    death.bekilltype = death.killertype = kTypePlayer;
    player.send(death);
    // Sent while the battle still names the overlord of this fight; tellKills needs him as well to
    // tell the sides apart.
    tellScene(player, "fell", {killerId, victimId, battle.overlord, killer.kills});
    tellKills(player, battle);
    const bool hasOverlordFallen = victimId == battle.overlord;
    // With the overlord and another rival standing, a death is only told and the fight goes on.
    if (!hasOverlordFallen && isAnyRivalLeft(battle))
        return;
    // Whoever struck the last blow leads the next fight; begin announces him.
    if (hasOverlordFallen)
        battle.overlord = killerId;
    end(player, battle, hasOverlordFallen);
}

void strike(Player& player, Battle& battle, uint32_t victimId, uint32_t attackerId, uint32_t amount)
{
    Fighter& victim = battle.fighters[victimId];
    // Whoever stands has a known maximum above 0, so the division below is never by zero.
    if (battle.second > kEnd || !victim.stands())
        return;
    // No more than the health that is left, so the subtraction can't wrap and a blow too strong
    // earns nothing extra.
    const uint32_t lost = std::min(victim.health, amount);
    const double worth = victimId == battle.overlord ? kWorthOfOverlord : kWorth;
    victim.health -= lost;
    // A blow of 70 against an overlord with 1000 health is worth 150 * 70 / 1000 = 10.5 points.
    battle.fighters[attackerId].points += worth * lost / victim.most;
    // The last blow is told by the death record instead of the remaining health.
    if (victim.health == 0)
        return fell(player, battle, victimId, attackerId);
    Cmd::tagSyncPlayerHP rest{};
    rest.type = kTypePlayer;
    rest.id = victimId;
    rest.hp = victim.health;
    rest.mp = kKeepsMP;
    player.send(rest);
}

// Clients report the hits of their own player.
void hit(Player& player, Cmd::tagShapeLoseHP loss)
{
    Battle& battle = player.stay<Battle>();
    // Both ids must take part, because strike looks them up with brackets, which would add a
    // stranger to the battle.
    if (player.visit.scene == kScene && loss.type == kTypePlayer && battle.fighters.contains(loss.id) &&
        battle.fighters.contains(loss.attackerId))
        strike(player, battle, loss.id, loss.attackerId, loss.lost);
}

// The overlord strikes all who are near, and they strike him.
void exchangeBlows(Player& player, Battle& battle)
{
    // Copied, because a blow in the loop may fell him, and fell then names a new overlord. The
    // rest of the round still compares with the old one.
    const uint32_t overlord = battle.overlord;
    for (const auto& [id, fighter] : battle.fighters) {
        if (id == overlord || !fighter.isNear)
            continue;
        // The player's own blows are left out here and below, as his client reports them and hit
        // counts them.
        if (id != player.role.id && fighter.stands())
            strike(player, battle, overlord, id, kBlow);
        if (overlord != player.role.id && battle.fighters[overlord].stands())
            strike(player, battle, id, overlord, kBlowOfOverlord);
    }
}

void tick(Player& player)
{
    if (player.visit.scene != kScene || !player.visit.isLoaded)
        return;
    Battle& battle = player.stay<Battle>();
    if (battle.visit != player.visit.objectId)
        gather(player, battle);
    // Raised before the branches, so that the values which end and the restarts set are the ones
    // that stay.
    const int second = battle.second++;
    if (second == 0)
        begin(player, battle);
    else if (second == kEnd)
        end(player, battle, false);
    else if (second == kTable)
        player.callScene("over", battle.table);
    else if (second == kNext)
        battle.second = 0;
    else if (second == kFirstBlow && battle.fighters[player.role.id].most == 0)
        battle.second = 0;  // the client hasn't heard that the fight begins
    else if (second >= kFirstBlow && second < kEnd)
        exchangeBlows(player, battle);
}

}  // namespace

void addOverlordAnswers(GameServer& server)
{
    server.on<Cmd::tagBaWangRooms>([](Player& player) { player.sendList(Cmd::tagBaWangRooms{}, kRooms); });
    // Whichever room the list has shown, entering leads to the same scene, and tick gathers the
    // battle once it is loaded.
    server.on<Cmd::tagEnter5X1PvpScene>([](Player& player) { player.goTo(kScene); });
    server.on<Cmd::tagShapeLoseHP>(hit);
    server.on<Cmd::tagPlayerStateReport>(noteRecovery);
    server.onCall("overlord_healths", noteHealth);
    server.onCall("overlord_near", notePlaces);
    // The battle's seconds are counted by calls of tick, so all its times depend on this interval.
    server.every(1000, tick);
}

}  // namespace host
