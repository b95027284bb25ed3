/*
 * Gives Lua scripts global functions that wait for touches, time, skills or a server's answer, and
 * others that notify the server without waiting. A waiting function reads its arguments first,
 * then yields the script's run and hands a wait object to CToLuaScriptMgr. The wait's exec says
 * whether it is over, and its finish continues the script, where the resumed values become the
 * results of the Lua function. Only the run of the script's file can wait. While it is suspended,
 * calls to the server from the script's other functions are refused.
 */
#include "Classes/session/lua/lua_custom.h"

#include <ctime>

#include "Classes/session/game.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/lua/fight_waits.h"
#include "Classes/session/lua/lua_script.h"
#include "Classes/session/lua/lua_waits.h"
#include "Classes/session/messages/remote_calls.h"
#include "Classes/session/view/fight_effects.h"
#include "ga/console/console.h"
#include "ga/time/time.h"
#include "platform/clock.h"

// Lua leaves these functions without running destructors when it raises an error. So arguments stay plain
// pointers and numbers until nothing can fail anymore.

namespace {

// What rcall returns to the script when the call was dropped, cancelled, timed out or answered
// with an empty text.
constexpr const char* kNoAnswer = "{\"ret\":-1}";

// The touch only sets a flag, and the script goes on after the next exec, not inside the touch
// handler.
class luaYieldWaitTouchScreen : public luaYieldCB {
public:
    bool exec(bool isCancelled) override { return isCancelled || m_isTouched; }
    void finish(ScriptState& script) override { script.resume(); }
    bool ontouchscreen() override { return m_isTouched = true; }

private:
    bool m_isTouched = false;
};

// Cancelling makes exec false here, even when the delay has passed. The derived luaYieldSetTimeOut
// reverses that.
class luaYieldWaitTimeOut : public luaYieldCB {
public:
    explicit luaYieldWaitTimeOut(uint32_t delay) : m_delay(delay) {}
    bool exec(bool isCancelled) override { return !isCancelled && hasPassed(); }
    void finish(ScriptState& script) override { script.resume(0); }

protected:
    // The delay has to be exceeded, not just reached: with a start of 1000 and a delay of 100,
    // 1100 still waits and 1101 ends it.
    bool hasPassed() const { return ga::time::GetCurTime() - m_start > m_delay; }

private:
    const uint32_t m_start = ga::time::GetCurTime();
    const uint32_t m_delay;
};

// Calls a function and leaves the script waiting for good.
class luaYieldSetTimeOut : public luaYieldWaitTimeOut {
public:
    luaYieldSetTimeOut(uint32_t delay, const char* function)
        : luaYieldWaitTimeOut(delay), m_function(function)
    {
    }
    // Cancelling counts as the end, so the function is then called early instead of being lost.
    bool exec(bool isCancelled) override { return isCancelled || hasPassed(); }
    void finish(ScriptState& script) override { script.call(m_function.c_str()); }

private:
    // A copy, because the text handed in belongs to Lua, which may free it while the wait goes on.
    const std::string m_function;
};

class luaYieldWaitSkillFinish : public luaYieldCB {
public:
    explicit luaYieldWaitSkillFinish(ShapeRef user) : m_user(user) {}
    bool exec(bool isCancelled) override { return isCancelled || IsSkillOver(m_user); }
    void finish(ScriptState& script) override { script.resume(0); }

private:
    const ShapeRef m_user;
};

class luaYieldSlowAnimUntilSkillEnd : public luaYieldCB {
public:
    bool exec(bool isCancelled) override { return isCancelled || IsMainPlayersSkillOver(); }
    void finish(ScriptState& script) override
    {
        // Comes before the resume, because the script runs on inside of it and may start its next
        // effect or wait there. A cancelled wait passes through here too.
        TimeRadioEffect(1, 0);
        script.resume(0);
    }
};

// Gives 1 for a press, 0 when the player has walked away, and -1 when the monster is gone.
class luaYieldOnTouchFreeUseBtn : public luaYieldCB {
public:
    explicit luaYieldOnTouchFreeUseBtn(uint32_t monsterId) : m_watch(monsterId, "luaYieldOnTouchFreeUseBtn")
    {
    }
    void ontouchfreeusebutten(unsigned shapeId) override { m_watch.OnPress(shapeId); }
    bool exec(bool isCancelled) override
    {
        m_outcome = m_watch.Poll(isCancelled);
        // Overrides whatever Poll gave, so a cancelled wait returns 1 to the script like a real
        // press.
        if (isCancelled)
            m_outcome = Outcome::Pressed;
        return m_outcome != Outcome::None;
    }
    void finish(ScriptState& script) override
    {
        // With the player gone the script isn't resumed at all and stays suspended. None can't
        // arrive here, since exec doesn't end the wait on it.
        if (m_outcome != Outcome::PlayerGone)
            script.resume(m_outcome == Outcome::Pressed ? 1 : m_outcome == Outcome::WalkedAway ? 0 : -1);
    }

private:
    using Outcome = FreeUseWatch::Outcome;

    FreeUseWatch m_watch;
    Outcome m_outcome = Outcome::None;
};

class luaYieldOnTouchOnRemoteCall : public luaYieldCB {
public:
    luaYieldOnTouchOnRemoteCall(const char* function, int callId, bool isSent)
        : m_function(function), m_callId(callId), m_isSent(isSent)
    {
    }

