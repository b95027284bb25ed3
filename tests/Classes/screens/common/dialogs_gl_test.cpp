// The dialogs that all screens use, played by touch tracks. Their pictures are in build/dialogs.
#include <gmock/gmock.h>

#include "Classes/app/application.h"
#include "Classes/lua/lua_script.h"
#include "Classes/lua/packages.h"
#include "Classes/openers/common.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/common/msgboxpage.h"
#include "Classes/screens/common/promptpage.h"
#include "Classes/screens/common/waitingpage.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/login/return_roads.h"
#include "Classes/world/player/auto_command.h"
#include "Classes/world/player/player.h"
#include "ga/graphics/quad.h"
#include "ga/language/language.h"
#include "ga/ui/manager.h"
#include "host/desktop_keyboard.h"
#include "host/runner.h"
#include "host/server/game_server.h"
#include "host/track.h"
#include "platform/files.h"
#include "platform/log.h"
#include "platform/loop.h"
#include "tests/support/gl_surface.h"
#include "tests/support/source_path.h"
#include "tests/support/temp_folder.h"

// Serves only as a template argument of GetPageDialog, for which the declaration is enough.
class CAccountBindingPage;

using ga::ui::Manager;

namespace {

// A light ground under the dialogs. The test of the notices tells their dark banner from it by one
// pixel.
struct Map : ga::ui::Dialog {
    void Render() override { ga::graphics::RenderSolidQuad(0, 0, 1136, 640, 0xFFC8B890); }
};

// The constructor only sets up the folders; a test calls launch() itself, so that it can first
// write layouts or texts of its own into the temporary folder. After that, play() moves time and
// touches forward, and the test reads the state between two calls.
class DialogsTest : public GlTest {
protected:
    DialogsTest() : GlTest(1136, 640)
    {
        platform::files::setWritablePath(folder_.path());
        platform::files::setPackagedResources(sourcePath("sample/"));
        platform::files::makeFolders(sourcePath("build/dialogs"));
    }
    ~DialogsTest() override
    {
        // The pages go while the platform still runs. Left to the member destructors, they would
        // go after platform::end().
        pages_.reset();
        platform::end();
    }

    // A failed ASSERT leaves only this function, and the test goes on after it, so the first
    // failure reported is the one to read.
    void launch()
    {
        platform::install(std::make_unique<CGameApplication>());
        ASSERT_TRUE(platform::surfaceCreated(surface_->width(), surface_->height()));
        ga::language::Init(false);
        ASSERT_TRUE(Manager::GetInstance()->Create("EngineConfig/engine_config.xml"));
        game().SetGameState(E_MAINLOOP);
        pages_ = std::make_unique<CInterface>();
        // Each call of init that returns false has made one more dialog and hands it out in made;
        // a dialog must not show itself while it is being made. The loop ends when init returns
        // true.
        for (ga::ui::Dialog* made; !pages_->init(made);)
            EXPECT_FALSE(made->IsVisible());
        Manager::GetInstance()->AddDialog(std::make_unique<Map>())->ShowWindow(true);
    }
    // Before the one of the sample world.
    void writeLayout(const std::string& file, const char* text)
    {
        folder_.write("morel/worldlanguagefiles/commonfiles/interface/1136x640/" + file, text);
    }
    static GameManager& game() { return *GameManager::GetInstance(); }

    void play(const std::string& text)
    {
        // Parses the text into a track and runs frames until the track is finished, so what a test
        // reads afterwards is the state after the last command. A text that can't be parsed plays
        // nothing.
        std::string error;
        auto track = host::Track::parse(text, error);
        ASSERT_TRUE(track) << error;
        while (!track->isFinished())
            runner_.frame(&*track);
        EXPECT_EQ(track->error(), "");
    }
    void show(const std::string& picture)
    {
        // Lets 100 ms pass before the shot, which also counts for the times in the tests that call
        // it.
        play("wait 100\nshot " + sourcePath("build/dialogs/") + picture + ".png\n");
    }

