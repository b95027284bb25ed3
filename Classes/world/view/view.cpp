/*
 * Decides which point of the scene is looked at, and turns it into matrices for drawing and for
 * converting between screen and world. Follow, CameraLockPlayerPos or a slide begun by
 * AutoMoveCamera sets m_point; Update then hands it to the camera, builds the projection from the
 * zoom, and loads both matrices. Conversions and the frustum rest on that projection, so they are
 * as recent as the last Update. Render2D and Use2DMatrices switch to design units for flat
 * drawing.
 */
#include "Classes/world/view/view.h"

#include <numbers>

#include "Classes/world/game.h"
#include "Classes/world/world_types.h"
#include "ga/graphics/graphics.h"
#include "ga/math/transform.h"
#include "ga/time/time.h"
#include "platform/gl/matrix_stack.h"
#include "platform/gl/state.h"
#include "platform/gl/view.h"

namespace gl = platform::gl;

namespace {

// The camera's lens, which effects use; the scene itself is drawn without perspective.
constexpr float kFieldOfView = 54.43f;
constexpr float kNearest = 1;
constexpr float kFarthest = 300;

// What is seen of a scene at the normal zoom, in units of the world.
constexpr float kSeenHeight = 7;
constexpr float kSeenNear = 2;
constexpr float kSeenFar = 256;
// The first screen's middle, times the aspect.
constexpr float kFirstPoint = 2.5f;

constexpr float kHeightAboveGround = 0.5f;
constexpr float kSnapWay = 0.5f;
constexpr float kShortestWay = 0.0001f;

kmMat4 designUnits()
{
    const auto width = static_cast<float>(ga::graphics::GetDesignWidth());
    const auto height = static_cast<float>(ga::graphics::GetDesignHeight());
    return kmMat4(gl::orthographic(0, width, 0, height, -1024, 1024).data());
}

kmMat4 identity()
{
    kmMat4 matrix;
    return *kmMat4Identity(&matrix);
}

float windowAspect()
{
    return static_cast<float>(ga::graphics::GetWindowWidth()) /
           static_cast<float>(ga::graphics::GetWindowHeight());
}

// So that nothing beyond the scene's ends is seen; in a narrow scene the right end wins.
float keepInside(float x, const SceneRange& scene)
{
    // Half the width seen at the normal zoom; the current zoom isn't counted. At an aspect of 2
    // the margin is 7, so a scene from 0 to 100 keeps x between 7 and 93. One from 0 to 10 gives
    // 3.
    const float margin = kSeenHeight / 2 * GetSceneAspect();
    return std::min(std::max(x, scene.minX + margin), scene.maxX - margin);
}

float heightFor(float playerY)
{
    // Keeps the height between -0.5 and 0.5: a player at 0 or above gives 0.5, one at -0.6 gives
    // -0.1, and from -1 downwards it stays at -0.5.
    return playerY < -1 ? -kHeightAboveGround : std::min(playerY, 0.0f) + kHeightAboveGround;
}

}  // namespace

GameView::GameView()
    : m_camera(kFieldOfView, windowAspect(), kNearest, kFarthest),
      m_uiCamera(kFieldOfView, windowAspect(), kNearest, kFarthest),
      m_point(windowAspect() * kFirstPoint, 0, 0),
      m_projection(identity())
{
    m_camera.SetPosition(0, 1, 4);
    m_camera.SetLookAt(0, 1, 0);
    m_uiCamera.SetPosition(0, 0, 4);
    m_uiCamera.SetLookAt(0, 0, 0);
}

// Jumps to the player at once, without the gradual approach of Follow.
void GameView::CameraLockPlayerPos(float playerX, float playerY, const std::optional<SceneRange>& scene)
{
    m_point.x = playerX;
    if (!scene)
        return;
    m_point.x = keepInside(playerX, *scene);
    m_point.y = heightFor(playerY);
}

void GameView::Follow(float playerX, float groundY, float speed, const std::optional<SceneRange>& scene)
{
    if (m_followsPlayer && !m_slide) {
        const float way = playerX - m_point.x;
        const float step = speed * static_cast<float>(ga::time::GetTimeElapse()) / 1000;
        // Farther than half a unit away, the view approaches by one step: at speed 4 and 16 ms
        // that is 0.064. Within that distance it sits right on the player.
        m_point.x = std::abs(way) > kSnapWay ? m_point.x + (way < 0 ? -step : step) : playerX;
        if (scene)
            m_point.x = keepInside(m_point.x, *scene);
    }
    // The height follows even while a slide or a switched-off follow holds x.
    if (scene)
        m_point.y = heightFor(groundY);
}

