/*
 * Checks how a text of time spans is read, described and asked about a minute of the day.
 */
#include "Classes/world/rules/modes/escort_hours.h"

#include <gtest/gtest.h>

#include "tests/support/test_world.h"

namespace {

TEST(EscortHours, LastToTheMinuteBeforeTheirEnd)
{
    const TestWorld world({{TestWorld::kTexts, "31430,[%s-%s]\n31431,twice\n"}});
    // A span needs exactly two times, so 8:00 alone and the three from 22:00 are skipped. The one
    // with x is described but doesn't double 8:30.
    const EscortHours hours("12:00@14:30#19:05@21:00#8:00#x@9:00#22:00@23:00@24:00");
    EXPECT_EQ(hours.GetDescription(), "[12:00-14:30][19:05-21:00][x-9:00]twice");
    const struct {
        int hour, minute;
        bool isDouble;
    } cases[] = {{11, 59, false}, {12, 0, true},  {14, 29, true}, {14, 30, false}, {19, 4, false},
                 {19, 5, true},   {21, 0, false}, {8, 30, false}, {22, 30, false}, {23, 59, false}};
    for (const auto& c : cases)
        EXPECT_EQ(hours.IsDouble(c.hour * 60 + c.minute), c.isDouble) << c.hour << ":" << c.minute;

    EXPECT_EQ(EscortHours("").GetDescription(), "");
    EXPECT_FALSE(EscortHours("-99999999999:0@99999999999:99999999999").IsDouble(-1));
}

}  // namespace
