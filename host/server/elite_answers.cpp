// Bosses who come by the clock: four take turns, an hour each, and one shows himself every few minutes.
#include <algorithm>
#include <ctime>

#include "Classes/net/records/modes.h"
#include "Classes/world/rules/modes/game_modes.h"
#include "host/server/boss_answers.h"
#include "host/server/fight_answers.h"
#include "host/server/game_server.h"
#include "host/server/mail_answers.h"
#include "host/server/rank_answers.h"
#include "host/server/reward_answers.h"

namespace host {

namespace {

// Runs two kinds of boss fights from the server's clock alone. For the elites, the hour picks the
// boss, a challenge is let through only for that one, and the scene of the visit tells later whose
// reward is due. The timed boss follows a shorter cycle, and his victories are counted in a
// variable that feeds both the ranking sent to the client and the mail of the settlement. Both
// kinds of reward pass through judge, which pays once a visit.
constexpr const char* kElites = "data/elitebosslist.csv";
constexpr int kAnHour = 3600;  // s, as all here
constexpr int kBosses = 4, kRewardsADay = 3;
constexpr const char* kRewards = "BOSS_FIGHT_CREAM_REWARDS_NUM";

// The cycle lasts 300 s, and he is away for its first 60.
constexpr int kAppearance = 300, kAbsence = 60;
constexpr const char* kRewardsOfTimed = "data/activitybczch.csv";
constexpr const char* kVictories = "TIMED_BOSS_SCORE";
constexpr int kLuck = 25;  // percent

struct Turn {
    int boss;  // from 1 on
    int left;
};

// At 14:20:30 it is boss 1 + 14 % 4 = 3, with 3600 - 1200 - 30 = 2370 s left.
Turn turnNow(const Player& player)
{
    const std::tm time = localTime(player.now());
    return {1 + time.tm_hour % kBosses, kAnHour - time.tm_min * 60 - time.tm_sec};
}

void tellTurns(Player& player)
{
    const auto [boss, left] = turnNow(player);
    // Bosses count from 1, so the remainder is taken from 0 on: one turn after boss 4 comes 1 + (3
    // + 1) % 4 = 1.
    const auto after = [&](int turns) { return 1 + (boss - 1 + turns) % kBosses; };
    const Json turns = Json::object({{"curbossid", boss},
                                     {"curbosstime", left},
                                     {"firstbosstype", after(1)},
                                     {"firstbosstime", left},
                                     {"secondbosstype", after(2)},
                                     {"secondbosstime", 2 * kAnHour},
                                     {"threebosstype", after(3)},
                                     {"threebosstime", 3 * kAnHour},
                                     {"fourbosstype", boss},
                                     {"fourbosstime", 4 * kAnHour}});
    player.call("OpenEliteBossPage", turns);
}

// The counter's name begins with "BOSS_FIGHT_", so renewDay sets it back to 0. Wins with 0, 1 or 2
// before them bring the boss's loot; later ones still count and call leaveLootOf, but with empty
// loot.
void rewardElite(Player& player, const std::string& loot)
{
    const int before = player.number(kRewards);
    player.set(kRewards, before + 1);
    leaveLootOf(player, before < kRewardsADay ? loot : "",
                rewardFactor(player, kBossKinds, BossMode::kElite));
}

// What his page promises to everybody who has beaten him, and to the lucky ones.
void rewardTimed(Player& player)
{
    const zConfigTable& rewards = player.realm.table(kRewardsOfTimed);
    player.add(kVictories);
    // "@" joins the lists of goods into one, and the lucky part is appended the same way.
    std::string loot = std::string(rewards.cell(1, "JIONREWARDS")) + "@" + rewards.cell(1, "DIEREWRDS");
    if (player.realm.roll(kLuck))
        loot += std::string("@") + rewards.cell(1, "LUCKREWARDS");
    leaveLoot(player, loot);
}

// Nobody is listed who hasn't beaten him. Of the others, who has come farthest has done so most often.
std::vector<Place> rankVictors(const Player& player)
{
    // Only the player's own victories are real. Another role of level 43 is listed with 43 / 4 =
    // 10, and one below level 4 gets 0 and drops out.
    constexpr int kLevels = 4;
    std::vector<Place> victors = rankPlayers(player, [&](const Role& role) {
        return role.id == player.role.id ? numberOf(role, kVictories) : role.level / kLevels;
    });
    std::erase_if(victors, [](const Place& place) { return place.value == 0; });
    return victors;
}

void tellRanks(Player& player)
{
    Json list = Json::array();
    for (int rank = 0; const auto& [role, victories] : rankVictors(player))
        list.append(Json::array({role->occupation, int{role->occupationLevel > 0}, role->name, powerOf(*role),
                                 role->id, victories, 0, ++rank}));
    player.call("timed_boss_ranks", list);
}

// Called every second with today's midnight as the period. The place comes from the same ranking
// that tellRanks sends, so the mail agrees with the list.
void settleVictories(Player& player)
{
    settle(player, kVictories, midnightOf(player.now()), [&] {
        const zConfigTable& rewards = player.realm.table(kRewardsOfTimed);
        const int place = placeOf(rankVictors(player), player.role);
        sendMail(player, "擒官有赏", "擒灯官的战功已经结算，你得了第" + std::to_string(place) + "名。",
                 rewards.cell(rowOfPlace(rewards, place, "RKSTART", "RKEND"), "RKREWARDS"));
    });
}

void challenge(Player& player, Cmd::tagFightEliteBoss request)
{
    const auto boss = static_cast<int>(request.bossId);
    // A page opened before the full hour may still ask for the previous boss; such a request is
    // ignored.
    if (boss == turnNow(player).boss)
        player.goTo(player.realm.table(kElites).cellToInt32(boss, "sceneid"));
}

void noteVictory(Player& player)
{
    const zConfigTable& elites = player.realm.table(kElites);
    // The scene names the boss, not the client. A scene without an elite gives an empty text and
    // pays nothing.
    if (const std::string boss = elites.cellindex("sceneid", player.visit.scene); !boss.empty())
        judge(player, [&] { rewardElite(player, elites.cell(boss, "reward")); });
}

void tellWhenHeComes(Player& player)
{
    // At 45 s into the cycle 15 s are left; from 60 s on the answer is 0, as he is there.
    const int sinceHeLeft = static_cast<int>(player.now() % kAppearance);
    player.call("timed_boss_comes", std::to_string(std::max(kAbsence - sinceHeLeft, 0)));
}

}  // namespace

void addEliteAnswers(GameServer& server)
{
    server.onCall("notify_requestelitebossdata", tellTurns);
    server.on<Cmd::tagFightEliteBoss>(challenge);
    server.onCall("elite_boss_beaten", noteVictory);

    server.onCall("bzzchBossTime", tellWhenHeComes);
    server.onCall("bzzch", tellRanks);
    server.onCall("timed_boss_beaten", [](Player& player) { judge(player, [&] { rewardTimed(player); }); });
    server.every(1000, settleVictories);
}

}  // namespace host
