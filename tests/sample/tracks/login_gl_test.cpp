#include "Classes/net/client_connect.h"
#include "Classes/net/records/login.h"
#include "Classes/session/game_manager.h"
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
    EXPECT_THAT(GameManager::GetInstance()->GetServiceTimeString(), testing::StartsWith("12:02:"));

    play("server cut\nwait 100");
    EXPECT_FALSE(bIsConnect);
}

}  // namespace
