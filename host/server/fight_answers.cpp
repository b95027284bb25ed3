// Stages, which the client plays by itself: what drops, what a win brings, what is bought in a fight, and
// coming back to life.
#include <algorithm>
#include <array>
#include <istream>
#include <map>
#include <memory>
#include <optional>
#include <utility>

#include "Classes/data/json.h"
#include "Classes/net/records/fight.h"
#include "Classes/net/records/scene.h"
#include "Classes/world/world_types.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/script_answers.h"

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
    std::vector<Goods> drops;
    std::map<std::string, uint32_t> loot;  // what may still be claimed
    bool isChecked = false;
    std::optional<Cmd::tagSceneCalculate> win;
    int felled = 0, score = 0;             // monsters, and what they count on the list of those who fell most
    float fallX = kRoadX, fallY = kRoadY;  // where the player died
    std::array<bool, 2> cards{};           // whether one of the row may still be turned
    std::array<size_t, 2> next{};          // the card of the row that he gets
};

std::vector<Goods> dropsOf(const Realm& realm)
{
    constexpr int kLoot = 2;
    std::vector<Goods> drops(std::begin(kDrops), std::end(kDrops));
    for (const auto& shown : cellItems(realm.stages().cell(realm.visit.scene, "SCENEDROPGOODSNAME1"), 2)) {
        const bool isForFirstWin = shown[1] == "1";
        if (isForFirstWin || shown[0] == "exp" || std::ranges::count(drops, shown[0], &Goods::name) > 0)
            continue;
        Goods& drop = drops.emplace_back(Goods{kBoss, kLoot, ""});
        Cmd::setText(drop.name, shown[0]);
    }
    return drops;
}

Fight begin(const Realm& realm, const Fight& last)
{
    Fight fight;
    fight.next = last.next;
    fight.drops = dropsOf(realm);
    for (const Goods& drop : fight.drops)
        fight.loot[drop.name] += drop.count;
    return fight;
}

void rewardFirstWin(GameLink& link, Realm& realm, const std::vector<std::string>& goods,
                    Cmd::tagSceneCalculate& settlement)
{
    const std::string mark = "WON_" + std::to_string(realm.visit.scene);
    if (!realm.player() || realm.player()->variables.contains(mark))
        return;
    setVariable(link, realm, mark, 1);
    for (size_t i = 0; i < std::min(goods.size(), std::size(settlement.goods)); ++i) {
        settlement.goods[i].isMarked = true;
        Cmd::setText(settlement.goods[i].origname, goods[i]);
        give(link, realm, goods[i], 1);
    }
}

Cmd::tagCardSet deal(Fight& fight)
{
    fight.cards = {true, true};
    Cmd::tagCardSet cards{};
    cards.priceKind = Cmd::tagCardSet::kForGold;
    cards.price = kCardPrice;
    std::ranges::copy(kCards[0], cards.first);
    std::ranges::copy(kCards[1], cards.second);
    cards.first[fight.next[0]].isOther = 0;
    cards.second[fight.next[1]].isOther = 0;
    return cards;
}

// Each row pays once.
void turnCard(GameLink& link, Realm& realm, Fight& fight, int row)
{
    Role* role = realm.player();
    if (!role || row < 0 || row > 1 || !fight.cards[row] || (row == 1 && role->purse.gold < kCardPrice))
        return;
    fight.cards[row] = false;
    if (row == 1)
        setAmount(link, realm, "gold", role->purse.gold - kCardPrice);
    const auto& won = kCards[row][fight.next[row]];
    fight.next[row] = (fight.next[row] + 1) % std::size(kCards[row]);
    give(link, realm, won.name, static_cast<int>(won.count));
}

// It brings no more than has dropped.
Cmd::tagSceneCalculate payWin(GameLink& link, Realm& realm, Fight& fight, const RecordReader& request)
{
    const auto result = request.as<Cmd::tagClientSceneOver>();
    for (size_t i = 0; i < std::min<size_t>(result.count, fight.drops.size()); ++i) {
        const auto claim = request.as<Goods>(sizeof result + i * sizeof(Goods));
        const std::string key(Cmd::text(claim.name));
        const uint32_t count = std::min(uint32_t{claim.count}, fight.loot[key]);
        fight.loot[key] -= count;
        give(link, realm, key, static_cast<int>(count));
    }
    Cmd::tagSceneCalculate win{};
    win.seconds = result.seconds;
    win.result = 3 - static_cast<int>(std::min(result.seconds / kSecondsOfGrade, 2u));
    const StagePrize prize = prizeFor(realm, win.result);
    give(link, realm, "exp", win.exp = prize.exp);
    give(link, realm, "money", win.money = prize.money);
    give(link, realm, "critters", prize.critters);
    noteWin(link, realm, win.result);
    addToVariable(link, realm, kFelledToday, fight.felled);
    addToVariable(link, realm, kScoreOfFelled, fight.score);
    win.times[2] = kSecondsOfGrade;
    win.times[0] = 2 * kSecondsOfGrade;
    win.hasRewards = true;
    rewardFirstWin(link, realm, prize.firstWin, win);
    win.cards = deal(fight);
    return win;
}

// A win counts once a visit, after its check. A client that lost the answer with its link reports it again.
void settle(GameLink& link, Realm& realm, Fight& fight, const RecordReader& request)
{
    const auto result = request.as<Cmd::tagClientSceneOver>();
    if (std::exchange(fight.isChecked, false) && result.result == 0 && !fight.win)
        fight.win = payWin(link, realm, fight, request);
    Cmd::tagSceneCalculate loss{};
    loss.seconds = result.seconds;
    link.send(fight.win.value_or(loss));
}

