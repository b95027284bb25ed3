// The player's sprites, for other areas.
#pragma once

#include "host/server/player.h"

namespace host {

// One joins him by itself, with all its stars.
void callSprite(Player& player, int type);
// How strong they are together.
void tellPowerOfSprites(Player& player);

}  // namespace host
