// The stages of the main road: how far the player has come on it, and what a win brings.
#pragma once

#include <string>
#include <vector>

#include "host/server/player.h"

namespace host {

// What a win brings in the stage where the player is, by the tables that also tell him before.
struct StagePrize {
    int exp = 0;
    int money = 0;
    int critters = 0;
    std::vector<std::string> firstWin;
};
StagePrize prizeFor(const Player& player, int score);
// He has won it: it keeps his best score, opens those after it and has cost him stamina.
void noteWin(Player& player, int score);
// Counts that, or a sweep, for the tasks, achievements and activities that ask for it.
void countStage(Player& player, int stage);

}  // namespace host
