/*
 * Draws frames, headings, icons and a running notice straight through the UI manager and the
 * graphics layer, on each call anew. Fonts, icons and images are drawn between a begin and an end
 * call, which have to stay paired. Apart from the notice, which keeps its place between frames,
 * nothing is remembered. Rectangles have y growing upwards, so bottom is the upper edge.
 */
#include "Classes/screens/kit/page_art.h"

#include "ga/graphics/graphics.h"
#include "ga/graphics/primitives.h"
#include "ga/graphics/quad.h"
#include "ga/graphics/texture.h"
#include "ga/time/time.h"
#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"
#include "ga/ui/static.h"
#include "ga/ui/type_font.h"
#include "platform/gl/state.h"

namespace {

constexpr unsigned kHeadingTop = 0xFFFEEBA8;
constexpr unsigned kHeadingFoot = 0xFFD47C25;
constexpr float kHeadingHeight = 68;

void drawHeading(unsigned fontId, const RECTF& rect, std::string_view text, float scale)
{
    ga::ui::TypeFont* font = ga::ui::Manager::GetInstance()->GetTypeFont(fontId);
    if (!font)
        return;
    font->BeginRenderText();
    font->RenderText(rect, text, kHeadingTop, kHeadingTop, kHeadingFoot, kHeadingFoot, 0xFF000000, 1, scale);
    font->EndRenderText();
}

}  // namespace

void DrawPanel(const RECTF& rect, const char* style)
{
    ga::ui::Static::DrawImageBegin(0);
    ga::ui::Static::DrawImage(rect, style);
    ga::ui::Static::DrawImageEnd();
}

void DrawBand(const ga::ui::Dialog& page)
{
    RECTF band = page.GetRect();
    // Only the sides are widened; height and vertical place remain the page's own.
    band.left = 0;
    band.right = static_cast<float>(ga::graphics::GetDesignWidth());
    DrawPanel(band, "StaticNormal2");
}

void DrawHeading(const ga::ui::Window& window, std::string_view text, float scale)
{
    drawHeading(window.GetFontID(), window.GetRect(), text, scale);
}

void DrawHeadingAtTop(const ga::ui::Window& window, std::string_view text)
{
    RECTF strip = window.GetRect();
    // Measured down from the upper edge, so the strip is 68 units high however tall the window is.
    strip.top = strip.bottom - kHeadingHeight;
    drawHeading(window.GetFontID(), strip, text, 1);
}

void DrawIconOver(const ga::ui::Control& control, unsigned imageSet, unsigned icon, unsigned colour)
{
    if (!control.IsVisible())
        return;
    ga::ui::Manager& images = *ga::ui::Manager::GetInstance();
    images.DrawIconBegin(imageSet);
    images.DrawIcon(&control.GetRect(), colour, icon);
    images.DrawIconEnd();
}

void DrawButton(const ga::ui::Control* control, int imageSet, int icon, bool isEnlarged)
{
    // A null control draws nothing. A hidden one is still drawn, unlike in DrawIconOver.
    if (control)
        DrawButton(control->GetRect(), imageSet, icon, isEnlarged);
}

void DrawButton(RECTF rect, int imageSet, int icon, bool isEnlarged)
{
    if (isEnlarged)
        rect = {rect.left - 5, rect.right + 5, rect.top - 5, rect.bottom + 5};
    ga::ui::Manager& ui = *ga::ui::Manager::GetInstance();
    ui.DrawIconBegin(static_cast<unsigned>(imageSet));
    ui.DrawIcon(&rect, 0xFFFFFFFF, static_cast<unsigned>(icon));
    ui.DrawIconEnd();
}

void RenderCircleIcon(unsigned texture, RECTF rect, unsigned colour, int angle)
{
    if (angle < 0 || angle > 360)
        return;
    // The sector's rim on a square from -1 to 1: its start, the corners passed, and its end.
    kmVec2 rim[6] = {{0, 1}, {1, 1}, {1, -1}, {-1, -1}, {-1, 1}};
    // One triangle up to 45 degrees, then one more for each corner passed: 46 gives 90 / 90 + 1 =
    // 2, and 360 gives 5, which fills the 15 vertices exactly.
    const int triangles = (angle + 44) / 90 + 1;
    const float turn = static_cast<float>(90 - angle) * 0.017453292f;
    // Dividing by the larger part pushes the end from the circle out to the square's edge. For 60
    // degrees, (0.87, 0.5) becomes (1, 0.58), which replaces the corner (1, -1) as the end of the
    // second triangle.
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
            // Texture rows run the other way from y here, so the coordinate is flipped.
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
    // Static, so the first call's width sets the first start; later passes begin at the width of
    // the rectangle then given.
    static float x = std::trunc(rect.Width());
    static int pass = 1;

    ga::ui::TypeFont* font = ga::ui::Manager::GetInstance()->GetTypeFont(0);
    const float width = font ? std::trunc(font->GetWidthFromString(text)) : 0;
    const RECTF clip = {rect.left, rect.right, rect.top - 2, rect.bottom};
    ga::graphics::BeginClipRectRender(&clip, kClipWorld);
    // True once the text's right end has left on the left side. With 2 passes, the first end
    // restarts the line and the second clears isPlaying and sets the count back for the next
    // notice.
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
        // The speed follows the width: at 500 units, 16 ms move it by 0.8. Text 250 wide travels
        // 750 units and so takes 15 seconds. x keeps its fraction, as only the drawn place is
        // truncated.
        x -= rect.Width() / kCrossingMs * static_cast<float>(ga::time::GetTimeElapse());
    }
    ga::graphics::EndClipRectRender();
}
