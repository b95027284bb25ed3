// Stands for the team in a town while its page is closed; a tap opens that. It also asks whether to leave the
// team for a scene, and goes there once the server says that he has left.
#pragma once

#include <vector>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"
#include "Classes/screens/social/teams/myteampage.h"

class CMyTeamMiniPage : public Page {
public:
    using Page::Open;
    // Only while there is a team. The page will be opened with the scene.
    void Open(int sceneId);
    // Also forgets who is in the team.
    void Close() override;
    void FreshMember(std::vector<CMyTeamPage::member> members) { m_members = std::move(members); }
    void ForgetRole() override;
    void TouchBg();

    void MsgBox(int sceneId);
    // To the scene that he has left the team for, if any.
    void EnterUpScene();

private:
    void Build() override;
    void Update() override;
    void DrawOver() override;

    std::vector<CMyTeamPage::member> m_members;
    int m_sceneId = CMyTeamPage::kNoScene;
    int m_target = CMyTeamPage::kNoScene;
    SeqAnim m_complete{51};
};
