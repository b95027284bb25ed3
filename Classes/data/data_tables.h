// The data tables of the game, each behind a getter of its own, and what fights read from them on every hit.
#pragma once

#include <cstdint>

#include "Classes/data/config_db.h"

// Null while a table isn't loaded, and when its file is missing. Don't keep the pointer across a load.
#define DATA_TABLE(name, file, getter) zConfigTable* getter();
#include "Classes/data/data_tables.inc"

// Base values of a player of some level.
struct tagPlayerBaseProperty {
    uint32_t m_attack;
    uint32_t m_defense;
    uint32_t m_hp;
    uint32_t m_occHP;
    uint32_t m_occMP;
    uint32_t m_OCCATTACK;
    uint32_t m_OCCDEFENSE;
    uint32_t m_mp;
    uint32_t m_hprecover;
    uint32_t m_mprecover;
    uint32_t m_baoji;  // critical hits
    uint32_t m_sanbi;  // dodging
    uint32_t m_suckhp;
    float m_huartrebound_addon;
    float m_hurtrebound;
    float m_bosshurt;
    float m_raceadd;
    float m_penetrate_addon;
    float m_penetrate;
    uint32_t m_maxBehurtHP;
    float m_sanbixishu;
    uint32_t m_HardStraight;
};

// What a level of a skill adds to it.
struct tagSkillUpgrageProperty {
    uint32_t power;
    float powervalue;
    int32_t hp;
    int32_t hardStraight;
};

// The damage formula's scales.
extern float g_attackScale;
extern float g_defenseScale;

// Loads every table, the values below, the stages of the skills, and the configurations of the tower and of
// the shown fight power. It knows nothing of the world: items and spirits read their tables afterwards.
void LoadDataTables();
// Every getter gives null afterwards.
void UnloadDataTables();
// Loads the skills anew and returns their table; null when the file is missing.
zConfigTable* ReLoadSkillTable();

// Levels that don't exist give the values of level 100.
const tagPlayerBaseProperty* GetPlayerBaseProperty(int level);
// Skills are 1 to 350, levels 1 to 50; null for others.
const tagSkillUpgrageProperty* GetSkillUpgrageProperty(int skill, int level);

// How far a skill reaches; 0 while the skills aren't loaded.
float GetSkillXLdistance(unsigned int skill);
float GetSkillXRdistance(unsigned int skill);
float GetSkillYTdistance(unsigned int skill);
float GetSkillYBdistance(unsigned int skill);
