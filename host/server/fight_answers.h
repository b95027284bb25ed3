// How fights end, for all areas that have some.
#pragma once

#include <functional>

#include "host/server/player.h"

namespace host {

// The client tells how the fight of this visit has ended, and tells it again until it has an answer. `pay`
// gives what that brings, and shows it, once.
void judge(Player& player, const std::function<void()>& pay);
// What is bought in a fight, and to rise again, costs its first price in the next scene.
void forgetWares(Player& player);

}  // namespace host
