// The treasure hunt, and carts that are escorted or robbed, played from the screen.
#include <gmock/gmock.h>

#include <climits>

#include "Classes/net/records/escort.h"
#include "Classes/net/records/hunt.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/modes/events/suppliesplunderedpage.h"
#include "Classes/screens/modes/events/suppliestoescortpage.h"
#include "Classes/screens/modes/events/xunbaodialogpage.h"
#include "Classes/screens/modes/events/xunbaomainpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/modes/game_modes.h"
#include "host/server/game_link.h"
#include "platform/shell.h"
#include "tests/support/played_track.h"

using testing::HasSubstr;

namespace {

struct Hunts : PlayedTrack {
    // Reads the server's variable, not the client's copy. The realm has to have a player by then,
    // so a track must be played first.
    int variable(const char* name) { return host::numberOf(*realm().player(), name); }
};

TEST_F(Hunts, GoAsFarAsTheDiceLeads)
{
    ASSERT_TRUE(playFile("hunt.track"));
    // Each of the five throws was reported as finished too, and one of them led to a question that
    // he answered.
    EXPECT_EQ(sent<Cmd::tagBeginSceneHunt>().size(), 5u);
    EXPECT_EQ(sent<Cmd::tagEndSceneHunt>().size(), 5u);
    EXPECT_EQ(sent<Cmd::tagHuntAnswer>().size(), 1u);
    EXPECT_EQ(variable("960lastroadindex"), 1);
    // The throws add up to 15 cells, counted from 0.
    EXPECT_EQ(variable("960lastcellindex"), 3 + 4 + 2 + 5 + 1);
    EXPECT_EQ(variable("scenehunttimes"), 5);
    // Two expenses leave 49,974, and the client has to show the same amount as the server.
    EXPECT_EQ(realm().player()->purse.gold, 50000u - 1 - 25);
    EXPECT_EQ(GetMainPlayer()->GetGold(), realm().player()->purse.gold);
    EXPECT_EQ(GetCurrentSceneID(), 1000);
}

// The path that he took last is shorter than the road on which he begins anew.
TEST_F(Hunts, BeginAnewOnTheMainRoad)
{
    constexpr unsigned kCellsLeft = 2002;
    ASSERT_TRUE(playFile("veteran.track"));
    // The server puts him at the end of the path directly, which spares the test the throws that
    // lead there.
    play(
        "server set 960lastroadindex 1\nserver set 960lastcellindex 16\nserver scene 960\n"
        "until xunbaomainpage.xml\nwait 500");
    const auto* cellsLeft = GetPage<CXunBaoMainPage>()->GetControl(kCellsLeft);
    // Cell 16 is the last of the path, so nothing is left to walk.
    EXPECT_THAT(cellsLeft->GetWindowText(), HasSubstr("还有0格"));
    play("press xunbaomainpage.xml 1000\nuntil xunbaodialogpage.xml\nwait 100");
    // Now the cells are counted along the main road. With the length of the shorter path the
    // number would be wrong.
    EXPECT_THAT(cellsLeft->GetWindowText(), HasSubstr("还有15格"));
}

TEST_F(Hunts, CostNothingWhenLeftOnTheWay)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // What an escort and a throw would cost is noted before he sets out, for the comparison at the
    // end.
    const int stamina = variable("VIT_POINT"), throws = variable("scenehunttimes");
    const auto setOut = [&](const char* answer) {
        play(std::string("press luaactivitypage.xml 6\npress luaactivitypage.xml 68\n"
                         "until suppliestoescortpage.xml\nwait 300\npress suppliestoescortpage.xml 4001\n"
                         "until msgboxpage.xml\npress msgboxpage.xml ") +
             answer + "\narrive\nwait 500");
    };
    // Both buttons of the question are tried, so leaving must be free whichever way he has chosen
    // to travel.
    for (const char* answer : {"1001", "1002"}) {
        setOut(answer);
        // Shows that he really was on his way; otherwise the unchanged numbers below would prove
        // nothing.
        EXPECT_NE(GetCurrentSceneID(), 1000);
        play("server scene 1000\narrive\nwait 500");
    }
    // From here the first throw leads to the path. He leaves on his way, and when he is asked whether he
    // takes it.
    const std::string throwing =
        "server scene 960\nuntil xunbaomainpage.xml\nwait 500\npress xunbaomainpage.xml 1000\n";
    play("server set 960lastcellindex 6");
    // First he leaves while he is still walking, then when he has arrived and the question is
    // open.
    for (const char* leaving : {"wait 500", "until xunbaodialogpage.xml"})
        play(throwing + leaving + "\nserver scene 1000\narrive\nwait 500");
    // Just the second departure came after an arrival, so the end of a throw was reported once.
    EXPECT_EQ(sent<Cmd::tagEndSceneHunt>().size(), 1u);
    EXPECT_EQ(realm().player()->purse.gold, 50'000u);
    EXPECT_EQ(variable("VIT_POINT"), stamina);
    EXPECT_EQ(variable("zp_day_use_protect_count"), 0);
    EXPECT_EQ(variable("scenehunttimes"), throws);
    // This time he stays and answers, and now the throw counts.
    play(throwing + "until xunbaodialogpage.xml\npress xunbaodialogpage.xml 1003\nwait 300");
    EXPECT_EQ(variable("960lastroadindex"), 1);
    EXPECT_EQ(variable("960lastcellindex"), 6 + 3) << "as the dice has shown first";
    // Three throws were begun from cell 6, but the two that he left unfinished have used up
    // nothing.
    EXPECT_EQ(variable("scenehunttimes"), throws - 1);
}

// He taps the dice all the while, though the server takes its time.
TEST_F(Hunts, ThrowAgainOnceTheyKnowWhatHappens)
{
    constexpr unsigned kDice = 1000;
    ASSERT_TRUE(playFile("veteran.track"));
    play(
        "server set 960lastcellindex 6\nserver set scenehunttimes 2\nserver scene 960\n"
        "until xunbaomainpage.xml\nwait 500");
    // The place of the dice is taken from the page itself, so the taps still hit it if the layout
    // moves.
    const POINTF dice = Centre(GetPage<CXunBaoMainPage>()->RectOf(kDice));
    const std::string tap = "tap " + std::to_string(dice.x) + " " + std::to_string(dice.y) + "\nwait 250\n";
    // Taps until the question comes up, at most 100 times with 250 between the taps, so a question
    // that never comes ends the loop after 25,000 instead of hanging the test.
    const auto throwUntilTold = [&] {
        for (int i = 0; i < 100 && !IsPageOpen<CXunbaoDialogPage>(); ++i)
            play(tap);
    };

    // That he has arrived is lost with the link.
    play(tap +
         "wait 300\nserver deaf\nwait 5000\nserver cut\nuntil msgboxpage.xml\npress msgboxpage.xml 1002\n"
         "gone msgboxpage.xml\nwait 1500");
    // The server turned deaf before he arrived and the link was cut afterwards, so no end of the
    // throw has reached it.
    EXPECT_EQ(sent<Cmd::tagEndSceneHunt>().size(), 0u);
    // An answer now takes 300 while he taps each 250, so at least one tap falls between a throw
    // and its answer. Such a tap must not start another throw.
    server().setScenario({.delayMs = 300});
    throwUntilTold();
    play("wait 1000\n" + tap);
    // One throw before the link broke and one after it. The taps in between and those on the open
    // question have added none.
    EXPECT_EQ(sent<Cmd::tagBeginSceneHunt>().size(), 2u) << "he is asked whether he takes the path";
    play("press xunbaodialogpage.xml 1003\ngone xunbaodialogpage.xml");
    throwUntilTold();
    play(
        "press xunbaodialogpage.xml 5000\nwait 1000\npress xunbaodialogpage.xml 1003\nwait 1000\n"
        "press xunbaodialogpage.xml 1003\nwait 1000");
    EXPECT_EQ(variable("scenehunttimes"), 5) << "he is asked whether he buys more";
}

TEST_F(Hunts, EscortTwoCartsAndRobAnother)
{
    ASSERT_TRUE(playFile("escort.track"));
    // Counts what the client sent; the variables below show that the server has booked the same.
    EXPECT_EQ(sent<Cmd::tagBeginEscort>().size(), 2u);
    EXPECT_EQ(sent<Cmd::tagRobCart>().size(), 1u);
    EXPECT_EQ(variable("zp_day_use_protect_count"), 2);
    EXPECT_EQ(variable("zp_day_use_rob_count"), 1);
    EXPECT_EQ(GetCurrentSceneID(), 1000);
    EXPECT_TRUE(IsPageOpen<CSuppliesPlunderedPage>());

    // The overview counts what is left as the carts do, with the robbery that he buys.
    play("press suppliesplunderedpage.xml 2003\nuntil msgboxpage.xml\npress msgboxpage.xml 1002\nwait 1500");
    const std::vector<GameMode> modes = ListGameModes(*GetMainPlayer(), 1);
    // Finds a mode by the name of its function and reads it at once, so the name has to be in the
    // list.
    const auto left = [&](const char* function) {
        return std::ranges::find(modes, function, &GameMode::function)->playsLeft;
    };
    // Both escorts have been used, which matches the count of 2 above.
    EXPECT_EQ(left("play_escort"), 0);
    EXPECT_EQ(left("play_plunder"), 5);
}

// Whoever is first asked whether to go on mobile data pays more for a road without robbers.
TEST_F(Hunts, EscortAtAPriceThatDependsOnTheNetwork)
{
    // Stands in for the device, so that the test can change the kind of network in the middle of a
    // run.
    struct Phone : platform::Shell {
        int networkType() override { return network; }
        int network = 1;
    } phone;
    ASSERT_TRUE(playFile("veteran.track"));
    // Set after the track has been played, which therefore ran without this device.
    platform::setShell(&phone);
    play(
        "server set gold 15\npress luaactivitypage.xml 6\npress luaactivitypage.xml 68\n"
        "until suppliestoescortpage.xml\nwait 300\npress suppliestoescortpage.xml 4001\n"
        "until msgboxpage.xml\nwait 200\nshot build/tracks/escort/mobile_data.png\n"
        "press msgboxpage.xml 1002\nwait 200\npress msgboxpage.xml 1002\nwait 200");
    // He has said yes to the network and then to the price, but 15 gold is too little on this
    // road, so nothing is sent.
    EXPECT_EQ(sent<Cmd::tagBeginEscort>().size(), 0u);
    // The same 15 gold is enough once he is off mobile data: there is one question fewer, and the
    // escort begins.
    phone.network = 0;
    play(
        "press msgboxpage.xml 1003\ngone msgboxpage.xml\npress suppliestoescortpage.xml 4001\n"
        "until msgboxpage.xml\nwait 200\npress msgboxpage.xml 1002\nuntil waitingenterscenepage.xml");
    EXPECT_EQ(sent<Cmd::tagBeginEscort>().size(), 1u);
    // The phone is a local object, and the platform must not keep a pointer to it after the test.
    platform::setShell(nullptr);
}

TEST_F(Hunts, OfferNewCartsOnceForATapInAHurry)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play(
        "press luaactivitypage.xml 6\npress luaactivitypage.xml 68\nuntil suppliestoescortpage.xml\n"
        "wait 500");
    const uint32_t gold = realm().player()->purse.gold;
    const POINTF refresh = Centre(GetPage<CSuppliesToEscortPage>()->RectOf(4000));
    const std::string tap = "tap " + std::to_string(refresh.x) + " " + std::to_string(refresh.y) + "\n";
    // The second tap comes 100 after the first, before he could have seen the new carts.
    play(tap + "wait 100\n" + tap + "wait 500");
    // One payment of 50 instead of two.
    EXPECT_EQ(realm().player()->purse.gold, gold - 50);
}

