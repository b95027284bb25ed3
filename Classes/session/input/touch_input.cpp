#include "Classes/session/input/touch_input.h"

#include "Classes/kit/page.h"
#include "Classes/lua/script_events.h"
#include "Classes/openers/hud.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/session/game_manager.h"
#include "Classes/session/guide/touch_guide.h"
#include "Classes/session/input/steering.h"
#include "Classes/world/ai/path_astar.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/view/view.h"
#include "ga/console/console.h"
#include "ga/input/input.h"
#include "ga/ui/manager.h"
#include "ga/ui/second_tap.h"
#include "platform/clock.h"

using namespace ga::input;
using platform::Touch;
using platform::TouchPhase;

namespace {

// A finger that ends this far from where it began has not tapped.
constexpr float kTapReach = 30;
constexpr unsigned kDoubleTapMs = 300;
constexpr int kFollowTheGuide = 31405;

// By phase.
constexpr TouchEventType kEventTypes[] = {TET_TOUCHES_BEGIN, TET_TOUCHES_MOVE, TET_TOUCHES_END,
                                          TET_TOUCHES_CANCEL};

bool isNear(platform::Point a, platform::Point b)
{
    return std::abs(a.x - b.x) < kTapReach && std::abs(a.y - b.y) < kTapReach;
}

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

void queue(TouchEventType type, std::span<const Touch> touches = {}, bool isSecondTap = false)
{
    tagTouchesEvent event;
    event.isSecondTap = isSecondTap;
    event.eTouchEventType = type;
    event.count = static_cast<int>(std::min(touches.size(), event.touches.size()));
    std::copy_n(touches.begin(), event.count, event.touches.begin());
    Manager::GetInstance().PushTouchesEvent(event);
}

// Whether a finger that is there may reach the screens.
bool guidesAllow(platform::Point point)
{
    const TouchGuide& guide = GetTouchGuide();
    if (!guide.m_bGuideState)
        return !IsGuideLadyShown();
    return !guide.m_bGuideForce || guide.Contains(point);
}

// The same for one that moves, which may cancel a guide.
bool moveInGuide(platform::Point point)
{
    const bool isAllowed = guidesAllow(point);
    if (TouchGuide& guide = GetTouchGuide(); isAllowed && guide.m_bGuideState && !guide.Contains(point))
        guide.Cancel();
    return isAllowed;
}

// Whether one that ends is what the guide waits for.
bool obeysGuide(const std::optional<Touch>& began, platform::Point end)
{
    const TouchGuide& guide = GetTouchGuide();
    return guide.Contains(end) && (!guide.m_bGuideBeginInRect || (began && guide.Contains(began->current)));
}

// For a touch that ends while a guide is up.
bool endInGuide(bool obeys)
{
    TouchGuide& guide = GetTouchGuide();
    if (!obeys && guide.m_bGuideForce) {
        TNotify(kFollowTheGuide);
        return false;
    }
    PlayUiSoundEffect(kButtonSound);
    obeys ? guide.Complete() : guide.Cancel();
    return true;
}

bool hitsScreen(platform::Point point)
{
    return ga::ui::Manager::GetInstance()->HitTest({point.x, point.y});
}

const ga::ui::Dialog* targetAt(platform::Point point)
{
    return ga::ui::Manager::GetInstance()->TouchTarget({point.x, point.y});
}

// Whether a tap there only closes the dialog.
bool wavesAway(const ga::ui::Dialog* dialog, platform::Point point)
{
    const auto* page = dynamic_cast<const Page*>(dialog);
    return page && page->IsBeside({point.x, point.y});
}

}  // namespace

void TouchInput::touches(TouchPhase phase, std::span<const Touch> touches)
{
    noteFingers(phase, touches);
    if (isOver(phase) &&
        std::ranges::any_of(touches, [&](auto& touch) { return m_joystick.isHeldBy(touch); })) {
        m_joystick.release();
        StraightenMainPlayer();
    }
    if (isOver(phase) && wereHeldBefore(touches) && !m_canInput)
        phase = TouchPhase::Cancelled;
    // Screens must hear of a cancelled touch in any case: no other event ends it.
    if (!m_canInput && phase != TouchPhase::Cancelled)
        return;

    const Press press = touches.size() == 1 ? follow(phase, touches[0]) : Press{};
    if (press.isStray)
        return;
    const bool isForScene = touches.size() == 1 && !PathAStar::IsEditMode();
    if (phase == TouchPhase::Began && isForScene && !began(touches[0]))
        return;
    if (phase == TouchPhase::Moved) {
        moved(touches);
        if (isForScene && !moveInGuide(touches[0].current))
            return;
    }
    // What the first half of a double tap does only now isn't what the second one was meant for, nor is a
    // guide that is up by then.
    if (phase == TouchPhase::Ended && press.isSecond &&
        (GetTouchGuide().m_bGuideState || targetAt(touches[0].start) != press.target))
        phase = TouchPhase::Cancelled;
    // An end that is kept from the screens must not leave a button pressed.
    if (phase == TouchPhase::Ended && (OnTouScreen() || (isForScene && !ended(touches[0]))))
        phase = TouchPhase::Cancelled;
    if (phase == TouchPhase::Cancelled)
        m_tap.reset();
    m_unheardEnds += phase == TouchPhase::Ended;
    queue(kEventTypes[static_cast<int>(phase)], touches, press.isSecond);
}

