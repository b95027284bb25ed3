// What the client tells of the scene that it plays.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

struct [[gnu::packed]] tagShapeEnterScene : GameMsg<29> {
    uint32_t sceneid;
    uint32_t id;
    char origname[32];
};
static_assert(sizeof(tagShapeEnterScene) == 57);

// Whom a monster goes for.
struct [[gnu::packed]] tagChangeFirstEnemy : GameMsg<89> {
    uint32_t shapeType;
    uint32_t shapeID;
    uint32_t enemyType;
    uint32_t enemyID;
};
static_assert(sizeof(tagChangeFirstEnemy) == 33);

// Where the main player stands as the scene starts.
struct [[gnu::packed]] tagShapeEnterSceneSynSelfPos : GameMsg<128> {
    uint32_t sceneid;
    uint32_t srcType;
    uint32_t srcId;
    float posx;
    float posy;
};
static_assert(sizeof(tagShapeEnterSceneSynSelfPos) == 37);

// Asks for a monster to be summoned.
struct [[gnu::packed]] tagCallMonster : GameMsgEx<99> {
    uint32_t monsterId;  // a row of the monster table
    uint32_t summonerId;
    float x;
    float y;
};
static_assert(sizeof(tagCallMonster) == 37);

}  // namespace Cmd
