// The pages of the modes that nothing in the sample world leads to.

#include "Classes/data/json.h"
#include "Classes/lua/lua_script.h"
#include "Classes/net/records/duels.h"
#include "Classes/net/records/requests.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/modes/arena/jingjichangpage2.h"
#include "Classes/screens/modes/arena/thearenahelppage.h"
#include "Classes/screens/stages/map/sweepingpage.h"
#include "Classes/screens/stages/map/teamcopyroomselectpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "ga/language/format_text.h"
#include "host/server/game_link.h"
#include "tests/support/played_track.h"

using ga::language::formatText;

class CEliteCheckpointPage;
class CJingJiChangeEnemyHpPage;
class CJingJiChangeMyHpPage;
class CMsgBoxPage;
class CSceneSelectPage;
class CTheArenaDirectPage;

namespace {

// The tests go on from where veteran.track ends. The ASSERT matters: if it fails in SetUp,
// googletest skips the test body, which would otherwise work on a world that was never entered.
struct SidePages : PlayedTrack {
    void SetUp() override { ASSERT_TRUE(playFile("veteran.track")); }
    // Runs in the main player's own script, so a global set by one call, such as `asked`, is still
    // there for the next. The tests take 0 for success and count on a failed Lua assert to give
    // something else.
    static int run(const std::string& lua) { return GetMainPlayer()->GetScript()->ExecuteString(lua); }
};

TEST_F(SidePages, SweepsGoOutOneByOne)
{
    // Stands in for the script function that asks for a sweep. It notes the time of each request
    // and answers at once, so the pauses measured below are the page's own.
    ASSERT_EQ(run(R"(asked = {}
                     function s_shaodang(scene, level, option)
                         assert(scene == 1004 and level == 0 and option == 1)
                         asked[#asked + 1] = GetCurTime()
                         SetSweepingReward(120 * #asked, #asked % 3 == 0 and 500 or 0, 0, "dew", #asked % 2, "", 3)
                     end)"),
              0);
    CSweepingPage& page = *GetPage<CSweepingPage>();
    page.Open(1004, 3, 1);
    play("wait 300\nshot build/tracks/sweeping/idle.png\npress sweepingpage.xml 3000\n");
    // One point short: 49 must hold the series back, and 50 a moment later must let it start.
    play("server set VIT_POINT 49\nwait 200\npress sweepingpage.xml 3003\nwait 700");
    EXPECT_EQ(run("assert(#asked == 0)"), 0) << "too tired";
    play("server set VIT_POINT 50\nwait 200\npress sweepingpage.xml 3003\nwait 4600");
    // With pauses of 500 to 550 ms, 8 or 9 of the ten requests are out after about 4600 ms. A
    // burst would give more, a stalled series fewer.
    EXPECT_EQ(run("assert(#asked > 7 and #asked < 10)"), 0);
    play("wait 1000\nshot build/tracks/sweeping/done.png");
    // Starts at 2 because the first request has no pause before it. The upper bound leaves 50 ms
    // for a request that goes out late.
    EXPECT_EQ(run("assert(#asked == 10) for i = 2, 10 do local pause = asked[i] - asked[i - 1] "
                  "assert(pause >= 500 and pause < 550) end"),
              0);
    play("drag 500 400 500 250 300\nwait 500\nshot build/tracks/sweeping/scrolled.png");

    // What is left of a series goes out when the page closes.
    play("press sweepingpage.xml 3002\nwait 700\npress sweepingpage.xml 1004\nwait 100");
    // The second series has five requests, 11 to 15. Two go out within the 700 ms, and the other
    // three leave together at the closing, so 13 and 15 carry the same time.
    EXPECT_EQ(run("assert(#asked == 15 and asked[15] == asked[13])"), 0);
    EXPECT_FALSE(page.IsVisible());
    EXPECT_TRUE(IsPageOpen<CSceneSelectPage>());
}

TEST_F(SidePages, ATeamFindsItsStages)
{
    play("server set 1301_reward 5\nwait 200");
    CTeamCopyroomSelectPage& page = *GetPage<CTeamCopyroomSelectPage>();
    page.Open(true);
    play("wait 300\nshot build/tracks/team_rooms/rooms.png\ntap 208 134\nwait 300");
    EXPECT_FALSE(page.IsVisible());
    ASSERT_TRUE(IsPageOpen<CSceneSelectPage>());
    play("press sceneselectpage.xml 1003\nwait 300");
    EXPECT_TRUE(IsPageOpen<CEliteCheckpointPage>());
}

TEST_F(SidePages, TheArenaHasRules)
{
    CTheArenaHelpPage& page = *GetPage<CTheArenaHelpPage>();
    page.Open();
    // Touches count y upwards, so dragging from 200 to 450 pushes the text up and brings its end
    // into view. The long wait lets it come to rest before the picture.
    play(
        "wait 300\nshot build/tracks/arena_help/top.png\ndrag 500 200 500 450 300\nwait 1500\n"
        "shot build/tracks/arena_help/end.png\npress thearenahelppage.xml 1001\nwait 100");
    EXPECT_FALSE(page.IsVisible());
}

TEST_F(SidePages, CopiesOfOthersCanBeFought)
{
    CJingJiChangPage2& page = *GetPage<CJingJiChangPage2>();
    page.Open();
    play("arrive\nwait 300\nshot build/tracks/offline_arena/waits.png");
    ASSERT_TRUE(page.IsVisible());
    EXPECT_FALSE(IsPageOpen<CTheArenaDirectPage>());

    Json fighters = Json::array();
    std::vector<unsigned> ids;
    for (const int rank : {7, 3, 12, 105, 9}) {
        // The index is taken before the push, so neighbour n ends up as ids[n]. The best rank, 3,
        // therefore belongs to ids[1], and the checks of the fight rest on that.
        const host::Role& other = realm().neighbours[ids.size()].role;
        ids.push_back(other.id);
        // Each fighter is added as JSON text, so the list is an array of strings and not of nested
        // objects.
        fighters.append(describe(other).set("arenarank", Json::object({{"rank", rank}})).dumpCompact());
    }
    const auto sendList = [&] {
        server().forPlayers(
            [&](host::GameLink& link) { link.sendPacked(Cmd::tagArenaFighter(), fighters.dumpCompact()); });
    };
    sendList();
    play("wait 300");
    sendList();  // another one takes its place
    play(
        "wait 900\nshot build/tracks/offline_arena/slides.png\nwait 1500\nshot "
        "build/tracks/offline_arena/list.png");

    // The best one is at the left.
    const auto tap = [&](unsigned control) {
        const auto [x, y] = Centre(page.RectOf(control));
        return formatText("tap %.0f %.0f\nwait 200\n", x, y);
    };
    // Worked out after the list has slid in, since the rectangles are read at this moment. The
    // strings keep those coordinates, and `challenge` is played twice with them.
    const std::string look = tap(3000), challenge = tap(3001);
    play(look + "until playersinfopage.xml\nwait 500\n" +
         "shot build/tracks/offline_arena/looked_at.png\npress playersinfopage.xml 1000\nwait 300");
    // The same tap is tried with no chance left and then with two, so the number of chances alone
    // decides whether the fight begins.
    play("server set ARENA_CHANCE 0\nwait 200\n" + challenge);
    EXPECT_TRUE(page.IsVisible()) << "no fight is left";
    play("press jingjichangpage2.xml 9001\nwait 300");
    EXPECT_TRUE(IsPageOpen<CMsgBoxPage>());
    play("press msgboxpage.xml 1003\nwait 300\nserver set ARENA_CHANCE 2\nwait 200\n" + challenge);
    EXPECT_FALSE(page.IsVisible());
    EXPECT_EQ(GetRoleState().m_eFightSceneState, FIGHTSCENESTATE_OUTLINE);
    // The leftmost fighter was challenged, which must be the one of rank 3 although he was second
    // in the list sent.
    EXPECT_TRUE(GetCurrentScene()->GetPlayerByID(ids[1]));
    EXPECT_FALSE(GetCurrentScene()->GetPlayerByID(ids[0])) << "the others have left";
    play("wait 500\nshot build/tracks/offline_arena/bout.png");
    EXPECT_TRUE(IsPageOpen<CJingJiChangeMyHpPage>() && IsPageOpen<CJingJiChangeEnemyHpPage>());

    // The server is told whom he has given in to: by the game, and by the scene's script until it has heard.
    int reports = 0;
    // Counts the reports and sends nothing back. That silence is what the end of the test needs,
    // where he gets home although nobody has answered.
    server().setAnswer(host::Request::Game, 57, [&](host::GameLink&, const RecordReader& request) {
        const auto report = request.as<Cmd::tagArenaFightRes>();
        EXPECT_EQ(report.roleId, ids[1]);
        EXPECT_EQ(report.result, 0);
        ++reports;
    });
    play("press jingjichangmyhppage.xml 1004\nuntil msgboxpage.xml\npress msgboxpage.xml 1002\nwait 3000");
    EXPECT_FALSE(GetCurrentScene()->GetPlayerByID(ids[1]));
    play("arrive 60");
    EXPECT_EQ(GetCurrentSceneID(), 1000) << "without an answer he is led home";
    // Reports are repeated while no answer comes, so their number isn't fixed and one is enough.
    EXPECT_GT(reports, 0);
}

}  // namespace
