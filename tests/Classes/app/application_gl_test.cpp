/*
 * Runs the real application through the platform's loop on a GL surface, with a temporary folder
 * for its files and a clock that moves only by hand. Phone stands in for both shell and sound and
 * records what is asked of it; take() empties the record, so each check sees what came since the
 * last one. A test calls launch() first and then frames(). The fixture for screens also adds
 * layouts of its own, starts a game server and runs frames until the login is reached.
 */
#include <GLES2/gl2.h>

#include "Classes/app/application.h"
#include "Classes/app/java_commands.h"
#include "Classes/data/client_defaults.h"
#include "Classes/lua/lua_script.h"
#include "Classes/lua/lua_waits.h"
#include "Classes/lua/packages.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/common/msgboxpage.h"
#include "Classes/screens/startup/versionupdatepage.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/input/joypad.h"
#include "Classes/session/login/return_roads.h"
#include "Classes/world/player/player.h"
#include "Classes/world/view/view.h"
#include "ga/language/language.h"
#include "ga/ui/dialog.h"
#include "ga/ui/edit_box.h"
#include "ga/ui/manager.h"
#include "host/server/game_server.h"
#include "host/surface.h"
#include "platform/files.h"
#include "platform/log.h"
#include "platform/loop.h"
#include "platform/settings.h"
#include "platform/shell.h"
#include "platform/sound.h"
#include "tests/support/gl_surface.h"
#include "tests/support/hand_clock.h"
#include "tests/support/source_path.h"
#include "tests/support/temp_folder.h"

namespace files = platform::files;
namespace settings = platform::settings;

namespace {

using Events = std::vector<std::string>;

// A phone that writes down what the game asks of it.
class Phone : public platform::Shell, public platform::Sound {
public:
    std::string call(int code, const std::string& text) override
    {
        // Answered but not recorded, so this question doesn't turn up in the expected events.
        // Other commands get "phone", which comes back as the client id in the messages to the
        // server.
        if (code == 13)
            return "1";
        events.push_back(std::to_string(code) + " " + text);
        return "phone";
    }
    void playMusic(const std::string& file, bool) override { events.push_back("play " + file); }
    void pauseMusic() override { events.push_back("pause"); }
    void resumeMusic() override { events.push_back("resume"); }
    void end() override { events.push_back("end"); }

    Events take() { return std::exchange(events, {}); }

    Events events;
};

struct ApplicationTest : GlTest {
    // Tests rely on this size: the layouts lie in a folder named 1136x640, and the cursor test
    // counts pixels from the centre at 568.
    ApplicationTest() : GlTest(1136, 640)
    {
        files::setWritablePath(folder.path());
        files::setPackagedResources(sourcePath("sample/"));
        platform::setShell(&phone);
        platform::setSound(&phone);
    }
    ~ApplicationTest() override
    {
        // The app ends while the phone and the surface are still there. The pointers are cleared
        // next, because `phone` is destroyed right after this body.
        platform::end();
        platform::setShell(nullptr);
        platform::setSound(nullptr);
    }

    void launch()
    {
        files::setPackagedResources(sourcePath("sample/"));
        platform::install(std::make_unique<CGameApplication>());
        ASSERT_TRUE(platform::surfaceCreated(surface_->width(), surface_->height()));
    }
    void frames(int count)
    {
        for (int i = 0; i < count; ++i) {
            clock.pass(33);
            platform::runFrame();
            // Checked after each frame, so that a GL error shows up in the frame that caused it.
            EXPECT_EQ(glGetError(), GLenum{GL_NO_ERROR});
        }
    }

