// The daily activities that the player's level has opened, with what each can bring and the way to it.
#pragma once

#include "Classes/kit/row_list.h"
#include "Classes/world/rules/tasks/daily_activities.h"

class CHuodongPage : public Page {
public:
    void Open() override { Open(false); }
    // It can first ask one who is in a team whether to leave that.
    void Open(bool asksTeam);
    void Close() override;

    // Chooses an activity, and leads the player to its row. False when it isn't listed.
    bool OpenGuideNow(int id, int textId, bool force, bool frame);

private:
    void Build() override;
    void DrawUnder() override;
    void DrawOver() override;

    void choose(int index);
    void drawRow(const DailyActivity& activity, const ListCell& cell);
    void drawRewards();
    void showTip(const Goods& reward);
    void drawEscortNotice();
    void go();

    RowList<DailyActivity> m_activities{*this};
    int m_chosen = 0;
    bool m_isEscort = false;  // the chosen one
    RowList<Goods> m_rewards{*this};
    SeqAnim m_arrow{42};
};
