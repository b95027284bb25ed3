// Carts with supplies: the player escorts his own, and robs those of others.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

struct [[gnu::packed]] tagGetDartVehicles : GameMsgEx<100> {};
struct [[gnu::packed]] tagRefreshDartVehicles : GameMsgEx<102> {};

// The carts that he may choose from.
struct [[gnu::packed]] tagDartVehicleInfo : GameMsgEx<101> {
    struct [[gnu::packed]] Cart {
        int32_t star = 0;
        int32_t state = 0;  // 1: it can't set out
    };

    uint32_t count = 0;
    int32_t escortsLeft = 0;
    // The carts follow.
};
static_assert(sizeof(tagDartVehicleInfo) == 29);

// He sets out; the server then changes the scene.
struct [[gnu::packed]] tagBeginEscort : GameMsgEx<103> {
    uint32_t avoidsWar = 0;  // nobody can attack his cart
    int32_t star = 0;
    uint32_t length = 0;
    // What is announced follows, with its ending zero.
};
static_assert(sizeof(tagBeginEscort) == 33);

struct [[gnu::packed]] tagGetRobberList : GameMsgEx<104> {};

// The carts on the road.
struct [[gnu::packed]] tagRobberList : GameMsgEx<105> {
    struct [[gnu::packed]] Cart {
        int32_t star = 0;
        uint32_t unused = 0;
        char owner[33]{};
        int32_t ownerId = 0;
    };

    uint32_t count = 0;
    int32_t robberiesLeft = 0;
    // The carts follow.
};
static_assert(sizeof(tagRobberList) == 29 && sizeof(tagRobberList::Cart) == 45);

struct [[gnu::packed]] tagRobCart : GameMsgEx<107> {
    int32_t star = 0;
    int32_t ownerId = 0;
};
static_assert(sizeof(tagRobCart) == 29);

// Asks for so many more, escorts or robberies; the same number answers with how many are left now.
struct [[gnu::packed]] tagBuyProtectTimes : GameMsgEx<108> {
    int32_t times = 1;
};
struct [[gnu::packed]] tagBuyRobberTimes : GameMsgEx<109> {
    int32_t times = 1;
};
static_assert(sizeof(tagBuyProtectTimes) == 25 && sizeof(tagBuyRobberTimes) == 25);

}  // namespace Cmd
