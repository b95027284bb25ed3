/*
 * Reads the horcrux table by a key made of step and level, and decides from a row whether the
 * player can pay for an upgrade. A HorcruxRow holds just that key, so each question looks its
 * column up anew. GetIsCanUptade joins the parts: breakthrough, price, level and the day's count.
 */
#include "Classes/world/rules/gear/horcrux.h"

#include <string>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/world/player/player.h"
#include "ga/math/saturate.h"

namespace {

constexpr int kRowsOfAStep = 1000;
// In the order of kHorcruxMaterials, since prices and goods are matched by position.
constexpr const char* kMaterialColumns[] = {"METERIAL_FIRE", "METERIAL_ICE", "METERIAL_TOX", "METERIAL_THU"};

// Stays 0 until SetMaxHorcruxRow is called.
int g_maxRow = 0;

}  // namespace

// The player's step counts from 0, the table's from 1: step 2 with level 5 gives 3005, and step()
// gets 3 back from it. The sum is 64-bit, then clamped.
HorcruxRow::HorcruxRow(const tagPlayerWing& horcrux)
    : m_key(ga::math::saturate<int>((horcrux.curStep + 1LL) * kRowsOfAStep + horcrux.curLevel))
{
}

int HorcruxRow::step() const
{
    return m_key / kRowsOfAStep;
}

int HorcruxRow::number(std::string_view column) const
{
    return cellNumber(GetHorcruxTable(), m_key, column);
}

int HorcruxRow::value(int attribute) const
{
    return number(WingColumn(attribute));
}

int HorcruxRow::unlockStep(int attribute) const
{
    // The same column name with "1" added holds the step, read from this row.
    return number(std::string(WingColumn(attribute)) + "1");
}

WingValues HorcruxRow::attributes() const
{
    WingValues values{};
    // Attributes that this step hasn't unlocked count as 0, though the table has values for them.
    for (int i = 0; i < kAttributes; ++i)
        values[i] = step() >= unlockStep(i) ? value(i) : 0;
    return values;
}

bool HorcruxRow::isBreakthrough(int experience) const
{
    // The experience must be exactly the row's UPEXP; more than that doesn't count as full.
    return number("ISSTEP") == 1 && experience == number("UPEXP");
}

HorcruxRow::Price HorcruxRow::price(bool ofBreakthrough) const
{
    // An ordinary upgrade is priced by the columns that end in "1", such as COSTMONEY1.
    const std::string suffix = ofBreakthrough ? "" : "1";
    Price price{.money = static_cast<unsigned>(number("COSTMONEY" + suffix))};
    for (size_t i = 0; i < price.materials.size(); ++i)
        price.materials[i] = number(kMaterialColumns[i] + suffix);
    return price;
}

bool HorcruxRow::hasUpgradesLeft(const CPlayer& player) const
{
    const int64_t daily = number("UPDATENUM");
    const int extra = cellNumber(GetVipListTable(), player.GetVipLevel(), "extnum");
    // A daily number of 0 or less means no limit. With 10 and 2 extra for the VIP level, he may
    // upgrade while HORCRUX_LASTTIME is below 12.
    return daily <= 0 || daily + extra > player.GetVarInt("HORCRUX_LASTTIME");
}

int GetMaxHorcruxRow()
{
    return g_maxRow;
}

void SetMaxHorcruxRow(int key)
{
    g_maxRow = key;
}

bool GetIsCanUptade(const CPlayer& player)
{
    const tagPlayerWing& horcrux = *player.GetWingInfo();
    const HorcruxRow row(horcrux);
    if (row.isBreakthrough(horcrux.curExp))
        return false;
    const HorcruxRow::Price price = row.price(false);
    for (size_t i = 0; i < kHorcruxMaterials.size(); ++i)
        if (player.GetGoodsAmountInBags(kHorcruxMaterials[i]) < price.materials[i])
            return false;
    return player.GetMoney() >= price.money && player.GetRoleLevel() >= row.number("UPDATESTARLIMIT") &&
           row.hasUpgradesLeft(player);
}
