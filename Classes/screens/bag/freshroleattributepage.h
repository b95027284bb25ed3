// The main player's panel: what he looks like and wears, and his attributes, which it can also explain.
#pragma once

#include <map>

#include "Classes/kit/row_list.h"
#include "Classes/kit/turning_role.h"
#include "Classes/screens/bag/role_view.h"
#include "ga/ui/effect.h"

class CFreshRoleAttributePage : public Page {
public:
    using Page::Open;
    void Open() override;

    // His items have changed.
    void FreshGoods() { m_isStale = true; }
    // Follows an item that he has taken off.
    void SetEquipDownEffect() { m_slots.PlayDown(); }

private:
    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    void leave();
    void explain(bool explains);
    void touchSlot(int slot);
    static void TouchHunQi();

    void drawExperience(const CPlayer& player);
    void drawAttributes();
    void drawPower(const CPlayer& player);
    void drawVip(const CPlayer& player);

    bool m_explains = false;
    bool m_isStale = true;
    std::map<int, Equip> m_worn;
    TurningRole m_figure{*this};
    WornSlots m_slots{*this, 2005};
    RowList<Attribute> m_attributes{*this};
    ga::ui::Effect m_horcrux;
};

// Asks for the state of the horcrux, and opens the page of wings and horcrux.
void ShowHunQi();
