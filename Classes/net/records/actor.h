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
static_assert(sizeof(tagShapeMoveTo) == 45);

struct [[gnu::packed]] tagShapeUseSkill : GameMsgEx<38> {
    uint32_t type = 0;
    uint32_t id = 0;
    float x = 0;
    float y = 0;
    uint32_t skillId = 0;
    uint32_t level = 1;
    int32_t angle = 0;  // degrees
};
static_assert(sizeof(tagShapeUseSkill) == 49);

struct [[gnu::packed]] tagShapeSetPos : GameMsgEx<40> {
    uint32_t type = 0;
    uint32_t id = 0;
    float x = 0;
    float y = 0;
    int32_t direction = 0;
};
static_assert(sizeof(tagShapeSetPos) == 41);

struct [[gnu::packed]] tagShapeKilled : GameMsgEx<41> {
    uint32_t type = 0;
    uint32_t id = 0;
    uint32_t killerId = 0;
    uint32_t killerType = 0;
};
static_assert(sizeof(tagShapeKilled) == 37);

struct [[gnu::packed]] tagShapeStopMove : GameMsgEx<421> {
    uint32_t type = 0;
    uint32_t id = 0;
    float x = 0;
    float y = 0;
};
static_assert(sizeof(tagShapeStopMove) == 37);

// --- To the server

struct [[gnu::packed]] tagShapeLoseHP : GameMsg<122> {
    uint32_t type = 0;
    uint32_t id = 0;
    uint32_t lost = 0;
    uint32_t hp = 0;
    uint32_t mp = 0;
    float x = 0;
    float y = 0;
    uint32_t attackerType = 0;
    uint32_t attackerId = 0;
    uint8_t isFriend = 0;  // of the main player's camp
};
static_assert(sizeof(tagShapeLoseHP) == 54);

}  // namespace Cmd
