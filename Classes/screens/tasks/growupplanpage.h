// The plan for growing up: who buys it in his first days gets gold at each of its levels.
#pragma once

#include <vector>

#include "Classes/kit/motion.h"
#include "Classes/kit/row_list.h"

class CGrowUpPlanPage : public Page {
public:
    using Page::Open;
    // Nothing when the plan is no longer on offer and nothing is left to take.
    void Open() override;

    bool IsActivityOpen() const;
    // Reads how far he has come.
    void UpdateGrowupStatus();
    // For the red dot.
    bool GetIsHaveOneCanGet() const;

private:
    enum class State { CanBeTaken, IsAhead, IsTaken };
    struct Step {
        int row;  // of the table
        int level;
        int gold;
        State state;
    };

    void Build() override;
    void Update() override;
    void DrawOver() override;

    static std::vector<Step> readSteps();
    static bool isBought();
    int64_t secondsLeft() const;
    void buy();
    void drawOffer();
    void drawStep(const Step& step, const ListCell& row);

    int m_daysOnOffer = 0;
    RowList<Step> m_list{*this};
    SeqAnim m_light{16};
};
