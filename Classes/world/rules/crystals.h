// Crystals: the gems that give a blow an element.
#pragma once

#include <array>

// What their names contain, by element.
inline constexpr std::array kCrystalNames = {"huoyanjingshi", "leitingjingshi", "bingshuangjingshi",
                                             "andujingshi"};

// Whether there is one in the main player's weapon, ring or necklace.
bool CheckHaveJiShi();
