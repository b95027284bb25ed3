/*
 * Keeps the caret and the selection valid while the text changes. Positions from callers pass
 * through snap(), which limits them to the text and keeps them out of surrogate pairs. An empty
 * selection lies at the caret, and both BackSpace() and Delete() work by selecting a character and
 * deleting the selection.
 */
#include "ga/ui/edit_text.h"

#include "ga/language/encoding.h"

namespace ga::ui {

void EditText::Clear()
{
    text_.clear();
    caret_ = anchor_ = end_ = 0;
}

int EditText::snap(int position) const
{
    const auto length = static_cast<size_t>(std::clamp(position, 0, GetLength()));
    return static_cast<int>(language::CutText(text_, length).size());
}

void EditText::SetCaret(int position)
{
    caret_ = anchor_ = end_ = snap(position);
}

void EditText::SelectTo(int position)
{
    caret_ = end_ = snap(position);
}

void EditText::SelectAll()
{
    anchor_ = 0;
    end_ = GetLength();
}

std::u16string_view EditText::GetSelectedText() const
{
    const auto [from, to] = GetSelection();
    return std::u16string_view(text_).substr(from, to - from);
}

void EditText::Insert(std::u16string_view text)
{
    text_.insert(caret_, text);
    SetCaret(caret_ + static_cast<int>(text.size()));
}

bool EditText::BackSpace()
{
    // Behind an emoji at units 0 and 1 the caret is 2; position 1 snaps to 0, so both units go.
    if (anchor_ == end_)
        SelectTo(caret_ - 1);
    return DeleteSelection();
}

bool EditText::Delete()
{
    // Adding just 1 could snap back to the caret and delete nothing.
    if (anchor_ == end_ && caret_ < GetLength())
        SelectTo(caret_ + language::GetUtf16Offset(std::u16string_view(text_).substr(caret_)));
    return DeleteSelection();
}

bool EditText::DeleteSelection()
{
    const auto [from, to] = GetSelection();
    text_.erase(from, to - from);
    SetCaret(from);
    return from < to;
}

}  // namespace ga::ui
