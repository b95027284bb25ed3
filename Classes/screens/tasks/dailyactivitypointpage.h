// The daily tasks that bring points of activity, and up to five gifts for those points.
#pragma once

#include <map>
#include <string>

#include "Classes/kit/purse_bar.h"
#include "Classes/screens/tasks/daily_page.h"

class CDailyActivityPointPage : public DailyPage {
public:
    CDailyActivityPointPage() : DailyPage(ListActivityTasks, 0xFFFFFEF0) {}

    void Open(bool asksTeam) override;
    using DailyPage::Open;
    void Refresh() override;

    void ReloadPointRewards();
    void SetGiftHaveGet(int gift, bool isTaken);
    // Also when a gift waits.
    bool GetIsHavaTaskCanShellout() override;

private:
    struct PointGift {
        int limit = 0;  // of points
        bool isTaken = false;
        std::string goods;
        unsigned imageSet = 0;
        unsigned icon = 0;
        unsigned takenImageSet = 0;
        unsigned takenIcon = 0;
    };

    void Build() override;
    void DrawGround() override;
    void DrawOver() override;
    RECTF buttonOf(const ListCell& row) override;
    void drawTask(const DailyTask& task, const ListCell& row) override;
    void goToMonthCard() override;

    // Its points are reached, and it was not taken.
    static bool waits(const PointGift& gift);
    void touchBox(int place);
    void drawBar();
    void drawBoxes();

    PurseBar m_purse{*this};
    std::map<int, PointGift> m_gifts;  // by their row of the table
    SeqAnim m_boxShine{47};
    SeqAnim m_boxFrame{16};
};
