// The ranked arena: it finds opponents among the made-up players, and keeps the score.
#include <algorithm>
#include <memory>
#include <string>

#include "Classes/data/json.h"
#include "Classes/net/records/duels.h"
#include "Classes/net/records/ranks.h"
#include "Classes/net/records/requests.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/script_answers.h"

namespace host {

namespace {

constexpr int kSearchTime = 2, kBarred = 60, kWeek = 7 * 24 * 3600;  // seconds
constexpr int kHonour = 10, kMostHonour = 100;                       // of a win, and of a day
constexpr int kFarAhead = 7, kFarBehind = 2;                         // results
constexpr int kInArenas = 3;                                         // its row
constexpr const char* kReward = "gift_box:1@moonlight:5@dew:10";

struct Arena {
    int score = 310;
    int fights = 0;  // today
    int honour = 0;
    int searchesFor = 0;       // seconds that are left; 0 while nobody is sought
    size_t next = 0;           // of the neighbours
    uint32_t barredUntil = 0;  // he has given up a bout

    int barredFor(uint32_t now) const { return barredUntil > now ? static_cast<int>(barredUntil - now) : 0; }
};

struct Place {
    const Role* role;
    int score;
};

// The best first.
std::vector<Place> rank(Realm& realm, int ownScore)
{
    std::vector<Place> places;
    if (const Role* player = realm.player())
        places.push_back({player, ownScore});
    const auto add = [&](const Role& role) { places.push_back({&role, powerOf(role) / 60}); };
    for (const Neighbour& neighbour : realm.neighbours)
        add(neighbour.role);
    std::ranges::for_each(realm.strangers, add);
    std::ranges::stable_sort(places, std::greater(), &Place::score);
    return places;
}

std::string describeLobby(GameLink& link, Realm& realm, const Arena& arena)
{
    const std::vector<Place> places = rank(realm, arena.score);
    const auto own = std::ranges::find(places, realm.player(), &Place::role);
    Json lobby = Json::object({{"pktype", 1},
                               {"pkrank", own - places.begin() + 1},
                               {"pkscores", arena.score},
                               {"jiesuantime", kWeek - static_cast<int>(link.time().calendar() % kWeek)},
                               {"todayscoresnum", arena.fights},
                               {"todayhounornum", arena.honour},
                               {"todayhounormaxnum", kMostHonour},
                               {"starttime", 0},
                               {"escapewaittime", arena.barredFor(link.time().calendar())},
                               {"jiesuanreward", kReward}});
    constexpr const char* kBest[] = {"first", "second", "third"};
    for (size_t place = 0; place < std::size(kBest); ++place) {
        lobby.set((kBest[place] + std::string("scores")).c_str(), places[place].score);
        lobby.set((kBest[place] + std::string("one")).c_str(), describe(*places[place].role).dumpCompact());
    }
    return lobby.dumpCompact();
}

void search(GameLink& link, Realm& realm, Arena& arena)
{
    if (arena.searchesFor == 0 || --arena.searchesFor > 0)
        return;
    realm.visit.isOver = false;  // a new bout begins
    const Role& opponent = realm.neighbours[arena.next++ % realm.neighbours.size()].role;
    link.sendPacked(Cmd::tagArenaFighter{}, Json::array({describe(opponent).dumpCompact()}).dumpCompact());
}

void finish(GameLink& link, Realm& realm, Arena& arena, const Role& opponent, bool hasWon)
{
    arena.score = std::max(arena.score + (hasWon ? 12 : -8), 0);
    ++arena.fights;
    const int honour = hasWon ? std::min(kHonour, kMostHonour - arena.honour) : 0;
    arena.honour += honour;
    addToVariable(link, realm, "TOTALSCORES", honour);
    const int money = (hasWon ? 1500 : 300) * rewardFactor(link, kArenas, kInArenas);
    give(link, realm, "money", money, false);

    Cmd::tagArenaRecords records{};
    records.grade = 1 + arena.score / 120;
    records.points = arena.score % 120;
    link.send(records);
    callClient(
        link, "arena_fought",
        Json::object({{"winstate", hasWon ? kFarAhead : kFarBehind},
                      {"hisocc", opponent.occupation},
                      {"hislev", opponent.level},
                      {"hisname", opponent.name},
                      {"hispower", powerOf(opponent)},
                      {"hisviplev", 0},
                      {"rewards", Json::array({Json::object({{"origname", "money"}, {"number", money}})})}})
            .dumpCompact());
}

}  // namespace

void addArenaAnswers(GameServer& server, Realm& realm)
{
    const auto arena = std::make_shared<Arena>();
    server.setFunction("notify_requestonlinepkdata", [=, &realm](GameLink& link, const std::string&) {
        arena->searchesFor = 0;
        callClient(link, "arena_lobby", describeLobby(link, realm, *arena));
        return "";
    });
    server.setFunction("bout_given_up", [=](GameLink& link, const std::string&) {
        arena->barredUntil = link.time().calendar() + kBarred;
        return "";
    });
    server.setAnswer(Request::Extended, 319, [=](GameLink& link, const RecordReader& request) {
        using Search = Cmd::tagDuelSearch;
        const bool mayFight = arena->barredFor(link.time().calendar()) == 0;
        arena->searchesFor = mayFight && request.as<Search>().request == Search::kStart ? kSearchTime : 0;
    });
    server.setAnswer(Request::Game, 57, [=, &realm](GameLink& link, const RecordReader& request) {
        const auto report = request.as<Cmd::tagArenaFightRes>();
        if (const Neighbour* opponent = findNeighbour(realm, report.roleId))
            judge(link, realm, [&] { finish(link, realm, *arena, opponent->role, report.result > 0); });
    });
    server.every(1000, [=, &realm](GameLink& link) { search(link, realm, *arena); });
}

}  // namespace host
