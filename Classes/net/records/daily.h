// What a player does and collects: bounties, gifts and achievements.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// The offered bounties: so many tagTaskEntry follow, by their places.
struct [[gnu::packed]] tagHuntTasks : GameMsg<240> {
    int32_t count = 0;
};
ON_WIRE(tagHuntTasks, 21, AT(17, count));

// Asks for others.
struct [[gnu::packed]] tagRefreshHuntTask : GameMsg<241> {
    static constexpr int32_t kAll = -1;
    int32_t place = kAll;
};
ON_WIRE(tagRefreshHuntTask, 21, AT(17, place));

struct [[gnu::packed]] tagGiveUpHuntTask : GameMsg<242> {
    uint32_t task = 0;
};
ON_WIRE(tagGiveUpHuntTask, 21, AT(17, task));

// Asks for a gift bag; and the answer.
struct [[gnu::packed]] tagGetGift : GameMsgEx<280> {
    static constexpr int32_t kGiven = 1;
    int32_t gift = 0;  // its row of the table
    int32_t result = 0;
};
ON_WIRE(tagGetGift, 29, AT(21, gift), AT(25, result));

// Asks for a gift for points of activity; the answer says that it has been given.
struct [[gnu::packed]] tagGetActivityPointGift : GameMsgEx<286> {
    uint32_t unused = 0;
    int32_t gift = 0;
};
ON_WIRE(tagGetActivityPointGift, 29, AT(25, gift));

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
ON_WIRE(tagUpdateAchievement, 41, AT(17, id), AT(21, state), AT(25, time), AT(29, rewardTaken),
        AT(33, stepCount), AT(37, points));
ON_WIRE(tagUpdateAchievement::Step, 9, AT(0, index), AT(4, count), AT(8, isReached));

}  // namespace Cmd
