/*
 * Shows a tree of items as a flat list of rows. The items own their children, below a root that is
 * never shown itself; the rows are only pointers into that tree with a depth, rebuilt whenever
 * items are added, removed, opened or closed. Drawing and touches both work on row numbers and
 * share one calculation of where button, icon and text lie, so what is seen and what is hit agree.
 */
#include "ga/ui/tree_view.h"

#include <algorithm>
#include <limits>

#include "ga/graphics/quad.h"
#include "ga/language/encoding.h"
#include "ga/ui/frame.h"
#include "ga/ui/image_set.h"
#include "ga/ui/type_font.h"

namespace ga::ui {

namespace {

constexpr unsigned kTopColour = 0xFFE3DBD0;  // of items in the root
constexpr unsigned kColour = 0xFFFFFFFF;
constexpr unsigned kSelectionColour = 0xFF5A0005;

// The buttons follow the pieces of the frame, in the order of the names below.
enum Piece { OPEN_BUTTON = FRAME_PIECES, CLOSED_BUTTON, TREE_PIECES };
constexpr const char* szConstTreeViewImageRect[TREE_PIECES] = {FRAME_NAMES("Frame"), "Furl", "Expand"};

}  // namespace

TreeView::TreeView() : RowControl(CONTROL_TREEVIEW)
{
    SetPieceNames(szConstTreeViewImageRect);
    root_.text = "ROOT";
    // Rows are listed only below expanded items, so a closed root would leave the view empty.
    root_.expanded = true;
}

TreeView::Item* TreeView::InsertItem(Item* parent, std::string_view text, int icon, unsigned data1,
                                     unsigned data2)
{
    const TypeFont* font = GetFont();
    if (!font)
        return nullptr;
    parent = parent ? parent : &root_;
    // Each item has its own allocation, so pointers held by rows, selection and callers stay valid
    // while the list of children grows.
    Item& item = *parent->children.emplace_back(std::make_unique<Item>());
    item.parent = parent;
    item.text = text;
    item.icon = icon;
    item.data[0] = data1;
    item.data[1] = data2;
    // The font, scale and colour of this moment are laid into the label. With no limit on the
    // width the text isn't wrapped, which suits drawText, as that draws the first line only.
    item.label.ParseTaggedText(language::utf8_to_ucs2(text),
                               {.font = font,
                                .maxWidth = std::numeric_limits<int>::max(),
                                .colour = parent == &root_ ? kTopColour : kColour,
                                .scale = GetTextScale(),
                                .plainColours = true});
    listRows();
    return &item;
}

void TreeView::DeleteAllItems()
{
    // Rows and selection point to freed items from here on, so both are renewed before anything
    // else uses them. The selection is dropped without a report to the script.
    root_.children.clear();
    selected_ = nullptr;
    selectionChanged_ = false;
    listRows();
    ScrollToRow(0);
}

TreeView::Item* TreeView::FindItem(Item* parent, std::string_view text)
{
    // Searches the direct children only, not deeper levels. Of several with the same text the
    // first is found.
    parent = parent ? parent : &root_;
    const auto found = std::ranges::find(parent->children, text,
                                         [](const auto& item) { return std::string_view(item->text); });
    return found != parent->children.end() ? found->get() : nullptr;
}

void TreeView::Expand(Item* item, bool expand)
{
    if (!item)
        return;
    item->expanded = expand;
    // The selection stays as it is, even if its row disappears with a closed parent.
    listRows();
}

void TreeView::listRows()
{
    rows_.clear();
    listRows(root_, 0);
}

void TreeView::listRows(Item& parent, int depth)
{
    if (!parent.expanded)
        return;
    // Puts each item directly before its own children: an open A with child B, followed by C,
    // gives A at depth 0, B at 1 and C at 0. With A closed, B is left out but keeps its own state.
    for (const auto& item : parent.children) {
        rows_.push_back({item.get(), depth});
        listRows(*item, depth + 1);
    }
}

TreeView::Places TreeView::getPlaces(int row) const
{
    const auto& [item, depth] = rows_[row];
    const auto size = static_cast<float>(GetRowHeight());
    // Button and icon each take a square as high as the row, and none if the item lacks them. With
    // rows of 20 from 10 on, an item at depth 2 has its button at 50, icon at 70 and text at 90;
    // with neither button nor icon, its text is at 50.
    const float button = GetRowRect(row).left + static_cast<float>(depth) * size;
    const float icon = button + (item->children.empty() ? 0 : size);
    const float text = icon + (item->icon < 0 ? 0 : size);
    return {button, icon, text, text + item->label.GetWidth()};
}

void TreeView::OnRowReleased(POINTF point)
{
    const int row = FindRow(point);
    if (row < 0)
        return;
    // The item and its places are taken before Expand, which rebuilds the rows.
    Item* item = rows_[row].item;
    const Places places = getPlaces(row);
    if (point.x < places.button || point.x > places.end)
        return;
    Expand(item, !item->expanded);
    // A release anywhere from button to end of text opens or closes the item, but only one on the
    // text also selects it. An item already selected isn't reported again.
    if (point.x < places.text || selected_ == item)
        return;
    selected_ = item;
    selectionChanged_ = true;
    ReportToScript(GetSelChangeCallBackHander());
}

void TreeView::Render()
{
    RowControl::Render();
    LayOutRows();
    ImageSet* images = GetImages();
    DrawFrame(images, GetPieces().first<FRAME_PIECES>(), GetRect(), GetBgImageColor(), {HasStyle(HWS_TILE)});
    TypeFont* font = GetFont();
    if (!font)
        return;
    for (int row = GetFirstRow(); row < GetLastRow(); ++row) {
        if (images)
            drawImages(*images, row);
        drawText(*font, row);
    }
    DrawBar();
}

void TreeView::drawImages(ImageSet& images, int row) const
{
    const Item& item = *rows_[row].item;
    const RECTF rect = GetRowRect(row);
    // At its own size, unless the row is too low.
    const auto draw = [&](float x, const RECTF& source) {
        // In a row of 20, an image 32 wide and 40 high is halved to 16 by 20, while one 10 high
        // keeps its size and is centred with 5 units on either side.
        const float scale = std::min(rect.Height() / source.Height(), 1.0f);
        const float width = source.Width() * scale, height = source.Height() * scale;
        graphics::SendUIQuadToCache(x, rect.top + (rect.Height() - height) / 2, width, height, &source,
                                    0xFFFFFFFF);
    };
    RECTF source;
    graphics::BeginUIQuad(images.GetImageTexture());
    if (!item.children.empty()) {
        images.GetRect(GetPieces()[item.expanded ? OPEN_BUTTON : CLOSED_BUTTON], &source);
        draw(getPlaces(row).button, source);
    }
    if (item.icon >= 0) {
        images.GetIconRect(static_cast<unsigned>(item.icon), &source);
        draw(getPlaces(row).icon, source);
    }
    graphics::EndUIQuad();
}

void TreeView::drawText(TypeFont& font, int row) const
{
    const Item& item = *rows_[row].item;
    const RECTF rect = GetRowRect(row);
    const Places places = getPlaces(row);
    // Drawn before the text, which lies on it. The bar reaches 2 units past the text but not
    // beyond the row: text from 90 to 150 in a row that ends at 140 gets a bar of 50.
    if (&item == selected_)
        graphics::RenderSolidQuad(places.text, rect.top, std::min(places.end + 2, rect.right) - places.text,
                                  rect.Height(), kSelectionColour);
    // An empty label has no first line to take below; its selection bar is drawn all the same.
    if (item.label.GetLines().empty())
        return;
    font.BeginRenderText();
    for (const RichText::Run& run : item.label.GetLines().front().runs) {
        RECTF place = {places.text + run.x, rect.right, rect.top, rect.bottom};
        DrawRowText(font, place, run.text, run.style.colour);
        place.left += 1;
        if (run.style.strong)
            DrawRowText(font, place, run.text, run.style.colour);
    }
    font.EndRenderText();
}

}  // namespace ga::ui
