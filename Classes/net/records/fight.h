// How the server leads a fight: who commands the monsters, who comes back to life, stages, drops, the end.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// --- Actors

struct [[gnu::packed]] tagPlayerRelived : GameMsg<103> {
    uint32_t id;
    uint32_t sceneobjectid;
    uint32_t hp;  // 0: all HP and MP
    uint32_t mp;  // 0: all
    float x;
    float y;
};
ON_WIRE(tagPlayerRelived, 41, AT(17, id), AT(21, sceneobjectid), AT(25, hp), AT(29, mp), AT(33, x),
        AT(37, y));

struct [[gnu::packed]] tagSetGod : GameMsgEx<110> {
    uint32_t type;
    uint32_t id;
};
ON_WIRE(tagSetGod, 29, AT(21, type), AT(25, id));

struct [[gnu::packed]] tagVehicleBack : GameMsgEx<114> {
    uint32_t reserved;
    uint32_t monsterId;
};
ON_WIRE(tagVehicleBack, 29, AT(25, monsterId));

// Whose client thinks for a monster. Without one: every client for all of its own.
struct [[gnu::packed]] tagSetMonsterCommander : GameMsgEx<36> {
    uint32_t type;
    uint32_t id;
    uint32_t commanderId;
    uint32_t players;  // in the scene
};
ON_WIRE(tagSetMonsterCommander, 37, AT(21, type), AT(25, id), AT(29, commanderId), AT(33, players));

struct [[gnu::packed]] tagActiveMonster : GameMsg<93> {
    uint32_t id;
    uint32_t reserved;
    uint32_t hp;
    uint32_t maxHP;
    float speed;
    float x;
    float y;
    uint32_t enemyType;
    uint32_t enemyId;
};
ON_WIRE(tagActiveMonster, 53, AT(17, id), AT(25, hp), AT(29, maxHP), AT(33, speed), AT(37, x), AT(41, y),
        AT(45, enemyType), AT(49, enemyId));

// --- Stages

struct [[gnu::packed]] tagShowGo : GameMsg<65> {
    int32_t seconds;
};
ON_WIRE(tagShowGo, 21, AT(17, seconds));

struct [[gnu::packed]] tagNextStage : GameMsg<68> {
    float minX;
    float maxX;
};
ON_WIRE(tagNextStage, 25, AT(17, minX), AT(21, maxX));

struct [[gnu::packed]] tagUnLockNextStageMax : GameMsg<72> {
    float maxX;
};
ON_WIRE(tagUnLockNextStageMax, 21, AT(17, maxX));

// --- Goods

struct [[gnu::packed]] tagSceneDropGoods : GameMsgEx<271> {
    char origname[64];
    int32_t count;
    float x;
    float y;
};
ON_WIRE(tagSceneDropGoods, 97, AT(21, origname), AT(85, count), AT(89, x), AT(93, y));

// The goods follow as JSON.
struct [[gnu::packed]] tagDropGoodsInRegion : GameMsg<70> {
    uint32_t sceneobjectid;
    float x;
    float y;
    uint32_t reserved;
};
ON_WIRE(tagDropGoodsInRegion, 33, AT(17, sceneobjectid), AT(21, x), AT(25, y));

// What the monsters will drop in a scene that runs on the client; so many tagClientSceneOver::Goods follow.
struct [[gnu::packed]] tagSingleSceneDrops : GameMsgEx<94> {
    enum : uint32_t { kList = 0, kError = 1 };

    uint32_t reserved;
    uint32_t mode;
    uint32_t count;
};
ON_WIRE(tagSingleSceneDrops, 33, AT(25, mode), AT(29, count));

// --- Time and goals

// The text names what is counted; 0 for nothing.
struct [[gnu::packed]] tagStartRecountingDown : GameMsg<203> {
    uint32_t seconds;
    uint32_t target;
    uint32_t textId;
};
ON_WIRE(tagStartRecountingDown, 29, AT(17, seconds), AT(21, target), AT(25, textId));

struct [[gnu::packed]] tagRefreshRecountingDown : GameMsg<204> {
    uint32_t progress;
    uint32_t target;
    uint32_t textId;
};
ON_WIRE(tagRefreshRecountingDown, 29, AT(17, progress), AT(21, target), AT(25, textId));

