// Which of two pieces of equipment is the better one.
#pragma once

#include <map>

#include "Classes/data/good_property.h"

class CGoods;

enum class EquipVerdict { Unclear = -1, Better = 1, Worse = 2, Equal = 3 };

// Says it of the candidate: by its base properties, then by its extra ones. Unclear without one of them.
EquipVerdict CheckGoodsBetter(const CGoods* worn, const CGoods* candidate);

// Those that it has.
std::map<EGoodProperty, unsigned> GetEquipBaseProperty(const CGoods& piece);
// What its extra properties are worth.
int GetFuJiaPropertyToPower(const CGoods& piece);
