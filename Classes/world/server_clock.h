// The server's clocks, carried on by the local ones between its messages, and how fast it answers.
#pragma once

#include <cstdint>
#include <ctime>
#include <string>

class ServerClock {
public:
    ServerClock() { set(0); }

    // The game server's own clock in milliseconds. It also runs while the game is paused. Each link sets it.
    void set(uint32_t serverMs);
    uint32_t now() const;

    // The server's calendar in seconds since 1970. Between two settings it runs with the game.
    void setCalendar(uint32_t seconds);
    uint32_t calendar() const;
    // In the device's time zone; the next call replaces it. Null when the time can't be converted.
    const tm* localTime() const;
    // "09:05:03"
    std::string timeOfDay() const;
    std::string timeToMidnight() const;

    // A ping is due 5 of the server's seconds after the last one, or after the clock was set.
    bool isPingDue() const;
    void pingSent();
    void pingAnswered();
    // Milliseconds from the last ping to its answer.
    uint32_t pingDelay() const { return m_pingDelay; }

    // The server answers in turn: once it has told the time, what was asked before that is answered, too.
    void timeAsked();
    void timeTold();
    // What the last link was asked is never told; set() forgets it, too.
    void forgetTimesDue() { m_timesDue = 0; }
    // How often it was asked for stands for the moment in which something else was sent.
    uint32_t timesAsked() const { return m_timesAsked; }
    bool hasAskedSince(uint32_t timesAsked) const;
    bool hasHeard(uint32_t timesAsked) const { return m_heardUpTo > timesAsked; }

    // A minute without an answer means that the link is dead, unless the server has never answered any.
    void restartWatch();
    bool isSilent() const;
    bool isLinkDead() const { return m_answersPings && isSilent(); }

private:
    uint32_t m_base = 0;
    uint32_t m_setAt = 0;
    uint32_t m_lastPing = 0;  // by the server's clock
    uint32_t m_calendar = 0;
    uint32_t m_calendarSetAt = 0;  // seconds of the game clock
    // By the real-time clock, which stands still while the game is paused:
    uint32_t m_pingSentAt = 0;
    uint32_t m_pingDelay = 0;
    uint32_t m_heardAt = 0;
    bool m_answersPings = false;
    uint32_t m_timesAsked = 0;
    uint32_t m_timesDue = 0;   // on this link, and not told yet
    uint32_t m_heardUpTo = 0;  // of those asked
};
