// The board of the treasure hunt: how far the dice leads, and what lies on its cells.
#include <algorithm>
#include <array>
#include <optional>
#include <string>
#include <utility>

#include "Classes/net/records/hunt.h"
#include "Classes/net/records/requests.h"
#include "host/server/game_server.h"

namespace host {

namespace {

using Cmd::tagHuntTips;

constexpr int kBoard = 960;
constexpr const char *kCell = "960lastcellindex", *kRoad = "960lastroadindex", *kDoubled = "dj_doublereward";
constexpr int kThrowsAtOnce = 5, kThrowPrice = 5;
// One gold pays for each span of this length, and one more for what is left.
constexpr uint32_t kCoolDownOfIngot = 300000;  // ms

// The last cells of the main road and of the path that leaves it; what each throw shows.
constexpr std::array kEnds = {18, 16};
// Only a throw that ends exactly here raises the question; one that passes over it stays on the
// main road.
constexpr int kFork = 9;
constexpr std::array kDice = {3, 4, 2, 5, 1, 6, 2, 4};

// The texts are numbered in this order from the first, so kFindsMoney is 199661 and kSmellsWine
// 199669. An entry put in between would shift those after it.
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

// An event with a key is a reward. One without is told apart by its sentence, and for the firefly
// the amount is the factor of the next reward.
struct Event {
    Sentence sentence;
    int amount = 0;  // or ms that he must wait
    const char* key = "";
};
// The cell picks the event, and the row starts again after nine: cell 1 and cell 10 both bring 300
// money.
constexpr Event kEvents[] = {{kSmellsWine},
                             {kFindsMoney, 300, "money"},
                             {kLearns, 500, "exp"},
                             {kIsTrapped, 90000},
                             {kFindsGoods, 2, "dew"},
                             {kMeetsFirefly, 2},
                             {kFindsMoney, 500, "money"},
                             {kFindsGoods, 1, "treasure_map"},
                             {kLearns, 800, "exp"}};

int roadOf(const Role& role)
{
    // The result is used as an index into kEnds, so a stored number out of range must not get
    // through.
    return std::clamp<int>(numberOf(role, kRoad), 0, kEnds.size() - 1);
}

// It counts once he has arrived, and has chosen his way where there are two: who leaves before throws the
// same again.
void throwDice(Player& player)
{
    Role::Hunt& hunt = player.role.hunt;
    Cmd::tagBeginSceneHunt answer;
    answer.result = player.number(kThrows) < 1   ? Cmd::tagBeginSceneHunt::kNoThrows
                    : player.now() < hunt.freeAt ? Cmd::tagBeginSceneHunt::kMustWait
                                                 : Cmd::tagBeginSceneHunt::kWalk;
    if (answer.result == Cmd::tagBeginSceneHunt::kWalk) {
        if (player.number(kCell) >= kEnds[roadOf(player.role)]) {  // one who has come to the end begins anew
            player.set(kRoad, 0);
            player.set(kCell, 0);
        }
        // The throws follow a fixed row that starts over after eight. From the start they lead to
        // cells 3, 7 and 9, so the third one ends at the fork.
        answer.steps = kDice[static_cast<size_t>(hunt.thrown) % kDice.size()];
        answer.walk[0] = roadOf(player.role);
        answer.walk[1] = player.number(kCell);
        // No throw leads past the end: from cell 16 of the main road, 5 steps stop at 18.
        answer.walk[2] = std::min(answer.walk[1] + answer.steps, kEnds[roadOf(player.role)]);
        // Only the target is noted. The dice, the throws left and the cell don't change until
        // land.
        hunt.target = int{answer.walk[2]};
    }
    player.send(answer);
}

void report(Player& player, Sentence sentence, tagHuntTips::Type type, int amount = 0, const char* key = "")
{
    tagHuntTips tips;
    tips.type = type;
    tips.sentence = sentence;
    tips.isSuccess = true;
    tips.number = amount;
    tips.goodsIndex = player.realm.goods().cellToInt32(key, "index");
    // For a trap the amount is a time, and it goes into the field for that.
    if (sentence == kIsTrapped) {
        tips.number = 0;
        tips.coolTime = amount;
    }
    player.send(tips);
}

void ask(Player& player)
{
    Cmd::tagHuntQuestion question;
    question.textId = kSeesPath;
    player.send(question);
}

// A reward, twice as large for one who has met the firefly.
void reward(Player& player, Sentence sentence, const char* key, int amount)
{
    // Without the firefly the variable is 0, which must still count as once.
    const int factor = std::max(player.number(kDoubled), 1);
    player.give(key, amount * factor, false);
    // Compared as strings, because two char pointers would be compared by address.
    const bool isAmount = key == std::string("money") || key == std::string("exp");
    report(player, sentence, isAmount ? tagHuntTips::kPlain : tagHuntTips::kGoods, amount * factor, key);
    // The doubling is used up by this one reward, the chest at the end included.
    player.set(kDoubled, 0);
}

// From now on his throw counts.
int land(Player& player)
{
    Role::Hunt& hunt = player.role.hunt;
    // There must be a target; both callers have checked that. It is emptied here, so a second
    // message about the same throw finds nothing to count.
    const int cell = *std::exchange(hunt.target, std::nullopt);
    ++hunt.thrown;
    player.add(kThrows, -1);
    player.add("dj_alreadyhunttimes");
    player.set(kCell, cell);
    return cell;
}

// Whether he is on his way to the path, or stands before it and has yet to choose.
bool isBoundForFork(const Player& player)
{
    // An empty target equals no cell, so this also tells that a throw is under way.
    return player.role.hunt.target == kFork && roadOf(player.role) == 0;
}

void arrive(Player& player)
{
    Role::Hunt& hunt = player.role.hunt;
    if (!hunt.target)
        return;
    // The target stays while he chooses, and takePath lands him. If he arrives again without an
    // answer, he is asked again.
    if (isBoundForFork(player))
        return ask(player);
    const int cell = land(player);
    // The end comes before the events, or its cell would bring one of them in place of the chest.
    if (cell == kEnds[roadOf(player.role)])
        return reward(player, kOpensChest, "gift_box", 1);
    // Cell 12 gives event 3, the trap. A negative cell would turn into a huge index without the
    // lower bound.
    const Event& event = kEvents[static_cast<size_t>(std::max(cell, 0)) % std::size(kEvents)];
    if (*event.key)
        return reward(player, event.sentence, event.key, event.amount);
    if (event.sentence == kMeetsFirefly)
        player.set(kDoubled, event.amount);
    // The event counts in milliseconds, the player's clock in seconds: 90000 makes 90.
    if (event.sentence == kIsTrapped)
        hunt.freeAt = player.now() + static_cast<uint32_t>(event.amount) / 1000;
    report(player, event.sentence, tagHuntTips::kPlain, event.sentence == kIsTrapped ? event.amount : 0);
}

void takePath(Player& player, Cmd::tagHuntAnswer answer)
{
    if (!isBoundForFork(player))
        return;
    land(player);
    // With yes he goes on from cell 9 on the second road, whose end is 16 and not 18.
    player.set(kRoad, int{answer.isYes});
    report(player, answer.isYes ? kTakesPath : kStaysOnRoad, tagHuntTips::kNewRoad);
}

void endWait(Player& player, Cmd::tagFreeCoolDown payment)
{
    uint32_t& freeAt = player.role.hunt.freeAt;
    // The times are unsigned, so the difference is taken only when the wait isn't over.
    const uint32_t now = player.now(), left = freeAt > now ? (freeAt - now) * 1000 : 0;
    // A wait of 90000 ms costs 1 gold, and one of 300000 costs 2. When it is over already, nothing
    // is taken.
    if (left > 0 && !player.take("gold", static_cast<int>(left / kCoolDownOfIngot) + 1))
        return;
    freeAt = 0;
    player.send(payment);
}

void sellThrows(Player& player, Cmd::tagBuyHuntTimes request)
{
    const int times = request.times;
    // Throws are sold five at a time, for 25 gold; another number is ignored without an answer.
    if (times != kThrowsAtOnce || !player.take("gold", times * kThrowPrice))
        return;
    player.add(kThrows, times);
    player.add(kThrowsOfDay, times);
    player.add("dj_alreadybuytimes");
}

}  // namespace

void addHuntAnswers(GameServer& server)
{
    server.on<Cmd::tagEnterHuntScene>([](Player& player) {
        Cmd::tagEnterHuntScene way;
        way.sceneId = kBoard;
        player.send(way);
    });
    // A throw takes two messages: the first sets the target, the second lands him there. At the
    // fork the second only asks, and his answer lands him.
    server.on<Cmd::tagBeginSceneHunt>(throwDice);
    server.on<Cmd::tagEndSceneHunt>(arrive);
    server.on<Cmd::tagHuntAnswer>(takePath);
    server.on<Cmd::tagFreeCoolDown>(endWait);
    server.on<Cmd::tagBuyHuntTimes>(sellThrows);
}

}  // namespace host
