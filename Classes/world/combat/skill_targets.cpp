// Whom a skill touches.
#include <algorithm>
#include <cmath>

#include "Classes/world/actor/attack_range.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/effect.h"
#include "Classes/world/scene/scene.h"
#include "ga/math/figures.h"
#include "ga/math/transform.h"

namespace {

// Attack types whose flying effects hit: with their own box, or with their width and the skill's height.
enum { kByEffects = 1, kByTallEffects = 2 };
// m_vPos must hold at least this many places, since GetPosByAngleLength stops only at this count.
constexpr int kMaxAimed = 4;

bool hitsByEffects(int attackType)
{
    return attackType == kByEffects || attackType == kByTallEffects;
}

RECTF boxOf(const CEffect& effect)
{
    const float x = effect.GetPosX();
    const float y = effect.GetPosY();
    const float halfWidth = effect.GetShapeWidth() / 2;
    const float halfHeight = effect.GetShapeHeight() / 2;
    // The position is the box's centre, but both y edges lie one unit lower: a height of 20 at y
    // 100 gives 89 and 109.
    return {x - halfWidth, x + halfWidth, y - halfHeight - 1, y + halfHeight - 1};
}

}  // namespace

float GetAngleByTowVector(float x1, float y1, float x2, float y2)
{
    const float dx = x2 - x1;
    const float dy = y2 - y1;
    const float length = std::sqrt(dx * dx + dy * dy);
    // Unsigned, from 0 to pi, so a point above and its mirror below give the same angle. The clamp
    // keeps rounding from pushing the ratio past 1, where acos gives NaN. Equal points give a
    // quarter turn.
    return std::acos(length > 0 ? std::clamp(dx / length, -1.0f, 1.0f) : 0.0f);
}

// Empties the targets, then shows `offer` every shape that the hitter may hurt.
template <class Offer>
void CSkill::search(int list, const CShape* hitter, Offer offer)
{
    // Reset before the checks, so a bad list or a missing hitter leaves no targets from the last
    // search. The ids in the hit list stay, which lets `once` work across searches.
    m_destCount = 0;
    if (list < 0 || list >= kHitLists || !hitter)
        return;
    for (CShape* shape : GetCurrentScene()->Shapes()) {
        if (IsCanHurt(hitter, shape))
            offer(*shape);
    }
}

// With `once` false, a target touched by two effects is taken twice.
void CSkill::offerToEffects(int list, int attackType, const CShape& user, CShape& target, bool once)
{
    const RECTF body = GetHitRect(target);
    for (CEffect* effect : Children<CEffect>(kTypeEffect)) {
        if (effect->GetEffectType() != kEffectFlies)
            continue;
        RECTF box = boxOf(*effect);
        if (attackType == kByTallEffects) {
            const float y = effect->GetCalYByShape() ? user.GetPosY() : effect->GetPosY();
            // Here top is the smaller y. With y 100, yBottomDistance 20 and yTopDistance 150 the
            // box spans 80 to 250; its width stays the effect's own.
            box.top = y - m_skillInfo.yBottomDistance;
            box.bottom = y + m_skillInfo.yTopDistance;
        }
        // The order matters: AddInBeAttachList changes the lists, so it must come after the
        // overlap test, and an effect is used up only by a target that was really taken.
        if (ga::math::CheckRectIsIntersect(box, body) && AddInBeAttachList(list, &target, once) &&
            effect->IsAttackDelete()) {
            effect->SetEffectLife(effect->GetAttackDeleteLastTime());
            effect->UpdateAddTime();
        }
    }
}

void CSkill::CalculateDestShapes(int list, bool once)
{
    const CShape* user = GetSrcShape();
    // The user may be dereferenced inside, because search offers nothing when the hitter is null.
    search(list, user, [&](CShape& target) {
        if (hitsByEffects(m_skillInfo.attackType))
            offerToEffects(list, m_skillInfo.attackType, *user, target, once);
        else if (CheckCanAttack(user, &target, this))
            AddInBeAttachList(list, &target, once);
    });
}

// The caller's box counts only for attack types that don't hit by effects; tall effects still take
// their height from m_skillInfo.
void CSkill::CalculateDestShapes(int list, int attackType, float left, float right, float up, float down,
                                 bool once)
{
    const CShape* user = GetSrcShape();
    search(list, user, [&](CShape& target) {
        if (hitsByEffects(attackType))
            offerToEffects(list, attackType, *user, target, once);
        else if (CheckCanAttack(user, &target, attackType, left, right, up, down, left))
            AddInBeAttachList(list, &target, true);
    });
}

