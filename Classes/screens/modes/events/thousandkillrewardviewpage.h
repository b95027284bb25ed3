// What the event of the thousand kills brings, every day and at its end, by rank.
#pragma once

#include <array>
#include <vector>

#include "Classes/kit/page.h"
#include "Classes/world/rules/goods/goods_info.h"

class CThousandKillRewardViewPage : public Page {
public:
    using Page::Open;
    void Open() override;

private:
    static constexpr int kDaily = 5, kFinal = 6;  // ranks

    // A part of the page: its place, and the rank and the goods of the first one.
    struct Part {
        unsigned area;
        unsigned label;
        unsigned goods;
    };

    void Build() override;
    void DrawUnder() override;

    void drawRanks(const Part& part, int first, int count);

    std::array<std::vector<Goods>, kDaily + kFinal> m_rewards;
};

// What the page of the event shows beside its first player.
std::vector<Goods> getFirstReward();
