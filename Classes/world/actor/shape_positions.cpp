// The room that an actor takes, and the places where it might want to stand.
#include <algorithm>
#include <cmath>

#include "Classes/world/actor/attack_range.h"
#include "Classes/world/actor/chance.h"
#include "Classes/world/actor/shape.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/view/view.h"
#include "ga/math/saturate.h"
#include "ga/model/manager.h"

using ga::math::MathRandFloat;
using ga::math::MathRandNumber;
using ga::math::saturate;
using PathAStar::IsBlock;
using PathAStar::kCellSize;

namespace {

// In cells, around a blocked target.
constexpr kmVec2 kNeighbours[] = {{-1, -1}, {1, 0}, {1, 1}, {-1, 0}, {-1, 1}};

kmVec2 placeOf(const CShape& shape)
{
    return {shape.GetPosX(), shape.GetPosY()};
}

// A vector of length 1; 0 degrees points to the right and 90 towards larger y.
kmVec2 headingOf(float degrees)
{
    return {std::cos(kmDegreesToRadians(degrees)), std::sin(kmDegreesToRadians(degrees))};
}

float randomSign()
{
    return MathRandNumber(0, 1) * 2 - 1;
}

// The x from which the body is just in reach, kept inside the scene.
float leftmost(const RECTF& body, float reach)
{
    return body.left - reach + 0.01f;
}
float rightmost(const RECTF& body, float reach)
{
    // The 0.01 puts the place just within reach instead of on its limit: an edge at 5 and a reach
    // of 2 give 6.99.
    const float x = body.right + reach - 0.01f;
    const CScene* scene = GetCurrentScene();
    return scene ? std::min(x, scene->GetMaxPosX() - 0.1f) : x;
}

// So far along the heading; if that is blocked, the first free point on the way back.
kmVec2 freePointAlong(kmVec2 from, kmVec2 heading, float distance)
{
    const kmVec2 end = from + heading * distance;
    // Less than one cell gives no steps, and the end is then returned untested. The cap bounds the
    // work for very long distances.
    const int steps = std::min(saturate<int>(distance / kCellSize), 1000);
    for (int step = 0; step < steps; ++step) {
        // Step 0 is the end itself. Over a distance of three cells, the points 3, 2 and 1 cells
        // out are tried, but not the start.
        const kmVec2 point = end - heading * (kCellSize * step);
        if (!IsBlock(point.x, point.y))
            return point;
    }
    // Nothing free was found, so the result may be blocked.
    return end;
}

}  // namespace

// Sets the two rectangles around the actor from its model's boxes, its scale and the side it
// faces. Without a usable model, even the one with ID 0, the rectangles of the last frame stay.
// AI() calls this before the shape is moved, so later steps of the frame see the room it took at
// the start.
void CShape::CalculateShapeRect()
{
    ga::model::Manager& models = *ga::model::Manager::GetInstance();
    const ga::model::Model* model = models.GetModel(GetModelID());
    if (!model)
        model = models.GetModel(0);
    if (!model || !model->GetBoundingBoxMin())
        return;

    const float scale = GetScale() * (GetType() == kTypePlayer ? kPlayerScale : 1);
    const auto place = [&](RECTF& rect, const ga::math::BoundingBox& box) {
        const bool isMirrored = GetDir() < 0;
        // Facing left swaps the sides and their signs, which keeps left below right: a box from -1
        // to 3 becomes -3 to 1.
        rect.left = GetPosX() + scale * (isMirrored ? -box.max.x : box.min.x);
        rect.right = GetPosX() + scale * (isMirrored ? -box.min.x : box.max.x);
        // `top` is the smaller y and `bottom` the larger, and the methods below count on that.
        rect.top = GetPosY() + scale * box.min.y;
        rect.bottom = GetPosY() + scale * box.max.y;
    };
    place(m_rect, *model->GetBoundingBoxMin());
    place(m_bigRect, *model->GetBoundingBoxMax());
}

float CShape::Distance(const CShape& other) const
{
    const kmVec2 way = placeOf(other) - placeOf(*this);
    return kmVec2Length(&way);
}

