// The board of the treasure hunt: how far the dice leads, and what lies on its cells.
#include <algorithm>
#include <array>
#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "Classes/net/records/hunt.h"
#include "Classes/net/records/requests.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"

namespace host {

namespace {

using Cmd::tagHuntTips;

constexpr int kBoard = 960;
constexpr const char *kCell = "960lastcellindex", *kRoad = "960lastroadindex", *kDoubled = "dj_doublereward";
constexpr int kThrowsAtOnce = 5, kThrowPrice = 5;
constexpr uint32_t kCoolDownOfIngot = 300000;  // ms

// The last cells of the main road and of the path that leaves it; what each throw shows.
constexpr std::array kEnds = {18, 16};
constexpr int kFork = 9;
constexpr std::array kDice = {3, 4, 2, 5, 1, 6, 2, 4};

enum Sentence {
    kFindsGoods = 199660,
    kFindsMoney,
    kIsTrapped,
    kLearns,
    kMeetsFirefly,
    kSeesPath,
    kTakesPath,
    kStaysOnRoad,
    kOpensChest,
    kSmellsWine,
};

struct Event {
    Sentence sentence;
    int amount = 0;  // or ms that he must wait
    const char* key = "";
};
constexpr Event kEvents[] = {{kSmellsWine},
                             {kFindsMoney, 300, "money"},
                             {kLearns, 500, "exp"},
                             {kIsTrapped, 90000},
                             {kFindsGoods, 2, "dew"},
                             {kMeetsFirefly, 2},
                             {kFindsMoney, 500, "money"},
                             {kFindsGoods, 1, "treasure_map"},
                             {kLearns, 800, "exp"}};

struct Hunt {
    int thrown = 0;
    std::optional<int> target = {};  // the cell to which he walks
    uint32_t freeAt = 0;             // s: when he can throw again
};

int roadOf(const Role& role)
{
    return std::clamp<int>(numberOf(role, kRoad), 0, kEnds.size() - 1);
}

void throwDice(GameLink& link, Realm& realm, Hunt& hunt)
{
    const Role& role = *realm.player();
    const int throws = numberOf(role, kThrows);
    Cmd::tagBeginSceneHunt answer;
    answer.result = throws < 1                             ? Cmd::tagBeginSceneHunt::kNoThrows
                    : link.time().calendar() < hunt.freeAt ? Cmd::tagBeginSceneHunt::kMustWait
                                                           : Cmd::tagBeginSceneHunt::kWalk;
    if (answer.result == Cmd::tagBeginSceneHunt::kWalk) {
        const int from = numberOf(role, kCell), end = kEnds[roadOf(role)];
        answer.steps = kDice[static_cast<size_t>(hunt.thrown++) % kDice.size()];
        if (from >= end)
            setVariable(link, realm, kRoad, 0);  // one who has come to the end begins anew
        answer.walk[0] = roadOf(role);
        answer.walk[1] = from < end ? from : 0;
        answer.walk[2] = std::min(answer.walk[1] + answer.steps, end);
        setVariable(link, realm, kThrows, throws - 1);
        addToVariable(link, realm, "dj_alreadyhunttimes");
        hunt.target = int{answer.walk[2]};
    }
    link.send(answer);
}

void tell(GameLink& link, Realm& realm, Sentence sentence, tagHuntTips::Type type, int amount = 0,
          const char* key = "")
{
    tagHuntTips tips;
    tips.type = type;
    tips.sentence = sentence;
    tips.isSuccess = true;
    tips.number = amount;
    tips.goodsIndex = realm.goods().cellToInt32(key, "index");
    if (sentence == kIsTrapped) {
        tips.number = 0;
        tips.coolTime = amount;
    }
    link.send(tips);
}

void ask(GameLink& link)
{
    Cmd::tagHuntQuestion question;
    question.textId = kSeesPath;
    link.send(question);
}

// A reward, twice as large for one who has met the firefly.
void reward(GameLink& link, Realm& realm, Sentence sentence, const char* key, int amount)
{
    const int factor = std::max(numberOf(*realm.player(), kDoubled), 1);
    give(link, realm, key, amount * factor, false);
    const bool isAmount = key == std::string("money") || key == std::string("exp");
    tell(link, realm, sentence, isAmount ? tagHuntTips::kPlain : tagHuntTips::kGoods, amount * factor, key);
    setVariable(link, realm, kDoubled, 0);
}

void arrive(GameLink& link, Realm& realm, Hunt& hunt)
{
    if (!hunt.target)
        return;
    const Role& role = *realm.player();
    const int cell = *std::exchange(hunt.target, std::nullopt);
    setVariable(link, realm, kCell, cell);
    if (cell == kEnds[roadOf(role)])
        return reward(link, realm, kOpensChest, "gift_box", 1);
    if (cell == kFork && roadOf(role) == 0)
        return ask(link);
    const Event& event = kEvents[static_cast<size_t>(std::max(cell, 0)) % std::size(kEvents)];
    if (*event.key)
        return reward(link, realm, event.sentence, event.key, event.amount);
    if (event.sentence == kMeetsFirefly)
        setVariable(link, realm, kDoubled, event.amount);
    if (event.sentence == kIsTrapped)
        hunt.freeAt = link.time().calendar() + static_cast<uint32_t>(event.amount) / 1000;
    tell(link, realm, event.sentence, tagHuntTips::kPlain, event.sentence == kIsTrapped ? event.amount : 0);
}

void takePath(GameLink& link, Realm& realm, bool isTaken)
{
    setVariable(link, realm, kRoad, int{isTaken});
    tell(link, realm, isTaken ? kTakesPath : kStaysOnRoad, tagHuntTips::kNewRoad);
}

}  // namespace

void addHuntAnswers(GameServer& server, Realm& realm)
{
    const auto hunt = std::make_shared<Hunt>();
    // For a role in the game.
    const auto answer = [&](int number, auto act) {
        server.setAnswer(Request::Extended, number,
                         [&realm, act](GameLink& link, const RecordReader& request) {
                             if (realm.player())
                                 act(link, request);
                         });
    };
    answer(35, [](GameLink& link, const RecordReader&) {
        Cmd::tagEnterHuntScene way;
        way.sceneId = kBoard;
        link.send(way);
    });
    answer(32, [=, &realm](GameLink& link, const RecordReader&) { throwDice(link, realm, *hunt); });
    answer(33, [=, &realm](GameLink& link, const RecordReader&) { arrive(link, realm, *hunt); });
    answer(53, [&realm](GameLink& link, const RecordReader& request) {
        if (numberOf(*realm.player(), kCell) == kFork)
            takePath(link, realm, request.as<Cmd::tagHuntAnswer>().isYes);
    });
    answer(52, [=, &realm](GameLink& link, const RecordReader& request) {
        auto payment = request.as<Cmd::tagFreeCoolDown>();
        const uint32_t now = link.time().calendar();
        const uint32_t left = hunt->freeAt > now ? (hunt->freeAt - now) * 1000 : 0;
        if (!take(link, realm, "gold", static_cast<int>(left / kCoolDownOfIngot) + 1))
            return;
        hunt->freeAt = 0;
        link.send(payment);
    });
    answer(31, [&realm](GameLink& link, const RecordReader& request) {
        const int times = request.as<Cmd::tagBuyHuntTimes>().times;
        if (times != kThrowsAtOnce || !take(link, realm, "gold", times * kThrowPrice))
            return;
        addToVariable(link, realm, kThrows, times);
        addToVariable(link, realm, kThrowsOfDay, times);
        addToVariable(link, realm, "dj_alreadybuytimes");
    });
}

}  // namespace host
