// Bosses who come by the clock: four take turns, an hour each, and one shows himself every few minutes.
#include <algorithm>
#include <array>
#include <ctime>
#include <memory>

#include "Classes/data/json.h"
#include "Classes/net/records/modes.h"
#include "Classes/world/rules/modes/game_modes.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/script_answers.h"

namespace host {

namespace {

constexpr int kAnHour = 3600;  // s, as all here
constexpr int kBosses = 4, kRewardsADay = 3;
constexpr const char* kRewards = "BOSS_FIGHT_CREAM_REWARDS_NUM";

constexpr int kAppearance = 300, kAbsence = 60;
constexpr const char* kVictories = "TIMED_BOSS_SCORE";
constexpr int kLuck = 25;  // percent

struct Turn {
    int boss;  // from 1 on
    int left;
};

Turn turnNow(const GameLink& link)
{
    const std::time_t now = link.time().calendar();
    const std::tm time = *std::localtime(&now);
    return {1 + time.tm_hour % kBosses, kAnHour - time.tm_min * 60 - time.tm_sec};
}

void tellTurns(GameLink& link)
{
    const auto [boss, left] = turnNow(link);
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
    callClient(link, "OpenEliteBossPage", turns.dumpCompact());
}

void rewardElite(GameLink& link, Realm& realm, const std::string& loot)
{
    const int before = numberOf(*realm.player(), kRewards);
    setVariable(link, realm, kRewards, before + 1);
    leaveLootOf(link, realm, before < kRewardsADay ? loot : "",
                rewardFactor(link, kBossKinds, BossMode::kElite));
}

// What his page promises to everybody who has beaten him, and to the lucky ones.
void rewardTimed(GameLink& link, Realm& realm, const zConfigTable& rewards)
{
    addToVariable(link, realm, kVictories);
    std::string loot = std::string(rewards.cell(1, "JIONREWARDS")) + "@" + rewards.cell(1, "DIEREWRDS");
    if (realm.roll(kLuck))
        loot += std::string("@") + rewards.cell(1, "LUCKREWARDS");
    leaveLoot(link, realm, loot);
}

// Nobody is listed who hasn't beaten him. Of the others, who has come farthest has done so most often.
std::vector<Place> rankVictors(const Realm& realm)
{
    constexpr int kLevels = 4;
    std::vector<Place> victors = rankPlayers(realm, [&](const Role& role) {
        return role.id == realm.playerId ? numberOf(role, kVictories) : role.level / kLevels;
    });
    std::erase_if(victors, [](const Place& place) { return place.value == 0; });
    return victors;
}

void tellRanks(GameLink& link, const Realm& realm)
{
    Json list = Json::array();
    for (int rank = 0; const auto& [role, victories] : rankVictors(realm))
        list.append(Json::array({role->occupation, int{role->occupationLevel > 0}, role->name, powerOf(*role),
                                 role->id, victories, 0, ++rank}));
    callClient(link, "timed_boss_ranks", list.dumpCompact());
}

void payVictor(GameLink& link, const Realm& realm, Role& player, const zConfigTable& rewards)
{
    const int place = placeOf(rankVictors(realm), player);
    sendMail(link, player, "擒官有赏", "擒灯官的战功已经结算，你得了第" + std::to_string(place) + "名。",
             rewards.cell(rowOfPlace(rewards, place, "RKSTART", "RKEND"), "RKREWARDS"));
}

}  // namespace

void addEliteAnswers(GameServer& server, Realm& realm)
{
    const auto bosses = std::make_shared<zConfigTable>(readTable("data/elitebosslist.csv"));
    server.setFunction("notify_requestelitebossdata", [](GameLink& link, const std::string&) {
        tellTurns(link);
        return "";
    });
    server.setAnswer(Request::Extended, 287, [=](GameLink& link, const RecordReader& request) {
        const auto boss = static_cast<int>(request.as<Cmd::tagFightEliteBoss>().bossId);
        if (boss == turnNow(link).boss)
            sendToScene(link, bosses->cellToInt32(boss, "sceneid"));
    });
    server.setFunction("elite_boss_beaten", [=, &realm](GameLink& link, const std::string&) {
        if (const std::string boss = bosses->cellindex("sceneid", realm.visit.scene); !boss.empty())
            judge(link, realm, [&] { rewardElite(link, realm, bosses->cell(boss, "reward")); });
        return "";
    });

    server.setFunction("bzzchBossTime", [](GameLink& link, const std::string&) {
        const int sinceHeLeft = static_cast<int>(link.time().calendar() % kAppearance);
        callClient(link, "timed_boss_comes", std::to_string(std::max(kAbsence - sinceHeLeft, 0)));
        return "";
    });
    server.setFunction("bzzch", [&realm](GameLink& link, const std::string&) {
        tellRanks(link, realm);
        return "";
    });
    const auto rewards = std::make_shared<zConfigTable>(readTable("data/activitybczch.csv"));
    server.setFunction("timed_boss_beaten", [=, &realm](GameLink& link, const std::string&) {
        judge(link, realm, [&] { rewardTimed(link, realm, *rewards); });
        return "";
    });
    server.every(1000, [=, &realm](GameLink& link) {
        settle(link, realm, kVictories, midnightOf(link.time().calendar()),
               [&](Role& player) { payVictor(link, realm, player, *rewards); });
    });
}

}  // namespace host
