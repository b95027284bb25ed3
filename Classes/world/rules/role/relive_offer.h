// What it takes to come back to life in a scene: "data/relivecost.csv" and how often the player has done so.
#pragma once

#include <optional>

class CPlayer;

struct ReliveOffer {
    // The server knows the numbers.
    enum Kind : int {
        kFree = 1,
        kForMoney = 2,
        kForGold = 3,
        kGoldForMoney = 4,  // of which he has too little
        kForItems = 5,      // in place of money or gold
        kTimed = 6,         // once he has waited
    };

    bool isAllowed = false;
    Kind kind = kFree;
    int cost = 0;
    int replaced = 0;         // what the items stand for: kForMoney or kForGold
    int items = 0;            // that he has
    std::optional<int> wait;  // seconds, where he comes back by himself
};

// What a scene without a row offers is nothing.
ReliveOffer GetReliveOffer(const CPlayer& player, int sceneId);
