// What a player does with a piece of equipment. He is told what keeps him from it.
#pragma once

#include <string>

// Wears a piece of the bag. It first offers to carry over what he has put into the one that it replaces.
void TakeUpEquip(const std::string& uuid);
// Wears it whatever it replaces.
void TrueTakeUpEquip(const std::string& uuid);
// The bare request.
void RequestToWear(const std::string& uuid);
// False when the bag has no room.
bool TakeDownEquip(const std::string& uuid);
// Asks, with a list of what it gives back.
void FenJieGoods(const std::string& uuid);
