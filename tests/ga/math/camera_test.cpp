/*
 * Checks that a camera, its screen projection, rays through pixels and the view volume agree on
 * one geometry. SceneCamera supplies the fixed view most tests start from; setters change the
 * camera, and the matrices are then read back through its getters. The last test closes the loop:
 * a point is projected to a pixel, the pixel becomes a ray, and the ray has to hit a box standing
 * at that point.
 */
#include "ga/math/camera.h"

#include "ga/math/bounds.h"
#include "ga/math/transform.h"
#include "tests/support/floats.h"

using namespace ga::math;

namespace {

constexpr tagRECT kViewport{0, 0, 799, 599};

Camera SceneCamera()
{
    Camera camera;
    camera.SetPosition(0, 10, -20);
    camera.SetLookAt(0, 0, 0);
    camera.SetFOVY(53);
    camera.SetAspect(1.5f);
    return camera;
}

}  // namespace

TEST(Camera, StartsWithEverythingDerived)
{
    const Camera camera;
    EXPECT_THAT(Floats(camera.zAxis), Near({0.5774f, -0.5774f, 0.5774f}));
    EXPECT_THAT(Floats(camera.xAxis), Near({0.7071f, 0, -0.7071f}));
    // The z translation of the view matrix is the depth at which the camera sees the world's
    // origin.
    EXPECT_NEAR(camera.GetViewMatrix()->m[14], 8.6603f, 1e-3);
    EXPECT_THAT(Floats(*camera.GetProjMatrix()),
                Near({145.90f, 0, 0, 0, 0, 145.90f, 0, 0, 0, 0, 1.0204f, 1, 0, 0, -1.0204f, 0}, 0.01f));
}

TEST(Camera, KeepsItsProjectionWhileThereIsNothingToSee)
{
    Camera camera = SceneCamera();
    const auto before = Floats(*camera.GetProjMatrix());
    // Half of 53 degrees has the cotangent 2.0057, the vertical scale; divided by the aspect of
    // 1.5 it gives 1.3372.
    EXPECT_NEAR(before[0], 1.3372f, 1e-3);
    EXPECT_NEAR(before[5], 2.0057f, 1e-3);
    // Near equal to far leaves no depth to project. The new near value is stored all the same,
    // while the last valid matrix stays.
    camera.SetNear(camera.zFar);
    EXPECT_EQ(camera.zNear, 50);
    EXPECT_EQ(Floats(*camera.GetProjMatrix()), before);
}

TEST(Camera, BillboardsFaceIt)
{
    Camera camera = SceneCamera();
    // The camera looks down at the origin, yet this is the identity: the Y billboard ignores the
    // pitch and follows the heading, here along +z.
    EXPECT_THAT(Floats(*camera.GetBillboardY()), Near({1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1}));
    camera.SetPosition(-10, 3, 0);
    const kmVec3 forward(0, 0, 1);
    kmVec3 turned;
    EXPECT_THAT(Floats(*MathVec3Transform(&turned, &forward, camera.GetBillboardY())), Near({-1, 0, 0}));
    EXPECT_THAT(Floats(*MathVec3Transform(&turned, &forward, camera.GetBillboardZ())),
                Near(Floats(camera.zAxis)));
}

TEST(Camera, LooksThroughPixels)
{
    const Camera camera = SceneCamera();
    const tagPOINT middle{400, 300}, corner{0, 0};
    Ray ray;
    ray.Calculate(&kViewport, &camera, &middle);
    EXPECT_THAT(Floats(ray), Near({0, 10, -20, 0, -0.4472f, 0.8944f}));
    // Directions aren't normalized but advance by 1 in view depth. For the corner that is (-1 /
    // 1.3372, 1 / 2.0057, 1) before the camera's pitch turns it.
    ray.Calculate(&kViewport, &camera, &corner);
    EXPECT_THAT(Floats(ray), Near({0, 10, -20, -0.7479f, -0.0013f, 1.1174f}));
    Segment segment;
    segment.Calculate(&kViewport, &camera, &corner);
    // The same ray cut off at near 1 and far 50: x is -0.748 times 1 and times 50.
    EXPECT_THAT(Floats(segment), Near({-0.748f, 9.999f, -18.883f, -37.39f, 9.94f, 35.87f}, 0.01f));
}

// What is drawn at a pixel is what a tap on that pixel picks, and what the view volume keeps.
TEST(Camera, PicksAndCullsWhatItShows)
{
    const Camera camera = SceneCamera();
    Frustum frustum;
    frustum.CalculateFrustumLH(camera.GetViewMatrix(), camera.GetProjMatrix(), &camera.position, camera.zNear,
                               camera.zFar, 1.5707963f);
    // Projected pixels carry an extra half: the origin lands on 400 + 0.5. For {1, 0, 0}, 1.3372 /
    // 22.36 * 400 adds another 23.92. The last two places are off the screen, where picking still
    // has to work.
    struct {
        kmVec3 place;
        kmVec2 pixel;
        bool shown;
    } const cases[] = {
        {{0, 0, 0}, {400.5f, 300.5f}, true},    {{1, 0, 0}, {424.42f, 300.5f}, true},
        {{0, 1, 0}, {400.5f, 275.94f}, true},   {{-9, 2, 7}, {226.9f, 193.7f}, true},
        {{40, 0, 0}, {1357.3f, 300.5f}, false}, {{0, -30, 0}, {400.5f, 751.8f}, false},
    };
    for (const auto& [place, pixel, shown] : cases) {
        SCOPED_TRACE(testing::PrintToString(Floats(place)));
        kmVec2 found;
        camera.GetScreenCoordinatesFrom3DPosition(place, found, 800, 600);
        EXPECT_THAT(Floats(found), Near(Floats(pixel), 0.1f));

        kmMat4 turn, move;
        MathMatrixRotationY(&turn, 0.5f);
        MathMatrixTranslation(&move, place.x, place.y, place.z);
        BoundingBox box;
        // The first factor applies first, so the box is turned about the origin and then moved.
        // The result may overwrite a factor.
        box.Transform(*MathMatrixMultiply(&move, &turn, &move));
        EXPECT_EQ(frustum.TestBoundingBoxIntersected(&box), shown);

        // Cutting off the fraction drops the half that the projection added.
        const tagPOINT tapped{static_cast<int>(found.x), static_cast<int>(found.y)};
        Ray ray;
        ray.Calculate(&kViewport, &camera, &tapped);
        kmVec3 hit;
        float t;
        ASSERT_TRUE(ray.TestBoundingBox(&box, &hit, &t));
        EXPECT_THAT(Floats(hit), Near(Floats(ray.origin + t * ray.direction), 1e-3f));
        EXPECT_THAT(Floats(hit), Near(Floats(place), 0.9f));
    }
}