// Until the slide ends it alone moves x: Follow leaves x be and ShockCamera does nothing.
void GameView::AutoMoveCamera(float fromX, float toX, float speed)
{
    m_camera.StopShock();
    m_slide = {fromX, toX, speed, ga::time::GetCurTime()};
}

void GameView::ShockCamera(float amplitude, uint32_t milliseconds)
{
    if (!m_slide)
        m_camera.ShockCamera(amplitude, milliseconds);
}

void GameView::slide()
{
    const float way = m_slide->to - m_slide->from;
    // Measured from the start rather than added up per frame, so uneven frames don't change the
    // pace. From 10 to 4 at speed 3, x is 7 after one second and arrives after two.
    const float gone = m_slide->speed * static_cast<float>(ga::time::GetCurTime() - m_slide->start) / 1000;
    // A speed of 0 or less would never get there, so the view goes straight to the end.
    const bool arrives = m_slide->speed <= 0 || std::abs(way) < kShortestWay || gone >= std::abs(way);
    m_point.x = arrives ? m_slide->to : m_slide->from + std::copysign(gone, way);
    if (arrives)
        m_slide.reset();
}

// The order matters: the slide moves the point before the camera takes it, and the zoom is eased
// before the projection uses it. At a zoom of 2, 14 units of height are seen.
void GameView::Update(const std::optional<SceneRange>& scene)
{
    if (m_slide)
        slide();
    m_camera.SetCurViewPos(m_point);
    m_camera.Update(scene);
    m_camera.EaseZoom(static_cast<float>(ga::time::GetTimeElapse()) / 1000);

    const float height = kSeenHeight * m_camera.GetZoom();
    ga::math::MathMatrixOrthoLH(&m_projection, GetSceneAspect() * height, height, kSeenNear, kSeenFar);
    ga::graphics::LoadMatrices(m_projection, *m_camera.GetViewMatrix());
    m_frustum.CalculateFrustumLH(m_camera.GetViewMatrix(), &m_projection, &m_camera.position, m_camera.zNear,
                                 m_camera.zFar, std::numbers::pi_v<float> / 2);
}

unsigned GameView::spotlight()
{
    if (!m_spotlight)
        m_spotlight.Load("EngineConfig/zhedang.png");
    return m_spotlight.Get();
}

kmMat4 GameView::worldToScreen() const
{
    const auto halfWidth = static_cast<float>(ga::graphics::GetDesignWidth()) / 2;
    const auto halfHeight = static_cast<float>(ga::graphics::GetDesignHeight()) / 2;
    // Maps -1 to 1 onto the design size, with y growing upwards: at a width of 960, -1 becomes 0
    // and 0 becomes 480. The product applies from right to left: view, projection, screen.
    const kmMat4 screen{halfWidth, 0, 0, halfWidth, 0, halfHeight, 0, halfHeight, 0, 0, 1, 0, 0, 0, 0, 1};
    return screen * m_projection * *m_camera.GetViewMatrix();
}

// The screen point is taken at depth 0 and sent back through the inverse of what Coordinate3DTo2D
// uses.
kmVec3 GameView::Coordinate2DTo3D(float x, float y) const
{
    const kmMat4 toScreen = worldToScreen();
    kmMat4 toWorld = identity();
    ga::math::MathMatrixInverse(&toWorld, &toScreen);
    const kmVec3 point{x, y, 0};
    kmVec3 result;
    return *ga::math::MathVec3TransformCoord(&result, &point, &toWorld);
}

platform::Point GameView::Coordinate3DTo2D(const kmVec3& point) const
{
    const kmMat4 toScreen = worldToScreen();
    kmVec3 result;
    ga::math::MathVec3TransformCoord(&result, &point, &toScreen);
    return {result.x, result.y};
}

// Two units past half the display width: at an aspect of 2 that is 16 / 2 + 2 = 10 to the right of
// the view's point.
float GetCurrentViewMaxX()
{
    return GetGameView().camera().GetCurViewPos().x + GetSceneDisplayMaxW() / 2 + 2;
}

// Based on a height of 8, a little more than the 7 seen at the normal zoom.
float GetSceneDisplayMaxW()
{
    return GetSceneAspect() * 8;
}

void FitDesignToWindow()
{
    gl::view().setDesignResolution({static_cast<float>(ga::graphics::GetDesignWidth()),
                                    static_cast<float>(ga::graphics::GetDesignHeight())});
}

void Use2DMatrices()
{
    ga::graphics::LoadMatrices(designUnits(), identity());
}

// The depth test's state is saved before the body turns it off, so the destructor can put it back
// and such objects can be nested.
Render2D::Render2D() : m_matrices(designUnits(), identity()), m_hadDepthTest(gl::isDepthTestOn())
{
    gl::setDepthTest(false);
}

Render2D::~Render2D()
{
    gl::setDepthTest(m_hadDepthTest);
}
