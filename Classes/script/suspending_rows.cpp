// Functions of every script that suspend it until something has happened, and calls of the server.
#include <algorithm>
#include <ctime>

#include "Classes/lua/lua_script.h"
#include "Classes/lua/lua_waits.h"
#include "Classes/lua/packages.h"
#include "Classes/messages/remote_calls.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/talk.h"
#include "Classes/openers/tasks.h"
#include "Classes/screens/hud/guide_pages.h"
#include "Classes/script/fight_waits.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/guide/guide_waits.h"
#include "Classes/session/guide/talk_box.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/world/game.h"
#include "Classes/world/view/fight_effects.h"
#include "ga/console/console.h"
#include "ga/time/time.h"
#include "platform/clock.h"

// Lua leaves these functions without running destructors when it raises an error. So arguments stay plain
// pointers and numbers until nothing can fail anymore.

namespace {

// What a script gets from rcall when there is no usable answer: after a time-out, a cancellation,
// a call that was not sent, or an empty reply. It has the form of an answer, so the script can
// decode it in the same way.
constexpr const char* kNoAnswer = "{\"ret\":-1}";

// Ends with the first touch or with a cancellation, and resumes the script without a value, so the
// script cannot tell the two apart. As in the other waits, exec says whether the wait is over and
// finish lets the script go on.
class luaYieldWaitTouchScreen : public luaYieldCB {
public:
    bool exec(bool isCancelled) override { return isCancelled || m_isTouched; }
    void finish(ScriptState& script) override { script.resume(); }
    // The single = is meant: it marks the touch and returns true, and exec sees the mark when it
    // is next asked.
    bool ontouchscreen() override { return m_isTouched = true; }

private:
    bool m_isTouched = false;
};

class luaYieldWaitTimeOut : public luaYieldCB {
public:
    explicit luaYieldWaitTimeOut(uint32_t delay) : m_delay(delay) {}
    // A cancellation holds this wait back instead of ending it: while isCancelled is true the
    // result is false, even when the delay has passed.
    bool exec(bool isCancelled) override { return !isCancelled && hasPassed(); }
    void finish(ScriptState& script) override { script.resume(0); }

protected:
    // The delay must be exceeded, not just reached: with a delay of 500 the wait is not over at
    // 500, but at 501.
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
    // Unlike its base, this one is over at once when it is cancelled, and finish then calls the
    // function before its time.
    bool exec(bool isCancelled) override { return isCancelled || hasPassed(); }
    void finish(ScriptState& script) override { script.call(m_function.c_str()); }

private:
    // A copy of its own, because the wait outlives the call of settimeout and Lua may free the
    // text by then.
    const std::string m_function;
};

// Keeps only a reference made of type and id, and asks about that shape's skill at each poll. A
// cancellation ends the wait with the same 0 as a finished skill.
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
        // Comes before the script goes on, so that its next lines already run with the effect set
        // to these values. It happens after a cancellation too, so no way out of this wait skips
        // it.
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
        // The watch is polled even when the wait is cancelled. Its result is then replaced by
        // Pressed, so a cancelled script goes on with 1, as if the button had been pressed.
        m_outcome = m_watch.Poll(isCancelled);
        if (isCancelled)
            m_outcome = Outcome::Pressed;
        return m_outcome != Outcome::None;
    }
    void finish(ScriptState& script) override
    {
        // PlayerGone ends the wait as well, as exec gives true for everything but None, but the
        // script is not resumed then and gets no value.
        if (m_outcome != Outcome::PlayerGone)
            script.resume(m_outcome == Outcome::Pressed ? 1 : m_outcome == Outcome::WalkedAway ? 0 : -1);
    }

private:
    using Outcome = FreeUseWatch::Outcome;

    FreeUseWatch m_watch;
    Outcome m_outcome = Outcome::None;
};

