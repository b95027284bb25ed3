// What scripts wait for in a fight, whether they are suspended for it or have a function called.
#pragma once

#include "Classes/world/world_types.h"

// Also for a shape that is gone, or uses none.
bool IsSkillOver(ShapeRef user);
bool IsMainPlayersSkillOver();

// Shows the button over a monster, and finds out what becomes of it.
class FreeUseWatch {
public:
    enum class Outcome { None, Pressed, MonsterGone, PlayerGone, WalkedAway };

    // Without that monster it counts as pressed. `name` is the wait's, for the log.
    FreeUseWatch(uint32_t monsterId, const char* name);

    void OnPress(uint32_t shapeId);
    // Once a frame. The button goes when the player walks away, and with `isCancelled`.
    Outcome Poll(bool isCancelled);

private:
    Outcome logged(Outcome outcome) const;

    const ShapeRef m_monster;
    const char* const m_name;
    bool m_isPressed = false;
};
