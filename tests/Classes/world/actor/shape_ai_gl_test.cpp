// Monsters with bodies: their actions, and the built-in AI from birth to death.
#include <gmock/gmock.h>

#include "Classes/net/records/actor.h"
#include "Classes/world/actor/attack_range.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/model/manager.h"
#include "tests/support/gl_surface.h"
#include "tests/support/source_path.h"
#include "tests/support/test_world.h"

using testing::ElementsAre;
using enum AiProgress::State;

namespace {

constexpr unsigned kBody = 11;

// Row 7 runs the built-in AI with skill 5, row 8 the functions in monster_lua/AI.lua that end in
// its number. Monsters have 1 x 50 HP, the player 100. The bite waits 400 ms, takes 12 HP and then
// ends the skill itself.
const std::vector<TestWorld::File> kFiles = {
    {"data/playerattribute.csv", table("ID,HP\n1,100")},
    {"data/horcrux.csv", table("ID,HP\n1000,0")},
    {"data/monsterbase.csv", table("ID,HP\n1,50")},
    {"data/monster.csv",
     table(
         "ID,HP,LEVEL,MODELID,SCALE,SPEED,MONSTERTYPE,ATTACK_DOWN_NUM,SHOWDEADEFFECT,AISCRIPT,AI_THINK_"
         "INTERVALS,"
         "AI_ALERT_RANGE,AI_FIRSTACTION_TYPES,AI_FIRSTACTION_RATES,AI_ACTION_ENEMYCHOOSE_TYPES,"
         "AI_ACTION_ENEMYCHOOSE_RATES,AI_ACTION_ENEMYCHOOSE_PARAMS,AI_MONSTER_FIRIST_SKILL,AI_MONSTER_SKILLS,"
         "AI_ACTION_SKILLCHOOSE_FIRST,AI_ACTION_SKILLCHOOSE_SECOND,AI_ACTION_SKILLCHOOSE_BEATTACKED\n"
         "7,1,1,11,1,4,TYPE_MONSTER_NORMAL,60,1,DEFAULTAI,300,20,1,100,1,100,0,0,5,1,0,0\n"
         "8,1,1,11,1,4,TYPE_MONSTER_NORMAL,60,0,COMMONAI")},
    {"data/skill.csv",
     table("ID,SKILLAI,SKILLCOOLDOWN,X_LEFT_DISTANCE,X_RIGHT_DISTANCE,Y_TOP_DISTANCE,Y_BOTTOM_DISTANCE\n"
           "5,bite.lua,9000,0,1,3,3")},
    {"bite.lua", R"(
        function Update()
            if this:GetSkillTimeElapse() < 400 then return end
            local biter = this:GetSrcShape()
            biter:GetCanAttackEnemyAndPlayer(5):LostHP(12, false, 0, biter)
            this:EnableFinish(true)
        end)"},
    {"monster_lua/AI.lua", R"(
        function Start_8(monster) monster:SetExtraValue(0, 1) end
        function Update_8(monster) monster:SetExtraValue(1, 2) end
        function OnHurt_8(monster) monster:SetExtraValue(2, 3) end
        function DeadEffect_8(monster) monster:SetExtraValue(3, 4) end)"},
};

class ShapeAi : public GlTest {
protected:
    ShapeAi() : world(kFiles, sourcePath("sample/"))
    {
        world.player().SetLevel(1);
        world.player().UpdatePlayerFinalProperty();
        world.enter();
        world.player().SetModelID(kBody);
        // Whatever the sample's figure can do, here each of these lasts 300 ms.
        uint32_t id = 9000;
        for (const char* action : {"b000", "s000", "fs000", "r000", "h000", "h001", "d000", "c000"})
            ga::model::Manager::GetInstance()->GetModel(kBody)->AddAnimDesc({action, ++id, 0, 300});
    }

