/*
 * Finds the local midnights that begin a day, a week or a month, all by way of midnightOf().
 */
#include "host/server/server_time.h"

namespace host {

std::tm localTime(std::time_t time)
{
    std::tm local{};
    localtime_r(&time, &local);
    return local;
}

uint32_t midnightOf(uint32_t time, int daysLater)
{
    std::tm day = localTime(time);
    // The day may leave its month, as mktime puts it right: day 0 becomes the last of the month
    // before.
    day.tm_mday += daysLater;
    day.tm_hour = day.tm_min = day.tm_sec = 0;
    // Lets mktime work out summer time for the new day, which may differ from that of the given
    // time.
    day.tm_isdst = -1;
    return static_cast<uint32_t>(std::mktime(&day));
}

uint32_t mondayOf(uint32_t time)
{
    // Sunday, 0 in tm_wday, becomes 6 and Monday becomes 0.
    const int daysSince = (localTime(time).tm_wday + 6) % 7;
    return midnightOf(time, -daysSince);
}

uint32_t monthOf(uint32_t time)
{
    return midnightOf(time, 1 - localTime(time).tm_mday);
}

}  // namespace host
