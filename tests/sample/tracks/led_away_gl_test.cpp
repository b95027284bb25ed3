// All that leads a player elsewhere while he fights, works or searches for an opponent.
#include "Classes/lua/lua_script.h"
#include "Classes/lua/packages.h"
#include "Classes/net/records/scene_entry.h"
#include "Classes/openers/equipment.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/hud/mainscenepage.h"
#include "Classes/screens/social/partners/partnersystempage.h"
#include "Classes/session/requests.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "host/server/role.h"
#include "platform/settings.h"
#include "tests/support/played_track.h"

// Plays scripted tracks against a test server and checks where the player ends up when a wish
// would take him out of what he is doing. Each test loads veteran.track and brings him into a
// scene or a piece of work, and most then raise the wish through the help page or through a script
// call. Where the game asks whether he wants to leave, kStays or kLeaves answers, so the wish has
// to be played before the answer. The checks read the client's scene and open pages, and in places
// the role that the server keeps. The tests near the end turn to the back key and to pages left
// open while something else happens.
class CCopyActivityTallyPage;
class CJingJiChangeMyHpPage;
class CMainBarPage;
class CMsgBoxPage;
class CNameBarPage;
class CPackagePage;
class CShoppingMallPage;
class CSystemPage;
class CTheArenaFightPreparePage;
class CUnionBattlePage;
class CXunBaoMainPage;
class NpcTalkBoxPage;

