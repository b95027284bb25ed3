// Rectangles made from others. Mind that `top` is the lower edge on the screen.
#pragma once

#include <algorithm>
#include <cmath>

#include "ga/types.h"

constexpr RECTF Grow(const RECTF& rect, float dx, float dy)
{
    return {rect.left - dx, rect.right + dx, rect.top - dy, rect.bottom + dy};
}

// On every side; less than 0 shrinks it.
constexpr RECTF Grow(const RECTF& rect, float by)
{
    return Grow(rect, by, by);
}

constexpr RECTF Moved(const RECTF& rect, float dx, float dy)
{
    return {rect.left + dx, rect.right + dx, rect.top + dy, rect.bottom + dy};
}

// From its lower left corner.
constexpr RECTF RectAt(float x, float y, float width, float height)
{
    return {x, x + width, y, y + height};
}

// Its corner and its size without their fractions.
inline RECTF Whole(const RECTF& rect)
{
    return RectAt(std::trunc(rect.left), std::trunc(rect.top), std::trunc(rect.Width()),
                  std::trunc(rect.Height()));
}

constexpr POINTF Centre(const RECTF& rect)
{
    return {(rect.left + rect.right) / 2, (rect.top + rect.bottom) / 2};
}

// One of this size around the same centre.
constexpr RECTF CentredIn(const RECTF& rect, float width, float height)
{
    return RectAt(Centre(rect).x - width / 2, Centre(rect).y - height / 2, width, height);
}

// Place `index` of a row of `count` that has `middle` as its middle and the size of its places.
inline RECTF InCentredRow(const RECTF& middle, float gap, int index, int count)
{
    return Moved(middle, (middle.Width() + gap) * static_cast<float>(2 * index + 1 - count) / 2, 0);
}

// What lies in both; empty when nothing does.
constexpr RECTF Overlap(const RECTF& a, const RECTF& b)
{
    const float left = std::max(a.left, b.left), top = std::max(a.top, b.top);
    return {left, std::max(left, std::min(a.right, b.right)), top,
            std::max(top, std::min(a.bottom, b.bottom))};
}

constexpr bool IsEmpty(const RECTF& rect)
{
    return rect.right <= rect.left || rect.bottom <= rect.top;
}

// The smallest around both; an empty one doesn't count.
constexpr RECTF Around(const RECTF& a, const RECTF& b)
{
    if (IsEmpty(a) || IsEmpty(b))
        return IsEmpty(a) ? b : a;
    return {std::min(a.left, b.left), std::max(a.right, b.right), std::min(a.top, b.top),
            std::max(a.bottom, b.bottom)};
}
