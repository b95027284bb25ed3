// Sweeps: what they cost, and what each of them brings.
#include <algorithm>
#include <string>

#include "Classes/net/records/sweeps.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"

namespace host {

namespace {

constexpr int kBestScore = 3;
constexpr int kMostSweeps = 10;
constexpr int kGoldForTicket = 5;
constexpr const char* kTicket = "saodangjuanzhou";

enum class Kind { Goods, Gain, Extra, Option };

// Sends the list first, then what it has changed.
class Sweeps {
public:
    Sweeps(GameLink& link, Realm& realm) : link_(link), realm_(realm) {}

    void add(int sweep, const std::string& name, int amount, Kind kind = Kind::Goods)
    {
        Cmd::tagMsgMopUpRes::Entry entry{};
        Cmd::setText(entry.name, name);
        entry.amount = static_cast<uint32_t>(amount);
        entry.sweep = static_cast<uint32_t>(sweep);
        entry.isFromOption = kind == Kind::Option;
        entry.isExtra = kind == Kind::Extra;
        entry.isGain = kind == Kind::Gain;
        entries_.push_back(entry);
    }

    void send(const Cmd::tagMsgMopUpReq& request)
    {
        Cmd::tagMsgMopUpRes result;
        result.sweeps = request.sweeps;
        result.sceneId = request.sceneId;
        result.difficulty = request.difficulty;
        link_.sendList(result, entries_);
        for (const auto& entry : entries_)
            give(link_, realm_, std::string(Cmd::text(entry.name)), static_cast<int>(entry.amount), false);
    }

private:
    GameLink& link_;
    Realm& realm_;
    std::vector<Cmd::tagMsgMopUpRes::Entry> entries_;
};

// False, and he pays nothing, when he may not or can't.
bool pay(GameLink& link, Realm& realm, const Cmd::tagMsgMopUpReq& request)
{
    Role& role = *realm.player();
    const int scene = static_cast<int>(request.sceneId), sweeps = static_cast<int>(request.sweeps);
    const auto score = role.scores.find(scene);
    const std::string row = std::to_string(scene) + "_main_most";
    const int stamina = sweeps * realm.stages().cellToInt32(scene, "SCENECONSUMPTION");
    const int option = request.withOption ? sweeps * realm.stageRewards().cellToInt32(row, "price") : 0;
    const int tickets = std::min(countInBag(role, kTicket), sweeps);
    const int gold = (sweeps - tickets) * kGoldForTicket;
    if (score == role.scores.end() || score->second < kBestScore || numberOf(role, "VIT_POINT") < stamina ||
        static_cast<int>(role.purse.money) < option || static_cast<int>(role.purse.gold) < gold)
        return false;
    addToVariable(link, realm, "VIT_POINT", -stamina);
    take(link, realm, "money", option);
    take(link, realm, "gold", gold);
    take(link, realm, kTicket, tickets);
    return true;
}

void sweep(GameLink& link, Realm& realm, const Cmd::tagMsgMopUpReq& request)
{
    if (!realm.player() || request.difficulty != 0 || request.sweeps < 1 || request.sweeps > kMostSweeps ||
        !pay(link, realm, request))
        return;
    constexpr const char* kDrops[] = {"dew", "red_powder", "blue_powder", "moonlight"};
    const std::string row = std::to_string(request.sceneId) + "_main_most";
    const zConfigTable& rewards = realm.stageRewards();
    Sweeps result(link, realm);
    for (int i = 1; i <= static_cast<int>(request.sweeps); ++i) {
        result.add(i, "exp", rewards.cellToInt32(row, "expadd") + rewards.cellToInt32(row, "exppassadd"),
                   Kind::Gain);
        result.add(i, "money", rewards.cellToInt32(row, "moneyadd"), Kind::Gain);
        for (const char* drop : kDrops) {
            if (realm.roll(60))
                result.add(i, drop, 1 + realm.roll(30));
        }
        if (i % 5 == 0)
            result.add(i, "red_stone", 1, Kind::Extra);
        if (request.withOption)
            result.add(i, "ember", 1, Kind::Option);
    }
    result.send(request);
    // The result's page has no place for them.
    give(link, realm, "critters", static_cast<int>(request.sweeps) * rewards.cellToInt32(row, "crittersadd"));
}

}  // namespace

void addSweepAnswers(GameServer& server, Realm& realm)
{
    server.setAnswer(Request::Extended, 310, [&realm](GameLink& link, const RecordReader& request) {
        sweep(link, realm, request.as<Cmd::tagMsgMopUpReq>());
    });
}

}  // namespace host
