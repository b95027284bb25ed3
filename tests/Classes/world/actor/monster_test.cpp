/*
 * Exercises monsters in a small world whose tables, texts and Lua scripts are written out here as
 * strings. A table is built from sparse rows, the world reads it as a file, and the fixture enters
 * a scene to which the tests add monsters by row number. Time moves on through world.frame(), so
 * effects that need time are looked at after a frame. Results are read from the monster, the grid
 * of walkable cells, the records sent, the sounds played, or a string that the public script
 * gathers.
 */
#include "Classes/world/actor/monster.h"

#include "Classes/lua/lua_script.h"
#include "Classes/net/records/scene.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "tests/support/test_world.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Key;
using testing::Pair;

namespace {

// The values are the IDs of the rows in data/monster.csv, and scripts depend on them: kPlain is 3,
// hence LowEvent_3 and the expected "greet 3". Reordering the names breaks both.
enum Row { kBoss = 1, kCrate, kPlain, kTwins };
using Cells = std::map<std::string, std::string>;

// A table from the cells that its rows have.
std::string tableOf(const std::map<int, Cells>& rows)
{
    Cells columns;
    for (const auto& [key, cells] : rows)
        columns.insert(cells.begin(), cells.end());
    std::string lines = "ID";
    for (const auto& [column, unused] : columns)
        lines += "," + column;
    // The row is copied because operator[] adds an empty cell for a column that the row lacks,
    // which a const map can't do. That gives each line as many cells as the header.
    for (auto [key, cells] : rows) {
        lines += "\n" + std::to_string(key);
        for (const auto& [column, unused] : columns)
            lines += "," + cells[column];
    }
    return table(lines);
}

// clang-format off
const std::map<int, Cells> kMonsters = {
    {kBoss, {{"LEVEL", "5"}, {"HP", "2.5"}, {"ATTACK", "1.5"}, {"DEFENCE", "-1"}, {"LEVELSCALE", "0.5"},
             {"NAME", "70"}, {"ORGName", "wolf_king"}, {"MONSTERTYPE", "TYPE_MONSTER_BOSS"}, {"RACE", "beast"},
             {"SHOWNAME", "0"}, {"YROT", "-90"}, {"SCALE", "1.5"}, {"baoji", "12.5"}, {"SEVERMONSTER", "1"},
             {"IS_GOD", "1"}, {"AISCRIPT", "DEFAULTAI"}, {"SKILLID", "20"}, {"BOSSSKILL_1", "21@0@22@21"},
             {"AI_INDEXES", "2#7#3"}, {"AI_ALERT_RANGE", "6"}, {"STAND_UP_SKILLID", "23@24"},
             {"LOWHP_SKILL_CHOOSE", "0.2#0.5#25"}, {"AI_FIRSTACTION_TYPES", "0#1"}, {"AI_FIRSTACTION_RATES", "30#70"},
             {"AI_ACTION_MOVE_TYPES", "1#2"}, {"AI_ACTION_MOVE_RATES", "50"}, {"AI_ACTION_MOVE_PARAMS", "1#1"}}},
    {kCrate, {{"LEVEL", "5"}, {"HP", "1"}, {"MONSTERTYPE", "TYPE_MONSTER_NORMAL"}, {"BLOCK", "1"},
              {"X_LEFT_DISTANCE", "0.5"}, {"X_RIGHT_DISTANCE", "0.5"}, {"Y_TOP_DISTANCE", "0.25"},
              {"Y_BOTTOM_DISTANCE", "0.25"}, {"DeadSound", "crack.wav"}}},
    {kPlain, {{"LEVEL", "5"}, {"HP", "1"}, {"RACE", "other"}, {"LOWHP_EVENT", "0.3"}, {"LOWHP_SKILL_CHOOSE", "1#2"},
              {"AISCRIPT", "plain.lua"}}},
    {kTwins, {{"AI_INDEXES", "4#5"}}},
};
// The profiles that AI_INDEXES refers to. Row 7 is absent although the boss names it, and rows 4
// and 5 share the range 5 to make a tie.
const std::map<int, Cells> kProfiles = {
    {2, {{"AI_ALERT_RANGE", "0"}}},
    {3, {{"AI_ALERT_RANGE", "3"}, {"AI_MONSTER_SKILLS", "31#32#33"}, {"AI_ACTION_SKILLCHOOSE_FIRST", "10#20"},
         {"AI_ACTION_MOVE_TYPE", "1#2"}, {"AI_ACTION_MOVE_TYPE_RATE", "60#40"}, {"AI_ACTION_ENEMYCHOOSE_TYPES", "4"},
         {"AI_ACTION_ENEMYCHOOSE_RATES", "100"}, {"AI_ACTION_ENEMYCHOOSE_PARAMS", "9"}}},
    {4, {{"AI_ALERT_RANGE", "5"}}},
    {5, {{"AI_ALERT_RANGE", "5"}}},
};
// clang-format on

int blockedCells()
{
    int count = 0;
    for (int column = 0; column < 200; ++column) {
        for (int row = 0; row < PathAStar::kRows; ++row)
            count += !PathAStar::IsCellWalkable({column, row});
    }
    return count;
}

struct MonsterTest : testing::Test {
    std::string calls() { return GetPublicScript()->call<std::string>("Calls"); }

