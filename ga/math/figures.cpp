/*
 * Tests whether two plane figures touch, by reducing each pair to a few plain tests. Upright
 * rectangles are compared by their ranges; a circle is replaced by a square inside it, helped out
 * by distance tests on corners; figures with four free corners are compared edge by edge. The edge
 * test casts a ray along one segment and accepts only a crossing nearer than the segment's end.
 */
#include "ga/math/figures.h"

#include <algorithm>
#include <array>

namespace ga::math {

namespace {

bool Overlap(const auto& a, const auto& b)
{
    return a.left <= b.right && b.left <= a.right && a.top <= b.bottom && b.top <= a.bottom;
}

using Points = std::array<kmVec2, 4>;

Points CornersOf(const tagQuad& quad)
{
    return {quad.c0, quad.c1, quad.c2, quad.c3};
}

tagQuad QuadOf(const RECTF& rect)
{
    // The corners go round the rectangle, because CheckQuadIsIntersect takes neighbours as edges;
    // another order could turn two sides into diagonals.
    return {
        {rect.left, rect.top}, {rect.right, rect.top}, {rect.right, rect.bottom}, {rect.left, rect.bottom}};
}

// The square whose corners lie (nearly) on the circle.
RECTF SquareInside(float x, float y, float r)
{
    const auto half = static_cast<float>(r / 1.414);
    return {x - half, x + half, y - half, y + half};
}

bool HoldsAny(float x, float y, float r, const Points& points)
{
    return std::ranges::any_of(points, [=](const kmVec2& point) {
        const kmVec2 way = point - kmVec2(x, y);
        return kmVec2Length(&way) < r;
    });
}

bool IsWithin(const RECTF& rect, float x, float y)
{
    return rect.left < x && x < rect.right && rect.top < y && y < rect.bottom;
}

}  // namespace

bool CheckRectIsIntersect(RECTF a, RECTF b)
{
    return Overlap(a, b);
}

bool CheckRectIsIntersect(tagRECT a, tagRECT b)
{
    return Overlap(a, b);
}

bool CheckRoundIsIntersectRect(float x, float y, float r, RECTF rect)
{
    // The square leaves out the bulges of the circle. With r 10 around (0, 0) it ends at x 7.07,
    // so a rectangle from (8, -50) to (20, 50) misses it and has no corner in the circle; only the
    // point (10, 0) finds it.
    return CheckRectIsIntersect(SquareInside(x, y, r), rect) || HoldsAny(x, y, r, CornersOf(QuadOf(rect))) ||
           IsWithin(rect, x - r, y) || IsWithin(rect, x + r, y) || IsWithin(rect, x, y - r) ||
           IsWithin(rect, x, y + r);
}

bool CheckRayIntersectLineSegment(const kmRay2* ray, const kmVec2* a, const kmVec2* b, kmVec2* hit)
{
    return kmRay2IntersectLineSegment(ray, a, b, hit);
}

bool CheckLineSegmentIntersectLineSegment(const kmVec2* p0, const kmVec2* p1, const kmVec2* q0,
                                          const kmVec2* q1, kmVec2*)
{
    const kmRay2 ray{*p0, *p1 - *p0};
    kmVec2 hit;
    if (!kmRay2IntersectLineSegment(&ray, q0, q1, &hit))
        return false;
    const kmVec2 way = hit - *p0;
    return kmVec2Length(&way) < kmVec2Length(&ray.dir);
}

bool CheckQuadIsIntersect(const tagQuad& a, const tagQuad& b)
{
    const Points from = CornersOf(a), to = CornersOf(b);
    // A crossing at the end of one edge is picked up at the start of the next, where a distance of
    // 0 counts, unless the two edges then compared are parallel.
    for (int i = 0; i < 4; ++i)
        for (int j = 0; j < 4; ++j)
            if (CheckLineSegmentIntersectLineSegment(&from[i], &from[(i + 1) % 4], &to[j], &to[(j + 1) % 4],
                                                     nullptr))
                return true;
    return false;
}

bool CheckRectIsIntersectQuad(const RECTF& rect, const tagQuad& quad)
{
    return CheckQuadIsIntersect(QuadOf(rect), quad);
}

bool CheckRoundIsIntersectQuad(float x, float y, float r, const tagQuad& quad)
{
    return CheckRectIsIntersectQuad(SquareInside(x, y, r), quad) || HoldsAny(x, y, r, CornersOf(quad));
}

}  // namespace ga::math
