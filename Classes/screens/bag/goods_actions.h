// What a player does with his goods, from their description or from the prompt that offers them.
#pragma once

#include <string>

class CGoods;

// Tells him what keeps him from using them, if anything does.
bool RefuseToUse(const CGoods& goods);
// One of them: by a request, by the guide that their table names, or as a blueprint.
void UseOne(const CGoods& goods);
