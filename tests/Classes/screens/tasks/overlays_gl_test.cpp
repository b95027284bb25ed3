// The guides to what a task needs, and the effects that lie over the game.
#include "Classes/lua/lua_script.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/tasks/specialeffectpage.h"
#include "Classes/screens/tasks/specialguidepage.h"
#include "Classes/world/game.h"
#include "tests/support/played_track.h"

namespace {

class TaskOverlays : public PlayedTrack {
protected:
    void SetUp() override { ASSERT_TRUE(playFile("veteran.track")); }
    static void run(const std::string& lua) { EXPECT_EQ(GetPublicScript()->ExecuteString(lua), 0); }
};

// Guides form a stack: 10000 was pushed last and shows first, then 4, then 0 for none, which
// closes the page. Opening it with an empty stack shows nothing.
TEST_F(TaskOverlays, GuidesLieOnTopOfEachOther)
{
    CSpecialGuidePage& page = *GetPage<CSpecialGuidePage>();
    const std::string tap = "tap 568 464\nwait 400";
    page.Open();
    EXPECT_FALSE(page.IsVisible());
    run("PushBackSpecialGuideIndex(4) PushBackSpecialGuideIndex(10000)");
    play("wait 200\n" + tap);
    // The first tap only removes the picture in front of the guide, so the index stays. The next
    // one takes the guide away.
    EXPECT_EQ(page.GetSpecialGuideIndex(), 10000) << "behind its picture";
    play("wait 400\nshot build/tracks/overlays/guide.png\n" + tap);
    EXPECT_EQ(page.GetSpecialGuideIndex(), 4);
    play(tap);
    EXPECT_EQ(page.GetSpecialGuideIndex(), 0);
    play("wait 100");
    EXPECT_FALSE(page.IsVisible());
}

TEST_F(TaskOverlays, EffectsGoAfterTheirTimeOrAtATouch)
{
    const CSpecialEffectPage& page = *GetPage<CSpecialEffectPage>();
    // A glow for ever, and a spirit for a while.
    const std::string glow = "OpenSpecialEffectPage(4, 4294967295, 7007, 1, 1, 0, 0, 1, 1, 0, 0, true, true)";
    const std::string spirit =
        "OpenSpecialEffectPage(4, 600, 2101, 1.5, 1, 90, 0, 1, 1, 0, 0, true, true, 2147483648, "
        "'The road is open@Take your lamp')";
    run(glow + spirit);
    // After 800 ms the spirit's 600 are over, so it is the glow that keeps the page open until the
    // tap.
    play("wait 300\nshot build/tracks/overlays/effects.png\nwait 500");
    EXPECT_TRUE(page.IsVisible());
    play("tap 568 320\nwait 100");
    EXPECT_FALSE(page.IsVisible());

    // Now the spirit is alone and can't be touched away. It outlasts the tap at 100 ms and is gone
    // after 800.
    run(spirit + "SetSpecialEffectCanTouchClose(false)");
    play("tap 568 320\nwait 100");
    EXPECT_TRUE(page.IsVisible());
    play("wait 700");
    EXPECT_FALSE(page.IsVisible());
}

}  // namespace
