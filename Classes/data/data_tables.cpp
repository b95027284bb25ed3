/*
 * Loads the game's tables into the store and keeps a pointer to each, so that a getter costs no
 * lookup by name. The list in data_tables.inc is expanded several times with different meanings of
 * DATA_TABLE: as names and files, as the pointers, as their assignment and as the getters. Values
 * by player level and by skill level are also copied into fixed arrays, which are read by index
 * without any text search. A load empties the store first, which frees every earlier table, then
 * reads the files, sets the pointers and only then fills the arrays.
 */
#include "Classes/data/data_tables.h"

#include <algorithm>

#include "Classes/data/client_defaults.h"
#include "Classes/data/occupations.h"
#include "Classes/data/skill_set.h"
#include "Classes/data/tower_config.h"
#include "Classes/data/word_filter.h"
#include "ga/console/console.h"
#include "ga/math/saturate.h"
#include "ga/math/util.h"

constexpr float kDefaultAttackScale = 1;
constexpr float kDefaultDefenseScale = 2;

// These hold the defaults until a player attribute table is read, and again after
// UnloadDataTables().
float g_attackScale = kDefaultAttackScale;
float g_defenseScale = kDefaultDefenseScale;

namespace {

struct DataTable {
    const char* name;
    const char* file;
};

constexpr DataTable kTables[] = {
#define DATA_TABLE(name, file, getter) {name, file},
#include "Classes/data/data_tables.inc"
    {"spriteup_new", "data/spriteup_new.csv"},  // read by name only
};

#define DATA_TABLE(name, file, getter) zConfigTable* s_##getter = nullptr;
#include "Classes/data/data_tables.inc"

void publishTables()
{
// A table that isn't in the store gets null here, so one missing file affects only its own getter.
#define DATA_TABLE(name, file, getter) s_##getter = celldb(name);
#include "Classes/data/data_tables.inc"
    LoadWordFilters();
}

void dropTables()
{
    // Destroy frees the tables that the pointers still refer to. Publishing again from the empty
    // store turns them all into null, so the two must stay together.
    zConfigDB::GetInstance()->Destroy();
    ForgetOccupations();
    publishTables();
}

// Levels and skills count from 1.
constexpr int kLevels = 100;
constexpr int kSkills = 350;
constexpr int kSkillLevels = 50;

// Both arrays start as zeros and hold level n, or skill n, at index n - 1.
tagPlayerBaseProperty playerAttributes[kLevels];
tagSkillUpgrageProperty skillUpgrades[kSkills][kSkillLevels];

void readPlayerAttributes(const zConfigTable& table)
{
    // The two scales apply to all levels but are stored in the row of level 1.
    g_attackScale = table.cellToFloat(1, "ATTACKSCALE");
    g_defenseScale = table.cellToFloat(1, "DEFENSESCALE");
    for (int level = 1; level <= kLevels; ++level) {
        // Skipping keeps what the entry held before, rather than overwriting it with zeros.
        if (!table.row(level))
            continue;
        const auto number = [&](const char* column) { return table.cellToUInt32(level, column); };
        const auto fraction = [&](const char* column) { return table.cellToFloat(level, column); };
        // Column names must match the file byte for byte, odd spellings included; one that doesn't
        // match reads as 0. MAX_BE_HURT_NUM is read as a float, so whole numbers above 16777216
        // may be rounded. It goes through int64_t because converting a float outside the range of
        // uint32_t directly is undefined.
        playerAttributes[level - 1] = {
            .m_attack = number("ATTACK"),
            .m_defense = number("DEFENSE"),
            .m_hp = number("HP"),
            .m_occHP = number("OCCHP"),
            .m_occMP = number("OCCMP"),
            .m_OCCATTACK = number("OCCATTACK"),
            .m_OCCDEFENSE = number("OCCDEFENSE"),
            .m_mp = number("MP"),
            .m_hprecover = number("HPRECOVER"),
            .m_mprecover = number("MPRECOVER"),
            .m_baoji = number("BAOJI"),
            .m_sanbi = number("SHANBI"),
            .m_suckhp = number("SUCKHP"),
            .m_huartrebound_addon = fraction("HUARTREBOUND_ADDON"),
            .m_hurtrebound = fraction("HURTREBOUND"),
            .m_bosshurt = fraction("BOSSHURT"),
            .m_raceadd = fraction("RACEADD"),
            .m_penetrate_addon = fraction("PENETRATE_ADDON"),
            .m_penetrate = fraction("PENETRATE"),
            .m_maxBehurtHP = static_cast<uint32_t>(ga::math::saturate<int64_t>(fraction("MAX_BE_HURT_NUM"))),
            .m_sanbixishu = fraction("BaseValue"),
            .m_HardStraight = number("HARDSTRAIGHTVALU"),
        };
    }
}

// The columns of the table are named after the skills: "12_power".
void readSkillUpgrades(const zConfigTable& table)
{
    // Here the rows are levels and the columns belong to skills. Positions are looked up once per
    // skill, 1400 lookups in all, instead of once for each of the 70000 cells.
    for (int skill = 1; skill <= kSkills; ++skill) {
        const auto position = [&, prefix = std::to_string(skill)](const char* value) {
            return table.rowIndex(prefix + value);
        };
        const int power = position("_power");
        const int powervalue = position("_powervalue");
        const int hp = position("_hp");
        const int hardStraight = position("_hs");
        for (int level = 1; level <= kSkillLevels; ++level) {
            // Every entry is written, also for a skill without columns or a level without a row:
            // such cells read as empty and give 0.
            const auto row = table.row(level);
            skillUpgrades[skill - 1][level - 1] = {
                .power = ga::math::str2uint32(row[power]),
                .powervalue = ga::math::str2float(row[powervalue]),
                .hp = ga::math::str2int32(row[hp]),
                .hardStraight = ga::math::str2int32(row[hardStraight]),
            };
        }
    }
}

float skillDistance(unsigned int skill, const char* column)
{
    // Reads the table on each call, so a reload of the skills takes effect at once. A skill
    // without a row also gives 0.
    const zConfigTable* const table = GetSkillTable();
    return table ? table->cellToFloat(skill, column) : 0;
}

}  // namespace

