// The way from the login server into the game and back, over real links.
#include <gmock/gmock.h>

#include "Classes/data/client_defaults.h"
#include "Classes/net/records/login.h"
#include "Classes/net/records/session.h"
#include "Classes/openers/interface.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/login/login_info.h"
#include "Classes/session/login/login_requests.h"
#include "Classes/session/login/reconnect.h"
#include "Classes/session/login/return_roads.h"
#include "ga/language/language.h"
#include "host/server/game_server.h"
#include "platform/log.h"
#include "tests/support/played_game.h"
#include "tests/support/source_path.h"

class CMsgBoxPage;

using namespace versionupdate;
using testing::HasSubstr;

namespace {

// The buttons of message boxes.
constexpr const char* kOkay = "wait 600\ntap 568 217\nwait 100";
// The tests tap here to agree to a reconnect, and use kOkay for boxes that only tell something.
constexpr const char* kYes = "wait 600\ntap 413 217\nwait 100";

class LoginRoadTest : public PlayedGame {
protected:
    // Points the client at the test's own server and plays until the zone list has come. A test
    // that wants to see the list requested must therefore clear it first.
    LoginRoadTest()
    {
        platform::setLogSink([this](std::string_view line) { log_ += line; });
        PublicDefineConfig::getInstance()->LoginPort = server_.loginPort();
        runner_.setServer(&server_);
        EXPECT_TRUE(playUntil([] { return !GetServerListInfo().empty(); }));
    }
    // The sink holds this object and writes to log_, so it is removed before the members go.
    ~LoginRoadTest() override { platform::setLogSink({}); }

    static GameManager& game() { return *GameManager::GetInstance(); }
    static bool isAsked()
    {
        // There may be no box page yet, so the pointer is checked before its visibility.
        const ga::ui::Dialog* box = GetPageDialog<CMsgBoxPage>();
        return box && box->IsVisible();
    }
    // Waits for a message of this name.
    bool hears(const char* message)
    {
        // Only what is logged after this call counts. Call it straight after the request: a
        // message that came during an earlier play is missed, and the wait ends with false.
        const size_t from = log_.size();
        return playUntil([&] { return log_.find(message, from) != log_.npos; });
    }
    // Not a mere query: it plays on until the connection stands, or returns false when playUntil
    // gives up.
    bool isInGame()
    {
        return playUntil([] { return bIsConnect; });
    }

    // As a player in a town.
    void enterGame()
    {
        // A failed ASSERT leaves only this helper, not the test that called it, so the game state
        // then stays unchanged.
        ASSERT_TRUE(FastLogin("mei", "paper-lantern", 1));
        ASSERT_TRUE(isInGame());
        game().SetGameState(E_MAINLOOP);
    }
    void breakLink()
    {
        server_.forPlayers([](host::GameLink& link) { link.cut(); });
        // Waits until the client itself has noticed the cut; before that bIsConnect is still true
        // and a check for a reconnect would succeed at once.
        EXPECT_TRUE(playUntil([] { return !bIsConnect; }));
    }
    // Plays a scene whose link broke.
    bool reconnectsUntil(const std::function<bool()>& condition)
    {
        // The check runs at every step of the wait, as a scene would run it; playUntil alone
        // doesn't call it.
        return playUntil([&] {
            CheckAndConnnectLogin();
            return condition();
        });
    }

