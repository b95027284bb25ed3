/*
 * Covers the life of a scene outside its stages: loading, leaving, messages to the server, the
 * clock and the result, searches among its shapes, goods, and the functions its script can call.
 * The fixture supplies a fight with a map and a script, a town and a tower; clearing() gives an
 * emptied fight in which a test places its own monsters. Both scripts record their calls in a
 * string, so order and repetition can be checked as text. Deletion, results and other changes take
 * effect in a frame, so the tests run frames between an action and its check.
 */
#include "Classes/world/scene/scene.h"

#include "Classes/lua/lua_script.h"
#include "Classes/net/records/scene.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/effect.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene_map.h"
#include "tests/support/test_world.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Plain enums, so that the values pass directly as table rows and scene IDs.
enum Row { kWolf = 1, kNpc = 2, kBorn = 3, kNeverHidden = 650 };
enum Scene { kForest = 10, kTown = 11, kTower = 994 };

constexpr const char* kScenes = R"(<Scenes>
  <Scene id="10" isfightmap="1" MapResource="forest.xml" SceneAI="scene.lua" Maxx="99"><Easy><Stages>
    <stage endx="15"><monster objectid="101" mindex="1" posx="8" posy="-2" sleeptime="500"/></stage>
    <stage endx="30"><monster objectid="102" mindex="3" posx="20" posy="-1"/></stage>
  </Stages></Easy></Scene>
  <Scene id="11" SceneType="1" Minx="1" Maxx="40" Miny="-3" Maxy="0" BgMusic="town.mp3"><Easy><Stages/></Easy></Scene>
  <Scene id="994"><Easy><Stages><stage><monster objectid="1"/></stage></Stages></Easy></Scene>
</Scenes>)";

constexpr const char* kForestMap = R"(<map>
  <Layers><Layer z="5"><model modelID="31"/></Layer><Layer z="20"><model modelID="32"/></Layer></Layers>
  <modelinstances><modelinstance modelID="33"/></modelinstances>
</map>)";

// PreCreateMonster lists monster 101 a second time, with a sleep of 700 instead of 500. Run drops
// the status that pcall returns, so an error arrives as text in place of a result; select("#")
// counts the values, so that a nil among them is kept and printed.
constexpr const char* kSceneScript = R"(
    calls = ""
    function Calls() return calls end
    function PreCreateMonster()
        calls = calls .. "pre;"
        this:AddPreLoadModelID(34)
        this:AddPreLoadMonster(101, 1, 0, 0, 700, false)
        this:AddPreLoadMonster(900, 2, 0, 0, 0, true)
    end
    function Start() calls = calls .. "start " .. this:GetSceneID() .. ";" end
    function DeadEffect() calls = calls .. "dead;" end
    function Mourn() calls = calls .. "mourn;" end
    local function joined(...)
        local texts = {}
        for i = 1, select("#", ...) do texts[i] = tostring((select(i, ...))) end
        return table.concat(texts, " ")
    end
    function Run(line) return joined(select(2, pcall(loadstring(line)))) end)";

constexpr const char* kPageScript = R"(
    calls = ""
    function Calls() return calls end
    function preonbattewin(scene) calls = calls .. "won " .. scene .. ";" end
    function preonbattefailed(scene, why, more) calls = calls .. "lost " .. scene .. " " .. why .. " " .. more .. ";" end)";

struct SceneTest : testing::Test {
    // A fight without monsters.
    CScene& clearing()
    {
        CScene& scene = world.enter(kForest);
        scene.DeleteAll();
        world.frame();
        return scene;
    }
    static std::string calls(CToLuaScript* script) { return script->call<std::string>("Calls"); }

