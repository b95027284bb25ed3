/*
 * Sets up a clip, a camera, matrices and a depth test for a rectangle, so that models can be drawn
 * into it between pages' flat pictures. The constructor does the setting up, the Draw overloads
 * rely on it, and the end of the object's life undoes it. A stage must therefore be a named local
 * that outlives its drawing. DrawRole wraps this up for a single player.
 */
#include "Classes/kit/model_stage.h"

#include "Classes/kit/rects.h"
#include "Classes/world/model_drawing.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/main_camera.h"
#include "Classes/world/scene/scene.h"
#include "ga/graphics/graphics.h"
#include "ga/graphics/render_world.h"
#include "ga/math/transform.h"
#include "ga/model/manager.h"
#include "ga/time/time.h"
#include "platform/gl/state.h"

namespace {

constexpr float kFar = 256;

// Of the part of the rectangle that is seen.
kmMat4 projectionOf(const RECTF& rect, const StageCamera& camera)
{
    kmMat4 projection;
    if (camera.fovY > 0)
        return *kmMat4PerspectiveProjectionLH(&projection, camera.fovY, rect.Width() / rect.Height(),
                                              camera.zNear, kFar);
    // With nothing in sight a small stand-by rectangle is used, since the sizes are divided by
    // below.
    const RECTF seen = IsEmpty(Clip::Seen(rect)) ? RectAt(0, 0, 1, 1) : Clip::Seen(rect);
    // Measured from the middle of the whole rectangle, so that a model scrolled partly out of
    // sight keeps its place and size instead of being squeezed into what is left.
    const RECTF part = Moved(seen, -Centre(rect).x, -Centre(rect).y);
    const float scale = camera.width / std::max(rect.Width(), 1.0f);
    // MathMatrixOrthoOffCenterLH would turn the depth about.
    ga::math::MathMatrixOrthoLH(&projection, part.Width() * scale, part.Height() * scale, camera.zNear, kFar);
    // Shifts the picture back by what was cut off. If a rectangle 200 wide loses 50 on the left,
    // the part runs from -50 to 100 and this is -50 / 150, a third of the half width to the left.
    projection.m[12] = -(part.left + part.right) / part.Width();
    projection.m[13] = -(part.top + part.bottom) / part.Height();
    return projection;
}

ga::math::Camera cameraOf(const StageCamera& stage)
{
    ga::math::Camera camera;
    camera.SetPosition(&stage.eye);
    camera.SetLookAt(&stage.target);
    return camera;
}

}  // namespace

// Members are built in the order of their declaration: m_camera has to come before m_matrices,
// which takes its view matrix, and the depth test is noted before the body turns it on.
ModelStage::ModelStage(const RECTF& rect, const StageCamera& camera)
    : m_clip(rect, {}, camera.world),
      m_camera(cameraOf(camera)),
      m_matrices(projectionOf(rect, camera), *m_camera.GetViewMatrix()),
      m_hadDepthTest(platform::gl::isDepthTestOn())
{
    // Depths left by earlier drawing could otherwise hide the model.
    ga::graphics::ClearDepth(1);
    platform::gl::setDepthTest(true);
}

ModelStage::~ModelStage()
{
    platform::gl::setDepthTest(m_hadDepthTest);
}

void ModelStage::Draw(CGameObject& object, bool black)
{
    object.DisplayforWindows(m_camera.GetViewMatrix(), m_camera.GetBillboardZ(), m_camera.GetBillboardY(),
                             black);
}

void ModelStage::Draw(unsigned modelId, ga::model::tagAnimInfo& pose, const char* action, unsigned subset,
                      unsigned level, Groups groups, bool black)
{
    ga::model::Model* model = FindModel(modelId);
    if (!model)
        return;
    FaceCamera(pose, &m_camera);
    // Each call passes on the frame's elapsed time, so a model shown twice in a frame needs two
    // poses.
    LoopAction(pose, model->FindAnimDesc(action), ga::time::GetTimeElapse());
    // For Groups::First this hides every group, and the next call brings back group 0 alone.
    model->ShowGroup(groups == Groups::All, subset, level);
    if (groups == Groups::First)
        model->ShowGroup(true, 0, subset, level, 0);
    model->Calculate(0, black ? kBlackModel : kPlainModel, &pose, reinterpret_cast<uintptr_t>(&pose));
    model->Render(m_camera.GetBillboardZ(), m_camera.GetBillboardY());
}

// m_camera plays no part here; the view comes from the camera that is passed in.
void ModelStage::Draw(CScene& scene, CMainCamera& camera, ga::math::Frustum& frustum)
{
    ga::model::Manager& models = *ga::model::Manager::GetInstance();
    models.Update(camera.GetBillboardZ(), camera.GetBillboardY(),
                  static_cast<int>(ga::graphics::GetRenderWorld()));
    scene.Display(&camera, &frustum);
    models.RenderPass0();
    models.RenderPass1();
}

void DrawRole(CPlayer& player, const RECTF& rect, RolePose& pose, float yaw, const char* action, float scale,
              const StageCamera& camera)
{
    const ModelStage stage(rect, camera);
    // The factor is pi / 180: a yaw of -45 degrees becomes about -0.785 radians.
    player.DisplayForRoleWindow(pose.body, 0, 0, 0, scale, yaw * 0.017453292f, action, 1, &pose.weapon,
                                &pose.wing);
}