namespace {

// lookForGoods asks for kNextStage. Ending there shows that the wish itself was carried out, while
// ending in kTown shows only that the fight was left.
constexpr int kTown = 1000, kStage = 1001, kNextStage = 1002;
constexpr int kPartner = 9001;  // the first of his union

// On the question to leave, 1003 refuses and 1002 agrees. Both strings wait for the message box
// first, so playing either one also demands that the question is asked. kLeaves ends with an
// arrival, so whatever is appended to it starts in the scene he reaches first.
const std::string kStays = "until msgboxpage.xml\nwait 200\npress msgboxpage.xml 1003\nwait 400\n";
const std::string kLeaves = "until msgboxpage.xml\nwait 200\npress msgboxpage.xml 1002\narrive\n";

struct LedAway : PlayedTrack {
    // The settings have a help page. Its last row leads to the keeper of lamps, the first one to the map.
    void askForHelp(const char* row = "tap 1018 95\nwait 300")
    {
        // The back key opens the settings with a message box on top, so 1003 has to clear the box
        // before 7005 can be pressed. The row is played last and decides where the help page
        // leads.
        play(std::string("key back\npress msgboxpage.xml 1003\npress systempage.xml 7005\n"
                         "until helpsystempage.xml\nwait 400\n") +
             row);
    }
    // By the place where goods can be had.
    void lookForGoods()
    {
        // The wish enters through the script function GoToScene and needs no button, so it can be
        // made whatever page lies on top.
        GetCommonPageScript()->call("GoToScene", 1, kNextStage);
        play("wait 300");
    }
    void shot(const std::string& name) { play("shot build/tracks/led_away/" + name + ".png"); }
};

// Each fight is entered three times: for a refusal, for an agreed walk to the keeper, and for an
// agreed trip to another stage. He goes home in between, so that each round starts from the town.
TEST_F(LedAway, HeIsAskedInAFightAndGoesOnFromTheTown)
{
    // The field begins is played three times for each fight, which is why the tower puts its count
    // of entries back to 0 every time. The field bars names the page that has to be visible again
    // after a refusal, and the hunt has one of its own.
    const struct {
        const char* name;
        int scene;
        std::string begins;
        ga::ui::Dialog* (*bars)();
    } kFights[] = {
        {"stage", kStage, "server scene 1001\narrive\nwait 800", GetPageDialog<CNameBarPage>},
        {"tower", 994,
         "server set T_ENTER_COUNT 0\npress luaactivitypage.xml 6\npress luaactivitypage.xml 66\n"
         "until endlesstrialpage.xml\nwait 800\npress endlesstrialpage.xml 3003\narrive\nwait 1200",
         GetPageDialog<CNameBarPage>},
        {"hunt", 960, "server scene 960\nuntil xunbaomainpage.xml\nwait 500", GetPageDialog<CXunBaoMainPage>},
    };
    const auto goHome = [this] { play("server scene 1000\narrive\nwait 500"); };
    ASSERT_TRUE(playFile("veteran.track"));
    for (const auto& fight : kFights) {
        SCOPED_TRACE(fight.name);
        play(fight.begins);
        askForHelp();
        shot(fight.name + std::string("_asked"));
        play(kStays);
        shot(fight.name + std::string("_stays"));
        // A refusal has to give the whole fight back: the same scene, its own bars, no main bar,
        // and a scene that does not sleep.
        EXPECT_EQ(GetCurrentSceneID(), fight.scene);
        EXPECT_TRUE(fight.bars()->IsVisible());
        EXPECT_FALSE(IsPageOpen<CMainBarPage>());
        EXPECT_FALSE(GetCurrentScene()->IsSleep());
        goHome();
        // Read only once he is in the town, where a command left over from the refused walk could
        // still be taken up.
        EXPECT_TRUE(GetMainPlayer()->m_autoCommands.empty()) << "he has said no";

        play(fight.begins);
        askForHelp();
        // Being in the town is not enough. The talk box shows that the walk to the keeper went on
        // after the change of scene.
        play(kLeaves + "until npctalkboxpage.xml");
        EXPECT_EQ(GetCurrentSceneID(), kTown);
        goHome();
        play(fight.begins);
        lookForGoods();
        // kLeaves already holds one arrival, the one in the town. The second is the arrival in
        // kNextStage.
        play(kLeaves + "arrive\nwait 500");
        EXPECT_EQ(GetCurrentSceneID(), kNextStage);
        goHome();
    }
}

TEST_F(LedAway, TheMapShowsHimTheWayFromAFight)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("server scene 1001\narrive\nwait 800");
    // The map raises a message box of its own, and its 1002 is pressed within this track. The box
    // that kStays or kLeaves answers afterwards is therefore the next one, about leaving the
    // fight.
    const char* toLockedStage =
        "tap 994 498\nuntil customsselectpage.xml\nwait 400\npress customsselectpage.xml 4001\nwait 300\n"
        "press customsselectpage.xml 2002\nuntil msgboxpage.xml\npress msgboxpage.xml 1002\nwait 300";
    askForHelp(toLockedStage);
    shot("map_asked");
    play(kStays);
    EXPECT_TRUE(IsPageOpen<CNameBarPage>());
    EXPECT_FALSE(IsPageOpen<CMainBarPage>());
    askForHelp(toLockedStage);
    // No press follows the yes, so the map has to open again by itself once he is in the town.
    play(kLeaves + "until customsselectpage.xml");
    EXPECT_EQ(GetCurrentSceneID(), kTown);
}

TEST_F(LedAway, WhatHeWantedFollowsOnlyAfterAYes)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // The server moves him, or he falls, before he can answer.
    for (const char* end : {"", "server kill\nuntil failpage.xml\nwait 500\npress failpage.xml 2000\n"}) {
        play("server scene 1001\narrive\nwait 800");
        lookForGoods();
        // The question is still unanswered when the server acts. The long wait gives a wish that
        // was wrongly kept the time to show itself, as he would then be in kNextStage and not in
        // kTown.
        play(std::string("until msgboxpage.xml\n") + end + "server scene 1000\narrive\nwait 3000");
        EXPECT_EQ(GetCurrentSceneID(), kTown) << end;
        EXPECT_FALSE(GetRoleState().m_errand);
    }

    // Without stamina a message box opens as well, so the open page alone proves little. IsSleep
    // tells the offer of stamina from the question whether to leave.
    play("server scene 1001\narrive\nwait 800\nserver set VIT_POINT 0\nwait 200");
    lookForGoods();
    EXPECT_TRUE(IsPageOpen<CMsgBoxPage>());
    EXPECT_FALSE(GetCurrentScene()->IsSleep()) << "he is offered stamina, and not asked to leave for nothing";
}

