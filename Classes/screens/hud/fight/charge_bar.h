// The bar that fills while a skill is charged, with a word and sparks for each of its three degrees.
#pragma once

#include <array>

#include "ga/types.h"
#include "ga/ui/effect.h"

class ChargeBar {
public:
    ChargeBar();

    void Begin(unsigned ms);
    void End() { m_bCharging = false; }

    void Draw(const RECTF& bar);
    // They outlast the bar.
    void DrawSparks(const RECTF& bar);

private:
    struct Sparks {
        ga::ui::Effect effect;
        bool isStarted = false;
    };

    bool m_bCharging = false;
    unsigned m_dwChargeTime = 0;
    unsigned m_dwChargeElapsed = 0;
    std::array<Sparks, 3> m_sparks;
};
