/*
 * Plays track files and touches against the guides and talks that Lua scripts open, and checks
 * when a waiting script goes on. A test starts a Lua call with begin(), feeds touches, pauses or
 * server events to play(), then compares heard() with what the script should have got. Calls with
 * a callback run in the common script and share its global notes, while calls that block run in a
 * script state of their own. So begin() has to come before heard(), which reads one or the other.
 * Many cases end by checking that the player can move again and that no guide or talk is left.
 */
#include "Classes/kit/by_layout.h"
#include "Classes/lua/lua_script.h"
#include "Classes/lua/packages.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/talk.h"
#include "Classes/screens/common/msgboxpage.h"
#include "Classes/screens/hud/guide_pages.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/overlays/overlays.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "tests/support/played_track.h"

namespace {

// Two events that break into a wait, written as track lines: an arrival in a scene that the server
// names, and a cut connection. The second has to press control 1002 of the message box, after
// which the tests expect to be connected again.
constexpr const char* kInterruptions[] = {
    "server scene 2000\narrive",
    "server cut\nuntil msgboxpage.xml\nwait 200\npress msgboxpage.xml 1002\nwait 1000",
};

// The veteran in the market. Called functions and the runs of files note what they hear.
class Guides : public PlayedTrack {
protected:
    // A track that fails to play ends SetUp here, and gtest then skips the test's body.
    void SetUp() override
    {
        ASSERT_TRUE(playFile("veteran.track"));
        // These are globals of the common script, so later lines can use them. A callback without
        // an argument leaves "f()" in notes and one with 'x' leaves "f(x)"; several add up in the
        // order of their calls.
        run(R"lua(game, notes = GameManager:GetInstance(), ""
            function f(text) notes = notes .. "f(" .. (text or "") .. ")" end)lua");
    }
    void TearDown() override { dropWaiter(); }

    // A result other than 0 counts as a failed line. It is reported with its text, but the test
    // goes on.
    static void run(const std::string& line)
    {
        EXPECT_EQ(GetCommonPageScript()->ExecuteString(line), 0) << line;
    }
    // Wraps the expression in a global Lua function, defined anew at each call. Because of
    // tostring, numbers and nil come back as text too, so tests compare with "7" or "-1".
    static std::string value(const std::string& expression)
    {
        run("function value() return tostring(" + expression + ") end");
        return GetCommonPageScript()->call<std::string>("value");
    }

    // A call that names f is a callback. Another one is waited for by a file.
    void begin(const std::string& call)
    {
        run("notes = ''");
        // Without a waiter heard() reads the common script's notes, so the last call's waiter has
        // to go before a callback is tested.
        dropWaiter();
        if (call.starts_with("g_"))
            return run(call);
        m_waiter = std::make_shared<ScriptState>(tolua_LuaScene_open);
        // Defined before the file starts, as that file then stays suspended in its call. Until the
        // call returns, notes is nil in this new state and heard() gives an empty string.
        m_waiter->execute("function heard() return notes or '' end");
        // Copied after execute(), so whatever that line logged is kept and just what start() adds
        // is taken back.
        const std::string faults = faults_;
        m_waiter->start("lesson.lua", "notes = tostring(" + call + ")");
        faults_ = faults;  // a run that waits is logged as one that has failed
    }
    std::string heard() { return m_waiter ? m_waiter->call<std::string>("heard") : value("notes"); }

    // Empties m_waiter before it abandons the script, so a second call finds null and does
    // nothing.
    void dropWaiter()
    {
        if (const auto waiter = std::exchange(m_waiter, nullptr))
            waiter->abandon();
    }

    // Checks each thing that could still hold the player after a wait: the touch guide, the
    // picture, the armed lady, the lock on his movement and an open talk.
    static void expectFreePlayer()
    {
        EXPECT_FALSE(GetTouchGuide().m_bGuideState);
        EXPECT_FALSE(GetOverlays().pictureGuide);
        EXPECT_FALSE(GetPage<CLaddyGuidePage>()->IsArmed());
        EXPECT_FALSE(GetMainPlayer()->IsInCannotMove());
        EXPECT_EQ(getTalkState(), ET_TALK_NONE);
    }

