// What the main player has, for those who don't hold him.
#pragma once

#include <string_view>

class CGoods;

// In his bag or worn. Null when he has it no more, and without a main player.
CGoods* FindMyGoods(std::string_view uuid);
// One of his variables. 0 when it isn't set, and without a main player.
int GetMyVarInt(std::string_view variable);
