// Teams that others gather, for those who ask for a stage themselves.
#pragma once

namespace host {

struct Player;

// Of those that still gather for this stage the one with the strongest captain takes him along. Nothing
// happens for scenes without teams, or when he has one.
void joinAnyTeam(Player& player, int scene);

}  // namespace host
