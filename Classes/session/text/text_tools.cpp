/*
 * Turns times, amounts and qualities into what the screens show: strings, lists of icon numbers,
 * colours and widths. The time functions share a few helpers that split seconds into padded
 * fields, and the icon versions translate the finished string character by character. Some
 * functions append to the caller's string and others replace it, so callers have to know which
 * they use.
 */
#include "Classes/session/text/text_tools.h"

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <string_view>

#include "ga/language/language.h"
#include "ga/ui/image_set.h"
#include "ga/ui/manager.h"
#include "platform/clock.h"

namespace {

// The words behind an amount in ten thousands and in hundred millions, and the one for no time at all.
constexpr int kTenThousandsText = 30169;
constexpr int kHundredMillionsText = 30170;
constexpr int kNoTimeText = 10718;

constexpr unsigned kWhite = 0xFFFFFFFF;

// Pads to two digits but doesn't cut: 100 stays "100".
std::string twoDigits(int number)
{
    char text[16];
    std::snprintf(text, sizeof text, "%02d", number);
    return text;
}

// 3725 gives "01:02:05". Hours don't wrap at a day.
std::string hoursToSeconds(int seconds)
{
    return twoDigits(seconds / 3600) + ":" + twoDigits(seconds / 60 % 60) + ":" + twoDigits(seconds % 60);
}

// Minutes don't wrap at an hour: 3725 gives "62:05". Callers that want less take the remainder
// first.
std::string minutesToSeconds(int seconds)
{
    return twoDigits(seconds / 60) + ":" + twoDigits(seconds % 60);
}

std::string withSeparators(int64_t amount)
{
    std::string text = std::to_string(amount);
    // Goes from the right, so an inserted comma doesn't move the places still to come: 1234567
    // becomes 1234,567 and then 1,234,567.
    for (size_t end = text.size(); end > 3; end -= 3)
        text.insert(end - 3, ",");
    return text;
}

// Expects digits and colons only: "01:30" gives 50, 51, 49, 53, 50.
void toTimeIcons(std::string_view time, std::vector<int>& icons)
{
    icons.clear();
    for (const char c : time)
        icons.push_back(c == ':' ? 49 : 50 + (c - '0'));
}

// Icon of a character in image set 1; 0 for none.
unsigned numberIcon(char c)
{
    // The icon of 0 follows that of 9: 1 to 9 are 181 to 189.
    if (c == '0')
        return 190;
    if (c == '-')
        return 13;
    return c >= '1' && c <= '9' ? 181 + static_cast<unsigned>(c - '1') : 0;
}

}  // namespace

// Appends a positive time to what the string holds, but for less than a second replaces it with
// "00:00:00".
void ChangeUint2TimeStr(int seconds, std::string& out)
{
    if (seconds < 1)
        out.clear();
    out += hoursToSeconds(std::max(seconds, 0));
}

// Whole hours are dropped, so 3725 appends "02:05". Below 1 the mode decides: 0 and 1 replace the
// string, and another mode leaves it as it was.
void ChangeUint2TimeStrNoHour(int seconds, std::string& out, int mode)
{
    if (seconds >= 1)
        out += minutesToSeconds(seconds % 3600);
    else if (mode == 0)
        out = "00:00";
    else if (mode == 1)
        out = ga::language::GetStringByID(kNoTimeText);
}

