/*
 * Breaks texts into lines once, when they are added, and shows them as equal rows of a
 * KineticList. The place has to be set before the text, since its first cell gives the width and
 * its style the font. Whatever changes the lines then calls Refill, because Draw uses the list's
 * indices on them unchecked. DrawLines needs no list: it paints a block that stands still.
 */
#include "Classes/kit/scroll_text.h"

#include "Classes/data/text_tools.h"
#include "ga/language/format_text.h"
#include "ga/ui/type_font.h"

namespace {

float pitchOf(const TextStyle& style, float lineHeight)
{
    return lineHeight > 0 ? lineHeight : TextHeight(style) + ga::ui::TypeFont::kLineGap;
}

}  // namespace

void WrapText(std::string_view text, float width, const TextStyle& style, std::vector<std::string>& lines)
{
    if (const ga::ui::TypeFont* font = ga::ui::Manager::GetInstance()->GetTypeFont(style.font))
        font->SplitText(text, width, lines, style.scale);
}

void DrawLines(std::span<const std::string> lines, const RECTF& rect, const TextStyle& style,
               float lineHeight)
{
    const float pitch = pitchOf(style, lineHeight);
    const float height = pitch * static_cast<float>(lines.size());
    // The upper edge of the block; y falls from there. Three lines of 20 in a rectangle from 0 to
    // 100, at a level of value 1: 0 + 40 / 2 + 60 = 80, so the first line takes 60 to 80 and the
    // last 20 to 40.
    float y = rect.top + (rect.Height() - height) * static_cast<float>(style.level) / 2 + height;
    TextStyle ofLine = style;
    ofLine.level = Level::Middle;
    ofLine.hasTags = !style.foot;
    for (const std::string& line : lines) {
        y -= pitch;
        DrawText(line, {rect.left, rect.right, y, y + pitch}, ofLine);
    }
}

void ScrollText::PlaceLines(const RECTF& area, const RECTF& firstLine, const TextStyle& style, Swing swing)
{
    m_style = style;
    m_style.align = Align::Left;
    m_style.hasTags = true;
    // The first line may stand lower than the window's edge: the last one is to be seen whole, too.
    const float room = area.Height() - std::max(area.bottom - firstLine.bottom, 0.0f);
    // A window of 100 whose first line is 20 high and starts 10 lower: 90 / 20 = 4.5, so 4 lines.
    // The 0.01 keeps a quotient just short of a whole number, such as 4.999, from losing a line.
    const int lines = static_cast<int>(room / std::max(firstLine.Height(), 1.0f) + 0.01f);
    KineticList::Place(area, firstLine, {.rowsInSight = std::max(lines, 1), .swing = swing});
}

void ScrollText::Place(const RECTF& area, const TextStyle& style, float lineHeight, Swing swing)
{
    PlaceLines(area, {area.left, area.right, area.bottom - pitchOf(style, lineHeight), area.bottom}, style,
               swing);
}

void ScrollText::PlaceLines(unsigned area, unsigned firstLine, const TextStyle& style)
{
    PlaceLines(GetOwner().RectOf(area), GetOwner().RectOf(firstLine), style);
}

void ScrollText::Place(unsigned area, const TextStyle& style, float lineHeight, Swing swing)
{
    Place(GetOwner().RectOf(area), style, lineHeight, swing);
}

void ScrollText::Clear()
{
    m_lines.clear();
    Refill(0);
    Reset();
}

void ScrollText::SetText(std::string_view text)
{
    Clear();
    AddText(text);
}

void ScrollText::AddText(std::string_view text)
{
    // Lines that are there already keep their breaks after another Place: for a new width the text
    // has to be set again.
    WrapText(text, GetCell(0).rect.Width(), m_style, m_lines);
    Refill(m_lines.size());
}

void ScrollText::AddLine(std::string line)
{
    m_lines.push_back(std::move(line));
    Refill(m_lines.size());
}

void ScrollText::SetMarkup(const std::string& text)
{
    Clear();
    AddMarkup(text, m_style.colour);
}

void ScrollText::AddMarkup(const std::string& text, unsigned colour)
{
    std::vector<std::string> paragraphs;
    // Without the mask the top byte would make more than six digits: 0xFF3366CC becomes #3366cc.
    StrChangeToStr(text, paragraphs, ga::language::formatText("#%06x", colour & 0xFFFFFF));
    for (const std::string& paragraph : paragraphs)
        AddText(paragraph);
}

void ScrollText::Draw()
{
    KineticList::Draw([&](const ListCell& line) { DrawText(m_lines[line.index], line.rect, m_style); });
}
