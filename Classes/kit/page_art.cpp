/*
 * Draws the texts, icons, panels, bars, stars and buttons that pages are made of. Text is measured
 * with its font, aligned in its rectangle and then rendered; icons are given a place, often by
 * IconIn at their own size, and end in DrawIcon. A rectangle of four zeros draws no text, and
 * without a font text measures 0 and isn't drawn. Only the running notice at the end remembers
 * anything between calls.
 */
#include "Classes/kit/page_art.h"

#include <cmath>
#include <string>

#include "Classes/world/actor/overlay/overlay_paint.h"
#include "ga/graphics/graphics.h"
#include "ga/graphics/primitives.h"
#include "ga/graphics/quad.h"
#include "ga/graphics/texture.h"
#include "ga/language/language.h"
#include "ga/time/time.h"
#include "ga/ui/button.h"
#include "ga/ui/cover.h"
#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"
#include "ga/ui/static.h"
#include "ga/ui/type_font.h"
#include "platform/gl/state.h"

using ga::ui::Manager;
using ga::ui::TypeFont;

namespace {

TypeFont* fontOf(const TextStyle& style)
{
    return Manager::GetInstance()->GetTypeFont(style.font);
}

// Where something begins that stands at the start, in the middle or at the end of a room.
template <class Side>
float aligned(float start, float room, float length, Side side)
{
    // The sides count 0, 1 and 2: a length of 40 in a room of 100 begins 0, 30 or 60 after the
    // start. What is longer than its room overhangs, by the same on both sides when centred.
    return start + (room - length) * static_cast<float>(side) / 2;
}

// The place of a control that the layout lacks.
bool isNowhere(const RECTF& rect)
{
    return rect.left == 0 && rect.right == 0 && rect.top == 0 && rect.bottom == 0;
}

RECTF placeOfIcon(const RunPart& part, const RECTF& room)
{
    // A given size wins, and part.scale then plays no role. widthOf passes an empty room, as the
    // width doesn't depend on where the icon stands.
    return part.size.x > 0 ? CentredIn(room, part.size.x, part.size.y)
                           : IconIn(room, part.imageSet, static_cast<unsigned>(part.icon), part.scale);
}

TextStyle styleOf(const RunPart& part, TextStyle style)
{
    style.scale *= part.scale;
    // Colour 0 keeps the style's colours. A colour of the part's own brings its foot along, so the
    // two never mix with the style's.
    if (part.colour) {
        style.colour = part.colour;
        style.foot = part.foot;
    }
    return style;
}

float widthOf(const RunPart& part, const TextStyle& style)
{
    return part.icon < 0 ? TextWidth(part.text, styleOf(part, style)) : placeOfIcon(part, {}).Width();
}

// Icon of a character in image set 1; 0 for none.
unsigned numberIcon(char c)
{
    if (c == '0')
        return 190;
    if (c == '-')
        return 13;
    return c >= '1' && c <= '9' ? 181 + static_cast<unsigned>(c - '1') : 0;
}

}  // namespace

RECTF ScreenRect()
{
    return RectAt(0, 0, static_cast<float>(ga::graphics::GetDesignWidth()),
                  static_cast<float>(ga::graphics::GetDesignHeight()));
}

// Texts

float TextWidth(std::string_view text, const TextStyle& style)
{
    const TypeFont* font = fontOf(style);
    if (!font)
        return 0;
    return style.scale * (style.hasTags ? static_cast<float>(font->GetRichTextWidth(text))
                                        : font->GetWidthFromString(text));
}

float TextHeight(const TextStyle& style)
{
    const TypeFont* font = fontOf(style);
    return font ? font->GetFontSize() * style.scale : 0;
}

