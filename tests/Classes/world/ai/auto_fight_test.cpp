/*
 * Tests the AI that fights on a character's behalf: choosing a target, walking up, chaining
 * skills, striking back, retreating and wandering. The fixture builds a small world from CSV, XML
 * and Lua text, and runUntil steers it frame by frame until a condition on the AI or a monster
 * holds. Both skills end in the Lua function Blow, which takes HP and appends the skill's ID to a
 * string, so blows() tells the order of the strikes.
 */
#include "Classes/world/ai/auto_fight.h"

#include <gtest/gtest.h>

#include "Classes/lua/lua_script.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "tests/support/source_path.h"
#include "tests/support/test_world.h"

namespace {

// IDs of the rows in data/ai.csv below, so both must change together. A NORMAL_ATTACK of 1 leaves
// only skill 11 to start with, and 0 leaves only skill 12.
enum Row : uint32_t { kFierce = 1, kChaining = 2, kTimid = 3 };

// Every blow takes 10 HP, and is noted.
const std::vector<TestWorld::File> kFiles = {
    {"data/ai.csv", table("ID,THINK_TIME,ATTACK,DEATTACK,STAND_TIME,ISFARAWAY,NORMAL_ATTACK\n"
                          "1,100,1,1,2000,0,1\n2,100,1,0,2000,0,0\n3,100,0,0,2000,0,1")},
    {"data/aiskilltree.csv", table("ID,SECOND\n12,11")},
    {"data/skill.csv",
     table("ID,SKILLCOOLDOWN,BREAK,X_LEFT_DISTANCE,X_RIGHT_DISTANCE,Y_TOP_DISTANCE,Y_BOTTOM_DISTANCE\n"
           "11,0,1,0.5,2,1,1\n12,0,1,0.5,2,1,1")},
    {"data/skillset.xml", R"(<Skills><skill id="11,12" skilltime="400" functionname="Blow">
                             <hurtstages><stage from="100" to="200"/></hurtstages></skill></Skills>)"},
    {"data/monster.csv", table("ID,HP,LEVEL,MODELID\n7,1,1,11")},
    {"public_lua/commonskill.lua", R"(
        blows = ""
        function Blows() return blows end
        function Blow(skill)
            skill:CalculateDestShapes(0)
            for i = 0, skill:GetDestCount() - 1 do
                blows = blows .. skill:GetSkillID() .. " "
                local target = skill:GetDestShape(i)
                target:SetHP(target:GetHP() - 10)
            end
        end)"},
};

class AutoFightTest : public testing::Test {
protected:
    AutoFightTest()
    {
        world.enter();
        player.SetLevel(1);
        player.SetModelID(11);
        player.m_skills.levels = {{11, 1}, {12, 1}};
        player.m_skills.slots = {{0, 11}, {1, 12}};
        // HP is filled after a frame with the new level, model and skills, so that it matches the
        // maximum as it stands then.
        world.frame();
        player.SetHP(player.GetMaxHP());
    }

