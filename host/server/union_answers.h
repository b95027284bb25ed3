// The player's union, for other areas.
#pragma once

#include <optional>

#include "host/server/player.h"

namespace host {

// What has happened in it, when he enters the game.
void greetWithUnion(Player& player);
// What he has given to it and not yet spent; the union's hall shows this, the other screens his variable.
void tellContribution(Player& player);
// It gets so much by his doing.
void addToFunds(Player& player, uint32_t funds);
// Its shop, which asks so many percent of each price. Level 0 without a union.
struct UnionShop {
    int level = 0;
    int percent = 100;
};
UnionShop shopOfUnion(const Player& player);
// Another member of it, ready to fight.
std::optional<Role> findUnionMember(const Player& player, uint32_t id);

}  // namespace host
