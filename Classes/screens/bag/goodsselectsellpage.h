// Asks which qualities of equipment to break up at once.
#pragma once

#include "Classes/kit/page.h"

class CGoodsSelectSellPage : public Page {
public:
    // White, blue and purple; at first the first two are ticked.
    static constexpr int kQualities = 3;

    void InitData();

    void SetSelect(int quality, bool isTicked);
    // Where a finger ticks it; empty for no quality.
    RECTF GetSelectRectf(int quality);

private:
    void Build() override;
    void Draw() override;
    void DrawOver() override;

    RECTF partOf(unsigned control, int quality);
    void confirm();

    bool m_isTicked[kQualities] = {};
};
