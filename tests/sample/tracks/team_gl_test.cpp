/*
 * Replays recorded sessions and then drives the client with short scripts to check how teams are
 * made, joined, listed and left, along with the pages around them. Each test begins with a track
 * file, goes on with play() for taps and page buttons, and passes hand-built records to hear()
 * where it wants its own data. Results are read on both sides: the client's pages, player and
 * scene, and the server's realm and request log. Requests between players travel inside an
 * envelope, so they are found with relayed() rather than sent().
 */
#include "Classes/kit/questions.h"
#include "Classes/net/records/chat.h"
#include "Classes/net/records/requests.h"
#include "Classes/net/records/scene_entry.h"
#include "Classes/net/records/session.h"
#include "Classes/net/records/social.h"
#include "Classes/net/records/teams.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/bag/playersinfopage.h"
#include "Classes/screens/social/chat/redpacketpage.h"
#include "Classes/screens/social/friends/popup2page.h"
#include "Classes/screens/social/teams/createteampage.h"
#include "Classes/screens/social/teams/myteampage.h"
#include "Classes/screens/social/teams/teaminvitationlistpage.h"
#include "Classes/screens/social/teams/teamlistpage.h"
#include "Classes/screens/social/teams/teams.h"
#include "Classes/screens/stages/map/elitecheckpointpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "tests/support/messages.h"
#include "tests/support/played_track.h"

namespace {

using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;

class TeamTrack : public PlayedTrack {
protected:
    // Those of a kind that the player's own server has got.
    template <class Record>
    std::vector<Record> relayed()
    {
        // Each logged request is read at two levels, as the envelope and as the request inside it.
        // Matches keep the order in which they were logged, and an empty result means that none
        // was found.
        std::vector<Record> found;
        for (const auto& bytes : server().requests()) {
            const RecordReader envelope(bytes);
            // The inner request begins where the fixed-size tagCmdToMe ends.
            const RecordReader request(envelope.bytes(sizeof(Cmd::tagCmdToMe), envelope.size()));
            // The numbers to compare with come from default-made records, so Record must set its
            // own byParam when it is constructed.
            if (envelope.as<Cmd::t_NullCmd>().byParam == Cmd::tagCmdToMe{}.byParam &&
                request.as<Cmd::t_NullCmd>().byParam == Record{}.byParam)
                found.push_back(request.as<Record>());
        }
        return found;
    }
};

TEST_F(TeamTrack, TwoGoIntoAStageAndTheTeamIsLeftForAnother)
{
    ASSERT_TRUE(playFile("team.track"));
    EXPECT_EQ(GetCurrentSceneID(), 1001);
    EXPECT_FALSE(GetMainPlayer()->IsMeInTeam());
    EXPECT_THAT(realm().team.members, IsEmpty());
    // By the end of the track the team is gone from client and realm alike, so the invitation can
    // only be proved from the request log.
    const auto invited = relayed<Cmd::tagInviteJoinTeam>();
    ASSERT_EQ(invited.size(), 1u);
    EXPECT_EQ(invited[0].sceneId, 1301u);
    EXPECT_EQ(invited[0].sceneLevel, 1u);
    EXPECT_EQ(relayed<Cmd::tagMsgQuitTeam>().size(), 1u);
    std::vector<int> purposes;
    for (const auto& request : sent<Cmd::tagSearchPlayer>())
        purposes.push_back(request.type);
    EXPECT_THAT(purposes, testing::Each(2)) << "what the mate looks like";
    // Each(2) also holds for an empty list, so this makes sure that at least one search was sent.
    EXPECT_FALSE(purposes.empty());
}

// He may have made another one since, which isn't asked for again.
TEST_F(TeamTrack, NoTeamIsLeftTwiceWhenTheLinkBreaks)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // The server must be deaf before he leaves, or the first request would be logged and the empty
    // list expected below could not tell a repeated one.
    play("server deaf");
    LeaveTeam();
    // The box comes up after the cut. The last wait gives a repeated request time to arrive, since
    // its absence proves nothing any earlier.
    play("wait 300\nserver cut\nuntil msgboxpage.xml\npress msgboxpage.xml 1002\nwait 1000");
    EXPECT_THAT(relayed<Cmd::tagMsgQuitTeam>(), IsEmpty());
}

