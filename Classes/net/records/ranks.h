// Who leads in what.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// Asks for lists of a tagLogicRankUpdate.
struct [[gnu::packed]] tagQuestLogicRank : GameMsg<59> {
    uint32_t list = -1;  // all of them
};
static_assert(sizeof(tagQuestLogicRank) == 21);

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
    static_assert(sizeof(Entry) == 64);

    uint32_t list;
    uint32_t count;
    Entry own;
};
static_assert(sizeof(tagLogicRankUpdate) == 89);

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
    static_assert(sizeof(Entry) == 60);

    uint32_t count = 0;
    uint32_t list = kNow;
    int32_t ownRank = 0;
    int32_t ownScore = 0;
};
static_assert(sizeof(tag1v1Ranks) == 37);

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
    static_assert(sizeof(Entry) == 78);

    uint32_t count = 0;
};
static_assert(sizeof(tagLadderRanks) == 25);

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
    static_assert(sizeof(Entry) == 64);

    uint32_t count = 0;
    uint32_t unused = 0;
    int32_t firstFigure = 0;  // the player's own
    int32_t secondFigure = 0;
};
static_assert(sizeof(tagThousandKillRanks) == 37);

// The arena against other players' copies. It asks for opponents, who come as a tagArenaFighter.
struct [[gnu::packed]] tagOfflineOpponents : GameMsg<55> {};
static_assert(sizeof(tagOfflineOpponents) == 17);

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
    static_assert(sizeof(Entry) == 74);

    int32_t ownRank;
    uint32_t count;
    uint32_t list;
};
static_assert(sizeof(tagOfflineArenaRanks) == 29);

// How the player stands in the arena. What his last fights brought follows, as sArenaReocrds.
struct [[gnu::packed]] tagArenaRecords : GameMsg<220> {
    int32_t grade;
    int32_t points;
    int32_t rank;
    uint32_t count;
};
static_assert(sizeof(tagArenaRecords) == 33);

}  // namespace Cmd
