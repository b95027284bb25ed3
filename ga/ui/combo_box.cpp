/*
 * Draws a box with the chosen item and, while open, a list to pick from. RowControl handles the
 * rows; this class tells it how many there are, none while closed, and where their frame stands. A
 * tap on the box toggles the list, and a press on a row chooses it and closes the list. Render
 * also closes it once the control is inactive or disabled, and draws it last so that it covers the
 * box.
 */
#include "ga/ui/combo_box.h"

#include <algorithm>

#include "ga/graphics/quad.h"
#include "ga/ui/frame.h"
#include "ga/ui/image_set.h"
#include "ga/ui/type_font.h"
#include "platform/gl/view.h"

namespace ga::ui {

namespace {

// The names below begin with two whole frames, so the single images are counted from behind them.
enum Piece { DROP_NORMAL = 2 * FRAME_PIECES, DROP_HOVER, DROP_PUSH, DROP_DISABLE, ROW_BAND };
constexpr const char* szConstComboBoxImageRectName[] = {
    FRAME_NAMES("Frame"), FRAME_NAMES("FrameDisable"), "DropNormal", "DropHover", "DropPush", "DropDisable",
    "SelectFill"};

}  // namespace

ComboBox::ComboBox() : RowControl(CONTROL_COMBOBOX)
{
    SetPieceNames(szConstComboBoxImageRectName);
}

void ComboBox::InsertItem(std::string_view text, unsigned data)
{
    items_.push_back({std::string(text), data});
}

void ComboBox::Clear()
{
    items_.clear();
    selected_ = -1;
    ScrollToRow(0);
}

const char* ComboBox::GetItemText(int index) const
{
    // The pointer lasts until items are added or cleared.
    return index >= 0 && index < GetItemCount() ? items_[index].text.c_str() : nullptr;
}

int ComboBox::GetItemData(int index) const
{
    return index >= 0 && index < GetItemCount() ? static_cast<int>(items_[index].data) : -1;
}

void ComboBox::SetSelItem(int index)
{
    // Leaves selectionChanged_ alone, so TestSelectChanged reports only what the player picked.
    if (GetItemText(index))
        selected_ = index;
}

POINTF ComboBox::getDropSize() const
{
    RECTF drop;
    // The normal image gives the size for every state, and its width is also that of the scroll
    // bar. Without images it is 0.
    if (const ImageSet* images = GetImages())
        images->GetRect(GetPieces()[DROP_NORMAL], &drop);
    return {drop.Width(), drop.Height()};
}

// Above the box, or below it when there is no room.
RECTF ComboBox::GetRowFrame() const
{
    const RECTF& box = GetRect();
    const int rows = std::clamp(GetItemCount(), 1, std::max(listMax_, 1)), row = GetRowHeight();
    // box.bottom is the upper edge on the screen. 16 rows of 24 with half a row and two borders of
    // 6 make 408.
    const RECTF above = {box.left, box.right, box.bottom,
                         box.bottom + 2 * GetBorder().y + static_cast<float>(rows * row + row / 2)};
    if (above.bottom <= platform::gl::view().designSize().height)
        return above;
    // In that example, with a box 30 high, the list moves down 17 * 24 + 30 = 438, which brings
    // its upper edge to the lower edge of the box.
    const float down = static_cast<float>((rows + 1) * row) + std::trunc(box.Height());
    return {above.left, above.right, above.top - down, above.bottom - down};
}

PointHit ComboBox::PtInWindowRect(POINTF point) const
{
    const PointHit hit = RowControl::PtInWindowRect(point);
    if (hit != POINT_OUTSIDE || !open_ || !IsVisible())
        return hit;
    const RECTF list = GetRowFrame();
    return PtInRectF(&list, point) ? POINT_INSIDE : POINT_OUTSIDE;
}

// The frame, and the room that is left below the last item, belong to the nearest one.
int ComboBox::findItem(POINTF point) const
{
    const RECTF list = GetRowFrame();
    // Without rows the clamp below would have its bounds reversed.
    if (GetLastRow() <= GetFirstRow() || !PtInRectF(&list, point) || PtInRectF(&GetRect(), point))
        return -1;
    // y grows upward, so this is the distance down from the first row's upper edge: 60 with rows
    // of 24 and first row 5 gives row 7.
    const int below = static_cast<int>(GetRowRect(GetFirstRow()).bottom - point.y);
    return std::clamp(GetFirstRow() + below / std::max(GetRowHeight(), 1), GetFirstRow(), GetLastRow() - 1);
}

void ComboBox::OnRowPressed(POINTF point)
{
    const int row = findItem(point);
    if (row < 0)
        return;
    selected_ = row;
    selectionChanged_ = true;
    open_ = false;
    SetStatus(STATUS_NORMAL);  // it wasn't the box that was pressed
    // Comes last, so the script finds the new item chosen and the list closed.
    ReportToScript(GetSelChangeCallBackHander());
}

bool ComboBox::TouchEnded(const platform::Touch& touch)
{
    // Worked out before the base class ends the touch, so nothing that changes there matters here.
    // A press on a row starts outside the box, so it doesn't open the list again.
    const bool tapped = TakesInput() && !IsEditMode() && PtInRectF(&GetRect(), GetTouchStartPoint()) &&
                        PtInRectF(&GetRect(), touch.current);
    RowControl::TouchEnded(touch);
    if (tapped)
        open_ = !open_;
    return true;
}

void ComboBox::Render()
{
    RowControl::Render();
    open_ = open_ && IsActive() && IsEnable();
    TypeFont* font = GetFont();
    if (!font)
        return;
    ImageSet* images = GetImages();
    if (images)
        drawBox(*images);

    if (const char* text = GetSelItemText()) {
        RECTF place = GetRect();
        place.left += GetBorder().x;
        place.right -= GetBorder().x + getDropSize().x;
        font->BeginRenderText();
        DrawRowText(*font, place, std::string_view(text), GetTextColor());
        font->EndRenderText();
    }
    if (HasStyle(HWS_CBS_TITLE))
        title_.DrawTitle(*this);
    if (open_ && images)
        drawList(*font, *images);
}

void ComboBox::drawBox(ImageSet& images) const
{
    constexpr Piece kDrops[] = {DROP_HOVER, DROP_NORMAL, DROP_PUSH, DROP_DISABLE};  // by status
    RECTF drop;
    images.GetRect(GetPieces()[kDrops[IsEnable() ? GetStatus() : STATUS_DISABLED]], &drop);
    const RECTF& box = GetRect();
    graphics::BeginUIQuad(images.GetImageTexture());
    QueueFrame(images, GetPieces().subspan(IsEnable() ? 0 : FRAME_PIECES).first<FRAME_PIECES>(), box,
               GetBgImageColor(), {HasStyle(HWS_TILE)});
    graphics::SendUIQuadToCache(box.right - getDropSize().x, box.top, &drop, GetBgImageColor());
    graphics::EndUIQuad();
}

void ComboBox::drawList(TypeFont& font, ImageSet& images)
{
    // The rows must be placed before their rectangles and the first and last row are asked for.
    LayOutRows();
    DrawFrame(&images, GetPieces().first<FRAME_PIECES>(), GetRowFrame(), GetBgImageColor(),
              {HasStyle(HWS_TILE)});
    // No band when the chosen row is scrolled out of view or nothing is chosen.
    if (selected_ >= GetFirstRow() && selected_ < GetLastRow()) {
        const RECTF row = GetRowRect(selected_);
        RECTF band;
        images.GetRect(GetPieces()[ROW_BAND], &band);
        graphics::BeginUIQuad(images.GetImageTexture());
        graphics::SendUIQuadToCacheTile(row.left, row.top, row.Width(), row.Height(), &band,
                                        GetBgImageColor());
        graphics::EndUIQuad();
    }

    font.BeginRenderText();
    for (int row = GetFirstRow(); row < GetLastRow(); ++row)
        DrawRowText(font, GetRowRect(row), std::string_view(items_[row].text), GetTextColor());
    font.EndRenderText();
    DrawBar();
}

}  // namespace ga::ui
