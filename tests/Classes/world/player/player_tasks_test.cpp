/*
 * Checks how tasks are chained, held, advanced and shown at NPCs, and how the player is led to
 * them through his queue of automatic commands. A small set of tables describes the tasks, six
 * NPCs and three towns; the tests set task states directly or through the quest calls. walk() runs
 * the queue until it is empty, while Screens notes touched NPCs and opened maps in one string, so
 * that their order can be compared. Calls into the script are logged separately and fetched with
 * scriptCalls().
 */
#include <gtest/gtest.h>

#include <climits>
#include <functional>

#include "Classes/lua/lua_script.h"
#include "Classes/net/records/scene_entry.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/tasks/npc_names.h"
#include "Classes/world/rules/tasks/task_chains.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/world_ui.h"
#include "ga/time/time.h"
#include "tests/support/test_world.h"

using enum taskItem::State;

namespace {

// 导师, N_战士导师, N_萝莉导师 and 副本传送 as the tables have them.
const std::string kMentor = "\xB5\xBC\xCA\xA6";
// Built from kMentor, which therefore has to be defined above.
const std::string kWarriorsMentor = "N_\xD5\xBD\xCA\xBF" + kMentor;
const std::string kMagesMentor = "N_\xC2\xDC\xC0\xF2" + kMentor;
const std::string kStageGate = "\xB8\xB1\xB1\xBE\xB4\xAB\xCB\xCD";

// The values are the IDs in monster.csv below, so an Npc can be passed on as a monster's ID.
enum Npc : unsigned { kElder = 1, kSmith, kFerry, kGate, kWarrior, kMage };
// Joined by wordtrainroad.xml: from 11 the ferry leads to 12, and from there the smith leads to
// 13. No road joins 11 to 13 directly.
enum Town { kHome = 11, kHarbour, kFrontier };

std::string town(int id)
{
    return R"(<Scene id=")" + std::to_string(id) +
           R"(" SceneType="1" isfightmap="0" Minx="0" Maxx="40" Miny="-3.5" Maxy="0.5"><Easy><Stages/></Easy></Scene>)";
}

// The main chain is 1000, 1001, 1002, 1003, with 1002 marked as deleted and 1003 needing level 5
// and taking its steps by itself. 2000 and 2001 branch off after 1000. 2002 and 2003 name each
// other as predecessor, which makes a circle, and 2002 also costs 50 gold. Changing a row changes
// what several tests expect.
const std::vector<TestWorld::File> kFiles = {
    {"data/task.csv",
     table("ID,TTYPE,PRETASKID,NEXTTASKID,TLEVEL,TACCEPTNPC,TFINISHNPC,TTARGETRANSNPC,TASKALLTIME,AUTOACCEPT,"
           "AUTOSHELLOUT,ACCEPTCANFINISH,ISDELETE,ISLIBAOTASK,COMPELETENEEDGOLD,TDESTMAPID,TDESTREGIONID,"
           "TNAME\n"
           "1000,1,0,1001,1,elder,smith,smith,10,0,0,0,0,0,0,1,0,1\n"
           "1001,1,1000,1002,1,smith,elder," +
           kStageGate +
           ",1,0,0,0,0,0,0,4,7,2\n"
           "1002,1,1001,1003,1,elder,elder,elder,1,0,0,0,1\n"
           "1003,1,1002,0,5,elder,elder,elder,1,1,1,1\n"
           "2000,2,1000,0,1," +
           kMentor + "," + kMentor +
           ",elder,1\n"
           "2001,2,2000,0,9,ferry,ferry,ferry,1\n"
           "2002,2,2003,0,1,smith,smith,elder,1,0,0,0,0,1,50\n"
           "2003,0,2002\n"
           "3000,3\n"
           "4000,4\n"
           "6000,6,0,0,1,elder,smith,smith,4")},
    {"data/monster.csv",
     table("ID,ORGName,MAP,HP,LEVEL\n1,elder,11,1,1\n2,smith,11,1,1\n3,ferry,11,1,1\n4," + kStageGate +
           ",13,1,1\n5," + kWarriorsMentor + ",11,1,1\n6," + kMagesMentor + ",11,1,1")},
    {"data/playerattribute.csv", table("LEVEL,HP\n1,200")},
    {"data/monstername2index.csv", table("NAME,ID\n" + kStageGate + ",4")},
    {"data/sceneconfig.xml", "<Scenes>" + town(kHome) + town(kHarbour) + town(kFrontier) + "</Scenes>"},
    {"data/wordtrainroad.xml", R"(<roads><MAPID id="11"><TOMAPID id="12" trainnpcorinam="ferry"/></MAPID>
                                         <MAPID id="12"><TOMAPID id="13" trainnpcorinam="smith"/></MAPID></roads>)"},
    {TestWorld::kTexts, "1,First steps\n2,The gate\n30182,Meadows\n"},
    {"public_lua/publicfunction.lua", R"(
        local calls = ""
        function taken() local all = calls; calls = ""; return all end
        for _, name in ipairs{"s_addquest", "s_shelloutquest", "updatequestmysel", "notice"} do
            _G[name] = function(what) calls = calls .. name .. " " .. what .. ";" end
        end)"},
    {"monster_lua/AI.lua", "function talk() end"},
};

