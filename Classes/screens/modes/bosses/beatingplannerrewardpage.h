// What the boss who comes at his hour brings: by rank, and for taking part.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/kinetic_list.h"
#include "Classes/world/rules/goods/goods_info.h"

class CBeatingPlannerRewardPage : public Page {
public:
    using Page::Open;
    void Open() override;
    // Leads back to the boss.
    void Close() override;

private:
    struct REWARDINFO {
        std::string title;
        std::vector<Goods> goods;
    };
    enum Tab { kByRank, kOthers };

    void Build() override;
    void DrawUnder() override;

    void UpdateReward();
    void UpdateOtherReward();
    void choose(int tab);

    std::vector<REWARDINFO> m_rewards[2];
    int m_tab = kByRank;
    KineticList m_list{*this};
};
