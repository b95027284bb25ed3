// Bouts on the ladder, duels, and what the arena shows of them, played from the screen.
#include <gmock/gmock.h>

#include "Classes/data/user_options.h"
#include "Classes/kit/questions.h"
#include "Classes/lua/lua_script.h"
#include "Classes/net/records/duels.h"
#include "Classes/net/records/requests.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/modes/arena/jingjichangenemyhppage.h"
#include "Classes/screens/modes/arena/jingjichangrewardpage.h"
#include "Classes/screens/modes/arena/thearenarewardpage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "platform/settings.h"
#include "tests/support/played_track.h"

// Declared outside the unnamed namespace below; inside it these would be other classes than the
// game's. The names alone are enough to ask IsPageOpen.
class CHighLadderChallengeRewardPage;
class CMsgBoxPage;

using testing::ElementsAre;

namespace {

// Lets a test speak as the server, with tell(), and read what the client sent back, with
// answers(). Both work on top of a track that has been played before.
struct ArenaTrack : PlayedTrack {
    template <class Record>
    void tell(Record record)
    {
        // The record goes to every player on the server, and the wait gives the client time to
        // handle it before the test looks.
        server().forPlayers([&](host::GameLink& link) { link.send(record); });
        play("wait 200");
    }

    static Cmd::tagPVPInvite invitationOf(const host::Role& inviter)
    {
        // Name and id are filled in, and the other fields keep what the record starts with.
        Cmd::tagPVPInvite invitation;
        Cmd::setText(invitation.szInName, inviter.name);
        invitation.nInID = inviter.id;
        return invitation;
    }

    // What the player has said to duels.
    std::vector<int> answers()
    {
        // Built anew from the records sent, so answers add up in the course of a test, the latest
        // at the back.
        std::vector<int> said;
        for (const auto& answer : sent<Cmd::tagPVPRequest>())
            said.push_back(static_cast<int>(answer.res));
        return said;
    }
};

TEST_F(ArenaTrack, TheLadderIsClimbedAndLeft)
{
    ASSERT_TRUE(playFile("arena.track"));
    EXPECT_EQ(GetCurrentSceneID(), 1000);
    const CPlayer& player = *GetMainPlayer();
    EXPECT_EQ(player.GetCurLadderRank(), 5);
    // The rank above is what the client knows, this count is what the server has noted; both have
    // to follow from the bouts.
    EXPECT_EQ(host::numberOf(*realm().player(), "FM_LADDER_COUNT"), 2);
    EXPECT_EQ(GetRoleState().m_eFightSceneState, FIGHTSCENESTATE_NONE);
    EXPECT_EQ(player.GetHP(), player.GetMaxHP());
    EXPECT_FALSE(player.IsInCannotMove());

    // At ten in the evening there is another reward.
    const unsigned gold = player.GetGold();
    play(
        "server later 10\nserver scene 1109\nuntil highladderchallengepage.xml\nwait 500\n"
        "press highladderchallengepage.xml 2802\nuntil msgboxpage.xml\nwait 500");
    EXPECT_EQ(player.GetGold(), gold + 10);
}

// Three bouts in a row: one lost, one won, one whose result gets no answer. After each of them the
// player has to be able to go on.
TEST_F(ArenaTrack, WhoFallsStandsUpForTheNextBout)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play(
        "server scene 1109\nuntil highladderchallengepage.xml\nwait 500\n"
        "press highladderchallengepage.xml 2802\npress msgboxpage.xml 1001\ngone msgboxpage.xml\n"
        "press highladderchallengepage.xml 3900\nuntil jingjichangmyhppage.xml\nwait 1000");
    CPlayer& player = *GetMainPlayer();
    // With 1 HP left the next blow that hurts him ends the bout, so he loses without a long fight.
    player.SetHP(1);
    // A question that something covers doesn't hold the fight up.
    play("press jingjichangmyhppage.xml 1004\nuntil msgboxpage.xml");
    // Hides the question just opened without answering it. The scene must not stay asleep, nor the
    // player bound, on account of a question nobody can see.
    GetInterface()->HideAll();
    play("wait 100");
    EXPECT_FALSE(GetCurrentScene()->IsSleep());
    EXPECT_FALSE(player.IsInCannotMove());
    play(
        "until highladderchallengerewardpage.xml 60\nwait 500\ntap 568 80\nuntil "
        "highladderchallengepage.xml");
    // The lost bout leaves him at 6; the one won below brings his best rank on the server to 5.
    EXPECT_EQ(player.GetCurLadderRank(), 6);

