// Players at the mines of a scene. What a run has brought in the end is a tagMiningReward.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// Asks to begin; and the answer.
struct [[gnu::packed]] tagBeginMinedNow : GameMsg<127> {
    uint32_t mineId = 0;
    uint32_t secondsLeft = 0;
    uint32_t result = 0;  // 0: he mines
};
static_assert(sizeof(tagBeginMinedNow) == 29);

// Asks to stop; and the answer.
struct [[gnu::packed]] tagStopMining : GameMsg<132> {
    uint32_t mineId = 0;
    uint32_t result = 0;  // 0: he has stopped
};
static_assert(sizeof(tagStopMining) == 25);

// What the player has just found.
struct [[gnu::packed]] tagMineUserData : GameMsg<135> {
    enum Kind : uint32_t { kMishap, kExp, kMoney };  // or the "index" of goods

    uint32_t secondsLeft = 0;
    uint32_t kind = 0;
    int32_t amount = 0;
};
static_assert(sizeof(tagMineUserData) == 29);

// Somebody in the scene begins or stops.
struct [[gnu::packed]] tagMiningState : GameMsg<139> {
    uint32_t mineId = 0;
    uint32_t playerId = 0;
    int32_t mines = 0;
};
static_assert(sizeof(tagMiningState) == 29);

}  // namespace Cmd
