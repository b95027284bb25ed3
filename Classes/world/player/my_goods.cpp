/*
 * Looks up an item or a number variable of the main player, giving null or 0 while there is none.
 */
#include "Classes/world/player/my_goods.h"

#include "Classes/world/game.h"
#include "Classes/world/player/player.h"

CGoods* FindMyGoods(std::string_view uuid)
{
    const CPlayer* player = GetMainPlayer();
    return player ? player->GetGoodsByID(uuid) : nullptr;
}

int GetMyVarInt(std::string_view variable)
{
    const CPlayer* player = GetMainPlayer();
    return player ? player->GetVarInt(variable) : 0;
}
