/*
 * Turns marked-up text into positioned pieces in three passes. The text is first split into runs
 * of one colour, then these are cut at breaks, and StringChange measures the result and wraps it.
 * Colours must come first, so that a break inside a FONT tag leaves the same colour on both sides.
 */
#include "Classes/kit/markup.h"

#include <algorithm>
#include <cstdint>
#include <string_view>

#include "Classes/data/text_tools.h"
#include "Classes/kit/page_art.h"
#include "ga/ui/type_font.h"

namespace {

using Pieces = std::vector<tagstringAndColor>;

constexpr std::string_view kOpeningTag = "<FONT color=#";
constexpr const char* kBreak = "<BR>";
constexpr size_t kColourDigits = 6;
constexpr int kMostCharacters = 1023;  // of a piece

Pieces colouredRuns(const std::string& text, unsigned colour)
{
    Pieces runs;
    // Cutting at the closing tags leaves plain text followed by tagged text in each part: "a<FONT
    // color=#FF0000>b</FONT>c" becomes a, b in red, and c.
    for (const std::string& part : split_only(text, "</FONT>")) {
        const size_t tag = part.find(kOpeningTag);
        const size_t digits = tag + kOpeningTag.size();
        // Without exactly six characters before the '>' the part stays as it is, tag included.
        if (tag == part.npos || part.find('>', tag) != digits + kColourDigits) {
            runs.push_back({colour, part});
            continue;
        }
        if (tag > 0)
            runs.push_back({colour, part.substr(0, tag)});
        runs.push_back({ChangeStringColor2Uint(part.substr(digits, kColourDigits).c_str()),
                        part.substr(digits + kColourDigits + 1)});
    }
    return runs;
}

Pieces cutAtBreaks(const Pieces& runs)
{
    Pieces pieces;
    bool isBroken = false;
    for (const tagstringAndColor& run : runs) {
        isBroken = isBroken || run.m_text.starts_with(kBreak);
        for (std::string& part : split_only(run.m_text, kBreak)) {
            if (!part.empty())
                pieces.push_back({run.m_color, std::move(part), isBroken});
            isBroken = true;
        }
        // The loop leaves the flag true after any part, so it is set anew here: only a run that
        // ends in a break hands one on to the next run.
        isBroken = run.m_text.ends_with(kBreak);
    }
    return pieces;
}

size_t endOfCharacter(std::string_view text, size_t start)
{
    size_t end = start + 1;
    // Bytes of the form 10xxxxxx continue a UTF-8 character, so a line is never cut inside one.
    while (end < text.size() && (text[end] & 0xC0) == 0x80)
        ++end;
    return end;
}

}  // namespace

Pieces StringChange(const std::string& text, unsigned colour, float lineStart, float start, float rightLimit,
                    float scale)
{
    Pieces wrapped;
    float x = start;
    for (const tagstringAndColor& piece : cutAtBreaks(colouredRuns(text, colour))) {
        const std::string_view all = piece.m_text;
        size_t begin = 0, end = 0;
        const auto widthTo = [&](size_t to) {
            return TextWidth(all.substr(begin, to - begin), {.scale = scale});
        };
        const auto emit = [&] {
            wrapped.push_back({piece.m_color, std::string(all.substr(begin, end - begin)), x < 1, x});
        };
        if (piece.m_newLine)
            x = lineStart;
        // Characters beyond the limit are dropped from the piece.
        for (int count = 0; end < all.size() && count < kMostCharacters; ++count) {
            const size_t next = endOfCharacter(all, end);
            // The character that doesn't fit begins the next line. With a limit of 100 and
            // characters 30 wide, three stand on a line from 0, as a fourth would reach 120. The
            // piece emitted here is empty if not even its first character fitted.
            if (widthTo(next) + x > rightLimit) {
                emit();
                begin = end;
                x = lineStart;
            }
            end = next;
        }
        emit();
        // The next piece goes on from here, on the same line unless a break precedes it.
        x += widthTo(end);
    }
    return wrapped;
}

unsigned ChangeStringColor2Uint(const char* digits)
{
    const std::string_view text = digits ? digits : "";
    if (!digits || text.size() > 8)
        return kWhite;
    if (text.find_first_not_of("0123456789abcdefABCDEF") != text.npos)
        return kBlack;
    // Eight digits added to opaque black can exceed 32 bits, so the sum is made in 64 and capped
    // at white.
    return static_cast<unsigned>(std::min<uint64_t>(uint64_t{kBlack} + ga::ui::ParseHexDigits(text), kWhite));
}