    play("wait 500\npress highladderchallengepage.xml 3904\nuntil jingjichangmyhppage.xml\nwait 500");
    // He left the first bout beaten, so more than half of his HP shows that he was healed for the
    // second.
    EXPECT_GT(player.GetHP(), player.GetMaxHP() / 2);
    // The two are the player and his opponent.
    EXPECT_EQ(GetCurrentScene()->GetPlayerNumber(), 2) << "nobody of the first bout is left";
    play("server call autofight\nuntil highladderchallengerewardpage.xml 60");
    EXPECT_EQ(host::numberOf(*realm().player(), "FM_MAX_LADDER"), 5);

    // A result that never comes doesn't keep him there.
    play("wait 1500\ntap 568 80\nuntil highladderchallengepage.xml\nwait 500");
    // The new handler takes the request and sends nothing, so the client waits for a result in
    // vain.
    server().setAnswer(host::Request::Extended, 293, [](host::GameLink&, const RecordReader&) {});
    play("press highladderchallengepage.xml 3904\nuntil jingjichangmyhppage.xml\nwait 500");
    player.SetHP(1);
    // Having fallen, he has to come back to scene 1000 by himself, with no page of results to
    // press.
    play("arrive 60");
    EXPECT_EQ(GetCurrentSceneID(), 1000);
}

// The server hears of it, but its answer is lost with the link.
TEST_F(ArenaTrack, ABoutIsPaidOnceThoughTheLinkDies)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play(
        "server scene 1109\nuntil highladderchallengepage.xml\nwait 500\n"
        "press highladderchallengepage.xml 2802\npress msgboxpage.xml 1001\ngone msgboxpage.xml\n"
        "press highladderchallengepage.xml 3904\nuntil jingjichangmyhppage.xml\nserver call autofight\nwait "
        "500");
    // The role is watched by reference and the money is copied, so the difference at the end is
    // what this bout paid.
    const host::Role& role = *realm().player();
    const uint32_t money = role.purse.money;
    // The pause is far longer than the test, so the answer cannot come over this link. The client
    // has to notice the silence and ask with a message box.
    server().forPlayers([](host::GameLink& link) { link.pause(3'600'000); });
    play("until msgboxpage.xml 200");
    // The server has counted the bout already, before there is a new link. The same check after
    // the new link shows that asking again doesn't count it twice.
    EXPECT_EQ(host::numberOf(role, "FM_LADDER_COUNT"), 1);
    play("press msgboxpage.xml 1002\nuntil highladderchallengerewardpage.xml");
    EXPECT_EQ(host::numberOf(role, "FM_LADDER_COUNT"), 1);
    EXPECT_EQ(role.purse.money, money + 1500);
    // The client's sum has to agree with the server's, though the first answer was lost.
    EXPECT_EQ(GetMainPlayer()->GetMoney(), role.purse.money);
}

TEST_F(ArenaTrack, OpponentsAreAskedForAgainAfterTheLinkDied)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // setAnswer hands back the handler that was there, which is kept to be put in again. Until
    // then a request for opponents silences the link instead of being answered.
    const auto listOpponents =
        server().setAnswer(host::Request::Extended, 290,
                           [](host::GameLink& link, const RecordReader&) { link.pause(3'600'000); });
    play("wait 6000");  // until a ping is answered
    play("server scene 1109\nuntil highladderchallengepage.xml\nuntil msgboxpage.xml 200");
    // Put back before the button makes a new link; otherwise the next request would silence that
    // one as well.
    server().setAnswer(host::Request::Extended, 290, listOpponents);
    play("press msgboxpage.xml 1002\nwait 1000");
    EXPECT_EQ(GetCurrentScene()->GetPlayerNumber(), 6);
}

