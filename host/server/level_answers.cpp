// Modes that have levels: the spider caves, the slaughters, and the eternal guard; and the trial place begun
// anew.
#include <algorithm>
#include <memory>
#include <string>

#include "Classes/data/json.h"
#include "Classes/net/records/fight.h"
#include "Classes/net/records/modes.h"
#include "Classes/net/records/requests.h"
#include "ga/resource/resource.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/script_answers.h"

namespace host {

namespace {

constexpr const char* kStamina = "VIT_POINT";
constexpr int kCavesMode = 3, kGuardMode = 5;  // in the hall of modes
constexpr int kGuardScene = 979, kGuardWaves = 3, kHealing = 10, kDamageOfKill = 3500;
enum Text { kGuardWon = 62516, kGuardLost = 62517 };

struct Levels {
    const zConfigTable caves{readTable("data/spidercaves.csv")};
    const zConfigTable slaughters{readTable("data/starslaybeast.csv")};
    const zConfigTable guards{readTable("data/gonghuihuodong.csv")};
};

// One price of a list such as "20#40#60", by what he has bought already.
bool buyNext(GameLink& link, Realm& realm, const char* prices, const char* between, const char* counter)
{
    const Role* role = realm.player();
    if (!role)
        return false;
    const std::string cell = realm.vips().cell(realm.vipLevelOf(*role), prices);
    const auto list = ga::resource::split(cell, between);
    const int bought = numberOf(*role, counter);
    if (bought < 0 || bought >= std::ssize(list) ||
        !take(link, realm, "gold", std::atoi(list[bought].c_str())))
        return false;
    addToVariable(link, realm, counter);
    return true;
}

// What the cave promises, as far as it is cleared: the client tells its part of the experience.
void leaveCave(GameLink& link, Realm& realm, const Levels& levels, const RecordReader& request)
{
    const auto output = cellItems(levels.caves.cell(realm.visit.scene, "Output"), 2, "#");
    const auto most = std::ranges::find(output, "exp", [](const auto& prize) { return prize[0]; });
    if (most == output.end())
        return;
    const int64_t whole = std::max(std::atoi((*most)[1].c_str()), 1);
    const int64_t earned = std::min<int64_t>(request.as<Cmd::tagSpiderCaveOver>().exp, whole) *
                           rewardFactor(link, kModes, kCavesMode);
    judge(link, realm, [&] {
        for (const auto& prize : output)
            give(link, realm, prize[0], static_cast<int>(std::atoi(prize[1].c_str()) * earned / whole),
                 false);
    });
}

// A table of several numbers, "task1" and so on.
int numberOf(const zConfigTable& table, int level, const char* column, int place)
{
    return table.cellToInt32(level, column + std::to_string(place));
}

void beginSlaughter(GameLink& link, Realm& realm, const Levels& levels, int level)
{
    const Role* role = realm.player();
    const int scene = levels.slaughters.cellToInt32(level, "sceneid");
    if (!role || scene == 0)
        return;
    const int runs = numberOf(*role, "ENTER_SLAYBEAST");
    const int stamina = levels.slaughters.cellToInt32(level, "PayEnergy");
    if (runs >= realm.vips().cellToInt32(realm.vipLevelOf(*role), "crazykillcount") ||
        numberOf(*role, kStamina) < stamina ||
        !take(link, realm, "gold", (runs / 2 + 1) * levels.slaughters.cellToInt32(level, "paygold")))
        return;
    addToVariable(link, realm, "ENTER_SLAYBEAST");
    addToVariable(link, realm, kStamina, -stamina);
    sendToScene(link, scene);
}

void endSlaughter(GameLink& link, Realm& realm, const zConfigTable& table, const Cmd::tagSlayBeastOver& told)
{
    Cmd::tagLimitKillOver end;
    end.level = static_cast<uint32_t>(told.third);
    end.kills = static_cast<uint32_t>(std::clamp<int>(told.first, 0, 100));
    end.keyKills = static_cast<uint32_t>(std::clamp<int>(told.second, 0, 100));
    link.send(end);

    int experience = 0, left = static_cast<int>(end.kills);
    for (int place = 1; place <= 4; ++place) {
        left -= numberOf(table, told.third, "task", place);
        if (left >= 0)
            experience += numberOf(table, told.third, "expadd", place);
    }
    if (const int keys = static_cast<int>(end.keyKills); keys >= table.cellToInt32(told.third, "keymonster"))
        experience += keys * table.cellToInt32(told.third, "keyexpadd");
    give(link, realm, "exp", experience);

    const bool areTasksDone = left >= 0;
    for (const auto& prize : cellItems(table.cell(told.third, "Output"), 2, "#")) {
        if (areTasksDone && prize[0] != "exp")
            give(link, realm, prize[0], std::atoi(prize[1].c_str()));
    }
}

// What the panel counts for the waves that were beaten; and what else the page before the guard shows, if
// they all were. Gives it as the result lists it.
Json payGuard(GameLink& link, Realm& realm, const Levels& levels, int waves, bool hasWon)
{
    constexpr int kExperience = 200, kMoney = 500;  // of the first wave; the second brings twice as much
    const int shares = waves * (waves + 1) / 2;
    const int factor = rewardFactor(link, kModes, kGuardMode);
    Json rewards = Json::array();
    const auto pay = [&](const std::string& key, int count) {
        give(link, realm, key, count * factor, false);
        rewards.append(Json::object({{"origname", key}, {"number", count * factor}}));
    };
    if (waves > 0) {
        pay("exp", shares * kExperience);
        pay("money", shares * kMoney);
    }
    const char* row = levels.guards.cellindex("mapid", std::to_string(kGuardScene));
    for (const std::string& key : ga::resource::split(levels.guards.cell(row, "jiangli"), "@")) {
        if (hasWon && key != "money")
            pay(key, 1);
    }
    return rewards;
}

// Whether the keeper of lamps lives, how many the player has felled, and how many waves.
void endGuard(GameLink& link, Realm& realm, const Levels& levels, const Json& told)
{
    addToVariable(link, realm, "EternalGuard_num");
    const bool hasWon = told.at(0).number() > 0;
    const int kills = std::clamp(told.at(1).number(), 0, 100);
    Json result = Json::object({{"tipid", hasWon ? kGuardWon : kGuardLost}});
    result.set("slaybeast",
               Json::array({Json::object(
                   {{"playerid", realm.playerId}, {"killnum", kills}, {"dps", kills * kDamageOfKill}})}));
    const int waves = std::clamp(told.at(2).number(), 0, kGuardWaves);
    result.set("rewards", payGuard(link, realm, levels, waves, hasWon));
    Cmd::tagSceneCalculateEx end{};
    if (!hasWon)
        end.kind = Cmd::tagSceneCalculateEx::kFailed;
    link.send(RecordWriter(end).addBytes(result.dumpCompact()));
}

// The roads of the place of trials, from their first stage on. It costs nothing when midnight has already
// done it behind the open page.
void beginRoadsAnew(GameLink& link, Realm& realm)
{
    constexpr const char* kStages[] = {"DW_TESTPLACE_EASY_STAGE", "DW_TESTPLACE_DIFF_STAGE"};
    const Role* role = realm.player();
    if (!role)
        return;
    const auto isWalked = [&](const char* stage) { return numberOf(*role, stage) != 0; };
    if (std::ranges::any_of(kStages, isWalked) && !buyNext(link, realm, "resetGold", "@", "Day_Buy_SLZD_NUM"))
        return;
    for (const char* stage : kStages)
        setVariable(link, realm, stage, 0);
    callClient(link, "place_reset", "");
}

}  // namespace

void addLevelAnswers(GameServer& server, Realm& realm)
{
    const auto levels = std::make_shared<Levels>();
    server.setFunction("requestbuyzzdnumber", [&realm](GameLink& link, const std::string&) {
        buyNext(link, realm, "zzdnumcost", "#", "BUY_ZZD");
        return "";
    });
    server.setFunction("cave_entered", [=, &realm](GameLink& link, const std::string&) {
        if (realm.player()) {
            addToVariable(link, realm, "ENTER_ZZD");
            addToVariable(link, realm, kStamina, -levels->caves.cellToInt32(realm.visit.scene, "Energy"));
        }
        return "";
    });
    server.setAnswer(Request::Extended, 251, [=, &realm](GameLink& link, const RecordReader& request) {
        leaveCave(link, realm, *levels, request);
    });
    server.setFunction("payslaybeast", [=, &realm](GameLink& link, const std::string& text) {
        beginSlaughter(link, realm, *levels, std::atoi(Json::parse(text).at(0).text()));
        return "";
    });
    server.setAnswer(Request::Extended, 276, [=, &realm](GameLink& link, const RecordReader& request) {
        const auto told = request.as<Cmd::tagSlayBeastOver>();
        if (realm.visit.scene == levels->slaughters.cellToInt32(told.third, "sceneid"))
            judge(link, realm, [&] { endSlaughter(link, realm, levels->slaughters, told); });
    });
    server.setFunction("guard_over", [=, &realm](GameLink& link, const std::string& text) {
        if (realm.visit.scene == kGuardScene)
            judge(link, realm, [&] { endGuard(link, realm, *levels, Json::parse(text)); });
        return "";
    });
    server.setFunction("resetflagHP", [&realm](GameLink& link, const std::string&) {
        if (take(link, realm, "gold", kHealing))
            notifyClient(link, Script::Scene, "heal_keeper", "");
        return "";
    });
    server.setFunction("BuyPlaceNum", [&realm](GameLink& link, const std::string&) {
        beginRoadsAnew(link, realm);
        return "";
    });
}

}  // namespace host
