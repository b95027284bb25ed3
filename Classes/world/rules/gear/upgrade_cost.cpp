/*
 * Prices one enhancement level or one star of a piece, and works out how many of its steps another
 * piece inherits. A table row for the step gives the base amounts, which Factors multiplies by
 * three numbers that depend on the piece's level limit, position and quality. CalculateLastUp runs
 * the two price functions step by step, first over the source to sum up its worth, then over the
 * target to spend it. Nothing is kept between calls.
 */
#include "Classes/world/rules/gear/upgrade_cost.h"

#include <algorithm>
#include <cmath>

#include "Classes/data/data_tables.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/rules/goods/goods_info.h"
#include "Classes/world/rules/goods/goods_kinds.h"
#include "ga/math/saturate.h"

using ga::math::saturate;

namespace {

// No table has more rows of levels or stars.
constexpr int kMostSteps = 10000;

// What a piece multiplies the prices by.
class Factors {
public:
    // The level limit picks the row for all three factors; position and quality pick the columns.
    // Without the table, or a column for the quality, a factor stays 0: Scale then gives 0 for any
    // price, while ScaleRunes still gives 1.
    explicit Factors(const EquipGrade& grade)
    {
        const zConfigTable* table = GetConsumeParam_QiangHua();
        if (!table)
            return;
        m_limit = table->cellToFloat(grade.levelLimit, "upgrade");
        m_position = table->cellToFloat(grade.levelLimit, "mountpos_" + std::to_string(grade.position));
        if (const char* column = QualityWord(grade.quality); *column)
            m_quality = table->cellToFloat(grade.levelLimit, column);
    }

    int Scale(int64_t price) const
    {
        return saturate<int>(static_cast<float>(price) * m_limit * m_position * m_quality);
    }
    // Each factor counts in whole tenths, and one rune is the least.
    int ScaleRunes(int runes) const
    {
        const float factor = tenths(m_limit) * tenths(m_position) * tenths(m_quality) / 1000;
        return std::max(saturate<int>(factor * static_cast<float>(runes)), 1);
    }

private:
    // Rounded to five places first, so that 1.1 gives 11.
    static float tenths(float factor)
    {
        // As a float, 0.7 lies slightly below 0.7, and cutting off its tenfold would give 6.
        // Rounding to 700000 first gives 7, while 1.19 still drops to 11.
        return static_cast<float>(std::trunc(std::round(factor * 1e6) / 1e5));
    }

    float m_limit = 0;
    float m_position = 0;
    float m_quality = 0;
};

PropertyGain gainOf(const zConfigTable& table, int row)
{
    return {table.cellToFloat(row, "propery") / 10000, table.cellToInt32(row, "basepropery")};
}

// How many of the source's steps their worth buys on the target.
template <class Price>
int carriedOver(int has, const EquipGrade& source, const EquipGrade& target, Price price)
{
    const int steps = std::min(has, kMostSteps);
    // Three source steps at 5 each are worth 15. Target steps at 6, 8 and 10 leave 9, 1 and -9, so
    // the third is not paid for and the result is 2. What remains is lost, and the target never
    // gets more steps than the source had.
    int64_t worth = 0;
    for (int step = 1; step <= steps; ++step)
        worth += price(source, step);
    for (int step = 1; step <= steps; ++step) {
        if ((worth -= price(target, step)) < 0)
            return step - 1;
    }
    return steps;
}

}  // namespace

EquipGrade::EquipGrade(const CGoods& goods)
    : EquipGrade(static_cast<int>(goods.getEGP(EGP_PINZHI)), static_cast<int>(goods.getEGP(EGP_LEVELLIMIT)),
                 static_cast<int>(goods.getEGP(EGP_EQUIPPOS)))
{
}

int PropertyGain::Of(int value) const
{
    // A part of 0.05 and a base of 20 turn 1000 into 50 + 20 = 70. The sum is made in 64 bits, so
    // that a large base cannot overflow it.
    return saturate<int>(int64_t{saturate<int>(static_cast<float>(value) * part)} + base);
}

