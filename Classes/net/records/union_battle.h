// Records of the battle of the unions: matches, reports, and who has the most points.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// Asks for the ranking of fighters, and tells it: Fighters follow.
struct [[gnu::packed]] tagUnionFighterRanks : GameMsgEx<472> {
    struct [[gnu::packed]] Fighter {
        char name[32];
        uint32_t id;
        uint8_t reserved1[12];
        uint32_t points;
        uint32_t reserved2;
        uint32_t rank;  // from 1 on
    };
    uint32_t count;
    uint32_t reserved;
    uint32_t ownRank;  // 0 for none
    uint32_t ownPoints;
};
static_assert(sizeof(tagUnionFighterRanks::Fighter) == 60);
static_assert(sizeof(tagUnionFighterRanks) == 37);

// The same for unions.
struct [[gnu::packed]] tagUnionRanks : GameMsgEx<474> {
    struct [[gnu::packed]] Union {
        char name[36];
        uint32_t points;
        uint32_t rank;
    };
    uint32_t count;
    uint32_t reserved;
    uint32_t ownRank;
    uint32_t ownPoints;
};
static_assert(sizeof(tagUnionRanks::Union) == 44);
static_assert(sizeof(tagUnionRanks) == 37);

// Looks for an opponent, or gives up; and the answer.
struct [[gnu::packed]] tagMsgUnionFightRankFighter : GameMsgEx<473> {
    enum : uint32_t { kStart, kCancel, kAccepted };        // of op
    enum : uint32_t { kDone, kIsRefused, kIsRefusedToo };  // of result
    uint32_t op;
    uint32_t value;  // shown to one who waits
    uint32_t result;
};
static_assert(sizeof(tagMsgUnionFightRankFighter) == 33);

// A text follows.
struct [[gnu::packed]] tagUnionFightReport : GameMsgEx<475> {
    // The first two say that the ranks have changed.
    enum : uint32_t { kRanks = 1, kRanksToo, kOwn, kOfUnion, kOfAll, kValue };
    uint32_t kind;
    uint32_t value;
    uint32_t reserved;
};
static_assert(sizeof(tagUnionFightReport) == 33);

}  // namespace Cmd
