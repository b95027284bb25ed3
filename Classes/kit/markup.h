// The markup of goods texts, "<FONT color=#RRGGBB>", "</FONT>" and "<BR>", turned into coloured pieces that
// are wrapped to a width.
//
//     for (const tagstringAndColor& piece : StringChange(text, 0xFFCBBEAA, 0, 0, width))
//         DrawText(piece.m_text, left + piece.m_x, y -= piece.m_newLine ? pitch : 0, {.colour =
//         piece.m_color});
#pragma once

#include <string>
#include <vector>

struct tagstringAndColor {
    unsigned m_color = 0xFFFFFFFF;
    std::string m_text;
    bool m_newLine = false;  // it stands at the left edge
    float m_x = 0;           // from there
};

// In the first font at a scale. Lines begin at `lineStart`, the text itself at `start`.
std::vector<tagstringAndColor> StringChange(const std::string& text, unsigned colour, float lineStart,
                                            float start, float rightLimit, float scale = 1);
// The opaque colour of up to eight hexadecimal digits. Black for other characters, white for null or more.
unsigned ChangeStringColor2Uint(const char* digits);
