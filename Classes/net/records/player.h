// What a player asks about his items, and tells of his titles.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

struct [[gnu::packed]] tagUseGoods : GameMsg<16> {
    char uuid[64]{};
    uint32_t count = 0;
};
static_assert(sizeof(tagUseGoods) == 85);

struct [[gnu::packed]] tagTakeUpEquip : GameMsg<17> {
    char uuid[64]{};
};
static_assert(sizeof(tagTakeUpEquip) == 81);

struct [[gnu::packed]] tagTakeDownEquip : GameMsg<18> {
    char uuid[64]{};
};
static_assert(sizeof(tagTakeDownEquip) == 81);

struct [[gnu::packed]] tagPickUpGoodsInRegion : GameMsg<71> {
    char unused[64]{};
    char uuid[64]{};
    uint32_t unused2 = 0;
};
static_assert(sizeof(tagPickUpGoodsInRegion) == 149);

// So many stUseTitle follow.
struct [[gnu::packed]] tagSyscTitle : GameMsg<145> {
    uint32_t playerId = 0;
    uint32_t count = 0;
};
static_assert(sizeof(tagSyscTitle) == 25);

// What has become of a player's titles: so many stUseTitle follow.
struct [[gnu::packed]] tagUpdateUsingTitle : GameMsg<144> {
    enum : uint32_t { kSet, kReplaceAll, kDelete };

    uint32_t operation = 0;
    uint32_t playerId = 0;
    int32_t count = 0;
};
static_assert(sizeof(tagUpdateUsingTitle) == 29);

// The next floor of the endless tower.
struct [[gnu::packed]] tagNextFloor : GameMsgEx<284> {};
static_assert(sizeof(tagNextFloor) == 21);

}  // namespace Cmd
