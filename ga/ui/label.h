// The text of a window, placed in a rectangle. Keep one as a member: it lays the text out again only when the
// text, its look or its place changed.
//
//     label_.Draw(*this, GetRect());
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "ga/types.h"
#include "ga/ui/type_font.h"

namespace ga::ui {

class Window;

// How a text looks and stands in its rectangle.
struct TextLook {
    unsigned colour = 0xFFFFFFFF;
    unsigned outline = 0;  // 0: none
    float scale = 1;
    uint8_t horAlign = 0;  // HorizontalAlignment
    uint8_t verAlign = 0;  // VerticalAlignment
    bool operator==(const TextLook&) const = default;
};

// What a window says of its text: its colours differ when it isn't enabled.
TextLook GetTextLook(const Window& window);

class Label {
public:
    // The window's text, font and look.
    void Draw(const Window& window, const RECTF& rect);
    // The same to the left of the window, as edit and combo boxes show what they are for.
    void DrawTitle(const Window& window);
    // Nothing happens without a font.
    void Draw(TypeFont* font, std::string_view text, const TextLook& look, const RECTF& rect);

private:
    PlacedText placed_;
    std::string text_;
    TextLook look_;
    RECTF rect_;
    unsigned font_ = 0;  // its serial
};

}  // namespace ga::ui
