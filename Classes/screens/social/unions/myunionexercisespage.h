// The exercises of the player's union: he can go there alone or gather a team. All its buttons are for the
// first one.
#pragma once

#include <string>

#include "Classes/kit/full_page.h"
#include "Classes/kit/goods_cell.h"
#include "Classes/kit/row_list.h"
#include "Classes/screens/social/unions/activity_entry.h"

class CMyUnionExercisesPage : public FullPage {
public:
    using FullPage::Open;
    void Open() override;
    void Close() override;

private:
    struct SOCIATYEXERCISE : UnionActivity {
        int name = 0;
    };

    void Build() override;
    void Update() override;
    void DrawUnder() override;

    void go();
    void gather();

    RowList<SOCIATYEXERCISE> m_exercises{*this};
    int m_plays = 0;  // a day
    int m_playsLeft = 0;
    GoodsRow m_rewards{*this};
};
