// Winning a stage again without fighting in it.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

struct [[gnu::packed]] tagMsgMopUpReq : GameMsgEx<310> {
    uint32_t sweeps = 0;
    uint32_t sceneId = 0;
    uint32_t difficulty = 0;
    uint32_t withOption = 0;  // for which he pays each time
};
ON_WIRE(tagMsgMopUpReq, 37, AT(21, sweeps), AT(25, sceneId), AT(29, difficulty), AT(33, withOption));

// What each sweep has brought: so many entries follow.
struct [[gnu::packed]] tagMsgMopUpRes : GameMsgEx<311> {
    struct [[gnu::packed]] Entry {
        char name[64];  // of goods, "money" or "exp"
        uint32_t amount;
        uint32_t sweep;  // from 1 on
        int32_t isFromOption;
        int32_t isExtra;
        int32_t isGain;  // money or experience that the sweep has earned
    };
    uint32_t reserved[2]{};
    uint32_t count = 0;
    uint32_t sweeps = 0;
    uint32_t sceneId = 0;
    uint32_t difficulty = 0;
};
ON_WIRE(tagMsgMopUpRes, 45, AT(29, count), AT(33, sweeps), AT(37, sceneId), AT(41, difficulty));
ON_WIRE(tagMsgMopUpRes::Entry, 84, AT(0, name), AT(64, amount), AT(68, sweep), AT(72, isFromOption),
        AT(76, isExtra), AT(80, isGain));

}  // namespace Cmd
