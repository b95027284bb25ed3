/*
 * Pins down the edge cases of the overlap checks: whether touching counts, and whether a figure
 * wholly inside another does. The answers differ: rectangles that touch intersect, a circle that
 * just touches a rectangle doesn't, and quads report only edges that cross. Square builds the
 * axis-parallel quads for the last test, going round the corners in order.
 */
#include "ga/math/figures.h"

#include <gtest/gtest.h>

using namespace ga::math;

namespace {

tagQuad Square(float from, float to)
{
    return {{from, from}, {to, from}, {to, to}, {from, to}};
}

}  // namespace

TEST(Figures, RectanglesThatTouchIntersect)
{
    // RECTF lists both x bounds and then both y bounds, unlike tagRECT below, which goes left,
    // top, right, bottom.
    const RECTF rect{0, 10, 0, 10};
    EXPECT_TRUE(CheckRectIsIntersect(rect, RECTF{10, 20, 0, 10}));
    EXPECT_FALSE(CheckRectIsIntersect(rect, RECTF{10.1f, 20, 0, 10}));
    EXPECT_TRUE(CheckRectIsIntersect(rect, RECTF{4, 5, 4, 5}));

    const tagRECT pixels{0, 0, 10, 10};
    EXPECT_TRUE(CheckRectIsIntersect(pixels, tagRECT{10, 0, 20, 10}));
    EXPECT_FALSE(CheckRectIsIntersect(pixels, tagRECT{11, 0, 20, 10}));
    EXPECT_FALSE(CheckRectIsIntersect(pixels, tagRECT{0, 11, 10, 20}));
}

TEST(Figures, CirclesReachRectangles)
{
    // The nearest point of the rectangle must be closer than the radius. From (-0.95, -0.1) the
    // corner is 0.955 away, so a radius of 1 reaches it and 0.9 doesn't.
    struct {
        float x, y, r;
        bool touches;
    } const cases[] = {
        {5, 5, 1, true},          {-1, 5, 1.5f, true},          {-1, 5, 0.9f, false},
        {12, 5, 2, false},        {12, 5, 2.1f, true},          {5, -1, 1.2f, true},
        {-1, -1, 1, false},       {-0.95f, -0.1f, 1, true},     {-0.95f, -0.1f, 0.9f, false},
        {10.95f, 10.1f, 1, true}, {10.95f, 10.1f, 0.9f, false}, {10.95f, -0.1f, 1, true},
        {-0.95f, 10.1f, 1, true},
    };
    for (const auto& [x, y, r, touches] : cases)
        EXPECT_EQ(CheckRoundIsIntersectRect(x, y, r, {0, 10, 0, 10}), touches) << x << ", " << y << ", " << r;
}

TEST(Figures, SegmentsCrossBeforeTheirEnd)
{
    const kmVec2 start(0, 0), q0(0, 2), q1(2, 0);
    const auto crosses = [&](kmVec2 end) {
        return CheckLineSegmentIntersectLineSegment(&start, &end, &q0, &q1, nullptr);
    };
    EXPECT_TRUE(crosses({2, 2}));
    EXPECT_FALSE(crosses({0.9f, 0.9f}));
    // Ending exactly on the other segment is no crossing yet.
    EXPECT_FALSE(crosses({1, 1}));
}

TEST(Figures, QuadsIntersectWhereEdgesCross)
{
    EXPECT_TRUE(CheckQuadIsIntersect(Square(0, 2), Square(1, 3)));
    // One square lies inside the other, so no edges cross.
    EXPECT_FALSE(CheckQuadIsIntersect(Square(0.5f, 1.5f), Square(0, 2)));
    EXPECT_FALSE(CheckQuadIsIntersect(Square(0, 2), Square(7, 9)));
    EXPECT_TRUE(CheckRectIsIntersectQuad({1, 3, 1, 3}, Square(0, 2)));

    EXPECT_FALSE(CheckRoundIsIntersectQuad(5, 5, 1, Square(0, 10)));
    // The left edge is 1 away, yet 1.5 reaches it and 1.3 doesn't: towards a quad, a circle's
    // reach is shorter than its radius.
    EXPECT_TRUE(CheckRoundIsIntersectQuad(-1, 5, 1.5f, Square(0, 10)));
    EXPECT_FALSE(CheckRoundIsIntersectQuad(-1, 5, 1.3f, Square(0, 10)));
    EXPECT_TRUE(CheckRoundIsIntersectQuad(0, 0, 0.5f, Square(0, 10)));
}
