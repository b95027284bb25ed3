// Who leads in what.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// Asks for lists of a tagLogicRankUpdate.
struct [[gnu::packed]] tagQuestLogicRank : GameMsg<59> {
    uint32_t list = -1;  // all of them
};
ON_WIRE(tagQuestLogicRank, 21, AT(17, list));

// The entries follow.
struct [[gnu::packed]] tagLogicRankUpdate : GameMsg<61> {
    enum : uint32_t { kLevels = 1, kMoney, kPowers, kVips, kOnlineTimes, kTower };  // lists
    struct [[gnu::packed]] Entry {
        uint32_t rank;
        uint32_t unused;
        uint32_t level;
        uint32_t second;
        uint32_t value;
        char name[32];
        uint32_t occupation;
        uint32_t playerId;
        uint32_t occupationLevel;
    };

    uint32_t list;
    uint32_t count;
    Entry own;
};
ON_WIRE(tagLogicRankUpdate, 89, AT(17, list), AT(21, count), AT(25, own));
ON_WIRE(tagLogicRankUpdate::Entry, 64, AT(0, rank), AT(8, level), AT(12, second), AT(16, value), AT(20, name),
        AT(52, occupation), AT(56, playerId), AT(60, occupationLevel));

// The ranked arena: who leads now, or who led. It asks without entries.
struct [[gnu::packed]] tag1v1Ranks : GameMsgEx<318> {
    enum : uint32_t { kNow, kBefore };  // lists
    struct [[gnu::packed]] Entry {
        char name[32];
        uint32_t playerId;
        int32_t level;
        int32_t occupation;
        int32_t occupationLevel;
        int32_t score;
        int32_t power;
        int32_t rank;
    };

    uint32_t count = 0;
    uint32_t list = kNow;
    int32_t ownRank = 0;
    int32_t ownScore = 0;
};
ON_WIRE(tag1v1Ranks, 37, AT(21, count), AT(25, list), AT(29, ownRank), AT(33, ownScore));
ON_WIRE(tag1v1Ranks::Entry, 60, AT(0, name), AT(32, playerId), AT(36, level), AT(40, occupation),
        AT(44, occupationLevel), AT(48, score), AT(52, power), AT(56, rank));

// The ladder. It asks without entries.
struct [[gnu::packed]] tagLadderRanks : GameMsgEx<294> {
    struct [[gnu::packed]] Entry {
        int32_t level;
        int32_t occupation;
        char name[32];
        int32_t rank;
        uint32_t playerId;
        int32_t grade;
        int32_t points;
        int32_t power;
        uint8_t unused[14];
        int32_t occupationLevel;
    };

    uint32_t count = 0;
};
ON_WIRE(tagLadderRanks, 25, AT(21, count));
ON_WIRE(tagLadderRanks::Entry, 78, AT(0, level), AT(4, occupation), AT(8, name), AT(40, rank),
        AT(44, playerId), AT(48, grade), AT(52, points), AT(56, power), AT(74, occupationLevel));

// The event of the thousand kills. It asks without entries.
struct [[gnu::packed]] tagThousandKillRanks : GameMsgEx<431> {
    struct [[gnu::packed]] Entry {
        char name[32];
        uint32_t playerId;
        int32_t level;
        int32_t occupation;
        int32_t occupationLevel;
        int32_t score;
        uint32_t unused[2];
        uint32_t tieBreak;
    };

    uint32_t count = 0;
    uint32_t unused = 0;
    int32_t firstFigure = 0;  // the player's own
    int32_t secondFigure = 0;
};
ON_WIRE(tagThousandKillRanks, 37, AT(21, count), AT(29, firstFigure), AT(33, secondFigure));
ON_WIRE(tagThousandKillRanks::Entry, 64, AT(0, name), AT(32, playerId), AT(36, level), AT(40, occupation),
        AT(44, occupationLevel), AT(48, score), AT(60, tieBreak));

// The arena against other players' copies. It asks for opponents, who come as a tagArenaFighter.
struct [[gnu::packed]] tagOfflineOpponents : GameMsg<55> {};
ON_WIRE(tagOfflineOpponents, 17);

// Who leads there.
struct [[gnu::packed]] tagOfflineArenaRanks : GameMsg<201> {
    static constexpr uint32_t kSecondList = 3;
    struct [[gnu::packed]] Entry {
        int32_t level;
        uint32_t unused;
        char name[32];
        int32_t rank;
        uint32_t playerId;
        int32_t grade;
        int32_t points;
        int32_t power;
        uint8_t unused2[14];
    };

    int32_t ownRank;
    uint32_t count;
    uint32_t list;
};
ON_WIRE(tagOfflineArenaRanks, 29, AT(17, ownRank), AT(21, count), AT(25, list));
ON_WIRE(tagOfflineArenaRanks::Entry, 74, AT(0, level), AT(8, name), AT(40, rank), AT(44, playerId),
        AT(48, grade), AT(52, points), AT(56, power));

// How the player stands in the arena. What his last fights brought follows, as sArenaReocrds.
struct [[gnu::packed]] tagArenaRecords : GameMsg<220> {
    int32_t grade;
    int32_t points;
    int32_t rank;
    uint32_t count;
};
ON_WIRE(tagArenaRecords, 33, AT(17, grade), AT(21, points), AT(25, rank), AT(29, count));

}  // namespace Cmd
