/*
 * Adds what the level, career, titles, items, set tiers, spirit and wings give into one record of
 * totals. An attribute is addressed by a pointer to its member, so the same code can raise any of
 * them: whole numbers go through raise, rates are floats in which 1 stands for 100 percent. add
 * picks between the two by the attribute's code, while sources with units of their own convert
 * them first. The special gems are kept apart as well, one record for each, because their chances
 * must be combined and not summed.
 */
#include "Classes/world/player/attribute_sum.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/rules/gear/gem_values.h"
#include "Classes/world/rules/gear/set_bonuses.h"
#include "Classes/world/rules/role/titles.h"
#include "Classes/world/spirit/spirit.h"
#include "ga/math/saturate.h"

using ga::math::saturate;

namespace {

using Final = tagPlayerFinalProperty;
using Whole = uint32_t Final::*;
using Rate = float Final::*;

// A table value of 250 is a rate of 0.025.
constexpr float kRateUnit = 10000;

// Null means that the attribute is not a whole number; callers then try rateOf. No code is in
// both, so the order of the two tests doesn't matter.
Whole wholeOf(EGoodProperty attribute)
{
    // clang-format off
    switch (attribute) {
        case EGP_EXTRA_HP:        return &Final::hp;
        case EGP_EXTRA_MP:        return &Final::mp;
        case EGP_EXTRA_ATTACK:    return &Final::attack;
        case EGP_EXTRA_DEFFENCE:  return &Final::defense;
        case EGP_EXTRA_HPRECOVER: return &Final::hpRecover;
        case EGP_EXTRA_MPRECOVER: return &Final::mpRecover;
        case EGP_EXTRA_CRITICAL:  return &Final::baoJi;
        case EGP_EXTRA_DODGE:     return &Final::sanBi;
        case EGP_EXTRA_SUCKHP:    return &Final::suckHP;
        default:                  return nullptr;
    }
    // clang-format on
}

// Null here, after null from wholeOf, means that the attribute isn't summed at all, and callers
// skip it without a word.
Rate rateOf(EGoodProperty attribute)
{
    // clang-format off
    switch (attribute) {
        case EGP_EXTRA_HURTREBOUND: return &Final::rebound;
        case EGP_EXTRA_BOSSHURT:    return &Final::bossHurt;
        case EGP_EXTRA_RACEADD:     return &Final::raceAdd;
        case EGP_EXTRA_PENETRATE:   return &Final::penetrate;
        case EGP_EXTRA_DEF_EX:      return &Final::refugeHurt;
        default:                    return nullptr;
    }
    // clang-format on
}

// A fraction is lost.
void raise(uint32_t& attribute, double amount)
{
    // The sum is made in double, which holds every uint32_t exactly, and limited on the way back,
    // so it doesn't wrap round. Each call loses its own fraction: two raises by 0.6 add nothing,
    // one by 1.2 adds 1.
    attribute = saturate<uint32_t>(attribute + amount);
}

// The numbers of an item that grow with its enhancement and its stars.
constexpr std::pair<EGoodProperty, Whole> kOwnNumbers[] = {
    {EGP_BASEATTACKADD, &Final::attack},
    {EGP_BASEDEFENSEADD, &Final::defense},
    {EGP_BASEHP, &Final::hp},
    {EGP_BASEMP, &Final::mp},
    {EGP_BASE_HPRECOVER, &Final::hpRecover},
    {EGP_BASE_HMRECOVER, &Final::mpRecover},
};

// By a row of the table of enhancements or stars.
void grow(uint32_t& attribute, unsigned ownNumber, const zConfigTable& table, unsigned row)
{
    // An item without this number gets nothing, not even the fixed part. With an own number of
    // 200, propery 1500 and basepropery 10 the gain is 1500 * 200 / 10000 + 10 = 40.
    if (ownNumber != 0)
        raise(attribute, double{table.cellToFloat(row, "propery")} * ownNumber / kRateUnit +
                             table.cellToFloat(row, "basepropery"));
}

// Read for every gem, and always added to the total, also for the special one.
constexpr std::pair<const char*, Whole> kGemColumns[] = {
    {"gongji", &Final::attack}, {"fangyu", &Final::defense},    {"mphuifu", &Final::mpRecover},
    {"shanbi", &Final::sanBi},  {"hphuifu", &Final::hpRecover}, {"hp", &Final::hp},
    {"mp", &Final::mp},         {"baoji", &Final::baoJi},
};

// Kept apart from the other columns because the special gem's elements go to specialGemHurt
// instead of the total.
constexpr std::pair<const char*, Whole> kElementColumns[] = {
    {"light", &Final::lightHurt},
    {"fire", &Final::fireHurt},
    {"ice", &Final::iceHurt},
    {"poison", &Final::poisonHurt},
};

// Assigns and doesn't add. When several items have a gem in the same ordinary hole, the buff of
// the last item stands.
void setGemBuff(Final& to, size_t hole, const zConfigTable& table, const char* gem)
{
    to.gemBuffID[hole] = table.cellToUInt32(gem, "buffid");
    to.gemBuffRate[hole] = table.cellToFloat(gem, "jilvvalue");
    to.gemBuffLastTime[hole] = table.cellToUInt32(gem, "lasttime");
    to.gemBuffTimeElapse[hole] = table.cellToUInt32(gem, "timeelapse");
    to.gemBuffHeartValue[hole] = table.cellToUInt32(gem, "heartvalue");
}

// That at least one of the special gems takes effect.
float chanceOfAny(const std::vector<Final>& effects)
{
    // Multiplies the chances that each gem fails: rates of 2000 and 5000 leave 0.8 * 0.5 = 0.4, so
    // the result is 0.6. Without gems it is 0.
    float none = 1;
    for (const Final& effect : effects)
        none *= 1 - effect.gemBuffRate[Final::kSpecialGem] / kRateUnit;
    return 1 - none;
}

// Finds the value that belongs to a line by its offset: EGP_EXTRA_3 gives EGP_EXTRA_VALUE_1 + 2.
// Both runs of the enum must therefore stay consecutive and in the same order.
EGoodProperty valueOf(int extraProperty)
{
    return static_cast<EGoodProperty>(extraProperty - EGP_EXTRA_1 + EGP_EXTRA_VALUE_1);
}

}  // namespace

