/*
 * Opens a separate Lua state for each script, with a reduced library whose `require` reads the
 * game's data. `CToLuaScript` is the owner's side; the shared `ScriptState` does the work. A file
 * runs as a coroutine, from `start` through `resumeRun`, and may yield and be resumed later; calls
 * by name and `execute` run on the main thread, under `lua_pcall`. Lua errors from these runs end
 * in the log and a status, and a cancelled run counts as ended. The functions at the end keep
 * scripts without an owner for reuse by file name.
 */
#include "Classes/lua/lua_script.h"

#include "Classes/lua/handle_table.h"
#include "Classes/lua/lua_waits.h"
#include "Classes/lua/package.h"
#include "Classes/lua/packages.h"
#include "Classes/lua/script_texts.h"
#include "ga/console/console.h"

namespace {

// Their addresses are values that no script can make.
char s_stateKey;
char s_cancelled;

// All that are alive.
std::vector<const ScriptState*> s_states;

// As Lua's own, but into the log.
int print(lua_State* L)
{
    const int count = lua_gettop(L);
    lua_pushliteral(L, "");
    // The text so far stays on top; each turn adds a separator and a word, and folds the three
    // into one.
    for (int i = 1; i <= count; ++i) {
        lua_pushstring(L, i > 1 ? "\t" : "");
        lua_getglobal(L, "tostring");
        lua_pushvalue(L, i);
        lua_call(L, 1, 1);
        if (!lua_isstring(L, -1))
            return luaL_error(L, "'tostring' must return a string to 'print'");
        lua_concat(L, 3);
    }
    ga::console::Output("%s", lua_tostring(L, -1));
    return 0;
}

// Files, processes and the debug library are left out. `print` is registered last because the base
// library sets its own.
void openLibraries(lua_State* L)
{
    constexpr luaL_Reg kLibraries[] = {{"", luaopen_base},
                                       {LUA_LOADLIBNAME, luaopen_package},
                                       {LUA_TABLIBNAME, luaopen_table},
                                       {LUA_STRLIBNAME, luaopen_string},
                                       {LUA_MATHLIBNAME, luaopen_math}};
    for (const auto& [name, open] : kLibraries) {
        lua_pushcfunction(L, open);
        lua_pushstring(L, name);
        lua_call(L, 1, 0);
    }
    lua_register(L, "print", print);
}

// Gives `require` a module of the game's data.
int loader_Android(lua_State* L)
{
    const char* module = luaL_checkstring(L, 1);
    // The name is taken as it stands: "a.b" asks for "a.b.lua", with no dots turned into slashes.
    const char* file = lua_pushfstring(L, "%s.lua", module);
    const std::string* text = GetScriptText(file);
    if (!text)
        return 0;
    if (text->empty()) {
        ga::console::Output("can not get file data of %s", file);
        // `require` adds a string that a loader returns to its "not found" message, so the name
        // shows up there.
        lua_pushvalue(L, 1);
        return 1;
    }
    if (luaL_loadbuffer(L, text->data(), text->size(), lua_pushfstring(L, "@%s", file)) != 0)
        return luaL_error(L, "error loading module %s from file %s :\n\t%s", module, file,
                          lua_tostring(L, -1));
    return 1;
}

// Lua trusts byte code, so whoever can make some can read and write any memory.
int loadText(lua_State* L)
{
    size_t length = 0;
    const char* text = luaL_checklstring(L, 1, &length);
    const char* name = luaL_optstring(L, 2, text);
    // One byte is enough, as Lua itself chooses between byte code and source by the first. An
    // empty text passes: Lua's strings end in a zero.
    if (text[0] == LUA_SIGNATURE[0])
        lua_pushliteral(L, "binary chunks are refused");
    else if (luaL_loadbuffer(L, text, length, name) == 0)
        return 1;
    // Puts nil below the message, the pair that `loadstring` returns on failure.
    lua_pushnil(L);
    lua_insert(L, -2);
    return 2;
}

// The same for a text that a function gives piece by piece.
int loadPieces(lua_State* L)
{
    luaL_checktype(L, 1, LUA_TFUNCTION);
    lua_settop(L, 2);
    lua_pushliteral(L, "");
    // Pieces "x=", "1" and nil make "x=1". Joining them first lets `loadText` see the true first
    // byte, however the text was split.
    for (;;) {
        lua_pushvalue(L, 1);
        if (lua_pcall(L, 0, 1, 0) != 0) {
            lua_pushnil(L);
            lua_insert(L, -2);
            return 2;
        }
        if (!lua_isstring(L, -1) || lua_objlen(L, -1) == 0)
            break;
        lua_concat(L, 2);
    }
    // Drops the value that ended the loop; the joined text then takes the function's place at 1,
    // with the chunk name still at 2, as `loadText` expects.
    lua_pop(L, 1);
    lua_replace(L, 1);
    return loadText(L);
}

// The game's data are the only place that scripts come from: what lies elsewhere is checked by nobody, and
// can be what another player sent.
void setLoaders(lua_State* L)
{
    for (const char* function : {"dofile", "loadfile"}) {
        lua_pushnil(L);
        lua_setglobal(L, function);
    }
    lua_register(L, "loadstring", loadText);
    lua_register(L, "load", loadPieces);

    lua_getglobal(L, LUA_LOADLIBNAME);
    lua_pushnil(L);
    lua_setfield(L, -2, "loadlib");
    for (const char* path : {"path", "cpath"}) {
        lua_pushliteral(L, "");
        lua_setfield(L, -2, path);
    }
    // The first finds modules that are there already; the others would search the paths.
    lua_getfield(L, -1, "loaders");
    // With Lua's usual four loaders, 4 and 3 are cleared, and 2 becomes the game's own.
    for (int i = static_cast<int>(lua_objlen(L, -1)); i > 2; --i) {
        lua_pushnil(L);
        lua_rawseti(L, -2, i);
    }
    lua_pushcfunction(L, loader_Android);
    lua_rawseti(L, -2, 2);
    lua_pop(L, 2);
}

// Whether the error on top of the stack is none.
bool isCancelled(lua_State* L)
{
    return lua_touserdata(L, -1) == &s_cancelled;
}

// Empty when the error value is neither a string nor a number. The pointer holds while the value
// stays on the stack, so log before popping.
const char* textOnTop(lua_State* L)
{
    const char* text = lua_gettop(L) > 0 ? lua_tostring(L, -1) : nullptr;
    return text ? text : "";
}

std::vector<std::unique_ptr<CToLuaScript>>& keptScripts()
{
    // Whatever ends last may still leave its script here.
    static auto* const scripts = new std::vector<std::unique_ptr<CToLuaScript>>;
    return *scripts;
}

}  // namespace