    // The block file holds one byte per cell, 64 cells to a column. Cells are 0.125 wide, so the
    // 80 free columns end at 80 * 0.125 = 10, where one blocked column follows.
    TestWorld world{
        {"data/sceneconfig.xml", kScenes},
        {"data/monster.csv", table("ID,LEVEL,HP,SCALE,MONSTERTYPE,AISCRIPT\n"
                                   "1,1,1,1,TYPE_MONSTER_NORMAL\n2,1,1,1,TYPE_MONSTER_NPC\n"
                                   "3,1,1,1,TYPE_MONSTER_NORMAL,DEFAULTAI\n650,1,1,1,TYPE_MONSTER_NORMAL")},
        {"data/monsterbase.csv", table("LEVEL,HP\n1,100")},
        {"data/goods.csv", table("origname,index,dropboxid\nherb,1,5\nmoney,2,6")},
        {"data/customspassinformation.csv", table("ID,SCENEDIFFICULTY\n10,1")},
        {"forest.xml", kForestMap},
        {"forest.xml.block", std::string(80 * 64, 0) + std::string(64, 9)},  // a wall at x = 10
        {"scene.lua", kSceneScript},
        {"interface/CommonPage.lua", kPageScript}};
};

TEST_F(SceneTest, StartsLoadsFrameByFrameAndIsLeft)
{
    // Taken before entering, to show at the end that leaving the forest destroyed it and only the
    // town was added.
    const int scenes = g_sceneNum;
    CScene& forest = world.enter(kForest, kLevelEasy, false);
    EXPECT_EQ(calls(forest.GetScript()), "pre;start 10;");
    // Layers come first by falling z, 20 before 5, then the model instance, then what the script
    // added.
    EXPECT_THAT(forest.GetPreLoadModels(), ElementsAre(32, 31, 33, 34));
    EXPECT_TRUE(PathAStar::IsBlock(10, -2));
    // The end of the first stage bounds the scene, not the 99 of the configuration.
    EXPECT_EQ(forest.GetMaxPosX(), 15);
    EXPECT_EQ(forest.GetMinPosY(), -2.8f);
    EXPECT_EQ(forest.GetSceneDifficult(), 1);

    // Loading is spread over calls: the first brings the wolf and a quarter of the progress, and
    // the fifth reports that all is done.
    EXPECT_FALSE(forest.PreLoadNext());
    EXPECT_EQ(forest.GetPreLoadProgress(), 0.25f);
    ASSERT_EQ(forest.GetMonsterNumber(), 1);
    CMonster& wolf = *forest.GetMonsterByID(101);
    EXPECT_TRUE(wolf.IsSleep() && !wolf.CheckVisible());
    // While loading goes on the wolf is kept asleep, hidden and away from its place; the next
    // frame puts it at x = 8.
    EXPECT_EQ(wolf.GetPosZ(), -6);
    for (int frame = 0; frame < 3; ++frame)
        EXPECT_FALSE(forest.PreLoadNext());
    EXPECT_TRUE(forest.PreLoadNext());
    EXPECT_EQ(forest.GetPreLoadProgress(), 1);

    // The wolf was listed again, and the NPC only for its models.
    world.frame();
    EXPECT_EQ(forest.GetMonsterNumber(), 2);
    EXPECT_TRUE(wolf.CheckVisible() && !wolf.IsSleep());
    EXPECT_EQ(wolf.GetPosX(), 8);
    EXPECT_EQ(forest.ActiveMonster(101), &wolf);
    // The script's 700 milliseconds count, not the 500 of the configuration: asleep after 699,
    // awake after one more. The position still comes from the configuration.
    world.frame(699);
    EXPECT_TRUE(wolf.IsSleep());
    world.frame(1);
    EXPECT_FALSE(wolf.IsSleep());
    EXPECT_FALSE(forest.ActiveMonster(102)->CheckVisible());

    forest.KillAllMonster();
    EXPECT_EQ(wolf.GetHP(), 0u);
    CPlayer& player = world.player();
    CScene& town = world.enter(kTown);
    EXPECT_EQ(player.GetParent(), &town);
    EXPECT_EQ(g_sceneNum, scenes + 1);
    EXPECT_EQ(g_monsterNum, 0);
    EXPECT_EQ(town.GetMaxPosX(), 40);
    // Blocked ground is kept outside the scene, so the forest's wall must be gone in a town
    // without a map.
    EXPECT_FALSE(PathAStar::IsBlock(10, -2));
    world.run(100);
    town.PlayBgMusic();
    EXPECT_EQ(world.music(), "town.mp3");
}

