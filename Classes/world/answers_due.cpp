/*
 * Remembers when it was made and how often the time had been asked for by then, and measures the
 * server clock against both.
 */
#include "Classes/world/answers_due.h"

#include "Classes/world/game.h"
#include "Classes/world/role_state.h"
#include "Classes/world/server_clock.h"
#include "platform/clock.h"

namespace {

constexpr uint32_t kUsualWait = 1000;  // ms, where the server never tells the time
constexpr uint32_t kDisorder = 1000;   // ms by which one answer may overtake another

}  // namespace

AnswersDue::AnswersDue()
    : m_since(platform::gameClock().realMs()), m_timesAsked(GetServerClock().timesAsked())
{
}

uint32_t AnswersDue::age() const
{
    return platform::gameClock().realMs() - m_since;
}

bool AnswersDue::isOver() const
{
    const ServerClock& clock = GetServerClock();
    // Once the server has ever told the time, only a later answer ends the wait, however long it
    // takes.
    return clock.hasHeard(0) ? clock.hasHeard(m_timesAsked) : age() >= kUsualWait;
}

bool AnswersDue::isSurelyOver() const
{
    const uint32_t usualTime = GetServerClock().pingDelay();
    // With a ping of 80 ms, not before 1080 ms.
    return isOver() && age() >= usualTime + kDisorder;
}

bool AnswersDue::isTimeAsked() const
{
    return GetServerClock().hasAskedSince(m_timesAsked);
}

AnswersDue AwaitAnswers()
{
    GetRoleState().m_awaited.add(Awaited::kHearing, nullptr);
    return {};
}