    TempFolder folder;
    Phone phone;
    HandClock clock;
};

// Launches three times on one folder: with no stored settings, with those of the launch before,
// and with a version number changed by hand. The first and the last ask the shell to clear the
// folder of downloads and turn the intro video on; the second leaves both alone.
TEST_F(ApplicationTest, ForgetsDownloadsOfAnotherVersion)
{
    const std::string clearing = "12 " + folder.path() + "morel/";
    launch();
    EXPECT_EQ(phone.take(), Events{clearing});
    EXPECT_EQ(files::searchPaths()[0], folder.path() + "morel/");
    EXPECT_TRUE(settings::getBool("IsPlayVideo"));
    // A value unlike the one a cleared start gives, so the next launch shows whether it was kept.
    settings::setBool("IsPlayVideo", false);
    platform::end();
    EXPECT_EQ(phone.take(), Events{"end"});

    launch();
    EXPECT_EQ(phone.take(), Events{});
    EXPECT_FALSE(settings::getBool("IsPlayVideo"));
    platform::end();
    // Drops the "end" of this run, which would otherwise come first in the next list.
    phone.take();

    settings::setInt("ClientVersion", 77);
    launch();
    EXPECT_EQ(phone.take(), Events{clearing});
    EXPECT_TRUE(settings::getBool("IsPlayVideo"));
}

TEST_F(ApplicationTest, AsksTheShellForAnAccountCenter)
{
    // The phone answers "1" to command 13, which stands for yes.
    launch();
    frames(1);
    EXPECT_TRUE(g_hasAccountCenter);
}

// The surface is lost while the app is paused. As the app is already launched, the second
// surfaceCreated() restores instead of launching, and the exact list of events proves that nothing
// else, such as music, was started again.
TEST_F(ApplicationTest, OutlivesPausesAndALostSurface)
{
    launch();
    frames(3);
    phone.take();
    platform::pause();
    // The loop doesn't hold back frames during a pause, so they must do no harm.
    frames(2);
    ASSERT_TRUE(surface_->recreate());
    ASSERT_TRUE(platform::surfaceCreated(surface_->width(), surface_->height()));
    platform::resume();
    frames(3);
    EXPECT_EQ(phone.take(), Events({"pause", "resume"}));
}

// Writes down when its turn in the frame comes.
class Page : public ga::ui::Dialog {
public:
    explicit Page(Events& events) : events_(events) {}
    bool TouchBegan(const platform::Touch&) override
    {
        events_.push_back("touch");
        return false;
    }
    void Open() override
    {
        events_.push_back("queued dialog");
        Dialog::Open();
    }
    void Render() override { events_.push_back("screens"); }

private:
    Events& events_;
};

class Wait : public luaYieldCB {
public:
    explicit Wait(Events& events) : events_(events) {}
    bool exec(bool) override
    {
        events_.push_back("waiting scripts");
        return false;
    }
    void finish(ScriptState&) override {}

private:
    Events& events_;
};

// Page, Wait and the log sink all write into one list, so their order there is the order within
// the frame. The messages to the server are seen through the lines they log.
TEST_F(ApplicationTest, DoesEverythingOfAFrameInOrder)
{
    launch();
    Events events;
    auto* screens = ga::ui::Manager::GetInstance();
    ASSERT_TRUE(screens->Create("EngineConfig/engine_config.xml"));
    ga::ui::Dialog* page = screens->AddDialog(std::make_unique<Page>(events));
    // Left and right come first, then the vertical pair. The page covers the whole surface, so the
    // touch at (500, 300) falls on it.
    const RECTF whole = {0, 1136, 0, 640};
    page->SetRect(&whole);
    page->ShowWindow(true);
    const auto script = std::make_shared<ScriptState>([](lua_State*) { return 0; });
    CToLuaScriptMgr::GetInstance()->YieldNow(std::make_unique<Wait>(events), *script);

    GameManager::GetInstance()->SetGameState(E_MAINLOOP);
    clock.pass(5000);
    GameManager::GetInstance()->AddPopDialog(page);
    const platform::RawTouch finger{0, {500, 300}};
    platform::touches(platform::TouchPhase::Began, {&finger, 1});
    // Set only now, so that lines logged by the launch and the change of state stay out of the
    // list.
    platform::setLogSink([&](std::string_view line) { events.emplace_back(line); });
    frames(1);
    // The sink refers to the local `events`, so it has to go before the test returns; the same
    // holds for the waiting script below.
    platform::setLogSink({});
    CToLuaScriptMgr::GetInstance()->RemoveToLuaState(*script);
    EXPECT_THAT(events, testing::ElementsAre(
                            "touch", "queued dialog",
                            "SendMsgToServer[byCmd:1 ,byParam:180 ,deveicetype:0 ,res:0 ,clientid:phone]",
                            "screens", testing::StartsWith("SendMsgToServer[byCmd:1 ,byParam:125 ,time:"),
                            "SendMsgToServer[byCmd:1 ,byParam:117]", "waiting scripts"));
}

// The cursor starts at the centre, x = 568, and moves by the time that passes between calls of
// Render() while a key is held.
TEST_F(ApplicationTest, HasACursorForKeys)
{
    launch();
    frames(1);
    const auto isGreen = [this](int x) { return pixel(x, 320) == 0xFF00A000 || pixel(x, 320) == 0xFF00FF00; };
    joypad::OnKeyDown(joypad::kCursorMode);
    joypad::OnKeyDown(joypad::kRight);
    // 750 on the clock moves it 284, half of the 568 to the edge, to x = 852.
    clock.pass(750);
    joypad::Render();
    EXPECT_TRUE(isGreen(568 + 284)) << "half way to the edge";
    // At the same speed this would add 568 and end at 1420, far outside the 1136 of the surface,
    // so the cursor must have been stopped at the edge.
    clock.pass(1500);
    joypad::Render();
    EXPECT_TRUE(isGreen(1117));
    EXPECT_FALSE(isGreen(1115)) << "its centre stays on the screen";
    joypad::OnKeyUp(joypad::kRight);
    joypad::OnKeyDown(joypad::kCursorMode);
}

// At the login, with small screens of their own.
struct ApplicationScreensTest : ApplicationTest {
    ApplicationScreensTest()
    {
        // Written before the launch, into the folder that the app searches first. The launch asks
        // for that folder to be cleared, but Phone merely records the command, so the layouts
        // survive.
        for (const char* page :
             {"selectrolepage", "simpleinfopage", "mainscenepage", "waitingenterscenepage"})
            addLayout(page, "");
        addLayout("gmpage", R"(<EditBox id="5002" style="HWS_VISIBLE" rect="0,0,400,30"/>)");
        launch();
        PublicDefineConfig& settings = *PublicDefineConfig::getInstance();
        // The server takes the game's own login key, and the game in turn gets the port that the
        // server listens on.
        server = std::make_unique<host::GameServer>(settings.LoginKey);
        settings.LoginPort = server->loginPort();
        const auto* startUp = versionupdate::CVersionUpdatePage::GetInstance();
        // The start-up advances with the frames; the limit keeps a start that never gets to the
        // login from hanging the test.
        for (int i = 0; i < 3000 && startUp->GetState() != versionupdate::E_LOGIN; ++i)
            frames(1);
        ga::language::ParseLineString("191090,Roles");
    }

