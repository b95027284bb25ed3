// What every third floor of the tower brings, and what clearing it the first time adds.
#pragma once

#include <deque>

#include "Classes/kit/kinetic_list.h"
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

    void drawFloor(const ListCell& cell);
    void offerTip(const Goods& goods, const RECTF& place);

    std::deque<Entry> m_floors;
    int m_best = 0;
    KineticList m_list{*this};
};
