/*
 * Holds the tables of wings, their levels and the advances that sets of wings bring, and answers
 * what a player can raise and what his wings add. WingBook::Load must come first, since conditions
 * and active advances are taken from what it stored. A wing and its level are joined into one row
 * number, which is the key both in the table and in the book. The condition for the next level
 * stands in the row of the present one, and a wing that isn't owned counts as level 0. Power and
 * attribute sums go back to the tables themselves and add whole rows.
 */
#include "Classes/world/rules/role/wings.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/world/player/player.h"
#include "ga/language/format_text.h"
#include "ga/math/saturate.h"

using ga::language::formatText;
using ga::language::GetStringByID;
using ga::math::saturate;

namespace {

// Wing 3 at level 12 has row 30012. Levels must stay below this number, or they would run into the
// rows of the next wing.
constexpr int kRowsOfAWing = 10000;
constexpr int kFullyRaisedText = 121089;
// Marks a second set of columns in the level table, such as "HP_AD" beside "HP".
constexpr const char* kTopLevelSuffix = "_AD";

struct Columns {
    const char* value;
    const char* weight;  // in the table of fight power
};

// Indexed by WingAttribute, so the order must follow that enum.
constexpr Columns kColumns[kWingAttributes] = {
    {"HP", "x_HP"},   {"MP", "x_MP"},        {"AK", "x_attack"},    {"FE", "x_deffence"}, {"CT", "x_baoji"},
    {"DC", "x_kb"},   {"HR", "x_HPRECOVER"}, {"MR", "x_MPRECOVER"}, {"HI", "x_mz"},       {"MI", "x_sanbi"},
    {"HF", "x_wsfy"}, {"DF", "x_dysh"},      {"FS", "x_ftsh"},      {"AS", "x_boss"},
};

// Floats round as they are added, so the order matters.
constexpr WingAttribute kPowerOrder[] = {kWingHP,        kWingMP,        kWingAttack,
                                         kWingDefense,   kWingHPRecover, kWingMPRecover,
                                         kWingCritical,  kWingHit,       kWingCriticalResistance,
                                         kWingDodge,     kWingRebound,   kWingBossHurt,
                                         kWingPenetrate, kWingRefuge};

struct Condition {
    std::string_view name;
    WingBook::Lack lack;
    int texts[2][2];  // by whether the wing is opened, and whether the condition is met
};

// For VIP, an opened wing shows 121085 while the condition is unmet and 121131 once it is met; an
// unopened one shows 121136 or 121141.
constexpr Condition kConditions[] = {
    {"VIP", WingBook::kVip, {{121136, 121141}, {121085, 121131}}},
    {"ACHIEVEMENT", WingBook::kAchievement, {{121137, 121142}, {121086, 121132}}},
    {"ENDLESSTOWER", WingBook::kTower, {{121138, 121143}, {121087, 121133}}},
    {"HORCRUX", WingBook::kHorcrux, {{121139, 121144}, {121088, 121134}}},
    {"GOODS", WingBook::kGoods, {{121140, 121145}, {121023, 121135}}},
};

// Null where the level names no condition listed above. IsMeet takes that as met, and
// ConditionLine writes nothing for it.
const Condition* conditionOf(const tagWingLevelListNode& level)
{
    const auto found = std::ranges::find(kConditions, level.openCondition, &Condition::name);
    return found == std::end(kConditions) ? nullptr : found;
}

bool isMet(WingBook::Lack condition, const tagWingLevelListNode& level, const CPlayer& player)
{
    switch (condition) {
        case WingBook::kVip:
            return player.GetVipLevel() >= level.openLevel;
        case WingBook::kAchievement:
            return player.GetAchpoint() >= level.openLevel;
        case WingBook::kTower:
            return player.GetVarInt("T_MAXFLOOR") >= level.openLevel;
        case WingBook::kHorcrux:
            // A curStep of 2 meets an openLevel of 3. The long long keeps the addition from
            // overflowing.
            return player.GetWingInfo()->curStep + 1LL >= level.openLevel;
        default:
            // What remains is kGoods: enough of the item in the bags.
            return player.GetGoodsAmountInBags(level.goodsName) >= level.goodsNum;
    }
}

// Adds to what is already in `sums`, so calls can be chained over several rows. A missing table
// leaves the sums as they are, and a sum too large for an int stops at the limit.
void addRow(WingValues& sums, const zConfigTable* table, int row, const char* suffix = "")
{
    if (!table)
        return;
    for (int i = 0; i < kWingAttributes; ++i)
        sums[i] =
            saturate<int>(int64_t{sums[i]} + table->cellToInt32(row, std::string(WingColumn(i)) + suffix));
}

tagWingLevelListNode readLevel(const zConfigTable& table, int row)
{
    const auto number = [&](const char* column) { return table.cellToInt32(row, column); };
    tagWingLevelListNode level{
        .modelId = number("MODELID"),
        .groupId = number("GROUPID"),
        .groupLevel = number("GROUPLEVEL"),
        .action = table.cell(row, "ACTION"),
        .isOpen = number("ISOPEN"),
        .openCondition = table.cell(row, "OPPENCONDITION"),
        .openLevel = number("OPENLEVEL"),
        .goodsName = table.cell(row, "GOODSNAME"),
        .goodsNum = number("GOODSNUM"),
        .goodsType = number("GOODSTYPE"),
        .nextLevelRequire = number("NEXTLEVELREQUIRE"),
        .nextId = number("NEXTID"),
    };
    addRow(level.attr, &table, row);
    addRow(level.attrAd, &table, row, kTopLevelSuffix);
    return level;
}

tagWingAdvanceNode readAdvance(const zConfigTable& table, int id)
{
    tagWingAdvanceNode advance{id, table.cellToInt32(id, "IMAGESET"), table.cellToInt32(id, "ICONID")};
    for (size_t i = 0; i < advance.wingId.size(); ++i) {
        const int row = table.cellToInt32(id, formatText("WINGID_%d", i + 1));
        // The cell holds a row of the level table: 30012 asks for wing 3 at level 12. An empty
        // slot of 0 gives wing 0, which isActive passes over.
        advance.wingId[i] = row / kRowsOfAWing;
        advance.wingLevel[i] = row % kRowsOfAWing;
    }
    addRow(advance.attr, &table, id);
    return advance;
}

// All the wings it names must be owned at the level asked for or above. An advance that names none
// is never active.
bool isActive(const tagWingAdvanceNode& advance, const tagAllWingInfo& owned)
{
    bool namesAWing = false;
    for (size_t i = 0; i < advance.wingId.size(); ++i) {
        const int wing = advance.wingId[i];
        if (wing <= 0)
            continue;
        // WingLevelOf gives 0 for a missing wing, too, so without the first test an advance that
        // asks for level 0 would accept a wing he doesn't have.
        if (!owned.wingMap.contains(wing) || WingLevelOf(owned, wing) < advance.wingLevel[i])
            return false;
        namesAWing = true;
    }
    return namesAWing;
}

}  // namespace

