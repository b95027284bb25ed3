// What a stage holds, before the player enters it: its foes, its price and what may drop.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/kinetic_list.h"
#include "Classes/kit/motion.h"
#include "Classes/world/rules/modes/stages.h"

class CSceneSelectPage : public Page {
public:
    // Where closing it leads.
    enum PAGEOPENFROM { kFromMap, kFromTeamRooms, kFromFight, kFromScript };

    using Page::Open;
    // The state is that of Stage.
    void Open(int sceneId, int state, int chapter, PAGEOPENFROM from);
    // Also forgets the stage; to the map of its chapter, or nowhere.
    void Leave(bool toMap);

private:
    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    void readStage();
    void readSweep();

    void goBack();
    void enter();
    void showTeams();
    void showPartners();

    void drawKind();
    void drawNotice();
    void drawDrops();
    void drawConditions();

    int m_sceneId = -1;
    int m_state = Stage::kLocked;
    int m_chapter = 0;
    PAGEOPENFROM m_from = kFromMap;
    bool m_isElite = false;

    std::string m_label;
    std::string m_notice;
    std::vector<std::string> m_conditions;
    int m_cost = 0;
    int m_power = 0;
    int m_kind = 0;  // 0 for none
    int m_bossName = 0;
    StageRewards m_rewards;
    PagePicture m_picture{*this};
    PagePicture m_boss{*this};

    KineticList m_drops{*this};
    float m_noticeX = 0;
    unsigned m_openedAt = 0;  // ms
    SeqAnim m_firstWin{47};
    ga::ui::Effect m_kindSparks;
};
