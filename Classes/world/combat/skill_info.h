// What the skill table says about a skill, and the values that its scripts may keep with it.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

struct tagSkillInfo {
    int skillId = 0;
    int costLevel = 0;          // the level whose costs were read
    int attackType = 0;         // 1 and 2: its flying effects hit; else the box below
    uint32_t useSkillTalk = 0;  // the text that its user says
    uint8_t skillType = 0;

    // The box around the user, as it lies for one who faces right.
    float xLeftDistance = 0;
    float yTopDistance = 0;
    float xRightDistance = 0;
    float yBottomDistance = 0;
    float radius = 0;

    std::string skillAi;  // a script of its own, in place of stages
    bool isTimelineSkill = false;

    uint32_t costHp = 0;
    uint32_t costNq = 0;  // anger
    uint32_t costMp = 0;
    int consumeType = 0;  // names the columns of the cost table

    int hardStraight = 0;  // how long it stuns
    float hitDownRate = 0;
    bool canBreak = false;       // another skill may cut it short
    bool isUnstunnable = false;  // its user can't be stunned meanwhile
    uint32_t coolDown = 0;

    // With this chance a hit leaves one of these buffs on the target or on the attacker.
    float bufferRate = 0;
    std::vector<uint32_t> buffsToDest;
    std::vector<uint32_t> buffsToSrc;

    // The chance to stun: baseNum, and driftNum more at the highest level when isGetDrift is 1.
    int isGetDrift = 0;
    float driftNum = 0;
    float baseNum = 0;
    int maxLevel = 0;
};

// Outlives a use of the skill. The game itself reads only the last.
struct tagSkillExInfo {
    int shapeNumber = 0;
    unsigned int shapeID = 0;
    bool btiDaoMonster = false;
    unsigned int oldWeaponModel = 0;
    int no = 0;
    int no1 = 0;
    int no2 = 0;
    int mLastEndStage = 0;
    int mSkillElapseAdd = 0;  // milliseconds added to the skill's time
};
