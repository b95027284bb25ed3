// Stages, which the client plays by itself: what drops, what a win brings, what is bought in a fight, and
// coming back to life.
#include "host/server/fight_answers.h"

#include <algorithm>
#include <array>
#include <istream>
#include <map>
#include <optional>
#include <utility>

#include "Classes/net/records/fight.h"
#include "Classes/net/records/scene.h"
#include "Classes/world/world_types.h"
#include "host/server/game_server.h"
#include "host/server/rank_answers.h"
#include "host/server/stage_wins.h"

namespace host {

namespace {

using Goods = Cmd::tagClientSceneOver::Goods;

// By the monsters' ids in the scene. Its boss has what else the map shows.
constexpr uint32_t kBoss = 9041;
constexpr Goods kDrops[] = {
    {9012, 20, "money"}, {9014, 1, "red_powder"}, {9021, 30, "money"},  {9025, 1, "blue_powder"},
    {9033, 50, "money"}, {9034, 2, "dew"},        {9041, 200, "money"}, {9041, 1, "treasure_map"},
};
constexpr uint32_t kSecondsOfGrade = 100;
constexpr float kRoadX = 3, kRoadY = -2;  // where every stage is free
constexpr int kReliveForMoney = 2, kReliveForGold = 3, kGoldForMoney = 4;

// The player gets one after the other, whichever he picks.
constexpr uint32_t kCardPrice = 20;  // in gold
constexpr Cmd::tagCardSet::Card kCards[2][4] = {
    {{1, 2, "dew"}, {1, 500, "money"}, {1, 1, "moonlight"}, {1, 3, "red_powder"}},
    {{1, 1, "moonlight"}, {1, 1, "green_lantern"}, {1, 1, "treasure_map"}, {1, 5, "dew"}}};

// What can be bought in a fight: a variable counts it, and a function of the player's script brings it.
struct Price {
    const char* currency;
    uint32_t amount;
};
struct Ware {
    const char* request;
    const char* counter;
    const char* answer;
    std::array<Price, 3> prices;  // the last one stays
};
constexpr Ware kWares[] = {
    {"recover", "DW_COPYROMM_RECOVER_NUM", "recovered", {{{"money", 0}, {"money", 200}, {"gold", 5}}}},
    {"colddownskill", "PAY_SKILL_COUNT", "angered", {{{"gold", 5}, {"gold", 10}, {"gold", 15}}}},
};

struct Fight {
    int visit = 0;  // the scene in which it is held
    std::vector<Goods> drops = {};
    std::map<std::string, uint32_t> loot = {};  // what may still be claimed
    bool isChecked = false;
    std::optional<Cmd::tagSceneCalculate> win = {};
    int felled = 0, score = 0;             // monsters, and what they count on the list of those who fell most
    float fallX = kRoadX, fallY = kRoadY;  // where the player died
    std::array<bool, 2> cards{};           // whether one of the row may still be turned
    int dealtIn = 0;                       // the scene that has brought them
};

// Only stages are paid for what was picked up there.
std::vector<Goods> dropsOf(const Player& player)
{
    if (!player.realm.stages().row(player.visit.scene))
        return {};
    constexpr int kLoot = 2;
    std::vector<Goods> drops(std::begin(kDrops), std::end(kDrops));
    for (const auto& shown :
         cellItems(player.realm.stages().cell(player.visit.scene, "SCENEDROPGOODSNAME1"), 2)) {
        const bool isForFirstWin = shown[1] == "1";
        if (isForFirstWin || shown[0] == "exp" || std::ranges::count(drops, shown[0], &Goods::name) > 0)
            continue;
        Goods& drop = drops.emplace_back(Goods{kBoss, kLoot, ""});
        Cmd::setText(drop.name, shown[0]);
    }
    return drops;
}

void begin(Player& player, Cmd::tagSingleSceneRequest request)
{
    Fight& fight = player.stay<Fight>();
    if (fight.visit != player.visit.objectId) {
        fight = {.visit = player.visit.objectId, .drops = dropsOf(player)};
        for (const Goods& drop : fight.drops)
            fight.loot[drop.name] += drop.count;
    }
    const bool isAfterPause = request.lastTime != 0;
    if (!isAfterPause)
        player.sendList(Cmd::tagSingleSceneDrops{}, fight.drops);
}

void rewardFirstWin(Player& player, const std::vector<std::string>& goods, Cmd::tagSceneCalculate& settlement)
{
    const std::string mark = "WON_" + std::to_string(player.visit.scene);
    if (player.role.variables.contains(mark))
        return;
    player.set(mark, 1);
    for (size_t i = 0; i < std::min(goods.size(), std::size(settlement.goods)); ++i) {
        settlement.goods[i].isMarked = true;
        Cmd::setText(settlement.goods[i].origname, goods[i]);
        player.give(goods[i], 1);
    }
}

size_t nextCardOf(const Role& role, int row)
{
    return static_cast<size_t>(role.cards[row]) % std::size(kCards[row]);
}

// Once a fight: who has lost them with his link gets the same ones.
Cmd::tagCardSet deal(Player& player)
{
    Fight& fight = player.stay<Fight>();
    if (std::exchange(fight.dealtIn, player.visit.objectId) != player.visit.objectId)
        fight.cards = {true, true};
    Cmd::tagCardSet cards{};
    cards.priceKind = Cmd::tagCardSet::kForGold;
    cards.price = kCardPrice;
    std::ranges::copy(kCards[0], cards.first);
    std::ranges::copy(kCards[1], cards.second);
    cards.first[nextCardOf(player.role, 0)].isOther = 0;
    cards.second[nextCardOf(player.role, 1)].isOther = 0;
    return cards;
}

// Each row pays once.
void turnCard(Player& player, Cmd::tagPickCard pick)
{
    Fight& fight = player.stay<Fight>();
    const int row = pick.row - 1;
    if (row < 0 || row > 1 || !fight.cards[row] || (row == 1 && player.role.purse.gold < kCardPrice))
        return;
    fight.cards[row] = false;
    if (row == 1)
        player.setAmount("gold", player.role.purse.gold - kCardPrice);
    const size_t card = nextCardOf(player.role, row);
    player.role.cards[row] = static_cast<int>(card) + 1;
    const auto& won = kCards[row][card];
    player.give(won.name, static_cast<int>(won.count));
}

// It brings no more than has dropped.
Cmd::tagSceneCalculate payWin(Player& player, const Cmd::tagClientSceneOver& result,
                              const RecordReader& request)
{
    Fight& fight = player.stay<Fight>();
    for (size_t i = 0; i < std::min<size_t>(result.count, fight.drops.size()); ++i) {
        const auto claim = request.as<Goods>(sizeof result + i * sizeof(Goods));
        const std::string key(Cmd::text(claim.name));
        const uint32_t count = std::min(uint32_t{claim.count}, fight.loot[key]);
        fight.loot[key] -= count;
        player.give(key, static_cast<int>(count));
    }
    Cmd::tagSceneCalculate win{};
    win.seconds = result.seconds;
    win.result = 3 - static_cast<int>(std::min(result.seconds / kSecondsOfGrade, 2u));
    const StagePrize prize = prizeFor(player, win.result);
    player.give("exp", win.exp = prize.exp);
    player.give("money", win.money = prize.money);
    player.give("critters", prize.critters);
    noteWin(player, win.result);
    player.add(kFelledToday, fight.felled);
    player.add(kScoreOfFelled, fight.score);
    win.times[2] = kSecondsOfGrade;
    win.times[0] = 2 * kSecondsOfGrade;
    win.hasRewards = true;
    rewardFirstWin(player, prize.firstWin, win);
    win.cards = deal(player);
    return win;
}

// A win counts once a visit, after its check. Who reports it again gets the same answer.
void settleFight(Player& player, Cmd::tagClientSceneOver result, const RecordReader& request)
{
    Fight& fight = player.stay<Fight>();
    if (std::exchange(fight.isChecked, false) && result.result == 0 && !fight.win)
        fight.win = payWin(player, result, request);
    Cmd::tagSceneCalculate loss{};
    loss.seconds = result.seconds;
    player.send(fight.win.value_or(loss));
}

void sellWare(Player& player, const Ware& ware)
{
    const int bought = player.number(ware.counter);
    const auto& [currency, amount] = ware.prices[std::min<size_t>(bought, ware.prices.size() - 1)];
    if (amount > 0 && !player.take(currency, static_cast<int>(amount)))
        return;
    player.set(ware.counter, bought + 1);
    player.call(ware.answer);
}

std::string reliveCounter(const char* kind)
{
    return std::string("DW_") + kind + "_RELIVE_NUM";
}

void relive(Player& player, int kind, int price)
{
    if (kind == kReliveForMoney || kind == kReliveForGold || kind == kGoldForMoney) {
        const int cost = kind == kGoldForMoney ? 1 : price;
        if (cost > 0 && !player.take(kind == kReliveForMoney ? "money" : "gold", cost))
            return;
        player.add(reliveCounter(kind == kReliveForGold ? "GOLD" : "MONEY"));
        player.add(reliveCounter("COST"));
    }
    Cmd::tagPlayerRelived relived{};
    relived.id = player.role.id;
    relived.sceneobjectid = player.visit.objectId;
    relived.x = player.stay<Fight>().fallX;
    relived.y = player.stay<Fight>().fallY;
    player.send(relived);
}

void noteDeath(Player& player, Cmd::tagShapeDied death)
{
    Fight& fight = player.stay<Fight>();
    if (death.bekilltype == kTypePlayer) {
        fight.fallX = death.x;
        fight.fallY = death.y;
    } else if (death.killertype == kTypePlayer) {
        ++fight.felled;
        fight.score += death.bekillid == kBoss ? 10 : 1;
    }
}

// "kill" tells the player that he has fallen, "kill ID" that another one has.
bool obeyKill(Player& player, std::istream& words)
{
    uint32_t id = 0;
    words >> id;
    player.stay<Fight>().fallX = kRoadX;
    player.stay<Fight>().fallY = kRoadY;
    Cmd::tagShapeDied death{};
    death.sceneid = player.visit.objectId;
    death.bekillid = id != 0 ? id : player.role.id;
    death.bekilltype = kTypePlayer;
    player.send(death);
    return true;
}

void offerCards(Player& player)
{
    if (!player.visit.isOver)
        return;
    Cmd::tagUpdateLottery lottery{};
    lottery.cards = deal(player);
    player.send(lottery);
}

}  // namespace

void judge(Player& player, const std::function<void()>& pay)
{
    if (!std::exchange(player.visit.isOver, true))
        pay();
}

void forgetWares(Player& player)
{
    std::vector<std::string> counters;
    for (const Ware& ware : kWares)
        counters.push_back(ware.counter);
    for (const char* kind : {"COST", "MONEY", "GOLD"})
        counters.push_back(reliveCounter(kind));
    for (const std::string& counter : counters) {
        if (player.role.variables.contains(counter))
            player.set(counter, 0);
    }
}

void addFightAnswers(GameServer& server)
{
    server.on<Cmd::tagSingleSceneRequest>(begin);
    for (const Ware& ware : kWares)
        server.onCall(ware.request, [&ware](Player& player) { sellWare(player, ware); });
    server.on<Cmd::tagShapeDied>(noteDeath);
    server.on<Cmd::tagBattleCheck>([](Player& player, Cmd::tagBattleCheck check) {
        player.stay<Fight>().isChecked = std::cmp_equal(uint32_t{check.sceneid}, player.visit.scene);
    });
    server.on<Cmd::tagClientSceneOver>(settleFight);
    server.onOrder("kill", obeyKill);
    server.on<Cmd::tagPickCard>(turnCard);
    for (const char* end : {"bosschoujiang", "finishzzd", "openkilloverlottery"})
        server.onCall(end, offerCards);
    server.onCall("reliveEx", relive);
}

}  // namespace host