    TestWorld world{{"data/monster.csv", tableOf(kMonsters)},
                    {"data/monsterai.csv", tableOf(kProfiles)},
                    {"data/monsterbase.csv", table("LEVEL,HP,ATTACK,DEFENCE\n5,101,33,10")},
                    {"data/levelandpower.csv", table("LEVEL,BASE_POWER\n5,75")},
                    {TestWorld::kTexts, "70,Wolf King\n180035,man\n180036,ghost\n180037,beast\n"},
                    {"public_lua/publicfunction.lua", R"(
                        local calls = ""
                        function Calls() return calls end
                        function LowEvent_3(monster) calls = calls .. "low " .. monster:GetHP() .. ";" end
                        function Wave(monster) calls = calls .. "the monster's own comes first" end
                        function Greet(monster) calls = calls .. "greet " .. monster:GetOrigID() .. ";" end)"},
                    {"plain.lua", R"(
                        function Start() this:SetTouchFunction("Greet") this:SetTouchFunction(nil) end
                        function Wave(monster) monster:SetExtraValue(4, 8) end)"}};
    // Has to stay declared after world: members are initialised in order of declaration, and this
    // one needs a finished world.
    CScene& scene = world.enter();
};

TEST_F(MonsterTest, IsFilledFromTheTables)
{
    CMonster& boss = world.addMonster(kBoss, 9, -2);
    // 2.5 x 101 is 252.5, cut to 252; the attack, 1.5 x 33 = 49.5, becomes 49 in the same way.
    EXPECT_EQ(boss.GetHP(), 252u);
    EXPECT_EQ(boss.GetMaxHP(), 252u);
    EXPECT_EQ(boss.GetBaseAttack(), 49u);
    // -1 x 10 would be -10, but the unsigned defence stops at 0.
    EXPECT_EQ(boss.GetBaseDefense(), 0u);
    EXPECT_EQ(boss.GetFinalPower(), 37);
    EXPECT_EQ(boss.GetBaoji(), 12u);
    EXPECT_EQ(boss.GetBaojiRate(), 12.5f);
    EXPECT_STREQ(boss.GetName(), "Wolf King");
    EXPECT_EQ(scene.FindNpcByOriname("wolf_king"), &boss);
    EXPECT_EQ(boss.GetRace(), 2);
    EXPECT_FLOAT_EQ(boss.GetDirAngle(), -90);
    EXPECT_TRUE(boss.IsBoss() && boss.Look().showName && boss.IsDefaultAI() && boss.IsInGodTime());
    EXPECT_FALSE(boss.IsCommander());

    // A reference, so the checks after the later CreateByID calls read the refilled settings and
    // not a copy from the first fill.
    const AiSettings& ai = boss.Ai();
    EXPECT_THAT(ai.standUpSkills, ElementsAre(23, 24));
    EXPECT_THAT(ai.lowHpSkill, ElementsAre(0.2f, 0.5f, 25));
    EXPECT_THAT(ai.defaults.firstActions, ElementsAre(Pair(0, 30), Pair(1, 70)));
    // Two types came with a single rate, and lists of unequal length leave the moves empty.
    EXPECT_THAT(ai.defaults.moves, IsEmpty());
    ASSERT_THAT(ai.profiles, ElementsAre(Key(2), Key(3)));
    EXPECT_EQ(ai.activeProfile, 3);
    const tagAiInfo& profile = ai.profiles.at(3);
    // Skills are treated differently from moves: 33 has no rate of its own and still stays, with
    // weight 0.
    EXPECT_THAT(profile.firstSkills, ElementsAre(Pair(31, 10), Pair(32, 20), Pair(33, 0)));
    EXPECT_THAT(profile.runStates, ElementsAre(Pair(1, 60), Pair(2, 40)));
    EXPECT_THAT(profile.enemyChoiceParams, ElementsAre(Pair(4, 9)));

    boss.CreateByID(99);
    EXPECT_EQ(boss.GetOrigID(), kBoss);
    boss.CreateByID(kTwins);
    // Of two equal ranges the first one listed is taken.
    EXPECT_EQ(ai.activeProfile, 4);
    boss.CreateByID(kPlain);
    EXPECT_EQ(ai.activeProfile, -1);
    EXPECT_THAT(ai.lowHpSkill, IsEmpty());
    EXPECT_EQ(boss.GetRace(), -1);
    // The row has no MONSTERTYPE, and an empty cell doesn't take the rank away.
    EXPECT_TRUE(boss.IsBoss());
}

TEST_F(MonsterTest, UsesBossSkillsMoreOftenAsItIsHurt)
{
    CMonster& boss = world.addMonster(kBoss, 9, -2);
    for (const auto& [hp, share] : {std::pair{252, 0.2}, {150, 0.3}, {50, 0.4}, {10, 0.6}}) {
        boss.SetHP(hp);
        std::map<unsigned, int> uses;
        for (int i = 0; i < 2000; ++i)
            ++uses[boss.GetRandSkillID()];
        ASSERT_THAT(uses, ElementsAre(Key(20), Key(21), Key(22)));
        // 21 stands twice in the list but gets no more than 22: at 10 HP both expect 0.6 / 2 =
        // 0.3. With 2000 draws the standard deviation there is about 0.01, so the tolerance is
        // three of them.
        EXPECT_NEAR(uses[21] / 2000.0, share / 2, 0.03) << hp;
        EXPECT_NEAR(uses[22] / 2000.0, share / 2, 0.03) << hp;
    }

    CMonster& plain = world.addMonster(kPlain, 9, -2);
    plain.SetNormalSkillID(5);
    EXPECT_EQ(plain.GetRandBossSkillID(), 5u);
    plain.SetBossDefaultSkillID(6);
    plain.SetBossDefaultSkillID(7);
    EXPECT_EQ(plain.GetRandBossSkillID(), 7u);
}

TEST_F(MonsterTest, IsDescribedByTheServerAndForgetsItInThePool)
{
    auto made = std::make_unique<CMonster>();
    EXPECT_FALSE(made->json_decode("{broken"));
    ASSERT_TRUE(made->json_decode(R"({"extrarray": [1, 2.9, 3, 4, 5, 6], "index": 2, "hp": 500, "maxhp": 600,
        "monsterid": 77, "xpos": 30.5, "ypos": -1, "ignoreonstage": 1, "etype": 1, "eID": 9, "mineid": 1,
        "mineindex": 3})"));
    CMonster& monster = *scene.AddObject(std::move(made));
    EXPECT_EQ(scene.GetMonsterByID(77), &monster);
    // This is the table's 1 x 101, not the 500 in the JSON; the maximum does follow the JSON.
    EXPECT_EQ(monster.GetHP(), 101u);
    EXPECT_EQ(monster.GetMaxHP(), 600u);
    EXPECT_EQ(monster.GetPosX(), 30.5f);
    EXPECT_EQ(monster.GetExtraValue(1), 2);
    EXPECT_EQ(monster.GetExtraValue(5), 0);
    EXPECT_EQ(monster.GetExtraValue(-1), 0);
    EXPECT_EQ(monster.GetMineIndex(), 3);

    monster.RequestChangeFirstEnemy(&world.player());
    ASSERT_EQ(world.sent().size(), 1u);
    const TestWorld::Record report = world.sent()[0];
    EXPECT_EQ(report[1], 89);
    // After 17 bytes of header come four little-endian 32-bit numbers: 2, the monsterid 77, then 1
    // and 9, which match etype and eID above.
    EXPECT_THAT(std::span(report).subspan(17), ElementsAre(2, 0, 0, 0, 77, 0, 0, 0, 1, 0, 0, 0, 9, 0, 0, 0));

    monster.SetSlowEffect(true);
    monster.SetUpdateScriptTimeElapse(5000);
    monster.Delete();
    world.frame();
    // The same address proves that the pooled object is reused. A fresh one would pass the checks
    // below without showing that anything was reset.
    ASSERT_EQ(scene.CreateMonster(78), &monster);
    EXPECT_EQ(monster.GetUpdateScriptTimeElapse(), 100u);
    EXPECT_FALSE(monster.GetSlowEffect() || monster.IsMine() || monster.GetIgnoreOnStage() ||
                 monster.GetExtraValue(1) || monster.GetBlock() || monster.GetFirstEnemyRef().isSet());
}

TEST_F(MonsterTest, BlocksTheGroundWhileItIsSeenAndLives)
{
    CMonster& crate = world.addMonster(kCrate, 10, -2);
    world.frame();
    // The crate is 0.5 + 0.5 wide and 0.25 + 0.25 high, at 0.125 to a cell: 8 columns by 4 rows.
    EXPECT_EQ(blockedCells(), 8 * 4);
    EXPECT_TRUE(PathAStar::IsBlock(9.5f, -2.25f));
    EXPECT_FALSE(PathAStar::IsBlock(10.5f, -2));

    // It frees what it blocked, wherever it stands by then.
    scene.HideAllMonster();
    EXPECT_EQ(blockedCells(), 0);
    crate.SetPosXY(12, -2);
    crate.SetVisible(true);
    EXPECT_EQ(blockedCells(), 8 * 4);

    // Makes a hit cost 1 of its 101 HP; KillSelf has to kill it regardless.
    crate.Traits().fixedHitLoss = 1;
    crate.KillSelf();
    world.frame();
    EXPECT_EQ(blockedCells(), 0);

    const ShapeRef other(&world.addMonster(kCrate, 10, -2));
    world.frame();
    EXPECT_EQ(blockedCells(), 8 * 4);
    scene.DeleteChildObject(other.type, other.id);
    EXPECT_EQ(blockedCells(), 0);
    // One sound for two crates: the second was deleted and didn't die.
    EXPECT_THAT(world.sounds(), ElementsAre("crack.wav"));
}

TEST_F(MonsterTest, DiesWhenItsTimeIsOver)
{
    CMonster& monster = world.addMonster(kPlain, 9, -2);
    monster.SetSlowEffect(true);
    monster.SetMonsterLife(5000, "d001", "puff.wav");
    // Life lasts through its 5000th millisecond and ends with the next one.
    world.frame(5000);
    EXPECT_EQ(monster.GetHP(), 101u);
    world.frame(1);
    EXPECT_EQ(monster.GetHP(), 0u);
    EXPECT_FALSE(monster.GetSlowEffect());
    world.frame();
    EXPECT_THAT(world.sounds(), ElementsAre("puff.wav"));
    EXPECT_EQ(std::ranges::count_if(world.sent(), [](const auto& record) { return record[1] == 28; }), 1);
}

TEST_F(MonsterTest, TellsScriptsOfLowHealthOnceAndOfTouches)
{
    CMonster& monster = world.addMonster(kPlain, 9, -2);
    // LOWHP_EVENT is 0.3 of 101, or 30.3: 31 is above it, 30 calls the script, and 20 doesn't call
    // it again.
    for (const int hp : {31, 30, 20}) {
        monster.SetHP(hp);
        world.frame();
    }
    // Start in plain.lua set Greet and then passed nil, which leaves Greet in place.
    monster.OnClickedByPlayer();
    setTalkState(ET_TALK_NPC);
    monster.OnClickedByPlayer();
    EXPECT_EQ(calls(), "low 30;greet 3;");

    setTalkState(ET_TALK_NONE);
    monster.SetTouchFunction("Wave");
    monster.OnClickedByPlayer();
    EXPECT_EQ(monster.GetExtraValue(4), 8);
}

}  // namespace