TEST_F(TeamTrack, AnotherOnesTeamSetsOutWhenHeIsReadyAndItsLeaderFights)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play(R"(press luaactivitypage.xml 6
press luaactivitypage.xml 73
until elitecheckpointpage.xml
wait 500
tap 680 435
until msgboxpage.xml
press msgboxpage.xml 1002
until myteampage.xml
press myteampage.xml 9002
arrive
wait 500)");
    // This has to stop the test on failure, because the leader is looked up in this very scene.
    ASSERT_EQ(GetCurrentSceneID(), 1301);
    const CPlayer* leader = GetCurrentScene()->GetOtherPlayer();
    ASSERT_TRUE(leader);
    const float x = leader->GetPosX();
    // The start is noted once and the leader is watched through the same pointer: from x = 20 he
    // has to pass 23. A change of scene while this runs would endanger the pointer.
    EXPECT_TRUE(playUntil([&] { return leader->GetPosX() > x + 3; })) << "towards the monsters";
}

TEST_F(TeamTrack, NamesAreOnlyText)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // A printf format, markup with a colour, bytes that are not valid UTF-8 (the last two begin a
    // three-byte character that never ends), and 32 letters that fill a name field to its last
    // byte.
    const std::string names[] = {"%s%n%d", "<A>#FF0000红</A>", "\xFF\xFE灯\xE7\x81", std::string(32, 'w')};
    Cmd::tagTeamMemberList list{};
    list.teamId = 7;
    list.sceneId = 1301;
    list.level = 1;
    // Each of the four records claims 4,000,000,000 entries while only four are added, so a reader
    // that trusts the count would run far past the data.
    list.count = 4'000'000'000;
    Cmd::tagVisibleTeamList teams{};
    teams.count = 4'000'000'000;
    Cmd::tagQuestNearby near{};
    near.count = 4'000'000'000;
    Cmd::tagHongBaoList packet{};
    packet.receiverCount = 4'000'000'000;
    packet.ownerId = realm().neighbours[0].role.id;
    RecordWriter members(list), visible(teams), nearby(near), receivers(packet);
    for (uint32_t i = 0; i < std::size(names); ++i) {
        // copy() writes no terminating zero. Shorter names end because the records are zeroed by
        // their braces, but the name of 32 letters leaves its field without an end.
        const auto name = [&](char(&field)[32]) { names[i].copy(field, sizeof field); };
        Cmd::tagTeamMemberList::Member member{};
        name(member.name);
        // The first member is the player himself, as leader. The others get 901 to 903, and 901 is
        // the one who talks further down.
        member.id = i == 0 ? GetMainPlayer()->GetID() : 900 + i;
        member.isLeader = i == 0;
        member.occupation = i * 77;
        members.add(member);
        Cmd::tagVisibleTeam team{};
        name(team.captain);
        team.id = i;
        team.sceneId = 1301;
        team.level = i;
        visible.add(team);
        Cmd::tagQuestNearby::Player player{};
        name(player.name);
        player.id = 950 + i;
        player.occupation = 1 + i;
        nearby.add(player);
        Cmd::tagHongBaoList::Receiver receiver{};
        name(receiver.name);
        receivers.add(receiver);
    }
    hear(members);
    play("wait 300\nshot build/tracks/team/hostile.png");
    // Nothing here opens the page by hand, so hearing the member list must have brought it up.
    ASSERT_TRUE(IsPageOpen<CMyTeamPage>());
    // The entries that are really there count, not the four billion claimed.
    EXPECT_EQ(GetTeam().members.size(), 4u);
    Cmd::tagTeamChat talk{};
    talk.playerId = 901;
    talk.textId = 30701;
    hear(RecordWriter(talk));
    // The same talk with an id near the top of 32 bits. No result is checked; the client only has
    // to carry on.
    talk.textId = 4'000'000'000;
    hear(RecordWriter(talk));
    play("wait 200");

    GetPage<CTeamInvitationListPage>()->Open(1301, 1);
    // Opening the page asks for those nearby once, and the tap on the tab already chosen asks a
    // second time, which makes two.
    play("wait 200\ntap 312 530\nwait 200");
    EXPECT_EQ(relayed<Cmd::tagQuestNearby>().size(), 2u) << "a tap on the chosen tab looks again";
    hear(nearby);
    play("wait 200\nshot build/tracks/team/hostile_nearby.png\ntap 805 442\nwait 200");
    GetPage<CTeamInvitationListPage>()->Close();
    hear(RecordWriter(Cmd::tagMsgQuitTeam{}));
    GetPage<CTeamListPage>()->Open();
    hear(visible);
    play("wait 200\nshot build/tracks/team/hostile_list.png\npress teamlistpage.xml 10000");

    // The list of receivers is what brings up the red packet page that the script then waits for.
    hear(receivers);
    play(
        "until redpacketpage.xml\nwait 300\nshot build/tracks/team/receivers.png\npress redpacketpage.xml "
        "13\ngone redpacketpage.xml");
    EXPECT_FALSE(IsPageOpen<CRedPacketPage>());
}

