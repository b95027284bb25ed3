// What the battle of the unions brings by rank: to the unions on the left, to the fighters on the right.
#pragma once

#include <vector>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/kinetic_list.h"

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
    struct Rewards {
        explicit Rewards(Page& page) : list(page) {}

        std::vector<tagUnionBattleRewardData> rows;
        KineticList list;
    };

    void Build() override;
    void DrawGround() override;

    void draw(Rewards& rewards, int ownRank, float shift);

    Rewards m_union{*this};
    Rewards m_personal{*this};
};
