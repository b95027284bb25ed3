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

// A script that waits calls a function of the server, which answers with the same record; the text follows,
// from the script ended by a zero.
struct [[gnu::packed]] tagRemoteCall : GameMsg<2> {
    char function[32];
    int32_t callId;
    int32_t length;
};
static_assert(sizeof(tagRemoteCall) == 57);

// Tells a function of the server something; the text follows, ended by a zero.
struct [[gnu::packed]] tagParamNotify : GameMsg<3> {
    uint32_t target;
    char function[128];
    int32_t length;
};
static_assert(sizeof(tagParamNotify) == 153);

// Calls a function of the server, whose answer calls one of the shared script, each with a text. It follows:
// the client's ended by a zero, the server's compressed.
struct [[gnu::packed]] tagRemoteCallNoBlock : GameMsg<251> {
    char function[32];
    char callback[32];
    int32_t length;
};
static_assert(sizeof(tagRemoteCallNoBlock) == 85);

// Calls a function of the main player's script; the argument follows, ended by a zero.
struct [[gnu::packed]] tagClientCall : GameMsg<4> {
    char function[40];
};
static_assert(sizeof(tagClientCall) == 57);

// Asks for a player by id or name. The answer repeats the purpose; his JSON follows.
struct [[gnu::packed]] tagSearchPlayer : GameMsg<101> {
    enum : int32_t { kShow, kTeam = 2, kRedPacket, kTopKiller };  // purposes
    enum : uint32_t { kFound = 1 };

    uint32_t result;  // of the answer: kFound, or the text that tells why not
    int32_t id;
    int32_t type;         // the purpose
    uint32_t fightPower;  // of the answer
    char name[32];
    int32_t length;
};
static_assert(sizeof(tagSearchPlayer) == 69);

// Has the server check a purchase; the receipt follows, ended by a zero.
struct [[gnu::packed]] tagCheckReceipt : GameMsg<243> {
    uint32_t buyerID;
    uint32_t buyerType;
    char productionIdentifier[64];
    int32_t length;
};
static_assert(sizeof(tagCheckReceipt) == 93);

// A script isn't as the file list says.
struct [[gnu::packed]] tagCheatReport : GameMsgEx<93> {
    int32_t verdict;  // answer: 1 demands an update
    uint32_t kind;    // 1: a script
};
static_assert(sizeof(tagCheatReport) == 29);

// Which device plays, told once.
struct [[gnu::packed]] tagClientId : GameMsg<180> {
    uint8_t deviceType;
    uint8_t result;
    char clientId[128];
};
static_assert(sizeof(tagClientId) == 147);

// The server hands the record that follows to everybody else in the scene.
struct [[gnu::packed]] tagRelay : GameMsg<35> {
    uint32_t length;
    uint32_t sceneid;
    uint32_t reserved;
};
static_assert(sizeof(tagRelay) == 29);

}  // namespace Cmd
