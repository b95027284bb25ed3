// Another player's card: what he looks like, wears and is able to, and the ways to compare oneself with him.
#pragma once

#include <map>
#include <memory>

#include "Classes/kit/row_list.h"
#include "Classes/kit/turning_role.h"
#include "Classes/screens/bag/role_view.h"

class CPlayersinfoPage : public Page {
public:
    CPlayersinfoPage();
    ~CPlayersinfoPage() override;

    // Keeps and shows him, unless it shows somebody already.
    void SetPlayerinfo(std::unique_ptr<CPlayer> player);
    using Page::Open;
    void Open() override;

private:
    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    void compareItem(int slot);
    void compare(int view);
    void showSetBonus();

    void drawRole();
    void drawAttributes();
    void drawButtons();

    std::unique_ptr<CPlayer> m_player;
    std::map<int, Equip> m_worn;
    TurningRole m_figure{*this};
    WornSlots m_slots{*this, 2005};
    RowList<Attribute> m_attributes{*this};
};
