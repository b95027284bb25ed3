/*
 * Decides whether a blow hits, in two steps: whether the attacker may hurt the target, and whether
 * the skill's box touches the target's body or strike boxes. The CheckCanAttack variants differ in
 * where the box comes from (plain numbers, a skill object or the skill table) and in whether a
 * shape or a bare point strikes. They all end in the same inner reaches(), so a change there
 * affects every kind of blow. Nothing is stored between calls.
 */
#include "Classes/world/actor/attack_range.h"

#include <algorithm>
#include <cstdio>

#include "Classes/data/config_db.h"
#include "Classes/data/data_tables.h"
#include "Classes/world/actor/shape.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "ga/math/figures.h"
#include "ga/math/util.h"

namespace {

constexpr int kBoxIgnoresFacing = 3;

// Radius and right offset stay 0. The skill must have its info, as the pointer is used unchecked.
SkillReach reachOf(CSkill& skill)
{
    const tagSkillInfo& info = *skill.GetSkillInfo();
    return {info.attackType, info.xLeftDistance, info.xRightDistance, info.yTopDistance,
            info.yBottomDistance};
}

// One hit is enough, on the body or on a valid strike box, so a box that sticks out of the body
// can be struck on its own.
bool touches(const RECTF& area, const CShape& target)
{
    return ga::math::CheckRectIsIntersect(area, GetHitRect(target)) ||
           std::ranges::any_of(target.GetStrikeBoxes(), [&](const tagStrikeBox& box) {
               return box.isValid && ga::math::CheckRectIsIntersectQuad(area, box.quad);
           });
}

bool reaches(float x, float y, float facing, const CShape& target, const SkillReach& reach)
{
    if (target.GetType() == kTypeEffect || target.GetType() == kTypeGoods)
        return false;
    if (!target.CanBeAttack() || target.IsInKnockDown())
        return false;
    // A floating target is out of reach for a blow that starts more than 0.5 above the height
    // where the floating began: with a start at 10, a y of 10.5 still reaches and 10.6 doesn't.
    if (target.IsFloating() && y > double{target.GetFloatingStartY()} + 0.5)
        return false;
    if (reach.attackType < 0 || reach.attackType > kBoxIgnoresFacing)
        return false;

    // Only a facing above 0.001 counts as right, so 0 means left. For x = 10, left = 1 and right =
    // 4 the box spans 9 to 14 facing right, and 6 to 11 when mirrored.
    const bool isMirrored = reach.attackType != kBoxIgnoresFacing && !(facing > 0.001f);
    RECTF area;
    area.left = x - (isMirrored ? reach.right : reach.left);
    area.right = x + (isMirrored ? reach.left : reach.right);
    // World y grows upwards while a rectangle's top is its smaller y, hence the crossed names: y =
    // 5 with bottom 1 and top 3 gives 4 to 8.
    area.top = y - reach.bottom;
    area.bottom = y + reach.top;
    return touches(area, target);
}

bool reaches(const CShape* attacker, const CShape* target, const SkillReach& reach)
{
    // IsCanHurt() has to come first, as it rejects null pointers that the second half would
    // follow.
    return IsCanHurt(attacker, target) &&
           reaches(attacker->GetPosX(), attacker->GetPosY(), attacker->GetDir(), *target, reach);
}

bool reaches(const kmVec3* point, float facing, const CShape* target, const SkillReach& reach)
{
    // Hit points, visibility and god time are not asked here, since they belong to IsCanHurt();
    // the inner reaches() still tests the target's type, knock-down and floating.
    return point && target && reach.attackType != 1 && reaches(point->x, point->y, facing, *target, reach);
}

}  // namespace

std::optional<SkillReach> SkillReach::of(uint32_t skillId)
{
    const zConfigTable* table = GetSkillTable();
    if (!table)
        return {};
    const zConfigTable::Row row = table->row(skillId);
    const auto distance = [&](std::string_view column) {
        return ga::math::str2float(row[table->rowIndex(column)]);
    };
    // The zeros of an unknown skill are also a valid attack type 0 with a box shrunk to one point,
    // so hasRow is what tells the two apart.
    return SkillReach{
        .attackType = ga::math::str2int32(row[table->rowIndex("ATTACKTYPE")]),
        .left = distance("X_LEFT_DISTANCE"),
        .right = distance("X_RIGHT_DISTANCE"),
        .top = distance("Y_TOP_DISTANCE"),
        .bottom = distance("Y_BOTTOM_DISTANCE"),
        .radius = distance("RADIUS"),
        .rightOffset = distance("RIGHT_OFFSET"),
        .hasRow = static_cast<bool>(row),
    };
}

