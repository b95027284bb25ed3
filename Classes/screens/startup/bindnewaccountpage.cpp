/*
 * Takes an account name and a password typed twice, checks them here and hands them to RegAccount.
 * Open empties the boxes, Update limits their length and bind reads them, with the enum telling
 * which box is which.
 */
#include "Classes/screens/startup/bindnewaccountpage.h"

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

void CBindNewAccountPage::Build()
{
    Center();
    // The controls are numbered like the enum: 2000 for the account, 2001 and 2002 for the
    // passwords, which are masked.
    for (unsigned i = 0; i < BOXES; ++i) {
        m_boxes[i].Attach(Get<EditBox>(FIRST_BOX + i), i == ACCOUNT ? kTypeAccount : kTypePassword);
        m_boxes[i].GetBox().SetPassword(i != ACCOUNT);
    }
    OnClick(BIND, [this] { bind(); });
    OnClick(BACK, kCloseSound, [this] {
        Close();
        OpenPage<CAccountBindingPage>();
    });
    OnClick(CHANGE_ZONE, [this] {
        Close();
        OpenPage<CGameServerListPage>();
    });
}

void CBindNewAccountPage::Open()
{
    BeginPopup();
    PlayUiSoundEffect(kOpenSound);
    for (HintedBox& box : m_boxes)
        box.SetText("");
}

void CBindNewAccountPage::bind()
{
    const std::string account = m_boxes[ACCOUNT].GetText();
    const std::string password = m_boxes[PASSWORD].GetText();
    if (account.empty())
        return TNotify(kNoAccount);
    // One notice serves for an empty password and for two that differ. The page stays open on each
    // failure, with the boxes as they were typed.
    if (password.empty() || password != m_boxes[PASSWORD_AGAIN].GetText())
        return TNotify(kWrongPassword);
    if (!RegAccount(account, password))
        return TNotify(kNoNetwork);
    Close();
}

void CBindNewAccountPage::Update()
{
    // The address tells which box it is, as the loop has no index.
    for (HintedBox& box : m_boxes)
        box.Limit(&box == &m_boxes[ACCOUNT] ? kLongestAccount : kLongestPassword);
}

void CBindNewAccountPage::DrawGround()
{
    DrawBand(*this);
    DrawIconOver(Get<Control>(FIRST_BUTTON), 0, 53);
    DrawIconOver(Get<Control>(CHANGE_ZONE), 0, 108);
}

void CBindNewAccountPage::DrawOver()
{
    for (HintedBox& box : m_boxes)
        box.DrawHint();
}
