// The main player's bar in a bout, and the way out of it.
#pragma once

#include "Classes/screens/modes/arena/fighter_bar_page.h"

class CJingJiChangeMyHpPage : public FighterBarPage {
public:
    CJingJiChangeMyHpPage() : FighterBarPage({.ornament = 1005, .mana = 1006, .isMirrored = true}) {}

    using Page::Open;
    // He begins it unhurt.
    void Open() override;
    void Close() override;

    // Whom he gives up against; 0 for nobody.
    void SetEnemyPlayerId(unsigned id) { m_enemyId = id; }
    void SetShowBar(bool show) { m_hasBar = show; }
    // One of them has fallen: it is too late to give up.
    void BarExit() { m_canLeave = false; }
    void AskToLeave();

private:
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    unsigned m_enemyId = 0;
    bool m_hasBar = true;
    bool m_canLeave = false;
};
