// A hub of the game: the modes of play of one type, a card each, with how often each can still be played
// today, what it brings and costs, and the button that leads there.
#pragma once

#include "Classes/kit/full_page.h"
#include "Classes/kit/row_list.h"
#include "Classes/world/rules/modes/game_modes.h"

class CFightStagePage : public FullPage {
public:
    // False without the tables.
    bool InitData(int type);
    using Page::Open;
    void Open() override;
    // Brings the mode's card into view. Gives the place of its button, all 0 without the mode.
    RECTF MoveToEye(int key);

private:
    struct Card {
        GameMode mode;
        PagePicture picture;
    };

    void Build() override;
    void DrawUnder() override;
    void DrawOver() override;

    void drawCard(Card& card, const ListCell& cell);
    void drawRewards(const ListCell& cell, const GameMode& mode);
    void drawLimit(const ListCell& cell, const GameMode& mode);
    void drawButton(const ListCell& cell, const GameMode& mode);

    int m_type = 0;
    RowList<Card> m_list{*this};
};

// For scripts: opens the hub of a type, and gives the place of a mode's button.
RECTF OpenNewHuoDongPage(int type, int key);
