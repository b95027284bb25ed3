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
static_assert(sizeof(tagAddFriend) == 93);

struct [[gnu::packed]] tagDeleteFriend : GameMsg<33> {
    uint32_t length;  // of what follows
    char name[32];
    uint32_t playerId;
    uint32_t unused;
};
static_assert(sizeof(tagDeleteFriend) == 61);

// What was said to a request. It bears the name of who says it on its way back to who asked.
struct [[gnu::packed]] tagMsgRespondAddFriend : GameMsg<32> {
    enum : uint32_t { kAccepted, kRefused };

    char name[32];
    uint32_t inviterId;
    uint32_t key;
    uint32_t respond;
    uint32_t length;  // of what follows
};
static_assert(sizeof(tagMsgRespondAddFriend) == 65);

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
static_assert(sizeof(tagUpdateFriend) == 82);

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
    static_assert(sizeof(Friend) == 21);
    enum : uint32_t { kValid = 1 };

    uint32_t result;
    uint32_t count;
};
static_assert(sizeof(tagFriendUpdateMsg) == 29);

// Who is near the player. Without any it asks for them.
struct [[gnu::packed]] tagQuestNearby : GameMsg<90> {
    struct [[gnu::packed]] Player {
        uint32_t id;
        uint32_t level;
        uint32_t occupation;
        char name[32];
    };
    static_assert(sizeof(Player) == 44);

    uint32_t count;
};
static_assert(sizeof(tagQuestNearby) == 21);

// The inviter's name follows.
struct [[gnu::packed]] tagInviteJoinTeam : GameMsg<82> {
    uint32_t teamId;
    uint32_t sceneId;  // 0 for none
    uint32_t sceneLevel;
    uint32_t inviterId;
    uint32_t occupation;
};
static_assert(sizeof(tagInviteJoinTeam) == 37);

// Somebody has beaten him on the ladder.
struct [[gnu::packed]] tagBeFightInLadder : GameMsgEx<298> {
    uint32_t unused[3];
    uint32_t rank;
};
static_assert(sizeof(tagBeFightInLadder) == 37);

}  // namespace Cmd
