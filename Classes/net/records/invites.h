// Codes by which players bring their friends into the game, and what that brings them.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// How far the player has come; the numbers of the rewards that he has taken follow. Empty it asks for that.
struct [[gnu::packed]] tagInviteCode : GameMsgEx<432> {
    uint32_t unused;
    uint32_t invited;
    uint32_t count;  // of the rewards taken
    uint32_t state;  // of the reward for having used somebody's code
    char code[8];    // his own
    char unused2[8];
};
ON_WIRE(tagInviteCode, 53, AT(25, invited), AT(29, count), AT(33, state), AT(37, code));

struct [[gnu::packed]] tagInviteCodeUse : GameMsgEx<433> {
    enum : uint32_t { kAccepted = 1 };

    char code[8];
    uint32_t result;  // of the answer: kAccepted, or the text that tells why not
};
ON_WIRE(tagInviteCodeUse, 33, AT(21, code), AT(29, result));

struct [[gnu::packed]] tagInviteReward : GameMsgEx<434> {
    enum : uint32_t { kForInvited = 1, kForCode };

    uint32_t kind;
    uint32_t index;  // among those for invited friends, from 1
    uint32_t unused;
};
ON_WIRE(tagInviteReward, 33, AT(21, kind), AT(25, index));

// What the player can tell the world. Empty it asks for that.
struct [[gnu::packed]] tagMsgQueryShareInfo : GameMsgEx<440> {
    char caption[512];
    char description[2046];
    char link[512];
    char picture[512];
};
ON_WIRE(tagMsgQueryShareInfo, 3603, AT(21, caption), AT(533, description), AT(2579, link), AT(3091, picture));

}  // namespace Cmd
