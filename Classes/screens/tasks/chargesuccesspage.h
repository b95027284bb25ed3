// Thanks for a purchase with real money: what it has brought for the VIP level, whose bar fills up.
#pragma once

#include "Classes/kit/page.h"
#include "Classes/kit/scroll_text.h"
#include "ga/ui/effect.h"

class CChargeSuccessPage : public Page {
public:
    // Level and experience are those before the purchase, which adds the amount. False without the table of
    // VIP levels.
    bool InitData(const char* text, int level, int experience, int amount);

private:
    void Build() override;
    void Update() override;
    void DrawOver() override;

    // The experience that the next level takes.
    int goal() const;

    int m_level = 0;
    int m_experience = 0;
    int m_amount = 0;
    int m_toAdd = 0;  // of it, to the bar

    ScrollText m_text{*this};
    ga::ui::Effect m_levelSparks;
    ga::ui::Effect m_barSparks;
};
