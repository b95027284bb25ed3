// Mines: the player finds something every few seconds until he stops, or his time is over. Whoever leaves the
// game works on, and gets what he has found when he comes back.
#include <algorithm>
#include <map>
#include <ranges>

#include "Classes/net/records/mining.h"
#include "Classes/net/records/rewards.h"
#include "host/server/game_server.h"

namespace host {

namespace {

// Lets the player work in a mine for ten minutes, with a find due every six seconds. A tick each
// second compares the finds that the clock has made due with those already counted, and hands out
// what is lacking. The state lives in the player's role, so it outlasts a login; stop takes it out
// and reports the gains.
constexpr uint32_t kRunSeconds = 600, kFindSeconds = 6;

struct Find {
    uint32_t kind;  // from 3 on the "index" of goods
    const char* key;
    int amount;
};
// The finds come round in this order, so a full run of 100 finds brings each entry 20 times.
constexpr Find kFinds[] = {{Cmd::tagMineUserData::kExp, "exp", 120},
                           {Cmd::tagMineUserData::kMoney, "money", 80},
                           {36, "xingshi", 1},
                           {Cmd::tagMineUserData::kMoney, "money", 200},
                           {Cmd::tagMineUserData::kMishap, "", 1}};

using Mining = Role::Mining;

// Held between 0 and 600, so whoever stays away for longer earns no more than one full run.
uint32_t secondsOf(const Player& player, const Mining& work)
{
    // The system's clock may have been put back.
    return static_cast<uint32_t>(
        std::clamp<int64_t>((player.link.time().calendarMs() - work.start) / 1000, 0, kRunSeconds));
}

// Reading a find also counts it, so each call uses one up.
const Find& next(Mining& work)
{
    return kFinds[work.finds++ % std::size(kFinds)];
}

void keep(Player& player, Mining& work, const Find& found, int times)
{
    const int amount = found.amount * times;
    // Only what give accepts is noted, so the closing list names nothing that he didn't get.
    if (player.give(found.key, amount, false))
        work.gains[found.kind] += static_cast<uint32_t>(amount);
}

void find(Player& player, Mining& work)
{
    const Find& found = next(work);
    Cmd::tagMineUserData news;
    // This find is already counted: after the first, 600 - 6 = 594 seconds are left.
    news.secondsLeft = kRunSeconds - work.finds * kFindSeconds;
    news.kind = found.kind;
    news.amount = found.amount;
    player.send(news);
    keep(player, work, found, 1);
}

// What he has found by himself, until there are so many finds.
void keepAll(Player& player, Mining& work, uint32_t finds)
{
    // Grouped by table entry, so that even a hundred finds need at most five gifts.
    std::map<const Find*, int> times;
    while (work.finds < finds)
        ++times[&next(work)];
    for (const auto& [found, count] : times)
        keep(player, work, *found, count);
}

void stop(Player& player)
{
    if (!player.role.mining)
        return;
    // Taken out of the role before anything is sent, so a second stop finds no work to pay for.
    const Mining work = *std::exchange(player.role.mining, std::nullopt);
    Cmd::tagStopMining stopped;
    stopped.mineId = work.mine;
    player.send(stopped);
    Cmd::tagMiningReward reward{};
    reward.gain = work.finds;
    reward.seconds = secondsOf(player, work);
    const auto tell = [](const auto& gain) { return Cmd::tagMiningReward::Reward{gain.first, gain.second}; };
    player.sendList(reward, std::views::transform(work.gains, tell));
}

void begin(Player& player, Cmd::tagBeginMinedNow begun)
{
    // Replaces any work under way. The login is kept with it, so that goOn can tell whether he has
    // been away.
    player.role.mining = {{player.role.lastLogin, player.link.time().calendarMs()}, begun.mineId};
    begun.secondsLeft = kRunSeconds;
    player.send(begun);
}

void goOn(Player& player)
{
    if (!player.role.mining || !player.visit.isLoaded)
        return;
    Mining& work = *player.role.mining;
    // After 65 seconds 10 finds are due. A player who stayed gets at most one each tick, so a
    // delay is made up find by find.
    const uint32_t finds = secondsOf(player, work) / kFindSeconds;
    const bool isBack = work.login != player.role.lastLogin;
    if (isBack)
        keepAll(player, work, finds);
    else if (work.finds < finds)
        find(player, work);
    // Coming back ends the work even when time is left; otherwise it ends with find 600 / 6 = 100.
    if (isBack || work.finds == kRunSeconds / kFindSeconds)
        stop(player);
}

}  // namespace

void addMiningAnswers(GameServer& server)
{
    server.on<Cmd::tagBeginMinedNow>(begin);
    server.on<Cmd::tagStopMining>(stop);
    server.every(1000, goOn);
}

}  // namespace host
