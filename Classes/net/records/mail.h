// The player's mail. His requests go through the server that keeps his role.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

inline constexpr int32_t kAllMails = -1;

struct [[gnu::packed]] tagTakeMailGoods : GameMsg<42> {
    int32_t unused = -1;
    int32_t mailId = 0;  // or kAllMails
    uint32_t unused2 = 0;
};
ON_WIRE(tagTakeMailGoods, 29, AT(21, mailId));

struct [[gnu::packed]] tagReadMail : GameMsg<43> {
    int32_t mailId;
    uint32_t length;  // of what follows
};
ON_WIRE(tagReadMail, 25, AT(17, mailId), AT(21, length));

// The answer repeats it, or says that all are gone.
struct [[gnu::packed]] tagDelMail : GameMsg<44> {
    int32_t mailId;
};
ON_WIRE(tagDelMail, 21, AT(17, mailId));

// The heads of mails follow; without them it asks for the list.
struct [[gnu::packed]] tagQuestMail : GameMsg<45> {
    uint32_t count;
};
ON_WIRE(tagQuestMail, 21, AT(17, count));

// What is in a mail. Its goods follow as JSON.
struct [[gnu::packed]] tagMailContent : GameMsg<47> {
    int32_t mailId;
    char unused[64];
    char text[288];
    uint8_t goodsState;
    uint8_t unused2;
    uint8_t readState;
    char unused3[17];
};
ON_WIRE(tagMailContent, 393, AT(17, mailId), AT(85, text), AT(373, goodsState), AT(375, readState));

}  // namespace Cmd