    TestWorld world;
};

// Notes a value when it differs from the last one noted, so a state held for many frames appears
// once, and one that comes back later appears again.
template <class T>
void noteChange(std::vector<T>& history, const T& now)
{
    if (history.empty() || history.back() != now)
        history.push_back(now);
}

TEST_F(ShapeAi, AMonsterIsBornWalksUpStrikesAndDies)
{
    CScene& scene = world.scene();
    scene.SetSceneType(6);
    scene.SetNeedSyncAIMessage(true);
    scene.SetNeedSyncDeaths(true);
    CMonster& wolf = world.addMonster(7, 8, -2);
    wolf.ScriptStart();
    // Before it is born the monster can neither be seen nor hit.
    EXPECT_FALSE(wolf.CheckVisible() || wolf.CanBeAttack());

    std::vector<AiProgress::State> states{wolf.GetAiState()};
    std::vector<std::string> actions;
    // Runs frames until isDone holds or 20 s of world time are up, so a stuck AI fails the test
    // instead of hanging it. Actions are noted while the monster is visible. The result is the
    // time that passed, in ms.
    const auto watchUntil = [&](auto isDone) {
        int time = 0;
        for (; time < 20'000 && !isDone(); time += TestWorld::kFrame) {
            world.frame();
            noteChange(states, wolf.GetAiState());
            if (wolf.CheckVisible())
                noteChange(actions, wolf.GetCurAction());
        }
        return time;
    };
    watchUntil([&] { return world.player().GetHP() < 100 && wolf.GetAiState() == kStand; });
    // Its place is drawn by chance; where the bite doesn't reach from there, it tries again.
    while (states.size() > 6 && states[4] == kStand && states[5] == kFollow)
        states.erase(states.begin() + 4, states.begin() + 6);
    // With one retry the history was kCheckBorn, kBorn, kStand, kFollow, kStand, kFollow,
    // kUseSkill, kStand; the loop has cut entries 4 and 5, which leaves these six.
    EXPECT_THAT(states, ElementsAre(kCheckBorn, kBorn, kStand, kFollow, kUseSkill, kStand));
    EXPECT_EQ(world.player().GetHP(), 88u);
    EXPECT_EQ(wolf.GetAimShape(), &world.player());
    ASSERT_EQ(world.sentAround<Cmd::tagShapeUseSkill>().size(), 1u);
    const TestWorld::Record bite = world.sentAround().back();
    EXPECT_EQ(RecordReader(bite).as<float>(29), wolf.GetPosX());
    // Skill 5, a 1, and the direction: 90 or -90, as it may strike from either side.
    EXPECT_THAT(RecordReader(bite).entries<int32_t>(37, 9), ElementsAre(5, 1, testing::AnyOf(90, -90)));

    actions.clear();
    world.forgetSent();
    // Taken now, since the monster is back in the pool by the time the id is compared.
    const uint32_t id = wolf.GetID();
    static_cast<CShape&>(wolf).LostHP(500, false, &world.player());
    // 500 is far more than its 50 HP. From the blow to the pool it may take 2000 to 2100 ms.
    EXPECT_NEAR(watchUntil([&] { return wolf.IsPooled(); }), 2050, 50);
    EXPECT_THAT(actions, ElementsAre("d000", "c000"));
    const auto deaths = world.sentAround<Cmd::tagShapeKilled>();
    ASSERT_EQ(deaths.size(), 1u);
    const RecordReader death({reinterpret_cast<const uint8_t*>(&deaths[0]), 37});
    EXPECT_THAT(death.entries<uint32_t>(17, 5), ElementsAre(41, 2, id, TestWorld::kPlayerId, 1));
    EXPECT_EQ(scene.GetChildObjectByIndex(1)->GetType(), kTypeEffect) << "it vanishes in a puff";
}

TEST_F(ShapeAi, AMonsterWithAFirstSkillJoinsTheFightAsItsBirthBegins)
{
    CMonster& wolf = world.addMonster(7, 8, -2);
    wolf.Ai().firstSkill = 5;
    wolf.ScriptStart();
    for (int frame = 0; frame < 200 && !wolf.HasAppeared(); ++frame)
        world.frame();
    // In the frame when it appears it is stiff but can already be hit, and its skill is under way.
    EXPECT_TRUE(wolf.IsInHardStraight() && wolf.CanBeAttack());
    EXPECT_EQ(wolf.GetAiState(), kUseSkill);

    world.run(500);
    EXPECT_EQ(wolf.GetLastTouchSkillID(), 5);
}

TEST_F(ShapeAi, TheNarrowestProfileThatReachesTheTargetDecides)
{
    CMonster& wolf = world.addMonster(7, 7, -2);
    // The wolf must stay where the test puts it, or the distance to the player would change by
    // itself.
    wolf.Traits().fixPos = 1;
    world.run(1500);
    wolf.Ai().profiles[1].alertRange = 8;
    wolf.Ai().profiles[2].alertRange = 3;
    // The pairs are a place and the profile expected there. At 7 the range 8 reaches the player
    // and 3 doesn't; at 11 neither does, which leaves -1; at 4 both do, and the narrower one
    // decides.
    for (const auto& [x, profile] : {std::pair(7, 1), {11, -1}, {4, 2}}) {
        wolf.SetPosX(x);
        world.run(150);
        EXPECT_EQ(wolf.Ai().activeProfile, profile) << "at " << x;
    }
}

TEST_F(ShapeAi, AProfileMayAddASecondAction)
{
    // A monster that is free to move runs away after its bite; one that is fixed stays standing.
    for (const auto& [fixPos, next] : {std::pair(0, kRunAway), {1, kStand}}) {
        world.player().SetHP(100);
        CShape& wolf = world.addMonster(7, 2.5f, -2);
        wolf.Traits().fixPos = fixPos;
        // Copies the defaults into profile 1, range 20 included, and binds the reference to the
        // copy, which is then changed.
        tagAiInfo& profile = wolf.Ai().profiles[1] = wolf.Ai().defaults;
        profile.secondActionRate = 100;
        profile.secondActions = {{0, 1}};
        profile.secondMoves = {{2, 1}};
        // Shared by both loops: the first waits for the bite to hurt, the second for the skill to
        // end.
        int frames = 0;
        while (world.player().GetHP() == 100 && ++frames < 500)
            world.frame();
        while (wolf.GetAiState() == kUseSkill && ++frames < 500)
            world.frame();
        EXPECT_EQ(wolf.GetAiState(), next);
        wolf.Delete();
    }
}

TEST_F(ShapeAi, ARiderIsDrawnOnItsCarrierWhileThatLives)
{
    CShape& carrier = world.addMonster(8, 5, -2);
    CShape& rider = world.addMonster(8, 20, -2);
    rider.AttachToShape(kTypeMonster, carrier.GetID(), kAttachDown);
    world.frame();
    // m[12] holds the x of the matrix's translation. The rider is drawn near 5 while its own place
    // stays 20, as the last check shows.
    EXPECT_NEAR(rider.GetWorldMatrix().m[12], 5, 1);
    carrier.KillSelfEx();
    world.frame();
    EXPECT_EQ(rider.GetWorldMatrix().m[12], 20);
}

TEST_F(ShapeAi, ItWaitsForItsCommanderButStrikesBack)
{
    world.scene().SetNeedSyncAIMessage(true);
    CShape& wolf = world.addMonster(7, 3, -2);
    wolf.SetIsCommander(false);
    // Without command it makes no move of its own for 3 s, though the player is within its range
    // of 20.
    world.run(3000);
    EXPECT_EQ(std::pair(wolf.GetAiState(), wolf.GetPosX()), std::pair(kStand, 3.f));

    wolf.Ai().defaults.hurtActions = {{1, 1}};
    wolf.Ai().defaults.hurtSkills = {{5, 1}};
    wolf.LostHP(1, false, &world.player());
    // No frame passes after the blow: LostHP itself starts the counterattack.
    EXPECT_TRUE(wolf.IsSkillRunning());
}

TEST_F(ShapeAi, TheSharedScriptHearsOfEachMonsterByItsNumber)
{
    CMonster& monster = world.addMonster(8, 5, -2);
    world.frame();
    monster.KillSelf();
    // Slots 0 to 3 were filled by Start_8, Update_8, OnHurt_8 and DeadEffect_8; the last two ran
    // within KillSelf, as no frame follows it.
    for (int hook = 0; hook < 4; ++hook)
        EXPECT_EQ(monster.GetExtraValue(hook), hook + 1);
}

TEST_F(ShapeAi, ActionsFollowEachOtherAtTheActorsPace)
{
    CShape& shape = world.addMonster(8, 5, -2);
    shape.EnableAutoResetAction(false);
    // Scale 2 halves the pace: a frame of 200 ms moves the action by 100, so the fourth one passes
    // 300.
    shape.SetAnimScale(2);
    shape.PlayActionImmediately("h000", 2);
    shape.PlayAction("d000");
    std::map<std::string, int> frames;
    for (int i = 0; i < 30; ++i) {
        world.frame(200);
        ++frames[shape.GetCurAction()];
    }
    EXPECT_EQ(frames["h000"], 10) << "twice: four frames to pass 300 ms, one to start anew";
    EXPECT_EQ(shape.GetAnimInfo().m_nAnimTime, 300u) << "the last one stays at its end";

    shape.PlayActionImmediately("h000");
    world.frame();
    // h000 was played before, and asking for it once more gives h001.
    EXPECT_EQ(shape.GetCurAction(), "h001");
    shape.PlayActionImmediately("s000");
    world.frame();
    shape.PlayActionImmediately("r000");
    // Blending lasts through 150 ms and is over one later.
    world.frame(150);
    EXPECT_TRUE(shape.GetAnimInfo().m_bBlending);
    world.frame(1);
    EXPECT_FALSE(shape.GetAnimInfo().m_bBlending);
}

TEST_F(ShapeAi, AStrikeBoxIsHitWhereTheBodyIsNot)
{
    CShape& giant = world.addMonster(8, 6, -2);
    const auto isHit = [&] { return CheckCanAttack(&world.player(), &giant, 0, 0, 1.5f, 3, 3, 0); };
    world.frame();
    EXPECT_TRUE(giant.IsInFrustum());
    giant.AddStrikeBox(kAttachDown, 3, 0, 0, 1);
    // The new box has no effect until a frame has passed.
    EXPECT_FALSE(isHit());
    world.frame();
    EXPECT_TRUE(isHit());
}

}  // namespace