    bool exec(bool isCancelled) override
    {
        // A call that wasn't sent ends at the first exec with kNoAnswer. Otherwise 1500 seconds
        // still wait and 1501 give up.
        return isCancelled || !m_isSent || platform::gameClock().calendar() - m_start > kTimeOut;
    }
    bool onremoatecallreturn(int callId, const std::string& answer) override
    {
        // False leaves an answer with another id to the wait that it belongs to.
        if (callId != m_callId)
            return false;
        if (!answer.empty())
            m_answer = answer;
        return true;
    }
    void finish(ScriptState& script) override
    {
        ga::console::OutputEx(10, "lua state rcall end,%s,%s\n", m_function.c_str(), m_answer.c_str());
        script.resume(m_answer);
    }

private:
    static constexpr int kTimeOut = 1500;  // seconds

    const std::string m_function;
    const int m_callId;
    const bool m_isSent;
    const std::time_t m_start = platform::gameClock().calendar();
    std::string m_answer = kNoAnswer;
};

// Suspends the script; its function returns with this.
template <class Wait, class... Arguments>
int suspend(lua_State* L, Arguments... arguments)
{
    ScriptState& script = ScriptState::of(L);
    if (!script.isRun(L))
        return luaL_error(L, "only the file's own run can wait, no function that the game calls");
    // Must come before the wait is made. If Lua refuses to yield, it raises an error here, and no
    // wait is left registered for a script that isn't suspended. Its value has to be what the C
    // function returns.
    const int suspended = lua_yield(L, lua_gettop(L));  // an error inside of the script's pcall
    CToLuaScriptMgr::GetInstance()->YieldNow(std::make_unique<Wait>(arguments...), script);
    return suspended;
}

// The same, but nobody begins to wait while the game leaves the scene or has lost the server.
template <class Wait, class... Arguments>
int waitFor(lua_State* L, Arguments... arguments)
{
    if (GameManager::GetInstance()->IsGameInNeedCloseGuideState(true))
        return ScriptState::cancel(L);
    return suspend<Wait>(L, arguments...);
}

int waittouch(lua_State* L)
{
    return waitFor<luaYieldWaitTouchScreen>(L);
}

int wait(lua_State* L)
{
    // toNumber drops fractions and clamps: 2.9 becomes 2 and -5 becomes 0, which ends as soon as
    // the clock has moved.
    return waitFor<luaYieldWaitTimeOut>(L, lua::toNumber<uint32_t>(luaL_checknumber(L, 1)));
}

int settimeout(lua_State* L)
{
    const auto delay = lua::toNumber<uint32_t>(luaL_checknumber(L, 1));
    return waitFor<luaYieldSetTimeOut>(L, delay, luaL_checkstring(L, 2));
}

int waitskilfinish(lua_State* L)
{
    const auto type = lua::toNumber<uint32_t>(luaL_checknumber(L, 1));
    const auto id = lua::toNumber<uint32_t>(luaL_checknumber(L, 2));
    return waitFor<luaYieldWaitSkillFinish>(L, ShapeRef(type, id));
}

int slowanimuntilskillend(lua_State* L)
{
    return waitFor<luaYieldSlowAnimUntilSkillEnd>(L);
}

int waitfreebtn(lua_State* L)
{
    const auto monsterId = lua::toNumber<uint32_t>(luaL_checknumber(L, 1));
    ga::console::OutputEx(12, "WaitPressFreeBtn(%d)\n", monsterId);
    return waitFor<luaYieldOnTouchFreeUseBtn>(L, monsterId);
}

// What a waiting script's time-out function calls must not reach the server.
bool isRefused(lua_State* L)
{
    // The run can't call anything while it is suspended, so the caller is a function that the game
    // called, such as the one given to settimeout.
    if (!ScriptState::of(L).isSuspended())
        return false;
    ga::console::OutputEx(12, "lua state is running when running rcall \n");
    return true;
}

int rcall(lua_State* L)
{
    // Shared by the scripts of all states, so two calls waiting at once have different ids: 10000,
    // then 10001. The answer is matched by this id alone.
    static int _remotecall_counter = 10000;

    const char* function = luaL_checkstring(L, 1);
    const char* text = luaL_checkstring(L, 2);
    if (isRefused(L))
        return 0;
    const int callId = _remotecall_counter++;
    // It waits for a frame even when the call was dropped: a script that tries again would hold the game up.
    const bool isSent = SendRemoteCall(function, callId, text);
    ga::console::OutputEx(10, "lua state rcall begin %s,%s \n", function, text);
    // Uses suspend and not waitFor: the call may already be on its way, so the script waits for
    // its answer even while the game leaves the scene.
    return suspend<luaYieldOnTouchOnRemoteCall>(L, function, callId, isSent);
}

// Doesn't yield, so functions that the game calls may use it too, as long as the run isn't
// waiting. Target is fixed by the table below: 0 for scenenotify, 1 for playernotify.
template <int Target>
int notify(lua_State* L)
{
    const char* function = luaL_checkstring(L, 1);
    const char* text = luaL_checkstring(L, 2);
    if (!isRefused(L))
        SendNotifyToServer(function, text, Target);
    return 0;
}

constexpr luaL_Reg kFunctions[] = {
    {"waittouch", waittouch},           {"wait", wait},
    {"settimeout", settimeout},         {"rcall", rcall},
    {"scenenotify", notify<0>},         {"playernotify", notify<1>},
    {"waitskilfinish", waitskilfinish}, {"slowanimuntilskillend", slowanimuntilskillend},
    {"waitfreebtn", waitfreebtn},
};

}  // namespace

int tolua_CostomLuaInterface_open(lua_State* L)
{
    for (const auto& [name, function] : kFunctions)
        lua_register(L, name, function);
    return 1;
}
