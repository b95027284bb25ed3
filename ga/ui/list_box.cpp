/*
 * Keeps rows of text, each with a number, a colour and a check, turns touches into a hovered and a
 * selected row, and draws the rows in view. A release over a row sets the selection, raises a flag
 * that IsSelChanged takes down again, and reports to the script. Rows must be laid out before
 * their places are asked for, so drawing and the scroll getters do that first.
 */
#include "ga/ui/list_box.h"

#include "ga/graphics/quad.h"
#include "ga/ui/frame.h"
#include "ga/ui/image_set.h"
#include "ga/ui/type_font.h"

namespace ga::ui {

namespace {

// Follows the order of the names below: the frame's pieces for the enabled state, those for the
// disabled one, then the band and the mark.
enum Piece { ROW_BAND = 2 * FRAME_PIECES, CHECK_MARK };
constexpr const char* szConstListBoxImageRect[] = {FRAME_NAMES("Frame"), FRAME_NAMES("FrameDisable"),
                                                   "SelectFill", "ItemCheck"};

}  // namespace

ListBox::ListBox() : RowControl(CONTROL_LISTBOX)
{
    SetPieceNames(szConstListBoxImageRect);
}

// Gives null for -1 and for indices past the end, which lets the accessors take either. The
// pointer holds only until the vector changes.
const ListBox::Item* ListBox::find(int index) const
{
    return index >= 0 && index < GetItemCount() ? &items_[index] : nullptr;
}

void ListBox::InsertItem(std::string_view text, unsigned data, unsigned colour)
{
    items_.push_back({std::string(text), data, colour});
    hover_ = -1;
}

void ListBox::DeleteItem(int index)
{
    // An index out of range deletes nothing, yet scroll, selection and hover are reset all the
    // same.
    if (find(index))
        items_.erase(items_.begin() + index);
    reset();
}

void ListBox::DeleteAllItem()
{
    items_.clear();
    reset();
}

void ListBox::reset()
{
    ScrollToRow(0);
    selected_ = hover_ = -1;
    selectionChanged_ = false;
}

const char* ListBox::GetItemText(int index) const
{
    const Item* item = find(index);
    return item ? item->text.c_str() : "";
}

unsigned ListBox::GetItemData(int index) const
{
    const Item* item = find(index);
    return item ? item->data : 0;
}

bool ListBox::GetItemChecked(int index) const
{
    const Item* item = find(index);
    return item && item->checked;
}

void ListBox::SetItemChecked(int index, bool checked)
{
    if (find(index))
        items_[index].checked = checked;
}

int ListBox::GetDisplayMax()
{
    LayOutRows();
    return GetRoomForRows();
}

int ListBox::GetScrollBarPos()
{
    LayOutRows();
    return GetFirstRow();
}

int ListBox::GetRowHeight() const
{
    return rowHeight_ > 0 ? rowHeight_ : RowControl::GetRowHeight();
}

void ListBox::OnRowReleased(POINTF point)
{
    hover_ = FindRow(point);
    // A release off the rows clears the hover but keeps the old selection and reports nothing.
    if (hover_ < 0)
        return;
    selected_ = hover_;
    selectionChanged_ = true;
    if (HasStyle(HWS_LBS_CHECK))
        items_[selected_].checked = !items_[selected_].checked;
    // Comes last, so that a script which asks for the selection or the check finds the new state.
    ReportToScript(GetSelChangeCallBackHander());
}

float ListBox::getMarkWidth() const
{
    RECTF mark;
    if (const ImageSet* images = GetImages(); images && HasStyle(HWS_LBS_CHECK))
        images->GetRect(GetPieces()[CHECK_MARK], &mark);
    return mark.Width();
}

void ListBox::Render()
{
    Control::Render();
    LayOutRows();
    TypeFont* font = GetFont();
    if (ImageSet* images = GetImages()) {
        // The disabled frame's names lie FRAME_PIECES further on. Without a font this frame is all
        // that is drawn.
        DrawFrame(images, GetPieces().subspan(IsEnable() ? 0 : FRAME_PIECES).first<FRAME_PIECES>(), GetRect(),
                  GetBgImageColor(), {HasStyle(HWS_TILE)});
        if (font)
            drawBands(*images);
    }
    if (!font)
        return;
    drawTexts(*font);
    DrawBar();
}

void ListBox::drawBands(ImageSet& images) const
{
    RECTF band, mark;
    images.GetRect(GetPieces()[ROW_BAND], &band);
    images.GetRect(GetPieces()[CHECK_MARK], &mark);
    const bool checks = HasStyle(HWS_LBS_CHECK);
    graphics::BeginUIQuad(images.GetImageTexture());
    for (int row = GetFirstRow(); row < GetLastRow(); ++row) {
        const RECTF rect = GetRowRect(row);
        const float x = rect.left + getMarkWidth();
        // With checks the mark shows the choice, so the selected row gets no band of its own.
        if (!checks && row == selected_)
            graphics::SendUIQuadToCache(x, rect.top, rect.right - x, rect.Height(), &band, GetBgImageColor());
        if (row == hover_)
            graphics::SendUIQuadToCache(x, rect.top, rect.right - x, rect.Height(), &band, GetTextColor());
        // Centres the mark in the row's height: one 12 high in a row of 20 starts 4 from rect.top.
        if (checks && items_[row].checked)
            graphics::SendUIQuadToCache(rect.left, rect.top + (rect.Height() - mark.Height()) / 2, &mark,
                                        GetBgImageColor());
    }
    graphics::EndUIQuad();
}

void ListBox::drawTexts(TypeFont& font) const
{
    font.BeginRenderText();
    for (int row = GetFirstRow(); row < GetLastRow(); ++row) {
        RECTF place = GetRowRect(row);
        place.left += getMarkWidth();
        DrawRowText(font, place, std::string_view(items_[row].text), items_[row].colour);
    }
    font.EndRenderText();
}

}  // namespace ga::ui