// Replaces the string. The division drops the remainder: 123456 becomes 12 and the word for ten
// thousands.
void ChangeNum2Simple(int64_t amount, std::string& out, bool withCommas)
{
    if (withCommas || amount < 10'000)
        out = withSeparators(amount);
    else if (amount < 100'000'000)
        out = withSeparators(amount / 10'000) + ga::language::GetStringByID(kTenThousandsText);
    else
        out = withSeparators(amount / 100'000'000) + ga::language::GetStringByID(kHundredMillionsText);
}

void TurnTimeToTimeIcon(int milliseconds, std::vector<int>& icons)
{
    // The last field is hundredths: 83456 gives 01:23:45. Minutes start again after an hour.
    const int seconds = milliseconds / 1000 % 3600;
    toTimeIcons(minutesToSeconds(seconds) + ":" + twoDigits(milliseconds % 1000 / 10), icons);
}

void TurnSecondToTimeIcon(int seconds, std::vector<int>& icons, bool withHours, bool withMinutes)
{
    // Hours take precedence over minutes; with neither, all the seconds stand in one field, which
    // may grow past two digits.
    toTimeIcons(withHours     ? hoursToSeconds(seconds)
                : withMinutes ? minutesToSeconds(seconds)
                              : twoDigits(seconds),
                icons);
}

// The rectangle is the place of the first character, and each next one lies 0.6 of its width
// further. A character without an icon leaves a gap, and what comes after 255 characters isn't
// drawn.
void RenderCharToPicNum(const std::string& text, const RECTF& rect)
{
    ga::ui::Manager& ui = *ga::ui::Manager::GetInstance();
    RECTF place = rect;
    ui.DrawIconBegin(1);
    for (const char c : text.substr(0, 255)) {
        if (const unsigned icon = numberIcon(c))
            ui.DrawIcon(&place, kWhite, icon);
        place.left += rect.Width() * 0.6f;
        place.right += rect.Width() * 0.6f;
    }
    ui.DrawIconEnd();
}

// Gives 1 if the image set exists; otherwise 0, with both sizes set to 0.
int GetIconSize(float& width, float& height, int imageSet, int icon, float scale)
{
    width = height = 0;
    const ga::ui::ImageSet* images =
        ga::ui::Manager::GetInstance()->GetImageSet(static_cast<unsigned>(imageSet));
    if (!images)
        return 0;
    RECTF rect;
    images->GetIconRect(static_cast<unsigned>(icon), &rect);
    width = rect.Width() * scale;
    height = rect.Height() * scale;
    return 1;
}

float GetImageIconWidth(int number, int imageSet, int icon)
{
    float width = 0;
    float height = 0;
    GetIconSize(width, height, imageSet, icon);
    // Takes every digit to be as wide as the given icon: 305 at width 20 gives 60. A negative
    // number has no width.
    return number < 0 ? 0 : width * static_cast<float>(std::to_string(number).size());
}

unsigned GetGoodNameColorByPinzhi(int quality)
{
    constexpr unsigned kColours[] = {0xffd8cab4, 0xff0096ff, 0xffe300e6, 0xffff7800, 0xffff0000};
    // Qualities outside 1 to 4 get the first colour. The table of strings below goes one further,
    // to 5.
    return kColours[quality >= 1 && quality <= 4 ? quality : 0];
}

const char* GetGoodsPinZhiColorString(int quality)
{
    constexpr const char* kTags[] = {"#FFFFFF", "#038CF2", "#A020F0", "#FF6100", "#FF0000", "#FFDE00"};
    return kTags[quality >= 1 && quality < std::ssize(kTags) ? quality : 0];
}

// Reads the date as local time. std::mktime carries over fields that are too large, so 32 January
// becomes 1 February.
unsigned Time2StandardTime(unsigned year, unsigned month, unsigned day, unsigned hour, unsigned minute,
                           unsigned second)
{
    const time_t now = platform::gameClock().calendar();
    tm date{};
    date.tm_year = static_cast<int>(year) - 1900;
    date.tm_mon = static_cast<int>(month) - 1;
    date.tm_mday = static_cast<int>(day);
    date.tm_hour = static_cast<int>(hour);
    date.tm_min = static_cast<int>(minute);
    date.tm_sec = static_cast<int>(second);
    // Whether daylight saving applies is taken from the present moment, not from the given date.
    date.tm_isdst = std::localtime(&now)->tm_isdst;
    return static_cast<unsigned>(std::mktime(&date));
}

std::wstring WstrReplace(std::wstring text, const std::wstring& search, const std::wstring& replacement)
{
    // An empty search text is found at every place, so the loop would not end.
    if (search.empty())
        return text;
    // Goes on behind the replacement, so that replacing "a" by "aa" doesn't find its own result
    // again.
    for (size_t at = text.find(search); at != text.npos; at = text.find(search, at + replacement.size()))
        text.replace(at, search.size(), replacement);
    return text;
}
