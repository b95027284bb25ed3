// Wings and the horcrux.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// An empty one asks for it.
struct [[gnu::packed]] tagHorcruxInfo : GameMsgEx<301> {
    int32_t step;  // from 0 on
    int32_t level;
    int32_t experience;
    int32_t wing;
    int32_t count;  // of the wings that follow, by id
};
static_assert(sizeof(tagHorcruxInfo) == 41);

// Offers materials for an upgrade. The answer has its outcome: 1 to 4 how well it went, with the gain, else a
// text that tells why not.
struct [[gnu::packed]] tagHorcruxUpdate : GameMsgEx<302> {
    int32_t result;
    int32_t gain;
    uint32_t ice;
    uint32_t fire;
    uint32_t thunder;
    uint32_t poison;
};
static_assert(sizeof(tagHorcruxUpdate) == 45);

// In this answer and those below, 1 is a success and anything else a text that tells why not.
struct [[gnu::packed]] tagHorcruxStep : GameMsgEx<303> {
    int32_t result;
};
static_assert(sizeof(tagHorcruxStep) == 25);

struct [[gnu::packed]] tagHorcruxChange : GameMsgEx<304> {
    int32_t result;
    int32_t wing;
};
static_assert(sizeof(tagHorcruxChange) == 29);

struct [[gnu::packed]] WingLevel {
    int32_t id;
    int32_t level;
};
struct [[gnu::packed]] tagWingList : GameMsgEx<411> {
    int32_t count;  // of the WingLevels that follow
    int32_t worn;
};
static_assert(sizeof(tagWingList) == 29);

// Raises a wing that he has opened; opens another one.
struct [[gnu::packed]] tagWingLevelUp : GameMsgEx<412> {
    int32_t wing;
    int32_t count;  // 1
    int32_t result;
};
static_assert(sizeof(tagWingLevelUp) == 33);
struct [[gnu::packed]] tagWingOpen : GameMsgEx<413> {
    int32_t wing;
    int32_t count;  // 1
    int32_t result;
};
static_assert(sizeof(tagWingOpen) == 33);

struct [[gnu::packed]] tagWingWear : GameMsgEx<414> {
    int32_t wing;  // 0 takes off the one that he wears
    int32_t result;
};
static_assert(sizeof(tagWingWear) == 29);

// An empty one asks for them.
struct [[gnu::packed]] tagWingAdvances : GameMsgEx<415> {
    int32_t count;  // of the advances that follow, by id
};
static_assert(sizeof(tagWingAdvances) == 25);

}  // namespace Cmd
