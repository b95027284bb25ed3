// The buffs of an actor, with the time that each has left.
#pragma once

#include <cstdint>
#include <string>

#include "ga/types.h"

class CShape;

// What an icon says of so many ms.
std::string BuffTimeText(uint32_t left);
// Square icons from the first place on, `step` apart: to the left when it is below 0. Further rows lie below.
void DrawBuffs(const CShape& shape, const RECTF& first, float step, int columns);
