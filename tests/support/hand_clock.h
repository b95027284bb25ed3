// The game's clock driven by hand while the object lives.
#pragma once

#include <cstdint>

#include "platform/clock.h"

class HandClock {
public:
    HandClock()
    {
        platform::gameClock().setSource([this] { return microseconds_; });
        platform::gameClock().tick();
    }
    ~HandClock() { platform::gameClock().setSource({}); }
    HandClock(const HandClock&) = delete;

    // One frame of this length.
    void pass(int milliseconds)
    {
        lag(milliseconds);
        platform::gameClock().tick();
    }
    // So much of a frame.
    void lag(int milliseconds) { microseconds_ += int64_t{1000} * milliseconds; }

private:
    int64_t microseconds_ = 0;
};
