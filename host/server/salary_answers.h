// The tasks that bring salary, for other areas.
#pragma once

#include "host/server/player.h"

namespace host {

// Lists them.
void sendSalaryTasks(Player& player);
// False for what brings none.
bool handInSalaryTask(Player& player, int id);
// A win counts for them, too.
void countForSalary(Player& player, int stage);

}  // namespace host
