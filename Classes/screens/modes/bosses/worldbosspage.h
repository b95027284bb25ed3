// The boss that the whole world fights: who he is, when he comes and what he brings, and the way to him.
#pragma once

#include "Classes/kit/full_page.h"
#include "Classes/screens/modes/bosses/boss_view.h"
#include "Classes/world/rules/modes/game_modes.h"

class CWorldBossPage : public FullPage {
public:
    // False without the tables.
    bool InitData();
    using Page::Open;
    void Open() override;

private:
    void Build() override;
    void DrawUnder() override;
    void DrawOver() override;

    void enter();

    CalledBoss m_boss;
    BossView m_view;
};
