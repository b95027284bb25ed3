// Modes that have levels: the spider caves, the slaughters, and the eternal guard; and the trial place begun
// anew.
#include <algorithm>
#include <string>

#include "Classes/net/records/fight.h"
#include "Classes/net/records/modes.h"
#include "Classes/net/records/requests.h"
#include "ga/resource/resource.h"
#include "host/server/fight_answers.h"
#include "host/server/game_server.h"
#include "host/server/reward_answers.h"

namespace host {

namespace {

constexpr const char* kStamina = "VIT_POINT";
constexpr int kCavesMode = 3, kGuardMode = 5;  // in the hall of modes
constexpr int kGuardScene = 979, kGuardWaves = 3, kHealing = 10, kDamageOfKill = 3500;
enum Text { kNoGold = 30404, kGuardWon = 62516, kGuardLost = 62517 };

constexpr const char *kCaves = "data/spidercaves.csv", *kSlaughters = "data/starslaybeast.csv",
                     *kGuards = "data/gonghuihuodong.csv";

// One price of a list such as "20#40#60", by what he has bought already.
bool buyNext(Player& player, const char* prices, const char* between, const char* counter)
{
    const std::string cell = player.realm.vips().cell(player.realm.vipLevelOf(player.role), prices);
    const auto list = ga::resource::split(cell, between);
    const int bought = player.number(counter);
    if (bought < 0 || bought >= std::ssize(list) || !player.take("gold", std::atoi(list[bought].c_str())))
        return false;
    player.add(counter);
    return true;
}

// What the cave promises, as far as it is cleared: the client tells its part of the experience.
void leaveCave(Player& player, Cmd::tagSpiderCaveOver told)
{
    const auto output = cellItems(player.realm.table(kCaves).cell(player.visit.scene, "Output"), 2, "#");
    const auto most = std::ranges::find(output, "exp", [](const auto& prize) { return prize[0]; });
    if (most == output.end())
        return;
    const int64_t whole = std::max(std::atoi((*most)[1].c_str()), 1);
    const int64_t earned = std::min<int64_t>(told.exp, whole) * rewardFactor(player, kModes, kCavesMode);
    judge(player, [&] {
        for (const auto& prize : output)
            player.give(prize[0], static_cast<int>(std::atoi(prize[1].c_str()) * earned / whole), false);
    });
}

// A table of several numbers, "task1" and so on.
int numberOf(const zConfigTable& table, int level, const char* column, int place)
{
    return table.cellToInt32(level, column + std::to_string(place));
}

void enterCave(Player& player)
{
    player.add("ENTER_ZZD");
    player.add(kStamina, -player.realm.table(kCaves).cellToInt32(player.visit.scene, "Energy"));
}

void beginSlaughter(Player& player, int level)
{
    const zConfigTable& levels = player.realm.table(kSlaughters);
    const int scene = levels.cellToInt32(level, "sceneid");
    if (scene == 0)
        return;
    const int runs = player.number("ENTER_SLAYBEAST");
    const int stamina = levels.cellToInt32(level, "PayEnergy");
    if (runs >= player.ofVip("crazykillcount") || player.number(kStamina) < stamina ||
        !player.take("gold", (runs / 2 + 1) * levels.cellToInt32(level, "paygold")))
        return;
    player.add("ENTER_SLAYBEAST");
    player.add(kStamina, -stamina);
    player.goTo(scene);
}

void endSlaughter(Player& player, const Cmd::tagSlayBeastOver& told)
{
    const zConfigTable& table = player.realm.table(kSlaughters);
    Cmd::tagLimitKillOver end;
    end.level = static_cast<uint32_t>(told.third);
    end.kills = static_cast<uint32_t>(std::clamp<int>(told.first, 0, 100));
    end.keyKills = static_cast<uint32_t>(std::clamp<int>(told.second, 0, 100));
    player.send(end);

    int experience = 0, left = static_cast<int>(end.kills);
    for (int place = 1; place <= 4; ++place) {
        left -= numberOf(table, told.third, "task", place);
        if (left >= 0)
            experience += numberOf(table, told.third, "expadd", place);
    }
    if (const int keys = static_cast<int>(end.keyKills); keys >= table.cellToInt32(told.third, "keymonster"))
        experience += keys * table.cellToInt32(told.third, "keyexpadd");
    player.give("exp", experience);

    const bool areTasksDone = left >= 0;
    for (const auto& prize : cellItems(table.cell(told.third, "Output"), 2, "#")) {
        if (areTasksDone && prize[0] != "exp")
            player.give(prize[0], std::atoi(prize[1].c_str()));
    }
}

struct Guard {
    int visit = 0;
    int factor = 0;  // of its rewards; 0 when the player has had all of the day
    int waves = 0;   // that are paid for
};

// The one in which the player is. It counts as soon as something is told of it: he may leave before the end.
Guard& guardOf(Player& player)
{
    constexpr const char* kPlays = "EternalGuard_num";
    Guard& guard = player.stay<Guard>();
    if (guard.visit != player.visit.objectId) {
        const bool isPaid =
            player.number(kPlays) < player.realm.table(kModes).cellToInt32(kGuardMode, "playnum");
        guard = {.visit = player.visit.objectId,
                 .factor = isPaid ? rewardFactor(player, kModes, kGuardMode) : 0};
        player.add(kPlays);
    }
    return guard;
}

// As the panel counts it: each wave brings so much more than the one before.
constexpr std::pair<const char*, int> kPrizeOfWave[] = {{"exp", 200}, {"money", 500}};

// Told how many he has beaten so far.
void payWaves(Player& player, int waves)
{
    Guard& guard = guardOf(player);
    while (guard.waves < std::min(waves, kGuardWaves)) {
        ++guard.waves;
        for (const auto& [key, count] : kPrizeOfWave)
            player.give(key, guard.waves * count * guard.factor, false);
    }
}

// What the waves have brought; and what else the page before the guard shows, if they were all beaten. Gives
// it as the result lists it.
Json payGuard(Player& player, int waves, bool hasWon)
{
    payWaves(player, waves);
    const int shares = waves * (waves + 1) / 2;
    const int factor = guardOf(player).factor;
    Json rewards = Json::array();
    if (factor == 0)
        return rewards;
    const auto list = [&](const std::string& key, int count) {
        rewards.append(Json::object({{"origname", key}, {"number", count * factor}}));
    };
    for (const auto& [key, count] : kPrizeOfWave) {
        if (waves > 0)
            list(key, shares * count);
    }
    const zConfigTable& guards = player.realm.table(kGuards);
    const char* row = guards.cellindex("mapid", std::to_string(kGuardScene));
    for (const std::string& key : ga::resource::split(guards.cell(row, "jiangli"), "@")) {
        if (!hasWon || key == "money")
            continue;
        player.give(key, factor, false);
        list(key, 1);
    }
    return rewards;
}

// Whether the keeper of lamps lives, how many the player has felled, and how many waves.
void endGuard(Player& player, const Json& told)
{
    const bool hasWon = told.at(0).number() > 0;
    const int kills = std::clamp(told.at(1).number(), 0, 100);
    Json result = Json::object({{"tipid", hasWon ? kGuardWon : kGuardLost}});
    result.set("slaybeast",
               Json::array({Json::object(
                   {{"playerid", player.role.id}, {"killnum", kills}, {"dps", kills * kDamageOfKill}})}));
    const int waves = std::clamp(told.at(2).number(), 0, kGuardWaves);
    result.set("rewards", payGuard(player, waves, hasWon));
    Cmd::tagSceneCalculateEx end{};
    if (!hasWon)
        end.kind = Cmd::tagSceneCalculateEx::kFailed;
    player.send(RecordWriter(end).addBytes(result.dumpCompact()));
}

// The roads of the place of trials, from their first stage on. It costs nothing when midnight has already
// done it behind the open page.
void beginRoadsAnew(Player& player)
{
    constexpr const char* kStages[] = {"DW_TESTPLACE_EASY_STAGE", "DW_TESTPLACE_DIFF_STAGE"};
    const auto isWalked = [&](const char* stage) { return player.number(stage) != 0; };
    if (std::ranges::any_of(kStages, isWalked) && !buyNext(player, "resetGold", "@", "Day_Buy_SLZD_NUM"))
        return;
    for (const char* stage : kStages)
        player.set(stage, 0);
    player.call("place_reset");
}

}  // namespace

void addLevelAnswers(GameServer& server)
{
    server.onCall("requestbuyzzdnumber",
                  [](Player& player) { buyNext(player, "zzdnumcost", "#", "BUY_ZZD"); });
    server.onCall("cave_entered", enterCave);
    server.on<Cmd::tagSpiderCaveOver>(leaveCave);
    server.onCall("payslaybeast", beginSlaughter);
    server.on<Cmd::tagSlayBeastOver>([](Player& player, Cmd::tagSlayBeastOver told) {
        if (player.visit.scene == player.realm.table(kSlaughters).cellToInt32(told.third, "sceneid"))
            judge(player, [&] { endSlaughter(player, told); });
    });
    server.onCall("guard_waves_beaten", [](Player& player, int waves) {
        if (player.visit.scene == kGuardScene && !player.visit.isOver)
            payWaves(player, waves);
    });
    server.onCall("guard_over", [](Player& player, const Json& told) {
        if (player.visit.scene == kGuardScene)
            judge(player, [&] { endGuard(player, told); });
    });
    server.onCall("resetflagHP", [](Player& player) {
        if (!player.take("gold", kHealing))
            return player.tell(kNoGold);
        player.callScene("heal_keeper");
    });
    server.onCall("BuyPlaceNum", beginRoadsAnew);
}

}  // namespace host
