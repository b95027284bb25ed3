// What a client tells about the actors that it moves, and about the health they lose.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// --- To the players around

struct [[gnu::packed]] tagShapeMoveTo : GameMsgEx<37> {
    uint32_t type = 0;
    uint32_t id = 0;
    float x = 0;
    float y = 0;
    float targetX = 0;
    float targetY = 0;
};
// The fields start at 21, behind the 17-byte header and the subCode; six of four bytes each end at
// 45. Moving or resizing one stops the build here.
ON_WIRE(tagShapeMoveTo, 45, AT(21, type), AT(25, id), AT(29, x), AT(33, y), AT(37, targetX), AT(41, targetY));

struct [[gnu::packed]] tagShapeUseSkill : GameMsgEx<38> {
    uint32_t type = 0;
    uint32_t id = 0;
    float x = 0;
    float y = 0;
    uint32_t skillId = 0;
    // Even a record made with {} says level 1 until this is set.
    uint32_t level = 1;
    int32_t angle = 0;  // degrees
};
ON_WIRE(tagShapeUseSkill, 49, AT(21, type), AT(25, id), AT(29, x), AT(33, y), AT(37, skillId), AT(41, level),
        AT(45, angle));

struct [[gnu::packed]] tagShapeSetPos : GameMsgEx<40> {
    uint32_t type = 0;
    uint32_t id = 0;
    float x = 0;
    float y = 0;
    int32_t direction = 0;
};
ON_WIRE(tagShapeSetPos, 41, AT(21, type), AT(25, id), AT(29, x), AT(33, y), AT(37, direction));

struct [[gnu::packed]] tagShapeKilled : GameMsgEx<41> {
    uint32_t type = 0;
    uint32_t id = 0;
    // The id comes before the type, unlike the attacker in tagShapeLoseHP. Both are uint32_t, so
    // swapped assignments would compile.
    uint32_t killerId = 0;
    uint32_t killerType = 0;
};
ON_WIRE(tagShapeKilled, 37, AT(21, type), AT(25, id), AT(29, killerId), AT(33, killerType));

// As long as tagShapeKilled, 37 bytes, so the length can't tell the two apart; subCode does.
struct [[gnu::packed]] tagShapeStopMove : GameMsgEx<421> {
    uint32_t type = 0;
    uint32_t id = 0;
    float x = 0;
    float y = 0;
};
ON_WIRE(tagShapeStopMove, 37, AT(21, type), AT(25, id), AT(29, x), AT(33, y));

// --- To the server

struct [[gnu::packed]] tagShapeLoseHP : GameMsg<122> {
    // This is a plain game message without a subCode, so the fields start at 17, not at 21.
    uint32_t type = 0;
    uint32_t id = 0;
    uint32_t lost = 0;
    uint32_t hp = 0;
    uint32_t mp = 0;
    float x = 0;
    float y = 0;
    uint32_t attackerType = 0;
    uint32_t attackerId = 0;
    // One byte at 53 ends the record at 54; packing keeps padding from being added behind it.
    uint8_t isFriend = 0;  // of the main player's camp
};
ON_WIRE(tagShapeLoseHP, 54, AT(17, type), AT(21, id), AT(25, lost), AT(29, hp), AT(33, mp), AT(37, x),
        AT(41, y), AT(45, attackerType), AT(49, attackerId), AT(53, isFriend));

}  // namespace Cmd
