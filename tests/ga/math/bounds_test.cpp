/*
 * Checks boxes, rays, segments, triangles and view frustums against results worked out by hand.
 * Most cases use the default box, a cube from -0.5 to 0.5 around the origin. The planes of boxes
 * and frustums face inwards, so a point inside gives no negative value. Several tests pin down
 * answers that plain geometry would not suggest, such as hits behind a ray's origin, and callers
 * may depend on them.
 */
#include "ga/math/bounds.h"

#include "ga/math/camera.h"
#include "ga/math/transform.h"
#include "tests/support/floats.h"

using namespace ga::math;

namespace {

kmMat4 Identity()
{
    kmMat4 identity;
    return *kmMat4Identity(&identity);
}

const kmVec3 kFromLeft(-5, 0.1f, 0.2f), kAlongX(1, 0, 0);

}  // namespace

TEST(BoundingBox, KnowsItsCenterRadiusAndPlanes)
{
    const BoundingBox cube, box(1, 2, 3, 4, 6, 9);
    EXPECT_NEAR(cube.radius, 0.866f, 1e-3);
    // This is the face at y = -0.5: y + 0.5 is positive towards the middle of the cube.
    EXPECT_THAT(Floats(cube.planes[0]), Near({0, 1, 0, 0.5f}));
    EXPECT_THAT(Floats(box.center), Near({2.5f, 4, 6}));
    EXPECT_NEAR(box.radius, 3.9051f, 1e-3);

    const kmVec3 onFace(0.5f, 0, 0), outside(0.51f, 0, 0);
    EXPECT_TRUE(cube.TestPointInside(&onFace));
    EXPECT_FALSE(cube.TestPointInside(&outside));
    // The sphere is compared with the one around the cube, not with its faces. The centres are 2
    // apart and the cube's radius is 0.866, so contact begins at 1.134, although the nearest face
    // is 1.5 away.
    EXPECT_TRUE(cube.TestSphereIntersected({2, 0, 0}, 1.1341f));
    EXPECT_FALSE(cube.TestSphereIntersected({2, 0, 0}, 1.13f));
}

TEST(BoundingBox, MovesWithItsPlanes)
{
    kmMat4 turn, move;
    MathMatrixRotationY(&turn, std::numbers::pi_v<float> / 6);
    MathMatrixTranslation(&move, 10, 0, 0);
    BoundingBox box(1, 2, 3, 4, 6, 9);
    // The product turns first and moves second: the centre (2.5, 4, 6) goes to x = 2.5 * 0.866 + 6
    // * 0.5 + 10 = 15.165. The result may be written over one of the factors.
    box.Transform(*MathMatrixMultiply(&move, &turn, &move));
    // min and max enclose the turned corners along the axes, so they come from different corners:
    // x from (1, 3) and z from (4, 3), taken as x and z.
    EXPECT_THAT(Floats(box.min), Near({12.366f, 2, 0.598f}, 1e-3f));
    EXPECT_THAT(Floats(box.max), Near({17.964f, 6, 7.294f}, 1e-3f));
    EXPECT_THAT(Floats(box.center), Near({15.165f, 4, 3.946f}, 1e-3f));
    // Planes turn with the box instead of following min and max. The face at z = 3 gets the normal
    // (0.5, 0, 0.866), and moving by 10 along x adds 5 to its distance: -3 - 5 = -8.
    EXPECT_THAT(Floats(box.planes[1]), Near({0.5f, 0, 0.866f, -8}, 1e-3f));
}

TEST(BoundingBox, MovesAnyDistance)
{
    // One axis goes far up and the other far down, so both min and max have to follow without a
    // limit.
    kmMat4 move;
    MathMatrixTranslation(&move, 20000, -20000, 0);
    BoundingBox box;
    box.Transform(move);
    EXPECT_THAT(Floats(box.center), Near({20000, -20000, 0}));
    EXPECT_NEAR(box.radius, 0.866f, 1e-3);
}

TEST(BoundingBox, MeetsOtherBoxes)
{
    const kmMat4 here = Identity();
    struct {
        const char* name;
        BoundingBox other;
        // These are four different questions. Shared faces count as overlap, but inside is strict,
        // so the cube is not inside itself. The rod has all corners outside while its edges pass
        // through, so it crosses without a corner inside. The large box has neither corners nor
        // edges in the cube and merely overlaps.
        bool overlaps, inside, cornerInside, crosses;
    } const cases[] = {
        {"itself", {}, true, false, true, true},
        {"a neighbour that shares a face", {0.5f, -0.5f, -0.5f, 1, 0.5f, 0.5f}, true, false, true, true},
        {"far away", {2, 2, 2, 3, 3, 3}, false, false, false, false},
        {"small inside", {-0.1f, -0.1f, -0.1f, 0.1f, 0.1f, 0.1f}, true, true, true, true},
        {"large around", {-5, -5, -5, 5, 5, 5}, true, false, false, false},
        {"a rod through it", {-2, -0.1f, -0.1f, 2, 0.2f, 0.15f}, true, false, false, true},
    };
    const BoundingBox cube;
    for (const auto& [name, other, overlaps, inside, cornerInside, crosses] : cases) {
        SCOPED_TRACE(name);
        EXPECT_EQ(cube.TestBoundingBoxIntersected(&other), overlaps);
        EXPECT_EQ(cube.TestBoundingBoxInside(&other), inside);
        EXPECT_EQ(cube.TestBoundingBoxIntersectedFast(&here, &other), cornerInside);
        EXPECT_EQ(cube.TestBoundingBoxIntersected(&here, &other), crosses);
    }
}

