/*
 * Lays out tagged text and draws it in two stages. SetText turns the text into lines of runs, but
 * only if the text, its format or the font has changed. Drawing then places the glyphs of the part
 * to be shown and keeps them until another part or look is asked for; if only the origin changes,
 * the placed glyphs are shifted. Icons and underlines are kept as marks that point into the runs
 * of the layout, so a new layout has to be followed by a new placement.
 */
#include "ga/ui/text_ex.h"

#include <cmath>
#include <limits>

#include "ga/graphics/quad.h"
#include "ga/language/encoding.h"
#include "ga/math/saturate.h"
#include "ga/time/time.h"
#include "ga/ui/frame.h"
#include "ga/ui/image_set.h"
#include "ga/ui/manager.h"

namespace ga::ui {

namespace {

constexpr size_t kMaxLength = 1023;

// Quads are rounded rightly only at positive places, so a text is placed far out and then moved.
constexpr float kFarOut = 32768;

// Where a line begins, from the origin. Gaps of TAB don't count.
float startOf(const RichText::Line& line, const TypeFont& font, float scale, unsigned align)
{
    if (align == ALIGN_HORI_LEFT)
        return 0;
    // Measures the whole line even while only a part of it is revealed, so the line doesn't shift
    // as characters come. Runs 40 and 16 wide begin at -28 when centred and at -56 when aligned
    // right.
    float width = 0;
    for (const RichText::Run& run : line.runs)
        width += run.IsIcon() ? run.width : std::trunc(font.GetWidthFromString(run.text) * scale);
    return align == ALIGN_HORI_CENTER ? -std::trunc(width / 2) : -width;
}

}  // namespace

TextEx::TextEx() : Control(CONTROL_TEXTEX)
{
    SetPieceNames(kFramePieceNames);
}

bool TextEx::Create(const tinyxml2::XMLElement* element)
{
    const bool created = Control::Create(element);
    // Wrap width and line height go into the format, so both are set before SetText lays out the
    // window's text.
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
    unsigned short characters[kMaxLength + 1];
    int left = math::saturate<int>(text.size()), count = std::size(characters);
    // Converted before any member changes, so that a failure leaves the old text and its layout
    // whole.
    if (!language::utf8_to_ucs2(text.data(), &left, characters, &count))
        return;
    text_ = text;
    format_ = format;
    font_ = font->GetSerial();
    layout_.ParseTaggedText(language::CutText(std::u16string(characters, characters + count), kMaxLength),
                            format);
    // Makes the next draw place the text again. Without this, a new text with as many lines could
    // pass for the old view, and the marks would still point to runs of the old layout.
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
    // Wraps the text to the new width at once, which SetRect leaves to the next SetText. It passes
    // a copy because SetText takes a view and assigns to text_ itself.
    SetText(std::string(text_));
}

void TextEx::limitWidth()
{
    // Replaces a limit that SetLineWidthLimit has set. A width of 200 with a border of 8 leaves
    // 184.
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

POINTF TextEx::getInset() const
{
    const POINTF border = getBorder();
    // Here y grows upward, so the negative border moves the text down from the upper edge.
    return {GetHorAlign() == ALIGN_HORI_CENTER ? 0 : border.x,
            GetVerAlign() == ALIGN_VERT_CENTER ? 0 : -border.y};
}

void TextEx::Render()
{
    Control::Render();
    DrawBg();
    TypeFont* font = GetFont();
    if (!font)
        return;
    const RECTF& rect = GetRect();
    const float room = std::trunc(rect.Height()) - 2 * getBorder().y;
    View view = {.align = GetHorAlign()};
    // Counts the lines that end within the room; place() takes that many from the first on. In a
    // height of 100 with a border of 5 the room is 90, which holds three lines of 30.
    for (const RichText::Line& line : layout_.GetLines())
        view.lines += line.y + line.height <= room;

    // Layouts are arranged for these places: at the right the inset points outward, at the bottom it is the
    // first line that stands on the edge, and the middle is that of all lines, shown or not.
    const float size = font->GetFontSize() * GetTextScale();
    POINTF origin = {rect.left, rect.bottom - size};
    float iconRise = 0;
    if (GetHorAlign() == ALIGN_HORI_RIGHT)
        origin.x = rect.right;
    else if (GetHorAlign() == ALIGN_HORI_CENTER)
        origin.x += rect.Width() / 2;
    // In the middle, two lines of 30 in a height of 100 start 20 below the upper edge. At the top,
    // icons keep the height of the unscaled font: with size 20, scale 1.5 and the edge at 300, the
    // text's origin is 270 and icons are raised by 10 to 280.
    if (GetVerAlign() == ALIGN_VERT_BOTTOM)
        origin.y = rect.top;
    else if (GetVerAlign() == ALIGN_VERT_CENTER)
        origin.y -= (rect.Height() - static_cast<float>(GetLines()) * static_cast<float>(lineHeight_)) / 2;
    else
        iconRise = std::trunc(rect.bottom - font->GetFontSize()) - std::trunc(origin.y);
    draw(*font, origin, view, iconRise);
}

void TextEx::Render(float x, float y)
{
    DrawBg();
    // The view keeps its default left alignment, but draw() still adds the inset that the
    // control's own alignment calls for.
    if (TypeFont* font = GetFont())
        draw(*font, {x, y - static_cast<float>(lineHeight_)}, {.lines = layout_.GetLines().size()});
}

void TextEx::draw(TypeFont& font, POINTF origin, View view, float iconRise)
{
    view.font = font.GetSerial();
    view.scale = GetTextScale();
    view.characters = std::numeric_limits<size_t>::max();
    // At a rate of 20, 1.5 seconds give 30 characters. Each new count makes another view, so the
    // text is placed again as it grows.
    if (revealing_) {
        const float seconds = static_cast<float>(time::GetCurTime() - revealStart_) * 0.001f;
        view.characters = math::saturate<size_t>(seconds * revealRate_);
    }
    // Fresh glyphs lie far out, and origin_ records that, so the shift below brings them to the
    // screen. In later frames the same shift covers just the distance moved since the last one.
    if (view != view_) {
        place(font, view);
        view_ = view;
        origin_ = {kFarOut, kFarOut};
    }
    const POINTF inset = getInset();
    origin = {std::trunc(origin.x) + inset.x, std::trunc(origin.y) + inset.y};
    if (origin != origin_)
        placed_.Move(origin.x - origin_.x, origin.y - origin_.y);
    origin_ = origin;
    font.RenderPlacedText(placed_);
    drawIcons(iconRise);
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
        const float x = startOf(line, font, view.scale, view.align);
        for (const RichText::Run& run : line.runs) {
            // placeRun must not return more than it was allowed, or the subtraction would wrap
            // round to a huge number.
            shown += placeRun(font, run, x, view.characters - shown);
            total += run.IsIcon() ? 1 : run.text.size();
        }
    }
    font.EndRenderText(placed_);
    // Lines that don't fit the control aren't in the total, so they can't keep the reveal from
    // ending. An icon counts as one character.
    revealing_ = revealing_ && shown < total;
}

size_t TextEx::placeRun(TypeFont& font, const RichText::Run& run, float lineX, size_t atMost)
{
    const float x = lineX + run.x;
    const RichText::Style& style = run.style;
    if (run.IsIcon()) {
        if (atMost > 0)
            icons_.push_back({{x, -run.y}, run.width, &run});
        return atMost > 0;
    }
    const std::u16string_view text = language::CutText(run.text, atMost);
    const float y = -run.y, scale = GetTextScale();
    font.RenderText(kFarOut + x, kFarOut + y, text, style.colour, scale);
    // Strong text is the same text drawn once more, one unit to the right.
    if (style.strong)
        font.RenderText(kFarOut + x + 1, kFarOut + y, text, style.colour, scale);
    // Links are kept even without an underline of their own, because these marks are also the
    // areas tested for touches. The width is that of the characters shown so far.
    if ((style.underline || style.link) && !text.empty())
        underlines_.push_back({{x, y}, font.GetWidthFromString(text) * scale, &run});
    return text.size();
}

void TextEx::drawIcons(float rise) const
{
    ImageSet* images = Manager::GetInstance()->GetImageSet(GetImageSetID());
    if (icons_.empty() || !images)
        return;
    graphics::BeginUIQuad(images->GetImageTexture());
    for (const Mark& mark : icons_)
        graphics::SendUIQuadToCache(origin_.x + mark.place.x, origin_.y + mark.place.y + rise,
                                    &mark.run->icon, mark.run->style.colour);
    graphics::EndUIQuad();
}

void TextEx::drawUnderlines()
{
    // Finds the touched link first and draws afterwards: a link may consist of several runs, and
    // all that share its number are underlined together. 0 means that no link is touched.
    int touched = 0;
    for (const auto& [place, width, run] : underlines_) {
        const float x = origin_.x + place.x, y = origin_.y + place.y;
        const RECTF area = {x, x + width, y, y + static_cast<float>(format_.lineHeight)};
        if (PtInRectF(&area, GetTouchPoint()))
            touched = run->style.link;
    }
    // Set even when underlines are switched off. It describes the last draw, not the moment of
    // asking.
    onLink_ = touched != 0;
    for (const auto& [place, width, run] : underlines_) {
        if (showUnderlines_ && (run->style.underline || run->style.link == touched))
            graphics::RenderSolidQuad(origin_.x + place.x, origin_.y + place.y, width, 1, run->style.colour);
    }
}

}  // namespace ga::ui
