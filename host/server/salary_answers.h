// The tasks that bring salary, for other areas.
#pragma once

#include <string>

#include "host/server/player.h"

namespace host {

// Lists them.
void sendSalaryTasks(Player& player);
// False for what brings none.
bool handInSalaryTask(Player& player, int id);
// A win counts for them, too.
void countForSalary(Player& player, int stage);
// Which of his exchanges, counted from 1, has brought this code; 0 when none has.
int exchangeWithCode(Player& player, const std::string& code);
// What its code stands for.
bool giveExchanged(Player& player, int exchange);

}  // namespace host
