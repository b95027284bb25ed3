/*
 * Keeps a scroll offset that touches drag directly and that SetCount moves on after a release. Y
 * grows upwards here, so a row's bottom is its upper edge and a larger offset lifts the rows.
 * Place has to come first, since the row height divides in several methods.
 */
#include "Classes/screens/kit/kinetic_list.h"

#include <cmath>
#include <utility>

namespace {

constexpr float kTapReach = 30;

constexpr int kSwingFrames = 90;
constexpr float kSwing = 4.0f / 8100 * 2.5f;  // of the last move, times the frames that remain

}  // namespace

bool IsTap(const platform::Touch& touch)
{
    return std::abs(touch.current.x - touch.start.x) < kTapReach &&
           std::abs(touch.current.y - touch.start.y) < kTapReach;
}

void KineticList::Place(const RECTF& area, const RECTF& firstRow)
{
    m_area = area;
    m_row = firstRow;
    // At least one unit high, so that no division by the height meets zero.
    m_row.bottom = std::max(m_row.bottom, m_row.top + 1);
}

void KineticList::SetCount(size_t rows)
{
    m_count = static_cast<int>(rows);
    // The steps shrink from 89 to 0 times m_swingStep. A last move of 10 gives about 1.1 units at
    // first and 49 in all.
    if (m_swingFrames > 0)
        m_offset += static_cast<float>(--m_swingFrames) * m_swingStep;
    // Clamped after the swing, and also when nothing moves, because the count may have shrunk.
    m_offset = std::clamp(m_offset, 0.0f, GetMaxOffset());
}

void KineticList::Reset()
{
    TouchCancelled();
    m_offset = 0;
    m_swingFrames = 0;
}

RECTF KineticList::placeOf(int row) const
{
    const float down = static_cast<float>(row) * m_row.Height() - m_offset;
    return {m_row.left - m_area.left, m_row.right - m_area.left, m_row.top - m_area.top - down,
            m_row.bottom - m_area.top - down};
}

int KineticList::rowAt(platform::Point point) const
{
    if (!PtInRectF(&m_area, point) || point.x < m_row.left || point.x > m_row.right)
        return kNone;
    // With an upper edge of 400, rows of 50 and an offset of 20, y = 330 gives 90 / 50 = 1.8, so
    // row 1. Floor keeps points above row 0 negative; a cast alone would make them row 0.
    const int row = static_cast<int>(std::floor((m_row.bottom - point.y + m_offset) / m_row.Height()));
    return row >= 0 && row < m_count ? row : kNone;
}

// Touches

bool KineticList::TouchBegan(const platform::Touch& touch)
{
    if (!PtInRectF(&m_area, touch.current))
        return false;
    m_pressed = rowAt(touch.current);
    m_isHeld = true;
    m_lastMove = 0;
    m_swingFrames = 0;
    return true;
}

void KineticList::TouchMoved(const platform::Touch& touch)
{
    if (!m_isHeld)
        return;
    m_lastMove = touch.current.y - touch.previous.y;
    m_offset = std::clamp(m_offset + m_lastMove, 0.0f, GetMaxOffset());
    // Once cleared, the press doesn't come back, even if the finger returns to its row.
    if (!IsTap(touch) || rowAt(touch.current) != m_pressed)
        m_pressed = kNone;
}

int KineticList::TouchEnded(const platform::Touch& touch)
{
    const int pressed = std::exchange(m_pressed, kNone);
    if (!std::exchange(m_isHeld, false))
        return kNone;
    if (IsTap(touch))
        return pressed;
    if (std::abs(m_lastMove) > 1) {
        m_swingFrames = kSwingFrames;
        m_swingStep = m_lastMove * kSwing;
    }
    return kNone;
}

void KineticList::TouchCancelled()
{
    m_pressed = kNone;
    m_isHeld = false;
}
