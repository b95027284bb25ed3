// The hubs of all modes, and the bosses, played from the screen.

#include "Classes/lua/lua_script.h"
#include "Classes/net/records/modes.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/modes/bosses/summonbosspage.h"
#include "Classes/screens/modes/bosses/worldbosspage.h"
#include "Classes/screens/modes/fightstagepage.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "host/server/game_link.h"
#include "tests/support/played_track.h"

namespace {

struct Bosses : PlayedTrack {
    static bool runs(const std::string& lua) { return GetPublicScript()->ExecuteString(lua) == 0; }
};

TEST_F(Bosses, AreSummonedForGoodsAndBeaten)
{
    ASSERT_TRUE(playFile("bosses.track"));
    EXPECT_EQ(GetCurrentSceneID(), 1000);
    host::Role& role = *realm().player();
    EXPECT_EQ(host::numberOf(role, "BOSS_FIGHT_CALL_NUM_1"), 1);
    EXPECT_EQ(host::numberOf(role, "BOSS_FIGHT_CALL_REWARDS_NUM"), 1);
    EXPECT_EQ(host::countInBag(role, "xingshi1"), 2) << "on a Wednesday everything twice";
    EXPECT_LT(host::countInBag(role, "molongjiejing"), 10);
    EXPECT_EQ(GetMainPlayer()->GetGoodsAmountInBags("molongjiejing"),
              host::countInBag(role, "molongjiejing"));
}

TEST_F(Bosses, OfTheWorldAreFoughtByAll)
{
    ASSERT_TRUE(playFile("world_boss.track"));
    EXPECT_EQ(GetCurrentSceneID(), 1111);
    // The others hurt him, not who only looks on.
    EXPECT_LT((*GetCurrentScene()->Monsters().begin())->GetHP(),
              (*GetCurrentScene()->Monsters().begin())->GetMaxHP());

    // A thumb on the list of their hurts steers, too.
    const float x = GetMainPlayer()->GetPosX();
    play("down 100 340\nmove 180 340\nwait 300\nup");
    EXPECT_GT(GetMainPlayer()->GetPosX(), x);

    // Somebody has beaten him: he falls here too, and who has read it is home again.
    CMonster* boss = *GetCurrentScene()->Monsters().begin();
    boss->SetID(888);
    play(
        "key 13 down\ntype OpenWorldMsgBox('He has fallen.', true)\nkey 13 down\nkey 13 down\nuntil "
        "msgboxpage.xml");
    EXPECT_EQ(boss->GetHP(), 0);
    play("wait 500\nshot build/tracks/bosses/fallen.png\npress msgboxpage.xml 1001\narrive");
    EXPECT_EQ(GetCurrentSceneID(), 1000);
}

TEST_F(Bosses, GiveTheirCardsThoughTheLinkDies)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play(
        "server scene 1121\narrive\nwait 500\nserver call autofight\n"
        "until copyactivitytallypage.xml 120\nwait 500");
    const auto offerCards =
        server().setFunction("bosschoujiang", [](host::GameLink& link, const std::string&) {
            link.cut();
            return "";
        });
    play("press copyactivitytallypage.xml 2002\nuntil msgboxpage.xml");
    server().setFunction("bosschoujiang", offerCards);
    // For ten seconds after a link came back, a new one replaces it without a question.
    play("press msgboxpage.xml 1002\nuntil scorepage.xml\nwait 12000");

    server().setAnswer(host::Request::Game, 77,
                       [](host::GameLink& link, const RecordReader&) { link.cut(); });
    play("press scorepage.xml 10001\nuntil msgboxpage.xml");
    bool isCarriedAgain = false;
    server().setAnswer(host::Request::Game, 77,
                       [&](host::GameLink&, const RecordReader&) { isCarriedAgain = true; });
    play("press msgboxpage.xml 1002\nwait 2000");
    EXPECT_TRUE(isCarriedAgain);
}

// What the server says of those that can be summoned, and what scripts ask for.
TEST_F(Bosses, OpenOnlyWhenAllIsKnown)
{
    ASSERT_TRUE(playFile("veteran.track"));
    const auto opens = [](const std::string& list) {
        EXPECT_TRUE(runs("OpenSummonBossPage('" + list + "')"));
        return IsPageOpen<CSummonBossPage>();
    };
    const std::string old = R"({"bossindex":1,"isopen":1,"haveboss":1,"bosslev":11})";
    EXPECT_FALSE(opens("no list"));
    EXPECT_FALSE(opens("[" + old + "]"));
    EXPECT_FALSE(opens("[" + old + R"(,{"bossindex":2,"isopen":1,"haveboss":1,"bosslev":10}])"));
    EXPECT_FALSE(opens("[" + old + R"(,{"bossindex":2,"isopen":1,"bosslev":11}])"));
    EXPECT_TRUE(opens("[" + old + R"(,{"bossindex":-7,"isopen":1e99,"haveboss":0,"bosslev":2000000000}])"));
    play("wait 100");

    // Only one that is ready leads into its scene.
    server().forPlayers([](host::GameLink& link) {
        Cmd::tagGetBossFightCall answer;
        answer.state = Cmd::tagGetBossFightCall::kReady;
        link.send(answer);
        answer.sceneId = 0xFFFFFFFF;
        link.send(answer);
    });
    play("wait 500");
    EXPECT_EQ(GetCurrentSceneID(), 1000);

    // Tries that were bought count, and more than all can't be used up.
    const auto cavesLeft = [] { return ListGameModes(*GetMainPlayer(), 0).at(2).playsLeft; };
    EXPECT_EQ(cavesLeft(), 2);
    play("server set ENTER_ZZD 3\nserver set BUY_ZZD 2\nwait 100");
    EXPECT_EQ(cavesLeft(), 1);
    play("server set ENTER_ZZD 9\nwait 100");
    EXPECT_EQ(cavesLeft(), 0);

    // He is in a union, which one of the others asks for.
    EXPECT_TRUE(ListGameModes(*GetMainPlayer(), 1).at(2).isOpen);

    // A card beyond the edge comes into view; one that isn't there has no place.
    EXPECT_TRUE(runs(R"(local place = OpenNewHuoDongPage(0, 9)
                        assert(place.right > place.left and place.right <= 1136 and place.left > 568)
                        assert(OpenNewHuoDongPage(0, 99).right == 0 and OpenNewHuoDongPage(0).right == 0)
                        AddBossHurtList(-9, 1, 1, 'x', 1, 1, 1))"));
}

}  // namespace
