// The leaderboards, with the player among the made-up ones, and what the lists bring him.
#include <algorithm>
#include <functional>
#include <span>
#include <tuple>
#include <vector>

#include "Classes/net/records/ranks.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"

namespace host {

namespace {

using Update = Cmd::tagLogicRankUpdate;
using Value = std::function<int(const Role&)>;

// Made-up players have so much as their levels took.
Value ownOrByLevel(const Realm& realm, const Value& own, int perLevel)
{
    return [=, &realm](const Role& role) {
        return role.id == realm.playerId ? own(role) : role.level * perLevel;
    };
}

Value variable(const char* name)
{
    return [=](const Role& role) { return numberOf(role, name); };
}

void sendUpdate(GameLink& link, const Realm& realm, uint32_t list, const Value& value)
{
    const std::vector<Place> places = rankPlayers(realm, value);
    std::vector<Update::Entry> entries;
    Update update{};
    for (const auto& [role, amount] : places) {
        Update::Entry& entry = entries.emplace_back();
        entry.rank = static_cast<uint32_t>(entries.size());
        entry.level = static_cast<uint32_t>(role->level);
        entry.second = static_cast<uint32_t>(powerOf(*role));
        entry.value = static_cast<uint32_t>(amount);
        Cmd::setText(entry.name, role->name);
        entry.occupation = static_cast<uint32_t>(role->occupation);
        entry.playerId = role->id;
        entry.occupationLevel = static_cast<uint32_t>(role->occupationLevel);
        if (role->id == realm.playerId)
            update.own = entry;
    }
    update.list = list;
    link.sendList(update, entries);
}

template <class Entry>
Entry& addEntry(std::vector<Entry>& entries, const Role& role, int score)
{
    Entry& entry = entries.emplace_back();
    Cmd::setText(entry.name, role.name);
    entry.playerId = role.id;
    entry.level = role.level;
    entry.occupation = role.occupation;
    entry.occupationLevel = role.occupationLevel;
    entry.score = score;
    return entry;
}

void sendArena(GameLink& link, const Realm& realm, uint32_t list)
{
    // Those who lead now weren't the first before.
    const std::vector<Place> places = rankPlayers(realm, [&](const Role& role) {
        return powerOf(role) / 60 + static_cast<int>(list * (role.id * 37 % 120));
    });
    Cmd::tag1v1Ranks ranks;
    ranks.list = list;
    std::vector<Cmd::tag1v1Ranks::Entry> entries;
    for (const auto& [role, score] : places) {
        Cmd::tag1v1Ranks::Entry& entry = addEntry(entries, *role, score);
        entry.power = powerOf(*role);
        entry.rank = static_cast<int32_t>(entries.size());
        if (role->id == realm.playerId) {
            ranks.ownRank = entry.rank;
            ranks.ownScore = score;
        }
    }
    link.sendList(ranks, entries);
}

// Of the others, who has played longest has felled the most.
std::vector<Place> rankKillers(const Realm& realm)
{
    return rankPlayers(realm, ownOrByLevel(realm, variable(kScoreOfFelled), 8));
}

void sendKillers(GameLink& link, const Realm& realm)
{
    Cmd::tagThousandKillRanks ranks;
    std::vector<Cmd::tagThousandKillRanks::Entry> entries;
    for (const auto& [role, score] : rankKillers(realm)) {
        addEntry(entries, *role, score).tieBreak = role->id;
        if (role->id == realm.playerId) {
            ranks.firstFigure = numberOf(*role, kFelledToday);
            ranks.secondFigure = score;
        }
    }
    link.sendList(ranks, entries);
}

// A column of their table for each group of places, which end with these.
constexpr int kLastPlaces[] = {1, 2, 3, 10, 50, 100};
constexpr const char *kOfNight[] = {"day1rw", "day2rw", "day3rw", "day4to10rw", "day11to50"},
                     *kOfWeek[] = {"fianl1rw",     "fianl2rw",    "fianl3rw",
                                   "fianl4to10rw", "fianl11to50", "fianl51to100rw"};

void payKiller(GameLink& link, const Realm& realm, Role& player, const std::string& title,
               std::span<const char* const> columns)
{
    const int place = placeOf(rankKillers(realm), player);
    const size_t group = std::ranges::lower_bound(kLastPlaces, place) - kLastPlaces;
    if (group < columns.size())
        sendMail(link, player, title, "千杀榜已经结算，你得了第" + std::to_string(place) + "名。",
                 zConfigTable(readTable("data/1000giri.csv")).cell(1, columns[group]));
}

// Who has felled something that day is paid for his place at midnight, and again when the week ends.
void settleKillers(GameLink& link, Realm& realm)
{
    const uint32_t now = link.time().calendar();
    settle(link, realm, kFelledToday, midnightOf(now),
           [&](Role& player) { payKiller(link, realm, player, "千杀之夜", kOfNight); });
    settle(link, realm, kScoreOfFelled, mondayOf(now),
           [&](Role& player) { payKiller(link, realm, player, "千杀总榜", kOfWeek); });
}

}  // namespace

std::vector<Place> rankPlayers(const Realm& realm, const Value& value)
{
    std::vector<Place> places;
    const auto add = [&](const Role& role) { places.push_back({&role, value(role)}); };
    for (const Neighbour& neighbour : realm.neighbours)
        add(neighbour.role);
    std::ranges::for_each(realm.strangers, add);
    for (const Role& role : realm.roles)
        if (role.id == realm.playerId)
            add(role);
    std::ranges::sort(places, {},
                      [](const Place& place) { return std::tuple(-place.value, place.role->id); });
    return places;
}

int placeOf(const std::vector<Place>& places, const Role& role)
{
    return static_cast<int>(std::ranges::find(places, &role, &Place::role) - places.begin()) + 1;
}

std::string rowOfPlace(const zConfigTable& prizes, int place, const char* first, const char* last)
{
    for (const zConfigTable::Row row : prizes.rows())
        if (prizes.cellToInt32(row.key(), first) <= place && place <= prizes.cellToInt32(row.key(), last))
            return row.key();
    return "";
}

void settle(GameLink& link, Realm& realm, const char* points, uint32_t start,
            const std::function<void(Role&)>& pay)
{
    Role* player = realm.player();
    if (!player || !beginsPeriod(*player, points, start) || numberOf(*player, points) == 0)
        return;
    pay(*player);
    setVariable(link, realm, points, 0);
}

void addRankAnswers(GameServer& server, Realm& realm)
{
    server.setAnswer(Request::Game, 59, [&](GameLink& link, const RecordReader& request) {
        const uint32_t wanted = request.as<Cmd::tagQuestLogicRank>().list;
        const std::pair<uint32_t, Value> lists[] = {
            {Update::kLevels, &Role::level},
            {Update::kMoney,
             ownOrByLevel(
                 realm, [](const Role& role) { return static_cast<int>(role.purse.money); }, 45000)},
            {Update::kPowers, powerOf},
            {Update::kOnlineTimes, ownOrByLevel(realm, variable("Rank_Online_Time"), 3 * 3600)},
            {Update::kTower, ownOrByLevel(realm, variable("T_MAXFLOOR"), 1)}};
        for (const auto& [list, value] : lists)
            if (wanted == list || wanted == Cmd::tagQuestLogicRank{}.list)
                sendUpdate(link, realm, list, value);
    });
    server.setAnswer(Request::Extended, 318, [&](GameLink& link, const RecordReader&) {
        sendArena(link, realm, Cmd::tag1v1Ranks::kNow);
        sendArena(link, realm, Cmd::tag1v1Ranks::kBefore);
    });
    server.setAnswer(Request::Extended, 431,
                     [&](GameLink& link, const RecordReader&) { sendKillers(link, realm); });
    server.every(1000, [&](GameLink& link) { settleKillers(link, realm); });
}

}  // namespace host
