// What bosses leave, for other areas.
#pragma once

#include <string>

#include "host/server/player.h"

namespace host {

// Gives it, "exp:3000@gift_box:1", and lets the client tally it.
void leaveLoot(Player& player, const std::string& goods);
// The same for the goods "a#b", so many times.
void leaveLootOf(Player& player, const std::string& keys, int times);

}  // namespace host
