/*
 * Drives the game with scripted touches and checks what hurried, repeated or misplaced taps bring
 * about. A test plays a track file to reach a known player, opens pages by touch, by server call
 * or directly, taps, and then looks at the player, the open pages or the requests that the server
 * has received. HastyThumb holds the shared steps, and the parameterised fixtures derived from it
 * repeat a test at several paces or delays. Loops over a table that delay the server's answers do
 * so after the page has opened, and lift the delay before goHome(), so that it does not slow the
 * preparation of the next round.
 */
#include <map>
#include <ranges>
#include <utility>

#include "Classes/kit/questions.h"
#include "Classes/lua/lua_script.h"
#include "Classes/net/records/session.h"
#include "Classes/net/records/unions.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/message_box.h"
#include "Classes/openers/shops.h"
#include "Classes/openers/stages.h"
#include "Classes/screens/bag/packagepage.h"
#include "Classes/screens/common/gamepromptpage.h"
#include "Classes/screens/common/inputnumortextpage.h"
#include "Classes/screens/common/msgboxpage.h"
#include "Classes/screens/common/systempage.h"
#include "Classes/screens/equipment/qianghuapage.h"
#include "Classes/screens/equipment/washrefinepage.h"
#include "Classes/screens/equipment/xiangqianpage.h"
#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/screens/hud/npctalkboxpage.h"
#include "Classes/screens/modes/events/xunbaodialogpage.h"
#include "Classes/screens/modes/thechartspage.h"
#include "Classes/screens/modes/trials/limitkillpage.h"
#include "Classes/screens/shop/shoppingblackpage.h"
#include "Classes/screens/social/chat/chatroompage.h"
#include "Classes/screens/social/partners/mercenarypage1.h"
#include "Classes/screens/social/partners/mercenarypage2.h"
#include "Classes/screens/social/partners/partnersystempage.h"
#include "Classes/screens/social/unions/unionhallpage.h"
#include "Classes/screens/tasks/bountymissionpage.h"
#include "Classes/screens/tasks/dailyactivitypointpage.h"
#include "Classes/screens/tasks/sevendaysgiftpage.h"
#include "Classes/screens/wings/winginfo.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/ui/edit_box.h"
#include "ga/ui/manager.h"
#include "tests/support/played_track.h"

class CHighLadderChallengePage;
class CJingJiChangeMyHpPage;
class CPhysicalBuying;

using ga::language::formatText;

namespace {

// A fight counts as running when its scene is the current one, is awake, and leaves the player
// able to move.
void expectFight()
{
    EXPECT_EQ(GetCurrentSceneID(), 1001);
    EXPECT_FALSE(GetCurrentScene()->IsSleep());
    EXPECT_FALSE(GetMainPlayer()->IsInCannotMove());
}

TEST_F(PlayedTrack, TapsReachWhatTheyAreMeantFor)
{
    ASSERT_TRUE(playFile("taps.track"));
    expectFight();

    // The request to leave is lost with the link, and goes out with the next one.
    play(
        "press namebarpage.xml 2000\nuntil msgboxpage.xml\nwait 300\nserver cut\nwait 500\n"
        "press msgboxpage.xml 1002\nwait 500\npress msgboxpage.xml 1002\narrive");
    EXPECT_EQ(GetCurrentSceneID(), 1000);
}

// His thumb knows where they are going to stand.
TEST_F(PlayedTrack, TheTownsIconsCanBeTappedWhileTheySlide)
{
    ASSERT_TRUE(playFile("veteran.track"));
    const std::string kFolds = "press mainbarpage.xml 6000\n";
    // The place is read and turned into text before the icons are folded, so the tap goes to where
    // the icon will stand and not to where it is passing.
    const RECTF& place = GetPage<CMainBarPage>()->RectOf(7002);
    const std::string tap = "tap " + std::to_string((place.left + place.right) / 2) + " " +
                            std::to_string((place.top + place.bottom) / 2);
    // The first press folds the icons away and has a second to finish. The next one brings them
    // back, and only 100 ms later the tap comes, while they still slide.
    play(kFolds + "wait 1000\n" + kFolds + "wait 100\nshot build/tracks/taps/sliding.png\n" + tap +
         "\nuntil mygameunioninfopage.xml 3");
}

// The first one wears the sword, which closes the page above the bag. There its button would put all in
// order.
TEST_F(PlayedTrack, TheSecondOfTwoQuickTapsReachesNoPageBelow)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("press mainbarpage.xml 7008\nuntil packagepage.xml\nwait 300");
    const RECTF cell = GetPage<CPackagePage>()->GetGoodsRectByOrgName("iron_sword");
    const std::string first = GetMainPlayer()->GetGoodsByPosInBags(0)->GetOrigName();
    // The second tap at 973 64 follows the first with just a tap of another finger in between.
    // That other touch must not make it count as a fresh, intended one.
    play("tap " + std::to_string(cell.left + 40) + " " + std::to_string(cell.top + 40) +
         "\nuntil equipgooddescpage.xml\nwait 300\ntap 973 64\nfinger 1\ntap 156 156\nfinger 0\n"
         "tap 973 64\ngone equipgooddescpage.xml\n"
         "wait 500\nshot build/tracks/taps/worn.png");
    EXPECT_EQ(GetMainPlayer()->GetGoodsByPosInBags(0)->GetOrigName(), first);
    // The same tap, now meant for the bag, does change the order. This proves that its button lies
    // at that place, without which the check above would pass for nothing.
    play("tap 973 64\nwait 500");
    const std::string sorted = GetMainPlayer()->GetGoodsByPosInBags(0)->GetOrigName();
    EXPECT_NE(sorted, first);

    // The left thumb steers, until the first tap of the right one opens the bag.
    play("press packagepage.xml 1001\nserver remove " + sorted +
         "\nwait 1000\ndown 156 156\nmove 230 156\nwait 200\nfinger 1\ntap 990 64\nuntil packagepage.xml\n"
         "tap 990 64\nwait 500");
    // What lay in the first place was removed, which left a gap. Sorting would fill it, so the gap
    // shows that the second tap on 990 64 did not reach the bag's button.
    EXPECT_FALSE(GetMainPlayer()->GetGoodsByPosInBags(0));
}

TEST_F(PlayedTrack, APopUpKeepsTapsFromWhatItDims)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play(
        "server call touch_activity 4\nwait 200\nserver call touch_activity 38\nuntil "
        "monthcardpage.xml\nwait 200");
    // Copied before the drag. The position is compared twice: after an attempt to steer through
    // the pop-up, and after a tap on somebody he would otherwise walk to.
    const float x = GetMainPlayer()->GetPosX();
    play("down 157 160\nwait 100\nmove 240 160\nwait 500\nup\nwait 100");
    EXPECT_EQ(GetMainPlayer()->GetPosX(), x);
    play("tap 965 290\nwait 1500");  // the storyteller
    EXPECT_FALSE(IsPageOpen<NpcTalkBoxPage>());
    EXPECT_EQ(GetMainPlayer()->GetPosX(), x);
}

