/*
 * Holds the waits of suspended scripts in one list. YieldNow adds them. Frames and events then ask
 * whether one is over, and finish takes it off the list before its script resumes.
 */
#include "Classes/lua/lua_waits.h"

#include "Classes/lua/lua_script.h"

// Made before any script and gone after the last one.
static CToLuaScriptMgr g_luaScriptMgr;

CToLuaScriptMgr* CToLuaScriptMgr::GetInstance()
{
    return &g_luaScriptMgr;
}

void CToLuaScriptMgr::YieldNow(std::unique_ptr<luaYieldCB> wait, ScriptState& script)
{
    // An abandoned script gets no entry, and its wait is destroyed.
    if (script.isAbandoned())
        return;
    wait->m_script = &script;
    m_waits.push_back(std::move(wait));
}

void CToLuaScriptMgr::RemoveToLuaState(const ScriptState& script)
{
    std::erase_if(m_waits, [&](const auto& wait) { return wait->m_script == &script; });
}

void CToLuaScriptMgr::finish(Waits::iterator position)
{
    // The script may begin new waits, and end any by destroying scripts.
    const std::unique_ptr<luaYieldCB> wait = std::move(*position);
    m_waits.erase(position);
    wait->finish(*wait->m_script);
}

void CToLuaScriptMgr::Loop(bool isCancelled)
{
    // If the second of three waits is over, the third isn't asked in this frame.
    const auto over =
        std::ranges::find_if(m_waits, [&](const auto& wait) { return wait->exec(isCancelled); });
    if (over != m_waits.end())
        finish(over);
}

bool CToLuaScriptMgr::OnTouScreen()
{
    bool isTaken = false;
    for (const auto& wait : m_waits)
        isTaken |= wait->ontouchscreen();
    return isTaken;
}

void CToLuaScriptMgr::OnTalkBoxClose(const ScriptState* script)
{
    const auto own =
        std::ranges::find_if(m_waits, [&](const auto& wait) { return wait->m_script == script; });
    if (own != m_waits.end() && (*own)->ontalboxclosed())
        finish(own);
}

void CToLuaScriptMgr::onremoatecallreturn(int callId, const std::string& answer)
{
    // All are marked before any script resumes, so a wait begun meanwhile starts unmarked and
    // can't end by this answer.
    for (const auto& wait : m_waits)
        wait->m_isAnswered = wait->onremoatecallreturn(callId, answer);
    const auto isAnswered = [](const auto& wait) { return wait->m_isAnswered; };
    // Searches from the start each time, since finish may invalidate iterators.
    for (auto next = m_waits.begin(); (next = std::ranges::find_if(m_waits, isAnswered)) != m_waits.end();)
        finish(next);
}
