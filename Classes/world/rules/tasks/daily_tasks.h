// What the main player can do and collect each day, as the daily pages list it: his daily tasks, and beside
// them the rewards of the month card, stamina at noon and in the evening, and that of an activity.
#pragma once

#include <string>
#include <vector>

#include "Classes/world/rules/tasks/task_rewards.h"

class CPlayer;

struct DailyTask {
    enum State { kRunning = 1, kFinished = 2, kCollected = 4, kNoCard = 7, kCardRunsOut = 8, kClosed = 9 };
    // What isn't a task is one of these.
    enum Id { kMonthCard = 300017, kNoonStamina = 300018, kActivity = 300019, kEveningStamina = 300040 };

    bool IsFixed() const
    {
        return id == kMonthCard || id == kNoonStamina || id == kActivity || id == kEveningStamina;
    }

    int id = 0;
    int type = 0;
    int state = kRunning;
    int progress = 0;
    int total = 0;
    int order = 0;
    int points = 0;  // of activity that it brings
    std::string name;
    std::string goal;
    TaskRewards rewards;
};

// What can be collected comes first.
std::vector<DailyTask> ListDailyTasks(const CPlayer& player);
// As the page with the activity points lists them: what has been collected stays, at the end, and of tasks
// that follow each other only one is there.
std::vector<DailyTask> ListActivityTasks(const CPlayer& player);
