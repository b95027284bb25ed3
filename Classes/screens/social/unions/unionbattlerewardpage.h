// What the battle of the unions brings by rank: to the unions on the left, to the fighters on the right.
#pragma once

#include <vector>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/row_list.h"

class CUnionBattleRewardPage : public Page {
public:
    using Page::Open;
    void Open() override;

private:
    struct tagUnionBattleRewardData {
        int start = 0;  // ranks, both included
        int end = 0;
        std::vector<Goods> rewards;
    };
    using Rewards = RowList<tagUnionBattleRewardData>;

    void Build() override;
    void DrawGround() override;

    void draw(Rewards& rewards, int ownRank, float shift);

    Rewards m_union{*this};
    Rewards m_personal{*this};
};
