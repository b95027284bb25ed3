// Whether the server may still answer what it was asked until a certain moment.
#pragma once

#include <cstdint>

class AnswersDue {
public:
    // From now on.
    AnswersDue();
    uint32_t age() const;  // ms
    // True once it has told the time since, as it answers in turn.
    bool isOver() const;
    // Some servers answer one thing sooner than another. For what would be lost or paid twice otherwise.
    bool isSurelyOver() const;
    // Whether it has at least been asked for the time since.
    bool isTimeAsked() const;

private:
    uint32_t m_since;  // by the real-time clock
    uint32_t m_timesAsked;
};

// The same for what he waits for: the server is asked for the time, and a dead link is noticed meanwhile.
AnswersDue AwaitAnswers();
