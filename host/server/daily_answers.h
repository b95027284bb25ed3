// Daily tasks and bounties, for other areas.
#pragma once

#include "host/server/player.h"

namespace host {

void sendDailyTasks(Player& player);
// False for what is no bounty, and no daily task either.
bool acceptBounty(Player& player, int id);
bool handInErrand(Player& player, int id);
// A win counts for them, too.
void countWin(Player& player, int stage);

}  // namespace host