    host::GameServer server_{kLoginKey};
    std::string log_;
};

TEST_F(LoginRoadTest, LeadsANewAccountIntoTheGame)
{
    ASSERT_TRUE(RegAccount("mei", "paper-lantern"));
    EXPECT_TRUE(hears("MSG_CL_PARAM_REG_ACC"));
    // A wrong password and an unknown name get the same answer, and neither opens a connection to
    // the game.
    for (const auto& [account, password] : {std::pair("mei", "tin-lantern"), {"mie", "paper-lantern"}}) {
        ASSERT_TRUE(FastLogin(account, password, 1));
        EXPECT_TRUE(hears("MSG_CL_PARAM_ACCOUNTLOGIN"));
        EXPECT_FALSE(bIsConnect);
    }

    ASSERT_TRUE(FastLogin("mei", "paper-lantern", 1));
    EXPECT_TRUE(isInGame());
    EXPECT_EQ(GetLogicServerInfo().account, "mei");
    EXPECT_EQ(CVersionUpdatePage::GetInstance()->GetState(), E_LOGIN);

    // An empty token would fail here as well, because every text contains the empty one.
    for (const char* secret : {"paper-lantern", "tin-lantern", GetLogicServerInfo().token.c_str()})
        EXPECT_THAT(log_, Not(HasSubstr(secret)));
}

TEST_F(LoginRoadTest, LetsThePlayerTryAgainWhateverIsWrong)
{
    server_.setScenario({.refuseLogin = 1});
    ASSERT_TRUE(LoginByTypeAndUUID(Cmd::kGoogleAccount, "mei@somewhere", 1));
    EXPECT_TRUE(hears("MSG_CL_PARAM_ACCOUNTLOGIN"));
    ASSERT_TRUE(TokenLogin("lamp store", "mei", "a token", "now", "signed"));
    EXPECT_TRUE(hears("MSG_cl_PARAM_AUTH_TOKEN"));
    EXPECT_FALSE(bIsConnect);

    // Each scenario replaces the one before, so the refused login from above no longer applies
    // here.
    server_.setScenario({.refuseToken = true});
    ASSERT_TRUE(TokenLogin("lamp store", "123", "a token", 1));
    EXPECT_TRUE(playUntil(isAsked));
    play(kOkay);
    EXPECT_FALSE(game().m_pClientConnect->isConnected());
    EXPECT_EQ(CVersionUpdatePage::GetInstance()->GetState(), E_LOGIN);

    server_.setScenario({.queue = 2});
    ASSERT_TRUE(DebugLogin("77", 1));
    EXPECT_TRUE(hears("MSG_CG_GAME_QUEUE"));
    EXPECT_FALSE(bIsConnect);
    // No second login is sent: the client waits its turn in the queue and then gets in by itself.
    EXPECT_TRUE(isInGame());
}

TEST_F(LoginRoadTest, AsksForMissingZonesUnlessSomebodyLogsIn)
{
    GetServerListInfo().clear();
    ASSERT_TRUE(FastLogin("mei", "paper-lantern", 1));
    ASSERT_TRUE(isInGame());
    // Long enough for a new request, as the next test shows, where a second one comes within 6000.
    // Here the login holds it back, so the list stays empty until ReturnLogin.
    play("stall 6000\nwait 100");
    EXPECT_TRUE(bIsConnect);
    EXPECT_TRUE(GetServerListInfo().empty());

    ReturnLogin();
    EXPECT_TRUE(playUntil([] { return !GetServerListInfo().empty(); }));
}

TEST_F(LoginRoadTest, AsksAgainForZonesThatDontCome)
{
    int reports = 0;
    // The first request is cut off and later ones get no answer at all, so the two kinds of
    // failure can be told apart by their waiting times.
    server_.setAnswer(host::Request::Login, 10, [&](host::GameLink& link, const RecordReader&) {
        if (++reports == 1)
            link.cut();
    });
    GetServerListInfo().clear();
    ASSERT_TRUE(playUntil([&] { return reports == 1; }));
    play("wait 6000");
    EXPECT_EQ(reports, 2);
    // A login that is turned down at once must not stop the asking for zones.
    EXPECT_FALSE(FastLogin("mei", "paper-lantern", 0));
    // After a cut the next request came within 6000. A silent server is given longer: still no
    // third request after another 17000, but one by 25000.
    play("wait 17000");
    EXPECT_EQ(reports, 2);
    play("wait 8000");
    EXPECT_EQ(reports, 3);
}

TEST_F(LoginRoadTest, IgnoresAnswersThatNobodyAskedFor)
{
    bool hasLied = false;
    // Sends a game server and a login message that the client did not request. Later requests get
    // their own bytes back, which is no proper answer either.
    const auto lie = [&](host::GameLink& link) {
        link.send(Cmd::tagLoginMsgGameServer{});
        link.send(RecordWriter(Cmd::tagLoginMsg(2)).addText("", 261));
        hasLied = true;
    };
    server_.setAnswer(host::Request::Login, 1, [&](host::GameLink& link, const RecordReader& request) {
        if (hasLied)
            link.send(request.bytes());
        else
            lie(link);
    });
    restart();
    // Set again after the restart, so that the new client finds this server.
    PublicDefineConfig::getInstance()->LoginPort = server_.loginPort();
    ASSERT_TRUE(hears("MSG_CL_PARAM_DEVICEIDLOGIN"));
    // The unrequested game server must not have moved the client on; it is still checking its
    // version and reaches the login page in the usual way.
    EXPECT_EQ(game().GetGameState(), E_VERSIONUPDATE);
    EXPECT_EQ(CVersionUpdatePage::GetInstance()->GetState(), E_VERSIONCHECK);
    play("until loginpage.xml");
}

TEST_F(LoginRoadTest, OutlivesMessagesThatInflateWithoutEnd)
{
    const auto zlib = [](const std::string& text) {
        return host::packZlib({reinterpret_cast<const uint8_t*>(text.data()), text.size()});
    };
    std::string roles = "[{}";
    // The shift binds before the comparison, so the text grows to at least 5242880 bytes, above
    // the limit of 4194304 named in the log.
    while (roles.size() < 5 << 20)
        roles += ",{}";
    roles += "]";
    // Sends the oversized list in three ways: packed inside the record, packed inside a record
    // that is compressed again, and plain inside a compressed record. The ping comes last, so
    // hearing it shows that the link outlived all three.
    server_.setAnswer(host::Request::Login, 10, [&](host::GameLink& link, const RecordReader&) {
        Cmd::tagRoleList list{};
        link.sendPacked(list, roles);
        const auto packed = zlib(roles);
        list.length = static_cast<int32_t>(packed.size());
        link.sendCompressed(RecordWriter(list).addBytes(packed).bytes());
        link.sendCompressed(RecordWriter(Cmd::tagRoleList{}).addBytes(roles).bytes());
        link.send(Cmd::tagPing{});
    });
    GetServerListInfo().clear();
    ASSERT_TRUE(hears("MSG_PING_SERVER"));
    EXPECT_THAT(log_, HasSubstr("more than 4194304 bytes dropped"));
    EXPECT_EQ(game().GetGameState(), E_VERSIONUPDATE);
    ASSERT_TRUE(FastLogin("mei", "paper-lantern", 1));
    EXPECT_TRUE(isInGame());
}

TEST_F(LoginRoadTest, EndsAtTheRolesOfTheAccount)
{
    // Without this text the client has no roles to show.
    folder_.write("morel/worldlanguagefiles/commonfiles/languagetext/language_190000_200000.txt",
                  "191090,x\n");
    ga::language::Init(false);
    const struct {
        // Text that can't be read as a list counts as having no roles, just like "[]", while a
        // single empty object is already a role to select.
        const char* roles;
        E_GAMESTATE state;
    } cases[] = {{"[]", E_CREATEROLE}, {"no roles", E_CREATEROLE}, {"[{}]", E_SELECTROLE}};
    for (const auto& [roles, state] : cases) {
        server_.setScenario({.roles = roles});
        ASSERT_TRUE(FastLogin("mei", "paper-lantern", 1));
        EXPECT_TRUE(playUntil([&] { return game().GetGameState() == state; })) << roles;
        EXPECT_EQ(game().m_unAccountID, host::kAccountId);
        // The next round logs in anew, so it has to start from the login again.
        ReturnLogin();
    }
}

TEST_F(LoginRoadTest, GoesBackToTheStartWhenTheServerSaysSo)
{
    RecordWriter maintenance{Cmd::tagGameMsg(250)};
    RecordWriter loggedInElsewhere{Cmd::tagLoginMsg(8)};
    RecordWriter oldScripts{Cmd::tagGameMsgEx(93)};
    const struct {
        // References, so the array copies no writer; add(1) fills oldScripts while the array is
        // being built.
        RecordWriter& message;
        bool isTold;
    } cases[] = {{maintenance, true}, {loggedInElsewhere, true}, {oldScripts.add(1), false}};
    for (const auto& [message, isTold] : cases) {
        enterGame();
        server_.forPlayers([&](host::GameLink& link) { link.send(message); });
        // With a box the game stays in the main loop until the player taps it away; without one it
        // goes back on its own.
        if (isTold) {
            EXPECT_TRUE(playUntil(isAsked));
            EXPECT_EQ(game().GetGameState(), E_MAINLOOP);
            play(kOkay);
        }
        EXPECT_TRUE(playUntil([] { return game().GetGameState() == E_VERSIONUPDATE; }));
        EXPECT_TRUE(reaches(E_LOGIN));
    }
}

TEST_F(LoginRoadTest, ReconnectsWithTheTokenOfTheLogin)
{
    enterGame();
    breakLink();
    EXPECT_TRUE(reconnectsUntil(isAsked));
    play(kYes);
    EXPECT_TRUE(isInGame());

    // Soon after that nobody is asked.
    breakLink();
    // The first break asked the player, but this one follows soon after the reconnect and is
    // mended silently.
    EXPECT_TRUE(reconnectsUntil([] { return bIsConnect; }));
    EXPECT_FALSE(isAsked());
    EXPECT_EQ(game().GetGameState(), E_MAINLOOP);

    server_.setScenario({.refuseToken = true});
    breakLink();
    // A refused token can't be used again, so the way leads back to the login and not to another
    // try.
    EXPECT_TRUE(reconnectsUntil([] { return game().GetGameState() == E_VERSIONUPDATE; }));
    EXPECT_TRUE(reaches(E_LOGIN));
}

TEST_F(LoginRoadTest, GivesUpOnASilentServerAfterThreeTries)
{
    // Set before entering, yet enterGame still succeeds: the first login doesn't depend on this
    // answer, only the reconnect does.
    server_.setAnswer(host::Request::Game, 248, [](host::GameLink&, const RecordReader&) {});
    enterGame();
    breakLink();
    for (int attempt = 0; attempt < 3; ++attempt) {
        EXPECT_TRUE(reconnectsUntil(isAsked));
        EXPECT_EQ(game().GetGameState(), E_MAINLOOP);
        play(kYes);
    }
    // The third failed try brings no further question but ends the game scene.
    EXPECT_TRUE(playUntil([] { return game().GetGameState() == E_VERSIONUPDATE; }));
}

}  // namespace