TEST(BoundingBox, IsHitByRaysAlsoBehindTheirOrigin)
{
    const BoundingBox cube;
    const kmVec3 left(-5, 0, 0), above(-5, 2, 0), backwards(-1, 0, 0);
    Ray ray;
    // The ray points away from the cube and still hits, because the whole line counts.
    ray.Set(&left, &backwards);
    EXPECT_TRUE(ray.TestBoundingBox(&cube));
    ray.Set(&above, &kAlongX);
    EXPECT_FALSE(ray.TestBoundingBox(&cube));

    kmVec3 hit;
    float t;
    EXPECT_TRUE(cube.TestRadialIntersected(&kFromLeft, &kAlongX, hit));
    EXPECT_THAT(Floats(hit), Near({0.5f, 0.1f, 0.2f}));  // the first face in the table, not the nearest
    ray.Set(&kFromLeft, &kAlongX);
    EXPECT_TRUE(ray.TestBoundingBox(&cube, &hit, &t));
    EXPECT_THAT(Floats(hit), Near({-0.5f, 0.1f, 0.2f}));

    kmMat4 move;
    MathMatrixTranslation(&move, 3, 0, 0);
    EXPECT_TRUE(ray.TestBoundingBox(&move, &cube, &hit, &t));
    // The cube now spans 2.5 to 3.5 along x. From -5 the ray reaches the near face after 7.5,
    // while the other function reports the far one at 8.5.
    EXPECT_NEAR(t, 7.5f, 1e-3);
    EXPECT_TRUE(cube.TestRadialIntersected(&move, &kFromLeft, &kAlongX, t));
    EXPECT_NEAR(t, 8.5f, 1e-3);
}

TEST(BoundingBox, IsCrossedBySegments)
{
    const BoundingBox cube;
    struct {
        float from, to;
        // A face counts when it is no farther from the start than the segment is long, on either
        // side. From 0.6 the face at 0.5 lies 0.1 behind, within the length of 1; from 2 it is 1.5
        // away. The last segment lies inside and is too short to reach a face.
        bool crosses;
    } const cases[] = {{-5, 5, true}, {0.6f, 1.6f, true}, {2, 3, false}, {-0.1f, 0.1f, false}};
    for (const auto& [from, to, crosses] : cases) {
        const kmVec3 start(from, 0, 0), end(to, 0, 0);
        EXPECT_EQ(cube.TestRadialSegmentIntersected(&start, &end), crosses) << from << " to " << to;
    }

    const kmVec3 right(5, 0.1f, 0.2f), up(-5, 3, 0);
    kmVec3 hit;
    float t;
    Segment segment;
    segment.Set(&kFromLeft, &right);
    EXPECT_TRUE(segment.TestBoundingBox(&cube, &hit, &t));
    EXPECT_THAT(Floats(hit), Near({-0.5f, 0.1f, 0.2f}));
    // For a segment t is a share of its length: 4.5 of 10 units.
    EXPECT_NEAR(t, 0.45f, 1e-4);
    segment.Set(&kFromLeft, &up);
    EXPECT_FALSE(segment.TestBoundingBox(&cube, &hit, &t));
    // A miss leaves the point of the previous hit in place and sets t to 1e8, so the result must
    // be looked at before either.
    EXPECT_THAT(Floats(hit), Near({-0.5f, 0.1f, 0.2f}));
    EXPECT_EQ(t, 1e8f);
}

TEST(BoundingBox, IsCrossedByTriangles)
{
    const BoundingBox cube;
    // The wide triangle has its corners and edges outside, but the cube's upright edges pierce it.
    // The second one starts inside and leaves through a face. The last one touches no face, so it
    // does not count although it lies inside.
    const kmVec3 wide[] = {{-9, 0, -9}, {9, 0, -9}, {0, 0, 9}},
                 corner[] = {{0, 0, 0}, {2, 0, 0.1f}, {2, 0.1f, 0}},
                 inside[] = {{0, 0, 0}, {0.1f, 0, 0}, {0, 0.1f, 0}};
    EXPECT_TRUE(cube.TestTriangleIntersected(wide));
    EXPECT_TRUE(cube.TestTriangleIntersected(corner));
    EXPECT_FALSE(cube.TestTriangleIntersected(inside));
}