const char* WingColumn(int attribute)
{
    return kColumns[attribute].value;
}

int WingLevelOf(const tagAllWingInfo& owned, int wing)
{
    const auto found = owned.wingMap.find(wing);
    return found == owned.wingMap.end() ? 0 : found->second.level;
}

WingBook& GetWingBook()
{
    // Created empty at the first call and shared by all callers from then on.
    static WingBook book;
    return book;
}

int WingBook::LevelRow(int wing, int level)
{
    return saturate<int>(int64_t{wing} * kRowsOfAWing + level);
}

void WingBook::Load(int wingCount, int advanceCount)
{
    *this = {};
    // Must follow the reset, which would wipe it. HasWingMeet goes through the wings up to this
    // number.
    m_wingCount = wingCount;
    if (const zConfigTable* table = GetNewWingTable()) {
        for (int wing = 1; wing <= wingCount; ++wing)
            m_wings[wing] = {wing, table->cellToInt32(wing, "NAME"), table->cellToInt32(wing, "IMAGESET"),
                             table->cellToInt32(wing, "IMAGEID")};
    }
    if (const zConfigTable* table = GetNewWingLevelTable()) {
        for (int wing = 1; wing <= wingCount; ++wing)
            for (int level = 0; level <= kTopLevel; ++level)
                m_levels[LevelRow(wing, level)] = readLevel(*table, LevelRow(wing, level));
    }
    if (const zConfigTable* table = GetNewWingAdvanceTable()) {
        for (int id = 1; id <= advanceCount; ++id)
            m_advances[id] = readAdvance(*table, id);
    }
}

