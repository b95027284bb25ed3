/*
 * Checks the count of skills a player can learn and the wait for his next free draw. Both tests
 * put small tables or saved variables into a TestWorld, set the player's level and means, and
 * compare one number. The skill cases don't depend on each other, since each sets its four inputs
 * anew, while the draw test changes one player step by step, so there the order of the lines
 * counts.
 */
#include "Classes/world/rules/role/learnable_skills.h"

#include <gtest/gtest.h>

#include "Classes/world/player/player.h"
#include "Classes/world/rules/goods/free_draws.h"
#include "tests/support/test_world.h"

namespace {

TEST(LearnableSkills, CountsWhatHeIsOldEnoughForAndCanPay)
{
    TestWorld world(
        {{"data/skill.csv", table("ID,OCC,POS,SKILLTYPE,UNLOCKLEV,CONSUMETYPR\n"
                                  "7,1,1,0,5,1\n8,1,0,0,1,1\n9,1,2,1,1,2\n10,1,3,0,1,3\n11,2,1,0,1,3")},
         {"data/skillupgradeparam.csv",
          table("LEVEL,1_levellimit,1_spiritpower,2_gold\n1,1,10,-1\n4,30,20,0\n5,6,50,0")}});
    LearnableSkills skills;
    skills.LoadOccSkillInfo();
    CPlayer& player = world.player();
    player.GetPlayerProperty()->m_nOcc = 1;

    // Skill 9, of SKILLTYPE 1, holds back skill 10 while the occupation level is 0: {5, 0, 10}
    // gives 1, from skill 7 alone. With {{7, 3}} at level 10, row 4 asks for level 30 and is
    // passed over for row 5, which asks for 6 and costs 50.
    const struct {
        const char* what;
        int level, occupationLevel, power;
        PlayerSkills::Map learned;
        int count;
    } kCases[] = {
        {"too young; the occupation's skill ends the count", 4, 0, 10, {}, 0},
        {"old enough", 5, 0, 10, {}, 1},
        {"too poor", 5, 0, 9, {}, 0},
        {"a negative price is never paid; the skill behind it is free", 5, 1, 10, {}, 2},
        {"never beyond his own level", 3, 0, 99, {{7, 3}}, 0},
        {"the next level", 30, 0, 20, {{7, 3}}, 1},
        {"the first one that he is old enough for", 10, 0, 50, {{7, 3}}, 1},
        {"and its price", 10, 0, 49, {{7, 3}}, 0},
        {"the last level", 30, 0, 99, {{7, 5}}, 0},
    };
    for (const auto& c : kCases) {
        player.SetLevel(c.level);
        player.SetOccLevel(c.occupationLevel);
        player.SaveVarInt("SPRITE_ALL_POWER", c.power);
        player.m_skills.levels = c.learned;
        EXPECT_EQ(skills.CountLearnableSkills(player), c.count) << c.what;
    }
}

TEST(FreeDraws, ComeWithTheLevelAndTheTime)
{
    TestWorld world;
    CPlayer& player = world.player();
    player.SaveVarInt("DW_FREE_PRAY_TIME", 1000);
    player.SaveVarInt("DW_FREE_MONEY_PRAY_TIME", 1060);
    player.SetLevel(19);
    EXPECT_EQ(GetFreeDrawWait(player, 1000), 60);
    player.SetLevel(20);
    EXPECT_EQ(GetFreeDrawWait(player, 1000), 0);
    player.SaveVarInt("DW_FREE_MONEY_PRAY_NUM", 5);
    // 999 is a second before the first saved time, and -1 means that there is no wait to give.
    // Level 23 alone turns the same moment into 0.
    EXPECT_EQ(GetFreeDrawWait(player, 999), -1);
    player.SetLevel(23);
    EXPECT_EQ(GetFreeDrawWait(player, 999), 0) << "the draw for gold";
}

}  // namespace
