/*
 * Passes each call of the server on to the Lua side: answers to the waiting scripts, the others to
 * the shared or the player's script.
 */
#include "Classes/session/script_calls.h"

#include "Classes/session/game_manager.h"
#include "Classes/session/lua_script.h"
#include "Classes/session/lua_waits.h"

void LuaScriptCalls::onRemoteCallReturn(int callId, const std::string& answer)
{
    CToLuaScriptMgr::GetInstance()->onremoatecallreturn(callId, answer);
}

void LuaScriptCalls::callPublicScript(const std::string& function, const std::string& argument)
{
    // Without a shared script the call is dropped.
    if (const auto& script = GameManager::GetInstance()->m_pPublicScript)
        script->call(function.c_str(), argument);
}

void LuaScriptCalls::callPlayerScript(const std::string& function, const std::string& argument)
{
    // Looked up at each call, so a changed player's script is found.
    if (CToLuaScript* script = m_playerScript())
        script->call(function.c_str(), argument);
}
