// A link breaks at the worst moment: before the server has heard what the player asked for, or before he has
// its answer. On the next one he isn't stuck, has paid once at most, and gets what he is due.
#include "Classes/net/records/mail.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/modes/events/xunbaodialogpage.h"
#include "Classes/screens/modes/trials/limitkillpage.h"
#include "Classes/screens/social/friends/maillistpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"
#include "host/server/role.h"
#include "tests/support/played_track.h"

class CMsgBoxPage;

namespace {

struct BrokenLink : PlayedTrack {
    void SetUp() override { ASSERT_TRUE(playFile("veteran.track")); }

    // He does this on a link that is "deaf", or "mute".
    void lose(const std::string& link, const std::string& act)
    {
        play("server " + link + "\n" + act + "\nwait 300\nserver cut\nuntil msgboxpage.xml");
        reconnect();
    }
    void reconnect() { play("press msgboxpage.xml 1002\ngone msgboxpage.xml\nwait 500"); }
    // Without a question the first ten seconds of a link are no test of the next one.
    void rest() { play("wait 11000"); }
    int number(const char* variable) { return numberOf(*realm().player(), variable); }
    int countOf(const char* goods) { return countInBag(*realm().player(), goods); }
};

// 20 gold, 5 stamina and one of the day's attempts.
TEST_F(BrokenLink, LeadsIntoASlaughterThatWasPaidFor)
{
    const uint32_t gold = realm().player()->purse.gold;
    const std::string enter = "press LimitKillPage.xml 1012";
    OpenPage<CLimitKill>();
    play("wait 500");
    lose("deaf", enter);
    EXPECT_EQ(realm().player()->purse.gold, gold);
    EXPECT_EQ(GetCurrentSceneID(), 1000);
    rest();
    OpenPage<CLimitKill>();
    play("wait 500");
    lose("mute", enter);
    play("arrive");
    EXPECT_EQ(GetCurrentSceneID(), 985);
    EXPECT_EQ(realm().player()->purse.gold, gold - 20);
    EXPECT_EQ(number("ENTER_SLAYBEAST"), 1);
}

TEST_F(BrokenLink, LeavesABossWhoWasPaidForWhereHeIs)
{
    SendNotifyToServer("notify_requestsummonbossdata", "");
    play(
        "server give molongjiejing 10\nuntil summonbosspage.xml\nwait 800\npress summonbosspage.xml 2009\n"
        "until msgboxpage.xml");
    lose("mute", "press msgboxpage.xml 1002");
    const int left = countOf("molongjiejing");
    EXPECT_LT(left, 10);
    play("wait 500\npress summonbosspage.xml 2009\narrive");
    EXPECT_EQ(countOf("molongjiejing"), left);
    EXPECT_NE(GetCurrentSceneID(), 1000);
}

TEST_F(BrokenLink, SellsHimHisLifeOnce)
{
    const uint32_t& money = realm().player()->purse.money;
    play("server scene 1001\narrive\nwait 1000\nserver kill\nuntil failpage.xml\nwait 400");
    const uint32_t before = money;
    lose("mute", "press failpage.xml 2000");
    const uint32_t after = money;
    EXPECT_LT(after, before);
    EXPECT_EQ(GetMainPlayer()->GetHP(), 0u);
    play("press failpage.xml 2000\ngone failpage.xml");
    EXPECT_GT(GetMainPlayer()->GetHP(), 0u);
    EXPECT_EQ(money, after);
}

// The last blow has fallen, and three seconds are counted down to the tally.
TEST_F(BrokenLink, ShowsTheTallyThatCameMeanwhile)
{
    play(
        "server scene 1001\narrive\nwait 1000\nserver call autofight\nuntil daojishipage.xml 150\nserver "
        "cut\n"
        "until msgboxpage.xml\nwait 5000");
    reconnect();
    play(
        "until scorepage.xml\nwait 7000\ntap 568 60\nwait 200\ntap 568 60\nwait 1500\npress scorepage.xml "
        "10001\n"
        "wait 3000");
    const int cards = realm().player()->cards[0];
    EXPECT_EQ(cards, 1);
    // The way home is lost, though he is asked whether to reconnect at once.
    rest();
    lose("deaf", "press scorepage.xml 20000");
    play("arrive");
    EXPECT_EQ(GetCurrentSceneID(), 1000);
}

TEST_F(BrokenLink, DealsNoCardsTwice)
{
    play(
        "server scene 980\narrive\nuntil movingtargetpage.xml\nwait 1200\ntap 568 100\n"
        "gone movingtargetpage.xml\nserver call autofight\nuntil copyactivitytallypage.xml 150\nwait 500");
    lose("mute", "press copyactivitytallypage.xml 2002");
    play("until scorepage.xml\nwait 1000\npress scorepage.xml 10001\nwait 3000");
    EXPECT_EQ(realm().player()->cards[0], 1);
    rest();
    lose("deaf", "press scorepage.xml 20000");
    play("arrive");
    EXPECT_EQ(realm().player()->cards[0], 1);
}

TEST_F(BrokenLink, GoesOnLookingForAnOpponent)
{
    GetMainPlayer()->ExcuteScriptFunction("s_getunionbattledata");
    play("until unionbattlepage.xml\nwait 300");
    lose("deaf", "press unionbattlepage.xml 46");
    play("arrive");
    EXPECT_EQ(GetCurrentSceneID(), 1136);
}

TEST_F(BrokenLink, FillsWhatWasOpenedOnTheOldOne)
{
    const size_t letters = realm().player()->mails.size();
    ASSERT_GT(letters, 0u);
    CMailListPage& page = *GetPage<CMailListPage>();
    page.DeleteMail(Cmd::kAllMails);
    lose("deaf", "press mainbarpage.xml 7004\nuntil maillistpage.xml");
    EXPECT_EQ(page.GetMails().size(), letters);

    // And what he has thrown away is gone.
    rest();
    play("tap 234 507\nwait 300\npress maillistpage.xml 2006\nuntil msgboxpage.xml");
    lose("deaf", "press msgboxpage.xml 1002");
    EXPECT_EQ(realm().player()->mails.size(), letters - 1);
    EXPECT_EQ(page.GetMails().size(), letters - 1);
}

// The hunt tells him that he has no throws left.
TEST_F(BrokenLink, KeepsItsQuestionInFront)
{
    play("server scene 960\narrive\nuntil xunbaomainpage.xml\nwait 500\nserver cut\nuntil msgboxpage.xml");
    OpenPage<CXunbaoDialogPage>(CXunbaoDialogPage::kEvent, std::string("-"));
    play("wait 200");
    EXPECT_EQ(ga::ui::Manager::GetInstance()->GetPopUpDialog(), GetPageDialog<CMsgBoxPage>());
    reconnect();
    EXPECT_TRUE(IsPageOpen<CXunbaoDialogPage>());
}

}  // namespace
