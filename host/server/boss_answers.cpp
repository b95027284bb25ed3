// Bosses beside the stages: who is there, what it costs to summon one, what each leaves, and who has hurt the
// boss of the world most.
#include <algorithm>
#include <memory>
#include <string>
#include <tuple>
#include <vector>

#include "Classes/data/json.h"
#include "Classes/net/records/modes.h"
#include "Classes/world/rules/modes/game_modes.h"
#include "ga/resource/resource.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/script_answers.h"

namespace host {

namespace {

constexpr int kOfTheWorld = 1000;
constexpr int kSummoned[] = {1, 2};
constexpr int kRewardsADay = 5, kRewardsOfWorld = 2;
constexpr const char* kRewards = "BOSS_FIGHT_CALL_REWARDS_NUM";
constexpr int kExperience = 3000, kMoney = 2000;

struct Bosses {
    const zConfigTable table{readTable("data/worldbosslist.csv")};
    int summoned = 0;  // the one who waits for the player, if any

    int costOf(int id, int level) const
    {
        return table.cellToInt32(id, "cost" + std::to_string(LevelBand(level)));
    }
};

std::string summonsOf(int id)
{
    return "BOSS_FIGHT_CALL_NUM_" + std::to_string(id);
}

// Bosses are as old as the player, and none is younger than 11.
int levelOf(const Role& role)
{
    return std::max(role.level, 11);
}

void listSummoned(GameLink& link, Realm& realm, const Bosses& bosses)
{
    if (!realm.player())
        return;
    Json list = Json::array();
    for (const int id : kSummoned)
        list.append(Json::object({{"bossindex", id},
                                  {"isopen", 1},
                                  {"haveboss", int{id == bosses.summoned}},
                                  {"bosslev", levelOf(*realm.player())}}));
    callClient(link, "OpenSummonBossPage", list.dumpCompact());
}

bool summon(GameLink& link, Realm& realm, Bosses& bosses, int id)
{
    const Role* role = realm.player();
    if (!role || std::ranges::count(kSummoned, id) == 0 ||
        numberOf(*role, summonsOf(id)) >= bosses.table.cellToInt32(id, "summonnum") ||
        !take(link, realm, bosses.table.cell(id, "costgoodsname"), bosses.costOf(id, levelOf(*role))))
        return false;
    addToVariable(link, realm, summonsOf(id));
    bosses.summoned = id;
    return true;
}

void reward(GameLink& link, Realm& realm, Bosses& bosses, int id)
{
    const Role& role = *realm.player();
    const bool isOfTheWorld = id == kOfTheWorld;
    const std::string counter = isOfTheWorld ? "DW_WORLDBOSSENTERNUM" : kRewards;
    const int before = numberOf(role, counter);
    setVariable(link, realm, counter, before + 1);
    if (!isOfTheWorld)
        bosses.summoned = 0;

    const int band = isOfTheWorld ? 1 : LevelBand(role.level);
    const bool isPaid = before < (isOfTheWorld ? kRewardsOfWorld : kRewardsADay);
    leaveLootOf(link, realm, isPaid ? bosses.table.cell(id, "reward" + std::to_string(band)) : "",
                rewardFactor(link, kBossKinds, isOfTheWorld ? BossMode::kWorld : BossMode::kSummoned));
}

// Told what the player has done to the boss, out of how much life, and since how many beats. The others
// strike at one pace, but some came earlier.
void tellHurts(GameLink& link, Realm& realm, const Json& told)
{
    constexpr size_t kRows = 10;
    constexpr int kPace = 1000, kLead = 5;  // beats for all of his life, and from one to the next
    const Role* role = realm.player();
    if (!role || realm.visit.isOver)
        return;
    const int life = std::max(told.at(1).number(), 1), beats = told.at(2).number();
    std::vector<std::tuple<int, int, std::string>> hurts;
    hurts.emplace_back(std::clamp(told.at(0).number(), 0, life), role->id, role->name);
    for (const Neighbour& neighbour : realm.neighbours) {
        const int struck = beats + kLead * static_cast<int>(hurts.size());
        hurts.emplace_back(static_cast<int>(int64_t{life} * std::clamp(struck, 0, kPace) / kPace),
                           neighbour.role.id, neighbour.role.name);
    }
    std::ranges::sort(hurts, std::greater());
    Json list = Json::array();
    for (size_t i = 0; i < std::min(hurts.size(), kRows); ++i) {
        const auto& [hurt, id, name] = hurts[i];
        list.append(Json::array({id, name, hurt, static_cast<double>(hurt) / life}));
    }
    notifyClient(link, Script::Scene, "boss_hurts", list.dumpCompact());
}

}  // namespace

void leaveLoot(GameLink& link, Realm& realm, const std::string& goods)
{
    giveAll(link, realm, goods.c_str(), false);
    callClient(link, "boss_fallen", goods);
}

void leaveLootOf(GameLink& link, Realm& realm, const std::string& keys, int times)
{
    std::string loot;
    for (const std::string& key : ga::resource::split(keys, "#")) {
        const int count = times * (key == "exp" ? kExperience : key == "money" ? kMoney : 1);
        loot += (loot.empty() ? "" : "@") + key + ":" + std::to_string(count);
    }
    leaveLoot(link, realm, loot);
}

void addBossAnswers(GameServer& server, Realm& realm)
{
    const auto bosses = std::make_shared<Bosses>();
    server.setFunction("notify_BossState", [](GameLink& link, const std::string&) {
        callClient(link, "bosses_open", "");
        return "";
    });
    server.setFunction("notify_requestsummonbossdata", [=, &realm](GameLink& link, const std::string&) {
        listSummoned(link, realm, *bosses);
        return "";
    });
    server.setAnswer(Request::Extended, 289, [=, &realm](GameLink& link, const RecordReader& request) {
        auto call = request.as<Cmd::tagGetBossFightCall>();
        const int id = static_cast<int>(call.bossIndex);
        call.state = summon(link, realm, *bosses, id);
        call.sceneId = call.state ? bosses->table.cellToUInt32(id, "sceneid") : 0;
        link.send(call);
    });
    server.setFunction("boss_beaten", [=, &realm](GameLink& link, const std::string&) {
        const std::string scene = std::to_string(realm.visit.scene);
        if (const int id = std::atoi(bosses->table.cellindex("sceneid", scene)); id != 0)
            judge(link, realm, [&] { reward(link, realm, *bosses, id); });
        return "";
    });
    server.setFunction("boss_hurt", [&realm](GameLink& link, const std::string& text) {
        tellHurts(link, realm, Json::parse(text));
        return "";
    });
}

}  // namespace host
