// Numbers, times, amounts and colours as texts, and what cuts and changes texts.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

// Appends "01:02:05"; hours may have more digits. Below 1 second the text becomes "00:00:00".
void ChangeUint2TimeStr(int seconds, std::string& out);
// Appends the minutes and seconds within the hour: "02:05". Below 1 second the text becomes "00:00" in mode
// 0, a word of the current language in mode 1, and stays in others.
void ChangeUint2TimeStrNoHour(int seconds, std::string& out, int mode = 0);
// Sets "01:02:05", or "02:05" without the hours.
void SetTimetoStr(unsigned seconds, std::string& out, bool withHours = true);
// Sets the hours, the current language's word for them, and the minutes unless there are none.
void SetTimetoStrHour(unsigned seconds, std::string& out);
// Sets an amount: "1,234,567" with commas, else in ten thousands and hundred millions from 10000 on.
void ChangeNum2Simple(int64_t amount, std::string& out, bool withCommas = false);

// Of a language text that holds one.
int NumberInText(int textId);
// "2026-12-27", in local time.
std::string DateText(uint32_t secondsSinceEpoch);

// Icons of a time in an image set that has a digit d as icon 50 + d and ":" as 49.
// Minutes within the hour, seconds and hundredths.
void TurnTimeToTimeIcon(int milliseconds, std::vector<int>& icons);
// Hours, minutes and seconds; minutes and seconds; or seconds alone.
void TurnSecondToTimeIcon(int seconds, std::vector<int>& icons, bool withHours = true,
                          bool withMinutes = true);
// 0xAARRGGBB of the name of an item or a sprite by its quality. A number that is none counts as the first.
unsigned GetGoodNameColorByPinzhi(int64_t quality);
// The tag, such as "#038CF2", that colours it in notices.
const char* GetGoodsPinZhiColorString(int quality);

// A "#" and the last digits of the number: 0xD8CAB4 with 6 becomes "#d8cab4".
std::string ChangeUintColor2Str(unsigned value, int digits);

// Seconds since the epoch of a local date and time, with the daylight saving of now.
unsigned Time2StandardTime(unsigned year, unsigned month, unsigned day, unsigned hour, unsigned minute,
                           unsigned second);

// Replaces every occurrence, from left to right; what was put in isn't searched again.
std::wstring WstrReplace(std::wstring text, const std::wstring& search, const std::wstring& replacement);

// Sets the lines of a text with the server's tags, "<FONT color=#FF0000>", "</FONT>" and "<BR>", to lines
// with colour tags. Each begins in the usual colour, a tag such as "#D8CAB4".
void StrChangeToStr(std::string source, std::vector<std::string>& lines, const std::string& colour);
// The pieces between separators that aren't empty. Without a separator the text is one piece.
std::vector<std::string> split_only(const std::string& text, const std::string& separator);
