// Tasks, and what the server has the player read.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

struct [[gnu::packed]] tagUpdateQuest : GameMsg<94> {
    uint32_t task;
    uint32_t add;  // to its progress
    uint32_t state;
};
static_assert(sizeof(tagUpdateQuest) == 29);

// The same for a task that is new, and a stage that it opens.
struct [[gnu::packed]] tagNewUpdateQuest : GameMsg<133> {
    uint32_t map;
    uint32_t stage;
    uint32_t task;
    uint32_t add;
    uint32_t state;
};
static_assert(sizeof(tagNewUpdateQuest) == 37);

struct [[gnu::packed]] tagTaskEntry {
    int32_t id;
    int32_t progress;
    int32_t state;
    int32_t star;
    int32_t maxProgress;
    int32_t extra[3];
    uint8_t flag;
    uint8_t reserved[3];
};
static_assert(sizeof(tagTaskEntry) == 36);

// So many tagTaskEntry follow.
struct [[gnu::packed]] tagFreshDailyTask : GameMsgEx<270> {
    int32_t count;
};
static_assert(sizeof(tagFreshDailyTask) == 25);

// For the bar of announcements. Without a text id, the text follows.
struct [[gnu::packed]] tagSysNotify : GameMsg<99> {
    uint32_t textId;
    uint32_t times;
    uint32_t count;  // of the arguments
    char arguments[5][128];
    int32_t length;
};
static_assert(sizeof(tagSysNotify) == 673);

struct [[gnu::packed]] tagShowGameNotify : GameMsg<25> {
    uint32_t textId;
    uint32_t colour;
    uint32_t kind;  // 3: it also stays on the scene's panel
    uint32_t count;
    char arguments[2][128];
};
static_assert(sizeof(tagShowGameNotify) == 289);

}  // namespace Cmd
