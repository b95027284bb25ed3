// A text while it is edited: its characters, the caret between them, and what is selected.
//
// Positions count UTF-16 units. None lies inside a surrogate pair, so an emoji is deleted whole.
#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <utility>

namespace ga::ui {

class EditText {
public:
    const std::u16string& Get() const { return text_; }
    int GetLength() const { return static_cast<int>(text_.size()); }
    void Clear();

    // Where the next character goes.
    int GetCaret() const { return caret_; }
    // Selects nothing.
    void SetCaret(int position);
    // The caret goes there, and what lies between it and where it was set last is selected.
    void SelectTo(int position);
    // The caret stays.
    void SelectAll();
    void Deselect() { anchor_ = end_ = caret_; }
    // From the lower position to the higher one.
    std::pair<int, int> GetSelection() const { return std::minmax(anchor_, end_); }
    std::u16string_view GetSelectedText() const;

    // Puts it at the caret, which moves behind it.
    void Insert(std::u16string_view text);
    // What is selected, or else the character before the caret, or behind it. False when there is none.
    bool BackSpace();
    bool Delete();
    bool DeleteSelection();

private:
    int snap(int position) const;

    std::u16string text_;
    int caret_ = 0;
    // Of the selection.
    int anchor_ = 0;
    int end_ = 0;
};

}  // namespace ga::ui
