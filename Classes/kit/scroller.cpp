/*
 * Keeps one offset between 0 and the largest allowed, and lets a finger, the swing after it and a
 * scroll bar move it. MoveBy is where they meet: it clamps the offset and brings the bar in step.
 * Press, Drag and Lift follow a stroke, Lift sets up the swing, and Step spends it frame by frame.
 * Place comes before SetLength, SetGrip and Drive: it sets the area and axis they need, and puts
 * the grip back to the area.
 */
#include "Classes/kit/scroller.h"

#include <cmath>

#include "ga/ui/scrollbar.h"
#include "platform/clock.h"

namespace {

constexpr int kSwingFrames = 90;
constexpr float kSwingOfMove = 4.0f / (kSwingFrames * kSwingFrames);

// The animations of the arrows: the one back, and after it the one on.
constexpr unsigned kLeftArrow = 39;
constexpr unsigned kUpArrow = 41;
constexpr POINTF kHalfArrow = {39.5f, 36};

unsigned now()
{
    return static_cast<unsigned>(platform::gameClock().nowMs());
}

}  // namespace

void Scroller::Place(const RECTF& area, Axis axis, Swing swing)
{
    // What is left of a place that the layout lacks may be less than nothing.
    m_area = RectAt(area.left, area.top, std::max(area.Width(), 0.0f), std::max(area.Height(), 0.0f));
    m_grip = m_area;
    m_axis = axis;
    m_swing = swing;
    const unsigned first = axis == Axis::Right ? kLeftArrow : kUpArrow;
    // Where the content goes on upwards the pair changes roles: 42 leads back and 41 on.
    m_backArrow.Restart(axis == Axis::Up ? first + 1 : first);
    m_onArrow.Restart(axis == Axis::Up ? first : first + 1);
}

void Scroller::Place(unsigned area, Axis axis, Swing swing)
{
    Place(GetOwner().RectOf(area), axis, swing);
}

void Scroller::SetGrip(unsigned grip)
{
    if (const RECTF& place = GetOwner().RectOf(grip); !IsEmpty(place))
        m_grip = place;
}

void Scroller::Drive(unsigned scrollbar, bool hidesWhenAllFits)
{
    m_scrollbar = &GetOwner().Get<ga::ui::Scrollbar>(scrollbar);
    m_hidesScrollbar = hidesWhenAllFits;
    if (m_axis != Axis::Right)
        m_scrollbar->ModifyStyle(ga::ui::HWS_SBS_VERTICAL, 0);
    moveScrollbar();
}

void Scroller::SetMaxOffset(float offset)
{
    m_maxOffset = offset > 0 ? offset : 0;
    // An offset beyond the new end is drawn back to it: 120 becomes 80 when only 80 are allowed.
    MoveBy(0);
}

void Scroller::SetOffset(float offset)
{
    m_swingFrames = 0;
    m_offset = offset;
    MoveBy(0);
}

void Scroller::MoveBy(float units)
{
    m_offset = std::clamp(m_offset + units, 0.0f, m_maxOffset);
    moveScrollbar();
}

void Scroller::moveScrollbar()
{
    if (!m_scrollbar)
        return;
    if (m_hidesScrollbar)
        m_scrollbar->ShowWindow(m_maxOffset > 0);
    // Its slider is as much of it as the area is of the content. It may stand across the axis.
    const RECTF& bar = m_scrollbar->GetRect();
    const float length = m_scrollbar->HasStyle(ga::ui::HWS_SBS_VERTICAL) ? bar.Height() : bar.Width();
    // With a bar 200 long, a window of 300 and a content of 500, the offset goes up to 200. The
    // slider's way is 200 * 200 / 500 = 80, which leaves 120 for the slider. At offset 50 it
    // stands at 20, or at 60 for Axis::Up.
    const float way = m_maxOffset > 0 ? length * m_maxOffset / (m_maxOffset + GetRoom()) : 0;
    const float part = m_maxOffset > 0 ? m_offset / m_maxOffset : 0;
    m_scrollbar->SetMaxPos(static_cast<int>(way));
    m_scrollbar->SetPos(
        static_cast<int>(std::round(std::trunc(way) * (m_axis == Axis::Up ? 1 - part : part))));
}

void Scroller::MoveWithPage(float dx, float dy)
{
    m_area = Moved(m_area, dx, dy);
    m_grip = Moved(m_grip, dx, dy);
}

RECTF Scroller::Advanced(const RECTF& rect, float by) const
{
    return m_axis == Axis::Right ? Moved(rect, by, 0) : Moved(rect, 0, m_axis == Axis::Up ? by : -by);
}

// Drawing

Clip Scroller::Show()
{
    MarkAsDrawn();
    const RECTF origin = Scrolled({});
    return Clip(m_area, {origin.left, origin.top});
}

void Scroller::DrawArrows(unsigned back, unsigned on, float scale)
{
    const auto draw = [&](SeqAnim& arrow, unsigned control) {
        const POINTF middle = Centre(GetOwner().RectOf(control));
        arrow.Draw(middle.x - kHalfArrow.x * scale, middle.y - kHalfArrow.y * scale, scale);
    };
    if (back && CanGoBack())
        draw(m_backArrow, back);
    if (on && CanGoOn())
        draw(m_onArrow, on);
}

// The finger

float Scroller::gain(POINTF from, POINTF to) const
{
    // Above 0 when the finger pulls the content on, which is against the axis: upwards for
    // Axis::Down.
    return m_axis == Axis::Right ? from.x - to.x : m_axis == Axis::Up ? from.y - to.y : to.y - from.y;
}

bool Scroller::Press(const platform::Touch& touch)
{
    const bool isOnScrollbar = m_scrollbar && m_scrollbar->GetStatus() == ga::ui::STATUS_PUSHED;
    if (isOnScrollbar || !PtInRectF(&m_grip, touch.current))
        return false;
    m_pressedAt = now();
    // A stroke that never drags, as while disabled, must not swing on with the move of the stroke
    // before.
    m_lastMove = 0;
    m_swingFrames = 0;
    return true;
}

void Scroller::Drag(const platform::Touch& touch)
{
    if (!m_isEnabled)
        return;
    m_lastMove = gain(touch.previous, touch.current);
    MoveBy(m_lastMove);
}

void Scroller::Lift(const platform::Touch& touch)
{
    if (GetOwner().IsTap(touch) || std::abs(m_lastMove) <= 1)
        return;
    const auto lasted = static_cast<float>(std::max(now() - m_pressedAt, 1u));
    m_swingFrames = kSwingFrames;
    // Step moves by this times 89, then 88 and so on down to 0, which is 4005 times in all. A last
    // move of 10 at strength 2.5 gives 25 * 4 / 8100 = 0.0123, thus about 49 units. By speed, 200
    // units in 100 ms at strength 0.25 give 0.5, thus about 2000.
    m_swingStep = m_swing.strength *
                  (m_swing.isBySpeed ? gain(touch.start, touch.current) / lasted : m_lastMove * kSwingOfMove);
}

void Scroller::Step(bool)
{
    if (m_scrollbar && m_scrollbar->IsSliding()) {
        const float part = Ratio(m_scrollbar->GetPos(), m_scrollbar->GetMaxPos(), 0);
        // The bar wins over a swing, since SetOffset ends it.
        SetOffset(m_maxOffset * (m_axis == Axis::Up ? 1 - part : part));
    }
    if (m_swingFrames > 0)
        MoveBy(static_cast<float>(--m_swingFrames) * m_swingStep);
}
