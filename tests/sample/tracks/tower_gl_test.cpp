// The endless tower and the master's test, played from the screen.

#include "Classes/lua/lua_script.h"
#include "Classes/net/records/fight.h"
#include "Classes/net/records/ranks.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/modes/trials/endlesstrialpage.h"
#include "Classes/screens/modes/trials/endlesstrialrankpage.h"
#include "Classes/screens/modes/trials/mastertestpage.h"
#include "Classes/screens/modes/trials/wujinshilianwaitingpage.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "host/server/game_link.h"
#include "tests/support/played_track.h"

namespace {

// Shared steps for the tower tests. variable() asks the server's realm and not the client, so a
// value there proves that the server has taken part. Whatever sends the player to another scene
// has to be followed by arrive() before the scene is looked at.
struct Tower : PlayedTrack {
    int variable(const char* name) { return host::numberOf(*realm().player(), name); }
    void open()
    {
        play(
            "press luaactivitypage.xml 6\npress luaactivitypage.xml 66\nuntil endlesstrialpage.xml\nwait "
            "500");
    }
    void arrive() { play("arrive\nwait 500"); }
    // Being in scene 1000 is not enough: a run that ended badly could leave the scene asleep or
    // the player fixed, beyond attack or dead.
    void expectFreeAtHome()
    {
        EXPECT_EQ(GetCurrentSceneID(), 1000);
        const CPlayer& player = *GetMainPlayer();
        EXPECT_FALSE(GetCurrentScene()->IsSleep());
        EXPECT_FALSE(player.IsInCannotMove());
        EXPECT_TRUE(player.CanBeAttack());
        EXPECT_GT(player.GetHP(), 0u);
    }
};

TEST_F(Tower, IsClimbedAndTheMasterBeaten)
{
    ASSERT_TRUE(playFile("tower.track"));
    expectFreeAtHome();
    // The floor shown is the one after the highest beaten, 2 + 1 = 3.
    EXPECT_EQ(variable("T_MAXFLOOR"), 2);
    EXPECT_EQ(variable("T_SHOWFLOOR"), 3);
    EXPECT_EQ(variable("TOWER_CONTINUE"), 0);
    EXPECT_EQ(variable("DAOSHI_SHILIAN_STAGE"), 1);
    EXPECT_NE(variable("DAOSHI_SHILIAN_OCC_2"), GetMainPlayer()->GetOcupation());
    EXPECT_EQ(realm().player()->purse.money, GetMainPlayer()->GetMoney());

    // A skill that moves leaves its slot; the calling's own ones need none.
    const int first = CallPage(&CMasterTestPage::GetSkillByIndex, 1).skill;
    // The skill goes from slot 1 to slot 3, after which slot 1 reads -1, the mark of an empty
    // slot.
    CallPage(&CMasterTestPage::SetCurSelectSkill, 3, first, 61, 1);
    EXPECT_EQ(CallPage(&CMasterTestPage::GetSkillByIndex, 1).skill, -1);
    EXPECT_EQ(CallPage(&CMasterTestPage::GetSkillByIndex, 3).skill, first);
    // Neither of these two calls takes effect: slot 1 stays at -1 and slot 5 stays closed.
    CallPage(&CMasterTestPage::SetCurSelectSkill, 1, 100, 61, 0);
    CallPage(&CMasterTestPage::SetCurSelectSkill, 5, 4, 61, 0);
    EXPECT_EQ(CallPage(&CMasterTestPage::GetSkillByIndex, 1).skill, -1);
    EXPECT_FALSE(CallPage(&CMasterTestPage::GetSkillByIndex, 5).isOpen);
}

TEST_F(Tower, LeadsOnThoughTheLinkDies)
{
    ASSERT_TRUE(playFile("veteran.track"));
    GetMainPlayer()->ContinueTower();
    arrive();
    play("server call autofight\nuntil copyactivitytallypage.xml 120\nwait 500");
    // The request to go up is answered by cutting the link. setAnswer() hands back the answer it
    // replaces, which is kept so that it can be restored.
    const auto goUp = server().setAnswer(host::Request::Extended, 284,
                                         [](host::GameLink& link, const RecordReader&) { link.cut(); });
    play("press copyactivitytallypage.xml 2001\nuntil msgboxpage.xml");
    // Restored before the box is answered, or the next try would be cut off as well.
    server().setAnswer(host::Request::Extended, 284, goUp);
    play(
        "press msgboxpage.xml 1002\nwait 5000\nserver call autofight\n"
        "until copyactivitytallypage.xml 120");
    // The second tally page stands for the floor above, so both floors must have been counted in
    // spite of the cut.
    EXPECT_EQ(variable("T_MAXFLOOR"), 2);
}

TEST_F(Tower, ShowsWhatAFloorGivesAndFightsOn)
{
    ASSERT_TRUE(playFile("veteran.track"));
    GetMainPlayer()->ContinueTower();
    arrive();
    // This test has no checks of its own. It relies on the script finding each page and button and
    // seeing the boxes close.
    play("tap 42 460\npress seekgoodslockpage.xml 5000\ngone seekgoodslockpage.xml");
    // Button 1003 turns the question down, whereas 1002 agrees to leave in the test of giving up.
    play("press namebarpage.xml 2000\npress msgboxpage.xml 1003\ngone msgboxpage.xml");
}

// Whoever falls, or gives up, comes home and rests before he goes on.
TEST_F(Tower, LetsGoOfWhoeverFalls)
{
    ASSERT_TRUE(playFile("veteran.track"));
    open();
    play("press endlesstrialpage.xml 3003");
    arrive();
    EXPECT_EQ(GetCurrentSceneID(), 994);

    // On the way to another floor the monsters vanish in a cloud.
    GetPage<CWujinshilianwaitingPage>()->Open();
    int clouds = 0;
    for (const CShape* shape : GetCurrentScene()->Shapes()) {
        // Shapes marked for deletion may still be in the list, so they are passed over along with
        // the player. Whatever else remains must be an effect.
        if (shape->IsDelete() || shape->GetType() == kTypePlayer)
            continue;
        EXPECT_EQ(shape->GetType(), kTypeEffect);
        ++clouds;
    }
    // Without this the loop would also pass in a scene with nothing left to look at.
    EXPECT_GT(clouds, 0);
    play("gone wujinshilianwaitingpage.xml");

    play(
        "server kill\nuntil failpage.xml\nwait 500\nshot build/tracks/tower/fallen.png\npress failpage.xml "
        "2001");
    arrive();
    expectFreeAtHome();
    // A fall sets the climb back to the first floor.
    EXPECT_EQ(variable("T_SHOWFLOOR"), 1);
    open();
    play("shot build/tracks/tower/rests.png");
    const CEndlessTrialPage& page = *GetPage<CEndlessTrialPage>();
    EXPECT_TRUE(page.GetControl(3002)->IsVisible());
    // The button stays in sight but cannot be used while no entry is left. Paying with 3005
    // enables it again.
    EXPECT_FALSE(page.GetControl(3002)->IsEnable());
    EXPECT_EQ(page.GetEndlessTrialEnterNumber(), 0);
    play("press endlesstrialpage.xml 3005\nwait 300");
    EXPECT_TRUE(page.GetControl(3002)->IsEnable()) << "he has paid for a new climb";

    // He goes on from a fight only if he says so.
    play("press endlesstrialpage.xml 1007\nserver scene 1001\narrive\nwait 500");
    GetPage<CEndlessTrialPage>()->Open();
    // Gives him something to lose. After he says no the value may be higher than 50 but not lower,
    // and the page must not be on its way into the tower.
    GetMainPlayer()->SetNq(50);
    play("press endlesstrialpage.xml 3002\npress msgboxpage.xml 1003\nwait 200");
    EXPECT_GE(GetMainPlayer()->GetNq(), 50u);
    EXPECT_FALSE(page.IsEnterScene());
}

TEST_F(Tower, LetsGoOfWhoeverGivesUp)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // Expects him to be on his way already, so the call that sends him off comes first. It ends
    // with him free at home, from where the next one can start.
    const auto giveUp = [this](int scene) {
        arrive();
        EXPECT_EQ(GetCurrentSceneID(), scene);
        TouchExistScene();
        play("until msgboxpage.xml\nwait 200\npress msgboxpage.xml 1002");
        arrive();
        expectFreeAtHome();
    };
    GetMainPlayer()->ContinueTower();
    giveUp(994);
    RequestMonsterData();
    giveUp(1114);
    // Giving up takes the master's test back to stage 0, from where it is asked for again below,
    // this time to end in a fall.
    EXPECT_EQ(variable("DAOSHI_SHILIAN_STAGE"), 0);

