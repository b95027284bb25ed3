// Fighting by oneself for hours: it brings so much a minute, and ends by itself. Whoever leaves the game
// fights on, and learns what it has brought when he comes back.
#include <algorithm>
#include <map>
#include <memory>

#include "Classes/net/records/modes.h"
#include "Classes/net/records/requests.h"
#include "Classes/net/records/rewards.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"

namespace host {

namespace {

constexpr uint32_t kBeatMs = 250;
constexpr int kRun = 3600;  // seconds
constexpr int kGain = 300;  // experience a minute
constexpr const char* kUsed = "VIT_ON_HOOK_TIME";

struct Idling {
    uint32_t login;  // when he had entered the game, in seconds since 1970
    uint32_t start;  // ms
    int run;         // seconds

    int secondsAt(uint32_t now) const { return std::min(static_cast<int>((now - start) / 1000), run); }
};
using Idlers = std::map<uint32_t, Idling>;  // by role

void answer(GameLink& link, int kind, int seconds = 0, int gain = 0)
{
    Cmd::tagGuaJi answer{};
    answer.kind = kind;
    answer.seconds = static_cast<uint32_t>(seconds);
    answer.gain = static_cast<uint32_t>(gain);
    link.send(answer);
}

void begin(GameLink& link, Realm& realm, Idlers& idlers)
{
    const Role* role = realm.player();
    if (!role)
        return;
    const int left =
        realm.vips().cellToInt32(realm.vipLevelOf(*role), "vitonhookalltime") - numberOf(*role, kUsed);
    if (left <= 0)
        return answer(link, Cmd::tagGuaJi::kNoTimeLeft);
    const int run = std::min(left, kRun);
    idlers[role->id] = {role->lastLogin, link.time().ms(), run};
    answer(link, Cmd::tagGuaJi::kBegins, run, kGain);
}

void end(GameLink& link, Realm& realm, Idlers& idlers, int seconds)
{
    idlers.erase(realm.playerId);
    const int gain = seconds * kGain / 60;
    addToVariable(link, realm, kUsed, seconds);
    give(link, realm, "exp", gain, false);
    answer(link, Cmd::tagGuaJi::kEnds, seconds, gain);
}

}  // namespace

void addIdleAnswers(GameServer& server, Realm& realm)
{
    const auto idlers = std::make_shared<Idlers>();
    const auto prices = std::make_shared<zConfigTable>(readTable("data/goldvitonhook.csv"));
    server.setAnswer(Request::Extended, 277, [=, &realm](GameLink& link, const RecordReader& request) {
        const auto idler = idlers->find(realm.playerId);
        if (request.as<Cmd::tagBeginGuaJi>().kind == Cmd::tagBeginGuaJi::kBegin)
            begin(link, realm, *idlers);
        else if (idler != idlers->end())
            end(link, realm, *idlers, idler->second.secondsAt(link.time().ms()));
    });
    server.setAnswer(Request::Extended, 279, [=, &realm](GameLink& link, const RecordReader&) {
        const auto idler = idlers->find(realm.playerId);
        if (idler == idlers->end())
            return;
        const int run = idler->second.run, left = run - idler->second.secondsAt(link.time().ms());
        if (take(link, realm, "gold", prices->cellToInt32(left / 60, "gold")))
            end(link, realm, *idlers, run);
    });
    server.every(kBeatMs, [=, &realm](GameLink& link) {
        const auto idler = idlers->find(realm.playerId);
        if (idler == idlers->end() || !realm.visit.isLoaded)
            return;
        const Idling& idling = idler->second;
        const int seconds = idling.secondsAt(link.time().ms());
        if (seconds == idling.run || idling.login != realm.player()->lastLogin)
            end(link, realm, *idlers, seconds);
    });
}

}  // namespace host