UpgradeCost GetUpgradeExpend(const EquipGrade& grade, int level, bool goldToMoney)
{
    UpgradeCost cost;
    const zConfigTable* table = GetEquipUpgradexpandTable();
    if (!table || !GetConsumeParam_QiangHua()) {
        cost.money = cost.gold = -1;
        return cost;
    }
    const int row = std::clamp(level, 0, grade.GetCap());
    const Factors factors(grade);
    const int gold = table->cellToInt32(row, "cgold");
    // With cmoney 500, cgold 10 and cgoldtomoney 100, the money is 1500 before scaling. The gold
    // is still filled in beside it, so with the flag a caller must not count both.
    const int64_t goldAsMoney =
        goldToMoney && gold > 0 ? int64_t{gold} * table->cellToInt32(row, "cgoldtomoney") : 0;
    cost.money = factors.Scale(table->cellToInt32(row, "cmoney") + goldAsMoney);
    cost.gold = factors.Scale(gold);
    cost.odds = table->cellToInt32(row, "odds") / 100;
    cost.failUpgrade = table->cellToInt32(row, "fail_upgrade");
    cost.rune = table->cell(row, "fuwenoriname");
    cost.runeNameId = GetGoodsInfo(cost.rune).nameId;
    cost.runeCount = factors.ScaleRunes(table->cellToInt32(row, "fuwen"));
    cost.gain = gainOf(*table, row);
    return cost;
}

StarCost CalCulateUpStarInfo(const EquipGrade& grade, int star, bool materialToMoney)
{
    const zConfigTable* table = GetUpStarExpendTable();
    // Here a missing table gives zeros, not the -1 of GetUpgradeExpend, and so does a star below
    // 1.
    if (star < 1 || !table || !GetConsumeParam_Star())
        return {};
    const Factors factors(grade);
    const int count = table->cellToInt32(star, "cmnum");
    const int64_t materialAsMoney =
        materialToMoney && count > 0 ? int64_t{count} * table->cellToInt32(star, "cmtomoney") : 0;
    return {.material = table->cell(star, "cm"),
            .materialCount = factors.Scale(count),
            .money = factors.Scale(table->cellToInt32(star, "cmoney") + materialAsMoney),
            .odds = table->cellToInt32(star, "sucodds") / 100,
            .gain = gainOf(*table, star)};
}

PropertyGain GetCurPinZhiLevelAdd(int level)
{
    const zConfigTable* table = GetEquipUpgradexpandTable();
    return table && level > 0 ? gainOf(*table, level) : PropertyGain{};
}

int CountHolesOpenedBy(int level)
{
    constexpr int kOpeningLevels[] = {20, 30, 40};
    // Level 35 has passed 20 and 30, which makes 2 holes; below 20 there are none.
    return static_cast<int>(
        std::ranges::count_if(kOpeningLevels, [=](int opening) { return level >= opening; }));
}

CarryOver CalculateLastUp(const EquipGrade& source, const CarryOver& has, const EquipGrade& target)
{
    // Levels are weighed by the number of runes alone, whichever rune a row names.
    const auto runes = [](const EquipGrade& grade, int level) {
        return GetUpgradeExpend(grade, level).runeCount;
    };
    // The flag adds the material's worth, so that stars are weighed by one sum of money.
    const auto money = [](const EquipGrade& grade, int star) {
        return CalCulateUpStarInfo(grade, star, true).money;
    };
    return {carriedOver(has.levels, source, target, runes), carriedOver(has.stars, source, target, money)};
}

CarryOver CalculateLastUp(const CGoods& source, const CGoods& target)
{
    const CarryOver has = {saturate<int>(source.GetGoodsLevel()),
                           saturate<int>(source.getEGP(EGP_EUIP_STAR))};
    return CalculateLastUp(EquipGrade(source), has, EquipGrade(target));
}
