#include "Classes/session/input/touch_input.h"

#include "Classes/session/game_manager.h"
#include "Classes/session/lua/lua_callbacks.h"
#include "Classes/session/lua/lua_waits.h"
#include "Classes/session/shell/channel_sdk.h"
#include "Classes/session/view/view.h"
#include "ga/console/console.h"
#include "ga/input/input.h"
#include "ga/ui/manager.h"

using namespace ga::input;
using platform::Touch;
using platform::TouchPhase;

namespace {

// By phase.
constexpr TouchEventType kEventTypes[] = {TET_TOUCHES_BEGIN, TET_TOUCHES_MOVE, TET_TOUCHES_END,
                                          TET_TOUCHES_CANCEL};

bool isOver(TouchPhase phase)
{
    return phase == TouchPhase::Ended || phase == TouchPhase::Cancelled;
}

// Keeps the list of the fingers that are down.
void noteFingers(TouchPhase phase, std::span<const Touch> touches)
{
    std::vector<tagTouchesPointInfo> changes;
    for (const Touch& touch : touches) {
        changes.push_back({isOver(phase), touch.id, touch.current});
        if (phase != TouchPhase::Moved)
            ga::console::Output(isOver(phase) ? "TouchEnd:%d\n" : "TouchBegin:%d\n", touch.id);
    }
    Manager::GetInstance().RefleshTouchPoint(changes);
}

void queue(TouchEventType type, std::span<const Touch> touches = {})
{
    tagTouchesEvent event;
    event.eTouchEventType = type;
    event.count = static_cast<int>(std::min(touches.size(), event.touches.size()));
    std::copy_n(touches.begin(), event.count, event.touches.begin());
    Manager::GetInstance().PushTouchesEvent(event);
}

// Tells scripts that a touch has ended. True when both kinds of waiting are for touches: the screens then
// don't get it.
bool areScriptsWaiting()
{
    const bool isTaken = CToLuaScriptMgr::GetInstance()->OnTouScreen();
    return LuaCallbackManage::GetInstance()->OnTouScreen() && isTaken;
}

bool hitsScreen(platform::Point point)
{
    return ga::ui::Manager::GetInstance()->HitTest({point.x, point.y});
}

}  // namespace

void TouchInput::touches(TouchPhase phase, std::span<const Touch> touches)
{
    noteFingers(phase, touches);
    if (isOver(phase) &&
        std::ranges::any_of(touches, [&](auto& touch) { return m_joystick.isHeldBy(touch); }))
        m_joystick.release();
    // Screens must hear of a cancelled touch in any case: no other event ends it.
    if (!m_canInput && phase != TouchPhase::Cancelled)
        return;

    if (phase == TouchPhase::Ended && areScriptsWaiting())
        phase = TouchPhase::Cancelled;
    queue(kEventTypes[static_cast<int>(phase)], touches);
    if (phase == TouchPhase::Began && touches.size() == 1)
        began(touches[0]);
    else if (phase == TouchPhase::Moved)
        moved(touches);
}

void TouchInput::began(const Touch& touch)
{
    const bool isSteering = GameManager::GetInstance()->GetGameState() != E_VERSIONUPDATE && m_canSteer;
    if (isSteering && !ga::ui::Manager::GetInstance()->IsEditMode() && Joystick::isInReach(touch.current) &&
        !hitsScreen(touch.current))
        m_joystick.take(touch);
}

void TouchInput::moved(std::span<const Touch> touches)
{
    GameManager* manager = GameManager::GetInstance();
    CMainCamera& camera = manager->m_pView->camera();
    if (!camera.IsFree()) {
        for (const Touch& touch : touches)
            if (m_joystick.isHeldBy(touch))
                m_joystick.drag(touch.current);
    } else if (touches.size() == 1 &&
               (manager->GetGameState() == E_MAINLOOP || !hitsScreen(touches[0].current))) {
        camera.TouchMoved(touches[0]);
    }
}

void TouchInput::keyBackClicked()
{
    AskToExit();
    queue(TET_KEY_BACK);
}

void TouchInput::keyMenuClicked()
{
    queue(TET_KEY_MENU);
}
