// The game's clock: one step a frame, scaled by a ratio and stoppable, beside a counter of real time.
#pragma once

#include <cstdint>
#include <ctime>
#include <functional>

namespace platform {

class Clock {
public:
    // Takes the step of one frame. The first step is 0.
    void tick();

    // Scaled milliseconds since the start, and those of the last step.
    uint32_t gameMs() const { return gameMs_; }
    uint32_t frameMs() const { return frameMs_; }
    // Unscaled milliseconds since the start, counted frame by frame.
    uint32_t realMs() const { return static_cast<uint32_t>(static_cast<uint64_t>(realMs_)); }
    // Unscaled seconds of the last step.
    float delta() const { return delta_; }

    // Unscaled milliseconds as the source has them now; wraps. Runs on within a frame and during a pause.
    uint32_t nowMs() const;
    // Seconds since 1970, in place of the system's: with a source of its own the clock begins at noon of one
    // fixed Wednesday, so that every run meets the same days.
    std::time_t calendar() const;

    // 1 is normal speed, below it slow motion; holds from the next step on.
    void setRatio(float ratio) { ratio_ = ratio; }
    void stop(bool stopped) { stopped_ = stopped; }
    bool isStopped() const { return stopped_; }

    // The next step is 0 however long it took, as after a pause.
    void skipNextStep() { skip_ = true; }

    // Where the time comes from, in microseconds; a negative value means it can't be read. Empty: the
    // system's steady clock. Starts the measuring anew.
    void setSource(std::function<int64_t()> microseconds);

private:
    std::function<int64_t()> source_;
    int64_t last_ = -1;
    double realMs_ = 0;
    uint32_t gameMs_ = 0;
    uint32_t frameMs_ = 0;
    float delta_ = 0;
    float ratio_ = 1;
    bool stopped_ = false;
    bool skip_ = false;
};

Clock& gameClock();

// Milliseconds of the system's steady clock, now; wraps. For waiting on the system; the game reads its Clock.
uint32_t steadyMs();

// True once `length` milliseconds have passed between two readings of one wrapping clock.
constexpr bool elapsed(uint32_t since, uint32_t now, uint32_t length)
{
    return now - since >= length;
}

}  // namespace platform
