/*
 * Decides, one think step at a time, whether a shape stands, wanders, approaches, casts or backs
 * off. Logic() runs the step of the current state and does nothing until AutoFighting() has given
 * it a shape. From standing, a target and a ready skill lead by chance to an approach and then a
 * cast, which may chain into the next approach; the other ways end in standing again.
 * SetDeAttack() only leaves a flag and the attacker, which standing, wandering and approaching
 * pick up in their next step. Moves start only from an arrived shape, so a state that breaks off a
 * walk calls StopMove() first.
 */
#include "Classes/world/ai/auto_fight.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "Classes/data/data_tables.h"
#include "Classes/world/actor/attack_range.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/ai/target_heap.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/view/view.h"
#include "ga/math/saturate.h"
#include "ga/math/util.h"
#include "ga/time/time.h"

using ga::math::MathRandFloat;

namespace {

constexpr uint32_t kLastRow = 99;
// How far it keeps from the scene's bounds.
constexpr float kMargin = 0.5f;
// The rows between which it wanders and flees.
constexpr float kLowestRow = -3.5f;
constexpr float kHighestRow = 0.5f;

float chance()
{
    return MathRandFloat(0, 1);
}

float leftLimit()
{
    // Neither limit checks that there is a scene. The moves and InCorner() get here only after
    // canMove() has.
    return GetCurrentScene()->GetMinPosX() + kMargin;
}

float rightLimit()
{
    return GetCurrentScene()->GetMaxPosX() - kMargin;
}

// 1 to 9 units to one side.
float dashSideways(float x, bool toTheRight)
{
    const float way = 8 * chance() + 1;
    return toTheRight ? std::min(x + way, rightLimit()) : std::max(x - way, leftLimit());
}

// 1 to 5 units up or down.
float dashAcross(float y, bool upwards, float lowest, float highest)
{
    const float way = 4 * chance() + 1;
    return upwards ? std::min(y + way, highest) : std::max(y - way, lowest);
}

bool isWithinBounds(const CShape& shape)
{
    const CScene* scene = GetCurrentScene();
    return scene && shape.GetPosX() >= scene->GetMinPosX() && shape.GetPosX() <= scene->GetMaxPosX();
}

}  // namespace

void CAAI::AutoFighting(CShape* shape, uint32_t row)
{
    if (!shape || row > kLastRow)
        return;
    // Without a table the habits stay 0: it decides without a wait, and a chance is never below a
    // rate of 0, so it doesn't attack.
    m_habits = {};
    if (const zConfigTable* table = GetAITable())
        m_habits = {.thinkTime = table->cellToUInt32(row, "THINK_TIME"),
                    .attackRate = table->cellToFloat(row, "ATTACK"),
                    .strikeBackRate = table->cellToFloat(row, "DEATTACK"),
                    .standTime = ga::math::saturate<uint32_t>(table->cellToFloat(row, "STAND_TIME")),
                    .keepsDistance = table->cellToInt32(row, "ISFARAWAY") != 0};
    m_isStrikeBackPending = false;
    switchTo(AI_STAND);
    m_shape = shape;

    CPlayer* player = shape->AsPlayer();
    if (!player)
        return;
    player->DeleteAllBuffer();
    const auto inSlot = [&slots = player->m_skills.slots](int slot) {
        return slots.contains(slot) ? slots.at(slot) : 0;
    };
    m_skills.Clear();
    m_skills.LoadCSVFile(static_cast<int>(row), inSlot(0), inSlot(1), inSlot(2), inSlot(3), inSlot(4));
}

void CAAI::Reset()
{
    switchTo(AI_STAND);
    if (!m_isLocked)
        m_target = {};
}

void CAAI::Logic()
{
    if (!m_shape)
        return;
    switch (m_state) {
        case AI_STAND:
            return stand();
        case AI_RUN_ARROUND:
            return wander();
        case AI_RUN_ATTACK:
            return approach();
        case AI_SKILL:
            return awaitSkillEnd();
        case AI_RUN_ARRAY:
        case AI_RUN_CIRCLE:
        case AI_RUN_FORWARD:
            // A move that moveTo() refused leaves the shape arrived, so these states can't hang:
            // the next step stands again.
            if (m_shape->IsArrive())
                switchTo(AI_STAND);
    }
}

void CAAI::Attach()
{
    if (!m_shape)
        return;
    m_shape->MonitorHP();
    m_shape->MonitorMP();
    const CShape* target = GetTarget();
    // Acts only while a target is set. Otherwise each call would restart the standing clock
    // through switchTo(), and stand() might never reach its think time.
    if (m_target.isSet() &&
        (!target || target->GetHP() == 0 || !target->CheckVisible() || target->IsInGodTime())) {
        m_target = {};
        switchTo(AI_STAND);
    }
}

// --- Targets

CShape* CAAI::GetTarget() const
{
    return m_target.isSet() ? m_target.find() : nullptr;
}

void CAAI::SetDeAttack(CShape* attacker)
{
    if (!m_shape || !attacker || !IsCanHurt(m_shape, attacker))
        return;
    m_isStrikeBackPending = true;
    m_attacker = ShapeRef(attacker);
}

