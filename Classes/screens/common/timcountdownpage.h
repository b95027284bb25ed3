// The clock of a scene with a time limit.
#pragma once

#include <string>

#include "ga/ui/dialog.h"

class CTimeCountDownPage : public ga::ui::Dialog {
public:
    // It runs out so many seconds from now.
    void SetEndTime(unsigned seconds);
    // Whole seconds that are left.
    unsigned GetTimeCountDown() const { return millisecondsLeft() / 1000; }
    // Sets hours, minutes, seconds and tenths: "01:02:03:04".
    static void ChangeUint2TimeStr(unsigned milliseconds, std::string& out);

    bool Create(const char* file) override;
    using Dialog::Open;
    void Open() override { ShowWindow(true); }
    void Close() override;
    void Render() override;

private:
    unsigned millisecondsLeft() const;

    unsigned m_start = 0;
    unsigned m_length = 0;  // ms
    std::string m_text;
};
