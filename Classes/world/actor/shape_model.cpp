// A shape's model: its points, what it holds and wears, and what lies at its feet.
#include "Classes/world/actor/monster.h"
#include "Classes/world/actor/overlay/debug_overlay.h"
#include "Classes/world/ai/auto_fight.h"
#include "Classes/world/game.h"
#include "Classes/world/model_drawing.h"
#include "Classes/world/objects/effect.h"
#include "Classes/world/objects/object_pool.h"
#include "Classes/world/view/view.h"
#include "ga/graphics/graphics.h"
#include "ga/graphics/primitives.h"
#include "ga/graphics/texture.h"
#include "ga/math/transform.h"
#include "ga/time/time.h"
#include "ga/ui/image_set.h"
#include "ga/ui/manager.h"

using ga::model::Model;
using ga::model::tagAnimInfo;

namespace {

// Builds what is seen of an actor beyond its plain body: the ring and shadow at its feet, its
// weapon, icons and effects. Display runs the base drawing first and then adds the rest from the
// actor's present place and action. Models are looked up by ID at each use, and a failed lookup
// makes the method do nothing or return an empty result. The attach points worked out here also
// serve carried shapes and strike boxes.
constexpr uint32_t kShadowModel = 2001;
constexpr uint32_t kFootRingModel = 2803;
constexpr int kGiantBuff = 8;  // a player with it casts the shadow of a boss

// A model on the ground, playing its first action.
void buildAtFeet(uint32_t modelId, int level, tagAnimInfo& anim, const kmMat4& place, uint32_t step,
                 CMainCamera* camera)
{
    Model* model = FindModel(modelId);
    if (!model || model->m_nModelID != modelId)  // no stand-in under every actor
        return;
    LoopAction(anim, model->GetAnimDesc(0), step);
    anim.m_matWorld = place;
    FaceCamera(anim, camera);
    model->ShowGroup(true, 0, level);
    // buildModel passes Get64ID() in the last place. A shadow or ring has no such ID and passes
    // the address of its animation state, which is why that state lives on between frames.
    model->Calculate(0, kPlainModel, &anim, reinterpret_cast<uintptr_t>(&anim));
}

}  // namespace

void CShape::Display(CMainCamera* camera, ga::math::Frustum* frustum)
{
    CGameObject::Display(camera, frustum);
    DrawDebugBoxes(*this);
    if (IsMainPlayer()) {
        // One static state is enough, as there is one main player. It has to outlive the call, or
        // the ring's action would start anew in each frame.
        static tagAnimInfo mainPlayerFootAnim;
        const kmMat4 place = Placed({1, 1, 1}, 0, {GetPosX(), GetGroundY(), GetGroundY() * 3});
        buildAtFeet(kFootRingModel, 0, mainPlayerFootAnim, place, GetAnimStep(), camera);
    }
    if (m_look.showShadow) {
        const CMonster* monster = AsMonster();
        // For a monster the boss flag alone decides; the buff counts just for players.
        const bool isLarge = monster ? monster->IsBoss() : GetType() == kTypePlayer && GetBuffer(kGiantBuff);
        buildShadow(camera, isLarge ? 1 : 0, strideOffset());
    }
    if (m_overlay.button.isShown) {
        // The button sits at the top of the model, so the height is added before the point is
        // turned into screen coordinates.
        const float top = GetPosY() + GetModelHeight(GetModelID());
        m_overlay.button.placeOver(GetGameView().Coordinate3DTo2D({GetPosX(), top, 0}));
    }
}

void CShape::buildModel(Model& model, uint32_t color)
{
    model.ShowGroup(true, m_look.showGroup, m_look.showGroupLevel);
    model.Calculate(0, color, &GetAnimInfo(), Get64ID());
}

void CShape::buildShadow(CMainCamera* camera, int level, const kmVec3& offset)
{
    const float scale = IsCurAnim("s000") ? 1 : 1.2f;
    const kmMat4 place =
        Placed({scale, scale, scale}, 0, kmVec3{GetPosX(), GetGroundY(), GetPosZ() + 1} + offset);
    buildAtFeet(kShadowModel, level, m_shadowAnim, place, GetAnimStep(), camera);
}

// Finds how far the action has carried the body from the model's origin, so that the shadow can
// follow it. A model without the point gives no offset.
kmVec3 CShape::strideOffset()
{
    Model* model = FindModel(GetModelID());
    if (!model || !HasAttachPoint(*model, kAttachDown))
        return {};
    const kmMat4 joint = AttachPointMatrix(*model, kAttachDown, GetAnimInfo());
    kmMat4 facing;
    kmVec3 offset{joint.m[12], joint.m[13], joint.m[14]};
    // Transformed as a direction: it turns with the actor but takes on no position, which
    // buildShadow adds by itself.
    return *ga::math::MathVec3TransformNormal(&offset, &offset,
                                              ga::math::MathMatrixRotationY(&facing, GetDir()));
}

// The two results lie in different spaces: `matrix` is the joint within the model, `position` is
// its place in the world. A carried shape therefore still multiplies by the carrier's world
// matrix, while strike boxes use the position as it is. On false neither is written.
bool CShape::CalculateAttachPoint(int point, kmMat4& matrix, kmVec3& position)
{
    Model* model = FindModel(GetModelID());
    if (!model)
        return false;
    matrix = AttachPointMatrix(*model, point, GetAnimInfo());
    const kmVec3 inModel{matrix.m[12], matrix.m[13], matrix.m[14]};
    ga::math::MathVec3Transform(&position, &inModel, &GetWorldMatrix());
    return true;
}

