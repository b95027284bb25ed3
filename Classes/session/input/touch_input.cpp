/*
 * Stands between the platform's touches and the screens. The raw touches first move the joystick
 * or the camera and are then queued; the input Manager later hands each event to dispatchInput,
 * where guides, scene and the test for blind taps decide whether the screens hear it, and whether
 * an end reaches them as a cancel. Joystick and steering finger are therefore settled when a touch
 * arrives, but m_tap and m_blind only when its event is dispatched. A blind tap that turns out to
 * have waited long enough is put back into the queue as a new tap.
 */
#include "Classes/session/input/touch_input.h"

#include "Classes/kit/page_art.h"
#include "Classes/kit/taps.h"
#include "Classes/kit/wanted.h"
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
#include "Classes/world/role_state.h"
#include "Classes/world/scene/scene.h"
#include "Classes/world/view/view.h"
#include "ga/console/console.h"
#include "ga/input/input.h"
#include "ga/ui/manager.h"
#include "platform/clock.h"

using namespace ga::input;
using platform::Touch;
using platform::TouchPhase;

namespace {

// A finger that ends this far from where it began has not tapped.
constexpr float kTapReach = 30;
constexpr int kFollowTheGuide = 31405;

// By phase.
constexpr TouchEventType kEventTypes[] = {TET_TOUCHES_BEGIN, TET_TOUCHES_MOVE, TET_TOUCHES_END,
                                          TET_TOUCHES_CANCEL};

bool isNear(platform::Point a, platform::Point b)
{
    // Measures a square: 29 off on both axes is still near, 30 on one axis is not.
    return std::abs(a.x - b.x) < kTapReach && std::abs(a.y - b.y) < kTapReach;
}

// Layouts go on beside the picture, where nobody sees them: bars are there when the screen is longer.
bool isInPicture(platform::Point point)
{
    const RECTF picture = ScreenRect();
    return PtInRectF(&picture, point);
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
    // Happens even while input is off, as SetCanInput takes the fingers that are down from this
    // list.
    Manager::GetInstance().RefleshTouchPoint(changes);
}

void queue(TouchEventType type, std::span<const Touch> touches = {}, int finger = 0)
{
    tagTouchesEvent event;
    event.finger = finger;
    // The time of arrival, not of dispatch; comesTooSoon judges taps by it.
    event.frame = platform::gameClock().realMs();
    event.eTouchEventType = type;
    // Touches beyond the room in the event are dropped. Keys pass none and get a count of 0.
    event.count = static_cast<int>(std::min(touches.size(), event.touches.size()));
    std::copy_n(touches.begin(), event.count, event.touches.begin());
    Manager::GetInstance().PushTouchesEvent(event);
}

// Whether a finger that is there may reach the screens.
bool guidesAllow(platform::Point point)
{
    const TouchGuide& guide = GetTouchGuide();
    // A guide that is up decides alone; the lady matters only without one.
    return guide.m_bGuideState ? guide.Allows(point) : !IsGuideLadyShown();
}

// The same for one that moves, which may cancel a guide.
bool moveInGuide(platform::Point point)
{
    const bool isAllowed = guidesAllow(point);
    // Hits free guides only: a forced one allows no point outside its rectangle, so isAllowed is
    // false there.
    if (TouchGuide& guide = GetTouchGuide(); isAllowed && guide.m_bGuideState && !guide.Contains(point))
        guide.Cancel();
    return isAllowed;
}

// Whether one that ends is what the guide waits for.
bool obeysGuide(const std::optional<Touch>& began, platform::Point end)
{
    const TouchGuide& guide = GetTouchGuide();
    // If the guide asks for the beginning too, an end without a known beginning does not obey.
    return guide.Contains(end) && (!guide.m_bGuideBeginInRect || (began && guide.Contains(began->current)));
}

// Whether a guide waits for a finger there.
bool isLedTo(platform::Point point)
{
    const TouchGuide& guide = GetTouchGuide();
    // Narrower than guidesAllow while a free guide is up, which allows a touch elsewhere but does
    // not lead there. With the lady it is the reverse: she is waiting for a touch anywhere, yet
    // the screens may not have it.
    return guide.m_bGuideState ? guide.Contains(point) : IsGuideLadyShown();
}

// For a touch that ends while a guide is up.
bool endInGuide(bool obeys)
{
    TouchGuide& guide = GetTouchGuide();
    // Tells whether the screens may have the end. A forced guide that is disobeyed stays up and
    // refuses it; otherwise the guide is completed or cancelled and the end goes through.
    if (!obeys && guide.m_bGuideForce) {
        TNotify(kFollowTheGuide);
        return false;
    }
    PlayUiSoundEffect(kButtonSound);
    obeys ? guide.Complete() : guide.Cancel();
    return true;
}

const ga::ui::Dialog* screenAt(platform::Point point)
{
    return ga::ui::Manager::GetInstance()->TouchTarget({point.x, point.y});
}

bool hitsScreen(platform::Point point)
{
    return ga::ui::Manager::GetInstance()->HitTest({point.x, point.y});
}

bool comesTooSoon(int finger, platform::Point point, uint32_t frame)
{
    const bool isLed = isLedTo(point);
    // A tap is for the scene when no guide or lady waits for it and neither a screen nor an
    // activity control lies under it. Only such a tap is held up by a page that is coming;
    // IsBlindTap can hold up the others as well.
    const bool isForScene = !isLed && !screenAt(point) && !BinActivityControl(point.x, point.y);
    return (isForScene && IsPageComing(frame)) || IsBlindTap(finger, point, frame, isLed);
}

}  // namespace

