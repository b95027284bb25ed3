/*
 * Keeps a camera that circles the point m_viewPos at an angle and distance held in m_look. Input
 * and EaseZoom change m_look, and Update turns it into eye and target, with a shake on top while
 * one runs. Touch and the notched wheel act just while the camera is free.
 */
#include "Classes/world/scene/main_camera.h"

#include "Classes/world/world_types.h"
#include "ga/graphics/graphics.h"
#include "ga/math/util.h"
#include "ga/time/time.h"

namespace {

constexpr float kMinDistance = 1;
constexpr float kMaxDistance = 400;
// At 90 the eye would stand straight above or below the point, where a look-at with a vertical up
// vector has no sideways direction.
constexpr float kSteepest = 89.9f;  // degrees
constexpr int kWheelNotch = 120;
constexpr float kZoomOfNotch = 0.2f;
constexpr float kZoomSpeed = 0.2f;   // a second
constexpr float kZoomNear = 0.001f;  // closer than this it is there
constexpr float kShakeMargin = 3;    // to the scene's ends, times the aspect
constexpr float kHighestShake = 1;

}  // namespace

float GetSceneAspect()
{
    return static_cast<float>(ga::graphics::GetDesignWidth()) /
           static_cast<float>(ga::graphics::GetDesignHeight());
}

CMainCamera::CMainCamera(float fovY, float aspect, float zNear, float zFar)
{
    SetFOVY(fovY);
    SetNear(zNear);
    SetFar(zFar);
    SetAspect(aspect);
}

// Gives the offset from the point looked at, not a place in the scene. With pitch and yaw 0 and
// distance 10 it is (0, 0, 10); more pitch lifts the eye and shortens the part along the ground.
kmVec3 CMainCamera::GetCameraPos() const
{
    const float pitch = kmDegreesToRadians(m_look.pitch);
    const float yaw = kmDegreesToRadians(m_look.yaw);
    const float ahead = m_look.distance * std::cos(pitch);
    return {ahead * std::sin(yaw), m_look.distance * std::sin(pitch), ahead * std::cos(yaw)};
}

void CMainCamera::Update(const std::optional<SceneRange>& scene)
{
    // A copy, so that the shifts of a shake don't add up in m_viewPos.
    kmVec3 point = m_viewPos;
    if (m_shaking)
        shake(point, scene);
    const kmVec3 eye = point + GetCameraPos();
    SetLookAt(&point);
    SetPosition(&eye);
}

void CMainCamera::shake(kmVec3& point, const std::optional<SceneRange>& scene)
{
    point.x += ga::math::MathRandFloat(-m_shakeAmplitude, m_shakeAmplitude);
    point.y += ga::math::MathRandFloat(-m_shakeAmplitude, m_shakeAmplitude);
    if (!scene)
        return;
    const float margin = kShakeMargin * GetSceneAspect();
    // Not std::clamp, which is undefined if the lower bound exceeds the upper, as in a scene
    // narrower than two margins; here the right bound then wins. With an aspect of 1.5 the margin
    // is 4.5, and a scene from 0 to 100 allows 4.5 to 95.5.
    point.x = std::min(std::max(point.x, scene->minX + margin), scene->maxX - margin);
    point.y = std::clamp(point.y, -kHighestShake, kHighestShake);
    // Checked after the shift, so the frame in which the time runs out still shakes.
    m_shaking = ga::time::GetCurTime() - m_shakeStart <= m_shakeTime;
}

void CMainCamera::ShockCamera(float amplitude, uint32_t milliseconds)
{
    if (g_renderForPage)
        return;
    // A new shock replaces a running one, with its own start, length and strength.
    m_shaking = true;
    m_shakeStart = ga::time::GetCurTime();
    m_shakeTime = milliseconds;
    m_shakeAmplitude = amplitude;
}

void CMainCamera::EaseZoom(float seconds)
{
    const float rest = m_targetZoom - m_look.zoom;
    const float step = std::min(kZoomSpeed * seconds, std::abs(rest));
    // The step never exceeds the rest, so the zoom can't overshoot. From 1 towards 1.5, half a
    // second gives 0.2 * 0.5 = 0.1 and a zoom of 1.1.
    m_look.zoom = std::abs(rest) < kZoomNear ? m_targetZoom : m_look.zoom + std::copysign(step, rest);
}

void CMainCamera::FreeCamera(bool free)
{
    m_free = free;
    if (free)
        return;
    m_look = {};
    // The target follows, or EaseZoom would move away from the restored zoom.
    m_targetZoom = m_look.zoom;
}

void CMainCamera::TouchMoved(const platform::Touch& touch)
{
    if (!m_free)
        return;
    m_look.pitch -= touch.current.y - touch.previous.y;
    m_look.pitch = std::clamp(m_look.pitch, -kSteepest, kSteepest);
    // Yaw needs no bounds, since sine and cosine repeat; one unit of touch turns by one degree.
    m_look.yaw += touch.current.x - touch.previous.x;
}

void CMainCamera::OnMouseWheel(int delta)
{
    if (!m_free)
        return;
    m_look.zoom += delta >= kWheelNotch ? -kZoomOfNotch : kZoomOfNotch;
    // Keeps EaseZoom from pulling the zoom back to the old target.
    m_targetZoom = m_look.zoom;
}

void CMainCamera::OnMouseWheelF(float delta)
{
    // Changes the distance and not the zoom, also while the camera isn't free; a positive delta
    // brings it nearer.
    m_look.distance = std::clamp(m_look.distance - delta, kMinDistance, kMaxDistance);
}