const tagWingLevelListNode& WingBook::level(int row) const
{
    // Stands in for rows that aren't loaded. Being static, it can be returned by reference.
    static const tagWingLevelListNode none;
    const auto found = m_levels.find(row);
    return found == m_levels.end() ? none : found->second;
}

bool WingBook::IsLock(const CPlayer& player, int wing)
{
    return WingLevelOf(*player.GetAllWingInfo(), wing) < 1;
}

WingBook::Lack WingBook::IsMeet(const CPlayer& player, int wing) const
{
    // At level 4 the row of level 4 says what level 5 takes.
    const tagWingLevelListNode& now = level(LevelRow(wing, WingLevelOf(*player.GetAllWingInfo(), wing)));
    if (now.nextId == 0)
        return kNoNextLevel;
    const Condition* condition = conditionOf(now);
    return !condition || isMet(condition->lack, now, player) ? kMet : condition->lack;
}

bool WingBook::HasWingMeet(const CPlayer& player) const
{
    // Wings not yet opened count, too: for those it is the condition for opening.
    for (int wing = 1; wing <= m_wingCount; ++wing)
        if (IsMeet(player, wing) == kMet)
            return true;
    return false;
}

std::string WingBook::ConditionLine(const CPlayer& player, int wing) const
{
    const tagWingLevelListNode& now = level(LevelRow(wing, WingLevelOf(*player.GetAllWingInfo(), wing)));
    if (now.nextId == 0)
        return GetStringByID(kFullyRaisedText);
    const Condition* condition = conditionOf(now);
    if (!condition)
        return "";
    // The first index is 1 for an opened wing, the second is 1 when the condition is met.
    const int text = condition->texts[!IsLock(player, wing)][IsMeet(player, wing) == kMet];
    if (condition->lack != kGoods)
        return formatText(text, now.openLevel);
    const zConfigTable* goods = GetGoodsTable();
    // The text for goods takes the item's name and the number needed, where the others take one
    // number.
    return formatText(text, goods ? GetStringByID(goods->cellToInt32(now.goodsName, "nameid")) : "",
                      now.goodsNum);
}

// The power of a single row of the level table. Both sets of columns go in, whatever the level,
// each value times its weight from row 1 of the power table. It is 0 without the weights.
unsigned WingBook::CompPower(int row)
{
    const zConfigTable* weights = GetPowerConfigTable();
    if (!weights)
        return 0;
    WingValues values{};
    addRow(values, GetNewWingLevelTable(), row);
    addRow(values, GetNewWingLevelTable(), row, kTopLevelSuffix);
    float power = 0;
    for (const WingAttribute attribute : kPowerOrder)
        power += static_cast<float>(values[attribute]) * weights->cellToFloat(1, kColumns[attribute].weight);
    return saturate<unsigned>(power);
}

// Maps each active advance to its own id; ComputeAllAttributeValue reads the mapped value, not the
// key.
std::map<int, int> WingBook::CalculateExAttributeActive(const tagAllWingInfo& owned) const
{
    std::map<int, int> active;
    for (const auto& [id, advance] : m_advances)
        if (isActive(advance, owned))
            active[id] = id;
    return active;
}

WingValues WingBook::ComputeAllAttributeValue(const tagAllWingInfo& owned, const std::map<int, int>& active)
{
    WingValues sums{};
    for (const auto& [id, wing] : owned.wingMap) {
        const int row = LevelRow(wing.id, wing.level);
        addRow(sums, GetNewWingLevelTable(), row);
        // Here the second set of columns counts just for wings at the top level, on top of the
        // plain ones.
        if (wing.level == kTopLevel)
            addRow(sums, GetNewWingLevelTable(), row, kTopLevelSuffix);
    }
    // `active` is taken as given and not checked against `owned`, so it should come from
    // CalculateExAttributeActive for the same wings.
    for (const auto& [key, id] : active)
        addRow(sums, GetNewWingAdvanceTable(), id);
    return sums;
}