void DrawText(std::string_view text, float x, float y, const TextStyle& style)
{
    TypeFont* font = fontOf(style);
    if (!font || text.empty())
        return;
    font->BeginRenderText();
    // Tags go before foot: a style with both is drawn without the second colour.
    if (style.hasTags)
        font->RenderTextShadowEx(x, y, text, style.colour, style.outline, 1, style.scale);
    else if (style.foot)
        font->RenderText(RectAt(x, y, TextWidth(text, style) + 0.5f, TextHeight(style)), text, style.colour,
                         style.colour, style.foot, style.foot, style.outline, 1, style.scale);
    else
        font->RenderText(x, y, text, style.colour, style.outline, 1, style.scale);
    font->EndRenderText();
}

void DrawText(std::string_view text, const RECTF& rect, const TextStyle& style)
{
    if (isNowhere(rect))
        return;
    const float width = style.align == Align::Left ? 0 : TextWidth(text, style);
    DrawText(text, aligned(rect.left, rect.Width(), width, style.align),
             aligned(rect.top, rect.Height(), TextHeight(style), style.level), style);
}

void DrawText(int textId, const RECTF& rect, const TextStyle& style)
{
    DrawText(ga::language::GetStringByID(textId), rect, style);
}

void DrawRun(std::initializer_list<RunPart> parts, const RECTF& rect, const TextStyle& style)
{
    if (isNowhere(rect))
        return;
    float length = 0;
    for (const RunPart& part : parts)
        length += widthOf(part, style);
    float x = aligned(rect.left, rect.Width(), length, style.align);
    for (const RunPart& part : parts) {
        // Each part gets a slot of its own width, so the alignment in DrawText moves it no further
        // and only its level counts. Centred parts of 20 and 30 in a room of 100 begin at 25 and
        // 45. RECTF is filled as left, right, top, bottom.
        const RECTF place = {x, x + widthOf(part, style), rect.top, rect.bottom};
        x = place.right;
        if (part.icon >= 0) {
            DrawIcon(placeOfIcon(part, place), part.imageSet, static_cast<unsigned>(part.icon));
            continue;
        }
        DrawText(part.text, place, styleOf(part, style));
    }
}

void DrawDigits(std::string_view digits, const RECTF& cell, const DigitStyle& style)
{
    const float step = cell.Width() * style.step;
    // The cell is the place of one digit. With three digits and a step of 20 the first one moves
    // by 0, -20 or -40, so the cell holds the first, the middle or the last of them.
    RECTF place = Moved(cell, aligned(0, step, step * static_cast<float>(digits.size()), style.align), 0);
    for (const char digit : digits) {
        if (digit >= '0' && digit <= '9')
            DrawIcon(place, style.imageSet, style.zero + static_cast<unsigned>(digit - '0'), style.colour);
        else if (digit == ':')
            DrawIcon(place, style.imageSet, style.zero - 1, style.colour);
        place = Moved(place, step, 0);
    }
}

void DrawDigits(int64_t number, const RECTF& cell, const DigitStyle& style)
{
    DrawDigits(std::to_string(number), cell, style);
}

void RenderCharToPicNum(const std::string& text, const RECTF& rect)
{
    RECTF place = rect;
    for (const char c : text.substr(0, 255)) {
        if (const unsigned icon = numberIcon(c))
            DrawIcon(place, 1, icon);
        // Cells overlap: at a width of 20 the next begins 12 further. Characters without an icon
        // move on as well and leave a gap.
        place.left += rect.Width() * 0.6f;
        place.right += rect.Width() * 0.6f;
    }
}

void DrawPower(unsigned power, const RECTF& rect)
{
    constexpr unsigned kZero = 50;  // of image set 5
    const std::string digits = std::to_string(power);
    const RECTF emblem = IconIn(rect, 11, 12), digit = IconIn(rect, 5, kZero, 1.3f);
    const float step = digit.Width() - 2;
    // Laid out from the right edge: with a step of 20, three digits and an emblem of 40, it begins
    // 100 before the edge. The step is 2 less than a digit's width, so digits overlap and the last
    // reaches 2 beyond the edge.
    float x = rect.right - step * static_cast<float>(digits.size()) - emblem.Width();
    DrawIcon(Moved(emblem, x - emblem.left, 0), 11, 12);
    x += emblem.Width();
    for (const char letter : digits) {
        DrawIcon(Moved(digit, x - digit.left, 0), 5, kZero + static_cast<unsigned>(letter - '0'));
        x += step;
    }
}

