// What moves an actor but its own feet: pushes, flights, slides, jumps, and the bounds of the scene.
#include <algorithm>
#include <cmath>

#include "Classes/world/actor/monster.h"
#include "Classes/world/actor/shape.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/effect.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/scene/scene_map.h"

using ga::time::GetCurTime;
using ga::time::GetTimeElapse;

namespace {

// Moves actors by pushes, falls, slides and jumps, and keeps them within the scene. A call such as
// MoveOffset, NewMoveOffset or JumpTo only fills in m_flight, m_slide or m_jump; the matching step
// method, run once a frame by CShape::AI, then changes the position. The three are separate and
// can overlap. Y serves both as the row on the ground and as the height in the air, so a flight
// remembers in groundY the row it will land on. Speeds are per second.
constexpr float kGravity = -3;
constexpr uint32_t kLongestFrame = 100;  // in a longer one nothing is moved
constexpr uint32_t kJumpTime = 500;
constexpr uint32_t kJumpDustModel = 2021;
constexpr uint32_t kLandingDustModel = 2506;
constexpr uint32_t kCollisionInterval = 60;

uint32_t g_lastCollisionTime = 0;

float frameSeconds()
{
    return GetTimeElapse() / 1000.0f;
}

// The first free one of 80 rows, in steps that grow by a cell each; else the last one.
float searchFreeRow(float x, float y, float direction)
{
    // The steps add up, so the rows tried lie 0, 1, 3, 6, 10 and so on cells away, and rows
    // between them are passed over. The last row is returned untested, so a caller that needs a
    // free one must test it again.
    for (int step = 1; step < 80 && PathAStar::IsBlock(x, y); ++step)
        y += direction * PathAStar::kCellSize * step;
    return y;
}

void keepFromEdges(CShape& shape, const CScene& scene, float margin)
{
    // The right edge is applied last and wins where the scene is narrower than both margins.
    shape.SetPosX(
        std::min(std::max(shape.GetPosX(), scene.GetMinPosX() + margin), scene.GetMaxPosX() - margin));
}

}  // namespace

bool CShape::isFree(float x, float y) const
{
    return GetIgnoreBlock() || !PathAStar::IsBlock(x, y);
}

// --- Flights

void CShape::MoveOffset(float vx, float ax, float vy, float ay, bool fallsOnLanding, int duration,
                        float limit)
{
    // A shape that is fixed or may not move ignores the push, and a flight already under way goes
    // on as it was.
    if (IsInCannotMove() || IsFixPos())
        return;
    ShapeFlight& flight = m_flight;
    flight.fallsOnLanding = fallsOnLanding;
    flight.duration = duration;
    flight.startTime = GetCurTime();
    flight.limit = limit;
    flight.startX = GetPosX();
    flight.velocity.x = flight.startVelocity.x = vx;
    flight.acceleration.x = ax;
    flight.groundY = GetGroundY();

    // A sideways push leaves a flight as it is.
    const bool launches = vy > 0.01f;
    // With vy 0 a falling shape keeps its fall and gets a new sideways speed alone. One on the
    // ground has its vertical motion cleared.
    if (launches || !IsFloating()) {
        flight.velocity.y = flight.startVelocity.y = launches ? vy : 0;
        flight.acceleration.y = launches ? ay : 0;
        flight.isFloating = launches;
    }
    if (!IsFloating())
        return;
    // An upward or missing acceleration would never bring the shape down, so gravity takes its
    // place.
    if (flight.acceleration.y >= 0)
        flight.acceleration.y = kGravity;
    // Played without end, since the length of the fall is not known; land() breaks it off.
    if (fallsOnLanding)
        PlayActionImmediately("d001", kForEver);
}

void CShape::MoveOffsetLimit(float vx, float ax, float vy, float ay, float limit)
{
    MoveOffset(vx, ax, vy, ay, true, kForEver, limit);
}

void CShape::StopXMoveOffect()
{
    m_flight.velocity.x = m_flight.startVelocity.x = 0;
    // No limit: stepFlight looks at values above 0 only.
    m_flight.limit = -1;
}