TEST_F(LedAway, HeIsAskedBeforeTheServerMovesHim)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("server scene 1001\narrive\nwait 800");
    // kStays waits for a message box in each round, so all three requests have to ask first. That
    // he is still in kStage afterwards shows that no refused request went through.
    for (void (*request)() : {RequestEnterHuntScene, RequestEnterWorldBoss, Enter5V1PVPScene}) {
        request();
        play(kStays);
    }
    EXPECT_EQ(GetCurrentSceneID(), kStage);
}

TEST_F(LedAway, HePaysOnlyOnceHeIsOut)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("server scene 1001\narrive\nwait 800\nserver give molongjiejing 10");
    // The press of 2009 is made inside the fight. The yes takes him out and back to the same page,
    // and all ten items have to be there still. The exact count also relies on veteran.track
    // giving him none of them.
    SendNotifyToServer("notify_requestsummonbossdata", "");
    play("until summonbosspage.xml\nwait 800\npress summonbosspage.xml 2009\n" + kLeaves +
         "until summonbosspage.xml");
    EXPECT_EQ(countInBag(*realm().player(), "molongjiejing"), 10);
}

// The server takes the partner of whom it knows along into whatever comes next, for gold.
TEST_F(LedAway, NobodyComesAlongWhenHeStays)
{
    ASSERT_TRUE(playFile("veteran.track"));
    const std::string kTakes = "press partnersystempage.xml 1009\n";
    // Opens the page for kNextStage, picks a partner by a tap and presses the button that takes
    // him along. kTakes is kept apart because the last round presses it again on a page that is
    // still open.
    const auto choose = [&](const std::string& answer) {
        OpenPage<CPartnerSystemPage>(kNextStage, 0, 1, CSceneSelectPage::kFromMap);
        play("until partnersystempage.xml\nwait 300\ntap 568 450\nwait 300\n" + kTakes + answer);
    };
    // Read from the server's role, since it is the server that brings the partner along. 0 means
    // that nobody is chosen.
    const auto chosen = [this] { return host::numberOf(*realm().player(), "HIRED_ID"); };
    play("server set VIT_POINT 0\nwait 200");
    choose("until msgboxpage.xml\nwait 200");
    shot("partner_tired");
    play("press msgboxpage.xml 1003\nwait 300\npress partnersystempage.xml 1003\nwait 300");
    EXPECT_EQ(chosen(), 0) << "he is too tired";

    play("server scene 1001\narrive\nwait 800");
    // On the question to leave, 1002 would take him out. Since he stays in the stage after
    // pressing it, the box must have been about stamina.
    choose("until msgboxpage.xml\nwait 200\npress msgboxpage.xml 1002\nwait 1000");
    EXPECT_EQ(GetCurrentSceneID(), 1001) << "he would leave only to hear that";

    play("server scene 1000\narrive\nserver set VIT_POINT 100\nserver scene 1001\narrive\nwait 800");
    choose("");
    shot("partner_asked");
    play(kStays);
    EXPECT_EQ(chosen(), 0);
    // The refusal has left the partner page open, so the same button can be pressed again. Only
    // now may the choice reach the server, and kPartner standing in the new scene proves that it
    // did.
    play(kTakes + kLeaves + "arrive\nwait 500");
    EXPECT_EQ(GetCurrentSceneID(), kNextStage);
    EXPECT_TRUE(GetCurrentScene()->GetPlayerByID(kPartner));
}

// And the free card is his.
TEST_F(LedAway, AWonFightIsTalliedFirst)
{
    ASSERT_TRUE(playFile("veteran.track"));
    for (const std::string moment : {"daojishipage.xml", "scorepage.xml"}) {
        SCOPED_TRACE(moment);
        // The wish is made once while daojishipage.xml is up after the fight and once on the score
        // page itself. In both rounds the track afterwards goes through the whole score page, so
        // the wish must not cut it short.
        play("server scene 1001\narrive\nserver call autofight\nuntil " + moment + " 240");
        lookForGoods();
        // The first arrival after the score page is the way home, the second the stage he wished
        // for.
        play(
            "until scorepage.xml\nwait 6900\ntap 568 60\ntap 568 60\nwait 2000\npress scorepage.xml 10000\n"
            "wait 3700\npress scorepage.xml 20000\narrive\narrive\nwait 500");
        EXPECT_EQ(GetCurrentSceneID(), kNextStage);
        play("server scene 1000\narrive\nwait 500");
    }
}