// The state

ScriptState::ScriptState(Package package) : m_main(luaL_newstate()), m_package(package)
{
    // The order matters: `setLoaders` changes tables that the libraries create, and the registry
    // entry lets `of` work for whatever the packages run. The openers may leave values behind,
    // hence the `lua_settop` at the end.
    openLibraries(m_main);
    lua_pushlightuserdata(m_main, &s_stateKey);
    lua_pushlightuserdata(m_main, this);
    lua_rawset(m_main, LUA_REGISTRYINDEX);
    lua::openHandles(m_main);
    tolua_CostomLuaInterface_open(m_main);
    setLoaders(m_main);
    package(m_main);
    lua_settop(m_main, 0);
    s_states.push_back(this);
}

ScriptState::~ScriptState()
{
    // Collects the handles that are left, which destroys the objects that this script alone still
    // held and owned.
    lua_close(m_main);
    std::erase(s_states, this);
}

// Coroutines share the registry of their state, so `L` may be any of them. It must come from a
// state opened by the constructor, as the entry is used without a test.
ScriptState& ScriptState::of(lua_State* L)
{
    lua_pushlightuserdata(L, &s_stateKey);
    lua_rawget(L, LUA_REGISTRYINDEX);
    auto* state = static_cast<ScriptState*>(lua_touserdata(L, -1));
    lua_pop(L, 1);
    return *state;
}

int ScriptState::cancel(lua_State* L)
{
    lua_pushlightuserdata(L, &s_cancelled);
    return lua_error(L);
}

// The Lua state stays open here; it closes when the last holder of the `ScriptState` lets go.
void ScriptState::abandon()
{
    m_isAbandoned = true;
    CToLuaScriptMgr::GetInstance()->RemoveToLuaState(*this);
}

