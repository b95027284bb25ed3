// Whether the server may still answer what it was asked until a certain moment.
#pragma once

#include <cstdint>

class AnswersDue {
public:
    // From now on.
    AnswersDue();
    // True once it has told the time since, as it mostly answers in turn.
    bool isOver() const;

private:
    uint32_t m_since;  // ms
    uint32_t m_timesAsked;
};
