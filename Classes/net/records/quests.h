// Tasks, and what the server has the player read.
#pragma once

#include "Classes/net/record.h"

namespace Cmd {

struct [[gnu::packed]] tagUpdateQuest : GameMsg<94> {
    uint32_t task;
    uint32_t add;  // to its progress
    uint32_t state;
};
ON_WIRE(tagUpdateQuest, 29, AT(17, task), AT(21, add), AT(25, state));

// The same for a task that is new, and a stage that it opens.
struct [[gnu::packed]] tagNewUpdateQuest : GameMsg<133> {
    uint32_t map;
    uint32_t stage;
    uint32_t task;
    uint32_t add;
    uint32_t state;
};
ON_WIRE(tagNewUpdateQuest, 37, AT(17, map), AT(21, stage), AT(25, task), AT(29, add), AT(33, state));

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
ON_WIRE(tagTaskEntry, 36, AT(0, id), AT(4, progress), AT(8, state), AT(12, star), AT(16, maxProgress),
        AT(20, extra), AT(32, flag));

// So many tagTaskEntry follow.
struct [[gnu::packed]] tagFreshDailyTask : GameMsgEx<270> {
    int32_t count;
};
ON_WIRE(tagFreshDailyTask, 25, AT(21, count));

// For the bar of announcements. Without a text id, the text follows.
struct [[gnu::packed]] tagSysNotify : GameMsg<99> {
    uint32_t textId;
    uint32_t times;
    uint32_t count;  // of the arguments
    char arguments[5][128];
    int32_t length;
};
ON_WIRE(tagSysNotify, 673, AT(17, textId), AT(21, times), AT(25, count), AT(29, arguments), AT(669, length));

struct [[gnu::packed]] tagShowGameNotify : GameMsg<25> {
    uint32_t textId;
    uint32_t colour;
    uint32_t kind;  // 3: it also stays on the scene's panel
    uint32_t count;
    char arguments[2][128];
};
ON_WIRE(tagShowGameNotify, 289, AT(17, textId), AT(21, colour), AT(25, kind), AT(29, count),
        AT(33, arguments));

}  // namespace Cmd
