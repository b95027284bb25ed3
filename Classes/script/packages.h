// What scripts see of the game: the package for screens has all that the one for scenes has, and the interface.
#pragma once

struct lua_State;

int tolua_LuaScene_open(lua_State* L);
int tolua_LuaInterface_open(lua_State* L);
