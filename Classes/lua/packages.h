// What scripts see of the game. The functions themselves are in script/.
#pragma once

struct lua_State;

// In scenes: some global functions. On screens: the interface, too.
int tolua_LuaScene_open(lua_State* L);
int tolua_LuaInterface_open(lua_State* L);
// In every script: functions that wait, and calls of the server.
int tolua_CostomLuaInterface_open(lua_State* L);
