// The modes of play that have levels: the spider caves, and the slaughter, in which as many monsters as
// possible are to be killed.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Classes/world/rules/goods/goods_info.h"

class CPlayer;

struct ModeLevel {
    int place = 0;  // they stand in this order
    int sceneId = 0;
    int name = 0;   // a text
    int grade = 0;  // in stars
    int openLevel = 0;
    int power = 0;  // that it asks for
    int stamina = 0;
    int gold = 0;  // by which its price grows
    std::string picture;
    std::vector<Goods> output;
};

std::vector<ModeLevel> ListSpiderCaves();
std::vector<ModeLevel> ListSlaughters();

// How often he can enter the caves today.
int GetFreeCaveEntries();
struct CaveEntries {
    int freeLeft = 0;
    int left = 0;              // with those that he has bought
    std::optional<int> price;  // in gold, while he can buy another one
};
CaveEntries GetCaveEntries(const CPlayer& player);

struct SlaughterRuns {
    int done = 0;  // today
    int aDay = 1;

    bool AreLeft() const { return done < aDay; }
    // Of the next one.
    int GetPrice(const ModeLevel& level) const;
};
SlaughterRuns GetSlaughterRuns(const CPlayer& player);
