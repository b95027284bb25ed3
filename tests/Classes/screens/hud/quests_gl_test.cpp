// The talk box, the task tracker and the chooser of touched actors, in the sample's town.
#include "Classes/lua/lua_script.h"
#include "Classes/lua/packages.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/hud/minimappage.h"
#include "Classes/screens/hud/npctalkboxpage.h"
#include "Classes/screens/hud/wanjiaxuanzhepage.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "platform/files.h"
#include "platform/settings.h"
#include "tests/support/played_track.h"

namespace {

using enum taskItem::State;

class Quests : public PlayedTrack {
protected:
    // A script may still be waiting when its test ends, so it is abandoned here. Tests that never
    // call start have none.
    ~Quests() override
    {
        if (script_)
            script_->abandon();
    }

    static NpcTalkBoxPage& box() { return *GetPage<NpcTalkBoxPage>(); }
    static CMiniMapPage& tracker() { return *GetPage<CMiniMapPage>(); }
    static std::pair<int, int> tracked() { return {GetTrackedTask().id, GetTrackedTask().state}; }
    // Gives "-" for a hidden control, which tells it apart from one that shows other text.
    static std::string shown(Page& page, unsigned id)
    {
        const auto& control = page.Get<ga::ui::Control>(id);
        return control.IsVisible() ? control.GetWindowText() : "-";
    }
    // Joins the five answer controls in the order they are filled, so one string shows both which
    // answers are offered and where.
    static std::string answers()
    {
        std::string all;
        for (const unsigned id : {2000, 3003, 3004, 3005, 3006})
            all += shown(box(), id);
        return all;
    }

    // Its run may wait, and leaves what it has learnt in `heard`.
    void start(const std::string& text)
    {
        script_ = std::make_shared<ScriptState>(tolua_LuaScene_open);
        script_->start("talk.lua", "heard = '' function Heard() return heard end " + text);
    }
    std::string heard() { return script_->call<std::string>("Heard"); }

    // The task table has to be written before the track enters the world, where it is read. The
    // tracked task is emptied afterwards, so each test starts without one.
    void enterWithTasks(const std::string& rows)
    {
        ASSERT_TRUE(
            platform::files::write(platform::files::downloadFolder() + "data/task.csv", "tasks\n" + rows));
        ASSERT_TRUE(playFile("veteran.track"));
        GetTrackedTask() = {};
    }

    std::shared_ptr<ScriptState> script_;
};

TEST_F(Quests, AnErrandLeadsAcrossTheRiver)
{
    ASSERT_TRUE(playFile("hud_quests.track"));
    EXPECT_EQ(GetCurrentSceneID(), 2000);
    EXPECT_EQ(realm().player()->mainTask.state, kHandedIn);
    EXPECT_EQ(GetMainPlayer()->GetMoney(), 2'000'100u);
    // Handing in the errand has moved the tracker on to the next task. The plus sign turns the
    // state into an int, so that both pairs have the same type.
    EXPECT_EQ(tracked(), std::pair(1001, +kAcceptable));
}

TEST_F(Quests, AGuideLeadsToTheTrackerAndAStageIsPlayedAndLeft)
{
    ASSERT_TRUE(playFile("hud.track"));
    EXPECT_EQ(realm().player()->mainTask.state, kHandedIn);
    EXPECT_EQ(GetGameState(), E_MAINLOOP);
    EXPECT_FALSE(GetMainPlayer()->InAAI());
    EXPECT_FALSE(GetMainPlayer()->IsInCannotMove());
}

TEST_F(Quests, AScriptWaitsForItsAnswer)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // Answers are sorted by their value, the highest first: e 20, b 10, d 7, 5 with 4, a 3. There
    // are five places, so c with 1 is left out, and f is no number. The text "3" counts as a
    // number.
    start(R"(
        local talk = {name = 60801, content = 60811, a = "3", b = 10, c = 1, d = 7, e = 20, [5] = 4, f = {}}
        heard = talkboxex(talk)
        heard = talkboxex{[""] = 2, x = 1}
        heard = talkboxex(talk)
        heard = tostring(wait(60000)))");
    EXPECT_EQ(answers(), "ebd5a");
    // Control 3003 holds the second answer, b, so the script goes on with its value 10 and opens
    // the next talk at once.
    play("wait 100\nshot build/tracks/quests/answers.png\npress npctalkboxpage.xml 3003\nwait 100");
    EXPECT_EQ(heard(), "10");
    EXPECT_EQ(answers(), "-x---");

