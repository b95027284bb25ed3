// Spider caves, slaughters, the eternal guard, the trial place and the idle fight, played from the screen.
#include <gmock/gmock.h>

#include "Classes/lua/lua_script.h"
#include "Classes/net/records/fight.h"
#include "Classes/net/records/modes.h"
#include "Classes/net/records/rewards.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/modes/events/guajirewardpage.h"
#include "Classes/screens/modes/trials/testplacepage.h"
#include "Classes/screens/stages/map/worldmappage.h"
#include "Classes/screens/stages/results/soreoverchoosepage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/modes/mode_levels.h"
#include "Classes/world/scene/scene.h"
#include "host/server/game_link.h"
#include "tests/support/played_track.h"

// Plays the special levels against the test server and compares what the player is shown with what
// the server's role holds. Some tests run a whole track and check prices, rewards and counters,
// while others let the server send the end of a level and check that the player is free again.
// Tables of counters, with extreme numbers among them, are fed to the rules for prices, entries
// and stages. Counters are set on the server and reach the client a little later, so each change
// is followed by a wait before the client is read. The last test opens pages and the world map by
// direct calls.
class CMainBarPage;

namespace {

using Levels = PlayedTrack;

TEST_F(Levels, CostAndBringWhatTheyShow)
{
    // Counted before the track is played, so that the last check measures only what the track has
    // added.
    const int gems = host::countInBag(realm().roles.front(), "xingshi1");
    ASSERT_TRUE(playFile("modes.track"));
    EXPECT_EQ(GetCurrentSceneID(), 1000);
    const host::Role& role = *realm().player();
    for (const char* counter : {"ENTER_SLAYBEAST", "ENTER_ZZD", "EternalGuard_num"})
        EXPECT_EQ(host::numberOf(role, counter), 1) << counter;
    constexpr int kSlaughter = 20, kHealing = 10;
    // 50000 - 20 - 10 leaves 49970. The next check holds the server's purse against the same
    // number, so a price taken on one side only would show.
    EXPECT_EQ(GetMainPlayer()->GetGold(), 50000u - kSlaughter - kHealing);
    EXPECT_EQ(role.purse.gold, GetMainPlayer()->GetGold());
    EXPECT_EQ(host::countInBag(*realm().player(), "xingshi1"), gems + 1)
        << "all four tasks of the slaughter were done";
}

// The keeper of lamps falls in the third wave.
TEST_F(Levels, PayForTheWavesOfALostGuard)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // The role is a reference and shows each later change, while the purse below is a copy that
    // keeps the amounts from before the guard.
    const host::Role& role = *realm().player();
    const host::Role::Purse before = role.purse;
    play("server scene 979\narrive\nwait 500\nuntil foreverguardpage.xml");
    GetPublicScript()->ExecuteString("SendNotifyToServer('guard_waves_beaten', '[1]', 1)");
    play("wait 300");
    // The money for the first wave is there before the guard is over.
    EXPECT_EQ(role.purse.money, before.money + 500) << "at once, should he leave";
    EXPECT_EQ(host::numberOf(role, "EternalGuard_num"), 1);
    GetPublicScript()->ExecuteString("SendNotifyToServer('guard_over', '[0, 9, 2]', 1)");
    play("until exercisefailpage.xml");
    // Two waves are paid in all: 200 + 400 experience and 500 + 1000 money. The 500 paid earlier
    // is part of that sum, so the end may add only 1000 and must not pay the first wave again.
    EXPECT_EQ(role.purse.exp, before.exp + 200 + 400);
    EXPECT_EQ(role.purse.money, before.money + 500 + 1000);
}

