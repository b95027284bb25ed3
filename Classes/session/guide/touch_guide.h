// The control that a script leads the player to.
#pragma once

#include "ga/types.h"

struct TouchGuide {
    RECTF m_rcGuideTouch;
    bool m_bIsGuideOver = false;
    // Whether all else is darkened, and in which colour.
    bool m_bBlackScreenGuide = false;
    unsigned m_unBlackScreenGuideParam = 0x80000000;
};

TouchGuide& GetTouchGuide();
void SetBlackScreenGuide(bool on, unsigned colour);
// Has all scripts go on that wait for the guided control.
void OnTouchGuideControl();
// Ends all that a script may have left on the screen to lead the player, and lets him touch it again.
void ClearAllSceneGuide();
