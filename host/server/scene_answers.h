// The made-up players who come into the player's scene.
#pragma once

#include "host/server/player.h"

namespace host {

void showNeighbour(Player& player, const Neighbour& neighbour);
// He fights there, too, if the scene's script lets him.
void showFighter(Player& player, const Neighbour& neighbour);

}  // namespace host
