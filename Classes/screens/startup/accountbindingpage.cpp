/*
 * Sends a guest on from this page to another. Build uses one helper to make the handlers that
 * close this page before they open the next; drawing then lays icons over the controls by their
 * ids.
 */
#include "Classes/screens/startup/accountbindingpage.h"

#include "Classes/openers/interface.h"
#include "Classes/screens/startup/selectrolepage.h"
#include "Classes/world/game.h"

class CBindNewAccountPage;
class CGameServerListPage;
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
constexpr int kRowSound = 8;

}  // namespace

void CAccountBindingPage::Build()
{
    Center();
    // The returned handler runs after lead has ended, so it holds its own copy of open.
    const auto lead = [this](Action open) {
        return [this, open] {
            Close();
            open();
        };
    };
    OnTap(NEW_ACCOUNT, kRowSound, lead(OpenPage<CBindNewAccountPage>));
    for (const unsigned row : {GUEST_NUMBER, GUEST_NUMBER_AGAIN})
        OnTap(row, kRowSound, lead(OpenPage<CVisitorIDPage>));
    OnClick(CHANGE_ZONE, lead(OpenPage<CGameServerListPage>));
    OnClick(BACK, kCloseSound, lead([] {
                OpenPage<CSelectRolePage>();
                GetPage<CSelectRolePage>()->ReShow();
            }));
    for (const unsigned button : {FIRST_BUTTON, LOG_IN, REGISTER})
        OnClick(button, kRowSound, [] {});
    for (const unsigned mark : {FIRST_MARK, SECOND_MARK})
        OnClick(mark, [] {});
}

void CAccountBindingPage::Open()
{
    BeginPopup();
    PlayUiSoundEffect(kOpenSound);
}

void CAccountBindingPage::Draw()
{
    // The band goes first, so that the controls are drawn over it.
    DrawBand(*this);
    Page::Draw();
}

void CAccountBindingPage::DrawUnder()
{
    // Row 1 is control 3003, with its icon on 3004 and its badge on 3012. The three tables run in
    // parallel, so a further row needs an entry in each and a badge control next in number.
    for (unsigned row = 0; row < std::size(kRows); ++row) {
        DrawIconOver(Get<Control>(kRows[row]), 5, 14);
        DrawIconOver(Get<Control>(kRows[row] + 1), 1, kRowIcons[row]);
        DrawIconOver(Get<Control>(BADGES + row), 3, kBadgeIcons[row]);
    }
    DrawIconOver(Get<Control>(LOG_IN), 0, 51);
    DrawIconOver(Get<Control>(REGISTER), 0, 52);
    DrawIconOver(Get<Control>(FIRST_BUTTON), 0, 53);
    DrawIconOver(Get<Control>(CHANGE_ZONE), 0, 108);
}
