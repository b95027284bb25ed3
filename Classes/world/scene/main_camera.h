// The camera through which scenes are seen: it looks at a point that others move along, and adds a shake, a
// zoom, and for debugging a free look around.
#pragma once

#include <cstdint>
#include <optional>

#include "ga/math/camera.h"
#include "platform/types.h"

// How far a scene reaches to both sides.
struct SceneRange {
    float minX;
    float maxX;
};

// Width by height of the area in which scenes are shown.
float GetSceneAspect();

class CMainCamera : public ga::math::Camera {
public:
    // The field of view is vertical, in degrees.
    CMainCamera(float fovY, float aspect, float zNear, float zFar);

    // What it looks at.
    const kmVec3& GetCurViewPos() const { return m_viewPos; }
    void SetCurViewPos(kmVec3 point) { m_viewPos = point; }
    // The way from there to the eye.
    kmVec3 GetCameraPos() const;
    // Looks at the point. A shake keeps it inside the scene, and runs on while there is none.
    void Update(const std::optional<SceneRange>& scene);

    // Moves the point about at random, by at most the amplitude on each axis. Replaces a shake that runs.
    void ShockCamera(float amplitude, uint32_t milliseconds);
    void StopShock() { m_shaking = false; }

    // Height and width of what is seen grow with it; 1 is normal.
    float GetZoom() const { return m_look.zoom; }
    void SetTargetZoom(float zoom) { m_targetZoom = zoom; }
    // Moves the zoom on towards its target.
    void EaseZoom(float seconds);

    // While the look is free, drags turn it and the wheel zooms. The usual look comes back with its end.
    void FreeCamera(bool free);
    bool IsFree() const { return m_free; }
    void TouchMoved(const platform::Touch& touch);
    void OnMouseWheel(int delta);
    // Brings the eye nearer.
    void OnMouseWheelF(float delta);

private:
    void shake(kmVec3& point, const std::optional<SceneRange>& scene);

    struct Look {
        float pitch = 180;  // degrees; the eye lies behind the point
        float yaw = 0;
        float distance = 40;
        float zoom = 1;
    };

    kmVec3 m_viewPos{};
    Look m_look;
    float m_targetZoom = 1;
    bool m_free = false;
    bool m_shaking = false;
    uint32_t m_shakeStart = 0;
    uint32_t m_shakeTime = 0;
    float m_shakeAmplitude = 0;
};
