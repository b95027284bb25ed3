/*
 * Offers the shared drawing steps for text, icons and pointers over things in the world. Text goes
 * through the manager's first font, and centring is done by measuring first and shifting the left
 * edge. Icon reads its natural size from its image set and draws into whatever size the caller
 * passes. The pointer joins both: an arrow, then a bubble image, then the text on top of it.
 */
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
    // The font measures unscaled text, so the width is scaled before it is halved.
    DrawText(font, {foot.x - font.GetWidthFromString(text) * scale / 2, foot.y}, text, colour, scale);
}

POINTF Icon::size(float scale) const
{
    const ga::ui::ImageSet* images = ga::ui::Manager::GetInstance()->GetImageSet(static_cast<unsigned>(set));
    // A size of zero lets callers lay out their row as if the icon weren't there.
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

void DrawPointer(POINTF foot, std::string_view text, unsigned colour, float margin)
{
    constexpr Icon kArrow{0, 77};
    constexpr float kScale = 1.2f, kSideMargin = 40;
    const POINTF arrow = kArrow.size();
    // Raised by 8 during the second half of every 800 ms. The bubble's height is taken from the
    // same point, so it bobs along with the arrow.
    if (ga::time::GetCurTime() % 800 >= 400)
        foot.y += 8;
    ga::ui::DrawIcon(POINTF{foot.x - arrow.x / 2, foot.y}, kArrow.set, kArrow.number, {});

    ga::ui::TypeFont* font = Font();
    if (!font || text.empty())
        return;
    // Text 100 wide becomes 120, and with both side margins the bubble is 200 wide.
    const float width = static_cast<float>(font->GetRichTextWidth(text)) * kScale + 2 * kSideMargin;
    const float left = foot.x - width / 2, low = foot.y + arrow.y;
    ga::ui::Static::DrawImageBegin(0);
    ga::ui::Static::DrawImage({left, left + width, low, low + font->GetFontSize() * kScale + 2 * margin},
                              "StaticNormal7");
    ga::ui::Static::DrawImageEnd();
    font->BeginRenderText();
    font->RenderTextEx(left + kSideMargin, low + margin, text, colour, kScale);
    font->EndRenderText();
}

void DrawPickUpHint(POINTF foot, const char* origname)
{
    // Without a hint for this name nothing is drawn.
    if (const std::optional<int> textId = GetWorldUi().GetPickUpHint(origname))
        DrawPointer(foot, ga::language::GetStringByID(*textId), 0xFF00CCFF);
}

}  // namespace overlay
