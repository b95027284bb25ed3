#include "Classes/screens/kit/page_art.h"

#include "ga/graphics/graphics.h"
#include "ga/ui/dialog.h"
#include "ga/ui/manager.h"
#include "ga/ui/static.h"
#include "ga/ui/type_font.h"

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
