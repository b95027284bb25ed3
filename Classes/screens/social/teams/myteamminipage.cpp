/*
 * Shows a small strip with the heads of the team and its size. GetTeam is read anew for each
 * update and drawing, so no member is stored here; Update closes the strip once the team is empty.
 * A tap hides it and opens CMyTeamPage.
 */
#include "Classes/screens/social/teams/myteamminipage.h"

#include "Classes/openers/interface.h"
#include "Classes/world/role_state.h"
#include "ga/language/format_text.h"

class CMyTeamPage;

namespace {

enum Id { PANEL = 10000, COUNTER = 20000 };

constexpr float kSize = 46, kPitch = kSize + 8;

// Of an occupation, in image set 3.
unsigned headOf(int occupation)
{
    // Occupation 2 gives 14. Entry 0 stands in for anything outside 1 to 4.
    constexpr unsigned kHeads[] = {0, 13, 14, 2, 3};
    return occupation > 0 && occupation < std::ssize(kHeads) ? kHeads[occupation] : 0;
}

}  // namespace

void CMyTeamMiniPage::Build()
{
    Get<ga::ui::Control>(COUNTER).SetCanBeActive(false);
    OnClick(PANEL, kCloseSound, [this] { TouchBg(); });
}

void CMyTeamMiniPage::Open()
{
    if (!GetTeam().members.empty())
        ShowWindow(true);
}

void CMyTeamMiniPage::TouchBg()
{
    ShowWindow(false);
    OpenPage<CMyTeamPage>();
}

void CMyTeamMiniPage::Update()
{
    const auto count = std::ssize(GetTeam().members);
    if (count == 0)
        return Close();
    SetText(COUNTER, ga::language::formatText("%d/%d", count, Team::kMostMembers));
}

void CMyTeamMiniPage::DrawOver()
{
    const std::vector<Team::Member>& members = GetTeam().members;
    const RECTF& panel = RectOf(PANEL);
    DrawIcon(panel, 0, 114);
    // Each place takes 54, and the gap of 8 behind the last one counts in the centring, too.
    const RECTF first =
        RectAt(panel.left + (panel.Width() - Team::kMostMembers * kPitch) / 2, panel.top, kSize, kSize);
    for (int i = 0; i < Team::kMostMembers; ++i) {
        const RECTF place = Moved(first, kPitch * static_cast<float>(i), 0);
        DrawIcon(place, 0, 61);
        DrawIcon(place, 5, 41);
        // Free places keep the background drawn above.
        if (i >= std::ssize(members))
            continue;
        DrawIcon(place, 3, headOf(members[i].occupation));
        // Only a full team gets this, on each place.
        if (members.size() == Team::kMostMembers)
            m_complete.Draw(place.left - 5, place.top - 6);
    }
}
