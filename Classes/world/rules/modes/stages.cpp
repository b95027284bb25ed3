/*
 * Builds the chapters of the main road from the scene configuration, the stage table and the
 * player's scores, and reads what winning or sweeping a stage brings. For the chapters, each map's
 * scenes are filtered, and a score together with the table's conditions becomes a state. The rows
 * for experience and money are found by a text formatted with the scene, one for the least and one
 * for the most. Nothing is kept between calls, so a new score shows up only in chapters built
 * after it.
 */
#include "Classes/world/rules/modes/stages.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/reward_days.h"
#include "Classes/world/scene/scene_config.h"
#include "ga/language/format_text.h"

using ga::language::formatText;

namespace {

// Texts that name the rows of the reward table by the scene.
struct RewardRows {
    int least;
    int most;
};
constexpr RewardRows kEliteRows = {10948, 10949}, kMainRows = {10950, 10951};

// Scores from here on keep a stage out of its chapter. They must not get through as a state, where
// 4 would read as kAwaitsAnother.
constexpr int kBeyondScores = 4;

int expOf(const zConfigTable& table, const std::string& row)
{
    // Experience is spread over two columns, and only their sum is what the player gets to see.
    return table.cellToInt32(row, "expadd") + table.cellToInt32(row, "exppassadd");
}

bool isWon(const CPlayer& player, const zConfigTable& stages, int sceneId)
{
    // Scores are kept by chapter and scene, so the chapter of the other stage has to be looked up
    // first.
    return player.GetMapScrore(stages.cellToInt32(sceneId, "INCHAPTER"), sceneId) > 0;
}

int stateOf(const CPlayer& player, const zConfigTable& stages, int sceneId, int score)
{
    // A stage once won keeps its score as its state, whatever the conditions below would say.
    if (score > Stage::kOpen)
        return score;
    const int counterpart = stages.cellToInt32(sceneId, "OPENCORRESPONDING");
    const bool awaitsCounterpart = counterpart != 0 && !isWon(player, stages, counterpart);
    // With a negative score the stage comes into sight only if it has a counterpart and that one
    // is won; without a counterpart it stays locked.
    if (score < Stage::kOpen)
        return counterpart != 0 && !awaitsCounterpart ? Stage::kAwaitsAnother : Stage::kLocked;
    const int previous = stages.cellToInt32(sceneId, "PRESCENEID");
    const bool awaitsPrevious = previous != 0 && !isWon(player, stages, previous);
    // With a score of 0, both the previous stage and the counterpart must be won. A 0 in either
    // column means that there is no such condition.
    return awaitsPrevious || awaitsCounterpart ? Stage::kAwaitsAnother : Stage::kOpen;
}

Chapter buildChapter(const CPlayer& player, const zConfigTable& table, int id,
                     const SceneConfigMgr::Scenes& scenes)
{
    Chapter chapter;
    chapter.id = id;
    for (const auto& [sceneId, config] : scenes) {
        // Only scenes that the map shows and whose difficulty in the table is 0 become stages of a
        // chapter.
        if (!config->bshowinminimap || table.cellToInt32(sceneId, "SCENEDIFFICULTY") != 0)
            continue;
        const int score = player.GetMapScrore(id, sceneId);
        if (score >= kBeyondScores)
            continue;
        // Set again by each stage that is kept, so the last one names the chapter.
        chapter.name = config->mapnameid;
        chapter.stages.push_back({.sceneId = sceneId,
                                  .name = config->scenenameid,
                                  .state = stateOf(player, table, sceneId, score),
                                  .imageSet = static_cast<unsigned>(config->sceneimagesetid),
                                  .isSpecial = config->sceneiconid == 5,
                                  .gate = table.cell(sceneId, "TRAIN_NPC")});
    }
    return chapter;
}

}  // namespace

