// Calls of the scripts that everybody shares. Nothing comes of them while the game starts up.
#pragma once

#include "Classes/lua/lua_script.h"
#include "Classes/world/game.h"

// What a function of the public script gives.
inline int ScriptedNumber(const char* function)
{
    return callIn(GetPublicScript(), function);
}

// A guide is a function of the common page script that leads the player to something. False when it failed.
template <class... Arguments>
bool RunGuide(const char* guide, const Arguments&... arguments)
{
    CToLuaScript* script = GetCommonPageScript();
    if (!guide || !*guide || !script)
        return false;
    script->call(guide, arguments...);
    return script->hasLastCallWorked();
}
