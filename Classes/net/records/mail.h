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
static_assert(sizeof(tagTakeMailGoods) == 29);

struct [[gnu::packed]] tagReadMail : GameMsg<43> {
    int32_t mailId;
    uint32_t length;  // of what follows
};
static_assert(sizeof(tagReadMail) == 25);

// The answer repeats it, or says that all are gone.
struct [[gnu::packed]] tagDelMail : GameMsg<44> {
    int32_t mailId;
};
static_assert(sizeof(tagDelMail) == 21);

// The heads of mails follow; without them it asks for the list.
struct [[gnu::packed]] tagQuestMail : GameMsg<45> {
    uint32_t count;
};
static_assert(sizeof(tagQuestMail) == 21);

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
static_assert(sizeof(tagMailContent) == 393);

}  // namespace Cmd
