/*
 * Puts effects under the scene, an actor or a skill, moves the clock by chosen amounts and checks
 * where an effect stands and at which step it marks itself as deleted. The fixture supplies a
 * player, a wolf at (6, 1) and a skill that the player uses on the wolf. A test sets an effect's
 * motion first and then drives it alone through step, which passes the time and calls its AI once.
 */
#include "Classes/world/objects/effect.h"

#include <gtest/gtest.h>

#include "Classes/world/actor/monster.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "tests/support/test_world.h"

namespace {

struct EffectTest : testing::Test {
    EffectTest()
    {
        skill.SetSrcShape(kTypePlayer, TestWorld::kPlayerId);
        // The wolf stays its target, though the next search finds nobody.
        skill.AddInBeAttachList(0, &wolf, true);
        skill.CalculateDestShapes(0);
    }

    CEffect& add(CGameObject& parent, EffectMotion motion)
    {
        CEffect& effect = *parent.AddObject(std::make_unique<CEffect>());
        effect.SetEffectType(motion);
        return effect;
    }
    // For it alone, so that it is still there when it has deleted itself.
    void step(CEffect& effect, int milliseconds)
    {
        world.pass(milliseconds);
        effect.AI(nullptr, world.frustum());
    }

    TestWorld world{{"scene.lua", R"(
        function Spark()
            local spark = this:AddEffect()
            spark:SetVel(3, 4)
            spark:SetScale(2)
            spark:SetEffectLife(-1)
            return spark:GetVel().y * spark:GetScale() * spark:GetEffectLife()
        end)"}};
    CScene& scene = world.enter();
    CMonster& wolf = world.addMonster(1, 6, 1);
    CSkill skill{1};
};

TEST_F(EffectTest, RidesOnItsActorUntilItsLifeIsOver)
{
    wolf.SetScale(2);
    CEffect& glow = *wolf.AddEffect(0, 500, kAttachChest);
    glow.SetEffectType(kEffectFlies);
    glow.SetEffectScale(1.5f);
    glow.SetXOffset(1);
    glow.AmendTypeFixAngle(180);
    step(glow, 500);
    // The offset is added unscaled, 6 + 1 = 7, while the two scales multiply, 2 * 1.5 = 3. The
    // life of 500 ms must be exceeded, so at exactly 500 the effect is still there.
    EXPECT_EQ(glow.GetPosX(), 7);
    EXPECT_EQ(glow.GetScale(), 3);
    EXPECT_FLOAT_EQ(glow.GetDir(), wolf.GetDir() + 3.1415927f);
    EXPECT_FALSE(glow.IsDelete());
    step(glow, 1);
    EXPECT_TRUE(glow.IsDelete());
}

TEST_F(EffectTest, FliesUntilItFallsTooLow)
{
    CEffect& stone = add(scene, kEffectFlies);
    stone.SetEffectLife(-1);
    stone.SetVel(2, 0);
    stone.SetAcc(0, -1);
    stone.SetZOffset(0.5f);
    stone.LessThanYPosDelete(-0.5f);
    step(stone, 1000);
    step(stone, 1000);
    EXPECT_EQ(stone.GetPosX(), 4);
    // Each second changes the speed first and then the height: -1 and -2 make -3, plus the offset
    // 0.5. This is well below the limit of -0.5, yet the effect ends only in the following step.
    EXPECT_EQ(stone.GetPosZ(), -2.5f);
    EXPECT_FALSE(stone.IsDelete());
    step(stone, 1);
    EXPECT_TRUE(stone.IsDelete());
}

TEST_F(EffectTest, HomesInOnTheTargetOfItsSkill)
{
    world.player().SetPosXYZ(2, -2, 0);
    wolf.SetPosZ(0);
    CEffect& bolt = add(skill, kEffectHomes);
    bolt.SetFollowSpeed(2500);  // five units in two seconds, whatever its life
    step(bolt, 33);
    EXPECT_EQ(bolt.GetPosX(), 2);
    EXPECT_EQ(bolt.GetPosY(), 1) << "never on or below the line 0";
    // After 1500 of 2000 ms it has covered three quarters of the way (4, 3) from the player: 2 + 3
    // = 5 and -2 + 2.25 = 0.25. The first 33 ms do not count, as they only put it at its start.
    step(bolt, 1500);
    EXPECT_EQ(bolt.GetPosX(), 5);
    EXPECT_EQ(bolt.GetPosY(), 0.25f);
    step(bolt, 499);
    EXPECT_FALSE(bolt.IsDelete());
    step(bolt, 1);
    EXPECT_TRUE(bolt.IsDelete());

    CEffect& arrived = add(skill, kEffectHomes);
    arrived.SetFollowToWhichSide(kSkillUser);
    // It starts at the user and is sent to the user, so its way is 0 long and its first step ends
    // it.
    step(arrived, 33);
    EXPECT_TRUE(arrived.IsDelete());
    EXPECT_EQ(arrived.GetPosX(), 2);
}

TEST_F(EffectTest, EndsWithTheActorThatItNeeds)
{
    for (const EffectMotion motion : {kEffectFollows, kEffectHomes, kEffectReturns}) {
        CEffect& effect = add(skill, motion);
        effect.SetFixWhichSide(kSkillTarget);
        effect.SetGravSrcType(kTypeMonster);
        effect.SetGravSrcID(wolf.GetID());
        step(effect, 10);
        EXPECT_FALSE(effect.IsDelete()) << motion;
    }
    scene.DeleteChildObject(&wolf);
    for (CEffect* effect : skill.Children<CEffect>(kTypeEffect)) {
        step(*effect, 10);
        EXPECT_TRUE(effect->IsDelete()) << effect->GetEffectType();
    }
}

TEST_F(EffectTest, TurnsAndComesBack)
{
    CEffect& blade = add(scene, kEffectReturns);
    blade.SetEffectLife(-1);
    blade.SetPosXY(6, 1);
    blade.SetVel(-10, 0);
    blade.SetAcc(-0.001f, 0);
    blade.SetBeginFlyPos(4.5f, 1);
    blade.SetGravSrcType(kTypeMonster);
    blade.SetGravSrcID(wolf.GetID());
    // Outward it covers one unit in 100 ms. At 4 it has passed the turning point 4.5, and from
    // there half a unit a step brings it back to the wolf at 6. The step after its arrival deletes
    // it.
    for (const float x : {5.0f, 4.0f, 4.5f, 5.0f, 5.5f, 6.0f}) {
        step(blade, 100);
        EXPECT_NEAR(blade.GetPosX(), x, 0.001f);
        EXPECT_FALSE(blade.IsDelete());
    }
    EXPECT_NEAR(blade.GetScale(), 0.5f, 0.001f);
    step(blade, 100);
    EXPECT_TRUE(blade.IsDelete());
}

TEST_F(EffectTest, PointsFromOnePlaceToAnother)
{
    CEffect arrow;
    EXPECT_EQ(arrow.SetRotZ(0, 0, 1, 0), 0);
    EXPECT_FLOAT_EQ(arrow.SetRotZ(0, 0, 0, 1), 1.5707964f);
    // Straight down is 3/2 pi and not -pi/2, so the angles asked for here are not negative.
    EXPECT_FLOAT_EQ(arrow.SetRotZ(0, 0, 0, -1), 4.712389f);
    EXPECT_EQ(arrow.SetRotZ(1, 1, 1, 1), 0);
}

TEST_F(EffectTest, ObeysScripts)
{
    EXPECT_EQ(scene.ExcuteScriptFunction("Spark"), -8);
}

}  // namespace