struct Screens : WorldUi {
    void OnNpcTouched(uint32_t npc) override
    {
        // Noted before onTouch runs, so whatever the callback causes comes later in the string.
        seen += "touch " + std::to_string(npc) + ";";
        if (onTouch)
            onTouch();
    }

    std::string seen;
    std::function<void()> onTouch;
};

class PlayerTasksTest : public testing::Test {
protected:
    PlayerTasksTest()
    {
        // Occupation 1 makes the warriors' mentor his own; tests that need the other one change it
        // to 2.
        player.GetPlayerProperty()->m_nOcc = 1;
        player.SetLevel(1);
        player.UpdatePlayerFinalProperty();
        world.enter(kHome);
        player.StartScript("public_lua/publicfunction.lua");
    }
    // Runs before screens is destroyed, so the world is never left pointing to a dead object.
    ~PlayerTasksTest() override { SetWorldUi(before); }

    CMonster& addNpc(Npc npc, float x)
    {
        CMonster& monster = world.addMonster(npc, x, -1);
        // Without its own AI the NPC stays at x, where the walks expect it; touching it calls the
        // empty talk() of AI.lua.
        monster.SetIsDefaultAI(false);
        monster.SetTouchFunction("talk");
        return monster;
    }
    void hold(int id, int state) { tasks.circle[id] = {.id = id, .state = state}; }
    // Reading the log also empties it, so each call returns what has happened since the last one.
    std::string scriptCalls() { return player.GetScript()->call<std::string>("taken"); }
    void walk()
    {
        // The limit of 400 frames ends the loop if a command never finishes.
        for (int frame = 0; frame < 400 && !player.m_autoCommands.empty(); ++frame) {
            // Looked at before the step, since the step may finish the command and remove it from
            // the queue.
            if (const auto* map = dynamic_cast<const ACAutoOpenMapGuild*>(&player.m_autoCommands[0]))
                screens.seen +=
                    "map " + std::to_string(map->mapId) + " " + std::to_string(map->regionId) + ";";
            world.steer();
        }
    }

    TestWorld world{kFiles};
    CPlayer& player = world.player();
    PlayerTasks& tasks = player.m_tasks;
    Screens screens;
    // Declared after screens, which must exist before its address is handed over. Keeps the
    // interface to be put back at the end.
    WorldUi* before = SetWorldUi(&screens);
};

TEST_F(PlayerTasksTest, ChainsPassThroughDeletedTasksAndSurviveACircle)
{
    const TaskChains& chains = GetTaskChains();
    // The deleted 1002 is left out of the list, but it remains among the predecessors of 1003, so
    // the chain does not break there.
    EXPECT_EQ(chains.GetTasksOfType(kMainTask), (TaskChains::Ids{1000, 1001, 1003}));
    EXPECT_EQ(chains.GetTaskPreTaskList(1003), (TaskChains::Ids{1000, 1001, 1002}));
    // 2003 leads back to 2002; each is listed once and the search ends.
    EXPECT_EQ(chains.GetTaskPreTaskList(2002), (TaskChains::Ids{2002, 2003}));
    EXPECT_EQ(chains.GetTaskNextTaskId(1001), 1002u);
    // A deleted task has no successor of its own, although its row names 1003.
    EXPECT_EQ(chains.GetTaskNextTaskId(1002), 0u);

    TaskChains::IdPairs found;
    EXPECT_TRUE(chains.IsHaveTaskOnNpc("ferry", found));
    // The ferry has a task, 2001, yet no pair is reported for it. For the mentor the pair holds
    // the task and its predecessor.
    EXPECT_TRUE(found.empty());
    EXPECT_TRUE(chains.IsHaveTaskOnNpc(kWarriorsMentor, found));
    EXPECT_EQ(found, (TaskChains::IdPairs{{2000, 1000}}));
    EXPECT_FALSE(chains.IsHaveTaskOnNpc(kMagesMentor, found));
    // This question does not look at the occupation: the mages' mentor matches too, though the
    // search above passed him over.
    EXPECT_TRUE(chains.IsFindSameNpc(2000, kAcceptable, kMagesMentor));
    // Once accepted, 2000 belongs to its target, the elder, and no longer to the mentor who gave
    // it.
    EXPECT_FALSE(chains.IsFindSameNpc(2000, kAccepted, kWarriorsMentor));
    // 1003 names the elder as its finishing NPC but hands itself in, and the answer is no.
    EXPECT_FALSE(chains.IsFindSameNpc(1003, kFinished, "elder"));
}

