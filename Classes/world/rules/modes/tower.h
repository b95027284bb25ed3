// What the floors of the endless tower bring.
#pragma once

#include <array>

#include "Classes/world/rules/goods/goods_info.h"

inline constexpr int kTowerTop = 60;
inline constexpr int kFloorsToReward = 3;  // from one floor with larger rewards to the next

// A floor's row of the table. Goods without a count or a key are left as they stand there.
struct TowerFloor {
    int floor = 0;
    int exp = 0;
    int money = 0;
    std::array<Goods, 4> goods = {};  // the second and the third are those of a reward floor
    bool hasFirstPrize = false;
    Goods firstPrize = {};  // for clearing it the first time
    int condition = 0;      // a text
    bool isSound = false;   // each of its two rewards has a key and a count, or neither
};

// An empty one for a floor without a row.
TowerFloor GetTowerFloor(int floor);
