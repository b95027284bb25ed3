// The leaderboards, with the player among the made-up ones, and what the lists bring him.
#include "host/server/rank_answers.h"

#include <algorithm>
#include <functional>
#include <span>
#include <tuple>
#include <vector>

#include "Classes/net/records/ranks.h"
#include "host/server/game_server.h"
#include "host/server/mail_answers.h"

namespace host {

namespace {

using Update = Cmd::tagLogicRankUpdate;
using Value = std::function<int(const Role&)>;

// Made-up players have so much as their levels took.
Value ownOrByLevel(const Player& player, const Value& own, int perLevel)
{
    // The function outlives this call, so it copies the id, `own` and the factor and keeps no hold
    // of the player. At 8 a level, a made-up player of level 30 has 240.
    return [=, id = player.role.id](const Role& role) {
        return role.id == id ? own(role) : role.level * perLevel;
    };
}

Value variable(const char* name)
{
    // Keeps the pointer and not the text, so the name must live as long as the function, as
    // literals and constants do.
    return [=](const Role& role) { return numberOf(role, name); };
}

void sendUpdate(Player& player, uint32_t list, const Value& value)
{
    const std::vector<Place> places = rankPlayers(player, value);
    std::vector<Update::Entry> entries;
    Update update{};
    for (const auto& [role, amount] : places) {
        Update::Entry& entry = entries.emplace_back();
        entry.rank = static_cast<uint32_t>(entries.size());
        entry.second = static_cast<uint32_t>(powerOf(*role));
        entry.value = static_cast<uint32_t>(amount);
        introduce(*role, entry);
        if (role->id == player.role.id)
            update.own = entry;
    }
    update.list = list;
    player.sendList(update, entries);
}

void sendArena(Player& player, uint32_t list)
{
    // Those who lead now weren't the first before.
    const std::vector<Place> places = rankPlayers(player, [&](const Role& role) {
        // The shift depends on the id alone, so asking again doesn't change it. In a list numbered
        // 1, id 3 gains 111 and id 10 gains 370 % 120 = 10; a list numbered 0 would rank by power
        // alone.
        return powerOf(role) / 60 + static_cast<int>(list * (role.id * 37 % 120));
    });
    Cmd::tag1v1Ranks ranks;
    ranks.list = list;
    std::vector<Cmd::tag1v1Ranks::Entry> entries;
    for (const auto& [role, score] : places) {
        Cmd::tag1v1Ranks::Entry& entry = entries.emplace_back();
        introduce(*role, entry);
        entry.score = score;
        entry.rank = static_cast<int32_t>(entries.size());
        if (role->id == player.role.id) {
            ranks.ownRank = entry.rank;
            ranks.ownScore = score;
        }
    }
    player.sendList(ranks, entries);
}

// Of the others, who has played longest has felled the most.
std::vector<Place> rankKillers(const Player& player)
{
    return rankPlayers(player, ownOrByLevel(player, variable(kScoreOfFelled), 8));
}

void sendKillers(Player& player)
{
    Cmd::tagThousandKillRanks ranks;
    std::vector<Cmd::tagThousandKillRanks::Entry> entries;
    for (const auto& [role, score] : rankKillers(player)) {
        introduce(*role, entries.emplace_back());
        entries.back().score = score;
        entries.back().tieBreak = role->id;
        // rankPlayers adds the player's own role object, so comparing addresses is enough here.
        if (role == &player.role) {
            ranks.firstFigure = player.number(kFelledToday);
            ranks.secondFigure = score;
        }
    }
    player.sendList(ranks, entries);
}

// A column of their table for each group of places, which end with these.
constexpr int kLastPlaces[] = {1, 2, 3, 10, 50, 100};
// Six groups of places but five columns: places 51 to 100 are paid only for the week.
constexpr const char *kOfNight[] = {"day1rw", "day2rw", "day3rw", "day4to10rw", "day11to50"},
                     *kOfWeek[] = {"fianl1rw",     "fianl2rw",    "fianl3rw",
                                   "fianl4to10rw", "fianl11to50", "fianl51to100rw"};

void payKiller(Player& player, const std::string& title, std::span<const char* const> columns)
{
    const int place = placeOf(rankKillers(player), player.role);
    // The first end that isn't below the place gives the group: place 7 stops at 10, index 3,
    // "day4to10rw". Place 60 gives 5, a column only the week has, and place 101 gives 6, for which
    // no letter is sent.
    const size_t group = std::ranges::lower_bound(kLastPlaces, place) - kLastPlaces;
    if (group < columns.size())
        sendMail(player, title, "千杀榜已经结算，你得了第" + std::to_string(place) + "名。",
                 player.realm.table("data/1000giri.csv").cell(1, columns[group]));
}

// Who has felled something that day is paid for his place at midnight, and again when the week ends.
void settleKillers(Player& player)
{
    const uint32_t now = player.now();
    // The night comes first: its place is ranked by kScoreOfFelled too, which the week's
    // settlement sets to 0. In the other order he would be ranked without points when both periods
    // end at once.
    settle(player, kFelledToday, midnightOf(now), [&] { payKiller(player, "千杀之夜", kOfNight); });
    settle(player, kScoreOfFelled, mondayOf(now), [&] { payKiller(player, "千杀总榜", kOfWeek); });
}

void sendLists(Player& player, Cmd::tagQuestLogicRank wish)
{
    const auto money = [](const Role& role) { return static_cast<int>(role.purse.money); };
    // Levels and powers are taken from each role as they are. The other lists use ownOrByLevel: a
    // made-up player of level 20 has 900000 money and 60 hours online.
    const std::pair<uint32_t, Value> lists[] = {
        {Update::kLevels, &Role::level},
        {Update::kMoney, ownOrByLevel(player, money, 45000)},
        {Update::kPowers, powerOf},
        {Update::kOnlineTimes, ownOrByLevel(player, variable("Rank_Online_Time"), 3 * 3600)},
        {Update::kTower, ownOrByLevel(player, variable("T_MAXFLOOR"), 1)}};
    // A wish that still has the default list number gets all the lists.
    for (const auto& [list, value] : lists)
        if (wish.list == list || wish.list == Cmd::tagQuestLogicRank{}.list)
            sendUpdate(player, list, value);
}

}  // namespace

// The places point to roles in the realm, so they must be used before its vectors change. Of the
// realm's own roles only the one who plays is ranked.
std::vector<Place> rankPlayers(const Player& player, const Value& value)
{
    std::vector<Place> places;
    const auto add = [&](const Role& role) { places.push_back({&role, value(role)}); };
    for (const Neighbour& neighbour : player.realm.neighbours)
        add(neighbour.role);
    std::ranges::for_each(player.realm.strangers, add);
    add(player.role);
    // The sort goes upwards, so the value is negated to bring the highest first. Of two with 50,
    // id 3 comes before id 7.
    std::ranges::sort(places, {},
                      [](const Place& place) { return std::tuple(-place.value, place.role->id); });
    return places;
}

int placeOf(const std::vector<Place>& places, const Role& role)
{
    // Finds the role by its address, not its id: a copy isn't found and gets the place after the
    // last.
    return static_cast<int>(std::ranges::find(places, &role, &Place::role) - places.begin()) + 1;
}

std::string rowOfPlace(const zConfigTable& prizes, int place, const char* first, const char* last)
{
    for (const zConfigTable::Row row : prizes.rows())
        if (prizes.cellToInt32(row.key(), first) <= place && place <= prizes.cellToInt32(row.key(), last))
            return row.key();
    return "";
}

void settle(Player& player, const char* points, uint32_t start, const std::function<void()>& pay)
{
    if (!beginsPeriod(player.role, points, start) || player.number(points) == 0)
        return;
    // Pays before the points are cleared, since `pay` may rank by them, as payKiller does at the
    // week's end.
    pay();
    player.set(points, 0);
}

void addRankAnswers(GameServer& server)
{
    server.on<Cmd::tagQuestLogicRank>(sendLists);
    server.on<Cmd::tag1v1Ranks>([](Player& player) {
        sendArena(player, Cmd::tag1v1Ranks::kNow);
        sendArena(player, Cmd::tag1v1Ranks::kBefore);
    });
    server.on<Cmd::tagThousandKillRanks>(sendKillers);
    // May run again and again: after a payment the points are 0, and settle pays nothing while
    // they are.
    server.every(1000, settleKillers);
}

}  // namespace host
