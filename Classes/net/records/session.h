// The records that keep a session going: pings, the server's time, calls between scripts and servers, and the
// envelope in which players reach each other.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// The server sends it back.
struct [[gnu::packed]] tagPing : GameMsg<125> {
    uint32_t serverClock;  // milliseconds
};
ON_WIRE(tagPing, 21, AT(17, serverClock));

struct [[gnu::packed]] tagServerTime : GameMsg<117> {
    uint32_t seconds;  // answer: since 1970
};
ON_WIRE(tagServerTime, 21, AT(17, seconds));

// A script that waits calls a function of the server, which answers with the same record; the text follows,
// from the script ended by a zero.
struct [[gnu::packed]] tagRemoteCall : GameMsg<2> {
    char function[32];
    int32_t callId;
    int32_t length;
};
ON_WIRE(tagRemoteCall, 57, AT(17, function), AT(49, callId), AT(53, length));

// Tells a function of the server something; the text follows, ended by a zero.
struct [[gnu::packed]] tagParamNotify : GameMsg<3> {
    uint32_t target;
    char function[128];
    int32_t length;
};
ON_WIRE(tagParamNotify, 153, AT(17, target), AT(21, function), AT(149, length));

// Calls a function of the server, whose answer calls one of the shared script, each with a text. It follows:
// the client's ended by a zero, the server's compressed.
struct [[gnu::packed]] tagRemoteCallNoBlock : GameMsg<251> {
    char function[32];
    char callback[32];
    int32_t length;
};
ON_WIRE(tagRemoteCallNoBlock, 85, AT(17, function), AT(49, callback), AT(81, length));

// Calls a function of the main player's script; the argument follows, ended by a zero.
struct [[gnu::packed]] tagClientCall : GameMsg<4> {
    char function[40];
};
ON_WIRE(tagClientCall, 57, AT(17, function));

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
ON_WIRE(tagSearchPlayer, 69, AT(17, result), AT(21, id), AT(25, type), AT(29, fightPower), AT(33, name),
        AT(65, length));

// Has the server check a purchase; the receipt follows, ended by a zero.
struct [[gnu::packed]] tagCheckReceipt : GameMsg<243> {
    uint32_t buyerID;
    uint32_t buyerType;
    char productionIdentifier[64];
    int32_t length;
};
ON_WIRE(tagCheckReceipt, 93, AT(17, buyerID), AT(21, buyerType), AT(25, productionIdentifier),
        AT(89, length));

// A script isn't as the file list says.
struct [[gnu::packed]] tagCheatReport : GameMsgEx<93> {
    int32_t verdict;  // answer: 1 demands an update
    uint32_t kind;    // 1: a script
};
ON_WIRE(tagCheatReport, 29, AT(21, verdict), AT(25, kind));

// Which device plays, told once.
struct [[gnu::packed]] tagClientId : GameMsg<180> {
    uint8_t deviceType;
    uint8_t result;
    char clientId[128];
};
ON_WIRE(tagClientId, 147, AT(17, deviceType), AT(18, result), AT(19, clientId));

// The server hands the record that follows to everybody else in the scene.
struct [[gnu::packed]] tagRelay : GameMsg<35> {
    uint32_t length;
    uint32_t sceneid;
    uint32_t reserved;
};
ON_WIRE(tagRelay, 29, AT(17, length), AT(21, sceneid));

}  // namespace Cmd
