// Walking, flying and sliding over the ground, and what the other players are told of it.
#include <gmock/gmock.h>

#include "Classes/world/actor/monster.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "tests/support/test_world.h"

using PathAStar::IsBlock;
using testing::ElementsAre;

namespace {

// Steps by whole cells of 0.125 and leaves out the right and upper bounds: 7 to 7.5 makes four
// columns.
void buildWall(float left, float right, float low, float high)
{
    for (float x = left; x < right; x += PathAStar::kCellSize) {
        for (float y = low; y < high; y += PathAStar::kCellSize)
            PathAStar::EnableBlock(x, y, true);
    }
}

// A record of type 1, number 247: the header, then these words.
template <class... Words>
TestWorld::Record extended(Words... words)
{
    TestWorld::Record record{1, 247};
    // Bytes 2 to 16 of the header stay zero. The arguments then go in as raw bytes, in order, so
    // their C++ type sets the width: 5.f adds four bytes, while 5.0 would add eight and match
    // nothing.
    record.resize(17);
    (record.insert(record.end(), reinterpret_cast<uint8_t*>(&words), reinterpret_cast<uint8_t*>(&words + 1)),
     ...);
    return record;
}

TEST(ShapeMotion, WalksRoundAWallAndTellsTheOthers)
{
    TestWorld world;
    world.enter(TestWorld::kSharedFight).SetNeedSyncAIMessage(true);
    buildWall(7, 7.5f, -4, -1);
    CMonster& walker = world.addMonster(0, 5, -3);
    const uint32_t id = walker.GetID();

    walker.AutoMoveTo(10, -3, true, kWalk);
    // Has to start below -1, the top of the wall, as the path is expected to lead over it.
    float highest = -4;
    int frames = 0;
    for (; frames < 200 && !walker.IsArrive(); ++frames) {
        world.frame();
        highest = std::max(highest, walker.GetPosY());
        EXPECT_FALSE(IsBlock(walker.GetPosX(), walker.GetPosY()))
            << walker.GetPosX() << ", " << walker.GetPosY();
    }
    EXPECT_GE(highest, -1);
    EXPECT_LT(frames * TestWorld::kFrame, 3000) << "some seven units, and no slower at each corner";
    EXPECT_NEAR(walker.GetPosX(), 10, 0.125f);
    EXPECT_NEAR(walker.GetPosY(), -3, 0.125f);

    // As commander it reports the new place, the move, with its goal 99 cut to 40, and the stop.
    // After SetIsCommander(false) the same kinds of call add no record.
    walker.AICSetPos(12, -2, -1);
    walker.AutoMoveTo(99, -2, true);
    walker.StopMove(true);
    walker.SetIsCommander(false);
    walker.AICSetPos(0, 0, 1);
    walker.AutoMoveTo(13, -2, true);
    walker.StopMove(true);
    EXPECT_THAT(world.sentAround(),
                ElementsAre(extended(37, 2, id, 5.f, -3.f, 10.f, -3.f), extended(40, 2, id, 12.f, -2.f, -1),
                            extended(37, 2, id, 12.f, -2.f, 40.f, -2.f), extended(421, 2, id, 12.f, -2.f)));
}

TEST(ShapeMotion, AStepHasItsSpeed)
{
    TestWorld world;
    world.enter();
    // In 100 ms speed 4 covers 0.4 at a run. Walking makes three quarters of that, 0.3, and the
    // step in y four fifths, 0.32; a way of 0.2 ends at its goal.
    const struct {
        float dx, dy;
        ENUM_RUN_STATE run;
        float way;
    } cases[] = {{3, 0, kRun, 0.4f},
                 {-3, 0, kWalk, 0.3f},
                 {0, 2, kRunOrWalk, 0.32f},
                 {0.2f, 0, kRun, 0.2f},
                 {0, 0, kRun, 0}};
    for (const auto& [dx, dy, run, way] : cases) {
        CMonster& walker = world.addMonster(0, 5, -3);
        walker.MoveStep(5, -3, 5 + dx, -3 + dy, 4, false, run);
        world.frame(100);
        EXPECT_NEAR(std::hypot(walker.GetPosX() - 5, walker.GetPosY() + 3), way, 1e-5f) << dx << ", " << dy;
        EXPECT_EQ(walker.GetDir() < 0, dx < 0);
    }
}

TEST(ShapeMotion, WhoIsThrownUpComesDownOnFreeGround)
{
    TestWorld world;
    world.enter();
    CMonster& thrown = world.addMonster(0, 5, -2);
    thrown.MoveOffset(2, 1, 4, -10);
    world.frame(101);
    EXPECT_EQ(thrown.GetPosY(), -2) << "a frame too long";
    world.frame(100);
    // Speed times time: 5 + 2 x 0.1 = 5.2 and -2 + 4 x 0.1 = -1.6. The pull of -10 then lowers the
    // upward speed from 4 to 3.
    EXPECT_FLOAT_EQ(thrown.GetPosX(), 5.2f);
    EXPECT_FLOAT_EQ(thrown.GetPosY(), -1.6f);

    thrown.MoveOffset(0, 0, 0, 0);
    thrown.BeginCannotMove(100);
    EXPECT_FLOAT_EQ(thrown.GetCurMoveOffsetVel().y, 3) << "neither ends the flight";
    // The wall fills the ground under the flight from -2.25 up, so the landing place lies just
    // below its lower edge.
    buildWall(5, 6, -2.25f, 1);
    world.run(1500);
    EXPECT_FALSE(thrown.IsFloating());
    EXPECT_FLOAT_EQ(thrown.GetPosX(), 5.2f);
    EXPECT_FLOAT_EQ(thrown.GetPosY(), -2.251f) << "from -1.501 down by 1, 2 and 3 cells";
}

TEST(ShapeMotion, AStoppedSkillThrowsNobodyUpAgain)
{
    TestWorld world({{"data/skill.csv", table("ID,SKILLAI\n5,held.lua")}, {"held.lua", ""}});
    world.enter();
    CMonster& shape = world.addMonster(0, 5, -2);
    shape.MoveOffset(0, 0, 4, -20, false);
    // 4 up against -20 is back down after 0.4 s, so the throw is over before the skill begins.
    world.run(1000);
    ASSERT_TRUE(shape.UseSkill(5));
    shape.StopSkill();
    EXPECT_FALSE(shape.IsSkillRunning() || shape.IsFloating());
}

TEST(ShapeMotion, PushesEndAtLimitsWallsAndEdges)
{
    TestWorld world;
    world.enter();
    buildWall(20, 21, -4, 4);
    // The distances fit steps of 33 ms, at speed 5 some 0.165 long. The limit 1 is passed by the
    // seventh step, 5 + 1.155; six steps from 19 end at 19.99, as a seventh would be in the wall;
    // a push of 100 ms has three, 0.495.
    const struct {
        float from;
        void (*push)(CShape&);
        float to;
    } cases[] = {
        {5, [](CShape& s) { s.MoveOffsetLimit(5, 0.001f, 0, 0, 1); }, 6.16f},
        {5, [](CShape& s) { s.MoveOffset(5, -10, 0, 0); }, 6.33f},  // brakes to a standstill
        {19, [](CShape& s) { s.MoveOffset(5, 0.001f, 0, 0); }, 19.99f},
        {1, [](CShape& s) { s.MoveOffset(-5, -1, 0, 0); }, 0.5f},
        {5, [](CShape& s) { s.NewMoveOffset(5, 0, 0, 0, 100); }, 5.495f},
        {39, [](CShape& s) { s.NewMoveOffset(5, 0, 0, 0, 900); }, 39.75f},
        {5,
         [](CShape& s) {
             // A fixed monster ignores both kinds of push.
             s.Traits().fixPos = 1, s.MoveOffset(5, 1, 5, -1), s.NewMoveOffset(5, 0, 0, 0, 900);
         },
         5},
        {5, [](CShape& s) { s.JumpTo(10, -2); }, 9.95f},
    };
    for (const auto& [from, push, to] : cases) {
        CMonster& shape = world.addMonster(0, from, -2);
        push(shape);
        world.run(1000);
        EXPECT_NEAR(shape.GetPosX(), to, 0.01f) << "from " << from;
    }
}

}  // namespace