    void addLayout(const std::string& page, const std::string& controls)
    {
        folder.write("morel/worldlanguagefiles/commonfiles/interface/1136x640/" + page + ".xml",
                     "<Dialog rect=\"0,0,400,300\"><Control>" + controls + "</Control></Dialog>");
    }
    static GameManager& game() { return *GameManager::GetInstance(); }

    // Destroyed before ~ApplicationTest() ends the app, so the app has to bear a server that is
    // already gone.
    std::unique_ptr<host::GameServer> server;
};

TEST_F(ApplicationScreensTest, ComeAndGoWithTheStateOfTheGame)
{
    const auto visible = [](const char* layout) { return platform::app()->isScreenVisible(layout); };
    // Without texts the change to the roles is refused and the state stays what it was; after
    // Init() the same call succeeds.
    ga::language::Destroy();
    game().SetGameState(E_SELECTROLE);
    EXPECT_EQ(game().GetGameState(), E_VERSIONUPDATE) << "there are no texts for it";
    ga::language::Init(false);
    game().SetGameState(E_SELECTROLE);
    EXPECT_EQ(game().GetGameState(), E_SELECTROLE);
    EXPECT_TRUE(visible("selectrolepage.xml"));

    // The main loop is entered with a player, the fight below without one, where the main scene
    // must stay hidden.
    game().m_pMainPlayer = std::make_unique<CPlayer>();
    game().SetGameState(E_MAINLOOP);
    EXPECT_FALSE(visible("selectrolepage.xml"));
    EXPECT_TRUE(visible("simpleinfopage.xml"));
    game().SetGameState(E_WAITINGENTERSCENE);
    EXPECT_TRUE(visible("waitingenterscenepage.xml"));
    game().m_pMainPlayer.reset();
    game().SetGameState(E_FIGHTLOOP);
    EXPECT_FALSE(visible("simpleinfopage.xml"));
    EXPECT_FALSE(visible("mainscenepage.xml")) << "there is no player to fight";
    // Both frames must pass without a player and without a GL error.
    frames(2);

    // Empties the record, so that only the music of the login is left to compare.
    phone.take();
    game().SetGameState(E_VERSIONUPDATE);
    EXPECT_EQ(phone.take(), Events{"play sounds/scene/Login.mp3"});
}

// The same lost connection is met in two states: the main loop shows no message box after this
// time, the choice of roles does. ReturnLogin() then needs one more frame before the state is back
// and the box is gone.
TEST_F(ApplicationScreensTest, LeadBackToTheLoginWhenTheServerIsGone)
{
    const auto* box = GetPage<CMsgBoxPage>();
    game().m_pClientConnect->Disconnect();
    game().SetGameState(E_MAINLOOP);
    clock.pass(5000);
    frames(1);
    EXPECT_FALSE(box->IsVisible());

    game().SetGameState(E_SELECTROLE);
    clock.pass(5000);
    frames(1);
    EXPECT_TRUE(box->IsVisible());
    ReturnLogin();
    frames(1);
    EXPECT_EQ(game().GetGameState(), E_VERSIONUPDATE);
    EXPECT_FALSE(box->IsVisible());
}

// Enter opens the console, and a second Enter runs the line and closes it. The box 5002 comes from
// the layout "gmpage" that the fixture wrote.
TEST_F(ApplicationScreensTest, IncludeAConsoleForLua)
{
    constexpr int kEnter = 13, kUp = 38;
    ga::ui::Dialog* console = GetInterface()->GetDialog(40);
    auto& line = console->Get<ga::ui::EditBox>(5002);
    // A reference, so the assignment below gives the game the script in which the console's lines
    // run.
    auto& script = game().m_pPublicScript;
    script = std::make_unique<CToLuaScript>(tolua_LuaScene_open);
    const auto run = [&](const char* text) {
        platform::app()->keyDown(kEnter);
        EXPECT_TRUE(console->IsVisible());
        line.InsertText(text);
        platform::app()->keyDown(kEnter);
        EXPECT_FALSE(console->IsVisible());
    };
    run("function f() return 7 end");
    EXPECT_EQ(script->call("f"), 7);
    // Defines the same function again; the 8 shows that the second line ran in the same script and
    // replaced the first.
    run("function f() return 8 end");
    EXPECT_EQ(script->call("f"), 8);

    platform::app()->keyDown(kEnter);
    // One press brings back the first of the two lines entered, not the latest.
    platform::app()->keyDown(kUp);
    EXPECT_EQ(line.GetEditTextUTF8(), "function f() return 7 end");
}

// These numbers go from the shell to the game and are a set apart from ShellCommand: here 30 shows
// the waiting page and 31 with "1" hides it.
TEST_F(ApplicationScreensTest, ObeyTheShell)
{
    using JavaCallNativeFun::CallNativeFunction;
    frames(1);
    const auto isWaiting = [] { return platform::app()->isScreenVisible("waitingpage.xml"); };
    CallNativeFunction(30, "");
    EXPECT_TRUE(isWaiting());
    CallNativeFunction(31, "1");
    EXPECT_FALSE(isWaiting());

    // Opens the console, whose edit box then receives the text of command 23.
    platform::app()->keyDown(13);
    // One character of three bytes in UTF-8 and one of four, which takes two units in UTF-16; both
    // must come through whole.
    CallNativeFunction(23, "旅 🙂");
    EXPECT_EQ(GetInterface()->GetDialog(40)->Get<ga::ui::EditBox>(5002).GetEditTextUTF8(), "旅 🙂");
}

}  // namespace