TEST_F(SceneTest, WithoutAConfigurationIsABareFight)
{
    // The forest has only an Easy level. With another one nothing of it is applied, and even the
    // ID stays 0.
    CScene& scene = world.enter(kForest, kLevelHard);
    EXPECT_EQ(scene.GetIsFightMap(), 1);
    EXPECT_EQ(scene.GetSceneID(), 0);
    EXPECT_FALSE(scene.GetScript());
    // There is no script to call here, and the death must still pass without trouble.
    scene.OnPlayerDied();
    scene.PlayBgMusic();
    EXPECT_EQ(world.music(), "sounds/scene/Zhandou_Jianmie.mp3");

    for (int i = 0; i < 11; ++i)
        scene.AddPreLoadMonster(i, kWolf, 0, 0, 0, false);
    // Only the first ten monsters listed are loaded in full.
    EXPECT_TRUE(scene.GetPreLoadMonsters()[9].fullLoad);
    EXPECT_FALSE(scene.GetPreLoadMonsters()[10].fullLoad);

    scene.SetMinPosX(10);
    world.frame();
    EXPECT_EQ(scene.GetMaxPosX(), 22);
}

TEST_F(SceneTest, OfTheTowerLoadsItsFloorAndOfAHuntKnowsItsBoard)
{
    world.write("data/tower.xml", R"(<Tower><postype zhengxing="1"><pos posx="14" posy="-2"/></postype>
        <floorconfig floor="3">
          <fstart stage="1" showtype="CREATE_SHOW" zhengxing="1"><monster origid="1" objid="1001"/></fstart>
          <fover><npc origid="2" objid="1101" posx="20" posy="1"/></fover>
        </floorconfig></Tower>)");
    world.write("data/roadmap.xml", R"(<RoadMaps><sceneid id="994" offsetx="2" offsety="-2.5" cellsize="1">
        <road cells="2,7"/><road cells="7,12"/></sceneid></RoadMaps>)");
    world.load();
    // Both variables are read on entering, so they must be saved first: one picks floor 3, the
    // other the road with index 1.
    world.player().SaveVarInt("T_SHOWFLOOR", 3);
    world.player().SaveVarInt("994lastroadindex", 1);
    CScene& scene = world.enter(kTower);
    EXPECT_EQ(scene.GetMonsterNumber(), 2);
    // The monster has no position of its own and takes the one from the postype with the same
    // zhengxing. Those of the floor's start and of its end are both loaded.
    EXPECT_EQ(scene.GetMonsterByID(1001)->GetPosX(), 14);
    EXPECT_EQ(scene.GetMonsterByID(1101)->GetOrigID(), kNpc);

    EXPECT_EQ(scene.GetOffsetY(), -2.5f);
    // Cells of both roads count as road, but only road 1, with cells 7 and 12, is the main one.
    EXPECT_TRUE(scene.IsRoad(2) && scene.IsMainRoad(12));
    EXPECT_FALSE(scene.IsMainRoad(2) || scene.IsRoad(3));
    CEffect* mark = scene.AddEffect();
    mark->SetCellIndex(12);
    EXPECT_EQ(scene.GetEffectByCellIndex(12), mark);
    scene.DeleteEffectByCellIndex(12);
    // The effect is only marked here, so the pointer can still be read until a frame removes it.
    EXPECT_TRUE(mark->IsDelete());
}

