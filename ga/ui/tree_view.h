// Items within items. A tap on one shows or hides what it holds, a tap on its text also selects it.
//
//     TreeView::Item* capital = tree_->InsertItem(nullptr, "Capital");
//     tree_->InsertItem(capital, "<C 80FF80>Market</C>");
//
// Texts take the tags of RichText; the colour of FONT is written AARRGGBB and that of C is RRGGBB.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "ga/ui/rich_text.h"
#include "ga/ui/row_control.h"

namespace ga::ui {

class TreeView : public RowControl {
public:
    struct Item {
        Item* parent = nullptr;
        std::string text;
        RichText label;
        int icon = -1;  // of the image set; -1 for none
        unsigned data[2] = {};
        bool expanded = false;
        std::vector<std::unique_ptr<Item>> children;
    };

    TreeView();

    // Into the root when `parent` is null. Null without a font.
    Item* InsertItem(Item* parent, std::string_view text, int icon = -1, unsigned data1 = 0,
                     unsigned data2 = 0);
    void DeleteAllItems();
    // Isn't shown, but holds the others.
    Item* GetRoot() { return &root_; }
    // The child with this text, or null.
    Item* FindItem(Item* parent, std::string_view text);
    void Expand(Item* item, bool expand);

    // Null for none.
    Item* GetSelItem() const { return selected_; }
    // Whether the player selected another item since the last call.
    bool IsSelChanged() { return std::exchange(selectionChanged_, false); }
    // Between the rows.
    void SetLineSpacing(int spacing) { lineSpacing_ = spacing; }

    void Render() override;

protected:
    int CountRows() const override { return static_cast<int>(rows_.size()); }
    int GetRowHeight() const override { return RowControl::GetRowHeight() + lineSpacing_; }
    void OnRowReleased(POINTF point) override;

private:
    struct Row {
        Item* item;
        int depth;
    };
    // Where the parts of a row begin, and its end. The button and the icon may have no width.
    struct Places {
        float button, icon, text, end;
    };

    void listRows();
    void listRows(Item& parent, int depth);
    Places getPlaces(int row) const;
    void drawImages(ImageSet& images, int row) const;
    void drawText(TypeFont& font, int row) const;

    Item root_;
    std::vector<Row> rows_;
    Item* selected_ = nullptr;
    int lineSpacing_ = 0;
    bool selectionChanged_ = false;
};

}  // namespace ga::ui