constexpr unsigned kFirstLine = 4004;  // of the washing

// Starts every test from the veteran's track and offers the steps that the tests and the derived
// fixtures share. Taps go to fixed places, as those of a thumb do, and goHome() clears the screen
// between the rounds of a table.
class HastyThumb : public PlayedTrack {
protected:
    void SetUp() override { ASSERT_TRUE(playFile("veteran.track")); }

    // The pause runs from one tap to the next, of which 66 ms are set aside for the tap itself:
    // 130 gives a wait of 64. It must not be less than 66. The closing 600 ms let the game settle
    // before the caller looks.
    void tap(platform::Point place, int times, int pause = 130)
    {
        std::string taps;
        for (int i = 0; i < times; ++i)
            taps += formatText("tap %d %d\nwait %d\n", static_cast<int>(place.x), static_cast<int>(place.y),
                               pause - 66);
        play(taps + "wait 600");
    }
    // Plays on until the control can be found, then keeps the place where it was at that moment.
    // Later taps land there even if the control moves, goes gray or gives way to another one,
    // which is what these tests are about. A failed assertion ends just this helper, not the test
    // that called it.
    void press(const char* layout, unsigned id, int times, int pause = 130)
    {
        std::optional<platform::Point> place;
        ASSERT_TRUE(
            playUntil([&] { return (place = platform::app()->findControl(layout, id)).has_value(); }));
        tap(*place, times, pause);
    }
    // Needs something worn at place 4. The UUID is what the pages for equipment are opened with.
    static std::string boots() { return GetMainPlayer()->GetGoodsByPosInEquip(4)->GetUUID(); }
    void goHome()
    {
        GetInterface()->HideAll();
        SetGameState(E_MAINLOOP);
        play("wait 500");
    }
    // How often the server was asked for the same thing, the time apart, after so many requests.
    int timesAsked(size_t before)
    {
        // The map is keyed by the whole content of a request, so two requests are the same when
        // every byte agrees. For A, A, B the counts are 2 and 1, and the result is 2. The requests
        // are taken by value, because their serial is overwritten.
        std::map<std::vector<uint8_t>, int> times;
        for (std::vector<uint8_t> request : server().requests() | std::views::drop(before)) {
            // The serial is blanked out, as it would make two requests for the same thing look
            // different.
            std::fill_n(&request[offsetof(Cmd::t_NullCmd, serial)], sizeof Cmd::t_NullCmd::serial, 0);
            // Requests for the server's time are left out by their second byte. They repeat on
            // their own and would hide what the taps have caused.
            if (request[1] != Cmd::tagServerTime().byParam)
                ++times[request];
        }
        return times.empty() ? 0 : std::ranges::max(times | std::views::values);
    }
};

TEST_F(HastyThumb, DoesOnceWhatItAsksForTwice)
{
    play(
        "press mainbarpage.xml 7002\nuntil mygameunioninfopage.xml\nwait 300\n"
        "press mygameunioninfopage.xml 20000\nuntil unionbuildingpage.xml\nwait 500");
    // The stall puts half a second between the taps during which the game draws no frame, so both
    // may be handled before it has shown what the first one did.
    play("tap 475 130\nstall 500\ntap 475 130\nwait 600");
    const auto isRaise = [](const Cmd::tagUnionBuilding& request) {
        return request.op == request.kRaiseBuilding;
    };
    EXPECT_EQ(std::ranges::count_if(sent<Cmd::tagUnionBuilding>(), isRaise), 1);
    play("press unionbuildingpage.xml 10000\nwait 300\npress mygameunioninfopage.xml 1000");

    play("server give saodangjuanzhou 9\nwait 500");
    const int stamina = GetMainPlayer()->GetVarInt("VIT_POINT");
    OpenSweepPage(1001, 0);
    press("scenesweeppage.xml", 5005, 2);
    // One sweep takes 6. Had both taps counted, 12 would be missing.
    EXPECT_EQ(GetMainPlayer()->GetVarInt("VIT_POINT"), stamina - 6);
}

// These buttons stay where they are, and what they bring shows only after he has tapped five times.
class HastyBuyer : public HastyThumb, public testing::WithParamInterface<int> {};
// 130 stands for a double tap and 280 for somebody who taps again out of impatience. The test
// below draws the line between them at 240 and taps twice or three times accordingly.
INSTANTIATE_TEST_SUITE_P(Paces, HastyBuyer, testing::Values(130, 280));

TEST_P(HastyBuyer, PaysOnceOverASlowLink)
{
    // Returns a function that opens a page as its icon would, by two calls from the server: first
    // the group, then the entry in it. Group and id are copied, since the function is called long
    // after icon() has returned.
    const auto icon = [this](int group, int id) {
        return [=, this] {
            play(formatText("server call touch_activity %d\nserver call touch_activity %d", group, id));
        };
    };
    // A button is given either by its id, or by a place if the page draws it itself. An id of 0
    // means that the place counts.
    const struct {
        const char* what;
        std::function<void()> open;
        const char* layout;
        unsigned control = 0;
        platform::Point place = {};   // where the page draws the button itself
        bool countsSlowTaps = false;  // he buys one by one
    } deals[] = {
        {"goods of the black market", icon(5, 51), "shoppingblackpage.xml", 0, {460, 425}, true},
        {"other goods", icon(5, 51), "shoppingblackpage.xml", 0, {878, 74}},
        {"goods for merit", icon(5, 53), "shoppingscorepage.xml", 0, {482, 390}, true},
        {"goods for a guild", icon(5, 54), "shoppingunionpage.xml", 0, {482, 390}, true},
        {"the gift of a level", icon(4, 33), "korvanlevelgiftbag.xml", 0, {425, 284}},
        {"the reward of a day", icon(3, 11), "dailyactivitypointpage.xml", 0, {967, 339}},
        {"other bounties", icon(3, 12), "bountymissionpage.xml", 4001},
        {"a blessing", [] { OpenQIFUPage(nullptr); }, "praypage.xml", 3000},
        {"the guild's funds", OpenPage<CUnionHallPage>, "unionhallpage.xml", 3000},
        {"washing", [] { OpenPage<CWashRefinePage>(boots(), 1); }, "washrefinepage.xml", 3001},
        {"a lucky card",
         [=, this] {
             // The tap that turns the card is part of the opening. The taps under test follow at
             // the same place and must pay for one card.
             icon(4, 31)();
             play("until luckydrawpage.xml\nwait 1000\ntap 568 108");  // turns it
         },
         "luckydrawpage.xml",
         0,
         {568, 108}},
        {"other carts", icon(6, 68), "suppliestoescortpage.xml", 4000},  // comes back with the town
    };
    for (const auto& [what, open, layout, control, place, countsSlowTaps] : deals) {
        // Where he buys one by one, taps 280 ms apart are separate wishes, and asking more than
        // once would be right.
        if (countsSlowTaps && GetParam() > 240)
            continue;
        open();
        play(std::string("until ") + layout + "\nwait 1000");
        // 700 ms outlast all the taps: two come at 0 and 130, three at 0, 280 and 560. So each
        // repeated tap falls into the time in which the first request is still unanswered.
        server().setScenario({.delayMs = 700});
        const size_t before = server().requests().size();
        const int taps = GetParam() < 240 ? 2 : 3;  // a double tap, or somebody who waits for the server
        control ? press(layout, control, taps, GetParam()) : tap(place, taps, GetParam());
        // Longer than the delay, so that a second request which was merely held back until the
        // answer would be counted as well.
        play("wait 2000");
        EXPECT_EQ(timesAsked(before), 1) << what;
        server().setScenario({});
        goHome();
    }
}

