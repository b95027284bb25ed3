/*
 * Checks which scene requests the game sends and how it takes the server's answers. Requests are
 * made through the entry functions or by records passed to msgParse(), and asked() turns what was
 * sent into text. While a request waits for its answer others are held back, so asked() ends by
 * refusing it. The fixture starts each test in scene 1000.
 */
#include <gtest/gtest.h>

#include "Classes/net/records/role.h"
#include "Classes/net/records/scene_entry.h"
#include "Classes/session/entry/scene_entry.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "host/server/game_link.h"
#include "tests/support/test_world.h"

namespace {

// Scenes 1000 and 2000 are towns and the others fight maps. Easy, Hard and Dream are levels 0, 1
// and 2, and a scene has just the levels listed in it.
constexpr const char* kScenes = R"(<Scenes>
<Scene id="1000" SceneType="1" isfightmap="0" Maxx="40"><Easy><Stages/></Easy></Scene>
<Scene id="2000" SceneType="1" isfightmap="0" Maxx="40"><Easy><Stages/></Easy></Scene>
<Scene id="11" isfightmap="1" fightbeginscene="2000" Maxx="40"><Easy><Stages/></Easy><Dream><Stages/></Dream></Scene>
<Scene id="12" isfightmap="1" Maxx="40"><Hard><Stages/></Hard></Scene>
<Scene id="13" isfightmap="1" restrictionlevel="30" Maxx="40"><Easy><Stages/></Easy></Scene>
<Scene id="14" isfightmap="1" Maxx="40"><Easy VITexpend="6"><Stages/></Easy></Scene>
</Scenes>)";

struct SceneRequests : testing::Test {
    SceneRequests() { world.enter(1000); }

    template <class Record>
    void hear(const Record& record)
    {
        GameManager::GetInstance()->msgParse(RecordWriter(record).bytes());
    }
    // The instance decides the outcome: 0 is a refusal although result is 1, and another number,
    // such as 77, admits the player.
    void answer(int scene, int instance)
    {
        Cmd::tagRequestGoToCopyRoom answer{};
        answer.line = 3;
        answer.sceneid = scene;
        answer.sceneobjectid = instance;
        answer.sceneType = 1;
        answer.result = 1;
        hear(answer);
    }
    // "scene/level" of the requests since the last call; the next one needn't wait.
    std::string asked()
    {
        std::string all;
        for (const auto& request : world.sent<Cmd::tagRequestGoToCopyRoom>())
            all += std::to_string(request.sceneid) + "/" + std::to_string(request.level);
        world.forgetSent();
        answer(0, 0);
        return all;
    }

    TestWorld world{{"data/sceneconfig.xml", kScenes}};
};

TEST_F(SceneRequests, FindTheNextLevelAndPassTheGates)
{
    world.player().SaveVarInt("VIT_POINT", 5);
    // A level that the scene lacks leads to the next one it has, going round at the end: 11 has no
    // level 1 and gives 2, 12 has just level 1 and gives it for 2. Level 3, the unknown scene 99,
    // the required level of 13 and the cost of 6 in 14 against 5 points stop the request.
    const struct {
        int scene, level;
        const char* request;
    } cases[] = {{11, 0, "11/0"}, {11, 1, "11/2"}, {12, 2, "12/1"}, {11, 3, ""},
                 {99, 0, ""},     {13, 0, ""},     {14, 0, ""}};
    for (const auto& [scene, level, request] : cases) {
        EnterScene(scene, level);
        EXPECT_EQ(asked(), request) << scene << "/" << level;
    }
    world.player().SaveVarInt("VIT_POINT", 6);
    EnterScene(14);
    EXPECT_EQ(asked(), "14/0");
    // In this state scene 13 is asked for despite its required level, but the punishment added
    // below still stops it.
    GetRoleState().m_eFightSceneState = FIGHTSCENESTATE_LADDER;
    EnterScene(13);
    EXPECT_EQ(asked(), "13/0");
    AddPunishData(13, 30);
    EnterScene(13);
    EXPECT_EQ(asked(), "");
}

