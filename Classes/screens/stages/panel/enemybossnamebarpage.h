// The bar of the boss whom the player fights: his power, his buffs, and his health in layers of changing
// colours.
#pragma once

#include <cstdint>

#include "Classes/kit/page.h"
#include "Classes/screens/stages/panel/health_bar.h"
#include "Classes/world/world_types.h"

class CMonster;

// Health as a stack of layers, of which the uppermost is being emptied. Icons are of image set 0.
struct HealthLayers {
    HealthLayers() = default;
    HealthLayers(uint32_t hp, uint32_t maxHP, int count);

    int full = 0;        // below the uppermost
    float part = 0;      // of that one
    unsigned icon = 0;   // of that one
    unsigned under = 0;  // of the next; 0 when there is none
    int left = 0;        // for the player
};

class CEnemyBossNameBarPage : public Page {
public:
    using Page::Open;
    // Forgets the boss, and lets the next one be shown.
    void Rest();
    // The bar must be shown besides.
    void SetEnemyBossInfo(unsigned id, int type) { m_target = {type, id}; }
    void ShowBoss(unsigned id, int type);
    // Off until the next boss.
    void SetBloodVisible(bool show) { m_isOn = show; }
    bool GetBloodVisible() const { return m_isOn; }

    const HealthLayers& GetLayers() const { return m_layers; }

private:
    void Build() override;
    void Update() override;
    void Draw() override;
    void DrawGround() override;

    CMonster* findBoss() const;
    void meet(const CMonster& boss);
    bool isHidden() const;

    bool m_isOn = false;
    ShapeRef m_target;
    ShapeRef m_met;        // whose values these are:
    int m_layerCount = 0;  // of a monster's row; without any, his bar has no trail and no buffs
    int m_power = 0;
    HealthLayers m_layers;
    BarTrail m_trail;
    DeathBlink m_death;
};
