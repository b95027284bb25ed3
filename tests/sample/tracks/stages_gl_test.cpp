/*
 * Plays a recorded run through the stages and checks that the client and the server agree on what
 * it earned. It then taps again a stage that was refused for lack of stamina, and asks the map
 * page which stages it shows as newly unlocked.
 */
#include "Classes/openers/interface.h"
#include "Classes/screens/stages/map/customsselectpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "tests/support/played_track.h"

namespace {

TEST_F(PlayedTrack, StagesLeadFromOneToTheNext)
{
    ASSERT_TRUE(playFile("stages.track"));
    const CPlayer& player = *GetMainPlayer();
    EXPECT_GT(player.GetMapScrore(1, 1005), 0);
    EXPECT_EQ(player.GetMapScrore(1, 1006), 0) << "open";
    EXPECT_EQ(player.GetVarInt("VIT_POINT"), 115);
    constexpr int kPacked = 1;
    EXPECT_EQ(player.GetGoodsAmountInBags("water_stone"), kPacked + 1) << "promised for the first win";
    // The score must have reached the server too, not just the player on this side.
    EXPECT_EQ(realm().player()->scores.at(1005), player.GetMapScrore(1, 1005));

    // Who was refused a stage taps it again.
    play(
        "server set VIT_POINT 0\nwait 300\npress customsselectpage.xml 2005\nuntil sceneselectpage.xml\n"
        "press sceneselectpage.xml 3001\nuntil msgboxpage.xml\npress msgboxpage.xml 1003\ngone "
        "msgboxpage.xml\n"
        "press customsselectpage.xml 2005\nuntil sceneselectpage.xml");

    // Only the last stages of a chapter are seen to open.
    CCustomsSelectPage& map = *GetPage<CCustomsSelectPage>();
    EXPECT_TRUE(map.UnbindLockData(3, 3012, 0));
    // A score of 2 rules out even stage 3012, which was accepted just above with 0.
    for (const auto& [chapter, stage, score] :
         {std::tuple(3, 3015, 0), {3, 3010, 0}, {10, 10011, 0}, {3, 3012, 2}})
        EXPECT_FALSE(map.UnbindLockData(chapter, stage, score)) << stage;
}

}  // namespace
