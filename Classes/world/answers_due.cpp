#include "Classes/world/answers_due.h"

#include "Classes/world/game.h"
#include "Classes/world/server_clock.h"
#include "platform/clock.h"

namespace {

constexpr uint32_t kDisorder = 1000;     // ms by which one answer may overtake another
constexpr uint32_t kLongestWait = 5000;  // ms, where the server never tells the time

}  // namespace

AnswersDue::AnswersDue()
    : m_since(platform::gameClock().realMs()), m_timesAsked(GetServerClock().timesAsked())
{
    if (IsConnected())
        SendSynServerTime();
}

bool AnswersDue::isOver() const
{
    const ServerClock& clock = GetServerClock();
    const uint32_t waited = platform::gameClock().realMs() - m_since;
    return clock.hasHeard(0) ? clock.hasHeard(m_timesAsked) && waited >= kDisorder : waited >= kLongestWait;
}
