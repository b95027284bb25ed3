// Wings and the horcrux.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// An empty one asks for it.
struct [[gnu::packed]] tagHorcruxInfo : GameMsgEx<301> {
    uint32_t state[4];
    uint32_t count;  // of the entries that follow
};
static_assert(sizeof(tagHorcruxInfo) == 41);

}  // namespace Cmd
