// Pieces of art that several pages draw around their controls. Each call is complete by itself: the UI merges
// them into few draws.
//
//     DrawPanel(row.rect, "StaticNormal6");
//     DrawText(name, row[NAME], {.colour = kGoldText, .scale = 0.9f, .align = Align::Left});
//     DrawBar(row[BAR], Ratio(done, needed), 25, 81);
#pragma once

#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

#include "Classes/kit/rects.h"
#include "ga/types.h"
#include "ga/ui/icons.h"

namespace ga::ui {
class Control;
class Dialog;
class Window;
}  // namespace ga::ui

inline constexpr unsigned kWhite = 0xFFFFFFFF;
inline constexpr unsigned kBlack = 0xFF000000;
inline constexpr unsigned kShade = 0xCC000000;
inline constexpr unsigned kPlainText = 0xFFD8CAB4;
inline constexpr unsigned kGoldText = 0xFFF3CE9F;
inline constexpr unsigned kBlueText = 0xFF8EC4E8;

constexpr unsigned WithAlpha(unsigned colour, unsigned alpha)
{
    return (colour & 0xFFFFFF) | alpha << 24;
}

// The whole design area.
RECTF ScreenRect();

// --- Texts

enum class Align : uint8_t { Left, Centre, Right };
enum class Level : uint8_t { Lower, Middle, Upper };

struct TextStyle {
    unsigned colour = kPlainText;
    float scale = 1;
    Align align = Align::Centre;
    Level level = Level::Middle;
    unsigned outline = 0;  // its colour, if it has one
    unsigned foot = 0;     // the colour that it fades to downward, if any
    bool hasTags = false;  // "#RRGGBB" changes the colour; it has no foot then
    unsigned font = 0;

    constexpr TextStyle Scaled(float to) const
    {
        TextStyle changed = *this;
        changed.scale = to;
        return changed;
    }
    constexpr TextStyle Coloured(unsigned to) const
    {
        TextStyle changed = *this;
        changed.colour = to;
        return changed;
    }
    constexpr TextStyle Aligned(Align to, Level at = Level::Middle) const
    {
        TextStyle changed = *this;
        changed.align = to;
        changed.level = at;
        return changed;
    }
    // Where a text begins whose control shows no more than its place.
    constexpr TextStyle FromCorner() const { return Aligned(Align::Left, Level::Lower); }
};

// Of a page that fills the screen, of a dialog with a title plate, and of another one.
inline constexpr TextStyle kPageTitle = {.colour = 0xFF8AE1FD, .scale = 1.3f, .outline = 0x7F000000};
inline constexpr TextStyle kDialogTitle = {.colour = 0xFF98F0F0, .scale = 1.1f};
inline constexpr TextStyle kHeading = {.colour = 0xFFFEEBA8, .outline = kBlack, .foot = 0xFFD47C25};

// One line in a rectangle, or from its lower left corner on.
void DrawText(std::string_view text, const RECTF& rect, const TextStyle& style = {});
void DrawText(int textId, const RECTF& rect, const TextStyle& style = {});
void DrawText(std::string_view text, float x, float y, const TextStyle& style = {});
float TextWidth(std::string_view text, const TextStyle& style = {});
float TextHeight(const TextStyle& style = {});

// A text in the run's style, or without one an icon at its own size: each times the scale, or an icon at the
// size that is given.
struct RunPart {
    std::string_view text = {};
    unsigned imageSet = 0;
    int icon = -1;
    float scale = 1;
    POINTF size = {};
    unsigned colour = 0;  // of a text, where it differs from the run's
    unsigned foot = 0;    // and what that fades to
};
// Parts that are aligned as one line: DrawRun({{"Reset for "}, {.icon = 29}, {"200"}}, rect).
void DrawRun(std::initializer_list<RunPart> parts, const RECTF& rect, const TextStyle& style = {});

// Icons that stand for the digits from `zero` on; the one before it is ":".
struct DigitStyle {
    float step = 0.85f;  // of a digit's width
    Align align = Align::Left;
    unsigned imageSet = 5;
    unsigned zero = 50;
    unsigned colour = kWhite;
};
// Each as large as the cell, which is the first, the middle or the last one. Other characters leave a gap.
void DrawDigits(std::string_view digits, const RECTF& cell, const DigitStyle& style = {});
void DrawDigits(int64_t number, const RECTF& cell, const DigitStyle& style = {});
// The digits and "-" of a text, the first in the rectangle and each other 0.6 of its width further right.
// Other characters leave their place empty.
void RenderCharToPicNum(const std::string& text, const RECTF& rect);
// The power that a fight asks for, with its emblem, at the right of a rectangle.
void DrawPower(unsigned power, const RECTF& rect);

// --- Icons, frames and pictures, stretched over a rectangle

void DrawIcon(const RECTF& rect, unsigned imageSet, unsigned icon, unsigned colour = kWhite,
              bool gray = false);
