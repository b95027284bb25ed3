// The leaderboards: the account's roles among the made-up players.
#include <algorithm>
#include <functional>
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

struct Place {
    const Role* role;
    int value;
};

std::vector<Place> rank(const Realm& realm, const Value& value)
{
    std::vector<Place> places;
    const auto add = [&](const Role& role) { places.push_back({&role, value(role)}); };
    for (const Neighbour& neighbour : realm.neighbours)
        add(neighbour.role);
    std::ranges::for_each(realm.strangers, add);
    for (const Role& role : realm.roles)
        if (role.id == realm.playerId)
            add(role);
    std::ranges::stable_sort(places, std::greater(), &Place::value);
    return places;
}

void sendUpdate(GameLink& link, const Realm& realm, uint32_t list, const Value& value)
{
    const std::vector<Place> places = rank(realm, value);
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
    const std::vector<Place> places = rank(realm, [&](const Role& role) {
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
void sendKillers(GameLink& link, const Realm& realm)
{
    const std::vector<Place> places = rank(realm, ownOrByLevel(realm, variable(kScoreOfFelled), 8));
    Cmd::tagThousandKillRanks ranks;
    std::vector<Cmd::tagThousandKillRanks::Entry> entries;
    for (const auto& [role, score] : places) {
        addEntry(entries, *role, score).tieBreak = role->id;
        if (role->id == realm.playerId) {
            ranks.firstFigure = numberOf(*role, kFelledToday);
            ranks.secondFigure = score;
        }
    }
    link.sendList(ranks, entries);
}

}  // namespace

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
}

}  // namespace host
