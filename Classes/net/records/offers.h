// Offers of a few days: the plan for growing up, the first seven days, and the box of the five gods.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// Opens the box, or buys what lies in it. The answer to both is a tagChargeBox.
struct [[gnu::packed]] tagOpenChargeBox : GameMsgEx<442> {};
ON_WIRE(tagOpenChargeBox, 21);
struct [[gnu::packed]] tagBuyChargeBox : GameMsgEx<443> {};
ON_WIRE(tagBuyChargeBox, 21);

struct [[gnu::packed]] tagChargeBox : GameMsgEx<441> {
    uint32_t reserved = 0;
    int32_t id = 0;  // its row of the table
    int32_t state = 0;
    int32_t price = 0;  // gold
    int32_t amount = 0;
    int32_t endTime = 0;  // s, of the server's calendar
};
ON_WIRE(tagChargeBox, 45, AT(25, id), AT(29, state), AT(33, price), AT(37, amount), AT(41, endTime));

// Asks for what the first seven days offer; and the answer, with so many entries behind it.
struct [[gnu::packed]] tagSevenDaysGifts : GameMsgEx<444> {
    struct [[gnu::packed]] Entry {
        int32_t row;
        int32_t goal;
        int32_t progress;
        int32_t day;   // 1 to 7
        int32_t kind;  // 1 to 3 tasks, 4 a sale
        int32_t state;
    };
    int32_t count = 0;
};
ON_WIRE(tagSevenDaysGifts, 25, AT(21, count));
ON_WIRE(tagSevenDaysGifts::Entry, 24, AT(0, row), AT(4, goal), AT(8, progress), AT(12, day), AT(16, kind),
        AT(20, state));

// Buys the goods of a day; and the answer.
struct [[gnu::packed]] tagBuySevenDaysGoods : GameMsgEx<445> {
    enum : int32_t { kFailed, kBought };
    uint32_t row = 0;
    int32_t result = 0;
};
ON_WIRE(tagBuySevenDaysGoods, 29, AT(21, row), AT(25, result));

// Tasks of the first seven days that the player holds: so many tagTaskEntry follow.
struct [[gnu::packed]] tagSevenDaysTasks : GameMsgEx<446> {
    int32_t count = 0;
};
ON_WIRE(tagSevenDaysTasks, 25, AT(21, count));

// Buys the plan for growing up; and the answer.
struct [[gnu::packed]] tagBuyGrowUpPlan : GameMsgEx<450> {
    int32_t result = 0;  // 1 for done; -1 to -4 say why not
};
ON_WIRE(tagBuyGrowUpPlan, 25, AT(21, result));

// Takes the gold of one of its steps; and the answer.
struct [[gnu::packed]] tagTakeGrowUpStep : GameMsgEx<451> {
    uint32_t step = 0;
    int32_t result = 0;  // 1 for done; -1 and -2 say why not
};
ON_WIRE(tagTakeGrowUpStep, 29, AT(21, step), AT(25, result));

}  // namespace Cmd
