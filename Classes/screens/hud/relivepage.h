// The fallen player has half a minute to buy his life back where he lies; then he leaves the scene.
#pragma once

#include <cstdint>

#include "Classes/kit/page.h"

class CRelivePage : public Page {
public:
    using Page::Open;
    // Nothing without a main player.
    void Open() override;

    // In gold.
    uint32_t GetPrice() const { return m_price; }

private:
    void Build() override;
    void Update() override;
    void DrawUnder() override;

    void relive();

    uint32_t m_price = 0;
    int m_secondsLeft = 0;
    uint32_t m_countedAt = 0;  // ms
};
