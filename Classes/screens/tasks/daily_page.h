// What the pages of daily tasks share: the list, of which three rows are in sight, and what a row's button
// says and does.
#pragma once

#include <vector>

#include "Classes/kit/row_list.h"
#include "Classes/screens/tasks/task_rows.h"
#include "Classes/world/rules/tasks/daily_tasks.h"

class DailyPage : public Page {
public:
    void Open() override { Open(false); }
    // It can first ask one who is in a team whether to leave that.
    void Open(bool asksTeam) override;
    void Close() override;
    // Lists the tasks anew.
    virtual void Refresh();

    // For guides: these bring a task into sight and give the place of its button, which shines from now on.
    // Empty without such a task.
    RECTF GetTaskRenderRect(unsigned task);
    RECTF GetCurCanFinishTaskRectf();
    // Lists the tasks for it. False while the page is shown.
    virtual bool GetIsHavaTaskCanShellout();

protected:
    using List = std::vector<DailyTask>(const CPlayer&);

    // The colour is that of buttons that collect nothing.
    DailyPage(List& list, unsigned caption) : m_makeList(list), m_caption(caption) {}

    TaskRows& GetList() { return m_list; }
    // These controls lie on top of the rows.
    void DrawTasks(std::initializer_list<unsigned> above);

private:
    virtual RECTF buttonOf(const ListCell& row) = 0;
    virtual void drawTask(const DailyTask& task, const ListCell& row) = 0;
    // Where one gets a month card.
    virtual void goToMonthCard() = 0;

    RECTF guideTo(std::vector<DailyTask>::const_iterator task);
    void drawButton(const DailyTask& task, const RECTF& rect);
    void act(int task, int state);

    List& m_makeList;
    const unsigned m_caption;
    RowList<DailyTask, TaskRows> m_list{*this};
};
