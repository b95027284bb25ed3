/*
 * Works out what a player still has of a month card from his variables and the server's clock, and
 * puts it into words.
 */
#include "Classes/world/rules/goods/month_card.h"

#include <algorithm>

#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/server_clock.h"
#include "ga/language/format_text.h"

namespace {

enum Text { kNone = 30672, kLasts = 30673, kRunsOut = 30674 };

constexpr int kSecondsOfDay = 86400;

}  // namespace

MonthCard GetMonthCard(const CPlayer& player)
{
    // The default card has 0 days, so IsRunningOut() is true for it too; ask isHeld first, as
    // Describe() does.
    if (player.GetVarInt("DW_MONTHCARD") <= 0)
        return {};
    const int64_t left =
        int64_t{player.GetVarInt("DW_MONTHCARD_LIMITETIME")} - int64_t{GetServerClock().calendar()};
    // Whole days are counted: 216000 seconds left give 2, and less than a day still gives 1.
    return {.isHeld = true,
            .isTaken = player.GetVarInt("DW_GET_MONTHCARD_REWARD") > 0,
            .days = std::max(static_cast<int>(left / kSecondsOfDay), 1)};
}

std::string MonthCard::Describe() const
{
    return isHeld ? ga::language::formatText(IsRunningOut() ? kRunsOut : kLasts, days)
                  : ga::language::GetStringByID(kNone);
}

void TakeMonthCardReward()
{
    SendNotifyToServer("notify_getmonthcardreward", R"({"buycard":0})");
}
