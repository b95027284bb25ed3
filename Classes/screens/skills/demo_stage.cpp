/*
 * Plays a small fight in one of two scenes that GameManager owns. Each method that touches the
 * scene first enters it through InPageScene and does without it while it is null. Cast empties the
 * scene and puts in the player's copy, SetDummy adds monsters, Step moves them on and sets up the
 * camera, and Draw shows the result. Stages with the same flag share one scene, so Cast or Clear
 * on one removes the actors of the other.
 */
#include "Classes/screens/skills/demo_stage.h"

#include "Classes/kit/page_art.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "ga/math/transform.h"

namespace {

// Dummy 0 has id 1, dummy 2 has id 3. SetDummy and DirectDummies both count from here.
constexpr uint32_t kFirstDummy = 1;
constexpr uint32_t kPlenty = 100'000;
constexpr int kLevel = 100;

}  // namespace

CScene* DemoStage::scene() const
{
    const GameManager& manager = *GameManager::GetInstance();
    return (m_isForCareer ? manager.m_pPageScene2 : manager.m_pPageScene).get();
}

void DemoStage::Cast()
{
    if (!scene())
        return;
    // This removes the dummies too, so SetDummy has to come after Cast.
    Clear();
    const InPageScene inPage(scene());
    auto copy = std::make_unique<CPlayer>();
    m_playerId = copy->AutoGetObjectID();  // nobody else has it, whatever the scene
    copy->SetID(m_playerId);
    copy->SetModelID(Me().GetModelID());
    copy->GetPlayerProperty()->m_nOcc = Me().GetOcupation();
    // The scene owns the copy from here on; the stage keeps only its id and looks it up anew each
    // time.
    scene()->AddObject(std::move(copy));
}

void DemoStage::Clear()
{
    const InPageScene inPage(scene());
    if (scene())
        scene()->DeleteAllChildObject();
}

void DemoStage::SetDummy(int index, unsigned monster)
{
    if (!scene())
        return;
    const InPageScene inPage(scene());
    const uint32_t id = kFirstDummy + static_cast<uint32_t>(index);
    // Whoever held this id goes first, so a dummy can be replaced by setting the same index again.
    scene()->DeleteChildObject(kTypeMonster, id);
    auto dummy = std::make_unique<CMonster>();
    dummy->CreateByID(monster, true);
    dummy->SetID(id);
    scene()->AddObject(std::move(dummy));
}

void DemoStage::Step(const StageCamera& look)
{
    if (!scene())
        return;
    const InPageScene inPage(scene());
    // Camera and frustum stay in members because Draw uses them as they are. Step must have run
    // with the same look before it.
    m_camera.SetPosition(&look.eye);
    m_camera.SetLookAt(&look.target);
    kmMat4 projection;
    ga::math::MathMatrixOrthoLH(&projection, look.width, look.width, look.zNear, 256);
    m_frustum.CalculateFrustumLH(m_camera.GetViewMatrix(), &projection, &look.eye, 0.1f, 100, 1.5707964f);
    scene()->AI(&m_camera, &m_frustum);
}

void DemoStage::Draw(const RECTF& rect, const StageCamera& look)
{
    DrawFill(rect, 0x66000000);
    const InPageScene inPage(scene());
    if (scene())
        ModelStage(rect, look).Draw(*scene(), m_camera, m_frustum);
}

void DemoStage::Direct(const std::function<void(CPlayer&)>& act) const
{
    const InPageScene inPage(scene());
    if (CPlayer* player = scene() ? scene()->GetPlayerByID(m_playerId) : nullptr)
        act(*player);
}

void DemoStage::DirectDummies(const std::function<void(CMonster&, int)>& act) const
{
    const InPageScene inPage(scene());
    // The walk ends at the first id that isn't found, so indices must have no gap: with dummies 0
    // and 2, only 0 is reached.
    for (int index = 0; scene(); ++index) {
        CMonster* dummy = scene()->GetMonsterByID(kFirstDummy + static_cast<uint32_t>(index));
        if (!dummy)
            break;
        act(*dummy, index);
    }
}

void DemoStage::Free(CShape& actor)
{
    actor.StopSkill();
    actor.CancelHardStraight();
    actor.CancelCannotHardStraight();
    if (actor.IsInKnockDown())
        actor.BeginKnockDownTime(0);  // he would flash as he gets up
    actor.BeginCannotUseSkill(0);
    actor.SetFloating(false);
    actor.DelAllEffect();
}

void DemoStage::Fill(CShape& actor)
{
    // Each maximum is raised before its value, so a value that is held to its maximum isn't cut.
    actor.SetMaxHP(kPlenty);
    actor.SetHP(kPlenty);
    actor.SetMaxMP(kPlenty);
    actor.SetMP(kPlenty);
    actor.SetMaxNq(kPlenty);
    actor.SetNq(kPlenty);
    actor.SetLevel(kLevel);
}

void DemoStage::KillSummoned() const
{
    const InPageScene inPage(scene());
    if (scene() && scene()->IsThereSummonMonster())
        scene()->KillZhaoHuanMonster(true);
}
