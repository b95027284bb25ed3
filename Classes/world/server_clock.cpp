/*
 * Carries the server's clock and calendar on by storing the value told and the local time of
 * telling, then adding what has passed locally since. Pings are scheduled by the server's clock
 * but measured by the real-time one. Questions for the time are merely counted, which relies on
 * answers coming in the order of asking.
 */
#include "Classes/world/server_clock.h"

#include "Classes/data/text_tools.h"
#include "ga/time/time.h"

namespace {

constexpr int kSecondsOfDay = 86400;
constexpr uint32_t kPingIntervalMs = 5000;
constexpr uint32_t kLongestSilenceMs = 60000;

uint32_t gameSeconds()
{
    return ga::time::GetCurTime() / 1000;
}

uint32_t realMs()
{
    return platform::gameClock().realMs();
}

int secondOfDay(const tm& time)
{
    return (time.tm_hour * 60 + time.tm_min) * 60 + time.tm_sec;
}

std::string hoursMinutesSeconds(int seconds)
{
    std::string text;
    ChangeUint2TimeStr(seconds, text);
    return text;
}

}  // namespace

// Counts as a ping too, so the next is due a full interval later.
void ServerClock::set(uint32_t serverMs)
{
    m_base = serverMs;
    m_setAt = platform::gameClock().nowMs();
    m_lastPing = serverMs;
    forgetTimesDue();
}

uint32_t ServerClock::now() const
{
    // Set to 1000000 at local 500, it gives 1002000 at local 2500. Unsigned subtraction stays
    // right across a 32-bit wrap.
    return m_base + platform::gameClock().nowMs() - m_setAt;
}

void ServerClock::setCalendar(uint32_t seconds)
{
    m_calendar = seconds;
    m_calendarSetAt = gameSeconds();
}

uint32_t ServerClock::calendar() const
{
    return m_calendar + gameSeconds() - m_calendarSetAt;
}

const tm* ServerClock::localTime() const
{
    const time_t seconds = calendar();
    static tm local;
    return localtime_r(&seconds, &local);  // localtime looks after the time zone's file in every call
}

std::string ServerClock::timeOfDay() const
{
    const tm* time = localTime();
    return time ? hoursMinutesSeconds(secondOfDay(*time)) : "";
}

std::string ServerClock::timeToMidnight() const
{
    const tm* time = localTime();
    // At midnight exactly this is the whole day, 86400 seconds, not 0.
    return time ? hoursMinutesSeconds(kSecondsOfDay - secondOfDay(*time)) : "";
}

bool ServerClock::isPingDue() const
{
    return platform::elapsed(m_lastPing, now(), kPingIntervalMs);
}

void ServerClock::pingSent()
{
    m_lastPing = now();
    m_pingSentAt = realMs();
}

void ServerClock::pingAnswered()
{
    m_pingDelay = realMs() - m_pingSentAt;
    m_answersPings = true;
    restartWatch();
}

void ServerClock::timeAsked()
{
    ++m_timesAsked;
    ++m_timesDue;
}

void ServerClock::timeTold()
{
    // With 5 asked and 2 due, this answer belongs to the 4th: 1 stays due and m_heardUpTo becomes
    // 4. An answer with nothing due is ignored.
    if (m_timesDue > 0)
        m_heardUpTo = m_timesAsked - --m_timesDue;
}

bool ServerClock::hasAskedSince(uint32_t timesAsked) const
{
    // While an answer is due, the latest question counts; otherwise only those heard do, since
    // questions to a former link stay unanswered. With 5 asked, 4 heard and none due,
    // hasAskedSince(4) is false.
    return (m_timesDue > 0 ? m_timesAsked : m_heardUpTo) > timesAsked;
}

void ServerClock::restartWatch()
{
    m_heardAt = realMs();
}

bool ServerClock::isSilent() const
{
    return realMs() - m_heardAt > kLongestSilenceMs;
}