    // Null while a call with a callback is tested; heard() chooses its source by this.
    std::shared_ptr<ScriptState> m_waiter;
};

// Uses the base fixture itself, so neither the veteran's track nor the Lua helpers of Guides are
// loaded here.
TEST_F(PlayedTrack, FirstLessonLeadsThroughEveryGuide)
{
    ASSERT_TRUE(playFile("hud_guides.track"));
    EXPECT_FALSE(GetTouchGuide().m_bGuideState);
    EXPECT_FALSE(GetMainPlayer()->IsInCannotMove());
    EXPECT_EQ(getTalkState(), ET_TALK_NONE);
}

TEST_F(Guides, AScriptCanFreeThePlayerBeforeHeFollows)
{
    OpenGuideNow(0, 9, 9, 0, 0, true, false);
    EXPECT_TRUE(GetMainPlayer()->IsInCannotMove());
    // This lifts the lock on movement alone; the guide itself stays on, as the last check shows.
    run("SetIsDoingWaitTouchGuide(false)");
    EXPECT_FALSE(GetMainPlayer()->IsInCannotMove());
    EXPECT_TRUE(GetTouchGuide().m_bGuideState);
}

// The box's button spans 495 to 641 and 190 to 244.
TEST_F(Guides, AForcedOneLetsOnlyTheRightTouchThrough)
{
    // The same guide in both forms: the callback gets its 'x', the blocking call returns 0.
    for (const auto& [call, result] :
         {std::pair("g_waittouchguide('msgbox', 1001, 61902, -1, true, true, 'f', 'x')", "f(x)"),
          std::pair("waittouchguide('msgbox', 1001, 61902, 0, 0, 1)", "0")}) {
        SCOPED_TRACE(call);
        begin(call);
        EXPECT_FALSE(GetTouchGuide().m_bGuideState) << "its page is hidden";

        // The first call found the box hidden and began no guide. It is made again now that the
        // box is open, and begin() drops the waiter of the first try.
        run("OpenOkMsgBox('box')");
        begin(call);
        EXPECT_TRUE(GetMainPlayer()->IsInCannotMove());
        // Four touches that must not count: a tap elsewhere, a drag that ends on the button, one
        // that starts there and leaves it, and a press that is cancelled. With x at 400 a finger
        // is left of the button, at 560 it is on it.
        play(
            "tap 794 436\ndrag 400 220 560 220 100\ndrag 560 220 400 220 100\ndown 560 220\ncancel\nwait "
            "100");
        EXPECT_TRUE(IsPageOpen<CMsgBoxPage>());
        EXPECT_EQ(heard(), "");

        play("tap 560 220\nwait 200");
        EXPECT_FALSE(IsPageOpen<CMsgBoxPage>());
        EXPECT_EQ(heard(), result);
        expectFreePlayer();
    }
}

TEST_F(Guides, AScriptGoesOnOnceTheTapHasActed)
{
    // The callback asks for the same guide again. If it ran before the tap had closed the box, the
    // guide would find its page open and hold the player once more, and expectFreePlayer() would
    // fail.
    run("function again() g_waittouchguide('msgbox', 1001, 61902, -1, true, true) end");
    // The finger moves and leaves in one frame, at last together with another one that stays.
    const platform::Touch fingers[] = {{1, {900, 500}, {900, 500}, {900, 500}},
                                       {0, {560, 220}, {560, 220}, {560, 220}}};
    // Hands the touches straight to the input, so that several phases fall between two frames,
    // which separate lines of a track might not do.
    const auto touch = [&](platform::TouchPhase phase, size_t first, size_t count) {
        GameManager::GetInstance()->m_input.touches(phase, std::span(fingers).subspan(first, count));
    };
    for (const bool isAlone : {true, false}) {
        run("OpenOkMsgBox('box')");
        begin("g_waittouchguide('msgbox', 1001, 61902, -1, true, true, 'again')");
        play("wait 600");  // until he can have seen it
        using enum platform::TouchPhase;
        if (!isAlone)
            touch(Began, 0, 1);
        touch(Began, 1, 1);
        play("wait 0");
        // The flag serves as an index: alone, 1 skips to the finger on the button; otherwise 0
        // starts at the resting finger and both move in one call.
        touch(Moved, isAlone, isAlone ? 1 : 2);
        touch(Ended, 1, 1);
        play("wait 200");
        EXPECT_FALSE(IsPageOpen<CMsgBoxPage>());
        expectFreePlayer();
    }
}

TEST_F(Guides, ScriptsGoOnWhileOneThumbSteersAndTheOtherHammers)
{
    begin("g_settimeout(400, 'f')");
    // Finger 0 goes down to steer and is moved 40 times, between x 230 and 231, while finger 1
    // presses and lifts 20 times.
    std::string track = "down 156 156\n";
    for (int i = 0; i < 20; ++i) {
        const std::string y = std::to_string(140 + i);
        track += "finger 0\nmove 230 " + y + "\nfinger 1\ndown 700 500\nfinger 0\nmove 231 " + y +
                 "\nfinger 1\nup\n";
    }
    // The track has no wait line, so the time-out of 400 has to run out while touches keep coming.
    play(track);
    EXPECT_EQ(heard(), "f()");
    play("finger 0\nup");
}

TEST_F(Guides, ATalkIsSkippedAsFastAsOneTaps)
{
    // Each callback ends its talk and begins the next one until four have been counted.
    run("said = 0 function goOn() EndTalk() said = said + 1 if said < 4 then "
        "g_waitplayerormonstertalkend(60801, 60812, 101, 'goOn') end end");
    begin("g_waitplayerormonstertalkend(60801, 60812, 101, 'goOn')");
    // A talk takes two taps, one to show it whole and one to go on. So taps 2, 4, 6 and 8 raise
    // said to 4.
    for (int tap = 0; tap < 8; ++tap)
        play("tap 700 400\nwait 66");
    EXPECT_EQ(value("said"), "4");
}

TEST_F(Guides, EachEndsByItsOwnTouch)
{
    // After tooLittle the script must have heard nothing; after enough it must have heard result.
    // An empty result stands for a guide that ends without calling back.
    struct Case {
        const char* call;
        const char* tooLittle;
        const char* enough;
        const char* result;
    };
    // The rectangle spans 600 to 720 and 170 to 250, so 660 210 is inside and 800 210 outside. An
    // unforced guide ends at a touch outside too, but then f isn't called and the blocking form
    // returns -1, even if the finger came down inside. The row with 500 calls f without a touch.
    // For waitpicguide a tap right at the start is too early, and one after another 1000 counts.
    const Case cases[] = {
        {"g_waittouchrectguide(600, 170, 720, 250, 0, -1, false, false, 'f')", "", "tap 660 210", "f()"},
        {"g_waittouchrectguide(600, 170, 720, 250, 0, -1, false, false, 'f')", "", "tap 800 210", ""},
        {"g_waittouchrectguide2(RECTF(600, 170, 720, 250), 0, 500, true, false, 'f')", "", "wait 500", "f()"},
        {"waittouchrectguide(600, 170, 720, 250, 0, 0, 1, 0)", "", "tap 660 210", "0"},
        {"waittouchrectguide(600, 170, 720, 250, 0, 0, 1, 0)", "wait 500\ndown 660 210", "move 800 210\nup",
         "-1"},
        {"waittouchrectguide(600, 170, 720, 250, 0, 1, 0, 0)", "tap 800 210", "wait 2000", "-1"},
        {"g_waittouchpicguide(60, 0, -1, 'f')", "down 700 200\ncancel", "tap 700 200", "f()"},
        {"waitpicguide(60, 0)", "tap 700 200", "wait 1000\ntap 700 200", "0"},
        {"g_waittouchfunctionguide(0, 10629, -1, 'f')", "tap 568 100", "tap 568 320", "f()"},
        {"waitfunctionguidepage(10000, 0)", "tap 568 100", "tap 568 320", "0"},
        {"g_waittouchgodgirlguide('text', -1, 'f')", "tap 568 400", "tap 568 100", "f()"},
        {"g_waittouchladdyguide(61901, -1, true, 0, false, '', 0, 'f')", "", "tap 700 200", "f()"},
        {"waitouchgodgirlguide('text', 0)", "tap 568 400", "tap 568 100", "0"},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(std::string(one.call) + " " + one.enough);
        begin(one.call);
        play(std::string("wait 50\n") + one.tooLittle + "\nwait 100");
        EXPECT_EQ(heard(), "");
        play(std::string(one.enough) + "\nwait 200");
        EXPECT_EQ(heard(), one.result);
        expectFreePlayer();
    }
}

TEST_F(Guides, ATalkAppearsWholeAtTheFirstTouchAndGoesOnAtTheSecond)
{
    // The state is read after the result has arrived, since a finished wait leaves its talk open
    // until the script calls EndTalk().
    struct Case {
        const char* call;
        const char* state;
        const char* result;
    };
    // State 2 goes with a speaker given as 60801 or by a name, state 1 with 0 or an empty name.
    // The repeated word makes 100 characters, so that a text is still appearing when the first tap
    // comes.
    const Case cases[] = {
        {"g_waitplayerormonstertalkend(60801, 60812, 101, 'f', 'x')", "2", "f(x)"},
        {"g_waitplayerormonstertalkendEx(0, ('word '):rep(20), 101, 'f')", "1", "f()"},
        {"g_waitplayerormonstertalkendEx2('name', ('word '):rep(20), 101, 'f')", "2", "f()"},
        {"waitplayerormonstertalkend(0, 60812)", "1", "0"},
        {"waitplayerormonstertalkendEx(60801, ('word '):rep(20), 101)", "2", "0"},
        {"waitplayerormonstertalkendEx2('', ('word '):rep(20))", "1", "0"},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.call);
        begin(one.call);
        // The first tap shows the whole text. The cancelled press after it must not pass for the
        // second tap.
        play("tap 700 400\ndown 700 400\ncancel\nwait 100");
        EXPECT_EQ(heard(), "");
        play("tap 700 400\nwait 100");
        EXPECT_EQ(heard(), one.result);
        EXPECT_EQ(value("GetTalkState()"), one.state) << "the script ends it";
    }

