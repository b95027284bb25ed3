// Stands for the team in a town while its page is closed; a tap opens that.
#pragma once

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"

class CMyTeamMiniPage : public Page {
public:
    using Page::Open;
    // Only while there is a team.
    void Open() override;
    void TouchBg();

private:
    void Build() override;
    void Update() override;
    void DrawOver() override;

    SeqAnim m_complete{51};
};
