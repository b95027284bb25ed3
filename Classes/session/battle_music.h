// The music of a fight: it steps back when blows are heard, and returns once they have ended.
#pragma once

#include <cstdint>

class BattleMusic {
public:
    // Lowers it for half a minute. Again: the half minute starts anew.
    void ChangeSound();
    // Once a frame.
    void Update();

private:
    enum class State { Steady, Rising, Falling, Low };

    State m_state = State::Steady;
    uint32_t m_lowSince = 0;
};
