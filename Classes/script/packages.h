// What scripts see of the game: those of scenes some global functions, those of screens the interface, too.
#pragma once

struct lua_State;

int tolua_LuaScene_open(lua_State* L);
int tolua_LuaInterface_open(lua_State* L);
