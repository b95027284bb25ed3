// An object's own script.
#include "Classes/lua/lua_script.h"
#include "Classes/lua/packages.h"
#include "Classes/world/objects/game_object.h"
#include "ga/time/time.h"

namespace {

template <class Result = int, class... Arguments>
Result callIn(CToLuaScript* script, const char* function, const Arguments&... arguments)
{
    return script && function ? script->call<Result>(function, arguments...) : Result{};
}

}  // namespace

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

int CGameObject::ExecuteFunc(const char* function, int a)
{
    return callIn(GetScript(), function, a);
}

float CGameObject::ExecuteFunc(const char* function, int a, int b)
{
    return callIn<float>(GetScript(), function, a, b);
}

int CGameObject::ExcuteScriptFunction(const char* function)
{
    return callIn(GetScript(), function);
}

int CGameObject::ExcuteScriptFunction(const char* function, int a)
{
    return callIn(GetScript(), function, a);
}

int CGameObject::ExcuteScriptFunction(const char* function, int a, int b, int c)
{
    return callIn(GetScript(), function, a, b, c);
}

int CGameObject::ExcuteScriptFunction(const char* function, const char* a)
{
    return callIn(GetScript(), function, a);
}

int CGameObject::ExcuteScriptFunction(const char* function, const char* a, const char* b)
{
    return callIn(GetScript(), function, a, b);
}

int CGameObject::ExcuteScriptFunction(const char* function, const char* a, int b)
{
    return callIn(GetScript(), function, a, b);
}

int CGameObject::ExcuteScriptFunction(const char* function, const char* a, const char* b, const char* c,
                                      const char* d)
{
    return callIn(GetScript(), function, a, b, c, d);
}
