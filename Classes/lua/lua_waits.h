// Scripts that wait: what each waits for, and how the game's events and frames let them go on.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Classes/lua/script_events.h"

// What a script waits for.
//
// exec and the events only find out whether the wait is over; `finish` lets the script go on.
class luaYieldCB : public ScriptListener {
public:
    // Asked once a frame. `isCancelled`: the game enters a scene or has lost the server, so nobody may wait
    // for the player.
    virtual bool exec(bool isCancelled) = 0;
    // Called once, when it is over: script.resume(what the waiting function returns).
    virtual void finish(ScriptState& script) = 0;

    // A touch ended. True takes it from the screens.
    virtual bool ontouchscreen() { return false; }
    // The talk box that this script opened last was closed. True when it waits for that: it is over at once.
    virtual bool ontalboxclosed() { return false; }
    // The server answered a call. True when it was this script's: the wait is over at once.
    virtual bool onremoatecallreturn(int /*callId*/, const std::string& /*answer*/) { return false; }

private:
    friend class CToLuaScriptMgr;
    ScriptState* m_script = nullptr;
    bool m_isAnswered = false;
};

// All waits, in the order in which they began. Whatever a script does when it goes on, it may.
class CToLuaScriptMgr {
public:
    static CToLuaScriptMgr* GetInstance();

    // The script is being suspended until this is over.
    void YieldNow(std::unique_ptr<luaYieldCB> wait, ScriptState& script);
    // Forgets what a script waits for.
    void RemoveToLuaState(const ScriptState& script);

    // Once a frame: the first wait that is over lets its script go on, the next one in the next frame. Nobody
    // may wait for the player with `isCancelled`.
    void Loop(bool isCancelled);

    // Tells every wait of an event; the game calls the functions of script_events.h.
    template <class Event, class... Details>
    void tell(Event event, const Details&... details)
    {
        for (const auto& wait : m_waits)
            (*wait.*event)(details...);
    }
    // True when one took the touch.
    bool OnTouScreen();
    // Only for the script that opened the box, which may be gone.
    void OnTalkBoxClose(const ScriptState* script);
    void onremoatecallreturn(int callId, const std::string& answer);

private:
    using Waits = std::vector<std::unique_ptr<luaYieldCB>>;
    void finish(Waits::iterator wait);

    Waits m_waits;
};
