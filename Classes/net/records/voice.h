// Voice messages.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// The bytes of the voice file follow. The server hands it to the listeners with a uuid.
struct [[gnu::packed]] tagVChatMessageSegment : GameMsg<123> {
    static constexpr uint8_t kInFight = 6;

    int32_t occupation;
    int32_t vipLevel;
    uint8_t chatType;
    char sender[64];
    char receiver[64];  // of a private one
    char uuid[64];
    int32_t seconds;
    uint32_t length;
};
static_assert(sizeof(tagVChatMessageSegment) == 226);

}  // namespace Cmd