// The initializers must keep the order in which the record declares its members. Those left out,
// such as kangBao, hit and the gem buffs, start from their defaults.
AttributeSum::AttributeSum(const tagPlayerBaseProperty& base)
    : total{.attack = base.m_attack,
            .defense = base.m_defense,
            .hp = base.m_hp,
            .mp = base.m_mp,
            .hpRecover = base.m_hprecover,
            .mpRecover = base.m_mprecover,
            .baoJi = base.m_baoji,
            .sanBi = base.m_sanbi,
            .suckHP = base.m_suckhp,
            .reboundAddon = base.m_huartrebound_addon,
            .rebound = base.m_hurtrebound,
            .bossHurt = base.m_bosshurt,
            .raceAdd = base.m_raceadd,
            .penetrateAddon = base.m_penetrate_addon,
            .penetrate = base.m_penetrate,
            .hardStraight = base.m_HardStraight}
{
}

void AttributeSum::addCareer(const tagPlayerBaseProperty& base)
{
    raise(total.hp, base.m_occHP);
    raise(total.mp, base.m_occMP);
    raise(total.attack, base.m_OCCATTACK);
    raise(total.defense, base.m_OCCDEFENSE);
}

// Bonuses of 0 or less are skipped, so a title can't lower anything. Rates among them are in
// ten-thousandths, since they go through add.
void AttributeSum::addTitle(const tagTitleInfo& title)
{
    for (const auto& [attribute, bonus] : title.bonuses)
        if (bonus.value > 0)
            add(attribute, bonus.value);
}

// The item's own numbers are added plain first; enhancement and stars then add only their growth,
// computed from the item and not from the total.
void AttributeSum::addItem(const CGoods& item)
{
    if (const zConfigTable* goods = GetGoodsTable())
        raise(total.hardStraight, goods->cellToInt32(item.GetOrigName(), "HARDSTRAIGHTVALU"));
    for (const auto& [own, attribute] : kOwnNumbers)
        raise(total.*attribute, item.getEGP(own));
    raise(total.baoJi, item.getEGP(EGP_BAOJI));
    raise(total.sanBi, item.getEGP(EGP_SANBI));
    addExtraProperties(item);
    addEnhancement(item);
    addStars(item);
    addGems(item);
}

void AttributeSum::addSetTier(const SetTier* tier)
{
    if (!tier)
        return;
    for (const auto& [attribute, value, percent] : tier->gains) {
        // The flat value goes in first, so the percentage counts it too: attack 100 with value 20
        // and percent 10 becomes 120 and then 132.
        if (value > 0)
            add(attribute, value);
        if (percent <= 0)
            continue;
        // Without a flat value the percentage is of 1, not of the attribute.
        if (const Whole whole = wholeOf(attribute))
            raise(total.*whole, (value > 0 ? total.*whole : 1.0) * percent / 100);
        else if (const Rate rate = rateOf(attribute))
            total.*rate += (value > 0 ? total.*rate : 1) * static_cast<float>(percent) / 100;
    }
}

