// The daily tasks with all that they bring.
#pragma once

#include "Classes/screens/tasks/daily_page.h"

// Hands the base page its source of tasks and its text colour, and overrides building, refreshing,
// drawing, button placement and the month card jump.
class CDailyTaskPage : public DailyPage {
public:
    CDailyTaskPage() : DailyPage(ListDailyTasks, kGoldText) {}

    void Refresh() override;

private:
    void Build() override;
    void DrawOver() override;
    RECTF buttonOf(const ListCell& row) override;
    void drawTask(const DailyTask& task, const ListCell& row) override;
    void goToMonthCard() override;
};
