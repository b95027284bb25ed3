/*
 * Pins down the conventions of the km types: argument order, memory layout, multiplication order,
 * and what happens to a result when a function fails. Matrices are given to the constructor row by
 * row but compared in storage order, so the expected lists look transposed. kCounting has a
 * different number in every place, which shows where an element lands, and it also serves as the
 * matrix without an inverse.
 */
#include "ga/math/km.h"

#include "tests/support/floats.h"

namespace {

const kmMat4 kCounting(1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16);

kmMat4 Identity()
{
    kmMat4 identity;
    return *kmMat4Identity(&identity);
}

}  // namespace

TEST(Km, OperatorsWorkOnEveryComponent)
{
    const kmVec3 a(1, -2, 3), b(10, 20, 30);
    EXPECT_THAT(Floats(2 * (a + b) - b / 10), Near({21, 34, 63}));
    EXPECT_THAT(Floats(-a), Near({-1, 2, -3}));
    kmVec2 v(1, 2);
    v += {3, 4};
    v *= 3;
    EXPECT_THAT(Floats(v), Near({12, 18}));
    EXPECT_THAT(Floats(kmVec4(1, 2, 3, 4) / 2), Near({0.5f, 1, 1.5f, 2}));

    // kmMat4MatScalar adds the scaled matrix to what the result already holds, so the result must
    // be initialized first.
    kmMat4 sum = Identity();
    kmMat4MatScalar(&sum, &kCounting, 2);
    EXPECT_THAT(Floats(sum), testing::ElementsAreArray(Floats(Identity() + kCounting * 2)));
}

TEST(Km, MatricesAreListedRowByRowAndStoredColumnByColumn)
{
    kmMat4 m = kCounting;
    EXPECT_THAT(Floats(m), Near({1, 5, 9, 13, 2, 6, 10, 14, 3, 7, 11, 15, 4, 8, 12, 16}));
    EXPECT_EQ(m(0, 1), 2);
    // With an index out of range a mutable matrix hands out its first element, so a write through
    // it would change m[0]. A const matrix gives 0 instead.
    EXPECT_EQ(&m(4, 0), &m.m[0]);
    EXPECT_EQ(kCounting(4, 0), 0);

    kmMat3 small(1, 2, 3, 4, 5, 6, 7, 8, 9);
    EXPECT_THAT(Floats(small), Near({1, 4, 7, 2, 5, 8, 3, 6, 9}));
    // kmMat3 counts rows and columns from 1, unlike kmMat4, so 0 is already out of range here.
    EXPECT_EQ(&small(1, 1), &small.m[0]);
    EXPECT_EQ(&small(3, 3), &small.m[8]);
    EXPECT_EQ(&small(0, 1), &small.m[0]);
    EXPECT_EQ(std::as_const(small)(1, 4), 0);
}

TEST(Km, TheRightFactorAppliesFirst)
{
    kmMat4 move;
    kmMat4Translation(&move, 1, 2, 3);
    const kmMat4 doubled(2, 0, 0, 0, 0, 2, 0, 0, 0, 0, 2, 0, 0, 0, 0, 1);
    const kmMat4 moveThenDouble = doubled * move;
    // The translation (1, 2, 3) comes first and is doubled to (2, 4, 6); in the other order it
    // would stay as it is.
    EXPECT_THAT(Floats(moveThenDouble), Near({2, 0, 0, 0, 0, 2, 0, 0, 0, 0, 2, 0, 2, 4, 6, 1}));
    kmMat4 inPlace = doubled;
    inPlace *= move;
    EXPECT_EQ(Floats(inPlace), Floats(moveThenDouble));

    const kmMat3 move2(1, 0, 5, 0, 1, 6, 0, 0, 1), doubled2(2, 0, 0, 0, 2, 0, 0, 0, 1);
    EXPECT_THAT(Floats(doubled2 * move2), Near({2, 0, 0, 0, 2, 0, 10, 12, 1}));
}

