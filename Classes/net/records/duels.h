// Fights between players: the ladder, duels, and bouts against heroes and stars.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// --- The ladder

struct [[gnu::packed]] tagGetLadderList : GameMsgEx<290> {};
static_assert(sizeof(tagGetLadderList) == 21);

// Asks for the daily reward; the answer has the same number.
struct [[gnu::packed]] tagLadderReward : GameMsgEx<296> {};
static_assert(sizeof(tagLadderReward) == 21);

// Five opponents. A JSON array follows, packed: the text of each as a player.
struct [[gnu::packed]] tagLadderFighters : GameMsgEx<292> {
    static constexpr int kPlaces = 5;
    struct [[gnu::packed]] Fighter {
        uint8_t unused[40];
        int32_t rank;
        uint8_t unused2[12];
        int32_t power;
        uint8_t unused3[18];
    };

    int32_t robotId = 0;
    Fighter fighters[kPlaces]{};
    int32_t length = 0;
};
static_assert(sizeof(tagLadderFighters::Fighter) == 78);
static_assert(sizeof(tagLadderFighters) == 419);

// The answer to a tagLadderFightRes. The reward follows, "goods:3@goods:1".
struct [[gnu::packed]] tagLadderResult : GameMsgEx<293> {
    uint8_t unused[8]{};
    int32_t result = 0;  // above 0 the player has won
    uint32_t unused2 = 0;
    int32_t otherRank = 0;
    int32_t rankBefore = 0;
    int32_t rank = 0;
    uint8_t unused3[105]{};
};
static_assert(sizeof(tagLadderResult) == 154);

// The answer to a tagQustHistoryLadderRank.
struct [[gnu::packed]] tagLadderRank : GameMsgEx<297> {
    uint8_t unused[40]{};
    int32_t rank = 0;
    uint8_t unused2[74]{};
    int32_t rewardRank = 0;
    uint8_t unused3[24]{};
    uint8_t isRewardTaken = 0;
    uint8_t unused4[9]{};
};
static_assert(sizeof(tagLadderRank) == 177);

// One of a tagLadderFightRecord.
struct [[gnu::packed]] LadderFight {
    int32_t result;  // above 0 the challenger has won
    uint32_t unused;
    int32_t rankBefore;
    int32_t rank;
    char challenger[32];
    char defender[32];
    uint8_t unused2;
    uint32_t time;  // by the calendar
};
static_assert(sizeof(LadderFight) == 85);

// --- Duels

// Starts or ends the search for an opponent, and tells how it has gone.
struct [[gnu::packed]] tagDuelSearch : GameMsgEx<319> {
    enum : uint32_t { kStart, kCancel };

    uint32_t request = kStart;
    uint32_t number = 0;
    uint32_t result = 0;  // 1 to 3
};
static_assert(sizeof(tagDuelSearch) == 33);

// Who has been found: an array of players, each a JSON text, follows compressed.
struct [[gnu::packed]] tagArenaFighter : GameMsg<56> {
    uint32_t length = 0;  // 0: there is nobody
    uint32_t unused = 0;
};
static_assert(sizeof(tagArenaFighter) == 25);

struct [[gnu::packed]] tagDuelEnd : GameMsgEx<255> {
    int32_t result = 0;  // 1 or -1
};
static_assert(sizeof(tagDuelEnd) == 25);

// --- Heroes and stars

struct [[gnu::packed]] tagHeroFight : GameMsg<120> {
    uint32_t opponentId = 0;
    float x = 0;
    float y = 0;
    float opponentX = 0;
    float opponentY = 0;
};
static_assert(sizeof(tagHeroFight) == 37);

struct [[gnu::packed]] tagHeroFightResult : GameMsg<121> {
    uint32_t winnerId = 0;
    uint32_t loserId = 0;
};
static_assert(sizeof(tagHeroFightResult) == 25);

// Challenges a star; in the answer he follows as a player's JSON text, packed.
struct [[gnu::packed]] tagStarFight : GameMsg<114> {
    uint32_t starId = 0;
    uint32_t length = 0;
};
static_assert(sizeof(tagStarFight) == 25);

// --- The arena's rewards

// Asks for a reward; the answer tells the two numbers that its notice goes by.
struct [[gnu::packed]] tagArenaReward : GameMsg<58> {
    enum : uint32_t { kOfGrade = 1, kOfWeek = 2, kOfDay = 3 };

    uint32_t kind = 0;
    uint32_t part = 0;  // of a grade: a bit
};
static_assert(sizeof(tagArenaReward) == 25);

struct [[gnu::packed]] sArenaRank {
    uint8_t unused[48]{};
    uint8_t isQuery = 1;
    uint8_t unused2[25]{};
};
static_assert(sizeof(sArenaRank) == 74);

struct [[gnu::packed]] tagQustHistoryArenaRank : GameMsg<223> {
    sArenaRank ranks[3];
};
static_assert(sizeof(tagQustHistoryArenaRank) == 239);

}  // namespace Cmd
