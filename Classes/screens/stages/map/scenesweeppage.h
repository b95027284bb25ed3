// Sweeps a stage that the player has won: he gets what it brings for stamina and tickets, without a fight.
#pragma once

#include <string>
#include <vector>

#include "Classes/kit/page.h"
#include "Classes/world/rules/modes/stages.h"

class CSceneSweepPage : public Page {
public:
    // False when a table or the main player is missing.
    bool InitData(int sceneId, int difficulty);
    using Page::Open;
    void Open() override;
    // As often as he has pressed last.
    void HanleSweepLogic() { sweep(m_sweeps); }

private:
    void Build() override;
    void Update() override;
    void DrawOver() override;
    void drawOption();

    void sweep(int count);
    // Or else offers him more.
    bool canPayOption(int64_t price);

    int m_sceneId = 0;
    int m_difficulty = 0;
    int m_sweeps = 1;
    bool m_isOptionOn = true;
    bool m_isOptionInGold = false;

    std::string m_name;
    int m_tickets = 0;  // that one takes
    int m_stamina = 0;  // the same
    SweepTerms m_terms;
    std::vector<Goods> m_drops;
    Goods m_ticket;  // as many as he has
};