int ScriptState::start(const std::string& file, const std::string& text)
{
    m_file = file;
    lua_State* const run = lua_newthread(m_main);
    // Keeps it from being collected until it ends.
    lua_pushlightuserdata(m_main, run);
    // `lua_rawset` wants the key below the value, and the thread was pushed first.
    lua_insert(m_main, -2);
    lua_rawset(m_main, LUA_REGISTRYINDEX);
    m_run = run;

    // The "@" tells Lua that the chunk name is a file, so that messages read as file and line.
    const int status = luaL_loadbuffer(run, text.data(), text.size(), ("@" + file).c_str());
    lua_gc(m_main, LUA_GCCOLLECT, 0);
    if (status == 0)
        return resumeRun(0);
    ga::console::OutputEx(12, "[LuaScriptModule]:%s %s\n", file.c_str(), textOnTop(run));
    endRun(run);
    return status;
}

int ScriptState::resumeRun(int arguments)
{
    const std::shared_ptr<ScriptState> untilItEnds = shared_from_this();
    // A local copy, because the script may start another file in this state meanwhile, which
    // replaces `m_run`.
    lua_State* const run = m_run;
    int status = lua_resume(run, arguments);
    // The cancel mark arrives as an error; turned into 0, it is neither logged nor reported as
    // one.
    if (status > LUA_YIELD && isCancelled(run))
        status = 0;
    if (status != 0)
        ga::console::OutputEx(12, "[LuaScriptModule]:%s %s\n", m_file.c_str(), textOnTop(run));
    // After the logging, since this drops the reference that keeps the coroutine, and with it the
    // message on its stack.
    if (status != LUA_YIELD)
        endRun(run);
    return status;
}

void ScriptState::endRun(lua_State* run)
{
    lua_pushlightuserdata(m_main, run);
    lua_pushnil(m_main);
    lua_rawset(m_main, LUA_REGISTRYINDEX);
    // A run started from inside this one may be waiting in `m_run` by now, and must stay.
    if (m_run == run)
        m_run = nullptr;
}

// Leaves the function on the stack when true, nothing when false. The flag is set first, so a
// missing function counts as a call that worked.
bool ScriptState::pushFunction(const char* name)
{
    m_hasLastCallWorked = true;
    lua::pushGlobal(m_main, name);
    // Names may come from the server, which has no business with Lua's own library.
    if (lua_isfunction(m_main, -1) && (!lua_iscfunction(m_main, -1) || lua::isBoundFunction(m_main, -1)))
        return true;
    lua_pop(m_main, 1);
    return false;
}

// This resets the result of the last call too, by way of `pushFunction`; read `hasLastCallWorked`
// before asking.
bool ScriptState::hasFunction(const char* name)
{
    const std::shared_ptr<ScriptState> untilItEnds = shared_from_this();
    const bool isThere = pushFunction(name);
    lua_pop(m_main, isThere);
    return isThere;
}

bool ScriptState::callFunction(const char* name, int arguments)
{
    const int status = lua_pcall(m_main, arguments, 1, 0);
    if (status == 0)
        return true;
    // A cancelled call has worked but still gives false, as it left no result to read.
    m_hasLastCallWorked = isCancelled(m_main);
    if (!m_hasLastCallWorked)
        ga::console::OutputEx(12, "[FunctionName:%s][LuaScriptModule]:%s %s\n", name, m_file.c_str(),
                              textOnTop(m_main));
    lua_pop(m_main, 1);
    return false;
}

void ScriptState::callWith(const char* function, std::span<const LuaLiteral> arguments)
{
    const std::shared_ptr<ScriptState> untilItEnds = shared_from_this();
    const int count = static_cast<int>(arguments.size());
    if (!pushFunction(function))
        return;
    // Lua guarantees a C caller just a few free slots, and the list can be of any length.
    luaL_checkstack(m_main, count, function);
    for (const LuaLiteral& argument : arguments) {
        if (std::holds_alternative<std::monostate>(argument))
            lua_pushnil(m_main);
        else if (const bool* flag = std::get_if<bool>(&argument))
            lua::push(m_main, *flag);
        else if (const double* number = std::get_if<double>(&argument))
            lua::push(m_main, *number);
        else
            lua::push(m_main, std::string_view(std::get<std::string>(argument)));
    }
    if (callFunction(function, count))
        lua_pop(m_main, 1);
}

