// The titles that a player can earn: how they look and what they add while he wears them.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/data/good_property.h"

struct tagTitleAddPro {
    std::string name;
    int value = 0;  // rates are in hundredths of a percent
    std::string valueText;
};

struct tagTitleInfo {
    std::string showName;
    std::string origName;
    int imageSet = 0;
    int icon = 0;
    std::string description;
    int position = 0;       // among those of its type
    int type = 0;           // 1 to 3
    unsigned duration = 0;  // seconds; 0: for ever
    std::map<EGoodProperty, tagTitleAddPro> bonuses;
    // "name+value", in the table's order; a bonus with further fields counts, but isn't listed.
    std::vector<std::string> bonusLines;
};

using TitleTable = std::map<std::string, tagTitleInfo, std::less<>>;  // by origName

void ReadTitleCsvData();
const TitleTable& GetTitleInfos();
// Null when there is none.
const tagTitleInfo* GetTitleInfoByTitleOriname(std::string_view name);
