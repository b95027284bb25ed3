#include "Classes/screens/startup/accountbindingpage.h"

#include "Classes/kit/page_art.h"
#include "Classes/openers/common.h"
#include "Classes/openers/interface.h"
#include "Classes/world/game.h"

class CBindNewAccountPage;
class CGameServerListPage;
class CSelectRolePage;
class CVisitorIDPage;

using ga::ui::Control;

namespace {

enum ControlId {
    FIRST_BUTTON = 1000,
    CHANGE_ZONE = 1001,
    BACK = 1002,
    NEW_ACCOUNT = 3000,
    GUEST_NUMBER = 3003,
    GUEST_NUMBER_AGAIN = 3006,
    LOG_IN = 3009,
    REGISTER = 3010,
    BADGES = 3011,
    FIRST_MARK = 4000,
    SECOND_MARK = 4001,
};
// Each row is followed by its two parts.
constexpr unsigned kRows[] = {NEW_ACCOUNT, GUEST_NUMBER, GUEST_NUMBER_AGAIN};
constexpr unsigned kRowIcons[] = {14, 12, 13};
constexpr unsigned kBadgeIcons[] = {25, 26, 28};

}  // namespace

bool CAccountBindingPage::Create(const char* file)
{
    const bool loaded = Dialog::Create(file);
    Center();
    return loaded;
}

void CAccountBindingPage::Open()
{
    BeginPopup();
    PlayUiSoundEffect(1);
}

void CAccountBindingPage::HandleInput()
{
    const auto isClicked = [this](unsigned id) { return Get<Control>(id).TestClick(); };
    if (isClicked(NEW_ACCOUNT)) {
        PlayUiSoundEffect(8);
        Close();
        OpenPage<CBindNewAccountPage>();
    } else if (isClicked(GUEST_NUMBER) || isClicked(GUEST_NUMBER_AGAIN)) {
        PlayUiSoundEffect(8);
        Close();
        OpenPage<CVisitorIDPage>();
    } else if (isClicked(CHANGE_ZONE)) {
        PlayUiSoundEffect(3);
        Close();
        OpenPage<CGameServerListPage>();
    } else if (isClicked(BACK)) {
        PlayUiSoundEffect(2);
        Close();
        OpenPage<CSelectRolePage>();
        ReShowSelectRolePage();
    } else if (isClicked(FIRST_BUTTON) || isClicked(LOG_IN) || isClicked(REGISTER)) {
        PlayUiSoundEffect(8);
    } else if (isClicked(FIRST_MARK) || isClicked(SECOND_MARK)) {
        PlayUiSoundEffect(3);
    }
}

void CAccountBindingPage::Render()
{
    if (!IsVisible())
        return;
    DrawBand(*this);
    for (unsigned row = 0; row < std::size(kRows); ++row) {
        DrawIconOver(Get<Control>(kRows[row]), 5, 14);
        DrawIconOver(Get<Control>(kRows[row] + 1), 1, kRowIcons[row]);
        DrawIconOver(Get<Control>(BADGES + row), 3, kBadgeIcons[row]);
    }
    DrawIconOver(Get<Control>(LOG_IN), 0, 51);
    DrawIconOver(Get<Control>(REGISTER), 0, 52);
    DrawIconOver(Get<Control>(FIRST_BUTTON), 0, 53);
    DrawIconOver(Get<Control>(CHANGE_ZONE), 0, 108);
    Dialog::Render();
}
