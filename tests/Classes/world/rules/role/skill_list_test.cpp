/*
 * Checks the list of skills with the price of each next level, the texts that describe a skill,
 * and the split of levels into stages. The tables in kFiles serve the first two: the list joins
 * skill.csv with what the player has learned and with skillupgradeparam.csv, and the texts fill
 * their $...$ places from the same rows. The description tests build a SkillEntry by hand, so they
 * need the tables but no player.
 */
#include "Classes/world/rules/role/skill_list.h"

#include <gmock/gmock.h>

#include "Classes/world/player/player.h"
#include "tests/support/test_world.h"

namespace {

using testing::ElementsAre;
using testing::Field;
using enum SkillState;

// 1 and 5 to 7 are ordinary, with a gap at the second place; 8 is of rage, and 9 isn't listed.
const std::vector<TestWorld::File> kFiles = {
    {"data/skill.csv",
     table(
         "ID,OCC,POS,SKILLTYPE,UNLOCKLEV,CONSUMETYPR,PROMOTIONLEARN,SKILLNAME,ATTRIBUTR,ATTRIBUTR_NEXT,COOL\n"
         "1,1,1,0,1,3,0,0,1,2,2500\n5,1,3,0,5,3,0,0,3,0,0\n6,1,4,0,1,3,1,0,0,0,0\n7,1,5,0,1,3,0,0,0,0,0\n"
         "8,1,1,1,1,3,0,0,4,4,0\n9,1,0,0,1,3,0,0,0,0,0\n20,2,1,0,1,3,0,0,0,0,0")},
    {"data/skillupgradeparam.csv", table("LEVEL,3_levellimit,3_money,3_gold,3_critters,3_spiritpower,cost\n1,"
                                         "1,100,0,0,0,11\n5,9,500,2,3,4,15\n"
                                         "6,10,600,0,0,0,16")},
    {"data/skillupgrade.csv", table("LEVEL,power_name1,power_name\n1,0.15,0.15\n5,0.5,30\n6,0.6,40")},
    {"data/angercontinuoustime.csv", table("LEVEL,8_CONTINUOUSTIME\n1,1500\n2,2500")},
    {TestWorld::kTexts,
     "1,$power_name1@1$% $power_name@1$ $power_name@10@2$ $COOL@B$ $cost@A$ $$x$y$ 5$\n"
     "2,$power_name@1$ L$x@C$ $x@0$ $x@C$\n3,a$b\n4,$T@B$\n"},
};

TEST(SkillListTest, ListsWhatAPlayerKnowsAndWhatTheNextLevelTakes)
{
    TestWorld world(kFiles);
    CPlayer& player = world.player();
    player.GetPlayerProperty()->m_nOcc = 1;
    player.SetLevel(4);
    // Skill 1 is at level 4, so its price comes from row 5. Skill 7 is at 50, a level with no row
    // after it.
    player.m_skills.levels = {{1, 4}, {7, 50}};
    const auto skill = [](int id, SkillState state, int level, unsigned money) {
        return testing::AllOf(Field(&SkillEntry::id, id), Field(&SkillEntry::state, state),
                              Field(&SkillEntry::level, level),
                              Field(&SkillEntry::next, Field(&SkillPrice::money, money)));
    };
    // A place beyond their number is never reached.
    EXPECT_THAT(ListSkills(player, {.type = SkillType::Ordinary}),
                ElementsAre(skill(1, Learned, 4, 500), skill(5, Locked, 0, 0), skill(6, Locked, 0, 0)));
    // Level 5 meets the UNLOCKLEV of skill 5, and occupation level 1 opens skill 6, which has
    // PROMOTIONLEARN 1. Until then both are Locked and show a price of 0.
    player.SetLevel(5);
    player.SetOccLevel(1);
    // There are four ordinary skills, so places 1 to 4 are walked and skill 7 at place 5 is left
    // out. The empty place 2 becomes an entry with id -1.
    EXPECT_THAT(ListSkills(player, {.type = SkillType::Ordinary, .keepsGaps = true}),
                ElementsAre(skill(1, Learned, 4, 500), skill(-1, Locked, 0, 0), skill(5, Learnable, 0, 100),
                            skill(6, Learnable, 0, 100)));
    EXPECT_THAT(ListSkills(player, {.type = SkillType::Rage}), ElementsAre(skill(8, Learnable, 0, 100)));
    EXPECT_THAT(ListSkills(player, {.occupation = 2}), ElementsAre(skill(20, Learnable, 0, 100)));
    // Without a type the list does contain skill 7, and a mastered skill has nothing left to pay.
    EXPECT_THAT(ListSkills(player, {}).back(), skill(7, Mastered, 50, 0));
}

TEST(SkillListTest, FillsItsTextsWithNumbers)
{
    TestWorld world(kFiles);
    // An unlearned skill, at level 0, is described with the numbers of level 1. There 0.15 gives
    // 15 before a percent sign but 0 without one, and an unknown name such as $y$ leaves nothing
    // behind.
    SkillEntry skill = {.id = 1, .costType = 3, .effect = 1, .nextEffect = 2};
    EXPECT_EQ(DescribeSkill(skill, SkillTime::Seconds), "15% 0 0 2 11 x 5$");
    skill.state = Learned;
    skill.level = 5;
    // @10@2 divides by 10 and multiplies by 2, so 30 gives 6. COOL is 2500, shown as 2.5 in tenths
    // and as 2 in whole seconds.
    EXPECT_EQ(DescribeSkill(skill, SkillTime::Tenths), "50% 30 6 2.5 15 x 5$");
    EXPECT_EQ(DescribeSkill(skill, SkillTime::Tenths, 1), "60% 40 8 2.5 16 x 5$");
    // C stands for the level limit of row 6, which is 10; $x@0$ leaves an empty place between two
    // spaces.
    EXPECT_EQ(DescribeNextSkillLevel(skill, SkillTime::Tenths), "40 L10  10");
    skill.effect = 3;
    EXPECT_EQ(DescribeSkill(skill, SkillTime::Tenths), "a$b");

    // The time of a rage skill comes from column 8_CONTINUOUSTIME, named after its id: 1500 gives
    // 1.5.
    SkillEntry rage = {.id = 8, .state = Learned, .level = 1, .costType = 3, .effect = 4, .nextEffect = 4};
    EXPECT_EQ(DescribeSkill(rage, SkillTime::OfRage), "1.5");
    EXPECT_EQ(DescribeNextSkillLevel(rage, SkillTime::OfRage), "2.5");
}

TEST(SkillListTest, CountsFiveStepsAStage)
{
    // Level 6 opens stage 2 at step 1. Level 0 is a case of its own: it belongs to stage 1 but
    // doesn't end a stage, although it divides by five.
    const struct {
        int level, stage, step;
        bool isLast;
    } cases[] = {{0, 1, 0, false}, {1, 1, 1, false}, {5, 1, 5, true}, {6, 2, 1, false}, {50, 10, 5, true}};
    for (const auto& [level, stage, step, isLast] : cases) {
        SCOPED_TRACE(level);
        EXPECT_EQ(SkillStage(level).stage, stage);
        EXPECT_EQ(SkillStage(level).step, step);
        EXPECT_EQ(EndsSkillStage(level), isLast);
    }
}

}  // namespace