void CAAI::SetLockAnemy(CShape* enemy)
{
    m_lockedEnemy = ShapeRef(enemy);
}

void CAAI::UpdateAnemy()
{
    if (m_lockedEnemy.isSet())
        m_target = m_lockedEnemy;
}

void CAAI::LockOneAnemy(CShape* enemy)
{
    if (!m_shape || !GetCurrentScene() || !enemy)
        return;
    m_isLocked = true;
    m_target = ShapeRef(enemy);
}

void CAAI::LockNearAnemy()
{
    const CScene* scene = GetCurrentScene();
    if (m_isLocked || !m_shape || !scene)
        return;
    AIHeap enemies(m_shape);
    const auto consider = [&](CShape* other, auto canHurt) {
        if (!other || other == m_shape || !other->IsActor() || !isWithinBounds(*other) ||
            !canHurt(m_shape, other))
            return;
        if (const CMonster* monster = other->AsMonster(); monster && monster->IsFirstAttack())
            enemies.PushFA(other);
        enemies.Push(other);
    };
    for (CShape* actor : scene->Actors())
        consider(actor, IsCanHurt);
    // Those of the stage that haven't shown themselves yet.
    if (!enemies.Top())
        for (const uint32_t id : scene->m_waves.m_stageMonsters)
            consider(scene->GetMonsterByID(id), IsCanHurtEx);
    // Overwritten even when the search found nothing, so an old target doesn't outlive it.
    m_target = ShapeRef(enemies.Top());
}

// --- States

void CAAI::switchTo(State state)
{
    m_state = state;
    if (state == AI_STAND)
        m_standSince = ga::time::GetCurTime();
}

void CAAI::stand()
{
    // Both times count from the switch to standing. With a think time of 500 and a stand time of
    // 2000, nothing happens at 300 ms unless a hit is pending, which is answered at once; from 500
    // each step looks for a target, and past 2000 without one it wanders.
    const uint32_t standing = ga::time::GetCurTime() - m_standSince;
    const bool strikesBack = takeStrikeBack();
    if (strikesBack) {
        m_target = m_attacker;
    } else {
        if (standing < m_habits.thinkTime)
            return;
        LockNearAnemy();
    }

    if (GetTarget()) {
        pickSkill();
        const bool isReady = isSkillReady();
        // At a rate of 0.7 a draw of 0.5 attacks and 0.8 evades. With no skill ready and no habit
        // of keeping its distance, it stays here and decides again in the next step.
        if (isReady && chance() < (strikesBack ? m_habits.strikeBackRate : m_habits.attackRate))
            attack();
        else if (isReady || m_habits.keepsDistance)
            evade();
    } else if (!strikesBack && GetCurrentScene()->InShowGoState()) {
        ForwardMove();
        switchTo(AI_RUN_FORWARD);
    } else if (strikesBack || standing > m_habits.standTime) {
        startWandering();
    }
}

void CAAI::wander()
{
    if (!takeStrikeBack()) {
        if (m_shape->IsArrive())
            switchTo(AI_STAND);
        return;
    }
    // Marks the shape as arrived; without that canMove() would turn down the move that follows.
    m_shape->StopMove(true);
    m_target = m_attacker;
    if (!GetTarget())
        return startWandering();
    pickSkill();
    if (isSkillReady() && chance() < m_habits.strikeBackRate)
        attack();
    else
        evade();
}

void CAAI::approach()
{
    // The flag is taken before the draw, so a hit gets one chance here and is forgotten if that
    // fails.
    if (takeStrikeBack() && chance() < m_habits.strikeBackRate) {
        m_shape->StopMove(true);
        m_target = m_attacker;
        return attack();
    }

    const CShape* target = GetTarget();
    const uint32_t skill = m_skills.GetSkillId();
    // Tested before arrival, so a skill that comes within reach cuts the walk short. The next
    // skill is taken right after the cast, for awaitSkillEnd() to find; the id in use was copied
    // before.
    if (target && skill && CheckCanAttack(m_shape, target, skill)) {
        m_shape->StopMove(true);
        m_shape->SetDir(m_shape->GetPosX() < target->GetPosX() ? 90 : -90);
        m_shape->UseSkill(static_cast<int>(skill), 0);
        takeNextSkill();
        return switchTo(AI_SKILL);
    }

    if (!m_shape->IsArrive())
        return;
    if (!target) {
        switchTo(AI_STAND);
    } else if (m_shape->MeetSkill(static_cast<int>(skill)) && isWithinBounds(*target)) {
        AttackMove();
    } else {
        AwayMove();
        switchTo(AI_RUN_ARRAY);
    }
}

void CAAI::awaitSkillEnd()
{
    if (m_shape->IsSkillRunning())
        return;
    // The chain goes on without a think time or another draw against the attack rate.
    if (isSkillReady())
        attack();
    else
        switchTo(AI_STAND);
}

// --- Their shared steps

bool CAAI::takeStrikeBack()
{
    return std::exchange(m_isStrikeBackPending, false);
}