// Starts a fall towards a row chosen by the caller. Unlike MoveOffset it adds no gravity of its
// own, so vy or ay must lead downwards for the shape to land.
void CShape::DropDownPos(float groundY, float vy, float ay, bool fallsOnLanding)
{
    m_flight.fallsOnLanding = fallsOnLanding;
    m_flight.velocity = m_flight.startVelocity = {0, vy};
    m_flight.acceleration = {0, ay};
    m_flight.groundY = groundY;
    m_flight.duration = kForEver;
    m_flight.limit = -1;
    m_flight.isFloating = true;
}

// True when it has run.
bool CShape::stepFlight()
{
    ShapeFlight& flight = m_flight;
    // Measured from where the push began, in either direction: with start 10 and limit 3, a shape
    // at 13.2 or 6.8 stops moving sideways.
    if (flight.limit > 0 && std::abs(GetPosX() - flight.startX) > flight.limit) {
        flight.velocity.x = flight.acceleration.x = 0;
        flight.limit = -1;
    }
    const float drive = flight.velocity.x * flight.acceleration.x;  // below 0 the push brakes
    const bool isPushed = std::abs(drive) > 0.0001f;
    // Widened to 64 bits, so that a negative duration other than kForEver counts as over and does
    // not turn into a huge unsigned number.
    const bool hasTime =
        flight.duration == kForEver || GetCurTime() - flight.startTime < int64_t{flight.duration};
    if (IsFixPos() || !(isPushed || IsFloating()) || !hasTime || GetTimeElapse() > kLongestFrame)
        return false;

    const kmVec2 next = kmVec2{GetPosX(), GetPosY()} + flight.velocity * frameSeconds();
    // In the air the wall test uses the landing row, because y is then a height and not a place on
    // the map. A blocked x leaves the vertical motion alone.
    if (isPushed && isFree(next.x, IsFloating() ? flight.groundY : next.y))
        SetPosX(next.x);
    SetPosY(next.y);
    flight.velocity += flight.acceleration * frameSeconds();
    // A braking push ends once its speed has reached or passed zero. With speed 2 and acceleration
    // -4 that is after about half a second; without this the shape would run back.
    if (drive < 0 && flight.velocity.x * flight.acceleration.x >= 0)
        flight.velocity.x = flight.acceleration.x = 0;

    // Also true in each step of a push along the ground, which is why land() asks whether the
    // shape was floating.
    if (GetPosY() <= flight.groundY) {
        SetPosY(flight.groundY);
        if (isFree(GetPosX(), GetPosY()))
            land();
        else
            findLowerGround();
    } else if (GetIgnoreBlock() || PathAStar::IsBlock(GetPosX(), flight.groundY)) {
        // The row below can change while the shape drifts sideways, so a blocked one is replaced
        // before the shape gets there.
        findLowerGround();
    }
    if (const CScene* scene = GetCurrentScene(); scene && IsActor() && !GetIgnoreBlock())
        keepFromEdges(*this, *scene, 0.5f);
    return true;
}

void CShape::land()
{
    m_flight.velocity.y = 0;
    if (IsFloating() && m_flight.fallsOnLanding) {
        // First, since a skill that it stops plays actions of its own.
        BeginHardStraight(GetAnimTimeLength("d002"));
        PlayActionImmediately("d002", 1, false);
        PlayAction("c002", 1);
        if (CEffect* dust = leaveEffect(kLandingDustModel)) {
            dust->SetAnimScale(1);
            dust->PlayActionImmediately("s000");
        }
    }
    // Cleared last, as the fall above is played just for a shape that still floats.
    SetFloating(false);
}

void CShape::findLowerGround()
{
    // A shape that ignores blocks takes its present height as ground, so it lands in the first
    // step that brings it no higher.
    m_flight.groundY = GetIgnoreBlock() ? GetPosY() : searchFreeRow(GetPosX(), GetPosY(), -1);
}

// A push may have left it inside of a wall.
void CShape::unstick()
{
    const CMonster* monster = AsMonster();
    if (IsFloating() || !IsActor() || (monster && monster->GetBlock() == 1))
        return;
    // Searches towards row 0: down from above it, otherwise up.
    const float y = searchFreeRow(GetPosX(), GetPosY(), GetPosY() > 0 ? -1 : 1);
    // The search may end on a blocked row, and then the shape stays where it is.
    if (!PathAStar::IsBlock(GetPosX(), y))
        SetPosY(y);
}

// --- Slides and jumps

void CShape::NewMoveOffset(float vx, float ax, float vy, float ay, int duration)
{
    m_slide.velocity = {vx, vy};
    m_slide.acceleration = {ax, ay};
    m_slide.time.begin(duration);
}