// Icons, frames and pictures

void DrawIcon(const RECTF& rect, unsigned imageSet, unsigned icon, unsigned colour, bool gray)
{
    DrawIcon(Whole(rect), imageSet, icon, {.colour = colour, .gray = gray});
}

void DrawMirroredIcon(const RECTF& rect, unsigned imageSet, unsigned icon)
{
    DrawIcon(rect, imageSet, icon, {.flipX = true});
}

void DrawGlow(const RECTF& rect, unsigned imageSet, unsigned icon, unsigned colour)
{
    // Added to what is there, weighted by alpha: the glow can brighten but not darken, and its
    // black parts leave no trace.
    ga::graphics::BeginSelfAlphaBlendMode(GL_SRC_ALPHA, GL_ONE);
    DrawIcon(rect, imageSet, icon, colour);
    ga::graphics::EndSelfAlphaBlendMode();
}

bool GetIconSize(float& width, float& height, int imageSet, int icon, float scale)
{
    const POINTF size = overlay::Icon{imageSet, icon}.size(scale);
    width = size.x;
    height = size.y;
    return Manager::GetInstance()->GetImageSet(static_cast<unsigned>(imageSet));
}

float GetImageIconWidth(int number, int imageSet, int icon)
{
    float width = 0;
    float height = 0;
    GetIconSize(width, height, imageSet, icon);
    return number < 0 ? 0 : width * static_cast<float>(std::to_string(number).size());
}

RECTF IconIn(const RECTF& rect, unsigned imageSet, unsigned icon, float scale)
{
    float width, height;
    GetIconSize(width, height, static_cast<int>(imageSet), static_cast<int>(icon), scale);
    return CentredIn(rect, width, height);
}

void DrawPanel(const RECTF& rect, const char* style, unsigned imageSet, unsigned colour)
{
    ga::ui::Static::DrawImageBegin(static_cast<int>(imageSet));
    ga::ui::Static::DrawImage(rect, style, false, colour);
    ga::ui::Static::DrawImageEnd();
}

void DrawPicture(const RECTF& rect, unsigned texture, unsigned colour, bool gray)
{
    ga::graphics::RenderTexture(rect.left, rect.top, rect.Width(), rect.Height(), colour, texture, gray);
}

void DrawFill(const RECTF& rect, unsigned colour)
{
    ga::graphics::RenderSolidQuad(&rect, colour);
}

void DrawBackdrop(unsigned texture)
{
    if (texture != 0)
        ga::ui::CoverScreen();
    ga::graphics::BeginSelfAlphaBlendMode(GL_ONE, GL_ZERO);
    DrawPicture(ScreenRect(), texture);
    ga::graphics::EndSelfAlphaBlendMode();
}

void DrawShade(unsigned colour)
{
    DrawFill(ScreenRect(), colour);
}

void DrawTitleBand(const RECTF& rect, unsigned imageSet, unsigned icon, bool isTurned)
{
    // Rounded up, so the right half begins a whole number of units after the left one: a width of
    // 101 gives two halves of 51, and the right one ends 1 beyond the band.
    const float half = std::ceil(rect.Width() / 2);
    const RECTF left = RectAt(rect.left, rect.top, half, rect.Height());
    DrawIcon(left, imageSet, icon, {.flipX = isTurned});
    DrawIcon(Moved(left, half, 0), imageSet, icon, {.flipX = !isTurned});
}

