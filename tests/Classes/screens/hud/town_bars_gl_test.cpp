/*
 * Drives the town's main bar and its activity icons through tracks, Lua lines and direct calls,
 * and checks what a player would then see or be able to touch. A track brings the game into a
 * town, the test acts on the pages, and the result is read back from the visible controls, single
 * pixels or the requests the server received. Layout and network effects need frames to pass, so
 * the waits between acting and checking belong to the tests. Invitations are built as raw records
 * and their answers compared byte for byte.
 */
#include <algorithm>
#include <cstring>

#include "Classes/lua/lua_script.h"
#include "Classes/messages/dispatch.h"
#include "Classes/net/records/requests.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/common/msgboxpage.h"
#include "Classes/screens/hud/luaactivitypage.h"
#include "Classes/screens/hud/mainbarpage.h"
#include "Classes/screens/page_classes.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "tests/support/played_track.h"

namespace {

using Bytes = std::vector<uint8_t>;

class TownBars : public PlayedTrack {
protected:
    void enter()
    {
        // A failed ASSERT here returns from this helper only, so the calling test still goes on
        // with its next line.
        ASSERT_TRUE(playFile("veteran.track"));
        play("wait 600");
    }
    // Takes the opposite sense of OpenControl, which unfolds on true. The wait gives the buttons
    // time to reach their places, since shownButtons() judges them by position.
    void fold(bool folded)
    {
        bar().OpenControl(!folded);
        play("wait 600");
    }

    static CMainBarPage& bar() { return *GetPage<CMainBarPage>(); }
    static CLuaActivityPage& activities() { return *GetPage<CLuaActivityPage>(); }
    static void run(const std::string& line)
    {
        // A Lua assert that fails makes the result nonzero, so checks written inside a script line
        // fail the test here, with the line as the message.
        EXPECT_EQ(GetCommonPageScript()->ExecuteString(line), 0) << line;
    }

    static std::vector<unsigned> shownButtons()
    {
        std::vector<unsigned> ids;
        for (const auto& control : bar().GetControls()) {
            // Visibility alone is not enough: a button moved out past x = 1136 or to a top of 0 or
            // less may still be flagged visible, so its position has to count as well.
            if (control->IsVisible() && control->GetRect().left < 1136 && control->GetRect().top > 0)
                ids.push_back(control->GetID());
        }
        // Sorted, so that the expected lists can be written in ascending order and back() gives
        // the highest id.
        std::ranges::sort(ids);
        return ids;
    }

    // Lays out the fixed struct first and the inviter's name right behind it, without a
    // terminator; the length of the record alone tells where the name ends.
    static Bytes invitationTo(uint32_t team, uint32_t scene)
    {
        Cmd::tagInviteJoinTeam invitation{};
        invitation.teamId = team;
        invitation.sceneId = scene;
        invitation.inviterId = 0x0A0B;
        const std::string_view name = "柳如烟";
        Bytes record(sizeof invitation);
        std::memcpy(record.data(), &invitation, sizeof invitation);
        record.insert(record.end(), name.begin(), name.end());
        return record;
    }
    // Calls the bar's handler directly, without the message dispatch that the closed scene test
    // goes through.
    static void invite(uint32_t team, uint32_t scene)
    {
        bar().yaoqingtishi(RecordReader(invitationTo(team, scene)), 2);
    }

