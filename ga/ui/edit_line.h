// One line of editable text as it stands on the screen: knows where each character begins.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "ga/types.h"

namespace ga::ui {

class TypeFont;

class EditLine {
public:
    EditLine() = default;
    // Without a font no character has a width.
    EditLine(const TypeFont* font, std::u16string_view text);

    int GetLength() const { return static_cast<int>(text_.size()); }
    // Units from the start of the line to a character, or to its end.
    int GetOffset(int position) const { return offsets_[position]; }
    int GetWidth() const { return offsets_.back(); }
    // The gap between characters that is nearest to so many units from the start.
    int FindPosition(float x) const;

    // Draws what lies between `scroll` and `scroll + width`, the line's lower left corner at the pen, and a
    // band behind the selected characters.
    void Draw(TypeFont& font, POINTF pen, int scroll, int width, unsigned colour,
              std::pair<int, int> selection) const;

private:
    std::u16string text_;
    std::vector<int> offsets_ = {0};
};

}  // namespace ga::ui
