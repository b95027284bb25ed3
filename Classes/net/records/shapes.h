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
static_assert(sizeof(tagShapeAdd) == 101);

// A player has left.
struct [[gnu::packed]] tagShapeDel : GameMsg<22> {
    uint32_t id;
};
static_assert(sizeof(tagShapeDel) == 21);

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
static_assert(sizeof(tagSceneMonsterAdd) == 25 && sizeof(tagSceneMonsterAdd::Monster) == 29);

// The players that the client may show; so many ids follow.
struct [[gnu::packed]] tagPlayerShowList : GameMsgEx<253> {
    int32_t count;
};
static_assert(sizeof(tagPlayerShowList) == 25);

// How many of them it wants.
struct [[gnu::packed]] tagShowPlayerNum : GameMsgEx<256> {
    uint32_t count;
};
static_assert(sizeof(tagShowPlayerNum) == 25);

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
static_assert(sizeof(tagSynSelfBuffer) == 61);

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
static_assert(sizeof(tagOffLinePlayerData) == 34);

// A player has changed his equipment; he follows as JSON.
struct [[gnu::packed]] tagUpdateEquipShow : GameMsgEx<258> {
    uint32_t playerId;
    int32_t length;
};
static_assert(sizeof(tagUpdateEquipShow) == 29);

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
static_assert(sizeof(tagShapePosSync) == 45);

struct [[gnu::packed]] tagMoveToPos : GameMsgEx<34> {
    uint32_t type;
    uint32_t id;
    float x;
    float y;
};
static_assert(sizeof(tagMoveToPos) == 37);

struct [[gnu::packed]] tagPlayAction : GameMsg<51> {
    uint32_t type;
    uint32_t id;
    char action[32];
    int32_t times;
    uint8_t atOnce;
};
static_assert(sizeof(tagPlayAction) == 62);

struct [[gnu::packed]] tagAddEffectToShape : GameMsgEx<44> {
    uint32_t type;
    uint32_t id;
    uint32_t modelId;
    int32_t life;
    uint32_t attachPoint;
};
static_assert(sizeof(tagAddEffectToShape) == 41);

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
static_assert(sizeof(tagAddEffectModel) == 65);

struct [[gnu::packed]] tagDelEffectModel : GameMsgEx<29> {
    int32_t cell;
};
static_assert(sizeof(tagDelEffectModel) == 25);

}  // namespace Cmd