void CShape::RenderWeapon(tagAnimInfo& anim, ga::model::ATTACHPOINT point, int glow, int subset, int level,
                          uint32_t color, bool forPage)
{
    Model* body = GetWeaponModelID() != 0 ? FindModel(GetModelID()) : nullptr;
    // The body must have the point too, or there is nothing to fix the weapon to.
    Model* weapon = body && HasAttachPoint(*body, point) ? FindModel(GetWeaponModelID()) : nullptr;
    if (!weapon)
        return;
    const kmMat4 grip = AttachPointMatrix(*body, point, GetAnimInfo());
    // The weapon goes to the joint first and with the body into the world second, so it follows
    // both the action and the actor.
    ga::math::MathMatrixMultiply(&anim.m_matWorld, &grip, &GetWorldMatrix());
    FaceCamera(anim, &GetGameView().camera());
    LoopAction(anim, weapon->GetAnimDesc(0), ga::time::GetTimeElapse());

    // Groups shown by an earlier call would stay on the model, so all are hidden before the wanted
    // ones are shown.
    weapon->ShowGroup(false, 0, 0);
    // A glow of -1 means none.
    if (glow != -1)
        weapon->ShowGroup(true, 1, glow, 0, 0);
    weapon->ShowGroup(true, 0, subset, level, 0);
    weapon->Calculate(0, color, &anim, reinterpret_cast<uintptr_t>(&anim));
    // On a page the weapon is drawn at once; otherwise this method ends with Calculate.
    if (forPage)
        weapon->Render(&anim.m_matBillboardZ, &anim.m_matBillboardY);
}

void CShape::Render2DTexIcon(const kmVec3& foot, unsigned imageSet, unsigned icon, float width, float height,
                             float lift)
{
    ga::ui::ImageSet* images = ga::ui::Manager::GetInstance()->GetImageSet(imageSet);
    const unsigned texture = images ? images->GetImageTexture() : 0;
    if (!texture)
        return;
    RECTF part;
    images->GetIconRect(icon, &part);
    // Turns pixels of the image into shares of the texture: x 64 in a width of 256 gives 0.25.
    const auto at = [images](float x, float y) {
        return kmVec2{x / static_cast<float>(images->GetTextureWidth()),
                      y / static_cast<float>(images->GetTextureHeight())};
    };
    // Centred over the foot and raised by `lift`: a width of 2 at foot.x 10 reaches from 9 to 11.
    const RECTF quad{foot.x - width / 2, foot.x + width / 2, foot.y + lift, foot.y + lift + height};
    const kmVec3 corners[] = {{quad.left, quad.top, foot.z},
                              {quad.right, quad.top, foot.z},
                              {quad.right, quad.bottom, foot.z},
                              {quad.left, quad.bottom, foot.z}};
    // Image rows run downwards while y runs upwards, so the lower corners take the bottom of the
    // icon.
    const kmVec2 texels[] = {at(part.left, part.bottom), at(part.right, part.bottom),
                             at(part.right, part.top), at(part.left, part.top)};
    constexpr unsigned kColours[] = {kPlainModel, kPlainModel, kPlainModel, kPlainModel};
    constexpr unsigned short kIndices[] = {0, 1, 2, 0, 2, 3};
    ga::graphics::SetTexture(0, texture);
    ga::graphics::RenderTriangleIndexArray(ga::graphics::kStreamTexture, std::size(kIndices), corners, texels,
                                           kColours, kIndices, false);
}

// Gives 0 for a missing model or action, so land() then begins a stun of no length.
uint32_t CShape::GetAnimTimeLength(std::string_view action) const
{
    const Model* model = FindModel(GetModelID());
    const Model::tagAnimDesc* description = model ? model->FindAnimDesc(action) : nullptr;
    return description ? description->duration : 0;
}

bool CShape::IsHaveAnim(std::string_view action) const
{
    const Model* model = FindModel(GetModelID());
    return model && model->FindAnimDesc(action);
}

void CShape::PreLoadModel(int modelId)
{
    FindModel(modelId);
}

void CShape::PreLoadAnim(std::string_view action)
{
    if (Model* model = FindModel(GetModelID()))
        model->CreateAnimFromBIN(action);
}

CEffect* CShape::AddEffect(uint32_t modelId, int life, E_ATTACHPOINT_TYPE point)
{
    // Becomes a child of this shape, unlike the one from leaveEffect, which stays where it was put
    // in the scene.
    CEffect* effect = AddObject(ReuseOrMake<CEffect>(kTypeEffect));
    effect->SetModelID(modelId);
    effect->SetEffectLife(life);
    effect->SetFixWhichAttachPoint(point);
    return effect;
}

void CShape::DelAllEffect()
{
    for (CGameObject* effect : Children<CGameObject>(kTypeEffect))
        effect->Delete();
}

void CShape::SetVisible(bool visible)
{
    m_look.isVisible = visible;
    if (!visible) {
        // Players that are children of a hidden shape begin their automatic fight afresh.
        for (CShape* rider : Children<CShape>(kTypePlayer)) {
            if (rider->InAAI())
                rider->GetAAI().Reset();
        }
    }
    // A monster blocks its cells just while it is visible. The comparison keeps cells from being
    // blocked or freed twice in a row.
    if (CMonster* monster = AsMonster(); monster && monster->HasBlockedCells() != visible)
        monster->SetCellsBlocked(visible);
}
