/*
 * Tells the server's weekday and hour, and picks from a table's list of days the one to name next.
 */
#include "Classes/world/rules/tasks/reward_days.h"

#include <ctime>
#include <string>

#include "Classes/world/game.h"
#include "Classes/world/server_clock.h"
#include "ga/math/util.h"
#include "ga/resource/resource.h"

int GetDayInWeek()
{
    const tm* now = GetServerClock().localTime();
    // tm has Sunday as 0, which becomes 7, as does a missing time.
    return now && now->tm_wday != 0 ? now->tm_wday : 7;
}

int NextRewardDay(std::string_view days, int today)
{
    int first = 0, next = 0;
    for (const std::string& cell : ga::resource::split(days, "@")) {
        const int day = ga::math::str2int32(cell.c_str());
        if (first < 1)
            first = day;
        // On day 4, "1@3@6" gives 6; on day 7 none fits and the first, 1, is returned.
        if (day >= today && (next == 0 || day < next))
            next = day;
    }
    return next ? next : first;
}

bool CheckIsRankTime()
{
    const tm* now = GetServerClock().localTime();
    return now && (now->tm_hour == 11 || now->tm_hour == 21);
}
