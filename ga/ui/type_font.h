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
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "ga/graphics/quad.h"
#include "ga/types.h"

namespace tinyxml2 {
class XMLElement;
}

namespace ga::ui {

// The value of hex digits; any other character counts as 0.
unsigned ParseHexDigits(std::string_view digits);
std::string WithoutColourTags(std::string_view text);

// Text that was laid out once and is drawn again at the cost of a copy: see EndRenderText.
class PlacedText {
public:
    bool IsEmpty() const { return quads_.empty(); }
    void Clear() { quads_.clear(), runs_.clear(); }
    // By whole units.
    void Move(float dx, float dy);

private:
    friend class TypeFont;
    struct Run {
        size_t page;
        size_t quads;
    };
    std::vector<graphics::tagRenderQuad> quads_;  // page after page
    std::vector<Run> runs_;
};

class TypeFont {
public:
    // Between lines of text, unless a screen says otherwise.
    static constexpr float kLineGap = 4;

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
    float GetKerningWidth() const { return kerningWidth_; }
    float GetKerningHeight() const { return kerningHeight_; }
    void SetKerningWidth(float width) { kerningWidth_ = width; }
    void SetKerningHeight(float height) { kerningHeight_ = height; }

    bool IsExistCharacter(unsigned short code) const { return glyphOf_[code] != 0; }
    float GetWidthFromCharacter(unsigned short code) const;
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

    // Only what lies between window.left and window.right of the line, measured at scale 1, shown from x on.
    void RenderText(float x, float y, std::string_view text, RECTF window, unsigned colour, float scale = 1);
    void RenderText(float x, float y, std::u16string_view text, RECTF window, unsigned colour,
                    float scale = 1);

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
    class Codes;
    class GlyphFile;
    struct Page;
    using Colours = std::array<unsigned, 4>;  // of the corners

    // A character: its picture, and how far the pen moves on.
    struct Glyph {
        float left = 0;  // of the picture, from the pen
        float top = 0;   // its upper edge above the baseline
        uint8_t width = 0;
        uint8_t height = 0;
        uint8_t advance = 0;
        uint8_t page = kNoPage;  // which holds the picture
        uint8_t pageX = 0;
        uint8_t pageY = 0;
        uint16_t fileX = 0;  // where the picture lies in the glyph file
        uint16_t fileY = 0;
    };
    static constexpr uint8_t kNoPage = 255;

    bool addGlyph(const tinyxml2::XMLElement& element);
    // The space stands in for characters that the font lacks. 0 when it lacks that, too.
    uint16_t indexOf(unsigned short code) const { return glyphOf_[code] ? glyphOf_[code] : glyphOf_[' ']; }
    float widthOf(const Codes& codes) const;
    // Appends the lines of a text without line breaks; `colour` is the tag that the next line begins with.
    void splitParagraph(std::string_view text, float maxWidth, std::string& colour,
                        std::vector<std::string>& lines) const;

    bool addPage();
    // Copies the picture to a page at its first use. False when there is none, or no room.
    bool putOnPage(Glyph& glyph);

    // These queue quads.
    void drawGlyph(Glyph& glyph, POINTF pen, POINTF scale, const Colours& colours, float cutLeft = 0,
                   float cutRight = 0);
    void draw(const Codes& codes, POINTF pen, POINTF scale, const Colours& colours);
    void drawOutlined(const Codes& codes, POINTF pen, POINTF scale, const Colours& colours, unsigned outline,
                      float width);
    void drawWindow(const Codes& codes, POINTF pen, const RECTF& window, unsigned colour, float scale);

    unsigned serial_ = 0;
    float fontSize_ = 0;
    float ascender_ = 3;
    float kerningWidth_ = 0;
    float kerningHeight_ = 0;

    std::vector<uint16_t> glyphOf_;  // by character; 0 for none
    std::vector<Glyph> glyphs_;      // the first one stays unused
    std::unique_ptr<const GlyphFile> glyphFile_;

    std::vector<Page> pages_;
    // Where the next picture goes on the last page, and the height of the row so far.
    int nextX_ = 0;
    int nextY_ = 0;
    int rowHeight_ = 0;
};

}  // namespace ga::ui
