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
ON_WIRE(tagHorcruxInfo, 41, AT(21, step), AT(25, level), AT(29, experience), AT(33, wing), AT(37, count));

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
ON_WIRE(tagHorcruxUpdate, 45, AT(21, result), AT(25, gain), AT(29, ice), AT(33, fire), AT(37, thunder),
        AT(41, poison));

// In this answer and those below, 1 is a success and anything else a text that tells why not.
struct [[gnu::packed]] tagHorcruxStep : GameMsgEx<303> {
    int32_t result;
};
ON_WIRE(tagHorcruxStep, 25, AT(21, result));

struct [[gnu::packed]] tagHorcruxChange : GameMsgEx<304> {
    int32_t result;
    int32_t wing;
};
ON_WIRE(tagHorcruxChange, 29, AT(21, result), AT(25, wing));

struct [[gnu::packed]] WingLevel {
    int32_t id;
    int32_t level;
};
ON_WIRE(WingLevel, 8, AT(0, id), AT(4, level));
struct [[gnu::packed]] tagWingList : GameMsgEx<411> {
    int32_t count;  // of the WingLevels that follow
    int32_t worn;
};
ON_WIRE(tagWingList, 29, AT(21, count), AT(25, worn));

// Raises a wing that he has opened; opens another one.
struct [[gnu::packed]] tagWingLevelUp : GameMsgEx<412> {
    int32_t wing;
    int32_t count;  // 1
    int32_t result;
};
ON_WIRE(tagWingLevelUp, 33, AT(21, wing), AT(25, count), AT(29, result));
struct [[gnu::packed]] tagWingOpen : GameMsgEx<413> {
    int32_t wing;
    int32_t count;  // 1
    int32_t result;
};
ON_WIRE(tagWingOpen, 33, AT(21, wing), AT(25, count), AT(29, result));

struct [[gnu::packed]] tagWingWear : GameMsgEx<414> {
    int32_t wing;  // 0 takes off the one that he wears
    int32_t result;
};
ON_WIRE(tagWingWear, 29, AT(21, wing), AT(25, result));

// An empty one asks for them.
struct [[gnu::packed]] tagWingAdvances : GameMsgEx<415> {
    int32_t count;  // of the advances that follow, by id
};
ON_WIRE(tagWingAdvances, 25, AT(21, count));

}  // namespace Cmd
