/*
 * Moves an effect each frame by the motion set for it, and draws it as a model, as particles on
 * the screen or with a number above it. AI lets move() place the effect and check its life before
 * it hands on to CShape; drawing then uses the position, scale and local matrix left by that.
 * Actors are looked up anew each frame, through the parent or by type and id, so one that has left
 * is noticed. Delete() only marks the effect: the parent's next AI pass takes it out, and Display
 * skips it until then.
 */
#include "Classes/world/objects/effect.h"

#include <cstdio>
#include <numbers>

#include "Classes/world/actor/overlay/overlay_paint.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/model_drawing.h"
#include "Classes/world/view/view.h"
#include "ga/console/console.h"
#include "ga/math/transform.h"
#include "ga/time/time.h"

using ga::time::GetCurTime;

namespace {

constexpr float kPi = std::numbers::pi_v<float>;
// Ties depth to height: at height 2 an effect with z offset -1 gets z 5. Greater z is drawn first
// when a scene sorts its 2D content.
constexpr float kDepthPerRow = 3;
constexpr POINTF kFirstScreenPoint{60, 60};

// The way back of a returning effect.
constexpr float kReturnSpeed = 5;
constexpr float kReturnDepth = -10;
constexpr float kCatchDistance = 0.2f;

// Effects alive now; it serves the log alone.
int g_effectCount = 0;

float frameSeconds()
{
    // The cast comes before the division, which would otherwise drop the fraction: 16 ms give
    // 0.016, not 0.
    return static_cast<float>(ga::time::GetTimeElapse()) / 1000;
}

CShape* asShape(CGameObject* object)
{
    return object && object->IsShape() ? static_cast<CShape*>(object) : nullptr;
}

CSkill* asSkill(CGameObject* object)
{
    return object && object->GetType() == kTypeSkill ? static_cast<CSkill*>(object) : nullptr;
}

}  // namespace

CEffect::CEffect() : CShape(kTypeEffect)
{
    ga::console::OutputEx(11, "New Effect Current Effect Num[%d]\n", ++g_effectCount);
    CEffect::Reset();
}

CEffect::~CEffect()
{
    ga::console::OutputEx(11, "Delete Effect Current Effect Num[%d]\n", --g_effectCount);
}

void CEffect::Reset()
{
    // The base first, then each group goes back to the defaults of its struct, so an effect used
    // again keeps nothing of its former flight.
    CShape::Reset();
    m_effect = {};
    m_place = {};
    m_course = {};
    m_marks = {};
    m_particles = {};
    ShowShadow(false);
    SetDir(0.0001f);
}

void CEffect::AmendTypeFixAngle(float degrees)
{
    m_place.angle = degrees / 180 * kPi;
}

float CEffect::SetRotZ(float x1, float y1, float x2, float y2)
{
    const float angle = std::atan2(y2 - y1, x2 - x1);
    // atan2 gives negative angles for the lower half, which a full turn lifts: from (0, 0) to (0,
    // -1) it is -pi/2, stored as 3/2 pi.
    return m_look.angleZ = angle < 0 ? angle + 2 * kPi : angle;
}

void CEffect::Set2DParticle(const char* file)
{
    m_particles.Load(file ? file : "");
    m_marks.screenPoint = kFirstScreenPoint;
    m_place.angle = 0;
}

// --- Motion

void CEffect::AI(CMainCamera* camera, ga::math::Frustum* frustum)
{
    // A child of an actor rides on it, whatever motion was set; this is renewed in each frame.
    if (GetParent() && GetParent()->IsActor())
        m_effect.motion = kEffectFollows;
    if (GetPosY() < m_place.deleteBelow)
        Delete();
    move();
    CShape::AI(camera, frustum);
}

void CEffect::move()
{
    switch (m_effect.motion) {
        case kEffectFollows:
            follow();
            break;
        case kEffectFlies:
            fly(m_place.offset.z);
            break;
        case kEffectReturns:
            flyAndReturn();
            break;
        case kEffectStands:
            SetPosZ(kDepthPerRow * GetPosY() + m_place.offset.z);
            break;
        case kEffectHomes:
            home();
            return;  // it lives until it arrives
        // An unknown number leaves the effect where it is, and its life isn't checked either.
        default:
            return;
    }
    // With life 1000 and added at 5000, it lives through 6000 and ends at 6001. A life of -1
    // becomes the largest 32-bit number, which the difference can't exceed.
    if (GetCurTime() - GetAddTime() > m_effect.life)
        Delete();
}