    TempFolder folder_;
    std::unique_ptr<CInterface> pages_;
    host::DesktopKeyboard keyboard_;
    // Stands after keyboard_, since members are built in the order of their declaration and this
    // one takes the keyboard.
    host::Runner runner_{*surface_, keyboard_, true};
};

// The two answers lie 155 to the left and to the right of the middle of the screen, 568.
constexpr const char* kYes = "tap 413 217\nwait 400\n";
constexpr const char* kNo = "tap 723 217\nwait 100\n";

TEST_F(DialogsTest, AMessageBoxMayOpenTheNext)
{
    launch();
    const int all = 40, none = -1;
    int bought = 0;
    // Runs as the answer to the first question and opens the same box again from inside its own
    // callback. The inner callback copies count, as it is called after this one has returned;
    // bought is a reference to a local that lasts for the whole test.
    const auto askAgain = [&bought, count = all] {
        GetPage<CMsgBoxPage>()->Open(
            "真的要买下整条街的灯吗？", EMSG_YESNO, [&bought, count] { bought = count; }, nullptr);
    };
    const auto ask = [&](CMsgBoxPage& box) {
        box.Open("灯铺的老板想把剩下的灯都卖给你。", EMSG_YESNO, askAgain, [&] { bought = none; });
    };

    CMsgBoxPage& box = *GetPage<CMsgBoxPage>();
    ask(box);
    show("box");
    EXPECT_TRUE(pages_->IsPlayerNotCanMovePageVisible());
    play(kYes);
    // The yes has closed the first question, but its callback has opened the second in the same
    // box, so the box is still seen.
    EXPECT_TRUE(box.IsVisible());
    play("wait 500\n");
    play(kYes);
    EXPECT_FALSE(box.IsVisible());
    EXPECT_EQ(bought, all);
    // Asked once more and answered with no, the other callback replaces the 40 by -1.
    ask(box);
    play(kNo);
    EXPECT_FALSE(box.IsVisible());
    EXPECT_EQ(bought, none);
}

TEST_F(DialogsTest, OpenOneAfterTheOther)
{
    launch();
    game().m_pMainPlayer = std::make_unique<CPlayer>();
    CMsgBoxPage& box = *GetPage<CMsgBoxPage>();
    CWaitingPage& waiting = *GetPage<CWaitingPage>();
    ga::ui::Dialog& choice = *GetPageDialog<CAccountBindingPage>();
    // Both dialogs are queued, and only the first is shown; the second waits until that one is
    // closed.
    game().AddPopDialog(&choice);
    game().AddPopDialog(&waiting);
    play("wait 100\n");
    EXPECT_TRUE(choice.IsVisible() && !waiting.IsVisible());

    // The box is opened twice with the same text, yet the single tap further down is enough to
    // close it.
    for (int message = 0; message < 2; ++message)
        box.Open("夜市今晚歇业，请明日再来。", EMSG_OK, nullptr, nullptr);
    const platform::RawTouch fingers[] = {{0, {568, 340}}, {1, {568, 423}}};
    // Finger 0 goes down and stays while finger 1 touches and lifts. The box must not close until
    // finger 0 is lifted too and a new tap follows.
    platform::touches(platform::TouchPhase::Began, {&fingers[0], 1});
    platform::touches(platform::TouchPhase::Began, {&fingers[1], 1});
    platform::touches(platform::TouchPhase::Ended, {&fingers[1], 1});
    play("wait 100\n");
    EXPECT_TRUE(box.IsVisible()) << "another finger rests on it";
    platform::touches(platform::TouchPhase::Ended, {&fingers[0], 1});
    play("tap 568 217\nwait 100\n");
    EXPECT_FALSE(box.IsVisible());
    EXPECT_EQ(Manager::GetInstance()->GetPopUpDialog(), &choice);

    // The game leaves the main loop and comes back, and the dialog in front is closed in between.
    // The waiting page was still queued behind it and would otherwise open now.
    game().SetGameState(E_VERSIONUPDATE);
    choice.Close();
    game().SetGameState(E_MAINLOOP);
    play("wait 100\n");
    EXPECT_FALSE(waiting.IsVisible()) << "another role queued it";
    // GameManager is a singleton that outlives the test, so the player is removed before the
    // fixture is torn down.
    game().m_pMainPlayer = nullptr;
}

TEST_F(DialogsTest, ScriptsHearOfAnswersAndTouches)
{
    launch();
    const host::GameServer server(kLoginKey);
    auto& link = *game().m_pClientConnect;
    link.SetServerAddr("127.0.0.1", server.gamePort(), false);
    ASSERT_TRUE(link.ConnectServerBlock());
    auto& script = game().m_pCommonPageScript;
    script = std::make_unique<CToLuaScript>(tolua_LuaInterface_open);
    // One tap sets off both the touch callback and the first box, whose callback opens a second
    // box with two answers. The timer calls note without a text, which writes "-". So the record
    // grows from "touch lamp " to "touch lamp no-" once the no is tapped and the 500 ms are over.
    script->ExecuteString(R"(
        function note(text) heard = (heard or '') .. (text or '-') end
        function ask(text) note(text) g_waitmsgboxtouchback('再来一盏？', -1, 'note', 'yes', 'note', 'no') end
        function get() return heard end
        g_waittouch(-1, 'note', 'touch ')
        g_waitmsgboxtouchback('要灯吗？', -1, 'ask', 'lamp ')
        g_wait(500, 'note')
    )");
    const auto heard = [&] { return script->call<std::string>("get"); };
    play("tap 568 217\nwait 100\n");
    EXPECT_EQ(heard(), "touch lamp ");
    play(std::string(kNo) + "wait 500\n");
    EXPECT_EQ(heard(), "touch lamp no-");

    // The limit of 200 ms is over before the tap at 300 ms, so "late" is never noted.
    script->ExecuteString("g_waitmsgboxtouchback('太晚了', 200, 'note', 'late')");
    play(std::string("wait 300\n") + "tap 568 217\nwait 100\n");
    EXPECT_EQ(heard(), "touch lamp no-");
    link.Disconnect();
}

TEST_F(DialogsTest, AMessageBoxTakesManyShapes)
{
    launch();
    CMsgBoxPage& box = *GetPage<CMsgBoxPage>();
    box.Open("夜市今晚歇业，请明日再来。", EMSG_OK, nullptr, nullptr);
    show("box-ok");
    box.OpenYNL("白衣人邀你同游，先看看他的行囊？", EMSG_YESNOLOOK, nullptr, nullptr, nullptr, 30136, 30140,
                30137, 30140, false, false, true);
    show("box-look");
    std::string story;
    // Counts bytes, not characters: the sentence has 26 characters of three bytes each in UTF-8,
    // so it takes twelve copies, 936 bytes, to pass 900.
    while (story.size() < 900)
        story += "夜行的人提着灯，从青石桥走到旧王陵，一路只听见水声。";
    box.Open(story, EMSG_YESNO, nullptr, nullptr);
    play("drag 568 300 568 360 200\n");
    show("box-scrolled");
    box.Open("", EMSG_MSGBOXTYPE_NUM, nullptr, nullptr);
    play("tap 794 436\nwait 100\n");
    EXPECT_FALSE(box.IsVisible());

    // Static, so that a lambda without captures can set it. It is cleared by hand because a static
    // keeps its value when the test is repeated in one process.
    static bool refused;
    refused = false;
    box.Open(
        30172, 40040, 40062, 40063, EMSG_YESNO, nullptr, [] { refused = true; }, 30136, 30137, 30140, false,
        false);
    show("box-links");
    // This tap closes the box without giving an answer, so the callback for the no must not run.
    play("tap 568 315\nwait 100\n");
    EXPECT_FALSE(box.IsVisible());
    EXPECT_FALSE(refused);
}

TEST_F(DialogsTest, ACountdownEndsWithinALongFrame)
{
    launch();
    CMsgBoxPage& box = *GetPage<CMsgBoxPage>();
    box.Open("", EMSG_YESNO, nullptr, nullptr);
    box.SetLastTime(4000, 30177, nullptr);
    show("box-countdown");
    EXPECT_TRUE(box.IsVisible());
    // A single frame of 4500 ms jumps over the whole limit of 4000, and the box must still notice
    // that its time is up.
    play("stall 4500\nwait 100\n");
    EXPECT_FALSE(box.IsVisible());
    play("wait 400\n");
    show("notice");
}

TEST_F(DialogsTest, NoticesFollowOneAnotherAlsoAfterAClear)
{
    launch();
    const auto isShown = [this] {
        // Draws first, because pixel() reads what is on the surface. The byte compared is 0xC8 on
        // the bare map, far above the bound of 0x60.
        platform::runFrame();
        return (pixel(568, 258) >> 16 & 0xFF) < 0x60;  // the banner is dark, the map light
    };
    TNotify3("灯笼 #FF8040大吉#FFFFFF 到手", "#D8CAB4");
    TNotify3("灯笼 #FF8040大吉#FFFFFF 到手", "#D8CAB4");
    TNotify(40040, "#D8CAB4");
    play("wait 700\n");
    show("notice-colours");
    EXPECT_TRUE(isShown());
    // The notice at the end of this test is gone 2500 ms after it was made. A banner that still
    // stands here, more than 3200 ms after the first, must therefore belong to a later notice.
    play("wait 2500\n");
    EXPECT_TRUE(isShown());
    play("wait 1100\n");  // it is closing
    GetPage<CPromptPage>()->Addpromptclear();
    EXPECT_FALSE(isShown());
    // The clear came while a banner was closing; a new notice must still open after it and run its
    // usual time.
    TNotify(30177, "", "unused");
    play("wait 500\n");
    EXPECT_TRUE(isShown());
    play("wait 2000\n");
    EXPECT_FALSE(isShown());
}

TEST_F(DialogsTest, NoticesFillOnlyThePlacesForTexts)
{
    // Written before launch(), which loads the language. One text has a lone percent sign, the
    // other an upper-case place and a doubled sign.
    folder_.write("morel/worldlanguagefiles/commonfiles/languagetext/language_190000_200000.txt",
                  "190001,50% discount for %s\n190002,%S and %s: 5%%\n");
    launch();
    // Gives back the whole picture of one notice, after clearing those before it. A filled text is
    // right if it looks the same, pixel for pixel, as its finished line given to TNotify3.
    const auto shown = [this](auto notify) {
        GetPage<CPromptPage>()->Addpromptclear();
        notify();
        play("wait 400\n");
        platform::runFrame();
        return pixels().pixels;
    };
    // In the last case the second text is empty, and the line is expected as it stands: neither
    // "a" nor the doubled percent sign is put in.
    const struct {
        int text;
        const char *first, *second, *line;
    } cases[] = {{190001, "mei", "", "50% discount for mei"},
                 {190002, "a", "b", "a and b: 5%"},
                 {190002, "a", "", "%S and %s: 5%%"}};
    for (const auto& one : cases)
        EXPECT_TRUE(shown([&] { TNotify(one.text, "", one.first, one.second); }) ==
                    shown([&] { TNotify3(one.line, ""); }))
            << one.line;
}

TEST_F(DialogsTest, AnnouncementsWaitForTheOneBefore)
{
    launch();
    CGamePromptPage& cards = *GetPage<CGamePromptPage>();
    // Makes a copy, since message is compared after the control has shown other texts.
    const auto text = [&] { return std::string(cards.Get<ga::ui::Control>(2001).GetWindowText()); };
    game().m_pMainPlayer = std::make_unique<CPlayer>();
    CPlayer& player = *game().m_pMainPlayer;
    // Gives the player something to do, so that the card can be seen to stop him and to empty his
    // commands.
    player.pushAutoCommand(std::make_unique<ACAutoMoveTo>(9, 0));
    cards.AddPromptNow(61, 3, 30140, 30177, 7);
    EXPECT_TRUE(player.IsInCannotMove() && player.m_autoCommands.empty());
    show("card");
    const std::string message = text();
    // The two cards of kind 60 go on top of the message, the newest in front. They are tapped away
    // in the order 30137, 30136, and then the message comes back.
    cards.AddPromptNow(60, 30, 30140, 30136, "");
    cards.AddPromptNow(60, 31, 30140, 30137, "");
    EXPECT_EQ(text(), ga::language::GetStringByID(30137));
    play("wait 1000\n");
    show("card-guide");
    // The tap at the edge changes nothing. Of the two quick taps in the middle the first takes
    // away 30137, and the second must not take 30136 with it.
    play("tap 100 100\nwait 100\ntap 568 300\ntap 568 300\nwait 500\n");
    EXPECT_EQ(text(), ga::language::GetStringByID(30136)) << "which he can't have seen";
    play("tap 568 300\nwait 500\n");
    EXPECT_EQ(text(), message);
    EXPECT_FALSE(cards.GetClick());
    EXPECT_TRUE(player.IsInCannotMove());
    play("tap 568 300\nwait 100\n");
    EXPECT_FALSE(cards.IsVisible() || player.IsInCannotMove());
    EXPECT_TRUE(cards.GetClick());
    game().m_pMainPlayer = nullptr;
}

TEST_F(DialogsTest, WhatWaitsForARoleGoesWithHim)
{
    launch();
    game().m_pMainPlayer = std::make_unique<CPlayer>();
    CGamePromptPage& cards = *GetPage<CGamePromptPage>();
    cards.AddPromptNow(60, 30, 30140, 30136, "");
    cards.AddPromptNow(60, 31, 30140, 30137, "");
    SetTimeCountDown(60);
    EXPECT_TRUE(cards.IsVisible());
    // The player object is still there, so it is this call that empties the queue of cards and the
    // countdown.
    ForgetLastRole();
    play("wait 100\n");
    EXPECT_FALSE(cards.IsVisible());
    EXPECT_EQ(GetTimeCountDown(), 0);
    game().m_pMainPlayer = nullptr;
}

TEST_F(DialogsTest, WorkBeginsOnceTheWheelWasSeen)
{
    launch();
    static int runs;
    runs = 0;
    CWaitingPage& waiting = *GetPage<CWaitingPage>();
    waiting.Open([] { ++runs; }, 180070);
    // One frame isn't enough to start the work; by the end of the wait in show() it has run
    // exactly once.
    platform::runFrame();
    EXPECT_EQ(runs, 0);
    show("waiting");
    EXPECT_EQ(runs, 1);
    waiting.Close();
    EXPECT_FALSE(waiting.IsVisible());
}

TEST_F(DialogsTest, OneGroupOfScreensReplacesAnother)
{
    // The smallest layouts that will do, as this test only asks which screens are visible.
    for (const char* layout : {"simpleinfopage.xml", "packagepage.xml", "waitingenterscenepage.xml"})
        writeLayout(layout, R"(<Dialog rect="0,0,9,9"/>)");
    launch();
    game().m_pMainPlayer = std::make_unique<CPlayer>();
    const auto isVisible = [this](int slot) { return pages_->GetDialog(slot)->IsVisible(); };
    constexpr int kLoading = 15, kInfo = 29, kBag = 36;
    pages_->ShowFightLoopPage();
    EXPECT_FALSE(isVisible(kInfo));
    EXPECT_FALSE(Manager::GetInstance()->GetPopUpDialog());
    pages_->ShowMainLoopPage();
    EXPECT_TRUE(isVisible(kInfo));
    EXPECT_FALSE(pages_->IsNotOnlyMainLoopPageOpen());

    // The loading screen is open beforehand to show that opening the bag hides the info screen but
    // leaves this one alone.
    pages_->GetDialog(kLoading)->Open();
    pages_->ShowPackagePage();
    EXPECT_TRUE(isVisible(kBag) && isVisible(kLoading));
    EXPECT_FALSE(isVisible(kInfo));
    EXPECT_TRUE(pages_->IsNotOnlyMainLoopPageOpen() && pages_->IsPlayerNotCanMovePageVisible());

    // A number without a dialog gives null, so callers have to check numbers they haven't fixed
    // themselves.
    EXPECT_FALSE(pages_->GetDialog(0) || pages_->GetDialog(233));
    pages_->ShowFightLoopPage();
    EXPECT_FALSE(isVisible(kBag));
    game().m_pMainPlayer = nullptr;
}

TEST_F(DialogsTest, ABrokenLayoutCostsOneLineAndItsScreen)
{
    writeLayout("msgboxpage.xml", "<Dialog rect=");
    std::vector<std::string> lines;
    // Set before launch(), so that lines written while the pages are made are caught as well. It
    // is taken off before lines goes out of scope, because the sink holds a reference to it.
    platform::setLogSink([&](std::string_view line) { lines.emplace_back(line); });
    launch();
    CMsgBoxPage& box = *GetPage<CMsgBoxPage>();
    box.Open("夜市今晚歇业，请明日再来。", EMSG_OK, nullptr, nullptr);
    platform::runFrame();
    platform::setLogSink({});
    // Exactly one such line is expected, although the box is also opened and drawn after its
    // layout failed.
    EXPECT_THAT(lines, testing::Contains(testing::HasSubstr("Load Template File")).Times(1));
    EXPECT_FALSE(Manager::GetInstance()->GetPopUpDialog());
    // Another page still opens, so the failure stays with the one screen.
    GetPage<CWaitingPage>()->Open(nullptr, 0);
    EXPECT_TRUE(Manager::GetInstance()->GetPopUpDialog());
}

}  // namespace
