// The ranked arena: it finds opponents among the made-up players, and keeps the score.
#include <algorithm>
#include <string>

#include "Classes/net/records/duels.h"
#include "Classes/net/records/ranks.h"
#include "Classes/net/records/requests.h"
#include "host/server/fight_answers.h"
#include "host/server/game_server.h"
#include "host/server/mail_answers.h"
#include "host/server/rank_answers.h"
#include "host/server/reward_answers.h"

namespace host {

namespace {

// Runs the player's bouts against made-up opponents. seek starts a countdown, tick ends it by
// sending an opponent, and the client's report goes through judge to finish, which changes score,
// honour and money. The countdown is in Search, the time for which he is barred in his role, and
// the counts of day and week in his variables. The same tick settles the week, with a prize by his
// place among the made-up players.
constexpr int kSearchTime = 2, kBarred = 60;    // seconds
constexpr int kHonour = 10, kMostHonour = 100;  // of a win, and of a day
constexpr int kFarAhead = 7, kFarBehind = 2;    // results
constexpr int kInArenas = 3;                    // its row
// Variables.
constexpr const char *kFightsOfWeek = "ARENA_FIGHTS_OF_WEEK", *kFightsToday = "ARENA_FIGHTS_TODAY",
                     *kHonourToday = "ARENA_HONOUR_TODAY";

// Reached through player.stay, which seek, tick and enterLobby share.
struct Search {
    int secondsLeft = 0;  // 0 while nobody is sought
    size_t next = 0;      // of the neighbours
};

int barredFor(const Player& player)
{
    const uint32_t now = player.now(), end = player.role.barredUntil;
    // Compared before subtracting, as both are unsigned and a time gone by would wrap to a huge
    // number. With 970 now and 1000 as the end, 30 seconds are left.
    return end > now ? static_cast<int>(end - now) : 0;
}

std::vector<Place> rankFighters(const Player& player)
{
    return rankPlayers(player, [&](const Role& role) {
        // The made-up ones have no score of their own, so their power stands in for it: 7200
        // counts as 120. The player is ranked by what he has won.
        return role.id == player.role.id ? numberOf(role, kArenaScore) : powerOf(role) / 60;
    });
}

// Of a week, by the groups of places in which the rewards' page tells it.
std::string rewardOf(const Player& player, int place)
{
    constexpr int kLastPlaces[] = {1, 3, 10, 20, 50, 100};
    // Finds the first group whose last place isn't before this one, and the rows count from 1.
    // Place 3 gives row 2, place 4 row 3, and a place after 100 row 7.
    const auto group = std::ranges::lower_bound(kLastPlaces, place) - kLastPlaces;
    return player.realm.table("data/thearenaweekrewar.csv").cell(group + 1, "RewarGoods");
}

void settleArena(Player& player)
{
    settle(player, kFightsOfWeek, mondayOf(player.now()), [&] {
        // The place is worked out when the week is settled, not when it ended. The score itself
        // isn't cleared here.
        const int place = placeOf(rankFighters(player), player.role);
        sendMail(player, "排位赛奖励", "上周的排位赛里，你得了第" + std::to_string(place) + "名。",
                 rewardOf(player, place));
    });
}

Json describeLobby(const Player& player)
{
    const std::vector<Place> places = rankFighters(player);
    const int ownPlace = placeOf(places, player.role);
    const uint32_t now = player.now();
    Json lobby = Json::object({{"pktype", 1},
                               {"pkrank", ownPlace},
                               {"pkscores", player.number(kArenaScore)},
                               {"jiesuantime", midnightOf(mondayOf(now), 7) - now},
                               {"todayscoresnum", player.number(kFightsToday)},
                               {"todayhounornum", player.number(kHonourToday)},
                               {"todayhounormaxnum", kMostHonour},
                               {"starttime", 0},
                               {"escapewaittime", barredFor(player)},
                               {"jiesuanreward", rewardOf(player, ownPlace)}});
    constexpr const char* kBest[] = {"first", "second", "third"};
    for (size_t place = 0; place < std::size(kBest); ++place) {
        // Needs at least three in the list, that is, two made-up players besides him.
        lobby.set((kBest[place] + std::string("scores")).c_str(), places[place].value);
        // Each of the best goes in as a text that is itself JSON, not as a nested object.
        lobby.set((kBest[place] + std::string("one")).c_str(), describe(*places[place].role).dumpCompact());
    }
    return lobby;
}

// The next one who isn't much stronger than the player. If all are, the weakest.
const Role& findOpponent(const Player& player, Search& search)
{
    // One and a half times his power: with 1000 he meets opponents of up to 1500.
    const int most = powerOf(player.role) * 3 / 2;
    const std::vector<Neighbour>& others = player.realm.neighbours;
    for (size_t i = 0; i < others.size(); ++i) {
        // The count goes on from search to search, so the next one begins after the last opponent,
        // and the remainder leads back to the start of the list.
        const Role& other = others[search.next++ % others.size()].role;
        if (powerOf(other) <= most)
            return other;
    }
    // Needs at least one neighbour, as there is no element to refer to in an empty list.
    return std::ranges::min_element(others, {}, [](auto& other) { return powerOf(other.role); })->role;
}

void tick(Player& player)
{
    Search& search = player.stay<Search>();
    // The first check keeps an idle countdown at 0. From 2, the second tick after the request
    // finds the opponent.
    if (search.secondsLeft > 0 && --search.secondsLeft == 0) {
        player.visit.isOver = false;  // a new bout begins
        const Json opponent = Json::array({describe(findOpponent(player, search)).dumpCompact()});
        player.sendPacked(Cmd::tagArenaFighter{}, opponent.dumpCompact());
    }
    // Outside the condition, so that a week is settled even while nobody is sought.
    settleArena(player);
}

void seek(Player& player, Cmd::tagDuelSearch request)
{
    const bool mayFight = request.request == request.kStart && barredFor(player) == 0;
    // Anything but a start stops the search, and so does a start while he is barred. A repeated
    // start begins the countdown again.
    player.stay<Search>().secondsLeft = mayFight ? kSearchTime : 0;
}

void tellGrade(Player& player)
{
    const int score = player.number(kArenaScore);
    Cmd::tagArenaRecords records{};
    // 120 points make a grade, and grades count from 1: a score of 250 is grade 3 with 10 points.
    records.grade = 1 + score / 120;
    records.points = score % 120;
    player.send(records);
}

// Adds to the score and the counts each time it runs, so it is called through judge, which lets a
// repeated report pay only once.
void finish(Player& player, const Role& opponent, bool hasWon)
{
    // Two wins make up for three losses: 24 points each way.
    player.add(kArenaScore, hasWon ? 12 : -8);
    player.add(kFightsToday);
    player.add(kFightsOfWeek);
    // A win brings only what the day still allows: with 95 had today it is 5, and with 100
    // nothing. A loss brings none.
    const int honour = hasWon ? std::min(kHonour, kMostHonour - player.number(kHonourToday)) : 0;
    player.add(kHonourToday, honour);
    player.add("TOTALSCORES", honour);
    const int money = (hasWon ? 1500 : 300) * rewardFactor(player, kArenas, kInArenas);
    // Given without a message of its own, as the result sent below lists the same sum.
    player.give("money", money, false);

    // Sent after the score has changed, so that the client gets the new grade.
    tellGrade(player);
    player.call(
        "arena_fought",
        Json::object({{"winstate", hasWon ? kFarAhead : kFarBehind},
                      {"hisocc", opponent.occupation},
                      {"hislev", opponent.level},
                      {"hisname", opponent.name},
                      {"hispower", powerOf(opponent)},
                      {"hisviplev", 0},
                      {"rewards", Json::array({Json::object({{"origname", "money"}, {"number", money}})})}}));
}

void enterLobby(Player& player)
{
    // Stops a search that still runs, or an opponent would be sent to him in the lobby.
    player.stay<Search>().secondsLeft = 0;
    tellGrade(player);
    player.call("arena_lobby", describeLobby(player));
}

}  // namespace

void addArenaAnswers(GameServer& server)
{
    server.onCall("notify_requestonlinepkdata", enterLobby);
    server.onCall("bout_given_up", [](Player& player) { player.role.barredUntil = player.now() + kBarred; });
    server.on<Cmd::tagDuelSearch>(seek);
    server.on<Cmd::tagArenaFightRes>([](Player& player, Cmd::tagArenaFightRes report) {
        // A report that names nobody among the neighbours is dropped, since finish needs the
        // opponent's role for the result page.
        if (const Neighbour* opponent = player.realm.findNeighbour(report.roleId))
            judge(player, [&] { finish(player, opponent->role, report.result > 0); });
    });
    server.every(1000, tick);
}

}  // namespace host
