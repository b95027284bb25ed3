// Partners, mercenaries and stars, played from the screen.
#include <gmock/gmock.h>

#include "Classes/net/records/mercenaries.h"
#include "Classes/screens/interface.h"
#include "Classes/screens/social/mercenarypage1.h"
#include "Classes/screens/social/partnersystempage.h"
#include "Classes/session/game.h"
#include "Classes/session/role_state.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "tests/support/played_track.h"

using testing::HasSubstr;
using testing::Not;

namespace {

struct MercenaryTrack : PlayedTrack {};

TEST_F(MercenaryTrack, APartnerComesAlongFallsAndReturns)
{
    ASSERT_TRUE(playFile("mercenaries.track"));
    EXPECT_THAT(log_, Not(HasSubstr("[LuaScriptModule]")));
}

TEST_F(MercenaryTrack, HiresAreManagedAndStarsChallenged)
{
    ASSERT_TRUE(playFile("veteran.track"));
    GetPage<CMercenaryPage1>()->Open();
    play("until mercenarypage1.xml\nwait 500\nshot build/tracks/mercenaries/own.png");
    play("press mercenarypage1.xml 2010\nwait 300\nshot build/tracks/mercenaries/price.png");
    play("press mercenarypage1.xml 2017\nwait 300\nshot build/tracks/mercenaries/history.png");
    play("press mercenarypage1.xml 2017\nwait 300");
    play(
        "press mercenarypage1.xml 3001\nuntil mercenarypage2.xml\nwait 500\nshot "
        "build/tracks/mercenaries/hires.png");
    play(
        "press mercenarypage2.xml 5201\nuntil msgboxpage.xml\nwait 300\nshot "
        "build/tracks/mercenaries/hire.png");
    play("press msgboxpage.xml 1002\ngone msgboxpage.xml\nwait 300");
    play(
        "press mercenarypage2.xml 1003\nuntil mercenarypage1.xml\nwait 500\nshot "
        "build/tracks/mercenaries/hired.png");
    play(
        "press mercenarypage1.xml 3004\nuntil mercenarypage2.xml\nwait 500\nshot "
        "build/tracks/mercenaries/stars.png");
    play("press mercenarypage2.xml 2005\nwait 300\nshot build/tracks/mercenaries/rules.png");
    play("press mercenarypage2.xml 2007\nwait 500");
    play(
        "press mercenarypage2.xml 4009\nuntil waitingenterscenepage.xml\ngone "
        "waitingenterscenepage.xml\nwait 1500\nshot build/tracks/mercenaries/star.png");
    play("server call autofight\nwait 4000\nshot build/tracks/mercenaries/duel.png");
    play("until jingjichangrewardpage.xml 90\nwait 500\nshot build/tracks/mercenaries/beaten.png");
    play(
        "press jingjichangrewardpage.xml 3000\nuntil waitingenterscenepage.xml\ngone "
        "waitingenterscenepage.xml\nwait 500\nshot build/tracks/mercenaries/home.png");
    EXPECT_EQ(GetCurrentSceneID(), 1000);
    EXPECT_EQ(GetRoleState().m_eFightSceneState, FIGHTSCENESTATE_NONE);
    EXPECT_THAT(log_, Not(HasSubstr("[LuaScriptModule]")));
}

}  // namespace
