// The way out of the endless tower.
#pragma once

#include "host/server/player.h"

namespace host {

// The player takes it, if that is where he was.
void leaveTower(Player& player);

}  // namespace host
