// The battle of the unions, which is always on. Whoever looks for an opponent soon meets one.
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "Classes/data/config_db.h"
#include "Classes/data/json.h"
#include "Classes/net/records/union_battle.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/script_answers.h"

namespace host {

namespace {

constexpr int kScene = 1136;
constexpr uint32_t kLasts = 3600, kWaits = 10;  // seconds
constexpr uint32_t kPointsOfWin = 30;
constexpr int kWinsInARow = 10;  // bring a gift
constexpr const char* kGift = "gift_box:2@moonlight:5@money:20000";
constexpr const char* kPoints = "UNION_BATTLE_POINTS";
constexpr const char* kWins = "UNION_BATTLE_WINS";  // since he lost
constexpr int kWonForUnion = 62518;

struct Match {
    uint32_t startsIn = 0;  // seconds; 0 while nobody is looked for
    int visit = 0;          // the scene in which it has begun
    size_t fights = 0;
    std::string opponent = {};
};

struct Ranked {
    uint32_t id;
    std::string name;
    uint32_t points;
};

std::vector<Ranked> rankFighters(const Realm& realm, const Role& player)
{
    std::vector<Ranked> ranks = {{player.id, player.name, static_cast<uint32_t>(numberOf(player, kPoints))}};
    for (size_t i = 0; i < std::min<size_t>(realm.neighbours.size(), 8); ++i) {
        const Role& role = realm.neighbours[i].role;
        ranks.push_back({role.id, role.name, 15 + 10 * static_cast<uint32_t>(i)});
    }
    std::ranges::stable_sort(ranks, std::ranges::greater{}, &Ranked::points);
    return ranks;
}

std::vector<Ranked> rankUnions(const Role& player)
{
    std::vector<Ranked> ranks = {
        {0, "追月楼", 260}, {0, "听雨轩", 225}, {0, "白鹿书院", 140}, {0, "青竹会", 90}};
    // In one that he has just founded nobody else has fought.
    const uint32_t byOthers = player.guild.id == 1 ? 210 : 0;
    if (player.guild.id != 0)
        ranks.push_back({1, player.guild.name, byOthers + static_cast<uint32_t>(numberOf(player, kPoints))});
    std::ranges::stable_sort(ranks, std::ranges::greater{}, &Ranked::points);
    return ranks;
}

template <class Ranks, class Entry>
void sendRanks(GameLink& link, const std::vector<Ranked>& ranks, uint32_t ownId)
{
    Ranks head{};
    std::vector<Entry> entries;
    for (const Ranked& ranked : ranks) {
        Entry& entry = entries.emplace_back();
        Cmd::setText(entry.name, ranked.name);
        entry.points = ranked.points;
        entry.rank = static_cast<uint32_t>(entries.size());
        if constexpr (requires { entry.id; })
            entry.id = ranked.id;
        if (ranked.id == ownId) {
            head.ownRank = entry.rank;
            head.ownPoints = ranked.points;
        }
    }
    link.sendList(head, entries);
}

void sendFighters(GameLink& link, const Realm& realm, const Role& player)
{
    using Ranks = Cmd::tagUnionFighterRanks;
    sendRanks<Ranks, Ranks::Fighter>(link, rankFighters(realm, player), player.id);
}

void sendUnions(GameLink& link, const Role& player)
{
    using Ranks = Cmd::tagUnionRanks;
    sendRanks<Ranks, Ranks::Union>(link, rankUnions(player), 1);
}

void report(GameLink& link, uint32_t kind, std::string_view text, uint32_t value = 0)
{
    Cmd::tagUnionFightReport record{};
    record.kind = kind;
    record.value = value;
    link.send(RecordWriter(record).addBytes(text).add('\0'));
}

int placeOf(const std::vector<Ranked>& ranks, uint32_t id)
{
    return static_cast<int>(std::ranges::find(ranks, id, &Ranked::id) - ranks.begin()) + 1;
}

void payForUnion(GameLink& link, Realm& realm, Role& player, const zConfigTable& rewards)
{
    const int place = placeOf(rankUnions(player), 1);
    const std::string row = rowOfPlace(rewards, place, "USTART", "UEND");
    const uint32_t funds = rewards.cellToUInt32(row, "UNIONCAPITAL");
    addToFunds(link, realm, funds);
    sendMail(link, player, "争锋帮会奖励",
             "帮会争锋已见分晓，本帮得了第" + std::to_string(place) + "名，得到" + std::to_string(funds) +
                 "资金。",
             rewards.cell(row, "SHOPREWARDS") + std::string("@") + rewards.cell(row, "UNIONREWARDS"));
}

void pay(GameLink& link, Realm& realm, Role& player)
{
    const zConfigTable rewards(readTable("data/unionfightrankrewards.csv"));
    const int place = placeOf(rankFighters(realm, player), player.id);
    sendMail(link, player, "争锋个人奖励", "帮会争锋已见分晓，你得了第" + std::to_string(place) + "名。",
             rewards.cell(rowOfPlace(rewards, place, "START", "END"), "REWARDS"));
    if (player.guild.id != 0)
        payForUnion(link, realm, player, rewards);
}

// Each hour a battle ends, and the next one begins.
void settleBattle(GameLink& link, Realm& realm)
{
    const uint32_t now = link.time().calendar();
    settle(link, realm, kPoints, now - now % kLasts, [&](Role& player) { pay(link, realm, player); });
}

void tellWhoLeads(GameLink& link, const Realm& realm, const Role& player)
{
    const Ranked leader = rankFighters(realm, player).front();
    const Neighbour* other = findNeighbour(realm, leader.id);
    const Role& first = other ? other->role : player;
    callClient(link, "union_battle_led",
               Json::object({{"first", describe(first).dumpCompact()},
                             {"points", leader.points},
                             {"union", first.guild.id != 0 ? first.guild.name : "追月楼"}})
                   .dumpCompact());
}

void openBattle(GameLink& link, Realm& realm, Role& player)
{
    settleBattle(link, realm);
    report(link, Cmd::tagUnionFightReport::kValue, "", static_cast<uint32_t>(numberOf(player, kWins)));
    const uint32_t left = kLasts - link.time().calendar() % kLasts;
    tellWhoLeads(link, realm, player);
    callClient(link, "union_battle", Json::object({{"open", true}, {"seconds", left}}).dumpCompact());
    sendFighters(link, realm, player);
    sendUnions(link, player);
}

void look(GameLink& link, Match& match)
{
    match.startsIn = kWaits;
    Cmd::tagMsgUnionFightRankFighter answer{};
    answer.op = answer.kAccepted;
    answer.value = kWaits;
    link.send(answer);
}

// One of another union comes, each time the next one.
void begin(GameLink& link, const Realm& realm, const Role& player, Match& match)
{
    std::vector<const Neighbour*> others;
    for (const Neighbour& neighbour : realm.neighbours)
        if (player.guild.id == 0 || neighbour.role.guild.id != player.guild.id)
            others.push_back(&neighbour);
    Neighbour opponent = *others[match.fights++ % others.size()];
    match.visit = realm.visit.objectId;
    match.opponent = opponent.role.name;
    opponent.x = 12;
    opponent.y = -2.5f;
    showNeighbour(link, opponent, realm.visit);
}

void tick(GameLink& link, Realm& realm, Match& match)
{
    settleBattle(link, realm);
    if (match.startsIn > 0 && --match.startsIn == 0)
        sendToScene(link, kScene);
    const Role* player = realm.player();
    if (player && realm.visit.scene == kScene && realm.visit.isLoaded && match.visit != realm.visit.objectId)
        begin(link, realm, *player, match);
}

void finish(GameLink& link, Realm& realm, const Match& match, bool hasWon)
{
    using Report = Cmd::tagUnionFightReport;
    Role& player = *realm.player();
    const int wins = hasWon ? numberOf(player, kWins) + 1 : 0;
    setVariable(link, realm, kWins, wins);
    report(link, Report::kValue, "", static_cast<uint32_t>(wins));
    const std::string fighter = "#10E600" + player.name + "#FFFFFF";
    if (!hasWon) {
        report(link, Report::kOwn, fighter + " 败给了 " + match.opponent);
        return loseTrial(link);
    }
    if (wins % kWinsInARow == 0)
        sendMail(link, player, "连胜厚礼", "帮会争锋里连胜" + std::to_string(wins) + "场，特备厚礼相贺。",
                 kGift);
    addToVariable(link, realm, kPoints, static_cast<int>(kPointsOfWin));
    report(link, Report::kOwn,
           fighter + " 击败了 " + match.opponent + "，得 " + std::to_string(kPointsOfWin) + " 分");
    std::vector<Ranked> others = rankFighters(realm, player);
    std::erase_if(others, [&](const Ranked& ranked) { return ranked.id == player.id; });
    report(link, Report::kOfAll,
           "#F3CE9F" + others.front().name + "#FFFFFF 击败了 " + others.back().name + "，得 " +
               std::to_string(kPointsOfWin) + " 分");
    report(link, Report::kRanks, "");
    tellWhoLeads(link, realm, player);
    winTrial(link, realm, {.text = kWonForUnion, .exp = 1000, .money = 1000});
}

}  // namespace

void addUnionBattleAnswers(GameServer& server, Realm& realm)
{
    server.setFunction("getunionbattleisopen", [](GameLink& link, const std::string&) {
        callClient(link, "union_activities",
                   Json::object({{"open", true}, {"union", "追月楼"}, {"fighter", "楚云深"}}).dumpCompact());
        return "";
    });
    server.setFunction("getunionbattledata", [&realm](GameLink& link, const std::string&) {
        if (Role* player = realm.player())
            openBattle(link, realm, *player);
        return "";
    });
    const auto answer = [&](int number, auto act) {
        server.setAnswer(Request::Extended, number, [=, &realm](GameLink& link, const RecordReader& request) {
            if (const Role* player = realm.player())
                act(link, *player, request);
        });
    };
    answer(472, [&realm](GameLink& link, const Role& player, const RecordReader&) {
        sendFighters(link, realm, player);
    });
    answer(474, [](GameLink& link, const Role& player, const RecordReader&) { sendUnions(link, player); });
    const auto match = std::make_shared<Match>();
    answer(473, [match](GameLink& link, const Role&, const RecordReader& request) {
        using Request = Cmd::tagMsgUnionFightRankFighter;
        if (request.as<Request>().op == Request::kStart)
            look(link, *match);
        else
            match->startsIn = 0;
    });
    server.setFunction("union_fight_over", [match, &realm](GameLink& link, const std::string& text) {
        const bool hasWon = Json::parse(text).at(0).number() > 0;
        if (realm.visit.scene == kScene)
            judge(link, realm, [&] { finish(link, realm, *match, hasWon); });
        return "";
    });
    server.every(1000, [match, &realm](GameLink& link) { tick(link, realm, *match); });
}

}  // namespace host
