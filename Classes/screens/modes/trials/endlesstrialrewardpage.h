// What every third floor of the tower brings, and what clearing it the first time adds.
#pragma once

#include "Classes/kit/row_list.h"
#include "Classes/screens/modes/trials/first_prize.h"
#include "Classes/world/rules/modes/tower.h"

class CEndlessTrialRewardPage : public Page {
public:
    using Page::Open;
    void Open() override;
    // Leads back to the tower.
    void Close() override;

private:
    struct Entry {
        TowerFloor floor;
        FirstPrize prize = {};
    };

    void Build() override;
    void DrawOver() override;

    void drawFloor(Entry& entry, const ListCell& cell);
    void offerTip(const Goods& goods, const RECTF& place);

    int m_best = 0;
    RowList<Entry> m_list{*this};
};
