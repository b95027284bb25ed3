// What players ask of each other, and who their friends are.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

struct [[gnu::packed]] tagAddFriend : GameMsg<31> {
    char name[32];
    char text[32];
    uint32_t playerId;
    uint32_t occupation;
    uint32_t key;  // goes back with the answer
};
ON_WIRE(tagAddFriend, 93, AT(17, name), AT(49, text), AT(81, playerId), AT(85, occupation), AT(89, key));

struct [[gnu::packed]] tagDeleteFriend : GameMsg<33> {
    uint32_t unused;
    char name[32];
    uint32_t playerId;
    uint32_t length;  // of what follows
};
ON_WIRE(tagDeleteFriend, 61, AT(21, name), AT(53, playerId), AT(57, length));

// What was said to a request. It bears the name of who says it on its way back to who asked.
struct [[gnu::packed]] tagMsgRespondAddFriend : GameMsg<32> {
    enum : uint32_t { kAccepted, kRefused };

    char name[32];
    uint32_t inviterId;
    uint32_t key;
    uint32_t respond;
    uint32_t length;  // of what follows
};
ON_WIRE(tagMsgRespondAddFriend, 65, AT(17, name), AT(49, inviterId), AT(53, key), AT(57, respond),
        AT(61, length));

// A friend has come, gone, or changed.
struct [[gnu::packed]] tagUpdateFriend : GameMsg<34> {
    enum : uint32_t { kState = 1, kAdded, kRemoved };

    uint32_t playerId;
    uint32_t kind;
    uint32_t level;
    uint32_t occupation;
    uint32_t occLevel;
    uint32_t unused[2];
    uint8_t isOnline;
    uint32_t power;
    char name[32];
};
ON_WIRE(tagUpdateFriend, 82, AT(17, playerId), AT(21, kind), AT(25, level), AT(29, occupation),
        AT(33, occLevel), AT(45, isOnline), AT(46, power), AT(50, name));

// Where the friends are. Without any it asks for them.
struct [[gnu::packed]] tagFriendUpdateMsg : GameMsgEx<54> {
    struct [[gnu::packed]] Friend {
        uint32_t playerId;
        uint8_t isOnline;
        uint32_t sceneId;
        uint32_t level;
        uint32_t occLevel;
        uint32_t offlineTime;  // when he left, in Unix seconds; 0 when nobody knows
    };
    enum : uint32_t { kValid = 1 };

    uint32_t result;
    uint32_t count;
};
ON_WIRE(tagFriendUpdateMsg, 29, AT(21, result), AT(25, count));
ON_WIRE(tagFriendUpdateMsg::Friend, 21, AT(0, playerId), AT(4, isOnline), AT(5, sceneId), AT(9, level),
        AT(13, occLevel), AT(17, offlineTime));

// Who is near the player. Without any it asks for them.
struct [[gnu::packed]] tagQuestNearby : GameMsg<90> {
    struct [[gnu::packed]] Player {
        uint32_t id;
        uint32_t level;
        uint32_t occupation;
        char name[32];
    };

    uint32_t count;
};
ON_WIRE(tagQuestNearby, 21, AT(17, count));
ON_WIRE(tagQuestNearby::Player, 44, AT(0, id), AT(4, level), AT(8, occupation), AT(12, name));

// The inviter's name follows.
struct [[gnu::packed]] tagInviteJoinTeam : GameMsg<82> {
    uint32_t teamId;
    uint32_t sceneId;  // 0 for none
    uint32_t sceneLevel;
    uint32_t inviterId;
    uint32_t occupation;
};
ON_WIRE(tagInviteJoinTeam, 37, AT(17, teamId), AT(21, sceneId), AT(25, sceneLevel), AT(29, inviterId),
        AT(33, occupation));

// Somebody has beaten him on the ladder.
struct [[gnu::packed]] tagBeFightInLadder : GameMsgEx<298> {
    uint32_t unused[3];
    uint32_t rank;
};
ON_WIRE(tagBeFightInLadder, 37, AT(33, rank));

}  // namespace Cmd
