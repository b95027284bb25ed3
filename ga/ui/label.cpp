/*
 * Places a window's text in a rectangle and keeps the result for later frames. The versions that
 * take a window gather its font, text and look and pass them to the last Draw, which compares them
 * with those it used before. Only a difference leads to a new layout; the placed text is drawn
 * either way.
 */
#include "ga/ui/label.h"

#include <cmath>

#include "ga/ui/manager.h"
#include "ga/ui/window.h"

namespace ga::ui {

namespace {

constexpr float kOutlineWidth = 1;

// The rectangle's top is its lower edge on screen, so ALIGN_VERT_TOP counts from bottom. The
// result is rounded down: between 10 and 110, a centred text 35 wide would start at 42.5 and gets
// 42.
POINTF penFor(const RECTF& rect, const TextLook& look, float width, float height)
{
    POINTF pen = {rect.left, rect.top};
    if (look.horAlign == ALIGN_HORI_RIGHT)
        pen.x = rect.right - width;
    if (look.horAlign == ALIGN_HORI_CENTER)
        pen.x = rect.left + (rect.Width() - width) / 2;
    if (look.verAlign == ALIGN_VERT_TOP)
        pen.y = rect.bottom - height;
    if (look.verAlign == ALIGN_VERT_CENTER)
        pen.y = rect.top + (rect.Height() - height) / 2;
    return {std::floor(pen.x), std::floor(pen.y)};
}

}  // namespace

TextLook GetTextLook(const Window& window)
{
    const bool enabled = window.IsEnable();
    TextLook look = {.colour = enabled ? window.GetTextColor() : window.GetGrayTextColor(),
                     .scale = window.GetTextScale(),
                     .horAlign = static_cast<uint8_t>(window.GetHorAlign()),
                     .verAlign = static_cast<uint8_t>(window.GetVerAlign())};
    if (window.HasStyle(HWS_TEXTOUTLINE))
        look.outline = enabled ? window.GetShadowColor() : window.GetGrayShadowColor();
    return look;
}

void Label::Draw(const Window& window, const RECTF& rect)
{
    Draw(Manager::GetInstance()->GetTypeFont(window.GetFontID()), window.GetWindowText(), GetTextLook(window),
         rect);
}

void Label::DrawTitle(const Window& window)
{
    TextLook look = GetTextLook(window);
    look.horAlign = ALIGN_HORI_RIGHT;
    look.verAlign = ALIGN_VERT_CENTER;
    RECTF edge = window.GetRect();
    // Leaves a rectangle without width at the window's left edge; aligned right, the text ends
    // there and reaches out to the left.
    edge.right = edge.left;
    Draw(Manager::GetInstance()->GetTypeFont(window.GetFontID()), window.GetWindowText(), look, edge);
}

void Label::Draw(TypeFont* font, std::string_view text, const TextLook& look, const RECTF& rect)
{
    if (!font || text.empty())
        return;
    // Whatever affects the layout must be compared here and stored below, or the old text would
    // stay on screen.
    if (font_ != font->GetSerial() || text_ != text || look_ != look || rect_ != rect) {
        font_ = font->GetSerial();
        text_ = text;
        look_ = look;
        rect_ = rect;
        const POINTF pen =
            penFor(rect, look, font->GetWidthFromString(text) * look.scale, font->GetFontSize() * look.scale);
        font->BeginRenderText();
        font->RenderText(pen.x, pen.y, text, look.colour, look.outline, kOutlineWidth, look.scale);
        font->EndRenderText(placed_);
    }
    font->RenderPlacedText(placed_);
}

}  // namespace ga::ui