void AttributeSum::addSpirit(const CSpirit& spirit)
{
    raise(total.attack, spirit.GetFinalAddAttack());
    raise(total.defense, spirit.GetFinalAddDefense());
    raise(total.hp, spirit.GetFinalAddHP());
    raise(total.mp, spirit.GetFinalAddMP());
    raise(total.hpRecover, spirit.GetFinalAddHPRecover());
    raise(total.mpRecover, spirit.GetFinalAddMPRecover());
    raise(total.baoJi, spirit.GetFinalAddCrit());
    raise(total.sanBi, spirit.GetFinalAddDuck());
    raise(total.suckHP, spirit.GetFinalAddSuck());
    raise(total.kangBao, spirit.GetFinalAddKangBao());
    // Hit is a float but no fraction, so it isn't divided like the rates below.
    total.hit += static_cast<float>(spirit.GetFinalAddMingZhong());
    // The spirit gives its rates in percent, not in ten-thousandths, which is why they don't go
    // through add.
    total.rebound += spirit.GetFinalAddRebound() / 100;
    total.bossHurt += spirit.GetFinalAddBossAdd() / 100;
    total.raceAdd += spirit.GetFinalAddRaceAdd() / 100;
    total.penetrate += spirit.GetFinalAddIgnore() / 100;
    total.refugeHurt += spirit.GetFinalAddReduce() / 100;
}

// Wing columns that have a matching attribute code go through add, which also scales the rates. A
// new column needs a line in the table or a statement of its own, or it is ignored.
void AttributeSum::addWingValues(const WingValues& values)
{
    static constexpr std::pair<WingAttribute, EGoodProperty> kSame[] = {
        {kWingHP, EGP_EXTRA_HP},
        {kWingMP, EGP_EXTRA_MP},
        {kWingAttack, EGP_EXTRA_ATTACK},
        {kWingDefense, EGP_EXTRA_DEFFENCE},
        {kWingCritical, EGP_EXTRA_CRITICAL},
        {kWingHPRecover, EGP_EXTRA_HPRECOVER},
        {kWingMPRecover, EGP_EXTRA_MPRECOVER},
        {kWingDodge, EGP_EXTRA_DODGE},
        {kWingPenetrate, EGP_EXTRA_PENETRATE},
        {kWingRefuge, EGP_EXTRA_DEF_EX},
        {kWingRebound, EGP_EXTRA_HURTREBOUND},
        {kWingBossHurt, EGP_EXTRA_BOSSHURT},
    };
    for (const auto& [column, attribute] : kSame)
        add(attribute, values[column]);
    // Neither this nor hit has a code in wholeOf or rateOf, so add would drop them.
    raise(total.kangBao, values[kWingCriticalResistance]);
    total.hit += static_cast<float>(values[kWingHit]);
}

// Overwrites what was summed before, so sources that should count on top must be added afterwards.
// Elements, gem buffs and hardStraight keep their values.
void AttributeSum::imitate(const Final& other, int64_t factor)
{
    // The product is made in double, so a large factor is limited and doesn't overflow: 3 times
    // 2000000000 ends at the largest uint32_t.
    for (const Whole whole :
         {&Final::attack, &Final::defense, &Final::hp, &Final::mp, &Final::hpRecover, &Final::mpRecover,
          &Final::baoJi, &Final::sanBi, &Final::suckHP, &Final::kangBao})
        total.*whole = saturate<uint32_t>(static_cast<double>(factor) * other.*whole);
    // Rates aren't limited here: a rebound of 0.5 with factor 3 becomes 1.5.
    for (const Rate rate : {&Final::rebound, &Final::bossHurt, &Final::raceAdd, &Final::penetrate,
                            &Final::refugeHurt, &Final::hit})
        total.*rate = static_cast<float>(factor) * other.*rate;
}

// The value of a rate is in ten-thousandths, that of a whole number is taken as it is: 250 adds
// 0.025 to bossHurt but 250 to attack.
void AttributeSum::add(EGoodProperty attribute, double value)
{
    if (const Whole whole = wholeOf(attribute))
        raise(total.*whole, value);
    else if (const Rate rate = rateOf(attribute))
        total.*rate += static_cast<float>(value) / kRateUnit;
}

