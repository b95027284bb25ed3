/*
 * Remembers the places drawn in a frame and which of them the finger holds. Between BeginFrame and
 * EndFrame the page adds its places, and the held one is found again by its rectangle at rest and
 * given its action anew. The finger's methods only change what is held or mark it as lifted;
 * TakeAction then hands out the action and ends a lifted hold.
 */
#include "Classes/kit/drawn_buttons.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "Classes/kit/clip.h"
#include "Classes/kit/rects.h"
#include "Classes/kit/taps.h"
#include "platform/clock.h"

namespace {

constexpr unsigned kRepeat = 100;

unsigned now()
{
    return static_cast<unsigned>(platform::gameClock().nowMs());
}

// Scrolling there and back leaves rounding errors.
bool isSame(const RECTF& a, const RECTF& b)
{
    const auto near = [](float x, float y) { return std::abs(x - y) < 1; };
    return near(a.left, b.left) && near(a.right, b.right) && near(a.top, b.top) && near(a.bottom, b.bottom);
}

}  // namespace

void DrawnButtons::BeginFrame()
{
    m_places.clear();
    if (m_held)
        m_held->isDrawn = false;
}

bool DrawnButtons::Add(const RECTF& rect)
{
    const Place place{Clip::Seen(rect), Clip::AtRest(rect)};
    // A place that is clipped away can't be pressed, and if it was held, EndFrame lets go of it.
    if (IsEmpty(place.seen))
        return false;
    m_places.push_back(place);
    if (!m_held || !isSame(place.atRest, m_held->place.atRest))
        return false;
    m_held->isDrawn = true;
    // The action of the last frame is dropped, so a place that sets none now does nothing.
    m_held->action = nullptr;
    return true;
}

// Only after Add has returned true: it uses m_held unchecked.
void DrawnButtons::SetAction(Action action, Fires when)
{
    if (action && when == Fires::WhileHeld)
        action = [repeated = std::move(action)] {
            LetNextTapCount();
            repeated();
        };
    // A finger that slid here fires only `OnLift` places; others keep an empty action.
    if (!m_slides || when == Fires::OnLift)
        m_held->action = std::move(action);
    m_held->when = when;
}

void DrawnButtons::EndFrame()
{
    if (m_held && !m_held->isDrawn)
        LetGo();
}

const DrawnButtons::Place* DrawnButtons::placeAt(POINTF point) const
{
    for (auto place = m_places.rbegin(); place != m_places.rend(); ++place) {
        if (PtInRectF(&place->seen, point))
            return &*place;
    }
    return nullptr;
}

RECTF DrawnButtons::At(POINTF point) const
{
    const Place* place = placeAt(point);
    return place ? place->atRest : RECTF{};
}

bool DrawnButtons::IsOnHeld(POINTF point) const
{
    const Place* place = placeAt(point);
    return m_held && place && isSame(place->atRest, m_held->place.atRest);
}

bool DrawnButtons::Press(POINTF point)
{
    m_slides = false;
    hold(point);
    return m_held.has_value();
}

void DrawnButtons::hold(POINTF point)
{
    LetGo();
    // firedAt starts at the press, so the first repeat comes 100 ms later.
    if (const Place* place = placeAt(point))
        m_held = Held{.place = *place, .firedAt = now()};
}

void DrawnButtons::Leave(POINTF point)
{
    // Once begun on an `OnLift` place, sliding lasts until the next Press, also across gaps where
    // nothing is held.
    m_slides = m_slides || (m_held && m_held->when == Fires::OnLift);
    LetGo();
    if (m_slides)
        hold(point);
}

void DrawnButtons::Lift(POINTF point)
{
    m_isLifted = IsOnHeld(point);
    if (!m_isLifted)
        LetGo();
}

void DrawnButtons::LetGo()
{
    m_held.reset();
    m_isLifted = false;
}

void DrawnButtons::Forget(const RECTF& area, std::span<const RECTF> except)
{
    const auto isGone = [&](const Place& place) {
        const POINTF middle = Centre(place.atRest);
        // Only a place whose seen part lies wholly within the area goes; one that sticks out
        // stays.
        return Overlap(place.seen, area) == place.seen &&
               std::ranges::none_of(except, [&](const RECTF& rect) { return PtInRectF(&rect, middle); });
    };
    std::erase_if(m_places, isGone);
    if (m_held && isGone(m_held->place))
        LetGo();
}

Action DrawnButtons::TakeAction()
{
    if (!m_held)
        return nullptr;
    Held& held = *m_held;
    Action due;
    // `WhileHeld` is due by time or on lifting. The others fire once for each hold: `OnPress` at
    // once, the rest when lifted.
    if (held.when == Fires::WhileHeld ? m_isLifted || now() - held.firedAt >= kRepeat
                                      : !held.hasFired && (m_isLifted || held.when == Fires::OnPress)) {
        due = held.action;
        held.hasFired = true;
        // Adding 100 instead of taking the present time keeps the pace: pressed at 1000 and fired
        // at 1130, it is due again at 1200, not 1230.
        held.firedAt += kRepeat;
    }
    if (m_isLifted)
        LetGo();
    return due;
}
