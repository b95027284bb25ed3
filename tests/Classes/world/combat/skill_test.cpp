/*
 * Runs skills through whole frames of 50 ms, from tables, stages and Lua scripts written below,
 * and checks what they do and when. A test starts a skill with use, lets time pass with run, then
 * looks at HP, at the records sent to others or at the notes that the shared script has kept.
 * Stages call Lua functions by name, and those call back into the skill to find targets and to hit
 * them. Other tests drive the skill directly, for its hit lists, its messages and the finger that
 * holds a charge.
 */
#include "Classes/data/data_tables.h"
#include "Classes/lua/lua_script.h"
#include "Classes/net/records/combat.h"
#include "Classes/world/game.h"
#include "ga/input/input.h"
#include "tests/Classes/world/combat/fight.h"
#include "tests/support/bytes.h"

namespace {

// The values are the IDs in both tables below, so the order matters. kScripted and kSweep have no
// stages: the first is run by its own script, the second by the tests.
enum { kBolts = 1, kShow, kFlurry, kOpener, kCharge, kPack, kTwins, kQuitter, kScripted, kSweep, kPhantoms };

// The text starts right after the bracket, so that its first line is the header. A row ending in a
// comma has no script of its own.
const char kSkills[] =
    R"(ID,ATTACKTYPE,X_LEFT_DISTANCE,X_RIGHT_DISTANCE,Y_TOP_DISTANCE,Y_BOTTOM_DISTANCE,BASENUM,BREAK,SKILLCOOLDOWN,CONSUMETYPR,SKILLAI
1,1,0,0,0,0,1,0,0,0,
2,0,0,0,0,0,0,0,900,3,
3,0,0,5,1,1,0,0,0,0,
4,0,0,0,0,0,0,1,0,0,
5,0,0,0,0,0,0,0,0,0,
6,0,0,0,0,0,0,0,0,0,
7,0,0,0,0,0,0,0,0,0,
8,0,0,0,0,0,0,0,0,0,
9,0,0,0,0,0,0,0,0,0,own.lua
10,0,1,10,1,1,0,0,0,0,
11,0,0,0,0,0,0,0,0,0,)";

// Times are in milliseconds from the start of the skill. The two flights of skill 1 match its two
// hurt windows. The effects of skill 2 last until 900 although the skill takes 400, which shows
// which of them end with it. Skill 11 names itself in its preload list on purpose.
const char kStages[] = R"(<skills>
  <skill id="1" skilltime="1500" functionname="Strike">
    <hurtstages><stage from="100" to="700"/><stage from="800" to="1400"/></hurtstages>
    <flyeffectaddstages>
      <stage from="100" to="700" modelID="11" modelscale="1" animscale="1" yoffset="1.5" velx="10"/>
      <stage from="800" to="1400" modelID="11" modelscale="1" animscale="1" yoffset="1.5" velx="10"/>
    </flyeffectaddstages>
  </skill>
  <skill id="2" skilltime="400" functionname="Note">
    <actionstages><stage from="100" actionname="a000" actionscale="2"/></actionstages>
    <soundstages><stage from="100" soundname="swing.wav"/></soundstages>
    <hurtstages><stage from="100" to="300"/></hurtstages>
    <fixeffectaddstages>
      <stage type="1" from="100" to="900" modelID="80" modelscale="1" animscale="1" moveTime="200" velx="3"/>
    </fixeffectaddstages>
    <sceneeffectaddstages>
      <stage from="100" to="900" modelID="80" modelscale="1" animscale="1" xoffset="2" leftmodify="0.5"/>
    </sceneeffectaddstages>
    <eventset><stage from="100" funname="Note"/></eventset>
  </skill>
  <skill id="3" skilltime="3000" functionname="Jab">
    <hurtstages isDynamicHurtStage="1" intervalTime="200" attackMaxTimes="3"><stage from="100" to="3000"/></hurtstages>
  </skill>
  <skill id="4" skilltime="1000"><breakstages><stage from="100" end="300" time="400"/></breakstages></skill>
  <skill id="5" skilltime="9000" isXueLi="1"/>
  <skill id="6" skilltime="100">
    <summonMonsterStages isLimitMaxNum="1" maxNum="5"><stage from="0" monsId="7" monsNum="3" maxLength="1"/></summonMonsterStages>
  </skill>
  <skill id="7" skilltime="100">
    <summonMonsterStages isLimitMaxNum="2"><stage from="0" monsId="7" monsNum="2" maxLength="1"/></summonMonsterStages>
  </skill>
  <skill id="8" skilltime="1000" functionname="Quit">
    <hurtstages><stage from="200" to="900"/></hurtstages>
    <eventset><stage from="0" funname="Note"/></eventset>
  </skill>
  <skill id="11" skilltime="100">
    <preloadskill skillidlist="11"/>
    <precreatemonster><monster mIndex="7"/></precreatemonster>
  </skill>
