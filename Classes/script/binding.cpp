#include "Classes/script/binding.h"

// A bound function knows its name and the function that had the name before.
namespace {
const int kName = lua_upvalueindex(1);
const int kPredecessor = lua_upvalueindex(2);
}  // namespace

void lua::addFunctions(lua_State* L, std::span<const Function> functions)
{
    for (const auto& [name, function] : functions) {
        lua_pushstring(L, name);
        lua_pushvalue(L, -1);
        lua_pushvalue(L, -1);
        lua_rawget(L, -4);
        lua_pushcclosure(L, function, 2);
        lua_rawset(L, -3);
    }
}

int lua::detail::refuse(lua_State* L, tolua_Error& error)
{
    if (lua_isnil(L, kPredecessor)) {
        char message[128];  // not on Lua's stack, where it would pass for a missing argument
        snprintf(message, sizeof message, "#ferror in function '%s'.", lua_tostring(L, kName));
        tolua_error(L, message, &error);
        return 0;
    }
    lua_pushvalue(L, kPredecessor);
    lua_insert(L, 1);
    lua_call(L, lua_gettop(L) - 1, LUA_MULTRET);
    return lua_gettop(L);
}
