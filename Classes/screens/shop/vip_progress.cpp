/*
 * Works out the main player's way to his next VIP level and draws his present level as digit
 * icons.
 */
#include "Classes/screens/shop/vip_progress.h"

#include <string>

#include "Classes/data/data_tables.h"
#include "Classes/kit/motion.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/role/vip_badge.h"

VipProgress GetVipProgress()
{
    const zConfigTable* table = GetVipListTable();
    if (!table)
        return {};
    const int next = std::min(Me().GetVipLevel() + 1, kTopVipLevel);
    // At the top level this is the top level's own row, as next goes no higher.
    const unsigned needed = table->cellToUInt32(next, "vipvalue");
    const unsigned has = Me().GetPlayerProperty()->m_dwVipExp;
    // Capping what he has keeps the unsigned difference from wrapping: 1200 of 1000 leaves 0.
    return {next, needed - std::min(has, needed), Ratio(has, needed)};
}

void DrawVipLevel(const RECTF& first, float step)
{
    constexpr unsigned kZero = 190, kOne = 181;
    RECTF place = first;
    for (const char digit : std::to_string(Me().GetVipLevel())) {
        // Zero comes after nine among the icons: level 10 draws 181, then 190.
        DrawIcon(place, 1, digit == '0' ? kZero : kOne + static_cast<unsigned>(digit - '1'));
        place = Moved(place, step, 0);
    }
}
