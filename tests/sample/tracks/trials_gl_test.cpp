// Trials, played from the screen.

#include <algorithm>

#include "Classes/lua/lua_script.h"
#include "Classes/net/records/fight.h"
#include "Classes/net/records/sweeps.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/stages/map/scenesweeprewardpage.h"
#include "Classes/screens/stages/results/exercisefailpage.h"
#include "Classes/screens/stages/results/exercisescorepage.h"
#include "Classes/screens/stages/results/fightrankpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "host/server/game_link.h"
#include "tests/support/played_track.h"

namespace {

// Ends a trial at the server's word, without a fight: each connected player gets the head of the
// record followed by the result as JSON text. A test can thus show the client any result, also one
// that a real fight wouldn't bring.
struct Trials : PlayedTrack {
    void end(uint32_t kind, const std::string& result)
    {
        server().forPlayers([&](host::GameLink& link) {
            Cmd::tagSceneCalculateEx end{};
            end.kind = kind;
            link.send(RecordWriter(end).addBytes(result));
        });
    }
};

TEST_F(Trials, CostAPlayAndPayWhatTheyShow)
{
    ASSERT_TRUE(playFile("trials.track"));
    EXPECT_EQ(GetCurrentSceneID(), 1000);
    const host::Role& role = *realm().player();
    EXPECT_EQ(host::numberOf(role, "DW_MUTONG_TODAY_NUM"), 1);
    // Comes to 55: ten sweeps at 6 each and one play at 6. The same ten sweeps raise the
    // achievement below from 37 to 47.
    EXPECT_EQ(host::numberOf(role, "VIT_POINT"), 121 - 10 * 6 - 6);
    EXPECT_EQ(role.purse.money, GetMainPlayer()->GetMoney());
    EXPECT_EQ(role.achievements.at(202).progress, 37 + 10) << "sweeps count as wins";
}

// The link dies as the trial is won.
struct BrokenTrial : Trials {
    // Goes into the trial and taps its target away, since the fight stands still while the target
    // is being read. The tests begin with the fight running.
    void SetUp() override
    {
        ASSERT_TRUE(playFile("veteran.track"));
        play(
            "server scene 973\narrive\nuntil movingtargetpage1.xml\nwait 1200\ntap 568 100\n"
            "gone movingtargetpage1.xml\nwait 500");
    }

    void expectResultOnNextLink()
    {
        // The button reconnects, and the result must then come over the new link without another
        // fight. The amounts are checked on the server first and then on the client, so a payment
        // that only one of them knows of is noticed.
        play("press msgboxpage.xml 1002\nuntil exercisescorepage.xml");
        const host::Role& role = *realm().player();
        EXPECT_EQ(host::numberOf(role, "DW_MUTONG_TODAY_NUM"), 1);
        EXPECT_EQ(role.purse.money, money_ + 500);
        EXPECT_EQ(host::countInBag(*realm().player(), "dew"), dew_ + 1) << "as its entrance shows";
        EXPECT_EQ(GetMainPlayer()->GetMoney(), role.purse.money);
        EXPECT_EQ(GetMainPlayer()->GetVarInt("DW_MUTONG_TODAY_NUM"), 1);
    }

private:
    // Both are set when the fixture is built, which happens before SetUp plays anything, so they
    // hold what the role owned before the trial. The base class is built first, so the realm is
    // already there.
    const uint32_t money_ = realm().roles.front().purse.money;
    const int dew_ = host::countInBag(realm().roles.front(), "dew");
};

TEST_F(BrokenTrial, IsPaidThoughItsResultWasLost)
{
    const auto judge = server().setFunction("trial_won", [](host::GameLink& link, const std::string&) {
        link.cut();
        return "";
    });
    play("server call autofight\nuntil msgboxpage.xml 120");
    // The real function has to be back before the client reconnects, or the repeated report would
    // cut the link again.
    server().setFunction("trial_won", judge);
    expectResultOnNextLink();
}

TEST_F(BrokenTrial, IsPaidOnceThoughTheAnswerWasLost)
{
    play("server call autofight\nwait 500");
    // The link stays up but is held for far longer than the test waits, so the client has to give
    // up by itself and show the box.
    server().forPlayers([](host::GameLink& link) { link.pause(3'600'000); });
    play("until msgboxpage.xml 200");
    // The win is already counted here, and the helper expects the same 1 after the client has
    // reconnected: a repeated report must neither count nor pay a second time.
    EXPECT_EQ(host::numberOf(*realm().player(), "DW_MUTONG_TODAY_NUM"), 1) << "the server has heard of it";
    expectResultOnNextLink();
}

// Whatever the server says of them.
TEST_F(Trials, SweepsEndWithTheStamp)
{
    ASSERT_TRUE(playFile("veteran.track"));
    server().forPlayers([&](host::GameLink& link) {
        Cmd::tagMsgMopUpRes result;
        // The head claims UINT32_MAX entries though one follows, and the name fills its whole
        // array without a terminating zero. The page has to go by what really arrived, and still
        // close at the press of its button.
        result.count = result.sweeps = result.sceneId = result.difficulty = UINT32_MAX;
        Cmd::tagMsgMopUpRes::Entry entry{};
        std::ranges::fill(entry.name, 'x');
        entry.amount = entry.sweep = UINT32_MAX;
        link.send(RecordWriter(result).add(entry));
    });
    play(
        "until scenesweeprewardpage.xml\npress scenesweeprewardpage.xml 4001\ngone scenesweeprewardpage.xml");
    EXPECT_FALSE(IsPageOpen<CSceneSweepRewardPage>());
}

// Its rewards come after a touch; its buttons do what the server says, and nothing worse.
TEST_F(Trials, ALostOneConsolesAndLeadsOn)
{
    ASSERT_TRUE(playFile("veteran.track"));
    GetMainPlayer()->GetScript()->ExecuteString("function note(n, s) noted = s .. n end");
    // The result is odd on purpose: two billion buttons, a reward without a name, quotes inside a
    // call, and two statements in the second function. The page must show what it can and run the
    // right one.
    end(2,
        R"json({"tipid": 62517, "btnnum": 2000000000, "rewards": [{"origname": "dew", "number": 3}, {"number": 1}],
                   "clickfunction1": "note(7, \"so\")", "clickfunction2": "noted = 1 note(1)"})json");
    play("until exercisefailpage.xml\nwait 700\nshot build/tracks/trials/lost.png\ntap 568 320\nwait 1500");
    play("shot build/tracks/trials/consoled.png");
    const CExerciseFailPage& page = *GetPage<CExerciseFailPage>();
    ASSERT_TRUE(page.IsVisible());
    // Of so many buttons five have room.
    play("tap 176 84\nwait 100");
    EXPECT_FALSE(page.IsVisible());
    // Only note(7, "so") yields 'so7', text before number. Had the second function run, noted
    // would have become 1.
    EXPECT_EQ(GetMainPlayer()->GetScript()->ExecuteString("assert(noted == 'so7')"), 0);
}

