/*
 * Checks the way from scene to scene, found in a map of links, and the stages read from a table.
 */
#include "Classes/world/rules/modes/scene_route.h"

#include <gtest/gtest.h>

#include "tests/support/test_world.h"

namespace {

// As "1>2:npc 2>4:npc ".
std::string way(int from, int to)
{
    // The path starts with a step that belongs to no way, which shows that an old path is emptied
    // even if none is found.
    SceneRoute::Path path{{99, {}}};
    GetSceneRoute().GetSceneToScenePath(from, to, path);
    std::string text;
    for (const auto& [scene, step] : path)
        text += std::to_string(scene) + ">" + std::to_string(step.to) + ":" + step.npc + " ";
    return text;
}

TEST(SceneRoute, TakesTheFewestStepsAndAmongEqualsTheLowerScene)
{
    const TestWorld world({{"data/wordtrainroad.xml", R"(<roads>
        <MAPID id="1"><TOMAPID id="3" trainnpcorinam="c"/><TOMAPID id="2" trainnpcorinam="b"/>
                      <TOMAPID id="2" trainnpcorinam="again"/><TOMAPID id="8" trainnpcorinam=""/></MAPID>
        <MAPID id="2"><TOMAPID id="4" trainnpcorinam="d"/><TOMAPID id="1" trainnpcorinam="back"/></MAPID>
        <MAPID id="3"><TOMAPID id="4" trainnpcorinam="e"/><TOMAPID id="5" trainnpcorinam="f"/></MAPID>
        <MAPID id="4"><TOMAPID id="5" trainnpcorinam="g"/></MAPID></roads>)"}});

    EXPECT_EQ(way(1, 2), "1>2:b ");
    // Scenes 2 and 3 both lead to 4 in two steps, and 2 is taken although 3 is listed first.
    EXPECT_EQ(way(1, 4), "1>2:b 2>4:d ");
    // By 3 it is two steps, by 2 and 4 it would be three.
    EXPECT_EQ(way(1, 5), "1>3:c 3>5:f ");
    // A link without an NPC, like that to 8, is no way.
    for (const auto& [from, to] : {std::pair{1, 1}, {5, 1}, {1, 8}, {-3, 2}, {1, 2'000'000'000}})
        EXPECT_EQ(way(from, to), "") << from << " to " << to;

    GetSceneRoute().LoadWordTrainRoadFile("data/missing.xml");
    // A file that can't be read still drops the old links.
    EXPECT_EQ(way(1, 2), "");
}

TEST(SceneRoute, OnlyHardStagesHaveOneBeforeThem)
{
    const TestWorld world({{"data/customspassinformation.csv",
                            table("ID,INCHAPTER,TRAIN_NPC,DIFFICULTY,SCENEDIFFICULTY,PRESCENEID\n"
                                  "11,2,gate,1,0,10\n12,3,gate,2,1,11")}});
    const auto& stages = GetSceneRoute().stages();
    // The table says 10, but SCENEDIFFICULTY 0 makes this an easy stage.
    EXPECT_EQ(stages.at(11).preSceneId, 0);
    EXPECT_TRUE(stages.at(12).isHard);
    EXPECT_EQ(stages.at(12).preSceneId, 11);
    EXPECT_EQ(stages.at(12).preChapter, 3);
}

}  // namespace
