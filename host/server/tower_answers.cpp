// The endless tower: climbing it floor by floor, sweeping what was cleared, and beginning anew.
#include "host/server/tower_answers.h"

#include <algorithm>
#include <utility>

#include "Classes/net/records/player.h"
#include "ga/language/format_text.h"
#include "host/server/fight_answers.h"
#include "host/server/game_server.h"
#include "host/server/scenes.h"

using ga::language::formatText;

namespace host {

namespace {

constexpr int kTower = 994, kTop = 60;
constexpr int kGoldOfFloor = 10, kMoneyOfFloor = 2000, kGoldToReset = 200;
constexpr int kPace = 1500;  // ms for five floors of a sweep

constexpr int kLevelTooLow = 30621;  // a text

// Sent as plain numbers, 0 to 2, so the order matters.
enum SweepAnswer { kSweeps, kTooPoor, kNothingToSweep };
enum ResetAnswer { kResets, kCannotPay, kHasReset };

void moveTo(Player& player, int floor)
{
    player.set("T_SHOWFLOOR", floor);
    player.set("T_FINISHFLOOR", floor - 1);
}

// Of a floor.
const char* cellOf(const Player& player, int floor, const std::string& column)
{
    return player.realm.table("data/towerreward.csv").cell(floor, column);
}

int numberOf(const Player& player, int floor, const std::string& column)
{
    return std::atoi(cellOf(player, floor, column));
}

// For a floor.
void pay(Player& player)
{
    const int floor = player.number("T_SHOWFLOOR");
    // Has to be read before T_MAXFLOOR is raised below, or the first prize would never be paid.
    // With a highest floor of 12, floor 13 brings it and floor 12 does not.
    const bool isFirstTime = floor > player.number("T_MAXFLOOR");
    std::string rewards =
        formatText("exp:%d@money:%d", numberOf(player, floor, "FR_Exp"), numberOf(player, floor, "FR_Money"));
    for (int i = 1; i <= 2; ++i) {
        if (const std::string key = cellOf(player, floor, formatText("FR_Goods%d", i)); !key.empty())
            rewards += formatText("@%s:%d", key, numberOf(player, floor, formatText("FR_G_NUM%d", i)));
    }
    if (const std::string prize = cellOf(player, floor, "FIRST_LOST"); isFirstTime && !prize.empty())
        rewards += "@" + prize;
    player.giveAll(rewards, false);
    // Keeps the record when a lower floor is climbed again after a reset.
    player.set("T_MAXFLOOR", std::max(floor, player.number("T_MAXFLOOR")));
    player.call("climbed", rewards);
}

void climb(Player& player)
{
    if (const int lowest = factsOf(kTower).lowestLevel; player.role.level < lowest)
        return player.tell(kLevelTooLow, lowest);
    player.add("T_ENTER_COUNT");
    player.set("T_LAST_ENTER", static_cast<int>(player.now()));
    // Clearing floor 60 leaves 61 behind, which becomes 60 again here; a 0 becomes 1.
    moveTo(player, std::clamp(player.number("T_SHOWFLOOR"), 1, kTop));
    player.goTo(kTower);
}

void clear(Player& player)
{
    if (player.visit.scene == kTower)
        judge(player, [&] { pay(player); });
}

// Who asks again has lost the answer with his link.
void goUp(Player& player)
{
    if (player.visit.scene != kTower)
        return;
    // The flag is cleared as it is read, so a repeated request gets its answer again without
    // rising a second floor.
    if (std::exchange(player.visit.isOver, false))
        moveTo(player, player.number("T_SHOWFLOOR") + 1);
    player.send(Cmd::tagNextFloor());
}

// For gold as far as he has come, for money half way; in steps of five floors.
template <bool isForGold>
void sweep(Player& player)
{
    const int floor = std::max(player.number("T_SHOWFLOOR"), 1);
    // Rounds down to a step of five: from a highest floor of 37, gold reaches 35 and money 37 / 10
    // * 5 = 15. Starting at floor 11 that makes 25 floors for 250 gold, or 5 for 10000 money.
    const int end = player.number("T_MAXFLOOR") / (isForGold ? 5 : 10) * 5;
    const int floors = end - floor + 1;
    SweepAnswer answer = kSweeps;
    // Tested before the payment, so that an empty sweep costs nothing.
    if (floors <= 0)
        answer = kNothingToSweep;
    else if (!player.take(isForGold ? "gold" : "money", floors * (isForGold ? kGoldOfFloor : kMoneyOfFloor)))
        answer = kTooPoor;
    if (answer == kSweeps) {
        for (int swept = floor; swept <= end; ++swept) {
            player.give("exp", numberOf(player, swept, "FR_Exp"));
            player.give("money", numberOf(player, swept, "FR_Money"));
        }
        // Goods come from the last floor's row alone, while experience and money add up over the
        // floors.
        for (const char* i : {"", "1", "2"})
            player.give(cellOf(player, end, std::string("FR_Goods") + i),
                        numberOf(player, end, std::string("FR_G_NUM") + i), false);
        moveTo(player, end + 1);
    }
    player.call("swept", formatText("%d %d %d", answer, kPace, isForGold));
}

void reset(Player& player)
{
    ResetAnswer answer = kResets;
    if (player.number("T_RESET_NUM") > 0)
        answer = kHasReset;
    else if (!player.take("gold", kGoldToReset))
        answer = kCannotPay;
    if (answer == kResets) {
        player.set("T_RESET_NUM", 1);
        player.set("TOWER_CONTINUE", 0);
        // T_MAXFLOOR stays, so the way up can be swept again and first prizes are not paid twice.
        moveTo(player, 1);
    }
    player.call("tower_reset", std::to_string(answer));
}

}  // namespace

// Who was beaten rests before he goes on.
void leaveTower(Player& player)
{
    if (player.visit.scene != kTower)
        return;
    player.set("TOWER_CONTINUE", !player.visit.isOver);
    // If he has already gone up, goUp has cleared the flag, and the floor is not raised twice.
    if (player.visit.isOver)
        moveTo(player, player.number("T_SHOWFLOOR") + 1);
}

void addTowerAnswers(GameServer& server)
{
    server.onCall("continuetower", climb);
    server.onCall("tower_cleared", clear);
    server.onCall("onceChallenge", sweep<true>);
    server.onCall("onceChallenge_money", sweep<false>);
    server.onCall("resetChallenge", reset);
    server.on<Cmd::tagNextFloor>(goUp);
}

}  // namespace host