// To another fight, if he has the stamina. Else he is still in the old one.
TEST_F(Trials, LeadOn)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("server scene 973\narrive\nwait 1000");
    // Wins the present trial with a button that leads to scene 1002, waits for the result to be
    // shown in full and taps that button. It is used once with stamina and once without.
    const auto goOn = [this] {
        end(0, R"json({"tipid": 62516, "clickfunction1": "EnterScene(1002)"})json");
        play("until exercisescorepage.xml\nwait 2500\ntap 568 64");
    };
    goOn();
    play("arrive\nwait 1000\nserver set VIT_POINT 0\nwait 200");
    EXPECT_EQ(GetCurrentSceneID(), 1002);
    goOn();
    // Without stamina EnterScene is answered by a box and he stays in 1002. He can still leave by
    // the usual way, which ends in the town, scene 1000.
    play("press msgboxpage.xml 1003\nwait 300\nshot build/tracks/trials/tired.png");
    play("press namebarpage.xml 2000\npress msgboxpage.xml 1002\narrive");
    EXPECT_EQ(GetCurrentSceneID(), 1000);
}

// Whoever touches nothing is led home once.
TEST_F(Trials, AWonOneEndsByItself)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // The result names no function for a button, and nothing is pressed below, so only the page's
    // own time can close it.
    end(0, R"({"tipid": 62516})");
    play(
        "until exercisescorepage.xml\nwait 2500\nshot build/tracks/trials/plain.png\ngone "
        "exercisescorepage.xml");
    EXPECT_FALSE(IsPageOpen<CExerciseScorePage>());
}

// What scripts count in caves, and where as many as possible are to be killed; and a tally.
TEST_F(Trials, ThePanelTellsWhatIsCounted)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("server scene 973\narrive\nuntil movingtargetpage1.xml");
    const auto runs = [](const std::string& lua) { return GetPublicScript()->ExecuteString(lua) == 0; };
    play("wait 1500\ntap 568 100\ngone movingtargetpage1.xml");

    // The fight waits for a target to be read, but not when other screens take its place.
    ASSERT_TRUE(runs("OpenMaovingTargetPage1(62512)"));
    // Checked right after the call with no frame between: opening the page itself puts the scene
    // to sleep. It wakes only in a later frame, hence the wait before the second check.
    EXPECT_TRUE(GetCurrentScene()->IsSleep());
    GetInterface()->HideAll();
    play("wait 100");
    EXPECT_FALSE(GetCurrentScene()->IsSleep());
    SetGameState(E_SPIDERCAVE);
    ASSERT_TRUE(
        runs("SetSpiderCavesCompleteness(64) SetTheSpiderHoleStringShow(62512, 5) SetNotifyStr('sparks')"));
    play("wait 700\nshot build/tracks/trials/cave.png");
    GetPage<CFightRankPage>()->Open();
    play("wait 200\nshot build/tracks/trials/ranks.png");
    GetPage<CFightRankPage>()->Close();
    // Dew comes twice, 3 and 9, next to another kind of reward. How the panels look is left to the
    // pictures; the checks are that the calls run without error and that the tally's button leads
    // home.
    ASSERT_TRUE(
        runs("RewardObtain('dew', 3) RewardObtain('dew', 9) RewardObtain('money', 200)"
             "OpenTally(2, 65000) OpenTally(11)"));
    play("wait 300\nshot build/tracks/trials/tally.png\npress copyactivitytallypage.xml 2002");
    play("arrive");
    EXPECT_EQ(GetCurrentSceneID(), 1000);
}

}  // namespace
