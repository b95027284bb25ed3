// The bosses who come by the clock, played from the screen.

#include "Classes/kit/questions.h"
#include "Classes/lua/lua_script.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/modes/bosses/beatingmasterplannerpage.h"
#include "Classes/screens/modes/bosses/elitebosspage.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/rules/tasks/activities.h"
#include "Classes/world/scene/scene.h"
#include "ga/ui/scrollbar.h"
#include "tests/support/played_track.h"

namespace {

// What the tests below share: running Lua in the game's public script, reading the boss page's
// button 2009, and counting what the client has asked of the server. The button is fetched anew on
// each call, so it shows the state of that moment.
struct ClockBosses : PlayedTrack {
    // ExecuteString gives 0 when the script ran without an error.
    static bool runs(const std::string& lua) { return GetPublicScript()->ExecuteString(lua) == 0; }
    static std::string button() { return GetPage<CEliteBossPage>()->GetControl(2009)->GetWindowText(); }
    static bool isOn() { return GetPage<CEliteBossPage>()->GetControl(2009)->IsEnable(); }
    int requestsFor(const std::string& function)
    {
        int count = 0;
        for (const auto& bytes : server().requests())
            count += std::string(bytes.begin(), bytes.end()).find(function) != std::string::npos;
        return count;
    }
};

TEST_F(ClockBosses, AreFoughtAloneAndBeaten)
{
    ASSERT_TRUE(playFile("elite.track"));
    EXPECT_EQ(GetCurrentSceneID(), 1000);
    // Nothing of the fight may cling to the player at home: no team is left over, and he can be
    // attacked again.
    EXPECT_FALSE(GetMainPlayer()->IsMeInTeam());
    EXPECT_TRUE(GetMainPlayer()->CanBeAttack());
    EXPECT_EQ(host::numberOf(*realm().player(), "BOSS_FIGHT_CREAM_REWARDS_NUM"), 1);
}

TEST_F(ClockBosses, CountTheirVictors)
{
    ASSERT_TRUE(playFile("timed_boss.track"));
    EXPECT_EQ(GetCurrentSceneID(), 1000);
    EXPECT_EQ(host::numberOf(*realm().player(), "TIMED_BOSS_SCORE"), 1);
    // What his page promises.
    EXPECT_EQ(realm().player()->purse.money, 2'000'000u + 5000);
    EXPECT_EQ(host::countInBag(*realm().player(), "gift_box"), 1 + 2);

    // Whoever gives up waits a minute.
    play(
        "press beatingmasterplannerpage.xml 1005\narrive\nwait 1000\npress namebarpage.xml 2000\n"
        "until msgboxpage.xml\npress msgboxpage.xml 1002\narrive\nwait 500");
    EXPECT_EQ(GetCurrentSceneID(), 1000);
    OpenBeatingMasterPlannerPage();
    GetBzzchBossTime(0);
    // This press comes too early: half a second later he must still be at home.
    play("wait 300\npress beatingmasterplannerpage.xml 1005\nwait 500\nshot build/tracks/elite/rest.png");
    EXPECT_EQ(GetCurrentSceneID(), 1000);
    // Moves the remembered departure a minute into the past, which spares the script the waiting.
    // The same press then leads to the loading page.
    GetRoleState().m_leftSceneAt -= 60;
    GetBzzchBossTime(0);
    play("press beatingmasterplannerpage.xml 1005\nuntil waitingenterscenepage.xml");

    // Without the activity there is no way to him.
    GetPage<CBeatingMasterPlannerPage>()->Close();
    GetActivities().m_setActivitySign.erase(200030);
    OpenBeatingMasterPlannerPage();
    EXPECT_FALSE(IsPageOpen<CBeatingMasterPlannerPage>());
}

// The server tells of one after the other.
TEST_F(ClockBosses, LeaveTheListOfVictorsWhereItIsScrolledTo)
{
    ASSERT_TRUE(playFile("veteran.track"));
    OpenBeatingMasterPlannerPage();
    play("until beatingmasterplannerpage.xml\nwait 500");
    // The same number stands for the player and for his last value, so telling of one number twice
    // is news of somebody already on the list.
    const auto tellOf = [](int player) {
        SetBeatingMasterPlannerData(1, 0, "Li", 100, player, 1, 0, player);
    };
    // Twenty entries make the list longer than its window, without which the bar could not move.
    for (int player = 1; player <= 20; ++player)
        tellOf(player);
    const auto& bar = GetPage<CBeatingMasterPlannerPage>()->Get<ga::ui::Scrollbar>(3013);
    const int start = bar.GetPos();
    play("wait 100\ndrag 700 130 700 480 300\nwait 100\ndrag 700 130 700 480 300\nwait 100");
    const int end = bar.GetPos();
    // If the drags had not moved the list, the comparison at the end would hold for a page that
    // jumps back to its start, too.
    ASSERT_NE(end, start);
    tellOf(20);
    EXPECT_EQ(bar.GetPos(), end);
}

// Whoever falls before the timed boss comes home, and can go on there.
TEST_F(ClockBosses, LetHimGo)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // Dies in scene 1135, then takes the way home from the page for the fallen and confirms it.
    play(
        "server scene 1135\narrive\nwait 500\nserver kill\nuntil relivepage.xml\nwait 400\n"
        "tap 428 190\nuntil msgboxpage.xml\npress msgboxpage.xml 1002\narrive\nwait 500");
    EXPECT_EQ(GetCurrentSceneID(), 1000);
    // Falling stops a good deal of the game. Each of these would leave him at home unable to go
    // on: a sleeping scene, a ban on moving, a body nobody can attack, or no health.
    EXPECT_FALSE(GetCurrentScene()->IsSleep());
    EXPECT_FALSE(GetMainPlayer()->IsInCannotMove());
    EXPECT_TRUE(GetMainPlayer()->CanBeAttack());
    EXPECT_GT(GetMainPlayer()->GetHP(), 0u);
}

