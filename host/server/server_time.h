// The small server's clock and calendar: those of the system, until a fast run hands in its own.
#pragma once

#include <cstdint>
#include <ctime>
#include <optional>

#include "platform/clock.h"

namespace host {

class ServerTime {
public:
    void follow(const platform::Clock& clock) { given_ = {clock.nowMs(), clock.calendar()}; }

    // Wraps.
    uint32_t ms() const { return given_ ? given_->ms : platform::steadyMs(); }
    // Seconds since 1970.
    uint32_t calendar() const
    {
        return static_cast<uint32_t>(given_ ? given_->calendar : std::time(nullptr));
    }

private:
    struct Reading {
        uint32_t ms;
        std::time_t calendar;
    };
    std::optional<Reading> given_;
};

}  // namespace host
