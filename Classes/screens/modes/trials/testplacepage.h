// The trial place: the next stage of its easy or its hard track, what it brings, and the way there.
#pragma once

#include "Classes/kit/full_page.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/kit/motion.h"
#include "Classes/world/rules/modes/trial_place.h"

class CTestPlacePage : public FullPage {
public:
    using Page::Open;
    void Open() override;

    bool IsHard() const { return m_place.isHard; }

private:
    void Build() override;
    void DrawOver() override;

    // False without the table.
    bool show(bool wantsHard);
    void choose(bool hard);
    void start();
    void reset();
    void beginAnew();
    void drawTrack(bool hard);
    void drawButtons();
    void drawTimeLeft();

    TrialPlace m_place;
    int m_mostResets = 0;  // a day, with the highest VIP level
    GoodsRow m_rewards{*this};
    SelectionFlash m_flash;
    SeqAnim m_glow{16};
};

// For scripts: 1 for the hard track.
int GetPlaceDiffState();
