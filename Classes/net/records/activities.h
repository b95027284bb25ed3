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
static_assert(sizeof(tagUpdateGameActivity) == 33 && sizeof(tagUpdateGameActivity::acData) == 465);

// Those that are switched on; so many ids follow.
struct [[gnu::packed]] tagGameActivitySign : GameMsgEx<283> {
    int32_t count;
};
static_assert(sizeof(tagGameActivitySign) == 25);

// The client opens the notice board; no values follow. The answer has the same number.
struct [[gnu::packed]] tagGameNotice : GameMsgEx<257> {
    uint32_t count;
};
static_assert(sizeof(tagGameNotice) == 25);

}  // namespace Cmd
