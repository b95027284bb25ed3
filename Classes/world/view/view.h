// Where the game looks: the point that the camera follows, and how the world and the screen map to each
// other.
#pragma once

#include <cstdint>
#include <optional>

#include "Classes/world/scene/main_camera.h"
#include "ga/graphics/texture_ref.h"
#include "ga/graphics/use_matrices.h"
#include "ga/math/bounds.h"
#include "ga/math/km.h"

class GameView {
public:
    // Looks at the middle of a scene's first screen.
    GameView();

    void SetCurViewPos(float x, float y) { m_point = {x, y, 0}; }
    const kmVec3& GetCurViewPos() const { return m_point; }
    // Moves the view to a player, as far as the scene's ends allow.
    void CameraLockPlayerPos(float playerX, float playerY, const std::optional<SceneRange>& scene);
    // Slides the view along the scene, in units of the world a second. Shakes stop and wait meanwhile.
    void AutoMoveCamera(float fromX, float toX, float speed);
    void AutoMoveCamera(float toX, float speed) { AutoMoveCamera(m_point.x, toX, speed); }
    bool IsAutoMoving() const { return m_slide.has_value(); }
    void StopAutoMove() { m_slide.reset(); }
    void ShockCamera(float amplitude, uint32_t milliseconds);

    void EnableCameraFollowPlayer(bool follow) { m_followsPlayer = follow; }
    // Once a frame, before Update: goes after a player who walks at this speed and stands on this row.
    void Follow(float playerX, float groundY, float speed, const std::optional<SceneRange>& scene);
    // Once a frame: moves the camera on and has everything drawn through it.
    void Update(const std::optional<SceneRange>& scene);

    // Between points of the world and design units. A point of the screen lies amid the depth of what is
    // seen.
    kmVec3 Coordinate2DTo3D(float x, float y) const;
    platform::Point Coordinate3DTo2D(const kmVec3& point) const;

    CMainCamera& camera() { return m_camera; }
    // Looks at the origin, for models that screens draw.
    CMainCamera& uiCamera() { return m_uiCamera; }
    // What is seen in this frame.
    ga::math::Frustum& frustum() { return m_frustum; }
    // The picture of the light around a blinded player.
    unsigned spotlight();

private:
    void slide();
    kmMat4 worldToScreen() const;

    struct Slide {
        float from;
        float to;
        float speed;
        uint32_t start;
    };

    CMainCamera m_camera;
    CMainCamera m_uiCamera;
    ga::math::Frustum m_frustum;
    kmVec3 m_point;
    bool m_followsPlayer = true;
    std::optional<Slide> m_slide;
    kmMat4 m_projection;
    ga::graphics::TextureRef m_spotlight;
};

// How wide a piece of the scene counts as in sight, in units of the world.
float GetSceneDisplayMaxW();
// A little beyond the right edge of what is seen.
float GetCurrentViewMaxX();
// Puts the game's view on the main player at once.
void CameraLockPlayerPos();
// Once a frame: has it go after him, and everything drawn through it.
void FollowMainPlayer();

// Shows the design area in the window, with bars where that is longer.
void FitDesignToWindow();

// Has everything drawn in design units, from the lower left corner.
void Use2DMatrices();

// Draws in design units and above all else for a while, in the middle of a scene.
class Render2D {
public:
    Render2D();
    ~Render2D();

private:
    ga::graphics::UseMatrices m_matrices;
    const bool m_hadDepthTest;
};
