// Lua scripts: each has a state of its own, runs a file that may wait for the player or the server, and has
// its global functions called by name.
//
//     CToLuaScript script(tolua_LuaScene_open);
//     script.SetVar("this", monster);
//     script.ExecuteScriptFile("monster_lua/wolf.lua");
//     const int damage = script.call("OnHurt", attacker, 20);
#pragma once

#include <memory>
#include <span>
#include <string>
#include <variant>

#include "Classes/lua/lua_values.h"

// Nil, or what Lua writes as a literal.
using LuaLiteral = std::variant<std::monostate, bool, double, std::string>;

// An open Lua state and the run of its file, which is a coroutine.
//
// A script may destroy its own CToLuaScript. Whoever has the state run code therefore holds it, and it closes
// when that code has ended.
class ScriptState : public std::enable_shared_from_this<ScriptState> {
public:
    using Package = int (*)(lua_State*);

    explicit ScriptState(Package package);
    ~ScriptState();
    ScriptState(const ScriptState&) = delete;

    // For functions that scripts call: whose script it is.
    static ScriptState& of(lua_State* L);
    // For them, too, as `return cancel(L)`: ends the run or the call, quietly and without a result.
    static int cancel(lua_State* L);

    lua_State* main() const { return m_main; }
    Package package() const { return m_package; }
    const std::string& file() const { return m_file; }

    // Whether the run waits; the game then calls no function of the script.
    bool isSuspended() const { return m_run && lua_status(m_run) == LUA_YIELD; }
    // Only the run can wait: no function that the game calls, and no coroutine that the script made.
    bool isRun(const lua_State* L) const { return L == m_run; }

    // Its CToLuaScript is gone: it won't wait for anything anymore.
    bool isAbandoned() const { return m_isAbandoned; }
    void abandon();

    // Runs the text of a file. Gives Lua's status: 0 it ended, 1 it waits, above that an error.
    int start(const std::string& file, const std::string& text);
    // Runs a text that can't wait. False when it failed.
    bool execute(const std::string& text);
    // Ends the wait: the function that waits returns these values.
    template <class... Values>
    void resume(const Values&... values);
    template <class Result = int, class... Arguments>
    Result call(const char* function, const Arguments&... arguments);
    void callWith(const char* function, std::span<const LuaLiteral> arguments);
    bool hasFunction(const char* name);
    // A missing function is no failure.
    bool hasLastCallWorked() const { return m_hasLastCallWorked; }

private:
    int resumeRun(int arguments);
    void endRun(lua_State* run);
    bool pushFunction(const char* name);
    // Takes the function and its arguments from the stack and leaves one result, or nothing when it failed.
    bool callFunction(const char* name, int arguments);

    lua_State* const m_main;
    const Package m_package;
    lua_State* m_run = nullptr;
    std::string m_file;
    bool m_isAbandoned = false;
    bool m_hasLastCallWorked = false;
};

class CToLuaScript {
public:
    // Registers what the script sees of the game: tolua_LuaScene_open or tolua_LuaInterface_open.
    using Package = ScriptState::Package;

    explicit CToLuaScript(Package package);
    ~CToLuaScript();
    CToLuaScript(const CToLuaScript&) = delete;

    // Gives Lua's status: 0 it ended, 1 it waits, above that an error. Also 0 for a file that is missing or
    // refused, and while the script waits; -1 for no name.
    int ExecuteScriptFile(const std::string& file);
    // 1 when it failed.
    int ExecuteString(const std::string& text);

    // Calls a global function with numbers, texts and objects: call<float>("GetRange", skill, 3). Gives 0 or
    // "" when there is no such function or it fails. While the script waits nothing is called, and a call
    // with one text gives -1.
    template <class Result = int, class... Arguments>
    Result call(const char* function, const Arguments&... arguments);
    bool hasFunction(const char* name) const { return m_state->hasFunction(name); }
    // The same with as many arguments as there are.
    void callWith(const char* function, std::span<const LuaLiteral> arguments);
    // False when the last call failed or the script waits.
    bool hasLastCallWorked() const { return !IsYed() && m_state->hasLastCallWorked(); }

    // Sets a global variable to a number, a text or an object.
    template <class T>
    void SetVar(const char* name, const T& value)
    {
        lua_pushstring(m_state->main(), name);
        lua::push(m_state->main(), value);
        lua_rawset(m_state->main(), LUA_GLOBALSINDEX);
    }

    // Whether it waits.
    bool IsYed() const { return m_state->isSuspended(); }
    // The file that it ran last.
    const std::string& GetFileName() const { return m_state->file(); }
    Package GetPackage() const { return m_state->package(); }

private:
    const std::shared_ptr<ScriptState> m_state;
};

// The same as script->call(...), and nothing without a script.
template <class Result = int, class... Arguments>
Result callIn(CToLuaScript* script, const char* function, const Arguments&... arguments)
{
    return script && function ? script->call<Result>(function, arguments...) : Result{};
}

// Replaces a script by a new one that runs this file.
void RestartScript(std::unique_ptr<CToLuaScript>& script, CToLuaScript::Package package,
                   const std::string& file);

// Scripts that lost their owner, kept with their globals for the next owner that wants the same file.
void AddScriptObjToGarbage(std::unique_ptr<CToLuaScript> script);
// Null when none is kept.
std::unique_ptr<CToLuaScript> FindScriptObjFromGarbage(const std::string& file);
void CleanScriptObjGarbage();
// Replaces them by new ones that run the same files.
void ReLoadGarbageScript();

// Logs the files of all scripts.
void PrintAllScriptName();

template <class... Values>
void ScriptState::resume(const Values&... values)
{
    if (!isSuspended())
        return;
    (lua::push(m_run, values), ...);
    resumeRun(sizeof...(values));
}

template <class Result, class... Arguments>
Result ScriptState::call(const char* function, const Arguments&... arguments)
{
    const std::shared_ptr<ScriptState> untilItEnds = shared_from_this();
    if (!pushFunction(function))
        return {};
    (lua::push(m_main, arguments), ...);
    if (!callFunction(function, sizeof...(arguments)))
        return {};
    const Result result = lua::get<Result>(m_main, -1);
    lua_pop(m_main, 1);
    return result;
}

template <class Result, class... Arguments>
Result CToLuaScript::call(const char* function, const Arguments&... arguments)
{
    if (!IsYed())
        return m_state->call<Result>(function, arguments...);
    constexpr bool isOneText =
        sizeof...(arguments) == 1 && (std::is_convertible_v<Arguments, std::string_view> && ...);
    if constexpr (isOneText && lua::Number<Result>)
        return Result(-1);
    return {};
}
