/*
 * Splits a tag into views of the caller's text, which must outlive the Tag, and reads numbers from
 * its attributes, with the cuts clamped to the length of the text.
 */
#include "ga/ui/markup.h"

#include <algorithm>
#include <string>

#include "ga/math/util.h"
#include "ga/ui/type_font.h"

namespace ga::ui {

namespace {

constexpr std::u16string_view kBlanks = u" \u00A0";

// Anything but ASCII becomes "?".
std::string toAscii(std::u16string_view text)
{
    std::string ascii;
    for (const char16_t unit : text)
        ascii += unit < 0x80 ? static_cast<char>(unit) : '?';
    return ascii;
}

}  // namespace

unsigned Tag::GetHexDigits(size_t position, size_t count) const
{
    std::string digits = toAscii(attributes.substr(std::min(position, attributes.size()), count));
    // The padding goes behind the digits that are there: "1F" with count 4 is read as "1F00".
    digits.resize(count, '0');
    return ParseHexDigits(digits);
}

int Tag::GetIconNumber() const
{
    return math::str2int32(toAscii(attributes.substr(0, 4)).c_str());
}

Tag ReadTag(std::u16string_view text)
{
    const size_t end = std::min(text.find(u'>'), text.size());
    // The text must hold at least the "<": substr throws when it starts beyond the end, as it
    // would for an empty text.
    const std::u16string_view inside = text.substr(1, end - 1);
    const size_t blank = std::min(inside.find_first_of(kBlanks), inside.size());
    return {.name = inside.substr(0, blank),
            .attributes = inside.substr(std::min(blank + 1, inside.size())),
            .length = std::min(end + 1, text.size())};
}

}  // namespace ga::ui
