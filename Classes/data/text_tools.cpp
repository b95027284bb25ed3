/*
 * Turns numbers, times and colours into texts or icon numbers, and rewrites or splits texts. The
 * clock texts and icons share a few helpers that pad to two digits and join with colons; the icon
 * functions first build such a text and then translate it character by character. Words such as
 * the one for ten thousands come from the language texts by number. Some functions append to the
 * caller's text and others replace it, so look at each before reusing a string.
 */
#include "Classes/data/text_tools.h"

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <string_view>

#include "ga/language/format_text.h"
#include "ga/language/language.h"
#include "ga/math/util.h"
#include "platform/clock.h"

namespace {

// The words behind an amount in ten thousands and in hundred millions, and the one for no time at all.
constexpr int kTenThousandsText = 30169;
constexpr int kHundredMillionsText = 30170;
constexpr int kNoTimeText = 10718;

// Pads but never cuts: 5 becomes "05" and 125 stays "125".
std::string twoDigits(int number)
{
    char text[16];
    std::snprintf(text, sizeof text, "%02d", number);
    return text;
}

std::string hoursToSeconds(int seconds)
{
    // 3725 seconds give 3725 / 3600 = 1, 62 % 60 = 2 and 3725 % 60 = 5, so "01:02:05".
    return twoDigits(seconds / 3600) + ":" + twoDigits(seconds / 60 % 60) + ":" + twoDigits(seconds % 60);
}

std::string minutesToSeconds(int seconds)
{
    // Minutes aren't wrapped at the hour: 3725 gives "62:05". Callers that want them within the
    // hour pass seconds % 3600.
    return twoDigits(seconds / 60) + ":" + twoDigits(seconds % 60);
}

std::string withSeparators(int64_t amount)
{
    // Works from the right, so an inserted comma doesn't shift the places still to come: "1234567"
    // gets one at 4, then one at 1.
    std::string text = std::to_string(amount);
    for (size_t end = text.size(); end > 3; end -= 3)
        text.insert(end - 3, ",");
    return text;
}

void toTimeIcons(std::string_view time, std::vector<int>& icons)
{
    // Takes digits and colons only: "02:05" becomes 50, 52, 49, 50, 55.
    icons.clear();
    for (const char c : time)
        icons.push_back(c == ':' ? 49 : 50 + (c - '0'));
}

}  // namespace

void ChangeUint2TimeStr(int seconds, std::string& out)
{
    // The text is otherwise appended to, but without time left whatever stood before is dropped.
    if (seconds < 1)
        out.clear();
    out += hoursToSeconds(std::max(seconds, 0));
}

void ChangeUint2TimeStrNoHour(int seconds, std::string& out, int mode)
{
    // The hours are lost here, so 3725 appends "02:05" and a full 3600 appends "00:00".
    if (seconds >= 1)
        out += minutesToSeconds(seconds % 3600);
    else if (mode == 0)
        out = "00:00";
    else if (mode == 1)
        out = ga::language::GetStringByID(kNoTimeText);
}

