// Trials, which the client plays by itself: what they cost and bring, and how they are judged.
#include <algorithm>

#include "Classes/data/json.h"
#include "Classes/net/records/fight.h"
#include "ga/resource/resource.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"

namespace host {

namespace {

struct Trial {
    int scene;
    int mode;             // its row in the hall of modes
    const char* counter;  // of today's plays
    const char* currency;
    int cost;
    int exp;
    int money;
    int secondsOfS;  // 0 without grades
    int secondsOfA;
    const char* stage;  // counts those that he has won, of which ten make a play; null for a single one
    int beforeFirst;    // their rows
};
constexpr Trial kTrials[] = {
    {973, 1, "DW_MUTONG_TODAY_NUM", "VIT_POINT", 6, 3000, 500, 60, 120, nullptr, 0},
    {978, 2, "ProvingGround_num", "money", 500, 2000, 1500, 0, 0, "DW_TESTPLACE_EASY_STAGE", 0},
    {972, 2, "ProvingGround_num", "money", 2000, 6000, 4000, 0, 0, "DW_TESTPLACE_DIFF_STAGE", 20}};
constexpr int kStages = 10;
constexpr int kFullLevel = 20;  // below, a trial teaches less: it would skip a beginner's first levels

enum Text { kWon = 62516, kLost = 62517 };

void pay(GameLink& link, Realm& realm, const Trial& trial, bool hasWon)
{
    const Role& role = *realm.player();
    if (trial.stage && hasWon)
        addToVariable(link, realm, trial.stage);
    if (!trial.stage || (hasWon && numberOf(role, trial.stage) == kStages))
        addToVariable(link, realm, trial.counter);
    if (trial.currency == std::string("money"))
        take(link, realm, "money", std::min<int>(trial.cost, static_cast<int>(role.purse.money)));
    else
        addToVariable(link, realm, trial.currency, -trial.cost);
}

// What the page before it shows beside experience and money; for the stage that he has just won.
auto goodsOf(const Role& role, const Trial& trial, int count)
{
    const std::string shown =
        trial.stage ? zConfigTable(readTable("data/testplaceinfo.csv"))
                          .cell(trial.beforeFirst + numberOf(role, trial.stage), "reward")
                    : zConfigTable(readTable("data/basicexercise.csv")).cell(trial.scene, "DROPGOODS");
    std::vector<std::string> keys;
    ga::resource::stringtok(keys, shown, "#@");
    std::vector<std::pair<std::string, int>> goods;
    for (const std::string& key : keys) {
        if (key != "exp" && key != "money")
            goods.emplace_back(key, count);
    }
    return goods;
}

void tell(GameLink& link, uint32_t kind, const Json& result)
{
    Cmd::tagSceneCalculateEx end{};
    end.kind = kind;
    link.send(RecordWriter(end).addBytes(result.dumpCompact()));
}

void finish(GameLink& link, Realm& realm, const Trial& trial, bool hasWon, int seconds)
{
    pay(link, realm, trial, hasWon);
    if (!hasWon)
        return loseTrial(link);
    const int factor = rewardFactor(link, kModes, trial.mode);
    const int level = std::min(realm.player()->level, kFullLevel);
    winTrial(link, realm,
             {.text = kWon,
              .exp = trial.exp * factor * level / kFullLevel,
              .money = trial.money * factor,
              .secondsOfS = trial.secondsOfS,
              .secondsOfA = trial.secondsOfA,
              .seconds = seconds,
              .goods = goodsOf(*realm.player(), trial, factor)});
}

}  // namespace

void winTrial(GameLink& link, Realm& realm, const TrialPrize& prize)
{
    Json rewards = Json::array();
    const auto pay = [&](const std::string& key, int count) {
        give(link, realm, key, count, false);
        rewards.append(Json::object({{"origname", key}, {"number", count}}));
    };
    pay("exp", prize.exp);
    pay("money", prize.money);
    for (const auto& [key, count] : prize.goods)
        pay(key, count);
    tell(link, prize.secondsOfS != 0,
         Json::object({{"tipid", prize.text},
                       {"rewards", rewards},
                       {"satime", prize.secondsOfS},
                       {"abtime", prize.secondsOfA},
                       {"mytime", prize.seconds}}));
}

void loseTrial(GameLink& link)
{
    tell(link, Cmd::tagSceneCalculateEx::kFailed, Json::object({{"tipid", kLost}}));
}

void addTrialAnswers(GameServer& server, Realm& realm)
{
    for (const bool hasWon : {true, false}) {
        server.setFunction(
            hasWon ? "trial_won" : "trial_lost", [&realm, hasWon](GameLink& link, const std::string& text) {
                const auto trial = std::ranges::find(kTrials, realm.visit.scene, &Trial::scene);
                const int seconds = Json::parse(text).at(0).number();
                if (trial != std::end(kTrials))
                    judge(link, realm, [&] { finish(link, realm, *trial, hasWon, seconds); });
                return "";
            });
    }
}

}  // namespace host