TEST_F(ClockBosses, TakeTurns)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // Replaces the server's own answer, so the turns shown are those this test hands over, and the
    // request that goes out can still be counted.
    server().setFunction("notify_requestelitebossdata",
                         [](host::GameLink&, const std::string&) { return ""; });
    // Closes the page if the last call left it open, so the result speaks for these turns alone.
    // The script itself must run without an error even when the text is refused.
    const auto opens = [](const std::string& turns) {
        if (CEliteBossPage* page = GetPage<CEliteBossPage>(); page->IsVisible())
            page->Close();
        EXPECT_TRUE(runs("OpenEliteBossPage('" + turns + "')"));
        return IsPageOpen<CEliteBossPage>();
    };
    // Ends in the middle of an object, and the caller adds the fourth type and the brace: soon +
    // "0}" is complete, while soon + "1}" names a fourth boss whose time is missing.
    const std::string later =
        R"(,"secondbosstype":4,"secondbosstime":7200,"threebosstype":0,"fourbosstype":)";
    const std::string soon =
        R"({"curbossid":2,"curbosstime":3000,"firstbosstype":3,"firstbosstime":125)" + later;
    EXPECT_FALSE(opens("no turns"));
    EXPECT_FALSE(opens("{}"));
    EXPECT_FALSE(opens(soon + "1}")) << "somebody without his time";
    // Numbers beyond what an id can sensibly be don't keep the page shut, but there is nobody to
    // challenge and the button stays off.
    EXPECT_TRUE(opens(R"({"curbossid":-2147483648,"firstbosstype":1e99)" + later + "5}"));
    EXPECT_FALSE(isOn());

    ASSERT_TRUE(opens(soon + "0}"));
    EXPECT_EQ(button(), "挑战");
    EXPECT_TRUE(isOn());
    // Selects the one who comes in 125 seconds, which the button writes as 02:05.
    play("wait 100\ntap 280 220\nwait 100");
    EXPECT_EQ(button(), "02:05 后到来");
    EXPECT_FALSE(isOn());
    // 7200 seconds are shown as whole hours, here two.
    play("tap 280 90\nwait 100");
    EXPECT_EQ(button(), "2小时后到来");
    // A type of 0 with no time gives no hint of when somebody comes.
    play("tap 280 490\nwait 100");
    EXPECT_EQ(button(), "行踪不明");
    // 126 seconds are just more than the 125 he needed, so he has arrived and can be challenged.
    // His arrival asks for new turns once, not again with every frame that goes by without them.
    play("tap 280 220\nwait 126000");
    EXPECT_EQ(button(), "挑战");
    EXPECT_EQ(requestsFor("notify_requestelitebossdata"), 1);

    // Whoever would rather inlay a crystal comes back from there, by way of its tabs, too.
    ASSERT_TRUE(opens(soon + "0}"));
    // Empties a hole of the weapon, so that the challenge is preceded by the question whether to
    // inlay something first.
    GetMainPlayer()->GetWeapon()->setEGP(EGP_HOLE_WEAPEAN, 0);
    play(
        "press elitebosspage.xml 2009\nuntil msgboxpage.xml\nwait 300\npress msgboxpage.xml 1002\n"
        "until xiangqianpage.xml\nwait 300\nshot build/tracks/elite/inlay.png");
    // Changes from one equipment page to the other by a tab before closing, as the way back must
    // survive the change of page.
    play(
        "press xiangqianpage.xml 7000\nuntil chongxingpage.xml\ngone xiangqianpage.xml\nwait 300\n"
        "press chongxingpage.xml 10000\ngone chongxingpage.xml");
    // Being the pop-up again is more than being open: the boss page must be the one in front.
    EXPECT_TRUE(GetPage<CEliteBossPage>()->IsPopUpDlg());
}

// The server's answer brings their page to the front.
TEST_F(ClockBosses, LeaveAQuestionInFrontWhenTheyCome)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // The first one's time runs out after 2 seconds, well within the 3.5 seconds that the question
    // stays open.
    OpenEliteBossPage(R"({"curbossid":2,"curbosstime":3000,"firstbosstype":3,"firstbosstime":2,
                          "secondbosstype":0,"threebosstype":0,"fourbosstype":0})");
    Ask("?", {});
    play("wait 3500");
    // The request is held back, for its answer would cover the question. It goes out once the
    // question is closed.
    EXPECT_EQ(requestsFor("notify_requestelitebossdata"), 0);
    play("press msgboxpage.xml 1002\ngone msgboxpage.xml\nwait 500");
    EXPECT_EQ(requestsFor("notify_requestelitebossdata"), 1);
}

}  // namespace
