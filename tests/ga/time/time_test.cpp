/*
 * Feeds clocks from a local variable instead of the real time, so each frame has an exact length.
 * Game time is checked against ratio and stop, real time for going on regardless, and the console
 * for its switch and the length of its lines. The game clock and the log sink are global, so the
 * tests give them back at the end.
 */
#include "ga/time/time.h"

#include "ga/console/console.h"
#include "platform/log.h"

namespace ga {
namespace {

TEST(GameTimeTest, FollowsFramesRatioAndStop)
{
    platform::Clock& clock = platform::gameClock();
    int64_t now = 5'000'000;
    clock.setSource([&] { return now; });
    // Half of 33 ms is 16.5, which counts as 16, so the game time goes from 33 to 49 while the
    // real time reaches 66. A stop holds only the game time.
    const struct {
        const char* what;
        int64_t frameUs;
        float ratio;
        bool stopped;
        unsigned int elapse, time, real;
    } frames[] = {
        {"the first frame adds nothing", 0, 1, false, 0, 0, 0},
        {"normal speed", 33'000, 1, false, 33, 33, 33},
        {"half speed cuts to whole milliseconds", 33'000, 0.5f, false, 16, 49, 66},
        {"stopped", 34'000, 1, true, 0, 49, 100},
        {"goes on without a jump", 10'000, 1, false, 10, 59, 110},
        {"never runs backwards", 10'000, -1, false, 0, 59, 120},
        {"nor does the clock it is taken from", -10'000, 1, false, 0, 59, 120},
    };
    EXPECT_EQ(time::GetCurTime(), 0u);
    for (const auto& frame : frames) {
        SCOPED_TRACE(frame.what);
        time::SetTimeRadio(frame.ratio);
        time::StopTime(frame.stopped);
        EXPECT_EQ(time::IsStopTime(), frame.stopped);
        now += frame.frameUs;
        clock.tick();
        EXPECT_EQ(time::GetTimeElapse(), frame.elapse);
        EXPECT_EQ(time::GetCurTime(), frame.time);
        EXPECT_EQ(clock.realMs(), frame.real);
    }
    // A jump back by more than five seconds must not wrap around in the unsigned times.
    now = -1;
    clock.tick();
    EXPECT_EQ(clock.delta(), 0);
    EXPECT_EQ(clock.realMs(), 120u);
    clock.setSource({});
}

TEST(GameTimeTest, RealTimeRunsOnForWeeks)
{
    platform::Clock clock;
    int64_t now = 0;
    clock.setSource([&] { return now; });
    clock.tick();
    // 20 days are 1728000000 ms. A float has steps of 128 ms there, too coarse for the second that
    // is measured below.
    now += int64_t{20} * 24 * 3600 * 1'000'000;
    clock.tick();
    const uint32_t before = clock.realMs();
    for (int i = 0; i < 30; ++i) {
        now += 33'333;
        clock.tick();
    }
    EXPECT_NEAR(clock.realMs() - before, 1000, 1);
}

TEST(ConsoleTest, WritesOnlyWhenSwitchedOn)
{
    std::vector<std::string> lines;
    platform::setLogSink([&](std::string_view line) { lines.emplace_back(line); });
    console::OutputEx(12, "off %d", 1);
    console::EnableConsole(true);
    console::OutputEx(3, "%s at %d%%\n", "100%s", 7);
    console::Output("%s", std::string(2000, 'a').c_str());
    console::EnableConsole(false);
    console::Output("off");
    platform::setLogSink({});
    // The first line shows that a % within an argument isn't formatted again and that the line
    // break is dropped. The second one is cut from 2000 to 1023 characters.
    EXPECT_THAT(lines, testing::ElementsAre("100%s at 7%", std::string(1023, 'a')));
}

}  // namespace
}  // namespace ga
