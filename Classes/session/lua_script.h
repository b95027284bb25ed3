// Lua scripts: each has a state of its own, runs a file that may wait for the player or the server, and has its
// global functions called by name.
//
//     CToLuaScript script(tolua_LuaScene_open);
//     script.SetVar("this", monster);
//     script.ExecuteScriptFile("monster_lua/wolf.lua");
//     const int damage = script.call("OnHurt", attacker, 20);
#pragma once

#include <memory>
#include <string>

#include "Classes/session/lua_values.h"

// An open Lua state with the run of its file, which is a coroutine.
//
// A script may destroy its own CToLuaScript. Whoever has the state run code therefore holds it, and it closes when
// that code has ended.
class ScriptState : public std::enable_shared_from_this<ScriptState> {
public:
    using Package = int (*)(lua_State*);

    explicit ScriptState(Package package);
    ~ScriptState();
    ScriptState(const ScriptState&) = delete;

    // For functions that scripts call: whose script it is.
    static ScriptState& of(lua_State* L);
    // For them, too, as what they return: ends the run or the call, quietly and without a result.
    static int cancel(lua_State* L);

    lua_State* main() const { return main_; }
    Package package() const { return package_; }
    const std::string& file() const { return file_; }
    void setFile(const std::string& file) { file_ = file; }

    // The run of the file waits; no other code of the script may run meanwhile.
    bool isSuspended() const { return run_ && lua_status(run_) == LUA_YIELD; }
    // Only the run itself can wait, neither functions that the game calls nor coroutines of the script's own.
    bool isRun(const lua_State* L) const { return L == run_; }
    // Its CToLuaScript is gone.
    bool isAbandoned() const { return isAbandoned_; }
    void abandon() { isAbandoned_ = true; }

    // Starts the text as a new run. Gives Lua's status: 0 ended, 1 waits, above that an error.
    int start(const std::string& text);
    // Ends a wait: the function that waited returns these values.
    template <class... Values>
    void resume(const Values&... values)
    {
        if (!isSuspended())
            return;
        (lua::push(run_, values), ...);
        resumeRun(sizeof...(values));
    }

    // A call: push the function, push its arguments, call it, take the result from the top. False leaves nothing.
    bool pushFunction(const char* name);
    bool callFunction(const char* name, int arguments);
    bool hasLastCallWorked() const { return hasLastCallWorked_; }

private:
    int resumeRun(int arguments);

    lua_State* const main_;
    const Package package_;
    lua_State* run_ = nullptr;
    std::string file_;
    bool isAbandoned_ = false;
    bool hasLastCallWorked_ = false;
};

class CToLuaScript {
public:
    // Registers the functions and classes that the script sees: tolua_LuaScene_open or tolua_LuaInterface_open.
    using Package = ScriptState::Package;

    explicit CToLuaScript(Package package);
    ~CToLuaScript();
    CToLuaScript(const CToLuaScript&) = delete;

    // Gives Lua's status: 0 ended, 1 waits, above that an error. Also 0 when the file is missing or refused, and
    // while the script waits; -1 for no name.
    int ExecuteScriptFile(const std::string& file);
    // 1 when it failed.
    int ExecuteString(const std::string& text);

    // Calls a global function with numbers, texts and objects: call<float>("GetRange", skill, 3). Gives 0 or ""
    // when there is no such function, when it fails, and while the script waits.
    template <class Result = int, class... Arguments>
    Result call(const char* function, const Arguments&... arguments);
    // False when the last call failed or came while the script waited; a missing function is no failure.
    bool hasLastCallWorked() const { return m_state->hasLastCallWorked(); }

    template <class T>
    void SetVar(const char* name, const T& value)
    {
        lua::push(m_state->main(), value);
        lua_setglobal(m_state->main(), name);
    }

    // Whether it waits.
    bool IsYed() const { return m_state->isSuspended(); }
    // The file run last.
    const std::string& GetFileName() const { return m_state->file(); }
    Package GetPackage() const { return m_state->package(); }

private:
    const std::shared_ptr<ScriptState> m_state;
};

// Replaces a script by a new one that runs this file.
void RestartScript(std::unique_ptr<CToLuaScript>& script, CToLuaScript::Package package, const std::string& file);

// Scripts whose owner is gone, kept with their globals for the next owner with the same file.
void AddScriptObjToGarbage(std::unique_ptr<CToLuaScript> script);
// Null when none is kept.
std::unique_ptr<CToLuaScript> FindScriptObjFromGarbage(const std::string& file);
void CleanScriptObjGarbage();
// Runs their files anew.
void ReLoadGarbageScript();

// Logs the files of all scripts.
void PrintAllScriptName();

template <class Result, class... Arguments>
Result CToLuaScript::call(const char* function, const Arguments&... arguments)
{
    const std::shared_ptr<ScriptState> state = m_state;
    if (!state->pushFunction(function))
        return {};
    (lua::push(state->main(), arguments), ...);
    if (!state->callFunction(function, sizeof...(arguments)))
        return {};
    const Result result = lua::get<Result>(state->main(), -1);
    lua_pop(state->main(), 1);
    return result;
}
