// An actor's values, states, choices and wounds, and what scripts see of them.
#include "Classes/world/actor/shape.h"

#include <gmock/gmock.h>

#include "Classes/lua/lua_script.h"
#include "Classes/net/records/actor.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/combat/buffer.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "tests/support/test_world.h"

using testing::ElementsAre;

namespace {

// 5 may not be broken by another skill, 6 and 7 may. 7 leaves the later cells out, so its cooldown
// is empty. Tests that start a skill also have to supply held.lua.
TestWorld::File skills()
{
    return {"data/skill.csv",
            table("ID,SKILLAI,BREAK,SKILLCOOLDOWN,COOLTYPE,X_LEFT_DISTANCE,X_RIGHT_DISTANCE,"
                  "Y_TOP_DISTANCE,Y_BOTTOM_DISTANCE\n"
                  "5,held.lua,0,1000,0,9,9,9,9\n6,held.lua,1,0,1\n7,held.lua,1")};
}

TEST(Shape, TimedStatesKeepTheLongerAndYieldToImmunity)
{
    TestWorld world;
    CMonster shape;
    shape.BeginHardStraight(1000);
    world.pass(200);
    // 800 of the first 1000 are left, so a shorter 300 changes nothing.
    shape.BeginHardStraight(300);
    EXPECT_EQ(shape.GetHardStraightLastTime(), 800);
    shape.BeginCannotMove(800);
    world.pass(800);
    EXPECT_TRUE(shape.IsInHardStraight()) << "with its last millisecond";
    EXPECT_FALSE(shape.IsInCannotMove()) << "without";
    // Zero isn't just a shorter time: it ends the state at once.
    shape.BeginHardStraight(0);
    EXPECT_FALSE(shape.IsInHardStraight());

    // -1 means without end, and a later 10 must not shorten it.
    shape.BeginCannotHardStraight(-1);
    shape.BeginCannotHardStraight(10);
    shape.BeginGodTime(-1);
    world.pass(1'000'000);
    shape.BeginHardStraight(300);
    shape.BeginKnockDownTime(300);
    EXPECT_FALSE(shape.IsInHardStraight() || shape.IsInKnockDown());
    EXPECT_TRUE(shape.IsInGodTime());
    shape.Reset();
    EXPECT_FALSE(shape.IsInGodTime() || shape.IsInCannotHardStraight());
}

TEST(Shape, ABuffIsRenewedUnlessItHasEnded)
{
    TestWorld world({{"data/buffer.csv", table("ID,TIME_LENGTH\n900,5000\n901,5000")}});
    world.enter();
    CMonster& shape = world.addMonster(0, 5, -2);
    CBuffer* slow = shape.AddBuffer(900);
    slow->SetSpeedScale(0.5f);
    slow->AddAttackNum(7);
    shape.AddBufferEx(901, 2, 300)->SetSpeedScale(0.5f);
    EXPECT_EQ(shape.AddBuffer(900), slow);
    EXPECT_EQ(shape.FindBuffer(901)->GetBufferLastTime(), 300u);
    EXPECT_EQ(std::pair(shape.GetFinalAttack(), shape.GetFinalAttack(false)), std::pair(7u, 0u));
    world.frame();
    EXPECT_EQ(shape.GetXSpeed(), 1);

    shape.DelBuffer(900);
    // A deleted buffer isn't revived; a new object takes its number. slow is compared here, not
    // followed. The next frame must not remove the new one along with the old.
    EXPECT_NE(shape.AddBuffer(900), slow);
    world.frame();
    EXPECT_TRUE(shape.GetBuffer(900));
}

TEST(Shape, ChoosesSkillsByWeightAmongThoseThatAreReady)
{
    TestWorld world(
        {skills(), {"held.lua", ""}, {"data/angercontinuoustime.csv", table("ID,6_CONTINUOUSTIME\n0,3000")}});
    world.enter();
    CMonster& shape = world.addMonster(0, 5, -2);
    int heavy = 0;
    // 2 and 3 count as 0 and 1, so the sum is how often 3 came: 1000 x 30 / 40 = 750, with a
    // standard deviation of about 14. Weight 0 must not come up.
    for (int i = 0; i < 1000; ++i)
        heavy += CShape::PieChoose({{1, 0}, {2, 10}, {3, 30}, {4, 0}}) - 2;
    EXPECT_NEAR(heavy, 750, 50);
    EXPECT_EQ(CShape::PieChoose({}), -1);

    // 6 is a thousand times as likely as 5, so a draw of 5 shows that 6 wasn't ready.
    const WeightMap weights{{5, 1}, {6, 1000}};
    EXPECT_TRUE(shape.UseSkill(6));
    EXPECT_TRUE(shape.UseSkill(5)) << "6 may be broken";
    EXPECT_FALSE(shape.UseSkill(7)) << "5 may not";
    // 7 was refused, yet it is noted as the last one touched.
    EXPECT_EQ(std::pair(shape.GetCurSkill()->GetSkillID(), shape.GetLastTouchSkillID()), std::pair(5, 7));
    world.pass(999);
    EXPECT_EQ(shape.PieChooseSkill(weights), -1);
    world.pass(1);
    EXPECT_EQ(shape.PieChooseSkill(weights), 5) << "6 waits as long as the anger table says";
    // 999 + 1 + 2000 ms make up the 3000 from the column 6_CONTINUOUSTIME.
    world.pass(2000);
    EXPECT_TRUE(shape.CheckSkillCooldown(6));

    // A share of HP, a chance and a skill. 30 of 100 is just at the limit 0.3, and with chance 1
    // skill 7 comes even though no weights are given.
    shape.Ai().lowHpSkill = {0.3f, 1, 7};
    shape.SetHP(30);
    EXPECT_EQ(shape.PieChooseSkill({}), 7);
}

TEST(Shape, APlayerPaysForHisSkill)
{
    TestWorld world({skills(),
                     {"held.lua", ""},
                     {"data/skillupgradeparam.csv", table("ID,0_MP,0_HP,0_NQ\n0,30,5,0\n1,30,5,0")}});
    CScene& scene = world.enter();
    CShape& player = world.player();
    player.SetMaxHP(100), player.SetHP(100), player.SetMaxMP(50), player.SetMP(50);
    EXPECT_TRUE(player.UseSkill(7));
    // 7 costs 5 HP and 30 MP, so 95 and 20 remain. 20 MP are too few to pay 30 again, and the next
    // skill is refused.
    EXPECT_THAT((std::vector{player.GetHP(), player.GetMP(), scene.m_figures.mpSpent}),
                ElementsAre(95, 20, 30));
    EXPECT_FALSE(player.MeetSkill(6));
    EXPECT_FALSE(player.UseSkill(6));
}

TEST(Shape, ChoosesEnemiesByItsTable)
{
    TestWorld world({skills()});
    CScene& scene = world.enter();
    CMonster& hunter = world.addMonster(0, 8, -2);
    CMonster& near = world.addMonster(0, 9, -2);
    CMonster& wounded = world.addMonster(0, 20, -2);
    near.SetCamp(1);
    wounded.SetCamp(1);
    wounded.SetHP(29);
    // Choice 0 looks for HP below the parameter: 29 is below 30 but not below 29, and then the
    // nearest is taken, as with choice 1. The others find nobody here.
    const struct {
        int choice, parameter;
        CShape* enemy;
    } cases[] = {{0, 30, &wounded}, {0, 29, &near},  {1, 0, &near},
                 {2, 77, nullptr},  {4, 0, nullptr}, {9, 0, nullptr}};
    for (const auto& [choice, parameter, enemy] : cases) {
        hunter.Ai().defaults.enemyChoices = {{choice, 1}};
        hunter.Ai().defaults.enemyChoiceParams = {{choice, parameter}};
        EXPECT_EQ(hunter.AI_GetEnemy(), enemy) << choice << " with " << parameter;
    }
    // A taunt goes before the table, whose last choice, 9, found nobody.
    hunter.BeginTaunt(500, kTypePlayer, TestWorld::kPlayerId);
    EXPECT_EQ(hunter.AI_GetEnemy(), &world.player());

    EXPECT_EQ(hunter.GetAllAttackEnemy(5), 2);
    EXPECT_EQ(hunter.GetAttackEnemyByID(0), &near);
    // The list isn't closed up when an enemy is deleted: its place then leads to nothing, so
    // callers must expect null.
    scene.DeleteChildObject(&near);
    EXPECT_EQ(hunter.GetAttackEnemyByID(0), nullptr) << "it is gone";
    EXPECT_EQ(hunter.GetAttackEnemyByID(-1), nullptr);
}

TEST(Shape, FallsAfterManyHitsButNotWhenTheLastOneKills)
{
    TestWorld world({{"hooks.lua", R"(
        heard = ''
        function OnHurt() heard = heard .. 'h' end
        function StandUp() heard = heard .. 's' end
        function base_Onstandup() heard = heard .. 'b' end
        function DeadEffect() heard = heard .. 'D' end
        function Heard() return heard end)"}});
    CScene& scene = world.enter();
    CShape& victim = world.addMonster(0, 5, -2);
    victim.StartScript("hooks.lua");
    victim.Traits().knockDownHits = 3;
    // A hit now costs 13, whatever LostHP is given: four hits leave 48 of 100, and the eighth
    // kills.
    victim.Traits().fixedHitLoss = 13;
    const auto hit = [&](int times) {
        while (times-- > 0)
            victim.LostHP(1, false, &world.player());
    };

    hit(3);
    EXPECT_FALSE(victim.IsInKnockDown());
    hit(1);
    EXPECT_TRUE(victim.IsInKnockDown());
    world.run(1600);
    hit(5);
    EXPECT_EQ(victim.GetHP(), 0u);
    EXPECT_FALSE(victim.IsInKnockDown());
    // Four hits, standing up, three more hits; then the deadly one, where DeadEffect runs before
    // OnHurt. The fifth hit of the second round meets a dead body and isn't counted, hence 8.
    EXPECT_EQ(victim.GetScript()->call<std::string>("Heard"), "hhhhsbhhhDh");
    EXPECT_EQ(std::pair(scene.m_figures.hits, scene.m_figures.kills), std::pair(8u, 1u));

    world.run(9900);
    EXPECT_FALSE(victim.IsPooled()) << "without a model it never lies still";
    world.run(200);
    EXPECT_TRUE(victim.IsPooled());
}

TEST(Shape, WhereTheServerOwnsTheHpLossesAreSummedAndReported)
{
    TestWorld world;
    world.enter(TestWorld::kSharedFight);
    CShape& player = world.player();
    CShape& wolf = world.addMonster(0, 5, -2);
    CShape& foreign = world.addMonster(0, 6, -2);
    // This one isn't commanded here, so the 99 it deals is missing from the reports.
    foreign.SetIsCommander(false);
    world.frame();

    player.LostHP(10, false, &wolf);
    player.LostHP(5, false, &wolf);
    player.LostHP(99, false, &foreign);
    wolf.LostHP(7, false, &player);
    // Losses gather for 500 ms and go out in the first frame after that.
    world.frame(500);
    EXPECT_TRUE(world.sent<Cmd::tagShapeLoseHP>().empty());
    world.frame(1);

    using Report = std::tuple<uint32_t, uint32_t, uint32_t, float, uint32_t, uint32_t, int>;
    std::vector<Report> reports;
    for (const TestWorld::Record& record : world.sent()) {
        const RecordReader bytes(record);
        if (record[1] == 122 && record.size() == 54)
            reports.emplace_back(bytes.as<uint32_t>(21), bytes.as<uint32_t>(25), bytes.as<uint32_t>(29),
                                 bytes.as<float>(37), bytes.as<uint32_t>(45), bytes.as<uint32_t>(49),
                                 record[53]);
    }
    // 10 + 5 are sent as one loss of 15. HP is still 100, as the loss is reported and not taken
    // off here.
    EXPECT_THAT(reports, ElementsAre(Report{1, 15, 100, 2, 2, wolf.GetID(), 1},
                                     Report{wolf.GetID(), 7, 100, 5, 1, 1, 0}));
}

// The second flag alone decides; a hero fight sets no other.
TEST(Shape, InASharedFightHitsAndDeathsAreToldAtOnce)
{
    TestWorld world;
    CScene& scene = world.enter();
    scene.SetSceneType(6);
    scene.SetNeedSyncAIMessage(true);
    // The first round has the flag for AI messages alone, the second the one for deaths alone, as
    // the former is cleared at the end of the first round.
    for (const bool isShared : {false, true}) {
        scene.SetNeedSyncDeaths(isShared);
        CShape& wolf = world.addMonster(0, 5, -2);
        wolf.LostHP(30, false, &world.player());
        wolf.LostHP(90, false, &world.player());
        world.run(1000);
        scene.SetNeedSyncAIMessage(false);
    }
    std::vector<std::vector<uint32_t>> losses;
    for (const Cmd::tagShapeLoseHP& loss : world.sent<Cmd::tagShapeLoseHP>())
        losses.push_back({loss.lost, loss.hp, loss.attackerType, loss.attackerId});
    // These are the losses of one round. The second blow is told in full, 90, though 70 were left.
    EXPECT_THAT(losses, ElementsAre(ElementsAre(30, 70, 0, 0), ElementsAre(90, 0, 0, 0)));
    EXPECT_EQ(world.sentAround<Cmd::tagShapeKilled>().size(), 1u);
}

TEST(Shape, ALongComboGivesBuffsUntilAPause)
{
    TestWorld world({{"data/buffer.csv", table("ID,TIME_LENGTH\n64,9000\n84,9000")}});
    world.enter();
    CShape& player = world.player();
    // The buffer is looked for before each increase, so 40 hits are shown not to be enough.
    for (int hit = 1; hit <= 41; ++hit) {
        EXPECT_FALSE(player.GetBuffer(64));
        player.IncreaseBatterNumber();
    }
    // 4000 ms without a hit are still allowed. One more ends the combo and takes back both
    // buffers, although the table gives them 9000.
    world.frame(4000);
    EXPECT_TRUE(player.GetBuffer(64) && player.GetBuffer(84));
    world.frame(1);
    EXPECT_FALSE(player.GetBuffer(64) || player.GetBuffer(84) || player.GetBatterNumber());
}

TEST(Shape, ScriptsSeeItsValuesWithTheirSignsAndDefaults)
{
    TestWorld world({{"own.lua", ""}});
    world.enter();
    CMonster& shape = world.addMonster(0, 5, -2);
    shape.StartScript("own.lua");
    // The lines run in this order on one monster, and later ones build on earlier ones: HP goes
    // 100, 70, 100. AddHP ignores -5 but takes 4294967295 as a huge gain and stops at the maximum;
    // MP stops at 0; a stand-up skill that isn't set reads as 4294967295. A failed assert makes
    // ExecuteString return something other than 0, and the line is then printed.
    for (const char* line : {
             "this:SetHP(500); assert(this:GetHP() == 100)",
             "this:LostHP(30); this:AddHP(-5); assert(this:GetHP() == 70)",
             "this:AddHP(4294967295); assert(this:GetHP() == 100)",
             "this:SetMaxMP(9); this:AddMP(5); this:SubMP(6); assert(this:GetMP() == 0)",
             "assert(this:GetStandUpSkillID() == 4294967295 and this:IsFixPos() == 0)",
             "assert(this:OnAttackSuc() == false and this:GetKeyState(0) == false)",
             "this:MoveStep(5.05, -2); assert(this:IsArrive())",
             "this:MoveStep(9, -2, 4, true, 2); assert(this:GetXSpeed() == 3 and this:GetEndPos().x == 9)",
             "this:MoveStep(6, -1, 3, -1); assert(this:GetPosX() == 6 and this:GetDirAngle() < 0)",
             "local p = this:GetArroundPos(1, -1); assert(math.abs(p.x - 5) < 0.001)",
             "local v = kmVec3(0, 0, 0); this:SetScale(2); this:GetScale(v); assert(v.z == this:GetScale())",
             "this:AddShapeTip(SHAPE_GOD)",
             "this:GetShapeExInfo().allTime = 7; assert(this:GetShapeExInfo().allTime == 7)",
             "assert(this:GetNearShapePos(nil, 1).x == 6 and not pcall(this.Distance, this, nil))",
             "assert(tagShapeProperty().m_maxHP == 1 and tagActionInfo().strActionName == 's000')",
         })
        EXPECT_EQ(shape.ExecuteString(line), 0) << line;
}

}  // namespace
