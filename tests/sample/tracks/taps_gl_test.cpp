#include "Classes/openers/interface.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "tests/support/played_track.h"

namespace {

void expectFight()
{
    EXPECT_EQ(GetCurrentSceneID(), 1001);
    EXPECT_FALSE(GetCurrentScene()->IsSleep());
    EXPECT_FALSE(GetMainPlayer()->IsInCannotMove());
}

TEST_F(PlayedTrack, TapsReachWhatTheyAreMeantFor)
{
    ASSERT_TRUE(playFile("taps.track"));
    expectFight();

    // The request to leave is lost with the link.
    play(
        "press namebarpage.xml 2000\nuntil msgboxpage.xml\nwait 300\nserver cut\nwait 500\n"
        "press msgboxpage.xml 1002\nwait 500\npress msgboxpage.xml 1002\nwait 1500");
    expectFight();
}

}  // namespace
