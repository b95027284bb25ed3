// The days and hours at which something gives more.
#pragma once

#include <string_view>

// By the server's clock: 1 for Monday to 7 for Sunday.
int GetDayInWeek();
// Of the days that a table lists as "1@3@6": today, else the next one in this week, else the first of the
// list. 0 for none.
int NextRewardDay(std::string_view days, int today = GetDayInWeek());
// Whether the arena ranks its fighters in this hour.
bool CheckIsRankTime();
