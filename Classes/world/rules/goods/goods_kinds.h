// The types of goods, and the five qualities of equipment, other goods and sprites.
#pragma once

#include <cstdint>

// The column "goodstype" of the goods table.
enum GoodsType { kUsable = 1, kArmour = 2, kWeapon = 3, kCrystal = 13, kStarStone = 14 };

constexpr bool IsEquipment(int type)
{
    return type == kArmour || type == kWeapon;
}
// Also the crystals of weapons.
constexpr bool IsGem(int type)
{
    return (type >= 5 && type <= 7) || type == kCrystal;
}

inline constexpr int kQualities = 5;
constexpr bool IsQuality(int64_t number)
{
    return number >= 0 && number < kQualities;
}

// The column for a quality, and the end of a row's key; "" for a number that is none.
constexpr const char* QualityWord(int64_t quality)
{
    constexpr const char* kWords[kQualities] = {"white", "blue", "purple", "orange", "red"};
    return IsQuality(quality) ? kWords[quality] : "";
}
