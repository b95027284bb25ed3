// The battle of the unions, which is always on: whoever looks for an opponent finds one, and beats him.
#include <algorithm>
#include <string>
#include <vector>

#include "Classes/data/json.h"
#include "Classes/net/records/union_battle.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/script_answers.h"

namespace host {

namespace {

constexpr uint32_t kLasts = 3600, kWaits = 20;  // seconds
constexpr uint32_t kPointsOfWin = 30;
constexpr const char* kPoints = "UNION_BATTLE_POINTS";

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
    if (player.guild.id != 0)
        ranks.push_back({1, player.guild.name, 210 + static_cast<uint32_t>(numberOf(player, kPoints))});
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

// The best of the others leads.
void openBattle(GameLink& link, const Realm& realm, const Role& player)
{
    Json battle = Json::object({{"open", true}, {"seconds", kLasts}});
    const std::vector<Ranked> ranks = rankFighters(realm, player);
    const auto leader = std::ranges::find_if(ranks, [&](const Ranked& one) { return one.id != player.id; });
    for (const Neighbour& neighbour : realm.neighbours) {
        if (leader == ranks.end() || neighbour.role.id != leader->id)
            continue;
        battle.set("first", describe(neighbour.role).dumpCompact());
        battle.set("points", leader->points);
        battle.set("union", neighbour.role.guild.id != 0 ? neighbour.role.guild.name : "追月楼");
    }
    callClient(link, "union_battle", battle.dumpCompact());
    sendFighters(link, realm, player);
    sendUnions(link, player);
}

void match(GameLink& link, Realm& realm, const Role& player)
{
    using Report = Cmd::tagUnionFightReport;
    Cmd::tagMsgUnionFightRankFighter answer{};
    answer.op = answer.kAccepted;
    answer.value = kWaits;
    link.send(answer);
    addToVariable(link, realm, kPoints, static_cast<int>(kPointsOfWin));
    const std::string fighter = "#10E600" + player.name + "#FFFFFF";
    report(link, Report::kOwn, fighter + " 击败了 秦无衣，得 " + std::to_string(kPointsOfWin) + " 分");
    report(link, Report::kOfAll, "#F3CE9F楚云深#FFFFFF 击败了 林疏影，得 30 分");
    report(link, Report::kValue, "", 1);
    report(link, Report::kRanks, "");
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
        if (const Role* player = realm.player())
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
    answer(473, [&realm](GameLink& link, const Role& player, const RecordReader& request) {
        using Match = Cmd::tagMsgUnionFightRankFighter;
        if (request.as<Match>().op == Match::kStart)
            match(link, realm, player);
    });
}

}  // namespace host
