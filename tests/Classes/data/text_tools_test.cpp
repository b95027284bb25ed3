/*
 * Checks the helpers that format times and amounts, turn times into icon numbers, replace and
 * split text, and convert markup into coloured lines. Some write into a text or list passed by the
 * caller, so the tests start with old content to show whether it is kept or replaced.
 */
#include "Classes/data/text_tools.h"

#include <ctime>
#include <functional>

#include "ga/language/language.h"

using testing::ElementsAre;

TEST(TextToolsTest, WriteTimesAndAmounts)
{
    ga::language::Init(false);
    // These numbered texts supply the word for no time and the two unit signs in the expected
    // results.
    for (const char* line : {"10718,none", "30169,W", "30170,Y"})
        ga::language::ParseLineString(line);

    using Write = std::function<void(std::string&)>;
    const auto time = [](int seconds) -> Write {
        return [=](auto& out) { ChangeUint2TimeStr(seconds, out); };
    };
    const auto minutes = [](int seconds, int mode) -> Write {
        return [=](auto& out) { ChangeUint2TimeStrNoHour(seconds, out, mode); };
    };
    const auto amount = [](int64_t amount, bool commas) -> Write {
        return [=](auto& out) { ChangeNum2Simple(amount, out, commas); };
    };
    // Times above zero are added to the text, while zero and amounts replace it; mode 2 leaves it
    // alone at zero. Short amounts are cut, not rounded: 99999999 / 10000 gives 9,999W, and
    // 2147483647 / 100000000 gives 21Y.
    const struct {
        Write write;
        std::string expected;  // in a text that was "in "
    } cases[] = {
        {time(3725), "in 01:02:05"},
        {time(360000), "in 100:00:00"},
        {time(0), "00:00:00"},
        {time(-5), "00:00:00"},
        {minutes(3725, 0), "in 02:05"},
        {minutes(0, 0), "00:00"},
        {minutes(0, 1), "none"},
        {minutes(0, 2), "in "},
        {amount(0, true), "0"},
        {amount(999, true), "999"},
        {amount(1234567, true), "1,234,567"},
        {amount(999, false), "999"},
        {amount(1234, false), "1,234"},
        {amount(123456, false), "12W"},
        {amount(12345678, false), "1,234W"},
        {amount(99999999, false), "9,999W"},
        {amount(2147483647, false), "21Y"},
    };
    for (const auto& [write, expected] : cases) {
        std::string text = "in ";
        write(text);
        EXPECT_EQ(text, expected);
    }
    ga::language::Destroy();
}

TEST(TextToolsTest, TurnTimesIntoDigitIcons)
{
    std::vector<int> icons = {1, 2, 3};
    TurnTimeToTimeIcon(61234, icons);
    // Icon 50 plus the digit stands for a digit and 49 for the separator. 61234 milliseconds are
    // 01:01:23, with hundredths at the end.
    EXPECT_THAT(icons, ElementsAre(50, 51, 49, 50, 51, 49, 52, 53));
    TurnSecondToTimeIcon(3725, icons);
    EXPECT_THAT(icons, ElementsAre(50, 51, 49, 50, 52, 49, 50, 55));
    TurnSecondToTimeIcon(125, icons, false);
    EXPECT_THAT(icons, ElementsAre(50, 52, 49, 50, 55));
    TurnSecondToTimeIcon(7, icons, false, false);
    EXPECT_THAT(icons, ElementsAre(50, 57));
}

TEST(TextToolsTest, ReplaceWithoutSearchingWhatWasPutIn)
{
    // Searching the inserted text again would find a new "-" each time and never end. An empty
    // search text changes nothing.
    EXPECT_EQ(WstrReplace(L"a-b-c", L"-", L"--"), L"a--b--c");
    EXPECT_EQ(WstrReplace(L"aaa", L"aa", L""), L"a");
    EXPECT_EQ(WstrReplace(L"abc", L"", L"x"), L"abc");
}

TEST(TextToolsTest, CountLocalTimeFromTheEpoch)
{
    const time_t now = std::time(nullptr);
    const tm date = *std::localtime(&now);
    const auto part = [](int value) { return static_cast<unsigned>(value); };
    // tm counts years from 1900 and months from 0, hence the additions.
    EXPECT_EQ(Time2StandardTime(part(date.tm_year + 1900), part(date.tm_mon + 1), part(date.tm_mday),
                                part(date.tm_hour), part(date.tm_min), part(date.tm_sec)),
              static_cast<unsigned>(now));
}

TEST(MarkupTest, BecomesLinesWithColourTags)
{
    using Lines = std::vector<std::string>;
    // Each line starts with the base colour, and a closing tag returns to it. The missing quote
    // after 00FF00 is tolerated, a colour without # stays as text, and a line is cut after 2040
    // characters.
    const std::pair<std::string, Lines> cases[] = {
        {"<FONT color=#FF0000>a</FONT>b<FONT color='#00FF00>c</FONT>",
         {"#D8CAB4#FF0000a#D8CAB4b#00FF00c#D8CAB4"}},
        {"a<BR>b<BR>", {"#D8CAB4a", "#D8CAB4b", "#D8CAB4"}},
        {"<FONT color=red>a", {"#D8CAB4<FONT color=red>a"}},
        {std::string(3000, 'a'), {"#D8CAB4" + std::string(2040, 'a')}},
    };
    // Shared by all cases, so StrChangeToStr has to empty it first.
    Lines lines;
    for (const auto& [source, expected] : cases) {
        StrChangeToStr(source, lines, "#D8CAB4");
        EXPECT_EQ(lines, expected);
    }
    // The separator is matched as a whole and empty pieces are dropped; an empty separator leaves
    // the text in one piece.
    EXPECT_EQ(split_only("a;;;;b;;", ";;"), Lines({"a", "b"}));
    EXPECT_EQ(split_only("a;b", ""), Lines{"a;b"});
}
