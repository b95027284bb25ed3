// The ladder: its made-up players keep their ranks until somebody beats them.
#include <algorithm>
#include <string>
#include <string_view>

#include "Classes/net/records/duels.h"
#include "Classes/net/records/ranks.h"
#include "Classes/net/records/requests.h"
#include "ga/language/format_text.h"
#include "host/server/fight_answers.h"
#include "host/server/game_server.h"
#include "host/server/reward_answers.h"

using ga::language::formatText;

namespace host {

namespace {

// Keeps a ladder in the player's own role: the ids of his neighbours and his own, the best first.
// The answers about ranks, fights, opponents and rewards fetch it through ladderOf, which fills it
// on the first call and settles the reward of the last evening. A reported fight goes through
// judge into finish, which exchanges ranks, records the fight and pays for it. sellFight stands
// apart and raises two counters for gold.
constexpr std::string_view kBelow = "白芷";  // she stands below whoever comes
constexpr int kLastRow = 1001;               // of the rewards
constexpr uint32_t kBefore = 5 * 3600;       // seconds, and so is the next
constexpr uint32_t kEvening = 22 * 3600;     // when the ranks are paid for
constexpr int kInArenas = 1;                 // its row
constexpr size_t kMostFights = 100;          // that are remembered: all of them go into one message

// Counted from 1. In {7, 3, 9} the id 3 has rank 2; an id that is missing gets 4, one more than
// there are.
int rankOf(const Role::Ladder& ladder, uint32_t id)
{
    return static_cast<int>(std::ranges::find(ladder.ranks, id) - ladder.ranks.begin()) + 1;
}

void join(const Player& player, Role::Ladder& ladder, uint32_t now)
{
    std::vector<const Role*> others;
    for (const Neighbour& neighbour : player.realm.neighbours)
        others.push_back(&neighbour.role);
    // Pointers are sorted, so the realm's neighbours keep their order. The highest level gets rank
    // 1.
    std::ranges::sort(others, std::ranges::greater{}, &Role::level);
    for (const Role* role : others) {
        if (role->name == kBelow) {
            ladder.ranks.push_back(player.role.id);
            // The player has just been added as the last, so one more is the rank that she gets
            // below. With two others before them he is 3 and she 4. The fight is one that she
            // began and lost, so both of its ranks are hers.
            const int rank = rankOf(ladder, player.role.id) + 1;
            ladder.fights.push_back({role->name, player.role.name, false, rank, rank, now - kBefore});
        }
        ladder.ranks.push_back(role->id);
    }
}

// As he finds it when he asks. He joins it the first time. Each evening the ranks are paid for anew; only who
// has fought there before has earned a reward.
Role::Ladder& ladderOf(Player& player)
{
    Role::Ladder& ladder = player.role.ladder;
    const uint32_t now = player.now();
    if (ladder.ranks.empty())
        join(player, ladder, now);
    // The latest 22:00 that has passed. At 21:00, 22 hours back is 23:00 of the day before, which
    // leads to yesterday's 22:00; at 23:00 it is 1:00 today, which leads to today's.
    const uint32_t lastEvening = midnightOf(now - kEvening) + kEvening;
    if (lastEvening > ladder.settledAt) {
        ladder.settledAt = lastEvening;
        ladder.rewardRank =
            player.number("LADDER_FIGHT_WINONETIME") != 0 ? rankOf(ladder, player.role.id) : 0;
        ladder.isRewardTaken = false;
    }
    return ladder;
}

void sendRank(Player& player)
{
    const Role::Ladder& ladder = ladderOf(player);
    Cmd::tagLadderRank answer;
    answer.rank = rankOf(ladder, player.role.id);
    answer.rewardRank = ladder.rewardRank;
    answer.isRewardTaken = ladder.isRewardTaken;
    player.send(answer);
}

// For the leaderboards. A robot holds the last place.
void sendRanks(Player& player)
{
    constexpr uint32_t kRobot = 2000001001;
    std::vector<Cmd::tagLadderRanks::Entry> entries;
    for (const uint32_t id : ladderOf(player).ranks) {
        // The player isn't found among his own neighbours, so an id without one is taken for his.
        const Neighbour* other = player.realm.findNeighbour(id);
        Cmd::tagLadderRanks::Entry& entry = entries.emplace_back();
        introduce(other ? other->role : player.role, entry);
        entry.rank = static_cast<int32_t>(entries.size());
    }
    Cmd::tagLadderRanks::Entry& last = entries.emplace_back();
    last.rank = static_cast<int32_t>(entries.size());
    last.playerId = kRobot;
    Cmd::setText(last.name, "木人");
    Cmd::tagLadderRanks ranks;
    player.sendList(ranks, entries);
}

void sendFights(Player& player)
{
    std::vector<Cmd::LadderFight> fights;
    for (const Role::LadderFight& fought : ladderOf(player).fights) {
        Cmd::LadderFight& fight = fights.emplace_back();
        fight.result = fought.hasWon;
        fight.rankBefore = fought.rankBefore;
        fight.rank = fought.rank;
        Cmd::setText(fight.challenger, fought.challenger);
        Cmd::setText(fight.defender, fought.defender);
        fight.time = fought.time;
    }
    player.sendList(Cmd::tagLadderFightRecord{}, fights);
}

// The five above the player, or as many as there are and those below him.
void sendOpponents(Player& player)
{
    const Role::Ladder& ladder = ladderOf(player);
    player.visit.isOver = false;  // each bout begins with a new list
    Cmd::tagLadderFighters list;
    Json texts = Json::array();
    const int own = rankOf(ladder, player.role.id);
    int place = 0;
    // Begins kPlaces ranks above his own, but not before 1. With five places, rank 8 gets 3 to 7,
    // and rank 3 gets 1, 2, 4, 5 and 6, as his own is passed over.
    for (int rank = std::max(own - list.kPlaces, 1); rank <= std::ssize(ladder.ranks) && place < list.kPlaces;
         ++rank) {
        const Neighbour* opponent = player.realm.findNeighbour(ladder.ranks[rank - 1]);
        if (!opponent)
            continue;
        list.fighters[place].rank = rank;
        list.fighters[place++].power = powerOf(opponent->role);
        texts.append(describe(opponent->role).dumpCompact());
    }
    player.sendPacked(list, texts.dumpCompact());
}

void payReward(Player& player)
{
    Role::Ladder& ladder = ladderOf(player);
    // The rank is tested first, so nothing is marked as taken when there is no reward. exchange
    // marks it before the goods are given, and a second request returns here.
    if (ladder.rewardRank < 1 || std::exchange(ladder.isRewardTaken, true))
        return;
    const zConfigTable& rewards = player.realm.table("data/ladderreward.csv");
    player.giveAll(rewards.cell(std::min(ladder.rewardRank, kLastRow), "Reward"), false);
    player.send(Cmd::tagLadderReward{});
    sendRank(player);
}

// A win over somebody better changes their ranks.
void finish(Player& player, const Role& opponent, bool hasWon)
{
    // ladderOf settles a passed evening first, so this fight no longer changes the rank that is
    // paid for.
    Role::Ladder& ladder = ladderOf(player);
    const int before = rankOf(ladder, player.role.id), other = rankOf(ladder, opponent.id);
    // A smaller number is the better rank. With 8 against 5 the two change places; a defeat, or a
    // win over somebody below, moves nobody.
    if (hasWon && other < before)
        std::swap(ladder.ranks[before - 1], ladder.ranks[other - 1]);
    const int rank = rankOf(ladder, player.role.id);
    if (ladder.fights.size() >= kMostFights)
        ladder.fights.erase(ladder.fights.begin());
    ladder.fights.push_back({player.role.name, opponent.name, hasWon, before, rank, player.now()});
    player.add("FM_LADDER_COUNT");
    const int best = player.number("FM_MAX_LADDER");
    if (best == 0 || rank < best)
        player.set("FM_MAX_LADDER", rank);

    const int factor = rewardFactor(player, kArenas, kInArenas);
    // With a factor of 2, a win brings dew:4@money:3000 and a defeat money:600. The same text ends
    // the answer below, closed by a zero byte.
    const std::string reward = hasWon ? formatText("dew:%d@money:%d", 2 * factor, 1500 * factor)
                                      : formatText("money:%d", 300 * factor);
    player.giveAll(reward, false);
    Cmd::tagLadderResult answer;
    answer.result = hasWon;
    answer.otherRank = other;
    answer.rankBefore = before;
    answer.rank = rank;
    player.send(RecordWriter(answer).addBytes(reward).add('\0'));
}

void sellFight(Player& player)
{
    const int bought = player.number("FM_PAY_COUNT");
    // A base price and a step for each one bought before: with 20 and 10, the third costs 20 + 2 *
    // 10 = 40. The limit is tested before take, which already takes the gold.
    const int price = player.ofVip("LADDERPRICE") + bought * player.ofVip("LADDERADDPRICE");
    if (bought >= player.ofVip("LADDERPAY") || !player.take("gold", price))
        return;
    player.set("FM_PAY_COUNT", bought + 1);
    player.add("FM_LADDER_PAY_COUNT");
}

}  // namespace

void addLadderAnswers(GameServer& server)
{
    server.on<Cmd::tagLadderRank>(sendRank);
    server.on<Cmd::tagLadderRanks>(sendRanks);
    server.on<Cmd::tagLadderFightRecord>(sendFights);
    server.on<Cmd::tagGetLadderList>(sendOpponents);
    server.on<Cmd::tagLadderReward>(payReward);
    server.on<Cmd::tagLadderFightRes>([](Player& player, Cmd::tagLadderFightRes report) {
        if (const Neighbour* opponent = player.realm.findNeighbour(report.roleId))
            judge(player, [&] { finish(player, opponent->role, report.result > 0); });
    });
    server.onCall("payladdercount", sellFight);
}

}  // namespace host