TEST_F(LedAway, TheNextFloorIsNotHiddenByWhatHeHasOpen)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // The settings and the shop are opened while he fights by himself, so both are still up when
    // the tally comes. 2001 leads to the next floor, and there no pop-up may be left.
    play(
        "press luaactivitypage.xml 6\npress luaactivitypage.xml 66\nuntil endlesstrialpage.xml\nwait 800\n"
        "press endlesstrialpage.xml 3003\narrive\nwait 1200\nserver call autofight\nkey back\n"
        "press msgboxpage.xml 1003\npress systempage.xml 1012\nuntil shoppingmallpage.xml\n"
        "until copyactivitytallypage.xml 240\nwait 800\npress copyactivitytallypage.xml 2001\nwait 3000");
    EXPECT_FALSE(ga::ui::Manager::GetInstance()->GetPopUpDialog());
}

TEST_F(LedAway, TheGuardShowsItsResultFirst)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play(
        "server call play_guard\narrive\nuntil foreverguardpage.xml\nwait 6000\nserver call autofight\n"
        "until yonghengshouweiscorepage.xml 200\nwait 500");
    // The wish is made with the result on the screen, and no answer is played. After the long wait
    // he may be neither in the town, where a way out would lead first, nor in kNextStage.
    lookForGoods();
    play("wait 8000");
    EXPECT_NE(GetCurrentSceneID(), kTown);
    EXPECT_NE(GetCurrentSceneID(), kNextStage);
}

TEST_F(LedAway, ASlaughterDealsItsCardsFirst)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play(
        "press luaactivitypage.xml 6\npress luaactivitypage.xml 77\nuntil fightstagepage.xml\nwait 300\n"
        "tap 964 104\nuntil LimitKillPage.xml\nwait 500\npress LimitKillPage.xml 1012\narrive\n"
        "until movingtargetpage.xml\nwait 1200\ntap 568 100\ngone movingtargetpage.xml\nwait 500\n"
        "server call autofight\nuntil LimitKillOverPage.xml 150\nwait 1000");
    // The wish comes while LimitKillOverPage.xml is up, before the score page. That page still has
    // to appear and be played to its end, and only the two arrivals after it carry the wish out.
    lookForGoods();
    shot("slaughter");
    play(
        "until scorepage.xml\nwait 2000\npress scorepage.xml 10000\nwait 3700\npress scorepage.xml 20000\n"
        "arrive\narrive\nwait 500");
    EXPECT_EQ(GetCurrentSceneID(), kNextStage);
}

TEST_F(LedAway, WhoGoesOnInTheTowerStaysThere)
{
    // Ends with the tally on the screen, which wishToLeave and the presses after it rely on.
    const std::string kWins = "server call autofight\nuntil copyactivitytallypage.xml 120\nwait 800\n";
    // Opens the settings and the shop over the tally before the wish is made. The wish has to
    // clear both away and leave the tally, because he still has to choose there.
    const auto wishToLeave = [this] {
        play("key back\npress msgboxpage.xml 1003\npress systempage.xml 1012\nuntil shoppingmallpage.xml");
        lookForGoods();
        EXPECT_FALSE(IsPageOpen<CSystemPage>() || IsPageOpen<CShoppingMallPage>());
        EXPECT_TRUE(IsPageOpen<CCopyActivityTallyPage>());
    };
    ASSERT_TRUE(playFile("veteran.track"));
    play(
        "press luaactivitypage.xml 6\npress luaactivitypage.xml 66\nuntil endlesstrialpage.xml\nwait 800\n"
        "press endlesstrialpage.xml 3003\narrive\nwait 1200\n" +
        kWins);
    wishToLeave();
    shot("tower");
    // Going on with 2001 gives the wish up. After the next win 2000 takes him home, and the wait
    // shows that he is not sent on to kNextStage.
    play("press copyactivitytallypage.xml 2001\nwait 8000\n" + kWins +
         "press copyactivitytallypage.xml 2000\narrive\nwait 3000");
    EXPECT_EQ(GetCurrentSceneID(), kTown);

    // He climbs by himself, unless he has a wish.
    platform::settings::setInt("isautofight", 1);
    play(
        "server set T_ENTER_COUNT 0\npress luaactivitypage.xml 6\npress luaactivitypage.xml 66\n"
        "until endlesstrialpage.xml\nwait 800\npress endlesstrialpage.xml 3003\narrive\nwait 1200\n" +
        kWins);
    wishToLeave();
    // Nothing is pressed on the tally this time. The wish alone has to turn him from the next
    // floor and lead him home and then on to the stage.
    play("arrive\narrive\nwait 500");
    EXPECT_EQ(GetCurrentSceneID(), kNextStage);
}

