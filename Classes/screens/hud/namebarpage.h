// The main player's bar in a fight: health, mana, anger and buffs, how far the cart that he escorts has come,
// and the way out (leaving.h).
#pragma once

#include <cstdint>
#include <optional>

#include "Classes/kit/motion.h"
#include "Classes/kit/page.h"

class CPlayer;

class CNameBarPage : public Page {
public:
    using Page::Open;
    // It is shown with the other screens of a fight.
    void Open() override {}
    void Close() override;
    // The bars start anew from what he has.
    void Rest();

    // Shows or hides the way out.
    void SetEscapeState(bool show);
    void ForgetRole() override { m_fightPowerOverride = 0; }
    // In place of his own, until it closes; 0 for none.
    void SetFightPower(int power) { m_fightPowerOverride = power; }

    const BarTrail& GetHealthTrail() const { return m_health; }

private:
    void Build() override;
    void Update() override;
    void Draw() override;

    void followCart(const CPlayer& player);
    void drawEscort(const CPlayer& player);
    void drawBars(const CPlayer& player);

    PagePicture m_alarm{*this, "interfacetexture/quan_5.png"};
    SeqAnim m_autoFight{55};
    BarTrail m_health;
    BarTrail m_mana;
    int m_fightPowerOverride = 0;
    int m_cartId = 0;
    std::optional<float> m_escortProgress;
};
