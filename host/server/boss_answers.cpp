// Bosses beside the stages: who is there, what it costs to summon one, what each leaves, and who has hurt the
// boss of the world most.
#include "host/server/boss_answers.h"

#include <algorithm>
#include <string>
#include <tuple>
#include <vector>

#include "Classes/net/records/modes.h"
#include "Classes/world/rules/modes/game_modes.h"
#include "ga/resource/resource.h"
#include "host/server/fight_answers.h"
#include "host/server/game_server.h"
#include "host/server/reward_answers.h"

namespace host {

namespace {

// Lets the player summon a boss for a price, pays him when it has fallen and ranks the hurts done
// to it. A summons is kept in summonedBoss, which lets him go in again without paying until the
// reward clears it. A victory is matched to its boss by the scene he is in. Loot goes through
// leaveLootOf, which puts numbers to the goods, and leaveLoot, which gives them and tells the
// client.
constexpr int kOfTheWorld = 1000;
constexpr int kSummoned[] = {1, 2};
constexpr int kRewardsADay = 5, kRewardsOfWorld = 2;
constexpr const char* kRewards = "BOSS_FIGHT_CALL_REWARDS_NUM";
constexpr int kExperience = 3000, kMoney = 2000;

constexpr const char* kBosses = "data/worldbosslist.csv";

std::string summonsOf(int id)
{
    return "BOSS_FIGHT_CALL_NUM_" + std::to_string(id);
}

// Bosses are as old as the player, and none is younger than 11.
int levelOf(const Role& role)
{
    return std::max(role.level, 11);
}

void listSummoned(Player& player)
{
    Json list = Json::array();
    for (const int id : kSummoned)
        list.append(Json::object({{"bossindex", id},
                                  {"isopen", 1},
                                  {"haveboss", int{id == player.role.summonedBoss}},
                                  {"bosslev", levelOf(player.role)}}));
    player.call("OpenSummonBossPage", list);
}

void summon(Player& player, Cmd::tagGetBossFightCall call)
{
    const zConfigTable& bosses = player.realm.table(kBosses);
    const int id = static_cast<int>(call.bossIndex);
    const std::string cost = "cost" + std::to_string(LevelBand(levelOf(player.role)));
    // The test against 0 matters because summonedBoss is 0 when nobody has been summoned.
    const bool isThere = id != 0 && id == player.role.summonedBoss;
    // The price is asked last, so an unknown boss or a used-up summonnum costs nothing. A boss who
    // is already there skips all three conditions.
    call.state = isThere || (std::ranges::count(kSummoned, id) > 0 &&
                             player.number(summonsOf(id)) < bosses.cellToInt32(id, "summonnum") &&
                             player.take(bosses.cell(id, "costgoodsname"), bosses.cellToInt32(id, cost)));
    call.sceneId = call.state ? bosses.cellToUInt32(id, "sceneid") : 0;
    // Going back to a boss who is there doesn't count as another summons.
    if (call.state && !isThere) {
        player.add(summonsOf(id));
        player.role.summonedBoss = id;
    }
    player.send(call);
}

void reward(Player& player, int id)
{
    const bool isOfTheWorld = id == kOfTheWorld;
    const std::string counter = isOfTheWorld ? "DW_WORLDBOSSENTERNUM" : kRewards;
    // Read before the counter goes up: with kRewardsADay at 5, the values 0 to 4 are paid and the
    // sixth victory is not.
    const int before = player.number(counter);
    player.set(counter, before + 1);
    if (!isOfTheWorld)
        player.role.summonedBoss = 0;

    const int band = isOfTheWorld ? 1 : LevelBand(player.role.level);
    const bool isPaid = before < (isOfTheWorld ? kRewardsOfWorld : kRewardsADay);
    // An unpaid victory names no goods, yet leaveLoot still runs and the client still hears that
    // the boss has fallen.
    leaveLootOf(player, isPaid ? player.realm.table(kBosses).cell(id, "reward" + std::to_string(band)) : "",
                rewardFactor(player, kBossKinds, isOfTheWorld ? BossMode::kWorld : BossMode::kSummoned));
}

// Told what the player has done to the boss, out of how much life, and since how many beats. The others
// strike at one pace, but some came earlier.
void tellHurts(Player& player, const Json& told)
{
    constexpr size_t kRows = 10;
    constexpr int kPace = 1000, kLead = 5;  // beats for all of his life, and from one to the next
    if (player.visit.isOver)
        return;
    // Life is at least 1 because the share of each row is divided by it.
    const int life = std::max(told.at(1).number(), 1), beats = told.at(2).number();
    std::vector<std::tuple<int, int, std::string>> hurts;
    hurts.emplace_back(std::clamp(told.at(0).number(), 0, life), player.role.id, player.role.name);
    for (const Neighbour& neighbour : player.realm.neighbours) {
        // The size grows with each row, so the first neighbour is 5 beats ahead and the second 10.
        // At 200 beats the first has 205 of 1000, which is 2050 of a life of 10000.
        const int struck = beats + kLead * static_cast<int>(hurts.size());
        hurts.emplace_back(static_cast<int>(int64_t{life} * std::clamp(struck, 0, kPace) / kPace),
                           neighbour.role.id, neighbour.role.name);
    }
    // Highest hurt first; between equal hurts the higher id leads. Only the first ten are sent, so
    // the player himself can drop off the list.
    std::ranges::sort(hurts, std::greater());
    Json list = Json::array();
    for (size_t i = 0; i < std::min(hurts.size(), kRows); ++i) {
        const auto& [hurt, id, name] = hurts[i];
        list.append(Json::array({id, name, hurt, static_cast<double>(hurt) / life}));
    }
    player.callScene("boss_hurts", list);
}

void noteVictory(Player& player)
{
    const std::string scene = std::to_string(player.visit.scene);
    // atoi makes 0 of text without a number, so a victory in a scene that belongs to no boss ends
    // here.
    if (const int id = std::atoi(player.realm.table(kBosses).cellindex("sceneid", scene)); id != 0)
        judge(player, [&] { reward(player, id); });
}

}  // namespace

void leaveLoot(Player& player, const std::string& goods)
{
    player.giveAll(goods, false);
    player.call("boss_fallen", goods);
}

void leaveLootOf(Player& player, const std::string& keys, int times)
{
    std::string loot;
    for (const std::string& key : ga::resource::split(keys, "#")) {
        // With times at 2, "exp#gift_box" becomes "exp:6000@gift_box:2": experience and money have
        // base amounts, other goods count singly.
        const int count = times * (key == "exp" ? kExperience : key == "money" ? kMoney : 1);
        loot += (loot.empty() ? "" : "@") + key + ":" + std::to_string(count);
    }
    leaveLoot(player, loot);
}

void addBossAnswers(GameServer& server)
{
    server.onCall("notify_BossState", [](Player& player) { player.call("bosses_open"); });
    server.onCall("notify_requestsummonbossdata", listSummoned);
    server.on<Cmd::tagGetBossFightCall>(summon);
    server.onCall("boss_beaten", noteVictory);
    server.onCall("boss_hurt", tellHurts);
}

}  // namespace host
