// Plain values that pass between the platform and the game.
#pragma once

#include <cstdint>

namespace platform {

struct Point {
    float x = 0;
    float y = 0;
    bool operator==(const Point&) const = default;
};

struct Size {
    float width = 0;
    float height = 0;
    bool operator==(const Size&) const = default;
};

// One finger, as it was when this was made. Points are in design units, origin lower left, y upward.
struct Touch {
    int id = 0;
    Point start;
    Point previous;
    Point current;
};

enum class TouchPhase { Began, Moved, Ended, Cancelled };

}  // namespace platform
