// The way into the slaughter: at which level, and what another run costs today.
#pragma once

#include "Classes/screens/modes/trials/level_picker_page.h"

class CLimitKill : public LevelPickerPage {
public:
    CLimitKill();
    using LevelPickerPage::Open;
    void Open() override;
    // Starts a run at the chosen level, unless something is lacking.
    void OnTouchGo();

private:
    void Build() override;
    void DrawUnder() override;
    std::vector<ModeLevel> listLevels() const override { return ListSlaughters(); }
    void drawCost(const ModeLevel& level, const RECTF& line) override;
};