// Gives 1 or 0, so that an open page can be counted like gold or goods: a page that opens changes
// the count by 1, and two of them can be added up.
template <class P>
int isOpen()
{
    return IsPageOpen<P>();
}

// At once, and on a phone that waits 300 ms for each answer.
class HastyTaps : public HastyThumb, public testing::WithParamInterface<uint32_t> {};
INSTANTIATE_TEST_SUITE_P(Answers, HastyTaps, testing::Values(0, 300), testing::PrintToStringParamName());

TEST_P(HastyTaps, MeanWhatHeHasSeen)
{
    const auto repeat = [](int times, const std::string& taps) {
        std::string all;
        for (int i = 0; i < times; ++i)
            all += taps;
        return all;
    };
    const auto gold = [] { return static_cast<int>(GetMainPlayer()->GetGold()); };
    const auto scene = [] { return GetCurrentSceneID(); };
    // Declared ahead of the table because a row counts requests from it by reference. It gets its
    // value anew in each round.
    size_t before = 0;
    const struct {
        const char* what;
        std::string open;
        std::string taps;
        std::function<int()> count;
        // By how much the count may differ once the taps are over. For a page that should stay
        // closed or stay open it is 0, for the five goods 5.
        int change;
        // For what no track command opens. It runs after the row's own commands.
        void (*show)() = [] {};
    } hurries[] = {
        {"five goods of the guild's shop",
         "server call touch_activity 5\nserver call touch_activity 54\nuntil shoppingunionpage.xml",
         repeat(5, "tap 490 383\nwait 300\n"), [&] { return timesAsked(before); }, 5},
        {"the right list after the wrong one", "press mainbarpage.xml 8002\nuntil thechartspage.xml",
         "tap 117 375\nwait 180\ntap 117 303\n",
         [] { return int{GetPage<CTheChartsPage>()->GetControl(2007)->IsVisible()}; }, 1},
        {"rewards in rows that change places",
         "server set seven_days_11 2\nserver set seven_days_12 2\nserver call touch_activity 4\n"
         "server call touch_activity 32\nuntil sevendaysgiftpage.xml",
         "tap 1012 292\nwait 230\ntap 1012 178\n", isOpen<CSevenDaysGiftPage>, 0},
        {"two rewards of a day",
         "server call touch_activity 3\nserver call touch_activity 11\nuntil dailyactivitypointpage.xml",
         "tap 967 339\nwait 230\ntap 967 339\n", isOpen<CDailyActivityPointPage>, 0},
        {"a bounty, without setting out",
         "server call touch_activity 3\nserver call touch_activity 12\nuntil bountymissionpage.xml",
         "tap 990 70\nwait 230\ntap 990 70\n", isOpen<CBountyMissionPage>, 0},
        {"a free blessing", "server call touch_activity 3\nserver call touch_activity 15\nuntil praypage.xml",
         repeat(25, "tap 230 97\nwait 330\n"), gold, 0},
        {"a free sprite",
         "press mainbarpage.xml 7005\nuntil spritemainpage.xml\npress spritemainpage.xml 7000\n"
         "until spritecollectpage.xml",
         repeat(25, "tap 460 54\nwait 330\n"), gold, 0},
        {"one cart too many",
         "server call touch_activity 6\nserver call touch_activity 69\nuntil suppliesplunderedpage.xml\n"
         "wait 500\ntap 1076 278\nuntil msgboxpage.xml",
         "tap 723 217\nwait 100\ntap 723 217\n", scene, 0},
        {"a bout on the ladder",
         "press luaactivitypage.xml 6\npress luaactivitypage.xml 61\nuntil exercisebrowsepage.xml\nwait 500\n"
         "tap 200 132\narrive\nuntil highladderchallengepage.xml\nwait 1000\n"
         "press highladderchallengepage.xml 2802\nuntil msgboxpage.xml",
         "tap 568 220\nwait 300\ntap 568 220\n", isOpen<CJingJiChangeMyHpPage>, 0},
        {"throws of the dice", "", repeat(3, "tap 464 221\nwait 200\n"), gold, 0,
         [] {
             // This row has no commands to open its page, so the page is opened directly, in the
             // state that asks about more throws.
             GetPage<CXunbaoDialogPage>()->Open(CXunbaoDialogPage::kQuestion, "",
                                                CXunbaoDialogPage::kNoThrows);
         }},
    };
    for (const auto& [what, open, taps, count, change, show] : hurries) {
        play(open);
        show();
        play("wait 1000");
        server().setScenario({.delayMs = GetParam()});
        before = server().requests().size();
        // Taken after the page has opened, so what the opening itself changed does not count. The
        // 3 s after the taps give delayed answers time to arrive.
        const int countBefore = count();
        play(taps + "wait 3000");
        EXPECT_EQ(count() - countBefore, change) << what;
        server().setScenario({});
        goHome();
    }
}

// Taps on and on, with this pause. Of a slow phone's, too.
class TapsOn : public HastyThumb, public testing::WithParamInterface<std::tuple<int, uint32_t>> {};
// Three paces times two delays, so the test runs six times.
INSTANTIATE_TEST_SUITE_P(Paces, TapsOn,
                         testing::Combine(testing::Values(130, 300, 500), testing::Values(0, 300)));

