// What the arena and the ladder pay. Each shows its own tabs; the ladder's lead back to it.
#pragma once

#include <array>

#include "Classes/kit/page.h"
#include "Classes/kit/tab_row.h"
#include "Classes/screens/modes/reward_groups.h"

class CPlayer;

class CTheArenaRewardPage : public Page {
public:
    enum Mode : unsigned {
        // Of the arena
        kDaily,
        kWeekly,
        kOfGrade,
        kGrade,
        // Of the ladder
        kOwnTier,
        kAllTiers,
        kModes
    };
    // Of a reward; other numbers change nothing.
    enum ClaimState { kCanBeTaken = 1, kNone = 2, kTaken = 3 };

    using Page::Open;
    // In the arena's tabs only for one who has no grade yet: others are asked for from the server.
    void Open(unsigned mode);
    void Close() override;

    void SetKingReward(int state);  // daily
    void SetRankReward(int state);  // weekly
    void SetDanReward(int state);   // of the chosen grade
    // The server has paid one.
    void RewardReceivePrompt(unsigned kind, unsigned part);

private:
    static constexpr int kGradeRewards = 4;

    struct GradeBadge {
        int name = 0;  // a text
        unsigned imageSet = 0;
        unsigned icon = 0;
    };

    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    void ButtonSwitch(unsigned mode);
    void describeGrades(const CPlayer& player);
    void setClaim(unsigned button, int caption, int state, int takenCaption = 0);
    void claim(uint32_t kind, uint32_t part, bool isTaken);

    void drawStanding(const CPlayer& player);
    void drawGradeReward();
    void drawGrade(const GradeBadge& grade, unsigned icon);
    void drawTier(const CPlayer& player, const RewardGroup& tier, bool isOwn, unsigned panel);

    bool m_isLadder = false;  // as it was opened
    unsigned m_mode = kDaily;
    TabRow m_tabs{*this};
    TabRow m_gradeTabs{*this};
    RewardGroups m_tiers{*this};
    RewardGroups m_weekly{*this};
    std::vector<RewardGroup> m_gradeRewards;
    GradeBadge m_ownGrade;
    GradeBadge m_nextGrade;
    std::vector<RewardGroup> m_ladderTiers;
    int m_ownTier = 0;  // counted from 1
    std::array<bool, kGradeRewards> m_areGradesTaken{};
    // The time until these can be taken again is counted.
    bool m_isDayTaken = false;
    bool m_isWeekTaken = false;
    int m_today = 0;
};
