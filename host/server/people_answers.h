// The player's friends, for other areas.
#pragma once

#include "host/server/player.h"

namespace host {

// And the names that he has blocked, as his own client learns of them.
Json describeFriends(const Player& player);

}  // namespace host
