// Fights between players: the ladder, duels, and bouts against heroes and stars.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// --- The ladder

struct [[gnu::packed]] tagGetLadderList : GameMsgEx<290> {};
ON_WIRE(tagGetLadderList, 21);

// Asks for the daily reward; the answer has the same number.
struct [[gnu::packed]] tagLadderReward : GameMsgEx<296> {};
ON_WIRE(tagLadderReward, 21);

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
ON_WIRE(tagLadderFighters, 419, AT(21, robotId), AT(25, fighters), AT(415, length));
ON_WIRE(tagLadderFighters::Fighter, 78, AT(40, rank), AT(56, power));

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
ON_WIRE(tagLadderResult, 154, AT(29, result), AT(37, otherRank), AT(41, rankBefore), AT(45, rank));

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
ON_WIRE(tagLadderRank, 177, AT(61, rank), AT(139, rewardRank), AT(167, isRewardTaken));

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
ON_WIRE(LadderFight, 85, AT(0, result), AT(8, rankBefore), AT(12, rank), AT(16, challenger), AT(48, defender),
        AT(81, time));

// --- Duels

// Starts or ends the search for an opponent, and tells how it has gone.
struct [[gnu::packed]] tagDuelSearch : GameMsgEx<319> {
    enum : uint32_t { kStart, kCancel };

    uint32_t request = kStart;
    uint32_t number = 0;
    uint32_t result = 0;  // 1 to 3
};
ON_WIRE(tagDuelSearch, 33, AT(21, request), AT(25, number), AT(29, result));

// Who has been found: an array of players, each a JSON text, follows compressed.
struct [[gnu::packed]] tagArenaFighter : GameMsg<56> {
    uint32_t length = 0;  // 0: there is nobody
    uint32_t unused = 0;
};
ON_WIRE(tagArenaFighter, 25, AT(17, length));

struct [[gnu::packed]] tagDuelEnd : GameMsgEx<255> {
    int32_t result = 0;  // 1 or -1
};
ON_WIRE(tagDuelEnd, 25, AT(21, result));

// --- Heroes and stars

struct [[gnu::packed]] tagHeroFight : GameMsg<120> {
    uint32_t opponentId = 0;
    float x = 0;
    float y = 0;
    float opponentX = 0;
    float opponentY = 0;
};
ON_WIRE(tagHeroFight, 37, AT(17, opponentId), AT(21, x), AT(25, y), AT(29, opponentX), AT(33, opponentY));

struct [[gnu::packed]] tagHeroFightResult : GameMsg<121> {
    uint32_t winnerId = 0;
    uint32_t loserId = 0;
};
ON_WIRE(tagHeroFightResult, 25, AT(17, winnerId), AT(21, loserId));

// Challenges a star; in the answer he follows as a player's JSON text, packed.
struct [[gnu::packed]] tagStarFight : GameMsg<114> {
    uint32_t starId = 0;
    uint32_t length = 0;
};
ON_WIRE(tagStarFight, 25, AT(17, starId), AT(21, length));

// --- The arena's rewards

// Asks for a reward; the answer tells the two numbers that its notice goes by.
struct [[gnu::packed]] tagArenaReward : GameMsg<58> {
    enum : uint32_t { kOfGrade = 1, kOfWeek = 2, kOfDay = 3 };

    uint32_t kind = 0;
    uint32_t part = 0;  // of a grade: a bit
};
ON_WIRE(tagArenaReward, 25, AT(17, kind), AT(21, part));

struct [[gnu::packed]] sArenaRank {
    uint8_t unused[48]{};
    uint8_t isQuery = 1;
    uint8_t unused2[25]{};
};
ON_WIRE(sArenaRank, 74, AT(48, isQuery));

struct [[gnu::packed]] tagQustHistoryArenaRank : GameMsg<223> {
    sArenaRank ranks[3];
};
ON_WIRE(tagQustHistoryArenaRank, 239, AT(17, ranks));

}  // namespace Cmd