class FrustumTest : public testing::Test {
protected:
    FrustumTest()
    {
        camera.SetPosition(0, 10, -20);
        camera.SetFOVY(53);
        camera.SetAspect(1.5f);
    }

    // Whether the volume holds the looked-at point and its own corners, and edges cross its faces.
    void ExpectHoldsTheOrigin(const Frustum& frustum)
    {
        // The long edge enters and leaves through the sides. The short one, from far to right,
        // lies wholly beyond one side.
        const kmVec3 origin(0, 0, 0), behind(0, 10, -21), left(-40, 0, 0), right(40, 0, 0), far(40, 1, 0);
        const BoundingBox cube;
        EXPECT_TRUE(frustum.TestPointInside(&origin));
        EXPECT_TRUE(frustum.TestPointAtNearPlaneBackside(&behind));
        EXPECT_TRUE(frustum.TestBoundingBoxInside(&cube));
        EXPECT_TRUE(frustum.TestEdgeIntesected(&left, &right));
        EXPECT_FALSE(frustum.TestEdgeIntesected(&far, &right));
        // The corners lie on some of the planes, where rounding can give slightly negative values,
        // hence the small tolerance.
        for (const kmVec3& corner : frustum.corners)
            for (const kmPlane& plane : frustum.planes)
                EXPECT_GT(plane.a * corner.x + plane.b * corner.y + plane.c * corner.z + plane.d, -0.01f);
    }

    void ExpectSphereAhead(float radius)
    {
        EXPECT_NEAR(frustum.radius, radius, 0.01f);
        // 25.5 is halfway between the near distance 1 and the far distance 50.
        EXPECT_THAT(Floats(frustum.center), Near(Floats(camera.position + camera.zAxis * 25.5f), 0.01f));
    }

    Camera camera;
    Frustum frustum;
};

TEST_F(FrustumTest, SurroundsWhatTheCameraSees)
{
    // The angle passed here, a quarter turn, differs from the camera's 53 degrees and affects the
    // sphere alone. Half of it has the tangent 1, so the radius is the root of 49² + 49² + 23.5²,
    // or 73.17. With the camera's own angle below, 24.43 takes the place of 49 and gives 41.785.
    frustum.CalculateFrustumLH(camera.GetViewMatrix(), camera.GetProjMatrix(), &camera.position, 1, 50,
                               1.5707963f);
    ExpectHoldsTheOrigin(frustum);
    ExpectSphereAhead(73.17f);

    const kmMat4 here = Identity();
    EXPECT_TRUE(frustum.TestBoundingSphereIntesected(&here, &camera.position, 1));
    // This lies straight behind the camera, about 112 units away.
    const kmVec3 farBehind(0, 60, -120);
    EXPECT_FALSE(frustum.TestBoundingSphereIntesected(&here, &farBehind, 1));

    frustum.CalculateFrustum(&camera);
    ExpectHoldsTheOrigin(frustum);
    ExpectSphereAhead(41.785f);
}

TEST_F(FrustumTest, FacesInwardsForRightHandedMatricesToo)
{
    const kmVec3 target(0, 0, 0), up(0, 1, 0);
    kmMat4 view, projection;
    MathMatrixLookAtRH(&view, &camera.position, &target, &up);
    MathMatrixPerspectiveFovRH(&projection, 53, 1.5f, 1, 50);
    // A right-handed view looks along its negative z axis, yet the sphere must lie ahead and the
    // planes must face inwards as before.
    frustum.CalculateFrustum(&view, &projection, &camera.position, 1, 50, 1.5707963f);
    ExpectSphereAhead(73.17f);
    ExpectHoldsTheOrigin(frustum);
}

TEST_F(FrustumTest, PicksWhatLiesUnderAScreenRectangle)
{
    const tagRECT viewport{0, 0, 799, 599};
    const auto pick = [&](tagPOINT a, tagPOINT b) {
        frustum.CalculateFrustum(&viewport, camera.GetViewMatrix(), camera.GetProjMatrix(), 1, 50, a, b, 20);
    };
    const kmVec3 beside(1, 0, 0), under(0, -1, 0);  // 24 pixels to the right, 25 pixels down
    // A rectangle without any area still yields a volume around the point, narrow enough to leave
    // out what is 24 pixels away.
    pick({400, 300}, {400, 300});
    const kmVec3 origin(0, 0, 0);
    EXPECT_TRUE(frustum.TestPointInside(&origin));
    EXPECT_FALSE(frustum.TestPointInside(&beside));
    // The corners may come in any order: here the right one is first. The range 390 to 430 takes
    // in x = 424, while 290 to 310 ends above the lower point.
    pick({430, 290}, {390, 310});
    EXPECT_TRUE(frustum.TestPointInside(&beside));
    EXPECT_FALSE(frustum.TestPointInside(&under));
    pick({100, 500}, {700, 100});
    ExpectHoldsTheOrigin(frustum);
}
