// Shows a piece of equipment beside the one that the main player wears in its place: another player's piece,
// or a kind of equipment that can be had somewhere.
#pragma once

#include <string>

#include "Classes/screens/equipment/equip_panel.h"

class CCompareEquipGoodPage : public Page {
public:
    using Dialog::Open;
    // A piece of somebody with this occupation.
    void Open(const CGoods& piece, int occupation);
    // A kind, in the words of a mode of its tooltip.
    void Open(const std::string& key, int mode);

private:
    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    void open(const CGoods* worn);
    void drawArrows();

    EquipPanel m_worn{*this};
    EquipPanel m_other{*this};
    int m_advantage = 0;  // of the other piece, in power
    // Whose they are; 0 for a kind.
    int m_ownOccupation = 0;
    int m_otherOccupation = 0;
};
