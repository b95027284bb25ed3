// The ranked arena, played from the screen.

#include "Classes/data/json.h"
#include "Classes/net/records/duels.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/modes/arena/thearenadirectpage.h"
#include "Classes/screens/modes/arena/thearenafightpreparepage.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "tests/support/played_track.h"

// Needed only as a template argument to IsPageOpen.
class COnlinePkOverPage;

namespace {

struct RankedArena : PlayedTrack {
    // In the lobby.
    bool enter()
    {
        // Returns instead of asserting, because a gtest ASSERT can't be used in a function that
        // returns a value. Callers wrap the call in ASSERT_TRUE, which ends the test if the lobby
        // wasn't reached.
        if (!playFile("veteran.track"))
            return false;
        play(
            "press luaactivitypage.xml 6\npress luaactivitypage.xml 61\nuntil exercisebrowsepage.xml\n"
            "wait 500\ntap 936 132\narrive\nuntil thearenadirectpage.xml\nwait 500");
        return IsPageOpen<CTheArenaDirectPage>();
    }
};

TEST_F(RankedArena, ABoutIsWonAndOneGivenUp)
{
    ASSERT_TRUE(playFile("ranked_arena.track"));
    EXPECT_EQ(GetCurrentSceneID(), 1000);
    // These checks tell whether the bout left anything behind: he has to be back in the main loop,
    // outside any fight state, visible, in his camp and at full health.
    EXPECT_EQ(GetGameState(), E_MAINLOOP);
    EXPECT_EQ(GetRoleState().m_eFightSceneState, FIGHTSCENESTATE_NONE);
    const CPlayer& player = *GetMainPlayer();
    EXPECT_TRUE(player.CheckVisible());
    EXPECT_EQ(player.GetCamp(), 1);
    EXPECT_EQ(player.GetHP(), player.GetMaxHP());
    EXPECT_EQ(player.GetVarInt("TOTALSCORES"), 810) << "for the one win";
}

TEST_F(RankedArena, WhoFallsStandsUpForTheNextBout)
{
    ASSERT_TRUE(enter());
    // Kept as one text because it is played twice, and both bouts must start in the same way.
    const char* fight =
        "press thearenadirectpage.xml 2903\nuntil thearenafightpreparepage.xml\nwait 200\n"
        "press thearenafightpreparepage.xml 1001\nuntil jingjichangmyhppage.xml\nwait 500";
    play(fight);
    const CPlayer* first = CallPage(&CTheArenaFightPreparePage::GetVsPlayerInfo);
    ASSERT_TRUE(first);
    // The id is copied while the first opponent still exists. He is gone by the second bout, when
    // his pointer could no longer be asked.
    const unsigned firstId = first->GetID();
    CPlayer& player = *GetMainPlayer();
    // With a single point left he falls at the next blow, so the bout ends soon without being
    // played.
    player.SetHP(1);
    play(
        "until onlinepkoverpage.xml 90\nwait 6000\npress onlinepkoverpage.xml 4002\n"
        "until thearenadirectpage.xml\nwait 500");
    EXPECT_EQ(player.GetHP(), player.GetMaxHP());
    play(fight);
    ASSERT_TRUE(CallPage(&CTheArenaFightPreparePage::GetVsPlayerInfo));
    EXPECT_NE(CallPage(&CTheArenaFightPreparePage::GetVsPlayerInfo)->GetID(), firstId);
    // The player and his new opponent make two. A third would be left over from the first bout.
    EXPECT_EQ(GetCurrentScene()->GetPlayerNumber(), 2) << "nobody of the first bout is left";
    // More than half is enough, since the second bout has already begun and he may have been
    // struck.
    EXPECT_GT(player.GetHP(), player.GetMaxHP() / 2);
    EXPECT_FALSE(player.IsInCannotMove());
}

TEST_F(RankedArena, WhatADyingLinkHasLostIsToldOnTheNext)
{
    ASSERT_TRUE(enter());
    play(
        "press thearenadirectpage.xml 2903\nuntil thearenafightpreparepage.xml\nwait 200\n"
        "press thearenafightpreparepage.xml 1001\nuntil jingjichangmyhppage.xml\nwait 500");
    // The usual answer is replaced by one that cuts the link, so the request reaches the server
    // but its result never comes back. setAnswer returns the earlier handler, which is kept to be
    // put back.
    const auto judge = server().setAnswer(host::Request::Game, 57,
                                          [](host::GameLink& link, const RecordReader&) { link.cut(); });
    play("press jingjichangmyhppage.xml 1004\npress msgboxpage.xml 1002\nuntil msgboxpage.xml 120\nwait 400");
    // Put back before he agrees to reconnect. Otherwise a request repeated on the new link would
    // be cut off as well.
    server().setAnswer(host::Request::Game, 57, judge);
    play("press msgboxpage.xml 1002\nuntil onlinepkoverpage.xml 60");
    EXPECT_TRUE(IsPageOpen<COnlinePkOverPage>());

    // So is the way back to the lobby.
    const char* lobby = "notify_requestonlinepkdata";
    // Works like the judge above, but for a named script function: the call is swallowed with the
    // link.
    const auto enterLobby = server().setFunction(lobby, [](host::GameLink& link, const std::string&) {
        link.cut();
        return "";
    });
    // The wait lets the ten seconds pass in which a second break wouldn't lead to a question.
    play("wait 12000\npress onlinepkoverpage.xml 4002\nuntil msgboxpage.xml");
    server().setFunction(lobby, enterLobby);
    play("press msgboxpage.xml 1002\nuntil thearenadirectpage.xml");
    EXPECT_TRUE(IsPageOpen<CTheArenaDirectPage>());
}

// Who is found leaves before the bout: the lobby comes back.
TEST_F(RankedArena, NobodyIsLeftWithoutAScreen)
{
    ASSERT_TRUE(enter());
    play("press thearenadirectpage.xml 2903\nuntil thearenafightpreparepage.xml\nwait 500");
    ASSERT_TRUE(CallPage(&CTheArenaFightPreparePage::GetVsPlayerInfo));
    // Removes him from the client directly, while the page that prepares the bout is still open.
    CallPage(&CTheArenaFightPreparePage::GetVsPlayerInfo)->Delete();
    // Nothing is pressed: the page has to notice by itself and give way to the lobby.
    play("gone thearenafightpreparepage.xml\nwait 200");
    EXPECT_TRUE(IsPageOpen<CTheArenaDirectPage>());
    // The lobby must still work too, so he leaves it for the town.
    play("press thearenadirectpage.xml 1002\narrive\nwait 300");
    EXPECT_EQ(GetCurrentSceneID(), 1000);
}

// Neither the player himself nor what is no player can be his opponent.
TEST_F(RankedArena, OnlyAnotherPlayerIsAnOpponent)
{
    ASSERT_TRUE(enter());
    const CPlayer* player = GetMainPlayer();
    // Sends the text as a list of fighters to whoever is connected, then waits so the client has
    // dealt with it before the checks.
    const auto hear = [&](const std::string& fighters) {
        server().forPlayers([&](host::GameLink& link) { link.sendPacked(Cmd::tagArenaFighter(), fighters); });
        play("wait 300");
    };
    // A fighter is JSON text within the outer list, not a nested object. For id 5 the message
    // would be ["{\"id\":5}"].
    const std::string himself = Json::object({{"id", player->GetID()}}).dumpCompact();
    // In turn: an empty list, text that can't be parsed, entries that are a number, an empty text
    // and an object without an id, and finally the player himself.
    for (const std::string& fighters :
         {std::string("[]"), std::string("no json"), std::string("[3, \"\", \"{}\"]"),
          Json::array({himself}).dumpCompact()}) {
        hear(fighters);
        EXPECT_TRUE(IsPageOpen<CTheArenaDirectPage>()) << fighters;
    }
    // His own record must neither replace him nor put a second object under his id in the scene.
    EXPECT_EQ(GetMainPlayer(), player);
    EXPECT_EQ(GetCurrentScene()->GetPlayerByID(player->GetID()), player);
}

}  // namespace
