// The leaderboards and the event of the thousand kills, played from the screen.
#include <gmock/gmock.h>

#include "Classes/net/records/ranks.h"
#include "Classes/net/records/session.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/modes/events/thousandkillpage.h"
#include "Classes/screens/modes/thechartspage.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "tests/support/messages.h"
#include "tests/support/played_track.h"

using testing::HasSubstr;
using testing::Not;

namespace {

struct Charts : PlayedTrack {
    enum Id { OWN_VALUE = 1007, OWN_RANK = 1008 };

    static std::string textOf(unsigned control)
    {
        return GetPage<CTheChartsPage>()->Get<ga::ui::Control>(control).GetWindowText();
    }
    // How often the client has asked for a player's card.
    size_t lookups() { return sent<Cmd::tagSearchPlayer>().size(); }
};

TEST_F(Charts, APlayerIsOpenedFromAList)
{
    ASSERT_TRUE(playFile("charts.track"));
    EXPECT_EQ(lookups(), 1u);
    EXPECT_THAT(log_, Not(HasSubstr("[LuaScriptModule]")));

    // Neither himself nor a robot has a card, and a drag is no tap.
    play(
        "press mainbarpage.xml 8002\nuntil thechartspage.xml\nwait 500\ntap 600 403\nwait 300\n"
        "tap 117 375\nwait 300\ntap 600 198\nwait 300\ndrag 600 444 600 300 200\nwait 500");
    EXPECT_EQ(lookups(), 1u);

    // The unions' list comes, and tells his own one's place.
    play("tap 117 159\nwait 500");
    EXPECT_EQ(textOf(OWN_RANK), "帮会名次：" + std::to_string(GetMainPlayer()->m_union.m_nUnionDegree));
}

TEST_F(Charts, OneIsRankedOnlyWithinTheListsPlaces)
{
    ASSERT_TRUE(playFile("veteran.track"));
    play("press mainbarpage.xml 8002\nuntil thechartspage.xml\nwait 500");
    const struct {
        uint32_t rank, places;
        const char* text;
    } cases[] = {{0, 30, "榜外"}, {30, 30, "名次：30"}, {31, 30, "榜外"}, {0xFFFFFFFF, 30, "榜外"}};
    for (const auto& each : cases) {
        Cmd::tagLogicRankUpdate update{};
        update.list = update.kPowers;
        update.count = each.places;  // though none come
        update.own.rank = each.rank;
        hear(RecordWriter(update));
        EXPECT_EQ(textOf(OWN_RANK), each.text) << each.rank;
    }
    EXPECT_EQ(textOf(OWN_VALUE), "战力：18600");
}

TEST_F(Charts, TheFirstOfTheThousandKillsIsSeen)
{
    ASSERT_TRUE(playFile("thousand_kills.track"));
    EXPECT_EQ(lookups(), 2u);
    EXPECT_THAT(log_, Not(HasSubstr("[LuaScriptModule]")));

    // Of equal scores the smaller tie-break comes first; an answer may promise more than it holds.
    Cmd::tagThousandKillRanks ranks;
    ranks.count = 0xFFFFFFFF;
    RecordWriter answer(ranks);
    for (const uint32_t tieBreak : {9u, 0x80000000u, 2u}) {
        Cmd::tagThousandKillRanks::Entry entry{};
        entry.playerId = tieBreak;
        entry.score = 50;
        entry.tieBreak = tieBreak;
        answer.add(entry);
    }
    hear(answer);
    play("wait 200");
    const auto lookups = sent<Cmd::tagSearchPlayer>();
    ASSERT_FALSE(lookups.empty());
    EXPECT_EQ(lookups.back().id, 2);
}

}  // namespace
