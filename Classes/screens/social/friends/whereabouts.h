// Where other players are, or for how long they have been away.
#pragma once

#include <cstdint>
#include <string>

// "" for a scene that doesn't exist.
std::string GetSceneName(uint32_t id);

// How many of them have begun.
constexpr int64_t CountBegun(int64_t seconds, int64_t unit)
{
    return (seconds + unit - 1) / unit;
}
inline constexpr int64_t kHour = 3600, kDay = 24 * kHour, kMonth = 30 * kDay;

// In hours, days or months, each with a text of its own from the first on; "" for more than a year.
std::string DescribeAbsence(int64_t seconds, int firstText);
