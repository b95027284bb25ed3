// The automatic fighter: it steers the main player in auto fight and idle hunting, offline copies and
// mercenaries. A small state machine that picks the nearest enemy, walks up to it and uses chains of skills.
#pragma once

#include <cstdint>

#include "Classes/world/ai/skill_tree.h"
#include "Classes/world/world_types.h"

class CShape;

class CAAI {
public:
    enum State {
        AI_STAND,        // waits, and decides once every think time
        AI_RUN_ARROUND,  // wanders
        AI_RUN_ATTACK,   // approaches the target until the skill reaches it
        AI_RUN_ARRAY,    // backs away
        AI_RUN_CIRCLE,   // slips out of a corner
        AI_RUN_FORWARD,  // follows the go-on arrow
        AI_SKILL,        // waits for the end of its skill
    };

    // Takes the habits of a row of the AI table (0 to 99). A player loses its buffs, and its slots give the
    // skills.
    void AutoFighting(CShape* shape, uint32_t row);
    // Stands; an unlocked target is forgotten.
    void Reset();
    // A think step is these two: the state's step, then potions and the dropping of a lost target.
    void Logic();
    void Attach();
    // Tells who has just hurt the shape; it may strike back.
    void SetDeAttack(CShape* attacker);

    // Notes an enemy that UpdateAnemy makes the target.
    void SetLockAnemy(CShape* enemy);
    void UpdateAnemy();
    // While locked, no other target is searched.
    void Lock() { m_isLocked = true; }
    void UnLock() { m_isLocked = false; }
    void LockOneAnemy(CShape* enemy);
    // Makes the nearest enemy the target; key monsters come first.
    void LockNearAnemy();

    // Ways to move. They start only once the shape has arrived, and never lead to a blocked point.
    void ArroundMove();
    void AttackMove();
    void AwayMove();
    void CircleMove();
    void ForwardMove();
    // Whether shape and target are both in one corner of the scene.
    bool InCorner() const;
    // How far to go forward: by chance, at most to the right edge of the view.
    static float GetOffsetX(CShape* shape);

    State GetState() const { return m_state; }
    // Null when there is none, or it has left the scene.
    CShape* GetTarget() const;

private:
    struct Habits {
        uint32_t thinkTime = 0;
        float attackRate = 0;
        float strikeBackRate = 0;
        uint32_t standTime = 0;
        bool keepsDistance = false;
    };

    void switchTo(State state);
    void stand();
    void wander();
    void approach();
    void awaitSkillEnd();

    bool takeStrikeBack();
    void pickSkill();
    void takeNextSkill();
    bool isSkillReady() const;
    void attack();
    void evade();
    void startWandering();
    bool canMove() const;
    void moveTo(float x, float y);

    CShape* m_shape = nullptr;  // the owner
    Habits m_habits;
    SkillTree m_skills;
    State m_state = AI_STAND;
    uint32_t m_standSince = 0;

    ShapeRef m_target{};
    ShapeRef m_attacker{};
    ShapeRef m_lockedEnemy{};
    bool m_isStrikeBackPending = false;
    bool m_isLocked = false;
};
