// Learns the skills of the main player's calling, raises them and lays them on the buttons of fights.
#pragma once

#include <array>
#include <map>

#include "Classes/screens/skills/skill_list_page.h"

class CSkillUpgradePage : public SkillListPage {
public:
    CSkillUpgradePage();

    using SkillListPage::Open;
    void Open() override;
    void Close() override;

    void OntouchStudyOrUpSkill();
    // Lays the chosen skill on a button, from 0 on; the last one is for rage.
    void OnTouchEquipPos(int index);
    // As if that control had been pressed.
    void OnTouchBt(int control);

private:
    static constexpr int kRageSlot = 4;

    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;
    void DrawRowMark(const SkillEntry& skill, const RECTF& icon) override;
    bool ShowsNextLevel(const SkillEntry& skill) const override;

    void placeByItself(const SkillEntry& skill);
    void place(const SkillEntry& skill, int index);
    void showAmounts(const SkillEntry* skill);
    void drawCoins(const SkillEntry& skill);

    std::map<int, int> m_places;  // from 0 on, by skill
    int m_celebrated = -1;        // the id of a skill
    SeqAnim m_burst{10};
    SeqAnim m_stageMark{40};
    std::array<SelectionFlash, 2> m_stageFlash;
};
