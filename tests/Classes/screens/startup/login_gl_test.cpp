// The way from the title into the game, played on the screens that a player sees. Pictures of them are in
// build/login.
#include <gmock/gmock.h>

#include "Classes/data/client_defaults.h"
#include "Classes/net/records/login.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/common/promptpage.h"
#include "Classes/screens/startup/bindnewaccountpage.h"
#include "Classes/screens/startup/gameserverlistpage.h"
#include "Classes/screens/startup/loginpage.h"
#include "Classes/screens/startup/quvlandpage.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/login/account_store.h"
#include "Classes/session/login/login_info.h"
#include "Classes/session/login/return_roads.h"
#include "host/server/game_server.h"
#include "platform/channel_sdk.h"
#include "platform/files.h"
#include "platform/log.h"
#include "platform/tasks.h"
#include "tests/support/played_game.h"
#include "tests/support/source_path.h"

using testing::HasSubstr;
using testing::Not;
using versionupdate::GetServerListInfo;

namespace {

// Where to touch, from the left to the right and up.
constexpr const char* kAccount = "tap 960 460\nwait 100\n";
constexpr const char* kPassword = "tap 960 402\nwait 100\n";
constexpr const char* kLogIn = "tap 954 284\nwait 100\n";
constexpr const char* kRegisterLink = "tap 1052 350\nwait 100\n";
constexpr const char* kRegister = "tap 954 320\nwait 100\n";
constexpr const char* kChangeZone = "tap 1059 208\nwait 100\n";
constexpr const char* kGroupTab = "tap 290 298\nwait 100\n";
// Works only while the list of zones is open with the group chosen, so kGroupTab is played before
// it. It picks zone 3.
constexpr const char* kThirdZone = "tap 600 354\nwait 100\n";
constexpr const char* kChannelLogin = "tap 568 94\nwait 100\n";
constexpr const char* kCancel = "tap 954 202\nwait 100\n";

// A channel that lets everybody in.
class OpenChannel : public platform::UBVexilProxy {
public:
    // Registered for as long as the object lives. The tests make it before they wait for the login
    // screen, so the game finds a channel when it gets there.
    OpenChannel() { platform::setChannelSdk(this); }
    ~OpenChannel() override { platform::setChannelSdk(nullptr); }

    void setUserActionListener(platform::UBUserActionListener* listener) override { listener_ = listener; }
    void login() override
    {
        // Answers from the task queue, so login() has returned before the listener hears of it.
        // The object and its listener must still be there when the task runs.
        platform::post([this] {
            listener_->onLoginSuccess({"lamp store", "mei", "Mei", "paper-token", "now", "ok"});
        });
    }
    void logout() override { ++logouts; }

    int logouts = 0;

private:
    platform::UBUserActionListener* listener_ = nullptr;
};

// The game runs against a server of the test's own. The log is caught as well, so that tests can
// search it for secrets that mustn't be written there.
class LoginPagesTest : public PlayedGame {
protected:
    LoginPagesTest()
    {
        platform::files::makeFolders(sourcePath("build/login"));
        platform::setLogSink([this](std::string_view line) { log_ += line; });
        // Members are made before this body runs, so the server already has its port. The game
        // must be told of it before it first tries to log in.
        settings().LoginPort = server_.loginPort();
        runner_.setServer(&server_);
    }
    // The sink writes into log_ and has to go before that member does.
    ~LoginPagesTest() override { platform::setLogSink({}); }

    static PublicDefineConfig& settings() { return *PublicDefineConfig::getInstance(); }
    bool isReady()
    {
        // The login state alone isn't enough: the zones come later, and until then there is
        // nothing to choose from.
        return reaches(versionupdate::E_LOGIN) && playUntil([] { return !GetServerListInfo().empty(); });
    }
    void show(const std::string& picture)
    {
        play("wait 100\nshot " + (sourcePath("build/login/") + picture) + ".png\n");
    }
    bool isNoticeShown()
    {
        // Tells only that a notice is open, not which one. Tests that expect several pause for
        // three seconds in between, so that an earlier notice isn't taken for the next.
        play("wait 500\n");
        return IsPageOpen<CPromptPage>();
    }

