/*
 * Measures the time between frames and adds it up twice, unscaled and scaled for the game. tick()
 * reads a source that can be replaced, or else the steady clock; nowMs() and calendar() follow the
 * same source, while steadyMs() ignores it.
 */
#include "platform/clock.h"

#include <chrono>
#include <utility>

namespace platform {

namespace {

int64_t steadyMicroseconds()
{
    using namespace std::chrono;
    return duration_cast<microseconds>(steady_clock::now().time_since_epoch()).count();
}

std::time_t firstNoon()
{
    std::tm date{};
    date.tm_year = 2024 - 1900;
    date.tm_mon = 5;
    date.tm_mday = 12;
    date.tm_hour = 12;
    date.tm_isdst = -1;
    return std::mktime(&date);
}

}  // namespace

void Clock::tick()
{
    const int64_t now = source_ ? source_() : steadyMicroseconds();
    if (now < 0) {
        delta_ = 0;
        return;
    }
    if (last_ < 0)
        last_ = now;
    // A first reading, a requested skip and a source that went backwards all count as no time.
    const int64_t step = skip_ || now < last_ ? 0 : now - last_;
    skip_ = false;
    last_ = now;

    delta_ = static_cast<float>(static_cast<double>(step) / 1e6);
    realMs_ += static_cast<double>(step) / 1e3;
    const float scaled = delta_ * ratio_ * 1000.0f;
    // Fractions are cut off: 12.5 ms at ratio 1 gives 12. The negated test also catches a NaN,
    // which must not reach the cast.
    frameMs_ = stopped_ || !(scaled > 0) ? 0 : static_cast<uint32_t>(scaled);
    gameMs_ += frameMs_;
}

uint32_t Clock::nowMs() const
{
    return source_ ? static_cast<uint32_t>(source_() / 1000) : steadyMs();
}

std::time_t Clock::calendar() const
{
    return source_ ? firstNoon() + source_() / 1'000'000 : std::time(nullptr);
}

void Clock::setSource(std::function<int64_t()> microseconds)
{
    source_ = std::move(microseconds);
    // Readings of two sources can't be subtracted, so the next tick() starts afresh with a step of
    // 0.
    last_ = -1;
}

Clock& gameClock()
{
    static Clock clock;
    return clock;
}

uint32_t steadyMs()
{
    return static_cast<uint32_t>(steadyMicroseconds() / 1000);
}

}  // namespace platform
