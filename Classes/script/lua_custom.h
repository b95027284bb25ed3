// What every script can call, whatever its package: functions that wait, and calls of the server.
#pragma once

struct lua_State;

int tolua_CostomLuaInterface_open(lua_State* L);