    host::GameServer server_{kLoginKey};
    std::string log_;
};

TEST_F(LoginPagesTest, APersonRegistersPicksAZoneAndLogsIn)
{
    ASSERT_TRUE(isReady());
    play("wait 3000\n");
    show("form");
    // The form is still empty, so this must end in a notice.
    play(kLogIn);
    EXPECT_TRUE(isNoticeShown());

    play(kRegisterLink);
    show("register");
    // Text goes into the field touched last, and the back key ends the typing before the button is
    // pressed.
    play(kAccount + std::string("type mei\nwait 100\n") + kPassword +
         "type paper-lantern\nwait 100\nkey back\n");
    show("register-filled");
    play(kRegister);
    CLoginPage& page = *GetPage<CLoginPage>();
    EXPECT_TRUE(playUntil([&] { return page.IsVisible(); }));
    EXPECT_EQ(page.GetName(), "mei");

    play(kChangeZone);
    show("zones");
    play(kGroupTab);
    show("zones-group");
    play(kThirdZone);
    show("form-filled");
    EXPECT_EQ(page.GetCurZoneID(), 3);

    play(kLogIn);
    EXPECT_TRUE(playUntil([] { return bIsConnect; }));
    show("connecting");
    EXPECT_TRUE(page.IsConnecting());
    EXPECT_THAT(log_, Not(HasSubstr("paper-lantern")));

    // All screens are made anew, as after a start.
    SERVERUPKEEP();
    // The old pages are gone, so `page` may not be used from here on. The lambda asks for the page
    // each time and allows for null while there is none. Zone and password must therefore come
    // from what was stored.
    EXPECT_TRUE(playUntil([] { return GetPage<CLoginPage>() && GetPage<CLoginPage>()->IsVisible(); }));
    EXPECT_EQ(GetPage<CLoginPage>()->GetCurZoneID(), 3);
    EXPECT_EQ(GetPage<CLoginPage>()->GetPWD(), "paper-lantern");
}

TEST_F(LoginPagesTest, TheServerMaySendHimBackToTheZones)
{
    ASSERT_TRUE(isReady());
    CLoginPage& page = *GetPage<CLoginPage>();
    page.SetName("mei");
    page.SetPWD("paper-lantern");
    // setAnswer hands back the answer that stood there before. It is kept in `leadOn` to let the
    // login succeed later on.
    const auto leadOn = server_.setAnswer(
        host::Request::Login, 3,
        [](host::GameLink& link, const RecordReader&) { link.send(Cmd::tagLoginMsgDeviceLogin{}); });
    play(kLogIn);
    EXPECT_TRUE(playUntil(IsPageOpen<CGameServerListPage>));
    play(kGroupTab);
    play(kThirdZone);
    show("zone-after-login");
    // Choosing a zone leads back to the form without connecting; the player has to log in again
    // himself.
    EXPECT_TRUE(page.IsVisible() && !page.IsConnecting());
    EXPECT_EQ(page.GetCurZoneID(), 3);

    // Or it leads him on at once.
    server_.setAnswer(host::Request::Login, 3, [=](host::GameLink& link, const RecordReader& login) {
        // Both answers go out in one go, so the game must follow the second although the first
        // sends it to the zones.
        link.send(Cmd::tagLoginMsgDeviceLogin{});
        leadOn(link, login);
    });
    play(kLogIn);
    EXPECT_TRUE(playUntil([] { return bIsConnect; }));
}

TEST_F(LoginPagesTest, TheChannelsAccountLeadsIntoTheGame)
{
    OpenChannel channel;
    // Set before the start, because this value decides that the channel's page is shown and not
    // the form for accounts.
    settings().LastGameLandType = 3;
    ASSERT_TRUE(isReady());
    play("wait 3000\n");
    show("channel");
    // The button for the zones lies elsewhere on this page, so kChangeZone won't do.
    play("tap 704 167\nwait 100\n");
    play(kGroupTab);
    play(kThirdZone);
    CQuvLandPage& page = *GetPage<CQuvLandPage>();
    EXPECT_STREQ(page.GetCurZoneName(), "听雨巷");

    play(kChannelLogin);
    EXPECT_TRUE(playUntil([] { return bIsConnect; }));
    show("channel-connecting");
    EXPECT_TRUE(page.IsConnecting());
    EXPECT_THAT(log_, Not(HasSubstr("paper-token")));

    BackLogin();
    // Going back has to log out of the channel too, and just once, while the chosen zone is kept.
    EXPECT_EQ(channel.logouts, 1);
    EXPECT_TRUE(page.IsVisible() && !page.IsConnecting());
    EXPECT_EQ(page.GetCurZoneID(), 3);
}

// Who waits by account keeps his place in the queue; the channel can be asked again.
TEST_F(LoginPagesTest, OnlyTheChannelsLoginGivesUpOnASilentServer)
{
    const auto silence = [](host::GameLink&, const RecordReader&) {};
    // Accounts log in with request 3 and the channel with request 9. Both go unanswered here.
    server_.setAnswer(host::Request::Login, 3, silence);
    server_.setAnswer(host::Request::Login, 9, silence);
    OpenChannel channel;
    ASSERT_TRUE(isReady());

    CLoginPage& accounts = *GetPage<CLoginPage>();
    accounts.SetName("mei");
    accounts.SetPWD("paper-lantern");
    play(kLogIn);
    accounts.SetQueuePosition(1204);
    show("queue");
    // Almost 200 seconds of silence. The short wait after each stall gives the game frames in
    // which to notice the time that has passed.
    play("stall 99000\nwait 100\nstall 99000\nwait 100\n");
    EXPECT_TRUE(accounts.IsConnecting());

    settings().LastGameLandType = 3;
    ReturnLogin();
    play(kChannelLogin);
    LoginDialog& page = *GetPage<CQuvLandPage>();
    play("stall 60000\nwait 100\n");
    // News of the queue starts the wait afresh. After it, 99.1 seconds are still borne, though
    // about 159 have passed since the login, and at 100.2 seconds the page gives up.
    page.SetQueuePosition(1204);
    play("stall 99000\nwait 100\n");
    EXPECT_TRUE(page.IsConnecting());
    play("stall 1000\nwait 100\n");
    EXPECT_FALSE(page.IsConnecting());
    EXPECT_TRUE(isNoticeShown());
    EXPECT_FALSE(GameManager::GetInstance()->m_pClientConnect->isConnected());
}

TEST_F(LoginPagesTest, ThePlayerCancelsOrTriesAgain)
{
    ASSERT_TRUE(isReady());
    CLoginPage& page = *GetPage<CLoginPage>();
    page.SetName("mei");
    page.SetPWD("paper-lantern");

    constexpr int kInMaintenance = 12;
    const int zone = page.GetCurZoneID();
    // Set straight on the page, past the list of zones, and put back afterwards so that the later
    // attempts fail for their own reasons.
    page.SetCurZoneID(kInMaintenance);
    play(kLogIn);
    EXPECT_TRUE(playUntil([&] { return !page.IsConnecting(); }));
    EXPECT_TRUE(isNoticeShown());
    page.SetCurZoneID(zone);

    play("wait 3000\n");
    server_.setScenario({.isFull = 4027});
    play(kLogIn);
    EXPECT_TRUE(playUntil([&] { return !page.IsConnecting(); }));
    EXPECT_TRUE(isNoticeShown());

    // The game server doesn't answer.
    play("wait 3000\n");
    server_.setAnswer(host::Request::Login, 3,
                      [port = host::Listener().port()](host::GameLink& link, const RecordReader&) {
                          Cmd::tagLoginMsgGameServer nobody{};
                          Cmd::setText(nobody.address, "127.0.0.1");
                          nobody.port = port;
                          link.send(nobody);
                      });
    play(kLogIn);
    EXPECT_TRUE(playUntil([&] { return !page.IsConnecting(); }));
    EXPECT_TRUE(isNoticeShown());
    EXPECT_EQ(page.GetName(), "mei");

    // Neither does the login server.
    play("wait 3000\n");
    settings().LoginPort = host::Listener().port();
    play(kLogIn);
    EXPECT_TRUE(playUntil([&] { return !page.IsConnecting(); }));
    EXPECT_TRUE(isNoticeShown());

    // It hangs up instead of an answer.
    play("wait 3000\n");
    // The port has to be put right first, or the attempt would fail as the one before did and
    // never reach the new answer.
    settings().LoginPort = server_.loginPort();
    server_.setAnswer(host::Request::Login, 3, [](host::GameLink& link, const RecordReader&) { link.cut(); });
    play(kLogIn);
    EXPECT_TRUE(playUntil([&] { return !page.IsConnecting(); }));
    EXPECT_TRUE(isNoticeShown());

    server_.setAnswer(host::Request::Login, 3, [](host::GameLink&, const RecordReader&) {});
    // With a server that keeps silent the attempt is still under way when Cancel is touched. The
    // connection must be closed with it, and the player gets to the zones.
    play(kLogIn + std::string(kCancel));
    EXPECT_FALSE(page.IsVisible());
    EXPECT_TRUE(GetPage<CGameServerListPage>()->IsVisible());
    EXPECT_FALSE(GameManager::GetInstance()->m_pClientConnect->isConnected());
    play("tap 60 60\nwait 100\n");
    EXPECT_TRUE(page.IsVisible() && !page.IsConnecting());
}

TEST_F(LoginPagesTest, ZonesScrollAndMayBeNone)
{
    ASSERT_TRUE(isReady());
    CLoginPage& page = *GetPage<CLoginPage>();
    play(kChangeZone);
    play(kGroupTab);
    // Dragging upwards moves the list to its end, where the touch at a height of 130 meets zone 9.
    play("drag 600 200 600 400 200\nwait 2000\n");
    show("zones-end");
    play("tap 600 130\nwait 100\n");
    EXPECT_EQ(page.GetCurZoneID(), 9);

    // Request 10 gets no answer, so that nothing fills the lists again after they are cleared
    // below.
    server_.setAnswer(host::Request::Login, 10, [](host::GameLink&, const RecordReader&) {});
    GetServerListInfo().clear();
    versionupdate::GetRecommendServerListInfo().clear();
    play(kChangeZone);
    play(kGroupTab);
    // Touches the place where a zone would be. With no zones nothing may be chosen, and the list
    // stays open.
    play(kThirdZone);
    show("zones-none");
    EXPECT_TRUE(GetPage<CGameServerListPage>()->IsVisible());
}

TEST_F(LoginPagesTest, AGuestBindsAnAccount)
{
    ASSERT_TRUE(isReady());
    GetInterface()->ShowAccountNumberBindingPage();
    show("binding");
    play("tap 710 378\nwait 100\n");
    CBindNewAccountPage& page = *GetPage<CBindNewAccountPage>();
    EXPECT_TRUE(page.IsVisible());

    constexpr const char* kBind = "tap 568 192\nwait 100\n";
    // The name has 19 characters and the field keeps 15. The two passwords, "paper" and "pape",
    // differ, so the first attempt to bind must leave the page open.
    play(
        "tap 600 398\nwait 100\ntype twenty-letters-long\ntap 600 340\nwait 100\ntype paper\n"
        "tap 600 282\nwait 100\ntype pape\nkey back\nwait 100\n");
    show("binding-new");
    EXPECT_EQ(page.Get<ga::ui::EditBox>(2000).GetEditTextUTF8(), "twenty-letters-");
    play(kBind);
    EXPECT_TRUE(page.IsVisible());

    // Typing adds to what the field holds, so the "r" turns "pape" into "paper" and the two agree.
    play("tap 600 282\nwait 100\ntype r\nkey back\nwait 100\n");
    play(kBind);
    EXPECT_FALSE(page.IsVisible());
    // The page closes before the new account is known, which is why this is waited for.
    EXPECT_TRUE(playUntil([] { return GetAccount() == "twenty-letters-"; }));
}

}  // namespace
