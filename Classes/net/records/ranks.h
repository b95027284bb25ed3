// Who leads in what.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// Asks for the ranks of the endless tower.
struct [[gnu::packed]] tagQuestLogicRank : GameMsg<59> {
    uint32_t list = -1;
};
static_assert(sizeof(tagQuestLogicRank) == 21);

// The entries follow.
struct [[gnu::packed]] tagLogicRankUpdate : GameMsg<61> {
    enum : uint32_t { kTower = 6 };  // lists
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

}  // namespace Cmd
