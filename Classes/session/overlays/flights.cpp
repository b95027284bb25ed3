/*
 * Flies particles in a straight line between the centres of two rectangles, then plays an
 * animation at the goal for a second. DrawArrivals moves the flights and notes their arrival,
 * while DrawParticles removes the finished ones, so both have to run in each frame.
 */
#include "Classes/session/overlays/flights.h"

#include <cmath>

#include "Classes/kit/by_layout.h"
#include "Classes/session/overlays/measures.h"
#include "Classes/session/overlays/overlays.h"
#include "ga/math/saturate.h"
#include "ga/ui/control.h"

using ga::math::saturate;

namespace {

constexpr float kArrivalSize = 128;

bool isOver(const Flights::Flight& flight)
{
    return flight.arrivedAt && TimeSince(*flight.arrivedAt) >= 1000;
}

// Places the particles by the progress of the call before, then works out the new one. For 300
// units in 600 ms, 200 ms give 100, a third of the way. The first test also keeps a duration of 0
// from the division, and such a flight arrives at once.
void move(Flights::Flight& flight)
{
    const int steps = saturate<int>(flight.length);
    if (flight.travelled >= steps || flight.duration == 0) {
        flight.particles = {};
        flight.arrivedAt = ga::time::GetCurTime();
        return;
    }
    const float part = static_cast<float>(flight.travelled) / flight.length;
    flight.particles.MoveTo(
        {std::lerp(flight.from.x, flight.to.x, part), std::lerp(flight.from.y, flight.to.y, part)});
    flight.travelled = saturate<int>(int64_t{steps} * TimeSince(flight.start) / flight.duration);
}

}  // namespace

void Rect2RectTeXiao(RECTF from, RECTF to, bool fromScreenCentre, const char* particles, int animation,
                     int duration)
{
    GetOverlays().flights.Add(Centre(fromScreenCentre ? ScreenRect() : from), Centre(to), particles,
                              static_cast<unsigned>(animation), saturate<unsigned>(duration));
}

void Rect2RectTeXiao(std::string_view fromPage, int fromControl, std::string_view toPage, int toControl,
                     const char* particles, int animation, int duration)
{
    const ga::ui::Control* from = FindControl(fromPage, fromControl, PageMatch::Last);
    const ga::ui::Control* to = FindControl(toPage, toControl, PageMatch::Last);
    // If either control is missing, nothing flies.
    if (from && to)
        Rect2RectTeXiao(from->GetRect(), to->GetRect(), false, particles, animation, duration);
}

void Flights::Add(POINTF from, POINTF to, const char* particles, unsigned animation, unsigned duration)
{
    const float length = std::hypot(to.x - from.x, to.y - from.y);
    // Centres less than one unit apart make no flight, and so no arrival animation either.
    if (saturate<int>(length) < 1)
        return;
    Flight& flight = m_flights.emplace_back();
    flight.from = from;
    flight.to = to;
    flight.length = length;
    flight.start = ga::time::GetCurTime();
    flight.duration = duration;
    flight.particles.Play(particles, from);
    flight.arrival.Restart(animation);
}

void Flights::DrawArrivals()
{
    for (Flight& flight : m_flights) {
        // May set arrivedAt, so the arrival starts in the same call in which the flight ends.
        if (!flight.arrivedAt)
            move(flight);
        if (flight.arrivedAt && !isOver(flight))
            flight.arrival.Draw(flight.to.x - kArrivalSize / 2, flight.to.y - kArrivalSize / 2);
    }
}

void Flights::DrawParticles()
{
    std::erase_if(m_flights, isOver);
    for (Flight& flight : m_flights)
        flight.particles.Draw();
}
