// The ordinary skills of the main player's occupation. What he knows can be laid on the buttons of fights.
#pragma once

#include "Classes/screens/skills/skill_tab_page.h"
#include "ga/model/model_to_ui.h"

class CSkillOrdinaryPage : public SkillTabPage {
public:
    CSkillOrdinaryPage();

    // Lays the chosen skill on a button, from 0 on.
    void OnTouchEquipPos(int position);

private:
    void Build() override;
    bool Prepare(const CPlayer& player) override;
    void OnOpening() override;
    void OnChosen() override;
    void Celebrate() override;
    void DrawCelebration(const RECTF& icon) override;
    int SkillInSlot(const CPlayer& player, int slot) const override;
    int CountOpenSlots() const override { return m_openSlots; }
    void DrawOverSlot(const RECTF& rect) override;

    int m_openSlots = 0;
    bool m_blinks = false;
    ga::model::RenderModelToUI m_glint;
    unsigned m_glintsSeen = 0;  // of those, how often it had played before
    bool m_isGlinting = false;
};
