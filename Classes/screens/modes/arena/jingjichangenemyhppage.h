// The opponent's bar in a bout.
#pragma once

#include <string>

#include "Classes/screens/modes/arena/fighter_bar_page.h"

class CJingJiChangeEnemyHpPage : public FighterBarPage {
public:
    CJingJiChangeEnemyHpPage() : FighterBarPage({.ornament = 1004, .mana = 1005, .isMirrored = false}) {}

    using Page::Open;
    // Only for one who is in the scene. He begins the bout unhurt.
    void Open() override;
    void Close() override;

    // Keeps the name of one who is in the scene; 0 for nobody.
    void SetEnemyPlayerId(unsigned id);
    const std::string& GetEnemyName() const { return m_name; }

private:
    void Update() override;
    void Draw() override;
    void DrawUnder() override;
    void DrawOver() override;

    CPlayer* enemy() const;

    unsigned m_enemyId = 0;
    std::string m_name;
};
