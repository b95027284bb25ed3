// What lists have in common: rows below one another in a frame, and a scroll bar beside them when they don't
// fit.
//
// Rows are laid out before each use, so they follow whatever changes.
#pragma once

#include <cmath>
#include <memory>

#include "ga/ui/control.h"
#include "ga/ui/scrollbar.h"
#include "ga/ui/type_font.h"

namespace ga::ui {

class RowControl : public Control {
public:
    // What the frame takes on each side.
    int GetBorderWidth() const;

    bool TouchBegan(const platform::Touch& touch) override;
    bool TouchMoved(const platform::Touch& touch) override;
    bool TouchEnded(const platform::Touch& touch) override;
    bool TouchCancelled(const platform::Touch& touch) override;
    void OnMouseWheel(int delta) override;

protected:
    explicit RowControl(CONTROL_TYPE type);

    virtual int CountRows() const = 0;
    virtual int GetRowHeight() const;
    // The frame that the rows stand in.
    virtual RECTF GetRowFrame() const { return GetRect(); }
    virtual float GetBarWidth() const { return 12; }
    // What a touch beside the bar's slider moves it by.
    virtual int GetPageSize() const { return 1; }

    // A touch of the rows; those that begin on the scroll bar are none.
    virtual void OnRowPressed(POINTF /*point*/) {}
    virtual void OnRowMoved(POINTF /*point*/) {}
    virtual void OnRowReleased(POINTF /*point*/) {}

    void LayOutRows();
    // These are up to date after LayOutRows.
    int GetFirstRow() const { return bar_->IsVisible() ? bar_->GetPos() : 0; }
    int GetLastRow() const;  // behind the last one shown
    int GetRoomForRows() const;
    RECTF GetRowRect(int row) const;
    // What fits of a text between left and right edge, in the middle of the height. Between Begin- and
    // EndRenderText.
    template <class Text>
    void DrawRowText(TypeFont& font, const RECTF& place, Text text, unsigned colour) const;
    // The row under a point, or -1.
    int FindRow(POINTF point) const;
    void ScrollToRow(int row);
    void DrawBar();

    POINTF GetBorder() const;

private:
    std::unique_ptr<Scrollbar> bar_ = Scrollbar::MakeOwned();
    RECTF room_;  // of the rows
    bool scrolling_ = false;
};

template <class Text>
void RowControl::DrawRowText(TypeFont& font, const RECTF& place, Text text, unsigned colour) const
{
    const float scale = GetTextScale();
    const float y = place.top + std::floor((place.Height() - font.GetFontSize() * scale) / 2);
    font.RenderText(place.left, y, text, RECTF{.right = place.Width() / scale}, colour, scale);
}

}  // namespace ga::ui
