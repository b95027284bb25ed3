// Signing in: a strip of 28 days with the goods of each, and further goods for days in a row.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/row_list.h"
#include "ga/model/model_to_ui.h"

class CSignInRewardPage : public Page {
public:
    using Page::Open;
    // It stays closed without the table of rewards.
    void Open() override;
    void Close() override;

private:
    struct Day {
        Goods goods;
        int number = 0;  // from 1 on
        bool isSpecial = false;
    };
    struct Bonus {
        unsigned imageSet = 0;
        unsigned icon = 0;
        int count = 0;
    };

    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    bool InitData();
    bool offersVip(int level) const;
    void turn(int way);

    void drawDay(const Day& day, const ListCell& cell);
    void drawVipOffer(int level, const RECTF& cell);

    RowList<Day> m_list{*this};
    std::array<Bonus, 3> m_bonuses;
    int m_today = 0;           // number of the day
    bool m_wasSigned = false;  // when it opened
    bool m_isSigned = false;
    float m_goal = -1;  // where an arrow takes the strip, -1 for nowhere

    SelectionFlash m_flash;
    ga::ui::Effect m_sparkle;
    ga::model::RenderModelToUI m_glint;
};
