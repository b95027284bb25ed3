// Draws and measures text with a font of glyph pictures.
//
//     font->BeginRenderText();
//     font->RenderText(x, y, text, 0xFFFFFFFF, 1);
//     font->EndRenderText();
//
// Texts are UTF-8, or UTF-16 where edit lines hold them so; what is malformed draws nothing and has no width.
// x and y are where the first line begins, its baseline GetAscender() above y. Colours are 0xAARRGGBB, corner
// colours come in the order upper left, upper right, lower left, lower right.
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "ga/graphics/quad.h"
#include "ga/types.h"

namespace tinyxml2 {
class XMLElement;
}
namespace platform::gl {
class Texture;
}

namespace ga::ui {

// Text that was laid out once and is drawn again at the cost of a copy: see EndRenderText.
class PlacedText {
public:
    bool IsEmpty() const { return quads_.empty(); }
    void Clear() { quads_.clear(), runs_.clear(); }

private:
    friend class TypeFont;
    struct Run {
        unsigned page;
        unsigned quads;
    };
    std::vector<graphics::tagRenderQuad> quads_;  // page after page
    std::vector<Run> runs_;
};

class TypeFont {
public:
    TypeFont();
    ~TypeFont();
    TypeFont(const TypeFont&) = delete;
    TypeFont& operator=(const TypeFont&) = delete;

    // Loads a font file. One that can't be read leaves a font without glyphs, which is logged; false only
    // when there is no texture for them.
    bool CreateFont(const char* path);
    void Destroy();
    // Another number for every font that was ever loaded: tells whether a placed text is still of this one.
    unsigned GetSerial() const { return serial_; }

    // Measures at scale 1. The font size is the height of a line.
    float GetFontSize() const { return fontSize_; }
    float GetAscender() const { return ascender_; }
    float GetKerningWidth() const { return kerningWidth_; }
    float GetKerningHeight() const { return kerningHeight_; }
    void SetKerningWidth(float width) { kerningWidth_ = width; }
    void SetKerningHeight(float height) { kerningHeight_ = height; }

    bool IsExistCharacter(unsigned short code) const { return definitions_.contains(code); }
    float GetWidthFromCharacter(char16_t code) const;
    float GetWidthFromString(std::string_view text) const;
    float GetWidthFromString(std::u16string_view text) const;
    // Of a text with colour tags.
    int GetRichTextWidth(std::string_view text) const;

    // Breaks a text with colour tags at "#BR#" and wherever a line would get wider than `maxWidth`, and
    // appends the lines. Each begins with the colour that the one before ended with.
    void SplitText(std::string_view text, float maxWidth, std::vector<std::string>& lines,
                   float scale = 1) const;

    // Only End draws; Begin drops what an unfinished one has queued.
    void BeginRenderText();
    void EndRenderText();
    // Ends it too, but keeps the text in `placed` for later instead of drawing it.
    void EndRenderText(PlacedText& placed);
    // Outside of Begin and End.
    void RenderPlacedText(const PlacedText& placed);

    // From a point. Line breaks begin a new line there.
    void RenderText(float x, float y, std::string_view text, unsigned upperLeft, unsigned upperRight,
                    unsigned lowerLeft, unsigned lowerRight, float scaleX, float scaleY);
    void RenderText(float x, float y, std::string_view text, unsigned upperLeft, unsigned upperRight,
                    unsigned lowerLeft, unsigned lowerRight, float scale);
    void RenderText(float x, float y, std::string_view text, unsigned colour, float scaleX, float scaleY);
    void RenderText(float x, float y, std::string_view text, unsigned colour, float scale);
    void RenderText(float x, float y, std::u16string_view text, unsigned upperLeft, unsigned upperRight,
                    unsigned lowerLeft, unsigned lowerRight, float scale);
    void RenderText(float x, float y, std::u16string_view text, unsigned colour, float scale);
    // With an outline of this colour, unless it is 0, and width in units whatever the scale.
    void RenderText(float x, float y, std::string_view text, unsigned colour, unsigned outline, float width,
                    float scale);

    // Only what lies between window.left and window.right of the line, shown from x on.
    void RenderText(float x, float y, std::string_view text, RECTF window, unsigned colour);
    void RenderText(float x, float y, std::u16string_view text, RECTF window, unsigned colour);

    // In the middle of a rectangle; from its left edge on when the text is wider.
    void RenderText(RECTF rect, std::string_view text, unsigned upperLeft, unsigned upperRight,
                    unsigned lowerLeft, unsigned lowerRight, unsigned outline, float width, float scale);
    void RenderText(RECTF rect, std::string_view text, unsigned colour, unsigned outline, float width,
                    float scale);
    void RenderText(RECTF rect, std::string_view text, unsigned colour, float scale);

    // Texts with colour tags: "#" and six hex digits, RRGGBB.
    void RenderTextShadowEx(float x, float y, std::string_view text, unsigned colour, unsigned outline,
                            float width, float scaleX, float scaleY);
    void RenderTextShadowEx(float x, float y, std::string_view text, unsigned colour, unsigned outline,
                            float width, float scale);
    void RenderTextEx(float x, float y, std::string_view text, unsigned colour, float scaleX, float scaleY);
    void RenderTextEx(float x, float y, std::string_view text, unsigned colour, float scale);

private:
    static constexpr int kPages = 32;

    struct Glyph {
        int16_t left, top;       // of the picture, from the pen and above the baseline
        uint16_t width, height;  // of the picture
        uint16_t x, y;           // in the glyph file
        uint8_t advance;
    };
    struct Page;

    unsigned serial_ = 0;
    float fontSize_ = 0;
    float ascender_ = 3;
    float kerningWidth_ = 0;
    float kerningHeight_ = 0;
    std::unordered_map<char16_t, Glyph> definitions_;
};

}  // namespace ga::ui