void CSkill::CalculateDestShapes(int list, kmVec3 point, bool once)
{
    const CShape* user = GetSrcShape();
    search(list, user, [&](CShape& target) {
        if (hitsByEffects(m_skillInfo.attackType))
            offerToEffects(list, m_skillInfo.attackType, *user, target, once);
        else if (CheckCanAttack(&point, user->GetDir(), &target, this))
            AddInBeAttachList(list, &target, once);
    });

    const kmVec2 centre(point.x, point.y);
    const auto distance = [&](ShapeRef target) {
        const CShape* shape = target.find();
        // A target that can't be found any more counts as distance 0 and sorts to the front.
        const kmVec2 place = shape ? kmVec2(shape->GetPosX(), shape->GetPosY()) : centre;
        return ga::math::MathP2PDistance(&place, &centre);
    };
    // Nearest first, and only up to m_destCount, as the slots behind it may hold an older search's
    // targets.
    std::ranges::stable_sort(m_targets.begin(), m_targets.begin() + m_destCount, {}, distance);
}

// The hitter is any shape named by type and id, not the skill's user, and only monsters can be
// taken.
void CSkill::CalculateDestShapes(int list, uint32_t type, uint32_t id, bool once)
{
    const CShape* hitter = ShapeRef(type, id).find();
    search(list, hitter, [&](CShape& target) {
        if (target.GetType() == kTypeMonster &&
            ga::math::CheckRectIsIntersect(hitter->GetShapeRect(), target.GetShapeBigRect()))
            AddInBeAttachList(list, &target, once);
    });
}

bool CSkill::AddInBeAttachList(int list, CGameObject* target, bool once)
{
    if (list < 0 || list >= kHitLists || !target || m_destCount == kMaxTargets)
        return false;
    auto& taken = m_hitLists[list];
    if (once && std::ranges::find(taken, target->Get64ID()) != taken.end())
        return false;
    // Zero marks a free slot. A full hit list refuses the target even while m_targets has room, so
    // both take it or neither does.
    const auto free = std::ranges::find(taken, uint64_t{0});
    if (free == taken.end())
        return false;
    *free = target->Get64ID();
    m_targets[m_destCount++] = ShapeRef(target);
    return true;
}

int CSkill::GetDestType(int index) const
{
    // Bounded by the array, not by m_destCount as GetDestShape is; callers must keep below the
    // count themselves.
    return index >= 0 && index < kMaxTargets ? static_cast<int>(m_targets[index].type) : 0;
}

uint32_t CSkill::GetDestID(int index) const
{
    return index >= 0 && index < kMaxTargets ? m_targets[index].id : 0;
}

CShape* CSkill::GetDestShape(int index) const
{
    return index >= 0 && index < m_destCount ? m_targets[index].find() : nullptr;
}

int CSkill::GetPosByAngleLength(float angle, float length)
{
    const CShape* user = GetSrcShape();
    if (!user)
        return 0;
    const bool facesRight = user->GetDir() > 0;
    int count = 0;
    for (const CShape* shape : GetCurrentScene()->Actors()) {
        if (!IsCanHurt(user, shape))
            continue;
        const float x = shape->GetPosX();
        const float y = shape->GetPosY();
        const float ahead = facesRight ? x - user->GetPosX() : user->GetPosX() - x;
        const float bearing = GetAngleByTowVector(user->GetPosX(), user->GetPosY(), x, y);
        // For a user who faces left the bearing is mirrored: a target 100 to the left and 100 up
        // has 2.356, which becomes 0.785. The length limits only the x distance. The place kept is
        // raised by half the shape's height.
        if (ahead > 0 && ahead < length && (facesRight ? bearing : 3.1415926f - bearing) < angle)
            m_vPos[count++] = {x, y + shape->GetShapeHeight() / 2};
        if (count == kMaxAimed)
            break;
    }
    return count;
}

kmVec2* CSkill::GetDestPosByIndex(int index)
{
    // Points into m_vPos, so the next GetPosByAngleLength may overwrite what the caller holds.
    return index >= 0 && index < std::ssize(m_vPos) ? &m_vPos[index] : nullptr;
}
