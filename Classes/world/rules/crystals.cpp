/*
 * Tells which of four elements a crystal in an item's holes gives, by looking for a fixed piece of
 * text in the gem's name, and asks this of three pieces that the main player wears. The answer is
 * an index into the list of names, so 0 counts as a crystal and -1 as none.
 */
#include "Classes/world/rules/crystals.h"

#include <array>
#include <cstring>

#include "Classes/session/game.h"
#include "Classes/world/objects/goods.h"
#include "Classes/world/player/player.h"

int CrystalElementOf(const CGoods* item)
{
    // What their names contain, by element.
    static constexpr std::array kNames = {"huoyanjingshi", "leitingjingshi", "bingshuangjingshi",
                                          "andujingshi"};
    int found = -1;
    for (const EGoodProperty hole :
         {EGP_HOLE_GEM_1, EGP_HOLE_GEM_2, EGP_HOLE_GEM_3, EGP_HOLE_GEM_4, EGP_HOLE_GEM_5, EGP_HOLE_GEM_6,
          EGP_HOLE_GEM_7, EGP_HOLE_GEM_8, EGP_HOLE_WEAPEAN}) {
        // Stays null without an item or for an empty hole; the loop's condition tests that before
        // strstr reads it.
        const char* gem = item && item->getEGP(hole) != 0 ? item->GetHoleGoodsOriname(hole) : nullptr;
        for (int element = 0; gem && element < std::ssize(kNames); ++element)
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