// Gives 0 when the player has obeyed, else -1.
class luaYieldWaitTouchGuide : public luaYieldCB {
public:
    // Zero or less, which is also what a script gets by leaving the seconds out, means ten days:
    // 10 * 86,400 = 864,000 seconds.
    explicit luaYieldWaitTouchGuide(int seconds) : m_timeOut(seconds > 0 ? seconds : kTenDays) {}
    void ontouchscreenguidecontrol() override { m_watch.OnTouch(); }
    bool exec(bool isCancelled) override
    {
        // A miss outweighs a touch: if the wait is cancelled, the guide is gone or the time is up,
        // finish gives -1 even if the player touched in the meantime. With 30 seconds the time is
        // up once 31 have passed.
        m_isMissed =
            isCancelled || m_watch.IsGone() || platform::gameClock().calendar() - m_start > m_timeOut;
        return m_isMissed || m_watch.IsTouched();
    }
    void finish(ScriptState& script) override
    {
        // The guide's watch ends before the script goes on, because the script's next line may
        // well open another guide.
        m_watch.End();
        // Touching is not yet obeying: a touch ends the wait, but gives 0 only if WasObeyed
        // agrees.
        script.resume(!m_isMissed && m_watch.WasObeyed() ? 0 : -1);
    }

private:
    static constexpr int kTenDays = 864'000;

    const std::time_t m_start = platform::gameClock().calendar();
    const int m_timeOut;
    GuideWatch m_watch;
    bool m_isMissed = false;
};

class luaYieldWaitPicGuideTouchScreen : public luaYieldCB {
public:
    bool ontouchscreen() override
    {
        // A touch that comes too early is refused, so that the picture stays for a while: at 1000
        // after the opening it is still ignored, at 1001 it counts. The time runs from the
        // building of the wait, right after the picture was opened.
        if (ga::time::GetCurTime() - m_opened <= kShownAtLeast)
            return false;
        GameManager::GetInstance()->m_input.SetCanInput(true);
        return m_isTouched = true;
    }
    bool exec(bool isCancelled) override { return isCancelled || m_isTouched; }
    void finish(ScriptState& script) override
    {
        // The picture is closed here and not in ontouchscreen, so that a cancelled wait takes it
        // off the screen too.
        ClosePictureGuideNow();
        script.resume(0);
    }

private:
    static constexpr uint32_t kShownAtLeast = 1000;

    const uint32_t m_opened = ga::time::GetCurTime();
    bool m_isTouched = false;
};

class luaYieldFunctionGuildPage : public luaYieldCB {
public:
    void onfunctionguildtouch() override { m_isDone = true; }
    bool exec(bool isCancelled) override { return isCancelled || m_isDone; }
    void finish(ScriptState& script) override { script.resume(0); }

private:
    // Read when the wait is built, so the page has to be opened before that; showAndWait keeps
    // this order. If the page did not open, the first exec ends the wait.
    bool m_isDone = !IsPageOpen<CFunctionGuidePage>();  // nobody can touch one that hasn't opened
};

// When it is cancelled it ends the talk: the script may never get as far as that.
class TalkWait : public luaYieldCB {
public:
    // The single = is meant: it keeps the reason for finish, which ends the talk only after a
    // cancellation. The derived classes supply isOver and cannot change exec or finish.
    bool exec(bool isCancelled) final { return (m_isCancelled = isCancelled) || isOver(); }
    void finish(ScriptState& script) final
    {
        // Holds a share of the script until this function returns, so that the script still exists
        // for resume, whatever EndTalk sets off.
        const std::shared_ptr<ScriptState> untilItGoesOn = script.shared_from_this();
        if (m_isCancelled)
            EndTalk();
        script.resume(0);
    }

private:
    virtual bool isOver() const = 0;

    bool m_isCancelled = false;
};

// Needs no touch of its own: it asks at each poll whether anybody is still talking. If nobody
// talks when it begins, the first poll ends it.
class luaYieldWaitTalkFinishState : public TalkWait {
    bool isOver() const override { return !IsTalking(); }
};

class luaYieldWaitPlayerOrMonsterTalkEnd : public TalkWait {
public:
    bool ontouchscreen() override
    {
        ga::console::OutputEx(10, "touched scrren once ,%d!\n", 1);
        // TouchTalk decides whether this touch finishes the talk. While it gives false, the wait
        // goes on and the next touch asks again; once it has given true, the || keeps it from
        // being called any more.
        return m_isRead = m_isRead || TouchTalk();
    }

private:
    bool isOver() const override { return m_isRead; }

