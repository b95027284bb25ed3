// The stages of the main road, chapter by chapter, and what a stage may bring.
#pragma once

#include <string>
#include <vector>

#include "Classes/world/rules/goods/goods_info.h"

class CPlayer;

struct Stage {
    enum State {
        kLocked = -1,
        kOpen = 0,  // from 1 to the best score: won
        kBestScore = 3,
        kAwaitsAnother = 4,  // in sight, but another one must be won first
    };

    bool canBePlayed() const { return state >= kOpen && state <= kBestScore; }

    int sceneId = 0;
    int name = 0;  // a text
    int state = kLocked;
    unsigned imageSet = 0;
    bool isSpecial = false;
    std::string gate;  // the NPC that leads to it
};

struct Chapter {
    static constexpr int kDifficulties = 3;

    // Of each difficulty; what is left over is never shown.
    int size() const { return static_cast<int>(stages.size()) / kDifficulties; }
    // Null beyond the last one.
    const Stage* find(int difficulty, int place) const;

    int id = 0;
    int name = 0;               // a text
    std::vector<Stage> stages;  // one difficulty after the other
};

// With how far he has come.
std::vector<Chapter> BuildChapters(const CPlayer& player);

struct StageRewards {
    struct Range {
        int least = 0;
        int most = 0;
    };

    Range exp;
    Range money;
    // Those for the main player, the ones of a first win before the others.
    std::vector<Goods> goods;
};

// Elite stages have rows of their own for experience and money.
StageRewards GetStageRewards(int sceneId, bool isElite);
inline bool IsForFirstWin(const Goods& goods)
{
    return goods.flag == 1;
}

// What a sweep brings for sure, and what its option costs.
struct SweepTerms {
    enum class Currency { None, Money, Gold };

    Currency currency = Currency::None;
    int price = 0;
    int exp = 0;
    int money = 0;
    int critters = 0;
};
// Nothing for a difficulty other than 0 and 1, the elite's.
SweepTerms GetSweepTerms(int sceneId, int difficulty);
// What one may drop for the main player.
std::vector<Goods> GetSweepDrops(int sceneId);

// 2 on the days of the week on which a scene rewards twice, else 1.
int GetSceneRewardFactor(int sceneId);
