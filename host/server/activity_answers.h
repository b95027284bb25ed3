// The activities of data/activities.xml, for other areas.
#pragma once

#include "host/server/player.h"

namespace host {

// The one that counts stages.
inline constexpr int kStageActivity = 9001;
// Tells a client that has come into the game what there is.
void announceActivities(Player& player);
// The player has come so far in one, and can claim what he has reached.
void advanceActivity(Player& player, int activity, int steps);

}  // namespace host
