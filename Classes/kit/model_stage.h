// Draws models into a rectangle of a page while it lives, and restores all it has changed. It may lie in a
// list.
//
//     {
//         ModelStage stage(RectOf(WINDOW), {.width = 3});
//         stage.Draw(*m_effect);
//     }
//     DrawRole(*player, RectOf(WINDOW), m_pose, -45);
#pragma once

#include "Classes/kit/clip.h"
#include "Classes/world/world_types.h"
#include "ga/graphics/use_matrices.h"
#include "ga/math/camera.h"
#include "ga/model/model.h"

// Without perspective, unless it has an angle of view.
struct StageCamera {
    float width = 2;  // units of the world that fill the rectangle
    float zNear = 1;
    kmVec3 eye = {0, 1, 4};
    kmVec3 target = {0, 1, 0};
    int world = 221;  // particles show only in the render world that they were born in
    float fovY = 0;   // degrees, in place of the width; for a rectangle that is not clipped
};

// While one lives, this is the current scene.
class InPageScene {
public:
    explicit InPageScene(CScene* scene) { g_renderForPage = scene; }
    ~InPageScene() { g_renderForPage = m_before; }
    InPageScene(const InPageScene&) = delete;

private:
    CScene* const m_before = g_renderForPage;
};

class ModelStage {
public:
    explicit ModelStage(const RECTF& rect, const StageCamera& camera = {});
    ~ModelStage();

    // An effect, with all that hangs on it.
    void Draw(CGameObject& object, bool black = false);
    // A model of its own, playing an action again and again. The pose's world matrix places it. All its
    // groups show this subset and level, or the first one alone does.
    enum class Groups { All, First };
    void Draw(unsigned modelId, ga::model::tagAnimInfo& pose, const char* action, unsigned subset = 0,
              unsigned level = 0, Groups groups = Groups::All, bool black = false);
    // The scene of an InPageScene, as its own camera sees it.
    void Draw(CScene& scene, CMainCamera& camera, ga::math::Frustum& frustum);

private:
    const Clip m_clip;
    ga::math::Camera m_camera;
    const ga::graphics::UseMatrices m_matrices;
    const bool m_hadDepthTest;
};

// Where a player's animations have got to in one window.
struct RolePose {
    ga::model::tagAnimInfo body;
    ga::model::tagAnimInfo weapon;
    ga::model::tagAnimInfo wing;
};

// A player with his weapon and wing, turned by so many degrees.
void DrawRole(CPlayer& player, const RECTF& rect, RolePose& pose, float yaw, const char* action = "s000",
              float scale = 1, const StageCamera& camera = {});