    // These two wait for the end of a talk that is already open. A tap isn't enough for them,
    // EndTalk() is.
    for (const char* call : {"g_waittalkfinish('f')", "waittalkfinish()"}) {
        run("HeadTalk()");
        begin(call);
        play("tap 700 400\nwait 100");
        EXPECT_EQ(heard(), "") << call;
        run("EndTalk()");
        play("wait 100");
        EXPECT_NE(heard(), "") << call;
    }
}

TEST_F(Guides, ACancelledWaitTakesItsTalkAlong)
{
    for (const char* call :
         {"g_waitplayerormonstertalkend(0, 60812, 0, 'f')", "waitplayerormonstertalkend(0, 60812)"}) {
        for (const char* event : kInterruptions) {
            SCOPED_TRACE(std::string(call) + event);
            play("wait 10000");  // or the lost link is mended without a question
            begin(call);
            play(event);
            // Even a cancelled wait has to report back, or its script would hang. Which result it
            // gives is left open here.
            EXPECT_NE(heard(), "");
            EXPECT_TRUE(IsConnected());
            EXPECT_EQ(GetGameState(), E_MAINLOOP);
            expectFreePlayer();
        }
    }
}

TEST_F(Guides, NobodyWaitsForEver)
{
    // Four guides wait at once, each with its own last argument, so that notes shows who was
    // called and in which order.
    const char* const callbacks = R"lua(notes = ""
        g_waittouchfunctionguide(0, 10629, -1, "f", "function")
        g_waittouchrectguide(600, 170, 720, 250, 0, -1, true, false, "f", "rect")
        g_waittouchpicguide(60, 0, -1, "f", "picture")
        g_waittouchladdyguide(61901, -1, true, 0, false, "", 0, "f", "lady"))lua";
    for (const char* event : kInterruptions) {
        SCOPED_TRACE(event);
        begin("waittouchrectguide(600, 170, 720, 250, 0, 0, 0, 0)");
        // Goes through run(), because begin() would abandon the blocking call that has to be
        // interrupted along with these.
        run(callbacks);
        play(event);
        EXPECT_EQ(heard(), "-1");
        // Read from the common script, since heard() asks the waiter here. The callbacks come in
        // the order in which the guides were started.
        EXPECT_EQ(value("notes"), "f(function)f(rect)f(picture)f(lady)");
        EXPECT_TRUE(IsConnected());
        expectFreePlayer();
    }

    // Pairs each wait with a script call that takes away what it waits for, so no touch can end it
    // any more.
    const struct {
        const char* call;
        const char* end;
    } cases[] = {
        {"g_waittouchfunctionguide(0, 10629, -1, 'f')", "HideAll()"},
        {"waitfunctionguidepage(0, 10629)", "HideAll()"},
        {"waitfunctionguidepage(0, 0)", "HideAll()"},
        {"g_waittouchgodgirlguide('text', -1, 'f')", "HideAllPage()"},
        {"waitouchgodgirlguide('text', 0)", "HideAllPage()"},
        {"waittouchrectguide(600, 170, 720, 250, 0, 0, 0, 0)", "ClearAllSceneGuide()"},
        {"g_talkbox('{\"x\":1}', 'f')", "HideAllPage()"},
        {"talkboxex{x = 1}", "HideAllPage()"},
    };
    for (const auto& [call, end] : cases) {
        SCOPED_TRACE(call);
        begin(call);
        run(end);
        play("wait 100");
        EXPECT_NE(heard(), "");
        expectFreePlayer();
    }

    // Both guides start in one script. The first would time out after 100, when the second, which
    // has no time-out, has already taken its place.
    begin("g_waittouchrectguide(0, 0, 9, 9, 0, 100, true) g_waittouchrectguide(20, 0, 29, 9, 0, -1, true)");
    play("wait 300");
    EXPECT_TRUE(GetTouchGuide().m_bGuideState) << "the first one's time-out leaves the second alone";
}

