// What a new script costs, a call in either direction beyond Lua's own, and a frame in which many scripts
// sleep.
#include <benchmark/benchmark.h>

#include "Classes/lua/lua_script.h"
#include "Classes/lua/lua_waits.h"
#include "Classes/lua/packages.h"
#include "Classes/session/game_manager.h"
#include "ga/ui/button.h"
#include "host/server/loopback.h"

namespace {

// Sets the cost of the script wrapper beside that of Lua itself. CallGlobal and
// CallGlobalOfBareLua run this same function, so their difference is what the wrapper adds. The
// others time the making of a state, single statements that call into bound classes, and the
// manager's loop over scripts that wait.
constexpr const char* kAdd = "function add(a, b) return a + b end";

// Opens a package without any bindings, for scripts that need only plain Lua.
int openNothing(lua_State*)
{
    return 1;
}

void NewState(benchmark::State& state, CToLuaScript::Package package)
{
    const ScriptState first(package);  // builds the package
    for (auto _ : state)
        ScriptState script(package);
    // Lua's own count of the memory in use, taken from the state that outlives the loop.
    state.counters["KiB"] = lua_gc(first.main(), LUA_GCCOUNT, 0);
}
BENCHMARK_CAPTURE(NewState, scene, tolua_LuaScene_open)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(NewState, interface, tolua_LuaInterface_open)->Unit(benchmark::kMicrosecond);

// The time is that of one statement.
void Bound(benchmark::State& state, const char* statement)
{
    constexpr int kRepeats = 1000;
    ga::ui::Button button;
    CToLuaScript script(tolua_LuaInterface_open);
    // The rectangle is fetched ahead of the loop, so the field case times only the read. The
    // statement may use button, rect and the counter i.
    script.ExecuteString("function run(button, count) local rect = button:GetRect() for i = 1, count do " +
                         std::string(statement) + " end end");
    // One call into Lua runs the statement 1000 times and counts as 1000 iterations, which spreads
    // the cost of the call itself thinly.
    while (state.KeepRunningBatch(kRepeats))
        script.call("run", &button, kRepeats);
    // A failing statement would end its loop early and look fast, so the result is rejected.
    if (!script.hasLastCallWorked())
        state.SkipWithError("the statement failed");
}
BENCHMARK_CAPTURE(Bound, method_of_a_base, "button:IsVisible()");
BENCHMARK_CAPTURE(Bound, method_with_arguments, "button:SetTextColor(i, 2, 3)");
BENCHMARK_CAPTURE(Bound, object_as_result, "button:GetRect()");
BENCHMARK_CAPTURE(Bound, field, "local left = rect.left");
BENCHMARK_CAPTURE(Bound, new_record, "kmVec3(i, 2, 3)");

void CallGlobal(benchmark::State& state)
{
    CToLuaScript script(openNothing);
    script.ExecuteString(kAdd);
    int sum = 0;
    for (auto _ : state)
        sum += script.call("add", 1, 2);
    benchmark::DoNotOptimize(sum);
}
BENCHMARK(CallGlobal);

void CallGlobalOfBareLua(benchmark::State& state)
{
    lua_State* L = luaL_newstate();
    luaL_loadstring(L, kAdd);
    // Runs the loaded chunk once; only this defines add as a global.
    lua_call(L, 0, 0);
    int sum = 0;
    for (auto _ : state) {
        lua_getglobal(L, "add");
        lua_pushnumber(L, 1);
        lua_pushnumber(L, 2);
        lua_call(L, 2, 1);
        sum += static_cast<int>(lua_tonumber(L, -1));
        // Without this the stack would grow by one result in each iteration.
        lua_pop(L, 1);
    }
    benchmark::DoNotOptimize(sum);
    lua_close(L);
}
BENCHMARK(CallGlobalOfBareLua);

void FrameWithSleepingScripts(benchmark::State& state)
{
    const host::Listener server;
    auto& link = *GameManager::GetInstance()->m_pClientConnect;
    link.SetServerAddr("127.0.0.1", server.port(), false);
    link.ConnectServerBlock();
    std::vector<std::shared_ptr<ScriptState>> scripts;
    for (int64_t i = 0; i < state.range(0); ++i) {
        scripts.push_back(std::make_shared<ScriptState>(openNothing));
        // A wait this long outlasts the run, so each pass of the loop finds the scripts asleep.
        scripts.back()->start("sleeper.lua", "wait(1e9)");
    }
    for (auto _ : state)
        CToLuaScriptMgr::GetInstance()->Loop(false);
    // Their waits would never end by themselves, so the scripts are given up before the link
    // closes.
    for (const auto& script : scripts)
        script->abandon();
    link.Disconnect();
}
BENCHMARK(FrameWithSleepingScripts)->Arg(1000)->Unit(benchmark::kMicrosecond);

}  // namespace