void DrawDivider(const RECTF& rect, unsigned ends, unsigned middle)
{
    RECTF left = rect, right = rect;
    // A quad blends only between its corners, so a colour in the middle needs two quads that meet
    // there. The corner colours alternate left, right, left, right.
    left.right = right.left = Centre(rect).x;
    ga::graphics::RenderSolidQuad(&left, ends, middle, ends, middle);
    ga::graphics::RenderSolidQuad(&right, middle, ends, middle, ends);
}

void DrawBar(const RECTF& rect, float part, unsigned imageSet, unsigned icon, Align from, unsigned colour)
{
    // Written this way round to catch NaN, too, as from 0 / 0, which part <= 0 would let through.
    if (!(part > 0))
        return;
    // At 0.25 of 200 the bar is 50 wide and begins 0, 75 or 150 after the left edge; more than 1
    // counts as full.
    const float width = rect.Width() * std::min(part, 1.0f);
    DrawIcon(RectAt(aligned(rect.left, rect.Width(), width, from), rect.top, width, rect.Height()), imageSet,
             icon, colour);
}

// Stars

void DrawStars(const RECTF& first, float pitch, int filled, int places, unsigned lit, unsigned empty,
               unsigned colour)
{
    for (int i = 0; i < places; ++i)
        DrawIcon(Moved(first, pitch * static_cast<float>(i), 0), 0, i < filled ? lit : empty,
                 i < filled ? colour : kWhite);
}

// A full ten still belongs to its own tier: 10 stars give tier 0 and count 10, 11 give tier 1 and
// count 1, 0 or less give 0 and 0. Members are set in the order of their declaration, so tier must
// be declared before count.
StarTier::StarTier(int stars) : tier(stars > 0 ? (stars - 1) / 10 : 0), count(std::max(stars, 0) - tier * 10)
{
    constexpr unsigned kIcons[] = {38, 39, 40, 42, 43, 44};
    // Six tiers have icons, enough for 60 stars; from 61 on the empty star is shown.
    icon = tier < std::ssize(kIcons) ? kIcons[tier] : kEmptyStar;
}

// Buttons

void DrawButton(const RECTF& rect, const ButtonLook& look, ButtonState state, std::string_view caption)
{
    const bool isHeld = state == ButtonState::Held, isOff = state == ButtonState::Off;
    const RECTF place = isHeld ? Grow(rect, look.grow) : rect;
    if (look.style) {
        ga::ui::Button::DrawImage(place, static_cast<int>(look.imageSet), look.style,
                                  isHeld  ? ga::ui::STATUS_PUSHED
                                  : isOff ? ga::ui::STATUS_DISABLED
                                          : ga::ui::STATUS_NORMAL);
    } else {
        // Icon 0 means that the state has none of its own: then the usual icon serves, gray when
        // the button is off.
        const unsigned own = isHeld ? look.heldIcon : isOff ? look.offIcon : 0;
        DrawIcon(place, look.imageSet, own ? own : look.icon, kWhite, isOff && !own);
    }
    TextStyle text = look.text;
    if (const unsigned colour = isHeld ? look.heldText : isOff ? look.offText : 0)
        text.colour = colour, text.foot = 0;
    // In rect, not place, so the caption keeps its position when the held button grows.
    DrawText(caption, rect, text);
}

// Others

void DrawBand(const ga::ui::Dialog& page)
{
    RECTF band = page.GetRect();
    band.left = 0;
    band.right = static_cast<float>(ga::graphics::GetDesignWidth());
    DrawPanel(band, "StaticNormal2");
}

void DrawHeading(const ga::ui::Window& window, std::string_view text, float scale)
{
    TextStyle style = kHeading.Scaled(scale);
    style.font = window.GetFontID();
    DrawText(text, window.GetRect(), style);
}

void DrawIconOver(const ga::ui::Control& control, unsigned imageSet, unsigned icon, unsigned colour)
{
    if (control.IsVisible())
        DrawIcon(control.GetRect(), imageSet, icon, colour);
}

