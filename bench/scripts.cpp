// What calling a script costs beyond Lua's own call, and a frame in which many scripts sleep.
#include <benchmark/benchmark.h>

#include "Classes/session/game_manager.h"
#include "Classes/session/lua/lua_script.h"
#include "Classes/session/lua/lua_waits.h"
#include "host/server/loopback.h"

namespace {

constexpr const char* kAdd = "function add(a, b) return a + b end";

int openNothing(lua_State*)
{
    return 1;
}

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
    lua_call(L, 0, 0);
    int sum = 0;
    for (auto _ : state) {
        lua_getglobal(L, "add");
        lua_pushnumber(L, 1);
        lua_pushnumber(L, 2);
        lua_call(L, 2, 1);
        sum += static_cast<int>(lua_tonumber(L, -1));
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
        scripts.back()->start("sleeper.lua", "wait(1e9)");
    }
    for (auto _ : state)
        CToLuaScriptMgr::GetInstance()->Loop();
    for (const auto& script : scripts)
        script->abandon();
    link.Disconnect();
}
BENCHMARK(FrameWithSleepingScripts)->Arg(1000)->Unit(benchmark::kMicrosecond);

}  // namespace
