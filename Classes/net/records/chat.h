// Chat: lines, voices, and what is offered in it: teams, overlords' fights and red packets.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// Where a line was said. In the client's lists a system line that calls to an activity is a shout.
enum ChatType : uint32_t {
    kChatAll = 0,
    kChatWorld = 1,
    kChatPrivate = 2,
    kChatSystem = 3,
    kChatUnion = 4,
    kChatNotice = 5,  // from the server
    kChatTeam = 7,
    kChatShout = 8,
    kChatRedPacket = 9,  // in the client's lists only
};

// The text follows, ended by a zero; a shout has none.
struct [[gnu::packed]] tagMsgChat : GameMsg<30> {
    enum : int32_t { kTooSoon = -1 };

    uint32_t chattype;
    char receiver[32];  // of a private one
    char sender[32];
    uint32_t vipLevel;  // the server fills it
    int32_t result;     // less than 0 when it was refused; in a shout the activity's "ID"
    uint32_t num;       // bytes of the text with its zero
};
ON_WIRE(tagMsgChat, 97, AT(17, chattype), AT(21, receiver), AT(53, sender), AT(85, vipLevel), AT(89, result),
        AT(93, num));

// Asks for a voice by its uuid. The answer repeats it; the voice file follows.
struct [[gnu::packed]] tagGetVoice : GameMsg<124> {
    char uuid[64];
    uint32_t length;
};
ON_WIRE(tagGetVoice, 85, AT(17, uuid), AT(81, length));

// Somebody looks for others to go to a scene with.
struct [[gnu::packed]] tagTeamNew : GameMsg<137> {
    uint32_t teamId;
    uint32_t sceneId;
    uint32_t unused;
    char leader[32];
};
ON_WIRE(tagTeamNew, 61, AT(17, teamId), AT(21, sceneId), AT(29, leader));

// To the server that keeps the role, inside an envelope.
struct [[gnu::packed]] tagQuickInTeam : GameMsg<81> {
    uint32_t teamId;
    uint32_t unused[2];
};
ON_WIRE(tagQuickInTeam, 29, AT(17, teamId));

// An invitation to an overlord's fight, which is accepted with its own two values, and how that went.
struct [[gnu::packed]] tagBaWangInvitation : GameMsgEx<281> {
    enum : uint32_t { kInvitation, kAnswer };

    char inviter[32];
    uint32_t kind;
    uint32_t first;
    uint32_t second;
    int32_t result;
};
ON_WIRE(tagBaWangInvitation, 69, AT(21, inviter), AT(53, kind), AT(57, first), AT(61, second),
        AT(65, result));

struct [[gnu::packed]] tagGrabRedPacket : GameMsgEx<427> {
    int32_t id;
};
ON_WIRE(tagGrabRedPacket, 25, AT(21, id));

struct [[gnu::packed]] tagRedPacketGrabbed : GameMsgEx<428> {
    enum : int32_t { kGrabbed = 0, kEmpty = -1, kRefused = -2 };

    int32_t id;
    int32_t result;
    uint32_t amount;
    uint8_t isOther;  // another kind of money
};
ON_WIRE(tagRedPacketGrabbed, 34, AT(21, id), AT(25, result), AT(29, amount), AT(33, isOther));

// Asks who has got how much of it.
struct [[gnu::packed]] tagRedPacketReceivers : GameMsgEx<429> {
    int32_t id;
};
ON_WIRE(tagRedPacketReceivers, 25, AT(21, id));

// Who has got how much of a red packet. The receivers follow.
struct [[gnu::packed]] tagHongBaoList : GameMsgEx<430> {
    struct [[gnu::packed]] Receiver {
        char name[32];
        uint32_t amount;
    };

    uint32_t ownerId;
    uint32_t infoValue;
    char ownerName[32];
    uint8_t unused;
    uint32_t headlineValue;
    uint32_t receiverCount;
    uint8_t kind;  // another kind of money
};
ON_WIRE(tagHongBaoList, 71, AT(21, ownerId), AT(25, infoValue), AT(29, ownerName), AT(62, headlineValue),
        AT(66, receiverCount), AT(70, kind));
ON_WIRE(tagHongBaoList::Receiver, 36, AT(0, name), AT(32, amount));

}  // namespace Cmd