</skills>)";

// Strike uses the window's number twice, as the hit list and as the factor of the damage, so the
// second window hits twice as hard: 606.95 * 2 = 1213. Note writes what it was given and the time;
// an event stage gives it nothing, hence "event". In Aim a wrong index of m_vPos must raise an
// error, while the getters answer nil or 0.
const char kSharedScript[] = R"(
local notes = ""
function Note(skill, what) notes = notes .. " " .. (what or "event") .. "@" .. skill:GetSkillTimeElapse() end
function Notes() return notes end
function Start_2(skill) notes = notes .. "start" end
function End_2(skill) Note(skill, "end") end
function Quit(skill) skill:EnableFinish(true) end

function Strike(skill, window)
    skill:CalculateDestShapes(window)
    for i = 0, skill:GetDestCount() - 1 do
        skill:LostHP(skill:GetSrcShape(), skill:GetDestShape(i), window)
    end
end

function Jab(skill, count)
    Note(skill, count)
    Strike(skill, count)
end

function Tell(skill, shape)
    skill:SendJumpToFangMsgArround()
    skill:SendBeginHardStraightMsgArround(shape, 250)
    skill:SendMoveOffsetMsgArround(shape, 1, 2, 3, 4)
    skill:SendAddBufferArround(shape, 54)
end

function Aim(skill)
    assert(not pcall(function() return skill.m_vPos[5] end))
    assert(skill:GetDestPosByIndex(-1) == nil and skill:GetDestID(64) == 0 and skill:GetDestShape(-1) == nil)
    assert(skill:GetSkillInfo() and skill:GetSkillStageInfo())
    skill:SetHurtStageFrom(9, 1)
    skill:CalculateDestShapes(1, kmVec3(5.5, -2, 0))
    skill:GetSkillExInfo().no = skill:GetPosByAngleLength(0.5, 4.5)
    return skill.m_vPos[0].x
end)";

// starts is a global of this script, so it counts on only if the same script serves the next use.
// OnSkillStop hands the count to the test through the skill's extra info.
const char kOwnScript[] = R"(
function Start() starts = (starts or 0) + 1 end
function Update() if this:GetSkillTimeElapse() >= 200 then this:StopSkill() end end
function OnSkillStop() this:GetSkillExInfo().no = starts end)";

struct Skill : testing::Test, Fight {
    Skill()
        : Fight({{"data/skill.csv", table(kSkills)},
                 {"data/skillset.xml", kStages},
                 {"data/skillupgrade.csv", table("ID\n1")},
                 {"data/skillupgradeparam.csv", table("ID,3_MP\n2,30")},
                 {"data/buffer.csv", table("ID,TIME_LENGTH\n70,1")},
                 {"public_lua/commonskill.lua", kSharedScript},
                 {"own.lua", kOwnScript}})
    {
    }

