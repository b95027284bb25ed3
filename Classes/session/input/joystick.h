// The virtual joystick: a finger that drags in the lower left corner of the screen gives one of eight
// directions.
#pragma once

#include "platform/types.h"

class Joystick {
public:
    struct Directions {
        bool left = false;
        bool right = false;
        bool up = false;
        bool down = false;
        bool operator==(const Directions&) const = default;
    };

    // Whether a touch that begins there can take hold of it.
    static bool isInReach(platform::Point point);

    void take(const platform::Touch& touch);
    void release();
    bool isHeld() const { return m_touchId != kNoTouch; }
    bool isHeldBy(const platform::Touch& touch) const { return touch.id == m_touchId; }
    // The base follows a finger that leaves it behind. False while the finger is too near the middle to
    // point.
    bool drag(platform::Point finger);

    // Where the finger points; stays the same while it rests near the middle.
    Directions directions() const { return m_directions; }
    platform::Point centre() const { return m_centre; }
    platform::Point finger() const { return m_finger; }

private:
    static constexpr int kNoTouch = -1;

    int m_touchId = kNoTouch;
    platform::Point m_centre;
    platform::Point m_finger;
    Directions m_directions;
};
