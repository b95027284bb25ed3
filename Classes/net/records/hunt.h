// The treasure hunt: a board on which the player throws a dice, and what happens on its cells.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// Asks for a throw; and the answer.
struct [[gnu::packed]] tagBeginSceneHunt : GameMsgEx<32> {
    enum Result : uint8_t { kWalk, kNoThrows, kMustWait };

    uint8_t runType = 0;
    uint8_t result = 0;
    uint32_t runSteps = 0;
    int32_t steps = 0;
    int32_t walk[3] = {1, 0, 0};  // for the scene's script
};
ON_WIRE(tagBeginSceneHunt, 43, AT(21, runType), AT(22, result), AT(23, runSteps), AT(27, steps),
        AT(31, walk));

// He has arrived.
struct [[gnu::packed]] tagEndSceneHunt : GameMsgEx<33> {};
ON_WIRE(tagEndSceneHunt, 21);

// What happens there.
struct [[gnu::packed]] tagHuntTips : GameMsgEx<27> {
    enum Type : int32_t {
        kPlain,
        kPlain1,
        kPlain2,
        kGoods,
        kQuiet,
        kNewRoad,
        kNothing,
        kPlain7,
        kSeconds,
        kByEvent,
    };

    int32_t type = 0;
    int32_t number = 0;
    int32_t goodsIndex = 0;
    uint8_t isSuccess = 0;
    int32_t event = 0;
    int32_t coolTime = 0;  // ms
    int32_t sentence = 0;  // a text
};
ON_WIRE(tagHuntTips, 46, AT(21, type), AT(25, number), AT(29, goodsIndex), AT(33, isSuccess), AT(34, event),
        AT(38, coolTime), AT(42, sentence));

struct [[gnu::packed]] tagHuntQuestion : GameMsgEx<53> {
    uint8_t type = 0;
    int32_t textId = 0;
    uint8_t unused = 0;  // where the answer has its own
    int32_t value = 0;
};
ON_WIRE(tagHuntQuestion, 31, AT(21, type), AT(22, textId), AT(27, value));
struct [[gnu::packed]] tagHuntAnswer : GameMsgEx<53> {
    uint8_t type = 0;
    int32_t textId = 0;
    uint8_t isYes = 0;
    uint32_t unused = 0;
};
ON_WIRE(tagHuntAnswer, 31, AT(21, type), AT(22, textId), AT(26, isYes));

// Pays so that he can throw again at once; the same number answers.
struct [[gnu::packed]] tagFreeCoolDown : GameMsgEx<52> {
    uint8_t sender = 1;
    uint32_t cost = 0;
    uint32_t unused = 0;
};
ON_WIRE(tagFreeCoolDown, 30, AT(21, sender), AT(22, cost));

struct [[gnu::packed]] tagBuyHuntTimes : GameMsgEx<31> {
    uint32_t times = 0;
};
ON_WIRE(tagBuyHuntTimes, 25, AT(21, times));

}  // namespace Cmd
