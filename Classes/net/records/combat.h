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
ON_WIRE(tagMonsterLostHP, 43, AT(17, type), AT(21, id), AT(25, sourceType), AT(29, sourceId),
        AT(33, bloodType), AT(37, amount), AT(41, isMiss), AT(42, isCritical));

// A buff as its table row has it.
struct [[gnu::packed]] tagAddBuffer : GameMsg<54> {
    uint32_t type = 0;
    uint32_t id = 0;
    uint32_t giverType = 0;
    uint32_t giverId = 0;
    uint32_t bufferId = 0;
    uint32_t unused = 0;
};
ON_WIRE(tagAddBuffer, 41, AT(17, type), AT(21, id), AT(25, giverType), AT(29, giverId), AT(33, bufferId));

// The user of a charge skill lets go.
struct [[gnu::packed]] tagSynXuLiEnd : GameMsg<222> {
    uint32_t type = 0;
    uint32_t id = 0;
    uint32_t skillId = 0;
};
ON_WIRE(tagSynXuLiEnd, 29, AT(17, type), AT(21, id), AT(25, skillId));

struct [[gnu::packed]] tagBeginHardStraight : GameMsg<224> {
    uint32_t type = 0;
    uint32_t id = 0;
    int32_t ms = 0;
    float x = 0;
    float y = 0;
};
ON_WIRE(tagBeginHardStraight, 37, AT(17, type), AT(21, id), AT(25, ms), AT(29, x), AT(33, y));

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
ON_WIRE(tagSynMoveOffset, 53, AT(17, type), AT(21, id), AT(25, velX), AT(29, accX), AT(33, velY),
        AT(37, accY), AT(41, limit), AT(45, x), AT(49, y));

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
ON_WIRE(tagSynAddBuffer, 54, AT(17, type), AT(21, id), AT(25, hasDetails), AT(26, bufferId),
        AT(30, hurtScale), AT(34, lastTime), AT(38, giverType), AT(42, giverId), AT(46, elapse),
        AT(50, hurtOneTime));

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
ON_WIRE(tagPlayerStateReport, 57, AT(21, kind), AT(25, maxHP), AT(29, maxMP), AT(33, hp), AT(37, mp),
        AT(41, hpRecover), AT(45, mpRecover), AT(49, hpLost), AT(53, mpLost));

}  // namespace Cmd