    // The reference stays good after the skill has ended, and using the same ID again gives the
    // same object; some tests rely on both.
    CSkill& use(int id)
    {
        EXPECT_TRUE(player().UseSkill(id));
        return *player().GetCurSkill();
    }
    // In frames of 50 ms.
    void run(int milliseconds)
    {
        // Whole frames only: a rest below 50 ms is dropped.
        for (int i = 0; i < milliseconds / 50; ++i)
            world.frame(50);
    }
    // Everything noted since the script was loaded, not just since the last call.
    static std::string notes() { return GetCommonSkillScript()->call<std::string>("Notes"); }

    // Keeps the records whose second byte, the param, is in the list, in the order they were sent.
    std::vector<TestWorld::Record> relayed(std::initializer_list<int> params)
    {
        std::vector<TestWorld::Record> records = world.sentAround();
        std::erase_if(records, [&](const auto& record) { return !std::ranges::count(params, record[1]); });
        return records;
    }
    // The bytes a record should have: a 1, the param, 15 zeros, then the fields in order. The type
    // of an argument matters, so uint8_t{1} can't be written as 1.
    template <class... Fields>
    static TestWorld::Record record(uint8_t param, const Fields&... fields)
    {
        return Bytes().add(uint8_t{1}, param, std::array<uint8_t, 15>{}, fields...).data;
    }
};

// The three wolves stand in the path of both flights. Each is hit once per window, however many
// frames the effect spends on it.
TEST_F(Skill, FlyingEffectsHitEachMonsterOnceAWindowAndTheOthersHearOfIt)
{
    world.scene().SetSceneType(kReporting);
    CMonster* wolves[] = {&addMonster(4), &addMonster(5.5f), &addMonster(7)};
    const CMonster& beyond = addMonster(15);
    world.frame();
    tagPlayerFinalProperty& values = *player().GetPlayerFinalProperty();
    // Replaces all the values, so whatever isn't named here is back at its default.
    values = {.attack = 1010, .hp = kHP, .fireHurt = 7};
    values.gemBuffID[2] = 70;
    values.gemBuffRate[2] = 10000;
    values.gemBuffLastTime[2] = 4000;
    values.gemBuffTimeElapse[2] = 500;
    values.gemBuffHeartValue[2] = 9;
    // A step of 0 makes each draw 0.45: every hit lands, and the spread is 0.995 throughout.
    Dice{0.45, 0}.load();

    const CSkill& skill = use(kBolts);
    // At exactly its skilltime the skill still runs; it ends in the first frame beyond.
    run(1500);
    EXPECT_FALSE(skill.IsFinish());
    run(50);
    EXPECT_TRUE(skill.IsFinish());

    std::vector<TestWorld::Record> expected;
    for (int window = 0; window < 2; ++window) {
        for (const CMonster* wolf : wolves) {
            // For each wolf the buff is told before the hit that brought it.
            expected.push_back(record(226, 2, wolf->GetID(), uint8_t{1}, 70, 1.0f, 4000, 1, 1, 500, 9));
            expected.push_back(record(53, 2, wolf->GetID(), 1, 1, 20, 7, uint8_t{0}, uint8_t{0}));
        }
    }
    EXPECT_EQ(relayed({53, 226}), expected);
    for (const CMonster* wolf : wolves) {
        // The window's factor doubles the blow but not the fire: 606 + 7, then 1213 + 7.
        EXPECT_EQ(wolf->GetHP(), kHP - (606 + 7) - (1213 + 7));
        EXPECT_TRUE(wolf->GetBuffer(70));
    }
    EXPECT_EQ(beyond.GetHP(), kHP);
}

