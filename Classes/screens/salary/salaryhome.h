// Where the salary begins: what the player has earned, the finest commodities, and who has got which.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"
#include "Classes/world/rules/tasks/salary.h"

class CSalaryHome : public Page {
public:
    using Page::Open;
    void Open() override;
    // Until it is opened for the first time.
    bool IsNew() const { return m_isNew; }

private:
    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    void openTasks();
    void drawCommodities();
    void drawActivity();
    void drawWinners();
    void drawFigures();

    bool m_isNew = true;
    std::vector<Commodity> m_commodities;
    std::vector<Commodity> m_featured;
    int m_yesterday = 0;  // tenths, and hundredths of a percent
    int m_yesterdayPart = 0;
    int m_today = 0;
    int m_todayPart = 0;
    float m_winnersRise = 0;  // above their first line
    SeqAnim m_badge{43};
};
