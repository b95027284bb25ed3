// The skills of rage, which the change of career opens. Until then the page leads to the mentor.
#pragma once

#include "Classes/screens/skills/skill_tab_page.h"

class CSkillAngerPage : public SkillTabPage {
public:
    CSkillAngerPage();

private:
    void Build() override;
    bool Prepare(const CPlayer& player) override;
    void OnOpening() override;
    void ReadyHero(CPlayer& player, const SkillEntry& skill) override;
    void Celebrate() override { m_burst.Restart(); }
    void DrawCelebration(const RECTF& icon) override;
    int SkillInSlot(const CPlayer& player, int slot) const override;
    int CountOpenSlots() const override { return m_openSlots; }
    void DrawPrice(const CPlayer& player, const SkillEntry& skill) override;
    bool ShowsSkills() const override { return m_isRageOpen; }
    void Draw() override;
    void DrawOver() override;

    void SetClotrolsState();

    bool m_isRageOpen = false;
    int m_openSlots = 0;
    SeqAnim m_burst{10};
};
