// The ladder: how often a player may fight on it today, what his rank brings, and what its news say.
#pragma once

#include <string>
#include <vector>

#include "Classes/world/rules/goods/goods_info.h"

class CPlayer;

struct LadderFights {
    int left = 0;
    bool isAnyFree = false;  // of those that cost nothing
    int purchasesLeft = 0;   // of further ones, today
    int64_t price = 0;       // of the next one, in gold
};
LadderFights CountLadderFights(const CPlayer& player);
// As what invites him to the ladder counts: a fight for each purchase.
int GetCurHaveFightTime(const CPlayer& player);

// What a rank brings every day. Nothing for 0.
std::vector<Goods> GetLadderReward(int rank);
// Until the next one is due.
int SecondsToLadderReward();

// A fight that the player took part in.
struct LadderNews {
    bool isChallenger = false;
    bool hasChallengerWon = false;
    int rankBefore = 0;
    int rank = 0;
    std::string other;
    unsigned time = 0;  // by the calendar
};
// "" for one that is no news.
std::string DescribeLadderNews(const LadderNews& news, const CPlayer& player);

// What stands for a rank on the ladder before the player has won there.
inline constexpr int kNoLadderRank = 31320;