bool ScriptState::execute(const std::string& text)
{
    const std::shared_ptr<ScriptState> untilItEnds = shared_from_this();
    int status = luaL_loadstring(m_main, text.c_str());  // byte code has a zero in its header
    if (status == 0)
        status = lua_pcall(m_main, 0, 0, 0);
    const bool hasFailed = status != 0 && !isCancelled(m_main);
    if (hasFailed)
        ga::console::OutputEx(12, "[LuaScriptModule]: %s\n", textOnTop(m_main));
    // The cancel mark has to be popped as well, though it is no failure. A success leaves nothing,
    // as no results were asked for.
    if (status != 0)
        lua_pop(m_main, 1);
    lua_gc(m_main, LUA_GCCOLLECT, 0);
    return !hasFailed;
}

// The script

CToLuaScript::CToLuaScript(Package package) : m_state(std::make_shared<ScriptState>(package))
{
    // The own state is in the list already and is subtracted: the first script logs 0.
    ga::console::OutputEx(11, "Script Construct [%zu]\n", s_states.size() - 1);
}

CToLuaScript::~CToLuaScript()
{
    m_state->abandon();
    ga::console::OutputEx(11, "Script DeConstruct [%zu]\n", s_states.size() - 1);
}

int CToLuaScript::ExecuteScriptFile(const std::string& file)
{
    // `start` would overwrite `m_run` and lose the run that waits.
    if (IsYed())
        return 0;
    if (file.empty()) {
        ga::console::OutputEx(14, "ExecuteScriptFile filename is null\n");
        return -1;
    }
    const std::string* text = GetScriptText(file);
    if (!text)
        return 0;
    if (text->empty()) {
        ga::console::OutputEx(12, "not found ScriptFile: %s\n", file.c_str());
        return 0;
    }
    return m_state->start(file, *text);
}

void CToLuaScript::callWith(const char* function, std::span<const LuaLiteral> arguments)
{
    if (!IsYed())
        m_state->callWith(function, arguments);
}

int CToLuaScript::ExecuteString(const std::string& text)
{
    // While the script waits, the text isn't run, and the answer is 0 as for a success.
    return IsYed() || m_state->execute(text) ? 0 : 1;
}

// Scripts without an owner

void RestartScript(std::unique_ptr<CToLuaScript>& script, CToLuaScript::Package package,
                   const std::string& file)
{
    // The new script exists before the old one is destroyed here. `file` must not refer to the old
    // script's own name, which goes with it.
    script = std::make_unique<CToLuaScript>(package);
    script->ExecuteScriptFile(file);
}

void AddScriptObjToGarbage(std::unique_ptr<CToLuaScript> script)
{
    // What isn't kept is destroyed on return: a script that has run no file, or one whose run
    // still waits.
    if (script && !script->GetFileName().empty() && !script->IsYed())
        keptScripts().push_back(std::move(script));
}

std::unique_ptr<CToLuaScript> FindScriptObjFromGarbage(const std::string& file)
{
    auto& scripts = keptScripts();
    // The name must match exactly. Of several scripts with the same file, the one kept longest is
    // given out.
    const auto found = std::ranges::find(scripts, file, &CToLuaScript::GetFileName);
    if (found == scripts.end())
        return nullptr;
    std::unique_ptr<CToLuaScript> script = std::move(*found);
    scripts.erase(found);
    return script;
}

void CleanScriptObjGarbage()
{
    keptScripts().clear();
}

void ReLoadGarbageScript()
{
    // The file name is copied because `RestartScript` destroys the script that holds it before
    // using the name.
    for (auto& script : keptScripts())
        RestartScript(script, script->GetPackage(), std::string(script->GetFileName()));
}

void PrintAllScriptName()
{
    // Lists states, so a script whose owner is gone but whose code still runs is among them; one
    // that has run no file shows as "[]".
    for (const ScriptState* state : s_states)
        ga::console::OutputEx(6, "[%s]\n", state->file().c_str());
}
