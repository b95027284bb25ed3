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
static_assert(sizeof(tagPlayerRelived) == 41);

struct [[gnu::packed]] tagSetGod : GameMsgEx<110> {
    uint32_t type;
    uint32_t id;
};
static_assert(sizeof(tagSetGod) == 29);

struct [[gnu::packed]] tagVehicleBack : GameMsgEx<114> {
    uint32_t reserved;
    uint32_t monsterId;
};
static_assert(sizeof(tagVehicleBack) == 29);

// Whose client thinks for a monster. Without one: every client for all of its own.
struct [[gnu::packed]] tagSetMonsterCommander : GameMsgEx<36> {
    uint32_t type;
    uint32_t id;
    uint32_t commanderId;
    uint32_t players;  // in the scene
};
static_assert(sizeof(tagSetMonsterCommander) == 37);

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
static_assert(sizeof(tagActiveMonster) == 53);

// --- Stages

struct [[gnu::packed]] tagShowGo : GameMsg<65> {
    int32_t seconds;
};
static_assert(sizeof(tagShowGo) == 21);

struct [[gnu::packed]] tagNextStage : GameMsg<68> {
    float minX;
    float maxX;
};
static_assert(sizeof(tagNextStage) == 25);

struct [[gnu::packed]] tagUnLockNextStageMax : GameMsg<72> {
    float maxX;
};
static_assert(sizeof(tagUnLockNextStageMax) == 21);

// --- Goods

struct [[gnu::packed]] tagSceneDropGoods : GameMsgEx<271> {
    char origname[64];
    int32_t count;
    float x;
    float y;
};
static_assert(sizeof(tagSceneDropGoods) == 97);

// The goods follow as JSON.
struct [[gnu::packed]] tagDropGoodsInRegion : GameMsg<70> {
    uint32_t sceneobjectid;
    float x;
    float y;
    uint32_t reserved;
};
static_assert(sizeof(tagDropGoodsInRegion) == 33);

// What the monsters will drop in a scene that runs on the client; so many tagClientSceneOver::Goods follow.
struct [[gnu::packed]] tagSingleSceneDrops : GameMsgEx<94> {
    enum : uint32_t { kList = 0, kError = 1 };

    uint32_t reserved;
    uint32_t mode;
    uint32_t count;
};
static_assert(sizeof(tagSingleSceneDrops) == 33);

// --- Time and goals

// The text names what is counted; 0 for nothing.
struct [[gnu::packed]] tagStartRecountingDown : GameMsg<203> {
    uint32_t seconds;
    uint32_t target;
    uint32_t textId;
};
static_assert(sizeof(tagStartRecountingDown) == 29);

struct [[gnu::packed]] tagRefreshRecountingDown : GameMsg<204> {
    uint32_t progress;
    uint32_t target;
    uint32_t textId;
};
static_assert(sizeof(tagRefreshRecountingDown) == 29);

// The player has read what a timed stage wants of him.
struct [[gnu::packed]] tagStartSceneTime : GameMsgEx<61> {
    uint32_t timeType;
};
static_assert(sizeof(tagStartSceneTime) == 25);

// The time of two camps that fight each other is up.
struct [[gnu::packed]] tagCampTimeOut : GameMsgEx<113> {};
static_assert(sizeof(tagCampTimeOut) == 21);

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
static_assert(sizeof(tagCardSet) == 1069);

// Cards without a settlement.
struct [[gnu::packed]] tagUpdateLottery : GameMsg<140> {
    tagCardSet cards;
};
static_assert(sizeof(tagUpdateLottery) == 1086);

// The player has turned a card. What it brings was settled before.
struct [[gnu::packed]] tagPickCard : GameMsg<77> {
    enum : uint8_t { kFirstRow = 1, kSecondRow = 2 };

    uint8_t row;
};
static_assert(sizeof(tagPickCard) == 18);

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
static_assert(sizeof(tagSceneCalculate) == 2537);

// How a trial went; JSON follows.
struct [[gnu::packed]] tagSceneCalculateEx : GameMsgEx<42> {
    enum : uint32_t { kFailed = 2 };

    uint32_t kind;  // 0 and 1 have won
    uint32_t reserved;
};
static_assert(sizeof(tagSceneCalculateEx) == 29);

struct [[gnu::packed]] tagReFreshMapScore : GameMsg<75> {
    int32_t chapter;
    int32_t stage;
    int32_t score;
};
static_assert(sizeof(tagReFreshMapScore) == 29);

// A player has risen in the arena.
struct [[gnu::packed]] tagFightAdvance : GameMsg<221> {
    char name[32];
    uint32_t row;  // of the advance table
};
static_assert(sizeof(tagFightAdvance) == 53);

// Whom the player meets in the master's test. An array of players, each a JSON text, follows compressed.
struct [[gnu::packed]] tagLogicDaoShiMonster : GameMsgEx<275> {
    uint32_t length;  // 0: there is nobody
    uint32_t unused;
};
static_assert(sizeof(tagLogicDaoShiMonster) == 29);

}  // namespace Cmd
