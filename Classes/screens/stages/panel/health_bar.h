// What the bars of the player's enemies share.
#pragma once

#include "Classes/kit/motion.h"

// A death: a flash that is seen three times. Then the bar is gone.
class DeathBlink {
public:
    // Once a frame.
    void Follow(bool isDead);
    bool IsShown() const { return m_isRunning && half() % 2 == 0; }
    bool IsOver() const { return m_isRunning && half() >= 5; }

private:
    unsigned half() const;

    bool m_isRunning = false;
    unsigned m_start = 0;  // ms
};

// The flash and the fill of a bar that has just lost something. Bars of enemies empty from their left end.
void DrawEnemyTrail(const RECTF& bar, const BarTrail& trail, unsigned icon);
