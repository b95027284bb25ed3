// The game clock of all game logic: milliseconds since the start, slowed down and stopped with the game.
#pragma once

#include "platform/clock.h"

namespace ga::time {

// Stands still within a frame and wraps; measure intervals as differences.
inline unsigned int GetCurTime()
{
    return platform::gameClock().gameMs();
}

// Length of the current frame; 0 while the clock is stopped.
inline unsigned int GetTimeElapse()
{
    return platform::gameClock().frameMs();
}

// 1 is normal speed, below it slow motion; holds from the next frame on.
inline void SetTimeRadio(float ratio)
{
    platform::gameClock().setRatio(ratio);
}

inline void StopTime(bool stop)
{
    platform::gameClock().stop(stop);
}

inline bool IsStopTime()
{
    return platform::gameClock().isStopped();
}

}  // namespace ga::time
