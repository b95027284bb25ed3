// The stages of the main road: how far the player has come on it.
#include <algorithm>
#include <string>

#include "Classes/net/records/fight.h"
#include "host/server/areas.h"
#include "host/server/game_server.h"
#include "host/server/realm.h"
#include "host/server/scenes.h"

namespace host {

namespace {

// Stores the score whatever it was before, so the caller has to check that it is better. The
// client is told at once and both show the same.
void setScore(GameLink& link, Role& role, int scene, int score)
{
    role.scores[scene] = score;
    Cmd::tagReFreshMapScore change{};
    change.chapter = factsOf(scene).chapter;
    change.stage = scene;
    change.score = score;
    link.send(change);
}

}  // namespace

StagePrize prizeFor(Realm& realm, int score)
{
    constexpr int kBestScore = 3;
    const std::string scene = std::to_string(realm.visit.scene);
    // The rows are named by stage and suffix, such as "12_main_least", and the experience is the
    // sum of two columns.
    const auto exp = [&](const char* row) {
        const zConfigTable& rewards = realm.stageRewards();
        return rewards.cellToInt32(scene + row, "expadd") + rewards.cellToInt32(scene + row, "exppassadd");
    };
    const int least = exp("_main_least"), most = exp("_main_most");
    // Experience grows evenly with the score: between 100 and 200, a score of 1 gives 100, 2 gives
    // 150 and 3 gives 200. Multiplying before dividing keeps the half step in whole numbers. Money
    // and critters don't depend on the score.
    StagePrize prize{least + (most - least) * (score - 1) / (kBestScore - 1),
                     realm.stageRewards().cellToInt32(scene + "_main_least", "moneyadd"),
                     realm.stageRewards().cellToInt32(scene + "_main_most", "crittersadd"),
                     {}};
    // Each item is a name and a mark; only those marked "1" are for the first win.
    for (const auto& goods : cellItems(realm.stages().cell(scene, "SCENEDROPGOODSNAME1"), 2)) {
        if (goods[1] == "1")
            prize.firstWin.push_back(goods[0]);
    }
    for (const auto& goods : cellItems(realm.stages().cell(scene, "SCENEDROPGOODSNAME2"), 3)) {
        // Here the occupation stands first and the mark last. Without a player none of these can
        // be chosen.
        if (goods[2] == "1" && realm.player() && goods[0] == std::to_string(realm.player()->occupation))
            prize.firstWin.push_back(goods[1]);
    }
    return prize;
}

void noteWin(GameLink& link, Realm& realm, int score)
{
    Role* role = realm.player();
    const int scene = realm.visit.scene;
    const zConfigTable& stages = realm.stages();
    constexpr int kMastersTrial = 1132;
    // Set before the checks below, so it doesn't depend on a role or a row in the table.
    if (scene == kMastersTrial)
        setVariable(link, realm, "scenewin_1132", 1);
    if (!role || !stages.row(scene))
        return;
    // A win with 2 after one with 3 changes nothing.
    if (const auto best = role->scores.find(scene); best == role->scores.end() || best->second < score)
        setScore(link, *role, scene, score);
    ++role->wins[scene];
    // Asked once the score and the win are in the role. The stages it names start at 0, which any
    // real score beats.
    for (const int next : realm.openStages(*role))
        setScore(link, *role, next, 0);
    // A missing value, or one that isn't a number, counts as 0. The cost can't push it below 0
    // either: 5 less 6 leaves 0.
    const int* stamina = std::get_if<int>(&role->variables["VIT_POINT"]);
    setVariable(link, realm, "VIT_POINT",
                std::max((stamina ? *stamina : 0) - stages.cellToInt32(scene, "SCENECONSUMPTION"), 0));
    finishTaskOf(link, realm, scene);
    countWin(link, realm, scene);
    countForSalary(link, realm, scene);
    tellSevenDays(link, realm);
    advanceActivity(link, realm, kStageActivity, 1);
}

}  // namespace host
