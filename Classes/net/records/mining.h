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
ON_WIRE(tagBeginMinedNow, 29, AT(17, mineId), AT(21, secondsLeft), AT(25, result));

// Asks to stop; and the answer.
struct [[gnu::packed]] tagStopMining : GameMsg<132> {
    uint32_t mineId = 0;
    uint32_t result = 0;  // 0: he has stopped
};
ON_WIRE(tagStopMining, 25, AT(17, mineId), AT(21, result));

// What the player has just found.
struct [[gnu::packed]] tagMineUserData : GameMsg<135> {
    enum Kind : uint32_t { kMishap, kExp, kMoney };  // or the "index" of goods

    uint32_t secondsLeft = 0;
    uint32_t kind = 0;
    int32_t amount = 0;
};
ON_WIRE(tagMineUserData, 29, AT(17, secondsLeft), AT(21, kind), AT(25, amount));

// Somebody in the scene begins or stops.
struct [[gnu::packed]] tagMiningState : GameMsg<139> {
    uint32_t mineId = 0;
    uint32_t playerId = 0;
    int32_t mines = 0;
};
ON_WIRE(tagMiningState, 29, AT(17, mineId), AT(21, playerId), AT(25, mines));

}  // namespace Cmd
