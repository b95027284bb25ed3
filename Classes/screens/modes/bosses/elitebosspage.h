// Four bosses who take turns: who can be fought now, when each of the others comes, and what they leave.
#pragma once

#include <array>
#include <string>

#include "Classes/kit/full_page.h"
#include "Classes/kit/motion.h"
#include "Classes/screens/modes/bosses/boss_view.h"
#include "Classes/world/rules/modes/game_modes.h"

class Json;

class CEliteBossPage : public FullPage {
public:
    // Takes {"curbossid", "curbosstime", "firstbosstype", "firstbosstime"...}: who can be fought, who comes
    // next, and the three after him, with the seconds of each. False without the tables, or when it lacks
    // one of them.
    bool InitData(const Json& turns);
    using Page::Open;
    void Open() override;
    // Asks the server for a fight with the chosen one.
    void ContinueFight();

private:
    struct BossListInfo : EliteBoss {
        unsigned currentTime = 0;  // in seconds, as the others
        unsigned nextTime = 0;
        unsigned laterTime = 0;
        bool isCurrent = false;
        bool isNext = false;
    };

    void Build() override;
    void Update() override;
    void DrawUnder() override;

    BossListInfo& chosen() { return m_bosses[m_chosen]; }
    void choose(int slot);
    void showState();
    void countDown();
    void fight();
    void inlayCrystal();
    void drawSlot(int index);

    std::array<BossListInfo, 4> m_bosses;
    bool m_isOutdated = false;  // somebody has come since the server told
    int m_chosen = 0;
    int m_rewardsLeft = 0;
    SecondTicker m_ticker;
    BossView m_view;
};

// For scripts: fills and opens it with a JSON text. One that is none changes nothing.
void OpenEliteBossPage(const char* turns);