    // Unwraps each request from its tagCmdToMe envelope and keeps the inner records whose second
    // byte is 83, in the order they were sent. The bytes are copied, so the result stays as it was
    // when further requests arrive.
    std::vector<Bytes> sentAnswers()
    {
        std::vector<Bytes> answers;
        for (const Bytes& request : server().requests()) {
            const RecordReader reader(request);
            const auto envelope = reader.as<Cmd::tagCmdToMe>();
            const auto inner = reader.bytes(sizeof envelope, envelope.length);
            if (envelope.byParam == Cmd::tagCmdToMe().byParam && inner[1] == 83)
                answers.emplace_back(inner.begin(), inner.end());
        }
        return answers;
    }
};

using Ids = std::vector<unsigned>;

TEST_F(TownBars, TrackFoldsTheBarOpensTheSettingsAndFollowsAnActivity)
{
    ASSERT_TRUE(playFile("hud_mainbar.track"));
    EXPECT_EQ(GetCurrentSceneID(), 2000);
    EXPECT_EQ(shownButtons(), (Ids{4001, 6000}));
    fold(false);
    EXPECT_EQ(shownButtons(),
              (Ids{6000, 7000, 7001, 7002, 7003, 7004, 7005, 7006, 7007, 7008, 7009, 8002, 8004}));
    // The sums come to 966 and 98, which lie inside the bounds that shownButtons() tests.
    EXPECT_EQ(bar().RectOf(7008).left, 1911 - 945);
    EXPECT_EQ(bar().RectOf(8004).top, -427 + 525);

    // Icon 14 is button 8004, so 8002 becomes the highest id. With operation switched off, the
    // press on 6000 must not fold the bar; folded, it would end at 6000 instead.
    run("SetNotShowMainBarIcon(14) SetMainBarCanOperate(false)");
    play("press mainbarpage.xml 6000\nwait 600");
    EXPECT_EQ(shownButtons().back(), 8002u);
    run("assert(CheckMainbarOpen()) TouchMainBarBt(17) assert(CheckMainbarOpenOver())");
    // The bar must count as closed after this, although the script function is given true;
    // OpenControl in fold() unfolds on the same value.
    run("TouchMainBarBt(23) OpenMainbarCotrol(true) assert(not CheckMainbarOpen())");
}

TEST_F(TownBars, NewRoleHasFewFunctionsAndAForecast)
{
    ASSERT_TRUE(playFile("new_role.track"));
    play("wait 600");
    fold(true);
    play("wait 1000\nshot build/tracks/hud_mainbar/forecast.png");
    EXPECT_EQ(shownButtons(), (Ids{4000, 4001, 6000}));
    fold(false);
    play("shot build/tracks/hud_mainbar/few.png");
    EXPECT_EQ(shownButtons(), (Ids{6000, 7006, 7007, 7008, 8004}));

    // Setting hicon_6 and vicon_4 to 0 takes away 7006 and 8004, while vicon_1 set to 1 brings no
    // 8001. Only 7007 and 7008 are left, and with so few the fold button 6000 goes too.
    play(
        "server set mainbar_hicon_6 0\nserver set mainbar_vicon_4 0\nserver set mainbar_vicon_1 1\nwait 200");
    EXPECT_EQ(shownButtons(), (Ids{7007, 7008})) << "two are too few to fold";
    // Function 14 went away with button 8004, so a touch sent by script must not open its page
    // either.
    run("TouchMainBarBt(14)");
    EXPECT_FALSE(IsPageOpen<CSystemPage>());
}

TEST_F(TownBars, InvitationWaitsForATapAndIsAnsweredWithBothIds)
{
    enter();
    // Four calls, but two answers in the end: the repeated invitation counts once, and the one
    // into scene 4242 is dropped without an answer when its turn comes. Scene 0 needs no scene to
    // exist.
    invite(0x0102, 1001);
    invite(0x0102, 1001);
    invite(7, 4242);
    invite(8, 0);
    play("wait 200\nshot build/tracks/hud_mainbar/invited.png");
    EXPECT_FALSE(IsPageOpen<CMsgBoxPage>());

    play(
        "press mainbarpage.xml 10000\nuntil msgboxpage.xml\nwait 300\nshot "
        "build/tracks/hud_mainbar/asked.png");
    play("press msgboxpage.xml 1002\nwait 200\npress mainbarpage.xml 10000\nwait 200");
    EXPECT_FALSE(IsPageOpen<CMsgBoxPage>()) << "no such scene";
    play("press mainbarpage.xml 10000\nuntil msgboxpage.xml");
    // The question for team 8 is open at this point. Resetting the bar must not lose the
    // invitation behind it, as the press on 1003 still has to send the refusal.
    bar().Reset();
    play("press msgboxpage.xml 1003\nwait 200");
    EXPECT_FALSE(bar().GetControl(10000)->IsVisible());

    const std::vector<Bytes> answers = sentAnswers();
    ASSERT_EQ(answers.size(), 2u);
    // Byte 0 is 1 for yes and 0 for no. The team follows at byte 4 and the inviter at byte 8,
    // lowest byte first: 0x0102 becomes 2, 1 and 0x0A0B becomes 0x0B, 0x0A.
    Bytes expected = {1, 0, 0, 0, 2, 1, 0, 0, 0x0B, 0x0A, 0, 0};
    // An answer is 97 bytes long and the first 17 are not compared. Filling up to 80 requires the
    // rest to be zero and checks the length as well.
    expected.resize(97 - 17);
    EXPECT_EQ(Bytes(answers[0].begin() + 17, answers[0].end()), expected);
    expected[0] = 0, expected[4] = 8, expected[5] = 0;
    EXPECT_EQ(Bytes(answers[1].begin() + 17, answers[1].end()), expected);
}

TEST_F(TownBars, InvitationIntoAClosedSceneIsRefusedUnasked)
{
    enter();
    // Stored before both invitations, so that what differs between them is the team and the state
    // of mainbar_hicon_0.
    GetMainPlayer()->SaveMapScore(1, 1001, 1);
    MessageTables tables;
    play("server set mainbar_hicon_0 0\nwait 200");
    // Refused at once while mainbar_hicon_0 is 0, with code 30623 in bytes 12 and 13 as 159 and
    // 119. The same scene with the setting back at 1 gives a waiting button and no answer.
    tables.dispatch(invitationTo(7, 1001), 0);
    play("server set mainbar_hicon_0 1\nwait 200");
    EXPECT_FALSE(bar().GetControl(10000)->IsVisible());
    tables.dispatch(invitationTo(8, 1001), 0);
    play("wait 200");
    EXPECT_TRUE(bar().GetControl(10000)->IsVisible());

    const std::vector<Bytes> answers = sentAnswers();
    ASSERT_EQ(answers.size(), 1u);
    Bytes expected = {0, 0, 0, 0, 7, 0, 0, 0, 0x0B, 0x0A, 0, 0, 30623 % 256, 30623 / 256};
    expected.resize(97 - 17);
    EXPECT_EQ(Bytes(answers[0].begin() + 17, answers[0].end()), expected);
}

TEST_F(TownBars, InvitationThatAFightKeepsFromHimIsRefused)
{
    enter();
    invite(7, 0);
    GetInterface()->ShowScenePages();  // he lets himself be led somewhere
    EXPECT_TRUE(sentAnswers().empty());
    // Entering the scene refuses the invitation that was still waiting, and the next one is
    // refused on arrival, with no tap for either.
    play("server scene 1001\narrive\nwait 500");
    invite(8, 0);
    play("wait 200");
    // The code needs a third byte: 0x63 + 0x87 * 256 + 1 * 65536 = 100195.
    Bytes expected = {0, 0, 0, 0, 7, 0, 0, 0, 0x0B, 0x0A, 0, 0, 0x63, 0x87, 1};  // 100195
    expected.resize(97 - 17);
    const std::vector<Bytes> answers = sentAnswers();
    ASSERT_EQ(answers.size(), 2u);
    EXPECT_EQ(Bytes(answers[0].begin() + 17, answers[0].end()), expected);
    expected[4] = 8;
    EXPECT_EQ(Bytes(answers[1].begin() + 17, answers[1].end()), expected);
}

TEST_F(TownBars, HiddenFunctionComesBackInTheNextTownAndNoOtherGoes)
{
    enter();
    // Hiding an icon by script holds only until the next town is entered, so button 8004 must be
    // back after the change of scene.
    run("SetNotShowMainBarIcon(14) EnterScene(2000)");
    play("wait 5000");
    ASSERT_EQ(GetCurrentSceneID(), 2000);
    fold(false);
    EXPECT_TRUE(bar().GetControl(8004)->IsVisible());
    EXPECT_TRUE(bar().GetControl(7000)->IsVisible());
}

TEST_F(TownBars, IconShrinksThoughItsFingerWasLiftedBesideAnother)
{
    enter();
    // This point lies 39 pixels left of where the finger goes down: background while the icon has
    // its normal size, covered once it has grown.
    const uint32_t ground = pixel(281, 48);
    play("down 320 48\nwait 100");
    EXPECT_NE(pixel(281, 48), ground);
    // The second finger goes down elsewhere before the first is lifted, so the icon has to shrink
    // on the release of its own finger, not when the last finger leaves.
    play("finger 1\ndown 156 156\nfinger 0\nup\nwait 100");
    EXPECT_EQ(pixel(281, 48), ground);
    play("finger 1\nup");
}

TEST_F(TownBars, NoticesShowTheMostUrgentIconAndAreServedInTheirOrder)
{
    enter();
    PendingNotices notices;
    // Apart from the second byte the records are all zeros, so two made with the same arguments
    // are exact duplicates.
    const auto record = [](uint8_t param, size_t size) {
        Bytes bytes(size);
        bytes[1] = param;
        return bytes;
    };
    // The record of 256 bytes is turned down and leaves nothing behind, or the first one of 93
    // bytes could not be accepted. Its repetition is then refused.
    EXPECT_FALSE(notices.AddFriendRequest(RecordReader(record(31, 256)), 3));
    EXPECT_TRUE(notices.AddFriendRequest(RecordReader(record(31, 93)), 3));
    EXPECT_FALSE(notices.AddFriendRequest(RecordReader(record(31, 93)), 3));
    notices.AddTeamInvite(RecordReader(record(82, 69)), 2);
    notices.AddLadderNotice(RecordReader(record(247, 37)));
    notices.AddLadderNotice(RecordReader(record(247, 37)));
    notices.AddBossNotice(1, {60, 51});
    notices.AddBossNotice(2, {60, 52});
    notices.AddBossNotice(3000, {60, 53});

    Ids icons;
    // Tests the notice and not its icon, since 0 is a valid icon and comes last. The icon on show
    // need not belong to the notice served next: 53 appears twice and 51 never.
    for (; notices.GetIcon(); notices.ShowNextInviteNotice())
        icons.push_back(notices.GetIcon()->icon);
    EXPECT_EQ(icons, (Ids{53, 52, 53, 14, 14, 0})) << "the friend is served under the team's icon";
}

TEST_F(TownBars, ActivityIconsLineUpAndTakeTaps)
{
    enter();
    CLuaActivityPage& page = activities();
    // Gives the script lines below the page under the name they use.
    GetCommonPageScript()->SetVar("page", &page);
    run(R"(page:SetFunctionIconWidHid(64, 8)
        for id = 211, 213 do page:PushBackActivityInfo(id, 64, 0, 0, 0, "none") page:SetShowOut(id) end
        for side = 0, 3 do
            for id = 220 + 2 * side, 221 + 2 * side do
                page:PushBackActivityInfo2(id, 64, 1, 0, 0, "none", "", "mainbarpage.xml", 10000, side)
                page:SetShowOut(id)
            end
        end
        page:PushBackActivityInfo2(230, 64, 1, 0, 0, "none", "", "mainbarpage.xml", 1234, 0)
        assert(page:GetBeTouch(230) and not page:GetBeTouch(212))
        SetNotShowActivityId(212))");

    // The row ends at (1052, 632); the control lies from (760, 100) to (818, 158).
    const struct {
        // Each step is 64 + 8 = 72: 1052 - 72 = 980 for 213, then 908 and 836. Around the control
        // the gap is 8, as in 818 + 8 = 826 for 222 and 158 + 8 = 166 for 225. On sides 0 and 2
        // the first id lies farthest out, on 1 and 3 nearest. 230 was never shown out and stays at
        // zero.
        unsigned id;
        float x, y;
    } kPlaces[] = {{213, 980, 568}, {212, 908, 568}, {211, 836, 568}, {221, 688, 100},
                   {220, 616, 100}, {222, 826, 100}, {223, 898, 100}, {225, 760, 166},
                   {224, 760, 238}, {226, 760, 28},  {227, 760, -44}, {230, 0, 0}};
    for (const auto& place : kPlaces) {
        EXPECT_EQ(page.GetActivityControlRectf(place.id).left, place.x) << place.id;
        EXPECT_EQ(page.GetActivityControlRectf(place.id).top, place.y) << place.id;
    }

    // The tap falls where 212 was measured above; after a frame 211 has moved up into that gap.
    // The drag starts on 221 and ends on 220 and must touch neither.
    play("tap 932 600\nwait 100\ndrag 700 120 630 120 200\nwait 100");
    EXPECT_TRUE(page.GetBeTouch(211)) << "drawn in the place of the hidden one";
    EXPECT_FALSE(page.GetBeTouch(212) || page.GetBeTouch(220) || page.GetBeTouch(221));

    GetMainPlayer()->SetLevel(19);
    play("server set DW_FREE_MONEY_PRAY_TIME 2000000000\nwait 100");
    run("page:ExclamationPointTip(220) page:ExclamationPointTip_Any(221)");
    play("wait 700\nshot build/tracks/hud_mainbar/groups.png");

    // While the guide waits for 222, the touch on 223 made right after it is swallowed. With time
    // -1 it is the tap on 222 that ends the guide; with 100 it ends by itself during the wait of
    // 200, and 223 can be touched again.
    run(R"(function lead(id, time)
            isOver = false
            g_waittouchactivitypageguide(id, 0, time, true, false, "over")
            TouchActivityByID(223)
        end
        function over() isOver = true end
        lead(222, -1)
        assert(not page:GetBeTouch(223)))");
    play("tap 850 120\nwait 100");
    run("assert(isOver and page:GetBeTouch(222)) lead(222, 100)");
    play("wait 200");
    run("assert(isOver and not page:GetBeTouch(223)) TouchActivityByID(223) assert(page:GetBeTouch(223))");
}

}  // namespace