const Stage* Chapter::find(int difficulty, int place) const
{
    if (difficulty < 0 || difficulty >= kDifficulties || place < 0 || place >= size())
        return nullptr;
    // With 21 stages a difficulty has 7, so difficulty 1 and place 2 give index 9. With fewer than
    // 3 stages the size is 0 and every place is refused above.
    return &stages[difficulty * size() + place];
}

std::vector<Chapter> BuildChapters(const CPlayer& player)
{
    std::vector<Chapter> chapters;
    const zConfigTable* table = GetCustomsPassInformationTable();
    if (!table)
        return chapters;
    for (const auto& [map, scenes] : SceneConfigMgr::GetInstance()->byMap()) {
        // A map whose scenes were all filtered out makes no chapter.
        if (Chapter chapter = buildChapter(player, *table, map, scenes); !chapter.stages.empty())
            chapters.push_back(std::move(chapter));
    }
    return chapters;
}

StageRewards GetStageRewards(int sceneId, bool isElite)
{
    StageRewards rewards;
    if (const zConfigTable* table = GetSceneRewrdTable()) {
        const RewardRows& rows = isElite ? kEliteRows : kMainRows;
        const std::string least = formatText(rows.least, sceneId), most = formatText(rows.most, sceneId);
        rewards.exp = {expOf(*table, least), expOf(*table, most)};
        rewards.money = {table->cellToInt32(least, "moneyadd"), table->cellToInt32(most, "moneyadd")};
    }
    if (const zConfigTable* table = GetCustomsPassInformationTable()) {
        rewards.goods = ParseGoods(table->cell(sceneId, "SCENEDROPGOODSNAME1"), kKeyAndFlag);
        std::ranges::move(ParseGoods(table->cell(sceneId, "SCENEDROPGOODSNAME2"), kKeyAndFlagByOccupation),
                          std::back_inserter(rewards.goods));
        // Flags 0, 1, 0, 1 become 1, 1, 0, 0; stable, so that within each group the goods of the
        // first column still precede those of the second.
        std::ranges::stable_partition(rewards.goods, IsForFirstWin);
    }
    return rewards;
}

SweepTerms GetSweepTerms(int sceneId, int difficulty)
{
    const zConfigTable* table = GetSceneRewrdTable();
    if (!table || difficulty < 0 || difficulty > 1)
        return {};
    // A sweep is paid by the upper row, the one that also gives the most in GetStageRewards.
    const std::string row = formatText((difficulty == 1 ? kEliteRows : kMainRows).most, sceneId);
    const std::string_view currency = table->cell(row, "paytype");
    using enum SweepTerms::Currency;
    // Any other word, or none, makes the currency None, though the price is read all the same.
    // Experience counts only if its first column is positive: 100 and 50 give 150, but 0 and 50
    // give 0.
    return {.currency = currency == "gold"    ? Gold
                        : currency == "money" ? Money
                                              : None,
            .price = table->cellToInt32(row, "price"),
            .exp = table->cellToInt32(row, "expadd") > 0 ? expOf(*table, row) : 0,
            .money = table->cellToInt32(row, "moneyadd"),
            .critters = table->cellToInt32(row, "crittersadd")};
}

std::vector<Goods> GetSweepDrops(int sceneId)
{
    const zConfigTable* table = GetCustomsPassInformationTable();
    if (!table)
        return {};
    std::vector<Goods> drops = ParseGoods(table->cell(sceneId, "SCENEDROPGOODSNAME1"), kKeyAndFlag);
    // Of the goods by occupation only those with flag 0 are added, so the ones of a first win,
    // with flag 1, stay out.
    std::ranges::copy_if(ParseGoods(table->cell(sceneId, "SCENEDROPGOODSNAME2"), kKeyAndFlagByOccupation),
                         std::back_inserter(drops), [](const Goods& goods) { return goods.flag == 0; });
    return drops;
}

int GetSceneRewardFactor(int sceneId)
{
    const zConfigTable* table = GetWeekActivityTable();
    // Without the table nothing is doubled.
    return table && NextRewardDay(table->cell(sceneId, "weekday")) == GetDayInWeek() ? 2 : 1;
}