// Nobody asks him whether to leave what the scene or a monster has ended.
TEST_F(LedAway, TheSceneItselfLeadsOn)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("server scene 1001\narrive\nwait 800");
    // Only an arrival is played after this call, without any answer, so a question here would hold
    // him in the stage.
    GetCurrentScene()->GetScript()->ExecuteString("EnterScene(1002)");
    play("arrive\nwait 800");
    EXPECT_EQ(GetCurrentSceneID(), kNextStage);
    // A script apart from the scene's own has to lead on just as freely. The object is a temporary
    // that is gone before the arrival is played, so the change of scene must not depend on it.
    CToLuaScript(tolua_LuaScene_open).ExecuteString("EnterScene(1001)");
    play("arrive");
    EXPECT_EQ(GetCurrentSceneID(), kStage);
}

TEST_F(LedAway, WorkKeepsHim)
{
    const std::pair<std::string, std::string> kWork[] = {
        {"mine",
         "down 156 156\nmove 230 156\nwait 2400\nup\nwait 300\ntap 505 245\npress msgboxpage.xml 1002\nuntil "
         "miningpage1.xml\nwait 300"},
        {"idle", "server call play_idle\nuntil guajipage.xml\nwait 300"},
    };
    ASSERT_TRUE(playFile("veteran.track"));
    for (const auto& [name, begins] : kWork) {
        SCOPED_TRACE(name);
        play("server scene 2000\narrive\nwait 500");
        play(begins);
        // Counted beforehand, because such records may already have been sent on the way here.
        // Only the difference matters.
        const auto before = sent<Cmd::tagRequestGoToCopyRoom>().size();
        lookForGoods();
        GetMainPlayer()->AutoGotoNpcByID(101);
        shot(name);
        play("wait 3000");
        // Work turns both wishes down: nothing is sent to the server, no walk is queued, and he is
        // still at work. No answer is played, as none is needed.
        EXPECT_EQ(sent<Cmd::tagRequestGoToCopyRoom>().size(), before);
        EXPECT_TRUE(GetMainPlayer()->m_autoCommands.empty());
        EXPECT_TRUE(GetMainPlayer()->IsAtWork());
        play("server scene 1000\narrive");
    }
}

