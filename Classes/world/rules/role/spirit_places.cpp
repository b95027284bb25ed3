/*
 * Decides whether a place of the spirit team is open by holding the player's role and VIP levels
 * against the place's own limits, and counts the open places of one group.
 */
#include "Classes/world/rules/role/spirit_places.h"

#include "Classes/world/player/player.h"

bool IsPositionOpen(const CSpriteData::tagPosInfo& place, const CPlayer& player)
{
    const bool byLevel = player.GetRoleLevel() >= place.openLevel;
    const bool byVip = player.GetVipLevel() >= place.vipLevel;
    // The index is openCheck: 0 asks for nothing, 1 for the level, 2 for VIP, 3 for both, 4 for
    // either. Other numbers leave the place closed.
    const bool byCheck[] = {true, byLevel, byVip, byLevel && byVip, byLevel || byVip};
    return place.openCheck >= 0 && place.openCheck < std::ssize(byCheck) && byCheck[place.openCheck];
}

int CountOpenSpiritPlaces(const CPlayer& player, bool fighting)
{
    constexpr int kFirstFighting = 7, kLast = 9;
    int open = 0;
    for (const auto& [number, place] : CSpriteData::GetInstance()->positions())
        if (number >= 1 && number <= kLast && (number >= kFirstFighting) == fighting)
            open += IsPositionOpen(place, player);
    return open;
}
