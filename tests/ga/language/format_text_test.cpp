/*
 * Checks a printf-like formatter that goes by the real types of its arguments, so a wrong
 * conversion cannot misread them. Conversions it does not support, or that have no argument left,
 * stay in the text as they are. Results are limited in bytes, and cuts fall between UTF-8
 * characters.
 */
#include "ga/language/format_text.h"

using ga::language::cutText;
using ga::language::formatText;

namespace {

enum Colour { kRed = 3 };

TEST(FormatText, FillsConversionsLikePrintf)
{
    EXPECT_EQ(formatText("%s reached level %d", "Ann", 12), "Ann reached level 12");
    EXPECT_EQ(formatText("%d%% of %u", -5, 4000000000u), "-5% of 4000000000");
    EXPECT_EQ(formatText("[%5d|%-5d|%05d|%+d]", 42, 42, 42, 42), "[   42|42   |00042|+42]");
    EXPECT_EQ(formatText("%.2f %5.1f %g", 1.239f, 2.0, 0.5), "1.24   2.0 0.5");
    EXPECT_EQ(formatText("%x %X %08x", -1, 255, 0xFF00FF00u), "ffffffff FF ff00ff00");
    EXPECT_EQ(formatText("%lld %hhu %zu", int64_t{1} << 40, 7, size_t{8}), "1099511627776 7 8");
    EXPECT_EQ(formatText("[%5s|%-5s|%.2s]", "ab", std::string("cd"), std::string_view("efg")),
              "[   ab|cd   |ef]");
    EXPECT_EQ(formatText("%c%d%d", 'x', kRed, true), "x31");
}

// Texts come from downloaded files: whatever they ask for, only the arguments are shown.
TEST(FormatText, SurvivesHostileFormats)
{
    // Each format gets "Bob" and 7. An argument that does not fit its conversion is shown in its
    // own way, so %d prints Bob and %c prints 7. A refused conversion uses up no argument: in
    // "%n%s" Bob is still there for the %s.
    struct {
        const char* format;
        const char* expected;
    } const cases[] = {
        {"%s %s %s %s", "Bob 7 %s %s"},
        {"%d %s", "Bob 7"},
        {"%f %c", "Bob 7"},
        {"%n%s", "%nBob"},
        {"%p %s", "%p Bob"},
        {"%1$s", "%1$s"},
        {"%*d", "%*d"},
        {"%999999999s", "%999999999s"},
        {"%.999999999f", "%.999999999f"},
        {"%-+ #0-+ #0", "%-+ #0-+ #0"},
        {"100%", "100%"},
        {"%", "%"},
        {"%ll", "%ll"},
        {"%%s", "%s"},
        {"%\xE4\xB8\xAD%s",
         "%\xE4\xB8\xAD"
         "Bob"},
    };
    for (const auto& [format, expected] : cases)
        EXPECT_EQ(formatText(format, "Bob", 7), expected) << format;

    // Inserted text is not searched for conversions again.
    EXPECT_EQ(formatText("%s", "%s%n"), "%s%n");
    EXPECT_EQ(formatText("%s|", static_cast<const char*>(nullptr)), "|");
    // 309 digits, the point and 99 decimals make 409 characters, far beyond the width of 99.
    EXPECT_EQ(formatText("%99.99f", 1e308).size(), 409u);
    EXPECT_EQ(formatText("%d", 1e300).size(), 301u);
}

TEST(FormatText, NeverSplitsACharacter)
{
    EXPECT_EQ(cutText("a\xE4\xB8\xAD", 4), "a\xE4\xB8\xAD");
    // Three bytes would end inside the three-byte character, so the cut goes back to 1.
    EXPECT_EQ(cutText("a\xE4\xB8\xAD", 3), "a");
    EXPECT_EQ(formatText("%.2s|", "\xE4\xB8\xAD"), "|");

    // After the "x", characters end at 1 + 3n bytes, and the limit is such a place, so the first
    // result fills it. One more "x" in front moves the ends to 2 + 3n, and the last one that fits
    // lies 2 bytes lower.
    std::string sign = "x";
    while (sign.size() < 2 * ga::language::kMaxFormattedText)
        sign += "\xE4\xB8\xAD";
    EXPECT_EQ(formatText("%s%s", sign, sign).size(), ga::language::kMaxFormattedText);
    EXPECT_EQ(formatText("x%s", sign).size(), ga::language::kMaxFormattedText - 2);
}

}  // namespace
