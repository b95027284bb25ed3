// The third tab of the skills: nothing but the tabs, so far.
#pragma once

#include "Classes/kit/tab_row.h"

class CSkillTalentPage : public Page {
public:
    using Page::Open;
    void Open() override;

private:
    void Build() override;
    void DrawUnder() override;

    TabRow m_tabs{*this};
};