// Turned, mirrored or in part: DrawIcon(rect, 0, 17, {.angle = 90}).
using ga::ui::DrawIcon;
// `{}` could be a look or a colour that nobody sees.
void DrawIcon(const RECTF& rect, unsigned imageSet, unsigned icon, std::nullptr_t) = delete;
void DrawMirroredIcon(const RECTF& rect, unsigned imageSet, unsigned icon);
// Its light is added to what lies below.
void DrawGlow(const RECTF& rect, unsigned imageSet, unsigned icon, unsigned colour = kWhite);
// The scaled size of an icon. False, with no size, when the image set isn't loaded.
bool GetIconSize(float& width, float& height, int imageSet, int icon, float scale = 1);
// Of a number whose digits are each as wide as this icon; 0 for a negative one.
float GetImageIconWidth(int number, int imageSet, int icon);
// The icon's own size around the rectangle's centre.
RECTF IconIn(const RECTF& rect, unsigned imageSet, unsigned icon, float scale = 1);
// A frame of this style.
void DrawPanel(const RECTF& rect, const char* style, unsigned imageSet = 0, unsigned colour = kWhite);
void DrawPicture(const RECTF& rect, unsigned texture, unsigned colour = kWhite, bool gray = false);
void DrawFill(const RECTF& rect, unsigned colour);
// Over the whole screen.
void DrawBackdrop(unsigned texture);
void DrawShade(unsigned colour = kShade);
// An icon in the left half, and mirrored in the right one; or the other way round.
void DrawTitleBand(const RECTF& rect, unsigned imageSet = 25, unsigned icon = 24, bool isTurned = false);
// Fades from its ends to its middle.
inline constexpr unsigned kDividerEnds = 0xFF201B15, kDividerMiddle = 0xFF60513E;
void DrawDivider(const RECTF& rect, unsigned ends = kDividerEnds, unsigned middle = kDividerMiddle);
// An icon over so much of the rectangle, from 0 to 1.
void DrawBar(const RECTF& rect, float part, unsigned imageSet, unsigned icon, Align from = Align::Left,
             unsigned colour = kWhite);

// --- Stars

inline constexpr unsigned kEmptyStar = 200;
// `places` icons of image set 0, `pitch` apart, of which the first `filled` are lit, in the colour.
void DrawStars(const RECTF& first, float pitch, int filled, int places, unsigned lit = 43,
               unsigned empty = kEmptyStar, unsigned colour = kWhite);
// The stars of equipment come in tiers of ten.
struct StarTier {
    explicit StarTier(int stars);

    int tier;
    int count;      // 1 to 10; 0 without stars
    unsigned icon;  // kEmptyStar beyond the last tier
};

// --- Buttons

// For PlayUiSoundEffect.
enum UiSound { kNoSound, kOpenSound, kCloseSound, kButtonSound };

enum class ButtonState { Normal, Held, Off };

struct ButtonLook {
    const char* style = nullptr;  // a button style of the image set; without one it has icons
    unsigned imageSet = 0;
    unsigned icon = 0;
    unsigned heldIcon = 0;  // 0: the same
    unsigned offIcon = 0;   // 0: the same in gray
    float grow = 5;         // while it is held
    TextStyle text = {.colour = kGoldText};
    unsigned heldText = 0;  // the colour of its caption while it is held, if that differs
    unsigned offText = 0;   // and while it is off
    int sound = kButtonSound;
};
inline constexpr ButtonLook kPlainButton = {.style = "ButtonNormal", .grow = 0};
// Those that pages draw from icons: a wide one, and a small one as it stands in rows.
inline constexpr ButtonLook kWideButton = {
    .icon = 109, .heldIcon = 110, .offIcon = 111, .text = {.colour = 0xFFFFFEF0, .scale = 1.2f}};
inline constexpr ButtonLook kRowButton = {
    .icon = 108, .heldIcon = 53, .offIcon = 85, .text = {.colour = 0xFFFFFEF0}};

// One that can be pressed is drawn by Page::Button.
void DrawButton(const RECTF& rect, const ButtonLook& look, ButtonState state, std::string_view caption = {});

// --- Others

// A band behind a page, across the whole screen.
void DrawBand(const ga::ui::Dialog& page);
// A heading in gold, in the font of the window that it stands over.
void DrawHeading(const ga::ui::Window& window, std::string_view text, float scale);
// An icon that fills a control, while that is shown.
void DrawIconOver(const ga::ui::Control& control, unsigned imageSet, unsigned icon,
                  unsigned colour = 0xFFFFFFFF);
// An icon that fills a control or a rectangle, or reaches 5 units beyond each side.
void DrawButton(const ga::ui::Control* control, int imageSet, int icon, bool isEnlarged);
void DrawButton(RECTF rect, int imageSet, int icon, bool isEnlarged);
// What a hand sweeps over of a square texture in so many degrees, from straight up and clockwise. Nothing for
// angles beyond 0 to 360. The colour is R, G, B, A in memory.
void RenderCircleIcon(unsigned texture, RECTF rect, unsigned colour, int angle);
// One frame of a red line that crosses the rectangle from the right; clears `isPlaying` at the end of its
// last pass. All callers share its place.
void PlayPublicNotice(RECTF rect, const char* text, int passes, bool& isPlaying);
