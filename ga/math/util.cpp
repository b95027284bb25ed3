/*
 * Hashes names, draws random numbers, reads numbers from text and does arithmetic on colours.
 * Integer parsing funnels into str2uint32, whose 32 bits the signed forms reinterpret. Packed
 * colours go through mixColors, which takes the rule for one byte as a lambda and puts the bytes
 * together again, while FourFloatColor does its arithmetic in floats.
 */
#include "ga/math/util.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <cstring>
#include <cwchar>

#include "ga/language/encoding.h"

namespace ga::math {

namespace {

// From 0 to 1; the largest draws round up to 1 itself.
float randomUnit()
{
    return static_cast<float>(lrand48()) * 0x1p-31f;
}

int hexDigit(char c)
{
    if (c >= '0' && c <= '9')
        return c - '0';
    if (c >= 'a' && c <= 'f')
        return c - 'a' + 10;
    if (c >= 'A' && c <= 'F')
        return c - 'A' + 10;
    return -1;
}

// Reads the digits from the last one on and passes over everything else, the "x" too.
unsigned int hexNumber(const char* text)
{
    unsigned int sum = 0;
    unsigned int place = 0;
    for (size_t i = std::strlen(text); i-- > 0;) {
        const int digit = hexDigit(text[i]);
        if (digit < 0)
            continue;
        // Each place is worth four bits: "0x1F" gives 15 * 1 + 1 * 16 = 31, and the leading 0 adds
        // nothing. Shifting by 32 or more would be undefined, so places from the ninth on take a
        // fixed weight.
        const unsigned int weight = place < 8 ? 1u << (4 * place) : UINT32_MAX;
        sum += static_cast<unsigned int>(digit) * weight;
        ++place;
    }
    return sum;
}

// Calls `mix` with each byte of two colours, from blue up to alpha.
template <class Mix>
unsigned int mixColors(unsigned int a, unsigned int b, Mix mix)
{
    unsigned int result = 0;
    for (int shift = 0; shift < 32; shift += 8) {
        const int mixed = mix(static_cast<int>(a >> shift & 0xFF), static_cast<int>(b >> shift & 0xFF));
        // The mask keeps a negative or too large result from spilling into the next byte.
        result |= (static_cast<unsigned int>(mixed) & 0xFF) << shift;
    }
    return result;
}

constexpr unsigned int kOpaque = 0xFF000000;

}  // namespace

// Multiplies by the 32-bit FNV prime, then xors in the upper-cased byte. Starting from 0, empty
// text gives 0 and "a" gives 65. The text must not be null.
int MathHash(const char* text)
{
    uint32_t hash = 0;
    for (; *text; ++text) {
        const auto c = static_cast<unsigned char>(*text);
        hash = hash * 16777619u ^ (c >= 'a' && c <= 'z' ? c - 'a' + 'A' : c);
    }
    return static_cast<int>(hash);
}

int MathRandNumber(int a, int b)
{
    if (a >= b)
        return a;
    const float range = static_cast<float>(static_cast<int64_t>(b) - a);
    // From 1 to 3 this draws 1.5 to 3.5, cut to 1, 2 or 3; the pieces at the ends are half as
    // wide.
    const float drawn = range * randomUnit() + static_cast<float>(a) + 0.5f;
    return static_cast<int>(std::min(static_cast<int64_t>(drawn), static_cast<int64_t>(b)));
}

float MathRandFloat(float a, float b)
{
    return a >= b ? a : a + (b - a) * randomUnit();
}

float MathClampf(float value, float a, float b)
{
    // std::clamp is undefined when its lower bound lies above the upper one.
    return std::clamp(value, std::min(a, b), std::max(a, b));
}

float Mathabs(float value)
{
    return std::fabs(value);
}

int Mathabs(int value)
{
    // Negating as unsigned avoids signed overflow; the lowest int comes back unchanged, still
    // negative.
    return value < 0 ? static_cast<int>(0u - static_cast<unsigned int>(value)) : value;
}

unsigned int str2uint32(const char* text)
{
    if (!text)
        return 0;
    if (text[0] == '0' && (text[1] == 'x' || text[1] == 'X'))
        return hexNumber(text);
    // Read in 64 bits, then cut to 32: "4294967295" keeps its value, and "-1" ends up as the same
    // bits.
    return static_cast<unsigned int>(std::strtoll(text, nullptr, 10));
}

int str2int32(const char* text)
{
    return static_cast<int>(str2uint32(text));
}

int str2int32(const wchar_t* text)
{
    char utf8[1024] = {};  // room for the longest text that is converted
    int size = sizeof utf8 - 1;
    if (!text || !language::ucs2_to_utf8(text, utf8, &size))
        return 0;
    return str2int32(utf8);
}

float str2float(const char* text)
{
    return text ? static_cast<float>(std::strtod(text, nullptr)) : 0;
}

float str2float(const wchar_t* text)
{
    return text ? static_cast<float>(std::wcstod(text, nullptr)) : 0;
}

unsigned int MulColor(unsigned int a, unsigned int b)
{
    return mixColors(a, b, [](int x, int y) { return x * y / 256; }) | kOpaque;
}

unsigned int AddColor(unsigned int a, unsigned int b)
{
    return mixColors(a, b, [](int x, int y) { return std::min(x + y, 255); }) | kOpaque;
}

unsigned int ColorLerp(unsigned int a, unsigned int b, float t)
{
    // t in 256ths: half way from 0 to 255 is 128 * 255 >> 8 = 127, and t = 1 gives exactly b.
    const int k = t > 0 ? static_cast<int>(t * 256) : 0;
    return mixColors(a, b, [k](int x, int y) { return (k * (y - x) + x * 256) >> 8; });
}

void ColorLerp(FourFloatColor* out, const FourFloatColor* a, const FourFloatColor* b, float t)
{
    *out = *a + (*b - *a) * t;
}

FourFloatColor::FourFloatColor(unsigned int color)
    : r(static_cast<float>(color >> 16 & 0xFF)),
      g(static_cast<float>(color >> 8 & 0xFF)),
      b(static_cast<float>(color & 0xFF)),
      a(static_cast<float>(color >> 24))
{
}

FourFloatColor::operator unsigned int() const
{
    const auto byte = [](float part) { return part > 0 ? static_cast<unsigned int>(part * 255) & 0xFF : 0; };
    return byte(a) << 24 | byte(r) << 16 | byte(g) << 8 | byte(b);
}

FourFloatColor& FourFloatColor::operator+=(const FourFloatColor& o)
{
    return *this = {r + o.r, g + o.g, b + o.b, a + o.a};
}

FourFloatColor& FourFloatColor::operator-=(const FourFloatColor& o)
{
    return *this = {r - o.r, g - o.g, b - o.b, a - o.a};
}

FourFloatColor& FourFloatColor::operator*=(float factor)
{
    return *this = {r * factor, g * factor, b * factor, a * factor};
}

FourFloatColor& FourFloatColor::operator/=(float divisor)
{
    return *this = {r / divisor, g / divisor, b / divisor, a / divisor};
}

bool FourFloatColor::operator==(const FourFloatColor& o) const
{
    // Not transitive: 0 matches 0.0008 and that matches 0.0016, but 0 does not match 0.0016.
    const auto near = [](float x, float y) { return std::abs(static_cast<double>(x - y)) <= 0.001; };
    return near(r, o.r) && near(g, o.g) && near(b, o.b) && near(a, o.a);
}

}  // namespace ga::math
