// Sweeps: what they cost, and what each of them brings.
#include <algorithm>
#include <string>

#include "Classes/net/records/sweeps.h"
#include "host/server/game_server.h"
#include "host/server/stage_wins.h"

namespace host {

namespace {

// Only a stage won with this score can be swept, which is why the rewards are read from its
// "_main_most" row.
constexpr int kBestScore = 3;
constexpr int kMostSweeps = 10;
constexpr int kGoldForTicket = 5;
constexpr const char* kTicket = "saodangjuanzhou";

// False, and he pays nothing, when he may not or can't.
bool pay(Player& player, const Cmd::tagMsgMopUpReq& request)
{
    // The number of sweeps must have been checked by now, as it multiplies every cost below.
    const int scene = static_cast<int>(request.sceneId), sweeps = static_cast<int>(request.sweeps);
    const auto score = player.role.scores.find(scene);
    const std::string row = std::to_string(scene) + "_main_most";
    const int stamina = sweeps * player.realm.stages().cellToInt32(scene, "SCENECONSUMPTION");
    const int option =
        request.withOption ? sweeps * player.realm.stageRewards().cellToInt32(row, "price") : 0;
    // Tickets go first and gold fills the gap: ten sweeps with 7 tickets cost those 7 and 3 * 5 =
    // 15 gold.
    const int tickets = std::min(countInBag(player.role, kTicket), sweeps);
    const int gold = (sweeps - tickets) * kGoldForTicket;
    // Everything is checked before anything is taken, so he can't lose stamina and then fail for
    // lack of gold.
    if (score == player.role.scores.end() || score->second < kBestScore ||
        player.number("VIT_POINT") < stamina || static_cast<int>(player.role.purse.money) < option ||
        static_cast<int>(player.role.purse.gold) < gold)
        return false;
    player.add("VIT_POINT", -stamina);
    player.take("money", option);
    player.take("gold", gold);
    player.take(kTicket, tickets);
    return true;
}

void sweep(Player& player, Cmd::tagMsgMopUpReq request)
{
    // pay stands last because it takes the price at once; a request with a bad number must never
    // get that far.
    if (request.difficulty != 0 || request.sweeps < 1 || request.sweeps > kMostSweeps ||
        !pay(player, request))
        return;
    constexpr const char* kDrops[] = {"dew", "red_powder", "blue_powder", "moonlight"};
    const std::string row = std::to_string(request.sceneId) + "_main_most";
    const zConfigTable& rewards = player.realm.stageRewards();
    // Sets one mark at most in an entry; plain goods carry none.
    enum Kind { kGoods, kGain, kExtra, kOption };
    std::vector<Cmd::tagMsgMopUpRes::Entry> found;
    // Counts from 1, as the entries name their sweep by this number and the extra one below
    // depends on it.
    for (uint32_t i = 1; i <= request.sweeps; ++i) {
        const auto add = [&](const char* name, int amount, Kind kind = kGoods) {
            Cmd::tagMsgMopUpRes::Entry& entry = found.emplace_back();
            Cmd::setText(entry.name, name);
            entry.amount = static_cast<uint32_t>(amount);
            entry.sweep = i;
            entry.isFromOption = kind == kOption;
            entry.isExtra = kind == kExtra;
            entry.isGain = kind == kGain;
        };
        // The same sum that prizeFor gives for a score of 3, so a sweep brings as much experience
        // as the best win.
        add("exp", rewards.cellToInt32(row, "expadd") + rewards.cellToInt32(row, "exppassadd"), kGain);
        add("money", rewards.cellToInt32(row, "moneyadd"), kGain);
        if (const int critters = rewards.cellToInt32(row, "crittersadd"); critters > 0)
            add("molijinghua", critters);
        // Each of the four is rolled for by itself in each sweep, so one sweep may bring several
        // or none.
        for (const char* drop : kDrops) {
            if (player.realm.roll(60))
                add(drop, 1 + player.realm.roll(30));
        }
        // The fifth and the tenth bring one more: four sweeps give none, ten give two.
        if (i % 5 == 0)
            add("red_stone", 1, kExtra);
        if (request.withOption)
            add("ember", 1, kOption);
    }
    Cmd::tagMsgMopUpRes result;
    result.sweeps = request.sweeps;
    result.sceneId = request.sceneId;
    result.difficulty = request.difficulty;
    player.sendList(result, found);
    // Gives from the very list that was sent, so he gets what he is shown, sweep by sweep.
    for (const auto& entry : found)
        player.give(std::string(Cmd::text(entry.name)), static_cast<int>(entry.amount), false);
    // Once for each sweep, so that a task asking for several wins moves on by all of them.
    for (uint32_t i = 0; i < request.sweeps; ++i)
        countStage(player, static_cast<int>(request.sceneId));
}

}  // namespace

void addSweepAnswers(GameServer& server)
{
    server.on<Cmd::tagMsgMopUpReq>(sweep);
}

}  // namespace host
