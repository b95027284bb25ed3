// What the list of activities and the notice board have in common: two tabs that lead from one to the other,
// and the look of the list at the left.
#pragma once

#include "Classes/kit/motion.h"
#include "Classes/kit/tab_row.h"

class AnnouncementPage : public Page {
protected:
    enum Tab { kNotices, kActivities };
    struct Controls {
        unsigned title;
        unsigned close;
        unsigned tabs[2];
    };

    // First thing in Build.
    void Furnish(const Controls& controls, Tab own);
    void DrawUnder() override;
    void DrawOver() override;

    // Of the list: its frame, and the mark of what the player hasn't looked at yet.
    static void DrawRow(const RECTF& rect, bool isChosen);
    void DrawNewMark(float x, float y) { m_newMark.Draw(x, y); }
    static constexpr unsigned GetNameColour(bool isChosen) { return isChosen ? kBlueText : 0xFFCCC3BA; }

    int m_chosen = 0;

private:
    TabRow m_tabs{*this};
    unsigned m_activityTab = 0;
    RedDot m_rewardMark;
    SeqAnim m_newMark{26};
};
