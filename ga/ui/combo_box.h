// A box with the chosen item that drops a list of all when it is tapped.
//
//     quality_->InsertItem("Smooth", 0);
//     quality_->InsertItem("Splendid", 1);
//     if (quality_->TestSelectChanged())
//         setQuality(quality_->GetSelItemData());
//
// With the style HWS_CBS_TITLE its window text stands to the left of it.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "ga/ui/label.h"
#include "ga/ui/row_control.h"

namespace ga::ui {

class ComboBox : public RowControl {
public:
    ComboBox();

    void InsertItem(std::string_view text, unsigned data = 0);
    void Clear();
    int GetItemCount() const { return static_cast<int>(items_.size()); }
    // Null and -1 for an item that there isn't.
    const char* GetItemText(int index) const;
    int GetItemData(int index) const;

    // 0 until another one is chosen, even without items; -1 after Clear.
    int GetSelItem() const { return selected_; }
    // Nothing happens for an item that there isn't.
    void SetSelItem(int index);
    const char* GetSelItemText() const { return GetItemText(selected_); }
    int GetSelItemData() const { return GetItemData(selected_); }
    // Whether the player picked an item since the last call.
    bool TestSelectChanged() { return std::exchange(selectionChanged_, false); }

    bool isOpen() const { return open_; }
    // How many rows the open list shows at most. With fewer items it is no higher than they need.
    void SetListMax(int rows) { listMax_ = rows; }
    // Places the list now; drawing and touches do it anyway.
    void CalcRect() { LayOutRows(); }
    // Only kept for scripts: items stand at the left.
    void SetItemAlign(int align) { itemAlign_ = align; }
    int GetItemAlign() const { return itemAlign_; }

    void Render() override;
    bool TouchEnded(const platform::Touch& touch) override;
    // The open list belongs to it.
    PointHit PtInWindowRect(POINTF point) const override;

protected:
    int CountRows() const override { return open_ ? GetItemCount() : 0; }
    RECTF GetRowFrame() const override;
    float GetBarWidth() const override { return getDropSize().x; }
    int GetPageSize() const override { return GetRoomForRows(); }
    void OnRowPressed(POINTF point) override;

private:
    struct Item {
        std::string text;
        unsigned data = 0;
    };

    POINTF getDropSize() const;
    int findItem(POINTF point) const;
    void drawBox(ImageSet& images) const;
    void drawList(TypeFont& font, ImageSet& images);

    std::vector<Item> items_;
    int selected_ = 0;
    int listMax_ = 16;
    int itemAlign_ = 0;
    bool open_ = false;
    bool selectionChanged_ = false;
    Label title_;
};

}  // namespace ga::ui
