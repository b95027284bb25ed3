/*
 * Names the player variable that counts purchases of one thing and works out from it how many are
 * left.
 */
#include "Classes/screens/shop/offer.h"

#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"

PurchaseLimit::PurchaseLimit(int period, unsigned most, std::string_view shop, std::string_view key)
    : period(period), most(most)
{
    constexpr const char* kPeriods[] = {"DAY", "WEEK", "MONTH", "CONST"};
    // Period 2 in the shop "DW_SCORE" with the key "ring" gives "DW_SCORE_WEEK_ring".
    if (period >= 1 && period <= std::ssize(kPeriods))
        counter = ga::language::formatText("%s_%s_%s", shop, kPeriods[period - 1], key);
}

int PurchaseLimit::GetRemaining() const
{
    const CPlayer* player = GetMainPlayer();
    if (period < 1 || !player)
        return kUnlimited;
    // 64 bits with a sign keep the subtraction from wrapping: 3 allowed and 5 bought gives -2,
    // which becomes 0.
    const int64_t bought = std::max(player->GetVarInt(counter), 0);
    return ga::math::saturate<int>(std::max(most - bought, int64_t{0}));
}