    bool m_isRead = false;
};

class luaYieldOnTouchOnRemoteCall : public luaYieldCB {
public:
    luaYieldOnTouchOnRemoteCall(const char* function, int callId, bool isSent)
        : m_function(function), m_callId(callId), m_isSent(isSent)
    {
    }

    bool exec(bool isCancelled) override
    {
        // A call that was not sent is over at the first poll, and the script goes on with
        // kNoAnswer. A sent one waits until more than 1500 seconds, 25 minutes, have passed.
        return isCancelled || !m_isSent || platform::gameClock().calendar() - m_start > kTimeOut;
    }
    bool onremoatecallreturn(int callId, const std::string& answer) override
    {
        // Several scripts can wait for answers at the same time, so an answer with another number
        // is left for the wait that it belongs to.
        if (callId != m_callId)
            return false;
        // An empty reply leaves kNoAnswer in place, so the script never gets an empty text.
        if (!answer.empty())
            m_answer = answer;
        // This true is the sign that the answer has been taken. The class sets no mark for it, and
        // exec does not look at the answer.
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
    // The error comes before the yield and before any wait exists, so nothing has to be undone.
    if (!script.isRun(L))
        return luaL_error(L, "only the file's own run can wait, no function that the game calls");
    // Has to come before the wait is built. If the yield raises an error, Lua leaves this function
    // at once, and a unique_ptr made earlier would never be freed.
    const int suspended = lua_yield(L, lua_gettop(L));  // an error inside of the script's pcall
    CToLuaScriptMgr::GetInstance()->YieldNow(std::make_unique<Wait>(arguments...), script);
    return suspended;
}

// The same, but nobody begins to wait while the game leaves the scene or has lost the server.
template <class Wait, class... Arguments>
int waitFor(lua_State* L, Arguments... arguments)
{
    // Asked first, so that no wait is registered in a scene that is about to go.
    if (GameManager::GetInstance()->IsGameInNeedCloseGuideState(true))
        return ScriptState::cancel(L);
    return suspend<Wait>(L, arguments...);
}

// The same for what `show` puts on the screen. The run ends when that gives false.
template <class Wait, class Show, class... Arguments>
int showAndWait(lua_State* L, Show show, Arguments... arguments)
{
    // The order matters. While guides have to close, show is not called at all. Nor is it called
    // outside of the file's own run: suspend then raises its error with nothing left on the
    // screen. Only after show has given true does the wait begin.
    if (GameManager::GetInstance()->IsGameInNeedCloseGuideState(true) ||
        (ScriptState::of(L).isRun(L) && !show()))
        return ScriptState::cancel(L);
    return suspend<Wait>(L, arguments...);
}

// What is left out is 0 or "".
int numberAt(lua_State* L, int index)
{
    return lua::get<int>(L, index);
}

const char* textAt(lua_State* L, int index)
{
    // lua_tostring gives null for nil, for a missing argument and for anything else that is
    // neither a string nor a number. Callers can therefore use the result as a text without a
    // check.
    const char* text = lua_tostring(L, index);
    return text ? text : "";
}

// After the place, which `open` knows: the text, the seconds to wait, 1 for a free guide, and 1 for a frame.
template <class Open>
int waitForGuide(lua_State* L, int first, Open open)
{
    // The arguments are read only when show runs. With first = 3 the text is argument 3, the
    // seconds 4, the free flag 5 and the frame flag 6. A free flag that is left out counts as 0,
    // so the guide is forced.
    const auto show = [&] {
        return open(numberAt(L, first), numberAt(L, first + 2) <= 0, numberAt(L, first + 3) > 0);
    };
    return showAndWait<luaYieldWaitTouchGuide>(L, show, numberAt(L, first + 1));
}

int waittouchguide(lua_State* L)
{
    // The place is a text and a number, arguments 1 and 2, so the common part begins at 3.
    return waitForGuide(L, 3, [L](int text, bool force, bool frame) {
        return OpenGuideNow(textAt(L, 1), numberAt(L, 2), text, force, frame);
    });
}

int waittouchrectguide(lua_State* L)
{
    // Here the place takes four numbers, so the text is argument 5, the seconds 6, the free flag 7
    // and the frame flag 8.
    return waitForGuide(L, 5, [L](int text, bool force, bool frame) {
        return OpenGuideNow(numberAt(L, 1), numberAt(L, 2), numberAt(L, 3), numberAt(L, 4), text, force,
                            frame);
    });
}

// An icon of the activity bar, or a row of the list of activities.
template <auto Open>
int waitForActivityGuide(lua_State* L)
{
    // One number names the place, so the text is argument 2 and the seconds 3. The template
    // parameter picks the opener at compile time, and one function serves both kinds of guide.
    return waitForGuide(
        L, 2, [L](int text, bool force, bool frame) { return Open(numberAt(L, 1), text, force, frame); });
}

int waitouchgodgirlguide(lua_State* L)
{
    // Gives true whatever the opener does, so only the check for closing guides can cancel here.
    // The seconds are argument 2.
    const auto show = [L] {
        OpenGodGirlGuideNow(textAt(L, 1));
        return true;
    };
    return showAndWait<luaYieldWaitTouchGuide>(L, show, numberAt(L, 2));
}

int waitpicguide(lua_State* L)
{
    return showAndWait<luaYieldWaitPicGuideTouchScreen>(L, [L] {
        // Only a touch ends this wait in the normal way, so input is switched on before the
        // picture appears.
        GameManager::GetInstance()->m_input.SetCanInput(true);
        OpenPictureGuideNow(numberAt(L, 1), numberAt(L, 2));
        return true;
    });
}

int waitfunctionguidepage(lua_State* L)
{
    // The page has to open inside of show: the wait looks once, when it is built, whether the page
    // is open.
    return showAndWait<luaYieldFunctionGuildPage>(L, [L] {
        OpenFunctionGuidePage(numberAt(L, 1), numberAt(L, 2));
        return true;
    });
}

int waittalkfinish(lua_State* L)
{
    // Opens nothing itself, but waits for a talk that was begun elsewhere, so waitFor is enough.
    return waitFor<luaYieldWaitTalkFinishState>(L);
}

// These take the speaker's name, the text and his row; without a name the main player speaks.
int waitplayerormonstertalkend(lua_State* L)
{
    return showAndWait<luaYieldWaitPlayerOrMonsterTalkEnd>(L, [L] {
        const int name = numberAt(L, 1), text = numberAt(L, 2);
        // A name of 0 or less, or none at all, means the main player. The row, argument 3, is then
        // not used.
        name > 0 ? NpcTalkWithID(name, text, numberAt(L, 3), 0) : PlayerTalkWithID(text, 0);
        return true;
    });
}

int waitplayerormonstertalkendEx(lua_State* L)
{
    return showAndWait<luaYieldWaitPlayerOrMonsterTalkEnd>(L, [L] {
        const int name = numberAt(L, 1);
        // The name is still a number here, but the text is given as words.
        name > 0 ? NpcTalkWithStr(name, textAt(L, 2), numberAt(L, 3), 0) : PlayerTalkWithStr(textAt(L, 2), 0);
        return true;
    });
}

int waitplayerormonstertalkendEx2(lua_State* L)
{
    return showAndWait<luaYieldWaitPlayerOrMonsterTalkEnd>(L, [L] {
        // Here the name is words too, so the test for the main player is an empty or missing name
        // instead of 0.
        const char* name = textAt(L, 1);
        *name ? NpcTalkWithStr(name, textAt(L, 2), numberAt(L, 3), "") : PlayerTalkWithStr(textAt(L, 2), 0);
        return true;
    });
}

int waittouch(lua_State* L)
{
    return waitFor<luaYieldWaitTouchScreen>(L);
}

int talkboxex(lua_State* L)
{
    // The table has to be the last argument. With no arguments lua_gettop gives 0, which is no
    // valid index, so max makes the check look at 1 and raise the usual error about a missing
    // argument.
    luaL_checktype(L, std::max(lua_gettop(L), 1), LUA_TTABLE);
    // The first L is for the suspending, the second goes to the constructor of the wait.
    return waitFor<luaYieldTalBox>(L, L);
}

int wait(lua_State* L)
{
    // luaL_checknumber raises its error for a wrong argument before anything has been built that
    // would need freeing.
    return waitFor<luaYieldWaitTimeOut>(L, lua::toNumber<uint32_t>(luaL_checknumber(L, 1)));
}

int settimeout(lua_State* L)
{
    const auto delay = lua::toNumber<uint32_t>(luaL_checknumber(L, 1));
    // Passed on as Lua's own pointer; only the wait turns it into a std::string, after the yield
    // has succeeded.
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
    // True for a script that is in the middle of a wait, while a function of it is called from
    // outside, as luaYieldSetTimeOut does.
    if (!ScriptState::of(L).isSuspended())
        return false;
    ga::console::OutputEx(12, "lua state is running when running rcall \n");
    return true;
}

int rcall(lua_State* L)
{
    // Shared by the calls of all scripts, so that each gets its own number: the first 10000, the
    // next 10001. Answers find their wait by it.
    static int _remotecall_counter = 10000;

    const char* function = luaL_checkstring(L, 1);
    const char* text = luaL_checkstring(L, 2);
    // A refused call gives the script nothing, uses up no number and does not suspend.
    if (isRefused(L))
        return 0;
    const int callId = _remotecall_counter++;
    // It waits for a frame even when the call was dropped: a script that tries again would hold the game up.
    const bool isSent = SendRemoteCall(function, callId, text);
    ga::console::OutputEx(10, "lua state rcall begin %s,%s \n", function, text);
    // Uses suspend and not waitFor: the call may already be on its way, so the script waits for
    // its answer even while guides have to close.
    return suspend<luaYieldOnTouchOnRemoteCall>(L, function, callId, isSent);
}

template <int Target>
int notify(lua_State* L)
{
    // Both arguments are checked before the refusal, so a wrong one raises an error in either
    // case.
    const char* function = luaL_checkstring(L, 1);
    const char* text = luaL_checkstring(L, 2);
    if (!isRefused(L))
        SendNotifyToServer(function, text, Target);
    // Nothing goes back to the script, and it runs on at once: a notice has no answer to wait for.
    return 0;
}

// scenenotify and playernotify differ only in the target number, 0 or 1, that notify hands on. The
// names are part of what scripts rely on, odd spellings included.
constexpr luaL_Reg kFunctions[] = {
    {"waittouch", waittouch},
    {"wait", wait},
    {"settimeout", settimeout},
    {"rcall", rcall},
    {"scenenotify", notify<0>},
    {"playernotify", notify<1>},
    {"waitskilfinish", waitskilfinish},
    {"slowanimuntilskillend", slowanimuntilskillend},
    {"waitfreebtn", waitfreebtn},
    {"waittouchguide", waittouchguide},
    {"waittouchrectguide", waittouchrectguide},
    {"waittouchactivitypageguide", waitForActivityGuide<OpenActivityGuide>},
    {"waittouchhuodongguide", waitForActivityGuide<OpenHuodongGuide>},
    {"waitouchgodgirlguide", waitouchgodgirlguide},
    {"waitpicguide", waitpicguide},
    {"waitfunctionguidepage", waitfunctionguidepage},
    {"waittalkfinish", waittalkfinish},
    {"waitplayerormonstertalkend", waitplayerormonstertalkend},
    {"waitplayerormonstertalkendEx", waitplayerormonstertalkendEx},
    {"waitplayerormonstertalkendEx2", waitplayerormonstertalkendEx2},
    {"talkboxex", talkboxex},
};

}  // namespace

int tolua_CostomLuaInterface_open(lua_State* L)
{
    // lua_register sets a global for each name and replaces one that already has it.
    for (const auto& [name, function] : kFunctions)
        lua_register(L, name, function);
    return 1;
}
