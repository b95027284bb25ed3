// The offers for new players, for other areas.
#pragma once

#include "host/server/player.h"

namespace host {

// When he enters the game.
void greetWithOffers(Player& player);
// False for what is no task of the first seven days.
bool handInSevenDaysTask(Player& player, int id);
// Tells what a win has changed of those tasks.
void tellSevenDays(Player& player);

}  // namespace host
