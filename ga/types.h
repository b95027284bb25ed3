// The plain values everybody shares: points, rectangles and colour words.
#pragma once

#include <array>
#include <cstdint>

#include "platform/types.h"

// A point in design units, y upward.
using POINTF = platform::Point;

// Mind the order: left, right, top, bottom, with left <= right and top <= bottom. On the screen, where y
// grows upward, top is therefore the lower edge; in a texture, measured from its first row, it is the upper
// one.
struct RECTF {
    float left = 0;
    float right = 0;
    float top = 0;
    float bottom = 0;

    float Width() const { return right - left; }
    float Height() const { return bottom - top; }
    bool operator==(const RECTF&) const = default;
};

// Pixels, y downward.
struct tagPOINT {
    int32_t x = 0;
    int32_t y = 0;
};

// Pixels; right and bottom belong to the rectangle, so its width is right - left + 1.
struct tagRECT {
    int32_t left = 0;
    int32_t top = 0;
    int32_t right = 0;
    int32_t bottom = 0;
};

// The edges belong to the rectangle.
inline bool PtInRectF(const RECTF* rect, POINTF point)
{
    return rect->left <= point.x && point.x <= rect->right && rect->top <= point.y && point.y <= rect->bottom;
}

// A colour word is 0xAARRGGBB. Vertex arrays and images hold the bytes R, G, B, A in memory, which reads as
// 0xAABBGGRR: this turns either into the other.
constexpr uint32_t SwapRedBlue(uint32_t color)
{
    return (color & 0xFF00FF00) | (color >> 16 & 0xFF) | (color & 0xFF) << 16;
}

// Red, green, blue and alpha of a colour word from 0 to 1, as shaders take them.
constexpr std::array<float, 4> ColorToFloats(uint32_t color)
{
    const auto channel = [color](int shift) { return static_cast<float>(color >> shift & 0xFF) / 255.0f; };
    return {channel(16), channel(8), channel(0), channel(24)};
}
