// Rows of text of which one can be chosen, or of which each can be checked with the style HWS_LBS_CHECK.
//
//     list_->InsertItem("Northern gate", gateId);
//     if (list_->IsSelChanged())
//         goTo(list_->GetItemData(list_->GetSelItem()));
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "ga/ui/row_control.h"

namespace ga::ui {

class ListBox : public RowControl {
public:
    ListBox();

    void InsertItem(std::string_view text, unsigned data = 0, unsigned colour = 0xFFFFFFFF);
    // Also scrolls to the top, and selects nothing.
    void DeleteItem(int index);
    void DeleteAllItem();

    int GetItemCount() const { return static_cast<int>(items_.size()); }
    // "", 0 and false for an item that there isn't.
    const char* GetItemText(int index) const;
    unsigned GetItemData(int index) const;
    bool GetItemChecked(int index) const;
    void SetItemChecked(int index, bool checked);

    // -1 for none.
    int GetSelItem() const { return selected_; }
    void SetSelItem(int index) { selected_ = index; }
    // Whether the player tapped an item since the last call, be it the selected one.
    bool IsSelChanged() { return std::exchange(selectionChanged_, false); }
    // The row of the last touch; -1 for none.
    int GetHoverItem() const { return hover_; }

    // How many rows fit, and the first one shown.
    int GetDisplayMax();
    int GetScrollBarPos();
    void ScrollTo(int row) { ScrollToRow(row); }
    // Height of a row, that of the text at first.
    void SetLineSpacing(int height) { rowHeight_ = height; }

    void Render() override;

protected:
    int CountRows() const override { return GetItemCount(); }
    int GetRowHeight() const override;
    void OnRowPressed(POINTF point) override { hover_ = FindRow(point); }
    void OnRowMoved(POINTF point) override { hover_ = FindRow(point); }
    void OnRowReleased(POINTF point) override;

private:
    struct Item {
        std::string text;
        unsigned data = 0;
        unsigned colour = 0xFFFFFFFF;
        bool checked = false;
    };

    const Item* find(int index) const;
    void reset();
    void drawBands(ImageSet& images) const;
    void drawTexts(TypeFont& font) const;
    // Room for the check marks before the texts.
    float getMarkWidth() const;

    std::vector<Item> items_;
    int selected_ = -1;
    int hover_ = -1;
    int rowHeight_ = 0;  // 0: that of the text
    bool selectionChanged_ = false;
};

}  // namespace ga::ui
