#include "Classes/world/rules/crystals.h"

#include <algorithm>
#include <cstring>

#include "Classes/session/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"

namespace {

bool holdsCrystal(const CGoods* item)
{
    for (int hole = EGP_HOLE_WEAPEAN; item && hole <= EGP_HOLE_GEM_8; ++hole) {
        const char* name = item->GetHoleGoodsOriname(static_cast<EGoodProperty>(hole));
        if (name &&
            std::ranges::any_of(kCrystalNames, [&](const char* part) { return std::strstr(name, part); }))
            return true;
    }
    return false;
}

}  // namespace

bool CheckHaveJiShi()
{
    const CPlayer* player = GetMainPlayer();
    return player && (holdsCrystal(player->GetWeapon()) || holdsCrystal(player->GetRing()) ||
                      holdsCrystal(player->GetNeckLace()));
}
