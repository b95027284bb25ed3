/*
 * Reads paired lists of times, such as "12@0:19@30" and "14@0:21@0", into spans of minutes since
 * midnight, and tells which span to name and whether a minute lies in one.
 */
#include "Classes/world/rules/tasks/opening_hours.h"

#include <algorithm>
#include <cstdlib>

namespace {

constexpr int kAfternoon = 15 * 60;

// The first piece of a text, which loses it.
std::string_view cut(std::string_view& text, char separator)
{
    const size_t end = std::min(text.find(separator), text.size());
    const std::string_view piece = text.substr(0, end);
    // After the last piece nothing is left, which ends the constructor's loop.
    text.remove_prefix(std::min(end + 1, text.size()));
    return piece;
}

int minuteOf(const std::string& time)
{
    const size_t colon = time.find(':');
    return std::atoi(time.c_str()) * 60 + (colon == time.npos ? 0 : std::atoi(time.c_str() + colon + 1));
}

// Both ends belong to the span. From 22:00 to 2:00 is 1320 to 120, past midnight, so either side
// is enough.
bool isWithin(const OpeningHours::Span& span, int minute)
{
    return span.from <= span.to ? minute >= span.from && minute <= span.to
                                : minute >= span.from || minute <= span.to;
}

}  // namespace

OpeningHours::OpeningHours(std::string_view begins, std::string_view ends)
{
    while (m_count < m_spans.size() && !begins.empty() && !ends.empty()) {
        Span& span = m_spans[m_count];
        span.begin = cut(begins, ':');
        span.end = cut(ends, ':');
        std::ranges::replace(span.begin, '@', ':');
        std::ranges::replace(span.end, '@', ':');
        span.from = minuteOf(span.begin);
        span.to = minuteOf(span.end);
        // A span that isn't counted is overwritten by the next pair.
        m_count += span.from != span.to;  // "0@0" stands for none
    }
}

const OpeningHours::Span& OpeningHours::GetSpan(int minute) const
{
    // The condition serves as index 0 or 1.
    return m_spans[m_count > 1 && minute >= kAfternoon];
}

bool OpeningHours::IsOpenAt(int minute) const
{
    return std::any_of(m_spans.begin(), m_spans.begin() + static_cast<ptrdiff_t>(m_count),
                       [minute](const Span& span) { return isWithin(span, minute); });
}