SkillCost SkillCost::of(int consumeType, int level)
{
    const zConfigTable* table = GetSkillUpGradeCostTable();
    if (!table)
        return {};
    // The level picks the row and the consume type is part of the column's name: type 2 reads
    // "2_HP", "2_MP" and "2_NQ".
    const auto cost = [&](const char* what) {
        char column[24];
        std::snprintf(column, sizeof column, "%d_%s", consumeType, what);
        return table->cellToUInt32(level, column);
    };
    return {cost("HP"), cost("MP"), cost("NQ")};
}

bool IsOnMainPlayersSide(const CShape& shape)
{
    const CPlayer* player = GetMainPlayer();
    return player && player->GetCamp() == shape.GetCamp();
}

RECTF GetHitRect(const CShape& shape)
{
    RECTF body = shape.GetShapeRect();
    // Lowers the edge by 1.5 but not below the height where the floating began: with a start at 5,
    // a top of 9 becomes 7.5 and a top of 6 becomes 5.
    if (shape.IsFloating())
        body.top = std::max(body.top - 1.5f, shape.GetFloatingStartY());
    return body;
}

bool IsCanHurt(const CShape* attacker, const CShape* target)
{
    return target && target->CheckVisible() && IsCanHurtEx(attacker, target);
}

bool IsCanHurtEx(const CShape* attacker, const CShape* target)
{
    if (!attacker || !target || attacker == target)
        return false;
    const int ours = attacker->GetShapeProperty()->m_nCamp;
    const int theirs = target->GetShapeProperty()->m_nCamp;
    // A neutral shape is everyone's foe, even another neutral one's. A peaceful one has only
    // neutral foes, and other camps fight when they differ.
    const bool areFoes = ours == kCampNeutral || theirs == kCampNeutral ||
                         (ours != kCampPeaceful && theirs != kCampPeaceful && ours != theirs);
    return areFoes && target->GetHP() != 0 && target->CanBeAttack() && !target->IsInKnockDown() &&
           !target->IsInGodTime();
}

bool CheckCanAttack(const CShape* attacker, const CShape* target, int attackType, float left, float right,
                    float top, float bottom, float radius)
{
    // The radius is passed along, but reaches() tests only the box.
    return reaches(attacker, target, {attackType, left, right, top, bottom, radius});
}

bool CheckCanAttack(const CShape* attacker, const CShape* target, CSkill* skill)
{
    return skill && reaches(attacker, target, reachOf(*skill));
}

bool CheckCanAttack(const CShape* attacker, const CShape* target, uint32_t skillId)
{
    const auto reach = SkillReach::of(skillId);
    return reach && reaches(attacker, target, *reach);
}

bool CheckCanAttackEx(const CShape* attacker, const CShape* target, uint32_t skillId)
{
    const auto reach = SkillReach::of(skillId);
    return reach && CheckCanAttackEx(attacker, target, *reach);
}

bool CheckCanAttackEx(const CShape* attacker, const CShape* target, const SkillReach& reach)
{
    // Works on a copy and lengthens the front only: right 4 with offset 1 becomes 5, which lies to
    // the left once the box is mirrored.
    SkillReach longer = reach;
    longer.right += reach.rightOffset;
    return reaches(attacker, target, longer);
}

bool CheckCanAttack(const kmVec3* point, float facing, const CShape* target, int attackType, float left,
                    float right, float top, float bottom, float radius)
{
    return reaches(point, facing, target, {attackType, left, right, top, bottom, radius});
}

bool CheckCanAttack(const kmVec3* point, float facing, const CShape* target, CSkill* skill)
{
    return skill && reaches(point, facing, target, reachOf(*skill));
}

bool CheckCanAttack(const kmVec3* point, float facing, const CShape* target, uint32_t skillId)
{
    const auto reach = SkillReach::of(skillId);
    return reach && reaches(point, facing, target, *reach);
}
