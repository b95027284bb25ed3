#include "Classes/openers/interface.h"
#include "Classes/screens/bag/packagepage.h"
#include "Classes/screens/hud/npctalkboxpage.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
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

    // The request to leave is lost with the link, and goes out with the next one.
    play(
        "press namebarpage.xml 2000\nuntil msgboxpage.xml\nwait 300\nserver cut\nwait 500\n"
        "press msgboxpage.xml 1002\nwait 500\npress msgboxpage.xml 1002\narrive");
    EXPECT_EQ(GetCurrentSceneID(), 1000);
}

// The first one wears the sword, which closes the page above the bag. There its button would put all in
// order.
TEST_F(PlayedTrack, TheSecondOfTwoQuickTapsReachesNoPageBelow)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("press mainbarpage.xml 7008\nuntil packagepage.xml\nwait 300");
    const RECTF cell = GetPage<CPackagePage>()->GetGoodsRectByOrgName("iron_sword");
    const std::string first = GetMainPlayer()->GetGoodsByPosInBags(0)->GetOrigName();
    play("tap " + std::to_string(cell.left + 40) + " " + std::to_string(cell.top + 40) +
         "\nuntil equipgooddescpage.xml\nwait 300\ntap 973 64\ntap 973 64\ngone equipgooddescpage.xml\n"
         "wait 500\nshot build/tracks/taps/worn.png");
    EXPECT_EQ(GetMainPlayer()->GetGoodsByPosInBags(0)->GetOrigName(), first);
    play("tap 973 64\nwait 500");
    EXPECT_NE(GetMainPlayer()->GetGoodsByPosInBags(0)->GetOrigName(), first);
}

TEST_F(PlayedTrack, APopUpKeepsTapsFromWhatItDims)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play(
        "server call touch_activity 4\nwait 200\nserver call touch_activity 38\nuntil "
        "monthcardpage.xml\nwait 200");
    const float x = GetMainPlayer()->GetPosX();
    play("down 157 160\nwait 100\nmove 240 160\nwait 500\nup\nwait 100");
    EXPECT_EQ(GetMainPlayer()->GetPosX(), x);
    play("tap 965 290\nwait 1500");  // the storyteller
    EXPECT_FALSE(IsPageOpen<NpcTalkBoxPage>());
    EXPECT_EQ(GetMainPlayer()->GetPosX(), x);
}

}  // namespace
