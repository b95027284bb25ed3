// Several lines of text with tags (see RichText), wrapped to the control's width and cut at its height.
//
//     text_->SetLineHeight(30);
//     text_->SetText("<FONT color=#d47c25>Welcome</FONT><BR>to the city");
//
// The text is laid out when it changes, so setting the same one in every frame costs next to nothing.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "ga/ui/control.h"
#include "ga/ui/rich_text.h"
#include "ga/ui/type_font.h"

namespace ga::ui {

class TextEx : public Control {
public:
    TextEx();

    // UTF-8; what is malformed changes nothing. The first 1023 characters count.
    void SetText(std::string_view text);
    // Makes it the window's text, too.
    void SetWindowText(std::string_view text) override;

    // Distance of the lines, and how wide they may get. The layout and SetRect set the width to that of the
    // room inside the frame; like colour and font it counts from the next SetText on. Another text scale
    // shows at once, but in the lines that the text has.
    void SetLineHeight(int height) { lineHeight_ = height; }
    int GetLineHeight() const { return lineHeight_; }
    void SetLineWidthLimit(int width) { wrapWidth_ = width; }
    int GetLineWidthLimit() const { return wrapWidth_; }

    // Size of the text; that of the control when there is none.
    int GetWidth() const;
    int GetHeight() const;
    int GetLines() const { return static_cast<int>(layout_.GetLines().size()); }
    // What the frame takes on each side.
    int GetBorderWidth() const;
    int GetBorderHeight() const;

    // Shows so many characters a second, from none to all.
    void BeginTextFadeOut(float rate);
    // Shows all at once.
    void EndTextFadeOut() { revealing_ = false; }
    // Whether some are still to come.
    bool IsTextFadeOut() const { return revealing_; }

    void ShowUnderLine(bool show) { showUnderlines_ = show; }
    // Whether the last touch lies on a link.
    bool IsOnLinkText() const { return onLink_; }

    void Render() override;
    // All lines, unaligned, the upper edge of the first one at y. The frame stays where the rectangle is.
    void Render(float x, float y);
    void DrawBg();

    bool Create(const tinyxml2::XMLElement* element) override;
    void SetRect(const RECTF* rect) override;
    void SizeWindow(int dx, int dy) override;
    // Outside the layout editor no touch finds it.
    PointHit PtInWindowRect(POINTF point) const override;

private:
    // Which part of the text is shown, and how. What was placed for one serves until another is asked for.
    struct View {
        unsigned font = 0;  // its serial
        size_t lines = 0;
        size_t characters = 0;
        float scale = 1;
        unsigned align = ALIGN_HORI_LEFT;
        bool operator==(const View&) const = default;
    };
    // An icon, or characters with a line under them. The place counts from the origin of the text, y upward.
    struct Mark {
        POINTF place;
        float width;
        const RichText::Run* run;
    };

    void limitWidth();
    POINTF getBorder() const;
    // What the frame moves the text by; nothing along an axis on which it is centred.
    POINTF getInset() const;
    // The origin lies on the lower edge of the first line, at the end or middle that lines are aligned by.
    void draw(TypeFont& font, POINTF origin, View view, float iconRise = 0);
    void place(TypeFont& font, const View& view);
    // At most so many characters of it; returns how many there were.
    size_t placeRun(TypeFont& font, const RichText::Run& run, float lineX, size_t atMost);
    void drawIcons(float rise) const;
    // Those of links show only under the finger.
    void drawUnderlines();

    std::string text_;
    RichText layout_;
    RichText::Format format_;
    unsigned font_ = 0;  // serial of the one that it was laid out with
    int wrapWidth_ = 0;
    int lineHeight_ = 16;
    bool showUnderlines_ = true;
    bool onLink_ = false;

    bool revealing_ = false;
    float revealRate_ = 0;
    unsigned revealStart_ = 0;  // game time, ms

    View view_;
    POINTF origin_;
    PlacedText placed_;
    std::vector<Mark> icons_;
    std::vector<Mark> underlines_;
};

}  // namespace ga::ui
