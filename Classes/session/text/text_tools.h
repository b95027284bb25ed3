// Numbers, times and amounts as texts and as digit icons.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "ga/types.h"

// Appends "01:02:05"; hours may have more digits. Below 1 second the text becomes "00:00:00".
void ChangeUint2TimeStr(int seconds, std::string& out);
// Appends the minutes and seconds within the hour: "02:05". Below 1 second the text becomes "00:00" in mode
// 0, a word of the current language in mode 1, and stays in others.
void ChangeUint2TimeStrNoHour(int seconds, std::string& out, int mode = 0);
// Sets an amount: "1,234,567" with commas, else in ten thousands and hundred millions from 10000 on.
void ChangeNum2Simple(int64_t amount, std::string& out, bool withCommas = false);

// Icons of a time in an image set that has a digit d as icon 50 + d and ":" as 49.
// Minutes within the hour, seconds and hundredths.
void TurnTimeToTimeIcon(int milliseconds, std::vector<int>& icons);
// Hours, minutes and seconds; minutes and seconds; or seconds alone.
void TurnSecondToTimeIcon(int seconds, std::vector<int>& icons, bool withHours = true,
                          bool withMinutes = true);
// Draws the digits and "-" of a text, the first in the rectangle and each other 0.6 of its width further
// right. Other characters leave their place empty.
void RenderCharToPicNum(const std::string& text, const RECTF& rect);
// The scaled size of an icon. 0, with no size, when the image set isn't loaded.
int GetIconSize(float& width, float& height, int imageSet, int icon, float scale = 1);
// Of a number whose digits are each as wide as this icon; 0 for a negative one.
float GetImageIconWidth(int number, int imageSet, int icon);

// 0xAARRGGBB of an item's name by the item's quality.
unsigned GetGoodNameColorByPinzhi(int quality);
// The tag, such as "#038CF2", that colours it in notices.
const char* GetGoodsPinZhiColorString(int quality);

// Seconds since the epoch of a local date and time, with the daylight saving of now.
unsigned Time2StandardTime(unsigned year, unsigned month, unsigned day, unsigned hour, unsigned minute,
                           unsigned second);

// Replaces every occurrence, from left to right; what was put in isn't searched again.
std::wstring WstrReplace(std::wstring text, const std::wstring& search, const std::wstring& replacement);
