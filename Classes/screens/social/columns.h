// How much room a text has whose control shows no more than where its column lies: it reaches to the next
// column.
#pragma once

#include <algorithm>
#include <cmath>
#include <initializer_list>

#include "Classes/kit/page.h"

// For a text that begins at the column's left edge, within an area.
inline float RoomFrom(Page& page, unsigned column, std::initializer_list<unsigned> others, unsigned area)
{
    const float left = page.RectOf(column).left;
    float end = page.RectOf(area).right;
    for (const unsigned id : others) {
        if (const float next = page.RectOf(id).left; next > left)
            end = std::min(end, next);
    }
    return end - left;
}

// For a text that is centred under the column's heading: half the way to the next heading at either side, or
// all of its own.
inline float RoomUnder(Page& page, unsigned heading, std::initializer_list<unsigned> others)
{
    const float middle = Centre(page.RectOf(heading)).x;
    float room = ScreenRect().Width();
    for (const unsigned id : others) {
        if (!IsEmpty(page.RectOf(id)))
            room = std::min(room, std::abs(Centre(page.RectOf(id)).x - middle));
    }
    return std::max(room, page.RectOf(heading).Width());
}
