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

constexpr int kSearchTime = 2, kBarred = 60;    // seconds
constexpr int kHonour = 10, kMostHonour = 100;  // of a win, and of a day
constexpr int kFarAhead = 7, kFarBehind = 2;    // results
constexpr int kInArenas = 3;                    // its row
// Variables.
constexpr const char *kFightsOfWeek = "ARENA_FIGHTS_OF_WEEK", *kFightsToday = "ARENA_FIGHTS_TODAY",
                     *kHonourToday = "ARENA_HONOUR_TODAY";

struct Arena {
    int searchesFor = 0;       // seconds that are left; 0 while nobody is sought
    size_t next = 0;           // of the neighbours
    uint32_t barredUntil = 0;  // he has given up a bout

    int barredFor(uint32_t now) const { return barredUntil > now ? static_cast<int>(barredUntil - now) : 0; }
};

std::vector<Place> rankFighters(const Realm& realm)
{
    return rankPlayers(realm, [&](const Role& role) {
        return role.id == realm.playerId ? numberOf(role, kArenaScore) : powerOf(role) / 60;
    });
}

// Of a week, by the groups of places in which the rewards' page tells it.
std::string rewardOf(int place)
{
    constexpr int kLastPlaces[] = {1, 3, 10, 20, 50, 100};
    const auto group = std::ranges::lower_bound(kLastPlaces, place) - kLastPlaces;
    return zConfigTable(readTable("data/thearenaweekrewar.csv")).cell(group + 1, "RewarGoods");
}

void settleArena(GameLink& link, Realm& realm)
{
    settle(link, realm, kFightsOfWeek, mondayOf(link.time().calendar()), [&](Role& player) {
        const int place = placeOf(rankFighters(realm), player);
        sendMail(link, player, "排位赛奖励", "上周的排位赛里，你得了第" + std::to_string(place) + "名。",
                 rewardOf(place));
    });
}

std::string describeLobby(GameLink& link, const Realm& realm, const Role& player, const Arena& arena)
{
    const std::vector<Place> places = rankFighters(realm);
    const int ownPlace = placeOf(places, player);
    const uint32_t now = link.time().calendar();
    Json lobby = Json::object({{"pktype", 1},
                               {"pkrank", ownPlace},
                               {"pkscores", numberOf(player, kArenaScore)},
                               {"jiesuantime", midnightOf(mondayOf(now), 7) - now},
                               {"todayscoresnum", numberOf(player, kFightsToday)},
                               {"todayhounornum", numberOf(player, kHonourToday)},
                               {"todayhounormaxnum", kMostHonour},
                               {"starttime", 0},
                               {"escapewaittime", arena.barredFor(now)},
                               {"jiesuanreward", rewardOf(ownPlace)}});
    constexpr const char* kBest[] = {"first", "second", "third"};
    for (size_t place = 0; place < std::size(kBest); ++place) {
        lobby.set((kBest[place] + std::string("scores")).c_str(), places[place].value);
        lobby.set((kBest[place] + std::string("one")).c_str(), describe(*places[place].role).dumpCompact());
    }
    return lobby.dumpCompact();
}

// The next one who isn't much stronger than the player. If all are, the weakest.
const Role& findOpponent(Realm& realm, Arena& arena)
{
    const int most = powerOf(*realm.player()) * 3 / 2;
    for (size_t i = 0; i < realm.neighbours.size(); ++i) {
        const Role& other = realm.neighbours[arena.next++ % realm.neighbours.size()].role;
        if (powerOf(other) <= most)
            return other;
    }
    return std::ranges::min_element(realm.neighbours, {}, [](auto& other) { return powerOf(other.role); })
        ->role;
}

void search(GameLink& link, Realm& realm, Arena& arena)
{
    if (!realm.player() || arena.searchesFor == 0 || --arena.searchesFor > 0)
        return;
    realm.visit.isOver = false;  // a new bout begins
    const Role& opponent = findOpponent(realm, arena);
    link.sendPacked(Cmd::tagArenaFighter{}, Json::array({describe(opponent).dumpCompact()}).dumpCompact());
}

void tellGrade(GameLink& link, const Role& player)
{
    const int score = numberOf(player, kArenaScore);
    Cmd::tagArenaRecords records{};
    records.grade = 1 + score / 120;
    records.points = score % 120;
    link.send(records);
}

void finish(GameLink& link, Realm& realm, const Role& opponent, bool hasWon)
{
    const Role& player = *realm.player();
    addToVariable(link, realm, kArenaScore, hasWon ? 12 : -8);
    addToVariable(link, realm, kFightsToday);
    addToVariable(link, realm, kFightsOfWeek);
    const int honour = hasWon ? std::min(kHonour, kMostHonour - numberOf(player, kHonourToday)) : 0;
    addToVariable(link, realm, kHonourToday, honour);
    addToVariable(link, realm, "TOTALSCORES", honour);
    const int money = (hasWon ? 1500 : 300) * rewardFactor(link, kArenas, kInArenas);
    give(link, realm, "money", money, false);

    tellGrade(link, player);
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
        if (const Role* player = realm.player()) {
            tellGrade(link, *player);
            callClient(link, "arena_lobby", describeLobby(link, realm, *player, *arena));
        }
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
    server.setAnswer(Request::Game, 57, [&realm](GameLink& link, const RecordReader& request) {
        const auto report = request.as<Cmd::tagArenaFightRes>();
        if (const Neighbour* opponent = findNeighbour(realm, report.roleId))
            judge(link, realm, [&] { finish(link, realm, opponent->role, report.result > 0); });
    });
    server.every(1000, [=, &realm](GameLink& link) {
        search(link, realm, *arena);
        settleArena(link, realm);
    });
}

}  // namespace host