TEST_P(TapsOn, ThroughWhatIsFreeButPaysNothingUnread)
{
    // Taps one place for twelve seconds, whatever comes to lie there. A pause of 130 makes 93
    // taps, 300 makes 40 and 500 makes 24. The delay ends before the last wait, in which the
    // outstanding answers come in.
    const auto tapOn = [this](const char* place, const std::string& open) {
        play(open);
        const auto [pause, delay] = GetParam();
        server().setScenario({.delayMs = delay});
        for (int time = 0; time < 12000; time += pause)
            play(formatText("tap %s\nwait %d", place, pause - 66));
        server().setScenario({});
        play("wait 3000");
    };
    const uint32_t gold = GetMainPlayer()->GetGold();
    tapOn("460 54",
          "press mainbarpage.xml 7005\nuntil spritemainpage.xml\npress spritemainpage.xml 7000\n"
          "until spritecollectpage.xml\nwait 1000");
    EXPECT_EQ(GetMainPlayer()->GetGold(), gold) << "a sprite is free, the next one isn't";
    // Where the button to skip what ten have brought lies over that for ten more.
    tapOn("680 78", "tap 680 54\nwait 1500");
    // Compared with the gold at the very start, since the first round of taps was to cost nothing.
    // Ten sprites cost 1680; had the taps bought ten more, 3360 would be gone.
    EXPECT_EQ(GetMainPlayer()->GetGold(), gold - 1680);
    goHome();

    tapOn("475 395",
          "server scene 1001\narrive\nserver call autofight\nuntil scorepage.xml 240\nwait 6900\n"
          "tap 568 60\ntap 568 60\nwait 300");
    // Read from the server's record of the player, so a card that was paid for would show even if
    // the page hid it.
    const auto& cards = realm().player()->cards;
    EXPECT_EQ(cards[0], 1);
    EXPECT_EQ(cards[1], 0);
}

// The crosses of three pages lie at the same place.
TEST_F(HastyThumb, ClosesOnePageAfterTheOther)
{
    OpenPage<CPackagePage>();
    OpenPage<CTheChartsPage>();
    OpenQIFUPage();
    play("wait 1000");
    // One tap for each page, about 300 ms apart. The cross of the next page must work although it
    // has only just come to the front.
    for (int i = 0; i < 3; ++i)
        play("tap 1096 604\nwait 234");
    EXPECT_FALSE(ga::ui::Manager::GetInstance()->GetPopUpDialog());

    // The same with a page of equipment above the bag, where two taps have to be enough.
    OpenPage<CPackagePage>();
    OpenPage<CQianghuaPage>(boots(), 1);
    play("wait 1000\ntap 1096 604\nwait 234\ntap 1096 604\nwait 234");
    EXPECT_FALSE(ga::ui::Manager::GetInstance()->GetPopUpDialog());

    // What the first one tells the server stays unanswered.
    OpenPage<CSystemPage>(false, false);
    play("wait 1000\nserver mute\ntap 1096 604\nwait 1500");
    // The bag is opened while that message is still unanswered. Closing a page costs nothing, so
    // its cross must not wait for the server.
    OpenPage<CPackagePage>();
    play("wait 1000\ntap 1096 604\nwait 100");
    EXPECT_FALSE(ga::ui::Manager::GetInstance()->GetPopUpDialog());
}

TEST_F(HastyThumb, CanAnswerTheNextQuestionWhileTheServerOwesTheLastAnswer)
{
    bool isAnswered = false;
    play("server mute");
    // The purchase goes to a silent server, so its answer stays due for the rest of the test.
    Ask("1", [] { GetMainPlayer()->BuyVIT(0, 0); });
    play("wait 1000\ntap 413 217\nwait 1500");
    // This answer needs nothing from the server and must get through within 100 ms of the tap.
    Ask("2", [&] { isAnswered = true; });
    play("wait 600\ntap 413 217\nwait 100");
    EXPECT_TRUE(isAnswered);
}

// The question would tell him the old price, or sell the same again.
TEST_F(HastyThumb, IsNotAskedToPayAgainWhileTheServerOwesTheAnswer)
{
    const std::string yes = "press msgboxpage.xml 1002";
    const std::string icon = "server call touch_activity 6\nserver call touch_activity ";
    // Each sale is opened, asked about and paid for. Then the button is tapped again before the
    // answer has come: no question may appear, and just one request may have gone out. After the
    // answer the question may come again.
    const struct {
        const char* what;
        int scene;
        std::string open, ask, pay;
        // Taken from the member before it, so ask has to be declared first. A row names another
        // place where the button can be tapped beside the open question.
        std::string askAgain = ask;  // maybe elsewhere
        bool mayBuyMore = true;      // at once; else the button is for what he has bought
        void (*show)() = [] {};
    } sales[] = {
        {"a level of the guild", kLanternMarket,
         "press mainbarpage.xml 6000\nwait 600\npress mainbarpage.xml 7002\nuntil mygameunioninfopage.xml",
         "tap 964 458", yes},
        {"the keeper's health", 979, "until foreverguardpage.xml\nwait 12000", "tap 1030 608", yes},
        {"goods of the pedlar", kFerry, "tap 844 330\nuntil shoppage.xml", "tap 856 108", yes},
        {"an exchange", kFerry, "server give ember 60\ntap 1028 330\nuntil shopconvertpage.xml",
         "tap 856 108", yes},
        {"one more fight on the ladder", scene_id::kLadder,
         "server set FM_LADDER_COUNT 99\nuntil highladderchallengepage.xml", "tap 370 225", yes,
         "tap 535 225", false},
        {"the way into a cave", kLanternMarket,
         "server set ENTER_ZZD 2\n" + icon +
             "77\nuntil fightstagepage.xml\nwait 300\ntap 694 104\nuntil spidercavespage.xml",
         "tap 1012 54", yes, "tap 878 54", false},
        {"stamina", kLanternMarket, "server set VIT_POINT 0", "tap 223 561", "press physicalbuying.xml 2000"},
        {"throws of the dice", 960, "until xunbaomainpage.xml\nserver set scenehunttimes 0", "tap 1004 268",
         "press xunbaodialogpage.xml 1003", "tap 1004 268", false},
        {"a commodity of the salary", kLanternMarket,
         "press simpleinfopage.xml 9000\npress salaryhome.xml 500\nuntil salaryexchangepage.xml\nwait 300\n"
         "tap 875 538\nwait 300\ndrag 484 260 484 460 300\nwait 500",
         "tap 926 236",
         "press salarymsg.xml 2903\npress salarymsg.xml 3001\ntype 13800138007\npress salarymsg.xml 4001\n"
         "type A\npress salarymsg.xml 5001\ntype 3\nkey back\nwait 700\ntap 433 156",
         "tap 926 236", false},
        {"a mercenary", kLanternMarket, "until mercenarypage2.xml", "tap 568 472", yes, "tap 568 472", true,
         [] { GetPage<CMercenaryPage2>()->Open(CMercenaryPage2::kHires); }},
        // These come back with the town.
        {"one more cart", kLanternMarket,
         "server set zp_day_use_protect_count 9\n" + icon + "68\nuntil suppliestoescortpage.xml",
         "tap 1008 146", yes, "tap 1008 146", false},
        {"stamina for a sweep", kLanternMarket,
         "server set VIT_POINT 0\n" + icon +
             "60\nuntil customsselectpage.xml\nwait 300\npress customsselectpage.xml 2000\n"
             "press sceneselectpage.xml 4000\nuntil scenesweeppage.xml",
         "tap 666 102", yes, "tap 858 102"},
    };
    const auto popup = [] { return ga::ui::Manager::GetInstance()->GetPopUpDialog(); };
    play("press mainbarpage.xml 7002\nuntil mygameunioninfopage.xml");
    // Set directly in the server's realm before the table runs, as its first row buys a level for
    // the guild.
    for (host::Union& guild : realm().unions | std::views::values)
        guild.exp = guild.funds = 100'000;
    goHome();
    for (const auto& [what, scene, open, ask, pay, askAgain, mayBuyMore, show] : sales) {
        SCOPED_TRACE(what);
        play(formatText("server scene %d\narrive\nwait 1000", scene));
        show();
        play(open + "\nwait 1000");
        server().setScenario({.delayMs = 300});
        const size_t before = server().requests().size();
        // The page that lies in front before the question. A different pointer later means that a
        // question covers it, the same one that nothing does.
        const ga::ui::Dialog* page = popup();
        play(ask + "\nwait 700");
        EXPECT_NE(popup(), page);
        // The tap comes 100 ms after paying and is looked at 66 ms later, well within the 300 ms
        // that the answer takes.
        play(pay + "\nwait 100\n" + askAgain + "\nwait 66");
        EXPECT_EQ(popup(), page);
        play("wait 1000");
        // Counted after another second, so that a request which was only put off would not be
        // missed.
        EXPECT_EQ(timesAsked(before), 1);
        // With the answer in, the same tap must ask again. Otherwise the button would stay dead
        // after the first purchase.
        if (mayBuyMore) {
            play(askAgain + "\nwait 500");
            EXPECT_NE(popup(), page);
        }
        server().setScenario({});
        goHome();
    }

    // What a script offers him meanwhile comes.
    play("server set VIT_POINT 0\nwait 100");
    TouchGouMaiTiLi();
    play("wait 700");
    server().setScenario({.delayMs = 300});
    play("press physicalbuying.xml 2000\ngone physicalbuying.xml");
    // Called as a script would do it and not by a tap. It must open its page at once, although the
    // answer to the purchase is still due.
    TouchGouMaiTiLi();
    EXPECT_TRUE(IsPageOpen<CPhysicalBuying>());
    server().setScenario({});
    goHome();

    // No answer is due to what costs nothing: he has stayed in the fight, and wants to leave after all.
    play(
        "server scene 1001\narrive\nwait 1000\nserver mute\ntap 1100 599\nwait 700\ntap 723 217\nwait 400\n"
        "tap 1100 599\nwait 100");
    // He has answered the first question with no, so nothing is owed even though the server is
    // silent, and the second tap on the button has to ask again.
    EXPECT_TRUE(IsPageOpen<CMsgBoxPage>());
}