    // Closing the box answers -1, and the script goes on to its third talk.
    play("press npctalkboxpage.xml 1000\nwait 100");
    EXPECT_EQ(heard(), R"({"ret":-1})");
    ASSERT_TRUE(box().IsVisible()) << "the talk that follows";

    // An answer wakes the script but leaves the box open. The script is then in its wait of a
    // minute, so closing the box afterwards must not change what it heard.
    play("press npctalkboxpage.xml 2000\nwait 100");
    EXPECT_TRUE(box().IsVisible());
    play("press npctalkboxpage.xml 1000\nwait 100");
    EXPECT_FALSE(box().IsVisible());
    EXPECT_EQ(heard(), "20") << "its other wait goes on";
    faults_.clear();  // a run that waits is logged as one that has failed
}

TEST_F(Quests, ACallbackHearsTheAnswer)
{
    // Here the script doesn't wait: it names a function, which is called with the answer as JSON
    // text.
    ASSERT_TRUE(playFile("veteran.track"));
    CToLuaScript& page = *GetCommonPageScript();
    page.ExecuteString("function Hear(text) heard = text end function Heard() return heard end");
    // The answers stand as B 12, A 5, C 0 in controls 2000, 3003 and 3004. C has the value 0 and
    // does the same as the closing button 1000: it reports -1 and closes the box.
    const struct {
        const char* control;
        const char* heard;
        bool staysOpen;
    } cases[] = {{"2000", R"({"ret":12})", true},
                 {"3004", R"({"ret":-1})", false},
                 {"3003", R"({"ret":5})", true},
                 {"1000", R"({"ret":-1})", false}};
    for (const auto& expected : cases) {
        page.ExecuteString(R"(g_talkbox('{"name":"60801","A":5,"B":"12","C":0}', "Hear", "unused"))");
        EXPECT_EQ(answers(), "BAC--");
        play(std::string("press npctalkboxpage.xml ") + expected.control + "\nwait 100");
        EXPECT_EQ(page.call<std::string>("Heard"), expected.heard);
        EXPECT_EQ(box().IsVisible(), expected.staysOpen);
    }
    // Neither an array nor text that isn't JSON opens a box.
    page.ExecuteString("g_talkbox('[1]', 'Hear') g_talkbox('no', 'Hear')");
    EXPECT_FALSE(box().IsVisible());
}

TEST_F(Quests, TheTrackerChoosesWhatToShow)
{
    enterWithTasks(
        "ID,TTYPE,TNAME,TDESTDESC,TLEVEL,ADDORDER,NOTSHOWINMINIMAP,PRETASKID,REWARDGOODS\n"
        "1000,1,60501,60502,1,0,0,1001,dew:2\n1001,1,60503,60504,70,0,0,1000\n1002,1,60505,60506,1,0,1\n"
        "1,2,60501,60502,1,1\n2,2,60503,60504,1,9\n3,2,60505,60506,1,0");
    // Each step offers one task to the tracker. Finished task 1000 replaces side task 1 and isn't
    // replaced by side task 2. 1002 is marked as not shown and changes nothing. 1001, with level
    // 70 in its row, leaves no number but -1, until 1000 is offered again.
    const struct {
        int task, state;
        std::pair<int, int> tracked;
    } steps[] = {
        {1, kAccepted, {1, 1}},       {1000, kFinished, {1000, 2}}, {2, kFinished, {1000, 2}},
        {1002, kAccepted, {1000, 2}}, {1001, kAcceptable, {-1, 1}}, {1000, kAccepted, {1000, 1}},
    };
    for (const auto& step : steps) {
        GetTrackedTask().SetQuestNameByQuestId(step.task, step.state);
        EXPECT_EQ(tracked(), step.tracked) << step.task;
    }

    CPlayer& player = *GetMainPlayer();
    // The finished task 2 comes first although its ADDORDER of 9 is the highest. Of the two
    // unfinished ones, task 3 with 0 goes before task 1 with 1.
    for (const auto& [id, state] : {std::pair(1, kAccepted), {2, kFinished}, {3, kAccepted}})
        player.m_tasks.circle[id] = {.id = id, .state = state};
    tracker().SetMiniPageTaskInfo(1000);
    play("wait 300\nshot build/tracks/quests/tracker.png");
    EXPECT_EQ(shown(tracker(), 4002), "主·灯芯（未完）");
    EXPECT_EQ(shown(tracker(), 5000), "支·过桥（可交）");
    EXPECT_EQ(shown(tracker(), 5001), "支·白鹿的铃铛（未完）");
    // The text is spoilt on purpose, and opening the page has to write it again.
    tracker().SetText(4002, "?");
    tracker().Open();
    EXPECT_EQ(shown(tracker(), 4002), "主·灯芯（未完）") << "whatever its layout says";

    // The goods come from the reward "dew:2" of task 1000, and they are kept in the settings under
    // the player's name. Pressing 4006 clears them together with the task.
    EXPECT_EQ(platform::settings::getText("MinipageGoodsName_沈归舟"), "dew");
    play("press minimappage.xml 4006\nwait 100");
    EXPECT_EQ(platform::settings::getText("MinipageGoodsName_沈归舟"), "");
    EXPECT_EQ(platform::settings::getInt("MinipageID_沈归舟"), 0);

    // In the table, 1000 names 1001 as the task before it, and 1001 names 1000.
    player.m_tasks.main = {.id = 1000, .state = kAccepted};
    tracker().NormalLevels();  // ends, though these tasks follow each other in a circle
}