// Out of a bout the way leads by its result and the lobby.
TEST_F(LedAway, ARankedArenaIsLeftFirst)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play(
        "press luaactivitypage.xml 6\npress luaactivitypage.xml 61\nuntil exercisebrowsepage.xml\nwait 500\n"
        "tap 936 132\narrive\nuntil thearenadirectpage.xml\nwait 500\npress thearenadirectpage.xml 2903\n"
        "wait 300");
    // The wish is made in turn during the search, with an opponent found, and in the bout. The
    // first two get no answer, and the track still goes on to the next page.
    lookForGoods();
    shot("search");
    play("until thearenafightpreparepage.xml\nwait 500\nkey back\npress msgboxpage.xml 1003\nwait 300");
    lookForGoods();
    shot("found");
    // The settings were opened over this page just before. The wish closes them but may not close
    // the page of the coming bout.
    EXPECT_TRUE(IsPageOpen<CTheArenaFightPreparePage>() && !IsPageOpen<CSystemPage>());
    play("until jingjichangmyhppage.xml\nwait 1500");
    lookForGoods();
    shot("bout");
    play(kStays);
    EXPECT_TRUE(IsPageOpen<CJingJiChangeMyHpPage>());
    lookForGoods();
    // kLeaves would wait for an arrival at once, but here the result page comes first and has to
    // be closed, so the yes is pressed by itself. Three arrivals follow, one more than after a
    // stage, because the lobby lies in between.
    play(
        "press msgboxpage.xml 1002\nuntil onlinepkoverpage.xml\nwait 6000\npress onlinepkoverpage.xml 4002\n"
        "arrive\narrive\narrive\nwait 500");
    EXPECT_EQ(GetCurrentSceneID(), kNextStage);
    // The state of the bout has to be reset too, not only the scene.
    EXPECT_EQ(GetRoleState().m_eFightSceneState, FIGHTSCENESTATE_NONE);
}

TEST_F(LedAway, TheLadderIsLeftAfterTheBout)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play(
        "server call play_ladder\narrive\nuntil highladderchallengepage.xml\nwait 1000\n"
        "press highladderchallengepage.xml 2802\nuntil msgboxpage.xml\nwait 300\npress msgboxpage.xml 1001\n"
        "gone msgboxpage.xml\npress highladderchallengepage.xml 3904\nuntil jingjichangmyhppage.xml\nwait "
        "1500");
    lookForGoods();
    // As in the ranked arena, the result comes before the first arrival. Here two arrivals are
    // enough.
    play(
        "press msgboxpage.xml 1002\nuntil highladderchallengerewardpage.xml\nwait 3000\ntap 568 80\narrive\n"
        "arrive\nwait 500");
    EXPECT_EQ(GetCurrentSceneID(), kNextStage);
}

TEST_F(LedAway, OutOfABattleOfUnionsNobodySeeksTheNextOpponent)
{
    ASSERT_TRUE(playFile("veteran.track"));
    GetMainPlayer()->ExcuteScriptFunction("s_getunionbattledata");
    play("until unionbattlepage.xml\nwait 300\npress unionbattlepage.xml 46\narrive\nwait 3000");
    askForHelp();
    // The talk with the keeper has to come up in the town, and the page from which he entered the
    // battle must not open again in its place.
    play(kLeaves + "until npctalkboxpage.xml");
    shot("union_battle");
    EXPECT_FALSE(IsPageOpen<CUnionBattlePage>());
}

// Between two waves the way out on his screen is barred.
TEST_F(LedAway, HeIsAskedWhileANoticeCountsDown)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play(
        "press luaactivitypage.xml 6\npress luaactivitypage.xml 71\nuntil myunionexercisespage.xml\n"
        "press myunionexercisespage.xml 2004\nuntil daojishipage.xml\nwait 300");
    GetMainPlayer()->AutoGotoNpcByID(101);
    // Kept short, so that the question is seen while the notice still counts.
    play("wait 100");
    shot("notice");
    play(kLeaves + "until npctalkboxpage.xml");
}

// The bars are hidden meanwhile.
TEST_F(LedAway, HeIsAskedWhileAMonsterSpeaks)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("server scene 1001\narrive\nwait 800");
    GetPage<CMainScenePage>()->SetMonsterTalkText("", "", 0, "");
    play("wait 300");
    // No bar has to be pressed for this wish, so it can be made in the middle of the speech. The
    // question must then still appear and take an answer.
    lookForGoods();
    shot("speech");
    play(kStays);
    EXPECT_EQ(GetCurrentSceneID(), kStage);
}

