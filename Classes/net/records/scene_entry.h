// How a player gets from one scene into the next.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

// The request for a scene, and its answer.
struct [[gnu::packed]] tagRequestGoToCopyRoom : GameMsg<63> {
    int32_t line;  // answer: 0 for the same as before
    int32_t sceneid;
    int32_t level;
    int32_t sceneobjectid;  // the server's instance of the scene; answer: 0 refused
    int32_t maxplayersync;
    uint32_t id;
    char name[32];
    int32_t sceneType;
    uint8_t result;  // answer: 0 refused
};
ON_WIRE(tagRequestGoToCopyRoom, 78, AT(17, line), AT(21, sceneid), AT(25, level), AT(29, sceneobjectid),
        AT(33, maxplayersync), AT(37, id), AT(41, name), AT(73, sceneType), AT(77, result));

// Asks for a trial or an elite stage; the server answers by sending the player there.
struct [[gnu::packed]] tagRequestScene : GameMsgEx<39> {
    uint32_t sceneid;
    uint32_t level;
};
ON_WIRE(tagRequestScene, 29, AT(21, sceneid), AT(25, level));

// The client has built the scene.
struct [[gnu::packed]] tagEnteredScene : GameMsg<64> {
    int32_t sceneobjectid;
    int32_t sceneType;
    uint32_t hp;
    uint32_t mp;
};
ON_WIRE(tagEnteredScene, 33, AT(17, sceneobjectid), AT(21, sceneType), AT(25, hp), AT(29, mp));

// A client has loaded it, and its player can be seen.
struct [[gnu::packed]] tagPlayerLoadingFinished : GameMsg<23> {
    uint32_t sceneid;
    uint32_t maxplayersync;
    uint32_t id;
    char name[32];
};
ON_WIRE(tagPlayerLoadingFinished, 61, AT(17, sceneid), AT(21, maxplayersync), AT(25, id), AT(29, name));

// The server sends the player elsewhere.
struct [[gnu::packed]] tagChangeScene : GameMsgEx<28> {
    int32_t sceneid;
    uint32_t delay;  // ms
};
ON_WIRE(tagChangeScene, 29, AT(21, sceneid), AT(25, delay));

}  // namespace Cmd
