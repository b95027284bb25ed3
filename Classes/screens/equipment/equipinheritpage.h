// Offers to carry over what a player has put into the piece that he wears, before he wears a better one.
#pragma once

#include <string>

#include "Classes/kit/motion.h"
#include "Classes/screens/equipment/equip_panel.h"

class CEquipInheritPage : public Page {
public:
    using Page::Open;
    // With the uuid of the new piece. False when there is nothing to carry over: then it may be worn at once.
    bool Open(const std::string& uuid);

private:
    // The controls of one side.
    struct Side {
        unsigned name, cell, powerLabel, power;
        unsigned facts[3];  // each a caption, then its value
        unsigned lines, scrollbar;
        unsigned starPanel, starText, stars;
        unsigned gemPanel, firstSocket, firstGem;  // the second ones follow
    };
    struct Column {
        explicit Column(Page& page) : lines(page) {}

        EquipDesc piece;
        DescView lines;
    };
    static const Side kWornSide, kNewSide;

    void Build() override;
    void Update() override;
    void DrawUnder() override;
    void DrawOver() override;

    void fill(const CGoods& worn, const CGoods& piece, int levels, int stars);
    void draw(Column& column, const Side& side, bool isChanged);

    Column m_worn{*this};
    Column m_new{*this};
    SeqAnim m_glow{20};
};
