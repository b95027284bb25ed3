/*
 * Checks who may hurt whom and whether a target lies within reach of an attack. The first test
 * goes through camps and states, the second moves an attacker round a target at the origin and
 * tries both sides of each edge of the area. Both work on bare monsters in a test world, so only
 * the values set here decide the outcome.
 */
#include "Classes/world/actor/attack_range.h"

#include <gtest/gtest.h>

#include "Classes/world/actor/monster.h"
#include "Classes/world/objects/effect.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "tests/support/test_world.h"

namespace {

TEST(AttackRange, CampsAndStatesSayWhoMayBeHurt)
{
    TestWorld world;
    CMonster attacker;
    CMonster target;
    // Different camps may fight and equal ones may not, except that 0 may hurt 0. An attacker of
    // camp -1 can hurt only camp 0 among those tried.
    for (const auto& [ours, theirs, may] : {std::tuple(0, 5, true),
                                            {3, 3, false},
                                            {-1, 2, false},
                                            {-1, 0, true},
                                            {-1, -1, false},
                                            {0, 0, true},
                                            {1, 2, true}}) {
        attacker.SetCamp(ours);
        target.SetCamp(theirs);
        EXPECT_EQ(IsCanHurt(&attacker, &target), may) << ours << " against " << theirs;
    }
    EXPECT_FALSE(IsCanHurt(nullptr, &target) || IsCanHurt(&attacker, nullptr));

    using Change = void (*)(CShape&);
    // The attacker still has camp 1 from the last row, and 1 against 2 is allowed, so each refusal
    // comes from the one state that is changed.
    for (const Change change : std::initializer_list<Change>{
             [](CShape& s) { s.BeginKnockDownTime(9); }, [](CShape& s) { s.BeginGodTime(-1); },
             [](CShape& s) { s.EnableCanBeAttack(false); }, [](CShape& s) { s.SetHP(0); },
             [](CShape& s) { s.SetVisible(false); }}) {
        // Undoes the state before; the camp is set again afterwards so that it can't be the reason
        // for a refusal.
        target.Reset();
        target.SetCamp(2);
        change(target);
        EXPECT_FALSE(IsCanHurt(&attacker, &target));
        // Of these five states, this form overlooks only that the target is hidden.
        EXPECT_EQ(IsCanHurtEx(&attacker, &target), !target.CheckVisible());
    }
}

// Without a model the target's rectangle is the origin.
TEST(AttackRange, TheAreaTurnsWithTheFacing)
{
    TestWorld world({{"data/skill.csv", table("ID,X_RIGHT_DISTANCE,RIGHT_OFFSET\n5,3,2")}});
    CMonster attacker;
    CMonster target;
    attacker.SetCamp(0);
    const struct {
        // The place is the attacker's, so a target ahead of one who faces right means a negative
        // x.
        int type;
        float facing, x, y;
        bool hits;
    } cases[] = {
        {0, 1, -5, 0, true},  {0, 1, -5.1f, 0, false}, {0, 1, 2, 0, true},  {0, 1, 2.1f, 0, false},
        {0, -1, 5, 0, true},  {0, -1, -3, 0, false},   {1, 1, -5, 0, true}, {2, 0.0005f, 5, 0, true},
        {3, -1, -5, 0, true}, {3, -1, 3, 0, false},    {4, 1, 0, 0, false}, {-1, 1, 0, 0, false},
        {0, 1, 0, -3, true},  {0, 1, 0, -3.1f, false}, {0, 1, 0, 1, true},  {0, 1, 0, 1.1f, false},
    };
    for (const auto& [type, facing, x, y, hits] : cases) {
        SCOPED_TRACE(testing::Message()
                     << "type " << type << " facing " << facing << " at " << x << ", " << y);
        attacker.SetPosXY(x, y);
        attacker.SetDir(facing);
        const kmVec3 point{x, y, 0};
        // The area reaches 2 behind, 5 ahead, 3 up and 1 down. Facing right, -5 just hits and -5.1
        // misses, while 2 is the limit behind; facing left, 5 hits and -3 misses.
        EXPECT_EQ(CheckCanAttack(&attacker, &target, type, 2, 5, 3, 1, 0), hits);
        // Given a point instead of an attacker, type 1 never hits; the other types agree.
        EXPECT_EQ(CheckCanAttack(&point, facing, &target, type, 2, 5, 3, 1, 0), hits && type != 1);
    }

    attacker.SetPosXY(-5, 0);
    // The skill reaches 3, too short for a distance of 5. The second form adds the offset of 2 and
    // just gets there.
    EXPECT_FALSE(CheckCanAttack(&attacker, &target, 5u));
    EXPECT_TRUE(CheckCanAttackEx(&attacker, &target, 5u));
    const CEffect spark;
    // An effect can't be attacked, however far the area reaches.
    EXPECT_FALSE(CheckCanAttack(&attacker, &spark, 0, 9, 9, 9, 9, 0));

    target.SetFloating(true);
    target.SetFloatingStaryY(-1);
    // With no reach up or down, the attacker's own height must lie within the floating target's,
    // here from -1 to -0.5.
    for (const auto& [y, hits] : {std::pair(-0.5f, true), {-0.4f, false}, {-1.0f, true}, {-1.1f, false}}) {
        attacker.SetPosXY(0, y);
        EXPECT_EQ(CheckCanAttack(&attacker, &target, 0, 1, 1, 0, 0, 0), hits) << "from " << y;
    }
}

}  // namespace
