// What the handlers of a scene's messages share: finding who is meant, and doubting what others have sent.
#pragma once

#include <cmath>
#include <cstdint>

#include "Classes/world/world_types.h"

// Whether it can be a place, a speed or a direction. Other players write some of these numbers.
template <class... Numbers>
bool AreSane(Numbers... numbers)
{
    constexpr float kLargest = 1e6f;
    return ((std::abs(numbers) < kLargest) && ...);
}

// Of the current scene; null for one that isn't there.
CShape* FindShape(uint32_t type, uint32_t id);
// Also null for one without health.
CShape* FindLivingShape(uint32_t type, uint32_t id);
// Also null for the main player.
CPlayer* FindOtherPlayer(uint32_t id);

// A player's spirit comes along.
void PlaceShape(CShape& shape, float x, float y);
// Of the players and monsters of the current scene.
void AllShapeCanBeAttack(bool can);
