/*
 * Starts the real application on a GL surface, with a phone and a clock that the test controls,
 * and checks what it does at launch, across a pause and within one frame. The fixture registers
 * the phone as both shell and sound, launch() installs the application, and frames() moves the
 * clock and runs it. What happens is kept as a list of strings, so the tests compare the order of
 * events as well as their content.
 */
#include <GLES2/gl2.h>

#include "Classes/session/application.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/lua_script.h"
#include "Classes/session/lua_waits.h"
#include "Classes/session/view.h"
#include "ga/language/language.h"
#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"
#include "host/surface.h"
#include "platform/files.h"
#include "platform/log.h"
#include "platform/loop.h"
#include "platform/settings.h"
#include "platform/shell.h"
#include "platform/sound.h"
#include "tests/support/gl_surface.h"
#include "tests/support/hand_clock.h"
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
        // The code and the text become one string, as in "12 " and a folder. The answer "phone"
        // turns up later as the clientid of a message to the server.
        events.push_back(std::to_string(code) + " " + text);
        return "phone";
    }
    void playMusic(const std::string& file, bool) override { events.push_back("play " + file); }
    void pauseMusic() override { events.push_back("pause"); }
    void resumeMusic() override { events.push_back("resume"); }
    void end() override { events.push_back("end"); }

    // Leaves the list empty, so each call returns what happened since the one before.
    Events take() { return std::exchange(events, {}); }

    Events events;
};

struct ApplicationTest : GlTest {
    ApplicationTest() : GlTest(1136, 640)
    {
        files::setWritablePath(folder.path());
        files::setPackagedResources(SOURCE_DIR "/sample/");
        platform::setShell(&phone);
        platform::setSound(&phone);
    }
    // The application ends while the phone is still registered. The pointers are cleared after
    // that, since phone is a member and is destroyed once this body is done.
    ~ApplicationTest() override
    {
        platform::end();
        platform::setShell(nullptr);
        platform::setSound(nullptr);
    }

    // Installs a new application each time, so a call after platform::end() is a restart with the
    // same folder and settings. A failed ASSERT_TRUE leaves just this function, and the test goes
    // on.
    void launch()
    {
        files::setPackagedResources(SOURCE_DIR "/sample/");
        platform::install(std::make_unique<CGameApplication>());
        ASSERT_TRUE(platform::surfaceCreated(surface_->width(), surface_->height()));
    }
    void frames(int count)
    {
        for (int i = 0; i < count; ++i) {
            clock.pass(33);
            platform::runFrame();
            EXPECT_EQ(glGetError(), GLenum{GL_NO_ERROR});
        }
    }

    TempFolder folder;
    Phone phone;
    HandClock clock;
};

TEST_F(ApplicationTest, ForgetsDownloadsOfAnotherVersion)
{
    const std::string clearing = "12 " + folder.path() + "morel/";
    launch();
    EXPECT_EQ(phone.take(), Events{clearing});
    EXPECT_EQ(files::searchPaths()[0], folder.path() + "morel/");
    EXPECT_TRUE(settings::getBool("IsPlayVideo"));
    // Differs from what the first launch set, so the next launches show whether they keep the
    // setting or reset it.
    settings::setBool("IsPlayVideo", false);
    platform::end();
    EXPECT_EQ(phone.take(), Events{"end"});

    launch();
    EXPECT_EQ(phone.take(), Events{});
    EXPECT_FALSE(settings::getBool("IsPlayVideo"));
    platform::end();
    phone.take();

    // A stored version that isn't the game's own counts like none at all: the folder is reported
    // again and IsPlayVideo is back to true.
    settings::setInt("ClientVersion", 77);
    launch();
    EXPECT_EQ(phone.take(), Events{clearing});
    EXPECT_TRUE(settings::getBool("IsPlayVideo"));
}

TEST_F(ApplicationTest, OutlivesPausesAndALostSurface)
{
    launch();
    frames(3);
    phone.take();
    platform::pause();
    frames(2);
    // The surface is replaced during the pause and announced without a new install, so the same
    // application must draw on it. frames() checks for GL errors after each frame.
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
        // Written down before the base class opens the dialog, which still has to happen for the
        // page to be shown.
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

TEST_F(ApplicationTest, DoesEverythingOfAFrameInOrder)
{
    launch();
    Events events;
    auto* screens = ga::ui::Manager::GetInstance();
    ASSERT_TRUE(screens->Create("EngineConfig/engine_config.xml"));
    ga::ui::Dialog* page = screens->AddDialog(std::make_unique<Page>(events));
    // The bounds come in pairs, 0 to 1136 across and 0 to 640 down. The page covers the whole
    // surface, and the finger at (500, 300) hits it.
    const RECTF whole = {0, 1136, 0, 640};
    page->SetRect(&whole);
    page->ShowWindow(true);
    const auto script = std::make_shared<ScriptState>([](lua_State*) { return 0; });
    CToLuaScriptMgr::GetInstance()->YieldNow(std::make_unique<Wait>(events), *script);

    GameManager::GetInstance()->SetGameState(E_MAINLOOP);
    // Passes without a frame, so the single frame below sees the whole gap at once.
    clock.pass(5000);
    GameManager::GetInstance()->AddPopDialog(page);
    const platform::RawTouch finger{0, {500, 300}};
    platform::touches(platform::TouchPhase::Began, {&finger, 1});
    // Log lines go into the same list as the events of the page and the wait, which puts the
    // messages to the server in order among them.
    platform::setLogSink([&](std::string_view line) { events.emplace_back(line); });
    frames(1);
    // The sink holds a reference to the local events and must be gone before the test returns.
    platform::setLogSink({});
    EXPECT_THAT(events, testing::ElementsAre(
                            "touch", "queued dialog",
                            "SendMsgToServer[byCmd:1 ,byParam:180 ,deveicetype:0 ,res:0 ,clientid:phone]",
                            "screens", testing::StartsWith("SendMsgToServer[byCmd:1 ,byParam:125 ,time:"),
                            "SendMsgToServer[byCmd:1 ,byParam:117]", "waiting scripts"));
}

}  // namespace
