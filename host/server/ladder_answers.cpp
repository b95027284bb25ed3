// The ladder: its made-up players keep their ranks until somebody beats them.
#include <algorithm>
#include <deque>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "Classes/data/json.h"
#include "Classes/net/records/duels.h"
#include "Classes/net/records/ranks.h"
#include "Classes/net/records/requests.h"
#include "ga/language/format_text.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"

using ga::language::formatText;

namespace host {

namespace {

constexpr std::string_view kBelow = "白芷";  // she stands below whoever comes
constexpr int kLastRow = 1001;               // of the rewards
constexpr uint32_t kBefore = 5 * 3600;       // seconds, and so is the next
constexpr uint32_t kEvening = 22 * 3600;     // when the ranks are paid for
constexpr int kInArenas = 1;                 // its row

// As one of the account's roles finds it.
struct Ladder {
    std::vector<uint32_t> ranks;  // ids, the best first
    uint32_t settledAt = 0;       // when the ranks were paid for last
    int rewardRank = 0;           // his own one then
    bool isRewardTaken = false;
    std::deque<Cmd::LadderFight> fights;
};

int rankOf(const Ladder& ladder, uint32_t id)
{
    return static_cast<int>(std::ranges::find(ladder.ranks, id) - ladder.ranks.begin()) + 1;
}

void note(Ladder& ladder, std::string_view challenger, std::string_view defender, bool hasWon, int before,
          int rank, uint32_t time)
{
    Cmd::LadderFight fight{};
    fight.result = hasWon;
    fight.rankBefore = before;
    fight.rank = rank;
    Cmd::setText(fight.challenger, challenger);
    Cmd::setText(fight.defender, defender);
    fight.time = time;
    ladder.fights.push_back(fight);
}

// The player joins when he first asks.
void join(Ladder& ladder, Realm& realm, uint32_t now)
{
    const Role& player = *realm.player();
    if (!ladder.ranks.empty())
        return;
    std::vector<const Role*> others;
    for (const Neighbour& neighbour : realm.neighbours)
        others.push_back(&neighbour.role);
    std::ranges::sort(others, std::ranges::greater{}, &Role::level);
    for (const Role* role : others) {
        if (role->name == kBelow) {
            ladder.ranks.push_back(player.id);
            const int rank = rankOf(ladder, player.id);
            note(ladder, kBelow, player.name, false, rank + 1, rank + 1, now - kBefore);
        }
        ladder.ranks.push_back(role->id);
    }
}

// Each evening the ranks are paid for anew. Only who has fought there before has earned a reward.
void renewReward(Ladder& ladder, const Role& player, uint32_t now)
{
    const uint32_t lastEvening = midnightOf(now - kEvening) + kEvening;
    if (lastEvening <= ladder.settledAt)
        return;
    ladder.settledAt = lastEvening;
    ladder.rewardRank = numberOf(player, "LADDER_FIGHT_WINONETIME") != 0 ? rankOf(ladder, player.id) : 0;
    ladder.isRewardTaken = false;
}

void sendRank(GameLink& link, const Ladder& ladder, const Realm& realm)
{
    Cmd::tagLadderRank answer;
    answer.rank = rankOf(ladder, realm.playerId);
    answer.rewardRank = ladder.rewardRank;
    answer.isRewardTaken = ladder.isRewardTaken;
    link.send(answer);
}

// For the leaderboards. A robot holds the last place.
void sendRanks(GameLink& link, const Ladder& ladder, Realm& realm)
{
    constexpr uint32_t kRobot = 2000001001;
    std::vector<Cmd::tagLadderRanks::Entry> entries;
    const auto add = [&](uint32_t id, std::string_view name) -> auto&
    {
        Cmd::tagLadderRanks::Entry& entry = entries.emplace_back();
        entry.rank = static_cast<int32_t>(entries.size());
        entry.playerId = id;
        Cmd::setText(entry.name, name);
        return entry;
    };
    for (const uint32_t id : ladder.ranks) {
        const Neighbour* other = findNeighbour(realm, id);
        const Role& role = other ? other->role : *realm.player();
        Cmd::tagLadderRanks::Entry& entry = add(id, role.name);
        entry.level = role.level;
        entry.occupation = role.occupation;
        entry.occupationLevel = role.occupationLevel;
        entry.power = powerOf(role);
    }
    add(kRobot, "木人");
    Cmd::tagLadderRanks ranks;
    link.sendList(ranks, entries);
}

void sendFights(GameLink& link, const Ladder& ladder)
{
    Cmd::tagLadderFightRecord list;
    link.sendList(list, ladder.fights);
}

// The five above the player, or as many as there are and those below him.
void sendOpponents(GameLink& link, const Ladder& ladder, Realm& realm)
{
    realm.visit.isOver = false;  // each bout begins with a new list
    Cmd::tagLadderFighters list;
    Json texts = Json::array();
    const int own = rankOf(ladder, realm.playerId);
    int place = 0;
    for (int rank = std::max(own - list.kPlaces, 1); rank <= std::ssize(ladder.ranks) && place < list.kPlaces;
         ++rank) {
        const Neighbour* opponent = findNeighbour(realm, ladder.ranks[rank - 1]);
        if (!opponent)
            continue;
        list.fighters[place].rank = rank;
        list.fighters[place++].power = powerOf(opponent->role);
        texts.append(describe(opponent->role).dumpCompact());
    }
    link.sendPacked(list, texts.dumpCompact());
}

void payReward(GameLink& link, Realm& realm, Ladder& ladder)
{
    if (ladder.rewardRank < 1 || std::exchange(ladder.isRewardTaken, true))
        return;
    const zConfigTable rewards(readTable("data/ladderreward.csv"));
    giveAll(link, realm, rewards.cell(std::min(ladder.rewardRank, kLastRow), "Reward"), false);
    link.send(Cmd::tagLadderReward{});
    sendRank(link, ladder, realm);
}

// A win over somebody better changes their ranks.
void finish(GameLink& link, Realm& realm, Ladder& ladder, const Role& opponent, bool hasWon)
{
    const Role& role = *realm.player();
    const int before = rankOf(ladder, role.id), other = rankOf(ladder, opponent.id);
    if (hasWon && other < before)
        std::swap(ladder.ranks[before - 1], ladder.ranks[other - 1]);
    const int rank = rankOf(ladder, role.id);
    note(ladder, role.name, opponent.name, hasWon, before, rank, link.time().calendar());
    addToVariable(link, realm, "FM_LADDER_COUNT");
    const int best = numberOf(role, "FM_MAX_LADDER");
    if (best == 0 || rank < best)
        setVariable(link, realm, "FM_MAX_LADDER", rank);

    const int factor = rewardFactor(link, kArenas, kInArenas);
    const std::string reward = hasWon ? formatText("dew:%d@money:%d", 2 * factor, 1500 * factor)
                                      : formatText("money:%d", 300 * factor);
    giveAll(link, realm, reward.c_str(), false);
    Cmd::tagLadderResult answer;
    answer.result = hasWon;
    answer.otherRank = other;
    answer.rankBefore = before;
    answer.rank = rank;
    link.send(RecordWriter(answer).addBytes(reward).add('\0'));
}

void sellFight(GameLink& link, Realm& realm)
{
    const Role* role = realm.player();
    if (!role)
        return;
    const int level = realm.vipLevelOf(*role), bought = numberOf(*role, "FM_PAY_COUNT");
    const auto cell = [&](const char* column) { return realm.vips().cellToInt32(level, column); };
    if (bought >= cell("LADDERPAY") ||
        !take(link, realm, "gold", cell("LADDERPRICE") + bought * cell("LADDERADDPRICE")))
        return;
    setVariable(link, realm, "FM_PAY_COUNT", bought + 1);
    addToVariable(link, realm, "FM_LADDER_PAY_COUNT");
}

}  // namespace

void addLadderAnswers(GameServer& server, Realm& realm)
{
    const auto ladders = std::make_shared<std::map<uint32_t, Ladder>>();
    const auto answer = [&, ladders](int number, auto act) {
        server.setAnswer(Request::Extended, number,
                         [&realm, ladders, act](GameLink& link, const RecordReader& request) {
                             const Role* player = realm.player();
                             if (!player)
                                 return;
                             const uint32_t now = link.time().calendar();
                             Ladder& ladder = (*ladders)[player->id];
                             join(ladder, realm, now);
                             renewReward(ladder, *player, now);
                             act(link, realm, ladder, request);
                         });
    };
    answer(297, [](GameLink& link, Realm& realm, Ladder& ladder, auto&) { sendRank(link, ladder, realm); });
    answer(294, [](GameLink& link, Realm& realm, Ladder& ladder, auto&) { sendRanks(link, ladder, realm); });
    answer(295, [](GameLink& link, Realm&, Ladder& ladder, auto&) { sendFights(link, ladder); });
    answer(290,
           [](GameLink& link, Realm& realm, Ladder& ladder, auto&) { sendOpponents(link, ladder, realm); });
    answer(296, [](GameLink& link, Realm& realm, Ladder& ladder, auto&) { payReward(link, realm, ladder); });
    answer(293, [](GameLink& link, Realm& realm, Ladder& ladder, const RecordReader& request) {
        const auto report = request.as<Cmd::tagLadderFightRes>();
        if (const Neighbour* opponent = findNeighbour(realm, report.roleId))
            judge(link, realm, [&] { finish(link, realm, ladder, opponent->role, report.result > 0); });
    });
    server.setFunction("payladdercount", [&realm](GameLink& link, const std::string&) {
        sellFight(link, realm);
        return "";
    });
}

}  // namespace host
