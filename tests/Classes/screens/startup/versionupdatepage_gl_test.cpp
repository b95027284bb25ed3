// The start-up against real servers, good and bad ones.
#include "Classes/data/client_defaults.h"
#include "Classes/net/records/login.h"
#include "Classes/screens/startup/versionupdatepage.h"
#include "Classes/session/login/login_info.h"
#include "Classes/session/login/return_roads.h"
#include "host/server/game_server.h"
#include "host/server/http_server.h"
#include "platform/loop.h"
#include "platform/shell.h"
#include "tests/support/played_game.h"
#include "tests/support/source_path.h"

using namespace versionupdate;

namespace {

// Keeps the address the game wants opened, so that a test can read it instead of a browser
// starting.
class Phone : public platform::Shell {
public:
    std::string call(int code, const std::string& text) override
    {
        // Other calls are ignored and get the same empty answer.
        if (code == 28)
            openedAddress = text;
        return {};
    }
    std::string openedAddress;
};

// Unlike the update tests, this one starts with no login server, so each test brings its own and
// tells the client its port.
class StartUpTest : public PlayedGame {
protected:
    StartUpTest() { platform::setShell(&phone_); }
    ~StartUpTest() override { platform::setShell(nullptr); }

    void logInAt(int port) { PublicDefineConfig::getInstance()->LoginPort = port; }
    // In the last frame, if it was drawn. Prompts float in the middle, in pure green.
    bool isPrompted()
    {
        // Looks at 200 by 120 pixels for one of exactly the prompt's colour, so blended edges
        // don't count. It draws nothing itself, so the caller must have had a frame drawn.
        const auto image = platform::gl::readPixels(468, 320, 200, 120);
        for (size_t i = 0; i < image.pixels.size(); i += 4)
            if (image.pixels[i] == 0 && image.pixels[i + 1] == 255 && image.pixels[i + 2] == 0)
                return true;
        return false;
    }
    // The same button serves to try again and to fetch a new version, depending on why the page
    // halted.
    void tapButton() { play("tap 568 40\nwait 100"); }

    Phone phone_;
};

// Goes through three kinds of server: none at all, one that takes the request but stays silent,
// and one that answers. The client must keep asking by itself until the last.
TEST_F(StartUpTest, AsksUntilALoginServerAnswers)
{
    // Prompts are found by their pixels, so every frame has to be drawn, not just those of
    // screenshots.
    runner_.drawOnlyForShots(false);
    // The listener lives only for this statement. It finds a free port and lets go of it, so
    // nobody listens there until the server below takes it.
    const uint16_t freePort = host::Listener().port();
    logInAt(freePort);
    EXPECT_TRUE(playUntil([&] { return isPrompted(); }));

    host::GameServer server(kLoginKey, freePort);
    server.setAnswer(host::Request::Login, 1, [](host::GameLink&, const RecordReader&) {});
    // The old prompt has to fade first, or the next wait could mistake it for a new one.
    EXPECT_TRUE(playUntil([&] { return !isPrompted(); }));
    EXPECT_TRUE(playUntil([&] { return server.requests().size() == 2 && isPrompted(); }));
    EXPECT_EQ(CVersionUpdatePage::GetInstance()->GetState(), E_VERSIONCHECK);

    server.setAnswer(host::Request::Login, 1, [](host::GameLink& link, const RecordReader& request) {
        link.send(request.as<Cmd::tagLoginMsgLoginCheck>());
    });
    EXPECT_TRUE(reaches(E_LOGIN));
    EXPECT_TRUE(playUntil([] { return !GetServerListInfo().empty(); }));
}

// A prompt's time must not be used up by a frame that was already long when it was added. The 5000
// ms before its first frame leave it visible, and the 2000 ms after that end it.
TEST_F(StartUpTest, ShowsAPromptAfterALongFrame)
{
    runner_.drawOnlyForShots(false);
    CVersionUpdatePage::GetInstance()->SetState(E_HALTED);
    CVersionUpdatePage::GetInstance()->AddPrompt("网络连接失败", 0xFF00FF00, 2000);
    runner_.stall(5000);
    runner_.frame(nullptr);
    EXPECT_TRUE(isPrompted());
    runner_.stall(2000);
    runner_.frame(nullptr);
    EXPECT_FALSE(isPrompted());
}

TEST_F(StartUpTest, DoesWhatTheLoginServerDecides)
{
    Cmd::tagLoginMsgLoginCheck answer{};
    Cmd::setText(answer.updateUrl, "http://localhost/files/");
    Cmd::setText(answer.packageUrl, "http://localhost/game.apk");
    host::GameServer server(kLoginKey);
    // The handler holds the answer by reference, so changing the verdict below changes the next
    // reply. The answer is declared before the server and therefore outlives it.
    server.setAnswer(host::Request::Login, 1,
                     [&](host::GameLink& link, const RecordReader&) { link.send(answer); });
    logInAt(server.loginPort());

    PublicDefineConfig& settings = *PublicDefineConfig::getInstance();
    // Set to 1 so that the change to 0 under the second verdict can be seen. The first verdict
    // must leave it alone.
    settings.ResourceUpdate = 1;
    answer.verdict = 2;  // a new version
    ASSERT_TRUE(reaches(E_HALTED));
    tapButton();
    EXPECT_EQ(phone_.openedAddress, "http://localhost/game.apk");
    EXPECT_EQ(settings.ResourceUpdate, 1);

    CVersionUpdatePage::GetInstance()->SetState(E_HALTED);
    answer.verdict = 1;  // a shop reviews this version
    // From the halted page the tap asks the login server again, which now replies with the other
    // verdict.
    tapButton();
    EXPECT_EQ(CVersionUpdatePage::GetInstance()->GetState(), E_VERSIONCHECK);
    EXPECT_TRUE(reaches(E_LOGIN));
    EXPECT_TRUE(IsSubmitVersion());
    EXPECT_EQ(settings.ResourceUpdate, 0);
}

// The state is the same before and after, so the visible page shows that the login was really left
// and entered again.
TEST_F(StartUpTest, ComesBackFromTheGame)
{
    const host::GameServer server(kLoginKey);
    logInAt(server.loginPort());
    ASSERT_TRUE(reaches(E_LOGIN));
    SERVERUPKEEP();
    EXPECT_FALSE(platform::app()->isScreenVisible("loginpage.xml"));
    EXPECT_TRUE(reaches(E_LOGIN));
    EXPECT_TRUE(platform::app()->isScreenVisible("loginpage.xml"));
}

// No login port is set here, so the client can only reach the server through the list.
TEST_F(StartUpTest, FindsLoginServersInADownloadedList)
{
    const host::GameServer server(kLoginKey);
    host::HttpServer web(folder_.path());
    web.setAnswer("list.xml", host::HttpAnswer::status(500, ""));
    PublicDefineConfig::getInstance()->loginServerListURL = web.url("list.xml");
    // A second request shows that the client asks again after an error, and the state that it
    // hasn't gone on without a list.
    EXPECT_TRUE(playUntil([&] { return web.requests().size() == 2; }));
    EXPECT_EQ(CVersionUpdatePage::GetInstance()->GetState(), E_LOGINSERVERS);

    const std::string port = std::to_string(server.loginPort());
    web.setAnswer("list.xml", host::HttpAnswer::status(200, "<Servers><Server address=\"localhost\" port=\"" +
                                                                port + "\"/></Servers>"));
    EXPECT_TRUE(reaches(E_LOGIN));
}

}  // namespace
