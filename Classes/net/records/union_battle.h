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
ON_WIRE(tagUnionFighterRanks, 37, AT(21, count), AT(29, ownRank), AT(33, ownPoints));
ON_WIRE(tagUnionFighterRanks::Fighter, 60, AT(0, name), AT(32, id), AT(48, points), AT(56, rank));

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
ON_WIRE(tagUnionRanks, 37, AT(21, count), AT(29, ownRank), AT(33, ownPoints));
ON_WIRE(tagUnionRanks::Union, 44, AT(0, name), AT(36, points), AT(40, rank));

// Looks for an opponent, or gives up; and the answer.
struct [[gnu::packed]] tagMsgUnionFightRankFighter : GameMsgEx<473> {
    enum : uint32_t { kStart, kCancel, kAccepted };        // of op
    enum : uint32_t { kDone, kIsRefused, kIsRefusedToo };  // of result
    uint32_t op;
    uint32_t value;  // shown to one who waits
    uint32_t result;
};
ON_WIRE(tagMsgUnionFightRankFighter, 33, AT(21, op), AT(25, value), AT(29, result));

// A text follows.
struct [[gnu::packed]] tagUnionFightReport : GameMsgEx<475> {
    // The first two say that the ranks have changed.
    enum : uint32_t { kRanks = 1, kRanksToo, kOwn, kOfUnion, kOfAll, kValue };
    uint32_t kind;
    uint32_t value;
    uint32_t reserved;
};
ON_WIRE(tagUnionFightReport, 33, AT(21, kind), AT(25, value));

}  // namespace Cmd
