// The battle of the unions, which is always on. Whoever looks for an opponent soon meets one.
#include <algorithm>
#include <string>
#include <vector>

#include "Classes/net/records/union_battle.h"
#include "host/server/fight_answers.h"
#include "host/server/game_server.h"
#include "host/server/mail_answers.h"
#include "host/server/rank_answers.h"
#include "host/server/scene_answers.h"
#include "host/server/trial_answers.h"
#include "host/server/union_answers.h"

namespace host {

namespace {

// tick counts kWaits down by one a second, while kLasts divides the clock itself into battles, so
// that no start time has to be stored.
constexpr uint32_t kLasts = 3600, kWaits = 10;  // seconds
constexpr uint32_t kPointsOfWin = 30;
constexpr int kWinsInARow = 10;  // bring a gift
constexpr const char* kGift = "gift_box:2@moonlight:5@money:20000";
constexpr const char* kPoints = "UNION_BATTLE_POINTS";
constexpr const char* kWins = "UNION_BATTLE_WINS";  // since he lost
constexpr int kWonForUnion = 62518;

// What tick, look, begin and finish share about one player, reached through player.stay<Match>().
struct Match {
    uint32_t startsIn = 0;  // seconds; 0 while nobody is looked for
    // begin sets this to the objectId of the visit, and tick compares the two, so one visit brings
    // one opponent and not a new one each second.
    int visit = 0;          // the scene in which it has begun
    size_t fights = 0;
    // Kept from begin to finish, which needs the name for its reports when the fight is over.
    std::string opponent = {};
};

struct Ranked {
    uint32_t id;
    std::string name;
    uint32_t points;
};

// The neighbours' points are fixed by their position: 15 for the first, 25 for the second, up to
// 85 for the eighth. With 30 points and eight neighbours the player passes two of them and comes
// seventh.
std::vector<Ranked> rankFighters(const Player& player)
{
    std::vector<Ranked> ranks = {
        {player.role.id, player.role.name, static_cast<uint32_t>(player.number(kPoints))}};
    for (size_t i = 0; i < std::min<size_t>(player.realm.neighbours.size(), 8); ++i) {
        const Role& role = player.realm.neighbours[i].role;
        ranks.push_back({role.id, role.name, 15 + 10 * static_cast<uint32_t>(i)});
    }
    // The sort is stable and the player was put in first, so he stands before a neighbour with
    // equal points.
    std::ranges::stable_sort(ranks, std::ranges::greater{}, &Ranked::points);
    return ranks;
}

// The other unions have fixed points and the id 0; the player's own goes in as 1, whatever its
// guild id, and callers look it up by that. With 30 points of his it has 210 + 30 = 240 and comes
// second, or 30 and fifth if its guild id is 1.
std::vector<Ranked> rankUnions(const Role& player)
{
    std::vector<Ranked> ranks = {
        {0, "追月楼", 260}, {0, "听雨轩", 225}, {0, "白鹿书院", 140}, {0, "青竹会", 90}};
    // In one that he has just founded nobody else has fought.
    const uint32_t byOthers = player.guild.id == 1 ? 210 : 0;
    if (player.guild.id != 0)
        ranks.push_back({1, player.guild.name, byOthers + static_cast<uint32_t>(numberOf(player, kPoints))});
    // His union was added last, so with equal points the stable sort leaves it behind the other:
    // 90 points put it fifth, after the one that has 90 too.
    std::ranges::stable_sort(ranks, std::ranges::greater{}, &Ranked::points);
    return ranks;
}

// Turns a sorted list into records and fills the head from the row whose id is ownId. If no row
// has it, as with a player without a union, the head's own rank and points stay as they were
// initialised.
template <class Ranks, class Entry>
void sendRanks(Player& player, const std::vector<Ranked>& ranks, uint32_t ownId)
{
    Ranks head{};
    std::vector<Entry> entries;
    for (const Ranked& ranked : ranks) {
        Entry& entry = entries.emplace_back();
        Cmd::setText(entry.name, ranked.name);
        entry.points = ranked.points;
        // The entry is already in the vector, so its size is the rank, counted from 1.
        entry.rank = static_cast<uint32_t>(entries.size());
        // Decided for each Entry type at compile time; one without an id field gets none.
        if constexpr (requires { entry.id; })
            entry.id = ranked.id;
        if (ranked.id == ownId) {
            head.ownRank = entry.rank;
            head.ownPoints = ranked.points;
        }
    }
    player.sendList(head, entries);
}

void sendFighters(Player& player)
{
    using Ranks = Cmd::tagUnionFighterRanks;
    sendRanks<Ranks, Ranks::Fighter>(player, rankFighters(player), player.role.id);
}

void sendUnions(Player& player)
{
    using Ranks = Cmd::tagUnionRanks;
    sendRanks<Ranks, Ranks::Union>(player, rankUnions(player.role), 1);
}

// The text follows the record as bytes with a closing zero, which is sent even when the text is
// empty. The value matters to the callers that report the row of wins.
void report(Player& player, uint32_t kind, std::string_view text, uint32_t value = 0)
{
    Cmd::tagUnionFightReport record{};
    record.kind = kind;
    record.value = value;
    player.send(RecordWriter(record).addBytes(text).add('\0'));
}

// Places count from 1. An id that isn't in the list gives one more than its size, so callers must
// make sure that it is there.
int placeOf(const std::vector<Ranked>& ranks, uint32_t id)
{
    return static_cast<int>(std::ranges::find(ranks, id, &Ranked::id) - ranks.begin()) + 1;
}

// Needs a player with a union, since otherwise id 1 is missing from the ranks. The funds go to the
// union itself; the goods from two columns go to the player in one letter, joined with "@" as in
// kGift.
void payForUnion(Player& player, const zConfigTable& rewards)
{
    const int place = placeOf(rankUnions(player.role), 1);
    const std::string row = rowOfPlace(rewards, place, "USTART", "UEND");
    const uint32_t funds = rewards.cellToUInt32(row, "UNIONCAPITAL");
    addToFunds(player, funds);
    sendMail(player, "争锋帮会奖励",
             "帮会争锋已见分晓，本帮得了第" + std::to_string(place) + "名，得到" + std::to_string(funds) +
                 "资金。",
             rewards.cell(row, "SHOPREWARDS") + std::string("@") + rewards.cell(row, "UNIONREWARDS"));
}

// The callback of settleBattle. The places come from the points as they stand at this moment, so
// it has to run while those of the ended battle still count.
void pay(Player& player)
{
    const zConfigTable& rewards = player.realm.table("data/unionfightrankrewards.csv");
    const int place = placeOf(rankFighters(player), player.role.id);
    sendMail(player, "争锋个人奖励", "帮会争锋已见分晓，你得了第" + std::to_string(place) + "名。",
             rewards.cell(rowOfPlace(rewards, place, "START", "END"), "REWARDS"));
    // Without a union he would be given place 5, one behind the four fixed ones, and be paid for
    // it.
    if (player.role.guild.id != 0)
        payForUnion(player, rewards);
}

// Each hour a battle ends, and the next one begins.
void settleBattle(Player& player)
{
    const uint32_t now = player.now();
    // The start of the running battle: at 7300 seconds it is 7300 - 100 = 7200, and the whole hour
    // gives the same number.
    settle(player, kPoints, now - now % kLasts, [&] { pay(player); });
}

void tellWhoLeads(Player& player)
{
    // front() is valid because the player himself is in the list. If no neighbour has the leader's
    // id, the leader is the player.
    const Ranked leader = rankFighters(player).front();
    const Neighbour* other = player.realm.findNeighbour(leader.id);
    const Role& first = other ? other->role : player.role;
    player.call("union_battle_led",
                Json::object({{"first", describe(first).dumpCompact()},
                              {"points", leader.points},
                              {"union", first.guild.id != 0 ? first.guild.name : "追月楼"}}));
}

void openBattle(Player& player)
{
    // Comes first, so that the wins, leader and ranks sent below belong to the battle that now
    // runs.
    settleBattle(player);
    report(player, Cmd::tagUnionFightReport::kValue, "", static_cast<uint32_t>(player.number(kWins)));
    // From 3600 on the full hour down to 1; at 7300 seconds it is 3600 - 100 = 3500.
    const uint32_t left = kLasts - player.now() % kLasts;
    tellWhoLeads(player);
    player.call("union_battle", Json::object({{"open", true}, {"seconds", left}}));
    sendFighters(player);
    sendUnions(player);
}

// A start sets the countdown, or sets it anew if it was running. Another op cancels it and gets no
// answer.
void look(Player& player, Cmd::tagMsgUnionFightRankFighter request)
{
    const bool looks = request.op == request.kStart;
    player.stay<Match>().startsIn = looks ? kWaits : 0;
    if (!looks)
        return;
    Cmd::tagMsgUnionFightRankFighter answer{};
    answer.op = answer.kAccepted;
    answer.value = kWaits;
    player.send(answer);
}

// One of another union comes, each time the next one.
void begin(Player& player, Match& match)
{
    std::vector<const Neighbour*> others;
    for (const Neighbour& neighbour : player.realm.neighbours)
        if (player.role.guild.id == 0 || neighbour.role.guild.id != player.role.guild.id)
            others.push_back(&neighbour);
    // Takes the others in turn: with three of them the fights 0, 1, 2, 3 bring numbers 0, 1, 2, 0.
    // It is a copy, so the place set below doesn't move the realm's neighbour.
    Neighbour opponent = *others[match.fights++ % others.size()];
    match.visit = player.visit.objectId;
    match.opponent = opponent.role.name;
    opponent.x = 12;
    opponent.y = -2.5f;
    showNeighbour(player, opponent);
}

// Runs once a second and joins the steps: it ends a battle whose hour is over, sends the player to
// the scene when the countdown is through, and brings the opponent once the scene is loaded.
void tick(Player& player)
{
    Match& match = player.stay<Match>();
    settleBattle(player);
    // The first test keeps an idle 0 from being counted below zero. Set to 10 by look, it moves
    // the player on the tenth tick.
    if (match.startsIn > 0 && --match.startsIn == 0)
        player.goTo(kUnionBattleScene);
    if (player.visit.scene == kUnionBattleScene && player.visit.isLoaded &&
        match.visit != player.visit.objectId)
        begin(player, match);
}

void finish(Player& player, bool hasWon)
{
    const std::string& opponent = player.stay<Match>().opponent;
    using Report = Cmd::tagUnionFightReport;
    // Wins in a row: a defeat writes 0, though the points of the battle stay.
    const int wins = hasWon ? player.number(kWins) + 1 : 0;
    player.set(kWins, wins);
    report(player, Report::kValue, "", static_cast<uint32_t>(wins));
    const std::string fighter = "#10E600" + player.role.name + "#FFFFFF";
    if (!hasWon) {
        report(player, Report::kOwn, fighter + " 败给了 " + opponent);
        return loseTrial(player);
    }
    // wins is at least 1 here, so the gift comes at 10, 20, 30 and so on.
    if (wins % kWinsInARow == 0)
        sendMail(player, "连胜厚礼", "帮会争锋里连胜" + std::to_string(wins) + "场，特备厚礼相贺。", kGift);
    // Has to come before the ranks are worked out below, or the leader told would be the one from
    // before this win.
    player.add(kPoints, static_cast<int>(kPointsOfWin));
    report(player, Report::kOwn,
           fighter + " 击败了 " + opponent + "，得 " + std::to_string(kPointsOfWin) + " 分");
    // The news about others is made up from the ranks without the player: the highest neighbour
    // has beaten the lowest.
    std::vector<Ranked> others = rankFighters(player);
    std::erase_if(others, [&](const Ranked& ranked) { return ranked.id == player.role.id; });
    report(player, Report::kOfAll,
           "#F3CE9F" + others.front().name + "#FFFFFF 击败了 " + others.back().name + "，得 " +
               std::to_string(kPointsOfWin) + " 分");
    report(player, Report::kRanks, "");
    tellWhoLeads(player);
    winTrial(player, {.text = kWonForUnion, .exp = 1000, .money = 1000});
}

}  // namespace

// Connects the client's calls and records with the functions above and starts the tick that the
// countdown depends on.
void addUnionBattleAnswers(GameServer& server)
{
    server.onCall("getunionbattleisopen", [](Player& player) {
        player.call("union_activities",
                    Json::object({{"open", true}, {"union", "追月楼"}, {"fighter", "楚云深"}}));
    });
    server.onCall("getunionbattledata", openBattle);
    server.on<Cmd::tagUnionFighterRanks>(sendFighters);
    server.on<Cmd::tagUnionRanks>(sendUnions);
    server.on<Cmd::tagMsgUnionFightRankFighter>(look);
    server.onCall("union_fight_over", [](Player& player, int result) {
        // A result that arrives in another scene is ignored. Above 0 it is a win, anything else a
        // defeat.
        if (player.visit.scene == kUnionBattleScene)
            judge(player, [&] { finish(player, result > 0); });
    });
    server.every(1000, tick);
}

}  // namespace host