// It says yes to what leads to another one.
TEST_F(HastyThumb, KeepsAQuestionWhileTheNextOneHasToWait)
{
    play("server set VIT_POINT 0\nwait 100");
    TouchGouMaiTiLi();
    play("wait 700");
    server().setScenario({.delayMs = 1500});
    play("press physicalbuying.xml 2000\ngone physicalbuying.xml");
    // Here the same call comes from a yes. While the purchase is unanswered its page has to wait,
    // and the question stays open so that the yes is not lost.
    Ask("1", TouchGouMaiTiLi);
    play("wait 700\npress msgboxpage.xml 1002\nwait 100");
    EXPECT_TRUE(IsPageOpen<CMsgBoxPage>());
    // By now the 1500 ms are over, and the same yes leads on.
    play("wait 2000\npress msgboxpage.xml 1002\nwait 100");
    EXPECT_TRUE(IsPageOpen<CPhysicalBuying>());
}

TEST_F(HastyThumb, PaysWhenItHasSeenALaterQuestion)
{
    bool isPaid = false;
    Ask("1", [] {});
    play("wait 1000\ntap 413 217\nwait 100");
    // Whether gold may be paid is asked inside the answer, because it depends on the tap that is
    // being handled. This question has been in view for 600 ms before its yes, so an earlier tap
    // at the same place must not count against it.
    Ask("2", [&] { isPaid = MayPayGold(5); });
    play("wait 600\ntap 413 217\nwait 100");
    EXPECT_TRUE(isPaid);
}

// The edge of the button for it lies where the question has its yes.
TEST_F(HastyThumb, PaysOnceForTheRestOfAFightWhenItHasRead)
{
    play(
        "server call play_idle\nuntil guajipage.xml\nwait 1000\ntap 482 220\nwait 200\ntap 482 220\n"
        "wait 250\ntap 482 220\nwait 100");
    // The last tap came 250 ms after the one before, too soon to have read the question. So it
    // must still be open.
    EXPECT_TRUE(IsPageOpen<CMsgBoxPage>());
    server().setScenario({.delayMs = 300});
    play("wait 1000\ntap 482 220\nwait 100\ntap 700 226\nwait 66");
    // The first tap said yes. The second one falls on the button while the answer is due, and must
    // not bring the question back.
    EXPECT_FALSE(IsPageOpen<CMsgBoxPage>());
    play("until comresultpage.xml");
}

// Its goods change each minute.
TEST_F(HastyThumb, BuysNothingThatTheBlackMarketHasJustPutThere)
{
    play(
        "server call touch_activity 5\nserver call touch_activity 51\nuntil shoppingblackpage.xml\nwait "
        "3000");
    // Looks the offers up at each call, as they are replaced while the test runs.
    const auto first = [] { return GetPage<CShoppingBlackPage>()->GetOffers()[0].key; };
    const std::string before = first();
    ASSERT_TRUE(playUntil([&] { return first() != before; }));
    const auto isSold = [] { return GetPage<CShoppingBlackPage>()->GetOffers()[0].isSold; };
    // Comes right after the goods have changed, so it is meant for the old ones. The 600 ms that
    // tap() waits afterwards are enough for the next tap to count.
    tap({460, 425}, 1);
    EXPECT_FALSE(isSold());
    tap({460, 425}, 1);
    EXPECT_TRUE(isSold());
    // Nor what he has just paid to see.
    play("tap 878 74\nwait 100\ntap 460 425\nwait 600");
    // The first of these taps brings other goods, and 100 ms later the second one meets them
    // unseen.
    EXPECT_FALSE(isSold());
}

