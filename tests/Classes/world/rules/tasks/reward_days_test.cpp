/*
 * Checks that the nearest listed day from today on is chosen, today included, and otherwise the
 * first one written; an empty list gives 0.
 */
#include "Classes/world/rules/tasks/reward_days.h"

#include <gtest/gtest.h>

TEST(RewardDays, TheNextOneOfTheWeekOrElseTheFirstOfTheList)
{
    const struct {
        const char* days;
        int today, next;
    } cases[] = {{"1@5@6", 3, 5}, {"3@5", 3, 3}, {"1@2", 3, 1}, {"3@1", 5, 3}, {"6@5", 3, 5}, {"", 3, 0}};
    for (const auto& [days, today, next] : cases)
        EXPECT_EQ(NextRewardDay(days, today), next) << days << " on " << today;
}