TEST_F(SceneRequests, WaitTenSecondsForAnAnswer)
{
    RequestEnterScene(11, 0, 0, 1);
    RequestEnterScene(12, 1, 0, 1);
    // At 9999 the first request still blocks the one for 13; one more makes it 10000 and lets 14
    // through. asked() puts no space between requests, hence "11/014/0".
    world.pass(9999);
    RequestEnterScene(13, 0, 0, 1);
    world.pass(1);
    RequestEnterScene(14, 0, 0, 1);
    EXPECT_EQ(asked(), "11/014/0");
}

TEST_F(SceneRequests, ARefusalLeavesAllAsItWas)
{
    const CScene* town = GetCurrentScene();
    RequestEnterScene(scene_id::kSpiderCaves, 0, 0, 1);
    // The state changes with the request, before the server has answered, so the refusal has to
    // put it back.
    EXPECT_EQ(GetGameState(), E_SPIDERCAVE);
    EXPECT_TRUE(GetRoleState().m_bEnteringScene);
    answer(scene_id::kSpiderCaves, 0);
    EXPECT_EQ(GetCurrentScene(), town);
    EXPECT_EQ(GetGameState(), E_MAINLOOP);
    EXPECT_FALSE(GetRoleState().m_bEnteringScene);
}

TEST_F(SceneRequests, AnAdmissionIsConfirmedAndLeadsBackToTheTown)
{
    world.enter(2000);
    answer(11, 77);
    EXPECT_EQ(GetCurrentScene()->GetSceneObjectID(), 77u);
    EXPECT_EQ(world.player().GetParent(), GetCurrentScene());
    EXPECT_EQ(world.player().GetLineId(), 3);
    const auto confirmed = world.sent<Cmd::tagEnteredScene>();
    ASSERT_EQ(confirmed.size(), 1u);
    EXPECT_EQ(int{confirmed[0].sceneobjectid}, 77);

    PreEnterScene(11, 0);
    ReturnToMainLoopGame();
    EXPECT_EQ(asked(), "2000/0");
    // Scene 12 is a fight map, so the way back leads to 1000 instead.
    world.player().m_nReturnSceneID = 12;  // no town
    ReturnToMainLoopGame();
    EXPECT_EQ(asked(), "1000/0");
}

TEST_F(SceneRequests, TheServerSendsThePlayerElsewhereAfterADelay)
{
    Cmd::tagChangeScene order{};
    order.sceneid = 2000;
    order.delay = 2000;
    hear(order);
    // 1900 of the 2000 have passed, and the next 200 complete the delay. The refusal inside
    // asked() doesn't cancel the order.
    world.run(1900);
    EXPECT_EQ(asked(), "");
    world.run(200);
    EXPECT_EQ(asked(), "2000/0");
}

TEST_F(SceneRequests, ARoleResumesWhereItMay)
{
    // A role not yet initialised goes to 998 whatever it saved. Otherwise the saved scene 2000 is
    // used, while 961, which kScenes lacks, and 0 both lead to 1000.
    const struct {
        int isInitialised, saved;
        const char* request;
    } cases[] = {{0, 2000, "998/0"}, {1, 2000, "2000/0"}, {1, 961, "1000/0"}, {1, 0, "1000/0"}};
    for (const auto& [isInitialised, saved, request] : cases) {
        const std::string role =
            R"({"rolebase":{"roleid":5,"rname":"a","accid":1,"occ":1,"level":1,"datainit":)" +
            std::to_string(isInitialised) + R"(},"svars":{"vars":[{"varsname":"SAVE_SCENE_ID","varvalue":)" +
            std::to_string(saved) + "}]}}";
        // The role travels as zlib-packed JSON behind the record, and length is the packed size,
        // not that of the text.
        const auto packed = host::packZlib({reinterpret_cast<const uint8_t*>(role.data()), role.size()});
        Cmd::tagInitData data{};
        data.length = static_cast<uint32_t>(packed.size());
        GameManager::GetInstance()->msgParse(RecordWriter(data).addBytes(packed).bytes());
        EXPECT_EQ(asked(), request) << saved;
    }
    EXPECT_EQ(world.scene().GetPlayerNumber(), 0) << "the player before has left";
}

}  // namespace
