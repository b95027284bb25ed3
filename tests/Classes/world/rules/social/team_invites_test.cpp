/*
 * Checks whether a player may accept an invitation to a team, given as a text number to refuse
 * with or 0 to agree, and whether he may join a team for a scene. A scene in gonghuihuodong.csv is
 * judged by level, the others by the score in the scene before them. One player is changed
 * throughout, so the steps build on each other.
 */
#include "Classes/world/rules/social/team_invites.h"

#include <gtest/gtest.h>

#include "Classes/world/player/player.h"
#include "tests/support/test_world.h"

namespace {

TEST(TeamInvites, UnionActivitiesAskForALevelAndOtherScenesForAScore)
{
    TestWorld world(
        {{"data/gonghuihuodong.csv", table("ID,mapid,normal_level,hard_level,dream_level\n1,50,10,20,30")},
         {"data/customspassinformation.csv",
          table("ID,PRESCENEID,SCENEDIFFICULTY\n11,0,0\n12,11,0\n13,12,0\n14,11,1")},
         {"data/sceneconfig.xml", R"(<Scenes><Scene id="11" mapid="1"><Easy><Stages/></Easy></Scene>
                          <Scene id="12" mapid="2"><Easy><Stages/></Easy></Scene>
                          <Scene id="13" mapid="2"><Easy><Stages/></Easy></Scene>
                          <Scene id="14" mapid="2"><Hard><Stages/></Hard></Scene></Scenes>)"}});
    CPlayer& player = world.player();
    const auto refusal = [&](int scene, int level = 0) {
        return GetTeamInviteRefusal(player, scene, static_cast<ESCENELEVEL>(level));
    };
    player.SetLevel(20);
    EXPECT_EQ(refusal(50, 1), 0);
    EXPECT_EQ(refusal(50, 2), 30628);
    // The table has no level for difficulty 3, so nothing is refused. These union checks pass
    // before mainbar_hicon_0 is set, so they don't depend on it.
    EXPECT_EQ(refusal(50, 3), 0);

    player.SaveMapScore(1, 11, 0);
    EXPECT_EQ(refusal(11), 30623) << "teams aren't open to him";
    player.SaveVarInt("mainbar_hicon_0", 1);
    EXPECT_EQ(refusal(11), 0);
    EXPECT_EQ(refusal(99), 30623);
    EXPECT_EQ(refusal(12), 30623) << "a score of 0 doesn't open the next";
    // A score of 1 in scene 11 opens 12. Scene 13 stays shut because 12 has no score yet.
    player.SaveMapScore(1, 11, 1);
    EXPECT_EQ(refusal(12), 0);
    EXPECT_EQ(refusal(13), 30623);

    EXPECT_TRUE(MayJoinTeamFor(player, 14));
    // Scene 14 has SCENEDIFFICULTY 1 and 12 has 0, though both follow scene 11.
    EXPECT_FALSE(MayJoinTeamFor(player, 12)) << "no stage for teams";
    EXPECT_TRUE(MayJoinTeamFor(player, 50));
    // 9 is one below normal_level, the lowest of the three limits.
    player.SetLevel(9);
    EXPECT_FALSE(MayJoinTeamFor(player, 50));
}

}  // namespace
