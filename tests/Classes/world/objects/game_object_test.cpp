/*
 * Checks how the tree of game objects updates, keeps and gives up its children, chiefly with
 * monsters in a scene whose Lua scripts count their updates or remove objects while they run. An
 * object that a script removes leaves the tree at once but lives on until the frame is over, and
 * may then wait in a shared pool to be used again. So the tests look both at the C++ pointers and
 * at what a script can still reach.
 */
#include "Classes/world/objects/game_object.h"

#include <gmock/gmock.h>

#include "Classes/lua/lua_script.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/combat/buffer.h"
#include "Classes/world/objects/effect.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/objects/object_pool.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "tests/support/test_world.h"

using testing::ElementsAre;

namespace {

constexpr const char* kCounting = R"(
    thoughts = 0
    function Update() thoughts = thoughts + 1 end
    function Thoughts() return thoughts end)";

// The ID is set before the monster is added, because the scene files a child under its type and
// ID, and a second monster with the same ID displaces the first. The scene owns the monster and
// the caller only borrows it.
CMonster* addMonster(CScene& scene, uint32_t id, const char* script = "")
{
    auto monster = std::make_unique<CMonster>();
    monster->SetID(id);
    monster->StartScript(script);
    return scene.AddObject(std::move(monster));
}

std::vector<uint32_t> monsterIds(const CScene& scene)
{
    std::vector<uint32_t> ids;
    for (const CMonster* monster : scene.Monsters())
        ids.push_back(monster->GetID());
    return ids;
}

TEST(GameObject, MonstersThinkOnceAnIntervalAndNobodyBelowASleeper)
{
    TestWorld world({{"count.lua", kCounting}});
    CScene& scene = world.enter();
    CMonster* slow = addMonster(scene, 1, "count.lua");
    CMonster* quick = addMonster(scene, 2, "count.lua");
    quick->SetUpdateScriptTimeElapse(0);
    world.player().StartScript("count.lua");
    const auto thoughts = [&](int frames) {
        for (int i = 0; i < frames; ++i)
            world.frame(25);
        return std::vector{slow->ExcuteScriptFunction("Thoughts"), quick->ExcuteScriptFunction("Thoughts"),
                           world.player().ExcuteScriptFunction("Thoughts")};
    };

    EXPECT_THAT(thoughts(50), ElementsAre(10, 50, 50)) << "100 ms must be exceeded: every fifth frame";
    // Nine frames of 25 ms make 225, so nobody has thought yet. The tenth reaches 250 and wakes
    // everyone below the scene, the slow monster included.
    scene.Sleep(250);
    EXPECT_THAT(thoughts(9), ElementsAre(10, 50, 50));
    EXPECT_THAT(thoughts(1), ElementsAre(11, 51, 51));
}