// The track plays the first duel. The second is lost and the third given up, both after an
// invitation accepted here.
TEST_F(ArenaTrack, DuelsAreWonLostAndGivenUp)
{
    ASSERT_TRUE(playFile("duel.track"));
    CPlayer& player = *GetMainPlayer();
    // Holds after each duel, however it ended: back in scene 1000, with full HP and free to move.
    const auto expectHome = [&] {
        EXPECT_EQ(GetCurrentSceneID(), 1000);
        EXPECT_EQ(player.GetHP(), player.GetMaxHP());
        EXPECT_FALSE(player.IsInCannotMove());
    };
    expectHome();
    // The second one comes by an invitation, and shows nothing of the first.
    const host::Role& inviter = realm().neighbours[1].role;
    // Goes from the invitation to the fight itself: button 1002 accepts, and the opponent's HP
    // page shows that the duel has been set up.
    const auto accept = [&] {
        tell(invitationOf(inviter));
        play(
            "shot build/tracks/duel/invited.png\npress msgboxpage.xml 1002\narrive\n"
            "until jingjichangenemyhppage.xml\nwait 4000");
    };
    accept();
    EXPECT_EQ(answers(), std::vector<int>{Cmd::tagPVPRequest::kAccepted});
    EXPECT_EQ(CallPage(&CJingJiChangeEnemyHpPage::GetEnemyName), inviter.name);
    // A reward page left over from the first duel would show here.
    EXPECT_FALSE(IsPageOpen<CJingJiChangRewardPage>());
    player.SetHP(1);
    play("until jingjichangrewardpage.xml 60\nwait 300\nshot build/tracks/duel/lost.png");
    play("arrive\nwait 500");
    expectHome();

    accept();
    // 1004 asks whether to give up and 1002 confirms it, so this duel ends without a result page
    // to wait for.
    play("press jingjichangmyhppage.xml 1004\npress msgboxpage.xml 1002\narrive\nwait 500");
    expectHome();
}

TEST_F(ArenaTrack, DuelsAreRefusedByThePlayerOrForHim)
{
    ASSERT_TRUE(playFile("veteran.track"));
    Cmd::tagPVPInvite invitation = invitationOf(realm().neighbours.front().role);
    tell(invitation);
    play("press msgboxpage.xml 1003\ngone msgboxpage.xml");
    tell(invitation);
    // The invitation is withdrawn while its question is open, and the question has to close by
    // itself.
    tell(Cmd::tagPVPCancel());
    EXPECT_FALSE(IsPageOpen<CMsgBoxPage>());
    platform::settings::setInt(options::kNoDuels, 1);
    tell(invitation);
    // Set back at once, so that the next invitation isn't refused on account of this option.
    platform::settings::setInt(options::kNoDuels, 0);
    invitation.nInID = 999;  // who isn't there
    tell(invitation);
    EXPECT_FALSE(IsPageOpen<CMsgBoxPage>());
    using Answer = Cmd::tagPVPRequest;
    // Four invitations have come by now and three refusals have gone out, with no other answer
    // among them.
    EXPECT_THAT(answers(), ElementsAre(Answer::kRefused, Answer::kRefused, Answer::kRefused));
    // What he is reading stays.
    bool hasRead = false;
    // This Tell is the game's own message box with a callback, not the fixture's tell(). The
    // invitation that follows must neither replace the box nor lose the callback, and is answered
    // with kBusy.
    Tell("有一封信", [&] { hasRead = true; });
    tell(invitationOf(realm().neighbours.front().role));
    play("press msgboxpage.xml 1001\ngone msgboxpage.xml");
    EXPECT_TRUE(hasRead);
    EXPECT_EQ(answers().back(), Answer::kBusy);
    // The ladder's answer to a bout that he has already left.
    tell(Cmd::tagLadderResult());
    // He is not in a bout, so a result that arrives now must not open its page.
    EXPECT_FALSE(IsPageOpen<CHighLadderChallengeRewardPage>());
}

