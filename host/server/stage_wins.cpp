// The stages of the main road: how far the player has come on it.
#include "host/server/stage_wins.h"

#include <string>

#include "Classes/net/records/fight.h"
#include "host/server/activity_answers.h"
#include "host/server/daily_answers.h"
#include "host/server/offer_answers.h"
#include "host/server/salary_answers.h"
#include "host/server/scenes.h"
#include "host/server/task_answers.h"

namespace host {

namespace {

// Does not compare with the old score; noteWin does that for the stage won and passes 0 for those
// that open.
void setScore(Player& player, int scene, int score)
{
    player.role.scores[scene] = score;
    Cmd::tagReFreshMapScore change{};
    change.chapter = factsOf(scene).chapter;
    change.stage = scene;
    change.score = score;
    player.send(change);
}

}  // namespace

StagePrize prizeFor(const Player& player, int score)
{
    const Realm& realm = player.realm;
    constexpr int kBestScore = 3;
    const std::string scene = std::to_string(player.visit.scene);
    // Takes the end of a row's name and puts the stage before it, then adds the two columns of
    // experience.
    const auto exp = [&](const char* row) {
        const zConfigTable& rewards = realm.stageRewards();
        return rewards.cellToInt32(scene + row, "expadd") + rewards.cellToInt32(scene + row, "exppassadd");
    };
    const int least = exp("_main_least"), most = exp("_main_most");
    // With 3 as the best score, 1 gives the least, 2 the middle and 3 the most: 80, 100 and 120 if
    // the table has 80 and 120. Money is always read from the least row and critters from the most
    // row.
    StagePrize prize{least + (most - least) * (score - 1) / (kBestScore - 1),
                     realm.stageRewards().cellToInt32(scene + "_main_least", "moneyadd"),
                     realm.stageRewards().cellToInt32(scene + "_main_most", "crittersadd"),
                     {}};
    // Pairs of name and mark, the same for every occupation.
    for (const auto& goods : cellItems(realm.stages().cell(scene, "SCENEDROPGOODSNAME1"), 2)) {
        if (goods[1] == "1")
            prize.firstWin.push_back(goods[0]);
    }
    // Triples of occupation, name and mark, so that each occupation gets its own goods.
    for (const auto& goods : cellItems(realm.stages().cell(scene, "SCENEDROPGOODSNAME2"), 3)) {
        if (goods[2] == "1" && goods[0] == std::to_string(player.role.occupation))
            prize.firstWin.push_back(goods[1]);
    }
    return prize;
}

void noteWin(Player& player, int score)
{
    const int scene = player.visit.scene;
    const zConfigTable& stages = player.realm.stages();
    constexpr int kMastersTrial = 1132;
    if (scene == kMastersTrial)
        player.set("scenewin_1132", 1);
    // A scene without a row is no stage: it gives no score, costs no stamina and isn't counted.
    // The trial's variable above is set all the same.
    if (!stages.row(scene))
        return;
    // The first win is stored whatever its score, a later one only when it beats the best.
    if (const auto best = player.role.scores.find(scene);
        best == player.role.scores.end() || best->second < score)
        setScore(player, scene, score);
    // Comes after the score is stored, as what opens is worked out from the role.
    for (const int next : player.realm.openStages(player.role))
        setScore(player, next, 0);
    player.add("VIT_POINT", -stages.cellToInt32(scene, "SCENECONSUMPTION"));
    // Comes last, when score and stamina are settled. Sweeps call it without noteWin, so they
    // neither change scores nor open stages.
    countStage(player, scene);
}

void countStage(Player& player, int stage)
{
    // Raised before the calls below, so whichever of them looks at the wins finds this one
    // included.
    ++player.role.wins[stage];
    finishTaskOf(player, stage);
    countWin(player, stage);
    countForSalary(player, stage);
    tellSevenDays(player);
    advanceActivity(player, kStageActivity, 1);
}

}  // namespace host
