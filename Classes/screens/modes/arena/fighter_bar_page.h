// What both bars of a bout show of a fighter: his name and portrait, health, mana, power and buffs.
#pragma once

#include <cstdint>

#include "Classes/kit/page.h"

class CPlayer;

class FighterBarPage : public Page {
protected:
    struct Places {
        unsigned ornament;
        unsigned mana;
        bool isMirrored;  // the fighter at the left, whose bars empty towards him
    };
    // What the texts name as the most that he can have.
    struct Most {
        uint32_t health;
        uint32_t mana;
    };

    explicit FighterBarPage(const Places& places) : m_places(places) {}

    void Build() override;
    // With full strength.
    void begin(CPlayer& fighter);
    void tell(const CPlayer& fighter, const Most& most);
    void drawBars(const CPlayer& fighter);
    void drawPower(const CPlayer& fighter);
    void drawBuffs(const CPlayer& fighter);

private:
    const Places m_places;
    unsigned m_portraitSet = 0;
    unsigned m_portrait = 0;
};
