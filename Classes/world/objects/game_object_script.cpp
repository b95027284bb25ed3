// An object's own script.
#include "Classes/lua/packages.h"
#include "Classes/world/objects/game_object.h"
#include "ga/time/time.h"

// Ties an object to the Lua script that drives it. StartScript gives the old script to the pool,
// then takes a pooled one for the same file or builds and executes a new one. On both ways
// bindScript sets "this" before a hook can run. The hooks go through callHook, which keeps goods
// out.
void CGameObject::releaseScript()
{
    if (m_script)
        AddScriptObjToGarbage(std::move(m_script));
}

void CGameObject::bindScript()
{
    m_scriptStartTime = ga::time::GetCurTime();
    m_script->SetVar("this", this);
}

void CGameObject::runNewScript(const std::string& file)
{
    m_script = std::make_unique<CToLuaScript>(tolua_LuaScene_open);
    bindScript();
    // Comes after bindScript, so code at the file's top level can already use "this".
    m_script->ExecuteScriptFile(file);
}

void CGameObject::StartScript(const char* file, bool runStartHook)
{
    const std::string name = file ? file : "";
    releaseScript();
    if (name.empty())
        return;
    m_script = FindScriptObjFromGarbage(name);
    if (m_script)
        bindScript();
    else
        runNewScript(name);
    if (runStartHook)
        ScriptStart();
}

void CGameObject::ReLoadScript()
{
    // The name is copied because runNewScript destroys the old script before it executes the file.
    // Start isn't called again.
    if (m_script)
        runNewScript(std::string(m_script->GetFileName()));
}

uint32_t CGameObject::GetScriptAIRunTimeLength() const
{
    return ga::time::GetCurTime() - m_scriptStartTime;
}

int CGameObject::callHook(const char* name)
{
    return GetType() == kTypeGoods ? 0 : callIn(GetScript(), name);
}

int CGameObject::ScriptStart()
{
    return callHook("Start");
}

int CGameObject::ScriptUpdate()
{
    return callHook("Update");
}

int CGameObject::ScriptDeadEffect()
{
    return callHook("DeadEffect");
}

int CGameObject::ScriptOnHurt()
{
    return callHook("OnHurt");
}

int CGameObject::ScriptStandUp()
{
    return callHook("StandUp");
}

int CGameObject::ExecuteString(const char* text)
{
    return m_script && text ? m_script->ExecuteString(text) : 0;
}
