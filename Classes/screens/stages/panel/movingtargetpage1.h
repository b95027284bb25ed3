// The target of a stage, its title coming down in front of it. An introduction may go ahead: a touch has it
// make way for the target.
#pragma once

#include <array>

#include "Classes/screens/stages/panel/timed_target.h"

class CMovingTargetPage1 : public TimedTarget {
public:
    using TimedTarget::Open;
    // Texts, 0 for none. Without a title it doesn't open.
    void Open(int title, int second, int third, bool hasIntroduction, int introTitle, int introLine);

private:
    enum class Shown { Target, Introduction, TargetAfterIt };

    void Build() override;
    void DrawOver() override;
    bool isAtRest() const;
    void touch();
    void drawZooming(const std::array<int, 3>& lines, float alphaPerFrame);
    void drawPassing();

    std::array<int, 3> m_target = {};
    std::array<int, 3> m_introduction = {};
    Shown m_shown = Shown::Target;
    unsigned m_openedAt = 0;  // ms
    unsigned m_since = 0;     // when what is shown has begun to move
    float m_way = 0;          // that the target comes in from the right
};
