// Mines: the player finds something every few seconds until he stops, or his time is over.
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

struct Run {
    uint32_t mine = 0;
    uint32_t start = 0;  // s; 0 while he doesn't mine
    uint32_t finds = 0;
    std::map<uint32_t, uint32_t> gains = {};  // by kind
};

void find(GameLink& link, Realm& realm, Run& run)
{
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
    const Find& found = kFinds[run.finds++ % std::size(kFinds)];
    Cmd::tagMineUserData news;
    news.secondsLeft = kRunSeconds - std::min(kRunSeconds, run.finds * kFindSeconds);
    news.kind = found.kind;
    news.amount = found.amount;
    link.send(news);
    if (give(link, realm, found.key, found.amount, false))
        run.gains[found.kind] += static_cast<uint32_t>(found.amount);
}

void stop(GameLink& link, Run& run)
{
    Cmd::tagStopMining stopped;
    stopped.mineId = run.mine;
    link.send(stopped);
    Cmd::tagMiningReward reward{};
    reward.gain = run.finds;
    reward.seconds = link.time().calendar() - run.start;
    reward.count = static_cast<uint32_t>(run.gains.size());
    RecordWriter record(reward);
    for (const auto& [kind, amount] : run.gains)
        record.add(Cmd::tagMiningReward::Reward{kind, amount});
    link.send(record);
    run = {};
}

}  // namespace

void addMiningAnswers(GameServer& server, Realm& realm)
{
    const auto run = std::make_shared<Run>();
    server.setAnswer(Request::Game, 127, [run](GameLink& link, const RecordReader& request) {
        auto begun = request.as<Cmd::tagBeginMinedNow>();
        *run = {.mine = begun.mineId, .start = link.time().calendar()};
        begun.secondsLeft = kRunSeconds;
        link.send(begun);
    });
    server.setAnswer(Request::Game, 132, [run](GameLink& link, const RecordReader&) {
        if (run->start)
            stop(link, *run);
    });
    server.every(1000, [run, &realm](GameLink& link) {
        if (!run->start)
            return;
        if (link.time().calendar() - run->start >= (run->finds + 1) * kFindSeconds)
            find(link, realm, *run);
        if (run->finds * kFindSeconds >= kRunSeconds)
            stop(link, *run);
    });
}

}  // namespace host
