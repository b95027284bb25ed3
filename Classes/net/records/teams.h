// Teams: up to three players who go into a scene together. Invitations are in social.h.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// --- To the server that keeps the role, inside an envelope

// The answer has the scene and the result.
struct [[gnu::packed]] tagCreateTeam : GameMsg<80> {
    enum : int32_t { kCreated = 1, kFailed = -1, kRefused = -3 };

    uint32_t sceneId;
    uint32_t level;
    int32_t result;
    char name[32];
};
static_assert(sizeof(tagCreateTeam) == 61);

struct [[gnu::packed]] tagRemoveMember : GameMsg<84> {
    uint32_t playerId;
    char name[32];
};
static_assert(sizeof(tagRemoveMember) == 53);

// --- To and from the server

// Says a text of the language to the team. The answer names the speaker.
struct [[gnu::packed]] tagTeamChat : GameMsgEx<91> {
    uint32_t textId;
    uint32_t playerId;
};
static_assert(sizeof(tagTeamChat) == 29);

// The leader wants another scene; and the same as an answer, to all.
struct [[gnu::packed]] tagChangeTeamScene : GameMsgEx<420> {
    uint32_t sceneId;
    uint32_t level;
};
static_assert(sizeof(tagChangeTeamScene) == 29);

// --- From the server

// The members follow.
struct [[gnu::packed]] tagTeamMemberList : GameMsg<86> {
    struct [[gnu::packed]] Member {
        char name[32];
        uint32_t occupation;
        uint32_t unused[2];
        uint32_t id;
        uint32_t isLeader;
        uint32_t level;
        uint8_t unused2;
    };

    uint32_t teamId;
    uint32_t sceneId;
    uint32_t level;
    uint32_t count;
    char text[32];
};
static_assert(sizeof(tagTeamMemberList) == 65 && sizeof(tagTeamMemberList::Member) == 57);

// An entry of a tagVisibleTeamList.
struct [[gnu::packed]] tagVisibleTeam {
    enum : int32_t { kGathers, kFights };

    char captain[32];
    uint32_t sceneId;
    uint32_t level;
    uint32_t id;  // 0 for an empty one
    int32_t memberCount;
    uint32_t power;  // the captain's
    int32_t state;
};
static_assert(sizeof(tagVisibleTeam) == 56);

struct [[gnu::packed]] tagTeamLeaderFlag : GameMsg<96> {
    uint32_t playerId;
    uint32_t mark;  // his id while he leads, else 0
};
static_assert(sizeof(tagTeamLeaderFlag) == 25);

}  // namespace Cmd