void CEffect::follow()
{
    // A shape as parent comes before the actor of a skill, and only it gets the z offset. An
    // effect whose skill has lost that actor goes; one with neither stays in place until its life
    // ends.
    if (CShape* carrier = asShape(GetParent()))
        rideOn(*carrier, m_place.offset.z);
    else if (CShape* actor = actorOfSkill(m_effect.fixSide))
        rideOn(*actor, 0);
    else if (asSkill(GetParent()))
        Delete();
}

void CEffect::rideOn(CShape& actor, float zOffset)
{
    SetScale(actor.GetShapeProperty()->m_vScale * m_place.scale);
    SetPosXYZ(actor.GetPosX() + m_place.offset.x, actor.GetPosY() + m_place.offset.y,
              actor.GetPosZ() + zOffset);
    SetDir(actor.GetDir() + m_place.angle);
    kmVec3 unused;
    // Only the matrix is wanted. The effect keeps the actor's position plus the offsets, and the
    // matrix shifts the model to the attach point when it is drawn.
    actor.CalculateAttachPoint(m_effect.fixPoint, m_localMatrix, unused);
}

void CEffect::fly(float zOffset)
{
    const float seconds = frameSeconds();
    const kmVec2 position = kmVec2{GetPosX(), GetPosY()} + m_course.velocity * seconds;
    SetPosXYZ(position.x, position.y, kDepthPerRow * position.y + zOffset);
    // After the step, so the new velocity counts from the next frame: velocity 4 and acceleration
    // -2 over half a second move it by 2 and leave 3.
    m_course.velocity += m_course.acceleration * seconds;
}

void CEffect::home()
{
    if (!asSkill(GetParent()))
        return;
    if (!actorOfSkill(m_effect.toSide)) {
        Delete();
        return;
    }
    // Start time and place are taken once. The effect's own position goes in first and stands if
    // GetFollowFromPos finds no actor, since that then leaves it untouched.
    if (!m_course.begun) {
        m_course.begun = true;
        m_course.startTime = GetCurTime();
        m_course.start = {GetPosX(), GetPosY(), GetPosZ()};
        GetFollowFromPos(m_course.start);
    }
    kmVec3 end;
    // Asked for in each frame, so the flight bends after a moving target. The test above for the
    // actor ensures that `end` is filled, even if the attach point can't be had.
    GetFollowToPos(end);
    const kmVec3 way = end - m_course.start;
    const float length = kmVec3Length(&way);
    // In ms, from a speed in thousandths of a unit a second: 2 units at speed 4000 take 500 ms.
    const float duration = length * 1000 / m_effect.followSpeed * 1000;
    // Without a distance it has arrived at once; dividing could mean 0 / 0 here.
    const float progress = length > 0 ? static_cast<float>(GetCurTime() - m_course.startTime) / duration : 1;
    const kmVec3 position = m_course.start + way * progress;
    SetPosXYZ(position.x, position.y > 0 ? position.y : 1, position.z);
    if (!(progress < 1))
        Delete();
}

void CEffect::flyAndReturn()
{
    CShape* catcher = ShapeRef(m_course.catcherType, m_course.catcherId).find();
    if (!catcher) {
        Delete();
        return;
    }
    if (m_course.comingBack) {
        comeBack(*catcher);
    } else {
        fly(0);
        const float beyondTurn = GetPosX() - m_course.turn.x;
        // The acceleration has to point back: with turn.x 5 and acceleration -4, x 8 gives 3 * -4,
        // still flying, and x 4.9 gives -0.1 * -4, which is above 0 and starts the return. Without
        // acceleration along x it never turns.
        m_course.comingBack = beyondTurn * m_course.acceleration.x > 0;
        if (m_course.comingBack)
            m_course.velocity = {0, 0};
    }
    // Display2DContent draws the particles at this stored point, and no other motion updates it.
    if (m_marks.onScreen)
        m_marks.screenPoint = GetGameView().Coordinate3DTo2D({GetPosX(), GetPosY(), GetPosZ()});
}