// The order matters: the ui Manager starts to listen when it is first used, and would take the
// place of this sink if that came later.
TouchInput::TouchInput()
{
    ga::ui::Manager::GetInstance();  // it listens from its first use on
    Manager::GetInstance().SetSink(this);
}

TouchInput::~TouchInput()
{
    // Gives the events back to the screens, so that the input Manager keeps no pointer to a
    // destroyed object.
    Manager::GetInstance().SetSink(ga::ui::Manager::GetInstance());
}

void TouchInput::touches(TouchPhase phase, std::span<const Touch> touches)
{
    std::vector<Touch> inPicture;
    // Goes by where a touch began: one from beside the picture stays hidden from the screens even
    // if it moves in. The joystick is still offered such touches, so the code for it works on the
    // whole list.
    std::ranges::copy_if(touches, std::back_inserter(inPicture), isInPicture, &Touch::start);
    noteFingers(phase, inPicture);
    if (isOver(phase) &&
        std::ranges::any_of(touches, [&](auto& touch) { return m_joystick.isHeldBy(touch); })) {
        // Stands before the tests of m_canInput, so that a lifted finger lets go of the joystick
        // even while input is off.
        m_joystick.release();
        StraightenMainPlayer();
    }
    // Compares the id itself, because the joystick has just been released and no longer knows its
    // finger.
    if (isOver(phase) && m_steering && std::ranges::count(touches, *m_steering, &Touch::id) > 0)
        m_steering.reset();
    // wereHeldBefore comes before the test of m_canInput because it also strikes lifted fingers
    // off the list, which is needed when input is on again. While it is off, a finger held since
    // before ends as cancelled, and the end of one that came later is dropped.
    if (isOver(phase) && wereHeldBefore(touches) && !m_canInput)
        phase = TouchPhase::Cancelled;
    // Screens must hear of a cancelled touch in any case: no other event ends it.
    if (!m_canInput && phase != TouchPhase::Cancelled)
        return;
    // Comes before the event is queued, since fingerOf needs to know which finger steers.
    if (phase == TouchPhase::Began && touches.size() == 1 && !PathAStar::IsEditMode())
        offerJoystick(touches[0]);
    if (phase == TouchPhase::Moved)
        drag(touches);
    if (!inPicture.empty())
        queue(kEventTypes[static_cast<int>(phase)], inPicture, fingerOf(inPicture[0], phase));
}