// To and fro between a button and the yes, below which something else lies.
TEST_F(HastyThumb, PressesNothingButWhatItHasChosen)
{
    // Taps the button and the place of the yes in turn, eight times, without looking whether a
    // question is there. A yes that comes too early or too late falls on whatever lies below it.
    const auto goToAndFro = [this](const char* button, int pause, uint32_t delay) {
        server().setScenario({.delayMs = delay});
        for (int i = 0; i < 8; ++i)
            play(formatText("tap %s\nwait %d\ntap 413 217\nwait %d", button, pause - 66, pause - 66));
        server().setScenario({});
        play("wait 2000");
    };
    play("server scene 2000\narrive\nwait 1000\ntap 844 330\nuntil shoppage.xml\nwait 1000");
    const auto runes = [] { return GetMainPlayer()->GetGoodsAmountInBags("qianghuafuwen"); };
    const unsigned gold = GetMainPlayer()->GetGold();
    // Pace and delay are paired so that the answer comes now before and now after the next tap.
    for (const auto& [pause, delay] : {std::pair(130, 300u), {280, 300u}, {280, 700u}, {600, 700u}}) {
        SCOPED_TRACE(formatText("%d %u", pause, delay));
        const int before = runes();
        goToAndFro("856 108", pause, delay);
        // Being careful must not stop the trade: of eight rounds at least three have to succeed,
        // so 5 runes must become 8 or more.
        EXPECT_GT(runes(), before + 2);
        EXPECT_EQ(GetMainPlayer()->GetGold(), gold);
    }
    // The same to and fro with little money, to see that the taps do not spend gold in its place.
    play("server set money 900\nwait 100");
    goToAndFro("856 108", 300, 0);
    EXPECT_EQ(GetMainPlayer()->GetGold(), gold) << "those cost money";

    // He has bought one more fight, and chooses whom he meets.
    play(
        "server set FM_LADDER_COUNT 4\nserver scene 1109\narrive\nuntil highladderchallengepage.xml\nwait "
        "700\n"
        "tap 1036 82\nwait 2500\ntap 568 217\nwait 1500");
    goToAndFro("1036 152", 300, 300);
    // The one fight he bought cost 10. Sixteen more taps around the buttons must neither buy
    // another nor leave the page.
    EXPECT_EQ(GetMainPlayer()->GetGold(), gold - 10);
    EXPECT_TRUE(IsPageOpen<CHighLadderChallengePage>());
}

// What any touch sends away needs no pause.
TEST_F(HastyThumb, ReadsOnAtThreeTapsASecond)
{
    // Three prompts wait in a row. Seven taps, each followed by 267 ms, have to be enough to clear
    // them all.
    for (int card = 1; card <= 3; ++card)
        GetPage<CGamePromptPage>()->AddPromptNow(61, card, 30140, 30136, "");
    play("wait 1000");
    for (int taps = 0; taps < 7; ++taps)
        play("tap 568 320\nwait 267");
    EXPECT_FALSE(IsPageOpen<CGamePromptPage>());
}

TEST_F(HastyThumb, PaysForNothingThatItsButtonHasTurnedInto)
{
    play(
        "server give hunqicailiao_huoyan 60\nserver give hunqicailiao_bingshuang 60\n"
        "server give hunqicailiao_judu 60\nserver give hunqicailiao_leiting 60\n"
        "tap 697 55\nuntil wingupdate.xml\nwait 1000");
    // A breakthrough would raise this step, while the cheaper improvement at the same button
    // leaves it as it is.
    const int step = GetMainPlayer()->GetWingInfo()->curStep;
    // Enough taps to pass the point at which the button changes its meaning. With 100 ms in
    // between there is no time to notice it.
    for (int i = 0; i < 12; ++i)
        play("tap 948 68\nwait 100");
    EXPECT_EQ(GetMainPlayer()->GetWingInfo()->curStep, step) << "a breakthrough costs ten times as much";
}

// The answer comes while the finger is down.
TEST_F(HastyThumb, PaysForNothingThatItsButtonTurnsIntoMeanwhile)
{
    play(
        "server give hunqicailiao_huoyan 60\nserver give hunqicailiao_bingshuang 60\n"
        "server give hunqicailiao_judu 60\nserver give hunqicailiao_leiting 60\n"
        "tap 697 55\nuntil wingupdate.xml\nwait 1000");
    // A tap that counts when the finger lifts at 100 ms is answered at about 350. The next touch
    // lasts from 250 to 350, so the button can change between its down and its up.
    server().setScenario({.delayMs = 250});
    const int step = GetMainPlayer()->GetWingInfo()->curStep;
    for (int i = 0; i < 12; ++i)
        play("down 948 68\nwait 100\nup\nwait 150");
    EXPECT_EQ(GetMainPlayer()->GetWingInfo()->curStep, step);
}

TEST_F(HastyThumb, LivesAgainHoweverItHammers)
{
    play("server scene 1001\narrive\nwait 1000");
    server().setScenario({.delayMs = 300});
    // He dies three times. Twice the hammering starts at once, before the page of defeat is
    // awaited; the third time that page is up already and the other thumb is held down on the
    // steering.
    for (const char* otherThumb : {"", "", "until failpage.xml\nwait 800\ndown 156 156\nmove 230 156"}) {
        play(std::string("server kill\n") + otherThumb);
        // Uses a finger of its own, so that the one that steers stays down. Fifteen touches of 33
        // ms with gaps as long make about a second.
        for (int i = 0; i < 15; ++i)
            play("finger 1\ndown 568 176\nwait 33\nup\nwait 33");
        EXPECT_GT(GetMainPlayer()->GetHP(), 0u) << otherThumb;
    }
}

// Any touch closes the prompt, but for one on its button.
TEST_F(HastyThumb, UsesAGiftWhileTheOtherOneRests)
{
    const auto gifts = [] { return GetMainPlayer()->GetGoodsAmountInBags("gift_box"); };
    const int before = gifts();
    play("server give gift_box 1\nuntil quickgetgift.xml\nwait 1500\ndown 150 130\nmove 220 130");
    // The box is still there: the touch that steers has not used it.
    EXPECT_EQ(gifts(), before + 1);
    // The second finger presses the button while the first one is held, and one box must be gone.
    play("finger 1\npress quickgetgift.xml 1001\nwait 1000");
    EXPECT_EQ(gifts(), before);
}

// Every so many ms, while the server takes its time.
class SteadyThumb : public HastyThumb, public testing::WithParamInterface<std::tuple<int, uint32_t>> {};
// Four paces times two delays, so the test runs eight times.
INSTANTIATE_TEST_SUITE_P(Paces, SteadyThumb,
                         testing::Combine(testing::Values(200, 500, 700, 900), testing::Values(0, 300)));

