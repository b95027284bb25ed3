// The tasks that the player can work on now, three in sight, with what they bring and the way to each.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/full_page.h"
#include "Classes/kit/row_list.h"
#include "Classes/screens/tasks/task_rows.h"
#include "Classes/world/rules/tasks/task_list.h"

class CTaskPage : public FullPage {
public:
    void Open() override { Open(false); }
    // It can first ask one who is in a team whether to leave that.
    void Open(bool asksTeam);
    void Close() override;
    // Lists the tasks anew.
    void Refresh();
    // For guides: brings a task into sight and gives the place of its button, which shines from now on. Empty
    // for a task that isn't listed.
    RECTF GetTaskRenderRect(unsigned task);

private:
    // What a task brings of one kind.
    struct Reward {
        int frame;  // -1 for none
        unsigned imageSet;
        unsigned icon;
        std::string text;
        unsigned colour;
    };
    struct Row {
        ListedTask task;
        std::string goal;
        std::string progressLabel;
        std::string progress;
        std::vector<Reward> rewards;
    };

    void Build() override;
    void DrawOver() override;

    static Row makeRow(ListedTask task);
    static std::vector<Reward> listRewards(const ListedTask& task);
    static bool canBeFinishedNow(const ListedTask& task);
    // The parts of a row.
    static RECTF goButtonOf(const RECTF& row, const ListedTask& task);
    static RECTF finishButtonOf(const RECTF& row);

    void drawRow(const Row& row, const RECTF& rect);
    void drawButtons(const ListedTask& task, const RECTF& rect);
    void drawRewards(const Row& row, const RECTF& rect);
    void goTo(int task, int type, int state);
    void offerToFinish(int task);

    RowList<Row, TaskRows> m_list{*this};
    int m_finishPrice = 0;  // in gold, to have a task of the union finished at once
    std::string m_finishOffer;
};