// The hit may miss: it is reported all the same, and that is enough for the later messages to go
// out.
TEST_F(Skill, ScriptsReportOnlyAfterAReportedHitAndWhereOthersListen)
{
    CMonster& wolf = addMonster(4);
    wolf.SetMingZhongRate(0);
    CSkill& skill = use(kSweep);
    const auto tell = [&](int sceneKind, bool hits) {
        world.scene().SetSceneType(sceneKind);
        // Without this the answer would include the records of the call before.
        world.forgetSent();
        // With a rate of 0 only the three in ten land, so 0.9 is a sure miss and the wolf stays as
        // it was for the next call.
        Dice{0.9, 0}.load();
        if (hits)
            skill.LostHP(&player(), &wolf);
        GetCommonSkillScript()->call("Tell", &skill, &wolf);
        return world.sentAround();
    };
    const uint32_t id = wolf.GetID();
    const TestWorld::Record letGo = record(222, 1, 1, int{kSweep});
    // Comes before the calls that hit, while this skill has not reported one yet.
    EXPECT_EQ(tell(kReporting, false), std::vector(1, letGo));
    EXPECT_EQ(tell(kReporting, true),
              (std::vector{record(53, 2, id, 1, 1, 1, 0, uint8_t{1}, uint8_t{0}), letGo,
                           record(224, 2, id, 250, 4.0f, -2.0f),
                           record(225, 2, id, 1.0f, 2.0f, 3.0f, 4.0f, 0.0f, 4.0f, -2.0f),
                           record(226, 2, id, uint8_t{0}, 54, 1.0f, 0, 0, 0, 0, 0)}));
    // A scene of kind 9 relays nothing, and one of kind 1 just the record that needs no hit.
    EXPECT_TRUE(tell(9, true).empty());
    EXPECT_EQ(tell(1, true), std::vector(1, letGo));
}

TEST_F(Skill, StagesFireAtOrAfterTheirTimeAndMirrorToTheLeft)
{
    world.frame();
    player().SetPosX(10);
    player().SetDirAngle(-90);
    // Level 2 picks the row of the upgrade parameters that asks for 30 MP: 29 are too few, and 31
    // leave 1.
    player().m_skills.levels[kShow] = 2;
    player().SetMaxMP(100);
    player().SetMP(29);
    EXPECT_FALSE(player().UseSkill(kShow));
    player().SetMP(31);
    CSkill& skill = use(kShow);
    EXPECT_EQ(player().GetMP(), 1u);
    world.sounds().clear();

    // At exactly 100 the effects, the hurt window and the event have begun, but the sound and the
    // action wait for a later frame.
    run(100);
    EXPECT_TRUE(world.sounds().empty());
    EXPECT_EQ(player().GetAnimScale(), 1);
    ASSERT_EQ(skill.GetChildNumber(), 1);
    const auto& blade = static_cast<CEffect&>(*skill.GetChildObjectByIndex(0));
    EXPECT_EQ(blade.GetEffectType(), kEffectFollows);

    run(100);
    EXPECT_EQ(world.sounds(), std::vector<std::string>{"swing.wav"});
    EXPECT_EQ(player().GetAnimScale(), 2);
    // It follows the player at first and has let go by 200. He faces left, so its speed of 3 has
    // become -3.
    EXPECT_EQ(blade.GetEffectType(), kEffectFlies);
    EXPECT_EQ(blade.GetVel().x, -3);

    run(300);
    // The window fires in each frame from 100 on, but no more at its end of 300, and before the
    // event of the same frame.
    EXPECT_EQ(notes(), "start 1@100 event@100 1@150 1@200 1@250 end@450");
    EXPECT_EQ(skill.GetChildNumber(), 0);
    EXPECT_EQ(player().GetAnimScale(), 1);
    // The cooldown runs from the use, not from the end: 900 - 500.
    EXPECT_EQ(skill.GetSkillLastCoolTime(), 400);
    const CEffect* left = *world.scene().Effects().begin();
    ASSERT_TRUE(left);
    // Mirrored, the offset of 2 is taken away and the 0.5 for the left added: 10 - 2 + 0.5.
    EXPECT_EQ(left->GetPosX(), 8.5f);
    EXPECT_NEAR(left->GetDirAngle(), -90, 0.01);
}

TEST_F(Skill, ADynamicWindowPausesAfterEachHit)
{
    addMonster(4);
    world.frame();
    use(kFlurry);
    run(3000);
    // Three hits, 300 ms apart, and then none, although the window stays open until 3000:
    // attackMaxTimes is 3.
    EXPECT_EQ(notes(), " 1@100 2@400 3@700");
}

