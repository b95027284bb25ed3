/*
 * Parses the daily periods of double escort rewards once, into minutes for the test and into a
 * text for the player. Periods are divided by "#" and their two ends by "@"; a piece that does not
 * have exactly two ends is skipped.
 */
#include "Classes/world/rules/modes/escort_hours.h"

#include <algorithm>
#include <optional>

#include "ga/language/format_text.h"
#include "ga/math/util.h"
#include "ga/resource/resource.h"

using ga::language::formatText;

namespace {

enum Text { kPeriod = 31430, kBringsDouble = 31431 };

// Minutes since midnight: "19:30" gives 19 * 60 + 30 = 1170. Hour 24 is allowed, so that a period
// can end at "24:00", which is 1440.
std::optional<int> minuteOf(const std::string& time)
{
    const auto parts = ga::resource::split(time, ":");
    if (parts.size() != 2)
        return std::nullopt;
    const int hour = ga::math::str2int32(parts[0].c_str()), minute = ga::math::str2int32(parts[1].c_str());
    return std::clamp(hour, 0, 24) * 60 + std::clamp(minute, 0, 59);
}

}  // namespace

EscortHours::EscortHours(std::string_view text)
{
    for (const std::string& period : ga::resource::split(text, "#")) {
        const auto ends = ga::resource::split(period, "@");
        if (ends.size() != 2)
            continue;
        m_description += formatText(kPeriod, ends[0], ends[1]);
        const auto begin = minuteOf(ends[0]), end = minuteOf(ends[1]);
        if (begin && end)
            m_periods.push_back({*begin, *end});
    }
    if (!m_description.empty())
        m_description += ga::language::GetStringByID(kBringsDouble);
}

bool EscortHours::IsDouble(int minute) const
{
    // "12:00@14:00" covers the minutes 720 to 839.
    return std::ranges::any_of(
        m_periods, [=](const Period& period) { return minute >= period.begin && minute < period.end; });
}