    // One that only stands there.
    CMonster& addDummy(float x, float y = -2, uint32_t hp = 30)
    {
        CMonster& monster = world.addMonster(7, x, y);
        monster.SetIsDefaultAI(false);
        monster.SetCamp(kCampMonsters);
        monster.SetVisible(true);
        monster.EnableCanBeAttack(true);
        monster.SetMaxHP(hp);
        monster.SetHP(hp);
        return monster;
    }
    // Counts game time, one kFrame a step. The condition is asked before each step and once more
    // at the end, so one that already holds costs no frame, and one met by the last step still
    // counts.
    template <class Done>
    bool runUntil(Done isDone, int milliseconds = 60'000)
    {
        for (; milliseconds > 0 && !isDone(); milliseconds -= TestWorld::kFrame)
            world.steer();
        return isDone();
    }
    std::string blows() { return GetCommonSkillScript()->call<std::string>("Blows"); }

    // Has to stay ahead of player and ai: both refer into it, and members are initialised in the
    // order of their declaration.
    TestWorld world{kFiles, sourcePath("sample/")};
    CPlayer& player = world.player();
    CAAI& ai = player.GetAAI();
};

TEST_F(AutoFightTest, WalksUpToOneMonsterAfterTheOtherAndStrikesIt)
{
    const ShapeRef far(&addDummy(22, -0.5f));
    const ShapeRef near(&addDummy(9));
    // A dead monster may already be gone from the world, so a failed look-up counts as dead too.
    const auto isDead = [](ShapeRef monster) { return !monster.find() || monster.find()->GetHP() == 0; };
    player.StartAAI(kFierce);

    ASSERT_TRUE(runUntil([&] { return isDead(near); }));
    EXPECT_NEAR(player.GetPosX(), 9, 3);
    EXPECT_FALSE(isDead(far));
    ASSERT_TRUE(runUntil([&] { return isDead(far); }));
    // 30 HP at 10 a blow make three strikes for each monster, six in all.
    EXPECT_EQ(blows(), "11 11 11 11 11 11 ");
    world.steer();
    EXPECT_EQ(ai.GetTarget(), nullptr);
    EXPECT_EQ(ai.GetState(), CAAI::AI_STAND);
}

TEST_F(AutoFightTest, FollowsASkillWithTheNextOfItsChain)
{
    const CMonster& monster = addDummy(6, -2, 300);
    player.StartAAI(kChaining);
    ASSERT_TRUE(runUntil([&] { return monster.GetHP() == 0; }));
    // The normal attack has no chance of its own here: it comes only behind the other skill.
    EXPECT_TRUE(blows().starts_with("12 "));
    // 300 HP last for thirty blows, so the chain has to start over many times.
    EXPECT_NE(blows().find("12 11 "), std::string::npos);
    EXPECT_EQ(blows().find("11 11 "), std::string::npos);
}

TEST_F(AutoFightTest, ChoosesTheNearestEnemyAndKeyMonstersFirst)
{
    player.SetPosX(10);
    player.StartAAI(kFierce);
    const auto chosen = [&] {
        ai.LockNearAnemy();
        return ai.GetTarget();
    };
    CMonster& hidden = addDummy(30);
    hidden.SetVisible(false);
    addDummy(41);
    // Neither will do: one is invisible, the other 31 away from the player at 10. Once listed
    // among the stage monsters, the hidden one is chosen all the same.
    EXPECT_EQ(chosen(), nullptr);
    world.scene().m_waves.m_stageMonsters.push_back(hidden.GetID());
    EXPECT_EQ(chosen(), &hidden);

    CMonster& first = addDummy(12);
    addDummy(8);
    // 12 and 8 are both 2 away from the player, and the one added first is expected. The key
    // monster then wins although it is 10 away.
    EXPECT_EQ(chosen(), &first);
    CMonster& key = addDummy(20);
    key.SetFirstAttack(true);
    EXPECT_EQ(chosen(), &key);

    // The lock outlives Reset and outranks the key monster. It holds even after its monster is
    // deleted: nothing else is chosen until StopGuaJi releases it.
    ai.LockOneAnemy(&first);
    ai.Reset();
    EXPECT_EQ(chosen(), &first);
    world.scene().DeleteChildObject(&first);
    world.run(500);
    EXPECT_EQ(chosen(), nullptr);
    player.StopGuaJi();
    EXPECT_EQ(chosen(), &key);
}

TEST_F(AutoFightTest, StrikesBackAtWhoeverHurtsIt)
{
    addDummy(15);
    CMonster& attacker = addDummy(30);
    player.StartAAI(kFierce);
    ASSERT_TRUE(runUntil([&] { return ai.GetState() == CAAI::AI_RUN_ATTACK; }));
    // A single lost hit point is enough to turn the AI, provided the attacker is passed along as
    // its source.
    player.LostHP(1, false, &attacker);
    world.steer();
    EXPECT_EQ(ai.GetTarget(), &attacker);
}

TEST_F(AutoFightTest, ATimidOneBacksAwayOrSlipsOutOfItsCorner)
{
    CMonster& monster = addDummy(3, -3);
    for (const auto& [x, state] : {std::pair{2.f, CAAI::AI_RUN_CIRCLE}, {20.f, CAAI::AI_RUN_ARRAY}}) {
        // The first round ends while the AI is still running, so the player is brought to rest
        // before being moved.
        player.SetPlayerStand();
        player.SetPosXY(x, -3);
        // The monster stands 1 to the right each time. At x 2 there is hardly any room to back
        // away to the left, at x 20 there is plenty.
        monster.SetPosX(x + 1);
        player.StartAAI(kTimid);
        ASSERT_TRUE(runUntil([&] { return ai.GetState() != CAAI::AI_STAND; }));
        EXPECT_EQ(ai.GetState(), state);
    }
    ASSERT_TRUE(runUntil([&] { return ai.GetState() == CAAI::AI_STAND; }));
    EXPECT_LE(player.GetPosX(), 19);
    EXPECT_EQ(blows(), "");
}

TEST_F(AutoFightTest, AloneItWandersAfterAWhileOrFollowsTheArrow)
{
    player.SetPosX(10);
    player.StartAAI(kFierce);
    const auto hasLeft = [&] { return ai.GetState() != CAAI::AI_STAND; };
    // STAND_TIME is 2000 in this row: nothing may happen for 1900 ms, and the walk has to begin
    // within the next 200.
    EXPECT_FALSE(runUntil(hasLeft, 1900));
    ASSERT_TRUE(runUntil(hasLeft, 200));
    EXPECT_EQ(ai.GetState(), CAAI::AI_RUN_ARROUND);
    ASSERT_TRUE(runUntil([&] { return !hasLeft(); }));
    EXPECT_NEAR(player.GetPosX(), 10, 4);

    const float x = player.GetPosX();
    world.scene().ShowGo(10);
    // With the arrow shown, the AI sets out at once instead of waiting for its STAND_TIME again.
    ASSERT_TRUE(runUntil(hasLeft, 200));
    ASSERT_TRUE(runUntil([&] { return !hasLeft(); }));
    EXPECT_GE(player.GetPosX(), x + 3);
    EXPECT_NEAR(player.GetPosY(), -1.5f, 0.3f);
}

TEST_F(AutoFightTest, OneWithoutSkillsOnlyStands)
{
    CMonster& monster = addDummy(4);
    monster.StartAAI(kFierce);
    world.run(1000);
    // It still picks the player as its target, but has no skill to use on it.
    EXPECT_EQ(monster.GetAAI().GetTarget(), &player);
    EXPECT_EQ(monster.GetCurSkill(), nullptr);
}

}  // namespace
