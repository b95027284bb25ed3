/*
 * Copies plain text and replaces conversions one by one, each with the next argument. The format
 * never reaches snprintf itself: parse splits a conversion into checked parts, the argument's type
 * picks a show function, and that rebuilds a format with the size that fits the value. Texts are
 * cut and padded here without snprintf, as views need not end with a zero.
 */
#include "ga/language/format_text.h"

#include <cmath>
#include <cstdio>
#include <optional>

namespace ga::language {

namespace {

// One conversion of a format: "%-8.2f" has the layout "%-8", the precision 2 and the kind 'f'.
struct Conversion {
    // Refers to the text being parsed, which must outlive it.
    std::string_view layout;
    size_t width = 0;
    std::optional<size_t> precision;
    char kind = 0;
    size_t length = 0;  // in the format, all told
};

bool isOneOf(char c, std::string_view set)
{
    return set.find(c) != set.npos;
}

// Moves `at` behind all characters of the set.
void skip(std::string_view text, size_t& at, std::string_view set)
{
    at = std::min(text.find_first_not_of(set, at), text.size());
}

// Two digits at most: no sensible text pads further, and a hostile one can't ask for a gigabyte of blanks.
size_t readNumber(std::string_view text, size_t& at)
{
    size_t number = 0;
    // "%100d" reads 10 and stops at the last 0, which is no conversion letter, so parse gives
    // nothing and the whole is copied.
    for (const size_t end = std::min(at + 2, text.size()); at < end && isOneOf(text[at], "0123456789"); ++at)
        number = number * 10 + static_cast<size_t>(text[at] - '0');
    return number;
}

// The conversion that begins with the "%" at the start of the text; nothing for one that doesn't print a
// value.
std::optional<Conversion> parse(std::string_view text)
{
    Conversion conversion;
    size_t at = 1;
    skip(text, at, "-+ #0");
    conversion.width = readNumber(text, at);
    // Ends before the precision, because show(double) puts ".0f" behind it in place of the one
    // asked for.
    conversion.layout = text.substr(0, at);
    if (at < text.size() && text[at] == '.')
        conversion.precision = readNumber(text, ++at);
    skip(text, at, "hlLqjzt");  // sizes: the argument knows its own
    // "n", "p" and "*" aren't in the set. They are copied as text, so snprintf neither writes
    // through a pointer nor expects a second argument.
    if (at == text.size() || !isOneOf(text[at], "diuxXocsfFeEgG"))
        return {};
    conversion.kind = text[at];
    conversion.length = at + 1;
    return conversion;
}

template <typename Number>
std::string print(const std::string& format, Number value)
{
    char buffer[512];  // the longest: 309 digits of a double, 99 behind the point
    const int length = std::snprintf(buffer, sizeof buffer, format.c_str(), value);
    // snprintf returns a negative number on an error, which then shows as an empty text.
    return {buffer, static_cast<size_t>(std::max(length, 0))};
}

// The layout "%-8", precision 2 and type "lld" become "%-8.2lld".
std::string numberFormat(const Conversion& conversion, std::string_view type)
{
    std::string format(conversion.layout);
    if (conversion.precision)
        format += "." + std::to_string(*conversion.precision);
    return format.append(type);
}

std::string show(const Conversion& conversion, std::string_view text)
{
    const std::string shown(cutText(text, conversion.precision.value_or(text.size())));
    // The inner minimum keeps the unsigned difference from wrapping: width 5 with 8 bytes of text
    // gives no blanks. Width and precision both count bytes, not characters.
    const std::string blanks(conversion.width - std::min(conversion.width, shown.size()), ' ');
    return isOneOf('-', conversion.layout) ? shown + blanks : blanks + shown;
}

std::string show(const Conversion& conversion, double value)
{
    if (isOneOf(conversion.kind, "fFeEgG"))
        return print(numberFormat(conversion, {&conversion.kind, 1}), value);
    if (conversion.kind == 's')
        return show(conversion, print("%g", value));
    // Printed as a double, because casting one beyond the integer range would be undefined: "%5d"
    // with 3.9 becomes "%5.0f" of 3.
    return print(std::string(conversion.layout) + ".0f", std::trunc(value));
}

template <std::integral Integer>
std::string show(const Conversion& conversion, Integer value)
{
    if (isOneOf(conversion.kind, "fFeEgG"))
        return show(conversion, static_cast<double>(value));
    if (conversion.kind == 's')
        return show(conversion, std::string_view(std::to_string(value)));
    // Other values fall through to the last line and show as numbers, so 10 gives "10" and not a
    // line break.
    if (conversion.kind == 'c' && value >= ' ' && value <= '~')
        return show(conversion, std::string_view(std::string(1, static_cast<char>(value))));
    if (isOneOf(conversion.kind, "xXo")) {
        // A value that fits an int shows 32 bits: -1 gives ffffffff, not sixteen digits.
        const bool isInt = value == static_cast<Integer>(static_cast<int32_t>(value));
        const uint64_t bits = isInt ? static_cast<uint32_t>(value) : static_cast<uint64_t>(value);
        return print(numberFormat(conversion, std::string("ll") + conversion.kind), bits);
    }
    // The argument's type decides, not the letter, so -1 stays -1 under "%u".
    return print(numberFormat(conversion, std::signed_integral<Integer> ? "lld" : "llu"), value);
}

}  // namespace

std::string fillText(std::string_view format, std::span<const FormatArg> arguments)
{
    std::string filled;
    // One piece may overshoot the limit before the loop ends; the cut below then trims it.
    while (!format.empty() && filled.size() <= kMaxFormattedText) {
        const size_t plain = std::min(format.find('%'), format.size());
        filled += format.substr(0, plain);
        format.remove_prefix(plain);
        if (format.empty())
            break;
        const auto conversion = parse(format);
        if (conversion && !arguments.empty()) {
            filled += std::visit([&](auto value) { return show(*conversion, value); }, arguments.front());
            arguments = arguments.subspan(1);
            format.remove_prefix(conversion->length);
        } else {
            // Only the "%" is copied, and what follows it comes as plain text in the next round.
            // "%%" is skipped whole and leaves one sign.
            filled += '%';
            format.remove_prefix(format.starts_with("%%") ? 2 : 1);
        }
    }
    filled.resize(cutText(filled, kMaxFormattedText).size());
    return filled;
}

std::string_view cutText(std::string_view text, size_t maxBytes)
{
    if (text.size() <= maxBytes)
        return text;
    size_t end = maxBytes;
    // text[end] is the first byte left out. While it continues a character, that character would
    // be split, so the cut moves back to its beginning: a two-byte character with room for 1 gives
    // "".
    while (end > 0 && (text[end] & 0xC0) == 0x80)
        --end;
    return text.substr(0, end);
}

}  // namespace ga::language
