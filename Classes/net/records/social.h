// What other players ask of the main player, and his mail.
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

// Without mails behind it, it asks for the list.
struct [[gnu::packed]] tagQuestMail : GameMsg<45> {
    uint32_t count;
};
static_assert(sizeof(tagQuestMail) == 21);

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
