// The entry of a trial: what it is about, what it brings and costs, and how often it can be played today.
// One page serves several; each is known by an activity, mostly its scene.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "Classes/kit/goods_cell.h"
#include "Classes/kit/page.h"
#include "Classes/kit/scroller.h"

class CBasicExercisePage : public Page {
public:
    using Page::Open;
    // The eternal guard is entered at once.
    void Open(int activity, bool backToBrowser);
    void Close() override;
    void ForgetRole() override { ResetExercise(); }

    // The trial that is on its way to be settled; 0 for none.
    int GetExercise() const { return m_toSettle; }
    void SetExercise(int activity) { m_toSettle = activity; }
    void ResetExercise() { m_toSettle = 0; }

private:
    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    void show();
    void readRow();
    int playsLeft() const;
    int cost() const { return m_costs[m_isHard]; }
    bool isOverlord() const;

    void chooseHard();
    void challenge();
    void enterNow();
    void showTip(const Goods& drop);
    void drawCost();
    void drawDrops();

    int m_activity = -1;
    bool m_isHard = false;
    bool m_backToBrowser = false;
    int m_toSettle = 0;
    int m_name = 0;  // a text
    int m_hardLevel = 0;
    std::array<int, 2> m_costs = {};   // easy and hard
    std::array<int, 2> m_powers = {};  // the same
    std::vector<Goods> m_drops;
    Scroller m_explanation{*this};
    SelectionFlash m_flash;
};

// For scripts.
int GetSettleAccountsType();
void ResetSettleAccountsType();
