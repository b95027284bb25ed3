// Which kind of story talk runs.
#pragma once

#include "Classes/world/role_state.h"

// Scripts know the names and the numbers.
enum ETALKSTATE : int {
    ET_TALK_NONE = 0,
    ET_TALK_MAINPLAYER = 1,
    ET_TALK_NPC = 2,
    ET_TALK_FULLSCREEN = 3,
    ET_TALK_HEADTALK = 4,
    ET_TALK_FIXPOSTALK = 5,
};

inline ETALKSTATE getTalkState()
{
    return static_cast<ETALKSTATE>(GetRoleState().m_eTalkState);
}

inline void setTalkState(ETALKSTATE state)
{
    GetRoleState().m_eTalkState = state;
}
