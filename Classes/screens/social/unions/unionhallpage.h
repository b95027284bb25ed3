// The hall of the player's union, where he gives money or gold in one of four ways: it earns him
// contribution, and the union funds.
#pragma once

#include <array>

#include "Classes/kit/full_page.h"
#include "ga/ui/effect.h"

class CUnionHallPage : public FullPage {
public:
    enum Gain { kContribution, kFunds };

    void Open() override;
    // Flashes over what has changed. Nothing for another number.
    void StartPartSystem(int gain);

private:
    static constexpr int kWays = 4;

    struct Way {
        int vipLevel = 0;
        bool hasIcon = false;
        unsigned icon = 0;  // in set 44
        uint32_t money = 0;
        uint32_t gold = 0;
        int contribution = 0;
        int funds = 0;
        bool isOpen = false;  // to his VIP level, when the page was opened
    };

    void Build() override;
    void Leave() override;
    void Update() override;
    void DrawOver() override;

    void readWays();
    void donate(int way);
    void drawWay(int index);
    void drawPrice(int index);

    std::array<Way, kWays> m_ways;
    bool m_hasWays = false;
    std::array<ga::ui::Effect, 2> m_flashes;
};