TEST(GameObject, AScriptMayRemoveItsNeighbourAndItselfInMidPass)
{
    TestWorld world({{"count.lua", kCounting}, {"wild.lua", R"(
        function Update()
            local scene = Scene
            scene:DeleteChildObject(2, 3)
            scene:DeleteChildObject(2, 2)
            scene:DeleteChildObject(1, 1)
            this:SetPosX(5)
            scene:GetChildObjectByTypeId(2, 1):SetPosX(this:GetPosX() + 1)
        end)"}});
    CScene& scene = world.enter();
    CMonster* first = addMonster(scene, 1, "count.lua");
    // Type 2 is a monster and type 1 the player. The script removes monster 3, then itself, then
    // tries the player, who stays. It goes on to put itself at 5 and monster 1 at 5 + 1 = 6.
    // Monster 4 must still get its one turn, although the list of children shrank before it was
    // reached.
    addMonster(scene, 2, "wild.lua")->GetScript()->SetVar("Scene", &scene);
    addMonster(scene, 3, "count.lua");
    CMonster* last = addMonster(scene, 4, "count.lua");
    const int before = g_monsterNum;

    world.frame();
    EXPECT_THAT(monsterIds(scene), ElementsAre(1, 4));
    EXPECT_EQ(first->GetPosX(), 6) << "the script went on with itself";
    EXPECT_EQ(last->ExcuteScriptFunction("Thoughts"), 1);
    EXPECT_EQ(g_monsterNum, before - 2);
    EXPECT_EQ(world.player().GetParent(), &scene);
}

TEST(GameObject, WhatAScriptRemovesLastsUntilTheFrameIsOver)
{
    TestWorld world({{"wild.lua", R"(
        function Leave()
            Scene:DeleteChildObject(2, 1)
            this:SetPosX(5)
            return this:GetPosX()
        end)"}});
    CScene& scene = world.enter();
    CMonster* wild = addMonster(scene, 1, "wild.lua");
    wild->GetScript()->SetVar("Scene", &scene);
    const int before = g_monsterNum;

    EXPECT_EQ(wild->ExcuteScriptFunction("Leave"), 5);
    EXPECT_THAT(monsterIds(scene), ElementsAre());
    // The monster has left the scene's list, but its position can be read and the count is
    // unchanged. This lets a running script finish with its own object; the next frame brings the
    // count down.
    EXPECT_EQ(std::pair(wild->GetPosX(), g_monsterNum), std::pair(5.f, before));
    world.frame();
    EXPECT_EQ(g_monsterNum, before - 1);
}

TEST(GameObject, AScriptKnowsAPooledObjectUntilItIsReused)
{
    // Only the first result of pcall decides: while the handle is good the HP is returned, even 0,
    // which is true in Lua, and otherwise -1.
    TestWorld world(
        {{"watch.lua", "function Hp() return pcall(boss.GetHP, boss) and boss:GetHP() or -1 end"}});
    CScene& scene = world.enter();
    CMonster* boss = addMonster(scene, 7);
    world.player().StartScript("watch.lua");
    world.player().GetScript()->SetVar("boss", boss);
    boss->SetHP(40);
    boss->AddEffect(11, 5000, kAttachHead);
    const int effects = CountGarbage(kTypeEffect);

    boss->Delete();
    world.player().Delete();
    world.frame();
    EXPECT_EQ(boss->GetParent(), nullptr);
    EXPECT_EQ(CountGarbage(kTypeEffect), effects + 1);
    EXPECT_FALSE(world.player().IsDelete());
    EXPECT_EQ(world.player().ExcuteScriptFunction("Hp"), 40);

    const auto reborn = TakeFromGarbage<CMonster>(kTypeMonster);
    ASSERT_EQ(reborn.get(), boss);
    // Leaving the pool gives the object a new client ID, so the counter's next number is one
    // higher. The address is the same as before, yet the script's old handle no longer reaches it.
    EXPECT_EQ(reborn->GetID() + 1, CGameObject::GetClientInCreaseID());
    EXPECT_FALSE(reborn->IsDelete());
    EXPECT_EQ(world.player().ExcuteScriptFunction("Hp"), -1);
}

TEST(GameObject, ANewcomerTakesTheKeyAndKeepsItWhenItsIdChanges)
{
    TestWorld world;
    CScene& scene = world.enter();
    CMonster* old = addMonster(scene, TestWorld::kPlayerId);
    CMonster* newcomer = addMonster(scene, TestWorld::kPlayerId);
    // Adding the same object again changes nothing. The old monster had to go because type and ID
    // together make the key; the player has the same ID but another type and stays.
    scene.AddObject(newcomer);
    EXPECT_TRUE(old->IsPooled());
    EXPECT_EQ(scene.GetChildNumber(), 2);
    EXPECT_EQ(scene.GetChildObjectByIndex(0), &world.player());
    EXPECT_EQ(std::pair(world.player().GetCamp(), newcomer->GetCamp()), std::pair(1u, 2u));

    newcomer->SetID(9);
    // The key remains the one used when the monster was added, so the lookup by key still answers
    // to 1. FindChildObject goes by the present ID and answers to 9.
    EXPECT_EQ(scene.GetChildObjectByTypeId(kTypeMonster, 1), newcomer);
    EXPECT_EQ(scene.FindChildObject(kTypeMonster, 1), nullptr);
    EXPECT_EQ(scene.FindChildObject(kTypeMonster, 9), newcomer);
    scene.DeleteChildObject(newcomer);
    EXPECT_EQ(scene.GetChildNumber(), 1);
}

TEST(GameObject, ScriptsCannotTieKnotsInTheTree)
{
    TestWorld world({{"own.lua", ""}});
    CScene& scene = world.enter();
    CMonster* monster = addMonster(scene, 7, "own.lua");
    CEffect* glow = monster->AddEffect(11, 5000, kAttachHead);
    monster->GetScript()->SetVar("scene", &scene);
    monster->GetScript()->SetVar("glow", glow);

    // The first four calls would close a ring in the tree or add nothing, and they are ignored
    // without a Lua error. SetType is ignored too: the 64-bit ID is still 2 * 4294967296 + 7 =
    // 8589934599. The name is cut to 63 characters. The last call is a proper move, which leaves
    // the monster without children.
    EXPECT_EQ(monster->ExecuteString(R"(
        this:AddObject(this); this:AddObject(scene); glow:AddObject(this); this:AddObject(nil)
        this:SetType(1)
        this:SetName(string.rep('x', 200))
        assert(this:Get64ID() == 8589934599 and #this:GetName() == 63)
        scene:AddObject(glow))"),
              0);
    EXPECT_EQ(monster->GetParent(), &scene);
    EXPECT_EQ(glow->GetParent(), &scene);
    EXPECT_EQ(monster->GetChildNumber(), 0);
}

TEST(GameObject, ThePoolIsTrimmedBetweenScenes)
{
    TestWorld world;
    // The pool outlasts a single test, so it is emptied first; otherwise the counts below would
    // depend on what ran before.
    CleanObjGarbage(true);
    for (int i = 0; i < 200; ++i) {
        AddToGarbage(std::make_unique<CEffect>());
        AddToGarbage(std::make_unique<CGoods>());
        AddToGarbage(std::make_unique<CBuffer>());
    }
    AddToGarbage(std::make_unique<CMonster>());
    CleanObjGarbage(false);
    EXPECT_THAT((std::vector{CountGarbage(kTypeEffect), CountGarbage(kTypeGoods), CountGarbage(kTypeBuffer),
                             CountGarbage(kTypeMonster)}),
                ElementsAre(99, 149, 49, 0));
}

TEST(GameObject, OverlaysAreDrawnFromTheFarthest)
{
    struct Sign : CGameObject {
        Sign(float z, std::vector<float>& drawn) : CGameObject(kTypeGoods), drawn(drawn) { SetPosZ(z); }
        void Display2DContent() override { drawn.push_back(GetPosZ()); }
        std::vector<float>& drawn;
    };
    TestWorld world;
    std::vector<float> drawn;
    CGameObject stage(kTypeScene);
    for (const float z : {1, 3, 2})
        stage.AddObject(std::make_unique<Sign>(z, drawn));
    stage.Display2DContent();
    EXPECT_THAT(drawn, ElementsAre(3, 2, 1));
}

TEST(GameObject, DirectionsCountFromStraightUp)
{
    // The results are the angle of (dx, dy) counted from +y towards +x, with a dx of 0 taken as 1.
    // So (1, 1) gives pi/4, (-1, 0) gives -pi/2, and equal places, taken as (1, 0), give pi/2.
    EXPECT_NEAR(CGameObject::GetDestDir(0, 0, 0, 1), 0.785f, 0.001f)
        << "one above the other counts as 1 apart";
    EXPECT_FLOAT_EQ(CGameObject::GetDestDir(1, 0, 0, 0), -1.5707964f);
    EXPECT_FLOAT_EQ(CGameObject::GetDestDir(3, 3, 3, 3), 1.5707964f);
}

}  // namespace
