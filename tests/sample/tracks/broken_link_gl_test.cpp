// A link breaks at the worst moment: before the server has heard what the player asked for, or before he has
// its answer. On the next one he isn't stuck, has paid once at most, and gets what he is due.
#include "Classes/net/records/fight.h"
#include "Classes/net/records/login.h"
#include "Classes/net/records/mail.h"
#include "Classes/net/records/requests.h"
#include "Classes/net/records/scene_entry.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/shops.h"
#include "Classes/screens/modes/events/xunbaodialogpage.h"
#include "Classes/screens/modes/trials/limitkillpage.h"
#include "Classes/screens/shop/shoppingmallpage.h"
#include "Classes/screens/social/friends/maillistpage.h"
#include "Classes/screens/social/friends/player_actions.h"
#include "Classes/screens/social/partners/mercenarypage2.h"
#include "Classes/screens/social/unions/mygameunioninfopage.h"
#include "Classes/screens/tasks/luckydrawpage.h"
#include "Classes/session/requests.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/answers_due.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/spirit/spirit.h"
#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"
#include "host/server/role.h"
#include "tests/support/played_track.h"

// Plays a role whose link fails at a chosen moment, brings him back through the message box, and
// compares what the server's realm holds with what the client shows. On a "deaf" link the server
// doesn't get what he asks for, on a "mute" one it acts but he doesn't get the answer. `lose` is
// the usual way: one act on such a link, the cut, and `reconnect`. Between two breaks a test has
// to let the link grow older with `rest`, or no question would come and the wait for the message
// box would fail.
class CMsgBoxPage;

namespace {

// Server and client run side by side here: `realm()` is what the server knows, `GetMainPlayer()`
// what the client has been told. Most checks of money or goods need the first, since the second
// could be out of date.
struct BrokenLink : PlayedTrack {
    // If the track can't be played, the failure here keeps the body of the test from running.
    void SetUp() override { ASSERT_TRUE(playFile("veteran.track")); }

