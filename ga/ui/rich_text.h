// Breaks a text with tags into lines and says where each piece of it goes:
//
//     one <FONT color=#d47c25>orange <U>underlined</U></FONT><BR>line <Icon 0012 #FF0000></Icon>
//
// FONT sets a colour, C an old form of it, STRONG prints bold, U underlines, A marks a link, P does nothing;
// each lasts until the next closing tag, whatever its name. Icon shows an icon and wants a closing tag, too.
// BR begins a new line, TAB leaves a gap. A closing tag too many ends the text. Texts can hold what other
// players wrote.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "ga/types.h"

namespace ga::ui {

class ImageSet;
class TypeFont;

class RichText {
public:
    struct Style {
        uint32_t colour = 0xFFFFFFFF;
        bool underline = false;
        bool strong = false;
        int link = 0;  // counts the links of the text; 0 outside of one
        bool operator==(const Style&) const = default;
    };
    // Characters of one style, or an icon. x is where it begins in its line, y how far its lower edge
    // lies below that of characters in a plain first line.
    struct Run {
        Style style;
        float x = 0;
        float y = 0;
        float width = 0;
        std::u16string_view text = {};  // empty for an icon
        RECTF icon = {};                // in the image set's picture

        bool IsIcon() const { return text.empty(); }
    };
    struct Line {
        float y = 0;
        float height = 0;
        std::vector<Run> runs;
    };
    struct Format {
        const TypeFont* font = nullptr;
        const ImageSet* icons = nullptr;
        int maxWidth = 0;    // a character that reaches it goes to the next line, unless it follows a tag
        int lineHeight = 0;  // lines with taller icons are as high as these
        uint32_t colour = 0xFFFFFFFF;
        float scale = 1;            // of the characters
        bool plainColours = false;  // FONT takes AARRGGBB and C takes RRGGBB
        bool operator==(const Format&) const = default;
    };

    RichText() = default;
    RichText(const RichText&) = delete;  // runs point into its text
    RichText& operator=(const RichText&) = delete;

    // Lays a text out anew. Nothing happens without a font. Icons need an image set.
    void ParseTaggedText(std::u16string_view text, const Format& format);
    void Clean();

    const std::vector<Line>& GetLines() const { return lines_; }
    // How far a character has reached, also one that then went to the next line; and the height of all lines.
    float GetWidth() const { return width_; }
    float GetHeight() const { return lines_.empty() ? 0 : lines_.back().y + lines_.back().height; }

private:
    class Builder;

    std::u16string text_;  // the runs point into it
    std::vector<Line> lines_;
    float width_ = 0;
};

}  // namespace ga::ui
