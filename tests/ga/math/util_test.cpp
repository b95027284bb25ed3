/*
 * Tests the small helpers for numbers and colours against literal results, with inputs at the
 * limits of each: malformed texts, swapped bounds, the smallest integer and full colour channels.
 * The random numbers are checked by their distribution over many draws. Colours are packed with
 * alpha in the highest byte.
 */
#include "ga/math/util.h"

#include <climits>

namespace ga::math {
namespace {

TEST(NumbersTest, ReadFromTexts)
{
    // After a leading 0x, characters that aren't hex digits are skipped: 0x1G2 reads as 0x12,
    // which is 18. The prefix counts only at the very start; after a space the text is read as
    // decimal and ends at the x.
    const struct {
        const char* text;
        unsigned int number;
    } cases[] = {
        {"0x1F", 31},
        {"0X1f", 31},
        {"0x1G2", 18},
        {"0x", 0},
        {"0x 1", 1},
        {"0x-1", 1},
        {"12", 12},
        {"-5", -5u},
        {"4294369188", 0xFFF6DFA4},
        {" 0x10", 0},
        {"x12", 0},
        {"0x80000000", 1u << 31},
        {"0xffffffff", UINT_MAX},
        {"", 0},
        {nullptr, 0},
    };
    for (const auto& [text, number] : cases) {
        EXPECT_EQ(str2uint32(text), number) << text;
        EXPECT_EQ(str2int32(text), static_cast<int>(number)) << text;
    }
    EXPECT_EQ(str2int32(L"0x1F"), 31);
    EXPECT_EQ(str2int32(std::wstring(300, L'\x4E2D').c_str()), 0);
    EXPECT_EQ(str2float("-2.5x"), -2.5f);
    EXPECT_EQ(str2float(L"1e2"), 100.0f);
}

TEST(NumbersTest, HashIgnoresCase)
{
    EXPECT_EQ(MathHash(""), 0);
    EXPECT_EQ(MathHash("abc"), 0x64A0AC80);
    EXPECT_EQ(MathHash("ABC"), 0x64A0AC80);
    // 0xD0 and 0xF0 differ by 0x20, just as upper and lower case letters do, but outside ASCII the
    // difference must survive.
    EXPECT_NE(MathHash("\xD6\xD0"), MathHash("\xD6\xF0"));
}

TEST(NumbersTest, ClampAndAbsolute)
{
    EXPECT_EQ(MathClampf(-1, 0, 10), 0);
    // The bounds may come in either order.
    EXPECT_EQ(MathClampf(-1, 10, 0), 0);
    EXPECT_EQ(MathClampf(11, 10, 0), 10);
    EXPECT_EQ(Mathabs(-7), 7);
    // INT_MIN has no positive counterpart in an int.
    EXPECT_EQ(Mathabs(INT_MIN), INT_MIN);
    EXPECT_FALSE(std::signbit(Mathabs(-0.0f)));
}

TEST(NumbersTest, RandomNumbersReachBothEnds)
{
    EXPECT_EQ(MathRandNumber(5, 5), 5);
    // When the upper bound is below the lower one, the first argument comes back.
    EXPECT_EQ(MathRandNumber(7, 3), 7);
    EXPECT_EQ(MathRandFloat(2, 1), 2);
    srand48(1);
    int counts[3] = {};
    for (int i = 0; i < 4000; ++i) {
        ++counts[MathRandNumber(0, 2)];
        const int negative = MathRandNumber(-2, 0);
        EXPECT_TRUE(negative == -1 || negative == 0);
        EXPECT_GE(MathRandNumber(0, INT_MAX), 0);
        const float real = MathRandFloat(-1, 1);
        EXPECT_TRUE(real >= -1 && real <= 1);
    }
    // Rounding gives each end half the share of the number between them: 1000, 2000 and 1000 of
    // 4000 draws. The tolerance of 150 is more than four standard deviations.
    EXPECT_NEAR(counts[0], 1000, 150);
    EXPECT_NEAR(counts[1], 2000, 150);
}

TEST(ColorsTest, MixByChannel)
{
    // 0x80 * 0x40 / 256 = 0x20, while 0xFF * 0xFF / 256 = 0xFE, so even full channels lose a
    // little. Sums stop at 0xFF. Alpha becomes 0xFF whatever the inputs hold.
    EXPECT_EQ(MulColor(0x0080FF80, 0x0040FF20), 0xFF20FE10);
    EXPECT_EQ(AddColor(0x001000F0, 0x00200020), 0xFF3000FF);
    EXPECT_EQ(ColorLerp(0x10FF20F0, 0xF080E010, 0.5f), 0x80BF8080);
    // 32 + 192 * 0.999 = 223.8 is cut down to 223, not rounded.
    EXPECT_EQ(ColorLerp(0x00000020, 0x000000E0, 0.999f), 0xDFu);
    EXPECT_EQ(ColorLerp(0x12345678, 0x87654321, 0), 0x12345678u);
    EXPECT_EQ(ColorLerp(0x12345678, 0x87654321, 1), 0x87654321u);
}

TEST(ColorsTest, AsFloats)
{
    const FourFloatColor black(0xFF000000);
    EXPECT_EQ(black.a, 255);
    EXPECT_EQ(static_cast<unsigned int>(black), 0x01000000u);
    EXPECT_EQ(static_cast<unsigned int>(FourFloatColor(0, 0, 0, 1)), 0xFF000000);
    // Components count as equal when they are within about 0.001.
    EXPECT_EQ(FourFloatColor(1, 2, 3, 4), FourFloatColor(1, 2, 3.0009f, 4));
    EXPECT_NE(FourFloatColor(1, 2, 3, 4), FourFloatColor(1, 2, 3.0011f, 4));
    EXPECT_EQ(2 * FourFloatColor(1, 2, 3, 4) - FourFloatColor(1, 1, 1, 1) / 2,
              FourFloatColor(1.5f, 3.5f, 5.5f, 7.5f));

    const FourFloatColor from(0, 0, 0, 0), to(1, 2, 3, 4);
    FourFloatColor between;
    ColorLerp(&between, &from, &to, 0.25f);
    EXPECT_EQ(between, FourFloatColor(0.25f, 0.5f, 0.75f, 1));
}

}  // namespace
}  // namespace ga::math
