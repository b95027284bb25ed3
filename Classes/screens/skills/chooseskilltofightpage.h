// Chooses the four skills that the main player has in the mentor's trial.
#pragma once

#include "Classes/kit/purse_bar.h"
#include "Classes/screens/modes/trials/mastertestpage.h"
#include "Classes/screens/skills/skill_list_page.h"

class CChooseSkillToFightPage : public SkillListPage {
public:
    CChooseSkillToFightPage();

    using SkillListPage::Open;
    // From the trial's page it leads back there, and only then it changes anything.
    void Open(bool isFromTrial) override;

private:
    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;
    bool ShowsNextLevel(const SkillEntry& skill) const override;

    void leave();
    void confirm();
    void placeIn(int slot);

    bool m_isFromTrial = false;
    std::array<TrialSlot, kSlots> m_slots;
    PurseBar m_purse{*this};
};
