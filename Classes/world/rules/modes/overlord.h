// The overlord's fight: one player, whom a ghost makes stronger, against all others of his scene.
#pragma once

#include "ga/types.h"

class CScene;

// Null unless the current scene is one for such fights.
CScene* GetOverlordScene();

// Makes the player with this id the overlord, by the numbers that the buffs take, and all others his enemies.
// If they begin anew, everybody has his strength back.
void SetBaWangState(unsigned overlordId, bool beginsAnew, float attack, float size, unsigned duration,
                    int ghost);
// Nobody is the overlord, and nothing is left of his fight.
void ClearBawangState();

// Whether a fight can be entered at this second of the day, by the table of its two periods.
struct OverlordGate {
    enum State { kNotYet, kIsOver, kOpensSoon, kOpen };

    State state;
    int secondsLeft = 0;  // until it opens soon
};
OverlordGate GetOverlordGate(int second);
