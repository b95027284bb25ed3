// What the pages of wings have in common: what a wing gives, and the ways to what its next level takes.
#pragma once

#include <string>

#include "Classes/world/rules/role/wings.h"

class CPlayer;

// The row of the level that he has of a wing, or of one that he hasn't opened.
const tagWingLevelListNode& CurrentWingLevel(const CPlayer& player, int wing);

// Its name. What counts at the top level only has names of its own, and so has all of a wing that he hasn't
// opened.
int WingLabel(int attribute, bool isForTop, bool isOpened);

// Texts for a number and for a percentage.
struct WingFormat {
    int number;
    int rate;
};
std::string FormatWingValue(int attribute, int value, WingFormat format);

// Leads to where he gets what the next level takes; `isGuided` has guides show the way through the shops.
void SeekForWing(int wing, bool isGuided);
