/*
 * Plays a recorded track into the town, then sends more commands to the same running client and
 * compares what the client holds with what the server was told to set. The last part cuts the link
 * in the middle of a walk and reconnects through the message box.
 */
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "tests/support/played_track.h"

namespace {

TEST_F(PlayedTrack, TownLeadsToTheFerryAndBack)
{
    ASSERT_TRUE(playFile("town.track"));
    EXPECT_EQ(GetCurrentSceneID(), 1000);
    EXPECT_EQ(realm().visit.objectId, 3) << "scenes entered";
    EXPECT_EQ(GetMainPlayer()->GetVarInt("lastregion"), 1000)
        << "by way of the scene's script and the server";
    EXPECT_EQ(GetCurrentScene()->GetAllPlayerID().size(), 4u);
    EXPECT_TRUE(GetCurrentScene()->FindNpcByOriname("market_boatman"));

    play(
        "server set gold 7\nserver give exp 300000\nserver give plum_wine 3\nserver set VIT_POINT 9\nwait "
        "300");
    EXPECT_EQ(GetMainPlayer()->GetGold(), 7u);
    EXPECT_EQ(GetMainPlayer()->GetLevel(), 28);
    EXPECT_EQ(GetMainPlayer()->GetGoodsAmountInBags("plum_wine"), 3);
    EXPECT_EQ(GetMainPlayer()->GetVarInt("VIT_POINT"), 9);

    // The link breaks on the way: she goes on from where she was. So soon after the last time she wouldn't be
    // asked.
    play("wait 10000");
    play("down 156 156\nmove 220 156\nwait 1000\nserver cut\nup\nuntil msgboxpage.xml");
    // Read once the box is up and the walk is over, so the equality below compares the place
    // before reconnecting with the place after it.
    const float x = GetMainPlayer()->GetPosX();
    EXPECT_GT(x, 8);
    play("press msgboxpage.xml 1002\nwait 1000");
    EXPECT_TRUE(IsConnected());
    EXPECT_EQ(GetMainPlayer()->GetPosX(), x);
}

}  // namespace
