// The target of a spider cave or a trial against time. The touch that takes it away starts the clock.
#pragma once

#include <array>

#include "Classes/screens/stages/panel/timed_target.h"

class CMovingTargetPage : public TimedTarget {
public:
    // Texts, 0 for none. False, and nothing happens, when all of them are empty.
    bool Open(int title, int second, int third);
    void Close() override;

private:
    void Build() override;
    void DrawOver() override;
    void start();

    std::array<int, 3> m_lines = {};
};
