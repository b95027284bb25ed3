#include "Classes/screens/social/teams/myteamminipage.h"

#include <utility>

#include "Classes/kit/questions.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/social.h"
#include "Classes/world/game.h"
#include "ga/language/format_text.h"

namespace {

enum Id { PANEL = 10000, COUNTER = 20000 };

constexpr int kLeaveTeam = 150000;
constexpr float kSize = 46, kPitch = kSize + 8;

// Of an occupation, in image set 3.
unsigned headOf(int occupation)
{
    constexpr unsigned kHeads[] = {0, 13, 14, 2, 3};
    return occupation > 0 && occupation < std::ssize(kHeads) ? kHeads[occupation] : 0;
}

}  // namespace

void AskToLeaveTeamFor(int sceneId)
{
    CallPage(&CMyTeamMiniPage::MsgBox, sceneId);
}

void CMyTeamMiniPage::Build()
{
    Get<ga::ui::Control>(COUNTER).SetCanBeActive(false);
    OnClick(PANEL, kCloseSound, [this] { TouchBg(); });
}

void CMyTeamMiniPage::Open(int sceneId)
{
    if (m_members.empty())
        return;
    m_sceneId = sceneId;
    ShowWindow(true);
}

void CMyTeamMiniPage::Close()
{
    ShowWindow(false);
    m_members.clear();
}

void CMyTeamMiniPage::ForgetRole()
{
    m_members.clear();
    m_target = CMyTeamPage::kNoScene;
}

void CMyTeamMiniPage::TouchBg()
{
    ShowWindow(false);
    OpenPage<CMyTeamPage>(m_sceneId);
}

void CMyTeamMiniPage::MsgBox(int sceneId)
{
    Ask(kLeaveTeam, [this, sceneId] {
        m_target = sceneId;
        LeaveTeam();
    });
}

void CMyTeamMiniPage::EnterUpScene()
{
    if (const int target = std::exchange(m_target, CMyTeamPage::kNoScene); target != CMyTeamPage::kNoScene)
        EnterScene(target, 0);
}

void CMyTeamMiniPage::Update()
{
    if (m_members.empty())
        return Close();
    SetText(COUNTER, ga::language::formatText("%d/%d", std::ssize(m_members), CMyTeamPage::kMostMembers));
}

void CMyTeamMiniPage::DrawOver()
{
    const RECTF& panel = RectOf(PANEL);
    DrawIcon(panel, 0, 114);
    const RECTF first = RectAt(panel.left + (panel.Width() - CMyTeamPage::kMostMembers * kPitch) / 2,
                               panel.top, kSize, kSize);
    for (int i = 0; i < CMyTeamPage::kMostMembers; ++i) {
        const RECTF place = Moved(first, kPitch * static_cast<float>(i), 0);
        DrawIcon(place, 0, 61);
        DrawIcon(place, 5, 41);
        if (i >= std::ssize(m_members))
            continue;
        DrawIcon(place, 3, headOf(m_members[i].occupation));
        if (m_members.size() == CMyTeamPage::kMostMembers)
            m_complete.Draw(place.left - 5, place.top - 6);
    }
}