TEST_F(LedAway, HeFightsOnAsBeforeWhenHeStays)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("server scene 1001\narrive\nwait 800\npress mainscenepage.xml 8009\nwait 500");
    // Stops the test here if 8009 has not switched the automatic fight on, since nothing below
    // would mean anything without it.
    ASSERT_TRUE(IsAutoFight());
    play("press namebarpage.xml 2000\n" + kStays);
    EXPECT_TRUE(IsAutoFight());
    // The flag alone could be set while he stands idle. Reaching the score page without another
    // press shows that he really fights on.
    play("until scorepage.xml 240");
}

// It closes again what it has opened.
TEST_F(LedAway, TheBackKeyWorksInEveryScene)
{
    ASSERT_TRUE(playFile("veteran.track"));
    for (const int scene : {kTown, kStage, 960, 982, 984, 1109, 1110, 1136}) {
        SCOPED_TRACE(scene);
        play("server scene " + std::to_string(scene) + "\narrive\nwait 2000\nkey back\nwait 400");
        shot("back_" + std::to_string(scene));
        // The first press opens two pages at once, the settings and the message box over them. The
        // second press may take away only the upper one.
        EXPECT_TRUE(IsPageOpen<CSystemPage>() && IsPageOpen<CMsgBoxPage>());
        play("key back\nwait 400");
        EXPECT_TRUE(IsPageOpen<CSystemPage>() && !IsPageOpen<CMsgBoxPage>());
        // Over the shop the key raises the message box and then removes it, without touching the
        // shop, which is closed by its own button.
        play(
            "press systempage.xml 1012\nuntil shoppingmallpage.xml\nkey back\nuntil msgboxpage.xml\n"
            "wait 400\nkey back\ngone msgboxpage.xml\nwait 400\npress shoppingmallpage.xml 1004\nwait 400");
        // The settings lay under the shop all the while and have to be there still, until the key
        // closes them too.
        EXPECT_TRUE(IsPageOpen<CSystemPage>());
        play("key back\nwait 400");
        EXPECT_FALSE(IsPageOpen<CSystemPage>());
        shot("after_" + std::to_string(scene));
    }
}

// He falls while the settings are open.
TEST_F(LedAway, TheBackKeyTakesNoOfferToReliveFromHim)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // Two presses of the back key come after his fall. The fail page has to outlast both, because
    // the track goes on to press 2000 on it, and his health shows that this brought him back.
    play(
        "server scene 1001\narrive\nwait 800\nkey back\nwait 400\nkey back\nwait 400\nserver kill\n"
        "until failpage.xml\nwait 1000\nkey back\nwait 400\nkey back\nwait 400\npress failpage.xml 2000\n"
        "gone failpage.xml\nwait 200");
    EXPECT_GT(GetMainPlayer()->GetHP(), 0);
}

TEST_F(LedAway, TheEndOfHisWorkClosesNothing)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // The work ends on the server while the shop lies over the settings. The shop has to stay, and
    // the main bar has to be back.
    play(
        "server call play_idle\nuntil guajipage.xml\nwait 500\nkey back\npress msgboxpage.xml 1003\n"
        "press systempage.xml 1012\nuntil shoppingmallpage.xml\nserver later 1\nwait 3000");
    shot("idle_ends");
    EXPECT_TRUE(IsPageOpen<CShoppingMallPage>() && IsPageOpen<CMainBarPage>());
    // The result of the work is looked for only after both pages have been left, so it must not be
    // lost while they are open.
    play(
        "press shoppingmallpage.xml 1004\nwait 400\npress systempage.xml 1000\nuntil comresultpage.xml\n"
        "wait 300");
    shot("idle_result");
}

TEST_F(LedAway, HeWaitsBeforeWhomHeMeetsWithAPageOpen)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // The walk is ordered before the bag is opened, so he can reach the keeper while the page
    // covers the screen. The talk must not open over it.
    GetMainPlayer()->AutoGotoNpcByID(101);
    OpenPackagePage(0, 0);
    play("wait 6000");
    EXPECT_TRUE(IsPageOpen<CPackagePage>());
    EXPECT_FALSE(IsPageOpen<NpcTalkBoxPage>());
    // No new walk is ordered, so the talk has to have been kept until the page closed.
    ClosePage<CPackagePage>();
    play("until npctalkboxpage.xml");
}

}  // namespace
