/*
 * Drives the game's view with a clock that the tests move by hand, and checks where the camera
 * looks, what it shows and how it maps points to the screen. The fixture fixes the window at 960
 * by 640, so that distances in the world have known sizes in pixels. Movement, shaking and zooming
 * go forward in updates, which is why tests pass some time before they read the camera.
 */
#include "Classes/world/view/view.h"

#include <gtest/gtest.h>

#include "ga/graphics/graphics.h"
#include "platform/gl/view.h"
#include "tests/support/hand_clock.h"

namespace {

// A window of 3 by 2, in which the camera shows 10.5 by 7 units of the world.
struct ViewTest : testing::Test {
    ViewTest()
    {
        platform::gl::view().setFrameSize({960, 640});
        ga::graphics::LoadDesignResolutionSet("");
        view = std::make_unique<GameView>();
    }

    // The clock goes first, so that the update sees the time as passed. Without a scene the view
    // has no edges to keep to.
    void pass(int milliseconds, const std::optional<SceneRange>& scene = {})
    {
        clock.pass(milliseconds);
        view->Update(scene);
    }
    const kmVec3& lookAt() { return view->camera().lookAt; }

    // Declared before the view, so it is there when the view is made and outlives it.
    HandClock clock;
    std::unique_ptr<GameView> view;
};

TEST_F(ViewTest, KeepsAPlayerInSightWithoutLeavingTheScene)
{
    // Half the width shown is 5.25, so in the wide scene x stays between 5.25 and 24.75. The
    // narrow one is smaller than the window and its right edge wins: 6 - 5.25 = 0.75.
    const std::optional<SceneRange> wide = SceneRange{0, 30}, narrow = SceneRange{0, 6};
    const struct {
        std::optional<SceneRange> scene;
        float playerX, playerY, x, y;
    } cases[] = {
        {wide, 12, 2, 12, 0.5f},        {wide, 1, 0, 5.25f, 0.5f}, {wide, 29, -0.5f, 24.75f, 0},
        {wide, 12, -1, 12, -0.5f},      {wide, 12, -3, 12, -0.5f}, {narrow, 3, 0, 0.75f, 0.5f},
        {std::nullopt, -70, 5, -70, 9},
    };
    for (const auto& [scene, playerX, playerY, x, y] : cases) {
        // A height of 9 is out of the reach of a scene, so it shows whether y was set. With a
        // scene, y is the player's plus 0.5, held between -0.5 and 0.5; without one it stays 9.
        view->SetCurViewPos(0, 9);
        view->CameraLockPlayerPos(playerX, playerY, scene);
        EXPECT_FLOAT_EQ(view->GetCurViewPos().x, x) << playerX;
        EXPECT_FLOAT_EQ(view->GetCurViewPos().y, y) << playerY;
    }
}

TEST_F(ViewTest, SlidesAlongTheScene)
{
    EXPECT_FLOAT_EQ(view->GetCurViewPos().x, 3.75f);
    // From 8 towards 2 at 3 units a second, half a second makes 1.5. The last step finds the view
    // at its goal, where it stays.
    view->AutoMoveCamera(8, 2, 3);
    for (const float x : {6.5f, 5.0f, 3.5f, 2.0f, 2.0f}) {
        pass(500);
        EXPECT_FLOAT_EQ(lookAt().x, x);
    }
    view->AutoMoveCamera(5, 0);
    pass(1);
    EXPECT_EQ(lookAt().x, 5) << "without speed it is there at once";
}

TEST_F(ViewTest, MapsPointsOfTheWorldToTheScreenAndBack)
{
    view->SetCurViewPos(20, 0.5f);
    pass(33);
    // The lower left corner is 20 - 5.25 and 0.5 - 3.5, and a unit is 960 / 10.5 = 91.43 pixels.
    // The third point lies at another depth, yet it is 2 * 91.43 pixels right of the middle, as
    // depth doesn't scale.
    const struct {
        kmVec3 world;
        platform::Point screen;
    } cases[] = {
        {{20, 0.5f, 0}, {480, 320}}, {{14.75f, -3, 0}, {0, 0}}, {{22, 4, -5}, {480 + 182.857f, 640}}};
    for (const auto& [world, screen] : cases) {
        const platform::Point point = view->Coordinate3DTo2D(world);
        EXPECT_NEAR(point.x, screen.x, 0.01f);
        EXPECT_NEAR(point.y, screen.y, 0.01f);
        // A screen point has no depth to give back, so the way is checked from screen to world to
        // screen, not against the first world point.
        const platform::Point again = view->Coordinate3DTo2D(view->Coordinate2DTo3D(point.x, point.y));
        EXPECT_NEAR(again.x, screen.x, 0.01f);
        EXPECT_NEAR(again.y, screen.y, 0.01f);
    }
}

TEST_F(ViewTest, ShowsAsMuchOfASceneOnEveryScreen)
{
    // Called once ahead of the sizes, so the fit has to follow each new window, be it wider or
    // narrower than 3 by 2.
    FitDesignToWindow();
    for (const platform::Size window : {platform::Size{960, 640}, {2340, 1080}, {1024, 768}}) {
        platform::gl::view().setFrameSize(window);
        EXPECT_FLOAT_EQ(GetSceneDisplayMaxW(), 12) << window.width;
        EXPECT_FLOAT_EQ(GetSceneAspect(), 1.5f) << window.width;
    }
}

TEST_F(ViewTest, ShakesForAWhileInsideTheScene)
{
    view->SetCurViewPos(5.25f, 0.5f);
    view->ShockCamera(2, 300);
    bool hasMoved = false;
    for (int frame = 0; frame < 10; ++frame) {
        pass(30, SceneRange{0, 30});
        hasMoved |= lookAt().x != 5.25f;
        EXPECT_GE(lookAt().x, 4.5f);
        // The shake reaches 2 to the right, but to the left it stops at 4.5 instead of 3.25, since
        // at 5.25 the view already touches the scene's left edge.
        EXPECT_LE(lookAt().x, 7.25f);
        EXPECT_LE(std::abs(lookAt().y), 1);
    }
    EXPECT_TRUE(hasMoved);
    pass(1, SceneRange{0, 30});
    pass(1, SceneRange{0, 30});
    // The comparison is exact, as a shake must leave nothing behind in the view's position.
    EXPECT_EQ(lookAt().x, 5.25f);

    view->AutoMoveCamera(0, 9, 1);
    view->ShockCamera(2, 300);
    pass(1000);
    EXPECT_FLOAT_EQ(lookAt().x, 1) << "no shake while it slides";
}

TEST_F(ViewTest, LooksAroundFreelyOnlyWhenTold)
{
    CMainCamera& camera = view->camera();
    const platform::Touch drag{0, {10, 10}, {10, 10}, {100, 10}};
    const auto expectUsualLook = [&] {
        const kmVec3 eye = camera.GetCameraPos();
        EXPECT_NEAR(eye.x, 0, 1e-4);
        EXPECT_NEAR(eye.y, 0, 1e-4);
        EXPECT_NEAR(eye.z, -40, 1e-4);
        EXPECT_EQ(camera.GetZoom(), 1);
    };
    camera.TouchMoved(drag);
    camera.OnMouseWheel(120);
    expectUsualLook();

    camera.FreeCamera(true);
    camera.TouchMoved(drag);
    EXPECT_NEAR(camera.GetCameraPos().y, 40, 0.01f) << "from right above";
    // One notch of 120 changes the zoom by 0.2, so two notches back lead from 0.8 to 1.2.
    camera.OnMouseWheel(120);
    EXPECT_FLOAT_EQ(camera.GetZoom(), 0.8f);
    camera.OnMouseWheel(-120);
    camera.OnMouseWheel(-120);
    EXPECT_FLOAT_EQ(camera.GetZoom(), 1.2f);

    // Leaving the free mode restores both the place of the eye and the zoom.
    camera.FreeCamera(false);
    expectUsualLook();
}

TEST_F(ViewTest, ZoomsSlowly)
{
    view->camera().SetTargetZoom(1.5f);
    pass(1000);
    EXPECT_FLOAT_EQ(view->camera().GetZoom(), 1.2f);
    // At 0.2 a second this reaches 1.48, and the next 200 ms would reach 1.52, so the zoom has to
    // stop at its target.
    pass(1400);
    pass(200);
    EXPECT_FLOAT_EQ(view->camera().GetZoom(), 1.5f);
}

}  // namespace
