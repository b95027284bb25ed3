/*
 * Keeps the timers of slow motion and darkness, and brings the music back after a silence.
 * TimeRadioEffect and BlackEffect start a timer, and UpdateFightEffects, called once a frame, sets
 * time and scene back when the slow motion is over. Darkness that has run out isn't cleared there:
 * IsBlackEffectRunning just turns false.
 */
#include "Classes/world/view/fight_effects.h"

#include <optional>

#include "Classes/world/game.h"
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "ga/time/time.h"

namespace {

constexpr uint32_t kSilenceMs = 2000;

// Runs on real time, which slow motion doesn't stretch.
struct Timer {
    // A timer that wasn't started is never over, so IsBlackEffectRunning has to test the start as
    // well.
    bool isOver() const { return start && platform::gameClock().nowMs() - *start > alive; }

    std::optional<uint32_t> start;
    uint32_t alive = 1000;
};

Timer g_slowMotion;
Timer g_blackEffect;

}  // namespace

void TimeRadioEffect(float ratio, uint32_t alive)
{
    g_slowMotion = {platform::gameClock().nowMs(), alive};
    ga::time::SetTimeRadio(ratio);
}

void BlackEffect(bool on, uint32_t alive)
{
    g_blackEffect = {on ? std::optional(platform::gameClock().nowMs()) : std::nullopt, alive};
    // Switching on leaves the scene's own flag alone; switching off clears it.
    if (CScene* scene = GetCurrentScene(); scene && !on)
        scene->SetBlack(false);
}

bool IsBlackEffectRunning()
{
    return g_blackEffect.start && !g_blackEffect.isOver();
}

const uint32_t* GetBlackEffectTime()
{
    return g_blackEffect.start ? &*g_blackEffect.start : nullptr;
}

uint32_t GetBlackEffectAliveTime()
{
    return g_blackEffect.alive;
}

void EndFightEffects()
{
    g_slowMotion.start.reset();
    g_blackEffect.start.reset();
    ga::time::SetTimeRadio(1);
}

void UpdateFightEffects()
{
    if (g_slowMotion.isOver()) {
        g_slowMotion.start.reset();
        ga::time::SetTimeRadio(1);
        if (CScene* scene = GetCurrentScene())
            scene->SetSlow(false);
    }
    auto& silentSince = GetRoleState().m_unRecoverMusicTime;
    if (silentSince && ga::time::GetCurTime() - *silentSince > kSilenceMs) {
        // Reset first, so the music is brought back once and not every frame.
        silentSince.reset();
        RecoverPlayMusic();
    }
}