TEST(Km, InverseUndoesAMatrixOrLeavesTheResultAlone)
{
    const kmMat4 m(2, 1, 0, 3, 0, 1, 4, 0, 1, 0, 1, 1, 0, 2, 0, 1);
    EXPECT_FLOAT_EQ(kmMat4Determinant(&m), -2);
    // Input and result may be the same matrix.
    kmMat4 inverse = m;
    ASSERT_EQ(kmMat4Inverse(&inverse, &inverse), &inverse);
    EXPECT_THAT(Floats(m * inverse), Near(Floats(Identity())));

    // The rows of kCounting rise in equal steps, so its determinant is 0. The failure shows in the
    // null result.
    kmMat4 untouched = kCounting;
    EXPECT_EQ(kmMat4Inverse(&untouched, &kCounting), nullptr);
    EXPECT_EQ(Floats(untouched), Floats(kCounting));
}

TEST(Km, LerpGoesOnBeyondItsEnds)
{
    const kmVec3 a(1, 2, 3), b(5, 10, -3);
    kmVec3 out;
    EXPECT_THAT(Floats(*KmVec3Lerp(&out, &a, &b, 0.25f)), Near({2, 4, 1.5f}));
    // The factor isn't clamped: 1 + 2 * 4 = 9.
    EXPECT_THAT(Floats(*KmVec3Lerp(&out, &a, &b, 2)), Near({9, 18, -9}));
}

TEST(Km, PerspectiveNeedsAVolume)
{
    kmMat4 m;
    ASSERT_TRUE(kmMat4PerspectiveProjectionLH(&m, 60, 1.5f, 1, 100));
    // The cotangent of 30 degrees is 1.7321, and 1.1547 after division by the aspect. The factor
    // 100 / 99 takes near to depth 0 and far to depth 1.
    EXPECT_THAT(Floats(m), Near({1.1547f, 0, 0, 0, 0, 1.7321f, 0, 0, 0, 0, 1.0101f, 1, 0, 0, -1.0101f, 0}));
    // An empty depth range, an aspect of 0 and an angle of 0 would each lead to a division by
    // zero.
    EXPECT_FALSE(kmMat4PerspectiveProjectionLH(&m, 60, 1.5f, 1, 1));
    EXPECT_FALSE(kmMat4PerspectiveProjectionLH(&m, 60, 0, 1, 100));
    EXPECT_FALSE(kmMat4PerspectiveProjectionLH(&m, 0, 1.5f, 1, 100));
}

TEST(Km, LookAtTakesAnUpVectorOfAnyLength)
{
    const kmVec3 eye(0, 0, -5), center(0, 0, 0);
    for (const float length : {1.0f, 2.0f}) {
        const kmVec3 up(0, length, 0);
        kmMat4 m;
        EXPECT_THAT(Floats(*kmMat4LookAtLH(&m, &eye, &center, &up)),
                    Near({1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 5, 1}));
    }
}

TEST(Km, ARayCrossesSegmentsAheadOfIt)
{
    const kmRay2 ray{{0, 0}, {1, 1}};
    struct {
        kmVec2 a, b;
        bool crosses;
    } const cases[] = {
        {{0, 20}, {20, 0}, true},    // far beyond the length of its direction
        {{10, 10}, {20, 0}, true},   // at an end of the segment
        {{-1, 0}, {0, -1}, false},   // behind
        {{11, 10}, {20, 0}, false},  // beside the segment
        {{1, 0}, {2, 1}, false},     // parallel
    };
    for (const auto& [a, b, crosses] : cases) {
        // No case crosses at (-1, -1), so finding it afterwards proves that a miss leaves the
        // result alone.
        kmVec2 hit(-1, -1);
        EXPECT_EQ(kmRay2IntersectLineSegment(&ray, &a, &b, &hit), crosses) << a.x << ", " << a.y;
        EXPECT_THAT(Floats(hit), crosses ? Near({10, 10}) : Near({-1, -1}));
    }
}