void AttributeSum::addExtraProperties(const CGoods& item)
{
    // Each line holds the code of an attribute, and its value lies in a second run of properties
    // that valueOf finds.
    for (int line = EGP_EXTRA_1; line <= EGP_EXTRA_6; ++line) {
        const unsigned code = item.getEGP(static_cast<EGoodProperty>(line));
        // A code outside this run names no extra attribute, so the line is skipped before the cast
        // is used.
        if (code < EGP_EXTRA_HP || code > EGP_EXTRA_DEF_EX)
            continue;
        const auto attribute = static_cast<EGoodProperty>(code);
        const unsigned value = item.GetExtraPropertyValue(valueOf(line));
        if (attribute == EGP_EXTRA_PENETRATE) {
            // Limited to 1: lines of 6000 and 5000 give 1 and not 1.1.
            total.penetrateAddon =
                std::min(total.penetrateAddon + static_cast<float>(value) / kRateUnit, 1.f);
            total.penetrate = total.penetrateAddon;
            continue;
        }
        add(attribute, value);
        if (attribute == EGP_EXTRA_HURTREBOUND) {
            // The scale follows the total, limited to 1. It leaves its starting value of -1 only
            // here, which tells that some item throws damage back.
            reboundScale = total.rebound = std::min(total.rebound, 1.f);
            // Only the first four lines raise the chance. It takes the property itself and divides
            // it as a whole number first: 259 becomes 25 and then 0.25.
            if (line <= EGP_EXTRA_4)
                reboundRate += static_cast<float>(item.getEGP(valueOf(line)) / 10) / 100;
        }
    }
}

void AttributeSum::addEnhancement(const CGoods& item)
{
    const zConfigTable* table = GetEquipUpgradexpandTable();
    // The level is the row of the table, and level 0 adds nothing.
    if (!table || item.GetGoodsLevel() == 0)
        return;
    for (const auto& [own, attribute] : kOwnNumbers)
        grow(total.*attribute, item.getEGP(own), *table, item.GetGoodsLevel());
}

// Stars raise only the numbers that the item names as its main ones.
void AttributeSum::addStars(const CGoods& item)
{
    const zConfigTable* table = GetUpStarExpendTable();
    if (!table)
        return;
    // Each of the five slots may hold the code of one own number, and the star count is the row of
    // the table. Slots are handled one by one, so a number named by two of them grows twice.
    for (int main = EGP_MAIN_BASEPRO_1; main <= EGP_MAIN_BASEPRO_5; ++main) {
        for (const auto& [own, attribute] : kOwnNumbers)
            if (item.getEGP(static_cast<EGoodProperty>(main)) == static_cast<unsigned>(own))
                grow(total.*attribute, item.getEGP(own), *table, item.getEGP(EGP_EUIP_STAR));
    }
}

void AttributeSum::addGems(const CGoods& item)
{
    const zConfigTable* table = GetInlayEquipTable();
    if (!table)
        return;
    for (size_t hole = 0; hole < std::size(kGemHoles); ++hole) {
        const char* gem = GemInHole(item, kGemHoles[hole]);
        // An empty name means an empty hole.
        if (!*gem)
            continue;
        const bool isSpecial = hole == Final::kSpecialGem;
        // Only the elements are split off; the other columns of a special gem still go to the
        // total.
        Final& elements = isSpecial ? specialGemHurt : total;
        for (const auto& [column, attribute] : kGemColumns)
            raise(total.*attribute, table->cellToInt32(gem, column));
        for (const auto& [column, element] : kElementColumns)
            raise(elements.*element, table->cellToInt32(gem, column));
        // This column is in thousandths, unlike the other rates: 50 adds 0.05.
        total.penetrate += table->cellToFloat(gem, "pofang") / 1000;
        if (!isSpecial) {
            setGemBuff(total, hole, *table, gem);
            continue;
        }
        // One record for each special gem, because each takes effect by its own chance. Its buff
        // lies at the same index as in the total, where chanceOfAny looks for it.
        gemEffects.push_back({.probability = table->cellToUInt32(gem, "probability")});
        setGemBuff(gemEffects.back(), hole, *table, gem);
        // Computed anew from all special gems so far. The total gets just this combined chance, as
        // a fraction from 0 to 1; the buff's ID and times stay in gemEffects, whose rates are
        // still in ten-thousandths.
        total.gemBuffRate[hole] = chanceOfAny(gemEffects);
    }
}
