// The activities that the server runs for a while.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// An acData follows, then the XML that defines it. Without them it is an announcement, and the client's
// request for them.
struct [[gnu::packed]] tagUpdateGameActivity : GameMsgEx<274> {
    struct [[gnu::packed]] acData {
        char lockVariable[64];
        char title[256];
        uint8_t isEnabled;
        char startTime[64];
        char endTime[64];
        uint32_t imageSet;
        uint32_t icon;
        int32_t minLevel;
        int32_t order;
    };
    uint32_t kind;
    int32_t id;
    uint32_t length;
};
ON_WIRE(tagUpdateGameActivity, 33, AT(21, kind), AT(25, id), AT(29, length));
ON_WIRE(tagUpdateGameActivity::acData, 465, AT(0, lockVariable), AT(64, title), AT(320, isEnabled),
        AT(321, startTime), AT(385, endTime), AT(449, imageSet), AT(453, icon), AT(457, minLevel),
        AT(461, order));

// Those that are switched on; so many ids follow.
struct [[gnu::packed]] tagGameActivitySign : GameMsgEx<283> {
    int32_t count;
};
ON_WIRE(tagGameActivitySign, 25, AT(21, count));

// The client opens the notice board; no values follow. The answer has the same number.
struct [[gnu::packed]] tagGameNotice : GameMsgEx<257> {
    uint32_t count;
};
ON_WIRE(tagGameNotice, 25, AT(21, count));

}  // namespace Cmd