TEST_F(SceneTest, ReportsEntriesUnlessItIsOfKindZero)
{
    const auto entries = [&](int id) {
        CScene& scene = world.enter(id);
        world.player().SetName("Lin");
        scene.StartScene();
        scene.OnShapeEnter(&world.player());
        std::vector<TestWorld::Record> records = world.sent();
        // Byte 1 holds the kind of a record; other messages sent on entering are left out.
        std::erase_if(records, [](const auto& record) { return record[1] != 128 && record[1] != 29; });
        return records;
    };
    EXPECT_THAT(entries(kForest), IsEmpty());

    const auto records = entries(kTown);
    ASSERT_EQ(records.size(), 2u);
    EXPECT_EQ(records[0][1], 128);
    // Behind the 17 bytes of header, numbers are little-endian: 11 is the scene, and the last
    // eight bytes are the floats 2 and -2, the player's position.
    EXPECT_THAT(std::span(records[0]).subspan(17),
                ElementsAre(11, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0x40, 0, 0, 0, 0xC0));
    ASSERT_EQ(records[1].size(), 57u);
    EXPECT_THAT(std::span(records[1]).subspan(17, 12),
                ElementsAre(11, 0, 0, 0, 1, 0, 0, 0, 'L', 'i', 'n', 0));
}

TEST_F(SceneTest, TellsTheServerAndThePlayersAroundOnceItIsLoaded)
{
    world.player().SetName(std::string(40, 'x').c_str());
    const auto messages = [&](int id) {
        CScene& scene = world.enter(id);
        scene.OnLoadingFinished();
        std::string list;
        // A record of kind 35 wraps another message for the players around, whose own kind stands
        // at byte 30.
        for (const TestWorld::Record& record : world.sent())
            list += record[1] == 35 ? "around " + std::to_string(record[30]) + ";"
                                    : std::to_string(record[1]) + ";";
        return list;
    };
    EXPECT_EQ(messages(kForest), "23;around 23;247;");
    // Copied, because the list of sent records starts afresh with the next scene entered.
    const TestWorld::Record loaded = world.sent()[0];
    ASSERT_EQ(loaded.size(), 61u);
    // The name field has 32 bytes, so 40 letters are cut to 31 and a closing zero: 29 + 32 = 61.
    EXPECT_EQ(std::string(loaded.begin() + 29, loaded.end()), std::string(31, 'x') + '\0');
    EXPECT_EQ(messages(kTown), "23;around 23;around 36;");
}

TEST_F(SceneTest, TheTowerIsEnteredAgainWithHalfTheAnger)
{
    // The first visit starts with the full 101, a repeated one with half of it, rounded down to
    // 50.
    for (const auto& [visits, anger] : {std::pair{0, 101u}, {1, 50u}}) {
        CScene& tower = world.enter(kTower);
        world.player().SetMaxNq(101);
        world.player().SaveVarInt("T_ENTER_COUNT", visits);
        tower.OnLoadingFinished();
        EXPECT_EQ(world.player().GetNq(), anger);
    }
}

TEST_F(SceneTest, IsLostOnceWhenTheTimeIsUp)
{
    CScene& scene = clearing();
    scene.m_outcome = {.m_failType = 3, .m_battleRunning = true};
    // A clock that is not counting down stands at 0 without losing the fight.
    scene.SetSceneTime(false);
    world.frame(0);
    scene.SetSceneTime(true, 100);
    world.frame(60);
    scene.SetStopSceneTime(true);
    world.frame(60);
    EXPECT_EQ(scene.GetSceneTime(), 40u);

    scene.SetStopSceneTime(false);
    scene.SetSlow(true);
    // 60 milliseconds are taken from the remaining 40. The clock is unsigned, so it has to stop at
    // 0 rather than wrap around. The loss waits until the slow motion ends and is then told once,
    // however many frames follow.
    world.frame(60);
    EXPECT_EQ(scene.GetSceneTime(), 0u);
    EXPECT_EQ(calls(GetCommonPageScript()), "");
    scene.SetSlow(false);
    world.run(100);
    EXPECT_EQ(calls(GetCommonPageScript()), "lost 10 1 0;");
}

