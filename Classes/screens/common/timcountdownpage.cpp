/*
 * Shows a clock that runs down to zero, which free functions open, set, read and close. SetEndTime
 * notes the start and the length; the time left is worked out from these at each Draw or query, so
 * nothing has to tick.
 */
#include "Classes/screens/common/timcountdownpage.h"

#include <algorithm>
#include <cstdio>

#include "Classes/openers/common.h"
#include "Classes/openers/interface.h"
#include "ga/time/time.h"

namespace {

constexpr unsigned kClock = 5000;

}  // namespace

void OpenTimeCountDownPage()
{
    OpenPage<CTimeCountDownPage>();
}

void CloseTimeCountDownPage()
{
    CallPage(&CTimeCountDownPage::Close);
}

void SetTimeCountDown(int seconds)
{
    // A negative number would become a huge unsigned one.
    CallPage(&CTimeCountDownPage::SetEndTime, std::max(seconds, 0));
}

int GetTimeCountDown()
{
    const CTimeCountDownPage* clock = GetPage<CTimeCountDownPage>();
    return clock ? static_cast<int>(clock->GetTimeCountDown()) : 0;
}

void CTimeCountDownPage::Build()
{
    Get<ga::ui::Control>(kClock).SetTextAlign(ga::ui::ALIGN_HORI_CENTER, ga::ui::ALIGN_VERT_CENTER);
}

void CTimeCountDownPage::SetEndTime(unsigned seconds)
{
    m_start = ga::time::GetCurTime();
    m_length = seconds * 1000;
}

unsigned CTimeCountDownPage::millisecondsLeft() const
{
    // Elapsed time is capped at the length, so 7000 ms into a 5000 ms limit leaves 0, not a
    // wrapped number.
    return m_length - std::min<unsigned>(ga::time::GetCurTime() - m_start, m_length);
}

void CTimeCountDownPage::ChangeUint2TimeStr(unsigned milliseconds, std::string& out)
{
    char text[24];
    // 3723400 ms gives 01:02:03:04; the last field is a tenth, padded to two digits.
    std::snprintf(text, sizeof text, "%02u:%02u:%02u:%02u", milliseconds / 3600000, milliseconds / 60000 % 60,
                  milliseconds / 1000 % 60, milliseconds / 100 % 10);
    out = text;
}

void CTimeCountDownPage::Close()
{
    // A closed clock then reads 0.
    m_length = 0;
    Page::Close();
}

void CTimeCountDownPage::Draw()
{
    std::string text;
    ChangeUint2TimeStr(millisecondsLeft(), text);
    SetText(kClock, text);
    Page::Draw();
}
