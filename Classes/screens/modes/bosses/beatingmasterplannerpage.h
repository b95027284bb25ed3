// The boss who comes at his hour: how long until then, who has hurt him most, and the way to him.
#pragma once

#include <string>

#include "Classes/kit/model_stage.h"
#include "Classes/kit/row_list.h"

class CBeatingMasterPlannerPage : public Page {
public:
    using Page::Open;
    // Tells why not when the activity is off.
    void Open() override;

    void SetSecondsToBoss(unsigned seconds);
    // Adds a row to the ranking. A player who is in it already moves there.
    void UpdateRankingList(int occupation, int hasNewCareer, const char* name, int power, int playerId,
                           int score, int unused, int rank);

private:
    struct PLAYERRANKINGINFO {
        int rank;
        std::string name;
        int calling;  // a text
        int power;
        int score;
        int playerId;
    };

    void Build() override;
    void DrawUnder() override;

    void showPeriod();
    void enter() const;
    void drawCountdown();
    void drawBoss();
    void drawRow(const PLAYERRANKINGINFO& entry, const ListCell& row) const;

    RowList<PLAYERRANKINGINFO> m_list{*this};
    Countdown m_untilBoss;
    ga::model::tagAnimInfo m_pose;
};

// For scripts.
void OpenBeatingMasterPlannerPage();
void GetBzzchBossTime(unsigned seconds);
void SetBeatingMasterPlannerData(int occupation, int hasNewCareer, const char* name, int power, int playerId,
                                 int score, int unused, int rank);
