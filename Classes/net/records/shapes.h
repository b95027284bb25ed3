// Who stands in a scene that several players share.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// The body follows: a protomsg::Playerinfo for a player, JSON for a monster.
struct [[gnu::packed]] tagShapeAdd : GameMsg<21> {
    uint32_t sceneobjectid;
    uint32_t value;  // a monster's row of the table; whether a player is seen
    uint32_t type;
    uint32_t id;
    char name[32];
    float x;
    float y;
    char reserved[20];
    uint32_t bornEffect;
    uint32_t length;
};
ON_WIRE(tagShapeAdd, 101, AT(17, sceneobjectid), AT(21, value), AT(25, type), AT(29, id), AT(33, name),
        AT(65, x), AT(69, y), AT(93, bornEffect), AT(97, length));

// A player has left.
struct [[gnu::packed]] tagShapeDel : GameMsg<22> {
    uint32_t id;
};
ON_WIRE(tagShapeDel, 21, AT(17, id));

// Monsters of the server; so many entries follow.
struct [[gnu::packed]] tagSceneMonsterAdd : GameMsgEx<96> {
    struct [[gnu::packed]] Monster {
        uint32_t sceneobjectid;
        uint32_t row;
        uint32_t id;
        float x;
        float y;
        uint32_t hp;
        uint32_t maxHP;
        uint8_t hasHP;
    };
    uint32_t count;
};
ON_WIRE(tagSceneMonsterAdd, 25, AT(21, count));
ON_WIRE(tagSceneMonsterAdd::Monster, 29, AT(0, sceneobjectid), AT(4, row), AT(8, id), AT(12, x), AT(16, y),
        AT(20, hp), AT(24, maxHP), AT(28, hasHP));

// The players that the client may show; so many ids follow.
struct [[gnu::packed]] tagPlayerShowList : GameMsgEx<253> {
    int32_t count;
};
ON_WIRE(tagPlayerShowList, 25, AT(21, count));

// How many of them it wants.
struct [[gnu::packed]] tagShowPlayerNum : GameMsgEx<256> {
    uint32_t count;
};
ON_WIRE(tagShowPlayerNum, 25, AT(21, count));

// A buff of the sender, for a player who has just come.
struct [[gnu::packed]] tagSynSelfBuffer : GameMsg<126> {
    uint32_t destShapeType;
    uint32_t destShapeID;
    uint32_t srcShapeType;
    uint32_t srcShapeID;
    uint32_t bufferID;
    float fHurtScale;
    uint32_t bufferLastTime;
    uint32_t shiFangT;  // who gave it
    uint32_t shiFangID;
    uint32_t bufElapse;
    uint32_t fixNum;
};
ON_WIRE(tagSynSelfBuffer, 61, AT(17, destShapeType), AT(21, destShapeID), AT(25, srcShapeType),
        AT(29, srcShapeID), AT(33, bufferID), AT(37, fHurtScale), AT(41, bufferLastTime), AT(45, shiFangT),
        AT(49, shiFangID), AT(53, bufElapse), AT(57, fixNum));

// A hired mercenary follows as compressed JSON.
struct [[gnu::packed]] tagOffLinePlayerData : GameMsg<98> {
    uint8_t enters;  // 1: he comes into the scene now
    uint8_t isDead;
    uint8_t isTimeOut;
    uint32_t relivePrice;
    uint32_t rehirePrice;
    uint8_t isStarPlayer;
    uint8_t hitDownAll;
    uint32_t length;
};
ON_WIRE(tagOffLinePlayerData, 34, AT(17, enters), AT(18, isDead), AT(19, isTimeOut), AT(20, relivePrice),
        AT(24, rehirePrice), AT(28, isStarPlayer), AT(29, hitDownAll), AT(30, length));

// A player has changed his equipment; he follows as JSON.
struct [[gnu::packed]] tagUpdateEquipShow : GameMsgEx<258> {
    uint32_t playerId;
    int32_t length;
};
ON_WIRE(tagUpdateEquipShow, 29, AT(21, playerId), AT(25, length));

// --- What the server does to them

// Puts a shape into a new part of the scene.
struct [[gnu::packed]] tagShapePosSync : GameMsg<67> {
    uint32_t id;
    uint32_t type;
    float x;
    float y;
    uint32_t reserved;
    float minX;
    float maxX;
};
ON_WIRE(tagShapePosSync, 45, AT(17, id), AT(21, type), AT(25, x), AT(29, y), AT(37, minX), AT(41, maxX));

struct [[gnu::packed]] tagMoveToPos : GameMsgEx<34> {
    uint32_t type;
    uint32_t id;
    float x;
    float y;
};
ON_WIRE(tagMoveToPos, 37, AT(21, type), AT(25, id), AT(29, x), AT(33, y));

struct [[gnu::packed]] tagPlayAction : GameMsg<51> {
    uint32_t type;
    uint32_t id;
    char action[32];
    int32_t times;
    uint8_t atOnce;
};
ON_WIRE(tagPlayAction, 62, AT(17, type), AT(21, id), AT(25, action), AT(57, times), AT(61, atOnce));

struct [[gnu::packed]] tagAddEffectToShape : GameMsgEx<44> {
    uint32_t type;
    uint32_t id;
    uint32_t modelId;
    int32_t life;
    uint32_t attachPoint;
};
ON_WIRE(tagAddEffectToShape, 41, AT(21, type), AT(25, id), AT(29, modelId), AT(33, life),
        AT(37, attachPoint));

// What stands on a cell of a treasure hunt's board.
struct [[gnu::packed]] tagAddEffectModel : GameMsgEx<30> {
    int32_t cell;
    uint32_t mode;  // 1: with the second model and the number
    uint32_t reserved;
    uint32_t modelId;
    uint32_t secondModelId;
    int32_t secondGroup;
    int32_t number;
    float tilt;  // degrees, as the next
    float dir;
    float x;
    float y;
};
ON_WIRE(tagAddEffectModel, 65, AT(21, cell), AT(25, mode), AT(33, modelId), AT(37, secondModelId),
        AT(41, secondGroup), AT(45, number), AT(49, tilt), AT(53, dir), AT(57, x), AT(61, y));

struct [[gnu::packed]] tagDelEffectModel : GameMsgEx<29> {
    int32_t cell;
};
ON_WIRE(tagDelEffectModel, 25, AT(21, cell));

}  // namespace Cmd
