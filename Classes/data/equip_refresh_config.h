// What it costs to wash the extra properties of a piece of equipment.
#pragma once

#include <array>
#include <map>
#include <string>

// The costs of one level of equipment.
struct SpendInfo {
    struct Cost {
        std::string replacegoods;  // origname of a material, "" for none
        int repalcenum = 0;        // how many of it
        int money = 0;
        int gold = 0;
        int fixgold = 0;
    };

    int lev = 0;
    std::array<Cost, 5> byColour;
};

class CEquipRefreshConfig {
public:
    struct RefreshContent {
        int ftype = 0;
        float costaddon = 0;  // factor of the price
        int white = 0;
        int blue = 0;
        int purple = 0;
        int orange = 0;
        int red = 0;
    };

    static CEquipRefreshConfig* GetInstance();

    // Adds to what it has, and replaces. False when the file can't be read.
    bool loadxml(const char* path);

    // Null unless the file has exactly that level and kind.
    const SpendInfo::Cost* GetSpend(int level, int colour, int washKind) const;
    const RefreshContent* GetRefreshContent(int ftype) const;
    // The factor of the price with so many properties locked.
    float GetLockAddon(int count) const;

    // The values that each colour has.
    int white_max = 0;
    int white_min = 0;
    int blue_max = 0;
    int blue_min = 0;
    int purple_max = 0;
    int purple_min = 0;
    int orange_max = 0;
    int orange_min = 0;
    int red_max = 0;
    int red_min = 0;

private:
    std::map<int, std::map<int, SpendInfo>> m_spends;  // by kind of wash, then level
    std::map<int, RefreshContent> m_refreshes;
    std::map<int, float> m_lockAddons;
};

bool ReadEquipRefreshConfig();