    // He does this on a link that is "deaf", or "mute".
    void lose(const std::string& link, const std::string& act)
    {
        // The act happens while the link still looks alive. The 300 ms let the request go out
        // before the cut, and the message box is the client's question whether to reconnect.
        play("server " + link + "\n" + act + "\nwait 300\nserver cut\nuntil msgboxpage.xml");
        reconnect();
    }
    // It returns only when the box is gone, and leaves half a second for what the new link brings.
    void reconnect() { play("press msgboxpage.xml 1002\ngone msgboxpage.xml\nwait 500"); }
    // Without a question the first ten seconds of a link are no test of the next one.
    void rest() { play("wait 12000"); }
    // Both this and `countOf` read the server's side, not the client's copy.
    int number(const char* variable) { return numberOf(*realm().player(), variable); }
    int countOf(const char* goods) { return countInBag(*realm().player(), goods); }
};

// What he has done on a mute link the next one shows him, and it has cost him once.
TEST_F(BrokenLink, IsFollowedByOneThatTellsHimAll)
{
    constexpr int kFerry = 2000, kTown = 1000;
    const std::string yes = "press msgboxpage.xml 1002", sees = "press comresultpage.xml 5000\n";
    // The text ends open, and each act adds the button it wants: "1003" to stop idling, "1009" to
    // pay for the rest.
    const std::string idles = "server call play_idle\nuntil guajipage.xml\nwait 61000\npress guajipage.xml ";
    const std::string asked = "\nuntil msgboxpage.xml\nwait 300";
    const std::string unfolds = "press mainbarpage.xml 6000\nwait 600\n";
    // One row for each act. `before` is played on a good link, `act` on the mute one, and `after`
    // when he is back.
    const struct {
        const char* what;
        int scene;
        std::string before, act, after;
        // What it costs him on balance, so the plan for growing up stands as 888 - 188 = 700.
        int gold, money;
        // Read from the client. Flags, levels and scene ids all come as int, so that one table can
        // hold them.
        int (*seen)();
        int value;
    } kActs[] = {
        {"stops mining", kFerry,
         "down 156 156\nmove 230 156\nwait 2400\nup\nwait 300\ntap 505 245\npress msgboxpage.xml 1002\nuntil "
         "miningpage1.xml",
         "press miningpage1.xml 2001", sees, 0, 0, [] { return int{GetMainPlayer()->GetIsMining()}; }, false},
        {"stops idling", kTown, idles + "1003" + asked, yes, sees, 0, 0,
         [] { return int{GetMainPlayer()->InGuaJi()}; }, false},
        {"pays for the rest of it", kFerry, idles + "1009" + asked, yes, sees, 30, 0,
         [] { return int{GetMainPlayer()->InGuaJi()}; }, false},
        {"raises a skill", kTown,
         unfolds + "press mainbarpage.xml 7007\nuntil skillordinarypage.xml\nwait 1200",
         "press skillordinarypage.xml 1006", "", 0, 660, [] { return GetMainPlayer()->GetSkillLevel(100); },
         11},
        {"feeds a sprite", kFerry,
         unfolds +
             "server give jinglingkouliang1 10\npress mainbarpage.xml 7005\npress spritemainpage.xml 4701\n"
             "press spriteattributepage.xml 2001\nwait 500",
         "press spriteattributepage.xml 6000", "", 0, 200,
         [] { return int{GetMainPlayer()->GetSpriteByType(1)->m_levelExp}; }, 100},
        {"buys the plan for growing up", kTown,
         "server call touch_activity 4\nwait 200\nserver call touch_activity 34\nuntil growupplanpage.xml\n"
         "wait 300\npress growupplanpage.xml 2040" +
             asked,
         yes, "tap 998 359\n", 888 - 188, 0, [] { return GetMainPlayer()->GetVarInt("growupplan_1"); }, 1},
        {"draws a lot", kFerry,
         "server call touch_activity 4\nwait 200\nserver call touch_activity 31\nuntil luckydrawpage.xml\n"
         "wait 300\ntap 568 108\nwait 800",
         "tap 568 108", "press rewardpage2.xml 3000\n", 0, 0,
         [] { return int{IsPageOpen<CLuckyDrawPage>()}; }, true},
        {"buys his life", 1001, "server kill\nuntil failpage.xml\nwait 400", "press failpage.xml 2000",
         "gone failpage.xml\n", 0, 50, [] { return int{GetMainPlayer()->GetHP() > 0}; }, true},
        {"buys that of his companion", 1005,
         "server call autofight\nserver kill 9002\nwait 5000\npress mercenarynamebarpage.xml 1000" + asked,
         yes, "", 2, 0, [] { return int{GetCurrentScene()->GetPlayerByID(9002)->GetHP() > 0}; }, true},
        {"has the keeper healed", 979,
         "until foreverguardpage.xml\nwait 12000\npress foreverguardpage.xml 1002" + asked, yes, "", 10, 0,
         [] { return int{GetCurrentScene()->GetMonsterByID(10001)->GetHP() > 9500}; }, true},
        {"pays for the next throw", 960,
         "until xunbaomainpage.xml\nwait 500\npress xunbaomainpage.xml 1000\npress xunbaodialogpage.xml "
         "5000\n"
         "gone xunbaodialogpage.xml\nwait 300\npress xunbaomainpage.xml 1013\nuntil xunbaodialogpage.xml\n"
         "wait 200",
         "press xunbaodialogpage.xml 1003", "press xunbaomainpage.xml 1000\n", 1, 0, &GetCurrentSceneID, 960},
    };
    // A reference, so each round sees the purse as it is then.
    const auto& purse = realm().player()->purse;
    for (const auto& he : kActs) {
        SCOPED_TRACE(he.what);
        // The companion is set in each round, though only one act needs him, so that the rounds
        // don't depend on their order.
        play("server set HIRED_ID 9002\nserver scene " + std::to_string(he.scene) + "\narrive\nwait 1000\n" +
             he.before);
        // Taken after `before`, so that whatever the preparation gives or takes doesn't count.
        // With 1000 gold and a price of 30 he must end with 970; asked and paid twice, he would
        // have 940.
        const auto [gold, money] = std::pair(purse.gold - he.gold, purse.money - he.money);
        lose("mute", he.act);
        play(he.after + "wait 300");
        EXPECT_EQ(he.seen(), he.value);
        EXPECT_EQ(purse.gold, gold);
        EXPECT_EQ(purse.money, money);
        // The client's own numbers have to follow, though the answer that would have told them was
        // lost.
        EXPECT_EQ(GetMainPlayer()->GetGold(), gold);
        EXPECT_EQ(GetMainPlayer()->GetMoney(), money);
        rest();
    }
}

// However soon after it the link breaks.
TEST_F(BrokenLink, IsFollowedByOneThatTellsHimNothingTwice)
{
    constexpr std::string_view kCall = "MSG_CG_PARAM_CLIENTCALL";
    for (const char* trouble : {"cut", "mute", "deaf"}) {
        // Counted at 33 ms each, so the link fails between 0 and 330 ms after the call.
        for (const int frames : {0, 1, 2, 3, 10}) {
            SCOPED_TRACE(trouble + std::to_string(frames));
            // The log goes on growing through the rounds, and only this one's calls may be
            // counted.
            log_.clear();
            // The second cut ends the links that are only deaf or mute. After "cut" there is
            // nothing left for it to break.
            play("server call told 60854 0\nwait " + std::to_string(33 * frames) + "\nserver " + trouble +
                 "\nwait 300\nserver cut\nuntil msgboxpage.xml");
            reconnect();
            size_t calls = 0;
            // The search goes on one character after the start of the last hit, so no call is
            // counted twice, and npos ends it.
            for (size_t at = 0; (at = log_.find(kCall, at)) != std::string::npos; ++at)
                ++calls;
            // None would mean that the call was lost with the link, and two that the new link has
            // repeated it.
            EXPECT_EQ(calls, 1u);
            rest();
        }
    }
}

// What is answered isn't asked again, so he stays where he has turned to meanwhile.
TEST_F(BrokenLink, LeavesHimOnHisTab)
{
    constexpr unsigned kCard = 2001;  // of the first one
    // The 200 ms give the answers time to arrive, so here nothing is open when the link breaks.
    const std::string cut = "\nwait 200\nserver cut\nuntil msgboxpage.xml";
    play("press mainbarpage.xml 7002\npress mygameunioninfopage.xml 4002" + cut);
    reconnect();
    const CMyGameUnionInfoPage& guild = *GetPage<CMyGameUnionInfoPage>();
    EXPECT_TRUE(guild.IsVisible());
    // He had turned away from the first tab. Were the page asked for again, it would open there
    // and show this card.
    EXPECT_FALSE(guild.GetControl(kCard)->IsVisible());
    play("press mygameunioninfopage.xml 1000");
    rest();
    play("press simpleinfopage.xml 6000\npress vippage.xml 3000\npress shoppingmallpage.xml 2002" + cut);
    reconnect();
    // The tab he chose with 2002, and not the one the page opens on.
    EXPECT_EQ(GetPage<CShoppingMallPage>()->GetGoods().tab, 2);
    // What he has closed stays closed.
    rest();
    // He closes it, opens it and closes it again just before the cut, so a repeated request would
    // bring it back.
    play("press shoppingmallpage.xml 1004\npress vippage.xml 3000\npress shoppingmallpage.xml 1004" + cut);
    reconnect();
    EXPECT_FALSE(IsPageOpen<CShoppingMallPage>());
}

// 20 gold, 5 stamina and one of the day's attempts.
TEST_F(BrokenLink, LeadsIntoASlaughterThatWasPaidFor)
{
    // A copy, since the purse itself changes below.
    const uint32_t gold = realm().player()->purse.gold;
    const std::string enter = "press LimitKillPage.xml 1012";
    OpenPage<CLimitKill>();
    play("wait 500");
    // Nobody has heard him, so he must not have paid and must still be in the town.
    lose("deaf", enter);
    EXPECT_EQ(realm().player()->purse.gold, gold);
    EXPECT_EQ(GetCurrentSceneID(), 1000);
    rest();
    OpenPage<CLimitKill>();
    play("wait 500");
    // Now the server has heard him and taken the 20 gold, but the way in was lost. The new link
    // has to lead him there without a second payment.
    lose("mute", enter);
    play("arrive");
    EXPECT_EQ(GetCurrentSceneID(), 985);
    EXPECT_EQ(realm().player()->purse.gold, gold - 20);
    EXPECT_EQ(number("ENTER_SLAYBEAST"), 1);
}

// The yes to the price is heard, but its answer is lost. Afterwards the goods are spent, so he has
// to stand in the boss's scene.
TEST_F(BrokenLink, LeadsToABossWhoWasPaidFor)
{
    // The list of bosses comes as an answer to this, and opens the page that the track waits for.
    SendNotifyToServer("notify_requestsummonbossdata", "");
    play(
        "server give molongjiejing 10\nuntil summonbosspage.xml\nwait 800\npress summonbosspage.xml 2009\n"
        "until msgboxpage.xml");
    lose("mute", "press msgboxpage.xml 1002");
    // Ten were given above, so fewer means that the server has taken the price.
    EXPECT_LT(countOf("molongjiejing"), 10);
    EXPECT_NE(GetCurrentSceneID(), 1000);
}

// It was the last that the old link told him.
TEST_F(BrokenLink, LoadsASceneOnce)
{
    // Declared ahead, because the new answer captures it by reference and calls the old one, which
    // `setAnswer` returns.
    host::GameServer::Answer admit;
    int times = 0;
    admit =
        server().setAnswer(host::Request::Game, 63, [&](host::GameLink& link, const RecordReader& request) {
            admit(link, request);
            // Only the first admission is followed by a cut. A second request would be admitted
            // normally, and show in `times`.
            if (++times == 1)
                link.cut();
        });
    play("server scene 2000\nuntil msgboxpage.xml");
    reconnect();
    play("wait 5000");
    EXPECT_EQ(GetCurrentSceneID(), 2000);
    // The admission had already reached him, so he mustn't ask for it again.
    EXPECT_EQ(times, 1);
}

// The last blow has fallen, and three seconds are counted down to the tally.
TEST_F(BrokenLink, ShowsTheTallyThatCameMeanwhile)
{
    // Cut as soon as the countdown shows. The 5000 ms at the question outlast its three seconds,
    // so the tally falls due while there is no link.
    play(
        "server scene 1001\narrive\nwait 1000\nserver call autofight\nuntil daojishipage.xml 150\nserver "
        "cut\n"
        "until msgboxpage.xml\nwait 5000");
    reconnect();
    play(
        "until scorepage.xml\nwait 7000\ntap 568 60\nwait 200\ntap 568 60\nwait 1500\npress scorepage.xml "
        "10001\n"
        "wait 3000");
    // A reference to the server's cards, which the checks below read anew after each pick.
    const auto& cards = realm().player()->cards;
    EXPECT_EQ(cards[0], 1);
    // A paid card closes again if the server has never heard of it, and else stays as it is.
    const std::string pick = "press scorepage.xml 10004";
    rest();
    // The server has no pick, so the card has to be free to be chosen again.
    lose("deaf", pick);
    EXPECT_EQ(cards[1], 0);
    rest();
    lose("mute", pick);
    // The card is open already, and pressing it once more must change nothing.
    play(pick + "\nwait 1000");
    EXPECT_EQ(cards[1], 1);
    // The first card and the one on the mute link. Neither the press that nobody heard nor the
    // last one may add to them.
    EXPECT_EQ(sent<Cmd::tagPickCard>().size(), 2u);
    // The way home is lost, though he is asked whether to reconnect at once.
    rest();
    lose("deaf", "press scorepage.xml 20000");
    play("arrive");
    EXPECT_EQ(GetCurrentSceneID(), 1000);
}

// The tally is confirmed on a mute link, so the server has dealt the cards but he hasn't seen
// them. They have to come to him on the next link, and neither that nor his lost way home may deal
// them again.
TEST_F(BrokenLink, DealsNoCardsTwice)
{
    play(
        "server scene 980\narrive\nuntil movingtargetpage.xml\nwait 1200\ntap 568 100\n"
        "gone movingtargetpage.xml\nserver call autofight\nuntil copyactivitytallypage.xml 150\nwait 500");
    lose("mute", "press copyactivitytallypage.xml 2002");
    play("until scorepage.xml\nwait 1000\npress scorepage.xml 10001\nwait 3000");
    EXPECT_EQ(realm().player()->cards[0], 1);
    rest();
    // The request to leave is lost this time, and has to be made again without touching the cards.
    lose("deaf", "press scorepage.xml 20000");
    play("arrive");
    EXPECT_EQ(realm().player()->cards[0], 1);
}

// He has won on it, and is on his way out before anybody has heard of that.
TEST_F(BrokenLink, TakesNoVictoryFromHim)
{
    // The link goes deaf only after he has arrived, so the server knows that the fight has begun
    // but not how it ends.
    const std::string fights = "arrive\nwait 1000\nserver deaf",
                      cut = "wait 300\nserver cut\nuntil msgboxpage.xml";
    // It works on the client's scene directly, so the server learns of the victory only from his
    // report.
    const auto kill = [] { GetCurrentScene()->KillAllMonster(true, false); };

    RequestMonsterData();
    play(fights);
    kill();
    // The 4000 ms take him past the victory and onto his way out before the link is cut.
    play("wait 4000\n" + cut);
    reconnect();
    play("arrive");
    // The variable is the server's, so the report must have been made again on the new link.
    EXPECT_EQ(number("DAOSHI_SHILIAN_STAGE"), 1) << "the master's test";

    rest();
    GetMainPlayer()->ContinueTower();
    play(fights);
    kill();
    // Here he leaves by himself, with the button and a yes, and both the victory and the leaving
    // are unheard.
    play("wait 6000\npress namebarpage.xml 2000\npress msgboxpage.xml 1002\n" + cut);
    reconnect();
    play("arrive");
    EXPECT_EQ(number("T_MAXFLOOR"), 1) << "a floor of the tower";

    rest();
    // The link may go deaf only when the target page is gone, so that the beginning of the fight
    // is still heard.
    play(
        "server scene 980\narrive\nuntil movingtargetpage.xml\nwait 1200\ntap 568 100\n"
        "gone movingtargetpage.xml\nserver deaf");
    kill();
    play("press copyactivitytallypage.xml 2002\n" + cut);
    reconnect();
    // The page with the cards is proof enough, and the server then takes him to the town for the
    // next part.
    play("until scorepage.xml\nserver scene 1000\narrive");

    rest();
    // Copied just before the bout, whose reward of 3000 has to come on top of it exactly once.
    const uint32_t money = realm().player()->purse.money;
    GetPage<CMercenaryPage2>()->Open(CMercenaryPage2::kStars);
    play("until mercenarypage2.xml\nwait 500\npress mercenarypage2.xml 4009\n" + fights);
    // The opponent falls only on the client, as the monsters did above.
    GetCurrentScene()->GetOtherPlayer()->SetHP(0);
    play("wait 3000\n" + cut);
    reconnect();
    play("until jingjichangrewardpage.xml");
    EXPECT_EQ(realm().player()->purse.money, money + 3000) << "a bout with a star";
}

// He gives up a bout with a star, and nobody has heard of it, or he hasn't heard of that.
TEST_F(BrokenLink, LeavesNobodyAloneWithAStar)
{
    for (const char* link : {"deaf", "mute"}) {
        SCOPED_TRACE(link);
        GetPage<CMercenaryPage2>()->Open(CMercenaryPage2::kStars);
        play("until mercenarypage2.xml\nwait 500\npress mercenarypage2.xml 4009\narrive\nwait 1500");
        // He gives up with 1004 and confirms it. Deaf, the server still thinks the bout is going
        // on; mute, it has ended it already.
        lose(link, "press jingjichangmyhppage.xml 1004\npress msgboxpage.xml 1002");
        // In both cases the reward page has to come, since that is his way out of the scene.
        play("until jingjichangrewardpage.xml\nwait 500\npress jingjichangrewardpage.xml 3000\narrive");
        EXPECT_EQ(GetCurrentSceneID(), 1000);
        play("server later 1");  // until he may challenge the next one
        rest();
    }
}

// The server may count each report of another bout. A fight runs without it, but not what follows.
TEST_F(BrokenLink, TellsOnceHowABoutHasEnded)
{
    // Reports the end of a ladder bout without playing one. The state has to be set around the
    // call and reset after it, or what follows would be taken for a ladder bout too.
    const auto wins = [] {
        GetRoleState().m_eFightSceneState = FIGHTSCENESTATE_LADDER;
        GetMainPlayer()->OnFight(1, 77, 0);
        GetRoleState().m_eFightSceneState = FIGHTSCENESTATE_NONE;
    };
    // `lose` takes only lines of a track, and `wins` is a function, so its steps are written out
    // here.
    play("server mute");
    wins();
    play("wait 300\nserver cut\nuntil msgboxpage.xml");
    reconnect();
    // The server has heard it on the mute link, so the new one mustn't tell it again.
    EXPECT_EQ(sent<Cmd::tagLadderFightRes>().size(), 1u);

    play("server scene 1001\narrive\nwait 12000\nserver deaf\nwait 70000");
    // For 70 seconds of fighting nobody answers, and he isn't disturbed, as nothing that he waits
    // for is open.
    ASSERT_FALSE(IsPageOpen<CMsgBoxPage>());
    // The report does need an answer, so now the silence is noticed and the question comes.
    wins();
    play("until msgboxpage.xml");
}

// "No, I stay."
TEST_F(BrokenLink, LetsHimFightOnAfterAll)
{
    // It ends open: "1002" confirms that he leaves, "1003" says that he stays.
    const std::string exit = "press namebarpage.xml 2000\npress msgboxpage.xml ";
    play("server scene 1001\narrive\nwait 800\nserver deaf\n" + exit + "1002\nwait 1000");
    // While his request to leave is open the scene stands still.
    EXPECT_TRUE(GetCurrentScene()->IsSleep());
    // Asked again, he says no. That takes back the unanswered request and lets the fight go on.
    play(exit + "1003\nwait 300");
    EXPECT_FALSE(GetCurrentScene()->IsSleep());
    play("server cut\nuntil msgboxpage.xml");
    reconnect();
    play("wait 3000");
    // Had the withdrawn request been made again on the new link, he would have left by now.
    EXPECT_EQ(GetCurrentSceneID(), 1001);

    // The server may not let him go, either.
    const auto admit =
        server().setAnswer(host::Request::Game, 63, [](host::GameLink& link, const RecordReader& request) {
            // The request goes back to him with a result of 0, which refuses it.
            auto answer = request.as<Cmd::tagRequestGoToCopyRoom>();
            answer.result = 0;
            link.send(answer);
        });
    play(exit + "1002\nwait 1000");
    EXPECT_FALSE(GetCurrentScene()->IsSleep());
    // The usual answer is put back, so that the refusal ends with this part.
    server().setAnswer(host::Request::Game, 63, admit);
}

// However long he thinks about coming back, or about leaving.
TEST_F(BrokenLink, TakesNoTimeFromAFight)
{
    const std::string target = "movingtargetpage.xml", sign = "movingtargetpage1.xml";
    // Three scenes with a time limit. The pages are those that show the goal at the start, and
    // have to be tapped away first.
    for (const auto& [scene, goal] : {std::pair("980", target), {"973", sign}, {"985", target}}) {
        SCOPED_TRACE(scene);
        play(std::string("server scene ") + scene + "\narrive\nuntil " + goal +
             "\nwait 1200\ntap 568 100\ngone " + goal);
        // He mustn't fall meanwhile, or the visit would end for another reason than its time.
        GetMainPlayer()->EnableCanBeAttack(false);
        // The 200 seconds at the question alone are longer than the 180 that are waited for at the
        // end. If they counted, the visit would be over before he is back.
        play("wait 11000\nserver cut\nuntil msgboxpage.xml\nwait 200000");
        reconnect();
        // In this scene he also thinks for 200 seconds about leaving, and then stays.
        if (GetCurrentSceneID() == 985)
            play(
                "press namebarpage.xml 2000\nuntil msgboxpage.xml\nwait 200000\npress msgboxpage.xml "
                "1003\nwait 500");
        EXPECT_FALSE(realm().visit.isOver);
        play("wait 180000");
        // The other half of the check: the time stood still but wasn't stopped for good, so the
        // visit does end.
        EXPECT_TRUE(realm().visit.isOver);
    }
}

// He has fallen, and has ten seconds left to buy his life.
TEST_F(BrokenLink, LeadsNobodyHomeWhoCouldBuyHisLife)
{
    // Two scenes with different pages for the fallen, each with the spot to tap for a new life.
    for (const auto& [scene, page, relive] :
         {std::tuple(1001, "failpage.xml", "568 176"), {1135, "relivepage.xml", "670 190"}}) {
        SCOPED_TRACE(page);
        // He lies there for 20 seconds and then thinks for 40 at the question. Had these counted,
        // the ten that he had left would be gone.
        play("server scene " + std::to_string(scene) + "\narrive\nwait 1000\nserver kill\nuntil " + page +
             "\nwait 20000\nserver cut\nuntil msgboxpage.xml\nwait 40000");
        reconnect();
        play(std::string("wait 1000\ntap ") + relive + "\nwait 1500");
        EXPECT_GT(GetMainPlayer()->GetHP(), 0u);
        // He lives again where he fell, and wasn't sent home.
        EXPECT_EQ(GetCurrentSceneID(), scene);
    }
}

// Some servers neither take him back nor refuse him.
TEST_F(BrokenLink, BringsHimBackToLifeWhoWaitsForIt)
{
    // It takes him back in fact, with key, role and all, but says 0 as the result, so the client
    // has to manage with what follows.
    server().setAnswer(host::Request::Game, Cmd::tagTokenReconnection{}.byParam,
                       [](host::GameLink& link, const RecordReader& request) {
                           auto answer = request.as<Cmd::tagTokenReconnection>();
                           link.setKey(Cmd::text(answer.token));
                           link.admit("mei");
                           link.goOn();
                           answer.result = 0;
                           link.sendOnce(answer);
                       });
    play(
        "server scene 1116\narrive\nwait 1000\nserver kill\nuntil failpage.xml\nserver cut\nuntil "
        "msgboxpage.xml\nwait 20000");
    reconnect();
    // Nothing is tapped here. The life has to come back by itself on the new link.
    play("wait 10000");
    EXPECT_GT(GetMainPlayer()->GetHP(), 0u);
    EXPECT_EQ(GetCurrentSceneID(), 1116);
    // Asked for only now, when he is alive again. It would stay open if something from the old
    // link were still awaited.
    const AnswersDue answers = AwaitAnswers();
    play("wait 500");
    EXPECT_TRUE(answers.isOver()) << "his buttons stay deaf";
}

// The search was asked for on a deaf link, so it has to be asked for again on the next one, which
// then leads him into the scene of the battle.
TEST_F(BrokenLink, GoesOnLookingForAnOpponent)
{
    GetMainPlayer()->ExcuteScriptFunction("s_getunionbattledata");
    play("until unionbattlepage.xml\nwait 300");
    lose("deaf", "press unionbattlepage.xml 46");
    play("arrive");
    EXPECT_EQ(GetCurrentSceneID(), 1136);
}

// Nobody would ever be found.
TEST_F(BrokenLink, IsGivenUpWhileHeLooksForAnOpponent)
{
    // The link is mute but isn't cut, so the client has to notice by itself that no answer comes.
    play(
        "press luaactivitypage.xml 6\npress luaactivitypage.xml 61\nuntil exercisebrowsepage.xml\nwait 500\n"
        "tap 936 132\narrive\nuntil thearenadirectpage.xml\nwait 1000\npress thearenadirectpage.xml 2903\n"
        "wait 300\nserver mute\nuntil msgboxpage.xml 90");
}

// The list of letters is opened while the server is deaf, so its content has to come over the next
// link.
TEST_F(BrokenLink, FillsWhatWasOpenedOnTheOldOne)
{
    const size_t letters = realm().player()->mails.size();
    // Without a letter the comparisons below would hold for an empty list as well.
    ASSERT_GT(letters, 0u);
    CMailListPage& page = *GetPage<CMailListPage>();
    // This empties the client's list, so the letters found later can only have come from the
    // server.
    page.DeleteMail(Cmd::kAllMails);
    lose("deaf", "press mainbarpage.xml 7004\nuntil maillistpage.xml");
    EXPECT_EQ(page.GetMails().size(), letters);

    // And what he has thrown away is gone.
    rest();
    play("tap 234 507\nwait 300\npress maillistpage.xml 2006\nuntil msgboxpage.xml");
    lose("deaf", "press msgboxpage.xml 1002");
    // The deletion that was lost has been made up for, once: both sides have one letter less.
    EXPECT_EQ(realm().player()->mails.size(), letters - 1);
    EXPECT_EQ(page.GetMails().size(), letters - 1);
}

// Once, whether or not the server has heard that he takes it.
TEST_F(BrokenLink, BringsTheMoneyOfABlessing)
{
    for (const char* link : {"deaf", "mute"}) {
        SCOPED_TRACE(link);
        // Copied in each round, as the blessing of the round before has already been added.
        const uint32_t money = realm().player()->purse.money;
        OpenQIFUPage(nullptr);
        play("wait 500\npress praypage.xml 3000\nwait 300");
        // What the server owes him, noted before he takes it, since the expectation needs the
        // amount.
        const int due = number("DW_CUR_PRAY_MONEY");
        EXPECT_GT(due, 0);
        lose(link, "wait 4000\npress praypage.xml 1001");
        // The same sum for both links: a lost request has to be repeated, and a heard one not, or
        // he would have twice `due`.
        EXPECT_EQ(realm().player()->purse.money, money + due);
        EXPECT_EQ(GetMainPlayer()->GetMoney(), money + due);
        rest();
    }
}

// Friendship and blocking are asked for on a deaf link, so each wish has to be told again on the
// next one. The acts come in pairs that undo each other.
TEST_F(BrokenLink, TellsOthersWhatHeWantsOfThem)
{
    const std::string she = "柳如烟";
    const CPlayer& player = *GetMainPlayer();
    // The steps of `lose` with a function as the act, and a `rest` at the end, so that the next
    // call gets its question again.
    const auto tell = [this](const std::function<void()>& act) {
        play("server deaf");
        act();
        play("wait 300\nserver cut\nuntil msgboxpage.xml");
        reconnect();
        rest();
    };
    tell([&] { RequestFriendship(she); });
    // An id of 0 or more means that she is on his list, and a negative one that she isn't.
    EXPECT_GE(player.GetFrinedId(she), 0);
    tell([&] { EndFriendship(she); });
    EXPECT_LT(player.GetFrinedId(she), 0);
    tell([&] { BlockPlayer(she); });
    EXPECT_TRUE(player.IsPlayerBlocked(she));
    tell([&] { UnblockPlayer(she); });
    EXPECT_FALSE(player.IsPlayerBlocked(she));

    // Here she has asked him, and it is his yes that gets lost.
    play("server befriend 江晚晴\nwait 300\npress mainbarpage.xml 10000\nuntil msgboxpage.xml\nwait 300");
    lose("deaf", "press msgboxpage.xml 1002");
    EXPECT_GE(player.GetFrinedId("江晚晴"), 0) << "he has said yes to her";
}

// It uses PlayedTrack itself, as the SetUp of BrokenLink would already have led him past the
// choice of a role.
TEST_F(PlayedTrack, ASilentLinkKeepsNobodyAtTheGate)
{
    ASSERT_TRUE(playFile("login.track"));
    play("until selectrolepage.xml\nwait 1500\nserver deaf\nwait 90000");
    // Nothing has been asked, so 90 seconds of silence are no reason for a question.
    EXPECT_FALSE(IsPageOpen<CMsgBoxPage>());
    // Entering with a role does need an answer, and without one he must be asked instead of
    // waiting on.
    play("press selectrolepage.xml 2001\nuntil msgboxpage.xml 90\nshot build/tracks/broken_link/gate.png");
}

// The hunt tells him that he has no throws left.
TEST_F(BrokenLink, KeepsItsQuestionInFront)
{
    play("server scene 960\narrive\nuntil xunbaomainpage.xml\nwait 500\nserver cut\nuntil msgboxpage.xml");
    OpenPage<CXunbaoDialogPage>(CXunbaoDialogPage::kEvent, std::string("-"));
    play("wait 200");
    // The dialog was opened later than the question, and still mustn't take its place in front, or
    // he couldn't reconnect.
    EXPECT_EQ(ga::ui::Manager::GetInstance()->GetPopUpDialog(), GetPageDialog<CMsgBoxPage>());
    reconnect();
    // It wasn't dropped for that, only kept behind, and is there when the question is answered.
    EXPECT_TRUE(IsPageOpen<CXunbaoDialogPage>());
}

}  // namespace
