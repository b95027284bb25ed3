/*
 * Answers geometric queries in two ways: by the sign of a point's distance to six planes, and by
 * running a line against the triangles between eight corners. For the second, public methods wrap
 * their input in a `Line`, `HitTriangle` does the arithmetic, and `HitAny` goes through a triangle
 * table on behalf of `Crosses` and `HitNearest`. Planes are derived from corners, so whatever
 * changes the corners has to rebuild the planes from the point table that fits their numbering.
 * Tests that take a matrix move a copy of the corners. A frustum needs one of its Calculate
 * methods before its tests mean anything.
 */
#include "ga/math/bounds.h"

#include <algorithm>
#include <optional>

#include "ga/math/camera.h"
#include "ga/math/transform.h"

namespace ga::math {

namespace {

// Below this a line counts as parallel to a triangle.
constexpr float kParallel = 0.0001f;
// What t becomes on a miss, for a box as it is and for one moved by a matrix.
constexpr float kFarthest = 100000000;
// Ray tests against a moved box give up ten times sooner: a hit at t = 20,000,000 counts for a box
// as it is, but not for one moved by a matrix.
constexpr float kFarthestMoved = 10000000;

using PlanePoints = std::array<std::array<uint8_t, 3>, 6>;

// The order of the three corners decides which way a plane faces. For the bottom of a cube of side
// 1, (corner 2 - corner 0) x (corner 1 - corner 0) is (1, 0, 1) x (1, 0, 0) = (0, 1, 0), which
// points up into the box. With two entries swapped, `IsInside` would reject the interior.
constexpr PlanePoints kBoxPlanes{{{0, 2, 1}, {0, 5, 4}, {1, 6, 5}, {6, 3, 7}, {7, 0, 4}, {4, 6, 7}}};

// Lines and faces of a frustum whose corners are the images of a grid: 0 to 3 near, 4 to 7 far, in each lower
// left, lower right, upper left, upper right.
constexpr Edges kGridEdges{
    {{0, 1}, {1, 3}, {3, 2}, {2, 0}, {2, 6}, {6, 7}, {7, 3}, {7, 5}, {6, 4}, {0, 4}, {4, 5}, {5, 1}}};
// Corners 1 and 2 are neighbours in a box but diagonally opposite in a grid, so the box tables
// would cut across the faces here. Which way a triangle winds doesn't matter to `HitTriangle`.
constexpr Triangles kGridTriangles{{{0, 1, 2},
                                    {1, 3, 2},
                                    {4, 6, 5},
                                    {5, 6, 7},
                                    {0, 2, 4},
                                    {2, 6, 4},
                                    {1, 5, 3},
                                    {3, 5, 7},
                                    {2, 3, 6},
                                    {3, 7, 6},
                                    {0, 4, 1},
                                    {1, 4, 5}}};
// With x to the right and y up, the near plane through 0, 1, 2 faces +z, which is forward in a
// left-handed view.
constexpr PlanePoints kGridPlanes{{{0, 1, 2}, {6, 7, 5}, {2, 6, 4}, {7, 3, 5}, {2, 3, 6}, {1, 0, 4}}};
// Swapping the last two points flips each normal: forward is -z in a right-handed view, so the
// planes face inwards again.
constexpr PlanePoints kTurnedGridPlanes{{{0, 2, 1}, {6, 5, 7}, {2, 4, 6}, {7, 5, 3}, {2, 6, 3}, {1, 4, 0}}};
// The same with the corners in each going round from the upper left by way of the upper right.
constexpr PlanePoints kRoundPlanes{{{3, 2, 0}, {4, 5, 6}, {0, 4, 7}, {5, 1, 6}, {0, 1, 4}, {2, 3, 7}}};

// Entry i of the table becomes plane i, so the near face must stay first for the methods that read
// `planes[0]`. A box with no thickness has faces whose three points lie on one line, and those
// have no normal.
Planes PlanesThrough(const Corners& corners, const PlanePoints& points)
{
    Planes planes;
    for (size_t i = 0; i < planes.size(); ++i)
        kmPlaneFromPoints(&planes[i], &corners[points[i][0]], &corners[points[i][1]], &corners[points[i][2]]);
    return planes;
}

// Callers look only at the sign, which is positive on the side the plane faces.
float Distance(const kmPlane& plane, const kmVec3& point)
{
    return plane.a * point.x + plane.b * point.y + plane.c * point.z + plane.d;
}

float Distance(const kmVec3& a, const kmVec3& b)
{
    const kmVec3 way = a - b;
    return kmVec3Length(&way);
}

// Zero counts as inside, so a point exactly on a face belongs to the volume.
bool IsInside(const Planes& planes, const kmVec3& point)
{
    return std::ranges::all_of(planes, [&](const kmPlane& plane) { return Distance(plane, point) >= 0; });
}

// Whether every plane has a corner before it.
bool MayIntersect(const Planes& planes, const Corners& corners)
{
    // One plane with no corner in front of it proves the box to be outside. Zero doesn't count
    // here, so a box that merely touches a plane from outside is rejected, unlike a point in
    // `IsInside`.
    return std::ranges::all_of(planes, [&](const kmPlane& plane) {
        return std::ranges::any_of(corners,
                                   [&](const kmVec3& corner) { return Distance(plane, corner) > 0; });
    });
}

// Works on its own copy. The numbering survives the move, so the box's edge and triangle tables
// fit the result too.
Corners Moved(Corners corners, const kmMat4& m)
{
    for (kmVec3& corner : corners)
        MathVec3Transform(&corner, &corner, &m);
    return corners;
}

// A ray from an origin, or the segment from there to the end of its direction.
struct Line {
    kmVec3 origin;
    // Not normalised: its length is the unit of t and, for a segment, the greatest distance a hit
    // may have from the origin.
    kmVec3 direction;
    bool segment;
};

Line RayAlong(const kmVec3& origin, const kmVec3& direction)
{
    return {origin, direction, false};
}
// If both ends coincide, the direction is zero and so is the determinant in `HitTriangle`: nothing
// is hit.
Line Between(const kmVec3& start, const kmVec3& end)
{
    return {start, end - start, true};
}

struct Hit {
    float t, u, v;
    kmVec3 point;
};

// Solves origin + t * direction = a + u * side1 + v * side2 (the Möller-Trumbore method). u and v
// stay multiplied by the determinant through the range checks, so the division is done only once
// the line is known to cross the triangle.
std::optional<Hit> HitTriangle(const Line& line, const kmVec3& a, const kmVec3& b, const kmVec3& c)
{
    const kmVec3 side1 = b - a, side2 = c - a;
    kmVec3 p, q;
    kmVec3Cross(&p, &line.direction, &side2);
    float determinant = kmVec3Dot(&side1, &p);
    kmVec3 fromCorner = line.origin - a;
    // u, v and t are each linear in `fromCorner` and divided by the determinant, so negating both
    // leaves the results alone and lets the checks below assume a positive determinant.
    if (determinant <= 0) {  // seen from behind
        determinant = -determinant;
        fromCorner = -fromCorner;
    }
    // The determinant grows with the direction's length and the triangle's area, so this is no
    // pure limit on the angle: a unit direction square to a triangle with legs of 0.005 gives
    // 0.000025 and counts as parallel.
    if (determinant < kParallel)
        return {};

    const float u = kmVec3Dot(&fromCorner, &p);
    if (u < 0 || u > determinant)
        return {};
    kmVec3Cross(&q, &fromCorner, &side1);
    const float v = kmVec3Dot(&line.direction, &q);
    // After scaling this means u + v <= 1: u = 0.7 with v = 0.5 lies in the parallelogram of the
    // two sides, but beyond the line from b to c.
    if (v < 0 || u + v > determinant)
        return {};

    const float scale = 1 / determinant;
    Hit hit{.t = kmVec3Dot(&side2, &q) * scale, .u = u * scale, .v = v * scale, .point = a};
    hit.point += hit.u * side1 + hit.v * side2;
    // The distance has no sign: for a segment from z = 0 to z = 2, a crossing at z = -1 (t = -0.5)
    // is kept as well.
    if (line.segment && Distance(hit.point, line.origin) > kmVec3Length(&line.direction))
        return {};
    return hit;
}

enum class Pick { First, Nearest };

// The first triangle in the table's order that the line hits, or the one with the least t.
std::optional<Hit> HitAny(const Line& line, const Corners& corners, Pick pick,
                          const Triangles& triangles = kBoxTriangles)
{
    std::optional<Hit> found;
    for (const auto& [a, b, c] : triangles) {
        const auto hit = HitTriangle(line, corners[a], corners[b], corners[c]);
        // On equal t the earlier triangle stays, as on the diagonal shared by the halves of a
        // face. With `Pick::First` nothing has been found yet at this point, so the comparison
        // matters only for `Pick::Nearest`.
        if (!hit || (found && hit->t >= found->t))
            continue;
        found = hit;
        if (pick == Pick::First)
            break;
    }
    return found;
}

bool Crosses(const Line& line, const Corners& corners, const Triangles& triangles = kBoxTriangles)
{
    return HitAny(line, corners, Pick::First, triangles).has_value();
}

// Hits from `farthest` on don't count; t becomes that on a miss.
bool HitNearest(const Line& line, const Corners& corners, float farthest, kmVec3* point, float* t)
{
    // The least t is taken with its sign: from the middle of a cube of side 1, a unit direction
    // along an axis meets faces at -0.5 and 0.5, and -0.5 wins.
    const auto hit = HitAny(line, corners, Pick::Nearest);
    const bool found = hit && hit->t < farthest;
    *t = found ? hit->t : farthest;
    if (found && point)
        *point = hit->point;
    return found;
}

}  // namespace

BoundingBox::BoundingBox() : BoundingBox(-0.5f, -0.5f, -0.5f, 0.5f, 0.5f, 0.5f) {}

BoundingBox::BoundingBox(float minX, float minY, float minZ, float maxX, float maxY, float maxZ)
{
    const kmVec3 newMin(minX, minY, minZ), newMax(maxX, maxY, maxZ);
    Set(&newMin, &newMax);
}

void BoundingBox::Set(const kmVec3* newCenter, float half)
{
    const kmVec3 reach(half, half, half);
    const kmVec3 newMin = *newCenter - reach, newMax = *newCenter + reach;
    Set(&newMin, &newMax);
}

void BoundingBox::Set(const kmVec3* newMin, const kmVec3* newMax)
{
    // Copied before a member is written, so the arguments may point at this box's own min and max.
    // They aren't sorted: swapped on a single axis, they mirror the box and its planes face
    // outwards.
    const kmVec3 lo = *newMin, hi = *newMax;
    min = lo;
    max = hi;
    corners = {{{lo.x, lo.y, lo.z},
                {hi.x, lo.y, lo.z},
                {hi.x, lo.y, hi.z},
                {lo.x, lo.y, hi.z},
                {lo.x, hi.y, lo.z},
                {hi.x, hi.y, lo.z},
                {hi.x, hi.y, hi.z},
                {lo.x, hi.y, hi.z}}};
    UpdateFromCorners();
}

void BoundingBox::Get(kmVec3* outMin, kmVec3* outMax) const
{
    *outMin = min;
    *outMax = max;
}

// Moves the corners as they stand, so successive calls add up until `Set` starts afresh.
void BoundingBox::Transform(const kmMat4& m)
{
    corners = Moved(corners, m);
    // Starting from a real corner keeps the origin out of the bounds of a distant box. The bounds
    // grow as the box turns: a cube of side 1 turned by 45 degrees about y spans -0.707 to 0.707
    // in x and z, and its radius goes from 0.866 to 1.118.
    min = max = corners[0];
    for (const kmVec3& corner : corners) {
        min = {std::min(min.x, corner.x), std::min(min.y, corner.y), std::min(min.z, corner.z)};
        max = {std::max(max.x, corner.x), std::max(max.y, corner.y), std::max(max.z, corner.z)};
    }
    UpdateFromCorners();
}

// Center and radius come from min and max, planes from the corners, so all of these must be up to
// date before the call.
void BoundingBox::UpdateFromCorners()
{
    planes = PlanesThrough(corners, kBoxPlanes);
    const kmVec3 half = (max - min) * 0.5f;
    radius = kmVec3Length(&half);
    center = (min + max) * 0.5f;
}

bool BoundingBox::TestPointInside(const kmVec3* point) const
{
    return IsInside(planes, *point);
}

// Tests against the sphere around the bounds, which is coarse: a sphere of radius 0.1 passes at
// 0.95 from the middle of a cube of side 1, since 0.95 <= 0.1 + 0.866.
bool BoundingBox::TestSphereIntersected(const kmVec3& sphereCenter, float sphereRadius) const
{
    return Distance(center, sphereCenter) <= sphereRadius + radius;
}

bool BoundingBox::TestBoundingBoxIntersected(const BoundingBox* other) const
{
    return min.x <= other->max.x && max.x >= other->min.x && min.y <= other->max.y && max.y >= other->min.y &&
           min.z <= other->max.z && max.z >= other->min.z;
}

bool BoundingBox::TestBoundingBoxInside(const BoundingBox* other) const
{
    return min.x < other->min.x && min.y < other->min.y && min.z < other->min.z && max.x >= other->max.x &&
           max.y >= other->max.y && max.z >= other->max.z;
}

// Two beams crossing like a plus sign have no corner in each other, so this gives false for them.
bool BoundingBox::TestBoundingBoxIntersectedFast(const kmMat4* m, const BoundingBox* other) const
{
    return std::ranges::any_of(Moved(other->corners, *m),
                               [this](const kmVec3& corner) { return TestPointInside(&corner); });
}

bool BoundingBox::TestBoundingBoxIntersected(const kmMat4* m, const BoundingBox* other) const
{
    if (TestBoundingBoxIntersectedFast(m, other))
        return true;
    // Up to 12 edges x 2 directions x 12 triangles = 288 tests follow, hence the corner test
    // first. Both directions are needed: a rod through a wide wall crosses it with its own edges,
    // while the wall's edges miss the rod.
    const Corners moved = Moved(other->corners, *m);
    return std::ranges::any_of(kBoxEdges, [&](const auto& edge) {
        return Crosses(Between(corners[edge[0]], corners[edge[1]]), moved) ||
               Crosses(Between(moved[edge[0]], moved[edge[1]]), corners);
    });
}

bool BoundingBox::TestRadialIntersected(const kmVec3* origin, const kmVec3* dir, float& t) const
{
    const auto hit = HitAny(RayAlong(*origin, *dir), corners, Pick::First);
    if (hit)
        t = hit->t;
    return hit.has_value();
}

bool BoundingBox::TestRadialIntersected(const kmVec3* origin, const kmVec3* dir, kmVec3& point) const
{
    const auto hit = HitAny(RayAlong(*origin, *dir), corners, Pick::First);
    if (hit)
        point = hit->point;
    return hit.has_value();
}

bool BoundingBox::TestRadialIntersected(const kmMat4* m, const kmVec3* origin, const kmVec3* dir,
                                        float& t) const
{
    // Moving the box to the line, not the line to the box, keeps t in lengths of the caller's dir.
    const auto hit = HitAny(RayAlong(*origin, *dir), Moved(corners, *m), Pick::First);
    if (hit)
        t = hit->t;
    return hit.has_value();
}

bool BoundingBox::TestRadialSegmentIntersected(const kmVec3* p0, const kmVec3* p1) const
{
    // Only faces are tested: a segment 0.1 long in the middle of a cube of side 1 meets none and
    // gives false.
    return Crosses(Between(*p0, *p1), corners);
}

bool BoundingBox::TestRadialSegmentIntersected(const kmMat4* m, const kmVec3* p0, const kmVec3* p1) const
{
    return Crosses(Between(*p0, *p1), Moved(corners, *m));
}

// Both ways round are needed. A large triangle may be cut by the box's edges while its sides stay
// outside, and a small one may poke its tip through a face without meeting an edge.
bool BoundingBox::TestTriangleIntersected(const kmVec3* triangle) const
{
    const kmVec3 &a = triangle[0], &b = triangle[1], &c = triangle[2];
    return std::ranges::any_of(
               kBoxEdges,
               [&](const auto& edge) {
                   return HitTriangle(Between(corners[edge[0]], corners[edge[1]]), a, b, c).has_value();
               }) ||
           Crosses(Between(a, b), corners) || Crosses(Between(b, c), corners) ||
           Crosses(Between(c, a), corners);
}

// The bits of i choose right, upper and far: i = 5 is binary 101, so x = 1, y = -1, depth 1, the
// lower right far corner. nearDepth is the depth at which the projection puts the near plane.
void Frustum::SetCorners(const kmMat4& view, const kmMat4& proj, float nearDepth)
{
    kmMat4 toWorld;
    MathMatrixMultiply(&toWorld, &view, &proj);
    MathMatrixInverse(&toWorld, &toWorld);
    for (int i = 0; i < 8; ++i) {
        const kmVec3 clip(i & 1 ? 1.0f : -1.0f, i & 2 ? 1.0f : -1.0f, i & 4 ? 1.0f : nearDepth);
        MathVec3TransformCoord(&corners[i], &clip, &toWorld);
    }
    // `GetEdges` and `GetTriangles` choose their tables by this flag, so it must change together
    // with the numbering.
    cornersGoRound = false;
}

// Needs the corners from `SetCorners`. There 0 and 3, like 4 and 7, are diagonally opposite, so
// each pair adds up to twice the middle of its face.
void Frustum::SetSphere(const kmVec3& eye, float zNear, float zFar, float fov)
{
    const float length = zFar - zNear;
    const float middle = zNear + length * 0.5f;
    const float side = length * std::tan(fov * 0.5f);
    // Between the middles of the near and the far face, whichever hand the matrices are for.
    kmVec3 forward = corners[4] + corners[7] - corners[0] - corners[3];
    kmVec3Normalize(&forward, &forward);
    radius = Distance(kmVec3(0, 0, middle), kmVec3(side, side, length));
    center = eye + forward * middle;
}

void Frustum::CalculateFrustumLH(const kmMat4* view, const kmMat4* proj, const kmVec3* eye, float zNear,
                                 float zFar, float fov)
{
    SetCorners(*view, *proj, -1);
    planes = PlanesThrough(corners, kGridPlanes);
    SetSphere(*eye, zNear, zFar, fov);
}

void Frustum::CalculateFrustum(const kmMat4* view, const kmMat4* proj, const kmVec3* eye, float zNear,
                               float zFar, float fov)
{
    SetCorners(*view, *proj, 0);
    planes = PlanesThrough(corners, kTurnedGridPlanes);
    SetSphere(*eye, zNear, zFar, fov);
}

void Frustum::CalculateFrustum(const Camera* camera)
{
    SetCorners(*camera->GetViewMatrix(), *camera->GetProjMatrix(), 0);
    // The camera builds left-handed matrices, so the grid planes face inwards without being
    // turned.
    planes = PlanesThrough(corners, kGridPlanes);
    SetSphere(camera->position, camera->zNear, camera->zFar, kmDegreesToRadians(camera->fovY));
}

void Frustum::CalculateFrustum(const tagRECT* viewport, const kmMat4* view, const kmMat4* proj, float zNear,
                               float zFar, const tagPOINT& a, const tagPOINT& b, int minSize)
{
    const int width = std::abs(a.x - b.x);
    const int height = std::abs(a.y - b.y);
    // A tap, rather than a rectangle drawn by a finger, is the middle of what it picks.
    const int shift = width < minSize && height < minSize ? minSize / 2 : 0;
    // With minSize 10, a tap at x = 100 gives 95 to 105. A drag from 100 to 140 that is only 4
    // high isn't shifted: it keeps its x range and grows downwards to 10.
    const int left = std::min(a.x, b.x) - shift;
    const int top = std::min(a.y, b.y) - shift;
    const int right = left + std::max(width, minSize);
    const int bottom = top + std::max(height, minSize);

    const PixelView pixels(*viewport, *view, *proj);
    const kmVec3 directions[] = {pixels.Direction(left, top), pixels.Direction(right, top),
                                 pixels.Direction(right, bottom), pixels.Direction(left, bottom)};
    // The directions reach depth 1, so multiplying by zNear and zFar puts the corners on flat
    // planes at those depths, not at equal distances from the eye.
    for (int i = 0; i < 4; ++i) {
        corners[i] = pixels.Eye() + directions[i] * zNear;
        corners[4 + i] = pixels.Eye() + directions[i] * zFar;
    }
    cornersGoRound = true;
    planes = PlanesThrough(corners, kRoundPlanes);
}

bool Frustum::TestPointInside(const kmVec3* point) const
{
    return IsInside(planes, *point);
}

bool Frustum::TestPointAtNearPlaneBackside(const kmVec3* point) const
{
    return Distance(planes[0], *point) < 0;
}

bool Frustum::TestBoundingBoxIntersected(const BoundingBox* box) const
{
    return MayIntersect(planes, box->corners);
}

bool Frustum::TestBoundingBoxIntersected(const kmMat4* m, const BoundingBox* box) const
{
    return MayIntersect(planes, Moved(box->corners, *m));
}

bool Frustum::TestBoundingBoxInside(const BoundingBox* box) const
{
    // Corners are enough, since a volume bounded by planes is convex.
    return std::ranges::all_of(box->corners,
                               [this](const kmVec3& corner) { return TestPointInside(&corner); });
}

// The matrix moves only the center, so with a scaling matrix the radius has to come already
// scaled.
bool Frustum::TestBoundingSphereIntesected(const kmMat4* m, const kmVec3* sphereCenter,
                                           float sphereRadius) const
{
    kmVec3 moved;
    return Distance(center, *MathVec3Transform(&moved, sphereCenter, m)) <= sphereRadius + radius;
}

bool Frustum::TestEdgeIntesected(const kmVec3* p0, const kmVec3* p1) const
{
    // The face test is for a segment that passes right through with both ends outside.
    return TestPointInside(p0) || TestPointInside(p1) || Crosses(Between(*p0, *p1), corners, GetTriangles());
}

const Edges& Frustum::GetEdges() const
{
    return cornersGoRound ? kBoxEdges : kGridEdges;
}

const Triangles& Frustum::GetTriangles() const
{
    return cornersGoRound ? kBoxTriangles : kGridTriangles;
}

bool RadialIntersectTriangle(const kmVec3* origin, const kmVec3* dir, const kmVec3* a, const kmVec3* b,
                             const kmVec3* c, float* t, float* u, float* v)
{
    const auto hit = HitTriangle(RayAlong(*origin, *dir), *a, *b, *c);
    if (hit)
        *t = hit->t, *u = hit->u, *v = hit->v;
    return hit.has_value();
}

bool RadialIntersectTriangle(const kmVec3* origin, const kmVec3* dir, const kmVec3* a, const kmVec3* b,
                             const kmVec3* c)
{
    return HitTriangle(RayAlong(*origin, *dir), *a, *b, *c).has_value();
}

bool RadialSegmentIntesectTriangle(const kmVec3* p0, const kmVec3* p1, const kmVec3* a, const kmVec3* b,
                                   const kmVec3* c, float* u, float* v, float* t)
{
    const auto hit = HitTriangle(Between(*p0, *p1), *a, *b, *c);
    if (hit)
        *t = hit->t, *u = hit->u, *v = hit->v;
    return hit.has_value();
}

bool Ray::IntersectTri(const kmVec3* a, const kmVec3* b, const kmVec3* c, float* t, float* u, float* v) const
{
    return RadialIntersectTriangle(&origin, &direction, a, b, c, t, u, v);
}

bool Ray::IntersectTri(const kmVec3* a, const kmVec3* b, const kmVec3* c, kmVec3* point, float* t) const
{
    const auto hit = HitTriangle(RayAlong(origin, direction), *a, *b, *c);
    if (hit)
        *t = hit->t, *point = hit->point;
    return hit.has_value();
}

bool Ray::IntersectTri(const kmVec3* triangle, kmVec3* point, float* t) const
{
    return IntersectTri(&triangle[0], &triangle[1], &triangle[2], point, t);
}

bool Ray::IntersectTri(const kmVec3* a, const kmVec3* b, const kmVec3* c, float* t) const
{
    kmVec3 point;
    // The overload writes a point on every hit, so it needs a place for one even though it's
    // dropped here.
    return IntersectTri(a, b, c, &point, t);
}

bool Ray::TestBoundingBox(const BoundingBox* box) const
{
    return Crosses(RayAlong(origin, direction), box->corners);
}

bool Ray::TestBoundingBox(const BoundingBox* box, kmVec3* hit, float* t) const
{
    return HitNearest(RayAlong(origin, direction), box->corners, kFarthest, hit, t);
}

bool Ray::TestBoundingBox(const kmMat4* m, const BoundingBox* box, kmVec3* hit, float* t) const
{
    // The box is moved to the ray, so the hit point is in the ray's space and t can be compared
    // between boxes with different matrices.
    return HitNearest(RayAlong(origin, direction), Moved(box->corners, *m), kFarthestMoved, hit, t);
}

bool Segment::IntersectTri(const kmVec3* a, const kmVec3* b, const kmVec3* c, float* u, float* v,
                           float* t) const
{
    return RadialSegmentIntesectTriangle(&start, &end, a, b, c, u, v, t);
}

bool Segment::TestBoundingBox(const BoundingBox* box) const
{
    return Crosses(Between(start, end), box->corners);
}

bool Segment::TestBoundingBox(const BoundingBox* box, kmVec3* hit, float* t) const
{
    // A segment's hits have t between about -1 and 1, so the limit never cuts one off and serves
    // only as the value for a miss.
    return HitNearest(Between(start, end), box->corners, kFarthest, hit, t);
}

bool Segment::TestBoundingBox(const kmMat4* m, const BoundingBox* box, kmVec3*, float* t) const
{
    return HitNearest(Between(start, end), Moved(box->corners, *m), kFarthestMoved, nullptr, t);
}

}  // namespace ga::math