TEST_F(SceneTest, AnnouncesAWinAndSendsTheResultWhenItCan)
{
    CScene& scene = clearing();
    // Without a limit the clock counts up, here from 4000. Darkness holds the win back for one
    // frame while time goes on, so it is announced at 4100; the third frame neither repeats it nor
    // moves the finish time.
    scene.SetSceneTime(false, 4000);
    scene.m_outcome.m_winPending = true;
    scene.SetBlack(true);
    world.frame(50);
    scene.SetBlack(false);
    world.frame(50);
    world.frame(50);
    EXPECT_EQ(calls(GetCommonPageScript()), "won 10;");
    EXPECT_EQ(scene.m_outcome.m_finishTime, 4100u);

    world.disconnect();
    scene.SetMsgState(0);
    world.frame();
    // Without a connection the state is left as it was, so the result goes out after reconnecting.
    EXPECT_EQ(scene.GetMsgState(), 0);
    world.connect();
    world.forgetSent();
    world.run(100);
    std::vector<int> subCodes;
    for (const auto& record : world.sent())
        subCodes.push_back(RecordReader(record).as<int32_t>(17));
    EXPECT_THAT(subCodes, ElementsAre(282, 94));
}

TEST_F(SceneTest, FindsAndCountsItsShapes)
{
    CScene& scene = clearing();
    CPlayer& player = world.player();
    CMonster& left = world.addMonster(kWolf, 1, -2);
    CMonster& right = world.addMonster(kWolf, 3, -2);
    CMonster& npc = world.addMonster(kNpc, 2, -1.5f);
    CMonster& distant = world.addMonster(kWolf, 14, -2);
    npc.SetCamp(kCampPlayers);
    world.frame();

    // Finds the player by ID but not a monster, whatever its name says.
    EXPECT_EQ(scene.FindMonsterById(left.GetID()), nullptr);
    EXPECT_EQ(scene.FindMonsterById(player.GetID()), &player);
    EXPECT_EQ(scene.GetOtherPlayer(), nullptr);
    EXPECT_EQ(scene.GetMonsterCount(), 3);
    // The player stands at x = 2, as does the NPC, which therefore counts on both sides: two on
    // the left and three on the right for four monsters.
    EXPECT_EQ(scene.GetLeftSideMonsterNumber(), 2);
    EXPECT_EQ(scene.GetRightSideMonsterNumber(), 3);
    EXPECT_EQ(scene.GetCanAttackMonsterNum(&player), 3);
    // Left and right are equally near, and the one added first is chosen. The reach itself is
    // excluded, so at a distance of exactly 1 a reach of 1 finds nothing.
    EXPECT_EQ(scene.GetCanAttackNearestShape(&player, 1.1f), &left);
    EXPECT_EQ(scene.GetCanAttackNearestShape(&player, 1), nullptr);
    // The monster at x = 14 would be nearest but is off the screen. In the next check the NPC,
    // only 0.1 away, is passed over because it is in the players' camp.
    EXPECT_EQ(scene.GetNearMonsterInScreen(14, -2), &right);
    EXPECT_EQ(scene.GetNearMonsterInScreen(1.9f, -1.5f), &left);

    EXPECT_EQ(scene.getAroundPlayerCount(player), 2);
    EXPECT_EQ(scene.getAroundPlayerWithIndex(1), &right);
    EXPECT_EQ(scene.getAroundPlayerWithIndex(2), nullptr);
    // The counting call stores what it found, and GetArroundShape() reads that list by index until
    // the next count. An index outside it gives null.
    EXPECT_EQ(scene.GetArroundShapeNum(2, -2, 1), 2);
    EXPECT_EQ(scene.GetArroundShape(1), &npc);
    EXPECT_EQ(scene.GetArroundShapeNumEx(14, -2, 11, 0.5f), 1);
    EXPECT_EQ(scene.GetArroundShape(0), &distant);
    EXPECT_EQ(scene.GetArroundShape(-1), nullptr);

    // What it has collected may go, and come back as another.
    scene.DeleteShape(kTypeMonster, distant.GetID());
    world.frame();
    // The new monster gets the very address of the deleted one. The stored list must still not
    // return it, so comparing pointers alone would not be enough.
    ASSERT_EQ(&world.addMonster(kWolf, 14, -2), &distant);
    EXPECT_EQ(scene.GetArroundShape(0), nullptr);
}