#define DATA_TABLE(name, file, getter) \
    zConfigTable* getter()             \
    {                                  \
        return s_##getter;             \
    }
#include "Classes/data/data_tables.inc"

void LoadDataTables()
{
    // What was read by level stays where the new tables have no row.
    dropTables();
    // The result is ignored: a file that can't be read is logged by the store, and the others
    // still load.
    for (const auto& [name, file] : kTables)
        zConfigDB::GetInstance()->loadtable(name, file);
    publishTables();
    // Has to follow publishTables(), since the getters give null until then. Without the table the
    // array and the scales keep their earlier values.
    if (const auto table = GetPlayerAttributeTable())
        readPlayerAttributes(*table);
    if (const auto table = GetSkillUpGradeParamTable())
        readSkillUpgrades(*table);
    // A failure here and below is only reported; loading goes on with the next part.
    if (!LoadTowerConfig())
        ga::console::OutputEx(12, "Read TowerConfig Error!\n");
    if (!LoadTotalPowerShowConfig())
        ga::console::OutputEx(12, "Read TotalPowerShowConfig Error!\n");
    if (CSkillSet::GetInstance()->Init())
        ga::console::OutputEx(10, "CSkillSet Load Finish!\n");
    else
        ga::console::OutputEx(12, "CSkillSet Load Error!\n");
}

void UnloadDataTables()
{
    dropTables();
    // Dropping the tables doesn't touch the copied values, so they are reset separately.
    std::ranges::fill(playerAttributes, tagPlayerBaseProperty{});
    for (auto& levels : skillUpgrades)
        std::ranges::fill(levels, tagSkillUpgrageProperty{});
    g_attackScale = kDefaultAttackScale;
    g_defenseScale = kDefaultDefenseScale;
}

zConfigTable* ReLoadSkillTable()
{
    zConfigDB* const store = zConfigDB::GetInstance();
    // Removing the old table first makes a missing file end in null; loadtable() alone would leave
    // the old one in place. Its texts stay valid until the next full load or unload. The copied
    // skill upgrades aren't read again.
    store->deletetable("skill");
    store->loadtable("skill", "data/skill.csv");
    return s_GetSkillTable = store->gettable("skill");
}

const tagPlayerBaseProperty* GetPlayerBaseProperty(int level)
{
    // Never null. Level 1 gives index 0 and 99 gives 98; level 100 takes the fallback, index 99,
    // as do 0, -1 and 101.
    return &playerAttributes[level >= 1 && level < kLevels ? level - 1 : kLevels - 1];
}

const tagSkillUpgrageProperty* GetSkillUpgrageProperty(int skill, int level)
{
    if (skill < 1 || skill > kSkills || level < 1 || level > kSkillLevels)
        return nullptr;
    // Skill 12 at level 3 is at [11][2]. The pointer stays valid for good, but a load or unload
    // changes the values behind it.
    return &skillUpgrades[skill - 1][level - 1];
}

float GetSkillXLdistance(unsigned int skill)
{
    return skillDistance(skill, "X_LEFT_DISTANCE");
}

float GetSkillXRdistance(unsigned int skill)
{
    return skillDistance(skill, "X_RIGHT_DISTANCE");
}

float GetSkillYTdistance(unsigned int skill)
{
    return skillDistance(skill, "Y_TOP_DISTANCE");
}

float GetSkillYBdistance(unsigned int skill)
{
    return skillDistance(skill, "Y_BOTTOM_DISTANCE");
}
