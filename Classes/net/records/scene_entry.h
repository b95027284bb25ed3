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
static_assert(sizeof(tagRequestGoToCopyRoom) == 78);

// Asks for a trial or an elite stage; the server answers by sending the player there.
struct [[gnu::packed]] tagRequestScene : GameMsgEx<39> {
    uint32_t sceneid;
    uint32_t level;
};
static_assert(sizeof(tagRequestScene) == 29);

// The client has built the scene.
struct [[gnu::packed]] tagEnteredScene : GameMsg<64> {
    int32_t sceneobjectid;
    int32_t sceneType;
    uint32_t hp;
    uint32_t mp;
};
static_assert(sizeof(tagEnteredScene) == 33);

// A client has loaded it, and its player can be seen.
struct [[gnu::packed]] tagPlayerLoadingFinished : GameMsg<23> {
    uint32_t sceneid;
    uint32_t maxplayersync;
    uint32_t id;
    char name[32];
};
static_assert(sizeof(tagPlayerLoadingFinished) == 61);

// The server sends the player elsewhere.
struct [[gnu::packed]] tagChangeScene : GameMsgEx<28> {
    int32_t sceneid;
    uint32_t delay;  // ms
};
static_assert(sizeof(tagChangeScene) == 29);

}  // namespace Cmd