TEST_F(ArenaTrack, TwoWhoAskEachOtherAtOnceMeet)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("tap 410 160\npress popup2page.xml 4000\nuntil msgboxpage.xml\nwait 100");
    Cmd::tagPVPInvite invitation;
    // The target of the player's own invitation becomes the sender of this one, so that the two
    // have asked each other.
    invitation.nInID = sent<Cmd::tagPVPInvite>().back().nTarID;
    // Only one of them tells the server so.
    const uint32_t own = GetMainPlayer()->GetID();
    // The ids settle who answers. With the greatest id possible the client leaves it to the other
    // side and sends nothing; with his own id, the same invitation is accepted.
    GetMainPlayer()->SetID(UINT32_MAX);
    tell(invitation);
    GetMainPlayer()->SetID(own);
    EXPECT_TRUE(answers().empty());
    tell(invitation);
    EXPECT_THAT(answers(), ElementsAre(Cmd::tagPVPRequest::kAccepted));
    // His own invitation was still waiting, and closing its box must not withdraw it.
    EXPECT_TRUE(sent<Cmd::tagPVPCancel>().empty());
    play("until jingjichangenemyhppage.xml");
}

// Here the server's record alone starts the fight, and another one ends it; no page is pressed for
// either.
TEST_F(ArenaTrack, HeroesMeetAndOneFalls)
{
    ASSERT_TRUE(playFile("veteran.track"));
    Cmd::tagHeroFight fight;
    fight.opponentId = realm().neighbours.front().role.id;
    fight.x = 5;
    fight.opponentX = 9;
    // Both stand at the same height, 5 and 9 across, so they are 4 apart.
    fight.y = fight.opponentY = -2.5f;
    tell(fight);
    // The pointer is used again after the result, so the fallen opponent has to remain in the
    // scene until then.
    const CPlayer* opponent = GetCurrentScene()->GetPlayerByID(fight.opponentId);
    ASSERT_TRUE(opponent);
    EXPECT_FLOAT_EQ(opponent->GetPosX(), 9);
    EXPECT_TRUE(GetCurrentScene()->GetNeedSyncDeaths());

    Cmd::tagHeroFightResult end;
    end.winnerId = GetMainPlayer()->GetID();
    end.loserId = fight.opponentId;
    tell(end);
    // Nobody struck him in this test: his HP falls to 0 through the loserId of the result.
    EXPECT_EQ(opponent->GetHP(), 0u);
    play(
        "until jingjichangrewardpage.xml\nshot build/tracks/arena/hero.png\npress jingjichangrewardpage.xml "
        "3000\n"
        "gone jingjichangrewardpage.xml");
}

// Nothing in the game leads to these; scripts do.
TEST_F(ArenaTrack, ResultsAndRewardsOfTheArenaAreShown)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // ExecuteString gives 0 when the script ran without an error.
    ASSERT_EQ(GetPublicScript()->ExecuteString("AddBossRewardList(true, 5200, 15, 300, 80, 2, 1, 0, 0)"), 0);
    play("wait 200\nshot build/tracks/arena/boss.png");
    GetPage<CJingJiChangRewardPage>()->Close();
    ASSERT_EQ(GetPublicScript()->ExecuteString("Settlement('victory', 1)"), 0);
    play(
        "wait 200\nshot build/tracks/arena/settled.png\npress copyactivitytallypage.xml 2002\ngone "
        "copyactivitytallypage.xml");

    auto& rewards = *GetPage<CTheArenaRewardPage>();
    rewards.Open(CTheArenaRewardPage::kDaily);
    play("wait 200\nshot build/tracks/arena/daily.png\npress thearenarewardpage.xml 2001\nwait 200");
    play("shot build/tracks/arena/weekly.png\npress thearenarewardpage.xml 2002\nwait 200");
    play("press thearenarewardpage.xml 3208\nwait 200\nshot build/tracks/arena/of_grade.png");
    // Marks the reward as one that can be taken, so that button 3206 sends a claim.
    rewards.SetDanReward(CTheArenaRewardPage::kCanBeTaken);
    play("wait 100\npress thearenarewardpage.xml 3206\nwait 100");
    // Stops the test before back() is called on an empty list.
    ASSERT_FALSE(sent<Cmd::tagArenaReward>().empty());
    const auto claim = sent<Cmd::tagArenaReward>().back();
    EXPECT_EQ(claim.part, 2u);
    // The claim itself, sent back by the server, serves as its confirmation and brings up the
    // message box closed below.
    tell(claim);
    play("press msgboxpage.xml 1001\ngone msgboxpage.xml\npress thearenarewardpage.xml 1004");
    play("gone thearenarewardpage.xml");
}

}  // namespace
