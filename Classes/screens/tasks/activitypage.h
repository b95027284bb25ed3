// The activities that the server runs for a while, with what the player can claim for his progress in them.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "Classes/kit/row_list.h"
#include "Classes/screens/tasks/announcement_page.h"
#include "Classes/world/rules/tasks/activity_feed.h"

class ActivityPage : public AnnouncementPage {
public:
    using Page::Open;
    // Nothing without an activity.
    void Open() override;

    // Lists them anew, also while it is open.
    void loadFile();
    bool HaveRewardCanRecieve() const;
    // When a listed one starts and ends: the whole dates (0), without their days (1) or without the year (2).
    // "0" and "0" for others.
    std::pair<std::string, std::string> GetActivityTime(int id, int kind) const;

private:
    struct Row {
        RewardingActivity activity;
        bool isNew;
        RedDot mark;
    };

    void Build() override;
    void DrawOver() override;

    void choose(int index);
    void drawList();
    void drawInfo(const RewardingActivity& activity);
    void drawReward(const ActivityReward& reward, int activity, float down);
    void drawProgress(int progress, int target, const RECTF& rect);
    void drawClaim(const ActivityReward& reward, int activity, const RECTF& rect);
    void drawGuide(const RewardingActivity& activity);

    RowList<Row> m_list{*this};

    // Of the chosen one.
    Scroller m_info{*this};
    std::vector<std::string> m_lines;
    std::string m_range;
    std::string m_time;
    SeqAnim m_shine{16};
};