void sell(GameLink& link, Realm& realm, const Ware& ware)
{
    Role* role = realm.player();
    if (!role)
        return;
    const int* count = std::get_if<int>(&role->variables[ware.counter]);
    const int bought = count ? *count : 0;
    const auto [currency, amount] = ware.prices[std::min<size_t>(bought, ware.prices.size() - 1)];
    if (*findAmount(role->purse, currency) < amount)
        return;
    setAmount(link, realm, currency, *findAmount(role->purse, currency) - amount);
    setVariable(link, realm, ware.counter, bought + 1);
    callClient(link, ware.answer, "");
}

std::string reliveCounter(const char* kind)
{
    return std::string("DW_") + kind + "_RELIVE_NUM";
}

// The arguments are the kind and the price.
void relive(GameLink& link, Realm& realm, const Fight& fight, const Json& arguments)
{
    Role* role = realm.player();
    if (!role)
        return;
    const int kind = arguments.at(0).number();
    if (kind == kReliveForMoney || kind == kReliveForGold || kind == kGoldForMoney) {
        const char* currency = kind == kReliveForMoney ? "money" : "gold";
        const uint32_t owned = *findAmount(role->purse, currency);
        const uint32_t price = kind == kGoldForMoney ? 1 : arguments.at(1).number<uint32_t>();
        if (owned < price)
            return;
        setAmount(link, realm, currency, owned - price);
        addToVariable(link, realm, reliveCounter(kind == kReliveForGold ? "GOLD" : "MONEY"));
        addToVariable(link, realm, reliveCounter("COST"));
    }
    Cmd::tagPlayerRelived relived{};
    relived.id = role->id;
    relived.sceneobjectid = realm.visit.objectId;
    relived.x = fight.fallX;
    relived.y = fight.fallY;
    link.send(relived);
}

}  // namespace

void judge(GameLink& link, Realm& realm, const std::function<void()>& pay)
{
    if (!realm.player())
        return;
    Visit& visit = realm.visit;
    if (!std::exchange(visit.isOver, true)) {
        visit.judgement = link.copiesOf(pay);
    } else if (visit.judgedOn != link.id()) {
        for (const std::vector<uint8_t>& record : visit.judgement)
            link.send(record);
    }
    visit.judgedOn = link.id();
}

void forgetWares(GameLink& link, Realm& realm)
{
    std::vector<std::string> counters;
    for (const Ware& ware : kWares)
        counters.push_back(ware.counter);
    for (const char* kind : {"COST", "MONEY", "GOLD"})
        counters.push_back(reliveCounter(kind));
    for (const std::string& counter : counters) {
        if (realm.player() && realm.player()->variables.contains(counter))
            setVariable(link, realm, counter, 0);
    }
}

void addFightAnswers(GameServer& server, Realm& realm)
{
    const auto fight = std::make_shared<Fight>();
    const auto visit = std::make_shared<decltype(Visit::objectId)>();
    server.setAnswer(Request::Extended, 92, [=, &realm](GameLink& link, const RecordReader& request) {
        if (std::exchange(*visit, realm.visit.objectId) != realm.visit.objectId)
            *fight = begin(realm, *fight);
        const bool isAfterPause = request.as<Cmd::tagSingleSceneRequest>().lastTime != 0;
        if (!isAfterPause)
            link.sendList(Cmd::tagSingleSceneDrops{}, fight->drops);
    });
    for (const Ware& ware : kWares) {
        server.setFunction(ware.request, [&realm, &ware](GameLink& link, const std::string&) {
            sell(link, realm, ware);
            return "";
        });
    }
    server.setAnswer(Request::Game, 28, [=](GameLink&, const RecordReader& request) {
        const auto death = request.as<Cmd::tagShapeDied>();
        if (death.bekilltype == kTypePlayer) {
            fight->fallX = death.x;
            fight->fallY = death.y;
        } else if (death.killertype == kTypePlayer) {
            ++fight->felled;
            fight->score += death.bekillid == kBoss ? 10 : 1;
        }
    });
    server.setAnswer(Request::Extended, 282, [=, &realm](GameLink&, const RecordReader& request) {
        fight->isChecked =
            std::cmp_equal(uint32_t{request.as<Cmd::tagBattleCheck>().sceneid}, realm.visit.scene);
    });
    server.setAnswer(Request::Extended, 94, [=, &realm](GameLink& link, const RecordReader& request) {
        settle(link, realm, *fight, request);
    });
    // "kill" tells the player that he has fallen, "kill ID" that another one has.
    server.setOrder("kill", [=, &realm](GameLink& link, std::istream& words) {
        uint32_t id = 0;
        words >> id;
        fight->fallX = kRoadX;
        fight->fallY = kRoadY;
        Cmd::tagShapeDied death{};
        death.sceneid = realm.visit.objectId;
        death.bekillid = id != 0 ? id : realm.playerId;
        death.bekilltype = kTypePlayer;
        link.send(death);
        return realm.player() != nullptr;
    });
    server.setAnswer(Request::Game, 77, [=, &realm](GameLink& link, const RecordReader& request) {
        turnCard(link, realm, *fight, request.as<Cmd::tagPickCard>().row - 1);
    });
    for (const char* end : {"bosschoujiang", "finishzzd", "openkilloverlottery"}) {
        server.setFunction(end, [=, &realm](GameLink& link, const std::string&) {
            if (!realm.visit.isOver)
                return "";
            Cmd::tagUpdateLottery lottery{};
            lottery.cards = deal(*fight);
            link.send(lottery);
            return "";
        });
    }
    server.setFunction("reliveEx", [=, &realm](GameLink& link, const std::string& text) {
        relive(link, realm, *fight, Json::parse(text));
        return "";
    });
}

}  // namespace host
