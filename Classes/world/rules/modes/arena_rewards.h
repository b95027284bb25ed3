// What the arena and the ladder pay, by rank and by grade, and how a fighter of the arena stands.
#pragma once

#include <string>
#include <vector>

#include "Classes/world/rules/goods/goods_info.h"

class CPlayer;

struct RewardGroup {
    int id = 0;
    int name = 0;  // a text
    std::vector<Goods> goods;
};

// The arena's seven tiers, every day.
std::vector<RewardGroup> GetRankTiers();
// What it pays once a week, and once for a grade.
enum class ArenaReward { Weekly, Grade };
std::vector<RewardGroup> GetArenaRewards(ArenaReward kind);

// The ladder's tiers, the best first; and the place in them, from 1 on, of a rank.
std::vector<RewardGroup> GetLadderTiers();
int GetLadderTier(int rank);

inline constexpr int kHighestGrade = 21;
int GetGrade(const CPlayer& player);

// How far he has to go after a win: to the next grade, into the list, or to its top.
std::string DescribeStanding(const CPlayer& player);
