// The trial place: ten stages in a row on an easy or a hard track, and how far the main player has come
// today.
#pragma once

#include <optional>
#include <vector>

#include "Classes/world/rules/goods/goods_info.h"

class CPlayer;

struct TrialPlace {
    static constexpr int kStages = 10;

    bool isHard = false;
    int stage = 1;
    bool isEasyDone = false;
    bool isHardDone = false;
    bool isOldEnough = false;  // for the easy one
    bool isHardOpen = false;
    bool isOver = false;  // until tomorrow
    bool canStart = false;
    bool canReset = false;

    int name = 0;  // texts
    int description = 0;
    int power = 0;
    std::vector<Goods> rewards;
};

// On the track that he would like, if he may choose. Nothing without the table.
std::optional<TrialPlace> GetTrialPlace(const CPlayer& player, bool wantsHard);

// Of today's next run.
int GetTrialMoney(const CPlayer& player, const TrialPlace& place);
int GetTrialStamina(const CPlayer& player, const TrialPlace& place);
// In gold, for beginning anew; nothing when he can't any more today.
std::optional<int> GetTrialResetPrice(const CPlayer& player);
