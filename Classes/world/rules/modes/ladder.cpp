/*
 * Answers what a player can do on the ladder and what he gets there: fights left and their price,
 * the reward of a rank, the time until it is paid, and news of single fights. Free fights,
 * purchases and prices come from the row of his VIP level, and what he has used from his
 * variables.
 */
#include "Classes/world/rules/modes/ladder.h"

#include <algorithm>
#include <ctime>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/server_clock.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Text {
    kWon = 30816,
    kRose = 30817,
    kLost = 30818,
    kWasBeatenDown = 30819,
    kHeldOut = 30820,
    kWasBeaten = 30821,
    kLostFirst = 31341,
};

constexpr int kLastRow = 1001;  // of the rewards: for all ranks from here on
constexpr int kRewardHour = 22, kHour = 3600, kDay = 24 * kHour;

int vipCell(const CPlayer& player, const char* column)
{
    return cellNumber(GetVipListTable(), player.GetVipLevel(), column);
}

// How the fight has changed the challenger's rank.
enum class Change { Rose = 1, Stayed, Fell };

// A smaller number is a better rank: from 8 to 5 is a rise.
Change changeOf(const LadderNews& news)
{
    return news.rank == news.rankBefore  ? Change::Stayed
           : news.rank < news.rankBefore ? Change::Rose
                                         : Change::Fell;
}

std::string describe(const LadderNews& news, bool isRanked)
{
    const Change change = changeOf(news);
    if (!news.isChallenger) {
        if (news.hasChallengerWon)
            return formatText(kWasBeaten, news.other);
        return change == Change::Fell ? formatText(kWasBeatenDown, news.other, news.rank)
                                      : formatText(kHeldOut, news.other);
    }
    // A challenger who had no rank is told that he rose, even if the two ranks in the news are
    // equal.
    if (news.hasChallengerWon)
        return formatText(change == Change::Rose || !isRanked ? kRose : kWon, news.other, news.rank);
    return isRanked ? formatText(kLost, news.other)
                    : formatText(kLostFirst, news.other, GetStringByID(kNoLadderRank));
}

}  // namespace

LadderFights CountLadderFights(const CPlayer& player)
{
    const int64_t free = vipCell(player, "LADDERFREE");
    const int64_t used = player.GetVarInt("FM_LADDER_COUNT");
    const int64_t purchases = player.GetVarInt("FM_PAY_COUNT");
    // Bought fights count only once the free ones are used up. With 5 free and 3 bought, 3 used
    // leave 2, and 6 used leave 5 + 3 - 6 = 2.
    const int64_t bought = used < free ? 0 : player.GetVarInt("FM_LADDER_PAY_COUNT");
    return {.left = ga::math::saturate<int>(std::max<int64_t>(free + bought - used, 0)),
            .isAnyFree = used < free,
            .purchasesLeft =
                ga::math::saturate<int>(std::max<int64_t>(vipCell(player, "LADDERPAY") - purchases, 0)),
            .price = vipCell(player, "LADDERPRICE") + purchases * vipCell(player, "LADDERADDPRICE")};
}

int GetCurHaveFightTime(const CPlayer& player)
{
    const int64_t free = vipCell(player, "LADDERFREE");
    const int64_t used = player.GetVarInt("FM_LADDER_COUNT");
    const int64_t bought = used < free ? 0 : player.GetVarInt("FM_PAY_COUNT");
    return ga::math::saturate<int>(std::max<int64_t>(free + bought - used, 0));
}

std::vector<Goods> GetLadderReward(int rank)
{
    const zConfigTable* table = GetHighLadderRewardTable();
    // Ranks count from 1, so a player without one gets nothing.
    if (!table || rank < 1)
        return {};
    // Rank 5000 reads row 1001, the last.
    return ParseGoods(table->cell(std::min(rank, kLastRow), "Reward"),
                      {.fields = "kn", .betweenItems = '@', .betweenFields = ':', .isExact = true});
}

int SecondsToLadderReward()
{
    const tm* now = GetServerClock().localTime();
    if (!now)
        return 0;
    const int passed = now->tm_hour * kHour + now->tm_min * 60 + now->tm_sec;
    // At 21:00 this gives 79200 - 75600 = 3600. From 22:00 on it aims at the next day: 22:00 sharp
    // gives a full 86400, so 0 is returned only when there is no clock.
    return kRewardHour * kHour - passed + (now->tm_hour < kRewardHour ? 0 : kDay);
}

std::string DescribeLadderNews(const LadderNews& news, const CPlayer& player)
{
    const std::string text = describe(news, player.GetIsLadderFightWinOneTime());
    // Without a sentence no time is put in front, so the caller can still test for an empty text.
    if (text.empty())
        return text;
    const auto seconds = static_cast<time_t>(news.time);
    tm time{};
    // This writes to our own struct rather than to the shared one of localtime(), and uses the
    // device's time zone.
    localtime_r(&seconds, &time);
    // The second format pads the minutes, so five past nine reads 9:05.
    return formatText(time.tm_min > 9 ? "#ccc3ba%d:%d " : "#ccc3ba%d:0%d ", time.tm_hour, time.tm_min) + text;
}
