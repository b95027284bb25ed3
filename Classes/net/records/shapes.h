// Who stands in a scene that several players share.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// The body follows: a protomsg::Playerinfo for a player, JSON for a monster.
struct [[gnu::packed]] tagShapeAdd : GameMsg<21> {
    uint32_t sceneobjectid;
    uint32_t value;  // a monster's row of the table; whether a player is seen
    uint32_t type;
    uint32_t id;
    char name[32];
    float x;
    float y;
    char reserved[20];
    uint32_t bornEffect;
    uint32_t length;
};
static_assert(sizeof(tagShapeAdd) == 101);

// A player has left.
struct [[gnu::packed]] tagShapeDel : GameMsg<22> {
    uint32_t id;
};
static_assert(sizeof(tagShapeDel) == 21);

}  // namespace Cmd
