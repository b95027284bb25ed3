/*
 * Looks up the images of a VIP badge, giving -1 if the table is missing or the level isn't between
 * 0 and kTopVipLevel.
 */
#include "Classes/world/rules/role/vip_badge.h"

#include "Classes/data/data_tables.h"

namespace {

int badgeCell(int vipLevel, const char* column)
{
    const zConfigTable* table = GetVipListTable();
    return table && vipLevel >= 0 && vipLevel <= kTopVipLevel ? table->cellToInt32(vipLevel, column) : -1;
}

}  // namespace

int GetVipImagesetId(int vipLevel)
{
    return badgeCell(vipLevel, "vipimagesetid");
}

int GetVipIconId(int vipLevel)
{
    return badgeCell(vipLevel, "vipiconid");
}
