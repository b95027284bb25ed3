/*
 * Looks through an item's gem holes for a crystal, known by a piece of its name, and checks three
 * worn pieces of the main player for one. The element is the position of the name in the list,
 * which callers compare with 0 or more.
 */
#include "Classes/world/rules/gear/crystals.h"

#include <array>
#include <cstring>

#include "Classes/world/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/gear/gem_values.h"

int CrystalElementOf(const CGoods* item)
{
    // What their names contain, by element.
    static constexpr std::array kNames = {"huoyanjingshi", "leitingjingshi", "bingshuangjingshi",
                                          "andujingshi"};
    // A later hole overwrites an earlier one, so the last crystal decides.
    int found = -1;
    for (const EGoodProperty hole : kGemHoles) {
        // Not null even without an item, so strstr can read it unchecked.
        const char* gem = item ? GemInHole(*item, hole) : "";
        for (int element = 0; element < std::ssize(kNames); ++element)
            if (std::strstr(gem, kNames[element]))
                found = element;
    }
    return found;
}

bool CheckHaveJiShi()
{
    const CPlayer* player = GetMainPlayer();
    return player &&
           (CrystalElementOf(player->GetWeapon()) >= 0 || CrystalElementOf(player->GetRing()) >= 0 ||
            CrystalElementOf(player->GetNeckLace()) >= 0);
}
