/*
 * Registers the global functions that tolua_LuaScene_open gives to a Lua state: calls to the
 * server, the connection state, a listing of script names and the g_ waits. Thin wrappers adapt
 * the server calls and the connection flag, while the other rows bind their functions directly.
 */
#include "Classes/net/client_connect.h"
#include "Classes/script/binding.h"
#include "Classes/script/callback_waits.h"
#include "Classes/script/packages.h"
#include "Classes/session/game.h"
#include "Classes/session/lua/lua_script.h"
#include "Classes/session/messages/remote_calls.h"

namespace {

bool notifyServer(const std::string& function, const std::string& text, int target)
{
    // Nothing comes back from the send, so the true that follows does not mean the server received
    // it.
    SendNotifyToServer(function, text, target);
    return true;
}

void callServer(const char* function, const std::string& text, std::optional<const char*> callback)
{
    rcall_NoBlock(function, text, callback.value_or(""));
}

bool isOnline()
{
    return bIsConnect;
}

constexpr lua::Function kGlobals[] = {
    {"SendNotifyToServer", lua::call<notifyServer>},
    {"rcall_NoBlock", lua::call<callServer>},
    {"GetNetworkState", lua::call<isOnline>},
    {"PrintAllScriptName", lua::call<PrintAllScriptName>},
    {"g_wait", lua::call<g_wait>},
    {"g_settimeout", lua::call<g_settimeout>},
    {"g_waittouch", lua::call<g_waittouch>},
    {"g_waitmsgboxtouchback", lua::call<g_waitmsgboxtouchback>},
};

}  // namespace

int tolua_LuaScene_open(lua_State* L)
{
    const lua::Module globals(L, nullptr);
    lua::addFunctions(L, kGlobals);
    // Tells Lua that one value, the top of the stack, is the result.
    return 1;
}
