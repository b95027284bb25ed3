#include "Classes/net/client_connect.h"
#include "Classes/script/binding.h"
#include "Classes/script/callback_waits.h"
#include "Classes/session/game.h"
#include "Classes/session/lua/lua_script.h"
#include "Classes/session/messages/remote_calls.h"

using namespace lua;

namespace {

bool notifyServer(const std::string& function, const std::string& text, int target)
{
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

constexpr Row kGlobals[] = {
    {"SendNotifyToServer", call<notifyServer>},
    {"rcall_NoBlock", call<callServer>},
    {"GetNetworkState", call<isOnline>},
    {"PrintAllScriptName", call<PrintAllScriptName>},
    {"g_wait", call<g_wait>},
    {"g_settimeout", call<g_settimeout>},
    {"g_waittouch", call<g_waittouch>},
    {"g_waitmsgboxtouchback", call<g_waitmsgboxtouchback>},
};

}  // namespace

void bindServices(Package& package)
{
    package.addGlobals(kGlobals);
}
