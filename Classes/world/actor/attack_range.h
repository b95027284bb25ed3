// Whether a blow reaches a shape: who may hurt whom, and what lies inside a skill's area.
#pragma once

#include <cstdint>
#include <optional>

#include "Classes/world/world_types.h"
#include "ga/types.h"

struct kmVec3;

// The area of a skill, as it lies for one who faces right.
struct SkillReach {
    int attackType = 0;  // 0 to 2 turn with the facing, 3 doesn't; others hit nothing
    float left = 0;
    float right = 0;
    float top = 0;
    float bottom = 0;
    float radius = 0;
    float rightOffset = 0;  // how much farther the AI counts on
    bool hasRow = false;

    // All 0 for an unknown skill; nothing without the skill table.
    static std::optional<SkillReach> of(uint32_t skillId);
};

// What a use of a skill takes.
struct SkillCost {
    uint32_t hp = 0;
    uint32_t mp = 0;
    uint32_t nq = 0;

    static SkillCost of(int consumeType, int level);
};

// False without a main player.
bool IsOnMainPlayersSide(const CShape& shape);
// Where its body can be hit; in the air that reaches down towards the ground.
RECTF GetHitRect(const CShape& shape);

// By the target's state and both camps.
bool IsCanHurt(const CShape* attacker, const CShape* target);
// Also a target that is hidden.
bool IsCanHurtEx(const CShape* attacker, const CShape* target);

// The attacker may hurt the target, and has it in the area.
bool CheckCanAttack(const CShape* attacker, const CShape* target, int attackType, float left, float right,
                    float top, float bottom, float radius);
bool CheckCanAttack(const CShape* attacker, const CShape* target, CSkill* skill);
bool CheckCanAttack(const CShape* attacker, const CShape* target, uint32_t skillId);
// With the skill's "RIGHT_OFFSET" added.
bool CheckCanAttackEx(const CShape* attacker, const CShape* target, uint32_t skillId);
bool CheckCanAttackEx(const CShape* attacker, const CShape* target, const SkillReach& reach);

// The same from a point: camps don't count, and attack type 1 hits nothing.
bool CheckCanAttack(const kmVec3* point, float facing, const CShape* target, int attackType, float left,
                    float right, float top, float bottom, float radius);
bool CheckCanAttack(const kmVec3* point, float facing, const CShape* target, CSkill* skill);
bool CheckCanAttack(const kmVec3* point, float facing, const CShape* target, uint32_t skillId);
