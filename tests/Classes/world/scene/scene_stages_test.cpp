/*
 * Checks how a fight moves through the stages of its level and when it ends as won or lost.
 * start() writes the configuration, loads it and enters the scene; dies() then reports deaths, and
 * living() and told() show which monsters count and what the page script was told. The script's
 * functions only append to a string, so a result announced twice would show as two entries.
 * Results are announced while frames run, which is why told() runs one before it asks.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Classes/lua/lua_script.h"
#include "Classes/net/records/scene.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "tests/support/test_world.h"

using testing::ElementsAre;

namespace {

struct Stages : testing::Test {
    // `level`: the attributes of its only level.
    void start(const std::string& stages, const std::string& level = "")
    {
        world.write("data/sceneconfig.xml", "<Scenes><Scene id='1' isfightmap='1' Miny='-3' Maxy='0'><Easy " +
                                                level + "><Stages>" + stages +
                                                "</Stages></Easy></Scene></Scenes>");
        world.write("data/monster.csv", table("ID,HP,LEVEL\n7,1,1"));
        world.write("interface/CommonPage.lua", R"(
            local told = ""
            function preonbattewin(scene) told = told .. "won" end
            function preonbattefailed(scene, why) told = told .. "lost" .. why end
            function Told() return told end)");
        world.load();
        world.enter().ResetSceneInfo();
        world.scene().OnLoadingFinished();
    }
    // A limit of 0 means no limit: all monsters of the stage come at once.
    static std::string stage(int end, const std::string& monsters, int limit = 0)
    {
        return "<stage startx='0' endx='" + std::to_string(end) + "' stagemaxmonster='" +
               std::to_string(limit) + "'>" + monsters + "</stage>";
    }
    static std::string monster(int id, const std::string& more = "")
    {
        return "<monster objectid='" + std::to_string(id) + "' mindex='7' posx='9' posy='-2' " + more + "/>";
    }
    // Only reports the death to the scene. The monster keeps its health and stays findable, unlike
    // after KillSelf().
    void dies(unsigned id)
    {
        world.scene().OnShapeDied(world.scene().GetMonsterByID(id), &world.player(), true);
    }
    const std::vector<uint32_t>& living() { return world.scene().m_waves.m_stageMonsters; }
    std::string told()
    {
        world.frame();
        return GetCommonPageScript()->call<std::string>("Told");
    }

    TestWorld world;
};

TEST_F(Stages, RefillUpToTheirLimitAlsoBehindThoseThatDoNotCount)
{
    start(stage(20, monster(1, "ignoreonstage='1'") + monster(2) + monster(3) + monster(4), 2));
    // Monster 1 takes one of the two places although it is not listed, so 3 has to wait until 1
    // dies.
    EXPECT_THAT(living(), ElementsAre(2));
    dies(1);
    EXPECT_THAT(living(), ElementsAre(2, 3));
    dies(3);
    EXPECT_THAT(living(), ElementsAre(2, 4));
    dies(2);
    EXPECT_EQ(told(), "");
    dies(4);
    EXPECT_EQ(told(), "won");
}

TEST_F(Stages, TheNextOneWaitsForItsScriptWhenABystanderDies)
{
    start(stage(20, monster(1) + monster(2, "ignoreonstage='1'")) + stage(40, monster(3), 2));
    dies(1);
    dies(2);
    // Stage 1 was cleared by the first death. The second must not refill from stage 2, although
    // its limit of 2 leaves room; those monsters come only with CreateMonsterByStage().
    EXPECT_THAT(living(), ElementsAre());

    world.scene().DeleteShape(kTypeMonster, 3);  // the preloaded one
    EXPECT_EQ(world.scene().CreateMonsterByStage(), 1);
    EXPECT_FALSE(world.scene().GetMonsterByID(3)->IsDelete());
}

TEST_F(Stages, MayBringMonstersUnderTheIdsOfThoseThatLieDead)
{
    world.write("data/monsterbase.csv", table("LEVEL,HP\n1,50"));
    start(stage(20, monster(1)) + stage(40, monster(1) + monster(2)));
    CMonster* fallen = world.scene().GetMonsterByID(1);
    fallen->KillSelf();
    EXPECT_EQ(world.scene().GetCurRefreshNum(), 1);
    // Both monsters of stage 2 are created, though the body of the first stage still holds ID 1.
    EXPECT_EQ(world.scene().CreateMonsterByStage(), 2);

    // The lookup must find the newcomer, with the full 50 health of its level and nothing left
    // over from the fallen one.
    CMonster& next = *world.scene().GetMonsterByID(1);
    EXPECT_EQ(next.GetHP(), 50u);
    EXPECT_FALSE(next.IsInHardStraight());
    next.KillSelf();
    world.scene().GetMonsterByID(2)->KillSelf();
    EXPECT_EQ(told(), "won");
}

TEST_F(Stages, AKeyMonsterClearsOneAndTheOthersCountForTheNext)
{
    start(stage(20, monster(1, "iskeymonster='1'") + monster(2)) + stage(40, monster(3)));
    // The key monster's death clears the stage while 2 still lives, so the bound moves on to the
    // end of stage 2, x = 40. Monster 2 then counts along with 3, and the win needs both deaths.
    dies(1);
    EXPECT_EQ(world.scene().GetCurRefreshNum(), 1);
    EXPECT_EQ(world.scene().GetMaxPosX(), 40);
    EXPECT_EQ(world.scene().CreateMonsterByStage(), 1);
    dies(3);
    EXPECT_EQ(told(), "");
    dies(2);
    EXPECT_EQ(told(), "won");
}

TEST_F(Stages, EndWhenAScriptHasChosenALevelThatTheSceneLacks)
{
    start(stage(20, monster(1, "ignoreonstage='1'")) + stage(40, monster(2)));
    // The configuration has only the Easy level, so no further stage is found after this one and
    // its end wins the fight.
    world.scene().SetSceneLevel(kLevelDream);
    dies(1);
    EXPECT_EQ(told(), "won");
}

TEST_F(Stages, AWinWaitsForTheSlowKillAndBeatsALateLoss)
{
    start(stage(20, monster(1, "sloweffect='true'") + monster(2, "ignoreonstage='1'")),
          "failType='2' npcObjectID='2'");
    // The win is settled first but held back by the slow kill. The death of NPC 2 would by itself
    // lose a fight of failType 2, and must not replace the waiting win.
    dies(1);
    dies(2);
    world.run(1900);
    EXPECT_EQ(told(), "");
    world.run(200);
    world.scene().DisplayMap(nullptr, world.frustum());  // which ends the darkness
    EXPECT_EQ(told(), "won");
}

TEST_F(Stages, TheFirstLossEndsTheFight)
{
    const std::string monsters = stage(20, monster(1) + monster(2, "ignoreonstage='1'"));
    // failType 3 joins both ways to lose: 1 is the time limit, 2 the death of the NPC. The script
    // receives the same numbers as the reason.
    const std::string rules = "failType='3' timeOut='2' npcObjectID='2'";
    start(monsters, rules);
    dies(2);
    // This runs past the limit of 2 seconds, yet no second loss follows the first.
    world.run(3000);
    EXPECT_EQ(told(), "lost2");

    start(monsters, rules);
    world.run(1900);
    EXPECT_EQ(told(), "");
    world.run(200);
    dies(2);
    EXPECT_EQ(told(), "lost1");
}

TEST_F(Stages, BeginAnewWhenTheTablesAreLoadedAgain)
{
    start(stage(20, monster(1)) + stage(40, monster(2)));
    dies(1);
    // Loading puts the scene back to its first stage, so the death of the same monster clears it
    // once more.
    world.load();
    EXPECT_EQ(world.scene().GetCurRefreshNum(), 0);
    dies(1);
    EXPECT_EQ(world.scene().GetCurRefreshNum(), 1);
}

TEST_F(Stages, TheResultTellsTheTimeUsedOfALimit)
{
    start(stage(20, monster(1)), "failType='1' timeOut='60'");
    world.run(7500);
    dies(1);
    world.frame();
    world.forgetSent();
    world.scene().SetMsgState(0);
    world.frame();
    const auto& sent = world.sent();
    ASSERT_EQ(sent.size(), 2u);
    EXPECT_EQ(sent[0].size(), 117u);
    EXPECT_EQ(sent[1].size(), 33u);
    // After 7.5 of 60 seconds 52.5 are left, cut to 52 whole seconds. The time used is thus sent
    // as 8, not 7.
    EXPECT_EQ(RecordReader(sent[1]).as<uint32_t>(21), 60u - 52u);
}

}  // namespace