TEST_P(SteadyThumb, IsHeardAgainSoon)
{
    const auto gold = [] { return static_cast<int>(GetMainPlayer()->GetGold()); };
    // Each deed is tapped at one place for eight seconds. The lower bound catches taps that are
    // ignored for too long, the upper one taps that count too often.
    const struct {
        const char* what;
        std::function<void()> open;
        const char* place;
        std::function<int()> look;
        int least, most;  // times that it changes within eight seconds
    } deeds[] = {
        {"the crosses of two pages",
         [] {
             OpenPage<CPackagePage>();
             OpenPage<CTheChartsPage>();
         },
         "1094 603", [] { return isOpen<CPackagePage>() + isOpen<CTheChartsPage>(); }, 2, 2},
        {"one more lucky draw",
         [this] {
             play(
                 "server call touch_activity 4\nserver call touch_activity 31\nuntil luckydrawpage.xml\n"
                 "wait 1000\ntap 568 108\nwait 1000\ntap 568 108\nuntil rewardpage2.xml\nwait 2000");
         },
         "706 86", gold, 4, 5},
        {"a wing", [this] { play("server give feather 100\ntap 624 50\nuntil winginfo.xml"); }, "388 64",
         [] { return GetMainPlayer()->GetGoodsAmountInBags("feather"); }, 2, 2},
        {"a blessing",
         [this] {
             play(
                 "server set PAY_BLESS_COUT 1\nserver call touch_activity 3\n"
                 "server call touch_activity 15\nuntil praypage.xml");
         },
         "230 97", gold, 3, 4},
        {"other goods of the black market, whose price rises",
         [this] {
             play(
                 "server call touch_activity 5\nserver call touch_activity 51\n"
                 "until shoppingblackpage.xml");
         },
         "878 74", gold, 5, 9},
    };
    const auto [pause, delay] = GetParam();
    for (const auto& [what, open, place, look, least, most] : deeds) {
        open();
        play("wait 1000");
        server().setScenario({.delayMs = delay});
        int changes = 0;
        // A pause of 200 makes 40 taps and one of 900 makes 9.
        for (int time = 0, last = look(); time < 8000; time += pause) {
            play(formatText("tap %s\nwait %d", place, pause - 100));
            const int now = look();
            // Counts how often the value differs from the last look, not by how much. The looks
            // 50, 50, 40, 40, 30 make two changes, and two purchases between two looks make one.
            changes += now != std::exchange(last, now);
        }
        EXPECT_GE(changes, least) << what;
        EXPECT_LE(changes, most) << what;
        server().setScenario({});
        goHome();
    }
}

// One rune or ten. He is offered them where he has tapped already.
TEST_F(HastyThumb, BuysNoMaterialBeforeItHasRead)
{
    const auto gold = [] { return GetMainPlayer()->GetGold(); };
    for (const int times : {1, 10}) {
        OpenPage<CQianghuaPage>(boots(), 1);
        // The button of this notice leads to the offer, which then appears under the finger that
        // has just tapped.
        Tell("1", [=] { GetPage<CQianghuaPage>()->GoOn(times); });
        const unsigned before = gold();
        // The first tap closes the notice. The other two follow after 200 and 250 ms, fall on the
        // offer before it can be read, and must not buy.
        play("wait 1000\ntap 515 210\nwait 200\ntap 515 210\nwait 250\ntap 515 210\nwait 500");
        EXPECT_EQ(gold(), before) << times;
        // After a longer look the same tap has to buy, else the offer would be of no use.
        play("wait 600\ntap 515 210\nwait 1000");
        EXPECT_LT(gold(), before) << times;
        goHome();
    }
}

// The second one comes before he can have read what it asks.
TEST_F(HastyThumb, IsAskedOnUntilItHasRead)
{
    bool isPaid = false;
    // The second question is asked from within the answer to the first, so it appears at the same
    // place at once. The two quick taps that follow must leave it open and pay nothing.
    Ask("1", [&] { Ask("2", [&] { isPaid = MayPayGold(5); }); });
    play("wait 1000\ntap 413 217\nwait 200\ntap 413 217\nwait 250\ntap 413 217\nwait 100");
    EXPECT_FALSE(isPaid);
    EXPECT_TRUE(IsPageOpen<CMsgBoxPage>());
    play("wait 600\ntap 413 217\nwait 100");
    EXPECT_TRUE(isPaid);
    EXPECT_FALSE(IsPageOpen<CMsgBoxPage>());
}

// There somebody stands, until the mall opens.
TEST_P(HastyTaps, MeanThePageThatIsComing)
{
    server().setScenario({.delayMs = GetParam()});
    for (const int lag : {0, 700}) {  // of the frame in which his finger comes
        play("tap 293 558\nwait 66\ndown 1005 395");
        // The stall comes while the finger is down. The game then handles the up late, when more
        // has happened than it had drawn.
        runner_.stall(lag);
        play("up\nuntil shoppingmallpage.xml 3\nwait 1000");
        // The second touch landed where somebody stands, but the mall had been called for already.
        // So no talk may open.
        EXPECT_FALSE(IsPageOpen<NpcTalkBoxPage>()) << lag;
        goHome();
    }

    // All about the arena takes a while to come.
    for (const int pause : {600, 900}) {
        // Nothing is compared here. The commands themselves have to succeed: the scene must be
        // reached although the button is tapped twice, and the way back to the town must work.
        play(
            formatText("server call touch_activity 6\nserver call touch_activity 61\n"
                       "until exercisebrowsepage.xml\nwait 500\ntap 936 132\nwait %d\ntap 936 132\narrive\n"
                       "server scene 1000\narrive\nwait 1000",
                       pause));
    }
}

TEST_F(HastyThumb, PaysOnceWhileTheServerIsSilent)
{
    play("press luaactivitypage.xml 5\npress luaactivitypage.xml 54\nuntil shoppingunionpage.xml\nwait 700");
    const size_t before = server().requests().size();
    play("server mute\ntap 490 383\nwait 6000\ntap 490 383\nwait 6000");
    // Twelve seconds without an answer do not make the purchase free to repeat, as the server may
    // still have received it.
    EXPECT_EQ(timesAsked(before), 1);
    play(
        "server cut\nuntil msgboxpage.xml\npress msgboxpage.xml 1002\ngone msgboxpage.xml\nwait 1000\n"
        "tap 490 383\nwait 500");
    // Both requests differ in no more than their serial, so they count as the same one. The new
    // link owes no answer, and the tap must be heard.
    EXPECT_EQ(timesAsked(before), 2) << "the next link knows nothing of that";
}

TEST_F(HastyThumb, UndoesNoToggle)
{
    // Returns a function that reads the pixel when it is called, so one row can be looked at
    // before and after the taps.
    const auto colourAt = [this](int x, int y) { return [=, this] { return pixel(x, y); }; };
    const struct {
        const char* what;
        std::function<void()> open;
        platform::Point place;
        // Returns some value that differs between the two states, a colour or whether something is
        // visible. It need not be read where he taps: the hole for gems is tapped at 230 and
        // looked at 190.
        std::function<uint32_t()> look;  // something that changes with it
    } toggles[] = {
        {"a title",
         [this] { play("press mainbarpage.xml 7008\nuntil packagepage.xml\npress packagepage.xml 1102"); },
         {1002, 318},
         colourAt(1002, 318)},
        {"a hole for gems", [] { OpenPage<CXiangQianPage>(boots(), 1); }, {230, 450}, colourAt(190, 450)},
        {"a lock",
         [] { OpenPage<CWashRefinePage>(boots(), 1); },
         {1047, 450},
         [] { return GetPageDialog<CWashRefinePage>()->GetControl(kFirstLine)->GetTextColor(); }},
        {"a companion",
         [] { OpenPage<CPartnerSystemPage>(1001, 0, 0, CSceneSelectPage::kFromMap); },
         {500, 380},
         colourAt(500, 380)},
        {"the channels",
         [this] {
             play(
                 "press mainbarpage.xml 6000\nwait 1000\npress chatpage.xml 6001\nuntil "
                 "chatroompage.xml\npress chatroompage.xml 3000");
         },
         {236, 54},
         [] { return uint32_t{GetPageDialog<CChatRoomPage>()->GetControl(4001)->IsVisible()}; }},
    };
    for (const auto& [what, open, place, look] : toggles) {
        open();
        play("wait 1000");
        const uint32_t before = look();
        // If both taps counted, the second would undo the first, and the value would be the old
        // one again.
        tap(place, 2);
        EXPECT_NE(look(), before) << what;
        goHome();
    }
}

