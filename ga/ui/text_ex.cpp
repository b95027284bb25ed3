#include "ga/ui/text_ex.h"

#include <cmath>
#include <limits>

#include "ga/graphics/quad.h"
#include "ga/language/encoding.h"
#include "ga/time/time.h"
#include "ga/ui/frame.h"
#include "ga/ui/image_set.h"
#include "ga/ui/manager.h"

namespace ga::ui {

namespace {

constexpr size_t kMaxLength = 1023;

float alignedIn(float room, float width, unsigned align)
{
    if (align == ALIGN_HORI_LEFT)
        return 0;
    return std::floor((room - width) * (align == ALIGN_HORI_CENTER ? 0.5f : 1.0f));
}

}  // namespace

TextEx::TextEx() : Control(CONTROL_TEXTEX)
{
    SetPieceNames(kFramePieceNames);
}

bool TextEx::Create(const tinyxml2::XMLElement* element)
{
    const bool created = Control::Create(element);
    limitWidth();
    if (const TypeFont* font = GetFont())
        lineHeight_ = static_cast<int>((font->GetFontSize() + TypeFont::kLineGap) * GetTextScale());
    SetText(GetWindowText());
    return created;
}

void TextEx::SetText(std::string_view text)
{
    const TypeFont* font = GetFont();
    const ImageSet* icons = Manager::GetInstance()->GetImageSet(GetImageSetID());
    if (!font || !icons)
        return;
    const RichText::Format format = {font, icons, wrapWidth_, lineHeight_, GetTextColor(), GetTextScale()};
    if (text == text_ && format == format_ && font->GetSerial() == font_)
        return;
    const std::u16string characters = language::utf8_to_ucs2(text);
    if (characters.empty() && !text.empty())
        return;
    text_ = text;
    format_ = format;
    font_ = font->GetSerial();
    layout_.ParseTaggedText(language::CutText(characters, kMaxLength), format);
    view_ = {};
}

void TextEx::SetWindowText(std::string_view text)
{
    Control::SetWindowText(text);
    SetText(text);
}

void TextEx::SetRect(const RECTF* rect)
{
    Control::SetRect(rect);
    limitWidth();
}

void TextEx::SizeWindow(int dx, int dy)
{
    Control::SizeWindow(dx, dy);
    limitWidth();
    SetText(std::string(text_));
}

void TextEx::limitWidth()
{
    wrapWidth_ = static_cast<int>(GetRect().Width()) - 2 * GetBorderWidth();
}

PointHit TextEx::PtInWindowRect(POINTF point) const
{
    return IsEditMode() ? Control::PtInWindowRect(point) : POINT_OUTSIDE;
}

int TextEx::GetWidth() const
{
    const int width = static_cast<int>(layout_.GetWidth());
    return width ? width : static_cast<int>(GetRect().Width());
}

int TextEx::GetHeight() const
{
    const int height = static_cast<int>(layout_.GetHeight());
    return height ? height : static_cast<int>(GetRect().Height());
}

POINTF TextEx::getBorder() const
{
    return GetFrameBorder(GetImages(), GetPieces().first<FRAME_PIECES>());
}

int TextEx::GetBorderWidth() const
{
    return static_cast<int>(getBorder().x);
}

int TextEx::GetBorderHeight() const
{
    return static_cast<int>(getBorder().y);
}

void TextEx::BeginTextFadeOut(float rate)
{
    revealing_ = true;
    revealRate_ = rate;
    revealStart_ = time::GetCurTime();
}

void TextEx::DrawBg()
{
    const FrameFill fill = HasStyle(HWS_FRAMEFILL_OPAQUE) ? FrameFill::Opaque : FrameFill::Blended;
    DrawFrame(GetImages(), GetPieces().first<FRAME_PIECES>(), GetRect(), GetBgImageColor(),
              {HasStyle(HWS_TILE), fill});
}

void TextEx::Render()
{
    Control::Render();
    DrawBg();
    TypeFont* font = GetFont();
    if (!font)
        return;
    const RECTF& rect = GetRect();
    const POINTF border = getBorder();
    View view = {.width = rect.Width() - 2 * border.x, .align = GetHorAlign()};
    float height = 0;
    for (const RichText::Line& line : layout_.GetLines()) {
        if (line.y + line.height > std::trunc(rect.Height()) - 2 * border.y)
            break;
        height = line.y + line.height;
        ++view.lines;
    }
    float upper = rect.bottom - border.y;
    if (GetVerAlign() == ALIGN_VERT_CENTER)
        upper = rect.bottom - (rect.Height() - height) / 2;
    if (GetVerAlign() == ALIGN_VERT_BOTTOM)  // the text, not the gap below it
        upper = rect.top + border.y + height - static_cast<float>(format_.lineHeight) + getTextHeight(*font);
    draw(*font, {rect.left + border.x, upper}, view);
}

void TextEx::Render(float x, float y)
{
    DrawBg();
    TypeFont* font = GetFont();
    if (!font)
        return;
    if (GetHorAlign() != ALIGN_HORI_CENTER)
        x += getBorder().x;
    if (GetVerAlign() != ALIGN_VERT_CENTER)
        y -= getBorder().y;
    // Each line stands on the lower edge of its height here.
    y += getTextHeight(*font) - static_cast<float>(format_.lineHeight);
    draw(*font, {x, y}, {.lines = layout_.GetLines().size()});
}

void TextEx::draw(TypeFont& font, POINTF corner, View view)
{
    view.font = font.GetSerial();
    view.characters = std::numeric_limits<size_t>::max();
    if (revealing_) {
        const float seconds = static_cast<float>(time::GetCurTime() - revealStart_) * 0.001f;
        view.characters = static_cast<size_t>(std::max(seconds * revealRate_, 0.0f));
    }
    if (view != view_) {
        place(font, view);
        view_ = view;
        corner_ = {};
    }
    corner = {std::trunc(corner.x), std::trunc(corner.y)};
    if (corner != corner_)
        placed_.Move(corner.x - corner_.x, corner.y - corner_.y);
    corner_ = corner;
    font.RenderPlacedText(placed_);
    drawIcons();
    drawUnderlines();
}

void TextEx::place(TypeFont& font, const View& view)
{
    icons_.clear();
    underlines_.clear();
    size_t shown = 0;
    size_t total = 0;
    font.BeginRenderText();
    for (size_t i = 0; i < view.lines; ++i) {
        const RichText::Line& line = layout_.GetLines()[i];
        const float x = alignedIn(view.width, line.width, view.align);
        for (const RichText::Run& run : line.runs) {
            shown += placeRun(font, run, x, view.characters - shown);
            total += run.IsIcon() ? 1 : run.text.size();
        }
    }
    font.EndRenderText(placed_);
    revealing_ = revealing_ && shown < total;
}

size_t TextEx::placeRun(TypeFont& font, const RichText::Run& run, float lineX, size_t atMost)
{
    const float x = lineX + run.x;
    const RichText::Style& style = run.style;
    if (run.IsIcon()) {
        if (atMost > 0)
            icons_.push_back({{x, -run.y - run.icon.Height()}, run.width, &run});
        return atMost > 0;
    }
    const std::u16string_view text = language::CutText(run.text, atMost);
    const float y = -run.y - getTextHeight(font), scale = format_.scale;
    font.RenderText(x, y, text, style.colour, scale);
    if (style.strong)
        font.RenderText(x + 1, y, text, style.colour, scale);
    if ((style.underline || style.link) && !text.empty())
        underlines_.push_back({{x, y}, font.GetWidthFromString(text) * scale, &run});
    return text.size();
}

void TextEx::drawIcons() const
{
    ImageSet* images = Manager::GetInstance()->GetImageSet(GetImageSetID());
    if (icons_.empty() || !images)
        return;
    graphics::BeginUIQuad(images->GetImageTexture());
    for (const Mark& mark : icons_)
        graphics::SendUIQuadToCache(corner_.x + mark.place.x, corner_.y + mark.place.y, &mark.run->icon,
                                    mark.run->style.colour);
    graphics::EndUIQuad();
}

void TextEx::drawUnderlines()
{
    int touched = 0;
    for (const auto& [place, width, run] : underlines_) {
        const float x = corner_.x + place.x, y = corner_.y + place.y;
        const RECTF area = {x, x + width, y, y + static_cast<float>(format_.lineHeight)};
        if (PtInRectF(&area, GetTouchPoint()))
            touched = run->style.link;
    }
    onLink_ = touched != 0;
    for (const auto& [place, width, run] : underlines_) {
        if (showUnderlines_ && (run->style.underline || run->style.link == touched))
            graphics::RenderSolidQuad(corner_.x + place.x, corner_.y + place.y, width, 1, run->style.colour);
    }
}

}  // namespace ga::ui
