// The partner whom the player has chosen.
#pragma once

#include "host/server/player.h"

namespace host {

// He comes into his stage.
void bringPartner(Player& player);

}  // namespace host
