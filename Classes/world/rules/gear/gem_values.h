// What gems add to the item that they are inlaid in, as screens show it.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Classes/data/good_property.h"

class CGoods;

// The last one takes a crystal, the special gem.
inline constexpr EGoodProperty kGemHoles[] = {EGP_HOLE_GEM_1, EGP_HOLE_GEM_2, EGP_HOLE_GEM_3,
                                              EGP_HOLE_GEM_4, EGP_HOLE_GEM_5, EGP_HOLE_GEM_6,
                                              EGP_HOLE_GEM_7, EGP_HOLE_GEM_8, EGP_HOLE_WEAPEAN};

// The key of the gem in the goods and inlay tables; "" for an empty hole.
const char* GemInHole(const CGoods& item, EGoodProperty hole);

// Sums over some gems.
struct GemValues {
    int attack = 0;
    int mpRecover = 0;
    int defense = 0;
    int dodge = 0;
    int hpRecover = 0;
    int hp = 0;
    int mp = 0;
    int critical = 0;
    int thunder = 0;
    int fire = 0;
    int ice = 0;
    int poison = 0;
    // A gem's chance and duration count for every element, whichever it carries.
    int chance = 0;   // percent
    int seconds = 0;  // fire shows the next one instead
    int heartValue = 0;
    int piercing = 0;  // tenths of a percent

    // Adds one gem, by its key.
    void CalculateStoneAddValueInfo(std::string_view gem);
};

// Of all its holes.
GemValues GemValuesOf(const CGoods& item);

// One gain as screens write it. That of an element has no name: its text says it all.
struct GemLine {
    std::string name;
    std::string gain;
};
// Of each value that isn't 0.
std::vector<GemLine> NamedGemLines(const GemValues& values);

// The text above the lines.
inline constexpr int kGemHeadingText = 30215;
// The same in one text a line; `elementEnd` follows those of the elements.
std::vector<std::string> GemLines(const GemValues& values, std::string_view elementEnd = {});
// The same in the texts that show what combining gives, which hold their numbers.
std::vector<std::string> GemGains(const GemValues& values);
// The line of a gem's element, such as "EGP_GEM_ICE"; "" for a property that is none.
std::string ElementLine(std::string_view gem, std::string_view property);
// The lines of one gem, and its power when it is an item rather than inlaid.
std::vector<std::string> CalculateStoneDetailInfo(std::string_view gem, const CGoods* item);
