// Fighting by oneself for hours: it brings so much a minute, and ends by itself.
#include <algorithm>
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
    int beats = -1;  // below 0 while nobody does it
    int run = 0;     // seconds
};

void answer(GameLink& link, int kind, int seconds = 0, int gain = 0)
{
    Cmd::tagGuaJi answer{};
    answer.kind = kind;
    answer.seconds = static_cast<uint32_t>(seconds);
    answer.gain = static_cast<uint32_t>(gain);
    link.send(answer);
}

void begin(GameLink& link, Realm& realm, Idling& idling)
{
    const Role* role = realm.player();
    if (!role)
        return;
    const int left =
        realm.vips().cellToInt32(realm.vipLevelOf(*role), "vitonhookalltime") - numberOf(*role, kUsed);
    if (left <= 0)
        return answer(link, Cmd::tagGuaJi::kNoTimeLeft);
    idling = {0, std::min(left, kRun)};
    answer(link, Cmd::tagGuaJi::kBegins, idling.run, kGain);
}

void end(GameLink& link, Realm& realm, Idling& idling, int seconds)
{
    idling.beats = -1;
    const int gain = seconds * kGain / 60;
    addToVariable(link, realm, kUsed, seconds);
    give(link, realm, "exp", gain, false);
    answer(link, Cmd::tagGuaJi::kEnds, seconds, gain);
}

int secondsOf(const Idling& idling)
{
    return std::min(idling.beats / static_cast<int>(1000 / kBeatMs), idling.run);
}

}  // namespace

void addIdleAnswers(GameServer& server, Realm& realm)
{
    const auto idling = std::make_shared<Idling>();
    const auto prices = std::make_shared<zConfigTable>(readTable("data/goldvitonhook.csv"));
    server.setAnswer(Request::Extended, 277, [=, &realm](GameLink& link, const RecordReader& request) {
        if (request.as<Cmd::tagBeginGuaJi>().kind == Cmd::tagBeginGuaJi::kBegin)
            begin(link, realm, *idling);
        else if (realm.player() && idling->beats >= 0)
            end(link, realm, *idling, secondsOf(*idling));
    });
    server.setAnswer(Request::Extended, 279, [=, &realm](GameLink& link, const RecordReader&) {
        const int left = (idling->run - secondsOf(*idling)) / 60;
        if (realm.player() && idling->beats >= 0 &&
            take(link, realm, "gold", prices->cellToInt32(left, "gold")))
            end(link, realm, *idling, idling->run);
    });
    server.every(kBeatMs, [=, &realm](GameLink& link) {
        if (idling->beats < 0)
            return;
        if (!realm.player())
            idling->beats = -1;
        else if (secondsOf(*idling) >= idling->run)
            end(link, realm, *idling, idling->run);
        else
            ++idling->beats;
    });
}

}  // namespace host