    RequestMonsterData();
    arrive();
    play("server kill\nuntil failpage.xml\nwait 500\npress failpage.xml 2001");
    arrive();
    expectFreeAtHome();
}

// A sweep pays for each floor, and leads on to the next.
TEST_F(Tower, IsSweptAndBegunAnew)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // Set before the page is opened, so that it is shown with these values.
    play("server set T_MAXFLOOR 17\nserver set T_ENTER_COUNT 1");
    open();
    // Noted before the sweep, as the price is checked as a difference.
    const uint32_t gold = realm().player()->purse.gold;
    play(
        "press endlesstrialpage.xml 3004\nuntil msgboxpage.xml\nwait 300\nshot build/tracks/tower/sweep.png");
    play("press msgboxpage.xml 1002\nwait 1700\nshot build/tracks/tower/sweeps.png");
    arrive();
    EXPECT_EQ(GetCurrentSceneID(), 994);
    // With 17 as the highest floor the sweep leaves him at 16, and the purse must be lighter by
    // exactly 150.
    EXPECT_EQ(variable("T_SHOWFLOOR"), 16);
    EXPECT_EQ(realm().player()->purse.gold, gold - 150);

    // He goes home through the script's own function, without a button or a question.
    GetPublicScript()->call("ReturnToMainLoopGame");
    arrive();
    open();
    play("press endlesstrialpage.xml 3005\nwait 300");
    EXPECT_EQ(variable("T_SHOWFLOOR"), 1);
    // Once the climb has begun anew, the button for it is gone.
    EXPECT_FALSE(GetPage<CEndlessTrialPage>()->GetControl(3005)->IsVisible());
}

TEST_F(Tower, TellsWhoLeads)
{
    ASSERT_TRUE(playFile("veteran.track"));
    open();
    GetPage<CEndlessTrialRankPage>()->Open();
    play("until endlesstrialrankpage.xml\nwait 500\nshot build/tracks/tower/ranks.png");
    // The ranks take the place of the trial page, which has to come back when they are closed.
    EXPECT_FALSE(IsPageOpen<CEndlessTrialPage>());
    // A list that ends early.
    server().forPlayers([](host::GameLink& link) {
        Cmd::tagLogicRankUpdate list{};
        list.list = list.kTower;
        // Claims over four billion entries, but only a few bytes of text follow. The reader has to
        // stop where the data does.
        list.count = 0xFFFFFFFF;
        link.send(RecordWriter(list).addBytes("half an entry"));
        link.send(Cmd::tagLogicDaoShiMonster());
    });
    // The page must still answer after the broken list: its button leads back to the trial page.
    play("wait 300\npress endlesstrialrankpage.xml 1002\nuntil endlesstrialpage.xml");
}

}  // namespace
