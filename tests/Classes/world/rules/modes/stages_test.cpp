/*
 * Checks what the stages of a chapter ask and give: which are open after a player's scores, what a
 * win may bring, and on which days it counts twice. The scenes come from XML and their rules from
 * tables, and the tests compare what is built from both.
 */
#include "Classes/world/rules/modes/stages.h"

#include <gmock/gmock.h>

#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/reward_days.h"
#include "tests/support/test_world.h"

using testing::ElementsAre;

namespace {

// By default the scene is shown in the minimap. One made with no attributes, such as 1000, is
// missing from its chapter.
std::string scene(int id, int map, const std::string& attributes = R"(bshowinminimap="1")")
{
    return "<Scene id=\"" + std::to_string(id) + "\" mapid=\"" + std::to_string(map) + "\" " + attributes +
           "><Easy><Stages/></Easy></Scene>";
}

TEST(StageRules, AreOpenedByTheOnesBeforeAndBesideThem)
{
    TestWorld world(
        {{"data/sceneconfig.xml", "<Scenes>" + scene(1000, 1, "") + scene(1001, 1) + scene(1002, 1) +
                                      scene(1003, 1) + scene(1004, 1) + scene(1005, 1) + scene(1006, 1) +
                                      scene(1007, 1) + scene(1090, 1) + scene(2001, 2) + "</Scenes>"},
         {"data/customspassinformation.csv",
          table("ID,INCHAPTER,SCENEDIFFICULTY,OPENCORRESPONDING,PRESCENEID\n1001,1,0,0,0\n1002,1,0,0,1001\n"
                "1003,1,0,0,1002\n1004,1,0,1001,0\n1005,1,0,1002,0\n1006,1,0,1002,0\n1007,1,0,0,1006\n"
                "1090,1,1,0,0\n2001,2,0,1001,0")}});
    CPlayer& player = world.player();
    const std::pair<int, int> kScores[] = {{1001, 3}, {1002, 0}, {1003, 0}, {1006, 0}, {1007, 4}};
    for (const auto& [id, score] : kScores)
        player.SaveMapScore(1, id, score);

    const std::vector<Chapter> chapters = BuildChapters(player);
    ASSERT_EQ(chapters.size(), 2u);
    std::vector<std::pair<int, int>> states;
    for (const Stage& stage : chapters[0].stages)
        states.emplace_back(stage.sceneId, stage.state);
    // A state of 4 is open without a win and -1 is closed. Neither 1004 nor 1005 has a score: the
    // first opens because 1001 has 3, and the second stays closed because 1002 has 0. 1006 depends
    // on 1002 too, but has a score of its own, if only 0.
    EXPECT_THAT(states, ElementsAre(std::pair(1001, 3), std::pair(1002, 0), std::pair(1003, 4),
                                    std::pair(1004, 4), std::pair(1005, -1), std::pair(1006, 4)));
    EXPECT_EQ(chapters[0].find(1, 0)->sceneId, 1003);
    EXPECT_EQ(chapters[0].find(2, 1)->sceneId, 1006);
    EXPECT_EQ(chapters[0].find(0, 2), nullptr);
    EXPECT_EQ(chapters[0].find(3, 0), nullptr);
    // Stage 2001 is opened by 1001 from another chapter. It is listed, but the chapter's size
    // doesn't count it.
    EXPECT_EQ(chapters[1].stages[0].state, 4);
    EXPECT_EQ(chapters[1].size(), 0);
}

TEST(StageRules, ListWhatAPlayerMayGetWithTheFirstWinBefore)
{
    TestWorld world(
        {{TestWorld::kTexts, "10948,e%d\n10949,E%d\n10950,m%d\n10951,M%d\n"},
         {"data/scenerewrd.csv", table("ID,expadd,exppassadd,moneyadd\nm7,1,2,3\nM7,10,20,30\ne7,5,0,0")},
         {"data/goods.csv", table("ID,index\na,1\nb,2\nc,3\nd,4\nf,5")},
         {"data/customspassinformation.csv",
          table("ID,SCENEDROPGOODSNAME1,SCENEDROPGOODSNAME2\n7,a:0@b:1@c:1:1@d@f:0,2:c:1@3:d:1")}});
    world.player().GetPlayerProperty()->m_nOcc = 2;
    const StageRewards main = GetStageRewards(7, false), elite = GetStageRewards(7, true);
    // The row m7 gives the least and M7 the most, with expadd and exppassadd added: 1 + 2 = 3 and
    // 10 + 20 = 30.
    EXPECT_EQ(std::pair(main.exp.least, main.exp.most), std::pair(3, 30));
    EXPECT_EQ(std::pair(main.money.least, main.money.most), std::pair(3, 30));
    // There is no row E7, so the most stays 0.
    EXPECT_EQ(std::pair(elite.exp.least, elite.exp.most), std::pair(5, 0));
    std::string keys;
    for (const Goods& goods : main.goods)
        keys += goods.key;
    // Goods marked 1 come first, b for everyone and c for occupation 2, then a and f, marked 0. An
    // entry with the wrong number of fields is dropped, like c:1:1 and d, and so is the d meant
    // for occupation 3.
    EXPECT_EQ(keys, "bcaf");
}

TEST(StageRules, RewardTwiceOnTheirDays)
{
    // The table is written for the current day, so the test holds on every day of the week; 9 is
    // no day at all.
    const std::string today = std::to_string(GetDayInWeek());
    TestWorld world({{"data/weekactivity.csv", table("ID,weekday\n5,9@" + today + "\n6,9\n7,")}});
    EXPECT_EQ(GetSceneRewardFactor(5), 2);
    // Another day, an empty list and a scene without a row all leave the reward single.
    for (const int scene : {6, 7, 8})
        EXPECT_EQ(GetSceneRewardFactor(scene), 1);
}

}  // namespace
