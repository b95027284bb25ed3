// The tasks that the main player can work on now, as screens list them.
#pragma once

#include <string>
#include <vector>

#include "Classes/world/rules/tasks/task_rewards.h"

class CPlayer;

struct ListedTask {
    int id = 0;
    int type = 0;   // of TaskType
    int state = 0;  // of taskItem
    int stars = 0;  // of a bounty
    bool isGift = false;
    std::string title;  // its name with the kind of task it is
    std::string goal;
    int progress = 0;
    int total = 0;
    int order = 0;
    TaskRewards rewards;
};

// What can be handed in comes first.
std::vector<ListedTask> ListTasks(const CPlayer& player);
