/*
 * Passes the game's events to the script waits and then to the Lua callbacks, except that a closed
 * talk box reaches the callbacks first.
 */
#include "Classes/lua/script_events.h"

#include "Classes/lua/lua_callbacks.h"
#include "Classes/lua/lua_waits.h"

namespace {

template <class Event, class... Details>
void tell(Event event, const Details&... details)
{
    CToLuaScriptMgr::GetInstance()->tell(event, details...);
    LuaCallbackManage::GetInstance()->tell(event, details...);
}

}  // namespace

bool OnTouScreen()
{
    // Kept in a variable so that both managers get the touch, whatever either answers.
    const bool isTaken = CToLuaScriptMgr::GetInstance()->OnTouScreen();
    return LuaCallbackManage::GetInstance()->OnTouScreen() && isTaken;
}

void OnTouchGuideControl()
{
    tell(&ScriptListener::ontouchscreenguidecontrol);
}

void OnFunctionGuideTouch()
{
    tell(&ScriptListener::onfunctionguildtouch);
}

void OnPressFreeUseBtn(unsigned shapeId)
{
    tell(&ScriptListener::ontouchfreeusebutten, shapeId);
}

void OnTalkBoxSelect(const std::string& label)
{
    tell(&ScriptListener::ontalboxselected, label);
}

void OnTalkBoxClose(const ScriptState* script)
{
    // Callbacks hear of the close as a selection of "-1", before the end of a wait lets its script
    // run on.
    LuaCallbackManage::GetInstance()->tell(&ScriptListener::ontalboxselected, "-1");
    CToLuaScriptMgr::GetInstance()->OnTalkBoxClose(script);
}