// Picks a random place from which the skill should reach the target. A skill without known reach,
// or of a type other than 0, 2 and 3, yields the target's own place.
kmVec2 CShape::GetAttackShapePos(const CShape& target, uint32_t skillId) const
{
    const auto reach = SkillReach::of(skillId);
    if (!reach || (reach->attackType != 0 && reach->attackType != 2 && reach->attackType != 3))
        return placeOf(target);

    const RECTF body = target.GetShapeRect();
    const float left = leftmost(body, reach->right);
    // Type 0 reaches as far to both sides; the others have a reach of their own for this side.
    const float right = rightmost(body, reach->attackType == 0 ? reach->right : reach->left);
    // Type 2 must share a row with the body, so just x goes beyond it.
    if (reach->attackType == 2)
        return {MathRandFloat(left, right), MathRandFloat(body.top, body.bottom)};
    // One of four strips around the body, each as likely: past its larger y, past its smaller y,
    // to its left or to its right.
    switch (RandomIndex(4)) {
        case 0:
            return {MathRandFloat(left, right), MathRandFloat(body.bottom, body.bottom + reach->bottom)};
        case 1:
            return {MathRandFloat(left, right), MathRandFloat(body.top - reach->top, body.top)};
        case 2:
            return {MathRandFloat(left, body.left), MathRandFloat(body.top, body.bottom)};
        default:
            return {MathRandFloat(body.right, right), MathRandFloat(body.top, body.bottom)};
    }
}

kmVec2 CShape::GetAttackShapePosEx(const CShape& target, uint32_t skillId) const
{
    const auto reach = SkillReach::of(skillId);
    if (!reach || (reach->attackType != 0 && reach->attackType != 2 && reach->attackType != 3))
        return placeOf(target);

    const RECTF body = target.GetShapeRect();
    // Stays on the side where the attacker already is, so it need not cross the target. Equal x
    // counts as left.
    const float x = GetPosX() > target.GetPosX() ? MathRandFloat(body.right, rightmost(body, reach->right))
                                                 : MathRandFloat(leftmost(body, reach->right), body.left);
    // Type 2 takes the row of the body's larger y exactly; the others may stand further out by the
    // skill's reach.
    return {x,
            reach->attackType == 2 ? body.bottom : MathRandFloat(body.bottom, body.bottom + reach->bottom)};
}

kmVec2 CShape::GetAttackShapePos2(const CShape& target, uint32_t skillId) const
{
    const auto reach = SkillReach::of(skillId);
    if (!reach || !reach->hasRow || reach->attackType == 1)
        return placeOf(target);

    const RECTF body = target.GetShapeRect();
    float left = leftmost(body, reach->right);
    float right = body.right + reach->right - 0.01f;
    if (const CScene* scene = GetCurrentScene()) {
        const float middle = scene->GetCurViewPosX();
        const float half = GetSceneDisplayMaxW() / 2;
        // Both ends are drawn in to 2 units inside the view. With its middle at 20 and a half
        // width of 10, a left of 8 becomes 12 and a right of 31 becomes 28.
        if (left <= middle - half)
            left = middle - half + 2;
        if (right >= middle + half)
            right = middle + half - 2;
    }
    const float x =
        GetPosX() > target.GetPosX() ? MathRandFloat(body.right, right) : MathRandFloat(left, body.left);
    // Rows are counted from the target's position here, not from the edges of its body.
    return {x, MathRandFloat(target.GetPosY() - reach->bottom, target.GetPosY() + reach->top)};
}

kmVec2 CShape::GetNearShapePos(const CShape* target, uint32_t skillId) const
{
    if (!target)
        return placeOf(*this);
    const kmVec2 way = GetAttackShapePos(*target, skillId) - placeOf(*this);
    const float length = kmVec2Length(&way);
    // Goes a random whole part of the way: a length of 4.7 gives 1 to 4, and one of 0.6 gives 0,
    // which leaves the shape in place.
    const int distance = MathRandNumber(length > 1 ? 1 : 0, saturate<int>(length));

    kmVec2 heading = UnitOrZero(way);
    // Two of the three manners can drop one axis, so that a group does not come in along one line.
    // The heading is not made a unit again, so the way gets shorter: (0.6, 0.8) over 5 becomes 3
    // along x.
    const size_t manner = RandomIndex(3);
    if (manner == 0 && heading.y > 0.2f)
        heading.y = 0;
    else if (manner == 1 && heading.x > 0.2f)
        heading.x = 0;
    return freePointAlong(placeOf(*this), heading, static_cast<float>(distance));
}

kmVec2 CShape::GetRunAwayPos() const
{
    // Any direction will do; where the enemies stand is not looked at.
    const kmVec2 heading = headingOf(static_cast<float>(MathRandNumber(0, 360)));
    return freePointAlong(placeOf(*this), heading, MathRandFloat(3, 6));
}

kmVec2 CShape::GetArroundPos(float radius, float angle, bool useAngle) const
{
    // Without useAngle just the sign counts: an angle of -30 starts at 180, to the left, and one
    // of 30 starts at 0.
    const float first = useAngle ? static_cast<float>(saturate<int>(angle)) : angle >= 0 ? 0 : 180;
    const CScene* scene = GetCurrentScene();
    const kmVec2 centre{GetPosX(), GetGroundY()};
    kmVec2 point = centre;
    // One full turn in steps of 5 degrees makes 72 tries. If none is inside and free, the last
    // point tried is returned all the same.
    for (int turn = 0; turn < 360; turn += 5) {
        point = centre + headingOf(first + turn) * radius;
        const bool isInside = !scene || (point.x > scene->GetMinPosX() && point.x < scene->GetMaxPosX());
        if (isInside && !IsBlock(point.x, point.y))
            break;
    }
    return point;
}