void CAAI::pickSkill()
{
    // Starts the chain over, while takeNextSkill() alone goes on from the current skill.
    m_skills.ResetSkill();
    takeNextSkill();
}

void CAAI::takeNextSkill()
{
    m_skills.FindNextSkill();
    if (!m_shape->MeetSkill(static_cast<int>(m_skills.GetSkillId())))
        m_skills.SetNormalSkillId();
}

bool CAAI::isSkillReady() const
{
    return m_skills.GetSkillId() != 0 && m_shape->CheckSkillCooldown(static_cast<int>(m_skills.GetSkillId()));
}

void CAAI::attack()
{
    AttackMove();
    switchTo(AI_RUN_ATTACK);
}

void CAAI::evade()
{
    if (InCorner()) {
        CircleMove();
        switchTo(AI_RUN_CIRCLE);
    } else {
        AwayMove();
        switchTo(AI_RUN_ARRAY);
    }
}

void CAAI::startWandering()
{
    ArroundMove();
    switchTo(AI_RUN_ARROUND);
}

// --- Moves

bool CAAI::canMove() const
{
    return m_shape && m_shape->IsArrive() && GetCurrentScene();
}

void CAAI::moveTo(float x, float y)
{
    if (!PathAStar::IsBlock(x, y))
        m_shape->AutoMoveTo(x, y);
}

void CAAI::ArroundMove()
{
    if (!canMove())
        return;
    const float way = 4 * chance();
    const float x = chance() < 0.5f ? std::max(m_shape->GetPosX() - way, leftLimit())
                                    : std::min(m_shape->GetPosX() + way, rightLimit());
    moveTo(x, 4 * chance() + kLowestRow);
}

void CAAI::AttackMove()
{
    const CShape* target = GetTarget();
    if (!canMove() || !target)
        return;
    const float x = target->GetPosX() + MathRandFloat(-4, 4) * 0.9f;
    moveTo(std::min(std::max(x, leftLimit()), rightLimit()), target->GetPosY());
}

void CAAI::AwayMove()
{
    const CShape* target = GetTarget();
    if (!canMove() || !target)
        return;
    const float x = dashSideways(m_shape->GetPosX(), m_shape->GetPosX() >= target->GetPosX());
    const bool upwards = m_shape->GetPosY() >= target->GetPosY();
    float y = dashAcross(m_shape->GetPosY(), upwards, kLowestRow, kHighestRow);
    // Tries the other way once, with a new distance but the same x. If that point is blocked too,
    // moveTo() drops the move.
    if (PathAStar::IsBlock(x, y))
        y = dashAcross(m_shape->GetPosY(), !upwards, kLowestRow, kHighestRow);
    moveTo(x, y);
}

void CAAI::CircleMove()
{
    const CShape* target = GetTarget();
    if (!canMove() || !target)
        return;
    const CScene* scene = GetCurrentScene();
    const float x = m_shape->GetPosX();
    const float y = m_shape->GetPosY();
    // Goes along the axis on which the two are closer, towards the target's side, to get past it.
    // From (1, -3) with the target at (1.5, -2), 0.5 is less than 1, so it runs right and keeps
    // its y.
    if (std::abs(target->GetPosX() - x) < std::abs(target->GetPosY() - y))
        moveTo(dashSideways(x, target->GetPosX() > x), y);
    else
        moveTo(x, dashAcross(y, target->GetPosY() > y, scene->GetMinPosY() + kMargin,
                             scene->GetMaxPosY() - kMargin));
}

void CAAI::ForwardMove()
{
    if (!canMove())
        return;
    const float offset = GetOffsetX(m_shape);
    if (std::abs(offset) >= 0.001f)
        moveTo(std::min(m_shape->GetPosX() + offset, rightLimit()), MathRandFloat(0, 0.6f) - 1.8f);
}

float CAAI::GetOffsetX(CShape* shape)
{
    // With the view's edge at 20, a shape at 12 has room for 7.5 and goes 3 to 7.5; at 17.5 it has
    // 2 and goes 0 to 2; from 19.5 on it gets 0, and ForwardMove() stays put.
    const float room = GetCurrentViewMaxX() - kMargin - shape->GetPosX();
    return room <= 0 ? 0 : MathRandFloat(room <= 3 ? 0 : 3, room);
}

bool CAAI::InCorner() const
{
    const CShape* target = GetTarget();
    if (!canMove() || !target)
        return false;
    // The target may be a little further out than the shape, but on the same side both ways. With
    // the left limit at 0.5, a shape at (2, -3) and a target at (4, -2.2) share the low left
    // corner; with the target at y = -1.8 they don't.
    const bool left = m_shape->GetPosX() < leftLimit() + 2 && target->GetPosX() < leftLimit() + 4;
    const bool right = m_shape->GetPosX() > rightLimit() - 2 && target->GetPosX() > rightLimit() - 4;
    const bool low = m_shape->GetPosY() < -2.5f && target->GetPosY() < -2;
    const bool high = m_shape->GetPosY() > -1 && target->GetPosY() > -1.5f;
    return (left || right) && (low || high);
}
