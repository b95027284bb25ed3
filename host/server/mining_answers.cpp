// Mines: the player finds something every few seconds until he stops, or his time is over. Whoever leaves the
// game works on, and gets what he has found when he comes back.
#include <algorithm>
#include <map>
#include <memory>
#include <string>

#include "Classes/net/records/mining.h"
#include "Classes/net/records/rewards.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"

namespace host {

namespace {

constexpr uint32_t kRunSeconds = 600, kFindSeconds = 6;

struct Find {
    uint32_t kind;  // from 3 on the "index" of goods
    const char* key;
    int amount;
};
constexpr Find kFinds[] = {{Cmd::tagMineUserData::kExp, "exp", 120},
                           {Cmd::tagMineUserData::kMoney, "money", 80},
                           {36, "xingshi", 1},
                           {Cmd::tagMineUserData::kMoney, "money", 200},
                           {Cmd::tagMineUserData::kMishap, "", 1}};

struct Run {
    uint32_t mine = 0;
    uint32_t login = 0;  // when he had entered the game, in seconds since 1970
    uint32_t start = 0;  // ms
    uint32_t finds = 0;
    std::map<uint32_t, uint32_t> gains = {};  // by kind

    uint32_t secondsAt(uint32_t now) const { return std::min((now - start) / 1000, kRunSeconds); }
    const Find& next() { return kFinds[finds++ % std::size(kFinds)]; }
};
using Runs = std::map<uint32_t, Run>;  // by role

void keep(GameLink& link, Realm& realm, Run& run, const Find& found, int times)
{
    const int amount = found.amount * times;
    if (give(link, realm, found.key, amount, false))
        run.gains[found.kind] += static_cast<uint32_t>(amount);
}

void find(GameLink& link, Realm& realm, Run& run)
{
    const Find& found = run.next();
    Cmd::tagMineUserData news;
    news.secondsLeft = kRunSeconds - run.finds * kFindSeconds;
    news.kind = found.kind;
    news.amount = found.amount;
    link.send(news);
    keep(link, realm, run, found, 1);
}

// What he has found by himself, until there are so many finds.
void keepAll(GameLink& link, Realm& realm, Run& run, uint32_t finds)
{
    std::map<const Find*, int> times;
    while (run.finds < finds)
        ++times[&run.next()];
    for (const auto& [found, count] : times)
        keep(link, realm, run, *found, count);
}

void stop(GameLink& link, const Run& run)
{
    Cmd::tagStopMining stopped;
    stopped.mineId = run.mine;
    link.send(stopped);
    Cmd::tagMiningReward reward{};
    reward.gain = run.finds;
    reward.seconds = run.secondsAt(link.time().ms());
    reward.count = static_cast<uint32_t>(run.gains.size());
    RecordWriter record(reward);
    for (const auto& [kind, amount] : run.gains)
        record.add(Cmd::tagMiningReward::Reward{kind, amount});
    link.send(record);
}

}  // namespace

void addMiningAnswers(GameServer& server, Realm& realm)
{
    const auto runs = std::make_shared<Runs>();
    server.setAnswer(Request::Game, 127, [=, &realm](GameLink& link, const RecordReader& request) {
        const Role* role = realm.player();
        if (!role)
            return;
        auto begun = request.as<Cmd::tagBeginMinedNow>();
        (*runs)[role->id] = {.mine = begun.mineId, .login = role->lastLogin, .start = link.time().ms()};
        begun.secondsLeft = kRunSeconds;
        link.send(begun);
    });
    server.setAnswer(Request::Game, 132, [=, &realm](GameLink& link, const RecordReader&) {
        if (const auto run = runs->extract(realm.playerId))
            stop(link, run.mapped());
    });
    server.every(1000, [=, &realm](GameLink& link) {
        const auto worker = runs->find(realm.playerId);
        if (worker == runs->end() || !realm.visit.isLoaded)
            return;
        Run& run = worker->second;
        const uint32_t finds = run.secondsAt(link.time().ms()) / kFindSeconds;
        const bool isBack = run.login != realm.player()->lastLogin;
        if (isBack)
            keepAll(link, realm, run, finds);
        else if (run.finds < finds)
            find(link, realm, run);
        if (isBack || run.finds == kRunSeconds / kFindSeconds)
            stop(link, runs->extract(worker).mapped());
    });
}

}  // namespace host
