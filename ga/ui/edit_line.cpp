/*
 * Measures a line once, when it is built, and answers from the stored offsets afterwards. offsets_
 * starts with 0 and gains one entry per UTF-16 unit, so it has one more entry than the text and
 * the end of the line is a valid position.
 */
#include "ga/ui/edit_line.h"

#include <algorithm>

#include "ga/graphics/quad.h"
#include "ga/language/encoding.h"
#include "ga/math/saturate.h"
#include "ga/ui/type_font.h"

namespace ga::ui {

namespace {

constexpr unsigned kSelectionColour = 0x88008800;

}  // namespace

EditLine::EditLine(const TypeFont* font, std::u16string_view text) : text_(text)
{
    // A kerning can take more than a character is wide, but offsets never go back.
    for (const char16_t unit : text_)
        offsets_.push_back(offsets_.back() +
                           (font ? math::saturate<uint16_t>(font->GetWidthFromCharacter(unit)) : 0));
}

int EditLine::FindPosition(float x) const
{
    std::u16string_view rest = text_;
    while (!rest.empty()) {
        const int position = GetLength() - static_cast<int>(rest.size());
        const int length = language::GetUtf16Offset(rest);
        // The middle of a character decides. With offsets 0, 10 and 30, x = 12 is past 5 but
        // before 20 and gives position 1, while x = 20 gives 2. A surrogate pair is stepped over
        // as one character.
        if (x < static_cast<float>(offsets_[position] + offsets_[position + length]) / 2)
            return position;
        rest.remove_prefix(length);
    }
    return GetLength();
}

void EditLine::Draw(TypeFont& font, POINTF pen, int scroll, int width, unsigned colour,
                    std::pair<int, int> selection) const
{
    if (width <= 0)
        return;
    // Cuts the band to the visible part: a selection from 50 to 200 with scroll 80 and width 100
    // runs from 0 to 100. One that is scrolled out entirely shrinks to nothing.
    const auto shown = [&](int position) { return std::clamp(offsets_[position] - scroll, 0, width); };
    const int from = shown(selection.first), to = shown(selection.second);
    if (from < to)
        graphics::RenderSolidQuad(pen.x + from, pen.y, to - from, font.GetFontSize() + 2, kSelectionColour);
    font.BeginRenderText();
    font.RenderText(pen.x, pen.y, std::u16string_view(text_),
                    RECTF{.left = static_cast<float>(scroll), .right = static_cast<float>(scroll + width)},
                    colour);
    font.EndRenderText();
}

}  // namespace ga::ui