void TouchInput::dispatchInput(const tagTouchesEvent& event)
{
    // Only this copy is changed; the tests below go on asking what the event really was.
    tagTouchesEvent heard = event;
    const Touch& touch = event.touches[0];
    const bool isForScene = event.count == 1 && !PathAStar::IsEditMode();
    const bool isBlind = isForScene && m_blind.contains(touch.id);
    if (event.eTouchEventType == TET_TOUCHES_BEGIN && isForScene && !began(heard))
        return;
    // A blind touch is just checked against the guides, while a seeing one may cancel a free guide
    // by moving out of it.
    if (event.eTouchEventType == TET_TOUCHES_MOVE && isForScene &&
        !(isBlind ? guidesAllow(touch.current) : moveInGuide(touch.current)))
        return;
    // An end that is kept from the screens must not leave a button pressed.
    if (event.eTouchEventType == TET_TOUCHES_END && !isBlind &&
        (OnTouScreen() || (isForScene && !ended(event))))
        heard.eTouchEventType = TET_TOUCHES_CANCEL;
    // Covers real cancels as well as ends turned into one, so that no later end is paired with
    // this beginning.
    if (heard.eTouchEventType == TET_TOUCHES_CANCEL)
        m_tap.reset();
    ga::ui::Manager::GetInstance()->dispatchInput(heard);
    if (event.eTouchEventType == TET_TOUCHES_END && isBlind && hasWaited(event)) {
        // Before the next tap of this finger, which may wait already.
        for (const TouchEventType type : {TET_TOUCHES_END, TET_TOUCHES_BEGIN}) {
            // Each push goes to the front, so the end is pushed first and the beginning comes out
            // before it. Both carry the place and time of the end, so began judges the repeated
            // tap by the later time.
            heard.eTouchEventType = type;
            Manager::GetInstance().PushFirst(heard);
        }
    }
    // Has to follow hasWaited, which still looks the finger up in m_blind.
    if (event.eTouchEventType == TET_TOUCHES_END || event.eTouchEventType == TET_TOUCHES_CANCEL)
        for (const Touch& gone : std::span(event.touches).first(event.count))
            m_blind.erase(gone.id);
}