TEST_F(Guides, TheLadyDimsAllButTheControlAndKeepsTouchesFromIt)
{
    run("OpenOkMsgBox('box') g_waittouchladdyguide(61901, -1, true, 0, false, 'msgbox', 4000, 'f', '', "
        "'interfacetexture/bj_6.png', 0xFFFF00FF)");
    // Control 4000 is the one left undimmed. Its right and bottom edges no longer belong to it,
    // hence the right - 1 and high - 1 below.
    const RECTF title = GetPageControlRectf("msgboxpage.xml", 4000);
    const int left = static_cast<int>(title.left), right = static_cast<int>(title.right);
    const int low = static_cast<int>(title.top), high = static_cast<int>(title.bottom);
    // A corner of the picture, far from the control, gives the dimmed colour that the other pixels
    // are compared with.
    const uint32_t dim = pixel(0, 639);
    EXPECT_EQ(pixel(1135, 0), dim);
    for (const auto& [x, y] : {std::pair(left, low), {right - 1, high - 1}})
        EXPECT_NE(pixel(x, y), dim) << x << " " << y;
    // One pixel beyond each of the four sides, so an opening too wide or too high by one is
    // noticed.
    for (const auto& [x, y] :
         {std::pair(left - 1, low), {left, low - 1}, {right, high - 1}, {right - 1, high}})
        EXPECT_EQ(pixel(x, y), dim) << x << " " << y;

    // This is where the box has its button. The lady takes the tap, so f is called and the box
    // stays open.
    play("tap 560 220\nwait 200");
    EXPECT_EQ(value("notes"), "f()");
    EXPECT_TRUE(IsPageOpen<CMsgBoxPage>());
}