void DrawButton(const ga::ui::Control* control, int imageSet, int icon, bool isEnlarged)
{
    if (control)
        DrawButton(control->GetRect(), imageSet, icon, isEnlarged);
}

void DrawButton(RECTF rect, int imageSet, int icon, bool isEnlarged)
{
    DrawIcon(Grow(rect, isEnlarged ? 5 : 0), static_cast<unsigned>(imageSet), static_cast<unsigned>(icon));
}

void RenderCircleIcon(unsigned texture, RECTF rect, unsigned colour, int angle)
{
    if (angle < 0 || angle > 360)
        return;
    // The sector's rim on a square from -1 to 1: its start, the corners passed, and its end.
    kmVec2 rim[6] = {{0, 1}, {1, 1}, {1, -1}, {-1, -1}, {-1, 1}};
    // The rim turns a corner at 45, 135, 225 and 315 degrees, and each one passed adds a triangle:
    // 45 gives (45 + 44) / 90 + 1 = 1, 46 gives 2, and 360 gives 5, the most that the arrays hold.
    const int triangles = (angle + 44) / 90 + 1;
    const float turn = static_cast<float>(90 - angle) * 0.017453292f;
    // Dividing by the larger part moves the point from the circle out to the square: at 100
    // degrees (0.98, -0.17) becomes (1, -0.18).
    const float reach = std::max(std::abs(std::cos(turn)), std::abs(std::sin(turn)));
    rim[triangles] = {std::cos(turn) / reach, std::sin(turn) / reach};

    kmVec3 positions[15];
    kmVec2 texCoords[15];
    unsigned colours[15];
    unsigned count = 0;
    for (int i = 0; i < triangles; ++i) {
        for (const kmVec2 point : {kmVec2(0, 0), rim[i], rim[i + 1]}) {
            const float x = (point.x + 1) / 2, y = (point.y + 1) / 2;
            positions[count] = {rect.left + x * rect.Width(), rect.top + y * rect.Height(), 0};
            texCoords[count] = {x, 1 - y};
            colours[count++] = colour;
        }
    }
    platform::gl::setCulling(false);
    platform::gl::setBlend(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
    ga::graphics::SetTexture(0, texture);
    ga::graphics::RenderTriangleArray(ga::graphics::kStreamTexture, count, positions, texCoords, colours,
                                      false);
    platform::gl::setCulling(true);
}

void PlayPublicNotice(RECTF rect, const char* text, int passes, bool& isPlaying)
{
    constexpr int kClipWorld = 81;
    constexpr float kCrossingMs = 10000;
    // Static, so place and pass are shared by all calls: one notice can run at a time, and the
    // first call's rectangle sets where it starts.
    static float x = std::trunc(rect.Width());
    static int pass = 1;

    ga::ui::TypeFont* font = ga::ui::Manager::GetInstance()->GetTypeFont(0);
    const float width = font ? std::trunc(font->GetWidthFromString(text)) : 0;
    const RECTF clip = {rect.left, rect.right, rect.top - 2, rect.bottom};
    ga::graphics::BeginClipRectRender(&clip, kClipWorld);
    // The text is through once x is down to minus its width. With 3 passes it restarts twice, then
    // isPlaying is cleared; setting it is up to the caller.
    if (width + x <= 0) {
        if (pass < passes) {
            ++pass;
        } else {
            isPlaying = false;
            pass = 1;
        }
        x = std::trunc(rect.Width());
    } else if (font) {
        font->BeginRenderText();
        font->RenderTextEx(std::trunc(x), 2, text, 0xFFFF0000, 1);
        font->EndRenderText();
        // Crossing the rectangle's width takes 10 seconds: at 600 wide and 16 ms a frame x falls
        // by 0.96, and a text of 300 needs 15 seconds a pass. Without the font x stands still, so
        // the notice waits.
        x -= rect.Width() / kCrossingMs * static_cast<float>(ga::time::GetTimeElapse());
    }
    ga::graphics::EndClipRectRender();
}
