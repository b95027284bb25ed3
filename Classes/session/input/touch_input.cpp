#include "Classes/session/input/touch_input.h"

#include "Classes/screens/openers.h"
#include "Classes/session/game.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/input/steering.h"
#include "Classes/session/lua/lua_callbacks.h"
#include "Classes/session/lua/lua_waits.h"
#include "Classes/session/shell/channel_sdk.h"
#include "Classes/session/view/view.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/world_ui.h"
#include "ga/console/console.h"
#include "ga/input/input.h"
#include "ga/ui/manager.h"

using namespace ga::input;
using platform::Touch;
using platform::TouchPhase;

namespace {

// A finger that ends this far from where it began has not tapped.
constexpr float kTapReach = 30;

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
    const WorldPass scriptsRun;
    noteFingers(phase, touches);
    if (isOver(phase) &&
        std::ranges::any_of(touches, [&](auto& touch) { return m_joystick.isHeldBy(touch); })) {
        m_joystick.release();
        StraightenMainPlayer();
    }
    // Screens must hear of a cancelled touch in any case: no other event ends it.
    if (!m_canInput && phase != TouchPhase::Cancelled)
        return;

    if (phase == TouchPhase::Ended && areScriptsWaiting())
        phase = TouchPhase::Cancelled;
    queue(kEventTypes[static_cast<int>(phase)], touches);
    const bool isForScene = touches.size() == 1 && !PathAStar::IsEditMode();
    if (phase == TouchPhase::Began && isForScene)
        began(touches[0]);
    else if (phase == TouchPhase::Moved)
        moved(touches);
    else if (phase == TouchPhase::Ended && isForScene)
        ended(touches[0]);
    else if (phase == TouchPhase::Cancelled)
        m_tap.reset();
}

bool TouchInput::maySteer(platform::Point point) const
{
    const CPlayer* player = GetMainPlayer();
    if (!m_canSteer || GetGameState() == E_VERSIONUPDATE || GetWorldUi().IsAutoFight() ||
        (player && player->GetIsMining()))
        return false;
    return Joystick::isInReach(point) && !ga::ui::Manager::GetInstance()->IsEditMode() &&
           !hitsScreen(point) && !BinActivityControl(point.x, point.y);
}

void TouchInput::began(const Touch& touch)
{
    m_tap = touch;
    if (maySteer(touch.current))
        m_joystick.take(touch);
}

void TouchInput::moved(std::span<const Touch> touches)
{
    CMainCamera& camera = GetGameView().camera();
    if (touches.size() == 1 && !PathAStar::IsEditMode())
        PathAStar::OnMouseMove(static_cast<int>(touches[0].current.x),
                               static_cast<int>(touches[0].current.y));
    if (!camera.IsFree()) {
        for (const Touch& touch : touches)
            if (m_joystick.isHeldBy(touch) && m_joystick.drag(touch.current))
                SteerMainPlayer(m_joystick.directions());
    } else if (touches.size() == 1 && !PathAStar::IsEditMode() &&
               (GetGameState() == E_MAINLOOP || !hitsScreen(touches[0].current))) {
        camera.TouchMoved(touches[0]);
    }
}

void TouchInput::ended(const Touch& touch)
{
    const auto tap = std::exchange(m_tap, std::nullopt);
    const platform::Point end = touch.current;
    CScene* scene = GetCurrentScene();
    if (scene && tap && tap->id == touch.id && std::abs(end.x - tap->current.x) < kTapReach &&
        std::abs(end.y - tap->current.y) < kTapReach)
        scene->OnClickScene(end.x, end.y);
    CheckTouchTeamBtn(end.x, end.y);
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
