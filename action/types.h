// The plain values of animated icons.
#pragma once

#include <cmath>
#include <cstdint>

#include "ga/console/console.h"
#include "ga/math/km.h"

namespace action {

struct Color3B {
    uint8_t r = 0;
    uint8_t g = 0;
    uint8_t b = 0;
    bool operator==(const Color3B&) const = default;

    // Declared const here and defined as constexpr below, because the type is still incomplete
    // inside its own braces.
    static const Color3B WHITE, YELLOW, GREEN, BLUE, RED, MAGENTA, BLACK, ORANGE, GRAY;
};
inline constexpr Color3B Color3B::WHITE = {255, 255, 255};
inline constexpr Color3B Color3B::YELLOW = {255, 255, 0};
inline constexpr Color3B Color3B::GREEN = {0, 255, 0};
inline constexpr Color3B Color3B::BLUE = {0, 0, 255};
inline constexpr Color3B Color3B::RED = {255, 0, 0};
inline constexpr Color3B Color3B::MAGENTA = {255, 0, 255};
inline constexpr Color3B Color3B::BLACK = {0, 0, 0};
inline constexpr Color3B Color3B::ORANGE = {255, 127, 0};
inline constexpr Color3B Color3B::GRAY = {166, 166, 166};

// Whether two points are the same but for rounding.
inline bool vecEquals(kmVec2 a, kmVec2 b)
{
    // From 128 upwards neighbouring floats lie further apart than this, so there coordinates match
    // only when identical.
    return std::abs(a.x - b.x) < 0.00001f && std::abs(a.y - b.y) < 0.00001f;
}

struct Size {
    float width = 0;
    float height = 0;

    Size operator+(const Size& o) const { return {width + o.width, height + o.height}; }
    Size operator-(const Size& o) const { return {width - o.width, height - o.height}; }
    Size operator*(float factor) const { return {width * factor, height * factor}; }
    Size operator/(float divisor) const
    {
        // Written at every division. The cast cuts the fraction off for the log alone: 2.5 is
        // shown as 2, but divides as 2.5.
        ga::console::OutputEx(12, "GaSize division by %d\n", static_cast<int>(divisor));
        return {width / divisor, height / divisor};
    }
    bool equals(const Size& o) const
    {
        // The test is strict and floats from 1 upwards are at least this far apart, so lengths of
        // 1 or more match only when identical.
        constexpr float kRounding = 1.1920929e-7f;
        return std::abs(width - o.width) < kRounding && std::abs(height - o.height) < kRounding;
    }
};

// The edges belong to it.
struct Rect {
    // The corner with the smallest coordinates as long as the size is not negative, which the min
    // and max getters rely on.
    kmVec2 origin = {0, 0};
    Size size;

    float getMinX() const { return origin.x; }
    float getMidX() const { return origin.x + size.width * 0.5f; }
    float getMaxX() const { return origin.x + size.width; }
    float getMinY() const { return origin.y; }
    float getMidY() const { return origin.y + size.height * 0.5f; }
    float getMaxY() const { return origin.y + size.height; }
    bool equals(const Rect& o) const { return vecEquals(origin, o.origin) && size.equals(o.size); }
    // A point is a rectangle of zero size and follows the same edge rule: (10, 10) is inside a 10
    // by 10 rectangle at (0, 0).
    bool containsPoint(kmVec2 p) const { return intersectsRect({p, {}}); }
    bool intersectsRect(const Rect& o) const
    {
        // The spans must meet on both axes; 0 to 10 and 10 to 20 do, since 10 <= 10.
        return getMinX() <= o.getMaxX() && o.getMinX() <= getMaxX() && getMinY() <= o.getMaxY() &&
               o.getMinY() <= getMaxY();
    }
};

}  // namespace action
