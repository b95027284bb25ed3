// The activities that the server runs for a while.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// An acData follows, then the XML that defines it. Without them it is an announcement, and the client's
// request for them.
struct [[gnu::packed]] tagUpdateGameActivity : GameMsgEx<274> {
    struct [[gnu::packed]] acData {
        char shortText[64];
        char longText[256];
        uint8_t isEnabled;
        char startTime[64];
        char endTime[64];
        uint32_t first;
        uint32_t second;
        int32_t minLevel;
        uint32_t last;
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

}  // namespace Cmd