// However one ends, the player gets home, and can walk and fight there.
TEST_F(Levels, LetGoOfThePlayerWhenTheServerEndsThem)
{
    using Link = host::GameLink;
    // Builds a function that sends the end of a level with the given kind, followed by its text as
    // raw bytes. The kind is captured by value, because the function is stored in the table and
    // runs long after this call has returned.
    const auto judge = [](uint32_t kind) {
        return [kind](Link& link) {
            Cmd::tagSceneCalculateEx end{};
            end.kind = kind;
            link.send(RecordWriter(end).addBytes(
                std::string_view(R"({"tipid":62516,"slaybeast":[{"playerid":1}]})")));
        };
    };
    // Waits for the notice with the target and taps it away. The first case leaves this out on
    // purpose, to end a cave with the notice still open.
    const std::string reads =
        "until movingtargetpage.xml\nwait 1200\ntap 568 100\ngone movingtargetpage.xml\n";
    const std::string leaves =
        "press namebarpage.xml 2000\nuntil msgboxpage.xml\npress msgboxpage.xml 1002\n";
    // For each case before is played inside the level, then end is sent if there is one, and after
    // is played last. Cases with an empty end are finished by a server command in after.
    const struct {
        const char* name;
        int scene;
        std::string before;
        std::function<void(Link&)> end;
        std::string after;
    } kCases[] = {
        {"a cave whose target is unread", 980, "until movingtargetpage.xml\n", {}, "server scene 1000\n"},
        {"a cave that has beaten him", 981, reads, {}, "server kill\n"},
        {"a slaughter without cards", 984, reads,
         [](Link& link) {
             Cmd::tagLimitKillOver end;
             // The largest value that fits goes into all three fields. The page still has to open
             // and close with it.
             end.level = end.kills = end.keyKills = 0xFFFFFFFF;
             link.send(end);
         },
         "until LimitKillOverPage.xml\ngone LimitKillOverPage.xml\n" + leaves},
        {"a guard", 979, "until foreverguardpage.xml\nwait 500\n", judge(Cmd::tagSceneCalculateEx::kFailed),
         ""},
        {"a hard trial", 972, "", judge(0), ""},
    };
    ASSERT_TRUE(playFile("veteran.track"));
    for (const auto& mode : kCases) {
        SCOPED_TRACE(mode.name);
        play("server scene " + std::to_string(mode.scene) + "\narrive\nwait 500\n" + mode.before);
        ASSERT_EQ(GetCurrentSceneID(), mode.scene);
        // An empty std::function counts as false, and calling it would throw.
        if (mode.end)
            server().forPlayers(mode.end);
        play(mode.after + "arrive 60\nwait 500");
        ASSERT_EQ(GetCurrentSceneID(), 1000);
        // A level can take each of these away: the main bar, a scene that is awake, free movement,
        // and being open to attack. Whatever way it ends, all four have to be back.
        EXPECT_TRUE(IsPageOpen<CMainBarPage>());
        EXPECT_FALSE(GetCurrentScene()->IsSleep());
        EXPECT_FALSE(GetMainPlayer()->IsInCannotMove());
        EXPECT_TRUE(GetMainPlayer()->CanBeAttack());
    }

    // Sends the start or the end of an idle fight, with the largest numbers in both fields, so the
    // result page has to cope with them as well.
    const auto idles = [&](int kind) {
        server().forPlayers([kind](Link& link) {
            Cmd::tagGuaJi answer{};
            answer.kind = kind;
            answer.seconds = answer.gain = 0xFFFFFFFF;
            link.send(answer);
        });
    };
    idles(Cmd::tagGuaJi::kBegins);
    play("until guajipage.xml\nwait 100");
    EXPECT_TRUE(GetMainPlayer()->InGuaJi());
    idles(Cmd::tagGuaJi::kEnds);
    play("until comresultpage.xml\npress comresultpage.xml 5000\nwait 100");
    EXPECT_TRUE(IsPageOpen<CMainBarPage>());
    EXPECT_FALSE(GetMainPlayer()->InGuaJi());
    // The second idle fight gets no ending record. The change of scene alone has to clear the
    // state.
    idles(Cmd::tagGuaJi::kBegins);
    play("until guajipage.xml\nserver scene 2000\narrive\nwait 500");
    EXPECT_FALSE(GetMainPlayer()->InGuaJi());
}

// When the time is up only those count who have been felled.
TEST_F(Levels, PayForWhatIsClearedOfACaveInTime)
{
    ASSERT_TRUE(playFile("veteran.track"));
    for (const int felled : {0, 3}) {
        SCOPED_TRACE(felled);
        play(
            "server scene 983\narrive\nwait 500\n"
            "until movingtargetpage.xml\nwait 1200\ntap 568 100\ngone movingtargetpage.xml");
        // He must outlive the time limit, since the cave has to end by the clock and not by his
        // death.
        GetMainPlayer()->EnableCanBeAttack(false);
        const uint32_t exp = realm().player()->purse.exp;
        // Fells the first monsters it finds among the ids 9000 to 9099 and skips ids without one.
        // With 3 it stops counting down after three, and with 0 it fells none.
        GetPublicScript()->ExecuteString(
            "local left = " + std::to_string(felled) +
            " for id = 9000, 9099 do "
            "local dweller = GetCurrentScene():GetMonsterByID(id) "
            "if dweller and left > 0 then dweller:KillSelf() left = left - 1 end end");
        play("until copyactivitytallypage.xml 130\nwait 300");
        // 900 for each one felled: 0 gives nothing, 3 gives 2700. Those left standing when the
        // time runs out add nothing.
        EXPECT_EQ(realm().player()->purse.exp - exp, 900u * felled);
        play("press copyactivitytallypage.xml 2002\nwait 500");
    }
}

