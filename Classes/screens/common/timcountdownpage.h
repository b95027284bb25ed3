// The clock of a scene with a time limit.
#pragma once

#include <string>

#include "Classes/kit/page.h"

class CTimeCountDownPage : public Page {
public:
    // It runs out so many seconds from now.
    void SetEndTime(unsigned seconds);
    // Whole seconds that are left.
    unsigned GetTimeCountDown() const { return millisecondsLeft() / 1000; }
    // Sets hours, minutes, seconds and tenths: "01:02:03:04".
    static void ChangeUint2TimeStr(unsigned milliseconds, std::string& out);

    using Page::Open;
    void Open() override { ShowWindow(true); }
    void Close() override;
    void ForgetRole() override { Close(); }

private:
    void Build() override;
    void Draw() override;
    unsigned millisecondsLeft() const;

    unsigned m_start = 0;
    unsigned m_length = 0;  // ms
};