TEST_F(Hunts, EscortNothingWhenTired)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // With 5 points of stamina his yes does not start the escort. He gets another message, and
    // confirming that leads to the page where stamina is bought.
    play(
        "server set VIT_POINT 5\npress luaactivitypage.xml 6\npress luaactivitypage.xml 68\n"
        "until suppliestoescortpage.xml\nwait 300\npress suppliestoescortpage.xml 4001\n"
        "until msgboxpage.xml\nwait 200\npress msgboxpage.xml 1002\ngone suppliestoescortpage.xml\n"
        "wait 1000\nshot build/tracks/escort/tired.png\npress msgboxpage.xml 1002\n"
        "until physicalbuying.xml");
    EXPECT_EQ(GetCurrentSceneID(), 1000);
    // The refused attempt must not use up one of the day's escorts.
    EXPECT_EQ(variable("zp_day_use_protect_count"), 0);
}

// Whatever the server says, the player comes home.
TEST_F(Hunts, SurviveAnyList)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // Sends the list without being asked. It claims UINT_MAX carts but carries six, some with
    // stars that no table can be indexed with.
    server().forPlayers([](host::GameLink& link) {
        Cmd::tagDartVehicleInfo carts;
        carts.count = UINT_MAX;
        carts.escortsLeft = INT_MAX;
        RecordWriter record(carts);
        for (const int star : {INT_MAX, INT_MIN, 0, 5, 1, 2})
            record.add(Cmd::tagDartVehicleInfo::Cart{star, star});
        link.send(record);
    });
    play("wait 500");
    // The page has to open even with such a list, and its close button has to work.
    ASSERT_TRUE(IsPageOpen<CSuppliesToEscortPage>());
    play("press suppliestoescortpage.xml 1001\nwait 100");
    server().forPlayers([](host::GameLink& link) {
        Cmd::tagRobberList carts;
        carts.count = UINT_MAX;
        RecordWriter record(carts);
        for (const int star : {INT_MIN, 0, 10, 11}) {
            Cmd::tagRobberList::Cart cart;
            cart.star = star;
            // Fills the name to its last byte, so it has no closing zero, and percent signs would
            // show if it were used as a format.
            std::ranges::fill(cart.owner, '%');
            record.add(cart);
        }
        link.send(record);
    });
    play("wait 500");
    ASSERT_TRUE(IsPageOpen<CSuppliesPlunderedPage>());
    play("press suppliesplunderedpage.xml 1002\nwait 400");

    play(
        "press luaactivitypage.xml 6\npress luaactivitypage.xml 74\npress basicexercisepage.xml 3014\n"
        "until xunbaomainpage.xml\nwait 500");
    // Only the dice leads along the board.
    const float x = GetMainPlayer()->GetPosX();
    // Holds a walking key for a while; the position is compared exactly, since he may not move at
    // all.
    play("key 68 down\nwait 500\nkey 68 up\nwait 100");
    EXPECT_EQ(GetMainPlayer()->GetPosX(), x);
    // Three records in a row with impossible steps, times and texts: a throw, an event and a
    // question. They arrive together, so the page has to get through one after another.
    server().forPlayers([](host::GameLink& link) {
        Cmd::tagBeginSceneHunt thrown;
        thrown.steps = INT_MIN;
        thrown.walk[0] = INT_MAX;
        thrown.walk[1] = thrown.walk[2] = INT_MIN;
        link.send(thrown);
        Cmd::tagHuntTips event;
        event.type = Cmd::tagHuntTips::kSeconds;
        event.coolTime = event.number = event.goodsIndex = event.sentence = INT_MAX;
        link.send(event);
        Cmd::tagHuntQuestion question;
        question.type = UINT8_MAX;
        question.textId = question.value = INT_MIN;
        link.send(question);
    });
    // He answers the question, leaves by the page's own way out and confirms it, so the board must
    // still respond after all this.
    play(
        "wait 5000\npress xunbaodialogpage.xml 1004\ngone xunbaodialogpage.xml\ntap 46 602\n"
        "until msgboxpage.xml\npress msgboxpage.xml 1002\narrive\nwait 500");
    EXPECT_EQ(GetCurrentSceneID(), 1000);
}

}  // namespace
