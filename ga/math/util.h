// Hash, random numbers, text to number, and colours.
#pragma once

#include <cstdint>

namespace ga::math {

// Ignores the case of ASCII letters; names of server variables and pictures are looked up by it.
int MathHash(const char* text);

// Both ends can come out, each half as often as any number between. `a` when it isn't below `b`.
int MathRandNumber(int a, int b);
float MathRandFloat(float a, float b);

// The bounds may be given in either order.
float MathClampf(float value, float a, float b);
float Mathabs(float value);
int Mathabs(int value);

// Decimal, or hexadecimal behind "0x"; 0 for null and for what is no number.
int str2int32(const char* text);
int str2int32(const wchar_t* text);
unsigned int str2uint32(const char* text);
float str2float(const char* text);
float str2float(const wchar_t* text);

// Colours are 0xAARRGGBB. The first two give full alpha.
unsigned int MulColor(unsigned int a, unsigned int b);
unsigned int AddColor(unsigned int a, unsigned int b);
unsigned int ColorLerp(unsigned int a, unsigned int b, float t);

// A colour to calculate with. Beware: made from a packed colour its parts run from 0 to 255, but packing
// takes them as 0 to 1.
struct FourFloatColor {
    float r = 0;
    float g = 0;
    float b = 0;
    float a = 0;

    FourFloatColor() = default;
    FourFloatColor(float red, float green, float blue, float alpha) : r(red), g(green), b(blue), a(alpha) {}
    explicit FourFloatColor(unsigned int color);
    explicit operator unsigned int() const;

    FourFloatColor& operator+=(const FourFloatColor& o);
    FourFloatColor& operator-=(const FourFloatColor& o);
    FourFloatColor& operator*=(float factor);
    FourFloatColor& operator/=(float divisor);
    FourFloatColor operator+() const { return *this; }
    FourFloatColor operator-() const { return {-r, -g, -b, -a}; }

    // Equal when no part differs by more than 0.001.
    bool operator==(const FourFloatColor& o) const;
};

inline FourFloatColor operator+(FourFloatColor a, const FourFloatColor& b)
{
    return a += b;
}
inline FourFloatColor operator-(FourFloatColor a, const FourFloatColor& b)
{
    return a -= b;
}
inline FourFloatColor operator*(FourFloatColor color, float factor)
{
    return color *= factor;
}
inline FourFloatColor operator*(float factor, FourFloatColor color)
{
    return color *= factor;
}
inline FourFloatColor operator/(FourFloatColor color, float divisor)
{
    return color /= divisor;
}

void ColorLerp(FourFloatColor* out, const FourFloatColor* a, const FourFloatColor* b, float t);

}  // namespace ga::math
