// What a player does and collects: bounties, gifts and achievements.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// The offered bounties: so many tagTaskEntry follow, by their places.
struct [[gnu::packed]] tagHuntTasks : GameMsg<240> {
    int32_t count = 0;
};
static_assert(sizeof(tagHuntTasks) == 21);

// Asks for others.
struct [[gnu::packed]] tagRefreshHuntTask : GameMsg<241> {
    static constexpr int32_t kAll = -1;
    int32_t place = kAll;
};
static_assert(sizeof(tagRefreshHuntTask) == 21);

struct [[gnu::packed]] tagGiveUpHuntTask : GameMsg<242> {
    uint32_t task = 0;
};
static_assert(sizeof(tagGiveUpHuntTask) == 21);

// Asks for a gift bag; and the answer.
struct [[gnu::packed]] tagGetGift : GameMsgEx<280> {
    static constexpr int32_t kGiven = 1;
    int32_t gift = 0;  // its row of the table
    int32_t result = 0;
};
static_assert(sizeof(tagGetGift) == 29);

// Asks for a gift for points of activity; the answer says that it has been given.
struct [[gnu::packed]] tagGetActivityPointGift : GameMsgEx<286> {
    uint32_t unused = 0;
    int32_t gift = 0;
};
static_assert(sizeof(tagGetActivityPointGift) == 29);

// Where an achievement stands. Without an id only the points count.
struct [[gnu::packed]] tagUpdateAchievement : GameMsg<141> {
    struct [[gnu::packed]] Step {
        int32_t index;
        int32_t count;
        uint8_t isReached;
    };
    int32_t id = 0;
    uint32_t state = 0;
    int32_t time = 0;
    int32_t rewardTaken = 0;
    int32_t stepCount = 0;  // of those that follow
    int32_t points = 0;     // that the player has for all
};
static_assert(sizeof(tagUpdateAchievement) == 41);

}  // namespace Cmd