void TouchInput::SetCanInput(bool can)
{
    if (std::exchange(m_canInput, can) && !can)
        m_heldBefore = Manager::GetInstance().GetCurTouchesPoint();
}

bool TouchInput::wereHeldBefore(std::span<const Touch> touches)
{
    const auto isAmongThem = [touches](auto& finger) {
        return std::ranges::count(touches, finger.first, &Touch::id) > 0;
    };
    return std::erase_if(m_heldBefore, isAmongThem) > 0;
}

bool TouchInput::isTapUnderway()
{
    const TouchEventType heard = Manager::GetInstance().GetCurTouchesEvent()->eTouchEventType;
    if (heard == TET_TOUCHES_UNKNOWEN)
        m_unheardEnds = 0;
    else
        m_unheardEnds -= heard == TET_TOUCHES_END;
    return m_unheardEnds > 0;
}

TouchInput::Press TouchInput::follow(TouchPhase phase, const Touch& touch)
{
    const platform::Clock& clock = platform::gameClock();
    // What comes during a long frame is heard of after it: then one of the clocks sees too long a pause.
    const auto isSoonAfter = [&](const std::optional<Tap>& tap) {
        return tap && isNear(touch.current, tap->end) &&
               std::min(clock.realMs() - tap->frame, clock.nowMs() - tap->heard) < kDoubleTapMs;
    };
    if (phase == TouchPhase::Began) {
        const ga::ui::Dialog* target = targetAt(touch.current);
        const Press press = {.target = target,
                             .canBeFirst = !wavesAway(target, touch.current),
                             .isSecond = isSoonAfter(m_firstHalf),
                             .isStray = isSoonAfter(m_lastTap) && target != m_lastTap->target};
        if (press.isSecond && !press.isStray)
            ga::ui::AimSecondTap(target);
        return m_presses[touch.id] = press;
    }
    const Press press = m_presses[touch.id];
    if (isOver(phase))
        m_presses.erase(touch.id);
    if (phase == TouchPhase::Ended && !press.isStray) {
        m_lastTap.reset();
        if (press.canBeFirst)
            m_lastTap = {press.target, touch.current, clock.realMs(), clock.nowMs()};
        if (!press.isSecond)
            m_firstHalf = m_lastTap;
    }
    return press;
}

bool TouchInput::maySteer(platform::Point point) const
{
    const CPlayer* player = GetMainPlayer();
    const bool isLocked = !m_canSteer || GetGameState() == E_VERSIONUPDATE || IsAutoFight();
    if ((isLocked && !GetTouchGuide().m_bGuideState) || (player && player->GetIsMining()))
        return false;
    return Joystick::isInReach(point) && !ga::ui::Manager::GetInstance()->IsEditMode() &&
           !hitsScreen(point) && !BinActivityControl(point.x, point.y);
}

bool TouchInput::began(const Touch& touch)
{
    m_tap = touch;
    if (!guidesAllow(touch.current))
        return false;
    const TouchGuide& guide = GetTouchGuide();
    if (!(guide.m_bGuideState && guide.Contains(touch.current)) && maySteer(touch.current))
        m_joystick.take(touch);
    return true;
}

void TouchInput::moved(std::span<const Touch> touches)
{
    CMainCamera& camera = GetGameView().camera();
    if (touches.size() == 1)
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

bool TouchInput::ended(const Touch& touch)
{
    const auto tap = std::exchange(m_tap, std::nullopt);
    const platform::Point end = touch.current;
    // The tap may bring a guide or a lady, who aren't touched by it.
    const bool isGuided = GetTouchGuide().m_bGuideState;
    const bool obeys = isGuided && obeysGuide(tap, end);
    // A guide that forces nothing goes before the scene is touched, and so keeps the tap from nobody there.
    const bool isWavedAway = isGuided && !obeys && !GetTouchGuide().m_bGuideForce && endInGuide(obeys);
    const bool isLadyShown = IsGuideLadyShown();
    CScene* scene = GetCurrentScene();
    if (scene && tap && tap->id == touch.id && isNear(end, tap->current) && !BinActivityControl(end.x, end.y))
        scene->OnClickScene(end.x, end.y);
    if (isGuided)
        return isWavedAway || endInGuide(obeys);
    if (isLadyShown) {
        OnTouScreen();
        return false;
    }
    CheckTouchTeamBtn(end.x, end.y);
    return true;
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
