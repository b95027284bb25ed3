/*
 * Times the blink of a dead enemy's bar and draws what a bar has just lost.
 */
#include "Classes/screens/stages/panel/health_bar.h"

#include <utility>

#include "ga/time/time.h"

void DeathBlink::Follow(bool isDead)
{
    // The start keeps moving while the enemy lives, so it stands from the first frame of death.
    if (!std::exchange(m_isRunning, isDead))
        m_start = ga::time::GetCurTime();
}

unsigned DeathBlink::half() const
{
    return (ga::time::GetCurTime() - m_start) / 500;
}

void DrawEnemyTrail(const RECTF& bar, const BarTrail& trail, unsigned icon)
{
    if (!trail.IsRunning())
        return;
    DrawBar(bar, trail.GetFlash(), 0, 5, Align::Right, WithAlpha(kWhite, trail.GetAlpha()));
    DrawBar(bar, trail.GetTrail(), 0, icon, Align::Right);
}
