/*
 * Tells what union offices are called, what they may do and how many may hold them, by joining the
 * fixed kOffices list with the union tables. Offices count from 1 and the list from 0, so isOffice
 * guards each step from one to the other. Appointing and expelling take two cells: the general
 * right in the row of the acting office, and a column named after that office in the row of the
 * other.
 */
#include "Classes/world/rules/social/union_rules.h"

#include "Classes/data/data_tables.h"
#include "Classes/world/game.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"

namespace {

// By office, from a plain member on.
constexpr struct {
    int text;
    int textInEvents;
    // Null for the two offices whose number is fixed in GetMostInOffice.
    const char* mostColumn;  // of the table of buildings
    // A column of the table of rights, read in the row of the office to be given. Null means that
    // this office appoints nobody.
    const char* appointedBy;
    const char* expelledBy;
} kOffices[] = {
    {30538, 100157, nullptr, nullptr, nullptr},
    {30539, 100156, "effectd_param3", "setbyjingying", "firbyjingying"},
    {30540, 100155, "effectd_param2", "setbyzhanglao", "firbyzhanglao"},
    {30537, 100154, "effectd_param4", "setbyfuhuizhang", "firbyfuhuizhang"},
    {30536, 100153, nullptr, "setbyhuizhang", "firebyhuizhang"},
};

constexpr bool isOffice(uint32_t office)
{
    return office >= 1 && office <= std::size(kOffices);
}

}  // namespace

int GetUnionOfficeText(uint32_t office)
{
    return kOffices[isOffice(office) ? office - 1 : 0].text;
}

int GetUnionOfficeTextInEvents(uint32_t office)
{
    return isOffice(office) ? kOffices[office - 1].textInEvents : 0;
}

uint32_t GetOwnUnionOffice()
{
    const CPlayer* player = GetMainPlayer();
    return player ? static_cast<uint32_t>(player->m_union.m_nUnionPosition) : 0;
}

int GetOwnUnionType()
{
    return GetMyVarInt("UNION_TYPE");
}

bool HasUnionRight(uint32_t office, const char* right)
{
    const zConfigTable* rights = GetUnionMemPowerTable();
    return rights && rights->cellToInt32(office, right) > 0;
}

bool MayAppointInUnion(uint32_t own, uint32_t other)
{
    const char* column = isOffice(own) ? kOffices[own - 1].appointedBy : nullptr;
    // An Elder (3) who appoints an Elite (2) needs "power_setpower" in row 3 and "setbyzhanglao"
    // in row 2, both above 0.
    return column && isOffice(other) && HasUnionRight(own, "power_setpower") && HasUnionRight(other, column);
}

bool MayExpelFromUnion(uint32_t own, uint32_t other)
{
    const char* column = isOffice(own) ? kOffices[own - 1].expelledBy : nullptr;
    // HasUnionRight is true only with the table loaded, so it must stay ahead of this direct use
    // of the pointer.
    return column && HasUnionRight(own, "power_fire") &&
           GetUnionMemPowerTable()->cellToInt32(other, column) != 0;
}

uint32_t GetMostInOffice(uint32_t office, int hallLevel)
{
    if (!isOffice(office))
        return 0;
    if (office == static_cast<uint32_t>(UnionOffice::Member))
        return UINT32_MAX;
    if (office == static_cast<uint32_t>(UnionOffice::Leader))
        return 1;
    // Member and Leader, which have no column, have returned by now. The hall is building 0, so
    // its level is already its row: GetBuildingRow(0, 5) is 5.
    const zConfigTable* buildings = GetUnionBuildingUpgrade();
    return buildings ? buildings->cellToUInt32(hallLevel, kOffices[office - 1].mostColumn) : 0;
}

uint32_t GetMostMembers(int hallLevel)
{
    const zConfigTable* buildings = GetUnionBuildingUpgrade();
    return buildings ? buildings->cellToUInt32(hallLevel, "effectd_param1") : 0;
}

UnionLevelCost GetNextUnionLevelCost(uint32_t level)
{
    const zConfigTable* levels = GetUnionInfoTable();
    // The cost stands in the row of the level to be reached, so a union of level 3 reads row 4.
    return levels ? UnionLevelCost{levels->cellToUInt32(level + 1, "nexp"),
                                   levels->cellToUInt32(level + 1, "nmoney")}
                  : UnionLevelCost{};
}
