/*
 * Checks the overlord's fight: the gate that opens by the clock, what the state does to the
 * player's camp and health, and how messages of the server move it along. The gate is a plain
 * function of the second of the day. The other tests change a player in a scene, so the scene has
 * to be entered first, and the last one sends its records through the game manager as the network
 * would.
 */
#include "Classes/world/rules/modes/overlord.h"

#include <gmock/gmock.h>

#include "Classes/net/records/combat.h"
#include "Classes/net/records/overlord.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/overlays/overlays.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "tests/support/test_world.h"

namespace {

constexpr const char* kHours = "ID,OPENTIMEHOUR,OPENTIMEMIN,CLOSETIMEHOUR,CLOSETIMEMIN,NOTIFYESCAPEMIN\n";

TEST(OverlordGate, OpensTwiceADayAndCountsDownToThat)
{
    using Gate = OverlordGate;
    struct Case {
        const char* rows;
        int hour, minute, second;
        Gate::State state;
        int left;
    };
    // In the first table the second notice begins at 19:55, an hour before the one it opens in,
    // and in the second table both openings turn on the minutes.
    const char* const kEarly = "1,12,0,13,0,10\n2,20,5,21,0,10";
    const char* const kLate = "1,12,0,12,30,10\n2,20,30,21,0,10";
    const Case cases[] = {
        {kEarly, 11, 49, 59, Gate::kNotYet, 0},      {kEarly, 11, 50, 0, Gate::kOpensSoon, 600},
        {kEarly, 11, 55, 30, Gate::kOpensSoon, 270}, {kEarly, 12, 0, 0, Gate::kOpen, 0},
        {kEarly, 13, 0, 0, Gate::kIsOver, 0},        {kEarly, 19, 55, 0, Gate::kOpensSoon, 600},
        {kEarly, 20, 2, 0, Gate::kOpensSoon, 180},   {kLate, 12, 45, 0, Gate::kIsOver, 0},
        {kLate, 20, 5, 0, Gate::kIsOver, 0},         {kLate, 20, 20, 0, Gate::kOpensSoon, 600},
    };
    // Notice starts exactly 600 seconds ahead, and a closing time is already outside: 13:00:00 is
    // over. Between the two openings the gate is over and not kNotYet, which is left for the time
    // before the first.
    for (const Case& at : cases) {
        TestWorld world({{"data/silingedou.csv", table(std::string(kHours) + at.rows)}});
        const Gate gate = GetOverlordGate(at.hour * 3600 + at.minute * 60 + at.second);
        EXPECT_EQ(gate.state, at.state) << at.hour << ":" << at.minute;
        EXPECT_EQ(gate.secondsLeft, at.left) << at.hour << ":" << at.minute;
    }
}

TEST(Overlord, IsOneAgainstAllInTheScenesOfHisFight)
{
    TestWorld world({{"data/activityinfo.csv", table("ID,sceneid\n2,1")}});
    CPlayer& player = world.player();
    world.enter(TestWorld::kTown);
    player.SetCamp(2);
    // The town isn't among the scenes of activity 2, so the camp stays as it was set.
    SetBaWangState(player.GetID(), true, 1, 1, 1000, 0);
    EXPECT_EQ(player.GetCamp(), 2u) << "elsewhere nothing happens";

    world.enter(TestWorld::kStage);
    player.SetHP(5);
    // Someone else's state puts the player into camp 1 but leaves his health alone and reports
    // nothing.
    SetBaWangState(player.GetID() + 1, false, 1, 1, 1000, 0);
    EXPECT_EQ(player.GetCamp(), 1u);
    EXPECT_EQ(player.GetHP(), 5u);
    EXPECT_TRUE(world.sent<Cmd::tagPlayerStateReport>().empty());

    // As the overlord he gets camp 3 and far more health, is filled up to the new maximum from his
    // 5, and the server is told.
    SetBaWangState(player.GetID(), true, 1, 1, 1000, 0);
    EXPECT_EQ(player.GetCamp(), 3u);
    EXPECT_GT(player.GetMaxHP(), 10000u);
    EXPECT_EQ(player.GetHP(), player.GetMaxHP());
    EXPECT_FALSE(world.sent<Cmd::tagPlayerStateReport>().empty());

    ClearBawangState();
    // He goes back to camp 1, not to the 2 he had at first.
    EXPECT_EQ(player.GetCamp(), 1u);
    EXPECT_FALSE(player.GetBuffer(13));
}

// Each message finds what the one before has left.
TEST(Overlord, IsWhoTheServerSaysAsLongAsItSays)
{
    using Fight = Cmd::tagOnLineBaWang;
    TestWorld world({{"data/activityinfo.csv", table("ID,sceneid\n2,1")},
                     {"worldlanguagefiles/commonfiles/languagetext/language_180000_190000.txt",
                      "180143,%d of %d\n180381,next\n"}});
    world.enter(TestWorld::kStage);
    CPlayer& player = world.player();
    const uint32_t own = player.GetID(), other = own + 1;
    player.SetCamp(2);

    // The player is the overlord named in each message, while about is the one it is addressed to.
    // A waiting message with result 4 shows no text, and one with 0 does. That text outlasts a
    // kPrepares about the other player and goes with one about himself. In kFights a result of 0
    // gives camp 1, and 3 or -1 gives camp 3. The end of a fight clears the flag, but the camp
    // stays until result 1 changes it.
    const struct {
        uint32_t state;
        int32_t result;
        uint32_t about;
        unsigned camp;
        bool isFight;
        std::string waitsWith;
    } steps[] = {
        {4, -1, own, 2, false, ""},
        {Fight::kWaits, 4, own, 2, false, ""},
        {Fight::kWaits, 0, own, 2, false, "3 of 6"},
        {Fight::kPrepares, 0, other, 2, false, "3 of 6"},
        {Fight::kPrepares, 0, own, 2, false, ""},
        {Fight::kWaits, -1, other, 1, false, "3 of 6"},
        {Fight::kFights, 0, other, 1, true, ""},
        {Fight::kFights, 3, other, 3, true, ""},
        {Fight::kIsOver, 0, other, 3, false, ""},
        {Fight::kIsOver, 3, own, 3, false, ""},
        {Fight::kIsOver, 1, other, 1, false, "next"},
        {Fight::kFights, -1, other, 3, true, ""},
    };
    for (const auto& step : steps) {
        Fight fight{};
        fight.overlordId = own;
        fight.playerId = step.about;
        fight.state = step.state;
        fight.players = 3;
        fight.duration = 1000;
        fight.result = step.result;
        // The record goes through the bytes and the parser, so its layout is tested along with its
        // handling.
        GameManager::GetInstance()->msgParse(RecordWriter(fight).bytes());
        SCOPED_TRACE(testing::Message() << "step " << &step - steps);
        EXPECT_EQ(player.GetCamp(), step.camp);
        EXPECT_EQ(GetRoleState().m_bOnlineBaWang, step.isFight);
        EXPECT_EQ(GetOverlays().waitingText.GetText(), step.waitsWith);
    }
}

}  // namespace
