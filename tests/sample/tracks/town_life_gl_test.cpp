// What scripts and the server may do to a player who stands in the town.
#include "Classes/lua/lua_script.h"
#include "Classes/net/records/session.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/social/friends/maillistpage.h"
#include "Classes/session/entry/scene_entry.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/session/login/return_roads.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/combat/qte.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/view/fight_effects.h"
#include "ga/time/time.h"
#include "host/server/script_answers.h"
#include "tests/support/long_runs.h"
#include "tests/support/played_track.h"

namespace {

// Each test begins where veteran.track ends. A fatal failure in SetUp keeps the test's body from
// running, so no test works on a half-played track.
class InTown : public PlayedTrack {
protected:
    void SetUp() override { ASSERT_TRUE(playFile("veteran.track")); }

    void arrive() { play("arrive\nwait 200"); }
    // In the script that outlives all scenes.
    static bool runs(const std::string& lua) { return GetPublicScript()->ExecuteString(lua) == 0; }
};

TEST_F(InTown, TheServerCallsScriptFunctionsAndTheApiByName)
{
    // The player's script and the scene's each get their own Hear. The player's appends, so the
    // order of the calls can be read from the result; the scene's replaces, so it shows only the
    // last call.
    GetMainPlayer()->ExecuteString(
        "function Hear(text) heard = (heard or '') .. text end "
        "function Heard() return heard or '' end");
    GetCurrentScene()->ExecuteString(
        "function Hear(text) heard = text end function Heard() return heard or '' end");
    server().forPlayers([](host::GameLink& link) {
        host::notifyClient(link, host::Script::Player, "Hear", "queued");
        host::callClient(link, "Hear", "at once, ");
        host::notifyClient(link, host::Script::Scene, "Hear", "for the scene");
        // There is no script function of this name here: the call reaches the client's API, and
        // the number travels as text. The 3 arrives as FIGHTSCENESTATE_OUTLINE.
        host::callClient(link, "SetFightSceneState", "3");
        host::notifyClient(link, host::Script::Player, "SetPlayerAppearCoordType", "7");
    });
    play("wait 300");
    // "queued" was sent first and yet stands last: callClient takes effect before what
    // notifyClient has put in line.
    EXPECT_EQ(GetMainPlayer()->GetScript()->call<std::string>("Heard"), "at once, queued");
    EXPECT_EQ(GetCurrentScene()->GetScript()->call<std::string>("Heard"), "for the scene");
    EXPECT_EQ(GetRoleState().m_eFightSceneState, FIGHTSCENESTATE_OUTLINE);
    EXPECT_EQ(GetRoleState().m_unPlayerAppearCoordType, 7u);
}

TEST_F(InTown, HandlesDieWithTheirScene)
{
    // The handles are stored as globals of the public script, since a scene's own script would go
    // with the scene. npc:GetPosX() shows that the handle works before the change, and EnterScene
    // comes last so that everything is fetched from the old scene.
    ASSERT_TRUE(
        runs("scene = GetCurrentScene() npc = scene:GetMonsterByID(9001) me = GetMainPlayer() "
             "npc:GetPosX() EnterScene(2000)"));
    arrive();
    // The player moves on to the new scene, so the old handle must still be equal to a fresh one
    // and usable.
    EXPECT_TRUE(runs("assert(me == GetMainPlayer()) me:GetPosX()"));
    // A dead handle has to raise a Lua error that pcall can catch, not touch freed memory. The
    // check of the text makes sure that it failed because of the handle and not for another
    // reason.
    EXPECT_TRUE(runs(R"(
        for _, call in ipairs({function() npc:GetPosX() end, function() scene:GetSceneID() end}) do
            local worked, why = pcall(call)
            assert(not worked and why:find("invalid 'self'"), why)
        end)"));
}

TEST_F(InTown, TheSceneMayChangeInTheMiddleOfItsPass)
{
    // The NPC's hook runs inside the scene's walk over its children, and more of them follow it.
    GetMonsterAIScript()->ExecuteString("function Leave() GetCurrentScene():DeleteShape(2, 9002) end");
    // Removes another child and asks for a new scene while the old one is still walking over its
    // children. The check inside AI shows that SwitchScene only notes the wish: the old scene
    // stays current until the walk is done.
    struct Leaver : CMonster {
        void AI(CMainCamera*, ga::math::Frustum*) override
        {
            GetMonsterAIScript()->call("Leave");
            GameManager::GetInstance()->SwitchScene(kFerry, 0);
            EXPECT_EQ(GetCurrentSceneID(), kLanternMarket);
        }
    };
    auto leaver = std::make_unique<Leaver>();
    leaver->SetID(9000);
    GetCurrentScene()->AddObject(std::move(leaver));
    arrive();
    EXPECT_EQ(GetCurrentSceneID(), kFerry);
    // The player has to hang under the new scene; a parent left over from the old one would point
    // to a destroyed object.
    EXPECT_EQ(GetMainPlayer()->GetParent(), GetCurrentScene());
}

// SCENE_CHANGES=200 makes it longer.
TEST_F(InTown, ChangingScenesLeavesMemoryLevel)
{
    const auto thereAndBack = [&] {
        for (const int town : {kFerry, kLanternMarket}) {
            EnterScene(town);
            arrive();
            ASSERT_EQ(GetCurrentSceneID(), town);
        }
        // Swapping with an empty string gives the buffer back, while clear() may keep its
        // capacity. Otherwise the growing log would count as a leak of the scenes.
        std::string().swap(log_);
        std::printf("%zu KiB\n", heapInUse() / 1024);
    };
    // Two rounds come before the measurement, so that what is loaded once and then kept belongs to
    // the baseline.
    thereAndBack();
    thereAndBack();
    const size_t warm = heapInUse();
    const int objects = g_sceneNum + g_monsterNum;
    // A round makes two changes, so the default of 4 plays two rounds and 200 plays a hundred.
    // HasFailure() is needed because an ASSERT inside the lambda leaves only the lambda, not the
    // test.
    for (unsigned changes = 0; changes < setting("SCENE_CHANGES", 4) && !HasFailure(); changes += 2)
        thereAndBack();
    EXPECT_EQ(g_sceneNum + g_monsterNum, objects);
    EXPECT_LT(heapInUse(), warm + 2000 * 1024) << "beyond what Lua collects now and then";
}

TEST_F(InTown, NothingOfTheRoleOutlivesTheWayBackToTheLogin)
{
    // Each of these leaves something that a check after ReturnLogin() looks for: the 600 of
    // punishment, the wished scene, the altered pace of time, the QTE, the open gift and the new
    // mail.
    AddPunishData(kFerry, 600);
    ChangeScene(kFerry);
    TimeRadioEffect(0.1f);
    EnableQTESkill(kTypeMonster, 9001);
    SetIsLibaoOpen(true);
    play("server mail plum_wine 1 Wine\nwait 200");
    // Without this the last check would pass even if the mail had never been noticed.
    ASSERT_TRUE(CallPage(&CMailListPage::GetNewMailShow));
    ReturnLogin();
    play("until loginpage.xml\nwait 100");
    EXPECT_FALSE(GetMainPlayer());
    EXPECT_FALSE(GetCurrentScene());
    EXPECT_EQ(GetPunishTime(kFerry), 0);
    EXPECT_FALSE(GetRoleState().m_nNextSceneID);
    EXPECT_GT(ga::time::GetTimeElapse(), 30u);
    EXPECT_FALSE(IsQTEIsEnable());
    EXPECT_FALSE(GetIsLibaoOpen() || CallPage(&CMailListPage::GetNewMailShow))
        << "pages keep nothing, either";
}

TEST_F(InTown, WhoIsThrownOutInTheMiddleOfAGuideStillSeesCardsLater)
{
    // The flag is raised by hand as if a guide were waiting for a touch; being thrown out by
    // SERVERUPKEEP() has to lower it, though the guide never ends.
    SetIsDoingWaitTouchGuide(true);
    SERVERUPKEEP();
    play("wait 100");
    EXPECT_FALSE(GameManager::GetInstance()->m_bIsDoingWaitTouchGuide);
}

TEST_F(InTown, TheNextLaunchLeadsIntoTheTownAgain)
{
    restart();
    play("until loginpage.xml\nwait 3000\npress loginpage.xml 8000\nuntil selectrolepage.xml\nwait 1500");
    play("press selectrolepage.xml 2001");
    arrive();
    EXPECT_EQ(GetCurrentSceneID(), kLanternMarket);
    // One comes from the launch in SetUp and one from restart(), as the record of what was sent
    // goes on across launches.
    EXPECT_EQ(sent<Cmd::tagClientId>().size(), 2u) << "each launch tells which device plays";
}

TEST_F(InTown, TheServersSceneWinsOverOneThatAScriptHasWishedFor)
{
    // The script's wish names the town where she already stands, so arriving at the ferry can only
    // come from SwitchScene.
    ChangeScene(kLanternMarket);
    GameManager::GetInstance()->SwitchScene(kFerry, 0);
    arrive();
    EXPECT_EQ(GetCurrentSceneID(), kFerry);
}

}  // namespace
