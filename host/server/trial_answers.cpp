// Trials, which the client plays by itself: what they cost and bring, and how they are judged.
#include "host/server/trial_answers.h"

#include <algorithm>

#include "Classes/net/records/fight.h"
#include "ga/resource/resource.h"
#include "host/server/fight_answers.h"
#include "host/server/game_server.h"
#include "host/server/reward_answers.h"

namespace host {

namespace {

// Settles trials whose outcome the client reports. finish looks up the row of kTrials by the
// player's scene and lets judge run settleTrial, which first books the cost and the counters in
// pay and then ends with winTrial or loseTrial. That order matters, because the goods of a staged
// trial are looked up by the counter that pay has just raised. winTrial and loseTrial know nothing
// of the table, so other fights can end through them as well.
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
    // Added to the number of stages won: with 20 before it, the third stage is row 23.
    int beforeFirst;    // their rows
};
// finish searches by scene, so a scene may stand here only once. The last two rows share a counter
// of plays and a row of modes, but count their stages apart.
constexpr Trial kTrials[] = {
    {973, 1, "DW_MUTONG_TODAY_NUM", "VIT_POINT", 6, 3000, 500, 60, 120, nullptr, 0},
    {978, 2, "ProvingGround_num", "money", 500, 2000, 1500, 0, 0, "DW_TESTPLACE_EASY_STAGE", 0},
    {972, 2, "ProvingGround_num", "money", 2000, 6000, 4000, 0, 0, "DW_TESTPLACE_DIFF_STAGE", 20}};
constexpr int kStages = 10;
constexpr int kFullLevel = 20;  // below, a trial teaches less: it would skip a beginner's first levels

enum Text { kWon = 62516, kLost = 62517 };

void pay(Player& player, const Trial& trial, bool hasWon)
{
    if (trial.stage && hasWon)
        player.add(trial.stage);
    // Without stages a lost trial uses up a play, too. With them only the tenth win does, and
    // testing hasWon keeps a loss after it from counting again.
    if (!trial.stage || (hasWon && player.number(trial.stage) == kStages))
        player.add(trial.counter);
    // Compared as a std::string, by content and not by address. Money is capped at what the purse
    // holds: with 300 left, a cost of 500 takes 300.
    if (trial.currency == std::string("money"))
        player.take("money", std::min<int>(trial.cost, static_cast<int>(player.role.purse.money)));
    else
        player.add(trial.currency, -trial.cost);
}

// What the page before it shows beside experience and money; for the stage that he has just won.
auto goodsOf(const Player& player, const Trial& trial, int count)
{
    const std::string shown =
        trial.stage ? player.realm.table("data/testplaceinfo.csv")
                          .cell(trial.beforeFirst + player.number(trial.stage), "reward")
                    : player.realm.table("data/basicexercise.csv").cell(trial.scene, "DROPGOODS");
    std::vector<std::string> keys;
    ga::resource::stringtok(keys, shown, "#@");
    std::vector<std::pair<std::string, int>> goods;
    for (const std::string& key : keys) {
        // winTrial pays these two from the prize's own fields; kept here, they would be given
        // twice.
        if (key != "exp" && key != "money")
            goods.emplace_back(key, count);
    }
    return goods;
}

void sendEnd(Player& player, uint32_t kind, const Json& result)
{
    // The JSON text follows the fixed record within the same message.
    Cmd::tagSceneCalculateEx end{};
    end.kind = kind;
    player.send(RecordWriter(end).addBytes(result.dumpCompact()));
}

void settleTrial(Player& player, const Trial& trial, bool hasWon, int seconds)
{
    // Runs before the outcome is looked at, so a lost trial costs as well.
    pay(player, trial, hasWon);
    if (!hasWon)
        return loseTrial(player);
    const int factor = rewardFactor(player, kModes, trial.mode);
    // Scales experience alone: at level 5 with factor 2, 3000 becomes 3000 * 2 * 5 / 20 = 1500.
    // Multiplying first matters, as 5 / 20 in integers would be 0.
    const int level = std::min(player.role.level, kFullLevel);
    winTrial(player, {.text = kWon,
                      .exp = trial.exp * factor * level / kFullLevel,
                      .money = trial.money * factor,
                      .secondsOfS = trial.secondsOfS,
                      .secondsOfA = trial.secondsOfA,
                      .seconds = seconds,
                      .goods = goodsOf(player, trial, factor)});
}

template <bool hasWon>
void finish(Player& player, int seconds)
{
    // A scene that is not in the table is ignored.
    const auto trial = std::ranges::find(kTrials, player.visit.scene, &Trial::scene);
    if (trial != std::end(kTrials))
        judge(player, [&] { settleTrial(player, *trial, hasWon, seconds); });
}

}  // namespace

void winTrial(Player& player, const TrialPrize& prize)
{
    Json rewards = Json::array();
    // Gives and lists in one step, so that the page names the same keys and counts that were
    // given.
    const auto pay = [&](const std::string& key, int count) {
        player.give(key, count, false);
        rewards.append(Json::object({{"origname", key}, {"number", count}}));
    };
    pay("exp", prize.exp);
    pay("money", prize.money);
    for (const auto& [key, count] : prize.goods)
        pay(key, count);
    // The kind is 1 with grades and 0 without. No grade is worked out here: the limits and the
    // time taken are sent along.
    sendEnd(player, prize.secondsOfS != 0,
            Json::object({{"tipid", prize.text},
                          {"rewards", rewards},
                          {"satime", prize.secondsOfS},
                          {"abtime", prize.secondsOfA},
                          {"mytime", prize.seconds}}));
}

void loseTrial(Player& player)
{
    sendEnd(player, Cmd::tagSceneCalculateEx::kFailed, Json::object({{"tipid", kLost}}));
}

void addTrialAnswers(GameServer& server)
{
    server.onCall("trial_won", finish<true>);
    server.onCall("trial_lost", finish<false>);
}

}  // namespace host
