// Stamina, which is bought in a dialog and comes back by itself; and the gifts of a code.
#include <strings.h>

#include <algorithm>

#include "Classes/net/records/rewards.h"
#include "ga/math/saturate.h"
#include "host/server/game_server.h"
#include "host/server/salary_answers.h"

namespace host {

namespace {

// Refills stamina over time, sells more of it for gold, and trades codes for goods. A timer runs
// restore, which works from two stored variables, the points and the time the next one is due. The
// sale adds to the same points, so it also decides whether the timer has anything left to do.
constexpr const char* kStamina = "VIT_POINT";
constexpr const char* kNextPoint = "VIT_RESTORE_TIME";
constexpr int kStaminaBought = 60;
constexpr int kSecondsAPoint = 360;
constexpr const char* kCode = "YUJING";
constexpr const char* kHasUsedCode = "used_code";

// Points that have come since he was last here arrive together.
void restore(Player& player)
{
    // A due time of 0 means that no point is on its way.
    const int stamina = player.number(kStamina), due = player.number(kNextPoint);
    const int missing = player.ofVip("maxvit") +
                        player.realm.table("data/rolevit.csv").cellToInt32(player.role.level, "vitadd") -
                        stamina;
    const int now = static_cast<int>(player.now());
    // Bought stamina may lie above the maximum. It is kept, and only the clock stops.
    if (missing <= 0) {
        if (due != 0)
            player.set(kNextPoint, 0);
    } else if (due == 0) {
        player.set(kNextPoint, now + kSecondsAPoint);
    } else if (now >= due) {
        // With 800 s past due, 1 + 800 / 360 gives 3 points, and the next is due 1080 s after the
        // old time, so the 280 s still to wait are right.
        const int points = 1 + (now - due) / kSecondsAPoint;
        player.set(kStamina, stamina + std::min(points, missing));
        player.set(kNextPoint, due + points * kSecondsAPoint);
    }
}

void sell(Player& player)
{
    const int vip = player.realm.vipLevelOf(player.role);
    const int bought = player.number("TODAY_BUY");
    if (bought >= player.ofVip("recoverbuy"))
        return;
    // Rows count from 1, so the first purchase of the day reads row 1.
    const uint32_t price = player.realm.table("data/vitbuycost.csv")
                               .cellToUInt32(bought + 1, "v" + std::to_string(vip) + "cost");
    if (player.role.purse.gold < price)
        return;
    player.setAmount("gold", player.role.purse.gold - price);
    player.set("TODAY_BUY", bought + 1);
    player.set(kStamina, ga::math::saturate<int>(int64_t{player.number(kStamina)} + kStaminaBought));
}

uint32_t useCode(Player& player, const std::string& code)
{
    using Answer = Cmd::tagUseCodeResult;
    const int exchange = exchangeWithCode(player, code);
    if (!exchange && strcasecmp(code.c_str(), kCode) != 0)
        return Answer::kUnknown;
    // Each exchange has a mark of its own, so using one leaves the others open.
    const std::string hasUsed = exchange ? kHasUsedCode + std::to_string(exchange) : kHasUsedCode;
    if (player.number(hasUsed))
        return Answer::kUsed;
    if (!(exchange ? giveExchanged(player, exchange) : player.give("plum_wine", 3)))
        return Answer::kFailed;
    // Marked only after the goods were given, so a failed attempt can be repeated.
    player.set(hasUsed, 1);
    return Answer::kAccepted;
}

}  // namespace

void addDialogAnswers(GameServer& server)
{
    server.onCall("VITbuy", sell);
    server.every(1000, restore);
    server.on<Cmd::tagUseCode>([](Player& player, Cmd::tagUseCode use) {
        Cmd::tagUseCodeResult answer{};
        answer.result = useCode(player, std::string(Cmd::text(use.code)));
        player.send(answer);
    });
}

}  // namespace host
