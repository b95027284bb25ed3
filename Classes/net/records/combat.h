// What a client tells about the hits, stuns and buffs that it has worked out. Shapes are named by type and
// id.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// --- To the players around

struct [[gnu::packed]] tagMonsterLostHP : GameMsg<53> {
    uint32_t type = 0;  // whose HP change, or who shows the number
    uint32_t id = 0;
    uint32_t sourceType = 0;
    uint32_t sourceId = 0;
    uint32_t bloodType = 0;  // E_BLOOD_TYPE
    uint32_t amount = 0;
    uint8_t isMiss = 0;
    uint8_t isCritical = 0;
};
static_assert(sizeof(tagMonsterLostHP) == 43);

// A buff as its table row has it.
struct [[gnu::packed]] tagAddBuffer : GameMsg<54> {
    uint32_t type = 0;
    uint32_t id = 0;
    uint32_t giverType = 0;
    uint32_t giverId = 0;
    uint32_t bufferId = 0;
    uint32_t unused = 0;
};
static_assert(sizeof(tagAddBuffer) == 41);

// The user of a charge skill lets go.
struct [[gnu::packed]] tagSynXuLiEnd : GameMsg<222> {
    uint32_t type = 0;
    uint32_t id = 0;
    uint32_t skillId = 0;
};
static_assert(sizeof(tagSynXuLiEnd) == 29);

struct [[gnu::packed]] tagBeginHardStraight : GameMsg<224> {
    uint32_t type = 0;
    uint32_t id = 0;
    int32_t ms = 0;
    float x = 0;
    float y = 0;
};
static_assert(sizeof(tagBeginHardStraight) == 37);

// A knock-back.
struct [[gnu::packed]] tagSynMoveOffset : GameMsg<225> {
    uint32_t type = 0;
    uint32_t id = 0;
    float velX = 0;
    float accX = 0;
    float velY = 0;
    float accY = 0;
    float limit = 0;  // none up to 0.01
    float x = 0;
    float y = 0;
};
static_assert(sizeof(tagSynMoveOffset) == 53);

struct [[gnu::packed]] tagSynAddBuffer : GameMsg<226> {
    uint32_t type = 0;
    uint32_t id = 0;
    uint8_t hasDetails = 0;  // else only the buff's id counts
    uint32_t bufferId = 0;
    float hurtScale = 0;
    uint32_t lastTime = 0;
    uint32_t giverType = 0;
    uint32_t giverId = 0;
    uint32_t elapse = 0;
    uint32_t hurtOneTime = 0;
};
static_assert(sizeof(tagSynAddBuffer) == 54);

// --- To the server

// The main player's HP and MP have changed by other means than a hit.
struct [[gnu::packed]] tagPlayerStateReport : GameMsgEx<95> {
    enum : uint32_t { kReset = 0, kHealed = 1, kMaximumChanged = 2 };

    uint32_t kind = 0;
    uint32_t maxHP = 0;
    uint32_t maxMP = 0;
    uint32_t hp = 0;
    uint32_t mp = 0;
    uint32_t hpRecover = 0;
    uint32_t mpRecover = 0;
    int32_t hpLost = 0;  // a gain is negative
    int32_t mpLost = 0;
};
static_assert(sizeof(tagPlayerStateReport) == 57);

}  // namespace Cmd