TEST_F(HastyThumb, StepsAndRaisesAsOftenAsItTaps)
{
    OpenPage<CInputNumOrTextPage>(EINPUT_SCORE_SHOP, "", 99u, 1u);
    // Starts at 1, and five steps make 6. Here no quick tap may be dropped, unlike where something
    // is paid for.
    press("inputnumortextpage.xml", 2002, 5);
    EXPECT_EQ(GetPageDialog<CInputNumOrTextPage>()->Get<ga::ui::EditBox>(2000).GetEditTextUTF8(), "6");
    goHome();

    play(
        "press mainbarpage.xml 7007\nuntil skillordinarypage.xml\nwait 1000\ntap 190 330\nwait 700\n"
        "press skillordinarypage.xml 1006\nwait 700");
    // Adds up the levels of all skills, so it does not matter which one the button raises.
    const auto levels = [] {
        int sum = 0;
        for (const auto& [id, level] : GetMainPlayer()->m_skills.levels)
            sum += level;
        return sum;
    };
    const int before = levels();
    press("skillordinarypage.xml", 1006, 4);
    EXPECT_EQ(levels(), before + 4);
    goHome();

    // This button is gray until the server answers, and so at every other tap.
    play("server give qianghuafuwen 99\nwait 500");
    OpenPage<CQianghuaPage>(boots(), 1);
    play("wait 1000");
    server().setScenario({.delayMs = 250});
    for (int i = 0; i < 5; ++i)
        play("tap 848 120\nwait 267");
    play("wait 500");
    // Of five taps the first, third and fifth find the button ready. This makes level 3 for boots
    // that start at 0.
    EXPECT_EQ(GetMainPlayer()->GetGoodsByPosInEquip(4)->GetGoodsLevel(), 3u);
}

// There somebody walks about.
TEST_F(HastyThumb, OpensNothingBehindATalk)
{
    GetMainPlayer()->AutoGotoNpcByID(101);
    play("until npctalkboxpage.xml\nwait 500");
    // The place is found once and tapped fifteen times, more often than the talk needs, so that
    // the last taps fall on the scene behind it.
    press("npctalkboxpage.xml", 2000, 15);
    EXPECT_FALSE(ga::ui::Manager::GetInstance()->GetPopUpDialog());
}

TEST_F(HastyThumb, KeepsWhatItsFirstTapBrings)
{
    GetPage<CMercenaryPage1>()->Open();
    play("until mercenarypage1.xml\nwait 500");
    // The second tap comes when the input has perhaps just opened, and must not close it again.
    press("mercenarypage1.xml", 2010, 2);
    play("type 5");  // fails when no text is edited
    goHome();

    play("press mainbarpage.xml 7000\nuntil winginfo.xml\nwait 500\ntap 160 414\nwait 300");
    // The same for the goods: the second tap must not send away the page that the first one has
    // called for.
    press("winginfo.xml", 40007, 2);
    play("until showgoodspage.xml\nwait 300\ntap 568 60\nuntil msgboxpage.xml");  // whether to wear it
}

TEST_F(HastyThumb, ChoosesInAListThatStillSwings)
{
    // A short, fast drag, after which the list still moves when the tap comes 66 ms later.
    play("press mainbarpage.xml 7000\nuntil winginfo.xml\nwait 500\ndrag 160 200 160 400 100\nwait 66");
    const int worn = GetPage<CWingInfo>()->GetWingID();
    // Here the tap has to choose another wing, and not just bring the list to a halt.
    tap({160, 400}, 1);
    EXPECT_NE(GetPage<CWingInfo>()->GetWingID(), worn);
}

TEST_F(HastyThumb, CorrectsANearMiss)
{
    // The first tap misses by 24 units. The second follows so fast that it could pass for an
    // unwanted repetition, but as the first one has brought nothing, it must open the bag.
    play("tap 1004 94\nwait 66\ntap 1004 70\nwait 500");
    EXPECT_TRUE(IsPageOpen<CPackagePage>());
}

TEST_F(HastyThumb, LivesAndSlaughtersForOnePrice)
{
    play("server scene 1001\narrive\nwait 1000\nserver kill\nuntil failpage.xml\nwait 1000");
    server().setScenario({.delayMs = 700});
    // Both taps, 250 ms apart, come before the answer that takes 700.
    press("failpage.xml", 2000, 2, 250);
    play("gone failpage.xml");
    EXPECT_EQ(GetMainPlayer()->GetVarInt("DW_COST_RELIVE_NUM"), 1);

    server().setScenario({});
    play("server scene 1000\narrive\nwait 1000");
    OpenPage<CLimitKill>();
    play("wait 1000");
    server().setScenario({.delayMs = 200});  // the scene comes later than the answer
    const uint32_t gold = realm().player()->purse.gold;
    // The second tap comes 350 ms after the first, when the answer has arrived after 200 but the
    // new scene may not have. So it is not enough to wait for the answer.
    press("LimitKillPage.xml", 1012, 2, 350);
    // Taken from the server's purse: 20 for one time, where two would have cost 40.
    EXPECT_EQ(realm().player()->purse.gold, gold - 20);
}

TEST_F(HastyThumb, PaysOnceForAngerWhileTheOtherOneSteers)
{
    // The first touch uses the anger there is, and 13 s later the button is for paying. Then one
    // finger is held on the steering, and the double tap is done with the other.
    play(
        "server scene 1001\narrive\nwait 500\ndown 728 64\nwait 100\nup\nwait 13000\n"
        "down 156 156\nmove 230 156\nfinger 1");
    tap({728, 64}, 2);
    // The second tap must not pay again, even though a held finger keeps the screen touched all
    // the while.
    EXPECT_EQ(GetMainPlayer()->GetVarInt("PAY_SKILL_COUNT"), 1);

    // A fight runs without the server, but not what he has paid for.
    play("server mute\nup\nwait 15000");
    tap({728, 64}, 1);
    // The silent server cannot confirm the payment, so in the end a message box has to tell him.
    play("until msgboxpage.xml 80");
}

}  // namespace
