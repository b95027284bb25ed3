// What a trial, or a fight like one, brings: given, and shown on the page that ends it.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "host/server/player.h"

namespace host {

struct TrialPrize {
    int text;
    int exp;
    int money;
    int secondsOfS = 0;  // 0 without grades
    int secondsOfA = 0;
    int seconds = 0;
    std::vector<std::pair<std::string, int>> goods = {};  // besides
};
void winTrial(Player& player, const TrialPrize& prize);
void loseTrial(Player& player);

}  // namespace host
