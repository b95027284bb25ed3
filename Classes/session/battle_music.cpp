/*
 * Ducks the music in steps: ChangeSound merely sets the state, and Update, called frame by frame,
 * moves the volume down to 0.5, holds it there, then brings it up to 1.2 and rests.
 */
#include "Classes/session/battle_music.h"

#include "ga/time/time.h"
#include "platform/sound.h"

namespace {

constexpr float kLoud = 1.2f;
constexpr float kLow = 0.5f;
constexpr float kRise = 0.5f;  // a second
constexpr float kFall = 0.25f;
constexpr uint32_t kLowMs = 30000;

}  // namespace

void BattleMusic::ChangeSound()
{
    m_state = State::Falling;
    // Counted from the call, not from the lowest point: from 1.2 the fall takes 2.8 seconds, so
    // some 27 seconds stay low.
    m_lowSince = ga::time::GetCurTime();
}

void BattleMusic::Update()
{
    const float volume = platform::sound().musicVolume();
    if (volume <= 0)
        return;
    const float seconds = static_cast<float>(ga::time::GetTimeElapse()) / 1000;
    switch (m_state) {
        case State::Steady:
            break;
        case State::Rising:
            platform::sound().setMusicVolume(std::min(volume + kRise * seconds, kLoud));
            if (volume + kRise * seconds > kLoud)
                m_state = State::Steady;
            break;
        case State::Falling:
            platform::sound().setMusicVolume(std::max(volume - kFall * seconds, kLow));
            if (volume - kFall * seconds < kLow)
                m_state = State::Low;
            break;
        case State::Low:
            if (ga::time::GetCurTime() - m_lowSince > kLowMs)
                m_state = State::Rising;
            break;
    }
}
