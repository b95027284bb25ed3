// The records that keep a session going: pings, the server's time, calls between scripts and servers, and the
// envelope in which players reach each other.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// The server sends it back.
struct [[gnu::packed]] tagPing : GameMsg<125> {
    uint32_t serverClock;  // milliseconds
};
static_assert(sizeof(tagPing) == 21);

struct [[gnu::packed]] tagServerTime : GameMsg<117> {
    uint32_t seconds;  // answer: since 1970
};
static_assert(sizeof(tagServerTime) == 21);

// What a script's call to the server gave; the text follows.
struct [[gnu::packed]] tagRemoteCallAnswer : GameMsg<2> {
    char reserved[32];
    int32_t callId;
    int32_t length;
};
static_assert(sizeof(tagRemoteCallAnswer) == 57);

// Calls a function of the shared script; the argument follows, compressed.
struct [[gnu::packed]] tagRemoteCall : GameMsg<251> {
    char reserved[32];
    char function[32];
    int32_t length;
};
static_assert(sizeof(tagRemoteCall) == 85);

// Calls a function of the main player's script; the argument follows, ended by a zero.
struct [[gnu::packed]] tagClientCall : GameMsg<4> {
    char function[40];
};
static_assert(sizeof(tagClientCall) == 57);

// The server hands the record that follows to everybody else in the scene.
struct [[gnu::packed]] tagRelay : GameMsg<35> {
    uint32_t length;
    uint32_t sceneid;
    uint32_t reserved;
};
static_assert(sizeof(tagRelay) == 29);

}  // namespace Cmd
