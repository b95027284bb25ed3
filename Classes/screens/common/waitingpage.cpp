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

bool CWaitingPage::Create(const char* file)
{
    const bool loaded = Dialog::Create(file);
    m_wheel = &Get<ga::ui::Control>(WHEEL);
    m_text = &Get<ga::ui::Control>(TEXT);
    return loaded;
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
    m_text->SetWindowText(textId > 0 ? ga::language::GetStringByID(textId) : "");
}

void CWaitingPage::Render()
{
    // The frame with the first wheel has been shown by now.
    if (std::exchange(m_isSeen, true) && m_work)
        std::exchange(m_work, nullptr)();

    Dialog::Render();
    m_angle = std::fmod(m_angle + static_cast<float>(ga::time::GetTimeElapse()) * kTurn, 360.0f);
    ga::ui::DrawIcon(m_wheel->GetRect(), kWheelImages, kWheelIcon, {.angle = m_angle});
}
