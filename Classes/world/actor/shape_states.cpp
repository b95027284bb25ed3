// The states that hold an actor for a while.
#include <algorithm>

#include "Classes/world/actor/monster.h"
#include "Classes/world/actor/shape.h"

// Immunity turns away the whole blow: neither the skill nor the walk is interrupted.
void CShape::BeginHardStraight(int milliseconds)
{
    if (IsInCannotHardStraight())
        return;
    m_states.hardStraight.beginKeepingLonger(milliseconds);
    StopSkill();
    StopMove(true);
}

void CShape::BeginCannotHardStraight(int milliseconds)
{
    TimedState& immunity = m_states.cannotHardStraight;
    // Immunity is only ever lengthened: 500 asked with 2000 left stays 2000. An endless one
    // ignores new lengths and ends only with 0.
    if (immunity.length != TimedState::kEndless)
        immunity.begin(std::max<uint32_t>(milliseconds, immunity.left()));
    else if (milliseconds == 0)
        immunity.begin(0);
}

void CShape::BeginKnockDownTime(int milliseconds)
{
    if (IsInCannotHardStraight())
        return;
    m_states.knockDown.begin(milliseconds);
    // Remembered apart from the time, since the script is told later, when the actor can act
    // again.
    m_states.isStandUpDue = true;
    StopMove(true);
}

void CShape::BeginTaunt(int milliseconds, uint32_t enemyType, uint32_t enemyId, bool stopsSkill)
{
    m_states.taunt.begin(milliseconds);
    m_firstEnemy = {enemyType, enemyId};
    const CMonster* monster = AsMonster();
    // Bosses keep their skill, though they take the new first enemy like the others.
    if (milliseconds != 0 && stopsSkill && monster && !monster->IsBoss())
        StopSkill();
}

void CShape::BeginCannotMove(int milliseconds)
{
    if (milliseconds != kForEver) {
        // Who is in the air must still come down.
        const auto onlyFall = [&](kmVec2 v) { return kmVec2{0, IsFloating() ? v.y : 0}; };
        // In the air (3, 5) becomes (0, 5), on the ground (0, 0).
        m_flight.velocity = onlyFall(m_flight.velocity);
        m_flight.acceleration = onlyFall(m_flight.acceleration);
        m_slide = {};
    }
    if (milliseconds > 0)
        StopMove(true);
    m_states.cannotMove.begin(milliseconds);
}

void CShape::Sleep(int milliseconds)
{
    CGameObject::Sleep(milliseconds);
    // Counting as arrived, it doesn't resume its walk.
    SetIsArrive(true);
}
