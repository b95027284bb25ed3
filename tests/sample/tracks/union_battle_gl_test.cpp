// What the members of a union do together, and the battle of the unions.
#include <gmock/gmock.h>

#include "Classes/net/records/union_battle.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/social/unions/mygameunioninfopage.h"
#include "Classes/screens/social/unions/unionbattlepage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "tests/support/messages.h"
#include "tests/support/played_track.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::SizeIs;

// Declared outside the unnamed namespace, where it would name a different class. IsPageOpen needs
// no more than the name.
class CMsgBoxPage;

namespace {

// Drives the battle page both ways: through the server, as a player would open it, and by setting
// its state directly, where a test needs exact times.
struct UnionBattle : PlayedTrack {
    // Of the matches that the server was asked for.
    std::vector<uint32_t> asked()
    {
        // Keeps the order of sending and covers the whole run, the track included, so ElementsAre
        // also proves that nothing else was asked.
        std::vector<uint32_t> ops;
        for (const auto& match : sent<Cmd::tagMsgUnionFightRankFighter>())
            ops.push_back(match.op);
        return ops;
    }
    static CUnionBattlePage& page() { return *GetPage<CUnionBattlePage>(); }
    void openBattle()
    {
        // The page isn't opened directly: the player's script asks the server for the battle's
        // data, and the page comes up with the answer. So it has to be waited for.
        GetMainPlayer()->ExcuteScriptFunction("s_getunionbattledata");
        play("until unionbattlepage.xml\nwait 300");
    }
};

TEST_F(UnionBattle, FindsHimAnOpponentUntilHeLeaves)
{
    using Match = Cmd::tagMsgUnionFightRankFighter;
    ASSERT_TRUE(playFile("battle.track"));
    // Both requests were made while the track was played; cancelling has to end the search on the
    // page too.
    EXPECT_THAT(asked(), ElementsAre(Match::kStart, Match::kCancel));
    EXPECT_FALSE(page().IsMatching());

    // The first of the exercises is an eternal guard.
    play(
        "press luaactivitypage.xml 6\npress luaactivitypage.xml 71\nuntil myunionexercisespage.xml\n"
        "press myunionexercisespage.xml 2004\nuntil foreverguardpage.xml");
    EXPECT_EQ(GetCurrentSceneID(), 979);
}

TEST_F(UnionBattle, MatchesByItselfTenSecondsAfterItOpened)
{
    using Match = Cmd::tagMsgUnionFightRankFighter;
    ASSERT_TRUE(playFile("veteran.track"));
    // Stands in for the server's data. It is set before Open(), which begins the search depending
    // on it.
    page().SetBattleIsOpen(true);
    page().SetSettlement(600);
    page().SetAutoMatch(true);
    page().Open();
    EXPECT_TRUE(page().IsVisible() && page().IsMatching());
    play("wait 9000");
    // The page already says that it is matching, but the server hears of it only after ten
    // seconds: nothing at 9000, one start by 10500.
    EXPECT_THAT(asked(), ElementsAre());
    play("wait 1500");
    EXPECT_THAT(asked(), ElementsAre(Match::kStart));

    Match refusal{};
    // The answer is of the accepting kind but carries a refusal as its result, so the result has
    // to decide. The search ends and the player is told why.
    refusal.op = Match::kAccepted;
    refusal.result = Match::kIsRefusedToo;
    hear(refusal);
    EXPECT_FALSE(page().IsMatching());
    EXPECT_TRUE(IsPageOpen<CMsgBoxPage>());
}

// Coming back from a fight he looks for the next one. When the time is up the page asks what comes now, once.
TEST_F(UnionBattle, GoesOnAfterAFightUntilItsTimeIsUp)
{
    ASSERT_TRUE(playFile("veteran.track"));
    int questions = 0;
    // Counts how often the page asks and answers with nothing, so no fresh data can restart the
    // battle's clock.
    server().setFunction("getunionbattledata", [&](host::GameLink&, const std::string&) {
        ++questions;
        return "";
    });
    page().SetBattleIsOpen(true);
    page().SetSettlement(4);
    // True stands for entering the fight and false for coming back from it. Only the return opens
    // the page and begins a new search.
    page().NoteScene(true);
    EXPECT_FALSE(page().IsVisible());
    page().NoteScene(false);
    EXPECT_TRUE(page().IsVisible() && page().IsMatching());
    Cmd::tagUnionFightReport report{};
    report.kind = report.kOwn;
    hear(report, std::vector<char>{'a'});
    // The settlement of 4 lies between the two waits: after 2000 the report is still there and
    // nothing was asked, after 7000 the reports are gone and the question was put once.
    play("wait 2000");
    EXPECT_THAT(page().GetReports(), SizeIs(1));
    EXPECT_EQ(questions, 0);
    play("wait 5000");
    EXPECT_THAT(page().GetReports(), IsEmpty());
    EXPECT_EQ(questions, 1);

    // With the battle closed and the next one still 5000 away, opening the page has nothing to
    // ask, so the count stays at 1 and the button for matching is disabled.
    page().SetBattleIsOpen(false);
    page().SetAutoMatch(false);
    page().SetNextBattle(5000);
    page().Open();
    play("wait 500\nshot build/tracks/battle/closed.png");
    EXPECT_EQ(questions, 1);
    EXPECT_FALSE(page().Get<ga::ui::Control>(46).IsEnable());
}

// When the battle is over its rewards come by letter, and the points of the next one begin at 0. Ten wins in
// a row bring a gift at once.
TEST_F(UnionBattle, PaysForTheOpponentsWhomHeBeats)
{
    ASSERT_TRUE(playFile("veteran.track"));
    // Nine wins are given beforehand, so the single victory below is the tenth and brings the
    // gift.
    play("server set UNION_BATTLE_WINS 9");
    openBattle();
    play("press unionbattlepage.xml 46\narrive\nwait 3000");
    const CPlayer* opponent = GetCurrentScene()->GetOtherPlayer();
    ASSERT_TRUE(opponent);
    // The opponent's ID is known only once he is in the scene, so the command is put together
    // here.
    play("server kill " + std::to_string(opponent->GetID()) +
         "\nuntil exercisescorepage.xml\nwait 5000\ntap 568 64\nuntil unionbattlepage.xml");
    host::Role& role = *realm().player();
    EXPECT_EQ(host::numberOf(role, "UNION_BATTLE_POINTS"), 30);
    EXPECT_THAT(page().GetReports(), SizeIs(2));

    EXPECT_EQ(role.mails.back().title, "连胜厚礼");

    // Taken after the gift has arrived, so that index letters is the first of the two that come
    // with the end of the battle. The reference to the role stays good, so it shows the new mails
    // without being fetched again.
    const size_t letters = role.mails.size();
    play("server later 1\nwait 1500");
    ASSERT_THAT(role.mails, SizeIs(letters + 2));
    EXPECT_THAT(role.mails[letters].goods, ElementsAre(Pair("gold", 50), Pair("money", 12'000)));
    EXPECT_THAT(role.mails.back().goods, ElementsAre(Pair("sun_stone2", 6), Pair("qianghuafuwen", 30)));
    EXPECT_EQ(host::numberOf(role, "UNION_BATTLE_POINTS"), 0);
    play(
        "press unionbattlepage.xml 42\ngone unionbattlepage.xml\npress mainbarpage.xml 6000\nwait 800\n"
        "press mainbarpage.xml 7002\nuntil mygameunioninfopage.xml\nwait 500\nshot "
        "build/tracks/battle/funds.png");
    EXPECT_EQ(GetPage<CMyGameUnionInfoPage>()->GetGameUnionInfo().funds, 23'500u + 3000);
}

TEST_F(UnionBattle, TakesRanksAndReportsAsTheyCome)
{
    using Ranks = Cmd::tagUnionFighterRanks;
    ASSERT_TRUE(playFile("veteran.track"));
    openBattle();
    std::vector<Ranks::Fighter> fighters(4);
    // Ranks place the rows: 1 puts 'b' first and 3 puts 'a' third, while rank 2 is missing and
    // leaves an empty row. The ranks 0 and 0xFFFFFFFF have no place, so 'c' and 'd' must not
    // appear.
    constexpr uint32_t kRanks[] = {3, 1, 0, 0xFFFFFFFF};
    for (size_t i = 0; i < fighters.size(); ++i) {
        // Fills the name to its last byte with no terminating zero, so reading has to stop at the
        // field's 32 bytes.
        std::fill_n(fighters[i].name, sizeof fighters[i].name, static_cast<char>('a' + i));
        fighters[i].points = 0xFFFFFFFF;
        fighters[i].rank = kRanks[i];
    }
    Ranks head{};
    // The head claims far more fighters than the four that follow.
    head.count = head.ownRank = 0xFFFFFFFF;
    hear(head, fighters);
    std::vector<std::string> names;
    for (const auto& row : page().GetFighterRanks().rows)
        names.push_back(row.name);
    EXPECT_THAT(names, ElementsAre(std::string(32, 'b'), "", std::string(32, 'a'), ""));

    Cmd::tagUnionFightReport report{};
    // Eight kinds with 60 reports each make 480, of lengths 0 to 59. '%' would upset a text used
    // as a format, and 0xE7 begins a UTF-8 character that is never completed. The page keeps only
    // 50 of them.
    for (report.kind = 0; report.kind < 8; ++report.kind)
        for (int i = 0; i < 60; ++i)
            hear(report, std::vector<char>(i, i % 2 ? '%' : '\xE7'));
    play("wait 100\nshot build/tracks/battle/hostile.png");
    EXPECT_EQ(page().GetReports().size(), 50u);
    page().Reset();
    EXPECT_TRUE(page().GetReports().empty());
}

}  // namespace
