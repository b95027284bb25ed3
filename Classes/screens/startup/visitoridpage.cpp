/*
 * Offers two boxes, for an id and a password, and two ways off the page: to the list of zones or
 * back to the account page. Build ties the boxes and buttons to the layout, and Update and the
 * drawing then rely on the boxes being attached.
 */
#include "Classes/screens/startup/visitoridpage.h"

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

void CVisitorIDPage::Build()
{
    Center();
    m_id.Attach(Get<EditBox>(ID), kTypeAccount);
    m_password.Attach(Get<EditBox>(PASSWORD), kTypePassword);
    // The box can be reached here only because Attach has just given it to m_password.
    m_password.GetBox().SetPassword(true);
    OnClick(CHANGE_ZONE, kNoSound, [this] {
        Close();
        OpenPage<CGameServerListPage>();
    });
    for (const unsigned button : {BACK, BACK_TOO}) {
        if (!GetControl(button))
            continue;  // one of them is enough
        // Going back empties both boxes first, whereas CHANGE_ZONE leaves in them what was typed.
        OnClick(button, kNoSound, [this] {
            clear();
            Close();
            OpenPage<CAccountBindingPage>();
        });
    }
}

void CVisitorIDPage::clear()
{
    m_id.SetText("");
    m_password.SetText("");
}

void CVisitorIDPage::Update()
{
    m_id.Limit(kLongestId);
    m_password.Limit(kLongestPassword);
}

void CVisitorIDPage::DrawGround()
{
    DrawBand(*this);
    DrawIconOver(Get<Control>(FIRST_BUTTON), 0, 53);
    DrawIconOver(Get<Control>(CHANGE_ZONE), 0, 108);
}

void CVisitorIDPage::DrawOver()
{
    m_id.DrawHint();
    m_password.DrawHint();
}
