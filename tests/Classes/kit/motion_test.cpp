/*
 * Moves a hand-set clock forward and compares what pulses, tickers, countdowns and bar trails
 * report at chosen moments. A test passes time first and asks afterwards, and the steps in a table
 * build on one another, so their order matters.
 */
#include "Classes/kit/motion.h"

#include <gtest/gtest.h>

#include "ga/time/time.h"
#include "tests/support/hand_clock.h"

namespace {

struct MotionTest : testing::Test {
    // In frames that are short enough to count whole.
    void pass(int milliseconds)
    {
        for (; milliseconds > 0; milliseconds -= 10)
            clock.pass(std::min(milliseconds, 10));
    }

    HandClock clock;
};

TEST_F(MotionTest, APulseGoesThereAndBack)
{
    const Pulse pulse{50, 250, 400};
    // The phase comes from the clock, not from the pulse's creation, so the test first goes on to
    // a multiple of 800, the time there and back.
    pass(800 - static_cast<int>(ga::time::GetCurTime() % 800));
    for (const auto& [value, blinks] :
         {std::pair{50, true}, {150, true}, {250, false}, {150, false}, {50, true}}) {
        EXPECT_EQ(pulse.Get(), value);
        EXPECT_EQ(Blinks(400), blinks);
        pass(200);
    }
}

TEST_F(MotionTest, ATickerCountsFromItsFirstCallAndLosesNoSecond)
{
    SecondTicker ticker;
    for (const auto& [pause, ticks] : {std::pair{5000, 0}, {999, 0}, {1, 1}, {2500, 2}, {500, 1}}) {
        pass(pause);
        int counted = 0;
        // One call hands out one second: 2500 ms give two ticks, and the 500 left over make a
        // third with the next 500.
        while (ticker.Ticks())
            ++counted;
        EXPECT_EQ(counted, ticks) << pause;
    }
}

TEST_F(MotionTest, ACountdownRoundsUpAndExpiresOnce)
{
    Countdown countdown;
    EXPECT_FALSE(countdown.Expires());
    countdown.Start(2);
    // After 999 of the 2000 ms, 1001 are left, which rounds up to 2.
    for (const auto& [pause, seconds] : {std::pair{999, 2}, {1, 1}, {999, 1}, {1, 0}}) {
        pass(pause);
        EXPECT_EQ(countdown.GetSeconds(), seconds);
        EXPECT_EQ(countdown.Expires(), seconds == 0);
    }
    EXPECT_FALSE(countdown.Expires());
    countdown.Start(-5);
    EXPECT_TRUE(countdown.Expires());
}

TEST_F(MotionTest, ATrailFollowsLossesOnly)
{
    // The trail goes from the old fill to the new in eight steps of 40 ms, and the alpha falls by
    // 31 a step, as in 255 - 4 * 31 = 131. A second loss starts again from the fill before it,
    // 0.6, not from the trail at 0.95, so four steps later the trail is at 0.4.
    const struct {
        float fill;
        int pause;
        float trail, flash;
        unsigned alpha;
    } steps[] = {
        {1, 40, 1, 0, 0},         {0.6f, 39, 1, 1, 255},
        {0.6f, 1, 0.95f, 1, 224}, {0.2f, 160, 0.4f, 0.6f, 131},
        {0.2f, 160, 0.2f, 0, 0},  {0.5f, 0, 0.5f, 0, 0},
    };
    BarTrail trail;
    for (const auto& step : steps) {
        trail.Follow(step.fill);
        pass(step.pause);
        EXPECT_FLOAT_EQ(trail.GetTrail(), step.trail);
        EXPECT_FLOAT_EQ(trail.GetFlash(), step.flash);
        EXPECT_EQ(trail.GetAlpha(), step.alpha);
    }
}

}  // namespace
