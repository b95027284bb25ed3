/*
 * Checks how the scene file is read and how the loaded scenes answer questions about stages and
 * monsters. Building the TestWorld loads kScenes into the SceneConfigMgr singleton, along with a
 * drop table and the texts that form its row and column names. The tests then ask that manager for
 * a scene by id and difficulty and look at its fields, drops and rewards. The last test also loads
 * further files, which replaces what the manager holds.
 */
#include "Classes/world/scene/scene_config.h"

#include "tests/support/test_world.h"

using testing::ElementsAre;
using testing::FieldsAre;
using testing::Key;

namespace {

// Scene 7 has the odd cases within a scene: attributes of the wrong kind, elements to skip, names
// in different cases. 8 appears twice, and 9 has a difficulty without stages.
constexpr const char* kScenes = R"(<Root>
  <Scene id="7" mapid="1" ischeckbag="1" Minx="-1" Maxx="50" BgMusic="a.mp3" AngerCooling="false" huodongname="x">
    <Easy VITexpend="6" failType="3" timeOut="90" npcObjectID="4">
      <Stages>
        <stage startx="0" endx="15" stagemaxmonster="5">
          <monster objectid="1" mindex="30" posx="6.5" posy="-2" sleeptime="400" firstatk="false" sloweffect="true">
            <dropgoods dropgoodsorigname="herb"/><dropgoods dropgoodsorigname="gold"/>
            <dropgoods dropgoodsorigname="Gold"/><dropgoods dropgoodsorigname="Exp"/><dropgoods/>
          </monster>
          <remark objectid="9"/>
          <monster objectid="2" ignoreonstage="1"/>
          <monster objectid="3" ignoreonstage="2" iskeymonster="1"/>
        </stage>
        <stage startx="15" endx="30"><monster objectid="5"/></stage>
      </Stages>
      <Rewards><EndRewardB ExpAdd="20">
        <MoneyLottery usemoney="100">
          <LotteryItem type="Goods" origname="herb" min="1" max="2"/><LotteryItem/><LotteryItem type="Luck"/>
        </MoneyLottery>
        <GoldLottery usegold="3"><LotteryItem type="Gold" max="9"/></GoldLottery>
      </EndRewardB></Rewards>
    </Easy>
    <Hard><Stages><stage stagemaxmonster="5">
      <monster firstatk="false"><dropgoods dropgoodsorigname="gold"/><dropgoods dropgoodsorigname="Money"/></monster>
    </stage></Stages></Hard>
  </Scene>
  <Scene id="8" mapid="1"><Easy><Stages/></Easy></Scene>
  <Scene id="8" mapid="2" ischeckbag="true" Maxx="9"><Hard><Stages/></Hard></Scene>
  <Scene id="9" mapid="1"><Easy><Stages/></Easy><Dream/></Scene>
</Root>)";

// world comes first because building it loads the scenes. The manager itself is a singleton and
// outlives each fixture.
struct SceneConfigTest : testing::Test {
    TestWorld world{{"data/sceneconfig.xml", kScenes},
                    {"data/smonsterdrop.csv", table("KEY,DROP1,DROP8,DROP9\n7_easy,money,ore,never")},
                    {TestWorld::kTexts, "10522,%d_easy\n10523,%s%n\n10525,DROP%d\n"}};
    SceneConfigMgr& scenes = *SceneConfigMgr::GetInstance();
};

TEST_F(SceneConfigTest, IsReadWithTheResources)
{
    const SceneConfig* scene = scenes.getSceneConfig(7, kLevelEasy);
    // Stops the test here, since the pointer is used on the next lines.
    ASSERT_TRUE(scene);
    EXPECT_TRUE(scene->ischeckbag);
    EXPECT_FALSE(scene->AngerCooling);
    EXPECT_EQ(scene->BgMusic, "a.mp3");
    // The attribute holds x, which isn't a number and reads as 0. sceneiconid isn't written at all
    // and is -1.
    EXPECT_EQ(scene->huodongname, 0);
    EXPECT_EQ(scene->sceneiconid, -1);
    EXPECT_THAT(scene->expend.at(kLevelEasy), FieldsAre(6, 0, 0, 0, 3, 90, 4));

    const MonsterStage* easy = scene->getStage(0, kLevelEasy);
    EXPECT_EQ(easy->stagemaxmonster, 5);
    // The remark between the monsters isn't counted.
    ASSERT_EQ(easy->monsters.size(), 3u);
    EXPECT_THAT(easy->monsters[0], FieldsAre(1, 30, 6.5f, -2, "", 0, 0, 0, 400, 0, 0, true, false));
    const MonsterStage* hard = scene->getStage(0, kLevelHard);
    // The XML gives Hard a stagemaxmonster of 5 and a firstatk of false, but they read 0 and true.
    // The same 5 is taken over on Easy.
    EXPECT_EQ(hard->stagemaxmonster, 0);
    EXPECT_TRUE(hard->monsters[0].firstatk);

    // ore comes from DROP8 of row 7_easy, while DROP9 is past the columns that are read. The
    // result is sorted, capitals first. Case matters: Easy keeps Gold and leaves out gold, whereas
    // Hard keeps gold.
    EXPECT_THAT(scene->dropNames.at(kLevelEasy), ElementsAre("Gold", "herb", "ore"));
    EXPECT_THAT(scene->dropNames.at(kLevelHard), ElementsAre("gold"));
    ASSERT_THAT(scene->rewards.at(kLevelEasy), ElementsAre(Key(1)));
    const SceneRewards& rewards = scene->rewards.at(kLevelEasy).at(EndRewardB);
    EXPECT_EQ(rewards.ExpAdd, 20);
    // The price of a lottery is copied into each of its items. An item without a type stays with
    // type 0, and one with the unknown type Luck is dropped.
    EXPECT_THAT(rewards.moneyLottery,
                ElementsAre(FieldsAre(3, "herb", 1, 2, 100), FieldsAre(0, "", 0, 0, 100)));
    EXPECT_THAT(rewards.goldLottery, ElementsAre(FieldsAre(2, "", 0, 9, 3)));
}

