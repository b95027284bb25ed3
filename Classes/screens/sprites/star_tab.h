// Gives a sprite its next star, for essence.
#pragma once

#include "Classes/screens/sprites/training_tab.h"

class StarTab : public TrainingTab {
public:
    explicit StarTab(CSpriteAttributePage& page);

private:
    void Read(CSpirit& sprite) override;
    void ShowResult(int experience) override;
    void Act(CSpirit& sprite) override;
    void Draw(CSpirit& sprite) override;

    SpriteRows m_now, m_then;
    int m_need = 0;  // of essence
};
