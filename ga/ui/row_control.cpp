/*
 * Lays rows out from the top of a frame, shows a scroll bar when they don't fit, and passes
 * touches to either the bar or the rows. LayOutRows renews room_ and the bar, on which the first
 * row, the row rectangles and the search by point depend, so the touch and wheel handlers that use
 * rows call it first. Where a touch begins decides who gets the rest of it, kept in scrolling_.
 */
#include "ga/ui/row_control.h"

#include <algorithm>
#include <cmath>

#include "ga/ui/frame.h"

namespace ga::ui {

RowControl::RowControl(CONTROL_TYPE type) : Control(type) {}

POINTF RowControl::GetBorder() const
{
    return GetFrameBorder(GetImages(), GetPieces().first<FRAME_PIECES>());
}

int RowControl::GetBorderWidth() const
{
    return static_cast<int>(GetBorder().x);
}

// Rows

int RowControl::GetRowHeight() const
{
    constexpr int kWithoutFont = 16;
    const TypeFont* font = GetFont();
    return font ? static_cast<int>(font->GetFontSize() * GetTextScale()) : kWithoutFont;
}

void RowControl::LayOutRows()
{
    room_ = GetFrameRoom(GetImages(), GetPieces().first<FRAME_PIECES>(), GetRowFrame());
    const int hidden = CountRows() - GetRoomForRows();
    if (hidden <= 0) {
        bar_->ShowWindow(false);
        return;
    }
    // Read before the bar is shown, because a hidden bar counts as row 0: a list that has just
    // outgrown its room begins at its top.
    const int first = GetFirstRow();
    const RECTF rect = {room_.right - GetBarWidth(), room_.right, room_.top, room_.bottom};
    // Comes before the early return, since room_ was made anew at full width and rows would
    // otherwise run under the bar.
    room_.right = rect.left;
    if (bar_->IsVisible() && rect == bar_->GetRect() && hidden == bar_->GetMaxPos())
        return;
    bar_->ShowWindow(true);
    bar_->SetRect(&rect);
    bar_->SetMaxPos(hidden);
    bar_->SetPageSize(GetPageSize());
    bar_->SetPos(first);
}

int RowControl::GetRoomForRows() const
{
    // Only whole rows count: a height of 105 holds 5 rows of 20.
    return std::max(static_cast<int>(room_.Height()) / std::max(GetRowHeight(), 1), 0);
}

int RowControl::GetLastRow() const
{
    return std::min(GetFirstRow() + GetRoomForRows(), CountRows());
}

RECTF RowControl::GetRowRect(int row) const
{
    const auto height = static_cast<float>(GetRowHeight());
    // Here y grows upwards, and bottom is the upper edge. With bottom at 300, rows of 20 and first
    // row 2, row 3 lies from 260 to 280.
    const float upper = room_.bottom - static_cast<float>(row - GetFirstRow()) * height;
    return {room_.left, room_.right, upper - height, upper};
}

int RowControl::FindRow(POINTF point) const
{
    if (!PtInRectF(&room_, point))
        return -1;
    const int row = GetFirstRow() + static_cast<int>(room_.bottom - point.y) / std::max(GetRowHeight(), 1);
    // Leaves out the space below the last row, including a strip too low for a whole one.
    return row < GetLastRow() ? row : -1;
}

void RowControl::ScrollToRow(int row)
{
    LayOutRows();
    bar_->SetPos(row);
}

void RowControl::DrawBar()
{
    if (bar_->IsVisible())
        bar_->Render();
}

// Touches

bool RowControl::TouchBegan(const platform::Touch& touch)
{
    const bool taken = Control::TouchBegan(touch);
    if (!TakesInput() || IsEditMode())
        return taken;
    LayOutRows();
    scrolling_ = bar_->IsVisible() && PtInRectF(&bar_->GetRect(), touch.current);
    if (scrolling_)
        bar_->TouchBegan(touch);
    else
        OnRowPressed(touch.current);
    return taken;
}

bool RowControl::TouchMoved(const platform::Touch& touch)
{
    Control::TouchMoved(touch);
    LayOutRows();
    if (scrolling_)
        bar_->TouchMoved(touch);
    else if (TakesInput())
        OnRowMoved(touch.current);
    return true;
}

bool RowControl::TouchEnded(const platform::Touch& touch)
{
    Control::TouchEnded(touch);
    LayOutRows();
    if (std::exchange(scrolling_, false))
        bar_->TouchEnded(touch);
    else if (TakesInput() && !IsEditMode())
        OnRowReleased(touch.current);
    return true;
}

bool RowControl::TouchCancelled(const platform::Touch& touch)
{
    // The rows aren't told of a cancelled touch; OnRowReleased is not called.
    if (std::exchange(scrolling_, false))
        bar_->TouchCancelled(touch);
    return Control::TouchCancelled(touch);
}

void RowControl::OnMouseWheel(int delta)
{
    LayOutRows();
    if (TakesInput())
        bar_->SetPos(GetFirstRow() + (delta < 0 ? 1 : -1));
}

}  // namespace ga::ui
