/*
 * Keeps the server's times by storing a value together with the local time at which it came, and
 * adding what has passed since. The same object times the pings and notices when the link has been
 * silent too long, for which it uses the real clock.
 */
#include "Classes/session/server_clock.h"

#include "Classes/session/text_tools.h"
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

void ServerClock::set(uint32_t serverMs)
{
    base_ = serverMs;
    setAt_ = milliseconds_();
    // Counts as a ping, so the first real one is due a full interval later.
    pingSentAt_ = realMs();
}

void ServerClock::setCalendar(uint32_t seconds)
{
    calendar_ = seconds;
    calendarSetAt_ = gameSeconds();
}

uint32_t ServerClock::calendar() const
{
    // Set to 1000 at game second 50, it gives 1030 at second 80.
    return calendar_ + gameSeconds() - calendarSetAt_;
}

// The result lies in storage that std::localtime shares, so it must be used before the next call.
const tm* ServerClock::localTime() const
{
    const time_t seconds = calendar();
    return std::localtime(&seconds);
}

std::string ServerClock::timeOfDay() const
{
    const tm* time = localTime();
    return time ? hoursMinutesSeconds(secondOfDay(*time)) : "";
}

std::string ServerClock::timeToMidnight() const
{
    const tm* time = localTime();
    // Exactly at midnight this is the whole day, 24:00:00.
    return time ? hoursMinutesSeconds(kSecondsOfDay - secondOfDay(*time)) : "";
}

bool ServerClock::isPingDue() const
{
    return platform::elapsed(pingSentAt_, realMs(), kPingIntervalMs);
}

void ServerClock::pingSent()
{
    pingSentAt_ = realMs();
}

// The delay covers the way there and back, and the answer also restarts the watch for silence.
void ServerClock::pingAnswered()
{
    pingDelay_ = realMs() - pingSentAt_;
    restartWatch();
}

void ServerClock::restartWatch()
{
    heardAt_ = realMs();
    watching_ = true;
}

bool ServerClock::isLinkDead() const
{
    // Never true before restartWatch has run once. The unsigned difference stays right when the
    // counter wraps.
    return watching_ && realMs() - heardAt_ > kLongestSilenceMs;
}
