// What happens to a shape in every frame.
#include <numbers>

#include "Classes/world/actor/shape.h"
#include "Classes/world/combat/skill.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/effect.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/main_camera.h"
#include "Classes/world/scene/scene.h"
#include "ga/math/bounds.h"
#include "ga/math/transform.h"
#include "ga/model/manager.h"

using namespace ga::math;
using ga::time::GetCurTime;

namespace {

// Steps a shape through one frame. Timed states, life, jumps, corpses and the running skill are
// settled first, then the base AI runs unless a quick-time event holds the shape. Flights and
// slides then move it, and the world matrix is built from the place they leave. Strike boxes are
// taken from that matrix, so they come after it. The steps talk through members such as m_states,
// m_hits and m_flight, and a time or length of 0 there mostly means that nothing is going on.
constexpr uint32_t kIdleGainInterval = 3000;
constexpr uint32_t kHitCountTimeout = 4000;
constexpr uint32_t kBattleTimeout = 5000;
constexpr uint32_t kShortestCorpseTime = 2000;
constexpr uint32_t kLongestCorpseTime = 10000;
constexpr uint32_t kVanishModel = 2556;
// Minus nine degrees in radians: the lean about X that placeModel gives a player in the scene, but
// not on a page.
constexpr float kPlayerTilt = -std::numbers::pi_v<float> / 20;

// Applies `step` after all that the matrix holds.
void then(kmMat4& matrix, const kmMat4* step)
{
    MathMatrixMultiply(&matrix, &matrix, step);
}

}  // namespace

void CShape::AI(CMainCamera* camera, Frustum* frustum)
{
    m_hasAiRun = true;
    showIdleHuntGain();
    CalculateShapeRect();
    endTaunt();
    settleLife();
    stepJump();
    forgetOldHits();
    removeCorpseIfDue();
    runSkill(camera, frustum);
    endKnockDown();
    if (!IsMainPlayer())
        AutoMoveAI();
    decideCanAct();
    if (!isHeldByQte())
        CGameObject::AI(camera, frustum);
    pollFreeUseButton();

    // A push or fall can end inside a blocked cell, so the way out is looked for just after a
    // flight has run.
    if (stepFlight())
        unstick();
    keepInScene();
    stepSlide();
    placeModel(camera);
    keepMainPlayerInBounds();
    refreshStrikeBoxes();
    animate(frustum);
    flushLosses();
    // Between two steps too: each step of a walker would else be slower than the last.
    if (m_walk.isArrived)
        SetXSpeed(m_property.m_speed * GetSpeedAdd());
}

void CShape::showIdleHuntGain()
{
    CPlayer* player = IsMainPlayer() ? AsPlayer() : nullptr;
    if (!player || !player->InGuaJi() || GetCurTime() - player->GetGuaJiLastTime() <= kIdleGainInterval)
        return;
    const CScene* scene = GetCurrentScene();
    if (!scene || scene->GetSceneID() != scene_id::kIdleHunt)
        return;
    // Stamped only when a gain is shown. Elsewhere the old stamp stands, so the first frame back
    // in that scene can show one at once.
    player->SetGuaJiLastTime(GetCurTime());
    AddBloodText(ExcuteScriptFunction("GetExpForGuaJi", GetLevel()) / 60, BLOOD_ADDEXP);
}

void CShape::endTaunt()
{
    if (m_states.taunt.length == 0 || IsInTauntState())
        return;
    SetFirstEnemyByShape(GetRandEnemy());
    // Clearing the length keeps a new enemy from being drawn again in the next frame.
    m_states.taunt = {};
}

void CShape::settleLife()
{
    if (GetHP() > GetMaxHP())
        SetHP(GetMaxHP());
    if (GetHP() == 0) {
        freeCells();
        DeleteAllBuffer();
    }
    // Taken after the clamp, so it never holds more than the maximum.
    m_property.m_preHP = GetHP();
}

void CShape::forgetOldHits()
{
    const uint32_t now = GetCurTime();
    if (now - m_hits.comboTime > kHitCountTimeout)
        ResetBatterCount();
    if (now - m_hits.hurtTime > kHitCountTimeout)
        CancelHurtCount();
    // A battle time of 0 means no battle yet. Without that test a clock reading of 3000 would
    // count as one, as 3000 - 0 is within 5000.
    m_hits.isInBattle = m_hits.battleTime != 0 && now - m_hits.battleTime <= kBattleTimeout;
}

void CShape::removeCorpseIfDue()
{
    if (GetHP() != 0 || m_hits.deathTime == 0 || GetType() == kTypePlayer)
        return;
    const uint32_t age = GetCurTime() - m_hits.deathTime;
    // A corpse that has played its lying action once may go after 2000. The longer time catches
    // one that never gets to that action: at age 3000 it stays, past 10000 it goes all the same.
    const bool liesStill = (IsCurAnim("c000") || IsCurAnim("c002")) && GetAnimInfo().m_nPlayCount > 0;
    if (age <= (liesStill ? kShortestCorpseTime : kLongestCorpseTime))
        return;
    // The effect is added to the scene and not to this shape, so it can outlast the corpse.
    if (CEffect* vanishing = m_look.showDeadEffect ? leaveEffect(kVanishModel) : nullptr)
        vanishing->SetEffectLife(2000);
    // AI() goes on with its later steps on this shape, so Delete must not free it on the spot.
    Delete();
}

