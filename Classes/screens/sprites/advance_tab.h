// Raises a sprite that has all stars and levels of its colour to the next one.
#pragma once

#include <memory>

#include "Classes/kit/motion.h"
#include "Classes/screens/sprites/training_tab.h"

class AdvanceTab : public TrainingTab {
public:
    explicit AdvanceTab(CSpriteAttributePage& page);

private:
    void Read(CSpirit& sprite) override;
    void ShowResult(int experience) override;
    void Act(CSpirit& sprite) override;
    void Draw(CSpirit& sprite) override;

    void preview(const CSpirit& sprite);
    void drawNeeds(const CSpirit& sprite);
    void drawPreview();
    void drawCost() const;

    SpriteRows m_now, m_then;
    std::unique_ptr<CSpirit> m_preview;  // in its next colour
    CSpriteData::Cost m_cost;
    bool m_isLast = false;  // colour
    SeqAnim m_arrow{59};
};
