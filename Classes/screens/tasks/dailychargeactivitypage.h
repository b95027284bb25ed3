// What charging brings on this day: up to five rewards, each for more.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"
#include "Classes/kit/purse_bar.h"
#include "Classes/world/rules/tasks/activity_feed.h"

class CDailyChargeActivityPage : public Page {
public:
    using Page::Open;
    // Nothing without such an activity.
    void Open() override;
    void ForgetRole() override;

    // Reads the activity anew. One without proper dates leaves what it has, and gives false.
    bool InitData();
    bool IsActivityOpen();
    // Whether a reward waits to be taken.
    bool CheckCanGetReward() const;

private:
    void Build() override;
    void DrawGround() override;
    void drawTake();

    int stateOf(int tier) const;
    int countReached() const;
    void drawTier(int tier);
    void drawChosen();
    void take();

    DailyCharge m_charge;
    int m_chosen = 0;
    bool m_isLoaded = false;
    SeqAnim m_selection{45};
    SeqAnim m_shine{16};
    PurseBar m_purse{*this};
};
