// Crystals: the gems that give a blow an element.
#pragma once

class CGoods;

// Of an item's last crystal: 0 fire, 1 thunder, 2 frost, 3 poison. -1 without one.
int CrystalElementOf(const CGoods* item);
// Whether there is one in the main player's weapon, ring or necklace.
bool CheckHaveJiShi();
