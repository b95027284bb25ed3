/*
 * Turns pages of entries by button or swipe and slides them into place. Drag adds the finger's way
 * to m_slide, the offset at which Draw paints the page, Lift decides whether the page turns, and
 * Step brings the offset back to 0 once nothing is held. Turn and Refill go through TurnTo, which
 * keeps the index within the pages.
 */
#include "Classes/kit/pager.h"

#include <cmath>

#include "ga/math/saturate.h"
#include "ga/time/time.h"

namespace {

// A flick turns the page however short it is.
constexpr unsigned kFlickTime = 99;
constexpr float kFlickReach = 50;

}  // namespace

void Pager::Place(unsigned area, Swipe swipe)
{
    m_area = GetOwner().RectOf(area);
    m_swipe = swipe;
    if (swipe.reach <= 0)
        m_swipe.reach = m_area.Width() / 2;
}

void Pager::PlaceButtons(unsigned previous, unsigned next)
{
    GetOwner().OnClick(previous, [this] { Turn(-1); });
    GetOwner().OnClick(next, [this] { Turn(1); });
}

void Pager::Refill(size_t count)
{
    m_count = ga::math::saturate<int>(count);
    // A pager without a Place has an empty area, so the whole screen stands in for it.
    GetOwner().ForgetPlaces(IsEmpty(m_area) ? ScreenRect() : m_area);
    // Entries may have gone: with 8 to a page, a drop from 9 to 8 leaves one page, and index 1
    // becomes 0.
    TurnTo(m_index);
}

bool Pager::TurnTo(int index)
{
    index = std::clamp(index, 0, GetPages() - 1);
    if (index == m_index)
        return false;
    m_index = index;
    GetOwner().ForgetPlaces(m_area);
    return true;
}

bool Pager::Turn(int by)
{
    LetNextTapCount();
    return TurnTo(m_index + by);
}

std::string Pager::GetLabel() const
{
    return std::to_string(m_index + 1) + "/" + std::to_string(GetPages());
}

void Pager::DrawDots(const RECTF& place) const
{
    const RECTF dot = IconIn(place, 0, 28);
    // GetPages is 1 even without entries, so the count is asked as well.
    for (int page = 0; m_count > 0 && page < GetPages(); ++page)
        DrawIcon(InCentredRow(dot, 2, page, GetPages()), 0, page == m_index ? 27 : 28);
}

bool Pager::Press(const platform::Touch& touch)
{
    m_pressedAt = ga::time::GetCurTime();
    return m_isEnabled && PtInRectF(&m_area, touch.current);
}

void Pager::Drag(const platform::Touch& touch)
{
    // Beyond the first page and the last there is nothing to be seen.
    const float toLast = m_index + 1 < GetPages() ? -m_area.Width() : 0;
    const float toFirst = m_index > 0 ? m_area.Width() : 0;
    m_slide = std::clamp(m_slide + touch.current.x - touch.previous.x, toLast, toFirst);
}

void Pager::Lift(const platform::Touch& touch)
{
    const float way = touch.current.x - touch.start.x;
    const bool isFlick =
        m_swipe.canFlick && ga::time::GetCurTime() - m_pressedAt <= kFlickTime && std::abs(way) > kFlickReach;
    const int by = way < 0 ? 1 : -1;
    const bool isHere = !m_swipe.endsWithin || PtInRectF(&m_area, touch.current);
    // The new page starts where it was in sight: at a width of 400 and a slide of -150, turning
    // forward makes the slide 250, and Step closes the rest.
    if (isHere && IsDrag(touch) && (isFlick || std::abs(way) >= m_swipe.reach) && Turn(by))
        m_slide += static_cast<float>(by) * m_area.Width();
}

bool Pager::IsDrag(const platform::Touch& touch) const
{
    platform::Touch counted = touch;
    // With the height levelled, IsTap sees only the way to the side.
    if (m_swipe.ignoresHeight)
        counted.current.y = counted.start.y;
    return !GetOwner().IsTap(counted);
}

void Pager::Step(bool isHeld)
{
    // The step is limited to what is left, so the slide ends at exactly 0: at speed 2.5, 16 ms
    // allow 40 units, and a slide of 30 doesn't overshoot.
    const float step = m_swipe.speed * static_cast<float>(ga::time::GetTimeElapse());
    if (!isHeld)
        m_slide -= std::clamp(m_slide, -step, step);
}