TEST_F(Guides, AnArrowPointsAtOneNameOrAtAPlace)
{
    // The second value that the game returns is the arrow's number for that name, or -1 if it has
    // none.
    const auto over = [](const std::string& name) {
        return value("select(2, game:GetIsShowTakeUpGoodsInScene(-1, '" + name + "'))");
    };
    run("ShowArrowInNpcHead(7, 101)");
    EXPECT_EQ(over("lamp_keeper"), "7");
    EXPECT_EQ(over("herbalist"), "-1");
    // An arrow at a place replaces the one over a name.
    run("ShowArrowInSceneByMyPos(1, 0, 0, 8)");
    EXPECT_EQ(over("lamp_keeper"), "-1");
    // No name belongs to 99999, and the empty name must not get an arrow for it.
    run("ShowArrowInNpcHead(7, 99999)");
    EXPECT_EQ(over(""), "-1");

    run("ShowTakeInBagGoodsArrow(9, 'plum_wine')");
    // Closed in this state, the arrow is gone from m_arrowInScene but is still reported for the
    // goods. ClearAllSceneGuide() in the main loop takes it away for good.
    SetGameState(E_FIGHTLOOP);
    run("CloseTakeInBagGoodArrow()");
    EXPECT_FALSE(GetRoleState().m_arrowInScene);
    EXPECT_EQ(over("plum_wine"), "9");
    SetGameState(E_MAINLOOP);
    run("ClearAllSceneGuide()");
    EXPECT_EQ(over("plum_wine"), "-1");
}

}  // namespace
