/*
 * Animations and timers driven by the game's clock. Most keep a start time and work out their
 * state when asked, so they need no update call and skipped frames don't slow them. SeqAnim
 * instead adds up elapsed time as it is drawn. Ticks and Expires change what they report on, so
 * each object should have one place that asks.
 */
#include "Classes/kit/motion.h"

#include <cmath>
#include <utility>

#include "ga/graphics/quad.h"
#include "ga/math/saturate.h"
#include "ga/time/time.h"

using ga::time::GetCurTime;
using ga::ui::Manager;

namespace {

constexpr unsigned kTrailSteps = 8;
constexpr unsigned kTrailStep = 40;  // ms
constexpr unsigned kFlashFade = 31;  // a step

}  // namespace

float Ratio(int64_t part, int64_t whole, float ofNothing)
{
    return whole > 0 ? static_cast<float>(std::clamp<int64_t>(part, 0, whole)) / static_cast<float>(whole)
                     : ofNothing;
}

void SeqAnim::advance()
{
    // A second draw at the same time finds that time already stored and adds nothing.
    if (std::exchange(m_drawnAt, GetCurTime()) != GetCurTime())
        m_state.elapsed += ga::time::GetTimeElapse();
}

void SeqAnim::Draw(const RECTF& rect, unsigned colour)
{
    advance();
    Manager::GetInstance()->DrawSequenceAnim(rect.left, rect.top, rect.Width(), rect.Height(), m_state,
                                             colour);
}

void SeqAnim::Draw(float x, float y, float scale, unsigned colour)
{
    advance();
    Manager::GetInstance()->DrawSequenceAnim(x, y, m_state, colour, scale);
}

void SeqAnim::DrawAround(const RECTF& rect, float scale)
{
    const RECTF place = IconIn(rect, 7, 1, 2 * scale);
    Draw(place.left, place.top, scale);
}

bool SeqAnim::PlayOnce(const RECTF& rect)
{
    if (HasPlayed())
        return false;
    Draw(rect);
    return true;
}

float Pulse::Get() const
{
    // The phase runs through a rise and a fall. With a length of 430, phase 645 counts as 860 -
    // 645 = 215, half way, which gives 191 between 127 and 255. A length of 0 gives `high`, and
    // the max avoids a division by zero.
    const unsigned phase = GetCurTime() % std::max(2 * length, 1u);
    return low + (high - low) * Ratio(phase <= length ? phase : 2 * length - phase, length);
}

bool Blinks(unsigned length)
{
    return GetCurTime() / std::max(length, 1u) % 2 == 0;
}

void SecondTicker::Restart()
{
    m_last = GetCurTime();
}

bool SecondTicker::Ticks()
{
    if (!m_last)
        Restart();
    // The mark moves on by exactly 1000, not to the present, so no remainder is lost: 2500 ms
    // behind, two calls return true and 500 ms stay over.
    if (GetCurTime() - *m_last < 1000)
        return false;
    *m_last += 1000;
    return true;
}

void Countdown::Start(int64_t seconds)
{
    m_start = GetCurTime();
    // Limited to an int first, so that the product fits 64 bits and GetSeconds fits its result.
    m_length = int64_t{ga::math::saturate<int>(seconds)} * 1000;
    m_isRunning = true;
}

int Countdown::GetSeconds() const
{
    const int64_t left = m_length - (GetCurTime() - m_start);
    // With 1001 ms left this is 2, with 1000 or with 1 it is 1, so 0 shows only when the time is
    // up.
    return m_isRunning && left > 0 ? static_cast<int>((left + 999) / 1000) : 0;
}

bool Countdown::Expires()
{
    // GetSeconds is 0 for a stopped countdown too; the old flag tells the two apart and is cleared
    // in the same step.
    return GetSeconds() == 0 && std::exchange(m_isRunning, false);
}

void BarTrail::Follow(float part)
{
    if (part == m_to)
        return;
    // A fall from 0.8 to 0.5 leaves a trail from 0.8. A rise makes both ends equal, so none shows.
    // A new loss during a trail starts from the last fill, not from where the trail had got to.
    m_from = std::max(m_to, part);
    m_to = part;
    m_start = GetCurTime();
}

unsigned BarTrail::steps() const
{
    return std::min((GetCurTime() - m_start) / kTrailStep, kTrailSteps);
}

bool BarTrail::IsRunning() const
{
    return m_from > m_to && steps() < kTrailSteps;
}

float BarTrail::GetTrail() const
{
    return std::lerp(m_from, m_to, Ratio(steps(), kTrailSteps));
}

unsigned BarTrail::GetAlpha() const
{
    // The last step shown is 7, with 255 - 31 * 7 = 38, so the subtraction can't go below 0.
    return IsRunning() ? 255 - kFlashFade * steps() : 0;
}

void DrawHalo(const RECTF& rect, unsigned texture, float degreesPerSecond, unsigned colour)
{
    // Reduced to one turn in double, because a float would lose the fine steps once the clock is
    // large.
    const auto angle = static_cast<float>(std::fmod(GetCurTime() / 1000.0 * degreesPerSecond, 360));
    ga::graphics::RenderTextureRotation(rect.left, rect.top, rect.Width(), rect.Height(), colour, texture,
                                        angle);
}

void SelectionFlash::Draw(const RECTF& rect, unsigned imageSet, const char* style)
{
    if (!std::exchange(m_isLoaded, true))
        m_colour.Create("uvcoloranim/xuanzheshanshuo.xml");
    DrawPanel(rect, style, imageSet, m_colour.Calculate(GetCurTime()));
}

void RedDot::Draw(const RECTF& rect)
{
    DrawAt({rect.right - 15, rect.bottom - 10});
}

void RedDot::DrawAt(POINTF point)
{
    constexpr float kToCorner = 73;
    if (!std::exchange(m_isLoaded, true))
        m_sparks.Load("particles_effect/renwushanyixia.plist");
    m_sparks.DrawAt(point);
    // Draw takes the lower left corner, so this offset brings the dot's middle to the point.
    m_dot.Draw(point.x - kToCorner, point.y - kToCorner);
}