CEffect* CShape::leaveEffect(uint32_t modelId) const
{
    CScene* scene = GetCurrentScene();
    if (!scene)
        return nullptr;
    CEffect* effect = scene->AddEffect();
    effect->SetEffectType(kEffectStands);
    effect->SetModelID(modelId);
    effect->SetPosXYZ(GetPosX(), GetPosY(), GetPosZ());
    return effect;
}

void CShape::runSkill(CMainCamera* camera, Frustum* frustum)
{
    if (!IsSkillRunning())
        return;
    if (GetHP() == 0)
        m_skill->EnableFinish(true);
    else
        m_skill->AI(camera, frustum);
}

void CShape::endKnockDown()
{
    TimedState& down = m_states.knockDown;
    if (down.start == 0 || down.age() <= down.length)
        return;
    // Cleared before the script runs, so that a new knock-down begun there is not wiped out.
    down = {};
    ScriptStandUp();
}

void CShape::decideCanAct()
{
    const bool canAct = !IsInHardStraight() && !IsInKnockDown() && GetHP() != 0;
    if (canAct && m_states.isStandUpDue) {
        m_states.isStandUpDue = false;
        ExcuteScriptFunction("base_Onstandup");
    }
    // Judged before the stand-up script ran: what the script changes counts from the next frame.
    m_canAct = canAct;
}

bool CShape::isHeldByQte() const
{
    const CScene* scene = GetType() == kTypeMonster ? GetCurrentScene() : nullptr;
    return scene && scene->CheckQTE() && scene->GetQTEShapeID() != GetID();
}

// False when nobody carries it.
bool CShape::placeOnCarrier()
{
    CShape* carrier = m_carrier.isSet() ? m_carrier.find() : nullptr;
    kmMat4 point;
    kmVec3 unused;
    if (!carrier || carrier->GetHP() == 0 || !carrier->CalculateAttachPoint(m_carrierPoint, point, unused))
        return false;
    const kmVec3 scale = m_property.m_vScale;
    kmMat4 world;
    MathMatrixScaling(&world, scale.x, scale.y, scale.z);
    // Own scale first, then the joint within the carrier's model, then the carrier's place in the
    // world. The shape's own position, direction and tilt play no part while it is carried.
    then(world, &point);
    then(world, &carrier->GetWorldMatrix());
    GetAnimInfo().m_matWorld = world;
    return true;
}

void CShape::placeModel(CMainCamera* camera)
{
    if (placeOnCarrier())
        return;
    ga::model::tagAnimInfo& anim = GetAnimInfo();
    if (camera) {
        anim.m_matBillboardY = *camera->GetBillboardY();
        anim.m_matBillboardZ = *camera->GetBillboardZ();
        anim.m_matView = *camera->GetViewMatrix();
    }

    const bool isPlayer = GetType() == kTypePlayer;
    kmVec3 scale = m_property.m_vScale * (isPlayer ? kPlayerScale : 1);
    if (GetDir() < 0 && !g_renderForPage)
        scale.x = -scale.x;
    // m_look.angleX is in degrees, so 90 becomes about 1.57. Players ignore it and take the fixed
    // lean.
    const float tilt = !isPlayer ? m_look.angleX * 0.017453292f : g_renderForPage ? 0 : kPlayerTilt;

    // `world` refers to the matrix in the animation info, which starts as a copy; m_localMatrix
    // itself stays unchanged.
    kmMat4& world = anim.m_matWorld = m_localMatrix;
    kmMat4 step;
    then(world, MathMatrixScaling(&step, scale.x, scale.y, scale.z));
    then(world, MathMatrixRotationY(&step, GetDir()));
    if (tilt != 0)
        then(world, MathMatrixRotationX(&step, tilt));
    if (m_look.angleZ != 0)
        then(world, MathMatrixRotationZ(&step, m_look.angleZ));
    // Moved last, so that scaling and turning happen about the model's own origin.
    then(world, MathMatrixTranslation(&step, GetPosX(), GetPosY(), GetPosZ()));
}

void CShape::animate(const Frustum* frustum)
{
    ga::model::Manager& models = *ga::model::Manager::GetInstance();
    const BoundingBox* box = models.GetModelMaxBoundingBox(GetModelID());
    // Without a frustum the shape counts as in view; without a bounding box it does not.
    m_isInFrustum = box && (!frustum || frustum->TestBoundingBoxIntersected(&GetWorldMatrix(), box));
    if (const ga::model::Model* model = models.GetModel(GetModelID())) {
        yieldToMapModels();
        m_actions.advance(*model, GetAnimStep());
    }
}