TEST_F(PlayerTasksTest, ATaskThatIsNotHeldHasTheStateOfItsPlaceInTheChain)
{
    tasks.main = {.id = 1000, .state = kAccepted};
    EXPECT_EQ(player.GetTaskState(1001), kUnavailable);
    tasks.main.state = kHandedIn;
    EXPECT_EQ(player.GetTaskState(1001), kAcceptable);

    tasks.main = {.id = 1003, .state = kAccepted};
    // 1001 lies before the current main task, so it must have been handed in already.
    EXPECT_EQ(player.GetTaskState(1001), kHandedIn);
    // 2000 follows 1000, which is done by now; 2001 in turn waits for 2000.
    EXPECT_EQ(player.GetTaskState(2000), kAcceptable);
    EXPECT_EQ(player.GetTaskState(2001), kUnavailable);
    // A finished side task is remembered in a variable named after its ID. That opens 2001,
    // although its row asks for level 9 and he has 1.
    player.SaveVarInt("taskbranch2000_var", 1);
    EXPECT_EQ(player.GetTaskState(2000), kHandedIn);
    EXPECT_EQ(player.GetTaskState(2001), kAcceptable);
}

TEST_F(PlayerTasksTest, ATaskIsAddedAdvancedAndHandedIn)
{
    // A deleted task cannot be taken.
    EXPECT_FALSE(player.AddQuest(1002));
    // Adding 3000 or 4000 succeeds without the task being held afterwards; for 4000 the tracked
    // task moves on to accepted instead.
    EXPECT_TRUE(player.AddQuest(3000));
    EXPECT_EQ(player.GetTask(3000), nullptr);
    GetTrackedTask() = {.id = 4000, .state = kAcceptable};
    EXPECT_TRUE(player.AddQuest(4000));
    EXPECT_EQ(player.GetTask(4000), nullptr);
    EXPECT_EQ(GetTrackedTask().state, kAccepted);
    // A task that he does not hold cannot be advanced.
    EXPECT_FALSE(player.UpdateQuest(1000, 1, kFinished));

    ASSERT_TRUE(player.AddQuest(1000) && player.AddQuest(2000) && player.AddQuest(6000));
    EXPECT_EQ(tasks.unionTask.maxProgress, 4);
    // 9 of 10 is not enough: the task stays running, even though the finished state was passed
    // along.
    EXPECT_TRUE(player.UpdateQuest(1000, 9, kFinished));
    EXPECT_EQ(player.QueryNowHaveTaskState(), "running:1000:running:6000:running:2000");
    EXPECT_FALSE(player.GetIsHaveTaskCanShellout());
    // The progress stops at the table's 10 instead of overflowing.
    EXPECT_TRUE(player.UpdateQuest(1000, INT_MAX, kFinished));
    EXPECT_EQ(player.GetTaskPross(1000), 10);
    EXPECT_TRUE(player.GetIsHaveTaskCanShellout());

    EXPECT_TRUE(player.ShellOutQuest(1000) && player.ShellOutQuest(2000));
    // The first call has removed the task, so a second finds nothing to hand in.
    EXPECT_FALSE(player.ShellOutQuest(2000));
    EXPECT_EQ(player.QueryNowHaveTaskState(), "running:6000");

    bool found = false;
    addNpc(kSmith, 3);
    // 1000 has been handed in, so the name is that of the next task, 1001.
    EXPECT_EQ(player.GetTaskName(found), "The gate");
    EXPECT_TRUE(found);
    tasks.main.state = kAccepted;
    EXPECT_EQ(player.GetTaskMapName(), "Meadows");
}

