// A text with colour tags, wrapped to its window and scrolled by a finger.
//
//     m_rules.Place(WINDOW, {.colour = kBlueText, .scale = 0.9f});  // in Build
//     m_rules.SetText(GetStringByID(kRules));
//     m_rules.Draw();
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/kinetic_list.h"

class ScrollText : private KineticList {
public:
    explicit ScrollText(Page& page) : KineticList(page) {}

    // Lines stand at the left. A line height of 0 leaves a small gap between them.
    void Place(const RECTF& area, const TextStyle& style = {}, float lineHeight = 0, Swing swing = {});
    void Place(unsigned area, const TextStyle& style = {}, float lineHeight = 0, Swing swing = {});
    // Where the layout shows the first line: they are as wide and as high as that, with each text as high in
    // its line as the style says.
    void PlaceLines(unsigned area, unsigned firstLine, const TextStyle& style = {});
    void PlaceLines(const RECTF& area, const RECTF& firstLine, const TextStyle& style = {}, Swing swing = {});

    // In place of what it showed, from its start; or below that.
    void SetText(std::string_view text);
    void AddText(std::string_view text);
    // One with the server's tags, "<FONT color=#FF0000>" and "<BR>".
    void SetMarkup(const std::string& text);
    // Outside of its tags it has this colour.
    void AddMarkup(const std::string& text, unsigned colour);
    // One that isn't wrapped, or an empty one.
    void AddLine(std::string line);
    void Clear();
    const std::vector<std::string>& GetLines() const { return m_lines; }

    void Draw();

    using KineticList::CanGoBack, KineticList::CanGoOn, KineticList::DrawArrows, KineticList::Drive,
        KineticList::Enable, KineticList::GetMaxOffset, KineticList::GetOffset, KineticList::Reset,
        KineticList::SetOffset;

private:
    TextStyle m_style;
    std::vector<std::string> m_lines;
};

// Appends the lines of a text with colour tags that is broken to a width.
void WrapText(std::string_view text, float width, const TextStyle& style, std::vector<std::string>& lines);
// As a block that stands in the rectangle as the style says; a line height of 0 leaves a small gap.
void DrawLines(std::span<const std::string> lines, const RECTF& rect, const TextStyle& style = {},
               float lineHeight = 0);
