// The extra properties that a piece of equipment was made with or washed to, as texts.
#pragma once

#include <string>
#include <string_view>

#include "Classes/data/good_property.h"

class CGoods;

// By its name in the tables, such as "EGP_EXTRA_HP"; 0 for others.
int FindExtraProperty(std::string_view name);
// The text of a kind from EGP_EXTRA_HP to EGP_EXTRA_DEF_EX; that of a nameless thing for others.
int TypeObtain(int kind);
// The whole line, by the text of its kind. It marks a value that is the best there is for its colour.
std::string SetTextPublic(const CGoods& item, int textId, float value, EGoodProperty colour);