TEST_F(PlayerTasksTest, NpcsShowWhatCanBeDoneAtThem)
{
    // The order fixes the order of the entries in the text that shown() builds: elder, smith,
    // warriors' mentor, mages' mentor.
    const CMonster* npcs[] = {&addNpc(kElder, 5), &addNpc(kSmith, 7), &addNpc(kWarrior, 9),
                              &addNpc(kMage, 11)};
    const auto shown = [&] {
        std::string text;
        // An entry is the state number followed by the task text. 3 goes with a task to accept, 2
        // with one to hand in, and 0 with anything else.
        for (const CMonster* npc : npcs)
            text += std::to_string(player.ChangeNpcTaskState(npc)) + player.QueryTaskStateString(*npc) + " ";
        return text;
    };
    EXPECT_EQ(player.QueryNowHaveTaskState(), "accept:1000");
    EXPECT_EQ(shown(), "3accept:1000 0 0 0 ");
    tasks.main = {.id = 1000, .state = kAccepted};
    EXPECT_EQ(shown(), "0running:1000 0 0 0 ");
    tasks.main.state = kFinished;
    // 1000 is given by the elder but handed in at the smith, so the mark moves from one to the
    // other.
    EXPECT_EQ(shown(), "0 2finish:1000 0 0 ");
    tasks.main.state = kHandedIn;
    // Handing in 1000 opens two tasks at once, 1001 in the main chain and 2000 on the side. The
    // mages' mentor shows nothing to a player of occupation 1.
    EXPECT_EQ(shown(), "0 3accept:1001 3accept:2000 0 ");

    tasks.main.state = kFinished;
    tasks.unionTask = {.id = 6000, .state = kFinished};
    hold(2002, kAccepted);
    // The smith could take back both 1000 and 6000, but the text names 6000 alone, followed by the
    // running 2002.
    EXPECT_EQ(shown(), "0 2finish:6000:running:2002 0 0 ");
}

TEST_F(PlayerTasksTest, SomeTasksTakeTheirStepsByThemselves)
{
    // 1003 accepts, finishes and hands in by itself, but not below its level of 5. 1000 has none
    // of these marks and stays as it is. In the fifth row the handed in 1002 leads on to 1003.
    const struct {
        int level, id, state;
        TrackedTask tracked;
        const char* calls;
    } cases[] = {
        {5, 1003, kAcceptable, {}, "s_addquest 1003;"},
        {4, 1003, kAcceptable, {}, ""},
        {5, 1003, kAccepted, {1003, kAccepted}, "updatequestmysel 1003;"},
        {5, 1003, kFinished, {}, "s_shelloutquest 1003;"},
        {5, 1002, kHandedIn, {1003, kAcceptable}, "s_addquest 1003;"},
        {5, 1000, kFinished, {}, ""},
        {5, 1000, kHandedIn, {}, ""},
    };
    for (const auto& each : cases) {
        player.SetLevel(each.level);
        tasks.main = {.id = each.id, .state = each.state};
        GetTrackedTask() = each.tracked;
        player.CheckTasksAndSetCurTaskName();
        // scriptCalls() empties the log, so a row cannot see the calls of the one before it.
        EXPECT_EQ(scriptCalls(), each.calls) << each.id << " in state " << each.state;
    }
}

