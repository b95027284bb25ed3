// Records of codes, and of what mining and idle fighting bring.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// Answered by tagUseCodeResult.
struct [[gnu::packed]] tagUseCode : GameMsgEx<116> {
    char code[64];
};
ON_WIRE(tagUseCode, 85, AT(21, code));

struct [[gnu::packed]] tagUseCodeResult : GameMsgEx<117> {
    enum : uint32_t { kAccepted, kFailed, kUnknown, kUsed };
    uint32_t result;
};
ON_WIRE(tagUseCodeResult, 25, AT(21, result));

// So many rewards follow.
struct [[gnu::packed]] tagMiningReward : GameMsg<138> {
    struct [[gnu::packed]] Reward {
        uint32_t kind;  // 0 none; from 3 on the "index" of goods
        uint32_t amount;
    };
    uint32_t reserved;
    uint32_t gain;
    uint32_t seconds;
    uint32_t count;
};
ON_WIRE(tagMiningReward, 33, AT(21, gain), AT(25, seconds), AT(29, count));
ON_WIRE(tagMiningReward::Reward, 8, AT(0, kind), AT(4, amount));

// Idle fighting begins, ends or is refused. The names of the numbers are those of its end.
struct [[gnu::packed]] tagGuaJi : GameMsgEx<277> {
    enum : int32_t { kRefused = -2, kNoTimeLeft = -1, kBegins = 1, kEnds = 2 };

    int32_t kind;
    uint32_t seconds;
    uint32_t gain;
};
ON_WIRE(tagGuaJi, 33, AT(21, kind), AT(25, seconds), AT(29, gain));

}  // namespace Cmd
