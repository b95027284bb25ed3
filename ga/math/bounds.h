// Boxes, the view volume, and tests between them and points, spheres, triangles, rays and segments. The world
// culls with `BoundingBox::Transform` and `Frustum::TestBoundingBoxIntersected`. Drawing them:
// `ga/graphics/bounds_draw.h`.
#pragma once

#include <array>
#include <cstdint>

#include "ga/math/km.h"
#include "ga/types.h"

namespace ga::math {

class Camera;

using Corners = std::array<kmVec3, 8>;
using Planes = std::array<kmPlane, 6>;
// Corner numbers.
using Edges = std::array<std::array<uint8_t, 2>, 12>;
using Triangles = std::array<std::array<uint8_t, 3>, 12>;

// The numbering of a box's corners: 0 to 3 go round the bottom from (min x, min z) by way of (max x, min z),
// 4 to 7 round the top in the same way. Triangles stand in the order in which tests try them.
inline constexpr Edges kBoxEdges{
    {{0, 1}, {1, 2}, {2, 3}, {3, 0}, {0, 4}, {1, 5}, {2, 6}, {3, 7}, {4, 5}, {5, 6}, {6, 7}, {7, 4}}};
inline constexpr Triangles kBoxTriangles{{{0, 2, 1},
                                          {0, 3, 2},
                                          {4, 5, 6},
                                          {4, 6, 7},
                                          {1, 6, 5},
                                          {1, 2, 6},
                                          {0, 4, 7},
                                          {0, 7, 3},
                                          {0, 5, 4},
                                          {0, 1, 5},
                                          {3, 7, 6},
                                          {3, 6, 2}}};

// An axis-aligned box that may be moved and turned: corners and planes then follow the box, while min, max,
// center and radius describe the axis-aligned bounds around it.
class BoundingBox {
public:
    // A cube of side 1 around the origin.
    BoundingBox();
    BoundingBox(float minX, float minY, float minZ, float maxX, float maxY, float maxZ);

    void Set(const kmVec3* newCenter, float half);
    void Set(const kmVec3* newMin, const kmVec3* newMax);
    void Get(kmVec3* outMin, kmVec3* outMax) const;
    void Transform(const kmMat4& m);

    bool TestPointInside(const kmVec3* point) const;
    bool TestSphereIntersected(const kmVec3& sphereCenter, float sphereRadius) const;
    // Compares the axis-aligned bounds; touching counts.
    bool TestBoundingBoxIntersected(const BoundingBox* other) const;
    // Whether the other lies inside, strictly so at the lower bounds.
    bool TestBoundingBoxInside(const BoundingBox* other) const;
    // Whether a corner of the other, moved by m, lies inside.
    bool TestBoundingBoxIntersectedFast(const kmMat4* m, const BoundingBox* other) const;
    // Finds crossing edges too, but not a moved box that holds this one whole.
    bool TestBoundingBoxIntersected(const kmMat4* m, const BoundingBox* other) const;

    // These give the first triangle hit in the order of `kBoxTriangles`, not the nearest; see `Ray` and
    // `Segment` for the nearest, and for what counts as a hit.
    bool TestRadialIntersected(const kmVec3* origin, const kmVec3* dir, float& t) const;
    bool TestRadialIntersected(const kmVec3* origin, const kmVec3* dir, kmVec3& hit) const;
    bool TestRadialIntersected(const kmMat4* m, const kmVec3* origin, const kmVec3* dir, float& t) const;
    bool TestRadialSegmentIntersected(const kmVec3* p0, const kmVec3* p1) const;
    bool TestRadialSegmentIntersected(const kmMat4* m, const kmVec3* p0, const kmVec3* p1) const;
    // Whether surfaces cross: a triangle wholly inside doesn't count.
    bool TestTriangleIntersected(const kmVec3* triangle) const;

    kmVec3 center;
    float radius;
    kmVec3 min;
    kmVec3 max;
    Corners corners;
    // Bottom, min z, max x, max z, min x, top; they face inwards.
    Planes planes;

private:
    void UpdateFromCorners();
};

// The view volume: a box cut off a pyramid.
class Frustum {
public:
    // From view, then projection. The sphere around it comes from the eye, the distances and the field of
    // view, here in radians.
    void CalculateFrustumLH(const kmMat4* view, const kmMat4* proj, const kmVec3* eye, float zNear,
                            float zFar, float fov);
    // For a right-handed projection whose depth begins at 0; with a left-handed one the planes face outwards.
    void CalculateFrustum(const kmMat4* view, const kmMat4* proj, const kmVec3* eye, float zNear, float zFar,
                          float fov);
    void CalculateFrustum(const Camera* camera);
    // What lies under a screen rectangle between two pixels, at least minSize wide and high. The sphere stays
    // as it was.
    void CalculateFrustum(const tagRECT* viewport, const kmMat4* view, const kmMat4* proj, float zNear,
                          float zFar, const tagPOINT& a, const tagPOINT& b, int minSize);

    void QueryNearPlane(kmPlane* out) const { *out = planes[0]; }

    bool TestPointInside(const kmVec3* point) const;
    bool TestPointAtNearPlaneBackside(const kmVec3* point) const;
    // False only when all corners lie behind one plane; a box near an edge of the volume may pass.
    bool TestBoundingBoxIntersected(const BoundingBox* box) const;
    bool TestBoundingBoxIntersected(const kmMat4* m, const BoundingBox* box) const;
    bool TestBoundingBoxInside(const BoundingBox* box) const;
    bool TestBoundingSphereIntesected(const kmMat4* m, const kmVec3* sphereCenter, float sphereRadius) const;
    bool TestEdgeIntesected(const kmVec3* p0, const kmVec3* p1) const;

    // The lines and faces between the corners.
    const Edges& GetEdges() const;
    const Triangles& GetTriangles() const;

    kmVec3 center{};
    float radius = 0;
    // Near, then far. Through matrices: lower left, lower right, upper left, upper right. Under a screen
    // rectangle they go round from the upper left by way of the upper right.
    Corners corners{};
    // Near, far, left, right, top, bottom.
    Planes planes{};

private:
    void SetCorners(const kmMat4& view, const kmMat4& proj, float nearDepth);
    void SetSphere(const kmVec3& eye, float zNear, float zFar, float fov);

    bool cornersGoRound = false;
};

// Two-sided. The hit point is a + u * (b - a) + v * (c - a), or origin + t * dir; t may be negative. On a
// miss nothing is written.
bool RadialIntersectTriangle(const kmVec3* origin, const kmVec3* dir, const kmVec3* a, const kmVec3* b,
                             const kmVec3* c, float* t, float* u, float* v);
bool RadialIntersectTriangle(const kmVec3* origin, const kmVec3* dir, const kmVec3* a, const kmVec3* b,
                             const kmVec3* c);
// Mind the order u, v, t. A crossing behind p0 counts as far as the segment is long.
bool RadialSegmentIntesectTriangle(const kmVec3* p0, const kmVec3* p1, const kmVec3* a, const kmVec3* b,
                                   const kmVec3* c, float* u, float* v, float* t);

}  // namespace ga::math
