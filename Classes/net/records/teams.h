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
ON_WIRE(tagCreateTeam, 61, AT(17, sceneId), AT(21, level), AT(25, result), AT(29, name));

struct [[gnu::packed]] tagRemoveMember : GameMsg<84> {
    uint32_t playerId;
    char name[32];
};
ON_WIRE(tagRemoveMember, 53, AT(17, playerId), AT(21, name));

// --- To and from the server

// Says a text of the language to the team. The answer names the speaker.
struct [[gnu::packed]] tagTeamChat : GameMsgEx<91> {
    uint32_t textId;
    uint32_t playerId;
};
ON_WIRE(tagTeamChat, 29, AT(21, textId), AT(25, playerId));

// The leader wants another scene; and the same as an answer, to all.
struct [[gnu::packed]] tagChangeTeamScene : GameMsgEx<420> {
    uint32_t sceneId;
    uint32_t level;
};
ON_WIRE(tagChangeTeamScene, 29, AT(21, sceneId), AT(25, level));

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
ON_WIRE(tagTeamMemberList, 65, AT(17, teamId), AT(21, sceneId), AT(25, level), AT(29, count), AT(33, text));
ON_WIRE(tagTeamMemberList::Member, 57, AT(0, name), AT(32, occupation), AT(44, id), AT(48, isLeader),
        AT(52, level));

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
ON_WIRE(tagVisibleTeam, 56, AT(0, captain), AT(32, sceneId), AT(36, level), AT(40, id), AT(44, memberCount),
        AT(48, power), AT(52, state));

struct [[gnu::packed]] tagTeamLeaderFlag : GameMsg<96> {
    uint32_t playerId;
    uint32_t mark;  // his id while he leads, else 0
};
ON_WIRE(tagTeamLeaderFlag, 25, AT(17, playerId), AT(21, mark));

}  // namespace Cmd
