/*
 * Drives a player by key states, automatic commands and passing time, and checks where he goes,
 * what he tells others and what he finds around him. The fixture puts him at (10, -2) with 150 HP
 * and 50 MP; hold() sets the keys and steers the world in steps of 50 ms. For movement seen by
 * others, the records he sends are fed to a second player in the same scene, whose position must
 * then agree with his. The remaining tests cover recovery and the search for monsters and goods.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <numbers>

#include "Classes/net/records/requests.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "tests/support/test_world.h"

namespace {

constexpr float kPi = std::numbers::pi_v<float>;

// Left, right, up, down.
using Keys = PlayerKeys::State;

// A player of level 1 has 200 HP and 100 MP, and regains 7 and 3.
const std::vector<TestWorld::File> kFiles = {
    {"data/playerattribute.csv", table("LEVEL,HP,MP,HPRECOVER,MPRECOVER\n1,200,100,7,3")},
    {"data/monster.csv", table("ID,HP,LEVEL\n7,1,1")},
};

class PlayerMoveTest : public testing::Test {
protected:
    PlayerMoveTest()
    {
        // The level has to be set first, as the final values come from its row in kFiles.
        player.SetLevel(1);
        player.UpdatePlayerFinalProperty();
        enter(TestWorld::kTown);
    }

    void enter(int scene)
    {
        world.enter(scene);
        player.SetPosXY(10, -2);
        world.frame();
        // Set after the frame and below the maxima of 200 and 100, so that recovery has room to
        // show.
        player.SetHP(150);
        player.SetMP(50);
    }
    // Frames of 50 ms.
    void hold(Keys keys, int frames = 1)
    {
        // The keys stay down after hold() returns, until another call replaces them.
        player.m_keys.state = keys;
        while (frames--)
            world.steer(50);
    }

    TestWorld world{kFiles};
    CPlayer& player = world.player();
};

TEST_F(PlayerMoveTest, KeysTurnAndMoveHim)
{
    // A step of 50 ms is 0.2 long sideways, which is 4 a second, but 0.12 up or down. A diagonal
    // step of 0.16 and 0.12 is again 0.2 long. Opposite keys cancel the movement but still turn
    // him: left wins over right, and up over down.
    const struct {
        Keys keys;
        float direction, dx, dy;
    } cases[] = {
        {{1, 0, 0, 0}, -kPi / 2, -0.2f, 0},
        {{0, 1, 0, 0}, kPi / 2, 0.2f, 0},
        {{0, 0, 1, 0}, 0, 0, 0.12f},
        {{0, 0, 0, 1}, kPi, 0, -0.12f},
        {{1, 0, 1, 0}, -kPi / 4, -0.16f, 0.12f},
        {{1, 0, 0, 1}, -3 * kPi / 4, -0.16f, -0.12f},
        {{0, 1, 1, 0}, kPi / 4, 0.16f, 0.12f},
        {{0, 1, 0, 1}, 3 * kPi / 4, 0.16f, -0.12f},
        {{1, 1, 0, 0}, -kPi / 2, 0, 0},
        {{0, 0, 1, 1}, 0, 0, 0},
    };
    for (const auto& each : cases) {
        // Back to the start, so that each row measures a single step.
        player.SetPosXY(10, -2);
        hold(each.keys);
        EXPECT_FLOAT_EQ(player.GetDir(), each.direction);
        EXPECT_NEAR(player.GetPosX(), 10 + each.dx, 1e-5);
        EXPECT_NEAR(player.GetPosY(), -2 + each.dy, 1e-5);
    }
    // The four keys are numbered 0 to 3; a number past them counts as not pressed.
    EXPECT_FALSE(player.GetKeyState(4));
}

TEST_F(PlayerMoveTest, HeSlidesAlongAWallAndOthersSeeHimEndAtTheSamePlace)
{
    // Two columns of blocked cells to his left, from y = -4 up to 4, longer than the way he
    // slides.
    for (float y = -4; y < 4; y += PathAStar::kCellSize)
        for (const float x : {9.3f, 9.45f})
            PathAStar::EnableBlock(x, y, true);
    // The lambda sets the ID before the scene takes ownership.
    CPlayer& echo = *world.scene().AddObject([] {
        auto other = std::make_unique<CPlayer>();
        other->SetID(2);
        return other;
    }());
    echo.SetLevel(1);
    // Index of the first record the echo has not been given. Each record is passed on once, right
    // after the frame in which it was sent.
    size_t relayed = 0;
    const auto holdAndRelay = [&](Keys keys, int frames) {
        while (frames--) {
            hold(keys);
            const auto records = world.sentAround<Cmd::tagSyncKeyMoveState>();
            for (; relayed < records.size(); ++relayed) {
                const auto& told = records[relayed];
                echo.KeyMoveFromForOthers(told.keys[0], told.keys[1], told.keys[2], told.keys[3], told.x,
                                          told.y, told.dir);
            }
        }
    };

    holdAndRelay({1, 0, 1, 0}, 10);
    for (const CPlayer* each : {&player, &echo}) {
        // Three steps reach x = 9.52; a fourth would end at 9.36, inside the wall. The upward part
        // goes on for all 10 frames, to y = -0.8.
        EXPECT_NEAR(each->GetPosX(), 10 - 3 * 0.16f, 1e-4);
        EXPECT_NEAR(each->GetPosY(), -2 + 10 * 0.12f, 1e-4);
    }
    // Releasing the keys sends a second record, after which both positions agree exactly and not
    // just within a tolerance.
    holdAndRelay({}, 3);
    EXPECT_EQ(echo.GetPosX(), player.GetPosX());
    EXPECT_EQ(echo.GetPosY(), player.GetPosY());
    EXPECT_EQ(world.scene().m_figures.directionChanges, 2u);

    const auto records = world.sentAround();
    // Thirteen frames give two records, one for the start and one for the stop: frames with
    // unchanged keys send nothing.
    ASSERT_EQ(records.size(), 2u);
    const RecordReader first(records[0]);
    EXPECT_EQ(first.size(), 49u);
    EXPECT_EQ(first.as<uint8_t>(1), 36);
    EXPECT_EQ(first.as<uint32_t>(17), TestWorld::kPlayerId);
    EXPECT_EQ(first.as<uint32_t>(21), 150u);
    EXPECT_EQ(first.as<uint32_t>(25), 50u);
    // The position after the first step, 10 - 0.16 and -2 + 0.12, not the one he started from.
    EXPECT_FLOAT_EQ(first.as<float>(29), 9.84f);
    EXPECT_FLOAT_EQ(first.as<float>(33), -1.88f);
    EXPECT_FLOAT_EQ(first.as<float>(37), -kPi / 4);
    EXPECT_FLOAT_EQ(first.as<float>(41), 4);
    // The four key bytes, left, right, up and down, read as one little-endian number: 1, 0, 1, 0.
    EXPECT_EQ(first.as<uint32_t>(45), 0x00010001u);
    EXPECT_EQ(RecordReader(records[1]).as<uint32_t>(45), 0u);

    // A position that is not a number is refused: the echo neither moves nor starts walking.
    echo.KeyMoveFromForOthers(1, 0, 0, 0, NAN, 0, 0);
    EXPECT_EQ(echo.GetPosX(), player.GetPosX());
    EXPECT_FALSE(echo.IsKeyMove());
}

TEST_F(PlayerMoveTest, InAFightOfHisOwnHeKeepsHisSideAndTellsNobody)
{
    enter(TestWorld::kStage);
    hold({1, 0, 1, 0});
    hold({0, 0, 1, 0}, 2);
    // In a stage, up and down do not turn him. Left and up makes him face left, and he still does
    // when only up is held.
    EXPECT_FLOAT_EQ(player.GetDir(), -kPi / 2);
    EXPECT_TRUE(world.sent().empty());
}

TEST_F(PlayerMoveTest, KeysEndAnAutomaticWalkButDoNotMoveAHelplessPlayer)
{
    player.pushAutoCommand(std::make_unique<ACAutoMoveTo>(20, -2));
    hold({}, 3);
    EXPECT_GT(player.GetPosX(), 10);
    // One frame with a key down empties the queue and ends the walk towards x = 20.
    hold({1, 0, 0, 0});
    EXPECT_TRUE(player.m_autoCommands.empty());
    EXPECT_TRUE(player.IsArrive());

    const float x = player.GetPosX();
    // Each hindrance lasts 100 ms, and the frames held under it take no more than that. He may
    // turn meanwhile, as the direction shows, but x must not change; without HP he does not walk
    // either.
    player.BeginHardStraight(100);
    hold({1, 0, 0, 0}, 2);
    player.BeginCannotMove(100);
    hold({0, 1, 0, 0});
    EXPECT_FLOAT_EQ(player.GetDir(), kPi / 2);
    player.SetHP(0);
    hold({1, 0, 0, 0}, 3);
    EXPECT_EQ(player.GetPosX(), x);
    EXPECT_FALSE(player.IsKeyMove());
}

TEST_F(PlayerMoveTest, HeRecoversEveryFiveSecondsAndOnlyMpWhileDead)
{
    // Exactly 5000 ms are not enough; the recovery comes with the millisecond after, adding 7 HP
    // and 3 MP.
    world.frame(5000);
    EXPECT_EQ(player.GetHP(), 150u);
    world.frame(1);
    EXPECT_EQ(player.GetHP(), 157u);
    EXPECT_EQ(player.GetMP(), 53u);
    player.SetHP(0);
    world.frame(5001);
    EXPECT_EQ(player.GetHP(), 0u);
    EXPECT_EQ(player.GetMP(), 56u);
}

TEST_F(PlayerMoveTest, HeFindsMonstersAndGoodsAroundHim)
{
    enter(TestWorld::kStage);
    const auto monsterAt = [&](float x) {
        CMonster& monster = world.addMonster(7, x, -2);
        monster.SetCamp(kCampMonsters);
        monster.SetMaxHP(1);
        monster.SetHP(1);
        monster.SetVisible(true);
        monster.EnableCanBeAttack(true);
        return &monster;
    };
    CMonster* outOfSight = monsterAt(30);
    CMonster* far = monsterAt(14);
    CMonster* near = monsterAt(9);
    // The nearer monster is now passed over by default, so the one 4 away is found. Passing true
    // lets the near one count again.
    near->Traits().ignoresBuffs = true;
    EXPECT_EQ(player.FindDesMonster(), far);
    EXPECT_EQ(player.FindDesMonster(true), near);
    // A monster exactly at the given range still counts: from 10 to 14 is 4.
    EXPECT_EQ(player.GetNearMonsterID(4), far->GetID());
    EXPECT_EQ(player.GetNearMonsterID(0.5f), 0u);
    EXPECT_FALSE(player.checkShapeInViewPoint(*outOfSight));
    EXPECT_TRUE(player.CheckShapeInAround(*near, -1.5f));

    // Both count as 0 away.
    CGoods* last = nullptr;
    // At equal distance the one added later is found.
    for (const float x : {10.4f, 10.9f}) {
        auto goods = CGoods::Take();
        goods->SetID(CGameObject::GetClientInCreaseID());
        goods->SetPosXY(x, -2);
        last = world.scene().AddObject(std::move(goods));
    }
    EXPECT_EQ(player.FindScenePickUp(), last);
}

}  // namespace
