/*
 * Checks conversions between UTF-8, UTF-16 and GBK, above all what they report when input is bad
 * or room is short. The string versions give an empty result on any error. The buffer versions for
 * UTF-16 take two counts and change both, to the input left over and the output written. The GBK
 * functions differ: their count includes the closing zero on the way in and tells the room left on
 * the way out.
 */
#include "ga/language/encoding.h"

namespace ga::language {
namespace {

TEST(Utf8Test, ConvertsThereAndBack)
{
    const std::pair<std::string, std::u16string> cases[] = {{"", u""},
                                                            {"a\xC3\xA9", u"a\u00E9"},
                                                            {"\xE4\xB8\xAD", u"\u4E2D"},
                                                            {"\xF0\x9F\x98\x80", u"\xD83D\xDE00"}};
    for (const auto& [utf8, utf16] : cases) {
        EXPECT_EQ(utf8_to_ucs2(utf8), utf16);
        EXPECT_EQ(ucs2_to_utf8(utf16), utf8);
    }
    // One bad byte empties the whole result; the good "ab" before it is not returned.
    EXPECT_EQ(utf8_to_ucs2("ab\xFFz"), u"");
    EXPECT_EQ(ucs2_to_utf8(u"ab\xDE00z"), "");
}

TEST(Utf8Test, SaysHowFarItCame)
{
    const struct {
        std::string text;
        // Here room counts UTF-16 units and left counts bytes. Running out of room is no error:
        // the result stays 1 and left tells where to go on. With room for 2, "a" takes one unit
        // and the four-byte character needs two, so 4 bytes remain and 1 unit is written. A
        // malformed sequence gives 0 and is counted as left, while what came before it stays
        // written.
        int room, result, left, written;
    } cases[] = {
        {"ab", 8, 1, 0, 2},
        {"ab", 1, 1, 1, 1},
        {"a\xF0\x9F\x98\x80", 2, 1, 4, 1},  // no room for the pair
        {"a\x80z", 8, 1, 2, 1},             // ends where no character begins
        {"\xC0\x80", 8, 0, 2, 0},           // longer than needed
        {"a\xE4\xB8", 8, 0, 2, 1},          // cut off
        {"\xE4z\xAD", 8, 0, 3, 0},          // no continuation
        {"\xED\xA0\x80", 8, 0, 3, 0},       // a surrogate
        {"\xF4\x90\x80\x80", 8, 0, 4, 0},   // beyond the last code point
        {"\xF8\x88\x80\x80\x80", 8, 0, 5, 0},
        {"\xFF", 8, 0, 1, 0},
    };
    for (const auto& [text, room, result, left, written] : cases) {
        unsigned short units[8];
        int inCount = static_cast<int>(text.size());
        int outCount = room;
        EXPECT_EQ(utf8_to_ucs2(text.data(), &inCount, units, &outCount), result) << text;
        EXPECT_EQ(std::pair(inCount, outCount), std::pair(left, written)) << text;
    }
}

TEST(Utf16Test, RefusesLoneSurrogatesAndKeepsWithinTheRoom)
{
    const struct {
        std::u16string units;
        // Now room counts bytes. "a" and a three-byte character need 4; with 3 only "a" is written
        // and one unit is left.
        int room, result, left, written;
    } cases[] = {
        {u"a\u4E2D", 8, 1, 0, 4}, {u"a\u4E2D", 3, 1, 1, 1}, {u"\xDE00", 8, 0, 1, 0},
        {u"a\xD83D", 8, 0, 1, 1}, {u"\xD83Dz", 8, 0, 2, 0},
    };
    for (const auto& [units, room, result, left, written] : cases) {
        char text[8];
        // The function takes unsigned short, a type distinct from char16_t, so the units are
        // copied instead of casting the pointer.
        const std::vector<unsigned short> in(units.begin(), units.end());
        int inCount = static_cast<int>(in.size());
        int outCount = room;
        EXPECT_EQ(ucs2_to_utf8(in.data(), &inCount, text, &outCount), result);
        EXPECT_EQ(std::pair(inCount, outCount), std::pair(left, written));
    }
    char text[512];
    int size = sizeof text;
    EXPECT_EQ(ucs2_to_utf8(std::wstring(300, L'a').c_str(), text, &size), 1);
    // All 300 characters would fit into 512 bytes, so it is the function itself that stops at 255.
    EXPECT_EQ(size, 255);
}

TEST(GbkTest, AlwaysEndsItsTexts)
{
    const char* utf8 = "\xE4\xB8\xAD\xE6\x96\x87";
    const char* gbk = "\xD6\xD0\xCE\xC4";
    char text[16];
    unsigned int room = sizeof text;
    EXPECT_TRUE(utf8_to_gbk(utf8, text, &room));
    EXPECT_STREQ(text, gbk);
    // Four bytes of GBK leave 12 of 16: the closing zero is written but not subtracted.
    EXPECT_EQ(room, sizeof text - 4);
    // Six bytes and the zero fit exactly into 7.
    room = 7;
    EXPECT_TRUE(gbk_to_utf8(gbk, text, &room));
    EXPECT_STREQ(text, utf8);
    EXPECT_EQ(room, 1u);

    for (unsigned int tooSmall : {0u, 1u, 4u}) {
        std::ranges::fill(text, 'x');
        room = tooSmall;
        EXPECT_FALSE(utf8_to_gbk(utf8, text, &room));
        // With no room at all nothing may be promised about the text. Otherwise the zero must lie
        // within the room, so room for 4 holds at most 3 characters.
        EXPECT_LE(strnlen(text, sizeof text), tooSmall ? tooSmall - 1 : sizeof text);
    }
    room = sizeof text;
    EXPECT_FALSE(gbk_to_utf8("\xFF\xFF", text, &room));
    room = sizeof text;
    EXPECT_FALSE(code_convert("no such encoding", "gbk", "a", 1, text, &room));
}

}  // namespace
}  // namespace ga::language
