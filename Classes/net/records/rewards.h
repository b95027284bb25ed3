// Records of codes, and of what mining and idle fighting bring.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// Answered by tagUseCodeResult.
struct [[gnu::packed]] tagUseCode : GameMsgEx<116> {
    char code[64];
};
static_assert(sizeof(tagUseCode) == 85);

struct [[gnu::packed]] tagUseCodeResult : GameMsgEx<117> {
    enum : uint32_t { kAccepted, kFailed, kUnknown, kUsed };
    uint32_t result;
};
static_assert(sizeof(tagUseCodeResult) == 25);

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
static_assert(sizeof(tagMiningReward) == 33);

// Idle fighting begins, ends or is refused. The names of the numbers are those of its end.
struct [[gnu::packed]] tagGuaJi : GameMsgEx<277> {
    enum : int32_t { kRefused = -2, kNoTimeLeft = -1, kBegins = 1, kEnds = 2 };

    int32_t kind;
    uint32_t seconds;
    uint32_t gain;
};
static_assert(sizeof(tagGuaJi) == 33);

}  // namespace Cmd
