// Offers of a few days: the plan for growing up, the first seven days, and the box of the five gods.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// Opens the box, or buys what lies in it. The answer to both is a tagChargeBox.
struct [[gnu::packed]] tagOpenChargeBox : GameMsgEx<442> {};
struct [[gnu::packed]] tagBuyChargeBox : GameMsgEx<443> {};
static_assert(sizeof(tagOpenChargeBox) == 21 && sizeof(tagBuyChargeBox) == 21);

struct [[gnu::packed]] tagChargeBox : GameMsgEx<441> {
    uint32_t reserved = 0;
    int32_t id = 0;  // its row of the table
    int32_t state = 0;
    int32_t price = 0;  // gold
    int32_t amount = 0;
    int32_t endTime = 0;  // s, of the server's calendar
};
static_assert(sizeof(tagChargeBox) == 45);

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
static_assert(sizeof(tagSevenDaysGifts) == 25 && sizeof(tagSevenDaysGifts::Entry) == 24);

// Buys the goods of a day; and the answer.
struct [[gnu::packed]] tagBuySevenDaysGoods : GameMsgEx<445> {
    enum : int32_t { kFailed, kBought };
    uint32_t row = 0;
    int32_t result = 0;
};
static_assert(sizeof(tagBuySevenDaysGoods) == 29);

// Tasks of the first seven days that the player holds: so many tagTaskEntry follow.
struct [[gnu::packed]] tagSevenDaysTasks : GameMsgEx<446> {
    int32_t count = 0;
};
static_assert(sizeof(tagSevenDaysTasks) == 25);

// Buys the plan for growing up; and the answer.
struct [[gnu::packed]] tagBuyGrowUpPlan : GameMsgEx<450> {
    int32_t result = 0;  // 1 for done; -1 to -4 say why not
};
static_assert(sizeof(tagBuyGrowUpPlan) == 25);

// Takes the gold of one of its steps; and the answer.
struct [[gnu::packed]] tagTakeGrowUpStep : GameMsgEx<451> {
    uint32_t step = 0;
    int32_t result = 0;  // 1 for done; -1 and -2 say why not
};
static_assert(sizeof(tagTakeGrowUpStep) == 29);

}  // namespace Cmd
