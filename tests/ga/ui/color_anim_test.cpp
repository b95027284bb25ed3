/*
 * Loads colour and texture animations from small XML texts and asks for their state at chosen
 * times. The time of the last complete key is the length of the loop, and between two keys the
 * values are blended.
 */
#include "ga/ui/color_anim.h"

#include "tests/support/temp_folder.h"

using namespace ga::ui;

namespace {

TEST(ColorAnimTest, LoopsBetweenItsKeys)
{
    const TempFolder folder;
    ColorAnim anim;
    anim.color = 0x12345678;
    EXPECT_FALSE(anim.Create("missing.xml"));
    EXPECT_EQ(anim.Calculate(100), 0x12345678);
    EXPECT_TRUE(anim.Create(folder.write("a.xml", "<c>100 0xFF0000FF, 1000 0xFFFF0000, 7</c>").c_str()));
    // 2050 is 50 within the loop of 1000, and until the key at 100 the colour of the animation
    // itself holds. The 7 at the end of the text is an incomplete key and is dropped.
    EXPECT_EQ(anim.Calculate(2050), 0x12345678) << "before the first key";
    EXPECT_EQ(anim.Calculate(3100), 0xFE0000FE);
    // 550 is halfway between 100 and 1000.
    EXPECT_EQ(anim.Calculate(2550), 0xFE7E007F);

    ColorAnim still;
    EXPECT_TRUE(still.Create(folder.write("b.xml", "<c>0 0xFF0000FF 0 0xFFFF0000</c>").c_str()));
    EXPECT_EQ(still.Calculate(5), 0xFFFFFFFF) << "a loop without length";
}

TEST(UVAnimTest, MovesSmoothlyUnlessItIsToldNotTo)
{
    const TempFolder folder;
    const struct {
        const char* attribute;
        float offset, scale;
    } cases[] = {{"interpolation='False'", 0.25f, 1.5f}, {"", 0.25f, 1.5f}, {"interpolation='false'", 0, 1}};
    for (const auto& [attribute, offset, scale] : cases) {
        // A key is time, scale and offset. 1500 is 500 in the loop, which gives 1.5 and 0.25; only
        // the lower case false keeps the first key.
        const std::string text =
            std::string("<uv ") + attribute + ">0,1,1,0,0, 1000,2,2,0.5,0.5, 3000,9</uv>";
        UVAnim anim;
        EXPECT_TRUE(anim.Create(folder.write("uv.xml", text).c_str()));
        anim.Calculate(1500);
        EXPECT_FLOAT_EQ(anim.offset.x, offset) << attribute;
        EXPECT_FLOAT_EQ(anim.scale.y, scale) << attribute;
    }
}

}  // namespace
