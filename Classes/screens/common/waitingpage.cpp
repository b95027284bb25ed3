/*
 * Runs a possibly long function behind a turning wheel. DrawOver notes that the wheel has been
 * drawn, and only an Update after that starts the work, so the player isn't left before an old
 * picture.
 */
#include "Classes/screens/common/waitingpage.h"

#include "Classes/openers/common.h"
#include "Classes/openers/interface.h"
#include "ga/language/language.h"
#include "ga/time/time.h"
#include "ga/ui/icons.h"

namespace {

enum ControlId { WHEEL = 2002, TEXT = 2003 };

constexpr unsigned kWheelImages = 5;
constexpr unsigned kWheelIcon = 43;
constexpr float kTurn = 0.3f;  // degrees a ms

}  // namespace

void ShowWaiting(int textId)
{
    OpenPage<CWaitingPage>(nullptr, textId);
}

void CWaitingPage::Open(void (*work)(), int textId)
{
    SetWordText(textId);
    m_work = work;
    m_isSeen = false;
    BeginPopup();
}

void CWaitingPage::SetWordText(int textId)
{
    SetText(TEXT, textId > 0 ? ga::language::GetStringByID(textId) : "");
}

void CWaitingPage::Update()
{
    // The pointer is cleared before the call, so the work runs once and may itself open this page
    // with other work.
    if (m_isSeen && m_work)
        std::exchange(m_work, nullptr)();
}

void CWaitingPage::DrawOver()
{
    m_isSeen = true;
    m_angle = std::fmod(m_angle + static_cast<float>(ga::time::GetTimeElapse()) * kTurn, 360.0f);
    ga::ui::DrawIcon(RectOf(WHEEL), kWheelImages, kWheelIcon, {.angle = m_angle});
}
