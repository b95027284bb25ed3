// What the client tells of the scene that it plays.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

struct [[gnu::packed]] tagShapeEnterScene : GameMsg<29> {
    uint32_t sceneid;
    uint32_t id;
    char origname[32];
};
ON_WIRE(tagShapeEnterScene, 57, AT(17, sceneid), AT(21, id), AT(25, origname));

// Whom a monster goes for.
struct [[gnu::packed]] tagChangeFirstEnemy : GameMsg<89> {
    uint32_t shapeType;
    uint32_t shapeID;
    uint32_t enemyType;
    uint32_t enemyID;
};
ON_WIRE(tagChangeFirstEnemy, 33, AT(17, shapeType), AT(21, shapeID), AT(25, enemyType), AT(29, enemyID));

// Where the main player stands as the scene starts.
struct [[gnu::packed]] tagShapeEnterSceneSynSelfPos : GameMsg<128> {
    uint32_t sceneid;
    uint32_t srcType;
    uint32_t srcId;
    float posx;
    float posy;
};
ON_WIRE(tagShapeEnterSceneSynSelfPos, 37, AT(17, sceneid), AT(21, srcType), AT(25, srcId), AT(29, posx),
        AT(33, posy));

// Asks for a monster to be summoned.
struct [[gnu::packed]] tagCallMonster : GameMsgEx<99> {
    uint32_t monsterId;  // a row of the monster table
    uint32_t summonerId;
    float x;
    float y;
};
ON_WIRE(tagCallMonster, 37, AT(21, monsterId), AT(25, summonerId), AT(29, x), AT(33, y));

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
ON_WIRE(tagShapeDied, 81, AT(17, sceneid), AT(21, bekillid), AT(25, bekilltype), AT(29, killerid),
        AT(33, killertype), AT(37, name), AT(69, x), AT(73, y), AT(77, isSlow));

// One more of the monsters that are counted has died.
struct [[gnu::packed]] tagKillNotice : GameMsg<112> {
    uint32_t reserved;
};
ON_WIRE(tagKillNotice, 21);

struct [[gnu::packed]] tagPlayerMoveTo : GameMsg<20> {
    uint32_t type;
    uint32_t id;
    float sx;
    float sy;
    float dx;
    float dy;
    float speed;
};
ON_WIRE(tagPlayerMoveTo, 45, AT(17, type), AT(21, id), AT(25, sx), AT(29, sy), AT(33, dx), AT(37, dy),
        AT(41, speed));

struct [[gnu::packed]] tagSyncUseSkill : GameMsg<37> {
    uint32_t type;
    uint32_t id;
    uint32_t skillId;
    uint32_t targets;  // how many follow; always none
};
ON_WIRE(tagSyncUseSkill, 33, AT(17, type), AT(21, id), AT(25, skillId), AT(29, targets));

struct [[gnu::packed]] tagSyncSkillStop : GameMsg<38> {
    uint32_t type;
    uint32_t id;
    uint32_t skillId;
};
ON_WIRE(tagSyncSkillStop, 29, AT(17, type), AT(21, id), AT(25, skillId));

struct [[gnu::packed]] tagSyncPlayerHP : GameMsg<52> {
    uint32_t type;
    uint32_t id;
    uint32_t hp;
    uint32_t mp;
};
ON_WIRE(tagSyncPlayerHP, 33, AT(17, type), AT(21, id), AT(25, hp), AT(29, mp));

struct [[gnu::packed]] tagSyncPlayerDown : GameMsgEx<62> {
    uint32_t value;
    uint32_t type;
    uint32_t id;
};
ON_WIRE(tagSyncPlayerDown, 33, AT(21, value), AT(25, type), AT(29, id));

struct [[gnu::packed]] tagNotifyCannotBeAttack : GameMsgEx<115> {
    enum : uint32_t { kOnePlayer = 0, kWholeScene = 1 };

    uint32_t mode;
    uint32_t id;
    uint32_t sceneid;
    uint8_t canBeAttacked;
};
ON_WIRE(tagNotifyCannotBeAttack, 34, AT(21, mode), AT(25, id), AT(29, sceneid), AT(33, canBeAttacked));

// Asks for a player that the client lacks.
struct [[gnu::packed]] tagRequestShowPlayer : GameMsgEx<254> {
    uint32_t id;
};
ON_WIRE(tagRequestShowPlayer, 25, AT(21, id));

// Asks what the monsters of a scene will drop; after a pause it tells the scene's timer.
struct [[gnu::packed]] tagSingleSceneRequest : GameMsgEx<92> {
    uint32_t lastTime;  // seconds
};
ON_WIRE(tagSingleSceneRequest, 25, AT(21, lastTime));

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
    uint32_t unused;
    uint32_t mercenaryId;
    uint32_t mercenaryPower;
    uint32_t rewards;
    uint32_t directionChanges;
    uint32_t mercenaryDamageTaken;
    uint32_t mercenaryLargestHit;
    uint32_t mercenaryDamage;
};
ON_WIRE(tagBattleCheck, 117, AT(21, sceneid), AT(25, level), AT(29, x), AT(33, y), AT(37, maxHP),
        AT(41, maxMP), AT(45, fightPower), AT(49, skills), AT(53, damageTaken), AT(57, mpSpent),
        AT(61, milliseconds), AT(65, kills), AT(69, hits), AT(73, largestHit), AT(77, criticalHits),
        AT(81, specialSkills), AT(85, unused), AT(89, mercenaryId), AT(93, mercenaryPower), AT(97, rewards),
        AT(101, directionChanges), AT(105, mercenaryDamageTaken), AT(109, mercenaryLargestHit),
        AT(113, mercenaryDamage));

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
ON_WIRE(tagClientSceneOver, 33, AT(21, seconds), AT(25, result), AT(29, count));
ON_WIRE(tagClientSceneOver::Goods, 136, AT(0, monsterId), AT(4, count), AT(8, name));

}  // namespace Cmd
