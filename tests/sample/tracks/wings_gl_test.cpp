/*
 * Plays the tracks of the wings and of the horcrux to their end, then works the pages further by
 * hand. After each step the player's own data, the server's role or the requests sent are compared
 * with what the pages should have brought about. What a wing or a horcrux lacks leads to a
 * question or to the mall, and both ways are followed.
 */
#include <gmock/gmock.h>

#include "Classes/net/records/growth.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/shop/shoppingmallpage.h"
#include "Classes/screens/wings/showgoodspage.h"
#include "Classes/screens/wings/winginfo.h"
#include "Classes/screens/wings/wingmain.h"
#include "Classes/screens/wings/wingupdate.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/horcrux.h"
#include "tests/support/played_track.h"

namespace {

using WingTrack = PlayedTrack;

TEST_F(WingTrack, AWingIsOpenedAndWornAndAnAdvanceLights)
{
    ASSERT_TRUE(playFile("wings.track"));
    CPlayer& player = *GetMainPlayer();
    EXPECT_EQ(WingLevelOf(*player.GetAllWingInfo(), 2), 1);
    EXPECT_EQ(player.GetAllWingInfo()->curWingID, 2);
    EXPECT_TRUE(player.GetAllWingAdvance()->wingAdvance.contains(1));
    EXPECT_EQ(realm().player()->wornWing, 2);

    // He reads the help, and goes on with the wing that he was looking at.
    GetPage<CWingInfo>()->Open(3);
    play("press winginfo.xml 1008\npress bossdescpage.xml 1001\ngone bossdescpage.xml\nwait 300");
    EXPECT_EQ(GetPage<CWingInfo>()->GetWingID(), 3);

    // The next level of his own takes feathers: without them he is asked where to look for them.
    GetPage<CWingInfo>()->Open(2);
    play(
        "wait 300\npress winginfo.xml 40007\nuntil msgboxpage.xml\nwait 300\nshot "
        "build/tracks/wings/lacks.png");
    // The client notices the lack by itself and doesn't trouble the server with a request.
    EXPECT_TRUE(sent<Cmd::tagWingLevelUp>().empty());
    play(
        "press msgboxpage.xml 1003\ngone msgboxpage.xml\nserver give feather 5\nwait 1200\n"
        "press winginfo.xml 40007\nuntil showgoodspage.xml\nwait 300\nshot build/tracks/wings/raised.png\n"
        "tap 568 60\ngone showgoodspage.xml\nwait 300");
    // The level rises from 1 to 2, and the five feathers given above are used up.
    EXPECT_EQ(WingLevelOf(*player.GetAllWingInfo(), 2), 2);
    EXPECT_EQ(player.GetGoodsAmountInBags("feather"), 0);
    play("press winginfo.xml 50012\nwait 500\nshot build/tracks/wings/taken_off.png");
    // 0 means that no wing is worn; the wing itself remains his.
    EXPECT_EQ(player.GetAllWingInfo()->curWingID, 0);
}

TEST_F(WingTrack, AFullHorcruxBreaksThroughAndWakesAWing)
{
    ASSERT_TRUE(playFile("horcrux.track"));
    CPlayer& player = *GetMainPlayer();
    // The track has carried the horcrux through to this row. That meets the condition of wing 3,
    // and the material for it is gone from the bags.
    EXPECT_EQ(HorcruxRow(*player.GetWingInfo()).key(), 2000);
    EXPECT_EQ(GetWingBook().IsMeet(player, 3), WingBook::kMet);
    EXPECT_EQ(player.GetGoodsAmountInBags("hunqicailiao_leiting"), 0);

    GetPage<CWingMain>()->Open();
    play(
        "wait 1000\nshot build/tracks/horcrux/main.png\ntap 425 73\nwait 300\ntap 868 139\nwait 300\n"
        "shot build/tracks/horcrux/main_next.png\npress wingmain.xml 2009\nuntil winginfo.xml");
    EXPECT_FALSE(IsPageOpen<CWingMain>());

    // What it lacks is sold in the mall, where a guide points at it, however slow the server is.
    server().setScenario({.delayMs = 900});
    ClosePage<CWingInfo>();
    GetPage<CWingUpdate>()->Open();
    play(
        "wait 300\npress wingupdate.xml 3017\nwait 300\ntap 930 394\nuntil shoppingmallpage.xml\nwait 1500\n"
        "shot build/tracks/horcrux/mall.png");
    // The button is looked up by the name of the goods, so the check holds wherever the mall
    // places them.
    const RECTF buy = GetPage<CShoppingMallPage>()->GetButtonRectByOrgName("hunqicailiao_judu", 3);
    EXPECT_TRUE(GetTouchGuide().m_bGuideState);
    EXPECT_TRUE(GetTouchGuide().Contains(Centre(buy)));
}

}  // namespace