TEST_F(TeamTrack, ATeamLeavesNothingBehind)
{
    ASSERT_TRUE(playFile("veteran.track"));
    CreateTeam(1301, 1, "!");
    play("until myteampage.xml\nwait 300");
    // Gives the zero at the end its meaning: the leader is set while the team lasts.
    EXPECT_GT(GetMainPlayer()->m_nTeamLeader, 0);

    // The answer to what the first tab has asked comes after a tap on the other one.
    server().setAnswer(host::Request::Relayed, 90, [](host::GameLink&, const RecordReader&) {});
    play("press myteampage.xml 9001\nuntil teaminvitationlistpage.xml\nwait 200\ntap 487 530\nwait 200");
    Cmd::tagQuestNearby near{};
    // One stranger is in the late answer. If it were taken for the list of the tab now chosen, the
    // tap that follows could invite him.
    near.count = 1;
    Cmd::tagQuestNearby::Player stranger{};
    stranger.id = 950;
    stranger.occupation = 1;
    hear(near, std::vector{stranger});
    play("wait 200\nshot build/tracks/team/friends.png\ntap 805 442\nwait 200");
    const auto invited = relayed<Cmd::tagInviteJoinTeam>();
    ASSERT_EQ(invited.size(), 1u);
    EXPECT_NE(invited[0].inviterId, stranger.id) << "he is no friend";

    // The wish to enter is still unanswered when another message comes up and is put away. The end
    // of the team must not then pass for a yes.
    EnterScene(1001);
    Tell("!");
    play("wait 100\npress msgboxpage.xml 1001\ngone msgboxpage.xml");
    // Earlier entries are in the log too, so only a growth of this number would show a new one.
    const size_t entries = sent<Cmd::tagRequestGoToCopyRoom>().size();
    hear(RecordWriter(Cmd::tagMsgQuitTeam{}));
    play("wait 300");
    EXPECT_EQ(sent<Cmd::tagRequestGoToCopyRoom>().size(), entries) << "he hasn't said yes";
    EXPECT_FALSE(IsPageOpen<CTeamInvitationListPage>());
    EXPECT_EQ(GetMainPlayer()->m_nTeamLeader, 0);
}

TEST_F(TeamTrack, AnyTeamMeansTheStrongestCaptainWhoStillGathers)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // Request 39 gets no answer, so that the page works with the teams given to it by hand.
    server().setAnswer(host::Request::Extended, 39, [](host::GameLink&, const RecordReader&) {});
    auto& page = *GetPage<CEliteCheckpointPage>();
    page.Open(-1, -1);
    play("wait 300");
    // The id is used as the level too, so the level in the log tells which team was chosen.
    const auto team = [](uint32_t id, int state, uint32_t power, int count) {
        return CEliteCheckpointPage::TEAMINFO{.id = id,
                                              .sceneId = 1301,
                                              .sceneLevel = static_cast<int>(id),
                                              .memberCount = count,
                                              .state = state,
                                              .captainPower = power};
    };
    // Team 1 is the strongest but has state 1, and team 5 comes next with 8000 but has three
    // members. That leaves 3 and 4, equal at 5000, ahead of 2 with 3000. The answer is 4, which
    // has one member against two.
    page.SetTeams({team(1, 1, 9000, 1), team(2, 0, 3000, 1), team(3, 0, 5000, 2), team(4, 0, 5000, 1),
                   team(5, 0, 8000, 3)});
    play("press elitecheckpointpage.xml 1006\nwait 200");
    EXPECT_THAT(log_, HasSubstr("sceneid:1301 ,scenelevel:4"));

    // Without one he may make his own.
    page.Open(-1, -1);
    play("wait 300");
    page.SetTeams({});
    play(
        "press elitecheckpointpage.xml 1006\nuntil msgboxpage.xml\npress msgboxpage.xml 1002\nuntil "
        "myteampage.xml\ntap 120 55\ngone myteampage.xml\nwait 300");
    // Once the team page is gone he is out of the team he has just made, and the checkpoint page
    // must not be showing either.
    EXPECT_FALSE(GetMainPlayer()->IsMeInTeam());
    EXPECT_FALSE(page.IsVisible());
}

