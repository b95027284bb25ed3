// The task that the main player follows. Its tracker shows it, and some of its steps go by themselves. States
// are those of taskItem.
#pragma once

#include "Classes/world/player/player_records.h"

inline constexpr int kNoTask = 0;
inline constexpr int kLevelLocked = -1;  // the next one needs a higher level

struct TrackedTask {
    bool operator==(const TrackedTask&) const = default;

    // His main task, or the one after it.
    void SetMinimapTask();
    // A main task gives way only to another one.
    void SetQuestNameByQuestId(int task, int newState);
    // Nothing for another one.
    void SetQuestState(int task, int newState);
    // Looks for the next one when this has come to its end.
    void Refresh();

    int id = kNoTask;
    int state = taskItem::kAcceptable;
    int shown = kNoTask;  // itself, or the next one
    int needLevel = 0;    // the lowest that a locked one needs

private:
    void setState(int newState);
};
