#include "Classes/screens/shop/blessing.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/data/text_tools.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/math/saturate.h"

namespace {

constexpr int kCapText = 185007;  // holds a number
constexpr int kMostAtOnce = 10;
constexpr float kMoneyALevel = 200, kLeastMoney = 14'000;

}  // namespace

int GetBlessingLimit(int vipLevel)
{
    return cellNumber(GetVipListTable(), vipLevel, "paybless");
}

int GetBlessingCost(int number)
{
    return cellNumber(GetBlessAddonTable(), number, "blesspay");
}

Blessing GetBlessing()
{
    const CPlayer& player = Me();
    const zConfigTable* blessings = GetBlessAddonTable();
    const zConfigTable* vips = GetVipListTable();
    if (!blessings || !vips)
        return {};
    Blessing next;
    next.paid = std::max(player.GetVarInt("PAY_BLESS_COUT"), 0);
    next.limit = GetBlessingLimit(player.GetVipLevel());
    next.cap = NumberInText(kCapText);
    const int row = next.paid < next.cap ? next.paid + 1 : next.cap;
    const float base = static_cast<float>(player.GetRoleLevel()) * kMoneyALevel + kLeastMoney;
    next.money = ga::math::saturate<int>(base * blessings->cellToFloat(row, "percent") *
                                         (1 + vips->cellToFloat(player.GetVipLevel(), "BlessAddition")));
    next.doubled = blessings->cellToInt32(row, "doubleaddon");
    next.cost = GetBlessingCost(row);
    next.many = std::min(next.GetRemaining(), kMostAtOnce);
    for (int i = 1; i <= next.many; ++i)
        next.manyCost += GetBlessingCost(next.paid + i);
    return next;
}
