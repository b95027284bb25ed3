// What the boss who comes at his hour brings: by rank, and for taking part.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/row_list.h"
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

    // They list those of a tab.
    void UpdateReward();
    void UpdateOtherReward();
    void choose(int tab);

    int m_tab = kByRank;
    RowList<REWARDINFO> m_list{*this};
};