// The player has read what a timed stage wants of him.
struct [[gnu::packed]] tagStartSceneTime : GameMsgEx<61> {
    uint32_t timeType;
};
ON_WIRE(tagStartSceneTime, 25, AT(21, timeType));

// The time of two camps that fight each other is up.
struct [[gnu::packed]] tagCampTimeOut : GameMsgEx<113> {};
ON_WIRE(tagCampTimeOut, 21);

// --- The end

// Two rows of reward cards to turn.
struct [[gnu::packed]] tagCardSet {
    struct [[gnu::packed]] Card {
        uint8_t isOther;  // 0: the one that the player gets
        uint32_t count;
        char name[128];
    };
    enum : uint8_t { kForMoney = 1, kForGold = 2 };

    uint8_t priceKind;  // of the second row; others are free
    uint32_t price;
    Card first[4];
    Card second[4];
};
ON_WIRE(tagCardSet, 1069, AT(0, priceKind), AT(1, price), AT(5, first), AT(537, second));
ON_WIRE(tagCardSet::Card, 133, AT(0, isOther), AT(1, count), AT(5, name));

// Cards without a settlement.
struct [[gnu::packed]] tagUpdateLottery : GameMsg<140> {
    tagCardSet cards;
};
ON_WIRE(tagUpdateLottery, 1086, AT(17, cards));

// The player has turned a card. What it brings was settled before.
struct [[gnu::packed]] tagPickCard : GameMsg<77> {
    enum : uint8_t { kFirstRow = 1, kSecondRow = 2 };

    uint8_t row;
};
ON_WIRE(tagPickCard, 18, AT(17, row));

struct [[gnu::packed]] tagSceneCalculate : GameMsg<66> {
    enum : int32_t { kUnsettled = -1, kFailed = 0 };
    struct [[gnu::packed]] Goods {
        uint8_t isMarked;  // as something special
        uint32_t reserved;
        char origname[128];  // "" ends the list
    };

    uint8_t hasRewards;  // and cards
    uint32_t seconds;
    uint32_t reserved1;
    uint32_t exp;
    uint32_t money;
    uint32_t reserved2;
    uint32_t essence;
    uint32_t reserved3;
    int32_t result;  // else the grade
    uint32_t reserved4;
    int32_t score1;
    uint32_t reserved5;
    int32_t score2;
    int32_t score3;
    int32_t score4;
    int32_t counters[12];
    int32_t times[3];  // seconds
    uint32_t reserved6;
    Goods goods[10];
    tagCardSet cards;
};
ON_WIRE(tagSceneCalculate, 2537, AT(17, hasRewards), AT(18, seconds), AT(26, exp), AT(30, money),
        AT(38, essence), AT(46, result), AT(54, score1), AT(62, score2), AT(66, score3), AT(70, score4),
        AT(74, counters), AT(122, times), AT(138, goods), AT(1468, cards));
ON_WIRE(tagSceneCalculate::Goods, 133, AT(0, isMarked), AT(5, origname));

// How a trial went; JSON follows.
struct [[gnu::packed]] tagSceneCalculateEx : GameMsgEx<42> {
    enum : uint32_t { kFailed = 2 };

    uint32_t kind;  // 0 and 1 have won
    uint32_t reserved;
};
ON_WIRE(tagSceneCalculateEx, 29, AT(21, kind));

struct [[gnu::packed]] tagReFreshMapScore : GameMsg<75> {
    int32_t chapter;
    int32_t stage;
    int32_t score;
};
ON_WIRE(tagReFreshMapScore, 29, AT(17, chapter), AT(21, stage), AT(25, score));

// A player has risen in the arena.
struct [[gnu::packed]] tagFightAdvance : GameMsg<221> {
    char name[32];
    uint32_t row;  // of the advance table
};
ON_WIRE(tagFightAdvance, 53, AT(17, name), AT(49, row));

// Whom the player meets in the master's test. An array of players, each a JSON text, follows compressed.
struct [[gnu::packed]] tagLogicDaoShiMonster : GameMsgEx<275> {
    uint32_t length;  // 0: there is nobody
    uint32_t unused;
};
ON_WIRE(tagLogicDaoShiMonster, 29, AT(21, length));

}  // namespace Cmd
