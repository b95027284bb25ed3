/*
 * Loads the tiers of five kinds of set bonus from tables and compares a player's equipment with
 * them. LoadAllEquipUpgradeOrStarAddProTable has to run first, as the queries read just the tiers
 * it stored. Enhancement and stars are looked up by a level that the caller passes, through
 * progress(). firstReached() instead counts matching pieces or gems in the worn equipment against
 * what a tier needs. Results point into the stored tiers, so they must not be kept across another
 * load.
 */
#include "Classes/world/rules/gear/set_bonuses.h"

#include <algorithm>
#include <string>

#include "Classes/data/data_tables.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/gem_values.h"
#include "ga/math/saturate.h"
#include "ga/math/util.h"

namespace {

// The last slot never counts.
constexpr unsigned kCountedSlots = 9;

// Ties a property to the columns of its flat gain and, where there is one, its percentage.
struct GainColumns {
    EGoodProperty kind;
    const char* value;
    const char* percent = nullptr;  // holds 100 plus the percent
};

constexpr GainColumns kGainColumns[] = {
    {EGP_EXTRA_ATTACK, "attack", "attack_per"},
    {EGP_EXTRA_DEFFENCE, "deffence", "deffence_per"},
    {EGP_EXTRA_HP, "hp", "hp_per"},
    {EGP_EXTRA_MP, "mp", "mp_per"},
    {EGP_EXTRA_HPRECOVER, "hprecover"},
    {EGP_EXTRA_MPRECOVER, "mprecover"},
    {EGP_EXTRA_CRITICAL, "baoji", "baoji_per"},
    {EGP_EXTRA_DODGE, "sanbi", "sanbi_per"},
    {EGP_EXTRA_SUCKHP, "xixue"},
    {EGP_EXTRA_PENETRATE, "chuantou", "chuantou_per"},
    {EGP_EXTRA_DEF_EX, "dixiao", "dixiao_per"},
};

SetTier readTier(const zConfigTable& table, int key)
{
    const auto number = [&](const char* column) { return table.cellToInt32(key, column); };
    SetTier tier{
        .key = key,
        .levelLimit = number("levellimit"),
        .color = number("color"),
        .equipLevel = number("equiplevel"),
        .quality = number("quality"),
        .gemLevel = number("baoshilev"),
        .gemCount = number("baoshinum"),
        .gains = {},
    };
    for (const GainColumns& columns : kGainColumns) {
        const int value = number(columns.value);
        // 115 in the table is a gain of 15 percent. The subtraction is 64-bit, so a very low
        // number can't overflow before it is clamped.
        const int percent = columns.percent ? ga::math::saturate<int>(number(columns.percent) - 100LL) : 0;
        // A kind that gains nothing gets no entry.
        if (value > 0 || percent > 0)
            tier.gains.push_back({columns.kind, value, percent});
    }
    return tier;
}

SetBonuses::Tiers readTiers(const zConfigTable* table, const char* keyColumn)
{
    SetBonuses::Tiers tiers;
    if (!table)
        return tiers;
    for (const zConfigTable::Row row : table->rows()) {
        // The key column of a row names the tier, and the tier's numbers are then read from the
        // row with that key. Numbers of 0 or less make no tier; a repeated one is stored once.
        if (const int key = table->cellToInt32(row.key(), keyColumn); key > 0)
            tiers[key] = readTier(*table, key);
    }
    return tiers;
}

bool isGemOfLevel(const char* gem, int level)
{
    const zConfigTable* goods = GetGoodsTable();
    // The level is the fourth field of the "EGP_GEM_LEVEL" item; asking for at least four fields
    // makes item[3] valid. It must be equal, so a gem of a higher level doesn't match.
    return goods &&
           std::ranges::any_of(cellItems(goods->cell(gem, "randomproperty"), 4), [&](const auto& item) {
               return item[0] == "EGP_GEM_LEVEL" && ga::math::str2int32(item[3].c_str()) == level;
           });
}

bool has(const CGoods& item, EGoodProperty property, int value)
{
    return static_cast<int>(item.getEGP(property)) == value;
}

}  // namespace

SetBonuses& GetSetBonuses()
{
    // Made at the first call and shared by all callers, so what one loads the others see.
    static SetBonuses bonuses;
    return bonuses;
}

