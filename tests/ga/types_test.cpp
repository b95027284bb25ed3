/*
 * Checks the point test of a rectangle, whose numbers are left, right, top and bottom with the
 * edges included, and the conversion of colour words. Red comes first in the floats and alpha
 * last, so 0x80 gives 128 / 255 = 0.502 for green.
 */
#include "ga/types.h"

#include <gmock/gmock.h>

TEST(Types, EdgesBelongToARectangle)
{
    const RECTF rect{10, 20, 30, 40};
    for (const POINTF inside : {POINTF{10, 30}, POINTF{20, 40}, POINTF{15, 35}})
        EXPECT_TRUE(PtInRectF(&rect, inside)) << inside.x << ", " << inside.y;
    for (const POINTF outside : {POINTF{9.9f, 35}, POINTF{20.1f, 35}, POINTF{15, 29.9f}, POINTF{15, 40.1f}})
        EXPECT_FALSE(PtInRectF(&rect, outside)) << outside.x << ", " << outside.y;
}

TEST(Types, ColorWordsBecomeBytesAndFloats)
{
    EXPECT_EQ(SwapRedBlue(0x12345678), 0x12785634u);
    EXPECT_THAT(ColorToFloats(0x00FF8000), testing::ElementsAre(1, testing::FloatNear(0.502f, 0.001f), 0, 0));
}
