#include "Classes/screens/startup/bindnewaccountpage.h"

#include "Classes/kit/page_art.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/session/login/login_requests.h"
#include "Classes/world/game.h"

class CAccountBindingPage;
class CGameServerListPage;

using ga::ui::Control;
using ga::ui::EditBox;

namespace {

enum ControlId {
    FIRST_BOX = 2000,
    BIND = 3000,
    BACK = 3001,
    FIRST_BUTTON = 3002,
    CHANGE_ZONE = 3003,
};

enum Text {
    kNoAccount = 40,
    kWrongPassword = 41,
    kTypeAccount = 180005,
    kTypePassword = 180006,
    kNoNetwork = 190008,
};

constexpr size_t kLongestAccount = 15;
constexpr size_t kLongestPassword = 25;

}  // namespace

bool CBindNewAccountPage::Create(const char* file)
{
    const bool loaded = Dialog::Create(file);
    Center();
    for (unsigned i = 0; i < BOXES; ++i) {
        m_boxes[i].Attach(Get<EditBox>(FIRST_BOX + i), i == ACCOUNT ? kTypeAccount : kTypePassword);
        m_boxes[i].GetBox().SetPassword(i != ACCOUNT);
    }
    return loaded;
}

void CBindNewAccountPage::Open()
{
    BeginPopup();
    PlayUiSoundEffect(1);
    clear();
}

void CBindNewAccountPage::clear()
{
    for (HintedBox& box : m_boxes)
        box.SetText("");
}

void CBindNewAccountPage::HandleInput()
{
    if (Get<Control>(BIND).TestClick()) {
        PlayUiSoundEffect(3);
        bind();
    } else if (Get<Control>(BACK).TestClick()) {
        PlayUiSoundEffect(2);
        clear();
        Close();
        OpenPage<CAccountBindingPage>();
    } else if (Get<Control>(CHANGE_ZONE).TestClick()) {
        PlayUiSoundEffect(3);
        Close();
        OpenPage<CGameServerListPage>();
    }
}

void CBindNewAccountPage::bind()
{
    const std::string account = m_boxes[ACCOUNT].GetText();
    const std::string password = m_boxes[PASSWORD].GetText();
    if (account.empty())
        return TNotify(kNoAccount);
    if (password.empty() || password != m_boxes[PASSWORD_AGAIN].GetText())
        return TNotify(kWrongPassword);
    if (!RegAccount(account, password))
        return TNotify(kNoNetwork);
    Close();
    clear();
}

void CBindNewAccountPage::Render()
{
    if (!IsVisible())
        return;
    for (HintedBox& box : m_boxes)
        box.Limit(&box == &m_boxes[ACCOUNT] ? kLongestAccount : kLongestPassword);
    DrawBand(*this);
    DrawIconOver(Get<Control>(FIRST_BUTTON), 0, 53);
    DrawIconOver(Get<Control>(CHANGE_ZONE), 0, 108);
    Dialog::Render();
    for (HintedBox& box : m_boxes)
        box.DrawHint();
}
