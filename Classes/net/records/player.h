// What a player asks about his items, and tells of his titles.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

struct [[gnu::packed]] tagUseGoods : GameMsg<16> {
    char uuid[64]{};
    uint32_t count = 0;
};
ON_WIRE(tagUseGoods, 85, AT(17, uuid), AT(81, count));

struct [[gnu::packed]] tagTakeUpEquip : GameMsg<17> {
    char uuid[64]{};
};
ON_WIRE(tagTakeUpEquip, 81, AT(17, uuid));

struct [[gnu::packed]] tagTakeDownEquip : GameMsg<18> {
    char uuid[64]{};
};
ON_WIRE(tagTakeDownEquip, 81, AT(17, uuid));

struct [[gnu::packed]] tagPickUpGoodsInRegion : GameMsg<71> {
    char unused[64]{};
    char uuid[64]{};
    uint32_t unused2 = 0;
};
ON_WIRE(tagPickUpGoodsInRegion, 149, AT(81, uuid));

// So many stUseTitle follow.
struct [[gnu::packed]] tagSyscTitle : GameMsg<145> {
    uint32_t playerId = 0;
    uint32_t count = 0;
};
ON_WIRE(tagSyscTitle, 25, AT(17, playerId), AT(21, count));

// What has become of a player's titles: so many stUseTitle follow.
struct [[gnu::packed]] tagUpdateUsingTitle : GameMsg<144> {
    enum : uint32_t { kSet, kReplaceAll, kDelete };

    uint32_t operation = 0;
    uint32_t playerId = 0;
    int32_t count = 0;
};
ON_WIRE(tagUpdateUsingTitle, 29, AT(17, operation), AT(21, playerId), AT(25, count));

// The next floor of the endless tower.
struct [[gnu::packed]] tagNextFloor : GameMsgEx<284> {};
ON_WIRE(tagNextFloor, 21);

}  // namespace Cmd