TEST_F(SceneTest, KillsHidesAndLullsGroups)
{
    CScene& scene = clearing();
    const auto add = [&](Row row, float x) { return &world.addMonster(row, x, -2); };
    // The marks follow this order: wolf, story, pet, kept, and then the summoned one.
    CMonster *wolf = add(kWolf, 5), *story = add(kWolf, 6), *pet = add(kWolf, 7),
             *kept = add(kNeverHidden, 20);
    story->SetJuQingGuai(true);
    pet->SetCamp(kCampPlayers);
    ASSERT_TRUE(scene.CreateCallMonster(kWolf, wolf, 8, -2));
    EXPECT_TRUE(scene.IsThereSummonMonster());
    // A letter for each monster, the summoned one last.
    const auto those = [&](auto matches) {
        std::string marks;
        for (CMonster* monster : scene.Monsters())
            marks += std::invoke(matches, monster) ? 'x' : '-';
        return marks;
    };
    const auto isDead = [](CMonster* monster) { return monster->GetHP() == 0; };

    // A count of 0 means none, not all. A count of 2 takes the first two, and leaving it out
    // reaches everyone but the one at x = 20.
    scene.SleepCurStageMonster(100, 0);
    EXPECT_EQ(those(&CMonster::IsSleep), "-----");
    scene.SleepCurStageMonster(100, 2);
    EXPECT_EQ(those(&CMonster::IsSleep), "xx---");
    scene.SleepCurStageMonster(100);
    EXPECT_EQ(those(&CMonster::IsSleep), "xxx-x");

    scene.QTEBegin(story->GetID());
    // Only the chosen monster and the player remain visible.
    EXPECT_EQ(those(&CMonster::CheckVisible), "-x---");
    EXPECT_TRUE(world.player().CheckVisible());
    scene.QTEEnd();
    scene.HideAllMonster();
    // Hiding spares the story monster, the pet and row 650; the wolf is also moved out of the
    // scene to x = -2.
    EXPECT_EQ(those(&CMonster::CheckVisible), "-xxx-");
    EXPECT_EQ(wolf->GetPosX(), -2);

    // The calls reach further step by step, and the dead stay dead in the marks: first the
    // summoned, then ordinary monsters, then the story monster with KillAll(), and the pet only
    // with the argument true.
    scene.KillZhaoHuanMonster();
    EXPECT_EQ(those(isDead), "----x");
    kept->SetSlowEffect(true);
    scene.KillAllMonster();
    EXPECT_EQ(those(isDead), "x--xx");
    EXPECT_FALSE(kept->GetSlowEffect());
    scene.KillAll();
    EXPECT_EQ(those(isDead), "xx-xx");
    scene.KillAllMonster(true);
    EXPECT_EQ(those(isDead), "xxxxx");
}

TEST_F(SceneTest, AsksTheServerForTheSummonsOfACommander)
{
    CScene& scene = world.enter(kTown);
    CMonster& summoner = *scene.CreateMonster(7);
    scene.ResetAllMonsterCommander(false);
    EXPECT_FALSE(scene.CreateCallMonster(kWolf, &summoner, 2, -2));
    EXPECT_FALSE(scene.CreateCallMonster(kWolf, nullptr, 2, -2));
    scene.ResetAllMonsterCommander(true);
    EXPECT_TRUE(scene.CreateCallMonster(kWolf, &summoner, 2, -2));

    // Success here means that the request was sent, not that a monster exists, so the count stays
    // at 1. The refused calls sent nothing, which leaves a single record.
    EXPECT_EQ(scene.GetMonsterNumber(), 1);
    ASSERT_EQ(world.sent().size(), 1u);
    EXPECT_THAT(std::span(world.sent()[0]).subspan(17),
                ElementsAre(99, 0, 0, 0, 1, 0, 0, 0, 7, 0, 0, 0, 0, 0, 0, 0x40, 0, 0, 0, 0xC0));
}

