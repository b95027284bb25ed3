// The small server's clock and calendar: those of the system, until a fast run hands in its own.
#pragma once

#include <chrono>
#include <cstdint>
#include <ctime>
#include <optional>

#include "platform/clock.h"

namespace host {

// By the local clock. std::localtime would share its result with the game's own thread.
std::tm localTime(std::time_t time);
// The midnight, by the local clock, with which the day of this time began, or another day.
uint32_t midnightOf(uint32_t time, int daysLater = 0);
// The same of its week, which begins with a Monday, and of its month.
uint32_t mondayOf(uint32_t time);
uint32_t monthOf(uint32_t time);

class ServerTime {
public:
    void follow(const platform::Clock& clock) { given_ = {clock.nowMs(), clock.calendar()}; }
    // Lets so much time pass in the calendar alone.
    void skip(uint32_t seconds) { skipped_ += seconds; }

    // Wraps.
    uint32_t ms() const { return given_ ? given_->ms : platform::steadyMs(); }
    // Seconds since 1970.
    uint32_t calendar() const
    {
        return static_cast<uint32_t>(given_ ? given_->calendar : std::time(nullptr)) + skipped_;
    }

    // The same in milliseconds.
    int64_t calendarMs() const
    {
        using namespace std::chrono;
        // A given clock counts both from one second.
        return given_ ? int64_t{calendar()} * 1000 + given_->ms % 1000
                      : duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count() +
                            int64_t{skipped_} * 1000;
    }

private:
    struct Reading {
        uint32_t ms;
        std::time_t calendar;
    };
    std::optional<Reading> given_;
    uint32_t skipped_ = 0;
};

}  // namespace host
