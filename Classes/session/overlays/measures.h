// The screen, its icons and the frame as the overlays measure them.
#pragma once

#include "Classes/kit/page_art.h"
#include "ga/time/time.h"

// So far across the screen and up it, from 0 to 1.
inline POINTF OnScreen(float x, float y)
{
    const RECTF screen = ScreenRect();
    return {screen.Width() * x, screen.Height() * y};
}

// An icon at its own size times the scale, from its lower left corner on.
inline RECTF IconAt(POINTF corner, unsigned imageSet, unsigned icon, float scale = 1)
{
    const RECTF size = IconIn({}, imageSet, icon, scale);
    return RectAt(corner.x, corner.y, size.Width(), size.Height());
}

inline float FrameMs()
{
    return static_cast<float>(ga::time::GetTimeElapse());
}

// Game time until then, in ms; below 0 once it has passed.
inline int TimeUntil(unsigned time)
{
    return static_cast<int>(time - ga::time::GetCurTime());
}

inline unsigned TimeSince(unsigned time)
{
    return ga::time::GetCurTime() - time;
}