kmVec2 CShape::pickMoveTarget(int type) const
{
    const CPlayer* player = GetMainPlayer();
    const CScene* scene = GetCurrentScene();
    if (!player || !scene)
        return placeOf(*this);
    const float x = GetPosX();
    const auto nearPlayersRow = [&] { return player->GetPosY() + MathRandFloat(-1, 1); };

    // An actor out of the player's view is always treated as type 1, which draws it to an x
    // between itself and the player.
    switch (player->checkShapeInViewPoint(*this) ? type : 1) {
        case 1:
            return {MathRandFloat(std::min(x, player->GetPosX()), std::max(x, player->GetPosX())),
                    nearPlayersRow()};
        case 2:
            // Type 2 backs off from the player by up to 2 units, but not past the edge of the
            // scene.
            if (x > player->GetPosX())
                return {std::min(x + MathRandFloat(0, 2), scene->GetMaxPosX()), nearPlayersRow()};
            return {std::max(x - MathRandFloat(0, 2), scene->GetMinPosX()), nearPlayersRow()};
        case 3: {
            // The limits are distances, and the side is drawn apart from them: 1 to 3 leads to -3
            // to -1 or 1 to 3. X counts from the actor, y from the player.
            const float dx = MathRandFloat(m_ai.moveMinX, m_ai.moveMaxX);
            const float dy = MathRandFloat(m_ai.moveMinY, m_ai.moveMaxY);
            return {std::min(std::max(x + randomSign() * dx, scene->GetMinPosX()), scene->GetMaxPosX()),
                    player->GetPosY() + randomSign() * dy};
        }
        default:
            return placeOf(*this);
    }
}

bool CShape::AI_GetMoveToPostionWithType(int type, float& x, float& y)
{
    kmVec2 target = pickMoveTarget(type);
    if (IsBlock(target.x, target.y)) {
        // The first free neighbour in the fixed order of the table wins. If all five are blocked,
        // the blocked target stands and the result is still true.
        for (const kmVec2 cells : kNeighbours) {
            if (const kmVec2 near = target + cells * kCellSize; !IsBlock(near.x, near.y)) {
                target = near;
                break;
            }
        }
    }
    x = target.x;
    y = target.y;
    return true;
}

// --- Strike boxes

void CShape::AddStrikeBox(E_ATTACHPOINT_TYPE point, float left, float right, float bottom, float top)
{
    m_strikeBoxes.push_back({tagStrikeBox::kAroundPoint, point, point, {left, right, bottom, top}});
}

void CShape::AddStrikeBox(E_ATTACHPOINT_TYPE from, E_ATTACHPOINT_TYPE to, float fromWidth, float toWidth)
{
    // The widths reach to each side of the line between the points, so the box is twice as wide.
    // The other two extents stay 0.
    m_strikeBoxes.push_back({tagStrikeBox::kBetweenPoints, from, to, {fromWidth, toWidth}});
}

// Moves the boxes along with the action. World positions are needed, so placeModel must have run
// in this frame. A box whose points cannot be found keeps its former corners.
void CShape::refreshStrikeBoxes()
{
    for (tagStrikeBox& box : m_strikeBoxes) {
        kmMat4 unused;
        kmVec3 from;
        kmVec3 to;
        if (!CalculateAttachPoint(box.from, unused, from))
            continue;
        const kmVec2 a{from.x, from.y};
        if (box.kind == tagStrikeBox::kAroundPoint) {
            // Measured outwards from the point and not mirrored: `left` goes to smaller x
            // whichever way the actor faces.
            const auto [left, right, bottom, top] = box.extents;
            box.quad = {a + kmVec2{-left, -bottom}, a + kmVec2{right, -bottom}, a + kmVec2{right, top},
                        a + kmVec2{-left, top}};
        } else if (CalculateAttachPoint(box.to, unused, to)) {
            const kmVec2 b{to.x, to.y};
            // At right angles to the line: from (0, 0) to (2, 0) it is (0, 1). If both points
            // coincide it is zero and the box shrinks to a point.
            const kmVec2 across = UnitOrZero({a.y - b.y, b.x - a.x});
            box.quad = {a - across * box.extents[0], b - across * box.extents[1], b + across * box.extents[1],
                        a + across * box.extents[0]};
        } else {
            continue;
        }
        box.isValid = true;
    }
}
