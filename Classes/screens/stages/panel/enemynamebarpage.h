// The bar of whoever hits the player in a fight of players.
#pragma once

#include "Classes/kit/page.h"
#include "Classes/screens/stages/panel/health_bar.h"
#include "Classes/world/world_types.h"

class CEnemyNameBarPage : public Page {
public:
    using Page::Open;
    // Forgets the enemy.
    void Rest() { m_target = {}; }
    // The bar must be shown besides. It hides itself once he is dead.
    void SetEnemyInfo(int id, int type) { m_target = {type, static_cast<uint32_t>(id)}; }

private:
    void Update() override;
    void Draw() override;
    void DrawGround() override;

    ShapeRef m_target;
    ShapeRef m_met;  // whose trail this is
    BarTrail m_trail;
    DeathBlink m_death;
};