void ChangeNum2Simple(int64_t amount, std::string& out, bool withCommas)
{
    // The division cuts off and doesn't round: 12,345,678 becomes "1,234" and the word for ten
    // thousands. Small amounts get their commas even without withCommas.
    if (withCommas || amount < 10'000)
        out = withSeparators(amount);
    else if (amount < 100'000'000)
        out = withSeparators(amount / 10'000) + ga::language::GetStringByID(kTenThousandsText);
    else
        out = withSeparators(amount / 100'000'000) + ga::language::GetStringByID(kHundredMillionsText);
}

int NumberInText(int textId)
{
    return ga::math::str2int32(ga::language::GetStringByID(textId));
}

std::string DateText(uint32_t secondsSinceEpoch)
{
    const time_t time = secondsSinceEpoch;
    tm date{};
    localtime_r(&time, &date);
    return ga::language::formatText("%04d-%02d-%02d", date.tm_year + 1900, date.tm_mon + 1, date.tm_mday);
}

void TurnTimeToTimeIcon(int milliseconds, std::vector<int>& icons)
{
    // 65,430 milliseconds are 65 seconds and 430 / 10 = 43 hundredths, so the icons show
    // "01:05:43".
    const int seconds = milliseconds / 1000 % 3600;
    toTimeIcons(minutesToSeconds(seconds) + ":" + twoDigits(milliseconds % 1000 / 10), icons);
}

void TurnSecondToTimeIcon(int seconds, std::vector<int>& icons, bool withHours, bool withMinutes)
{
    toTimeIcons(withHours     ? hoursToSeconds(seconds)
                : withMinutes ? minutesToSeconds(seconds)
                              : twoDigits(seconds),
                icons);
}

unsigned GetGoodNameColorByPinzhi(int64_t quality)
{
    constexpr unsigned kColours[] = {0xffd8cab4, 0xff0096ff, 0xffe300e6, 0xffff7800, 0xffff0000};
    // The range is tested on the full 64 bits before indexing; 5 and above fall back to the first
    // colour.
    return kColours[quality >= 1 && quality <= 4 ? quality : 0];
}

const char* GetGoodsPinZhiColorString(int quality)
{
    constexpr const char* kTags[] = {"#FFFFFF", "#038CF2", "#A020F0", "#FF6100", "#FF0000", "#FFDE00"};
    return kTags[quality >= 1 && quality < std::ssize(kTags) ? quality : 0];
}

unsigned Time2StandardTime(unsigned year, unsigned month, unsigned day, unsigned hour, unsigned minute,
                           unsigned second)
{
    // Supplies only the daylight saving flag below; the date itself comes from the arguments.
    const time_t now = platform::gameClock().calendar();
    tm date{};
    // A tm counts years from 1900 and months from 0. mktime carries fields that are out of range,
    // so January 32 becomes February 1.
    date.tm_year = static_cast<int>(year) - 1900;
    date.tm_mon = static_cast<int>(month) - 1;
    date.tm_mday = static_cast<int>(day);
    date.tm_hour = static_cast<int>(hour);
    date.tm_min = static_cast<int>(minute);
    date.tm_sec = static_cast<int>(second);
    date.tm_isdst = std::localtime(&now)->tm_isdst;
    return static_cast<unsigned>(std::mktime(&date));
}

std::wstring WstrReplace(std::wstring text, const std::wstring& search, const std::wstring& replacement)
{
    // An empty search text would be found at every place, and the loop would not end.
    if (search.empty())
        return text;
    for (size_t at = text.find(search); at != text.npos; at = text.find(search, at + replacement.size()))
        text.replace(at, search.size(), replacement);
    return text;
}

void SetTimetoStr(unsigned seconds, std::string& out, bool withHours)
{
    out = withHours ? ga::language::formatText("%02d:", seconds / 3600) : "";
    // The minutes are within the hour even when the hours aren't shown: 3725 gives "02:05" then.
    out += ga::language::formatText("%02d:%02d", seconds / 60 % 60, seconds % 60);
}

void SetTimetoStrHour(unsigned seconds, std::string& out)
{
    constexpr int kHours = 192008;
    out = std::to_string(seconds / 3600) + ga::language::GetStringByID(kHours);
    // Seconds are dropped and the minutes aren't padded: 7500 gives "2", the word and "5".
    if (const unsigned minutes = seconds / 60 % 60)
        out += std::to_string(minutes);
}

void StrChangeToStr(std::string source, std::vector<std::string>& lines, const std::string& colour)
{
    constexpr std::string_view kOpening = "<FONT color=", kClosing = "</FONT>", kBreak = "<BR>";
    constexpr size_t kLongestLine = 2047;

    // Cuts an opening tag down to its colour code. An unfinished tag ends the loop and stays in
    // the text.
    for (size_t at = 0; (at = source.find(kOpening, at)) != source.npos;) {
        const size_t code = source.find('#', at);
        const size_t end = source.find('>', code);
        if (end == source.npos)
            break;
        // The ">" goes first, as erasing the front would shift its place. With the tag at 0, "#"
        // is at 12 and ">" at 19, so "#FF0000" remains and the search goes on at 7.
        source.erase(end, 1).erase(at, code - at);
        at += end - code;
    }
    // The end of a coloured part becomes a switch back to the usual colour.
    for (size_t at = 0; (at = source.find(kClosing, at)) != source.npos; at += colour.size())
        source.replace(at, kClosing.size(), colour);

    lines.clear();
    // Breaks in a row give lines that hold only the colour tag, and an empty text gives one such
    // line. The length limit includes that tag.
    for (size_t start = 0, end = 0; end != source.npos; start = end + kBreak.size()) {
        end = source.find(kBreak, start);
        lines.emplace_back(ga::language::cutText(colour + source.substr(start, end - start), kLongestLine));
    }
}

std::vector<std::string> split_only(const std::string& text, const std::string& separator)
{
    std::vector<std::string> pieces;
    for (size_t start = 0; start < text.size();) {
        // Without a separator, or after the last one, the piece reaches to the end of the text,
        // which also ends the loop.
        const size_t end =
            separator.empty() ? text.size() : std::min(text.find(separator, start), text.size());
        if (end > start)
            pieces.push_back(text.substr(start, end - start));
        start = end + separator.size();
    }
    return pieces;
}

std::string ChangeUintColor2Str(unsigned value, int digits)
{
    // Filled from the last digit backwards, so higher digits fall away: 0xffd8cab4 with 6 digits
    // loses its "ff". With 0 digits only "#" is left.
    std::string text(static_cast<size_t>(std::max(digits, 0)) + 1, '#');
    for (size_t i = text.size() - 1; i > 0; --i, value >>= 4)
        text[i] = "0123456789abcdef"[value & 15];
    return text;
}
