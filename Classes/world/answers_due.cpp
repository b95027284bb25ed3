#include "Classes/world/answers_due.h"

#include "Classes/world/game.h"
#include "Classes/world/role_state.h"
#include "Classes/world/server_clock.h"
#include "platform/clock.h"

namespace {

constexpr uint32_t kUsualWait = 1000;  // ms, where the server never tells the time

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
    return clock.hasHeard(0) ? clock.hasHeard(m_timesAsked) : age() >= kUsualWait;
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
