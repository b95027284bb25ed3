// Fighting by oneself for hours: it brings so much a minute, and ends by itself. Whoever leaves the game
// fights on, and learns what it has brought when he comes back.
#include <algorithm>

#include "Classes/net/records/modes.h"
#include "Classes/net/records/requests.h"
#include "Classes/net/records/rewards.h"
#include "host/server/game_server.h"

namespace host {

namespace {

constexpr uint32_t kBeatMs = 250;
constexpr int kRun = 3600;  // seconds
constexpr int kGain = 300;  // experience a minute
constexpr const char* kUsed = "VIT_ON_HOOK_TIME";

void answer(Player& player, int kind, int seconds = 0, int gain = 0)
{
    Cmd::tagGuaJi answer{};
    answer.kind = kind;
    answer.seconds = static_cast<uint32_t>(seconds);
    answer.gain = static_cast<uint32_t>(gain);
    player.send(answer);
}

void begin(Player& player)
{
    const int left = player.ofVip("vitonhookalltime") - player.number(kUsed);
    if (left <= 0)
        return answer(player, Cmd::tagGuaJi::kNoTimeLeft);
    const int run = std::min(left, kRun);
    player.role.idling = {{player.role.lastLogin, player.link.time().calendarMs()}, run};
    answer(player, Cmd::tagGuaJi::kBegins, run, kGain);
}

void end(Player& player, int seconds)
{
    player.role.idling.reset();
    const int gain = seconds * kGain / 60;
    player.add(kUsed, seconds);
    player.give("exp", gain, false);
    answer(player, Cmd::tagGuaJi::kEnds, seconds, gain);
}

int secondsOf(const Player& player)
{
    const Role::Idling& idling = *player.role.idling;
    const int64_t seconds = (player.link.time().calendarMs() - idling.start) / 1000;
    return static_cast<int>(std::clamp<int64_t>(seconds, 0, idling.seconds));  // the clock may be put back
}

void beginOrEnd(Player& player, Cmd::tagBeginGuaJi request)
{
    if (request.kind == request.kBegin)
        begin(player);
    else if (player.role.idling)
        end(player, secondsOf(player));
}

// For gold all of it comes at once.
void speedUp(Player& player)
{
    if (!player.role.idling)
        return;
    const int run = player.role.idling->seconds, left = run - secondsOf(player);
    if (player.take("gold", player.realm.table("data/goldvitonhook.csv").cellToInt32(left / 60, "gold")))
        end(player, run);
}

void goOn(Player& player)
{
    if (!player.role.idling || !player.visit.isLoaded)
        return;
    const int seconds = secondsOf(player);
    if (seconds == player.role.idling->seconds || player.role.idling->login != player.role.lastLogin)
        end(player, seconds);
}

}  // namespace

void addIdleAnswers(GameServer& server)
{
    server.on<Cmd::tagBeginGuaJi>(beginOrEnd);
    server.on<Cmd::tagSpeedGuaJi>(speedUp);
    server.every(kBeatMs, goOn);
}

}  // namespace host
