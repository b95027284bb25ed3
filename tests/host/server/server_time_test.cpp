/*
 * Checks that the server's days, weeks and months begin at local midnight, even in a week that
 * loses an hour to summer time.
 */
#include "host/server/server_time.h"

#include <gtest/gtest.h>

#include <cstdlib>

namespace {

uint32_t timeOf(const char* text)
{
    std::tm time{};
    EXPECT_TRUE(strptime(text, "%Y-%m-%d %H:%M:%S", &time));
    // With -1, mktime finds out by the time zone whether summer time holds.
    time.tm_isdst = -1;
    return static_cast<uint32_t>(std::mktime(&time));
}

TEST(ServerTime, DaysAndWeeksBeginByTheLocalClock)
{
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);  // an hour is left out on Sunday the 29th of March
    tzset();
    constexpr struct {
        const char *time, *midnight, *monday, *month;
    } kCases[] = {
        {"2026-03-29 23:59:59", "2026-03-29 00:00:00", "2026-03-23 00:00:00", "2026-03-01 00:00:00"},
        {"2026-03-30 00:00:00", "2026-03-30 00:00:00", "2026-03-30 00:00:00", "2026-03-01 00:00:00"},
        {"2026-01-01 00:30:00", "2026-01-01 00:00:00", "2025-12-29 00:00:00", "2026-01-01 00:00:00"}};
    for (const auto& each : kCases) {
        SCOPED_TRACE(each.time);
        EXPECT_EQ(host::midnightOf(timeOf(each.time)), timeOf(each.midnight));
        EXPECT_EQ(host::mondayOf(timeOf(each.time)), timeOf(each.monday));
        EXPECT_EQ(host::monthOf(timeOf(each.time)), timeOf(each.month));
    }
    // Seven days on is a date, not a span: this week has 167 hours, and adding 7 times 24 hours
    // would end at 01:00.
    EXPECT_EQ(host::midnightOf(timeOf("2026-03-23 00:00:00"), 7), timeOf("2026-03-30 00:00:00"));
}

}  // namespace