// Quit ends the skill at 200, well before its 1000. The event at 0 fires in the first frame, at
// 50, and must not come back.
TEST_F(Skill, OneEndedByItsScriptFiresNothingAgain)
{
    const CSkill& skill = use(kQuitter);
    run(500);
    EXPECT_TRUE(skill.IsFinish());
    EXPECT_EQ(notes(), " event@50");
}

// UseSkill says false at 150 since nothing starts yet, but the break window from 100 to 300 keeps
// the request. It starts at 400, the time of that stage, and cuts the opener's 1000 short.
TEST_F(Skill, OneQueuedInABreakWindowStartsAtItsTime)
{
    use(kOpener);
    run(150);
    EXPECT_FALSE(player().UseSkill(kFlurry));
    run(200);
    EXPECT_EQ(player().GetCurSkill()->GetSkillID(), kOpener);
    run(50);
    EXPECT_EQ(player().GetCurSkill()->GetSkillID(), kFlurry);
}

TEST_F(Skill, AChargeEndsWithItsOwnFinger)
{
    CSkill& skill = use(kCharge);
    skill.SetTouchID(4);
    ga::input::Manager& input = ga::input::Manager::GetInstance();
    // Sets whether finger 4 is among those on the screen, apart from any event about it.
    const auto hold = [&](bool isHeld) {
        const ga::input::tagTouchesPointInfo finger{.removed = !isHeld, .id = 4, .point = {}};
        input.RefleshTouchPoint({&finger, 1});
    };
    // Needed before the first frame, because a charge whose finger is gone ends without an event.
    hold(true);
    ga::input::tagTouchesEvent& event = *input.GetCurTouchesEvent();
    const auto endsBy = [&](ga::input::TouchEventType type, int finger) {
        event.eTouchEventType = type;
        event.count = 1;
        event.touches[0].id = finger;
        run(50);
        // The input manager is shared, so an event left in it would act again in later frames.
        event = {};
        return skill.IsFinish();
    };
    EXPECT_FALSE(endsBy(ga::input::TET_TOUCHES_MOVE, 4));
    EXPECT_FALSE(endsBy(ga::input::TET_TOUCHES_END, 3));
    EXPECT_TRUE(endsBy(ga::input::TET_TOUCHES_END, 4));

    // Using it again must forget finger 4, or the event below would end it.
    use(kCharge);  // now nobody's finger does
    EXPECT_FALSE(endsBy(ga::input::TET_TOUCHES_END, 4));

    skill.SetTouchID(4);
    // No event this time: the skill has to notice by itself that its finger is gone.
    hold(false);  // while the fight stood still
    run(50);
    EXPECT_TRUE(skill.IsFinish());
}

TEST_F(Skill, SummonsUpToItsLimitOrAnew)
{
    // Replaces the monster table of Fight: row 7 becomes a pet here. The tables have to be loaded
    // again to take effect.
    world.write("data/monsterbase.csv", table("ID,HP\n1,900"));
    world.write("data/monster.csv", table("ID,MONSTERTYPE,LEVEL,HP\n7,TYPE_MONSTER_PET,1,1"));
    LoadDataTables();
    const auto livingAfter = [&](int id) {
        use(id);
        run(200);
        std::vector<uint32_t> health;
        for (const CMonster* monster : world.scene().Monsters()) {
            // The dead may still be in the list, so they are left out by their HP. Pets of earlier
            // uses count, which is what shows the limit.
            if (monster->GetHP() != 0 && monster->GetSummonSource() == &player())
                health.push_back(monster->GetHP());
        }
        return health;
    };
    EXPECT_EQ(livingAfter(kPack).size(), 3u);
    // Three more would make six; the limit of 5 lets only two come.
    EXPECT_EQ(livingAfter(kPack).size(), 5u);
    EXPECT_EQ(livingAfter(kPack).size(), 5u);
    player().SetHP(123);
    // The five old pets no longer live: two new ones stand in their place, each with the 123 HP
    // that the player has at that moment.
    EXPECT_EQ(livingAfter(kTwins), (std::vector<uint32_t>{123, 123}));
}

