/*
 * Plays a track through the game and then looks at both ends: the requests that the server
 * received and the state that the game keeps. The first case follows a login until the connection
 * is cut. The second one binds accounts and logs in again after each try. Both begin with
 * login.track, and stop at once if it doesn't play through.
 */
#include "Classes/net/client_connect.h"
#include "Classes/net/records/login.h"
#include "Classes/openers/interface.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/login/account_store.h"
#include "Classes/world/game.h"
#include "tests/support/played_track.h"

namespace {

TEST_F(PlayedTrack, LoginEndsAcceptedByTheGameServer)
{
    ASSERT_TRUE(playFile("login.track"));
    EXPECT_TRUE(bIsConnect);
    EXPECT_THAT(server().requests(), testing::Contains(testing::Truly([](const auto& request) {
                    const auto login = RecordReader(request).as<Cmd::tagLoginMsgAccountLogin>();
                    return login.byParam == 3 && Cmd::text(login.account) == "mei";
                })));

    // The server's calendar began at noon, and has kept pace with the game's clock.
    play("wait 120000");
    SendSynServerTime();
    play("wait 100");
    // Two minutes (120000 ms) after noon is 12:02. The seconds are left open, since the login and
    // the short waits take time too.
    EXPECT_THAT(GameManager::GetInstance()->GetServiceTimeString(), testing::StartsWith("12:02:"));

    play("server cut\nwait 100");
    EXPECT_FALSE(bIsConnect);
}

TEST_F(PlayedTrack, LoginFollowsTheBindingOfAnAccount)
{
    ASSERT_TRUE(playFile("login.track"));
    GetInterface()->ShowAccountNumberBindingPage();
    play("press accountbindingpage.xml 1001\nuntil gameserverlistpage.xml\nwait 300\ntap 60 60");
    play("press loginpage.xml 8000\ngone loginpage.xml\nwait 1000");
    EXPECT_TRUE(bIsConnect);

    // The first one is his own, and refused.
    for (const std::string account : {"mei", "lan"}) {
        GetInterface()->ShowAccountNumberBindingPage();
        play("press accountbindingpage.xml 3000\npress bindnewaccountpage.xml 2000\ntype " + account + R"(
            press bindnewaccountpage.xml 2001
            type paper-kite
            press bindnewaccountpage.xml 2002
            type paper-kite
            key back
            press bindnewaccountpage.xml 3000
            until loginpage.xml
            wait 300
            shot build/tracks/login/bound_)" +
             account + R"(.png
            press loginpage.xml 8000
            gone loginpage.xml
            wait 1000)");
        EXPECT_TRUE(bIsConnect);
        // A refused binding leaves the account as it was, so "mei" holds in the first round
        // without any change, and only "lan" replaces it.
        EXPECT_EQ(GetAccount(), account);
    }
}

}  // namespace
