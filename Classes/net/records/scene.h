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

struct [[gnu::packed]] tagShapeDied : GameMsg<28> {
    uint32_t sceneid;  // the server's instance
    uint32_t bekillid;
    uint32_t bekilltype;
    uint32_t killerid;
    uint32_t killertype;
    char name[32];
    float x;
    float y;          // on the ground
    uint32_t isSlow;  // 1 from the server: the fight ends in slow motion
};
static_assert(sizeof(tagShapeDied) == 81);

// One more of the monsters that are counted has died.
struct [[gnu::packed]] tagKillNotice : GameMsg<112> {
    uint32_t reserved;
};
static_assert(sizeof(tagKillNotice) == 21);

struct [[gnu::packed]] tagPlayerMoveTo : GameMsg<20> {
    uint32_t type;
    uint32_t id;
    float sx;
    float sy;
    float dx;
    float dy;
    float speed;
};
static_assert(sizeof(tagPlayerMoveTo) == 45);

struct [[gnu::packed]] tagSyncUseSkill : GameMsg<37> {
    uint32_t type;
    uint32_t id;
    uint32_t skillId;
    uint32_t targets;  // how many follow; always none
};
static_assert(sizeof(tagSyncUseSkill) == 33);

struct [[gnu::packed]] tagSyncSkillStop : GameMsg<38> {
    uint32_t type;
    uint32_t id;
    uint32_t skillId;
};
static_assert(sizeof(tagSyncSkillStop) == 29);

struct [[gnu::packed]] tagSyncPlayerHP : GameMsg<52> {
    uint32_t type;
    uint32_t id;
    uint32_t hp;
    uint32_t mp;
};
static_assert(sizeof(tagSyncPlayerHP) == 33);

struct [[gnu::packed]] tagSyncPlayerDown : GameMsgEx<62> {
    uint32_t value;
    uint32_t type;
    uint32_t id;
};
static_assert(sizeof(tagSyncPlayerDown) == 33);

struct [[gnu::packed]] tagNotifyCannotBeAttack : GameMsgEx<115> {
    enum : uint32_t { kOnePlayer = 0, kWholeScene = 1 };

    uint32_t mode;
    uint32_t id;
    uint32_t sceneid;
    uint8_t canBeAttacked;
};
static_assert(sizeof(tagNotifyCannotBeAttack) == 34);

// Asks for a player that the client lacks.
struct [[gnu::packed]] tagRequestShowPlayer : GameMsgEx<254> {
    uint32_t id;
};
static_assert(sizeof(tagRequestShowPlayer) == 25);

// Asks what the monsters of a scene will drop; after a pause it tells the scene's timer.
struct [[gnu::packed]] tagSingleSceneRequest : GameMsgEx<92> {
    uint32_t lastTime;  // seconds
};
static_assert(sizeof(tagSingleSceneRequest) == 25);

// By these the server judges whether a fight was fair.
struct [[gnu::packed]] tagBattleCheck : GameMsgEx<282> {
    uint32_t sceneid;
    uint32_t level;
    float x;
    float y;
    uint32_t maxHP;
    uint32_t maxMP;
    uint32_t fightPower;
    uint32_t skills;
    uint32_t damageTaken;
    uint32_t mpSpent;
    uint32_t milliseconds;
    uint32_t kills;
    uint32_t hits;
    uint32_t largestHit;
    uint32_t criticalHits;
    uint32_t specialSkills;
    uint32_t recoveries;
    uint32_t mercenaryId;
    uint32_t mercenaryPower;
    uint32_t rewards;
    uint32_t directionChanges;
    uint32_t mercenaryDamageTaken;
    uint32_t mercenaryLargestHit;
    uint32_t mercenaryDamage;
};
static_assert(sizeof(tagBattleCheck) == 117);

// How a fight ended. The goods that were picked up follow.
struct [[gnu::packed]] tagClientSceneOver : GameMsgEx<94> {
    struct [[gnu::packed]] Goods {
        uint32_t monsterId;  // 0 from the client
        uint32_t count;
        char name[128];
    };
    uint32_t seconds;
    int32_t result;
    uint32_t count;
};
static_assert(sizeof(tagClientSceneOver) == 33 && sizeof(tagClientSceneOver::Goods) == 136);

}  // namespace Cmd