TEST_F(PlayerTasksTest, HeWalksFromSceneToSceneToTheNpcOfHisTask)
{
    addNpc(kFerry, 8);
    player.GoToTask(1001, kAccepted);
    // Asking again must not double the queue: it holds the same 3 commands as for one request.
    player.GoToTask(1001, kAccepted);
    EXPECT_EQ(player.m_autoCommands.size(), 3u);
    EXPECT_TRUE(player.GerIsAutoXunLu());

    for (const auto& [next, npc] : {std::pair{kHarbour, kSmith}, {kFrontier, kGate}}) {
        walk();
        EXPECT_FLOAT_EQ(player.GetPosX(), 8);
        // He stops half a unit below the NPC, who stands at y = -1.
        EXPECT_FLOAT_EQ(player.GetPosY(), -1.5f);
        const auto requests = world.sent<Cmd::tagRequestGoToCopyRoom>();
        ASSERT_EQ(requests.size(), 1u);
        EXPECT_EQ(int{requests[0].sceneid}, next);

        world.pass(10'001);
        player.KeyMoveClear();
        CScene& scene = world.enter(next);
        // The next NPC is in place before loading is reported as finished, because the walk goes
        // on from there.
        addNpc(npc, 8);
        scene.OnLoadingFinished();
    }
    walk();
    // Ferry, smith and gate in turn, then the map 4 and region 7 that the row of 1001 gives as its
    // destination.
    EXPECT_EQ(screens.seen, "touch 3;touch 2;touch 4;map 4 7;");
    EXPECT_EQ(player.m_route.npc, "");
    EXPECT_FALSE(player.GerIsAutoXunLu());
}

TEST_F(PlayerTasksTest, HeIsLedToHisOwnMentorAndToTheTargetOfAGiftThatHeCannotPay)
{
    addNpc(kElder, 3), addNpc(kSmith, 4), addNpc(kWarrior, 5), addNpc(kMage, 6);
    // 2002 costs 50 gold to hand in. As long as he lacks it he is led to the target, the elder;
    // with 50 he is led to the smith, who finishes it.
    player.GoToTask(2002, kFinished);
    walk();
    player.SetGold(50, false);
    player.GoToTask(2002, kFinished);
    walk();
    // The row of 2000 names no particular mentor, so the occupation decides: 1 leads to the
    // warriors' mentor, and 2, set below, to the mages'.
    player.GoToNpcByQuestId(2000);
    walk();
    player.GetPlayerProperty()->m_nOcc = 2;
    player.AutoGotoNpcByID(-1);
    walk();
    EXPECT_EQ(screens.seen, "touch 1;touch 2;touch 5;touch 6;");
    // Here he ends at the NPC's own height of -1, not at -1.5 as with those who lead to another
    // scene.
    EXPECT_FLOAT_EQ(player.GetPosY(), -1);
}

TEST_F(PlayerTasksTest, ANpcIsKnownInBothSpellings)
{
    // The first pair uses the bytes of the tables, the second the spelling of this source file;
    // both must give the same answers.
    const std::pair<std::string, std::string> spellings[] = {{kMentor, kMagesMentor}, {"导师", "N_萝莉导师"}};
    for (const auto& [any, mages] : spellings) {
        EXPECT_TRUE(IsSameTaskNpc(mages, any, 2));
        EXPECT_FALSE(IsSameTaskNpc(mages, any, 1));
        // An occupation without a mentor here matches nobody.
        EXPECT_FALSE(IsSameTaskNpc(mages, any, 7));
        player.AutoGotoNpc(any);
        EXPECT_TRUE(IsSameTaskNpc(player.m_route.npc, any, 1));
    }
    player.AutoGotoNpc("商人");
    // A short name can stand for the full name of one NPC, and the route keeps the full one.
    EXPECT_EQ(player.m_route.npc, "N_寄售商人鲍尔");
}

TEST_F(PlayerTasksTest, ACommandMayCancelTheQueueButNoticesStay)
{
    addNpc(kElder, 3);
    // Called from within the command being carried out, so the queue is emptied and refilled while
    // that command is still at work.
    screens.onTouch = [&] {
        player.CancelAutoCommands();
        player.pushAutoCommand(std::make_unique<ACAutoOpenMapGuild>(1, 2));
    };
    player.pushAutoCommand(std::make_unique<ACAutoTouchNpC>("elder"));
    player.pushAutoCommand(std::make_unique<ACDelayedNotify>("notice", "hello"));
    player.pushAutoCommand(std::make_unique<ACAutoTouchNpC>("nobody"));
    walk();
    // The touch of nobody is cancelled with the rest, and the map added by the callback is opened.
    // The notice, queued before the cancelling, is still delivered.
    EXPECT_EQ(screens.seen, "touch 1;map 1 2;");
    EXPECT_EQ(scriptCalls(), "notice hello;");

    player.pushAutoCommand(std::make_unique<ACAutoTouchNpC>("nobody"));
    player.pushAutoCommand(std::make_unique<ACDelayedNotify>("notice", "again"));
    walk();
    EXPECT_EQ(scriptCalls(), "notice again;") << "nobody keeps it waiting";
}

TEST_F(PlayerTasksTest, AChangeOfSceneWaitsForItsTime)
{
    // He is in this town already, so this command has nothing to wait for.
    player.pushAutoCommand(std::make_unique<ACAutoTranser2Map>(kHome));
    player.pushAutoCommand(std::make_unique<ACAutoTouchNpC>("nobody"));
    // The time is a point on the clock, not a delay counted from when the command gets its turn.
    player.pushAutoCommand(std::make_unique<ACAutoChangeScene>(kHarbour, ga::time::GetCurTime() + 3000));
    world.frame(1);
    // 1 + 2998 = 2999 ms, one short of the 3000; the next frame reaches it and sends a single
    // request.
    world.frame(2998);
    EXPECT_TRUE(world.sent<Cmd::tagRequestGoToCopyRoom>().empty());
    world.frame(1);
    EXPECT_EQ(world.sent<Cmd::tagRequestGoToCopyRoom>().size(), 1u);
}

}  // namespace
