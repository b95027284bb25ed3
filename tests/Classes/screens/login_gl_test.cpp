// The way from the title to the game server, played by touch tracks. Its pictures are in build/login.
#include <gmock/gmock.h>

#include <thread>

#include "Classes/screens/pages.h"
#include "Classes/screens/startup/versionupdatepage.h"
#include "Classes/session/application.h"
#include "Classes/session/clientdefaults.h"
#include "Classes/session/game_manager.h"
#include "host/desktop_keyboard.h"
#include "host/game_server.h"
#include "host/runner.h"
#include "host/track.h"
#include "platform/files.h"
#include "platform/loop.h"
#include "platform/settings.h"
#include "tests/support/gl_surface.h"
#include "tests/support/source_path.h"
#include "tests/support/temp_folder.h"

namespace {

constexpr const char* kLoginKey = "lantern-and-moon";

// Runs the game against a server on this machine. The tests check that the login is reached and
// that the tracks play without an error; the pictures are not compared with anything.
class LoginTest : public GlTest {
protected:
    LoginTest() : GlTest(1136, 640)
    {
        platform::files::setWritablePath(folder_.path());
        platform::files::setPackagedResources(sourcePath("sample/"));
        platform::files::makeFolders(sourcePath("build/login"));
        platform::setKeyboard(&keyboard_);
        platform::install(std::make_unique<CGameApplication>());
        EXPECT_TRUE(platform::surfaceCreated(surface_->width(), surface_->height()));
        // The server picks its port, so the game has to be told before the first frame tries to
        // connect.
        settings().LoginPort = server_.loginPort();
    }
    ~LoginTest() override
    {
        // The platform is ended while keyboard_ still exists, and only then is the pointer to it
        // taken back.
        platform::end();
        platform::setKeyboard(nullptr);
    }

    static PublicDefineConfig& settings() { return *PublicDefineConfig::getInstance(); }

    // Plays until the condition holds, for 20 seconds at most.
    template <class Condition>
    bool playUntil(Condition condition)
    {
        // A steady clock, so that a change of the system time cannot cut the limit short or
        // stretch it.
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!condition() && std::chrono::steady_clock::now() < end) {
            runner_.frame(nullptr);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));  // for the servers
        }
        // Asked once more, so a condition met by the very last frame still counts; false means the
        // time ran out.
        return condition();
    }
    // The state alone is not enough, as the zone pictures need a server list that has arrived.
    bool reachesLogin()
    {
        return playUntil([] {
            return versionupdate::CVersionUpdatePage::GetInstance()->GetState() == versionupdate::E_LOGIN &&
                   !versionupdate::GetServerListInfo().empty();
        });
    }
    void play(const std::string& text)
    {
        std::string error;
        auto track = host::Track::parse(text, error);
        ASSERT_TRUE(track) << error;
        while (!track->isFinished())
            runner_.frame(&*track);
        EXPECT_EQ(track->error(), "");
    }
    // The wait lets the page draw its latest change before the shot is taken.
    void show(const std::string& picture)
    {
        play("wait 100\nshot " + (sourcePath("build/login/") + picture) + ".png\n");
    }

    TempFolder folder_;
    host::GameServer server_{kLoginKey};
    host::DesktopKeyboard keyboard_;
    // Refers to keyboard_ and the surface, so it has to stay below the keyboard here.
    host::Runner runner_{*surface_, keyboard_, true};
};

TEST_F(LoginTest, Pictures)
{
    ASSERT_TRUE(reachesLogin());
    // Short enough to catch the form while it is still being written; the long wait further down
    // lets it finish.
    play("wait 900\n");
    show("form-writing");
    play("wait 9000\n");
    show("form");
    play("tap 960 460\nwait 100\ntype moonwalker\ntap 960 400\nwait 100\ntype secret-lamp\nwait 100\n");
    show("form-filled");
    play("tap 1060 200\nwait 200\n");
    show("zones");
    play("tap 290 300\nwait 200\n");
    show("zones-group");
    play("tap 600 360\nwait 200\n");
    show("form-chosen");
    play("tap 1050 352\nwait 200\n");
    show("register");
    play("tap 954 248\nwait 200\n");
    // The controls are hidden by hand to bring up the connecting view, and the queue position is
    // likewise set directly, without a server that is full.
    GetPage<CLoginPage>()->HideAll();
    play("wait 1000\n");
    show("connecting");
    GetPage<CLoginPage>()->SetQueuePosition(1204);
    show("queue");
}

TEST_F(LoginTest, ChannelPictures)
{
    // Set before the login is reached, so that the channel page comes up with this type from the
    // start.
    settings().LastGameLandType = 3;
    ASSERT_TRUE(reachesLogin());
    play("wait 3000\n");
    show("channel");
    GetPage<CQuvLandPage>()->ControlsHideAll();
    show("channel-connecting");
    settings().LastGameLandType = 2;
    // Shows the controls again after they were hidden, now for the type set just before.
    GetPage<CQuvLandPage>()->ControlsShow();
    show("channel-services");
    // Each page is closed before the next one opens, so that a picture shows one page alone.
    GetPage<CQuvLandPage>()->Close();
    GetPage<CAccountBindingPage>()->Open();
    show("binding");
    GetPage<CAccountBindingPage>()->Close();
    GetPage<CBindNewAccountPage>()->Open();
    show("binding-new");
    GetPage<CBindNewAccountPage>()->Close();
    GetPage<CVisitorIDPage>()->Open();
    show("visitor");
}

}  // namespace
