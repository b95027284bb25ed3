// The numbers that rise from an actor who is hit, healed or rewarded. They stay where they appeared on the
// screen.
#pragma once

#include <array>
#include <cstdint>

#include "Classes/world/world_types.h"
#include "ga/types.h"

class FloatingNumbers {
public:
    struct Number {
        bool isUsed = false;
        bool hasStarted = false;
        uint32_t value = 0;
        E_BLOOD_TYPE kind = BLOOD_OTHER;
        uint32_t start = 0;  // may be yet to come
        POINTF point;
        float scale = 1;
        float alpha = 255;
    };

    // Somewhere on the actor's body. Dropped when ten show already; waits when another has just appeared.
    void add(uint32_t value, E_BLOOD_TYPE kind, const CShape& actor);
    // Once a frame: moves them on and draws them.
    void draw();
    void clear() { m_slots = {}; }

    const std::array<Number, 10>& slots() const { return m_slots; }

private:
    std::array<Number, 10> m_slots;
};