void CEffect::comeBack(CShape& catcher)
{
    kmVec3 hand{catcher.GetPosX(), catcher.GetPosY(), 0};
    catcher.CalculateAttachPoint(m_effect.fixPoint, m_localMatrix, hand);
    // `hand` is already a place in the world. The matrix of the attach point would shift the model
    // a second time when it is drawn.
    ga::math::MathMatrixIdentity(&m_localMatrix);

    const kmVec2 way{hand.x - GetPosX(), hand.y - GetPosY()};
    const float distance = kmVec2Length(&way);
    SetDir(way.x > 0 ? -kPi / 2 : kPi / 2);
    // Leaving here also keeps the division below away from a distance of 0.
    if (distance < kCatchDistance) {
        Delete();
        return;
    }
    // The way at length 1, times the speed: 2 units off, a frame of 0.02 s brings it 0.1 nearer.
    const kmVec2 step = way * (kReturnSpeed * frameSeconds() / distance);
    SetPosXYZ(GetPosX() + step.x, GetPosY() + step.y, kReturnDepth);
    // It shrinks over the last unit: half its size at distance 0.5, and no less than 0.2 before it
    // is caught.
    SetScale(std::min(distance, 1.0f));
}

CShape* CEffect::actorOfSkill(int side)
{
    const CSkill* skill = asSkill(GetParent());
    if (!skill)
        return nullptr;
    if (side == kSkillUser)
        return skill->GetSrcShape();
    // The entry outlasts searches that find nobody, as each one does that follows a single hit.
    return side == kSkillTarget ? ShapeRef(skill->GetDestType(0), skill->GetDestID(0)).find() : nullptr;
}

bool CEffect::pointOfSkill(int side, int point, kmVec3& position)
{
    CShape* actor = actorOfSkill(side);
    if (!actor)
        return false;
    // The actor's place goes in before the attach point is tried, so callers have a usable
    // position even when this returns false for want of the point.
    position = {actor->GetPosX(), actor->GetPosY(), actor->GetPosZ()};
    kmMat4 unused;
    return actor->CalculateAttachPoint(point, unused, position);
}

bool CEffect::GetFollowFromPos(kmVec3& position)
{
    return pointOfSkill(m_effect.fromSide, m_effect.fromPoint, position);
}

bool CEffect::GetFollowToPos(kmVec3& position)
{
    return pointOfSkill(m_effect.toSide, m_effect.toPoint, position);
}

// --- Drawing

void CEffect::Display(CMainCamera* camera, ga::math::Frustum*)
{
    if (!HasAiRun() || m_marks.onScreen || IsDelete() || !IsInFrustum())
        return;
    if (ga::model::Model* model = FindModel(GetModelID()))
        buildModel(*model, GetModelColor());
    if (m_look.showShadow)
        buildShadow(camera, 0, {});
}

void CEffect::Display2DContent()
{
    if (!IsInFrustum() || (!m_marks.onScreen && m_marks.number == 0))
        return;
    // Lives to the end of the function, so that both drawings happen within it.
    const Render2D flat;
    if (m_marks.onScreen)
        m_particles.DrawAt(m_marks.screenPoint);
    if (m_marks.number != 0)
        drawNumber();
}

void CEffect::drawNumber()
{
    constexpr uint32_t kLopsidedModel = 2682;
    ga::ui::TypeFont* font = overlay::Font();
    if (!font)
        return;
    POINTF point = GetGameView().Coordinate3DTo2D({GetPosX(), GetPosY() + GetModelHeight(GetModelID()), 0});
    if (GetModelID() == kLopsidedModel)
        point.x += 10;
    // Room enough for any int: the longest text, "X-2147483648", takes 13 bytes with its end.
    char text[16];
    std::snprintf(text, sizeof text, "X%d", m_marks.number);
    overlay::DrawCentred(*font, point, text, 0xFFF3CEDF);
}

void CEffect::DisplayforWindows(const kmMat4* view, const kmMat4* billboardZ, const kmMat4* billboardY,
                                bool black)
{
    // Placed here as well, so that a screen shows it on its carrier without an AI pass before.
    if (CShape* carrier = asShape(GetParent()))
        rideOn(*carrier, m_place.offset.z);

    ga::model::tagAnimInfo& anim = GetAnimInfo();
    anim.m_matView = *view;
    anim.m_matBillboardZ = *billboardZ;
    anim.m_matBillboardY = *billboardY;
    const kmMat4 placed = Placed(m_property.m_vScale, GetDir(), {GetPosX(), GetPosY(), GetPosZ()});
    // The attach point's matrix applies first, within the model; scale, turn and position follow.
    ga::math::MathMatrixMultiply(&anim.m_matWorld, &m_localMatrix, &placed);

    if (ga::model::Model* model = FindModel(GetModelID())) {
        m_actions.advance(*model, GetAnimStep());
        buildModel(*model, black ? kBlackModel : GetModelColor());
        model->Render(billboardZ, billboardY);
    }
    // Goes past CShape to the base, which draws the children.
    CGameObject::DisplayforWindows(view, billboardZ, billboardY, black);
}
