// The way into the spider caves: which one, and how often today.
#pragma once

#include "Classes/screens/modes/trials/level_picker_page.h"

class CSpiderCavesPage : public LevelPickerPage {
public:
    CSpiderCavesPage();
    using LevelPickerPage::Open;
    void Open() override;

private:
    void Build() override;
    void DrawUnder() override;
    std::vector<ModeLevel> listLevels() const override { return ListSpiderCaves(); }
    void drawCost(const ModeLevel& cave, const RECTF& line) override;

    void go();
    void offerEntry(int price);
    void buyEntry();
};
