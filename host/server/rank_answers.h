// Lists of the player and the made-up ones, for all areas that have one.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "host/server/player.h"

namespace host {

// Variables: how many monsters he has felled in the stages he won, and what they count.
inline constexpr const char* kFelledToday = "FELLED_TODAY";
inline constexpr const char* kScoreOfFelled = "SCORE_OF_FELLED";
// And what he has won and lost in the ranked arena.
inline constexpr const char* kArenaScore = "ARENA_SCORE";

// The best first, and of equal ones who was here earlier.
struct Place {
    const Role* role;
    int value;
};
std::vector<Place> rankPlayers(const Player& player, const std::function<int(const Role&)>& value);
// From 1 on.
int placeOf(const std::vector<Place>& places, const Role& role);
// The row of a table for a place, between the first and the last one that these columns name; "" without any.
std::string rowOfPlace(const zConfigTable& prizes, int place, const char* first, const char* last);
// The player's points, a variable, are paid for when a period ends, and begin at 0 again. The present one
// began at `start`. Who was away when it did is paid when he comes back.
void settle(Player& player, const char* points, uint32_t start, const std::function<void()>& pay);

}  // namespace host
