// The player's panel and bar, the ways out of a scene, and announcements.
#include <gmock/gmock.h>

#include "Classes/kit/buff_icons.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/hud/namebarpage.h"
#include "Classes/screens/hud/publicnotifypage.h"
#include "Classes/screens/hud/relivepage.h"
#include "Classes/screens/hud/simpleinfopage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "tests/support/played_track.h"

// A declaration is enough, because the type is only used to ask whether its page is open.
class CPhysicalBuying;

namespace {

using testing::HasSubstr;

class PanelsTest : public PlayedTrack {
protected:
    // Enters a scene and gives it 200 ms, so that its pages are there before a test looks at them.
    void enter(int scene) { play("server scene " + std::to_string(scene) + "\narrive\nwait 200"); }
};

TEST_F(PanelsTest, TheTrackEndsWithALifeBoughtBack)
{
    ASSERT_TRUE(playFile("hud_panels.track"));
    EXPECT_EQ(GetCurrentSceneID(), 1135);
    EXPECT_GT(GetMainPlayer()->GetHP(), 0u);
    EXPECT_FALSE(GetMainPlayer()->IsInCannotMove());
    EXPECT_EQ(GetMainPlayer()->GetGold(), 1214u);

    CRelivePage& page = *GetPage<CRelivePage>();
    page.Open();
    EXPECT_EQ(page.GetPrice(), 30u);

    // The price has a limit. One short of it isn't enough, and after 30 seconds he is sent home.
    play("server set lg_reliveNum 429496730\nserver set gold 49\nwait 100");
    page.Open();
    // Ten times the count set above is 4294967300, just 4 more than 2^32. A price that grows by
    // tens in 32 bits would wrap round to almost nothing, so the limit has to hold here.
    EXPECT_EQ(page.GetPrice(), 50u);
    // Until this check about 29.6 seconds pass, so the page is still there and the tap has bought
    // nothing with 49 gold. The two seconds after it exceed the limit of 30.
    play("wait 100\ntap 670 190\nstall 29000\nwait 500");
    EXPECT_TRUE(page.IsVisible());
    EXPECT_EQ(GetMainPlayer()->GetGold(), 49u);
    EXPECT_EQ(GetRoleState().m_leftSceneAt, 0);
    play("wait 2000\nuntil simpleinfopage.xml");
    EXPECT_EQ(GetCurrentSceneID(), 1000);
    EXPECT_NE(GetRoleState().m_leftSceneAt, 0);
}

TEST_F(PanelsTest, TheTownFollowsTheServer)
{
    ASSERT_TRUE(playFile("veteran.track"));
    CSimpleInfoPage& panel = *GetPage<CSimpleInfoPage>();
    play("server set gold 77\nserver set money 88\nserver set VIT_POINT 5\nwait 200");
    EXPECT_EQ(panel.GetFigures().gold, "77");
    EXPECT_EQ(panel.GetFigures().money, "88");
    ASSERT_THAT(panel.GetFigures().stamina, testing::StartsWith("5/"));

    // The text is "5/" and the maximum, so dropping two characters leaves the maximum. With full
    // stamina, the button must not open the page that sells it.
    play("server set VIT_POINT " + panel.GetFigures().stamina.substr(2) +
         "\nwait 100\npress simpleinfopage.xml 2004\nwait 100");
    EXPECT_FALSE(IsPageOpen<CPhysicalBuying>());

    // The control shows only while the finger is down, and a cancelled touch hides it as a lifted
    // one does.
    for (const char* end : {"up\nwait 100", "cancel\nwait 100"}) {
        play("down 48 600\nwait 100");
        EXPECT_TRUE(panel.GetControl(7002)->IsVisible());
        play(end);
        EXPECT_FALSE(panel.GetControl(7002)->IsVisible());
    }

    // The strip is crossed in ten seconds.
    const float width = GetPage<CPublicNotifyPage>()->GetControl(1000)->GetRect().Width();
    // A reference to the page's own list, so each check below sees its state at that moment.
    const auto& notices = GetPage<CPublicNotifyPage>()->GetNotices();
    play("server announce one\nserver announce two\nwait 1000");
    ASSERT_EQ(notices.size(), 2u);
    // After one of the ten seconds the first notice has moved by a tenth of the width. The second
    // waits at the right edge until there is room.
    EXPECT_NEAR(notices[0].x, 0.9f * width, 8);
    EXPECT_EQ(notices[1].x, width);
    play("wait 4000");
    // Five seconds in, the second follows with a gap of about 100 behind the end of the first.
    EXPECT_NEAR(notices[1].x - notices[0].x - notices[0].width, 100, 4);
    play("wait 12000");
    EXPECT_TRUE(notices.empty());
}

TEST_F(PanelsTest, AHitLeavesATrailAndTheExitPausesTheStage)
{
    ASSERT_TRUE(playFile("veteran.track"));
    enter(1135);
    CPlayer& player = *GetMainPlayer();
    const BarTrail& trail = GetPage<CNameBarPage>()->GetHealthTrail();
    // A sudden loss starts the trail behind the bar, and rising back to full health ends it.
    player.SetHP(player.GetMaxHP() / 20);
    play("wait 60\nshot build/tracks/hud_panels/hit.png");
    EXPECT_TRUE(trail.IsRunning());
    play("wait 400");
    player.SetHP(player.GetMaxHP());
    play("wait 60");
    EXPECT_FALSE(trail.IsRunning());

    enter(1001);
    // Asking to leave pauses the scene and holds the player until the question is answered.
    play("press namebarpage.xml 2000\nuntil msgboxpage.xml");
    EXPECT_TRUE(GetCurrentScene()->IsSleep());
    EXPECT_TRUE(player.IsInCannotMove());
    // 123900 ms are reported as 123 seconds: the rest is cut off, not rounded.
    GetCurrentScene()->SetSceneTime(true, 123900);
    log_.clear();
    play("press msgboxpage.xml 1003\nwait 200");
    EXPECT_FALSE(GetCurrentScene()->IsSleep());
    EXPECT_FALSE(player.IsInCannotMove());
    EXPECT_THAT(log_, HasSubstr("[byCmd:1 ,byParam:247 ,lastTime:123]"));
}

TEST(BuffTime, CountsMinutesAndThenSeconds)
{
    // One millisecond below a minute switches to seconds without a unit, and 59.999 is shown as
    // 59.
    EXPECT_EQ(BuffTimeText(60000), "1m");
    EXPECT_EQ(BuffTimeText(59999), "59");
}

}  // namespace