void TouchInput::SetCanInput(bool can)
{
    // The list is taken only when input goes from on to off; switching it off twice keeps the
    // first list.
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

bool TouchInput::maySteer(platform::Point point) const
{
    const CPlayer* player = GetMainPlayer();
    const bool isLocked = !m_canSteer || GetGameState() == E_VERSIONUPDATE || IsAutoFight();
    // A guide that is up lifts the locks of m_canSteer, game state and automatic fight, but mining
    // forbids steering in any case.
    if ((isLocked && !GetTouchGuide().m_bGuideState) || (player && player->GetIsMining()))
        return false;
    // Beside the picture, hits on screens don't count, since nobody sees the layouts there.
    return Joystick::isInReach(point) && !ga::ui::Manager::GetInstance()->IsEditMode() &&
           !(isInPicture(point) && (hitsScreen(point) || BinActivityControl(point.x, point.y)));
}

void TouchInput::offerJoystick(const Touch& touch)
{
    const TouchGuide& guide = GetTouchGuide();
    // A touch in the guide's rectangle belongs to the guide, even where the joystick could take
    // it.
    const bool isGuided = guide.m_bGuideState && guide.Contains(touch.current);
    if (guidesAllow(touch.current) && !isGuided && maySteer(touch.current)) {
        m_joystick.take(touch);
        m_steering = touch.id;
    }
}

int TouchInput::fingerOf(const Touch& touch, TouchPhase phase)
{
    int& finger = m_fingers[touch.id];
    // Numbers the other fingers as if the steering one were not there: with finger 0 on the
    // joystick, touch 1 becomes finger 0. The number is fixed at the beginning, so it doesn't
    // change if the steering finger lifts first.
    if (phase == TouchPhase::Began)
        finger = touch.id - (m_steering && *m_steering < touch.id);
    return finger;
}

bool TouchInput::began(tagTouchesEvent& event)
{
    const Touch& touch = event.touches[0];
    // A finger on the joystick is not tested for blindness, but is still noted as a tap, so a
    // short touch there can click the scene.
    if (m_joystick.isHeldBy(touch)) {
        m_blind.erase(touch.id);
        m_tap = touch;
        return guidesAllow(touch.current);
    }
    event.isBlind = comesTooSoon(event.finger, touch.current, event.frame);
    if (event.isBlind) {
        // Keeps the place and the screen under it, which hasWaited compares with those at the end.
        m_blind[touch.id] = {touch.current, screenAt(touch.current)};
    } else {
        m_blind.erase(touch.id);
        m_tap = touch;
    }
    NoteTap(event.finger, touch.current, event.frame, event.isBlind, isLedTo(touch.current));
    const bool isAllowed = guidesAllow(touch.current);
    if (isAllowed && !event.isBlind)
        TurnAway();
    return isAllowed;
}

bool TouchInput::hasWaited(const tagTouchesEvent& end) const
{
    const Touch& touch = end.touches[0];
    const Blind& begin = m_blind.at(touch.id);
    // Needs a blind beginning in m_blind, as at throws otherwise. A blind tap on the bare scene
    // has no screen and is therefore not repeated.
    return begin.screen && begin.screen == screenAt(touch.current) && isNear(begin.place, touch.current) &&
           !comesTooSoon(end.finger, touch.current, end.frame);
}

void TouchInput::drag(std::span<const Touch> touches)
{
    CMainCamera& camera = GetGameView().camera();
    if (touches.size() == 1)
        PathAStar::OnMouseMove(static_cast<int>(touches[0].current.x),
                               static_cast<int>(touches[0].current.y));
    if (!camera.IsFree()) {
        // While drag gives false, the finger is too near the middle and the former directions stay
        // in force.
        for (const Touch& touch : touches)
            if (m_joystick.isHeldBy(touch) && m_joystick.drag(touch.current))
                SteerMainPlayer(m_joystick.directions());
    } else if (touches.size() == 1 && !PathAStar::IsEditMode() &&
               (GetGameState() == E_MAINLOOP || !hitsScreen(touches[0].current))) {
        camera.TouchMoved(touches[0]);
    }
}

bool TouchInput::ended(const tagTouchesEvent& event)
{
    NoteLift(event.finger);
    const Touch& touch = event.touches[0];
    // Taken out at once, so that one beginning serves a single end.
    const auto tap = std::exchange(m_tap, std::nullopt);
    const platform::Point end = touch.current;
    // The tap may bring a guide or a lady, who aren't touched by it.
    const bool isGuided = GetTouchGuide().m_bGuideState;
    // Settled before the scene is clicked, because the click may open another guide with another
    // rectangle.
    const bool obeys = isGuided && obeysGuide(tap, end);
    // A guide that forces nothing goes before the scene is touched, and so keeps the tap from nobody there.
    const bool isWavedAway = isGuided && !obeys && !GetTouchGuide().m_bGuideForce && endInGuide(obeys);
    const bool isLadyShown = IsGuideLadyShown();
    CScene* scene = GetCurrentScene();
    // Clicks the scene only for the finger that began the tap, less than 30 from its beginning,
    // and with no activity control under it.
    if (scene && tap && tap->id == touch.id && isNear(end, tap->current) && !BinActivityControl(end.x, end.y))
        scene->OnClickScene(end.x, end.y);
    // A guide waved away above has been cancelled already; asking endInGuide again would end
    // whatever guide the click has brought.
    if (isGuided)
        return isWavedAway || endInGuide(obeys);
    if (isLadyShown) {
        OnTouScreen();
        // The touch was for the lady, so the screens get a cancel in place of the end.
        return false;
    }
    CheckTouchTeamBtn(end.x, end.y);
    return true;
}

void TouchInput::keyBackClicked()
{
    TurnAway();
    AskToExit();
    // Queued last, so the screens hear of the key after AskToExit has run.
    queue(TET_KEY_BACK);
}

void TouchInput::keyMenuClicked()
{
    queue(TET_KEY_MENU);
}
