// The fights between players, played from the screen.

#include "Classes/lua/lua_script.h"
#include "Classes/net/records/actor.h"
#include "Classes/openers/interface.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "tests/support/played_track.h"

class COnLineTheArenaPage;

namespace {

// Compared with GetCamp to tell who is the overlord at the moment, as the role passes from one
// fighter to another.
constexpr int kCampOfOverlord = 3;

struct PlayerFights : PlayedTrack {
    // The script returns 0 on success, so any error makes this false.
    static bool runs(const std::string& lua) { return GetPublicScript()->ExecuteString(lua) == 0; }

    // Sends a blow in the main player's name that takes a million, far more than is needed. It
    // only sends a message and changes nothing on the client, so callers have to wait for the
    // outcome before they check it.
    static void fell(const CPlayer& victim)
    {
        Cmd::tagShapeLoseHP blow{};
        blow.type = blow.attackerType = kTypePlayer;
        blow.id = victim.GetID();
        blow.attackerId = GetMainPlayer()->GetID();
        blow.lost = 1'000'000;
        SendMsgToServer(blow);
    }
};

TEST_F(PlayerFights, AnOverlordIsFoughtUntilTheTableComes)
{
    ASSERT_TRUE(playFile("overlord.track"));
    EXPECT_EQ(GetCurrentSceneID(), 1000);
    const host::Role& role = *realm().player();
    // Without this, the comparison below would also hold if both sides were still at 0.
    EXPECT_GT(host::numberOf(role, "TODAYSCORES"), 0);
    EXPECT_EQ(host::numberOf(role, "TODAYSCORES"), GetMainPlayer()->GetVarInt("TODAYSCORES"));
}

// The player need not strike himself, and nobody strikes him while he keeps away.
TEST_F(PlayerFights, AnOverlordAndThoseNearHimHurtEachOther)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("server scene 1116\narrive");
    CPlayer& player = *GetMainPlayer();
    // The far edge of the scene keeps him away from the others during the wait.
    player.SetPosXY(GetCurrentScene()->GetMaxPosX(), -2.5f);
    play("wait 20000");
    EXPECT_EQ(player.GetHP(), player.GetMaxHP());
    // Alive, but below nine tenths of full health: with a maximum of 1000 that is 1 to 899. Slight
    // losses don't count, and neither do the fallen.
    const auto isHurt = [](const CPlayer* fighter) {
        return fighter->GetHP() > 0 && fighter->GetHP() < fighter->GetMaxHP() * 9 / 10;
    };
    int hurt = 0;
    for (const CPlayer* fighter : GetCurrentScene()->Players())
        hurt += isHurt(fighter);
    // The main player is among those looped over, but he was just found unhurt, so the three are
    // others.
    EXPECT_EQ(hurt, 3);

    const CPlayer* overlord = GetCurrentScene()->GetFirstPlayer(kCampOfOverlord);
    ASSERT_TRUE(overlord);
    // Puts him right beside the overlord, where he must be hurt without striking anyone.
    player.SetPosXY(overlord->GetPosX(), overlord->GetPosY());
    EXPECT_TRUE(playUntil([&] { return isHurt(&player); }));
}

TEST_F(PlayerFights, WhoFellsAnOverlordIsTheNextAndWinsWhenNobodyElseStands)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("server scene 1116\narrive\nwait 2000");
    const CPlayer& player = *GetMainPlayer();
    // Asks the server's role anew at each call, so it can be used before and after the later wins.
    const auto today = [&] { return host::numberOf(*realm().player(), "TODAYSCORES"); };
    fell(*GetCurrentScene()->GetFirstPlayer(kCampOfOverlord));
    play("until bawangcaculatepage.xml 10\ngone bawangcaculatepage.xml");
    // (150 + 20) / 2 = 85 for the overlord.
    EXPECT_EQ(today(), (150 + 20) / 2);
    // He must have become the overlord before the rest are felled, as the second table is to come
    // from his own victory.
    ASSERT_TRUE(playUntil([&] { return player.GetCamp() == kCampOfOverlord; }));
    play("wait 1000");
    // Only the main player is spared, so nobody else is left standing.
    for (const CPlayer* rival : GetCurrentScene()->Players()) {
        if (rival != &player)
            fell(*rival);
    }
    play("until bawangcaculatepage.xml 10");
    // The 85 from before and 3 * 60 / 2 = 90 for three rivals make 175.
    EXPECT_EQ(today(), (150 + 20) / 2 + 3 * (40 + 20) / 2);
}

// Also after a result that is none.
TEST_F(PlayerFights, ABoutEndsWithItsRewards)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // The second reward has a number but no name. The screen has to come up with it in the list.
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
    // This text isn't JSON at all, yet the screen must still open and close by the same button.
    ASSERT_TRUE(runs("OpenOnlinePkOverPage('no result')"));
    play("wait 1500\npress onlinepkoverpage.xml 4002\ngone onlinepkoverpage.xml");

    OpenPage<COnLineTheArenaPage>();
    play("wait 500\nshot build/tracks/overlord/arena.png\npress onlinethearenapage.xml 1001");
    play("gone onlinethearenapage.xml");
}

}  // namespace
