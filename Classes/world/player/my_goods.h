// What the main player has, for those who keep an item by its uuid.
#pragma once

#include <string_view>

class CGoods;

// In his bag or worn. Null when he has it no more, and without a main player.
CGoods* FindMyGoods(std::string_view uuid);
