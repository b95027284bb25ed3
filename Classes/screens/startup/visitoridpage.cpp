#include "Classes/screens/startup/visitoridpage.h"

#include "Classes/kit/page_art.h"
#include "Classes/openers/interface.h"

class CAccountBindingPage;
class CGameServerListPage;

using ga::ui::Control;
using ga::ui::EditBox;

namespace {

enum ControlId {
    ID = 2001,
    PASSWORD = 2002,
    FIRST_BUTTON = 3000,
    CHANGE_ZONE = 3001,
    BACK = 3002,
    BACK_TOO = 3003,
};

constexpr int kTypeAccount = 180005;
constexpr int kTypePassword = 180006;
constexpr size_t kLongestId = 15;
constexpr size_t kLongestPassword = 25;

}  // namespace

bool CVisitorIDPage::Create(const char* file)
{
    const bool loaded = Dialog::Create(file);
    Center();
    m_id.Attach(Get<EditBox>(ID), kTypeAccount);
    m_password.Attach(Get<EditBox>(PASSWORD), kTypePassword);
    m_password.GetBox().SetPassword(true);
    return loaded;
}

void CVisitorIDPage::Open()
{
    BeginPopup();
}

void CVisitorIDPage::HandleInput()
{
    if (Get<Control>(CHANGE_ZONE).TestClick()) {
        Close();
        OpenPage<CGameServerListPage>();
    } else if (Get<Control>(BACK).TestClick() || Get<Control>(BACK_TOO).TestClick()) {
        m_id.SetText("");
        m_password.SetText("");
        Close();
        OpenPage<CAccountBindingPage>();
    }
}

void CVisitorIDPage::Render()
{
    if (!IsVisible())
        return;
    m_id.Limit(kLongestId);
    m_password.Limit(kLongestPassword);
    DrawBand(*this);
    DrawIconOver(Get<Control>(FIRST_BUTTON), 0, 53);
    DrawIconOver(Get<Control>(CHANGE_ZONE), 0, 108);
    Dialog::Render();
    m_id.DrawHint();
    m_password.DrawHint();
}