TEST_F(SceneTest, DropsGoodsWithinItsBoundsOnFreeGround)
{
    CScene& scene = clearing();
    // The wall stands at x = 10, and goods are not created on blocked ground.
    EXPECT_EQ(scene.CreateGoods(10, -2, "herb", 1), nullptr);
    EXPECT_EQ(scene.CreateGoods("no JSON", 5, -2), nullptr);
    EXPECT_EQ(scene.CreateGoodsByName("no such goods", 5, -2), nullptr);
    EXPECT_FALSE(scene.CheckIsGoodsPick());

    CGoods* herb = scene.CreateGoodsByName("herb", -3, -2, 4);
    ASSERT_TRUE(herb);
    // Positions are pulled to half a unit inside the bounds: -3 becomes 0 + 0.5, and 31 becomes 30
    // - 0.5.
    EXPECT_EQ(herb->GetPosX(), 0.5f);
    EXPECT_EQ(herb->getEGP(EGP_CURRENTACCOUNT), 4u);
    scene.SetMaxPosX(30);
    CGoods* money = scene.CreateGoods(31, -2, "money", 9);
    EXPECT_EQ(money->GetPosX(), 29.5f);
    EXPECT_FALSE(money->Look().showShadow);

    scene.PickupAllGoods();
    EXPECT_TRUE(herb->IsFlying());
    EXPECT_FALSE(money->IsFlying());

    scene.SetMinPosX(9.9f);
    scene.SetMaxPosX(10.1f);
    // The range reaches into the wall, so only its part left of 10 may be picked. Once the minimum
    // is 10 no free ground remains, and x = -10 tells the caller so.
    EXPECT_LT(scene.GetRandPos().x, 10);
    scene.SetMinPosX(10);
    EXPECT_EQ(scene.GetRandPos().x, -10);
}

TEST_F(SceneTest, ObeysItsScript)
{
    CScene& scene = clearing();
    // The cases run in order within one script state: wolf is a global set by the second case and
    // used by later ones, so they can't be reordered freely.
    const std::pair<const char*, const char*> cases[] = {
        {"this:AddScriptValue('gate', 3) return this:GetScriptValue('gate'), this:GetScriptValue('door')",
         "3 0"},
        {"wolf = this:CreateMonster(5) wolf:CreateByID(1) return wolf:GetOrigID(), wolf:GetHP(), "
         "wolf:GetEnemy()",
         "1 100 nil"},
        {"return this:GetMonsterByID(5) == wolf, this:GetArroundShapeNum(0, 0, 1), this:GetArroundShape(0) "
         "== wolf",
         "true 1 true"},
        {"return wolf:OpenBackEffect(), wolf:CloseBackEffect(), wolf:GetBlock()", "0 0 0"},
        {"this:SetAutoCreateMonster(false) return select('#', this:CreateMonsterByStage())", "0"},
        {"this.m_aroundPlayer = this.m_aroundPlayer return this:getAroundPlayerWithIndex(0)", "nil"},
        {"return (pcall(this.getAroundPlayerCount, this, nil)), this:GetCanAttackNearestShape(nil, 5)",
         "false nil"},
        {"return this:IsRoad(1024), math.floor(100 * this:GetOffsetY() + 0.5), this:GetIsFightMap()",
         "false -340 1"},
        {"return type(this:GetRandPos().y), type(this:GetAllPlayerID())", "number userdata"},
        {"this:KillAllMonster() return wolf:GetHP()", "0"},
    };
    for (const auto& [line, results] : cases)
        EXPECT_EQ(scene.GetScript()->call<std::string>("Run", line), results) << line;

    CPlayer& player = world.player();
    // With no name registered the script's DeadEffect is called; a registered function replaces
    // it. The health is set again each round, so that losing 1 kills the player anew.
    for (const char* registered : {"", "Mourn"}) {
        scene.regPlayerDieFunction(registered);
        player.SetHP(1);
        player.LostHP(1);
    }
    EXPECT_EQ(calls(scene.GetScript()), "pre;start 10;dead;mourn;");
}

}  // namespace
