// Carts with supplies: the player escorts his own, and robs those of others.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

struct [[gnu::packed]] tagGetDartVehicles : GameMsgEx<100> {};
ON_WIRE(tagGetDartVehicles, 21);
struct [[gnu::packed]] tagRefreshDartVehicles : GameMsgEx<102> {};
ON_WIRE(tagRefreshDartVehicles, 21);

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
ON_WIRE(tagDartVehicleInfo, 29, AT(21, count), AT(25, escortsLeft));
ON_WIRE(tagDartVehicleInfo::Cart, 8, AT(0, star), AT(4, state));

// He sets out; the server then changes the scene.
struct [[gnu::packed]] tagBeginEscort : GameMsgEx<103> {
    uint32_t avoidsWar = 0;  // nobody can attack his cart
    int32_t star = 0;
    uint32_t length = 0;
    // What is announced follows, with its ending zero.
};
ON_WIRE(tagBeginEscort, 33, AT(21, avoidsWar), AT(25, star), AT(29, length));

struct [[gnu::packed]] tagGetRobberList : GameMsgEx<104> {};
ON_WIRE(tagGetRobberList, 21);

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
ON_WIRE(tagRobberList, 29, AT(21, count), AT(25, robberiesLeft));
ON_WIRE(tagRobberList::Cart, 45, AT(0, star), AT(8, owner), AT(41, ownerId));

struct [[gnu::packed]] tagRobCart : GameMsgEx<107> {
    int32_t star = 0;
    int32_t ownerId = 0;
};
ON_WIRE(tagRobCart, 29, AT(21, star), AT(25, ownerId));

// Asks for so many more, escorts or robberies; the same number answers with how many are left now.
struct [[gnu::packed]] tagBuyProtectTimes : GameMsgEx<108> {
    int32_t times = 1;
};
ON_WIRE(tagBuyProtectTimes, 25, AT(21, times));
struct [[gnu::packed]] tagBuyRobberTimes : GameMsgEx<109> {
    int32_t times = 1;
};
ON_WIRE(tagBuyRobberTimes, 25, AT(21, times));

}  // namespace Cmd
