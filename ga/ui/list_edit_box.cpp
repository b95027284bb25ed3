/*
 * Wraps one text into lines by measured width and translates between text positions, lines and
 * points on the screen. LayOutText rebuilds the lines, and the caret search, scrolling, touches
 * and drawing all read them, so they must match the current text. Here y grows upwards: the first
 * line shown hangs from room.bottom and later ones lie at smaller y.
 */
#include "ga/ui/list_edit_box.h"

#include <algorithm>

#include "ga/language/encoding.h"
#include "ga/ui/manager.h"
#include "ga/ui/type_font.h"

namespace ga::ui {

void ListEditBox::CutMark()
{
    if (const std::u16string marked = GetMarkText(); !marked.empty() && !IsReadOnly()) {
        CopyToClipboard(marked);
        DeleteMark();
    }
}

int ListEditBox::getLineHeight() const
{
    const TypeFont* font = GetFont();
    const int size = font ? static_cast<int>(font->GetFontSize()) : 0;
    return size > 0 ? size : 16;  // a font that couldn't be read has none
}

int ListEditBox::getRoomForLines() const
{
    // At least one, even in a box lower than a line; ShowCaret's range would otherwise be upside
    // down.
    return std::max(static_cast<int>(GetRoom().Height()) / getLineHeight(), 1);
}

void ListEditBox::LayOutText()
{
    const std::u16string_view text = GetText().Get();
    const EditLine unbroken(GetFont(), text);
    const int room = static_cast<int>(GetRoom().Width());
    lines_.clear();
    int start = 0;
    const auto endLine = [&](int end) {
        lines_.push_back({start, EditLine(GetFont(), text.substr(start, end - start))});
        start = end;
    };
    for (int position = 0, next; position < GetLength(); position = next) {
        next = position + language::GetUtf16Offset(text.substr(position));
        // Breaks before the character that no longer fits: at a width of 100 and characters of 30,
        // the fourth would reach 120 and starts the next line. The first test keeps a character
        // wider than the box from leaving an empty line before it.
        if (position > start && unbroken.GetOffset(next) - unbroken.GetOffset(start) > room)
            endLine(position);
    }
    // Also runs for an empty text, so there is at least one line for the caret and for touches to
    // find.
    endLine(GetLength());
}

int ListEditBox::findCaretLine() const
{
    // Takes the line before the first one that starts behind the caret. With starts 0, 5 and 9, a
    // caret at 5 belongs to the second line, not to the end of the first.
    const auto behind = std::ranges::upper_bound(lines_, GetText().GetCaret(), {}, &Line::start);
    return static_cast<int>(behind - lines_.begin()) - 1;
}

void ListEditBox::scrollTo(int line)
{
    firstLine_ = std::clamp(line, 0, std::max(GetLines() - getRoomForLines(), 0));
}

void ListEditBox::ShowCaret()
{
    const int line = findCaretLine();
    scrollTo(std::clamp(firstLine_, line - getRoomForLines() + 1, line));
}

void ListEditBox::OnMouseWheel(int delta)
{
    if (TakesInput())
        scrollTo(firstLine_ + (delta < 1 ? 1 : -1));
}

int ListEditBox::FindPosition(POINTF point) const
{
    const RECTF room = GetRoom();
    // A finger above or below the box finds the next line there.
    const int row = std::clamp(
        static_cast<int>(std::floor((room.bottom - point.y) / static_cast<float>(getLineHeight()))), -1,
        getRoomForLines());
    const Line& line = lines_[std::clamp(firstLine_ + row, 0, GetLines() - 1)];
    return line.start + line.text.FindPosition(point.x - room.left);
}

void ListEditBox::DrawText(TypeFont& font)
{
    const RECTF room = GetRoom();
    const auto [from, to] = GetText().GetSelection();
    const int caretLine = findCaretLine();
    POINTF pen = {room.left, room.bottom};
    const int end = std::min(firstLine_ + getRoomForLines(), GetLines());
    for (int i = firstLine_; i < end; ++i) {
        const auto& [start, text] = lines_[i];
        // Cuts the selection to this line: for a line of 4 characters from 5 on, a selection from
        // 3 to 7 becomes 0 to 2.
        const auto within = [&](int position) { return std::clamp(position - start, 0, text.GetLength()); };
        pen.y -= static_cast<float>(getLineHeight());
        text.Draw(font, pen, 0, static_cast<int>(room.Width()), GetTextColor(), {within(from), within(to)});
        if (i == caretLine && !IsReadOnly())
            DrawCaret({pen.x + static_cast<float>(text.GetOffset(GetText().GetCaret() - start)), pen.y});
    }
}

}  // namespace ga::ui
