// What it costs to enhance equipment or to give it a star, and what that gains. The server decides how a try
// ends.
//
//     const EquipGrade grade(*weapon);
//     if (level < grade.GetCap())
//         show(GetUpgradeExpend(grade, level + 1).money);
#pragma once

#include <string>

class CGoods;

// What the prices of a piece depend on.
struct EquipGrade {
    EquipGrade(int quality, int levelLimit, int position)
        : quality(quality), levelLimit(levelLimit), position(position)
    {
    }
    explicit EquipGrade(const CGoods& goods);

    // Of its enhancement levels, and of its stars.
    int GetCap() const { return levelLimit > 20 ? levelLimit : 20; }

    int quality;
    int levelLimit;
    int position;
};

// What a level or a star adds to a property.
struct PropertyGain {
    float part = 0;  // of the property
    int base = 0;

    int Of(int value) const;
};

struct UpgradeCost {
    int money = 0;  // these two are -1 without the tables
    int gold = 0;
    int odds = 0;  // percent
    int failUpgrade = 0;
    std::string rune;  // its key
    int runeNameId = 0;
    int runeCount = 0;
    PropertyGain gain;
};

struct StarCost {
    std::string material;  // its key
    int materialCount = 0;
    int money = 0;
    int odds = 0;  // percent
    PropertyGain gain;
};

// To reach a level or a star. With the flag, the money includes the worth of the gold or the material.
UpgradeCost GetUpgradeExpend(const EquipGrade& grade, int level, bool goldToMoney = false);
StarCost CalCulateUpStarInfo(const EquipGrade& grade, int star, bool materialToMoney = false);
PropertyGain GetCurPinZhiLevelAdd(int level);
// Gem holes that a piece has got by being enhanced so far.
int CountHolesOpenedBy(int level);

// What a piece inherits of another's levels and stars: as many as what they have cost pays for.
struct CarryOver {
    int levels = 0;
    int stars = 0;
};
CarryOver CalculateLastUp(const CGoods& source, const CGoods& target);
CarryOver CalculateLastUp(const EquipGrade& source, const CarryOver& has, const EquipGrade& target);
