// The server takes its time, and by then the player has turned to something else.
#include "Classes/kit/wanted.h"
#include "Classes/net/records/offers.h"
#include "Classes/net/records/ranks.h"
#include "Classes/net/records/requests.h"
#include "Classes/net/records/session.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/shops.h"
#include "Classes/openers/stages.h"
#include "Classes/screens/modes/trials/endlesstrialpage.h"
#include "Classes/screens/stages/results/failpage.h"
#include "Classes/screens/tasks/achievementguidepage.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "ga/language/format_text.h"
#include "ga/ui/manager.h"
#include "host/server/role.h"
#include "tests/support/played_track.h"

// The name is enough for GetPageDialog, through which the page is handled as a plain dialog.
class CSceneSweepRewardPage;

using ga::language::formatText;

namespace {

// Each test starts from the same veteran and a server that answers after 300. Since ask waits only
// 130, its answer is still on the way when the test goes on.
struct LateAnswers : PlayedTrack {
    void SetUp() override
    {
        ASSERT_TRUE(playFile("veteran.track"));
        server().setScenario({.delayMs = 300});
    }

    // An icon of the activity bar, by its group and number, or commands.
    struct Request {
        // 0 means that there is no icon to touch, as for requests that consist of commands alone.
        int group = 0, icon = 0;
        std::string commands = {};
    };
    // Sends one request as the player would, group first and then the icon in it, and returns
    // before the answer is there. Without commands the script is just the short wait.
    void ask(const Request& request)
    {
        TurnAway();  // as his taps there do
        for (const int icon : {request.group, request.icon})
            if (icon != 0)
                GetMainPlayer()->ExcuteScriptFunction("touch_activity", std::to_string(icon).c_str());
        play(request.commands + "\nwait 130");
    }
    // The layout of the page in front; "" without one.
    static std::string front()
    {
        const ga::ui::Dialog* page = ga::ui::Manager::GetInstance()->GetPopUpDialog();
        const std::string path = page ? page->GetTemplateName() : "";
        // Keeps what follows the last slash. Without a slash rfind gives npos, and npos + 1 is 0,
        // so the whole name stays, and so does an empty one.
        return path.substr(path.rfind('/') + 1);
    }
    // Closes just the page in front, and does nothing if there is none; a page beneath it stays.
    static void closeFront()
    {
        if (ga::ui::Dialog* page = ga::ui::Manager::GetInstance()->GetPopUpDialog())
            page->Close();
    }
};

TEST_F(LateAnswers, CoverNothingThatHeHasTurnedTo)
{
    // Each row is a page and the request whose answer opens it, either by an icon or by a button
    // on another page.
    const struct {
        const char* page;
        Request request;
    } kPages[] = {
        {"shoppingmallpage.xml", {5, 50}},
        {"shoppingscorepage.xml", {5, 53}},
        {"shoppingunionpage.xml", {5, 54}},
        {"sevendaysgiftpage.xml", {4, 32}},
        {"thousandkillpage.xml", {6, 70}},
        {"fightbosspage.xml", {6, 63}},
        {"suppliestoescortpage.xml", {6, 68}},
        {"suppliesplunderedpage.xml", {6, 69}},
        {"thechartspage.xml", {.commands = "press mainbarpage.xml 8002"}},
        {"gamepointlinepage.xml", {.commands = "press simpleinfopage.xml 1007"}},
        {"mygameunioninfopage.xml", {.commands = "press mainbarpage.xml 7002"}},
    };
    for (const auto& [page, request] : kPages) {
        // Names the row in a failure, since all rows share the same checks.
        SCOPED_TRACE(page);
        ask(request);
        // He opens his bag while the answer is still under way, then waits long enough for it to
        // have come.
        play("press mainbarpage.xml 7008\nuntil packagepage.xml\nwait 1500");
        EXPECT_EQ(front(), "packagepage.xml");
        play("press packagepage.xml 1001\nwait 2000");
        // With the bag closed nothing is in front, so the late page has not opened underneath it
        // either.
        EXPECT_EQ(front(), "");

        // Of two that he asks for he gets the later one.
        ask({5, 51});
        // Sent while the first answer may still be missing. Whatever comes for the first request
        // must not end up in front.
        ask(request);
        play("wait 1500");
        EXPECT_EQ(front(), page);
        closeFront();
        // Lets stray answers arrive now, before the next row begins.
        play("wait 1500");
    }
    // What comes or goes by itself meanwhile is none of his doing.
    ask({5, 50});
    // The page is opened and closed by the code, not by a tap, so the request before it is still
    // valid and the shop opens.
    GetPage<CAchievementGuidePage>()->BeginPopup();
    GetPage<CAchievementGuidePage>()->Close();
    play("until shoppingmallpage.xml 3\npress shoppingmallpage.xml 1004\nwait 1500");
    // Nor is it that the link breaks.
    ask({5, 50});
    play("server cut\nuntil msgboxpage.xml\nwait 600\npress msgboxpage.xml 1002\nwait 4000");
    // The answer was lost with the link, yet the shop opens after the connection is back, without
    // a second tap.
    EXPECT_EQ(front(), "shoppingmallpage.xml");
    closeFront();
    // What the charts ask for opens them alone.
    play("press mainbarpage.xml 8002\nwait 130");
    OpenPage<CEndlessTrialPage>();
    // The link breaks while the charts are still awaited, and coming back must not put them over
    // the trial that he has opened.
    play("wait 66\ntap 568 20\nwait 66\nserver cut\nwait 6000");
    EXPECT_EQ(front(), "endlesstrialpage.xml");
    closeFront();
    // Nor do they lead him away.
    OpenJJCPage();
    play("wait 130\npress mainbarpage.xml 7008\nwait 3000");
    EXPECT_EQ(front(), "packagepage.xml");
    // The answer would have taken him to another scene, so besides the page in front the scene is
    // checked too.
    EXPECT_EQ(GetCurrentSceneID(), 1000);
}

TEST_F(LateAnswers, ReopenNothingThatHeHasClosed)
{
    const std::string cross = "\nwait 100\npress ";
    // On an open page, act makes the client ask the server, close is the button pressed right
    // after it, and back is the page that should be in front at the end, empty where there is
    // none.
    const struct {
        const char* page;
        Request request;
        std::string act, close, back = {};
    } kActs[] = {
        {"shoppingblackpage.xml", {5, 51}, "press shoppingblackpage.xml 2006", "1004"},
        {"shoppingblackpage.xml", {5, 51}, "tap 460 425", "1004"},
        {"shoppingunionpage.xml", {5, 54}, "tap 482 390", "1004"},
        {"suppliestoescortpage.xml", {6, 68}, "press suppliestoescortpage.xml 4000", "1001"},
        {"suppliesplunderedpage.xml", {6, 69}, "press suppliesplunderedpage.xml 2004", "1002"},
        {"thechartspage.xml", {.commands = "press mainbarpage.xml 8002"}, "tap 600 362", "1004"},
        {"spritecollectpage.xml",
         {.commands = "press mainbarpage.xml 7005\nuntil spritemainpage.xml\nwait 500\n"
                      "press spritemainpage.xml 7000"},
         "press spritecollectpage.xml 6000",
         "10000",
         "spritemainpage.xml"},
        {"mygameunioninfopage.xml",
         {.commands = "press mainbarpage.xml 7002"},
         "press mygameunioninfopage.xml 5901\nuntil inputnumortextpage.xml\n"
         "press inputnumortextpage.xml 2100\ntype 灯\npress inputnumortextpage.xml 1000",
         "1000"},
    };
    for (const auto& [page, request, act, close, back] : kActs) {
        // Two rows share the same page, so the action is what tells them apart.
        SCOPED_TRACE(act);
        ask(request);
        // The close button is pressed 100 after the action, while an answer takes 300. The answer
        // therefore always meets a page that has just been closed, and the last wait gives it time
        // to do harm.
        play(std::string("until ") + page + "\nwait 1000\n" + act + cross + page + " " + close +
             "\nwait 2000");
        EXPECT_EQ(front(), back);
        closeFront();
    }
    play("server call place_reset\nwait 1000");
    EXPECT_EQ(front(), "");
    // What the server shows by itself does open.
    ask({6, 63});
    // The server's message and his closing of the page cross each other, so the page must stay
    // closed.
    play("until fightbosspage.xml\nwait 500\nserver call bosses_open\npress fightbosspage.xml 1000");
    play("gone fightbosspage.xml\nwait 2000");
    EXPECT_EQ(front(), "");
    // The same call once more, with nothing closed in between, does open the page.
    play("server call bosses_open\nuntil fightbosspage.xml 3\npress fightbosspage.xml 1000\nwait 500");
    // Also what he has asked for in vain.
    const Cmd::tagSevenDaysGifts gifts;
    // Takes the request and answers nothing, so that he waits in vain.
    server().setAnswer(host::Request::Extended, gifts.subCode, [](host::GameLink&, const RecordReader&) {});
    ask({4, 32});
    play(
        "press mainbarpage.xml 7008\nuntil packagepage.xml\nwait 500\npress packagepage.xml 1001\nwait 3000");
    // The record comes much later, after he has opened and closed his bag. It counts as the
    // server's own message now and may open its page.
    hear(gifts);
    EXPECT_EQ(front(), "sevendaysgiftpage.xml");
}

// Some servers answer one thing sooner than another.
TEST_F(LateAnswers, MayComeInAnyOrder)
{
    // The server keeps silent, so the test decides itself which answer arrives first.
    play("server mute");
    ask({4, 32});
    ask({6, 70});
    // The answer to the later request comes first and opens its page. The answer to the earlier
    // one must then not cover it.
    hear(Cmd::tagThousandKillRanks{});
    EXPECT_EQ(front(), "thousandkillpage.xml");
    hear(Cmd::tagSevenDaysGifts{});
    EXPECT_EQ(front(), "thousandkillpage.xml");
}

// The server tells the time at once, and answers what he has asked for a second later.
TEST_F(LateAnswers, MayComeAfterTheTime)
{
    Cmd::tagUsingTitle wish;
    // Writes each request into wish, so the checks see the last one. The handler refers to the
    // local variable, which has to live as long as requests can come in.
    server().setAnswer(
        host::Request::Relayed, wish.byParam,
        [&](host::GameLink&, const RecordReader& request) { wish = request.as<Cmd::tagUsingTitle>(); });
    play(
        "press mainbarpage.xml 7008\nuntil packagepage.xml\npress packagepage.xml 1102\nwait 1000\n"
        "tap 1002 318\nwait 900\ntap 1002 430\nwait 400\npress packagepage.xml 1001");
    EXPECT_EQ(Cmd::text(wish.title), "night_walker");
    EXPECT_EQ(wish.action, Cmd::tagUsingTitle::kTakeUp) << "after all he keeps the one that he wore";

    int asked = 0;
    // The three requests are counted and answered with an empty string, so he gets nothing and has
    // reason to ask again.
    for (const char* request : {"colddownskill", "recover", "reliveEx"}) {
        server().setFunction(request, [&](host::GameLink&, const std::string&) {
            ++asked;
            return std::string();
        });
    }
    const std::string calms = "\ndown 728 64\nwait 100\nup";
    // Three touches at the same place, the last two just 800 apart.
    play("server scene 1001\narrive\nwait 500" + calms + "\nwait 13000" + calms + "\nwait 800" + calms +
         "\nwait 300");
    // Reads the counter and sets it back to 0, so the next part starts anew.
    EXPECT_EQ(std::exchange(asked, 0), 1) << "his anger";
    // A tenth of his health is low enough that fighting by itself makes him reach for a potion.
    GetMainPlayer()->SetHP(GetMainPlayer()->GetMaxHP() / 10);
    play("server call autofight\nwait 1300");
    EXPECT_EQ(std::exchange(asked, 0), 1) << "a potion";

    // He waits until the time for deciding has nearly run out and presses twice, 300 apart. The
    // second press must not pay again.
    play(
        "server kill\nuntil failpage.xml\nwait 30400\npress failpage.xml 2000\nwait 300\npress failpage.xml "
        "2000\nwait 800");
    EXPECT_EQ(asked, 1) << "his life";
    EXPECT_FALSE(GetPage<CFailPage>()->GetIsGiveUpRelive()) << "he has paid in the last second";
}

// He has hesitated for too long.
TEST_F(LateAnswers, LeadNobodyHomeWhoHasPaidForHisLife)
{
    // True from the moment the client has asked to enter a scene until it is there, which is the
    // gap that the test has to hit.
    const auto isLeaving = [] { return GetRoleState().m_awaited.isAwaited(Awaited::kSceneEntry); };
    // Leaves him with too little money and a message box open over the page, so time runs out
    // behind it.
    const std::string lacksMoney =
        "\nserver set money 10\nwait 800\npress failpage.xml 2000\nuntil msgboxpage.xml";
    for (const auto& [scene, page, before, relive] :
         {std::tuple("1001", "failpage.xml", std::string(), "568 176"),
          {"1135", "relivepage.xml", "", "670 190"},
          {"1001", "failpage.xml", lacksMoney, "412 218"}}) {
        play(std::string("server scene ") + scene + "\narrive\nwait 1000\nserver kill\nuntil " + page +
             before);
        // A reference, so after the tap it shows the server's current amounts; the two copies keep
        // those from before.
        const host::Role::Purse& purse = realm().player()->purse;
        const uint32_t money = purse.money, gold = purse.gold;
        // The tap has to fall after leaving has begun and before he arrives. Without this the test
        // would pass for the wrong reason.
        ASSERT_TRUE(playUntil(isLeaving));
        play(std::string("tap ") + relive + "\narrive\nwait 1000");
        EXPECT_EQ(GetCurrentSceneID(), 1000);
        // Whoever is led home must not have paid for a life that he does not get.
        EXPECT_EQ(purse.money, money);
        EXPECT_EQ(purse.gold, gold) << page;
    }
}

// He stands with somebody whom he has just told that he takes the task.
TEST_F(PlayedTrack, NobodyOffersAgainWhatIsAccepted)
{
    ASSERT_TRUE(playFile("new_role.track"));
    // This test has a track of its own, so it sets the delay itself. At 700 the second press,
    // about 130 after the first, comes well before the answer.
    server().setScenario({.delayMs = 700});
    play(
        "press minimappage.xml 4000\nuntil npctalkboxpage.xml\nwait 400\npress npctalkboxpage.xml 2000\n"
        "wait 33\ntap 420 300\nwait 100\npress npctalkboxpage.xml 2000\nwait 1500");
    const auto isAccepted = [](const Cmd::tagParamNotify& request) {
        return Cmd::text(request.function) == "addquest";
    };
    // Counts just the requests that accept a task, as other functions are sent in the same record.
    EXPECT_EQ(std::ranges::count_if(sent<Cmd::tagParamNotify>(), isAccepted), 1);
}

// Of two titles he wears the later one.
TEST_F(LateAnswers, KeepNobodyFromChangingHisMind)
{
    // The second title is tapped 100 after the first, before its answer can have come.
    play(
        "press mainbarpage.xml 7008\nuntil packagepage.xml\npress packagepage.xml 1102\nwait 1000\n"
        "tap 1002 318\nwait 100\ntap 1002 430\nwait 1500");
    EXPECT_TRUE(GetMainPlayer()->GetShowTitleByName("night_walker"));
    // The late answer to the first tap must not put that title back on.
    EXPECT_FALSE(GetMainPlayer()->GetShowTitleByName("lamp_keeper"));
}

TEST_F(LateAnswers, BringWhatWasPaidFor)
{
    // A reference to the server's role, read again after the script has run.
    const host::Role& role = *realm().player();
    OpenQIFUPage(nullptr);
    // The page is closed 33 after he has paid, long before the answer, and still the blessing is
    // counted.
    play("wait 1000\npress praypage.xml 3000\nwait 33\npress praypage.xml 1001\nwait 2000");
    EXPECT_EQ(numberOf(role, "PAY_BLESS_COUT"), 1);
    EXPECT_EQ(numberOf(role, "DW_CUR_PRAY_MONEY"), 0);

    // Two sweeps are shown one after the other.
    constexpr unsigned kLeave = 4001;
    play("server give saodangjuanzhou 11\nwait 500");
    OpenSweepPage(1001, 0);
    // The second sweep is asked for 33 after the first, so both are under way when the first
    // reward is shown.
    play(
        "until scenesweeppage.xml\nwait 500\npress scenesweeppage.xml 5004\nwait 33\n"
        "press scenesweeppage.xml 5005\nuntil scenesweeprewardpage.xml\nwait 10000");
    const ga::ui::Control& leave = *GetPageDialog<CSceneSweepRewardPage>()->GetControl(kLeave);
    EXPECT_FALSE(leave.IsVisible());
    play("shot build/tracks/late_answers/sweeps.png\npress scenesweeprewardpage.xml 4001");

    // His life comes, too, though he would leave by now.
    play(
        "server scene 1001\narrive\nwait 1000\nserver kill\nuntil failpage.xml\nwait 400\n"
        "press failpage.xml 2000\nwait 33");
    // The page does not leave this button to a script's press: its place is looked up for a real
    // tap in the next line.
    const RECTF& giveUp = GetPage<CFailPage>()->RectOf(2001);
    // The cast comes before the division, so the centre is a whole number as %d needs it: edges of
    // 100 and 201 give 150.
    play(formatText("tap %d %d\nwait 2000", static_cast<int>(giveUp.left + giveUp.right) / 2,
                    static_cast<int>(giveUp.top + giveUp.bottom) / 2));
    // He tried to give up right after paying, but the life that was paid for wins: he stays in the
    // scene and is alive.
    EXPECT_EQ(GetCurrentSceneID(), 1001);
    EXPECT_GT(GetMainPlayer()->GetHP(), 0u);
}

}  // namespace
