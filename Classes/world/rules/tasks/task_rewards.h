// What tasks bring, for every list that shows it.
#pragma once

#include <string_view>
#include <vector>

#include "Classes/world/rules/goods/goods_info.h"

// Whoever has a lower one is paid as if he had this.
inline constexpr int kLowestBountyLevel = 17;

struct TaskRewards {
    int money = 0;
    int gold = 0;
    int exp = 0;
    int essence = 0;
    int honour = 0;
    int stamina = 0;
    Goods food;  // for spirits, of a bounty
    std::vector<Goods> goods;
};

// By the task table, with those for the main player's occupation.
TaskRewards GetTaskRewards(int task);
// Of a bounty with so many stars; scripts reckon most of it by the main player's level.
TaskRewards GetBountyRewards(int task, int stars);
// The same as goods, for a row of cells.
std::vector<Goods> ListBountyGoods(int task, int stars);

// The goods of a cell "money:100:1:60:48@...". They can hold more money the higher the main player's level
// is.
std::vector<Goods> ParseRewards(std::string_view cell, bool growsMoney = false);
