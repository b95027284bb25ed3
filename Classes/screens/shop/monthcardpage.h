// Gives the holder of a month card the gold of the day.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/page.h"

class CMonthCardPage : public Page {
public:
    // For each card whether he holds it, and two numbers that are shown.
    void SetData(int month, int monthFirst, int monthSecond, int super, int superFirst, int superSecond);

private:
    struct Reward {
        int label;
        std::string amount;
    };

    void Build() override;
    void DrawOver() override;

    bool m_hasMonthCard = false;
    std::vector<Reward> m_rewards;
    PagePicture m_halo{*this, "interfacetexture/quan_3.png"};
};
