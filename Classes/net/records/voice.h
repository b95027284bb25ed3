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
ON_WIRE(tagVChatMessageSegment, 226, AT(17, occupation), AT(21, vipLevel), AT(25, chatType), AT(26, sender),
        AT(90, receiver), AT(154, uuid), AT(218, seconds), AT(222, length));

}  // namespace Cmd
