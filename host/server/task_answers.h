// Tasks that ask for a stage.
#pragma once

#include "host/server/player.h"

namespace host {

// It is won, and the task done.
void finishTaskOf(Player& player, int stage);

}  // namespace host
