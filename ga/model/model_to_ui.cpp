/*
 * Draws a manager's model into a rectangle of the UI, using an orthographic camera that spans the
 * whole reference area. Render remembers the rectangle, looks the model up, lets Animate advance
 * the shared info_, and then builds the view, billboard and world matrices in that same info_. The
 * world matrix shrinks the model from the reference area to the rectangle and moves it to the
 * rectangle's centre. A DrawIntoUI object holds the global state while the model calculates and
 * renders, and puts it back afterwards. SetModelInfo has to come before the first Render, because
 * the projection sizes start at 0.
 */
#include "ga/model/model_to_ui.h"

#include "ga/graphics/graphics.h"
#include "ga/graphics/render_world.h"
#include "ga/graphics/use_matrices.h"
#include "ga/math/transform.h"
#include "ga/model/manager.h"
#include "ga/time/time.h"
#include "platform/gl/state.h"

namespace ga::model {

namespace {

// The state that all models share, as it is while one is drawn into the UI.
class DrawIntoUI {
public:
    explicit DrawIntoUI(uint32_t world) : worldBefore_(graphics::GetRenderWorld())
    {
        graphics::SetRenderWorld(world);
        g_bRenderingModelToUI = true;
    }
    // The flag and the particle scales go back to fixed values, not to what they were before, so
    // two of these must not be nested. The body runs before keepState_ is destroyed.
    ~DrawIntoUI()
    {
        graphics::SetRenderWorld(worldBefore_);
        g_bRenderingModelToUI = false;
        g_curParticleScaleX = g_curParticleScaleY = 1;
        // Hands back what was taken from the frame pool since construction, so nothing drawn here
        // may keep pointers into the pool.
        g_framePool.GiveBackTo(usedBefore_);
    }
    DrawIntoUI(const DrawIntoUI&) = delete;
    DrawIntoUI& operator=(const DrawIntoUI&) = delete;

private:
    uint32_t worldBefore_;
    FramePool::tagUsed usedBefore_ = g_framePool.GetUsed();
    platform::gl::KeepState keepState_;
};

// The point before the camera that shows in the middle of the rectangle.
kmVec3 UnprojectCentre(const RECTF& rect, float screenWidth, float screenHeight, const kmMat4& projection,
                       const kmMat4& view)
{
    // Depth 0 is the near plane. The caller uses only y and z of the result, which don't depend on
    // depth under an orthographic projection.
    kmVec3 centre(rect.left + rect.Width() / 2, rect.top + rect.Height() / 2, 0);
    kmMat4 toScreen, toSpace;
    // Maps the projection's -1 to 1 onto the screen: at a width of 1280, -1 gives -640 + 640 = 0
    // and 1 gives 1280. View, projection and this matrix are then joined and inverted, to get from
    // the screen back into space.
    math::MathMatrixScaling(&toScreen, screenWidth / 2, screenHeight / 2, 1);
    toScreen.m[12] = screenWidth / 2;
    toScreen.m[13] = screenHeight / 2;
    math::MathMatrixMultiply(&toSpace, &projection, &toScreen);
    math::MathMatrixMultiply(&toSpace, &view, &toSpace);
    math::MathMatrixInverse(&toSpace, &toSpace);
    math::MathVec3TransformCoord(&centre, &centre, &toSpace);
    return centre;
}

}  // namespace

void RenderModelToUI::SetModelInfo(unsigned id, float width, float height)
{
    modelId_ = id;
    projectionWidth_ = width;
    projectionHeight_ = height;
}

void RenderModelToUI::ResetAnimInfo()
{
    info_.m_nAnimTime = info_.m_nPlayCount = info_.m_bBlending = 0;
}

void RenderModelToUI::ShowGroup(bool shown, unsigned subset, unsigned level)
{
    // Nothing is remembered here: when the manager has no model for the id, the call has no effect
    // later either.
    if (Model* model = Manager::GetInstance()->GetModel(modelId_))
        model->ShowGroup(shown, subset, level);
}

void RenderModelToUI::ShowGroup(bool shown, unsigned group, unsigned subset, unsigned level)
{
    if (Model* model = Manager::GetInstance()->GetModel(modelId_))
        model->ShowGroup(shown, group, subset, level, 0);
}

void RenderModelToUI::Animate(const Model& model)
{
    // Looked up at each Render, so a new id from SetModelInfo needs no further call. A model
    // without animations leaves the earlier index and duration in place.
    if (const Model::tagAnimDesc* first = model.GetAnimDesc(0)) {
        info_.m_nAnimIndex = first->animIndex;
        info_.m_nAnimDuration = first->duration;
    }
    if (animates_)
        AdvanceAnimation(info_, time::GetTimeElapse(), AnimRestart::AtEnd);
}

void RenderModelToUI::Render(const RECTF* rect, const RECTF* reference)
{
    // Stored before the model is looked up, so the rectangle is kept even when there is nothing to
    // draw yet.
    if (rect)
        rect_ = *rect;
    Model* model = Manager::GetInstance()->GetModel(modelId_);
    // The animation time doesn't advance while the model is missing.
    if (!model)
        return;
    Animate(*model);

    // The camera looks along the x axis: z is to the right.
    const kmVec3 eye(lookDistance_, 0, 0), target(0, 0, 0), up(0, 1, 0);
    kmMat4 projection;
    math::MathMatrixOrthoLH(&projection, projectionWidth_, projectionHeight_, 1, 256);
    math::MathMatrixLookAtLH(&info_.m_matView, &eye, &target, &up);
    math::MathMatrixYBillBoardLH(&info_.m_matBillboardY, &eye, &target, &up);
    math::MathMatrixZBillBoardLH(&info_.m_matBillboardZ, &eye, &target, &up);

    const float width = reference ? reference->Width() : static_cast<float>(graphics::GetDesignWidth());
    const float height = reference ? reference->Height() : static_cast<float>(graphics::GetDesignHeight());
    // The projection covers the reference area, so this ratio makes the model's units fill the
    // rectangle. With a projection width of 10, a reference of 1280 and a rectangle of 320, the
    // stretch is 0.25: 10 units of the model take up 2.5 of the camera's 10, which are 320 of
    // 1280.
    const float stretchX = width > 0 ? rect_.Width() / width * scaleX : 0;
    const float stretchY = height > 0 ? rect_.Height() / height * scaleY : 0;
    const kmVec3 centre = UnprojectCentre(rect_, width, height, projection, info_.m_matView);
    kmMat4& world = info_.m_matWorld;
    kmMat4 scaling;
    math::MathMatrixRotationY(&world, kmDegreesToRadians(rotationY));
    // The horizontal stretch goes to z, which points right on the screen; x is depth and keeps its
    // size. Scaling comes after the rotation, so the stretch follows the screen's axes however the
    // model is turned.
    math::MathMatrixScaling(&scaling, 1, stretchY, stretchX);
    math::MathSimpleMatrixMultiply(&world, &world, &scaling);
    world.m[13] = centre.y - stretchY * centerY;
    world.m[14] = centre.z + stretchX * centerX;

    // Declared before the matrices, so it is destroyed after them. Both must live until Render is
    // done.
    const DrawIntoUI state(world_);
    const graphics::UseMatrices matrices(projection, info_.m_matView);
    g_curParticleScaleX = stretchX;
    g_curParticleScaleY = stretchY;
    // The object's address serves as an id that differs even between copies sharing a render
    // world.
    model->Calculate(0, color, &info_, reinterpret_cast<uintptr_t>(this));
    model->Render(&info_.m_matBillboardZ, &info_.m_matBillboardY);
}

}  // namespace ga::model
