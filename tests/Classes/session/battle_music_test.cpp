/*
 * Moves a hand clock in steps of half a second and reads the speaker's volume: steady until
 * ChangeSound(), then lowered to a half, then raised again.
 */
#include "Classes/session/battle_music.h"

#include <gtest/gtest.h>

#include "platform/sound.h"
#include "tests/support/hand_clock.h"

TEST(BattleMusic, StepsBackForHalfAMinute)
{
    platform::Sound speaker;
    platform::setSound(&speaker);
    HandClock clock;
    BattleMusic music;
    const auto volumeAfter = [&](int seconds) {
        for (int half = 0; half < 2 * seconds; ++half) {
            clock.pass(500);
            music.Update();
        }
        return speaker.musicVolume();
    };
    speaker.setMusicVolume(1);
    EXPECT_FLOAT_EQ(volumeAfter(9), 1) << "nothing heard yet";
    music.ChangeSound();
    EXPECT_FLOAT_EQ(volumeAfter(1), 0.75f);
    EXPECT_FLOAT_EQ(volumeAfter(28), 0.5f);
    EXPECT_GT(volumeAfter(3), 0.5f);
    // This is 1 + 28 + 3 + 2 = 34 seconds after the change, and the volume ends above the 1 it
    // began with.
    EXPECT_FLOAT_EQ(volumeAfter(2), 1.2f);

    speaker.setMusicVolume(0);
    music.ChangeSound();
    EXPECT_EQ(volumeAfter(40), 0) << "the player wants no music";
    platform::setSound(nullptr);
}
