// Which places of the spirit team a player has opened.
#pragma once

#include "Classes/data/sprite_data.h"

class CPlayer;

bool IsPositionOpen(const CSpriteData::tagPosInfo& place, const CPlayer& player);
// Of the three for fighting spirits, or else of the six for those that stand ready.
int CountOpenSpiritPlaces(const CPlayer& player, bool fighting);
