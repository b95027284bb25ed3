#include "Classes/world/actor/overlay/overlay_paint.h"

#include "Classes/world/world_ui.h"
#include "ga/language/language.h"
#include "ga/time/time.h"
#include "ga/ui/icons.h"
#include "ga/ui/image_set.h"
#include "ga/ui/manager.h"
#include "ga/ui/static.h"

namespace overlay {

ga::ui::TypeFont* Font()
{
    return ga::ui::Manager::GetInstance()->GetTypeFont(0);
}

void DrawText(ga::ui::TypeFont& font, POINTF pen, std::string_view text, unsigned colour, float scale)
{
    if (text.empty())
        return;
    font.BeginRenderText();
    font.RenderText(pen.x, pen.y, text, colour, kBlack, 1.0f, scale);
    font.EndRenderText();
}

void DrawCentred(ga::ui::TypeFont& font, POINTF foot, std::string_view text, unsigned colour, float scale)
{
    DrawText(font, {foot.x - font.GetWidthFromString(text) * scale / 2, foot.y}, text, colour, scale);
}

POINTF Icon::size(float scale) const
{
    const ga::ui::ImageSet* images = ga::ui::Manager::GetInstance()->GetImageSet(static_cast<unsigned>(set));
    if (!images)
        return {};
    RECTF rect;
    images->GetIconRect(static_cast<unsigned>(number), &rect);
    return {rect.Width() * scale, rect.Height() * scale};
}

void Icon::draw(POINTF corner, POINTF size) const
{
    ga::ui::DrawIcon({corner.x, corner.x + size.x, corner.y, corner.y + size.y}, set, number, {});
}

void DrawPickUpHint(ga::ui::TypeFont& font, POINTF foot, const char* origname)
{
    constexpr Icon kArrow{0, 77};
    constexpr float kTextScale = 1.2f;
    constexpr POINTF kMargin{40, 20};
    const std::optional<int> textId = GetWorldUi().GetPickUpHint(origname);
    if (!textId)
        return;
    const POINTF arrow = kArrow.size();
    const float y = foot.y + (ga::time::GetCurTime() % 800 < 400 ? 8.0f : 0.0f);
    kArrow.draw({foot.x - arrow.x / 2, y}, arrow);

    const std::string_view text = ga::language::GetStringByID(*textId);
    if (text.empty())
        return;
    const float halfWidth = static_cast<float>(font.GetRichTextWidth(text)) * kTextScale / 2 + kMargin.x;
    const float height = font.GetFontSize() * kTextScale + 2 * kMargin.y;
    const RECTF frame{foot.x - halfWidth, foot.x + halfWidth, y + arrow.y, y + arrow.y + height};
    ga::ui::Static::DrawImageBegin(0);
    ga::ui::Static::DrawImage(frame, "StaticNormal7");
    ga::ui::Static::DrawImageEnd();
    font.BeginRenderText();
    font.RenderTextEx(frame.left + kMargin.x, frame.top + kMargin.y, text, 0xFF00CCFF, kTextScale);
    font.EndRenderText();
}

}  // namespace overlay
