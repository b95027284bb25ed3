// A state that holds for a while on the game clock: stunned, parrying, invulnerable.
#pragma once

#include <cstdint>

#include "ga/time/time.h"

struct TimedState {
    static constexpr uint32_t kEndless = UINT32_MAX;

    uint32_t start = 0;
    uint32_t length = 0;

    void begin(uint32_t milliseconds) { *this = {ga::time::GetCurTime(), milliseconds}; }
    // What is left of a running state stays if that is more, unless it is endless. 0 always ends it.
    void beginKeepingLonger(uint32_t milliseconds)
    {
        const bool keeps = milliseconds != 0 && length != kEndless && left() > milliseconds;
        begin(keeps ? left() : milliseconds);
    }

    uint32_t age() const { return ga::time::GetCurTime() - start; }
    // Up to and with its last millisecond.
    bool holds() const { return length != 0 && age() <= length; }
    // Without that one.
    bool runs() const { return age() < length; }
    uint32_t left() const { return holds() ? length - age() : 0; }
};
