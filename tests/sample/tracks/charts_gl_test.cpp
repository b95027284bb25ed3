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

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Charts : PlayedTrack {
    enum Id { OWN_VALUE = 1007, OWN_RANK = 1008 };

    static std::string textOf(unsigned control)
    {
        return GetPage<CTheChartsPage>()->Get<ga::ui::Control>(control).GetWindowText();
    }
    // How often the client has asked for a player's card.
    size_t lookups() { return sent<Cmd::tagSearchPlayer>().size(); }
    // The letters that come meanwhile, with what they bring.
    std::vector<std::string> lettersAfter(const std::string& track)
    {
        const auto& mails = realm().player()->mails;
        const size_t before = mails.size();
        play(track + "\nwait 1500");
        std::vector<std::string> letters;
        for (size_t i = before; i < mails.size(); ++i) {
            std::string& letter = letters.emplace_back(mails[i].title);
            for (const auto& [key, count] : mails[i].goods)
                letter += " " + key + ":" + std::to_string(count);
        }
        return letters;
    }
};

TEST_F(Charts, APlayerIsOpenedFromAList)
{
    ASSERT_TRUE(playFile("charts.track"));
    EXPECT_EQ(lookups(), 1u);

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

// It is Wednesday noon.
TEST_F(Charts, APlaceIsPaidForOnce)
{
    ASSERT_TRUE(playFile("veteran.track"));
    EXPECT_THAT(lettersAfter("server set TIMED_BOSS_SCORE 99\nserver later 11"), IsEmpty());
    EXPECT_THAT(lettersAfter("server later 1"),
                ElementsAre("擒官有赏 gift_box:5 sun_stone2:3 star_crystal:10", "擒官有赏 money:9000",
                            "千杀之夜 dew:2 money:20000"));
    EXPECT_THAT(lettersAfter("server later 24"), IsEmpty()) << "he has felled nobody";

    // He is away when the week ends.
    play("server set FELLED_TODAY 1\nserver set ARENA_FIGHTS_OF_WEEK 1\nwait 100");
    const uint32_t id = std::exchange(realm().playerId, 0);
    play("server later 100\nwait 1500");
    realm().playerId = id;
    EXPECT_THAT(lettersAfter(""),
                ElementsAre("排位赛奖励 gold:100 moonlight:6 ember:6", "千杀之夜 dew:2 money:20000",
                            "千杀总榜 gift_box:2 moonlight:4 money:100000"));
    EXPECT_EQ(host::numberOf(*realm().player(), "SCORE_OF_FELLED"), 0);
    EXPECT_THAT(lettersAfter("server later 200"), IsEmpty());
}

TEST_F(Charts, TheFirstOfTheThousandKillsIsSeen)
{
    ASSERT_TRUE(playFile("thousand_kills.track"));
    EXPECT_EQ(lookups(), 2u);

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