TEST_F(SceneConfigTest, AnswersForStages)
{
    const SceneConfig& scene = *scenes.getSceneConfig(7, kLevelEasy);
    EXPECT_EQ(scene.GetStageMinX(kLevelEasy, 1), 15);
    EXPECT_EQ(scene.GetStageMaxX(kLevelEasy, 1), 30);
    // Stage 2 is past the last one, so the scene's own Maxx answers; below the first stage it is
    // Minx.
    EXPECT_EQ(scene.GetStageMaxX(kLevelEasy, 2), 50);
    EXPECT_EQ(scene.GetStageMinX(kLevelEasy, -1), -1);
    // Monsters 1 and 3 count. An ignoreonstage of 1 takes monster 2 out, but the 2 on monster 3
    // doesn't.
    EXPECT_EQ(scene.GetNoIgnorMonstarNumByStage(kLevelEasy, 0), 2);
    EXPECT_EQ(scene.GetNoIgnorMonstarNumByStage(kLevelDream, 0), 0);
    EXPECT_EQ(scene.GetKeyMonstarNumByStage(kLevelEasy, 0), 1);
    EXPECT_TRUE(scene.IsSlowEffect(kLevelEasy, 0, 1));
    // Monster 1 is slowed in stage 0; stage 1 has no such monster.
    EXPECT_FALSE(scene.IsSlowEffect(kLevelEasy, 1, 1));
    EXPECT_TRUE(scene.IsKeyMonster(kLevelEasy, 0, 3));

    // The object id, whether it counts, and whether it is ignored.
    for (const auto& [id, counts, isIgnored] : {std::tuple{1, true, false},
                                                {2, false, true},
                                                {3, true, true},
                                                {5, true, false},
                                                {9, false, true}}) {
        // The two answers aren't opposites: monster 3 counts and is ignored as well, because any
        // ignoreonstage but 0 makes it ignored. An unknown monster, 9, is ignored too.
        EXPECT_EQ(scene.IsExistMonster(kLevelEasy, id), counts) << id;
        EXPECT_EQ(scenes.TheMonsterIsIgnoreonstage(7, kLevelEasy, id), isIgnored) << id;
    }
    // Where the scene has no such difficulty, the answer is false instead.
    EXPECT_FALSE(scenes.TheMonsterIsIgnoreonstage(7, kLevelDream, 2));
}

TEST_F(SceneConfigTest, KeepsTheLastOfAnIdAndDropsScenesWithoutStages)
{
    // The second scene 8 replaces the first as a whole, so Easy is gone and the scene has moved
    // from map 1 to map 2.
    EXPECT_FALSE(scenes.getSceneConfig(8, kLevelEasy));
    ASSERT_TRUE(scenes.getSceneConfig(8, kLevelHard));
    // ischeckbag is written as "true" here, which doesn't switch it on; the "1" of scene 7 does.
    EXPECT_FALSE(scenes.getSceneConfig(8, kLevelHard)->ischeckbag);
    // The Dream without stages costs scene 9 its Easy as well, and the scene is missing from map
    // 1.
    EXPECT_FALSE(scenes.getSceneConfig(9, kLevelEasy));
    EXPECT_THAT(scenes.byMap().at(1), ElementsAre(Key(7)));
    EXPECT_THAT(scenes.byMap().at(2), ElementsAre(Key(8)));

    // These loads have to stay last: after them scene 7 is gone, so a load that fails doesn't keep
    // the earlier scenes.
    world.write("empty.xml", "<Root/>");
    EXPECT_FALSE(scenes.loadfile("empty.xml"));
    EXPECT_FALSE(scenes.loadfile("missing.xml"));
    EXPECT_FALSE(scenes.getSceneConfig(7, kLevelEasy));
}

}  // namespace
