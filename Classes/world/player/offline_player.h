// A copy of another role that fights without its owner: a mercenary, a partner, an opponent of the ladder.
#pragma once

#include "Classes/world/player/player.h"

class COfflinePlayer : public CPlayer {
public:
    COfflinePlayer();

    bool IsHiredShape() const override { return true; }
    // Has it fight by itself.
    void StartAI();
};