void SetBonuses::LoadAllEquipUpgradeOrStarAddProTable()
{
    // Replaces the tiers of a kind as a whole; a table that is missing leaves the kind empty.
    m_tiers[kEnhancement] = readTiers(GetExtraUpgradeTable(), "upgradelevel");
    m_tiers[kStars] = readTiers(GetExtraUpStarTable(), "upstar");
    m_tiers[kLevel] = readTiers(GetExtraLevTable(), "prolevel");
    m_tiers[kQuality] = readTiers(GetExtraQualityTable(), "prolevel");
    m_tiers[kInlay] = readTiers(GetExtraXiangQianTable(), "prolevel");
}

SetProgress SetBonuses::GetAllEquipUpgradeAddProByLevel(const CPlayer& player, int level) const
{
    return progress(kEnhancement, player, level);
}

SetProgress SetBonuses::GetAllEquipStarAddProByLevel(const CPlayer& player, int level) const
{
    return progress(kStars, player, level);
}

// Counts gems for kInlay, up to nine an item, and pieces for the other kinds. A piece must have
// the tier's colour first, then its equipment level for kLevel or its quality otherwise.
int SetBonuses::matched(Kind kind, const SetTier& tier, const CPlayer& player)
{
    int count = 0;
    for (unsigned slot = 0; slot < kCountedSlots; ++slot) {
        const CGoods* item = player.GetGoodsByPosInEquip(slot);
        if (kind == kInlay)
            count += CheckXiangQianBaoShi(item, tier.gemLevel);
        else if (item && has(*item, EGP_PINZHI, tier.color))
            count += kind == kLevel ? has(*item, EGP_LEVELLIMIT, tier.equipLevel)
                                    : has(*item, EGP_QUALITY, tier.quality);
    }
    return count;
}

int SetBonuses::needed(Kind kind, const SetTier& tier)
{
    if (kind != kInlay)
        return kPiecesOfASet;
    // The count stands in the row of the gems' level, which need not be the tier's own.
    const zConfigTable* table = GetExtraXiangQianTable();
    // Without that row the tier's own count is used.
    return table && table->row(tier.gemLevel) ? table->cellToInt32(tier.gemLevel, "baoshinum")
                                              : tier.gemCount;
}

int SetBonuses::CheckXiangQianBaoShi(const CGoods* item, int gemLevel)
{
    if (!item)
        return 0;
    return static_cast<int>(std::ranges::count_if(kGemHoles, [&](EGoodProperty hole) {
        const char* gem = GemInHole(*item, hole);
        // An empty hole is sorted out before its key would be looked up in the goods table.
        return *gem && isGemOfLevel(gem, gemLevel);
    }));
}

// Only the first tier's limit counts.
bool SetBonuses::isOpen(Kind kind, const CPlayer& player) const
{
    // Tiers are ordered by key, so the first is the lowest. The empty check comes first because
    // begin() of an empty map can't be read.
    return m_tiers[kind].empty() || player.GetRoleLevel() >= m_tiers[kind].begin()->second.levelLimit;
}

SetProgress SetBonuses::progress(Kind kind, const CPlayer& player, int level) const
{
    const Tiers& tiers = m_tiers[kind];
    // No tiers at all reports open, with nothing to show; tiers that the role's level still shuts
    // report closed.
    if (tiers.empty() || !isOpen(kind, player))
        return {.isOpen = tiers.empty()};
    // With tiers 5, 10 and 15, level 12 finds 15 ahead, so 10 is current and 15 next. Level 3 has
    // reached none: 5 is given as current with isReached false, and 10 as next. At 20 the current
    // one is 15 and next is null.
    const auto ahead = tiers.upper_bound(level);
    const bool isReached = ahead != tiers.begin();
    const auto current = isReached ? std::prev(ahead) : ahead;
    const auto next = std::next(current);
    return {true, isReached, &current->second, next == tiers.end() ? nullptr : &next->second};
}

const SetTier* SetBonuses::firstReached(Kind kind, const CPlayer& player) const
{
    if (!isOpen(kind, player))
        return nullptr;
    // Goes up from the lowest key and stops at the first tier that is met, even if a higher one is
    // met too.
    for (const auto& [key, tier] : m_tiers[kind])
        if (matched(kind, tier, player) >= needed(kind, tier))
            return &tier;
    return nullptr;
}