TEST_F(TeamTrack, AnyTeamTakesThePlayerAlongToTheMonsters)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // The same button as in the test before, but here the server's own teams are used and the
    // journey is followed to its end.
    play(R"(press luaactivitypage.xml 6
press luaactivitypage.xml 73
until elitecheckpointpage.xml
wait 500
press elitecheckpointpage.xml 1006
arrive
wait 500)");
    const CScene& scene = *GetCurrentScene();
    EXPECT_EQ(scene.GetSceneID(), 1301);
    EXPECT_TRUE(scene.GetOtherPlayer());
    EXPECT_GT(scene.GetMonsterCount(), 0);
}

// A server may send him to a scene, or to a level of one, that this client doesn't know.
TEST_F(TeamTrack, AnUnknownPlaceCanBeLeft)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("server scene 1301\narrive\nwait 500");
    // The client reports 0 for the unknown place, not the 1301 that the server named.
    ASSERT_EQ(GetCurrentSceneID(), 0);
    play("press namebarpage.xml 2000\narrive\nwait 500");
    EXPECT_EQ(GetCurrentSceneID(), 1000);
}

TEST_F(TeamTrack, APlayerWhoIsTouchedHasAMenu)
{
    ASSERT_TRUE(playFile("veteran.track"));
    const host::Neighbour& other = realm().neighbours[0];
    auto& menu = *GetPage<CPopUp2Page>();
    // The name is that of a real neighbour but the id is not his, so the menu must stay shut.
    menu.Open(other.role.name, 999'999);
    EXPECT_FALSE(menu.IsVisible()) << "he has gone";
    play("tap 410 160\nwait 300\nshot build/tracks/team/menu.png");
    ASSERT_TRUE(menu.IsVisible());
    play("press popup2page.xml 2000\nuntil playersinfopage.xml\npress playersinfopage.xml 1000\nwait 300");

    menu.Open(other.role.name, other.role.id);
    play(
        "press popup2page.xml 4000\nuntil msgboxpage.xml\nwait 200\nshot build/tracks/team/duel.png\n"
        "press msgboxpage.xml 1001\nwait 300");
    std::vector<int> codes;
    for (const auto& bytes : server().requests()) {
        // These requests come without an envelope, so they are read directly. Only the subcodes 50
        // and 80 are kept, and each must have gone out once, 50 first.
        const auto request = RecordReader(bytes).as<Cmd::tagGameMsgEx>();
        if (request.byParam == Cmd::kExtendedMessage && (request.subCode == 50 || request.subCode == 80))
            codes.push_back(request.subCode);
    }
    EXPECT_THAT(codes, ElementsAre(50, 80));

    menu.Open(other.role.name, other.role.id);
    play("wait 100");
    EXPECT_TRUE(menu.IsVisible());
    Tell("!");
    // The menu is looked at after the box has gone, so this also shows that it does not come back.
    play("wait 100\npress msgboxpage.xml 1001\ngone msgboxpage.xml");
    EXPECT_FALSE(menu.IsVisible()) << "something else came over it";
}

TEST_F(TeamTrack, ATeamIsMadeForAChosenScene)
{
    ASSERT_TRUE(playFile("veteran.track"));
    auto& page = *GetPage<CCreateTeamPage>();
    page.Open(CCreateTeamPage::kCreate);
    play(
        "wait 200\ntap 170 460\nwait 200\nshot build/tracks/team/create.png\ntap 350 450\nwait 200\n"
        "shot build/tracks/team/chosen.png\npress createteampage.xml 9000\nuntil myteampage.xml\nwait 300");
    const auto made = relayed<Cmd::tagCreateTeam>();
    ASSERT_EQ(made.size(), 1u);
    EXPECT_EQ(made[0].sceneId, 1001u);
    // No name was typed, so the one sent is made up of the player's name and a fixed ending that
    // means "'s team".
    EXPECT_EQ(Cmd::text(made[0].name), GetMainPlayer()->GetName() + std::string("的队伍"));
}

}  // namespace
