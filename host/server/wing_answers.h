// The player's wings, for other areas.
#pragma once

#include "host/server/player.h"

namespace host {

// He knows his wings when he enters the game, but not what they add together.
void greetWithWings(Player& player);

}  // namespace host