TEST_F(Levels, GrowDearerAndRunOut)
{
    ASSERT_TRUE(playFile("veteran.track"));
    ModeLevel level;
    level.gold = 10;
    // In these rows the price grows by the base of 10 after every second run: 10, 10, 20, 20, 30.
    // At 2000000000 runs that step would give 10000000010, so the price has to stop at the largest
    // int.
    for (const auto& [runs, price] :
         {std::pair{0, 10}, {1, 10}, {2, 20}, {3, 20}, {4, 30}, {2'000'000'000, 2147483647}})
        EXPECT_EQ((SlaughterRuns{runs, 9}).GetPrice(level), price) << runs;

    // Two free entries, and after them those that a VIP can buy.
    const struct {
        // What is left is 2 + bought - entered: {3, 2} leaves 1, and 2147483647 entries leave
        // -2147483645 without overflow. A price of 0 stands for no price at all, as value_or(0)
        // reads it below.
        int entered, bought, left, price;
    } kEntries[] = {
        {0, 0, 2, 0}, {2, 1, 1, 40}, {3, 2, 1, 0}, {2, -5, -5, 0}, {2147483647, 0, -2147483645, 20},
        {2, 0, 0, 20}};
    for (const auto& now : kEntries) {
        play("server set ENTER_ZZD " + std::to_string(now.entered) + "\nserver set BUY_ZZD " +
             std::to_string(now.bought) + "\nwait 100");
        const CaveEntries entries = GetCaveEntries(*GetMainPlayer());
        EXPECT_EQ(entries.left, now.left) << now.entered;
        EXPECT_EQ(entries.price.value_or(0), now.price) << now.entered;
    }
    // Goes on from the last row of the table, with two entries used and none bought, so the page
    // has a purchase to offer. A new row at the end would change what this part starts from.
    play(
        "press luaactivitypage.xml 6\npress luaactivitypage.xml 77\nuntil fightstagepage.xml\nwait 300\ntap "
        "694 104");
    play(
        "until spidercavespage.xml\nwait 300\npress spidercavespage.xml 1012\nuntil msgboxpage.xml\nwait "
        "300");
    play(
        "shot build/tracks/modes/buy.png\npress msgboxpage.xml 1002\nwait 500\nshot "
        "build/tracks/modes/bought.png");
    EXPECT_EQ(host::numberOf(*realm().player(), "BUY_ZZD"), 1);
}

// A run holds the player on its track, until he begins anew.
TEST_F(Levels, TrialsGoOnWhereTheyStood)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // Sets the counters on the server, waits for them and returns the place as the client sees it.
    // The difficulty is set to 1 each time, so rows that come out easy show that a begun easy
    // track outweighs the choice.
    const auto place = [&](int easy, int hard, int resets) {
        play("server set PROVING_GROUND_DIFFICULTY 1\nserver set DW_TESTPLACE_EASY_STAGE " +
             std::to_string(easy) + "\nserver set DW_TESTPLACE_DIFF_STAGE " + std::to_string(hard) +
             "\nserver set Day_Buy_SLZD_NUM " + std::to_string(resets) + "\nwait 100");
        return GetTrialPlace(*GetMainPlayer(), true).value();
    };
    // The stage is the one after the last beaten, kept between 1 and 10: 3 gives 4, 10 stays 10,
    // 2147483647 gives 10, and negative counters give 1. With ten beaten he cannot start, and a
    // reset is possible once a track is begun.
    const struct {
        int easy, hard, resets;
        bool isHard;
        int stage;
        bool canStart, canReset, isOver;
    } kCases[] = {{0, 0, 0, true, 1, true, false, false},
                  {3, 0, 0, false, 4, true, true, false},
                  {0, 4, 0, true, 5, true, true, false},
                  {10, 0, 0, false, 10, false, true, false},
                  {10, 0, 2, false, 10, false, true, true},
                  {0, 2147483647, 0, true, 10, false, true, false},
                  {-7, -2147483648, 0, true, 1, true, false, false}};
    for (const auto& now : kCases) {
        SCOPED_TRACE(testing::Message() << now.easy << ' ' << now.hard << ' ' << now.resets);
        const TrialPlace shown = place(now.easy, now.hard, now.resets);
        EXPECT_EQ(shown.isHard, now.isHard);
        EXPECT_EQ(shown.stage, now.stage);
        EXPECT_EQ(shown.canStart, now.canStart);
        EXPECT_EQ(shown.canReset, now.canReset);
        EXPECT_EQ(shown.isOver, now.isOver);
    }

    // Called for its effect on the counters only. The easy track is finished and nothing is reset
    // yet, so beginning anew is the way on.
    place(10, 0, 0);
    play(
        "press luaactivitypage.xml 6\npress luaactivitypage.xml 77\nuntil fightstagepage.xml\nwait 300\ntap "
        "424 104");
    play(
        "until testplacepage.xml\nwait 300\nshot build/tracks/modes/place_done.png\npress testplacepage.xml "
        "4003");
    play("until msgboxpage.xml\npress msgboxpage.xml 1002\nwait 500");
    play(
        "shot build/tracks/modes/place_anew.png\ntap 188 298\nwait 300\nshot "
        "build/tracks/modes/place_hard.png");
    // The reset is counted on the server. It also frees him from the easy track, so the tap
    // afterwards can choose the other one.
    EXPECT_EQ(host::numberOf(*realm().player(), "Day_Buy_SLZD_NUM"), 1);
    EXPECT_EQ(GetPlaceDiffState(), 1);
}

// What only scripts open: the sum of an idle fight, the world, and the ways on from a scene.
TEST_F(Levels, LeadOnWhereScriptsAsk)
{
    ASSERT_TRUE(playFile("veteran.track"));
    CGuaJiRewardPage& rewards = *GetPage<CGuaJiRewardPage>();
    rewards.Open();
    rewards.SetMiningRewardData(3725, 50);
    play(
        "wait 100\nshot build/tracks/modes/idle_rewards.png\npress guajirewardpage.xml 2000\ngone "
        "guajirewardpage.xml");

    // The result 0 says that the script ran to its end, so a failed assert in it fails this check.
    // An id without a place, such as 90, has to give an empty rectangle and not an error.
    EXPECT_EQ(GetPublicScript()->ExecuteString("OPenWorldMap(-1) local place = GetMapInWorldMapPos(1) "
                                               "assert(IsWorldMapOpen() and place.right == place.left + 128) "
                                               "assert(GetMapInWorldMapPos(90).right == 0)"),
              0);
    play(
        "wait 300\nshot build/tracks/modes/world.png\ndrag 900 500 300 200 400\nwait 300\nshot "
        "build/tracks/modes/world_moved.png");
    // A guide's scene is in the middle once, as far as the world reaches.
    GetPage<CWorldMapPage>()->SetCurGuideFigehtBgeinSceneId(2000);
    // The guide's scene counts for one opening only. The first puts place 2 at 556, 256, and the
    // second, with nothing set anew, has place 1 at 420, 256.
    OPenWorldMap(-1);
    EXPECT_EQ(GetMapInWorldMapPos(2), RectAt(556, 256, 128, 128));
    OPenWorldMap(-1);
    EXPECT_EQ(GetMapInWorldMapPos(1), RectAt(420, 256, 128, 128));
    // Copied while the map is open. Adding 64, half of the width of 128, puts the tap in the
    // middle of the place.
    const RECTF ferry = GetMapInWorldMapPos(2);
    play("tap " + std::to_string(ferry.left + 64) + " " + std::to_string(ferry.top + 64) +
         "\narrive\nwait 500");
    EXPECT_EQ(GetCurrentSceneID(), 2000);
    EXPECT_FALSE(IsEmpty(GetMapInWorldMapPos(2))) << "scripts also ask once it has closed";

    play("server scene 984\narrive\nwait 500\nuntil movingtargetpage.xml");
    // The page is opened while the notice with the target is still up, and it must leave him able
    // to move.
    GetPage<CSorceOverChoosePage>()->Open();
    EXPECT_FALSE(GetMainPlayer()->IsInCannotMove());
    // The choice leads into the same scene he is in, so the id alone would prove nothing. The
    // arrival in the track shows that the scene was entered again.
    play(
        "wait 1200\ntap 568 100\nwait 100\nshot build/tracks/modes/choice.png\n"
        "press soreoverchoosepage.xml 1003\narrive\nwait 500");
    EXPECT_EQ(GetCurrentSceneID(), 984);
}

}  // namespace