void CShape::stepSlide()
{
    if (!m_slide.time.runs() || IsFixPos() || GetTimeElapse() >= kLongestFrame)
        return;
    const kmVec2 next = kmVec2{GetPosX(), GetPosY()} + m_slide.velocity * frameSeconds();
    // Both axes are refused together, so a slide does not glide along a wall.
    if (isFree(next.x, next.y))
        SetPosXY(next.x, next.y);
    m_slide.velocity += m_slide.acceleration * frameSeconds();

    if (const CScene* scene = GetCurrentScene()) {
        const float x = GetPosX();
        keepFromEdges(*this, *scene, 0.25f);
        // Being held back by the edge of the scene ends the slide, whatever time it had left.
        if (GetPosX() != x)
            m_slide.time = {};
    }
}

void CShape::JumpTo(float x, float y)
{
    m_jump = {true, {GetPosX(), GetPosY()}, {x, y}, GetCurTime()};
    SetDir(GetDestDir(GetPosX(), GetPosY(), x, y));
    // Longer than the 500 of the jump itself, so the stun lasts on after the landing.
    BeginHardStraight(2300);
    PlayActionImmediately("j000");
    PlayAction("j001");
    PlayAction("fs000", kForEver);
    AddEffect(kJumpDustModel, 720, kAttachDown);
}

void CShape::stepJump()
{
    const uint32_t age = GetCurTime() - m_jump.startTime;
    if (age > kJumpTime)
        m_jump.isActive = false;
    if (!m_jump.isActive)
        return;
    // Worked out from the start and not step by step, so frame length does not bend the path. At
    // age 250 a jump from (0, 0) to (4, 2) is at (2, 1). Blocked cells are not tested.
    const kmVec2 place = m_jump.from + (m_jump.to - m_jump.from) * (static_cast<float>(age) / kJumpTime);
    SetPosXY(place.x, place.y);
}

void CShape::AttachToShape(uint32_t type, uint32_t id, int point)
{
    // Kept as type and ID, not as a pointer: placeOnCarrier looks the carrier up each frame and
    // places the shape by itself when it finds none.
    m_carrier = {type, id};
    m_carrierPoint = point;
}

// --- Bounds

void CShape::keepInScene()
{
    // The main player is held at both edges, other players at the right one only, and monsters not
    // at all here.
    if (IsMainPlayer()) {
        if (const CScene* scene = GetCurrentScene())
            keepFromEdges(*this, *scene, 0.5f);
    } else if (const CScene* scene = GetParentScene(); scene && GetType() == kTypePlayer) {
        SetPosX(std::min(GetPosX(), scene->GetMaxPosX() - 0.5f));
    }
}

void CShape::keepMainPlayerInBounds()
{
    const CScene* scene = IsMainPlayer() ? GetCurrentScene() : nullptr;
    if (!scene || IsFloating() || IsPlayerFly())
        return;
    const kmVec2 before{GetPosX(), GetPosY()};
    keepFromEdges(*this, *scene, 0);
    SetPosY(std::max(GetPosY(), -4.0f));
    // Stopped as well as put back, or the walk would press on against the edge.
    if (GetPosX() != before.x || GetPosY() != before.y)
        StopMove(true);
}

// One shape is tested an interval, of all there are.
void CShape::yieldToMapModels()
{
    if (IsFloating() || GetCurTime() - g_lastCollisionTime <= kCollisionInterval)
        return;
    // Stamped before the test, so a shape that touches nothing uses up the interval too.
    g_lastCollisionTime = GetCurTime();
    const CScene* scene = GetCurrentScene();
    CModelInstance* obstacle = nullptr;
    if (!scene || !scene->GetMap() || !scene->GetMap()->CheckCollision(m_rect, obstacle))
        return;
    const RECTF& other = obstacle->m_rect;
    const float step = GetTimeElapse() / 2000.0f;
    // The sums compare the centres without halving them: 2 to 4 against 3 to 7 is 6 against 10, so
    // the shape moves left. The speed is half a unit a second, or 0.01 in a frame of 20 ms.
    SetPosX(GetPosX() + (m_rect.left + m_rect.right > other.left + other.right ? step : -step));
    SetPosY(GetPosY() + (m_rect.top + m_rect.bottom > other.top + other.bottom ? step : -step));
}