TEST_F(Quests, ATouchHandsInWhatNeedsNoNpc)
{
    enterWithTasks(
        "ID,TTYPE,TOUCHSHELLOUT,UNIONTASKTYPE,UNIONTASKCOLLECTGOODS\n"
        "1,2,1\n2,2,0\n3,6,1,2,dew:30@ember:31\n4,6,1,2,dew:30@ember:30@odd");
    std::string asked;
    // Stands in for the server's function and notes each task that is handed in.
    server().setFunction("shelloutquest", [&](host::GameLink&, const std::string& text) {
        asked += text;
        return "";
    });
    // Task 1 is handed in only once it is finished, and task 2 never, since its TOUCHSHELLOUT is
    // 0. Tasks 3 and 4 are judged by the goods he carries rather than by their state: 31 embers
    // are too many to ask for and 30 are not. The entry "odd", which has no count, doesn't get in
    // the way.
    for (const auto& [task, state] :
         {std::pair(1, kAccepted), {1, kFinished}, {2, kFinished}, {3, kFinished}, {4, kAccepted}})
        tracker().TouchControlToTask(task, state);
    play("wait 300");
    EXPECT_EQ(asked, "[1][4]");
}

TEST_F(Quests, TheChooserListsWhoWasTouched)
{
    ASSERT_TRUE(playFile("veteran.track"));
    NpcAndPlayerTouchedPage& chooser = *GetPage<NpcAndPlayerTouchedPage>();
    const CShape* herbalist = GetCurrentScene()->FindNpcByOriname("herbalist");
    // With a single actor touched there is nothing to choose, so opening the chooser leads
    // straight to the talk.
    chooser.pushSceneTouchedGameObject(herbalist, {});
    chooser.Open();
    EXPECT_FALSE(chooser.IsVisible());
    EXPECT_TRUE(box().IsVisible());
    box().Close();

    // Nine touches need two pages. The player himself is among them, at the fourth place.
    for (int i = 0; i < 9; ++i)
        chooser.pushSceneTouchedGameObject(i == 3 ? GetMainPlayer() : herbalist, {});
    chooser.Open();
    // Control 8 turns to the second page, which has a single row. The tap at 410 falls where a
    // second one would be and must choose nobody, while the tap at 450 below hits the first.
    play(
        "wait 100\nshot build/tracks/quests/chooser.png\npress wanjiaxuanzhepage.xml 8\nwait 100\ntap 500 "
        "410\nwait 100");
    EXPECT_EQ(shown(chooser, 9), "2/2");
    ASSERT_TRUE(chooser.IsVisible()) << "no second row";
    play("tap 500 450\nwait 100");
    EXPECT_FALSE(chooser.IsVisible());
    EXPECT_EQ(shown(box(), 2002), "药庐姑娘");
}

}  // namespace