// One monster, not two or an endless row, shows that the skill is prepared once although it lists
// itself. The monster is gone after the next frame.
TEST_F(Skill, PreloadingThatLeadsBackToItselfEnds)
{
    player().PreLoadSkill(kPhantoms);
    EXPECT_EQ(world.scene().GetMonsterNumber(), 1);
    world.frame();
    EXPECT_EQ(world.scene().GetMonsterNumber(), 0);
}

TEST_F(Skill, OneWithAScriptKeepsItFromUseToUse)
{
    // The second use must read 2. A script loaded anew would say 1 again.
    for (const int uses : {1, 2}) {
        CSkill& skill = use(kScripted);
        run(150);
        EXPECT_FALSE(skill.IsFinish());
        run(50);
        EXPECT_TRUE(skill.IsFinish());
        EXPECT_EQ(skill.GetSkillExInfo()->no, uses);
    }
}

TEST_F(Skill, AHitListTakesSixteen)
{
    const CMonster& first = addMonster(5);
    world.frame();
    CSkill& skill = use(kSweep);
    // With once, a target that is already in the list isn't found again; without it, it is found
    // and takes another place.
    const auto found = [&](int list, bool once) {
        skill.CalculateDestShapes(list, once);
        return skill.GetDestCount();
    };
    EXPECT_EQ(found(0, true), 1);
    EXPECT_EQ(found(0, true), 0);
    EXPECT_EQ(found(0, false), 1);
    for (int i = 0; i < 16; ++i)
        addMonster(5);
    world.frame();
    // The first wolf holds two of the sixteen places by now, from the first and the third search,
    // so 14 of the 17 wolves fit in.
    EXPECT_EQ(found(0, true), 14);
    EXPECT_EQ(found(15, true), 16);
    // The list is full, so even a search that allows repeats finds nothing.
    EXPECT_EQ(found(15, false), 0);
    // Lists go from 0 to 15; a number outside finds nobody.
    EXPECT_EQ(found(16, true), 0);
    EXPECT_EQ(found(-1, true), 0);

    skill.CalculateDestShapes(2, 0, 0, 1, 1, 1);
    EXPECT_EQ(skill.GetDestCount(), 0) << "a box that is too short";
    addMonster(5).SetCamp(kCampPlayers);
    world.frame();
    skill.CalculateDestShapes(3, static_cast<uint32_t>(kTypeMonster), first.GetID());
    // Sides are judged from the monster named, not from the player who uses the skill: of the many
    // wolves around it, only the one in the players' camp counts.
    EXPECT_EQ(skill.GetDestCount(), 1) << "the one enemy that a monster's body touches";
}

// The wolves are added out of order, so the result shows the sorting by distance from 5.5: 0.75, 2
// and 3. The other two lie outside the skill's box, one too far back and one too high.
TEST_F(Skill, AimsAheadAndSortsAroundAPoint)
{
    const uint32_t ids[] = {addMonster(7.5f).GetID(), addMonster(6.25f).GetID(), addMonster(8.5f).GetID()};
    addMonster(0.5f);
    addMonster(2.5f).SetPosY(-0.5f);
    world.frame();
    CSkill& skill = use(kSweep);
    EXPECT_EQ(GetCommonSkillScript()->call<float>("Aim", &skill), 6.25f);
    EXPECT_EQ(skill.GetSkillExInfo()->no, 1);
    ASSERT_EQ(skill.GetDestCount(), 3);
    EXPECT_EQ((std::array{skill.GetDestID(0), skill.GetDestID(1), skill.GetDestID(2)}),
              (std::array{ids[1], ids[0], ids[2]}));
}

}  // namespace
