// The fights between players, played from the screen.
#include <gmock/gmock.h>

#include "Classes/lua/lua_script.h"
#include "Classes/openers/interface.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "tests/support/played_track.h"

class COnLineTheArenaPage;

using testing::HasSubstr;
using testing::Not;

namespace {

struct PlayerFights : PlayedTrack {
    static bool runs(const std::string& lua) { return GetPublicScript()->ExecuteString(lua) == 0; }
};

TEST_F(PlayerFights, AnOverlordIsFoughtUntilTheTableComes)
{
    ASSERT_TRUE(playFile("overlord.track"));
    EXPECT_EQ(GetCurrentSceneID(), 1000);
    const host::Role& role = *realm().player();
    EXPECT_GT(host::numberOf(role, "TODAYSCORES"), 0);
    EXPECT_EQ(host::numberOf(role, "TODAYSCORES"), GetMainPlayer()->GetVarInt("TODAYSCORES"));
    EXPECT_THAT(log_, Not(HasSubstr("[LuaScriptModule]")));
}

// He need not strike himself: his rivals do, and the overlord strikes them all.
TEST_F(PlayerFights, AnOverlordAndHisRivalsHurtEachOther)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("server scene 1116\nuntil waitingenterscenepage.xml\ngone waitingenterscenepage.xml\nwait 20000");
    int fighters = 0;
    for (const CPlayer* fighter : GetCurrentScene()->Players()) {
        SCOPED_TRACE(fighter->GetName());
        ++fighters;
        EXPECT_GT(fighter->GetHP(), 0u);
        EXPECT_LT(fighter->GetHP(), fighter->GetMaxHP() * 9 / 10);
    }
    EXPECT_EQ(fighters, 4);
}

// Also after a result that is none.
TEST_F(PlayerFights, ABoutEndsWithItsRewards)
{
    ASSERT_TRUE(playFile("veteran.track"));
    ASSERT_TRUE(
        runs(R"lua(OpenOnlinePkOverPage([[{"winstate": 7, "hisocc": 2, "hislev": 52, "hisname": "顾长明",
        "hispower": 17160, "hisviplev": 3, "rewards": [{"origname": "dew", "number": 3}, {"number": 1},
        {"origname": "money", "number": 500}]}]]))lua"));
    play(
        "wait 200\nshot build/tracks/overlord/bout_comes.png\nwait 1200\nshot "
        "build/tracks/overlord/bout_falls.png");
    play(
        "wait 4000\nshot build/tracks/overlord/bout.png\npress onlinepkoverpage.xml 4002\nuntil "
        "thearenadirectpage.xml");
    ASSERT_TRUE(runs("OpenOnlinePkOverPage('no result')"));
    play("wait 1500\npress onlinepkoverpage.xml 4002\ngone onlinepkoverpage.xml");

    OpenPage<COnLineTheArenaPage>();
    play("wait 500\nshot build/tracks/overlord/arena.png\npress onlinethearenapage.xml 1001");
    play("gone onlinethearenapage.xml");
}

}  // namespace
